/*
 * Supplies the things a player may be doing and many of the troubles that come between;
 * `Interrupt` draws from them by dice and runs them. Some act through the client, by its windows,
 * clicks and messages, others change the server's world directly, as if somebody else had acted.
 * Most only set something going, and `Pass` lets frames and messages run where a later step needs
 * the result. Where the situation doesn't fit, many do nothing. The draws share `_dice`, so one
 * more or one fewer changes what a seed brings afterwards.
 */
using Client;
using Engine;
using Server;
using SprotoType;

namespace Benchmarks;

// What the player does, and what comes from others.
public sealed partial class Interrupter
{
    /// <summary>
    /// `WhatIsToldOtherwise` counts this item as gained in any case.
    /// </summary>
    private const long TreasureMap = 2019;
    private const int FollowMap = 1080, BetweenLooks = 12;

    /// <summary>He taps the ground, which doesn't answer while the map changes.</summary>
    private void Walk()
    {
        if (Singleton<Role>.Instance.isTransfering)
            return;
        var at = Player.Role.nowPos;
        // The upper bound is exclusive, so he goes up to 8 cells either way. The target isn't
        // checked and may be closed ground.
        Singleton<MainLogic>.Instance.MainRoleMove(new(at.x + _dice.Next(-8, 9), at.y + _dice.Next(-8, 9), 0));
    }

    /// <summary>He clicks where he stands.</summary>
    private static void Halt() => Singleton<MainLogic>.Instance.MainRoleMove(new(Figure!.m_curPos, 0));

    /// <summary>From a few cells away onto a way to another map.</summary>
    private void Warp()
    {
        var ways = _world.Tables.MapWarp.Where(way => !way.isNotUse && way.fMap is 101 or 102).ToList();
        var to = ways[_dice.Next(ways.Count)];
        var ground = _world.GroundOf(to.fMap)!;
        // The start must be open, no way to another map itself, and joined to the chosen one by a
        // path; `First` throws if no cell within 3 fits.
        var (x, y) = Around(3).Select(step => (X: to.fX + step.X, Y: to.fY + step.Y))
            .Where(cell => ground.IsOpen(cell.X, cell.Y)
                && _world.Tables.GetMapWarpByID(to.fMap * 1_000_000L + cell.X * 1000 + cell.Y) == null)
            .First(cell => ground.Way((cell.X, cell.Y), (to.fX, to.fY)) != null);
        _world.Walking.Travel(Player, to.fMap, x, y);
        // The client needs time to arrive on the map before it can be told to walk there.
        Pass(4);
        Singleton<MainLogic>.Instance.MainRoleMove(new(to.fX, to.fY, 0));
    }

    private void Talk()
    {
        var people = AOIHandler.Instance.m_OtherRoleScriptMaps.Values.Where(o => o.m_Role.roleAttr.roleType == (long)RoleType.NPC).ToList();
        if (people.Count > 0)
            people[_dice.Next(people.Count)].ClickRole(true);
    }

    private void Fight()
    {
        // Anybody not in the normal state is left alone, so callers can't count on a battle having
        // begun.
        if (Player.Role.status == (long)RoleStatus.NORMAL)
            _world.Wild.Start(Player, [.. _world.Tables.Monster.Take(2)]);
    }

    private void Watch()
    {
        // The rival may still be fighting from before; only otherwise is a duel begun, so that
        // there is something to watch.
        if (_world.Players[Rival].Fight == null)
            _world.Battles.StartDuel(_world.Players[Rival], _world.Players[Idler]);
        ClientSendProtocolMsg.SendBattleWatch(Rival, 0);
    }

