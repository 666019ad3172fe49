/*
 * Serves the game from content sources on this machine: it builds the shipped folder from them and
 * passes requests for tools on. Look puts it in place when Source.IsHere. Creating it starts a
 * check of the shipped content in the background, and Begin waits for that result.
 */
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

    /// <summary>Whoever has made a mistake in the content reads where it is, and not where the program found it.</summary>
    public static void Make(ContentSet set)
    {
        try
        {
            ContentBuild.Run(Source.Content, Shipped.Folder, Console.WriteLine, set);
        }
        catch (Exception e) when (e is AggregateException or InvalidDataException)
        {
            // An AggregateException prints a line for each inner fault, others just their own. The
            // process then ends with code 1.
            foreach (var fault in e is AggregateException many ? many.InnerExceptions : [e])
                Console.Error.WriteLine(fault.Message);
            Environment.Exit(1);
        }
    }

    public override IDisposable? Begin(ParseResult asked)
    {
        // Without Small nothing is built here: content that stands needs no painter, otherwise the
        // caller gets one to dispose.
        if (!asked.GetValue(Options.Small))
            return _isMade.Result ? null : BundlePainter.Begin();
        Make(ContentSet.Small);
        return null;
    }

    public override bool RenewTables()
    {
        // The tables are built first, since InitConfigsData reads the shipped ones.
        ContentBuild.Renew(Source.Content, Shipped.Folder, "configs", Console.WriteLine);
        return Common.InitConfigsData(shipped: true);
    }

    public override void Check() => WindowTool.Misspelt(Common.m_Configs).ToList().ForEach(Console.WriteLine);

    /// <summary>
    /// MakersTool is asked first because WindowTool takes every other name; null means no tool was
    /// wanted.
    /// </summary>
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
