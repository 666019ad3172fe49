/*
 * Plays the client's letter and mail windows against a simulated server world in the same process
 * and checks both sides. Each test gets its own Rig from Start, then either clicks and types as a
 * player would or changes the world directly, so that the client learns of it only through
 * messages. Frames and Until let those messages travel, so a check made too early still sees the
 * old state. Hub, Page, Bubbles and Looks read the open window through the shared GameUIManager,
 * while OpenFriend and PackBread lead to the two usual starting points. The player is role 1 in
 * the world's friend lists and letters.
 */
namespace Tests;

/// <summary>Letters between accounts, with people of the sample world who answer.</summary>
public class LetterTests
{
    /// <summary>
    /// Neighbour stands among the player's friends from the start, and Merchant among the strangers
    /// who have written. Bread and Honey are item ids.
    /// </summary>
    private const long Neighbour = 900_010_101, Merchant = 910_000_001, Bread = 2001, Honey = 2002;

    /// <summary>
    /// Looked up anew at each use, so it follows a window that was closed and opened again. It
    /// throws when the window is not open.
    /// </summary>
    private static UINewMailCtrl Hub => (UINewMailCtrl)GameUIManager.Instance.GetUI<UINewMailScreen>()!.ctrl;
    /// <summary>
    /// Holds only while the friends' side is shown. A conversation with a stranger is reached
    /// through Hub instead.
    /// </summary>
    private static UINewMailHaoYouScreen Page => (UINewMailHaoYouScreen)Hub.rightCtrl.HaoYouCtrl.screenBase!;

    /// <summary>
    /// Sorted from the top of the screen down, so [^1] is the lowest and newest text. Order in the
    /// tree is not relied on, and labels that are not active in the tree are left out.
    /// </summary>
    private static List<string> Bubbles() =>
        [.. Hub.rightCtrl.Node.AllDown<Label>(hidden: false).Where(l => l.Node is { Name: "txtContent" or "txtEvent", ActiveInTree: true })
            .OrderByDescending(l => l.Node.Position.Y).Select(l => l.Text)];

    /// <summary>The buttons of own parcels that still hold something.</summary>
    private static IEnumerable<Node> Looks() => Hub.rightCtrl.Node.AllDown<UINewMailHaoYouItemCtrl>(hidden: false)
        .Select(cell => cell.rightCtrl.btnLook!.Node).Where(look => look.ActiveInTree);

