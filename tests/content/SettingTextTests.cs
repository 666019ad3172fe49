/*
 * Holds texts of the sample world against its tables, so that a setting changed without its text
 * makes a test fail. The constructor ships the world and keeps Common.m_Configs, which both tests
 * only read. One test compares texts with words built from settings, the other compares the
 * monster named in a challenge with the one that fights.
 */
namespace Tests;

/// <summary>Help pages, windows and answers say in their own words what the settings decide.</summary>
public class SettingTextTests
{
    /// <summary>
    /// The away times are divided by this, so a setting of 120 must appear as " 2 小時".
    /// </summary>
    private const int Hour = 60;

    private readonly Configs _rows;

    public SettingTextTests()
    {
        SampleWorld.Ship();
        _rows = Common.m_Configs;
    }

    [Fact]
    public void WordsAgreeWithTheSettings()
    {
        const int quiz = 4, monthCard = 6, seasonCard = 7;
        var settings = _rows.GetConfig();
        List<(string Text, string Told)> told =
            [
                .. SignInChests.Gifts.Keys.Select(days => (Help(TextId.SignInHelp), $"{days}")),
                (Help(TextId.SavedPetsHelp), StringUtil.NumberToChinese(settings.petSaveMaxCount) + "份"),
                (_rows.GetRoleBuffByID(monthCard)!.desTn, $" {settings.monthCardAfkTime / Hour} 小時"),
                (_rows.GetRoleBuffByID(seasonCard)!.desTn, $" {settings.jiCardAfkTime / Hour} 小時"),
                (Layout("ActivityQuiz"), $"每天有{StringUtil.NumberToChinese(_rows.OpenActivity(quiz)!.need[0].maxRoleNum)}道題目"),
                .. _rows.TradeReCharge.Where(offer => offer.isMonthCard || offer.isJiCard)
                    .Select(card => (Layout("UIStonePay"), $"馬上得到 {card.reward[0].currencyValue} 鑽石")),
            ];
        Assert.DoesNotContain(told, one => !one.Text.Contains(one.Told, StringComparison.Ordinal));
    }

    /// <summary>Who offers a fight against somebody else doesn't step forward himself.</summary>
    [Fact]
    public void WhoeverIsChallengedByNameComes()
    {
        // A monster is recognised when the line's nameTn ends with its name; it comes if the
        // script's petId is its ID or the NPC has its picture.
        var named = (from npc in _rows.Npc
                     from id in npc.script.OrEmpty()
                     let line = _rows.GetNpcScriptByID(id)!
                     where line.script?.func == "fightBattle"
                     from kind in _rows.Monster
                     where line.nameTn.EndsWith(kind.nameTn, StringComparison.Ordinal)
                     select (Line: line.nameTn, Comes: line.script.petId == kind.ID || npc.imageId == kind.imageId)).ToList();
        // The exact count keeps Assert.All from passing on an empty list, and has to follow when
        // the tables gain or lose a challenge.
        Assert.Equal(2, named.Count);
        Assert.All(named, one => Assert.True(one.Comes, one.Line));
    }

    private string Help(TextId text) => _rows.GetNewLanguagePublicByID((long)text)!.StrTn;
    private static string Layout(string name) => File.ReadAllText(Path.Combine(Stage.Source, "content", "layouts", $"{name}.ui"));
}
