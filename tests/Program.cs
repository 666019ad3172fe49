/*
 * Starts the tests in one of three ways. With --server the testing platform runs them; with -share
 * and a folder the process claims one class after another by a mark in that folder and runs it;
 * other arguments go to the console runner, once Missing has found no unknown class among them.
 * Processes that are to share the work must be given the same folder, which has to exist and hold
 * no marks of an earlier run, or classes are passed over.
 */
using Xunit.MicrosoftTestingPlatform;
using Xunit.Runner.InProc.SystemConsole;

namespace Tests;

/// <summary>The game lives in static state, so each process runs one test at a time. Several
/// processes share all classes: each takes the next one that none has taken.</summary>
internal static class Program
{
    /// <summary>They begin first, so that nobody waits for them at the end.</summary>
    private static readonly Type[] _longest =
    [
        typeof(TourTests), typeof(DamageTests), typeof(ReturnTests), typeof(AnswerTests), typeof(BattleTests), typeof(EveningBellTests),
        typeof(SecondPressTests), typeof(ChoiceTests), typeof(StoryTests), typeof(MapleAndShoreTests), typeof(GrannyTests),
        typeof(OfferTests), typeof(ThingChoiceTests), typeof(PromiseTests), typeof(LateAnswerTests), typeof(CardDrawTests),
        typeof(DealingsTests),
        typeof(QuestionTests), typeof(WindowTests), typeof(EngineWindowTests), typeof(NetworkTests), typeof(ArchiveTests),
        typeof(LateQuestionTests), typeof(FallenStarsTests), typeof(PetWindowTests), typeof(PressTests), typeof(FamilyLifeTests),
        typeof(LetterTests), typeof(PeopleChoiceTests), typeof(FrozenLandTests), typeof(FuzzTests), typeof(HelperHourTests),
        typeof(PagesOfRolesTests), typeof(PeopleTests), typeof(SkillRowTests), typeof(ContentBuildTests), typeof(MarketTests),
        typeof(BagTests), typeof(GrowthTests), typeof(ForgeTests), typeof(TeamTests), typeof(CharacterTests), typeof(BountyTests),
        typeof(ShopTests), typeof(DialogueTests), typeof(MainScreenTests), typeof(SignpostTests),
    ];

    public static async System.Threading.Tasks.Task<int> Main(string[] args)
    {
        if (args.Contains("--server"))
            return await TestPlatformTestFramework.RunAsync(args, SelfRegisteredExtensions.AddSelfRegisteredExtensions);
        // Matches just two arguments; with a third one the call goes to the console runner
        // instead.
        if (args is not ["-share", var taken])
            return Missing(args) is { } name ? Regret(name) : await ConsoleRunner.Run(args);

        // Union keeps the order and drops repeats, so the long classes lead and do not come up
        // again. A new test class is found by reflection and needs no entry in the list.
        foreach (var test in _longest.Union(typeof(Program).Assembly.GetTypes().Where(HasTests)))
        {
            if (!Take(Path.Combine(taken, test.Name)))
                continue;
            Console.WriteLine(test.Name);
            using var run = new ConsoleRunner(["-noColor", "-noLogo", "-class", test.FullName!], typeof(Program).Assembly);
            await run.EntryPoint(null, null);
        }

        return 0;
    }

    /// <summary>A class that is asked for and that nobody has written: the runner would be content without it.</summary>
    private static string? Missing(string[] args) => args.Zip(args.Skip(1))
        .Where(pair => pair is ("-class", var name) && !name.Contains('*') && typeof(Program).Assembly.GetType(name) == null)
        .Select(pair => pair.Second).FirstOrDefault();

    /// <summary>
    /// For Tests.PetTests the search is for "Pet", which would offer Tests.PetWindowTests. The 1
    /// becomes the exit code of the process.
    /// </summary>
    private static int Regret(string name)
    {
        var like = typeof(Program).Assembly.GetTypes().Where(HasTests).Select(type => type.FullName!)
            .Where(other => other.Contains(name.Split('.')[^1].Replace("Tests", ""), StringComparison.OrdinalIgnoreCase)).Order();
        Console.Error.WriteLine($"There is no class {name}. Those with a name like it: {string.Join(", ", like.DefaultIfEmpty("none"))}.");
        return 1;
    }

    /// <summary>
    /// A theory counts as well, because its attribute derives from FactAttribute.
    /// </summary>
    private static bool HasTests(Type type) => type.GetMethods().Any(method => method.IsDefined(typeof(FactAttribute), inherit: true));

    /// <summary>
    /// CreateNew fails with an IOException if the file is there already, and only one process can
    /// create it, so no class is run twice. The empty file stays behind as the mark.
    /// </summary>
    private static bool Take(string file)
    {
        try
        {
            using var mark = new FileStream(file, FileMode.CreateNew);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
