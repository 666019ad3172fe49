using System.CommandLine;
using System.CommandLine.Invocation;
using Play;

var asked = Options.Command(Run).Parse(args);
if (asked.Action is ParseErrorAction wrong)
    wrong.ShowHelp = false;                                                // what is wrong would stand far above
return asked.Invoke();

static int Run(ParseResult asked)
{
    if (asked.GetValue(Options.Edition) is { } edition)
        Client.Edition.Ending = "_" + edition;
    if (asked.Has(Options.Fight))
        return FightTool.Run(asked);
    if (MakersTool.IsAsked(asked))
        return MakersTool.Run(asked);
    return asked.Has(Options.Tool, Options.Sheet) ? WindowTool.Run(asked) : Game.Run(asked);
}
