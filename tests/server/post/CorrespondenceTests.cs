/*
 * Plays two roles against one world and checks what letters, friendship, mail and the talk of the
 * town leave on each side. Requests go in through Say where the answer doesn't matter and through
 * Ask where it does; Lines, Unread and Knows ask as the player they are given, so both sides of
 * one talk can be compared. Time is the field _now, which the world reads through a delegate:
 * tests move it themselves, and call Pass as well where the world has to act of its own accord.
 * Writing the world out and reading it back into the same object stands for a restart.
 */
using Server;

namespace Tests;

/// <summary>Friends, strangers, and what letters bring, for two players who both have their side of it.</summary>
public sealed class CorrespondenceTests
{
    private const long Armour = 1307, Honey = 2002;

    private readonly World _world = Worlds.New();
    private readonly Player _ann, _bob;
    /// <summary>
    /// In seconds. The world holds a delegate that reads this field, so a change here is the
    /// world's time at once, but nothing happens in the world until a request or Pass comes.
    /// </summary>
    private long _now = 1_800_000_000;

    public CorrespondenceTests()
    {
        // Tables and clock are set before the first role enters, so that both roles are made under
        // them.
        SampleWorld.Ship();
        (_world.Tables, _world.Now) = (Common.m_Configs, () => _now);
        (_ann, _bob) = (Enter("安"), Enter("月見草"));
    }

    private Player Enter(string name)
    {
        var player = _world.Create(new() { name = name, imageId = 100000, headId = 1 });
        player.Online = true;
        return player;
    }

    private void Say(Player player, SprotoTypeBase request) => _world.Receive(player, request, null);

    private static T Ask<T>(Player player, SprotoTypeBase request) where T : SprotoTypeBase => RuleTests.Ask<T>(player, request);

    /// <summary>
    /// What the reader is shown of his talk with the other, in the order of the answer. An answer
    /// without a list counts as no lines.
    /// </summary>
    private static List<string?> Lines(Player reader, Player other) =>
        [.. Ask<StrangerEmail_GetStangerMessageInfo.response>(reader, new StrangerEmail_GetStangerMessageInfo.request
        {
            suid = other.Role.rid,
        }).msgList.OrEmpty().Values.Select(line => line.msg)];

    /// <summary>
    /// Unread letters by the rid of the stranger who wrote them. A stranger whose talk is gone has
    /// no key, so indexing by him fails the test.
    /// </summary>
    private static Dictionary<long, long> Unread(Player reader) =>
        Ask<StrangerEmail_GetStangerList.response>(reader, new StrangerEmail_GetStangerList.request())
            .friendList.OrEmpty().ToDictionary(stranger => stranger.Key, stranger => stranger.Value.unReadMsgNum);

    /// <summary>
    /// Opens the talk before the line is sent, both by request, so that a line which the server
    /// refuses doesn't arrive. Tests that need many letters, or letters with things, call
    /// Letters.Write instead.
    /// </summary>
    private void Write(Player writer, Player reader, string text)
    {
        Say(writer, new StrangerEmail_CreateStangerChat.request { toRid = reader.Role.rid });
        Say(writer, new StrangerEmail_SendStrangerEmailMsg.request { toRid = reader.Role.rid, msg = text });
    }

    /// <summary>However long he was away. From his return on he has a month, and what happened every week fills no pages.</summary>
    [Fact]
    public void WhoeverComesBackReadsWhatHappened()
    {
        _ann.Online = false;
        _world.News.Report(_ann, TextId.SentOutOfFamily);
        // Thirteen weeks are 91 days, far more than the month that mail lasts, so the report from
        // before them survives only if the month is counted from the return.
        for (var week = 0; week < 13; week++)
        {
            _now += 7 * Days.SecondsOfDay;
            _world.News.Report(_ann, TextId.NobodyTookBounty);
        }

        // The month begins with this login. 29 days later the old report is still there; 2 more
        // make 31, and it is gone together with the mail sent on the day of return.
        Say(_ann, new Role_RoleLogin.request { loginRid = _ann.Role.rid });
        _world.News.Mail(_ann, TextId.NewcomersGoalsReached, TextId.NewcomersGiftWaits);
        // Of the 13 equal weekly reports 5 are left, while the single one about the family is
        // kept, though it is older than all of them.
        Assert.Equal([5, 1], new[] { TextId.NobodyTookBounty, TextId.SentOutOfFamily }.Select(text => Told().Count(told => told == text)));
        _now += 29 * Days.SecondsOfDay;
        Assert.Contains(TextId.SentOutOfFamily, Told());
        _now += 2 * Days.SecondsOfDay;
        Assert.Empty(Told().Intersect([TextId.SentOutOfFamily, TextId.NewcomersGiftWaits]));

        // Reads two pages and counts a mail once by its index, even if both pages show it.
        List<TextId> Told() => [.. Enumerable.Range(1, 2).SelectMany(page =>
            Ask<Email_NewEmailInfo.response>(_ann, new Email_NewEmailInfo.request { page = page }).emailInfo.OrEmpty())
            .DistinctBy(mail => mail.emailIndex).Select(mail => (TextId)mail.systemMsgInfo.languageId)];
    }

