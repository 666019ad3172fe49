using System.CommandLine;

namespace Play;

/// <summary>What lies beside the game only where it is made: a package brings everything made, and none of the tools.</summary>
internal partial class Sources
{
    public static readonly Sources Own = Find();

    /// <summary>The one that holds the solution.</summary>
    public virtual string? Folder => null;

    /// <summary>Makes all bundles that are missing or outdated.</summary>
    public virtual void Make() { }

    /// <summary>Makes those that the game can't open without. Until it is disposed, the others follow.</summary>
    public virtual IDisposable? Begin(ParseResult asked) => null;

    /// <summary>Whether there are tables now.</summary>
    public virtual bool RenewTables() => false;

    /// <summary>Names faults that players would stumble over.</summary>
    public virtual void Check() { }

    /// <summary>None where no tool was asked for.</summary>
    public virtual int? RunTool(ParseResult asked) => null;

    private static Sources Find()
    {
        var sources = new Sources();
        Look(ref sources);
        return sources;
    }

    static partial void Look(ref Sources sources);
}
