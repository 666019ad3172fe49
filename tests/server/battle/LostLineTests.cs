using Server;

namespace Tests;

/// <summary>Two fight side by side, and the line of one of them is lost.</summary>
public sealed class LostLineTests : IDisposable
{
    private const long Spark = 2;

    private readonly World _world = Worlds.Shipped();
    private readonly Folder _folder = new();
    private readonly Player _ann, _bob;

    public LostLineTests()
    {
        _world.Wild.IsOn = false;
        (_ann, _bob) = (Newcomer("ann"), Newcomer("bob"));
        _world.Teams.Form([_ann, _bob]);
    }

    public void Dispose() => _folder.Dispose();

    /// <summary>His client speaks for one who thinks, however long he takes. One whose line is dead without a word costs the others a
    /// turn, and no more until he gives a sign.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyWhoeverGivesNoSignOfLifeIsNoLongerWaitedFor(bool isSilent)
    {
        var fight = Fight(life: 500_000);
        Assert.InRange(TurnTakes(), 30, 60);
        Assert.InRange(TurnTakes(), isSilent ? 1 : 30, isSilent ? 15 : 60);
        if (!isSilent)
            return;
        _world.Receive(_ann, new System_Heart.request(), null);
        Assert.InRange(TurnTakes(), 30, 60);

        int TurnTakes()
        {
            var seconds = 0;
            for (var isShown = false; !isShown || fight.IsPlaying; seconds++)
            {
                if (seconds % 5 == 0)
                {
                    _world.Receive(_bob, new System_Heart.request(), null);
                    if (!isSilent)
                        _world.Receive(_ann, new System_Heart.request(), null);
                }

                FightTests.Say(_bob, BattleCmd.DEFENSE, 0);
                if (fight.IsPlaying)
                    _world.Receive(_bob, new Battle_BattlePlayOver.request(), null);
                _world.Pass(1);
                isShown |= fight.IsPlaying;
            }

            return seconds;
        }
    }

    /// <summary>Unless its player has chosen something for that. Roles of older worlds don't know whether he has.</summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(false, true, false)]
    [InlineData(true, true, false)]
    public void ARoleWithoutALineGoesOnAsItWasToldLast(bool isOlder, bool hasChosen, bool goesOn)
    {
        var role = _ann.Role;
        role.autoCmd = (long)BattleCmd.ATTACK;
        (role.autoCmdArg, role.autoCmdArgEx) = ("", "");
        _ann.GoesOnAsTold = !isOlder;
        if (hasChosen)
            _world.Receive(_ann, new Role_SwitchRoleMange.request { action = 2, changeCmdType = (long)BattleCmd.DEFENSE }, null);
        if (isOlder)
            _world.Read(_world.Write());
        var (ann, bob) = (_world.Players[role.rid], _world.Players[_bob.Role.rid]);
        (ann.Online, bob.Online) = (true, true);
        _world.Teams.Form([ann, bob]);
        _world.Wild.Start(ann, [_world.Tables.Monster[1]]);
        FightTests.Say(ann, BattleCmd.MAGIC, Wild.FirstPlace, $"{Spark}");
        ann.Fight!.BreakOff();
        _world.Wild.Start(ann, [_world.Tables.Monster[1]]);
        ann.Leave();
        var order = ann.Fight!.Fighters.Single(fighter => fighter.Player == ann && fighter.IsCharacter).Order!;
        Assert.Equal(goesOn ? (BattleCmd.MAGIC, $"{Spark}") : (BattleCmd.DEFENSE, ""), (order.Command, order.Arg));
    }

    /// <summary>What his helper has done for him is told as well.</summary>
    [Theory]
    [InlineData(true, TextId.HelperFledWithoutYou)]
    [InlineData(false, TextId.FledWithoutYou)]
    public void AFlightThatNobodySawIsTold(bool byHelper, TextId told)
    {
        Fight(life: 500_000);
        _ann.Role.speed = _ann.Role.agile = 9000;
        if (byHelper)
            _ann.Role.battleSetting = new() { isAutoEscape = true };
        else
            FightTests.Say(_ann, BattleCmd.ESCAPE, 0);
        _ann.Leave();
        for (var second = 0; second < 600 && _ann.Fight != null; second++)
        {
            FightTests.Say(_bob, BattleCmd.DEFENSE, 0);
            _world.Pass(1);
        }

        Assert.Equal([(long)told], Read(_ann));
    }

    /// <summary>Whether the server has noticed that his line was lost or not.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverComesBackWithAnotherProgramReadsOnceAllThatHeHasWon(bool isNoticed)
    {
        const long crystal = 3013;
        var fight = Fight(life: 1);
        fight.Ended = _ => _world.Gifts.Give(_ann, new Gift(crystal, 7), new Gift(Currency: (long)ECurrecyType.Diamond, Amount: 50));
        _world.Pass(1);
        if (isNoticed)
            _ann.Leave();
        for (var second = 0; second < 60 && _ann.Fight != null; second++)
        {
            FightTests.Say(_bob, BattleCmd.ATTACK, Battles.AnyTarget);
            _world.Receive(_bob, new Battle_BattlePlayOver.request(), null);
            _world.Pass(1);
        }

        _world.Pass(1);
        var tip = Assert.Single(Told(_ann), tip => tip.lanID == (long)TextId.BattleWonAway);
        Assert.Contains("× 7", tip.paraList![2], StringComparison.Ordinal);
        Assert.Contains("50", tip.paraList[2], StringComparison.Ordinal);
        _world.Receive(_ann, new System_Heart.request { clientTime = 5000 }, null);
        _world.Pass(5);
        _world.Receive(_ann, new System_Heart.request { clientTime = 10_000 }, null);
        _world.Pass(5);
        _world.Receive(_ann, new System_Heart.request { clientTime = 15_000 }, null);
        Assert.Empty(Read(_ann));
    }

    private Fight Fight(long life)
    {
        _world.Wild.Start(_ann, [_world.Tables.Monster[1]]);
        var foe = _ann.Fight!.Fighters.Single(fighter => !fighter.IsBelow);
        foe.Attr.hp = foe.Attr.hpMax = life;
        foe.Attr.physicalAttack = 0;
        return _ann.Fight;
    }

    private Player Newcomer(string name)
    {
        _world.Accounts.Register(name, "secret");
        var (_, rid) = _world.Accounts.CreateRole(_world.Accounts.Find(name)!, new() { name = name, imageId = 100000 });
        var player = _world.Players[rid];
        player.Online = true;
        player.Role.hp = player.Role.hpMax = 50_000;
        player.Role.physicalAttack = 100;
        return player;
    }

    private List<long> Read(Player player) => Told(player).ConvertAll(tip => tip.lanID);

    private List<Other_SystemTip.request> Told(Player player)
    {
        player.Packets.Clear();
        _world.Receive(player, new Role_RoleLogin.request { loginRid = player.Role.rid }, null);
        return RuleTests.Heard<Other_SystemTip.request>(player);
    }
}
