/*
 * Follows chat lines from their arrival to the screen. The first tests push messages into a
 * TwoRoles game, with one role shown and one in the background, and look at the common list in
 * NetDataManager and at each role's private talks. The later ones open a small ChatBoard on a
 * Stage, where ChatSimpleScreen draws a single line and ChatLoop reuses a few cells for many
 * lines. Boards writes the layout for these, and Loop and Scroll stand in for the setup and the
 * player's finger.
 */
using System.Text.RegularExpressions;
using static Tests.TwoRoles;

namespace Tests;

public class ChatTests
{
    private static NetDataManager Net => NetDataManager.Instance;

    /// <summary>
    /// Speaker 500 is neither of the player's own roles. A receiver of 0 means that the line is
    /// addressed to nobody in particular.
    /// </summary>
    private static Chat_PushMsg.request Said(ChannelType channel, string text, long speaker = 500, long to = 0) =>
        new() { channelType = (long)channel, msg = text, toRid = to, roleAttr = new() { rid = speaker, name = "Ann" } };

    [Fact]
    public void OnlyWhatThePlayerWantsToHearIsKept()
    {
        using var game = new TwoRoles();
        Role.blackRid.Add(666);
        LocalStore.SetIntValue(LocalName.GuildChannel, 0);

        Push(Said(ChannelType.WORLD, "a\nb\tc"));
        Push(Said(ChannelType.WORLD, "other"), Other);
        Push(Said(ChannelType.WORLD, "silenced", 666));
        Push(Said(ChannelType.GUILD, "off"));
        Push(Said(ChannelType.GUILD, "own", Shown));
        Push(new Chat_PushMsg.request { channelType = 6, systemMsg = new() { languageId = 1 } });
        // Line break and tab have become spaces. The second guild line survives although the
        // channel is switched off, because the shown role said it. The line for the other role,
        // the one from the blocked speaker and the system message leave nothing here.
        Assert.Equal(["a b c", "own"], Net.m_ChatList.Select(line => line.msg));
    }

    /// <summary>
    /// A word joiner, U+2060, breaks up what would otherwise act as markup, while the reader sees
    /// the same text. Control characters don't hide a tag from this. A plain colour is allowed and
    /// gets its missing end tag. A link may stand in a message but not in a name, hence the third
    /// value, which replaces the second where the two differ.
    /// </summary>
    [Theory]
    [InlineData("<size=99>a", "<\u2060size=99>a")]
    [InlineData("a#r系統:b", "a#\u2060r系統:b")]
    [InlineData("<\u0002si\u0003si\u0004ze=99>a", "<\u2060\u0002si\u0003si\u0004ze=99>a")]
    [InlineData("<color=red>a", "<color=red>a</color>")]
    [InlineData("<color=#FFFFFF00>a", "<\u2060color=#FFFFFF00>a")]
    [InlineData("<link=\"x\">a</link>", "<link=\"x\">a</link>", "<\u2060link=\"x\">a<\u2060/link>")]
    public void SpeakersCantPretendToBeTheGame(string written, string said, string? name = null)
    {
        using var game = new TwoRoles();
        Push(Said(ChannelType.WORLD, written));
        Assert.Equal(said, Assert.Single(Net.m_ChatList).msg);
        // The same text now serves as a speaker's name, which is put into a link of its own.
        Assert.Contains($"【{name ?? said}】",
            RichTextUtils.RichTextLinkData(new RichTextLinkSet(500, RichTextLinkSet.RoleLink, -1, 0, written)));
    }

    [Fact]
    public void TalksAreFiledUnderTheOther()
    {
        using var game = new TwoRoles();
        Push(Said(ChannelType.PRIVATE, "hello", 500, Shown));
        Push(Said(ChannelType.PRIVATE, "hi", Shown, 500));
        // Both directions land under 500, the partner's id, whether he speaks or is spoken to.
        Assert.Equal(["hello", "hi"], Me.m_FriendMsg[500].Select(line => line.msg));
        Assert.Empty(Net.m_ChatList);
    }

    /// <summary>Whoever read them would answer another family.</summary>
    [Fact]
    public void WordsOfAFamilyAreReadByItsMembers()
    {
        using var game = new TwoRoles();
        Me.roleAttr.guildId = 5;
        Push(Said(ChannelType.GUILD, "hello"));
        var line = Assert.Single(Net.m_ChatList);
        Assert.True(ChatLogic.IsAmongOwn(line));
        // The same line is judged again for another role. The verdict follows the guild of whoever
        // is shown now, so it changes with the role and again once that role joins guild 5.
        Role.realCurLoginRid = Other;
        Assert.False(ChatLogic.IsAmongOwn(line));
        Of(Other).roleAttr.guildId = 5;
        Assert.True(ChatLogic.IsAmongOwn(line));
    }

