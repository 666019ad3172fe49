using System.CommandLine;
using Client;
using Content;

namespace Play;

internal sealed class SourcesHere : Sources
{
    /// <summary>Looked up while the game reads its options and gets ready.</summary>
    private readonly Task<bool> _isMade = Task.Run(() => ContentBuild.Stands(Source.Content, Shipped.Folder));

    public override string Folder => Source.Folder;

    public override void Make() => Make(ContentSet.All);

    public static void Make(ContentSet set) => ContentBuild.Run(Source.Content, Shipped.Folder, Console.WriteLine, set);

    public override IDisposable? Begin(ParseResult asked)
    {
        if (!asked.GetValue(Options.Small))
            return _isMade.Result ? null : BundlePainter.Begin();
        Make(ContentSet.Small);
        return null;
    }

    public override bool RenewTables()
    {
        ContentBuild.Renew(Source.Content, Shipped.Folder, "configs", Console.WriteLine);
        return Common.InitConfigsData(shipped: true);
    }

    public override void Check() => WindowTool.Misspelt(Common.m_Configs).ToList().ForEach(Console.WriteLine);

    public override int? RunTool(ParseResult asked) =>
        MakersTool.IsAsked(asked) ? MakersTool.Run(asked) : asked.Has(Options.Tool, Options.Sheet) ? WindowTool.Run(asked) : null;
}

internal partial class Sources
{
    static partial void Look(ref Sources sources)
    {
        if (Source.IsHere)
            sources = new SourcesHere();
    }
}