    /// <summary>Full rows take no more room for being broken, but empty ones would push away all that is written below.</summary>
    [Theory]
    [InlineData(30, 20, true)]
    [InlineData(40, 12, true)]
    [InlineData(60, 1, false)]
    public void LettersMayHaveAsManyLinesAsFillThem(int lines, int signs, bool arrives)
    {
        // The letter with the fewest signs is the one refused: 30 × 20 makes 600 signs, 40 × 12
        // makes 480, but 60 × 1 only 60. So a limit on signs alone would not pass.
        var letter = string.Join('\n', Enumerable.Repeat(new string('安', signs), lines));
        Write(_ann, _bob, letter);
        Assert.Equal(arrives ? [letter] : [], Lines(_bob, _ann));
    }

    /// <summary>
    /// Takes three rids in a row from each of three kinds of people. The two pairs chain three
    /// values: the head that belongs to the figure, the one on the card and the one in the post
    /// must all be the same.
    /// </summary>
    [Fact]
    public void PeopleHaveTheFaceOfTheirFigure() => Assert.All(
        new[] { People.FirstTraveller + People.PerMap * World.StartMap, Families.FirstKin + 5, Market.FirstMerchant }
            .SelectMany(rid => Enumerable.Range(0, 3).Select(i => rid + i)).SelectMany(_world.Friends.CardsOf),
        card => Assert.Equal((Characters.HeadOf(card.imageId), card.headId), (card.headId, _world.Friends.PostOf(card.rid).Head)));

    [Fact]
    public void WhoThrowsATalkAwayThrowsAwayHisOwnSide()
    {
        Write(_ann, _bob, "早");
        Say(_ann, new StrangerEmail_DelStanger.request { suid = _bob.Role.rid });
        Assert.Equal(1, Unread(_bob)[_ann.Role.rid]);
        Assert.Equal(["早"], Lines(_bob, _ann));

        // The answer opens the talk again on her side, but only with what is new: the line she
        // threw away doesn't come back, while his side has both.
        Write(_bob, _ann, "晚安");
        Assert.Equal(["晚安"], Lines(_ann, _bob));
        Assert.Equal(["早", "晚安"], Lines(_bob, _ann));
    }

    /// <summary>Letters only show the name that their writer has chosen.</summary>
    [Fact]
    public void NobodySignsWithTheNameOfAnother()
    {
        var (own, others) = (new Account { Name = "ann", Roles = [_ann.Role.rid] }, new Account { Name = "bob", Roles = [_bob.Role.rid] });
        _world.Accounts.Add(own);
        _world.Accounts.Add(others);
        // Tuples are evaluated from left to right, so Ann takes the name first and Bob comes too
        // late.
        Assert.Equal((true, false), (Signs(_ann), Signs(_bob)));
        // The other account tries before her own does. At that moment the name is held by the
        // signature alone and not yet by a role, so it is the signature that must keep him out.
        Assert.Equal((3, 1), (_world.Accounts.CreateRole(others, new() { name = "小明" }).Result,
            _world.Accounts.CreateRole(own, new() { name = "小明" }).Result));

        static bool Signs(Player player) => Ask<NewEmail_ChangeNewFriendRoleInfo.response>(player,
            new NewEmail_ChangeNewFriendRoleInfo.request { name = "小明", headId = 1 }).isOK;
    }

    [Fact]
    public void WhoHasBecomeAFriendIsNotThrownAwayAsAStranger()
    {
        Write(_ann, _bob, "早");
        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        // The request is refused, and the check after it shows that nothing was removed on the way
        // to the refusal.
        Assert.False(Ask<StrangerEmail_DelStanger.response>(_ann, new StrangerEmail_DelStanger.request { suid = _bob.Role.rid }).isOK);
        Assert.Equal(["早"], Lines(_ann, _bob));
    }

