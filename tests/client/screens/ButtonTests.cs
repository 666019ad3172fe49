/*
 * Opens a window in a prepared state, clicks the buttons under test and compares the request that
 * reaches the server with the expected one. Each row of Rows pairs a method that sets the scene
 * with the paths to click and a function that builds the request. SendsWhatItSays runs these in a
 * fixed order: scene, expected request, clicks, comparison. The scene methods change the server's
 * world first and, where a window relies on it, wait until the client has heard of it.
 */
using Server;

namespace Tests;

/// <summary>What the buttons send that give, take, remove or accept: a wrong name among them costs a player his team,
/// his friend or his pet.</summary>
public sealed class ButtonTests : IDisposable
{
    /// <summary>
    /// Fox and Rabbit are kinds of pets, by which Me.LetGo is keyed; a single pet is known by its
    /// index, as in Pet.
    /// </summary>
    private const long Fox = 1001, Rabbit = 1003, Family = 9, Meadow = 7;

    private readonly Rig _game = new();
    /// <summary>
    /// The other player in the scenes that need one. Field initialisers run before the constructor,
    /// so the rig is ready when Enter puts him into its world.
    /// </summary>
    private readonly Player _friend;

    public ButtonTests() => _friend = Enter("月見草");

    public void Dispose() => _game.Dispose();

    /// <summary>The buttons are clicked one after the other.</summary>
    public static TheoryData<Action<ButtonTests>, string, Func<ButtonTests, SprotoTypeBase>> Rows => new()
    {
        { t => t.ShowTeam(t._friend), "UITeamMenu/btnRemove", t => new Team_TeamKick.request { kickRid = t.Friend } },
        { t => t.ShowTeam(t._friend), "UITeamMenu/btnTransfer", t => new Team_TransferLeader.request { newLeaderRid = t.Friend } },
        { t => t.ShowTeam(t.Me), "UITeamMenu/btnLeave", _ => new Team_TeamLeave.request() },
        { t => t.ShowTeam(t.Me), "UITeamMenu/btnDiss UIConfirmMsgBox/mBtnYes", _ => new Team_TeamDismiss.request() },

        { t => t.ShowWaitingTeams(), "UINewTeam/btnRight",
            _ => new NewRole_GetFarTeam.request { beginIndex = 11, lastIndex = 20, mapId = Meadow } },

        { t => t.ShowApplicants(), "UIFamilyApply/cellClone0/refuse", t => Decide(t.Friend, 0) },
        { t => t.ShowApplicants(), "UIFamilyApply/cellClone0/consent", t => Decide(t.Friend, 1) },
        { t => t.ShowApplicants(), "UIFamilyApply/refuse", _ => Decide(0, 2) },
        { t => t.ShowApplicants(), "UIFamilyApply/consent", _ => Decide(0, 3) },
        { t => t.ShowMember(GuildJob.NORMAL), "UIFamilyFunction/kickedOut UIConfirmMsgBox/mBtnYes", t => Change(t.Friend, 0) },
        { t => t.ShowMember(GuildJob.NORMAL), "UIFamilyFunction/reduce", t => Change(t.Friend, 1) },
        { t => t.ShowMember(GuildJob.ELDER), "UIFamilyFunction/reduce", t => Change(t.Friend, 2) },
        { t => t.ShowMember(GuildJob.NORMAL), "UIFamilyFunction/assignment UIConfirmMsgBox/mBtnYes", t => Change(t.Friend, 3) },

        { t => t.ShowWish(), "UIMessage/cellClone0/btnAgree", t => t.Answer(true) },
        { t => t.ShowWish(), "UIMessage/cellClone0/btnDisagree", t => t.Answer(false) },
        { t => t.ShowWish(), "UIMessage/allRefuse", t => t.Answer(false) },
        { t => t.ShowCard(), "UIRoleInfo/btnFriend",
            t => new NewEmail_SendNewFrendRequest.request { targetRid = t.Friend, isStranger = false } },
        { t => t.ShowCard(), "UIRoleInfo/btnTrading", t => new RoleTrade_TradeRequest.request { targetRid = t.Friend } },
        { t => t.ShowCard(), "UIRoleInfo/btnBlacklist", t => new NewEmail_NewBlackListManage.request { buid = t.Friend, acion = 1 } },
        { t => t.ShowFriend(), "UIRoleInfo/btnBlacklist UIConfirmMsgBox/mBtnYes",
            t => new NewEmail_NewBlackListManage.request { buid = t.Friend, acion = 1 } },
        { t => t.ShowBlocked(), "UIGoodFriendBlackList/cellClone0/btnRemove",
            t => new NewEmail_NewBlackListManage.request { buid = t._game.World.Friends.UidOf(t._friend), acion = 2 } },

        { t => t.ShowPet(), "UIPetPanel/btnLock", t => new NewPet_NewPetLock.request { petIndex = t.Pet } },
        { t => t.ShowPet(), "UIPetPanel/btnAwait UIPetPanel/btnDel UIConfirmMsgBox/mBtnYes",
            t => new Pet_DropPet.request { petIndex = t.Pet } },
        { t => t.OfferAura(), "UIGuangHuanMes/btnOk", t => new NewPet_HandleRandArua.request { petIndex = t.Pet, cancle = false } },
        { t => t.OfferAura(), "UIGuangHuanMes/btnNo", t => new NewPet_HandleRandArua.request { petIndex = t.Pet, cancle = true } },

        { t => t.ShowLetGo(), "zhuoChongZuoChongCtrl/btnAdd zhuoChongZuoChongCtrl/btnAdd", _ => LetGo(Fox, page: 3) },
        { t => t.ShowLetGoOfAnother(), "zhuoChongZuoChongCtrl/btnJian", _ => LetGo(Rabbit, page: 1) },

        { t => t.Open<UIFangQiWeiTuoScreen>(new UIFangQiWeiTuoScreenParameter(new() { uniqueIndex = 5 })), "UIFangQiWeiTuo/btnFQ",
            _ => new NewRoleWTask_GiveUpMarketWtask.request { uniqueIndex = 5 } },
    };

