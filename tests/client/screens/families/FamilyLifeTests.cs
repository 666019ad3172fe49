/*
 * Plays the family screens of the client against a server world that runs in the same process. A
 * test arranges the world directly through _game.World, clicks nodes by their names, and compares
 * what the client's controls, its own role and the log then say. xUnit builds a new instance for
 * each test case, so the rig and the clock start afresh and no test sees another's members or
 * wars. Changes on the server's side need some frames to reach the client, which is why Frames or
 * Until stands between arranging and asserting. World time is separate from frames: Pass moves it
 * on, second by second.
 */
namespace Tests;

/// <summary>Families as a player lives in them, with people of the sample world.</summary>
public sealed class FamilyLifeTests : IDisposable
{
    /// <summary>
    /// Ids of two families of the sample world that differ in how they treat an application: 2
    /// makes the player a member at once, 1 keeps the application and answers after some world time
    /// has passed.
    /// </summary>
    private const long TakesEverybody = 2, Thinks = 1;

    private readonly Rig _game = new();
    /// <summary>
    /// World time in Unix seconds. A fixed start keeps wars and days the same from run to run, and
    /// Pass moves it on.
    /// </summary>
    private long _now = 1_800_000_000;

    /// <summary>
    /// The world gets a function and not a number, so that it reads the field anew at each call and
    /// a later _now++ counts for it without being handed over again.
    /// </summary>
    public FamilyLifeTests() => _game.World.Now = () => _now;

    /// <summary>
    /// The role as the client knows it, in contrast to _game.Player.Role on the server's side. An
    /// assertion on Me therefore also shows that the news has arrived. It is read anew on each use,
    /// so a replaced roleAttr is followed.
    /// </summary>
    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlayerJoinsAndLeaves()
    {
        _game.Open<UIFamilyScreen>(new UIFamilyScreenParameter(true, false));
        _game.Click("cellClone1/btn");
        _game.Click("butadd");
        // Joining this family needs no waiting: the click on butadd alone must have changed both
        // the family and the post by now.
        Assert.Equal((TakesEverybody, (long)GuildJob.NORMAL), (Me.guildId, Me.manorPost));
        _game.Until(GameUIManager.Instance.GetUI<UIFamilyPanelScreen>);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyScreen>());