    /// <summary>What one has won or lost would seem to be the other's.</summary>
    [Fact]
    public void WhatWasToldToARoleStaysWithIt()
    {
        using var game = new TwoRoles();
        Of(Other).roleAttr.name = "Bea";
        ChatLogic.SendToChatMsg("60000 stones");
        // This text names the other role, while the line before names nobody and so belongs to the
        // role shown when it was written.
        ChatLogic.SendToChatMsg(Text(TextId.ToldToRole, Role.LinkTo(Other), "a letter"));
        Assert.All(Net.m_ChatList, line => Assert.True(ChatLogic.IsHeard(line)));
        Role.realCurLoginRid = Other;
        // After the switch, the first line is no longer heard, but the one that names this role
        // is.
        Assert.Equal([false, true], Net.m_ChatList.Select(ChatLogic.IsHeard));
    }

    /// <summary>The writer believes that his words have arrived.</summary>
    [Fact]
    public void PrivateWordsReachARoleThatIsNotShown()
    {
        using var game = new TwoRoles();
        MultiDataMgr<Role>.GetEx(Other).roleAttr.name = "Bea";
        Push(Said(ChannelType.PRIVATE, "hello", 500, Other), Other);
        Assert.Equal(["hello"], MultiDataMgr<Role>.GetEx(Other).m_FriendMsg[500].Select(line => line.msg));
        Assert.Equal([500], MultiDataMgr<Role>.GetEx(Other).UnreadFriends);
        // Besides being filed with its receiver, the message leaves one line in the common list,
        // telling the player which of his roles was addressed.
        Assert.Equal(Text(TextId.SaysToOtherRole, "Ann", Role.LinkTo(Other), "hello"),
            LanguageUtil.InOwnScript(Assert.Single(Net.m_ChatList).msg));
    }

    [Fact]
    public void OldLinesMakeRoom()
    {
        using var game = new TwoRoles();
        List<int> trimmed = [];
        EventManager.OnGetChatRecyle.AddEventListener(trimmed.Add);
        // The first line goes to TEAM, so that WORLD ends with exactly 100 lines while the common
        // list receives 101.
        for (var i = 0; i < 101; i++)
            Push(Said(i == 0 ? ChannelType.TEAM : ChannelType.WORLD, $"{i}"));
        Assert.Equal([0], trimmed);
        // The 29 oldest lines, 0 to 28, have left the common list at one stroke, and 101 - 29 =
        // 72. WORLD keeps its own list, which is still whole.
        Assert.Equal((72, "29", 100), (Net.m_ChatList.Count, Net.m_ChatList[0].msg, Net.m_ChatListData[ChannelType.WORLD].Count));
        Push(Said(ChannelType.WORLD, "last"));
        // One more line takes WORLD beyond 100, and the event then names that channel; 0 stood for
        // the common list.
        Assert.Equal([0, (int)ChannelType.WORLD], trimmed);
    }

    [Theory]
    [InlineData(ChannelType.WORLD, 2, "Ann", "【Ann】:a,b", "FFAB28")]
    [InlineData(ChannelType.SYSTEM, 0, "Ann", "a,b", "white")]
    [InlineData(ChannelType.JOB, 99, "Ann", "", "white")]
    public void ALineHasItsBadgeAndColour(ChannelType channel, int colour, string speaker, string text, string ink)
    {
        using var stage = Boards();
        var board = stage.Open<ChatBoard>().Widgets;
        var cell = board.cell.Use<ChatSimpleScreen>();
        // An earlier line fills the cell first, as happens when cells are reused. JOB is expected
        // to show the Local badge but none of the earlier text.
        cell.UpdateScreen(new() { channelType = ChannelType.Local, msg = "first" });
        cell.UpdateScreen(new() { channelType = channel, msg = "a b", colorIndex = colour, roleAttr = new() { rid = 5, name = speaker } });

        var badge = channel switch
        {
            ChannelType.WORLD => TextId.BadgeWorld,
            ChannelType.SYSTEM => TextId.BadgeSystem,
            _ => TextId.BadgeLocal,
        };
        Assert.Equal((Text(badge), ColorConst.Get(ink)), (board.cell.tmpTag.Text, board.cell.tmp.Color));
        // Tags are stripped, so only what the player can read is compared.
        Assert.Equal(".·；·）" + text, Regex.Replace(board.cell.tmp.Text, "<.*?>", ""));
        // Only the WORLD line carries a link to its speaker, so Links is read in that case alone.
        Assert.Equal(speaker, channel == ChannelType.WORLD ? RichTextUtils.PareLinkID(board.cell.tmp.Links[0].Id)!.name : speaker);
    }