    [Fact]
    public void WhoHasBeenReadMakesRoomForTheNextStranger()
    {
        const int most = 50;
        // One writer more than the 50 that find room. The first 50 fill the list, and the last
        // writes only after one of them has been read.
        var writers = Enumerable.Range(0, most + 1).Select(i => Enter($"客{i}")).ToList();
        foreach (var writer in writers.Take(most))
            Write(writer, _bob, "賣嗎？");
        var read = writers[7].Role.rid;
        // The request needs the index of the line. Each writer has sent one, so Single finds it by
        // the sender among all letters.
        var line = _world.Letters.All.Values.SelectMany(letters => letters).Single(letter => letter.Text.senderRid == read).Text;
        Say(_bob, new StrangerEmail_SendStrangerEmailHasRead.request { senderUid = read, msgUniqueIndex = line.msgUniqueIndex });
        Write(writers[most], _bob, "賣嗎？");
        // Compares the order too: the strangers stand as they wrote, without the one who was read.
        // His talk has gone, and no unread one in its stead.
        Assert.Equal(writers.Select(writer => writer.Role.rid).Where(rid => rid != read), Unread(_bob).Keys);
    }

    [Fact]
    public void FriendsHaveTheLevelThatTheirFamilyTells()
    {
        var kin = _world.Families.Kin(Families.FirstKin + 5)!;
        _world.Friends.Befriend(_ann.Role.rid, kin.rid);
        // The friend here is one of the family's own people and no player, so his level has to
        // come from the family and must agree with what Kin tells.
        var friend = Ask<Friend_GetFriendList.response>(_ann, new Friend_GetFriendList.request()).friendInfoList![kin.rid];
        Assert.Equal((2, kin.level), (friend.trans, friend.level));
    }

    [Fact]
    public void WhoeverIsNoFriendInLettersIsNoneOfTheRoleEither()
    {
        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        // Ending the friendship in letters ends it for the roles as well, on both sides.
        Say(_ann, new NewEmail_DelFriendByProtocal.request { fuid = _bob.Role.rid });
        Assert.Equal((false, false, false), (Writes(), Knows(_ann, _bob), Knows(_bob, _ann)));

        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        // The other way round it is narrower: the roles lose each other, but Bob still finds Ann
        // among those he writes to.
        Say(_ann, new Friend_DeleteFriend.request { deleteRid = _bob.Role.rid });
        Assert.Equal((true, false, false), (Writes(), Knows(_ann, _bob), Knows(_bob, _ann)));

        bool Writes() => Ask<NewEmail_GetNewEmailFriendList.response>(_bob, new NewEmail_GetNewEmailFriendList.request())
            .friendList!.ContainsKey(_ann.Role.rid);
    }

    /// <summary>Until he has a new one, also after a restart.</summary>
    [Fact]
    public void AFriendWithoutARoleIsCalledAsHisLastOneWas()
    {
        var account = new Account { Name = "bob", Uid = 70, Roles = [_bob.Role.rid] };
        _world.Accounts.Add(account);
        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        _world.Accounts.DeleteRole(account, _bob.Role.rid);
        // Follows the deletion, so the name of the last role has to be in what is written; no role
        // is left to take it from.
        _world.Read(_world.Write());
        Assert.Equal("月見草", _world.Friends.NameOf(account.Uid));
        // The account is looked up again, because the world has been read anew since the object
        // above was added.
        _world.Accounts.CreateRole(_world.Accounts.Find("bob")!, new() { name = "新來的" });
        Assert.Equal("新來的", _world.Friends.NameOf(account.Uid));
    }

