namespace Tests;

/// <summary>What is played until it ends: "_qe", say.</summary>
public sealed class OtherEdition : IDisposable
{
    private readonly UiManagerDefine _version;

    public OtherEdition(string ending)
    {
        SampleWorld.Ship();
        _version = Common.m_Configs.GetUiManagerByID("UIVersionName")!;
        _version.abname = ending;
    }

    public void Dispose() => _version.abname = "";

    /// <summary>Whether it has a window of its own there.</summary>
    public bool Has(Type screen) => Samples.Screen(screen).prefabName.EndsWith(_version.abname, StringComparison.Ordinal);
}