    private void Replay()
    {
        // Takes the first recorded duel, so there must be one. The same temporary file is written
        // over each time.
        File.WriteAllText(_video, _world.Recordings.Duels()[0].File());
        StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(_video, ""));
    }

    private void Trade()
    {
        if (_world.People.Travellers.Find(traveller => traveller.Role.map == Player.Role.map) is { } traveller)
            ClientSendProtocolMsg.SendTradeRequest(traveller.Role.rid, 0);
    }

    /// <summary>Something of his is laid into a trade, put up for sale, or sent to a friend.</summary>
    private void GiveAway()
    {
        // The thing is picked from what the client knows, but the server's side decides whether it
        // may be given.
        if (Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault(item => Player.Belongings.MayGive(item, 1)) is not { } item)
            return;
        switch (_dice.Next(3))
        {
            case 0:
                // The request needs a second to be answered before something can be laid in, and
                // that again before he agrees.
                Trade();
                Pass(1);
                ClientSendProtocolMsg.SendTradeUploadThing(1, item.itemIndex, 1, Me);
                Pass(1);
                ClientSendProtocolMsg.SendTradeSure(true, Me);
                break;
            case 1:
                ClientSendProtocolMsg.SendMyItemShopGoods(item.itemIndex, 1, (long)ECurrecyType.Stone, 10, canCallPrice: false, Me);
                break;
            default:
                // Friendship is made on the server first, since the mail is meant for a friend.
                _world.Friends.Befriend(Me, Rival);
                ClientSendProtocolMsg.SendNewEmailMsg(_world.Friends.UidOf(_world.Players[Rival]), "早安",
                    new() { [item.itemIndex] = new() { index = item.itemIndex, num = 1 } }, null, null, Me);
                break;
        }
    }

    /// <summary>For long enough to come back into it.</summary>
    private void FightTogether()
    {
        JoinTeam();
        Pass(1);
        Fight();
        // 4000 points against the 2000 of attack that `Strengthen` gives. If no battle has begun
        // there are no foes, and nothing happens.
        foreach (var foe in Player.Fight?.Fighters.Where(fighter => !fighter.IsBelow) ?? [])
            foe.Attr.hp = foe.Attr.hpMax = 2 * Strength;
    }

    private void OpenWindow()
    {
        var window = _windows[_dice.Next(_windows.Count)];
        Reopening.Open(window, Samples.ParameterOf(window), Pass);
    }

    private void Travel()
    {
        var places = _world.Tables.Transfer.Where(row => row.point is { map: > 0 }).ToList();
        ClientSendProtocolMsg.SendMapTransferTo(places[_dice.Next(places.Count)].ID, 0);
    }

    /// <summary>While one role gives way to another, nobody can press anything.</summary>
    private void Switch()
    {
        // A switch still under way is given ten seconds to end before the next begins.
        Until(10, () => State is not SwitchRole);
        // Tells `Remember` to forget the gains noted so far; without a switch they stay, as the
        // hidden role's are told only once it is shown.
        _hasTurned = true;
        // `Other` is 3 less `Me`, so 1 turns to 2 and 2 to 1. Calling this twice leads back, on
        // which `LookAtOther` and `Interrupt` rely.
        StateMachine.Instance.ChangeState<SwitchRole>(new SwitchRoleData(State!, Other, isCreateRoleLogin: false));
    }

    private void Route() => WaiGuaJiaoBen.Instance.SetData([new WaiGuaMoveTo(17, 13), new WaiGuaMoveTo(12, 14)]);

    /// <summary>From stop to stop, until somebody waits there.</summary>
    private void GoToTask()
    {
        if (Singleton<Role>.Instance.taskInfos.Keys.ToList() is { Count: > 0 } tasks)
            RoleNavigate.Instance.TaskNavigate(tasks[_dice.Next(tasks.Count)]);
    }

    private void Dig()
    {
        _world.Bag.Give(Player, TreasureMap, 1);
        GameUIManager.Instance.OpenUI<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        // What the server gave has to travel to the client first, for the search below goes
        // through the client's own things.
        Pass(1);
        if (Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault(item => item.itemId == TreasureMap) is { } map)
            EventManager.OnClickItemDetailsFunc.BroadcastMessage(TreasureMap, FollowMap, map.itemIndex, 1);
    }

    /// <summary>With two companions, as its keeper wants it.</summary>
    private void EnterCave()
    {
        const long cave = 103;
        foreach (var row in _world.Tables.Partner.Take(2))
            Player.Partners[row.ID] = new() { partnerId = row.ID, partnerLevel = 1, isBattle = true };
        // Raises a lower level to 20 and leaves a higher one. It is written straight into the
        // server's record, so the client is told by the message below.
        Player.Role.level = Math.Max(20, Player.Role.level);
        Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = Me, level = Player.Role.level } });
        _world.Walking.Travel(Player, cave, 10, 13);
        Pass(4);
        GameUIManager.Instance.OpenUI<UIFuBenScreen>(new UIFuBenScreenParameter(1));
        Pass(1);
        if (GameUIManager.Instance.GetUI<UIFuBenScreen>()?.ctrl is UIFuBenCtrl keeper)
            _window.Click(keeper.btn.Node);
    }

    /// <summary>Up, or down again.</summary>
    private void Ride()
    {
        const long cloudSheep = 1015;
        var pet = Player.Pets.Values.FirstOrDefault(pet => pet.petId == cloudSheep)
            ?? _world.Pets.Give(Player, _world.Tables.GetMonsterByID(cloudSheep)!, 1);
        Pass(0.5);
        // Riding turns to rest, and whatever else the pet was doing turns to riding.
        ClientSendProtocolMsg.SendPetChangeStatus((long)(pet.status == (long)PetStatus.RIDE ? PetStatus.REST : PetStatus.RIDE),
            pet.petIndex, Me);
        Walk();
    }

    private void JoinMelee()
    {
        GameUIManager.Instance.OpenUI<UIMeleeScreen>();
        Pass(1);
        Press("btnStart");
    }

    private void JoinTeam()
    {
        // The rival stands first, and `Calm` takes the first of a team for its leader. Unless both
        // are in the normal state no team is formed, and the callers go on without one.
        if (new[] { _world.Players[Rival], Player } is var team
            && Array.TrueForAll(team, role => role.Role.status == (long)RoleStatus.NORMAL))
            _world.Teams.Form([.. team]);
    }

    /// <summary>His leader goes to another map.</summary>
    private void Follow()
    {
        JoinTeam();
        Pass(1);
        // Draws 101 or 102, so the leader may also land on the map where he already is.
        if (_world.Players[Rival].Fight == null)
            _world.Walking.Travel(_world.Players[Rival], _dice.Next(101, 103), 15, 15);
    }

    /// <summary>His leader walks, as far as he gets until something comes between.</summary>
    private void WalkBehind()
    {
        JoinTeam();
        Pass(1);
        var leader = _world.Players[Rival];
        var (x, y) = leader.Walk.At;
        // Tries at most nine of the 360 cells around, in random order, and takes the first path of
        // more than two cells. It is then handed to the server as if the leader's own client had
        // sent it.
        if (leader.Fight == null && Around(9).OrderBy(_ => _dice.Next()).Take(9)
            .Select(step => _world.GroundOf(leader.Role.map)!.Way((x, y), (x + step.X, y + step.Y)))
            .FirstOrDefault(way => way is { Count: > 2 }) is { } way)
            _world.Receive(leader, new Role_RoleWalk.request
            {
                map = leader.Role.map,
                walkPath = way.ConvertAll(cell => new Role_RoleWalk.request.WalkPos { x = cell.X, y = cell.Y }),
            }, null);
    }

    private void LoseLeader()
    {
        JoinTeam();
        Pass(1);
        // He stays away until `Prepare` finds him offline and brings him back.
        _world.Players[Rival].Leave();
    }

    /// <summary>Against the role that isn't shown.</summary>
    private void Spar()
    {
        if (new[] { Player, _world.Players[Other] } is [var one, var other]
            && one is { Online: true, Role.status: (long)RoleStatus.NORMAL }
            && other is { Online: true, Role.status: (long)RoleStatus.NORMAL })
            _world.Battles.StartDuel(one, other);
    }

    /// <summary>On whatever can be pressed, often in a window, but for what ends the game, or lays a map over the ground.</summary>
    private void ClickAbout()
    {
        if (_dice.Next(2) == 0)
            OpenWindow();
        for (var i = 0; i < 8; i++)
        {
            // Gathered anew for each of the eight clicks, because the one before may have opened
            // or closed a window.
            var buttons = GameUIManager.Instance.uiRoot.AllDown<ButtonBase>(hidden: false).FindAll(button => button.Interactable
                && button.Node is { ActiveInTree: true, Name: not "btnSize" }
                && button.Node.Up<UICtrlBase>() is not (UISettingCtrl or UISelectRoleCtrl) && Hand.Reaches(button.Node));
            if (buttons.Count == 0)
                return;
            var pressed = buttons[_dice.Next(buttons.Count)].Node;
            // Written down before the click, so that the story names the button even if the click
            // fails.
            Story += $" {pressed.Up<UICtrlBase>()!.Node.Name}/{pressed.Name}";
            _window.Click(pressed);
            Pass(0.3);
        }
    }

    /// <summary>
    /// Time that the happenings skip goes into `_skipped`, which the world's clock adds to its own.
    /// The server's day jumps ahead without frames passing, and a restart keeps the jump.
    /// </summary>
    private Happenings LifeOf(Player player) =>
        new(_world, new(_world, [player], _dice.Next()), seconds => _skipped += seconds);

    /// <summary>Friends, families and the calendar don't wait.</summary>
    private void LetLive(long rid)
    {
        var happenings = LifeOf(_world.Players[rid]);
        for (var i = 0; i < 2; i++)
        {
            // The happening takes place while this text is built. Gains are noted after each of
            // the two, so that what the second takes away again still counts as gained.
            Story += $", {happenings.Any(_world.Players[rid], _world.Players[Rival])}";
            NoteGains();
        }

        // What others do is seen at the next look.
        Pass(BetweenLooks);
    }

    /// <summary>His machine sleeps while the world goes on.</summary>
    private void Sleep()
    {
        // Steps only the world, about 200 times, and not through `Step`: meanwhile no message is
        // carried either way and the client gets no frame.
        for (var seconds = 0.0; seconds < 10; seconds += Frame)
            _world.Pass(Frame);
    }

    /// <summary>Not through another window: what lies there would be chosen.</summary>
    private void Press(string button)
    {
        // Does nothing when the button is missing, inactive or covered, so `Calm` can try buttons
        // that may not be there.
        if (GameUIManager.Instance.uiRoot.AllDown<ButtonBase>(hidden: false).Find(b => b.Node.Name == button && b.Node.ActiveInTree)
            is { } found && Hand.Reaches(found.Node))
            _window.Click(found.Node);
    }
}