    /// <summary>It has the friends of its account from the start, and they have it.</summary>
    [Fact]
    public void ARoleMadeLaterStandsInTheListsOfItsFriends()
    {
        var account = new Account { Name = "bob", Roles = [_bob.Role.rid] };
        _world.Accounts.Add(account);
        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        var later = Enter("晚來的");
        // The role joins the account only after it was made, so it is the login that has to bring
        // it the friends of the account.
        account.Roles.Add(later.Role.rid);
        Say(later, new Role_RoleLogin.request { loginRid = later.Role.rid });
        Assert.Equal((true, true), (Knows(later, _ann), Knows(_ann, later)));

        Say(_ann, new Friend_DeleteFriend.request { deleteRid = later.Role.rid });
        // A second login must not bring back a friend who was deleted since. Only this role is
        // affected: Bob's first one stays in Ann's list.
        Say(later, new Role_RoleLogin.request { loginRid = later.Role.rid });
        Assert.Equal((false, false, true), (Knows(later, _ann), Knows(_ann, later), Knows(_ann, _bob)));

        // Whoever has asked is named, not the first role of his account.
        _ann.Packets.Clear();
        // Each asks the other, and the second request makes them friends. Last takes the newest
        // such tip, which must name the later role, although Bob's comes first in the account.
        Say(later, new Friend_ApplyFriend.request { applyRid = _ann.Role.rid });
        Say(_ann, new Friend_ApplyFriend.request { applyRid = later.Role.rid });
        Assert.Equal([later.Role.name], RuleTests.Heard<Other_SystemTip.request>(_ann)
            .Last(tip => tip.lanID == (long)TextId.NowFriends).paraList);
    }

    private static bool Knows(Player one, Player other) => Ask<Friend_GetFriendList.response>(one, new Friend_GetFriendList.request())
        .friendInfoList.OrEmpty().ContainsKey(other.Role.rid);

    /// <summary>Nor do lines arrive that a role says by itself.</summary>
    [Fact]
    public void WhoeverIsBlockedIsNotHeard()
    {
        Say(_bob, new NewEmail_NewBlackListManage.request { buid = _ann.Role.rid, acion = 1 });
        // Plenty of every currency, so that the line can't fail for want of money.
        _ann.Role.stone = _ann.Role.denar = _ann.Role.gold = 100_000;
        Say(_ann, new WaiGua_AddAutoTalkToWorldInfo.request { autoTalkInfo = new() { str = "賣！", flg = true } });
        Say(_ann, new WaiGua_AddAutoTalkToWorldInfo.request { talkFlg = true });
        // The control: this listener hears the line once, which proves that it was said and that
        // Bob's 0 comes from his blocking.
        var other = Enter("客");
        // The clock leaps an hour but the world passes only once, so one line is said and not an
        // hour's worth.
        _now += 3600;
        _world.Pass(1);
        Assert.Equal((0, 1), (LinesOf(_bob), LinesOf(other)));

        int LinesOf(Player listener) =>
            RuleTests.Heard<Chat_PushMsg.request>(listener).Count(line => line.roleAttr?.rid == _ann.Role.rid);
    }

    /// <summary>Three people with the same words would be none.</summary>
    [Fact]
    public void NobodyOfTheTownRepeatsWhatAnotherHasJustSaid()
    {
        PassMinutes(45);
        var said = RuleTests.Heard<Chat_PushMsg.request>(_ann).Where(line => line.type == (long)ChannelType.WORLD).ToList();
        // Without these two counts, silence or a single talker would pass the test for distinct
        // words.
        Assert.True(said.Count > 20);
        Assert.True(said.Select(line => line.roleAttr.name).Distinct().Count() > 5);
        Assert.Distinct(said.Select(line => line.msg));
    }

    /// <summary>All has been said once by then.</summary>
    [Fact]
    public void NobodyRepeatsHimselfOnceTheClockHasBeenPutBack()
    {
        PassMinutes(240);
        // Whatever was noted as said in the four hours now lies almost a day or more ahead of the
        // clock. Words must still be chosen without repeating, and the town must not fall silent
        // until the time is reached again.
        _now -= Days.SecondsOfDay;
        // Drops the lines of the first four hours, so that only those said after the clock went
        // back are compared.
        _ann.Packets.Clear();
        PassMinutes(20);
        var said = RuleTests.Heard<Chat_PushMsg.request>(_ann).FindAll(line => line.type == (long)ChannelType.WORLD);
        Assert.True(said.Count > 5);
        Assert.Distinct(said.Select(line => line.msg));
    }

    /// <summary>In tables of others, perhaps, that are older than this column.</summary>
    [Fact]
    public void ALineThatIsNobodysOwnIsSaidAsWell()
    {
        using var columns = new Columns();
        // Gives one of the lines for the world the owner 0, who is nobody. Lines must still be
        // said with such a row in the table.
        columns.Fill(_world.Tables.FolkTalk.Find(line => line.occasion == folkOccasion.world)!, nameof(FolkTalkDefine.folk), 0);
        PassMinutes(20);
        Assert.Contains(RuleTests.Heard<Chat_PushMsg.request>(_ann), line => line.type == (long)ChannelType.WORLD);
    }