        _game.Click("exit");
        _game.Click("mBtnYes");
        Assert.Equal(0, Me.guildId);
        _game.Until(GameUIManager.Instance.GetUI<UIFamilyScreen>);
    }

    /// <summary>
    /// Being sent out is news from the server that comes while screens of the family are open, one
    /// on top of the other. Both have to go.
    /// </summary>
    [Fact]
    public void WhoeverIsSentOutSeesNothingMoreOfTheFamily()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Click("gift");
        _game.Until(GameUIManager.Instance.GetUI<UIFamilyGiftScreen>);
        // The push stands in the place of the server's message: the role info says family 0, while
        // the world itself still counts the player as leader. What closes the screens is therefore
        // the client's reaction to the message.
        TwoRoles.Push(new Role_RoleInfo.request { roleAttr = new() { rid = Me.rid, guildId = 0 } }, Me.rid);
        _game.Frames(3);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyPanelScreen>());
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyGiftScreen>());
    }

    /// <summary>The question whether to leave would dissolve the family of whoever has come to lead it meanwhile.</summary>
    [Theory]
    [InlineData(TakesEverybody, GuildJob.LEADER)]
    [InlineData(0, GuildJob.NONE)]
    public void AQuestionGoesWithItsReason(long family, GuildJob post)
    {
        // Without a post given the player becomes an ordinary member, for whom the exit button
        // asks whether to leave.
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Click("affairsCtrl/exit");
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        // The first case keeps the family and raises the player to its leader, the second takes
        // him out, as family 0 means none. Either way the open question no longer fits, and it
        // must close without a click.
        _game.World.Families.Enrol(_game.Player, family, post);
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void WhoDissolvesAFamilyReadsWhichManorsGoWithIt()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Click("affairsCtrl/exit");
        var question = (UIConfirmMsgBoxCtrl)_game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>).ctrl;
        // Manor 2 is held by family 2 in the sample world, so its name has to stand in the
        // question a leader reads before dissolving the family.
        Assert.Contains(Text(Common.m_Configs.GetManorSetByID(2)!.manorName), question.mTxtContent.Text);
    }

    [Fact]
    public void MembersReadWhoHasSentThemAGift()
    {
        var leader = _game.World.Create(new() { name = "Ann" });
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        _game.World.Families.Enrol(leader, TakesEverybody, GuildJob.LEADER);
        // The request is handed to the world as if Ann's client had sent it. The player's client
        // has sent nothing, so the line in the log can come only from what the server tells the
        // members.
        _game.World.Receive(leader, new NewGuild_NewGuildManorGift.request { manorId = 2, itemId = 2012 }, 1);
        _game.Frames(5);
        // Both names must stand in the same line, or the reader wouldn't know which manor the gift
        // belongs to.
        Assert.Contains(_game.Log, line => line.Contains("Ann") && line.Contains(Text(Common.m_Configs.GetManorSetByID(2)!.manorName)));
    }

    [Fact]
    public void WhatIsPaintedAndWrittenOutlastsALostLine()
    {
        // Nothing of the founding is sent before the line is lost: the badge and the chosen spirit
        // exist in the client alone, and a new connection must not reset them.
        var founding = (UICreateFamilyCtrl)_game.Open<UICreateFamilyScreen>().ctrl;
        _game.Click("UICreateFamily/btnAdd");
        _game.Click("UIFamlyBadge/btnCreate");
        _game.Click("UICreateFamily/dark");
        _game.LoseTheLine();
        Assert.Equal((true, Text(TextId.SpiritOfDark)), (founding.raw.GetActiveEx(), founding.elfName.Text));
        GameUIManager.Instance.CloseUI<UICreateFamilyScreen>();

        // The second half repeats the check for a text that already has a version on the server,
        // which a new connection could put back over the one being written.
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Click("tenet");
        var manifesto = (UIFamilyManifestoCtrl)_game.Until(GameUIManager.Instance.GetUI<UIFamilyManifestoScreen>).ctrl;
        // The client shows the declaration as InOwnScript turns it, so the expected text has to go
        // through the same call.
        Assert.Equal(LanguageUtil.InOwnScript(_game.World.Families.All[TakesEverybody].Declaration), manifesto.inputField.Text);
        manifesto.inputField.Text = "Onwards!";
        _game.LoseTheLine();
        // The null-conditional chain turns a closed screen into null, which then fails the
        // comparison with a readable difference and not with an exception.
        Assert.Equal("Onwards!", ((UIFamilyManifestoCtrl?)GameUIManager.Instance.GetUI<UIFamilyManifestoScreen>()?.ctrl)?.inputField.Text);
    }

    [Fact]
    public void WhatIsPaintedAndWrittenOutlastsABattle()
    {
        var founding = (UICreateFamilyCtrl)_game.Open<UICreateFamilyScreen>().ctrl;
        founding.InputName.Text = "晨光小隊";
        _game.Click("UICreateFamily/btnAdd");
        _game.Click("UIFamlyBadge/btnCreate");
        // Closing the whole Game type of screens takes the place of a battle, none of which is
        // fought here.
        UIRegister.Instance.CloseUI(EUIType.Game);
        _game.Frames(3);
        // The control is taken from the screen as opened now, since the one fetched before belongs
        // to the screen that has been closed.
        founding = (UICreateFamilyCtrl)_game.Open<UICreateFamilyScreen>().ctrl;
        Assert.Equal((true, "晨光小隊"), (founding.raw.GetActiveEx(), founding.InputName.Text));
        GameUIManager.Instance.CloseUI<UICreateFamilyScreen>();

        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        var before = Edit();
        var editor = ((UIFamlyBadgeCtrl)GameUIManager.Instance.GetUI<UIFamlyBadgeScreen>()!.ctrl).editorCtrl;
        // Paints the seventeenth active cell. The index counts active children, so hidden ones
        // don't shift it.
        _game.Window.Click(editor.root.Children.Where(cell => cell.Active).ElementAt(16));
        _game.Frames(3);
        var painted = UIFamilyHelper.Instance.famlyBadgeColor;
        // Guards the rest of the test: if the click had painted nothing, the comparisons below
        // would hold whatever happened to the painting.
        Assert.NotEqual(before, painted);
        UIRegister.Instance.CloseUI(EUIType.Game);
        _game.Frames(3);
        // The editor was closed from outside, so the unfinished painting has to come back when it
        // is opened again.
        Assert.Equal(painted, Edit());
        // This time the player closes the editor himself and confirms it. That gives the painting
        // up, and the next Edit must start from the badge as it was before.
        _game.Click("UIFamlyBadge/btnClose");
        _game.Click("mBtn");
        GameUIManager.Instance.CloseUI<UIFamilyPanelScreen>();
        Assert.Equal(before, Edit());

        // Opens the panel and from there the editor, and returns the colours the editor has put
        // into the shared helper. The editor stays open afterwards, as the callers go on painting
        // or closing it.
        string Edit()
        {
            _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
            _game.Frames(5);
            _game.Click("affairsCtrl/edit");
            _game.Until(GameUIManager.Instance.GetUI<UIFamlyBadgeScreen>);
            _game.Frames(5);
            return UIFamilyHelper.Instance.famlyBadgeColor;
        }
    }

    [Fact]
    public void TheMenuOfAMemberFollowsThePostsOfBoth()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        var ann = _game.World.Create(new() { name = "Ann" });
        _game.World.Families.Enrol(ann, TakesEverybody);
        _game.Frames(3);
        // The row is a copy made by hand and says NORMAL to the end of the test. The menu has to
        // follow the news from the server and not this copy.
        var member = new NewGuildMemberInfo { rid = ann.Role.rid, name = "Ann", guildJob = (long)GuildJob.NORMAL };
        var menu = (UIFamilyFunctionCtrl)_game.Open<UIFamilyFunctionScreen>(new UIFamilyFunctionScreenParameter(member, new("row"))).ctrl;
        // Opened with the leader's post as its argument, so that it too loses its reason when the
        // lead passes on.
        _game.Open<UIFamilyApplyScreen>(new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER));
        Assert.Equal((true, true), (menu.reduce.GetActiveEx(), menu.kickedOut.GetActiveEx()));
        // Post 3 hands the lead to Ann. The player can then neither lower her post nor send her
        // out, and the list of applicants is no longer his to see.
        ClientSendProtocolMsg.SendNewGuildChangePost(ann.Role.rid, 3, 0);
        _game.Frames(5);
        Assert.Equal((false, false), (menu.reduce.GetActiveEx(), menu.kickedOut.GetActiveEx()));
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyApplyScreen>());
        // Family 0 takes Ann out, and a menu for somebody who no longer belongs to the family has
        // to close.
        _game.World.Families.Enrol(ann, 0);
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyFunctionScreen>());
    }

    [Fact]
    public void WhoHasComeBackCanBeInvitedIntoATeam()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        var ann = _game.World.Create(new() { name = "Ann" });
        _game.World.Families.Enrol(ann, TakesEverybody);
        ann.Online = true;
        // Ann is there first and then leaves, so that the client has to learn of her return as a
        // change. Otherwise the test could pass without any news about her.
        ann.Leave();
        _game.Frames(3);
        ann.Online = true;
        // Setting Online is followed by an explicit word to the family, which carries the change
        // to the player's client.
        _game.World.Families.TellOfMember(ann);
        _game.Frames(3);
        var member = new NewGuildMemberInfo { rid = ann.Role.rid, name = "Ann", guildJob = (long)GuildJob.NORMAL, isOnLine = true };
        var menu = (UIFamilyFunctionCtrl)_game.Open<UIFamilyFunctionScreen>(new UIFamilyFunctionScreenParameter(member, new("row"))).ctrl;
        _game.Frames(5);
        Assert.True(menu.invited.GetActiveEx());

        // A team of her own makes Ann unavailable although she is still online, so the button must
        // go while the menu stays open.
        _game.World.Teams.Form([ann]);
        _game.World.Families.TellOfMember(ann);
        _game.Frames(5);
        Assert.False(menu.invited.GetActiveEx());
    }

    [Fact]
    public void NoMenuLiesOverTheListWhereNothingCanBeDone()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        var ann = _game.World.Create(new() { name = "Ann" });
        _game.World.Families.Enrol(ann, TakesEverybody);
        // As friends they have no friendship left to offer, an ordinary member decides about no
        // posts, and the row doesn't mark Ann as online. Nothing remains to choose, and the menu
        // closes by itself after opening.
        _game.World.Friends.Befriend(ann.Role.rid, Me.rid);
        _game.Frames(5);
        var member = new NewGuildMemberInfo { rid = ann.Role.rid, name = "Ann", guildJob = (long)GuildJob.NORMAL };
        _game.Open<UIFamilyFunctionScreen>(new UIFamilyFunctionScreenParameter(member, new("row")));
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyFunctionScreen>());
    }

    [Fact]
    public void TheLastOfManyMembersIsListedToo()
    {
        _game.World.Families.Enrol(_game.Player, Thinks);
        var list = _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false)).GetSubScreen<UIFamilyBaseScreen>()!;
        _game.Frames(5);
        // Ten members of the sample family and the player, who is enrolled last.
        Assert.Equal(11, list.newGuilds.Count);
        Assert.Contains(list.newGuilds, member => member.rid == Me.rid);
        // The list must be in ascending order of activeDay across the answers it was put together
        // from. Order sorts the same numbers, so the two sequences match only if the list was
        // sorted already.
        var days = list.newGuilds.ConvertAll(member => member.activeDay);
        Assert.Equal(days.Order(), days);                                  // he came with a second answer
    }

    [Fact]
    public void TheCardFollowsWhoBelongsAndWhoLeads()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        var card = ((UIFamilyPanelCtrl)_game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false)).ctrl).affairsCtrl;
        var others = Members().Where(member => member.rid != Me.rid).ToList();
        // Post 0 sends the member out. With four others, for example, the family has five members
        // before and four after, which is why the card must show exactly others.Count: the player
        // takes the place of the one who left.
        ClientSendProtocolMsg.SendNewGuildChangePost(others[0].rid, 0, 0);
        _game.Frames(10);
        Assert.Equal(($"{others.Count}", true), (card.population.Text, card.gift.GetActiveEx()));

        // Post 3 makes the other one the leader. The card must then name him, hide the gift
        // button, and offer the player to leave where he could dissolve the family before.
        ClientSendProtocolMsg.SendNewGuildChangePost(others[1].rid, 3, 0);
        _game.Frames(10);
        Assert.Equal((LanguageUtil.InOwnScript(others[1].name), false, Text(TextId.LeaveFamily)),
            (card.patriarchName.Text, card.gift.GetActiveEx(), card.exitText.Text));
    }

    /// <summary>Whoever waits for the answer, or looks at the family, sees at once what others decide.</summary>
    [Fact]
    public void SomeFamiliesThinkAnApplicationOver()
    {
        _game.Open<UIFamilyScreen>(new UIFamilyScreenParameter(true, false));
        ClientSendProtocolMsg.SendNewGuildJoinGuild(Thinks, 0);
        _game.Frames(5);
        Assert.Equal(0, Me.guildId);
        // The second application finds the first one still waiting. It must be answered with a
        // word about that and not change the family.
        ClientSendProtocolMsg.SendNewGuildJoinGuild(Thinks, 0);
        _game.Frames(5);
        AssertTold(TextId.AppliedToFamilyAlready, "");
        // Opens the founding and the badge editor on top of it, so that both are in the way when
        // the family accepts the player.
        _game.Click("butcreate");
        _game.Click("UICreateFamily/btnAdd");
        // Twenty seconds of world time are enough for the family to decide. From here on nothing
        // is clicked, so closing the old screens and opening the panel follow from the news alone.
        Pass(20);
        Assert.Equal(Thinks, Me.guildId);
        Assert.False(GameUIManager.Instance.IsHasUI<UICreateFamilyScreen>() || GameUIManager.Instance.IsHasUI<UIFamlyBadgeScreen>());
        AssertTold(TextId.YouJoinedFamilyOf, _game.World.Families.All[Thinks].Name);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyScreen>());
        var members = _game.Until(GameUIManager.Instance.GetUI<UIFamilyPanelScreen>).GetSubScreen<UIFamilyBaseScreen>()!;
        _game.Frames(5);

        var guest = _game.World.Create(new() { name = "Ann" });
        // Enrolled on the server while the list is open: the list has to take Ann in without being
        // opened again.
        _game.World.Families.Enrol(guest, Thinks);
        _game.Until(() => members.newGuilds.Find(member => member.rid == guest.Role.rid));
        AssertTold(TextId.JoinedFamily, "Ann");

        var card = ((UIFamilyPanelCtrl)GameUIManager.Instance.GetUI<UIFamilyPanelScreen>()!.ctrl).affairsCtrl;
        _game.World.Families.Enrol(guest, Thinks, GuildJob.LEADER);
        // A new declaration costs stone. The amount must cover the first change, and what is left
        // of it shows whether the second request is charged as well.
        _game.World.Bag.Earn(guest, (ECurrecyType.Stone, 60_000));
        // The line break is part of the check: the card must show both lines as they were written.
        _game.World.Receive(guest, new NewGuild_NewGuildChangeDeclar.request { newDecla = "Onwards!\nTogether." }, 1);
        _game.Frames(10);
        Assert.Equal(("Onwards!\nTogether.", "Ann"), (card.tenetText.Text, card.patriarchName.Text));
        var left = guest.Role.stone;
        Assert.True(left < 60_000);
        _game.World.Receive(guest, new NewGuild_NewGuildChangeDeclar.request { newDecla = "Onwards!\nTogether." }, 2);
        Assert.Equal(left, guest.Role.stone);                              // nothing has changed

        // Leaves the family on the server's side alone. The open panel has to close for the player
        // as it does for one who is sent out.
        _game.World.Families.Enrol(_game.Player, 0);
        _game.Frames(5);
        Assert.False(GameUIManager.Instance.IsHasUI<UIFamilyPanelScreen>());
    }

    /// <summary>Asked for every one of them, the server would soon hear no more.</summary>
    [Fact]
    public void ManyMayJoinAtOnce()
    {
        const int guests = 20;
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.LEADER);
        var members = _game.Open<UIFamilyPanelScreen>().GetSubScreen<UIFamilyBaseScreen>()!;
        _game.Frames(10);
        // Both counts are taken after the panel has loaded, so its opening requests don't count
        // towards the limit below.
        var (before, asked) = (members.newGuilds.Count, _game.Player.Requests.Count);
        // No frames are run between the guests, so the client gets the news of many arrivals
        // together.
        for (var i = 0; i < guests; i++)
            _game.World.Families.Enrol(_game.World.Create(new() { name = $"Guest{i}" }), Thinks);
        _game.Frames(20);
        Assert.Equal(before + guests, members.newGuilds.Count);
        // Counts requests of every kind. Twenty guests may cause at most twenty, which leaves no
        // room for several per guest, and at least one, as the list has to ask for the new rows.
        Assert.InRange(_game.Player.Requests.Count - asked, 1, guests);
    }

    [Fact]
    public void ButtonsForAllApplicantsAreDimWithoutAny()
    {
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.LEADER);
        var window = (UIFamilyApplyCtrl)_game.Open<UIFamilyApplyScreen>(new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER)).ctrl;
        _game.Frames(5);
        Assert.True(AreDim());
        // Writes the application straight into the family, past the request that would otherwise
        // announce it. The client therefore has to ask for the list itself in the next step.
        _game.World.Families.All[Thinks].Applicants[_game.World.Create(new() { name = "Ben" }).Role.rid] = _now;
        ClientSendProtocolMsg.SendNewGuildApplyList(Me.rid);
        _game.Frames(5);
        Assert.False(AreDim());

        // The pattern also rejects a button without a UIGrey, so a missing component counts as not
        // dim and doesn't throw.
        bool AreDim() => new[] { window.consent, window.refuse }.All(button => button.Node.Get<UIGrey>() is { isHui: true });
    }

    [Fact]
    public void ALeaderSeesThatSomebodyHasAppliedWhileTheLineWasLost()
    {
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.LEADER);
        _game.Frames(5);
        // The application is entered by the action given to LoseTheLine, while the client can't be
        // told. The mark must come from what the client learns once it is connected again.
        _game.LoseTheLine(() => _game.World.Families.All[Thinks].Applicants[_game.World.Create(new() { name = "Ben" }).Role.rid] = _now);
        Assert.True(((UIFunctionsCtrl)_game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>).ctrl).tishi.GetActiveEx());
    }

    [Fact]
    public void AFullFamilySaysSoInsteadOfWelcomingNobody()
    {
        // The same type of answer that AFounderPaintsPaysAndLeads sends to take in all who have
        // applied.
        const long acceptAll = 3;
        var family = _game.World.Families.All[Thinks];
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.LEADER);
        // Fills the family to the configured limit. The player counts as a member too, and the
        // loop ends because Enrol adds to the same Members that it looks at.
        while (family.Members.Count < Common.m_Configs.GetConfig().familyMaxMemberCount)
            _game.World.Families.Enrol(_game.World.Create(new() { name = "Ann" }), Thinks);
        // Two applicants for no free place: accepting them all takes in nobody.
        foreach (var name in new[] { "Ben", "Cem" })
            family.Applicants[_game.World.Create(new() { name = name }).Role.rid] = _now;
        _game.World.Receive(_game.Player, new NewGuild_NewGuildApplyInGuild.request { type = acceptAll }, 1);
        _game.Frames(5);
        AssertTold(TextId.FamilyIsFull, "");
        // The text is built with 0 as its number, since the line to be ruled out is the one that
        // welcomes no one.
        Assert.DoesNotContain(_game.Log, line => line.Contains(LanguageUtil.InOwnScript(Text(TextId.ManyJoinedFamily, 0))));
    }

    [Fact]
    public void AFounderPaintsPaysAndLeads()
    {
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 60_000));
        _game.Frames(3);
        // Puts another family's badge into the shared helper, as looking at that family would. The
        // founder's painting must not start from it.
        UIFamilyHelper.Instance.famlyBadgeColor = _game.World.Families.All[Thinks].Badge;
        // Window and control are both kept: the control takes the texts, and the window holds the
        // finished badge in huizhang.
        var window = _game.Open<UICreateFamilyScreen>();
        var ctrl = (UICreateFamilyCtrl)window.ctrl;
        (ctrl.InputName.Text, ctrl.InputTenet.Text) = ("晨光小隊", "一起看日出。");
        // The second round opens the editor on the badge of the first and adds a cell. Both cells
        // must be there at the end.
        foreach (var cell in new[] { 16, 18 })                              // and once more, after a look at the badge
        {
            _game.Click("btnAdd");
            var painting = _game.Until(GameUIManager.Instance.GetUI<UIFamlyBadgeScreen>);
            _game.Frames(5);
            // The cell inside the lambda is a node and hides the number of the loop; the one given
            // to ElementAt is the number again.
            _game.Window.Click(((UIFamlyBadgeCtrl)painting.ctrl).editorCtrl.root.Children.Where(cell => cell.Active).ElementAt(cell));
            _game.Frames(2);
            // Both buttons would replace the whole painting, so they ask first. Closing the
            // question must leave the painting as it is.
            foreach (var replaces in new[] { "btnClear", "btnRandom" })
            {
                _game.Click("UIFamlyBadge/" + replaces);                    // asks first
                _game.Click("mBtnClose");
            }

            _game.Click("btnCreate");
            _game.Frames(5);
        }

        var badge = UIFamilyHelper.Instance.StringToColorIndex(window.huizhang);
        // The two painted cells hold colour index 0. Exactly two cells differ from the first one,
        // so the rest is of one colour and nothing of the other family's badge has got in.
        Assert.Equal((0, 0), (badge[16], badge[18]));
        Assert.Equal(2, badge.Count(cell => cell != badge[0]));

        UIFamilyHelper.Instance.famlyBadgeColor = "";                       // given up, or another family's
        _game.Click("btnAdd");
        _game.Until(GameUIManager.Instance.GetUI<UIFamlyBadgeScreen>);
        // The screen must hand its own badge to the helper before the editor opens, whatever the
        // helper holds at that moment.
        Assert.Equal(window.huizhang, UIFamilyHelper.Instance.famlyBadgeColor);
        _game.Click("UIFamlyBadge/btnClose");

        _game.Click("butok");
        _game.Click("mBtnYes");
        // Founding costs 50,000 stone: 60,000 earned before, 10,000 left.
        Assert.Equal(((long)GuildJob.LEADER, "晨光小隊", 10_000), (Me.manorPost, Me.guildName, Me.stone));

        // People hear of the new family, ask for a place, and take over duties.
        Pass(200);
        // Type 3 accepts all who have applied during the 200 seconds. Were there none, First in
        // the next line would throw.
        ClientSendProtocolMsg.SendNewGuildApplyInGuild(0, 3, 0);
        var member = Members().First(m => m.rid != Me.rid);
        // Post 1 makes the member an elder, and post 0 below sends the same one out.
        ClientSendProtocolMsg.SendNewGuildChangePost(member.rid, 1, 0);
        Assert.Equal((long)GuildJob.ELDER, Members().First(m => m.rid == member.rid).guildJob);
        ClientSendProtocolMsg.SendNewGuildChangePost(member.rid, 0, 0);
        Assert.DoesNotContain(Members(), m => m.rid == member.rid);

        // It outlasts the server, but not the role that led it.
        var next = new Server.World { Now = _game.World.Now };
        // The second world gets its state from the text written by the first, so the checks below
        // also cover what is stored of a family.
        next.Read(_game.World.Write());
        Assert.Contains("晨光小隊", next.Write());
        // Removes the leader's role from the copy alone; the world of the running game keeps it.
        next.Remove(Me.rid);
        Assert.DoesNotContain("晨光小隊", next.Write());
    }

    [Fact]
    public void ALeaderRepaintsTheOwnBadgeWhateverOthersHaveBeenLookedAt()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false));
        _game.Frames(5);
        // Another family's badge in the shared helper is what the player would have left there
        // after looking at that family.
        UIFamilyHelper.Instance.famlyBadgeColor = _game.World.Families.All[Thinks].Badge;
        _game.Click("affairsCtrl/edit");
        _game.Until(GameUIManager.Instance.GetUI<UIFamlyBadgeScreen>);
        // The editor has to load the own badge when it opens. Otherwise the leader would save the
        // other family's badge as the own one.
        Assert.Equal(_game.World.Families.All[TakesEverybody].Badge, UIFamilyHelper.Instance.famlyBadgeColor);

        // What stays as it is costs nothing, and nobody is asked about it.
        _game.Click("UIFamlyBadge/btnCreate");
        _game.Frames(10);
        Assert.False(GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>());
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.NothingChanged)));
    }

    [Fact]
    public void TheListsOfManorsTellWhoHasWonTheLastWar()
    {
        var families = _game.World.Families.All;
        var manors = (UIFamilyManorPanelCtrl)_game.Open<UIFamilyManorPanelScreen>().ctrl;
        var log = (UINpcManorLogCtrl)_game.Open<UINpcManorLogScreen>().ctrl;
        // Until waits for a value that isn't null, so the condition is turned into some text or
        // null.
        _game.Until(() => IsHeldBy(1) ? "before" : null);
        _game.World.Wars.Set(1, Server.War.Fighting);
        // War 1 is set to fighting first, because its sides are looked up in the current war.
        // Winning 99 fights puts family 3 ahead of the others before the war is declared over.
        _game.World.Wars.Current!.Sides.Find(side => side.Family == families[3])!.Won = 99;
        _game.World.Wars.Set(1, Server.War.Over);
        _game.Until(() => IsHeldBy(3) ? "after" : null);

        // Looks at the first visible row of both lists. A list without rows gives null, which
        // equals no name, so the caller goes on waiting.
        bool IsHeldBy(long family) => new[]
        {
            manors.Node.AllDown<UIFamilyManorItemCtrl>(hidden: false).FirstOrDefault()?.familyName.Text,
            log.Node.AllDown<UINpcManorLogItemCtrl>(hidden: false).FirstOrDefault()?.txtFamly.Text,
        }.All(name => name == LanguageUtil.InOwnScript(families[family].Name));
    }

    /// <summary>Two manors of the sample world have a mount for those who hold them.</summary>
    [Fact]
    public void AManorBringsItsMount()
    {
        const long pig = 1013, mount = 103004, manor = 2;
        var families = _game.World.Families;
        // The manor's mount isn't a pet of its own: the player needs a pet to ride, and here gets
        // one.
        _game.World.Pets.Give(_game.Player, _game.World.Tables.GetMonsterByID(pig)!, 1);
        families.Enrol(_game.Player, TakesEverybody);
        _game.Frames(5);
        Assert.Contains(manor, Me.manorIdList!);
        Assert.True(DataManager.Instance.CanRide(mount, Me.rid));
        ClientSendProtocolMsg.SendPetChangeStatus((long)PetStatus.RIDE, _game.Player.Pets.Keys.Last(), Me.rid);
        _game.Frames(5);
        // The request was to ride the pig, but the picture shown is that of the manor's mount.
        Assert.Equal(mount, Me.ridePetImage);

        // With the manor the right to its mount goes to the other family. A ride in progress has
        // to end as well, and not only the choice for the next one.
        _game.World.Manors.Hand(manor, families.All[Thinks]);
        Pass(2);
        Assert.False(DataManager.Instance.CanRide(mount, Me.rid));
        Assert.Equal(0, Me.ridePetImage);
    }

    /// <summary>What a client may not do is refused by the server too.</summary>
    [Fact]
    public void OnlyTheHeadDecides()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        // With a full purse the requests below can't fail for want of money. That the sums are
        // unchanged at the end shows that refused requests cost nothing.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 60_000), (ECurrecyType.Diamond, 1000));
        var head = Members().First(m => m.guildJob == (long)GuildJob.LEADER);
        // Five requests an ordinary member has no right to, sent past the screens that would not
        // offer them. Among them he tries to send the leader out and to make himself the leader.
        ClientSendProtocolMsg.SendNewGuildChangeDeclar("Mine now", 0);
        ClientSendProtocolMsg.SendNewGuildChangeBadge(string.Concat(Enumerable.Repeat("1,", 225)), 0);
        ClientSendProtocolMsg.SendNewGuildChangePost(head.rid, 0, 0);
        ClientSendProtocolMsg.SendNewGuildChangePost(Me.rid, 3, 0);
        ClientSendProtocolMsg.SendNewGuildManorGift(2, 2012, 0);
        // Asks the server for the members, so the check doesn't rest on what the client believes
        // about the posts.
        Assert.Contains(Members(), m => m.rid == head.rid && m.guildJob == (long)GuildJob.LEADER);
        Assert.Equal((60_000, 1000), (Me.stone, Me.denar));
    }

    [Fact]
    public void PeopleWalkAboutUnderTheNameOfTheirFamily()
    {
        var families = _game.World.Families;
        families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        var own = families.Of(_game.Player)!;
        // Takes the first of the kinsfolk's ids that is a member of no family. First throws if
        // every one of them belongs somewhere.
        var someone = _game.World.People.Someone(Enumerable.Range(0, Server.Families.Kinsfolk).Select(n => Server.Families.FirstKin + n)
            .First(rid => !families.All.Values.Any(family => family.Members.ContainsKey(rid))))!;
        Assert.Equal("", someone.Role.guildName);
        families.Accept(own, someone.Role.rid);
        Assert.Equal((own.Id, own.Name), (someone.Role.guildId, someone.Role.guildName));
        // Sending him out must also clear the name he carries, and not only the entry in the
        // family's list.
        ClientSendProtocolMsg.SendNewGuildChangePost(someone.Role.rid, 0, 0);
        _game.Frames(10);
        Assert.Equal("", someone.Role.guildName);
        Assert.Equal(families.All[Thinks].Name, families.RoleOf(families.All[Thinks].Leader)!.guildName);
    }

    /// <summary>
    /// The person invited comes from family 1. In the first case the player belongs there too, and
    /// the other stays free to fight in their team. In the second the player is of family 2, and
    /// the other has no time for a fight as long as they are together.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void NobodyFightsAgainstHisOwnTeam(long family, bool isWithHisOwn)
    {
        var families = _game.World.Families;
        families.Enrol(_game.Player, family);
        // Asks for somebody who has time before the invitation, or the second case would prove
        // nothing.
        var kin = families.All[1].Members.Keys.First(rid => families.Kin(rid) != null && families.HasTime(rid));
        _game.World.Receive(_game.Player, new Team_TeamInvite.request { memberRid = kin }, null);
        Assert.Equal(2, _game.Player.Team?.Count);
        Assert.Equal(isWithHisOwn, families.HasTime(kin));
    }

    [Fact]
    public void WhoPractisesIsntTakenForAWar()
    {
        _game.Open<UIFamilyVideoScreen>(new UIFamilyVideoScreenParameter(UIFamilyVideoScreen.Live));
        _game.Frames(10);
        var page = _game.Find("videoLiveCtrl").Get<UIFamilyVideoLiveCtrl>()!;
        // With no war on, the page announces the next fight of manor 1 and marks what it shows as
        // practice.
        Assert.Equal((TimeUtil.ConvertUnixTimeToString(_game.World.Manors.NextFight(1)), true),
            (page.txtTime.Text, page.practice.GetActiveEx()));
        _game.World.Wars.Set(1, Server.War.Gathering);
        // Gathering lasts about a minute, so 61 seconds carry the war over into the fighting.
        Pass(61);
        // Pass moves the world's clock. The client keeps a time of its own, which is set here to
        // match.
        TimeUtil.Instance.UpdateServerTime(_now);
        // Turned round: null while practice is still shown, so Until ends when the mark has gone.
        _game.Until(() => page.practice.GetActiveEx() ? null : "war");
        Assert.True(page.reuseLayout.cellCount > 0);
    }

    /// <summary>Who guards a manor is taken to its war as those are who attack it. Before that he can look at former ones.</summary>
    [Fact]
    public void AManorIsGuardedOnItsField()
    {
        // The number serves twice, as the id of the manor and as that of the family, for family 2
        // holds manor 2. The assertion below makes sure of it.
        const long manor = 2;
        _game.World.Families.Enrol(_game.Player, manor);
        Assert.Equal(manor, _game.World.Manors.HolderOf(manor)!.Id);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false) { Page = UIFamilyPanelType.ClanWars });
        _game.Frames(30);
        // Before the war the button leads by way of a question to the recordings of former ones.
        _game.Click("cellClone1/guard");
        _game.Click("UIConfirmMsgBox/mBtn");
        _game.Until(GameUIManager.Instance.GetUI<UIFamilyVideoScreen>);
        GameUIManager.Instance.CloseUI<UIFamilyVideoScreen>();
        // From the gathering on the same row offers to join, and that takes the player to the
        // field on map 1006.
        _game.World.Wars.Set(manor, Server.War.Gathering);
        _game.Find("cellClone1/join");
        _game.Frames(30);
        _game.Click("cellClone1/join");
        _game.Until(() => Me.map == 1006 ? Me : null);
    }

    /// <summary>The client has forgotten it, or another one has made it.</summary>
    [Fact]
    public void AGiftThatIsRefusedHasBeenMadeToday()
    {
        var families = _game.World.Families;
        families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        var family = families.Of(_game.Player)!;
        var manor = Common.m_Configs.ManorSet[0].ID;
        _game.World.Manors.Hand(manor, family);
        // Marks today's gift as made on the server's side without a word to the client, which
        // therefore still offers it.
        family.Gifts[manor] = _game.World.Days.Today;
        Pass(2);
        _game.Open<UIFamilyGiftScreen>();
        _game.Frames(3);
        _game.Click("0_0/btn");
        var button = _game.Find("UIFamilyGift/btnMake").Get<Image>()!;
        // No material means that the button looks usable. The refusal must give it one and explain
        // the reason in the text.
        Assert.Null(button.Material);
        _game.Click("UIFamilyGift/btnMake");
        Assert.NotNull(button.Material);
        Assert.Equal(Text(TextId.ManorGiftHelp) + Text(TextId.ManorGiftMadeToday), _game.Find("UIFamilyGift/condition").Get<Label>()!.Text);
    }

    /// <summary>
    /// The first click on the fold hides the row and the second draws it again. The mark has to
    /// come from the remembered choice, as nothing of the old row may be relied on.
    /// </summary>
    [Fact]
    public void AChosenGiftIsStillMarkedWhenItsManorIsUnfoldedAgain()
    {
        _game.Open<UIFamilyGiftScreen>();
        _game.Click("0_0/btn");
        Assert.True(_game.Find("0_0/select").Active);
        _game.Click("foldReuseLayout/btn");
        _game.Click("foldReuseLayout/btn");
        Assert.True(_game.Find("0_0/select").Active);
    }

    /// <summary>From the sign-up over the field to the new holder of the manor.</summary>
    [Fact]
    public void AFamilyFightsForAManor()
    {
        _game.World.Wild.IsOn = false;
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.Frames(3);
        _game.Open<UIFamilyPKScreen>();
        _game.Click("btnBaoMing");
        Assert.True(_game.Find("imgYiBaom").ActiveInTree);
        // A status above 2 belongs to a war one can go to or that is being fought. Single also
        // checks that the sign-up has led to exactly one.
        var war = Answer<NewGuild_NewGuildWarInfo.response>(() => ClientSendProtocolMsg.SendNewGuildWarInfo(0)).warList!.Values.Single(w =>
            w.status > 2);
        GameUIManager.Instance.CloseUI<UIFamilyPKScreen>();
        ClientSendProtocolMsg.SendNewGuildWarp((int)war.manorId, 0);
        _game.Until(() => Me.map == 1006 ? Me : null);
        var countdown = _game.Until(GameUIManager.Instance.GetUI<UIClanWarsScreen>);
        _game.Frames(3);
        var shown = (UIClanWarsCtrl)countdown.ctrl;
        Assert.Contains(Text(TextId.ManorWarInPreparation), shown.txtTitle.Text);
        // The label ends in s, which is cut off before parsing. Client and server count on their
        // own, so up to one and a half seconds between them are allowed.
        Assert.InRange(int.Parse(shown.txtTime.Text.TrimEnd('s'), null) - _game.World.Wars.Current!.SecondsLeft, -1.5, 1.5);

        // Nobody commands the role: others may win.
        Me.isAuto = _game.Player.Role.isAuto = 1;
        // The preparation lasts no longer than a minute, after which the player is drawn into a
        // battle.
        Pass(60);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        var field = _game.World.Battles.Fights.Single(fight => fight.Players.Contains(_game.Player));
        var mode = Answer<Other_GetManorFightGuildInfoList.response>(() =>
            ClientSendProtocolMsg.SendGetManorFightGuildInfoList(0, 0)).vsMode;
        // Mode 3 goes with six people in the fight, which makes three on either side.
        Assert.Equal((3, 6), (mode, field.People));
        Pass(15);
        var families = Answer<Other_getFamilyBattleInfo.response>(() =>
            ClientSendProtocolMsg.SendGetFamilyBattleInfoList(0)).familyBattleInfo!;
        Assert.True(families.Count >= 4);
        var duel = Answer<Other_GetManorFightBattleList.response>(() =>
            ClientSendProtocolMsg.SendGetManorFightBattleList(0, 0)).videosInfos![0];
        Assert.NotEqual(duel.leftRoleGuildName, duel.rightRoleGuildName);
        // Far longer than a war lasts, so that it is over and its paper written. The war list must
        // then hold none above status 2.
        Pass(1000);
        Assert.DoesNotContain(Answer<NewGuild_NewGuildWarInfo.response>(() => ClientSendProtocolMsg.SendNewGuildWarInfo(0)).warList!.Values,
            w => w.status > 2);
        var holder = Answer<NewGuild_NewGuildManorInfo.response>(() =>
            ClientSendProtocolMsg.SendNewGuildManorInfo(0)).manorList!.Values.Single(m =>
            m.manorId == war.manorId);
        // Tells the date of the newest paper, which is needed to ask for the paper of this manor.
        var last = Answer<Other_GetManorFightNewspaperManorList.response>(() =>
            ClientSendProtocolMsg.SendGetManorFightNewspaperManorList(0));
        var paper = Answer<Other_GetManorFightNewspaper.response>(() =>
            ClientSendProtocolMsg.SendGetManorFightNewspaper(last.newBeginDate, war.manorId, 0));
        // Two accounts of the same outcome, the winner in the paper and the holder in the list of
        // manors, have to agree.
        Assert.Equal(paper.winGuildInfo!.winGuildName, holder.fmName);
        Assert.True(paper.winGuildInfo.winGuildWinNum > 0);
        Assert.All(paper.roleFightInfoList!, fighter => Assert.True(fighter.useTime > 0));
        // Most wins come first, and among equals the shorter time. Two wins in 40 seconds stand
        // before two in 55, and both before one win in 10.
        Assert.Equal(paper.roleFightInfoList!.OrderByDescending(fighter => fighter.roleWinNum).ThenBy(fighter => fighter.useTime),
            paper.roleFightInfoList!);
    }

    /// <summary>Whoever reads an older paper isn't taken away from it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheOpenNewspaperTellsOfAWarThatEnds(bool readsOlder)
    {
        _game.World.Wild.IsOn = false;
        _game.Open<UINewspaperScreen>();
        if (readsOlder)
        {
            _game.Click("dropDown/btn");
            // The second active entry of the dropdown is the paper before the newest.
            _game.Window.Click(_game.Find("dropDown/content").Children.Where(entry => entry.Active).ElementAt(1));
            _game.Frames(5);
        }

        var (manor, time) = (Read("ManorName"), Read("txtTime"));
        // The war must be about another manor than the one shown, or the name couldn't tell
        // whether the paper has changed.
        var next = Common.m_Configs.ManorSet.First(row => Text(row.manorName) != manor && _game.World.Manors.NextFight(row.ID) > 0);
        _game.World.Wars.Set(next.ID, Server.War.Fighting);
        Pass(1000);
        _game.Frames(10);
        // The reader of the newest paper is taken to that of the new war, while the reader of an
        // older one keeps both its manor and its time.
        Assert.Equal(readsOlder ? manor : Text(next.manorName), Read("ManorName"));
        Assert.Equal(readsOlder, time == Read("txtTime"));

        string Read(string label) => _game.Find($"UINewspaper/{label}").Get<Label>()!.Text;
    }

    [Fact]
    public void APaperGoesAsSoonAsThatOfAnotherManorIsChosen()
    {
        var paper = (UINewspaperCtrl)_game.Open<UINewspaperScreen>().ctrl;
        _game.Frames(10);
        Assert.NotEmpty(paper.txtTime.Text);
        _game.Click("UINewspaper/btnManor");
        // Raised directly and not through the window, so no frame lies between the choice and the
        // next line. The old paper must be gone before the new one has arrived.
        paper.trans.AllDown<UINewspaperLeftManorCtrl>(hidden: false)[1].btn.Clicked.Raise();
        Assert.Empty(paper.txtTime.Text);
        _game.Frames(10);
        Assert.NotEmpty(paper.txtTime.Text);
    }

    [Fact]
    public void BattlesOfFormerWarsCanBeSeenAgain()
    {
        _game.Open<UIFamilyVideoScreen>();
        var cell = _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoRerunItemCtrl>(hidden: false).FirstOrDefault());
        var shown = ((UIFamilyVideoRerunItemScreen)cell.screenBase!).Row;
        Assert.NotEqual("", shown.leftRoleGuildName);
        Assert.NotNull(_game.World.Recordings.Video("videos/" + shown.fname));

        // One that came damaged is fetched anew.
        var file = Common.GetAssetBundleUpdatePath(shown.fname);
        // Puts an unreadable recording where the client keeps its downloads. Clicking must delete
        // it and leave the player in the game, and not start a replay from it.
        File.WriteAllText(file, "no recording");
        _game.Window.Click(cell.btn.Node);
        _game.Until(() => File.Exists(file) ? null : "gone");
        Assert.IsType<Gaming>(StateMachine.Instance.CurrentState);
    }

    /// <summary>The list asks again every few seconds, and its figures stand still meanwhile.</summary>
    [Fact]
    public void FiguresOfFormerWarsDontBlink()
    {
        _game.Open<UIFamilyVideoScreen>();
        var cell = _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoRerunItemCtrl>(hidden: false).FirstOrDefault());
        _game.Frames(10);
        // Remembers the texture itself, not its look: Same below fails as soon as a figure is
        // replaced, even by an equal one.
        var (figure, asked) = (cell.leftRaw.Texture, _game.Player.Requests.OfType<Other_GetManorFightVideos.request>().Count());
        Assert.NotNull(figure);
        // 500 frames of 0.05 seconds make 25 seconds, and looking after each frame catches a
        // figure that is missing for a single one.
        for (var i = 0; i < 500; i++)
        {
            _game.Frames(1, seconds: 0.05);
            Assert.Same(figure, cell.leftRaw.Texture);
        }

        // Without a new request in the meantime the figures would have had no occasion to blink,
        // and the loop would have shown nothing.
        Assert.True(_game.Player.Requests.OfType<Other_GetManorFightVideos.request>().Count() > asked);
    }

    [Fact]
    public void WhoHasWatchedAReplayIsBackAtItsDay()
    {
        _game.Open<UIFamilyVideoScreen>();
        _game.Frames(5);
        // Another tab and the last day of the dropdown are chosen, so that a list that starts
        // again from its defaults would show other recordings.
        _game.Window.Click(((UIFamilyVideoCtrl)GameUIManager.Instance.GetUI<UIFamilyVideoScreen>()!.ctrl).videoRerunCtrl.togs[2].Node);
        _game.Frames(5);
        _game.Click("dropdown/btn");
        _game.Window.Click(_game.Find("dropdown/content").Children.Last(entry => entry.Active));
        _game.Frames(5);
        var cell = _game.Until(Cell);
        var video = ((UIFamilyVideoRerunItemScreen)cell.screenBase!).Row;
        // With the recording already in its place on the disk, the click can go straight to the
        // replay.
        File.WriteAllText(Common.GetAssetBundleUpdatePath(video.fname), _game.World.Recordings.Video("videos/" + video.fname));
        _game.Window.Click(cell.btn.Node);
        _game.Until(() => StateMachine.Instance.CurrentState as WatchBattle);
        _game.Click("btnEndWatch");
        _game.Until(Cell);
        // Finding the same recording in the list again shows that tab and day have outlasted the
        // replay.
        Assert.Contains(video.fname, GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoRerunItemCtrl>(hidden: false)
            .Select(shown => ((UIFamilyVideoRerunItemScreen)shown.screenBase!).Row.fname));

        static UIFamilyVideoRerunItemCtrl? Cell() =>
            GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoRerunItemCtrl>(hidden: false).FirstOrDefault();
    }

    [Fact]
    public void ReplaysTakeInTheBattlesOfAWarThatEndsAndStayOnTheirPage()
    {
        _game.Open<UIFamilyVideoScreen>();
        var cell = _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoRerunItemCtrl>(hidden: false).FirstOrDefault());
        var manor = ((UIFamilyVideoRerunItemScreen)cell.screenBase!).Row.manorId;
        // The numbers fit four recordings to a page: 6 make two pages, 9 after the next war three,
        // and 13 at the end four.
        foreach (var i in Enumerable.Range(0, 6))
            Fight(_game.World.Now() + i);
        EndWar();
        _game.Frames(5);
        // Leaves the first page, so that a list which jumps back to it on new recordings would be
        // noticed.
        _game.Click("videoRerunCtrl/btnRight");
        var (day, page) = (Day(), _game.Find("videoRerunCtrl/txtPage").Get<Label>()!);
        Assert.Equal("2/2", page.Text);

        foreach (var i in Enumerable.Range(0, 3))
            Fight(_game.World.Now() + i);
        EndWar();
        // More pages, but the same day and still the second one: new recordings must not move the
        // reader.
        Assert.Equal((day, "2/3"), (Day(), page.Text));

        // What is still fought as the war ends comes after a while.
        foreach (var i in Enumerable.Range(0, 4))
            Fight(_game.World.Now() + i);
        // No end of a war is announced this time. Twelve frames of a second each give the list the
        // occasion to ask again by itself.
        _game.Frames(12, 1);
        _game.Until(() => page.Text == "2/4" ? page : null);
        Assert.Equal(day, Day());

        string Day() => _game.Find("dropdown/txtContent").Get<Label>()!.Text;

        // Keeps a finished duel of this manor among the recordings without fighting it.
        void Fight(long time) => _game.World.Recordings.Keep(new() { Manor = manor, IsDuel = true, Info = { time = time } });

        void EndWar()
        {
            // This message makes the open list fetch the recordings anew.
            TwoRoles.Push(new Other_SendManorFightIsOpen.request(), Me.rid);
            _game.Frames(10);
        }
    }

    [Fact]
    public void ARowThatCameBackIntoViewTellsWhatBecameOfItsRecording()
    {
        const string absent = "absent.txt";
        // Two scopes for one button: the first belongs to the row as it leaves the view, the
        // second to the same row when it comes back.
        var (row, again) = (new Scope(), new Scope());
        var button = new Node("button").Add<ButtonBase>();
        var caption = button.Node.Add<Label>();
        BattleVideo.Offer(row, button, caption, absent);
        button.Clicked.Raise();
        // The row ends after the click and before the outcome is known. Offered again, it still
        // has to tell that the download failed.
        row.End();
        BattleVideo.Offer(again, button, caption, absent);
        Frames.Until(() => caption.Text == Text(TextId.DownloadFailed), () => _game.Log);
    }

    [Fact]
    public void DaysAreOfferedAlsoWithoutTheManorThatWasAskedAbout()
    {
        _game.Open<UIFamilyVideoScreen>();
        _game.Find("dropdown/txtContent");
        // The answer carries a list of days but no manor. The days have to be offered all the
        // same, and are written without leading zeros.
        TwoRoles.Push(new Other_GetManorFightVideos.response { getTimeList = true, timeList = [new() { year = 2026, month = 5, day = 4 }] },
            Me.rid);
        Assert.Equal("2026-5-4", _game.Find("dropdown/txtContent").Get<Label>()!.Text);
    }

    [Fact]
    public void TheHeraldCallsTheFamily()
    {
        const long herald = 7035, call = 300011, goToWar = 300013;
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        _game.World.Walking.Travel(_game.Player, 101, 14, 30);
        // The call has to come first, as it gathers the team that the second line would send to
        // war.
        foreach (var line in new[] { call, goToWar })
            _game.World.Receive(_game.Player, new Npc_NpcInteract.request { npcId = herald, npcArg = new() { scriptId = line } }, 1);
        _game.Until(() => Singleton<Role>.Instance.teamInfos is { Count: > 1 } team ? team : null);
        // The second line must leave the player where the herald stands.
        Assert.Equal(101, Me.map);
    }

    [Fact]
    public void NobodyIsToldToSignUpAgain()
    {
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.NORMAL);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false) { Page = UIFamilyPanelType.ClanWars });
        // The query runs only when Assert.Equal reads it: first the answer that nobody has signed
        // up, then the one that the family has. The label is read right after each.
        var answers = new[] { false, true }.Select(isSignedUp =>
        {
            EventManager.SprotoBroadcastMessage(new NewGuild_GetNewManorFightInfo.response { isReg = isSignedUp });
            return _game.Find("clanWarsCtrl/signUp").Get<Label>()!.Text;
        });
        Assert.Equal([Text(TextId.WhereToSignUp), Text(TextId.FamilySignedUp)], answers);
    }

    [Fact]
    public void WhoCanGoToWarIsNotToldToWaitForIt()
    {
        _game.World.Families.Enrol(_game.Player, Thinks, GuildJob.NORMAL);
        _game.Frames(3);
        _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false) { Page = UIFamilyPanelType.ClanWars });
        // A war of status 3 can be joined. The answer about the sign-up comes after it and says
        // yes, yet it must not write its text to wait over that.
        EventManager.SprotoBroadcastMessage(
            new NewGuild_NewGuildWarInfo.response { warList = new() { [1] = new() { manorId = 1, mode = 1, status = 3 } } });
        EventManager.SprotoBroadcastMessage(new NewGuild_GetNewManorFightInfo.response { isReg = true });
        Assert.Equal("", _game.Find("clanWarsCtrl/signUp").Get<Label>()!.Text);
    }

    [Fact]
    public void WhoHasLostTheLineInAWarSeesHowItStandsNow()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody, GuildJob.LEADER);
        _game.World.Receive(_game.Player, new NewGuild_NewManorFightReg.request(), 1);
        var manor = _game.World.Wars.Current!.Manor;
        _game.World.Receive(_game.Player, new NewGuild_NewGuildWarp.request { manorId = manor }, 1);
        var clock = _game.Until(GameUIManager.Instance.GetUI<UIClanWarsScreen>);
        _game.Frames(3);
        // The clock shows what is left of the minute of gathering, at most a few seconds having
        // gone by.
        Assert.InRange(clock.time, 50, 60);
        _game.LoseTheLine(() =>
        {
            // While the line is lost the player leaves and the war goes on to the fighting. On his
            // return the clock must start from the server's account, close to 300 seconds, and not
            // from the old one.
            _game.Player.Leave();
            _game.World.Wars.Set(manor, Server.War.Fighting);
        });
        Assert.InRange(_game.Until(GameUIManager.Instance.GetUI<UIClanWarsScreen>).time, 290, 300);
    }

    /// <summary>Days on which nobody has played don't count.</summary>
    [Fact]
    public void AMemberIsActiveOnTheDaysOnWhichHeIsThere()
    {
        // A clock of its own replaces the shared one, as whole days have to pass in single steps.
        var now = _game.World.Now();
        _game.World.Now = () => now;
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        // Seven days go by in three steps, but only the last has the player online and adds to his
        // days. The count ends at 2 and not at 8.
        foreach (var (isThere, days) in new[] { (false, 1), (false, 5), (true, 1) })
        {
            _game.Player.Online = isThere;
            now += days * 86400;
            _game.World.Days.Begin(_game.Player);
        }

        Assert.Equal(2, Members().Single(member => member.rid == Me.rid).activeDay);

        var list = _game.Open<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false)).GetSubScreen<UIFamilyBaseScreen>()!;
        _game.Frames(5);
        // The list is open as the next day begins, and it has to show 3 without being opened
        // again.
        now += 86400;
        _game.Frames(10);
        Assert.Equal(3, list.newGuilds.Single(member => member.rid == Me.rid).activeDay);
    }

    /// <summary>When there is no war, families practise for who comes to watch.</summary>
    [Fact]
    public void BattlesCanBeWatchedWhileTheyLast()
    {
        _game.World.Families.Enrol(_game.Player, TakesEverybody);
        _game.Open<UIFamilyVideoScreen>();
        _game.Frames(5);
        _game.Click("togLive");
        var cell = _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoLiveItemCtrl>(hidden: false).FirstOrDefault());
        // Emptied so that the request found below must be one the open list has sent by itself
        // during the twelve seconds.
        _game.Player.Requests.Clear();
        _game.Frames(12, 1);
        _game.Sent<Other_GetManorFightBattleList.request>();
        // The list has been filled again since, so the cell to click is looked up once more.
        cell = _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoLiveItemCtrl>(hidden: false).FirstOrDefault());
        _game.Window.Click(cell.btn.Node);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        // Read from the server's role: the player is there to watch and not to fight.
        Assert.Equal((long)RoleStatus.WATCH, _game.Player.Role.status);
        // No war is on, so the battle being watched is one of practice.
        Assert.Equal(0,
            Answer<NewGuild_NewGuildWarInfo.response>(() => ClientSendProtocolMsg.SendNewGuildWarInfo(0)).warList!.Values.Count(war =>
                war.status > 2));

        _game.Click("btnEndWatch");
        _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoLiveItemCtrl>(hidden: false).FirstOrDefault());
    }

    [Fact]
    public void AnotherManorIsAskedForAsSoonAsItIsChosen()
    {
        _game.Open<UIFamilyVideoScreen>(new UIFamilyVideoScreenParameter(UIFamilyVideoScreen.Live));
        _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<UIFamilyVideoLiveItemCtrl>(hidden: false).FirstOrDefault());
        _game.Player.Requests.Clear();
        _game.Click("btnManor");
        // The last manor in the configured order of fights, which has to be the last entry of the
        // panel too.
        var last = Common.m_Configs.GetConfig().manorFight.Select(fight => fight.manorId).Distinct().Last();
        _game.Window.Click(_game.Find("panle").AllDown<UINewspaperLeftManorCtrl>(hidden: false).Last().btn.Node);
        _game.Frames(5);
        // Both lists of the page must ask for the new manor within a few frames, without waiting
        // for their next regular request.
        Assert.Equal(last, _game.Sent<Other_GetManorFightGuildInfoList.request>().manorId);
        Assert.Equal(last, _game.Sent<Other_GetManorFightBattleList.request>().manorId);
        Assert.StartsWith(UIFamilyVideoScreen.NameOf(last), _game.Find("videoLiveCtrl/txtName").Get<Label>()!.Text,
            StringComparison.Ordinal);
    }

    /// <summary>
    /// Looks for the text in the log as the client writes it, with the name filled in. It may be a
    /// part of a longer line.
    /// </summary>
    private void AssertTold(TextId text, string name) =>
        Assert.Contains(_game.Log, line => line.Contains(LanguageUtil.InOwnScript(Text(text, name))));

    /// <summary>
    /// Asks the server on each call, so it shows who belongs to the family now and not what a
    /// screen remembers. An answer without a list gives an empty one.
    /// </summary>
    private List<NewGuildMemberInfo> Members() =>
        Answer<NewGuild_NewGuildMemberList.response>(() => ClientSendProtocolMsg.SendNewGuildMemberList(1, 100, 0)).memberList.OrEmpty();

    /// <summary>
    /// Sends a request and waits for the next answer of type A, whoever has caused it. The listener
    /// is registered before asking, as the answer may come at once, and released afterwards so that
    /// it doesn't pile up with those of later calls.
    /// </summary>
    private A Answer<A>(Action ask) where A : SprotoTypeBase
    {
        A? heard = null;
        var listener = EventManager.CreateSprotoEvent<A>().Register(answer => heard = answer);
        ask();
        var answer = _game.Until(() => heard);
        listener.Resease();
        return answer;
    }

    /// <summary>
    /// Lets world time pass in steps of one second, with the clock moved before the world acts on
    /// it. What is due at different times thus happens in order, as it wouldn't in one leap. The
    /// client gets its frames only at the end.
    /// </summary>
    private void Pass(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            _now++;
            _game.World.Pass(1);
        }

        _game.Frames(5);
    }
}
