using Client;
using Content;
using Engine;

namespace Benchmarks;

/// <summary>The tables of the sample world and the ground of its maps, without pictures: all that a server looks at.</summary>
internal static class SampleData
{
    public static Func<long, byte[]?> Ship()
    {
        Device.ProgramFolder = Path.Combine(AppContext.BaseDirectory, "data");
        ContentBuild.Run(Source.Content, Path.Combine(Device.ProgramFolder, "AssetBundles"), set: ContentSet.Data);
        Common.InitConfigsData(shipped: true);
        return Common.m_Configs.MapName.ToDictionary(map => (long)map.ID, map => Interruptions.Map(map.ID)).GetValueOrDefault;
    }
}