    [Fact]
    public void NobodyOfTheTownHasTheSameLuckAgainSoon()
    {
        // The map is set before the people are placed on it.
        _world.MapFile = SampleWorld.Map;
        _world.People.Populate(World.StartMap);
        PassMinutes(120);
        var caught = RuleTests.Heard<Chat_PushMsg.request>(_ann).Select(line => line.newMsg)
            .Where(news => news?.languageId == (long)TextId.CaughtRarePet).ToList();
        Assert.True(caught.Count > 10);
        // Two pieces of news count as the same only if all their words agree, so one person may be
        // lucky twice with different words.
        Assert.Distinct(caught.Select(news => string.Join(' ', news!.paraList!.Select(word => word.para))));
    }

    /// <summary>
    /// Moves the clock and the world together in steps of half a minute, so 45 minutes are 90
    /// passes. One long leap would give the world a single chance to speak.
    /// </summary>
    private void PassMinutes(int minutes)
    {
        for (var half = 0; half < 2 * minutes; half++)
        {
            _now += 30;
            _world.Pass(30);
        }
    }

    [Fact]
    public void WhatIsTooFarBackToBeReadWaitsNoMore()
    {
        Write(_bob, _ann, "早");
        for (var i = 0; i < 80; i++)
            _world.Letters.Write(_bob.Role.rid, _ann.Role.rid, "早", asStranger: true);
        Assert.Equal(81, Unread(_ann)[_bob.Role.rid]);
        // The left side is evaluated first, so the talk has been read when Unread is asked again.
        // From then on the 81 have shrunk to the lines that can be shown; the other way round they
        // would still be 81.
        Assert.Equal(Lines(_ann, _bob).Count, Unread(_ann)[_bob.Role.rid]);
    }

    /// <summary>Whoever begins talk after talk loses his own oldest letters, and nobody else any.</summary>
    [Fact]
    public void OneWriterFillsOnlySoMuch()
    {
        // 60 talks of 20 letters with 1900 signs each make 2,280,000 signs, written to 60 readers
        // whose rids count up from 1,000,000.
        const int talks = 60, each = 20;
        Write(_ann, _bob, "早");
        _world.Letters.Write(_bob.Role.rid, _ann.Role.rid, "給你的", items: new() { [1] = new() { itemId = Honey, overlay = 1 } });
        for (var i = 0; i < talks * each; i++)
            _world.Letters.Write(_bob.Role.rid, 1_000_000 + i / each, new string('長', 1900));
        var letters = _world.Letters.All.Values.SelectMany(talk => talk).ToList();
        // The lower bound keeps the limit from being met by throwing nearly everything away.
        Assert.InRange(letters.Sum(letter => letter.Text.msg!.Length), 1_000_000, _world.Limits.SignsInLetters);
        // One key holds both directions of a talk. Ann's line stays because she isn't the one who
        // wrote too much, and Bob's gift stays although it is older than all his long letters.
        Assert.Equal(["早", "給你的"], _world.Letters.All[$"{_ann.Role.rid}-{_bob.Role.rid}"].Select(letter => letter.Text.msg));
        Assert.Contains($"{_bob.Role.rid}-{1_000_000 + talks - 1}", _world.Letters.All.Keys);
        Assert.DoesNotContain($"{_bob.Role.rid}-{1_000_000}", _world.Letters.All.Keys);
    }

    /// <summary>Letters go from account to account, which stays.</summary>
    [Fact]
    public void ARoleThatGoesLeavesNoPostBehind()
    {
        _world.Accounts.Register("cleo", "secret");
        var account = _world.Accounts.Find("cleo")!;
        // Three roles come and go in one account. Had each left its post behind, there would be
        // several keys below instead of one.
        for (var i = 0; i < 3; i++)
        {
            var player = _world.Players[_world.Accounts.CreateRole(account, new() { name = "新芽" }).Rid];
            Say(player, new Role_RoleLogin.request { loginRid = player.Role.rid });
            Assert.Equal(0, _world.Accounts.DeleteRole(account, player.Role.rid));
        }

        // Looks only above Bob's rid, which leaves out the two roles from the constructor. What
        // remains is the post of the account itself.
        Assert.Equal([account.Uid], _world.Friends.Posts.Keys.Where(uid => uid > _bob.Role.rid));
        // One that an earlier server has left behind goes with its letters.
        _world.Friends.Posts[7] = new();
        _world.Letters.Write(_ann.Role.rid, 7, "早");
        // Counted with the letter to 7 included, so exactly that one must be missing after the
        // reading.
        var letters = _world.Letters.All.Count;
        _world.Read(_world.Write());
        Assert.Equal((false, letters - 1), (_world.Friends.Posts.ContainsKey(7), _world.Letters.All.Count));
    }

