/*
 * Drives the chat from a player's point of view: a test starts a Rig, feeds it clicks, keys and
 * pushed messages, and then reads the recorded requests, the input field and the labels on screen.
 * Window and Corner fetch the live screens at each use, so a screen has to be opened or waited for
 * with Until before they are touched. Much of what is checked settles over several frames, so
 * Frames usually stands between an action and its check. The friends' window, the letters, links
 * in messages and the things of a commission are covered as well, and the last test lays out a
 * chat list on a bare Stage without the game.
 */
namespace Tests;

/// <summary>The chat as the player meets it: the corner of the main screen and the window behind it.</summary>
public class TalkTests
{
    /// <summary>
    /// Looked up anew on each access, so it still points at the right controller after a test has
    /// closed and reopened the window. The ! checks nothing: without an open screen the access to
    /// ctrl fails.
    /// </summary>
    private static ChatDetailsPanelCtrl Window => (ChatDetailsPanelCtrl)GameUIManager.Instance.GetUI<ChatDetailsPanelScreen>()!.ctrl;
    private static ChatPanelCtrl Corner => (ChatPanelCtrl)GameUIManager.Instance.GetUI<ChatPanelScreen>()!.ctrl;

    /// <summary>From the top.</summary>
    private static List<string> Lines(ScrollView view) =>
        [.. view.Node.AllDown<Label>(hidden: false).Where(l => l.Node.Name is "tmp" or "txtContent" && l.Node.ActiveInTree)
            .OrderByDescending(l => l.Node.Position.Y).Select(l => Texts.Clean(l.Text)).Where(t => t.Length > 0)];

    /// <summary>
    /// Pushes a line to the client as a Chat_PushMsg from somebody else, so it is heard without the
    /// test typing or sending anything.
    /// </summary>
    private static void Hear(Rig game, ChannelType channel, string text) =>
        game.Player.Send(new Chat_PushMsg.request
        {
            channelType = (long)channel,
            msg = text,
            roleAttr = new() { rid = 500, name = "Ann", headId = 2 },
        });

    /// <summary>
    /// Gives a point on the screen inside the sender's name of the lowest line in the corner, for
    /// tests that press on it. A line has to be on screen already, or there is no label to measure.
    /// </summary>
    private static Vector2 PlaceOfTheLastName()
    {
        // Y grows upwards, so the smallest Y is the lowest line. Exactly one link means that the
        // sender's name is the only thing to press; a line that also links to an item is passed
        // over.
        var line = Corner.scrollRect.Node.AllDown<Label>(hidden: false)
            .Where(l => l.Node is { Name: "tmp", ActiveInTree: true } && l.Links.Count == 1).MinBy(l => l.Node.Position.Y)!;
        // The point lies 0.8 units in from the left edge, to land on the name at the start of the
        // line, and halfway up the label's box.
        var (low, high) = line.Node.Box!.Corners;
        // The var pattern matches whatever it gets, so it only names the result for use in both
        // coordinates, and the default branch is not reached.
        return GameUIManager.Instance.uiCamera.ToScreen(new(low.X + 0.8f, (low.Y + high.Y) / 2, 0)) is var at ? new(at.X, at.Y) : default;
    }

    /// <summary>
    /// A null channel marks a tab where nothing may be sent: no request is recorded and the words
    /// stay in the field. With a channel there is one request, the field is emptied and the line
    /// appears in the window.
    /// </summary>
    [Theory]
    [InlineData("toggleWorld", ChannelType.WORLD)]
    [InlineData("toggleLocal", ChannelType.MAP)]
    [InlineData("toggleFamily", null)]
    [InlineData("toggleTeam", null)]
    [InlineData("toggleSystem", null)]
    public void WhatIsTypedGoesToTheChannelShown(string tab, ChannelType? channel)
    {
        using var game = new Rig();
        game.Click("btnSound");
        game.Until(GameUIManager.Instance.GetUI<ChatDetailsPanelScreen>);
        game.Click(tab);
        // Blanks alone must not be sent. The list expected below has room for the second text
        // only, so a request for this one would fail the test.
        Window.inputField.Text = "  ";
        game.Click("btnSend");
        Window.inputField.Text = "你好";
        game.Click("btnSend");

        Assert.Equal(channel is { } sent ? [((long)sent, "你好")] : [],
            game.Player.Requests.OfType<Chat_SendMsg.request>().Select(q => (q.type, q.msg)));
        Assert.Equal(channel == null ? "你好" : "", Window.inputField.Text);
        if (channel != null)
            Assert.Contains("你好", Lines(Window.scrollRect));
    }

    /// <summary>
    /// The field is never clicked here. Focus has to come back by itself after a face is picked,
    /// after btnSend and after Enter in an empty field, or the typed words would be lost.
    /// </summary>
    [Fact]
    public void AfterAFaceOrALineTheNextWordsCanBeTypedAtOnce()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Click("btnEmjoi");
        game.Click("goEmoji/cellClone3/btn");
        game.Window.Type("嗨");
        game.Frames(3);
        // A picked face enters the field as a tag ending in ">", so this shows that the typed
        // character landed right behind it.
        Assert.EndsWith(">嗨", Window.inputField.Text);
        Assert.True(Window.inputPreview.GetActiveEx());