    /// <summary>
    /// The rows hold delegates, which cannot be written out as test data, so they are listed only
    /// when the test runs. They take the test as an argument because a static member has no
    /// instance to refer to.
    /// </summary>
    [Theory, MemberData(nameof(Rows), DisableDiscoveryEnumeration = true)]
    public void SendsWhatItSays(Action<ButtonTests> show, string buttons, Func<ButtonTests, SprotoTypeBase> expected)
    {
        show(this);
        // Built after the scene, when the pet and the wish exist, and before the clicks, which may
        // take them away: once the only pet is dropped, Pet would find no key.
        var request = expected(this);
        // Setting the scene may have sent requests of the same type, and those must not pass for
        // the button's.
        Me.Requests.Clear();
        // A space parts one click from the next, so a path itself can hold none.
        foreach (var button in buttons.Split(' '))
            _game.Click(button);
        // The last of its type counts: where a button is clicked twice to turn two pages, the
        // request for the second turn is the one to compare.
        var sent = _game.Until(() => Me.Requests.FindLast(sent => sent.GetType() == request.GetType()), $"what {buttons} sends");
        // Written out as text, the two are compared by content and not by reference, so a wrong
        // field fails as well as a wrong type.
        Assert.Equal(SprotoJson.Write<object>(request), SprotoJson.Write<object>(sent));
    }

    private Player Me => _game.Player;
    private long Friend => _friend.Role.rid;
    /// <summary>
    /// The server's first pet. It throws when there is none, so only rows whose scene gives a pet
    /// may use it.
    /// </summary>
    private long Pet => Me.Pets.Keys.First();

    /// <summary>
    /// The buttons in an applicant's row send his id with 0 to refuse or 1 to accept. Those of the
    /// whole panel send 0 for the id, with 2 or 3.
    /// </summary>
    private static NewGuild_NewGuildApplyInGuild.request Decide(long applicant, long decision) =>
        new() { tRid = applicant, type = decision };
    /// <summary>
    /// Pages count from 1 and hold ten entries: page 1 asks for 1 to 10, page 3 for 21 to 30, even
    /// if fewer exist.
    /// </summary>
    private static WaiGua_CatchPetSettingDelInfo.request LetGo(long pet, int page) =>
        new() { petId = pet, beginIndex = page * 10 - 9, lastIndex = page * 10 };
    /// <summary>
    /// Post 0 puts the member out and 3 is what assignment sends. The reduce button depends on the
    /// present job: 1 for an ordinary member, 2 for an elder.
    /// </summary>
    private static NewGuild_NewGuildChangePost.request Change(long member, long post) => new() { tRid = member, type = post };

    /// <summary>
    /// Single demands exactly one open wish, which is also why refusing all is expected to send the
    /// same as refusing the one. The target is the player's own id, not that of the friend who
    /// asked.
    /// </summary>
    private Other_HandleRoleMessage.request Answer(bool isAccepted) =>
        new() { type = (long)Notice.Friend, uniqueIndex = Me.Asked.Keys.Single(), targetRid = Me.Role.rid, result = isAccepted };

    private Player Enter(string name)
    {
        var player = _game.World.Create(new() { name = name, imageId = 100000, headId = 1 });
        player.Online = true;
        return player;
    }

    private void Open<S>(ScreenParameter p) where S : ScreenBase => _game.Open<S>(p);

    private void ShowTeam(Player chosen)
    {
        // The player comes first and so leads. The menu opens only once the client knows that; the
        // rig is returned merely as something that isn't null, to end the wait.
        _game.World.Teams.Form([Me, _friend]);
        _game.Until(() => Singleton<Role>.Instance.roleAttr.teamStatus == (long)TeamStatus.LEADER ? _game : null);
        Open<UITeamMenuScreen>(new UITeamMenuScreenParam(chosen.Role, default));
    }

