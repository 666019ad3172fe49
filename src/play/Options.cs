/*
 * Declares the command line as static options and joins them into one root command, whose action
 * is the function that the caller hands over. Values pass through three checks: custom parsers for
 * places and sizes, validators on single options, and one on the command for options that need
 * another beside them. Static fields are set in the order of the text, so the tables that group
 * options have to stay below the options, or they would hold nulls. Whether sources are there
 * decides which options exist and which the help shows.
 */
using System.CommandLine;
using System.CommandLine.Help;
using System.CommandLine.Parsing;

namespace Play;

/// <summary>What ./play can be asked for.</summary>
internal static class Options
{
    public static readonly Option<bool> Alone =
        new("--alone") { Description = "with a server and a user folder of its own, on free ports" };

    public static readonly Option<string> User = new("--user")
    {
        Description = "for a second player on this machine: keeps logins and settings apart, under any name, and joins the same server",
        HelpName = "NAME",
    };

    public static readonly Option<bool> Enter = new("--enter")
    { Description = "goes onto the map at once, with a role of its own on a server of its own" };

    public static readonly Option<string> Open = new("--open") { Description = "after --enter: opens a window there", HelpName = "SCREEN" };

    /// <summary>
    /// Nullable, so that no place given stays apart from map 0, cell 0,0.
    /// </summary>
    public static readonly Option<(long Map, int X, int Y)?> At = new("--at")
    { Description = "after --enter: where the role stands, such as 101,3,12", HelpName = "MAP,X,Y", CustomParser = ReadPlace };

    public static readonly Option<string> Shot = new("--shot")
    {
        Description = "saves a picture after some seconds, with --enter counted from the first sight of the map, and ends",
        HelpName = "FILE"
    };

    /// <summary>
    /// Has no default: null tells that no time was asked for, which a number such as 0 could not.
    /// </summary>
    public static readonly Option<double?> After =
        new("--after") { Description = "when the picture is taken; tools take it as soon as they stand", HelpName = "SECONDS" };

    public static readonly Option<(int, int)?> Size = new("--size")
    { Description = "how large the window is, in pixels; goes with all others here", HelpName = "WIDTHxHEIGHT", CustomParser = ReadSize };

    public static readonly Option<string> Tour = new("--tour")
    { Description = "plays from the registration to the logout by itself, with a picture at each station", HelpName = "FOLDER" };

    /// <summary>
    /// The editions are read once, when the static fields are set; any other value is a parse
    /// error.
    /// </summary>
    public static readonly Option<string> Edition = new Option<string>("--edition")
    { Description = "starts in another edition, with its own windows; goes with all others here" }.AcceptOnlyFromAmong(Shipped.Editions());

    public static readonly Option<bool> Small = new("--small") { Description = "makes only the pictures that tests need" };

    /// <summary>
    /// Takes exactly two values after one --install, first the server and then the key; the
    /// validator in Command relies on that order.
    /// </summary>
    public static readonly Option<string[]> Install = new("--install")
    {
        Description = "replaces the whole game by the one that a server offers, if a key (a PEM file) has signed it",
        HelpName = "SERVER KEY",
        Arity = new(2, 2),
        AllowMultipleArgumentsPerToken = true,
    };

    public static readonly Option<bool> UntilLogin = new("--until-login")
    { Description = "ends as soon as the login stands, and tells how long that took" };

    public static readonly Option<string> Tool = new("--tool")
    {
        Description =
            "opens a window with sample data, or a tool for the makers of the game: GMGUI, UITransfer, UITestRole, SpriteFxEditor, "
            + "SpriteFxHelper, BattleTest, ChatTest, MapEditEvent; --shot saves its picture",
        HelpName = "SCREEN",
    };

    public static readonly Option<string> Click = new("--click")
    {
        Description = "clicks in a tool before its picture is taken: on widgets by their names; "
            + "in tools for makers also by what stands on them, and NAME=TEXT types",
        HelpName = "NAME,NAME",
    };