        game.Click("UIChatInput/btnClose");
        game.Click("btnSend");
        // Whoever presses the key twice writes on as well, or has to be told to write first.
        foreach (var frames in new[] { 60, 3 })
        {
            // Sending has emptied the field, so these presses carry no text. The second is
            // followed by a pause of only 3 frames, to show that typing works almost at once
            // afterwards.
            game.Window.Tap(Key.Enter);
            game.Frames(frames);
        }

        game.Window.Type("你好");
        game.Frames(3);
        Assert.Equal("你好", Window.inputField.Text);
    }

    /// <summary>With the keyboard alone, and in no time.</summary>
    [Fact]
    public void QuickTypistsSendEachLine()
    {
        const int lines = 3;
        using var game = new Rig();
        game.Frames(60);
        // Enter on the main screen opens the chat, so the whole test gets by without the mouse.
        game.Window.Tap(Key.Enter);
        game.Until(GameUIManager.Instance.GetUI<ChatDetailsPanelScreen>);
        for (var i = 0; i < lines; i++)
        {
            // Six frames before and after the typing keep a quick but steady pace. A line that was
            // swallowed, or that ran into its neighbour, would show in the expected list of three.
            game.Frames(6);
            game.Window.Type($"好{i}");
            game.Frames(6);
            game.Window.Tap(Key.Enter);
        }

        game.Frames(6);
        Assert.Equal(["好0", "好1", "好2"], game.Player.Requests.OfType<Chat_SendMsg.request>().Select(q => q.msg));
    }

    /// <summary>
    /// Opened without isTyping the window does not take the keyboard, so the first words go
    /// nowhere. Choosing a tab gives the field focus, and the next words arrive.
    /// </summary>
    [Fact]
    public void InAnotherChannelTheLineCanBeTypedAtOnce()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Window.Type("沒人聽見");
        game.Frames(2);
        Assert.Equal("", Window.inputField.Text);
        game.Click("toggleLocal");
        game.Window.Type("附近有人嗎");
        game.Frames(2);
        Assert.Equal("附近有人嗎", Window.inputField.Text);
    }

    /// <summary>
    /// Each case holds a way to open a screen, the path of its input field and the lines to say,
    /// separated by blanks. The repeated last word in the first and third case shows that two equal
    /// lines in a row are both sent.
    /// </summary>
    public static TheoryData<Action<Rig>, string, string> Inputs => new()
    {
        {
            game => game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World) { isTyping = true }),
            "inputField", "早 在嗎 好 好"
        },
        { game => OpenFirst<UIGoodFriendScreen>(game), "chatCtrl/input", "早 在嗎 好" },
        { game => OpenFirst<UINewMailScreen>(game), "HaoYouCtrl/input", "早 在嗎 好 好" },
    };

    /// <summary>
    /// Choosing a row gives the input field somebody to write to; the screen then gets 60 frames to
    /// settle before any typing.
    /// </summary>
    private static void OpenFirst<S>(Rig game) where S : ScreenBase
    {
        game.Open<S>();
        game.Click("reuseLayout/btn");
        game.Frames(60);
    }

    /// <summary>
    /// The cases hold delegates, which the test runner cannot serialize, so they are enumerated
    /// when the test runs and not at discovery.
    /// </summary>
    [Theory, MemberData(nameof(Inputs), DisableDiscoveryEnumeration = true)]
    public void EachLineIsSaidAloneHoweverLateTheOneBeforeIsHeard(Action<Rig> open, string input, string lines)
    {
        using var game = new Rig();
        open(game);
        // Set after the screen has been opened, so only the answers to what follows are held back,
        // and new lines are typed while earlier ones are still unanswered.
        game.AnswersAfter = 1.2;
        foreach (var line in lines.Split(' '))
        {
            game.Window.Type(line);
            game.Frames(2);
            game.Window.Tap(Key.Enter);
            game.Frames(25);
        }

        // Waits for the delayed answers, so that the check of the field below would also notice
        // one that put an old line back.
        game.Frames(150);
        // Chat lines and letters are different requests, so both are reduced to their text.
        // Requests of other kinds become null, which OfType drops.
        Assert.Equal(lines.Split(' '), game.Player.Requests.Select(q =>
            q is Chat_SendMsg.request said ? said.msg : (q as NewEmail_SendNewEmailMsg.request)?.msg).OfType<string>());
        Assert.Equal("", game.Find(input).Get<TextField>()!.Text);
    }

    /// <summary>
    /// The field is emptied when a line is sent. If the line is refused it returns to an empty
    /// field, but words begun in the meantime are not overwritten: "在嗎" stays "在嗎".
    /// </summary>
    [Theory]
    [InlineData("", "你好")]
    [InlineData("在嗎", "在嗎")]
    public void ALineThatIsRefusedComesBackUnlessTheNextOneIsBegun(string next, string left)
    {
        // The Rig gets this fixed moment as its clock, and the loop below counts at the same
        // moment, so however slowly the test runs, the lines do not grow old enough to be
        // forgotten.
        var now = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
        using var game = new Rig(() => now);
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        // The condition does the work: each call of Count adds a line at this moment and returns
        // the total, so the loop ends at six and the line sent next is one too many.
        while (game.Player.Lines.Count(now) < 6)
        {
            // He has said much already.
        }

        game.AnswersAfter = 0.5;
        Window.inputField.Text = "你好";
        game.Window.Click(game.Find("btnSend"));
        game.Frames(5);
        // Five frames on, the delayed refusal has not come yet, so this sees the field as sending
        // left it.
        Assert.Equal("", Window.inputField.Text);
        Window.inputField.Text = next;
        game.Frames(60);
        Assert.Equal(left, Window.inputField.Text);
    }

    /// <summary>
    /// The line is sent only once. Its return in the third round shows that switching the channel
    /// off hides what was said and does not throw it away.
    /// </summary>
    [Fact]
    public void WhatAChannelHasSaidIsHiddenWhileItIsSwitchedOff()
    {
        using var game = new Rig();
        Hear(game, ChannelType.WORLD, "早安");
        game.Open<UISettingScreen>(new UISettingScreenParam(ESettingMode.Chat));
        foreach (var isHeard in new[] { true, false, true })
        {
            // The check comes before the click in each round, so the first sees the channel as it
            // was at the start and each later one sees the effect of the click before.
            game.Frames(5);
            Assert.Equal(isHeard, Lines(Corner.scrollRect).Exists(line => line.Contains("早安")));
            game.Click("UISetting/togWorld");
        }
    }

    /// <summary>
    /// Both switches have to be on for an announcement to add a line to the list; either one turned
    /// off is enough to keep it out.
    /// </summary>
    [Theory]
    [InlineData(true, 1, 1)]
    [InlineData(false, 1, 0)]
    [InlineData(true, 0, 0)]
    public void AnnouncementsAreForThoseWhoWantThem(bool wantsBroadcasts, int hearsSystem, int said)
    {
        using var game = new Rig();
        Singleton<Role>.Instance.roleAttr.systemPushFlag = wantsBroadcasts;
        LocalStore.SetIntValue(LocalName.SystemChannel, hearsSystem);
        // The list may already hold lines from the start of the game, so only the difference is
        // compared.
        var before = NetDataManager.Instance.m_ChatList.Count;
        DataManager.Instance.SystemAnnouce();
        Assert.Equal(said, NetDataManager.Instance.m_ChatList.Count - before);
    }

    [Fact]
    public void AClickBesideThePanelOfFacesDoesWhatItIsMeantFor()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Click("btnEmjoi");
        game.Until(GameUIManager.Instance.GetUI<UIChatInputScreen>);
        // One click has to do two things: close the panel of faces and still reach the tab beneath
        // it.
        game.Click("toggleFamily");
        Assert.Equal((true, false), (Window.toggleFamily.IsOn, GameUIManager.Instance.IsHasUI<UIChatInputScreen>()));

        game.Click("btnEmjoi");
        game.Until(GameUIManager.Instance.GetUI<UIChatInputScreen>);
        game.Click("inputField");
        Assert.True(Window.inputField.Focused);

        // The button that has opened it closes it.
        game.Click("btnEmjoi");
        game.Until(GameUIManager.Instance.GetUI<UIChatInputScreen>);
        game.Click("btnEmjoi");
        // The extra frames would reveal a button whose press closes the panel and whose click then
        // opens it again.
        game.Frames(10);
        Assert.False(GameUIManager.Instance.IsHasUI<UIChatInputScreen>());
    }

    /// <summary>
    /// There are two ways to be in the middle of a line: a face has been picked, or the field was
    /// clicked before the panel opened. Focus returns to the field in both cases.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALineGoesOnWhenTheChoiceOfFacesIsClosed(bool isPicked)
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        if (!isPicked)
            game.Window.Click(Window.inputField.Node);
        game.Click("btnEmjoi");
        game.Until(GameUIManager.Instance.GetUI<UIChatInputScreen>);
        if (isPicked)
            game.Click("UIChatInput/goEmoji/cellClone0/btn");
        game.Click("UIChatInput/btnClose");
        game.Frames(3);
        Assert.Equal((true, false), (Window.inputField.Focused, GameUIManager.Instance.IsHasUI<UIChatInputScreen>()));
    }

    [Fact]
    public void ThingsToPickForALineFollowTheBag()
    {
        const long honey = 2002;
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Click("btnEmjoi");
        var picks = (UIChatInputCtrl)game.Until(GameUIManager.Instance.GetUI<UIChatInputScreen>).ctrl;
        game.Click("togItem");
        game.Frames(3);
        var before = picks.reuseLayoutItem.cellCount;
        // Given while the list of items is already open, with no click afterwards, so the list has
        // to notice the change in the bag by itself. It grows by one cell, and the notice for an
        // empty list stays hidden.
        game.World.Bag.Give(game.Player, honey, 1);
        game.Frames(3);
        Assert.Equal((before + 1, false), (picks.reuseLayoutItem.cellCount, picks.noInfo.Active));
    }

    [Fact]
    public void ALineThatWasBegunIsStillThereWhenTheChatOpensAgain()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        Window.inputField.Text = "等一下";
        GameUIManager.Instance.CloseUI<ChatDetailsPanelScreen>();
        game.Frames(5);
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        Assert.Equal("等一下", Window.inputField.Text);
        game.Click("btnSend");
        // Begun keeps the unfinished line between openings. It has to be empty after sending, or
        // the next opening would bring back words already said.
        Assert.Equal("", NetDataManager.Instance.Begun);
    }

    [Fact]
    public void ALineThatWasBegunToTheTeamIsNotSaidToTheWorld()
    {
        using var game = new Rig();
        // Reopening goes through the corner's button and not through Open with a ChatMode, so the
        // window itself has to decide which channel to show.
        Reopen();
        game.Click("toggleTeam");
        Window.inputField.Text = "別告訴別人";
        Reopen();
        Assert.True(Window.toggleTeam.NewIsOn);
        // Only unfinished words tie the window to the team. Once they are gone, the next opening
        // starts at the world channel again.
        Window.inputField.Text = "";
        Reopen();
        Assert.True(Window.toggleWorld.NewIsOn);

        void Reopen()
        {
            // The first call comes before the window has ever been opened, so closing has to cope
            // with a screen that is not there.
            GameUIManager.Instance.CloseUI<ChatDetailsPanelScreen>();
            game.Frames(5);
            game.Click("UIChatPanel/btnSound");
            game.Until(GameUIManager.Instance.GetUI<ChatDetailsPanelScreen>);
        }
    }

    [Fact]
    public void AChatThatIsAskedForOnItsWayOutComesBack()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        var place = Window.Node.Position;
        game.Click("btnHide");
        game.Frames(40);
        // Makes sure that the window has left its place, so that the next Open really meets it on
        // the way out.
        Assert.NotEqual(place, Window.Node.Position);
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Frames(70);
        // Compared exactly, so a return that stops short or overshoots fails as well.
        Assert.Equal(place, Window.Node.Position);
    }

    [Fact]
    public void TheHeadOfWhoeverHasWrittenGoesWhenTheLettersOpenInAnyWay()
    {
        using var game = new Rig();
        game.Until(GameUIManager.Instance.GetUI<ChatPanelScreen>);
        game.Player.Send(new StrangerEmail_SendStrangerEmailMsgToRole.request { senderName = "Ann" });
        game.Frames(3);
        Assert.False(Corner.imgYoujian.GetActiveEx());
        // The letters are opened by code and not by a click on the head in the corner, so swapping
        // the head for the plain icon must not depend on that click.
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(2, 0));
        game.Frames(40);
        Assert.Equal((true, false), (Corner.imgYoujian.GetActiveEx(), Corner.imgTouXiang.GetActiveEx()));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void WhatCameWhileTheLettersWereOpenIsToldOnceTheyCloseUnlessItHasBeenRead(bool isRead)
    {
        const long neighbour = 900010101;
        using var game = new Rig();
        game.Until(GameUIManager.Instance.GetUI<ChatPanelScreen>);
        // With the neighbour as parameter the letters open at that conversation, so what arrives
        // there counts as read. With null nobody is chosen, and the corner still has to tell of
        // the letter once the window closes.
        game.Open<UINewMailScreen>(isRead ? new UINewMailScreenParameter(1, neighbour) : null);
        game.Frames(40);
        game.World.Letters.Write(neighbour, 1, "早");
        game.Frames(10);
        GameUIManager.Instance.GetUI<UINewMailScreen>()!.CloseSelf();
        game.Frames(10);
        Assert.Equal(isRead, Corner.imgYoujian.GetActiveEx());
    }

    [Fact]
    public void PickedThingsTravelAsLinks()
    {
        using var game = new Rig();
        game.World.Bag.Give(game.Player, 2001, 3);
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Frames(5);
        // An item is picked by its key in the player's Items, not by its item id; the id comes
        // back out of the link further down.
        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Item, $"{game.Player.Items.Keys.First()}", null!);
        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Item, "99", null!);
        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Emoji, "<sprite=3>", null!);
        // A voice message without content must not throw, nor leave anything behind the face in
        // the field.
        EventManager.OnSendVoice.BroadcastMessage(null!);
        game.Click("btnSend");

        var said = game.Sent<Chat_SendMsg.request>().msg;
        Assert.EndsWith("</link><sprite=3>", said);
        // The link's id is the text between the first two quotation marks, which is element 1 of
        // the split. Parsing it has to give the item id again.
        Assert.Equal(2001, RichTextUtils.PareLinkID(said.Split('"')[1])!.id);

        // Twenty links press against whatever length the field allows. The text has to end with a
        // closed link, not with one cut in the middle.
        for (var i = 0; i < 20; i++)
            EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Item, $"{game.Player.Items.Keys.First()}", null!);
        Assert.EndsWith("</link>", Window.inputField.Text);
    }

    [Fact]
    public void APickedThingIsTakenBackAndCopiedWhole()
    {
        using var game = new Rig();
        game.World.Bag.Give(game.Player, 2001, 1);                         // its name differs between the scripts
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Frames(5);
        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Item, $"{game.Player.Items.Keys.First()}", null!);
        game.Frames(2);
        // A single Backspace has to remove the whole link. Taking one character would leave a
        // broken tag in the field.
        game.Window.Tap(Key.Back);
        game.Frames(2);
        Assert.Equal("", Window.inputField.Text);

        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Item, $"{game.Player.Items.Keys.First()}", null!);
        game.Frames(2);
        game.Window.Tap(Key.Control, Key.A);
        game.Frames(2);
        game.Window.Tap(Key.Control, Key.C);
        game.Frames(2);
        // What is copied has to contain the item's readable name in brackets, so that it makes
        // sense outside the chat.
        Assert.Contains("【飯糰】", game.Window.Clipboard);
    }

    [Fact]
    public void TheCornerFollowsTheNewestLineUnlessOlderOnesAreRead()
    {
        using var game = new Rig();
        game.Frames(20);
        for (var i = 0; i < 30; i++)
            Hear(game, ChannelType.WORLD, $"n{i}");
        game.Frames(5);
        Assert.EndsWith("n29", Lines(Corner.scrollRect)[^1]);

        // A Y of 1 is the top of the list and 0 the bottom, so this is a player who has scrolled
        // back to the oldest lines.
        Corner.scrollRect.Position = new(0, 1);
        game.Frames(5);
        Hear(game, ChannelType.WORLD, "late");
        game.Frames(5);
        Assert.DoesNotContain(Lines(Corner.scrollRect), line => line.EndsWith("late", StringComparison.Ordinal));
        // A count of -1 asks the corner to go back to the newest line, which is how the one held
        // out of view comes to be shown.
        EventManager.OnChatCount.BroadcastMessage(-1);
        game.Frames(5);
        Assert.EndsWith("late", Lines(Corner.scrollRect)[^1]);
    }

    [Fact]
    public void ASmallCornerIsForWhatIsNew()
    {
        using var game = new Rig();
        game.Click("UIChatPanel/btnUp");
        for (var i = 0; i < 60; i++)
            Hear(game, ChannelType.WORLD, $"n{i}");
        game.Frames(5);
        Corner.scrollRect.Position = new(0, 1);
        game.Frames(5);
        // Compares only the last three characters, as the sender's name stands before the text.
        Assert.NotEqual("n59", Lines(Corner.scrollRect)[^1][^3..]);

        // The second click makes the corner small again. That has to give up the place among the
        // older lines, so the next message is shown at once.
        game.Click("UIChatPanel/btnUp");
        Hear(game, ChannelType.WORLD, "late");
        game.Frames(5);
        Assert.EndsWith("late", Lines(Corner.scrollRect)[^1]);
    }

    [Fact]
    public void TheTallCornerIsFullAsSoonAsItOpens()
    {
        using var game = new Rig();
        game.Frames(20);
        for (var i = 0; i < 30; i++)
            Hear(game, ChannelType.WORLD, $"n{i}");
        game.Click("UIChatPanel/btnUp");
        game.Frames(5);
        var tall = Lines(Corner.scrollRect);

        GameUIManager.Instance.CloseUI<ChatPanelScreen>();
        game.Frames(5);
        GameUIManager.Instance.OpenUI<ChatPanelScreen>();
        game.Frames(5);
        // Equal lines show two things: the corner has opened tall again, and it was filled within
        // five frames without waiting for a new message.
        Assert.Equal(tall, Lines(Corner.scrollRect));
    }

    [Fact]
    public void WhoReadsOlderLinesStaysWithThemWhileTheOldestGo()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        for (var i = 0; i < 100; i++)
            Hear(game, ChannelType.WORLD, $"n{i}");
        game.Frames(5);
        Window.scrollRect.Position = new(0, 0.3f);
        game.Frames(5);
        var (read, place) = (Lines(Window.scrollRect), Window.scrollRect.Position.Y);
        for (var i = 0; i < 29; i++)
            Hear(game, ChannelType.WORLD, $"late{i}");
        game.Frames(5);
        Assert.Equal(read, Lines(Window.scrollRect));
        // Position is a share of the whole height, so the same lines have another share once old
        // ones go and new ones come. An unchanged value would mean that the text had slid away
        // under the reader.
        Assert.NotEqual(place, Window.scrollRect.Position.Y);

        var missed = -1;
        // Starting from -1, a 0 can only come from the event itself. Sending a line of one's own
        // ends the reading of older ones: the view jumps to the bottom and nothing counts as
        // missed.
        EventManager.OnChatCount.Register(number => missed = number);
        Window.inputField.Text = "我也是";
        game.Click("btnSend");
        game.Frames(5);
        Assert.Equal(("我也是", 0), (Lines(Window.scrollRect)[^1], missed));
    }

    [Fact]
    public void AllChannelsStayOpenWhileOldLinesGo()
    {
        using var game = new Rig();
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.All));
        for (var i = 0; i < 110; i++)
            Hear(game, ChannelType.WORLD, $"n{i}");
        game.Frames(5);
        // This mode has its own list, allScrollRect, so the lines are read from there and not from
        // scrollRect as for a single channel.
        Assert.True(Window.toggleAll.IsOn && Window.systemGo.Active);
        Assert.EndsWith("n109", Lines(Window.allScrollRect)[^1]);
    }

    /// <summary>Other editions write from the main screen itself.</summary>
    [Fact]
    public void AnEditionWritesInTheChannelChosen()
    {
        using var game = new Rig();
        var template = AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, "UIChatPanel_qe")!;
        // No screen opens this prefab here, so it is copied under the UI root by hand and its
        // buttons are raised directly.
        var line = Node.Copy(template, GameUIManager.Instance.uiRoot).Get<UIChatPanel_qe>()!;
        line.btnLiaoTian.Clicked.Raise();
        Assert.Equal((true, false), (line.btnXQ.Node.Active, line.btnJZ.Node.Active));
        line.btnDT.Clicked.Raise();
        // The assignment on the next line replaces whatever this face put into the field, so the
        // message expected below is "a b" alone.
        EventManager.OnClickChatInputItem.BroadcastMessage(EUIChatInputMode.Emoji, "<sprite=1>", "LiaoTian");
        line.inputField.Text = "a b";
        line.btnFaSong.Clicked.Raise();

        Assert.Equal(((long)ChannelType.MAP, DataManager.Instance.changeBreakString("a b")),
            (game.Sent<Chat_SendMsg.request>().type, game.Sent<Chat_SendMsg.request>().msg));
        // Marks for blanks are nobody's words.
        game.Until(GameUIManager.Instance.GetUI<ChatPanelScreen>);
        var shown = DataManager.Instance.changeBreakString(":a b");
        game.Until(() => Corner.scrollRect.Node.AllDown<Label>(hidden: false)
            .Find(said => said.Text.EndsWith(shown, StringComparison.Ordinal)));
        EventManager.OnChatCount.BroadcastMessage(3);
        // Forty characters make the preview grow, which puts the place of the unread mark above it
        // to the test.
        line.inputField.Text = new('n', 40);
        game.Frames(2);
        Assert.True(line.imgWeidu.Node.Active);
        // What is being written stays readable below it.
        Assert.True(line.imgWeidu.Node.Box!.Corners.LowerLeft.Y >= line.inputPreview.Node.Box!.Corners.UpperRight.Y);
    }

    [Fact]
    public void PeopleTalkOfThePlaceWhereTheyAre()
    {
        using var game = new Rig();
        const int town = 101, cave = 103;
        List<string> Said(long map) => [.. game.World.Townsfolk.LinesFor(folkOccasion.map, map).Select(line => line.Text)];
        // The same call for two maps: the fountain has to come up in the town and must not in the
        // cave.
        Assert.Contains(Said(town), line => line.Contains("噴水池"));
        Assert.DoesNotContain(Said(cave), line => line.Contains("噴水池"));
    }

    [Fact]
    public void ANameInTheChatShowsWhoItIs()
    {
        using var game = new Rig();
        game.Frames(20);
        game.Player.Send(new Chat_PushMsg.request
        {
            channelType = (long)ChannelType.WORLD,
            msg = "n",
            roleAttr = new() { rid = 900_010_102, name = "Ann" },
        });
        // The line needs time to settle before the press, since a link that has only just moved
        // under the pointer is ignored.
        game.Frames(30);
        game.Window.Press(PlaceOfTheLastName());
        game.Frames(2);
        game.Window.Release();
        game.Until(GameUIManager.Instance.GetUI<UIRoleInfoScreen>);
        Assert.Equal(900_010_102, ((UIRoleInfoScreenParam)GameUIManager.Instance.GetUI<UIRoleInfoScreen>()!.param!).role.rid);
    }

    /// <summary>Wherever the mouse has been, and whether the oldest line gives its place to the new one.</summary>
    [Theory]
    [InlineData(90, 20)]
    [InlineData(0, ChatPanelScreen.MaxMessages)]
    public void ANameThatHasJustMovedUnderTheFingerIsNotMeant(float aside, int lines)
    {
        using var game = new Rig();
        game.Until(GameUIManager.Instance.GetUI<ChatPanelScreen>);
        var clicks = 0;
        EventManager.OnClickRichTextLink.AddEventListener(_ => clicks++);
        // With MaxMessages lines the list is full, so the next one pushes the oldest out; with 20
        // it merely grows. The lines move in a different way, but the result has to be the same.
        for (var i = 0; i < lines; i++)
            Hear(game, ChannelType.WORLD, "n");
        game.Frames(30);
        // Measured once and used in both rounds: the corner follows the newest line, so a name
        // keeps standing at this spot.
        var name = PlaceOfTheLastName();
        // The rounds run one after the other and return the running total. A press 6 frames after
        // a new line does not count, giving 0, while one after 30 frames does, giving 1.
        Assert.Equal([0, 1], new[] { 6, 30 }.Select(frames =>
        {
            // An offset of 90 keeps the pointer off the name until the press, while 0 lets it rest
            // there as the lines move.
            game.Window.Hand.Roll(name + new Vector2(0, aside), 0);
            game.Frames(60);
            Hear(game, ChannelType.WORLD, "n");
            game.Frames(frames);
            game.Window.Press(name);
            game.Window.Release();
            game.Frames(3);
            return clicks;
        }));
    }

    [Fact]
    public void ALinkToAGoodOfTheMarketShowsIt()
    {
        using var game = new Rig();
        var offer = game.World.Put(2001, 3, 500, (long)ECurrecyType.Stone);
        // The link carries only the seller and the index of the offer, so the item id 2001 has to
        // be looked up in the market.
        EventManager.OnClickRichTextLink.BroadcastMessage(new(offer.sellerRid, RichTextLinkSet.StallItem, -1, offer.uniqueIndex, ""));
        Assert.Equal(2001, ((UIItemDetailsParam)game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>).param!).itemId);
    }

    [Fact]
    public void TheThingsOfACommissionAppearAboveTheCorner()
    {
        using var game = new Rig();
        game.Frames(20);
        // Takes the last character before the slash, so a label ending in "4/5" gives "4". This
        // reads amounts up to 9 only.
        List<string> Counts() =>
            [.. Corner.panelWeiToCtrl.trans.AllDown<UIChatPanelWeiToItemCtrl>(hidden: false).Where(c => c.Node.ActiveInTree)
                .Select(c => Texts.Clean(c.txtNum.Text).Split('/')[0][^1..])];
        EventManager.OnWeiTuo.BroadcastMessage([2001, 2002], null!);
        game.Frames(60);
        // The things appear with a delay: nothing after 60 frames, both after 120. An empty list,
        // further down, clears them without waiting for a frame.
        Assert.Empty(Counts());
        game.Frames(60);
        Assert.Equal(["0", "0"], Counts());
        game.World.Bag.Give(game.Player, 2002, 4);
        game.Frames(5);
        Assert.Equal(["0", "4"], Counts());
        EventManager.OnWeiTuo.BroadcastMessage([], null!);
        Assert.Empty(Counts());

        // Begun on another machine, say.
        game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, randTaskType = 1, randTaskId = [2001] } });
        game.Frames(120);
        Assert.Equal(["0"], Counts());
    }

    [Fact]
    public void AFriendAnswersInPrivate()
    {
        using var game = new Rig();
        game.Open<UIGoodFriendScreen>();
        game.Click("reuseLayout/btn");
        game.Window.Type("在嗎？");
        game.Frames(2);
        game.Click("chatCtrl/btnSend");
        game.Frames(60 * 4);

        var bubbles = game.Find("chatCtrl/reuseLayout").AllDown<UIChatDetailsItemCtrl>(hidden: false)
            .Where(cell => cell.Node.ActiveInTree).ToList();
        // One's own line stands on the right and the friend's answer on the left, in the order in
        // which they were said.
        Assert.Equal([(false, true), (true, false)], bubbles.Select(cell => (cell.leftGo.Active, cell.rightGo.Active)));
        Assert.True(bubbles[0].Node.Position.Y > bubbles[1].Node.Position.Y);
        var line = game.Find("chatCtrl/input").Get<TextField>()!;
        Assert.Equal("", line.Text);
        // OnEnter returns true when the screen has dealt with the key itself, here by giving the
        // field focus.
        Assert.True(GameUIManager.Instance.GetUI<UIGoodFriendScreen>()!.OnEnter() && line.Focused);
        line.Text = " ";
        game.Click("chatCtrl/btnSend");
        Assert.Single(game.Player.Requests.OfType<Chat_SendMsg.request>());
    }

    [Fact]
    public void AFriendCanBeSpokenToAsSoonAsHeIsThere()
    {
        using var game = new Rig();
        var friend = game.World.Create(new() { rid = 77, name = "Ben", map = game.Player.Role.map, nowPos = game.Player.Role.nowPos });
        game.World.Friends.Befriend(game.World.Friends.UidOf(game.Player), 77);
        game.Open<UIGoodFriendScreen>();
        var row = game.Until(() => GameUIManager.Instance.GetUI<UIGoodFriendScreen>()!.ctrl.Node
            .AllDown<UIGoodFriendItemCtrl>(hidden: false)
            .FirstOrDefault(cell => cell.screenBase is UIGoodFriendItemScreen { Row.rid: 77 }));
        game.Window.Click(row.btn.Node);
        game.Find("chatCtrl/input").Get<TextField>()!.Text = "早";
        // The friend exists in the world but has not logged in. The row looked up here is kept
        // throughout, so each change has to reach the open window without reopening it.
        Assert.True(row.goOffLine.Active);

        game.World.Receive(friend, new Role_RoleLogin.request(), null);
        game.Frames(10);
        Assert.True(row.goOnLine.Active);
        game.Click("chatCtrl/btnSend");
        Assert.Equal((77, "早"), (game.Sent<Chat_SendMsg.request>().toRid, game.Sent<Chat_SendMsg.request>().msg));
        friend.Leave();
        game.Frames(10);
        Assert.True(row.goOffLine.Active);

        // Whoever is no friend any more is spoken to no longer.
        game.World.Receive(friend, new Friend_DeleteFriend.request { deleteRid = 1 }, null);
        game.Frames(10);
        Assert.False(((UIGoodFriendCtrl)GameUIManager.Instance.GetUI<UIGoodFriendScreen>()!.ctrl).chatCtrl.GetActiveEx());
    }

    [Fact]
    public void FriendsWhoAreThereStandFirst()
    {
        using var game = new Rig();
        foreach (var rid in new[] { 77, 78 })
        {
            game.World.Create(new() { rid = rid, name = $"Ben{rid}" });
            game.World.Friends.Befriend(game.World.Friends.UidOf(game.Player), rid);
        }

        // The second one created logs in, so a list left in the order of creation would fail.
        game.World.Receive(game.World.Players[78], new Role_RoleLogin.request(), null);
        game.Open<UIGoodFriendScreen>();
        game.Find("cellClone2");
        // Rows are put in order by their Index, as the order of cells in the tree proves nothing.
        // Other friends may be listed too, so only the two made here are compared.
        Assert.Equal([78L, 77], GameUIManager.Instance.GetUI<UIGoodFriendScreen>()!.ctrl.Node.AllDown<UIGoodFriendItemCtrl>(hidden: false)
            .Select(cell => cell.screenBase).OfType<UIGoodFriendItemScreen>().OrderBy(row => row.Index).Select(row => row.Row.rid)
            .Where(rid => rid is 77 or 78));
    }

    [Fact]
    public void AFaceForAFriendIsForNobodyElse()
    {
        using var game = new Rig();
        // The world chat stays open underneath, so two fields could take the face, but only the
        // one whose button opened the panel may get it.
        game.Open<ChatDetailsPanelScreen>(new ChatDetailsPanelScreenParameter(ChatMode.World));
        game.Open<UIGoodFriendScreen>();
        game.Click("reuseLayout/btn");
        game.Click("chatCtrl/btnEmj");
        game.Click("UIChatInput/reuseLayoutEmoji/btn");
        Assert.NotEqual("", game.Find("chatCtrl/input").Get<TextField>()!.Text);
        Assert.Equal("", Window.inputField.Text);
    }

    [Fact]
    public void WhatWasBegunToOneFriendDoesNotGoToTheNext()
    {
        using var game = new Rig();
        game.World.Create(new() { rid = 77, name = "Ben" });
        game.World.Friends.Befriend(game.World.Friends.UidOf(game.Player), 77);
        game.Open<UIGoodFriendScreen>();
        game.Find("reuseLayout/cellClone1");
        game.Click("cellClone0/btn");
        var input = game.Find("chatCtrl/input").Get<TextField>()!;
        input.Text = "在嗎？";
        game.Click("cellClone1/btn");
        Assert.Equal("", input.Text);
        game.Click("cellClone0/btn");
        Assert.Equal("在嗎？", input.Text);

        // Nor does it go with the window, which a click beside it closes. What has been said does.
        Assert.Equal("在嗎？", Reopened());
        game.Click("chatCtrl/btnSend");
        Assert.Equal("", Reopened());

        // Closes the window, opens it again and chooses the same friend, then returns what the
        // field holds for him.
        string Reopened()
        {
            GameUIManager.Instance.CloseUI<UIGoodFriendScreen>();
            game.Frames(5);
            game.Open<UIGoodFriendScreen>();
            game.Click("cellClone0/btn");
            return game.Find("chatCtrl/input").Get<TextField>()!.Text;
        }
    }

    [Fact]
    public void WhatIsSaidToAFriendWithoutALineIsStillThereWhenTheWindowOpensAgain()
    {
        using var game = new Rig();
        Open();
        var line = game.Find("chatCtrl/input").Get<TextField>()!;
        line.Text = "在嗎？";
        game.LoseTheLine(() =>
        {
            // Enter and the button are both tried while the connection is down. Neither may use up
            // the words, and the player has to be told why nothing was sent.
            line.Submitted.Raise(line.Text);
            Assert.Contains(game.Log, said => said.Contains(Text(TextId.ServerUnreachable)));
            game.Click("chatCtrl/btnSend");
            GameUIManager.Instance.CloseUI<UIGoodFriendScreen>();
            game.Frames(5);
        });
        Open();
        Assert.Equal("在嗎？", game.Find("chatCtrl/input").Get<TextField>()!.Text);

        void Open()
        {
            game.Open<UIGoodFriendScreen>();
            game.Click("cellClone0/btn");
        }
    }

    [Fact]
    public void RowsOfDifferentHeightsShareTheirCells()
    {
        Layouts.Scope(typeof(RowsCtrl));
        using var stage = new Stage(("Rows", """
            RowsCtrl
              scroll list 200x100
                + ChatReuseLayout spacing=10
                ChatCell chatCellTemplate 200x30
            """));
        var list = ((RowsCtrl)stage.Open<RowsScreen>().ctrl).list;
        (list.CellCount, list.onUpdateCell) = (20, (row, i) => row.chatCell!.Node.Box!.SizeDelta = new(200, 20 + 10 * (i % 3)));
        list.ReBuild();
        stage.Frames(30);
        // Heights repeat as 20, 30, 40: seven, seven and six rows make 140 + 210 + 240 = 590, and
        // 19 gaps of 10 bring it to 780. Each row has its screen, but only the three that reach
        // into the 100 high view have a cell.
        Assert.Equal((20, 3, 780), (list.chatcellScreens.Count, list.list.Count, (int)list.scrollRect!.Content!.Box!.SizeDelta.Y));

        list.scrollRect.Position = new(0, 0);
        stage.Frames(2);
        list.Run(list.AddCell(null));
        stage.Frames(5);
        list.scrollRect.Position = new(0, 0);
        stage.Frames(2);
        // Row 20 is 40 high, so at the bottom 40 + 10 + 30 + 10 leaves 10 of the view for row 18.
        // Cells are reused, so their order in the list means nothing and the indices are sorted
        // first.
        Assert.Equal([18, 19, 20], list.list.Select(cell => cell.screenBase!.index).Order());
    }

    /// <summary>
    /// The field has the name of the scroll node in the layout text above, and no code here assigns
    /// it, so the two names have to stay the same.
    /// </summary>
    public class RowsCtrl : UICtrlBase { public ChatReuseLayout list; }
    public class RowsScreen() : Screen<RowsCtrl>("Rows") { protected override void Open() { } }
}