    private void ShowWaitingTeams()
    {
        Open<UINewTeamScreen>(new UINewTeamParam(ETeamMode.Find));
        EventManager.OnSelectAddress.BroadcastMessage((int)Meadow);
        _game.Frames(5);
        // An answer made by hand: with 20 teams there is a second page, so the button to the right
        // asks for 11 to 20. The frames before it let the choice of the map be dealt with first.
        EventManager.SprotoBroadcastMessage(new NewRole_GetFarTeam.response { maxIndex = 20 });
    }

    /// <summary>
    /// Accepting applicants and changing posts are a leader's business, so both family scenes begin
    /// here and go on only when the client has the new post.
    /// </summary>
    private void Lead()
    {
        _game.World.Families.All[Family] = new() { Id = Family, Name = "橡樹" };
        _game.World.Families.Enrol(Me, Family, GuildJob.LEADER);
        _game.Until(() => Singleton<Role>.Instance.roleAttr.manorPost == (long)GuildJob.LEADER ? _game : null);
    }

    private void ShowApplicants()
    {
        Lead();
        // Entered before the window opens, so that the list it asks for already has a row to
        // click.
        _game.World.Families.All[Family].Applicants[Friend] = 0;
        Open<UIFamilyApplyScreen>(new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER));
        _game.Find("UIFamilyApply/cellClone0");
    }

    private void ShowMember(GuildJob job)
    {
        Lead();
        // The friend isn't enrolled on the server here; the window learns his job only from this
        // parameter, which lets a row choose it freely.
        Open<UIFamilyFunctionScreen>(new UIFamilyFunctionScreenParameter(
            new() { rid = Friend, name = _friend.Role.name, guildJob = (long)job }, null!));
    }

    private void ShowWish()
    {
        // Handed to the server as if the friend had sent it, which leaves the one open wish that
        // Answer looks up.
        _game.World.Receive(_friend, new NewEmail_SendNewFrendRequest.request { targetRid = Me.Role.rid }, null);
        Open<UIMessageScreen>(new UIMessageScreenParameter(new() { [Me.Role.rid] = new() { haveFriend = true } }));
        _game.Find("UIMessage/cellClone0");
    }

    private void ShowCard() => Open<UIRoleInfoScreen>(new UIRoleInfoScreenParam(_friend.Role, default, true));

    private void ShowFriend()
    {
        _game.World.Friends.Befriend(Me.Role.rid, Friend);
        // The card must find him among the client's friends when it opens: blocking a friend asks
        // for a Yes first, while blocking a stranger from ShowCard does not.
        _game.Until(() => Singleton<Friend>.Instance.m_FirendList.GetValueOrDefault(Friend));
        ShowCard();
    }

    private void ShowBlocked()
    {
        // The list of the blocked goes by this uid, whereas the card sends the rid. In both, 1
        // blocks and 2 takes the block away.
        var friend = _game.World.Friends.UidOf(_friend);
        _game.World.Receive(Me, new NewEmail_NewBlackListManage.request { buid = friend, acion = 1 }, null);
        _game.Open<UIGoodFriendBlacklistScreen>();
        _game.Find("UIGoodFriendBlackList/cellClone0");
    }

    private void ShowPet()
    {
        var pet = _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(Fox)!, 1)!;
        // The status is changed on the server's record only, so Tell has to pass it on, and the
        // panel waits until the client's copy shows it.
        pet.status = (long)PetStatus.REST;
        Server.Pets.Tell(Me, pet);
        _game.Until(() => Singleton<Role>.Instance.petInfos.Values.FirstOrDefault(known => known.status == pet.status));
        Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Pet, -1));
    }

    private void ShowLetGo()
    {
        // Twenty-five entries fill three pages of 10, 10 and 5, so two clicks forward from the
        // first page end on page 3.
        Me.LetGo[Fox] = [.. Enumerable.Range(0, 25).Select(_ => new WaiGua_CatchPetSettingDelInfo.response.CatchPetDelInfo())];
        _game.Open<UIModifierScreen>();
        _game.Frames(10);
        _game.Click("rightAtcCtrl/tog3");
        EventManager.OnDiuQiChongWu.BroadcastMessage(Fox);
        _game.Frames(5);
    }

    private void ShowLetGoOfAnother()
    {
        ShowLetGo();
        // Twelve entries make only two pages, while the Fox's list was left on page 3. One step
        // back must then ask for page 1; counted from the old page it would ask for page 2.
        Me.LetGo[Rabbit] = [.. Me.LetGo[Fox].Take(12)];
        _game.Click("zhuoChongZuoChongCtrl/btnAdd");
        _game.Click("zhuoChongZuoChongCtrl/btnAdd");
        EventManager.OnDiuQiChongWu.BroadcastMessage(Rabbit);
        _game.Frames(10);
    }

    private void OfferAura()
    {
        _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(Fox)!, 1);
        // Pet is read only now, after the gift. The two buttons differ in one flag: Ok sends
        // cancle as false, No as true.
        Open<UIGuangHuanMesScreen>(new UIGuangHuanMesScreenParameter(1, 0, 1, 0, Pet));
    }
}