    public static readonly Option<string> Over = new("--over")
    { Description = "what the mouse is over in the picture of a tool's window", HelpName = "NAME" };

    /// <summary>
    /// The default makes a value readable even if nobody typed the option. Whether it was typed has
    /// to be asked through Has.
    /// </summary>
    public static readonly Option<int> Effect = new("--fx")
    { Description = "which effect SpriteFxHelper shows on the role in the town", HelpName = "ID", DefaultValueFactory = _ => 1001 };

    public static readonly Option<string> Sheet = new("--sheet")
    {
        Description = "draws all windows on one sheet, which takes minutes, or each into a file of its own if FILE is a folder or has no ending",
        HelpName = "FILE"
    };

    /// <summary>
    /// The folder may be left out, so a missing value doesn't mean that no fight was asked for; Has
    /// tells the two apart.
    /// </summary>
    public static readonly Option<string> Fight = new("--fight")
    {
        Description = "a battle to play by hand, or pictures of one, one every so often",
        HelpName = "FOLDER",
        Arity = ArgumentArity.ZeroOrOne
    };

    public static readonly Option<string> Against = new Option<string>("--against")
    { Description = "in a battle: whom; or how to watch others" }.AcceptOnlyFromAmong("wild", "boss", "person", "duel", "live", "replay");

    public static readonly Option<bool> Auto = new("--auto") { Description = "in a battle: the role fights by itself" };
    public static readonly Option<bool> Team = new("--team") { Description = "in a battle: another role of the player fights too" };

    public static readonly Option<bool> Full = new("--full")
    { Description = "in a battle: all places are taken, five roles with their pets against ten" };

    public static readonly Option<long> Map = new("--map")
    { Description = "in a battle: where", HelpName = "NUMBER", DefaultValueFactory = _ => 102 };

    public static readonly Option<string> Say = new("--say")
    {
        Description = "in a battle: commands of the role and its pet in turn, each for a place or for any: attack:26,skill:11:25,bag:0",
        HelpName = "COMMANDS",
    };

    public static readonly Option<double> Every = new("--every")
    { Description = "seconds from picture to picture, in a battle or with --shot", HelpName = "SECONDS", DefaultValueFactory = _ => 0.5 };

    public static readonly Option<int> Times = new("--times")
    { Description = "how many pictures, in a battle or with --shot", HelpName = "NUMBER", DefaultValueFactory = _ => 12 };

    /// <summary>What does nothing unless something else is asked for, too.</summary>
    private static readonly (Option[] These, Option[] With)[] _companions =
    [
        ([Open, At], [Enter]), ([After, Every, Times], [Shot, Fight]), ([Click, Over, Effect], [Tool]),
        ([Against, Auto, Team, Full, Map, Say], [Fight]),
    ];

    /// <summary>What a package can't do.</summary>
    private static readonly Option[] _ofSources = [Small, Tool, Click, Over, Effect, Sheet];

    /// <summary>Of what a package can do, its help names only this. The rest is there for those who try it out.</summary>
    private static readonly Option[] _ofPlayers = [User, Size, Edition, Install];

