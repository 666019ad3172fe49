using Content;
using Play;

if (args.Contains("--help"))
{
    Console.WriteLine(Game.Help);
    Console.WriteLine(FightTool.Help);
    return 0;
}

if (args.Contains("--fight"))
    return FightTool.Run(args);

if (MakersTool.IsAsked(args))
    return MakersTool.Run(args);

return WindowTool.IsAsked(args) ? WindowTool.Run(args, Source.Content) : Game.Run(args);