    [Fact]
    public void ALineIsAsHighAsItsText()
    {
        using var stage = Boards();
        var cell = stage.Open<ChatBoard>().Widgets.cell;
        cell.Use<ChatSimpleScreen>().UpdateScreen(new() { channelType = ChannelType.Local, msg = new string('長', 40) });
        // Needs two lines at least, as a single one wouldn't show that the height grows with the
        // text.
        Assert.InRange(cell.tmp.Laid.Lines, 2, 9);
        Assert.Equal(cell.tmp.Laid.Lines * 22.5f, cell.tmp.Node.Box!.Rect.Height);
    }

    [Theory]
    [InlineData(100, 5)]
    [InlineData(140, 3)]
    public void TheLoopHasAsManyCellsAsFit(int height, int cells)
    {
        using var stage = Boards(height);
        Assert.Equal(cells, Loop(stage, []).itemDatas.Count);
    }

    [Fact]
    public void TheLoopFollowsNewLinesUnlessOlderOnesAreRead()
    {
        using var stage = Boards();
        List<int> filled = [];
        var loop = Loop(stage, filled);
        string Shown() => string.Join(' ', loop.itemDatas.Select(c => c.index));

        loop.Refresh(20);
        // Cells are 100 high with a gap of 10, so the fifth one lies at 10 + 4 * 110 = 450.
        Assert.Equal(("0 1 2 3 4", 10 + 4 * 110), (Shown(), (int)loop.itemDatas[^1].positionY));
        loop.AddDataAmount();
        // Index 0 is the newest line. When one arrives, only a single cell is filled again; the
        // others keep their text.
        Assert.Equal([0, 1, 2, 3, 4, 0], filled);

        // Moves on in small steps, far beyond the end of the content, where the loop must stop at
        // the oldest line, 20.
        for (var y = -10; y > -3000; y -= 10)
            Scroll(loop, y);
        Assert.Equal(("16 17 18 19 20", 20), (Shown(), filled.Max()));
        loop.AddDataAmount();
        // A new line pushes every index up by one. The player goes on seeing the same old lines,
        // now numbered 17 to 21.
        Assert.Equal("17 18 19 20 21", Shown());
        for (var y = -3000; y <= 0; y += 10)
            Scroll(loop, y);
        Assert.Equal("0 1 2 3 4", Shown());
    }

    private static void Scroll(ChatLoop loop, float y)
    {
        var content = loop.scrollRect.Content!;
        content.LocalPosition = content.LocalPosition with { Y = y };
        // Setting the position alone tells the loop nothing, so its callback is called by hand.
        loop.ScrollCallback(default);
    }

    private static ChatLoop Loop(Stage stage, List<int> filled)
    {
        var loop = stage.Open<ChatBoard>().Widgets.view.Node.Get<ChatLoop>()!;
        loop.updateChildrenCallback = (index, _) => filled.Add(index);
        var (content, cell) = (loop.Node.Find("Viewport/Content")!, loop.Node.Find("Viewport/Content")!.Children[0].Box!);
        // Pivot and anchors at the bottom middle make positions count upwards from the lower edge.
        // They are set before Init, which is to find them in place.
        content.Box!.Pivot = new(0.5f, 0);
        cell.Pivot = new(0.5f, 0);
        cell.AnchorMin = new(0.5f, 0);
        cell.AnchorMax = new(0.5f, 0);
        loop.Init();
        return loop;
    }

    /// <summary>
    /// The height applies to the cell inside the scroll view; the view itself stays 350 high.
    /// </summary>
    private static Stage Boards(int height = 100) => new(("ChatBoard", $"""
        ChatBoardCtrl
          ChatSimpleCtrl cell 300x20
            image imgTag 40x20
            text tmpTag 40x20
            text tmp 200x20 wrap
          scroll view 300x350
            + ChatLoop
            node . 300x{height}
        """));

    /// <summary>
    /// A static constructor runs before the first test of the class, so the layout type is known
    /// before any Stage opens a board.
    /// </summary>
    static ChatTests() => Layouts.Scope(typeof(ChatBoardCtrl));

    /// <summary>
    /// The field names match the names in the layout text of Boards.
    /// </summary>
    public class ChatBoardCtrl : UICtrlBase { public ChatSimpleCtrl cell; public ScrollView view; }
    public class ChatBoard() : Screen<ChatBoardCtrl>("ChatBoard")
    {
        public ChatBoardCtrl Widgets => m_Ctrl;
        protected override void Open() { }
    }
}
