using System.CommandLine;
using System.CommandLine.Invocation;
using System.Runtime;
using Engine;
using Play;

// The runtime notes what it has to compile until the game stands, and does it on a thread of its own at the next start. Where it can't
// write, it compiles as it goes. Whoever only asks for help leaves the notes of a start without options as they are.
ProfileOptimization.SetProfileRoot(Device.ProgramFolder);
ProfileOptimization.StartProfile($"start{args.Length}.profile");
_ = Sources.Own;                                                           // looks for what has to be made, while the options are read
Terminal.Borrow();
var asked = Options.Command(Run).Parse(args);
if (asked.Action is ParseErrorAction wrong)
    wrong.ShowHelp = false;                                                // what is wrong would stand far above
return asked.Invoke();

static int Run(ParseResult asked)
{
    if (asked.GetValue(Options.Edition) is { } edition)
        Client.Edition.Ending = "_" + edition;
    try
    {
        return asked.Has(Options.Fight) ? FightTool.Run(asked) : Sources.Own.RunTool(asked) ?? Game.Run(asked);
    }
    catch (NoDisplayException e)
    {
        Console.Error.WriteLine(e.Message);
        return 1;
    }
    catch (Exception e) when (Journal.Path != null)
    {
        Console.Error.WriteLine(e);
        var (file, why) = (Journal.Path, e.Message);
        Terminal.Tell($"遊戲無法繼續，原因記在這個檔案裡：\n游戏无法继续，原因记在这个文件里：\n{file}\n\n{why}",
            $"The game can't go on. This file says why:\n{file}\n\n{why}");
        return 1;
    }
}