    /// <summary>Long letters fill an answer before there are many.</summary>
    [Fact]
    public void WhatAnAnswerCannotCarryStandsInTheRecord()
    {
        _world.Address = "http://server/";
        _world.Friends.Befriend(_ann.Role.rid, _bob.Role.rid);
        // The number at the end tells the letters apart and shows their order later.
        for (var i = 0; i < 12; i++)
            _world.Letters.Write(_bob.Role.rid, _ann.Role.rid, new string('長', 1900) + i);
        var shown = Ask<NewEmail_GetNewEmailFriendInfo.response>(_ann, new NewEmail_GetNewEmailFriendInfo.request { fRid = _bob.Role.rid })
            .FriendInfo!.msgList!.Values;
        var address = Ask<NewEmail_GetNewFriendChatRecordUrl.response>(_ann,
            new NewEmail_GetNewFriendChatRecordUrl.request { tuid = _bob.Role.rid }).urlList!.Single();
        // The last part of the address is the key under which the record is found.
        var recorded = UIChatLogScreen.Letters(_world.Letters.Record(address.Split('/')[^1])!);
        // Record and answer together must give 0 to 11 in order: a gap would be a lost letter, a
        // double one shown in both. Trimming the filling leaves the number.
        Assert.Equal(Enumerable.Range(0, 12), recorded.Concat(shown).Select(letter => int.Parse(letter.msg!.TrimStart('長'))));
    }

    [Fact]
    public void NewsAreGoneAtTheDayThatTheyName()
    {
        var news = Ask<NewEmail_GetNewSystemThingsList.response>(_ann, new NewEmail_GetNewSystemThingsList.request { page = 1 });
        Assert.NotEmpty(news.msgInfoList!);
        // The latest date of all, taken exactly: at that very second even the last piece of news
        // must be gone, not one second later.
        _now = news.msgInfoList!.Max(one => one.thingDate);
        Assert.Empty(Ask<NewEmail_GetNewSystemThingsList.response>(_ann, new NewEmail_GetNewSystemThingsList.request { page = 1 })
            .msgInfoList.OrEmpty());
    }

    /// <summary>One letter with things for a full bag doesn't keep the others closed.</summary>
    [Fact]
    public void AllLettersGiveWhatFindsRoom()
    {
        // One honey goes in before the bag is filled, so honey still finds room on its pile while
        // armour finds none.
        _world.Bag.Give(_ann, Honey, 1);
        while (Server.Bag.FreePlace(_ann) > 0)
            _world.Bag.Put(_ann, new() { itemId = Armour, overlay = 1 });
        var stones = _ann.Role.stone;
        _world.News.Mail(_ann, default, default, new EmailAttach { itemId = Honey, itemNum = 4 },
            new EmailAttach { itemId = Armour, itemNum = 1 },
            new EmailAttach { currencyType = (long)ECurrecyType.Stone, currencyNum = 50 });
        _world.News.Mail(_ann, default, default, new EmailAttach { itemId = Armour, itemNum = 1 });
        _ann.Packets.Clear();
        // Asks for everything at once with -1 instead of opening one mail.
        Say(_ann, new Email_NewEmailInfo.request { extra = -1 });
        // The newest mail stands first, so the list is reversed to the order of sending: honey,
        // armour and stones from the first mail, armour from the second. AsEnumerable picks LINQ's
        // Reverse, which leaves the list of mails as it is.
        Assert.Equal([true, false, true, false],
            _ann.Mails.AsEnumerable().Reverse().SelectMany(mail => mail.emailAttach!).Select(gift => gift.attachFlag));
        // 1 honey and the 4 from the mail lie on one pile, and the stones came although the armour
        // before them stayed behind.
        Assert.Equal((5, stones + 50), (_ann.Items.Values.Single(item => item.itemId == Honey).overlay, _ann.Role.stone));
    }
}