    /// <summary>
    /// The amounts are the base of later sums: 5000 stone and 10 bread. A parcel of 4 bread, for
    /// example, has to leave 6 bread and 4500 stone. The frames let the client hear of both before
    /// a test begins.
    /// </summary>
    private static Rig Start()
    {
        var game = new Rig();
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 5000));
        game.World.Bag.Give(game.Player, Bread, 10);
        game.Frames(5);
        return game;
    }

    /// <summary>
    /// Opens the first conversation in the list, and waits for two texts because the sample
    /// conversation with Neighbour begins with two. A conversation with fewer never meets that
    /// condition, so tests with a new friend open the window themselves.
    /// </summary>
    private static void OpenFriend(Rig game)
    {
        game.Open<UINewMailScreen>();
        game.Click("reuseLayout/btn");
        game.Until(() => Bubbles().Count >= 2 ? Page : null);
    }

    /// <summary>
    /// Ten frames are enough for the letter to reach the server and come back as a bubble, but not
    /// for the friend to read it. The longer wait of 360 frames covers both his reading and his
    /// answer.
    /// </summary>
    [Fact]
    public void AFriendReadsAndAnswers()
    {
        using var game = Start();
        OpenFriend(game);
        game.Window.Type("早安！");
        game.Frames(2);
        game.Click("HaoYouCtrl/btnSend");
        game.Frames(10);
        Assert.Equal("早安！", Bubbles()[^1]);
        Assert.Equal(Text(TextId.Unread), game.Find("HaoYouCtrl/txtYiDu").Get<Label>()!.Text);

        game.Frames(60 * 6);
        Assert.Equal(Text(TextId.Read), game.Find("HaoYouCtrl/txtYiDu").Get<Label>()!.Text);
        // Two letters of the sample, the one just sent and the answer make four.
        Assert.Equal(4, Bubbles().Count);
        // The merchant's letters are excepted because his conversation was not opened here, so
        // nothing has marked them as read.
        Assert.All(game.World.Letters.All.Values.SelectMany(l => l),
            letter => Assert.True(letter.Text.readFlg || letter.Text.senderRid == Merchant));
    }

    /// <summary>
    /// The friendship is ended only on the server and the client is not told. The page therefore
    /// still offers to send, and the refusal comes as the answer. The words may leave the input
    /// only once a letter has been accepted.
    /// </summary>
    [Fact]
    public void ALetterThatIsRefusedIsNotLost()
    {
        using var game = Start();
        OpenFriend(game);
        var line = game.Find("HaoYouCtrl/input").Get<TextField>()!;
        line.Text = "早安！";
        game.World.Friends.PostOf(1).Friends.Remove(Neighbour);
        game.Click("HaoYouCtrl/btnSend");
        game.Frames(10);
        Assert.Equal("早安！", line.Text);
    }

    /// <summary>
    /// The click falls into the time without a line, so nothing arrives and the words have to stay
    /// through the new connection.
    /// </summary>
    [Fact]
    public void ALetterSurvivesALostLine()
    {
        using var game = Start();
        OpenFriend(game);
        var line = game.Find("HaoYouCtrl/input").Get<TextField>()!;
        line.Text = "早安！";
        game.LoseTheLine(() => game.Click("HaoYouCtrl/btnSend"));
        // After the line is back the page has to show itself and its letters again before it can
        // be used, hence both conditions.
        game.Until(() => Hub.rightCtrl.GetActiveEx() && Bubbles().Count >= 2 ? Page : null);
        Assert.Equal("早安！", line.Text);

        // The second click comes before any answer was waited for and must not send the same words
        // twice: 2 letters of the sample and 1 new one make 3.
        game.Click("HaoYouCtrl/btnSend");
        game.Click("HaoYouCtrl/btnSend");
        game.Frames(10);
        Assert.Equal(("早安！", 3, ""), (Bubbles()[^1], Bubbles().Count, line.Text));
    }

    /// <summary>A click beside the window closes it.</summary>
    [Fact]
    public void ALetterThatWasBegunIsStillThereWhenTheLettersOpenAgain()
    {
        using var game = Start();
        OpenFriend(game);
        game.Find("HaoYouCtrl/input").Get<TextField>()!.Text = "早安！";
        Assert.Equal("早安！", Reopened());
        // Unlike a click without a line, this letter does go out and only the answer is missing.
        // The kept words must then be gone on reopening, or the player would send them a second
        // time.
        game.LoseTheAnswer("HaoYouCtrl/btnSend");
        Assert.Equal("", Reopened());

        // Closes the window, lets a few frames pass and reads the input of the window opened next.
        // The words can only come back if they are kept somewhere that outlives the closing.
        string Reopened()
        {
            GameUIManager.Instance.CloseUI<UINewMailScreen>();
            game.Frames(5);
            OpenFriend(game);
            return game.Find("HaoYouCtrl/input").Get<TextField>()!.Text;
        }
    }

    /// <summary>
    /// The first argument of the parameter picks the side: 2 for strangers, 1 for friends. Greet
    /// makes the merchant a friend while words stand in the strangers' input, and they have to move
    /// to the friends' input, which is a different field.
    /// </summary>
    [Fact]
    public void WhatWasBegunToAStrangerIsFinishedToAFriend()
    {
        using var game = Start();
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(2, Merchant));
        game.Until(() => Bubbles().Count > 0 ? Hub : null);
        game.Find("stangerCtrl/input").Get<TextField>()!.Text = "這個多少錢";
        game.World.Townsfolk.Greet(Merchant, game.Player);
        Assert.Equal("這個多少錢", game.Find("HaoYouCtrl/input").Get<TextField>()!.Text);
    }

    /// <summary>
    /// With bagNum at 1 the bread already fills the bag. The honey therefore stays in the mail and
    /// must not be greyed, while the stone needs no place, is paid out and turns grey. That gives
    /// false, then true, in the order in which the gifts were sent.
    /// </summary>
    [Fact]
    public void OnlyGiftsThatFoundNoRoomStillLookWaiting()
    {
        using var game = Start();
        game.World.Gifts.Send(game.Player, [new(Honey, 1), new(Currency: (long)ECurrecyType.Stone, Amount: 5)]);
        game.Player.Role.bagNum = 1;
        game.Open<UIMailScreen>();
        game.Click("UIMail/cellClone0/btn");
        game.Click("UIMail/btnGet");
        game.Frames(10);
        Assert.Equal([false, true], game.Find("UIMail/openMailCtrl").AllDown<MailGiftCtrl>(hidden: false)
            .Where(gift => gift.Node.ActiveInTree).Select(gift => gift.Node.Get<UIGrey>()!.isHui));
    }

    /// <summary>The fee is asked for a parcel that the player has seen.</summary>
    [Fact]
    public void NobodyIsAskedToSendAParcelThatHasChanged()
    {
        // PackBread stops at the question about the fee. All 10 bread then vanish on the server,
        // so the question must close by itself while the parcel window stays open for another
        // choice, and the log has to say why.
        using var game = Start();
        PackBread(game);
        game.World.Bag.Take(game.Player, Bread, 10);
        game.Frames(5);
        Assert.Equal((false, true),
            (GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>(), GameUIManager.Instance.IsHasUI<UIMailEnclosureScreen>()));
        Assert.Contains(game.Log, line => line.Contains(Text(TextId.ParcelHasChanged)));
    }

    /// <summary>
    /// The question has to name the same person as the page behind it. Answering no sends nothing,
    /// so the words typed into the parcel window go back to the input of the conversation when that
    /// window closes.
    /// </summary>
    [Fact]
    public void AParcelNamesItsReaderAndLeavesItsLetterWhenItIsGivenUp()
    {
        using var game = Start();
        PackBread(game);
        Assert.Contains(Hub.rightCtrl.txtName.Text, game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
        game.Click("mBtnNo");
        game.Find("UIMailEnclosure/inputField").Get<TextField>()!.Text = "for you";
        game.Click("UIMailEnclosure/btnClose");
        Assert.Equal("for you", game.Find("HaoYouCtrl/input").Get<TextField>()!.Text);
    }

    [Fact]
    public void TheLetterOfAParcelThatFoundNoLineIsStillThereWhenTheLettersOpenAgain()
    {
        using var game = Start();
        PackBread(game);
        game.Find("UIMailEnclosure/inputField").Get<TextField>()!.Text = "for you";
        // Agreeing and closing both windows happen before the line returns. No window is left to
        // hold the words when it is known that the parcel did not go out, so they must be kept
        // elsewhere.
        game.LoseTheLine(() =>
        {
            game.Click("mBtnYes");
            game.Click("UIMailEnclosure/btnClose");
            GameUIManager.Instance.CloseUI<UINewMailScreen>();
        });
        OpenFriend(game);
        Assert.Equal("for you", game.Find("HaoYouCtrl/input").Get<TextField>()!.Text);
    }

    /// <summary>
    /// Ben takes the place of the sample friends because Neighbour would open the parcel himself
    /// within a few hundred frames. With the list cleared first, Ben is the only row and so the one
    /// that PackBread clicks.
    /// </summary>
    [Fact]
    public void AParcelThatWentBackWasNotAccepted()
    {
        using var game = Start();
        game.World.Create(new() { rid = 77, name = "Ben", imageId = 100000, headId = 1 });
        game.World.Friends.PostOf(1).Friends.Clear();
        game.World.Friends.Befriend(1, 77, isTold: false);
        game.Frames(5);
        PackBread(game);
        game.Click("mBtnYes");
        // Worked out before the clock is replaced. If the new function called Now itself, it would
        // call itself without end. The step is 31 days in seconds, long enough for an untouched
        // parcel to be sent back.
        var later = game.World.Now() + 31 * 86400;
        game.World.Now = () => later;
        game.World.Pass(61);
        game.Click("rightGo/btnLook");
        game.Click("UILookMail/btnClose");
        // The sender's card must tell a returned parcel from an accepted one, although neither
        // holds anything for the reader any more.
        Assert.Equal(Text(TextId.ParcelWentBack), game.Find("rightGo/fuJIan/txtData").Get<Label>()!.Text);
    }

    /// <summary>
    /// Each click needs the window or choice made by the one before: the friend, the parcel window,
    /// the first place in the bag, putting the bread in, then sending. It ends with the question
    /// open and nothing sent, so the caller still has to click mBtnYes or mBtnNo. It does not use
    /// OpenFriend, which would wait for letters that a new friend does not have.
    /// </summary>
    private static void PackBread(Rig game)
    {
        game.Open<UINewMailScreen>();
        game.Click("reuseLayout/btn");
        game.Click("HaoYouCtrl/btnFuJian");
        game.Click("reuseBag/cellClone0/btn");
        game.Click("UIMailEnclosure/btnPut");
        game.Click("UIMailEnclosure/btn");
        game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
    }

    /// <summary>
    /// A friendship can end from either side, and the page has to go in both cases. Only when the
    /// other one ended it is the player told so in the log, as he knows of his own wish.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoHasPartedLeavesThePage(bool isOwnWish)
    {
        using var game = Start();
        OpenFriend(game);
        // Read now, because the page is gone by the time the log is checked.
        var name = Page.PartnerName;
        if (isOwnWish)
            ClientSendProtocolMsg.SendDelFriendByProtocal(Neighbour, 0);
        else
        {
            // Changing the list on the server tells the client nothing. The empty friend list sent
            // next is its only sign that Neighbour has left.
            game.World.Friends.PostOf(1).Friends.Remove(Neighbour);
            game.Player.Send(new Friend_FriendInfo.request { friendInfos = [] });
        }

        game.Frames(10);
        Assert.False(Hub.rightCtrl.GetActiveEx());
        Assert.Equal(!isOwnWish, game.Log.Exists(line => line.Contains(Text(TextId.NoFriendsAnyMore, LanguageUtil.InOwnScript(name)))));
    }

    /// <summary>
    /// One name is shown by several windows and also held by the role that walks on the map. Ben is
    /// therefore made the only friend, brought to the player's map and shown in three windows
    /// before he changes his name.
    /// </summary>
    [Fact]
    public void WhoIsRenamedIsCalledSoInWindowsThatAreOpen()
    {
        const long ben = 77;
        using var game = Start();
        game.World.Friends.PostOf(1).Friends.Clear();
        var friend = game.World.Create(new() { rid = ben, name = "Ben", imageId = 100000, headId = 1, denar = 99999 });
        friend.Online = true;
        game.World.Friends.Befriend(1, ben, isTold: false);
        game.World.Walking.Travel(friend, game.Player.Role.map, 20, 20);
        // The map learns of Ben only after some frames. The same object is read again after the
        // renaming, so it has to be updated in place and not just replaced.
        var seen = game.Until(() => Singleton<Role>.Instance.otherRoles.GetValueOrDefault(ben));
        game.Open<UINewMailScreen>();
        game.Click("reuseLayout/btn");
        game.Open<UIFriendInfoScreen>(new UIFriendInfoScreenParameter(new() { uid = ben, name = "Ben", headId = 1 }));
        game.Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(new() { rid = ben, name = "Ben" }, default, true));
        game.Frames(10);
        Assert.Equal(6, Named("Ben"));

        game.World.Receive(friend, new Role_NewChangeRoleName.request { newName = "Evelyn" }, null);
        game.Frames(20);
        // All 6 labels must change and none may keep the old name. Counting both names also
        // catches a label that went blank or a row that disappeared.
        Assert.Equal((0, 6, "Evelyn"), (Named("Ben"), Named("Evelyn"), seen.roleAttr.name));

        // A second way to a new name: this request belongs to the letters and carries name and
        // head together. Here only the heading of the conversation is checked.
        game.World.Receive(friend, new NewEmail_ChangeNewFriendRoleInfo.request { headId = 2, name = "Kim" }, null);
        game.Frames(20);
        Assert.Equal("Kim", Hub.rightCtrl.txtName.Text);

        // Counts labels whose whole text is the name, so a sentence that contains it does not
        // count. A window that has closed meanwhile makes this throw, which fails the test too.
        int Named(string name) => new ScreenBase?[]
        {
            GameUIManager.Instance.GetUI<UINewMailScreen>(), GameUIManager.Instance.GetUI<UIFriendInfoScreen>(),
            GameUIManager.Instance.GetUI<UIRoleInfoScreen>(),
        }.Sum(window => window!.ctrl.Node.AllDown<Label>(hidden: false).Count(label => label.Text == name));
    }

    /// <summary>Neither is a friend of the role itself.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoOnlyWritesIsKnownAsWell(bool isFriend)
    {
        // Both friend lists are emptied, and Ben stands only in the player's post, either as
        // friend or as stranger. News of his name can then reach the player only by way of the
        // letters.
        const long ben = 77;
        using var game = Start();
        var writer = game.World.Create(new() { rid = ben, uid = ben, name = "Ben", imageId = 100000, headId = 1, denar = 99999 });
        (game.Player.Friends, writer.Friends) = ([], []);
        var post = game.World.Friends.PostOf(1);
        (isFriend ? post.Friends : post.Strangers).Add(ben);
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(isFriend ? 1 : 2, ben));
        game.Frames(10);
        Assert.Equal("Ben", Hub.rightCtrl.txtName.Text);
        game.World.Receive(writer, new Role_NewChangeRoleName.request { newName = "Evelyn" }, null);
        game.Frames(20);
        Assert.Equal("Evelyn", Hub.rightCtrl.txtName.Text);

        game.Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(writer.Card(), default, false));
        game.Frames(5);
        game.Click("UIRoleInfo/btnBlacklist");
        game.Frames(5);
        // Blocking a friend asks first, while a stranger is blocked without a question.
        Assert.Equal(isFriend, GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>() != null);
    }

    /// <summary>
    /// The check between the two clicks matters: after btnDel the stranger must still be in the
    /// server's list, and only the yes removes him. The page closes with him, since its letters are
    /// gone.
    /// </summary>
    [Fact]
    public void LettersOfAStrangerAreDeletedOnceThePlayerHasAgreed()
    {
        using var game = Start();
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(2, Merchant));
        game.Until(() => Bubbles().Count > 0 ? Hub : null);
        game.Click("reuseStranger/btnDel");
        Assert.Contains(Merchant, game.World.Friends.PostOf(1).Strangers);
        game.Click("mBtnYes");
        game.Frames(10);
        Assert.DoesNotContain(Merchant, game.World.Friends.PostOf(1).Strangers);
        Assert.False(Hub.rightCtrl.GetActiveEx());
    }

    /// <summary>
    /// The request is sent without the button, as if another window had blocked him. The open page
    /// must close because of the answer and not because of a click of its own.
    /// </summary>
    [Fact]
    public void AStrangerWhoIsBlockedLeavesThePage()
    {
        using var game = Start();
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(2, Merchant));
        game.Until(() => Bubbles().Count > 0 ? Hub : null);
        ClientSendProtocolMsg.SendNewBlackListManage(Merchant, 1, 0);
        game.Frames(10);
        Assert.False(Hub.rightCtrl.GetActiveEx());
    }

    /// <summary>
    /// Position 0 is the lower end of the list. Twelve letters make it grow step by step, and the
    /// place is checked after each, because a view that lags behind once could have caught up by
    /// the end.
    /// </summary>
    [Fact]
    public void TheNewestLetterStaysInView()
    {
        using var game = Start();
        OpenFriend(game);
        var view = Hub.rightCtrl.HaoYouCtrl.reuseLayout.scrollRect!;
        for (var i = 0; i < 12; i++)
        {
            game.World.Letters.Write(Neighbour, 1, $"{i}");
            game.Frames(20);
            Assert.Equal(0, view.Position.Y, 0.01f);
        }
    }

    /// <summary>
    /// The page of the strangers is open when the merchant becomes a friend. The window has to
    /// change to the friends' side by itself, still with him as partner and with his letters.
    /// </summary>
    [Fact]
    public void AStrangerWhoHasBecomeAFriendIsReadAmongTheFriends()
    {
        using var game = Start();
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(2, Merchant));
        game.Until(() => Bubbles().Count > 0 ? Hub : null);
        game.World.Townsfolk.Greet(Merchant, game.Player);
        game.Frames(20);
        Assert.Equal(Merchant, Page.targetRid);
        Assert.Equal(2, Bubbles().Count);
    }

    /// <summary>
    /// The parcel is sent straight to the server, with the place in the bag as key. After 60 frames
    /// it is still full, and 360 frames later Neighbour has emptied it. Both the window that is
    /// already open and the card in the conversation have to show that.
    /// </summary>
    [Fact]
    public void WhoeverHasSentAParcelSeesThatItWasEmptied()
    {
        using var game = Start();
        OpenFriend(game);
        var bread = game.Player.Items.Values.First(i => i.itemId == Bread).itemIndex;
        ClientSendProtocolMsg.SendNewEmailMsg(Neighbour, "", new() { [bread] = new() { index = bread, num = 1 } }, [], [], 0);
        game.Frames(5);
        game.Click("reuseLayout/btn");
        game.Frames(60);
        // Single also proves that parcels received from the friend are not counted, as Looks
        // searches the player's own side only.
        game.Window.Click(Looks().Single());
        var window = (UILookMailCtrl)game.Until(GameUIManager.Instance.GetUI<UILookMailScreen>).ctrl!;
        game.Frames(10);
        Assert.False(window.noInfo.Active);
        game.Frames(60 * 6);
        Assert.True(window.noInfo.Active);
        Assert.Empty(Looks());
    }

    /// <summary>
    /// Here the friend acts by a direct call instead of in his own time, so the change is exactly
    /// dated and 20 frames must be enough. Both posts name the other, as for true friends, and the
    /// item is found by its uniqueIndex 1.
    /// </summary>
    [Fact]
    public void AParcelThatAFriendEmptiesIsShownEmptyAtOnce()
    {
        using var game = Start();
        const long ben = 77;
        var friend = game.World.Create(new() { rid = ben, uid = ben, name = "Ben", imageId = 100000 });
        game.World.Friends.PostOf(1).Friends.Add(ben);
        game.World.Friends.PostOf(ben).Friends.Add(1);
        var parcel = game.World.Letters.Write(1, ben, "給你的", items: new() { [1] = new() { itemId = Bread, overlay = 1, uniqueIndex = 1 } });
        game.Open<UINewMailScreen>(new UINewMailScreenParameter(1, ben));
        Assert.NotNull(game.Until(() => Looks().SingleOrDefault()));
        // ToList walks through the whole result. Should it be produced only on demand, nothing
        // would be taken without this.
        _ = game.World.Letters.Take(friend,
            new() { fRid = 1, msgUniqueIndex = parcel.Text.msgUniqueIndex, itemUniqueIndex = 1 }).ToList();
        game.Frames(20);
        Assert.Empty(Looks());
    }

    /// <summary>
    /// Twelve letters and a parcel make the list longer than its view, so that it can rest in the
    /// middle. Marking the parcel as opened redraws a card, which must neither move the list nor
    /// cover it.
    /// </summary>
    [Fact]
    public void LettersStayInViewWhileAFriendOpensAParcel()
    {
        using var game = Start();
        for (var i = 0; i < 12; i++)
            game.World.Letters.Write(Neighbour, 1, $"{i}");
        var parcel = game.World.Letters.Write(1, Neighbour, "給你的",
            items: new() { [1] = new() { itemId = Bread, overlay = 1, uniqueIndex = 1 } });
        OpenFriend(game);
        game.Frames(60);
        var (page, view) = (Hub.rightCtrl.HaoYouCtrl, Hub.rightCtrl.HaoYouCtrl.reuseLayout.scrollRect!);
        view.Position = view.Position with { Y = 0.5f };
        game.Frames(5);
        // Read after a few frames, when the list has settled, and not taken as the 0.5 that was
        // set.
        var place = view.Position.Y;

        game.World.Letters.Mark(Neighbour, 1, parcel.Text.msgUniqueIndex, asStranger: false);
        // Checked after each single frame, because a cover that shows for one frame would be
        // missed by a look at the end.
        for (var i = 0; i < 30; i++)
        {
            game.Frames(1);
            Assert.False(page.imgZhezhao.Active);
        }

        Assert.Equal(place, view.Position.Y, 0.01f);
    }

    /// <summary>
    /// Forty repeats of 5 characters give 200, enough to break into many lines. The height needed
    /// must be at least 100, which proves that the text does wrap, and at most that of its box, or
    /// it would run over the date.
    /// </summary>
    [Fact]
    public void TheWordsOfAParcelLeaveItsDateInView()
    {
        using var game = Start();
        game.World.Letters.Write(Neighbour, 1, string.Concat(Enumerable.Repeat("路上小心，", 40)),
            items: new() { [1] = new() { itemId = Bread, overlay = 1, uniqueIndex = 1 } });
        OpenFriend(game);
        var card = game.Until(() => Hub.rightCtrl.Node.AllDown<UINewMailHaoYouItemCtrl>(hidden: false)
            .Select(cell => cell.leftCtrl).FirstOrDefault(side => side.txtEvent!.Text.StartsWith("路上小心")));
        var words = card.txtEvent!;
        Assert.InRange(words.Preferred.Y, 100, words.Node.Box!.Rect.Height);
    }

    /// <summary>
    /// Both requests leave before any answer, as with a quick double click. The letter holds 3
    /// bread, so 10 and 3 make 13; a second giving would show as 16. The red point must go out as
    /// well, since nothing is left to take.
    /// </summary>
    [Fact]
    public void ThingsOfALetterAreTakenOnce()
    {
        using var game = Start();
        OpenFriend(game);
        var letter = game.World.Letters.All.Values.SelectMany(l => l).Single(l => l.Text.hasThing);
        for (var i = 0; i < 2; i++)
            ClientSendProtocolMsg.SendGetNewFrendThings(Neighbour, letter.Text.msgUniqueIndex, 1, 0, false, 0);
        game.Frames(5);
        Assert.Equal((13, true), (game.Player.Items.Values.Where(i => i.itemId == Bread).Sum(i => i.overlay), letter.Text.thingIsEmpty));
        Assert.False(((UINewMailHaoYouCtrl)Page.ctrl!).redPoint.Active);
    }

    /// <summary>
    /// Only the first row goes through: 10 - 4 = 6 bread, and 5000 - 500 = 4500 stone for the fee.
    /// The others ask for more than there is, for a locked item, or for a reader who is no friend.
    /// They must cost nothing at all, neither bread nor fee.
    /// </summary>
    [Theory]
    [InlineData(Neighbour, 4, false, 6, 4500)]
    [InlineData(Neighbour, 11, false, 10, 5000)]
    [InlineData(Neighbour, 4, true, 10, 5000)]
    [InlineData(Merchant, 4, false, 10, 5000)]
    public void AParcelTakesWhatTheRoleMayGive(long to, long number, bool isLocked, long left, long money)
    {
        using var game = Start();
        var bread = game.Player.Items.Values.First(i => i.itemId == Bread);
        bread.itemLock = isLocked;
        // Goes around the parcel window, so it is the server that has to refuse and not a button.
        ClientSendProtocolMsg.SendNewEmailMsg(to, "", new() { [bread.itemIndex] = new() { index = bread.itemIndex, num = number } },
            [], [], 0);
        game.Frames(5);
        Assert.Equal((left, money), (game.Player.Items.Values.Where(i => i.itemId == Bread).Sum(i => i.overlay), game.Player.Role.stone));
    }

    /// <summary>
    /// Bag and pets are two lists that share one choice. Choosing the pet has to unmark the bread
    /// that was chosen before.
    /// </summary>
    [Fact]
    public void OnlyWhatIsChosenForAParcelIsMarked()
    {
        using var game = Start();
        for (var i = 0; i < 2; i++)
            game.World.Pets.Give(game.Player, Common.m_Configs.GetMonsterByID(1001)!, 1);
        var window = (UIMailEnclosureCtrl)game.Open<UIMailEnclosureScreen>(new UIMailEnclosureScreenParameter { rid = Neighbour }).ctrl;
        game.Click("reuseBag/btn");
        // Takes a cell that has been built and whose pet is at rest. First throws when there is
        // none, so a missing cell does not pass unnoticed.
        game.Window.Click(window.reusePet.subScreenList.OfType<UIMailEnclosurePetScreen>()
            .Where(cell => cell.ctrl != null && cell.Row.Pet?.status == (long)PetStatus.REST)
            .Select(cell => ((UIMailEnclosurePetCtrl)cell.ctrl!).btn.Node).First());
        game.Frames(3);
        Assert.DoesNotContain(window.reuseBag.Node.AllDown<UIMailEnclosureBagItemCtrl>(hidden: false),
            place => place.imgSelect.GetActiveEx());

        // A change in the bag redraws the window while a pet is chosen. The part that shows the
        // pet must stay open.
        game.World.Bag.Give(game.Player, Bread, 1);
        game.Frames(5);
        Assert.True(window.pet.Active);
    }

    [Fact]
    public void OnlyWhatIsTickedIsTakenAndGone()
    {
        using var game = Start();
        // A second item in a letter that holds one already. The key and uniqueIndex are both 2, so
        // it does not replace the first.
        game.World.Letters.To(game.World.Friends.UidOf(game.Player)).First(letter => letter.HasThings)
            .Items[2] = new() { itemId = Honey, overlay = 1, uniqueIndex = 2 };
        game.Open<UIGetMailFujianScreen>(new UIGetMailFujianScreenParameter
        {
            roleAttr = new() { rid = Neighbour, headId = 1, name = "Ann" },
        });
        game.Until(() =>
            GameUIManager.Instance.GetUI<UIGetMailFujianScreen>()!.ctrl.Node.AllDown<UIGetMailFujianItemCtrl>(hidden: false)
                .FirstOrDefault());
        var take = ((UIGetMailFujianCtrl)GameUIManager.Instance.GetUI<UIGetMailFujianScreen>()!.ctrl).btn.Node;
        // Nothing is ticked yet, so this click must not reach the server. The list of requests
        // proves it, where an unchanged bag could also mean a refusal.
        game.Window.Click(take);
        game.Frames(5);
        Assert.Empty(game.Player.Requests.OfType<NewEmail_GetNewFrendThings.request>());
        // One click on the item does two things: it ticks it and opens its details. The details
        // must not lie beneath the window they were opened from, so their priority has to be at
        // least as high.
        game.Click("reuseItem/btnBg");
        Assert.True(game.Until(GameUIManager.Instance.GetUI<UIItemDetailsScreen>).ctrl.priority
            >= GameUIManager.Instance.GetUI<UIGetMailFujianScreen>()!.ctrl.priority);
        GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
        game.Window.Click(take);
        game.Frames(10);
        Assert.Single(game.Player.Requests.OfType<NewEmail_GetNewFrendThings.request>());

        // What is left is the only thing, and nobody has to choose it.
        game.Window.Click(take);
        game.Frames(10);
        var shown = (UIGetMailFujianCtrl)GameUIManager.Instance.GetUI<UIGetMailFujianScreen>()!.ctrl;
        Assert.True(shown.noInfo.Active);
        Assert.DoesNotContain(shown.Node.AllDown<UIGetMailFujianItemCtrl>(hidden: false), c => c.Node.ActiveInTree);
    }

    /// <summary>
    /// The clicked letter must differ from the newest, or a window that simply starts with the
    /// latest one would pass as well. So a second letter with bread is written after the first was
    /// noted.
    /// </summary>
    [Fact]
    public void TheInboxBeginsWithTheLetterThatWasClicked()
    {
        using var game = Start();
        var me = game.World.Friends.UidOf(game.Player);
        var first = game.World.Letters.To(me).First(letter => letter.HasThings).Text.msgUniqueIndex;
        game.World.Letters.Write(Neighbour, me, "", items: new() { [1] = new() { itemId = Bread, overlay = 1 } });
        game.Open<UIGetMailFujianScreen>(new UIGetMailFujianScreenParameter
        {
            roleAttr = new() { rid = Neighbour },
            msgUniqueIndex = first,
        });
        // LastOrDefault gives null until the window has asked, which keeps Until waiting.
        var asked = game.Until(() => game.Player.Requests.OfType<NewEmail_GetNewFrendThingsInfo.request>().LastOrDefault());
        Assert.Equal(first, asked.msgUniqueIndex);
    }

    /// <summary>
    /// The mail is written while nobody listens. Clearing the packets throws away any message that
    /// still waits for the player, so the client can only find the new mail by asking again once it
    /// is back.
    /// </summary>
    [Fact]
    public void WhatTheGameWritesWhileTheLineIsLostIsInTheMailboxAfterwards()
    {
        using var game = Start();
        var mailbox = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        var before = game.Until(() => mailbox.reuseLayout.cellCount > 0 ? mailbox : null).reuseLayout.cellCount;
        game.LoseTheLine(() =>
        {
            game.World.News.Mail(game.Player, TextId.WhileYouWereAway, TextId.ChooseRoleFirst);
            game.Player.Packets.Clear();
        });
        Assert.Equal(before + 1, mailbox.reuseLayout.cellCount);
    }

    /// <summary>
    /// The request of the click is lost with the line. The choice of the tab has to be remembered
    /// and asked for again, or the list would stay empty.
    /// </summary>
    [Fact]
    public void NewsThatAreChosenWithoutALineComeWithTheNextOne()
    {
        using var game = Start();
        game.Open<UINewMailScreen>();
        game.LoseTheLine(() => game.Click("mailItemXTCtrl/btn"));
        Assert.NotEqual(0, Hub.rightCtrl.MailXiTongCtrl.reuseLayout.cellCount);
    }

    [Fact]
    public void NoNewsAreShownWhileOthersAreFetched()
    {
        using var game = Start();
        game.Open<UINewMailScreen>();
        // Answers are held back so that the moment between request and answer can be seen. The
        // list has to be hidden then, and may show itself only once it has something in it.
        game.AnswersAfter = 1;
        game.Click("mailItemXTCtrl/btn");
        var list = Hub.rightCtrl.MailXiTongCtrl.reuseLayout;
        Assert.False(list.GetActiveEx());
        game.Until(() => list.GetActiveEx() ? list : null);
        Assert.NotEqual(0, list.cellCount);
    }

    /// <summary>
    /// Follows one open window through three changes: a new letter adds a second entry, the passing
    /// of 31 days empties it, and the end of the friendship closes it.
    /// </summary>
    [Fact]
    public void TheInboxFollowsWhatComesAndRunsOutUntilTheFriendsPart()
    {
        using var game = Start();
        var me = game.World.Friends.UidOf(game.Player);
        OpenFriend(game);
        game.Click("btnAllFuJian");
        var inbox = (UIGetMailFujianCtrl)game.Until(GameUIManager.Instance.GetUI<UIGetMailFujianScreen>).ctrl;
        game.Until(() => inbox.reuseTime.cellCount == 1 ? inbox : null);
        game.Click("UIGetMailFujian/reuseItem/btnBg");
        GameUIManager.Instance.CloseUI<UIItemDetailsScreen>();
        game.World.Letters.Write(Neighbour, me, "", items: new() { [1] = new() { itemId = Honey, overlay = 1 } });
        game.Frames(10);
        Assert.Equal(2, inbox.reuseTime.cellCount);
        // The tick set before must survive the redrawing. Single shows too that the honey of the
        // new letter is not mixed in with the letter that is chosen.
        Assert.True(inbox.reuseItem.Node.AllDown<UIGetMailFujianItemCtrl>(hidden: false).Single().imgGou.GetActiveEx());

        var later = game.World.Now() + 31 * 86400;
        game.World.Now = () => later;
        game.World.Pass(61);
        game.Frames(10);
        Assert.True(inbox.noInfo.Active);
        // With nothing left to take, the button must refuse clicks, and the red point on the page
        // behind must go out too.
        Assert.False(inbox.btn.Interactable);
        Assert.False(Hub.rightCtrl.HaoYouCtrl.redPoint.Active);

        ClientSendProtocolMsg.SendDelFriendByProtocal(Neighbour, 0);
        game.Frames(10);
        Assert.Null(GameUIManager.Instance.GetUI<UIGetMailFujianScreen>());
    }

    /// <summary>
    /// Taking the first mail adds 10 bread to 10 and 1000 stone to 5000. Deleting all then removes
    /// that mail but keeps the one whose pet has not been taken. Taking all at the end gives the
    /// pet, and bread still at 20 shows that the first gifts were not given twice.
    /// </summary>
    [Fact]
    public void AMailGivesItsThingsToItsRole()
    {
        using var game = Start();
        Assert.True(game.Find("mailPoint").ActiveInTree);
        game.Open<UIMailScreen>();
        game.Click("reuseLayout/btn");
        Assert.True(game.Player.Mails[0].emailReadFlag);
        Assert.Equal(["10", "5", "1000"], Gifts().Select(gift => gift.itemCtrl.txtNum!.Text));
        game.Click("btnGet");
        game.Frames(10);
        Assert.Equal((20, 6000), (game.Player.Items.Values.Where(i => i.itemId == Bread).Sum(i => i.overlay), game.Player.Role.stone));
        Assert.All(game.Player.Mails[0].emailAttach!, gift => Assert.True(gift.attachFlag));
        game.Click("deleteAll");
        game.Click("mBtnYes");
        Assert.Single(game.Player.Mails);
        game.Click("reuseLayout/btn");
        Assert.True(Assert.Single(Gifts()).petCtrl.GetActiveEx());
        game.Click("receiveAll");
        game.Frames(10);
        Assert.Equal((20, 1), (game.Player.Items.Values.Where(i => i.itemId == Bread).Sum(i => i.overlay), game.Player.Pets.Count));

        // Searches from the root of the interface, so it needs no reference to the window, and
        // keeps only the gifts that are active in the tree.
        static List<MailGiftCtrl> Gifts() =>
            [.. GameUIManager.Instance.uiRoot.AllDown<MailGiftCtrl>(hidden: false).Where(gift => gift.Node.ActiveInTree)];
    }

    /// <summary>
    /// A mail without gifts is settled by reading alone: the line of tips changes at once and no
    /// tray for gifts is shown.
    /// </summary>
    [Fact]
    public void SaysWhenTheLastLetterWasRead()
    {
        using var game = Start();
        game.Player.Mails.Clear();
        game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy);
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Frames(10);
        Assert.Equal(Text(TextId.SomeLettersUnread), window.tips.Text);
        game.Click("reuseLayout/btn");
        Assert.Equal((Text(TextId.AllLettersRead), false), (window.tips.Text, window.openMailCtrl.tray.Active));
    }

    /// <summary>
    /// Reading and taking are two separate steps. After reading, the tips join two sentences and
    /// the marks stay on the row and on the main screen; only taking the bread clears them.
    /// </summary>
    [Fact]
    public void ALetterIsMarkedUntilItsThingsAreTaken()
    {
        using var game = Start();
        game.Player.Mails.Clear();
        game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy, new EmailAttach { itemId = Bread, itemNum = 1 });
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Click("reuseLayout/btn");
        game.Frames(10);
        Assert.Equal((Text(TextId.AllLettersRead) + Text(TextId.SomeLettersHoldGifts), true), Told());
        Assert.True(game.Find("mailPoint").Active);
        game.Click("btnGet");
        game.Frames(10);
        Assert.Equal((Text(TextId.AllLettersRead), false), Told());
        // The search covers visible images only, so null means that the point is no longer shown.
        Assert.Null(GameUIManager.Instance.uiRoot.Find("UIChatPanel")!.AllDown<Image>(hidden: false).Find(dot => dot.Node.Name == "mailPoint"));

        (string, bool) Told() => (window.tips.Text,
            game.Find("UIMail").AllDown<UIMailItemCtrl>(hidden: false).First(cell => cell.Node.ActiveInTree).goods.ActiveInTree);
    }

    /// <summary>
    /// Eight mails fill one page of 7 and begin a second. The 7 newest are set to read, so the only
    /// unread one lies on the page that is not shown first. A client that judged by the first page
    /// alone would call all of them read.
    /// </summary>
    [Fact]
    public void ALetterIsUnreadOnWhicheverPageItLies()
    {
        const int perPage = 7;
        using var game = Start();
        game.Player.Mails.Clear();
        for (var i = 0; i < perPage + 1; i++)
            game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy);
        game.Player.Mails.Take(perPage).ToList().ForEach(newer => newer.emailReadFlag = true);
        // The flags were changed on the server behind the client's back, so it has to ask again
        // before it can know them.
        ClientSendProtocolMsg.SendNewEmailInfo(1, 1);
        game.Frames(10);
        Assert.True(game.Find("mailPoint").ActiveInTree);
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Frames(10);
        Assert.Equal(Text(TextId.SomeLettersUnread), window.tips.Text);
    }

    /// <summary>Asked for all at once, the server would soon hear no more. The main screen looks for unread ones meanwhile.</summary>
    [Fact]
    public void HundredsOfLettersHaveRoomInTheMailbox()
    {
        const int perPage = 7, pages = 40;
        using var game = Start();
        game.Player.Mails.Clear();
        for (var i = 0; i < pages * perPage; i++)
            game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy);
        game.Player.Mails.ForEach(mail => mail.emailReadFlag = true);
        // With each mail read, the search of the main screen finds nothing to stop at and runs
        // through all 40 pages. It gets time to end here, so that the requests counted afterwards
        // belong to the mailbox.
        game.Frames(10 * pages);
        game.Player.Requests.Clear();
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Frames(10 * pages);
        // At least one request for each page shows that all were fetched, and at most two that the
        // window does not ask over and over: 40 to 80 here.
        Assert.InRange(game.Player.Requests.OfType<Email_NewEmailInfo.request>().Count(), pages, 2 * pages);
        // Going left from the first page leads round to the last.
        game.Click("left");
        Assert.Equal($"{pages}/{pages}", window.page.Text);
    }

    /// <summary>
    /// Fifteen mails make 3 pages. Page 2 starts 7 behind the newest; when that first row is
    /// deleted, 14 remain on 2 pages and the next mail moves up, now 8 behind. The page must also
    /// be full again, filled up from the former third page.
    /// </summary>
    [Fact]
    public void WhatIsDeletedLeavesItsPage()
    {
        const int perPage = 7;
        using var game = Start();
        game.Player.Mails.Clear();
        for (var i = 0; i < 2 * perPage + 1; i++)
            game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy);
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Frames(10);
        game.Click("right");
        Assert.Equal(("2/3", perPage), (window.page.Text, NewerThanFirst()));
        game.Window.Click(((UIMailItemCtrl)FirstOf(window).ctrl!).btn.Node);
        game.Frames(3);
        game.Click("btnDel");
        game.Click("mBtnYes");
        game.Frames(10);
        Assert.Equal(("2/2", perPage + 1, perPage), (window.page.Text, NewerThanFirst(), window.reuseLayout.cellCount));

        // Measures by index and not by place in the list. The last index stays as it is when an
        // older mail is deleted, so the distance grows from 7 to 8.
        long NewerThanFirst() => game.Player.LastMail - FirstOf(window).Row.emailIndex;
    }

    /// <summary>
    /// The opened mail is on page 1 when the page is turned. Deleting must still mean that mail and
    /// not the row that has taken its place on page 2, and the question must still warn of its
    /// gifts.
    /// </summary>
    [Fact]
    public void ALetterStaysWhatItIsWhenItsPageIsTurned()
    {
        const int perPage = 7;
        using var game = Start();
        game.Player.Mails.Clear();
        for (var i = 0; i < 2 * perPage; i++)
            game.World.News.Mail(game.Player, TextId.KeptForYou, TextId.KeptForYouWhy, new EmailAttach { itemId = Bread, itemNum = 1 });
        var window = (UIMailCtrl)game.Open<UIMailScreen>().ctrl;
        game.Frames(10);
        game.Click("reuseLayout/btn");
        game.Click("right");
        game.Click("btnDel");
        Assert.Equal(Text(TextId.AskToDeleteLetters) + Text(TextId.GiftsGoWithLetter), game.Find("mTxtContent").Get<Label>()!.Text);
        game.Click("mBtnYes");
        game.Frames(10);
        // From the last page this leads round to the first. Its top row must be the newest mail
        // that the server still has.
        game.Click("right");
        game.Frames(3);
        Assert.Equal(game.Player.Mails[0].emailIndex, FirstOf(window).Row.emailIndex);
    }

    /// <summary>
    /// The top row by its position on the screen, as the order in the tree need not be the same. It
    /// throws when no row is visible.
    /// </summary>
    private static UIMailItemScreen FirstOf(UIMailCtrl window) =>
        (UIMailItemScreen)window.reuseLayout.Node.AllDown<UIMailItemCtrl>(hidden: false).Where(row => row.Node.ActiveInTree)
            .MaxBy(row => row.Node.Position.Y)!.screenBase!;

    /// <summary>
    /// OpenFriend leaves the news unread, so the point stays lit although a conversation is open.
    /// Choosing the news puts it out.
    /// </summary>
    [Fact]
    public void UnreadNewsMarkTheirTabAsLettersDo()
    {
        using var game = Start();
        game.World.News.Report(game.Player, TextId.NowFriends, "Ann");
        OpenFriend(game);
        Assert.True(Hub.HaoYouPoint.Active);
        game.Click("mailItemXTCtrl/btn");
        Assert.False(Hub.HaoYouPoint.Active);
    }

    /// <summary>Only what is in view counts as read.</summary>
    [Fact]
    public void LettersOfOthersCountBesideTheirNames()
    {
        const long other = Neighbour + 1;
        using var game = Start();
        game.World.Friends.Befriend(1, other);
        game.Open<UINewMailScreen>();
        game.Frames(10);
        var rows = Hub.reuseLayout.Node.AllDown<UINewMailItemCtrl>(hidden: false).Where(row => row.Node.ActiveInTree)
            .ToDictionary(row => ((UINewMailItemScreen)row.screenBase!).Row.uid);
        // Only the conversation with Neighbour is in view from here on. His next letter is
        // therefore read on arrival, while that of the other has to be counted beside his name.
        game.Window.Click(rows[Neighbour].btn.Node);
        game.Frames(10);
        // Select writes nothing until it is walked through, so ToList is what sends both letters
        // before the frames run.
        var letters = new[] { other, Neighbour }.Select(writer => game.World.Letters.Write(writer, 1, "早")).ToList();
        game.Frames(10);
        Assert.Equal([false, true], letters.Select(letter => letter.Text.readFlg));
        Assert.Equal((true, "1", false), (rows[other].imgPoint.Active, rows[other].txtPoint.Text, rows[Neighbour].imgPoint.Active));

        // With the news in front, Neighbour's conversation is still the last one chosen but out of
        // sight. A letter that comes now has to stay unread and light his point.
        game.Click("mailItemXTCtrl/btn");
        var unseen = game.World.Letters.Write(Neighbour, 1, "在嗎？");
        game.Frames(10);
        Assert.Equal((false, true), (unseen.Text.readFlg, rows[Neighbour].imgPoint.Active));
    }

    /// <summary>It opens at its end, and the letters between there and the first new one are never on the screen.</summary>
    [Fact]
    public void WhoeverOpensALongConversationHasReadIt()
    {
        using var game = Start();
        var letters = Enumerable.Range(0, 40).Select(_ => game.World.Letters.Write(Neighbour, 1, "早")).ToList();
        OpenFriend(game);
        game.Frames(10);
        Assert.All(letters, letter => Assert.True(letter.Text.readFlg));
    }

    /// <summary>
    /// Both letters are submitted with no frame between them, so the second is on its way before
    /// the first is answered. The input is emptied by hand, since it keeps its words until then.
    /// Neither answer may swallow the other letter, change the order or bring words back.
    /// </summary>
    [Fact]
    public void TwoLettersOnTheirWayBothArrive()
    {
        using var game = Start();
        OpenFriend(game);
        var line = game.Find("HaoYouCtrl/input").Get<TextField>()!;
        foreach (var text in new[] { "早安！", "晚安！" })
        {
            line.Text = "";
            line.Write(text);
            line.Submitted.Raise(text);
        }

        game.Frames(10);
        Assert.Equal(["早安！", "晚安！"], Bubbles()[^2..]);
        Assert.Equal("", line.Text);
    }

    [Fact]
    public void ARequestMakesFriendsWhenItIsGranted()
    {
        using var game = Start();
        var other = game.World.Create(new() { rid = 77, name = "Ben" });
        other.Online = true;
        game.World.Receive(other, new NewEmail_SendNewFrendRequest.request { targetRid = 1 }, null);
        game.Open<UIMessageScreen>(new UIMessageScreenParameter([]));
        // The requests for friendship lie behind this toggle, so the list with the button to agree
        // shows only after the click.
        game.Window.Click(((UIMessageCtrl)GameUIManager.Instance.GetUI<UIMessageScreen>()!.ctrl).toggles[2].Node);
        game.Frames(5);
        var head = GameUIManager.Instance.uiRoot.AllDown<UIMessageHeadCtrl>(hidden: false).Single();
        Assert.True(head.point.Active);
        game.Click("familyLayout/btnAgree");
        game.Frames(5);
        Assert.False(head.point.Active);
        // Both sides are checked: the list of the server and the one the client keeps for itself.
        Assert.Contains(77, game.World.Friends.Posts[1].Friends);
        Assert.Contains(77, Singleton<Friend>.Instance.m_FirendList.Keys);
    }

    /// <summary>Whoever asks for the same himself has answered.</summary>
    [Fact]
    public void TheBellRestsWhenNothingWaitsAnyMore()
    {
        using var game = Start();
        game.Find("UIChatPanel");
        // It hides the chat for a while.
        game.Open<UIModifierScreen>();
        GameUIManager.Instance.CloseUI<UIModifierScreen>();
        game.Frames(5);
        var bell = RedPointManager.Instance.GetRedPoint("Message")!;
        var other = game.World.Create(new() { rid = 77, name = "Ben" });
        other.Online = true;
        // Two things ring the bell: Ben's request, which comes as a message of his own, and the
        // notice about a traveller. Both must be cleared, so one alone would not prove enough.
        game.World.Receive(other, new NewEmail_SendNewFrendRequest.request { targetRid = 1 }, null);
        var traveller = game.World.People.Travellers[0].Role;
        game.World.News.Notify(game.Player, Server.Notice.Friend, traveller);
        game.Frames(10);
        Assert.True(bell.pointNum > 0);
        // The player asks both for friendship himself and leaves the bell unopened. The long wait
        // gives the traveller time and lets the bell count again.
        ClientSendProtocolMsg.SendApplyFriend(77, 1);
        ClientSendProtocolMsg.SendApplyFriend(traveller.rid, 1);
        game.Frames(60 * 11);
        Assert.Contains(77, game.World.Friends.Posts[1].Friends);
        Assert.Equal(0, bell.pointNum);
    }

    [Fact]
    public void AnInvitationNamesItsFamily()
    {
        using var game = Start();
        var recruiter = game.World.Families.Recruiter();
        game.World.News.Notify(game.Player, Server.Notice.Family, recruiter, Server.News.InvitesToFamily);
        game.Frames(5);
        game.Click("btnMessage");
        // The name goes through the same change of script as the text on the screen, or the two
        // could differ in their characters.
        Assert.Contains(LanguageUtil.InOwnScript(recruiter.guildName!), game.Find("UIMessage/familyLayout/info").Get<Label>()!.Text);
    }

    /// <summary>The clock of the first turn runs already.</summary>
    [Fact]
    public void WhoAgreesToADuelSeesItAtOnce()
    {
        using var game = Start();
        game.World.News.Notify(game.Player, Server.Notice.Duel, game.World.People.Travellers[0].Role);
        game.Frames(5);
        game.Click("btnMessage");
        game.Click("UIMessage/btnAgree");
        // The cast gives null in any other state, so this waits until the fight has begun. The
        // message window must be gone by then without a click to close it.
        game.Until(() => StateMachine.Instance.CurrentState as Battle);
        Assert.False(GameUIManager.Instance.IsHasUI<UIMessageScreen>());
    }

    /// <summary>A conversation shows the newest; the log finds the others in a file of the server.</summary>
    [Fact]
    public void OlderLettersAreInTheRecords()
    {
        // The 2 letters of the sample and 70 new ones make 72. The conversation keeps the newest
        // 60, so the record holds 12: the first two and n0 to n9, which is why the last is n9.
        using var game = Start();
        game.World.Address = "http://server/";
        for (var i = 0; i < 70; i++)
            ClientSendProtocolMsg.SendNewEmailMsg(Neighbour, $"n{i}", [], [], [], 0);
        List<string> addresses = [];
        // Registered before the request is sent, so that the answer cannot be missed.
        using var heard = new Heard(EventManager.CreateSprotoEvent<NewEmail_GetNewFriendChatRecordUrl.response>()
            .Register(answer => addresses = answer.urlList!));
        ClientSendProtocolMsg.SendGetNewFriendChatRecordUrl(Neighbour, 0);
        game.Frames(5);

        var record = game.World.Letters.Record(addresses.Single().Split('/')[^1])!;
        // The lines added around the record must be passed over without spoiling the letters
        // between them, so the count stays at 12.
        var letters = UIChatLogScreen.Letters("no base64\n" + record + "W10=\neyI=\n").Select(letter => letter.msg).ToList();
        Assert.Equal((12, "n9"), (letters.Count, letters[^1]));
        // A name that belongs to no record gives null and not somebody's letters.
        Assert.Null(game.World.Letters.Record("talk-other.txt"));
    }

    /// <summary>
    /// Turns the listener into something a using statement can end. It is then released even when a
    /// check fails, and does not go on hearing answers in later tests.
    /// </summary>
    private sealed class Heard(EventHelper listener) : IDisposable { public void Dispose() => listener.Resease(); }
}
