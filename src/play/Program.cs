using Content;
using Play;

if (args.Contains("--help"))
{
    Console.WriteLine(Game.Help);
    Console.WriteLine(FightTool.Help);
    return 0;
}

if (Game.Option(args, "--edition") is { } edition)
{
    var editions = Directory.EnumerateFiles(Path.Combine(Source.Content, "layouts"), "*_*.ui")
        .Select(file => Path.GetFileNameWithoutExtension(file).Split('_')[^1]).Distinct().Order().ToList();
    if (!editions.Contains(edition))
    {
        Console.Error.WriteLine($"There is no edition {edition}, but {string.Join(", ", editions)}.");
        return 1;
    }

    Client.Edition.Ending = "_" + edition;
}

if (args.Contains("--fight"))
    return FightTool.Run(args);

if (MakersTool.IsAsked(args))
    return MakersTool.Run(args);

return WindowTool.IsAsked(args) ? WindowTool.Run(args, Source.Content) : Game.Run(args);
