/*
 * Checks which notices players see when the server reports something or their role changes. The
 * handler, the role and the events are shared by the whole program, so the constructor starts
 * everything anew and Dispose ends it. Notices arrive in the folder's lines, from which Shown
 * picks them.
 */
namespace Tests;

public sealed class GameNoticeTests : IDisposable
{
    private readonly Folder _folder = new();

    public GameNoticeTests()
    {
        SampleWorld.Ship();
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.GameScene);
        LocalStore.SetStringValue(LocalName.Language, "tcn");
        GameUIManager.CreateInstance();
        GameMainHandler.CreateInstance();
        // Whatever the start wrote must not count as a notice of the test.
        _folder.Lines.Clear();
    }

    /// <summary>
    /// The 7 is the length of the prefix. The lines are read anew at each use, so Shown follows
    /// what happens later.
    /// </summary>
    private IEnumerable<string> Shown => _folder.Lines.Where(l => l.StartsWith("Error: ", StringComparison.Ordinal)).Select(l => l[7..]);

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
    }

    /// <summary>
    /// Operation 1 speaks only when it was refused, and 15 stays silent. For 9 and 99 the text
    /// names the number of the operation, even though the result is true.
    /// </summary>
    [Theory]
    [InlineData(1, false, TextId.RefusedYourEntry, "Ann")]
    [InlineData(1, true, TextId.None, "")]
    [InlineData(2, true, TextId.AcceptedInvitation, "Ann")]
    [InlineData(9, true, TextId.TeamActionFailed, "9")]
    [InlineData(15, true, TextId.None, "")]
    [InlineData(99, true, TextId.TeamActionFailed, "99")]
    public void TellsOfTheTeam(long operation, bool result, TextId text, string value)
    {
        GameMainHandler.Instance.TeamNotifyRequest(new()
        {
            notifyOperate = operation,
            result = result,
            teamInfos = [new() { name = "Ann" }],
        });
        // Only the first notice is compared; None expects that there is none at all.
        Assert.Equal(text == 0 ? [] : [Text(text, value)], Shown.Take(1));
    }

    [Theory]
    [InlineData(3, TextId.RidingLevelUp)]
    [InlineData(44, TextId.GainedScore)]
    [InlineData(41, TextId.ReceivedDiamonds)]
    [InlineData(2, TextId.None)]
    [InlineData(32, TextId.None)]
    [InlineData(1234, TextId.None)]
    public void TellsWhatTheServerNotifies(long kind, TextId text)
    {
        // Level and points are both 7, so one expected value serves every kind that has a text.
        var values = new CommonNotifyArg { rideLevel = 7, point = 7, currency = 1, type = 5 };
        GameMainHandler.Instance.OnSystemNotifyRequest(new() { notifyType = kind, notifyArg = values });
        Assert.Equal(text == 0 ? [] : [Text(text, 7L)], Shown.Take(1));
    }

    [Fact]
    public void TellsGainsBeforeLosses()
    {
        var role = Singleton<Role>.Instance;
        role.loginOk = true;
        // Gold goes from 5 to 15 and stones from 9 to 6, told as 10 and 3. The level is told as
        // the new one, 2, not as the difference, and the largest life with its sign, 8 - 10 = -2.
        role.m_BeforeRole = new() { roleAttr = new() { gold = 5, stone = 9, exp = 1, level = 1, hpMax = 10 } };
        role.roleAttr = new() { gold = 15, stone = 6, exp = 3, level = 2, hpMax = 8 };
        GameMainHandler.Instance.NotifyMessage();
        Assert.Equal([Text(TextId.GainedGold, 10L), Text(TextId.SpentStones, 3L), Text(TextId.GainedLevel, 2L),
            Text(TextId.LargestLifeChanged, -2L)], Shown.Take(4));

        // Without this the notice of the first call would still be found below.
        _folder.Lines.Clear();
        role.roleAttr.status = 1;
        GameMainHandler.Instance.NotifyMessage();
        Assert.DoesNotContain(Text(TextId.LargestLifeChanged, -2L), Shown);
    }

    /// <summary>Players report what they see, and only the number says which text it was in every version.</summary>
    [Fact]
    public void NamesASentenceThatFailsByItsNumber() =>
        Assert.Equal("error lanid:70675", StringUtil.PareSystemTip(TextId.BagIsFull, [new() { type = 4, para = "-1" }]));

    [Fact]
    public void HearsNothingAfterItsEnd()
    {
        // The old handler must give up its events when it is destroyed. Otherwise "nobody" would
        // be shown, and "once" would appear twice.
        GameMainHandler.DestroyInstance();
        EventManager.OnPetTrans.BroadcastMessage(["nobody"]);
        GameMainHandler.CreateInstance();
        EventManager.OnPetTrans.BroadcastMessage(["once"]);
        Assert.Equal(["once"], Shown);
    }
}