    /// <summary>
    /// To be called once in a process: the validators are added to the shared static options, and a
    /// second call would make each of them report its errors twice.
    /// </summary>
    public static RootCommand Command(Func<ParseResult, int> run)
    {
        var command = new RootCommand("Opens the game. A second one joins the same server.")
        {
            Alone, User, Enter, Open, At, Shot, After, Size, Tour, Edition, Install, UntilLogin,
            Fight, Against, Auto, Team, Full, Map, Say, Every, Times,
        };
        // Without a folder of sources these are not part of the command at all, so typing one is
        // an error like any unknown option.
        foreach (var option in Sources.Own.Folder != null ? _ofSources : [])
            command.Add(option);
        // Hidden options still parse and work; only the help leaves them out. With sources at
        // hand, none of these is hidden. Help and version are skipped, as the root command brings
        // them itself and they stay visible.
        foreach (var option in command.Options.Except(_ofPlayers).Where(option => option is not (HelpOption or VersionOption)))
            option.Hidden = Sources.Own.Folder == null;
        // Each unknown word gets an error of its own, so that all mistakes show in one run. Empty
        // entries are dropped: a comma at the end does no harm.
        Say.Validators.Add(said =>
        {
            foreach (var word in (said.GetValueOrDefault<string>() ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
            {
                if (!FightTool.Knows(word))
                    said.AddError($"--say doesn't know \"{word}\". There are {FightTool.Words}.");
            }
        });
        // Looks the name up while parsing, so a misspelt window is reported before the game
        // starts.
        Open.Validators.Add(said =>
        {
            if (said.GetValueOrDefault<string>() is { } name && ScreenNames.Find(name) == null)
                said.AddError(ScreenNames.Missing(name));
        });
        Install.Validators.Add(said =>
        {
            // Any other count is left to the arity of the option, which already demands two.
            if (said.Tokens is not [{ Value: var server }, { Value: var key }])
                return;
            // A bare host name fails because it is not absolute, an ftp address because of its
            // scheme. The key is checked regardless, so both errors can come at once.
            if (!Uri.TryCreate(server, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
                said.AddError($"--install takes a server's whole address, such as http://example.com, and not \"{server}\".");
            if (!File.Exists(key))
                said.AddError($"--install finds no key \"{key}\".");
        });
        // Sits on the command and not on an option because it compares several of them.
        command.Validators.Add(asked =>
        {
            // Options with a default have a result even when nobody typed them, but an implicit
            // one. Without this test a plain start would be refused, since --map has its 102 and
            // --fight is missing.
            bool IsGiven(Option option) => asked.GetResult(option) is { Implicit: false };
            // Keeps the rows of which no partner is given; one partner is enough. So --every
            // passes with --shot alone, while --map 5 by itself yields "--map does nothing without
            // --fight."
            foreach (var (these, with) in _companions.Where(row => !row.With.Any(IsGiven)))
            {
                foreach (var lone in these.Where(IsGiven))
                    asked.AddError($"{lone.Name} does nothing without {string.Join(" or ", with.Select(option => option.Name))}.");
            }
        });
        // Runs only when parsing brought no errors; the number it returns becomes the exit code.
        command.SetAction(run);
        return command;
    }

    /// <summary>
    /// True if at least one of them was typed by the user. Defaults don't count, and an option that
    /// was not added to the command has no result and counts as not given.
    /// </summary>
    public static bool Has(this ParseResult asked, params Option[] options) =>
        options.Any(option => asked.GetResult(option) is { Implicit: false });

    /// <summary>
    /// Turns 101,3,12 into map 101, cell 3 across and 12 down. Two parts, four parts or a part that
    /// is no whole number end in the error. Only the form is checked here, not whether there is
    /// such a map or cell.
    /// </summary>
    private static (long, int, int)? ReadPlace(ArgumentResult given)
    {
        if (given.Tokens is [{ Value: var place }] && place.Split(',') is [var map, var x, var y]
            && long.TryParse(map, out var number) && int.TryParse(x, out var across) && int.TryParse(y, out var down))
            return (number, across, down);
        given.AddError("--at takes the number of a map and a cell: 101,3,12.");
        // The null is no answer to work with: the error added above keeps the action from running.
        return null;
    }

    /// <summary>
    /// Turns 1366x768 into 1366 and 768. The x must be a small one: with a capital the text stays
    /// in one piece and is refused. Zero and negative numbers pass, as only the form is checked.
    /// </summary>
    private static (int, int)? ReadSize(ArgumentResult given)
    {
        if (given.Tokens is [{ Value: var size }] && size.Split('x') is [var width, var height]
            && int.TryParse(width, out var w) && int.TryParse(height, out var h))
            return (w, h);
        given.AddError("--size takes a width and a height: 1366x768.");
        return null;
    }
}
