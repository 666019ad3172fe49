using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

/// <summary>The rules of battle: who fights, what he may be told, and what comes of it. Each turn is worked out at once, in steps for
/// clients to show.</summary>
internal sealed partial class Battlefield(World world, long map, bool isDuel)
{
    private const int MostStrikingTogether = 3, LoyaltyOfAll = 800;

    public readonly bool IsDuel = isDuel;
    public readonly Covers Covers = new();

    private readonly List<Fighter> _fighters = [];
    public IReadOnlyList<Fighter> Fighters => _fighters;

    public long Turn { get; private set; } = 1;

    /// <summary>What has happened in this turn, as clients show it.</summary>
    public List<BattleSequence> Steps { get; private set; } = [];

    /// <summary>Handed over as soon as clients have shown the turn.</summary>
    public IReadOnlyList<(Player By, Fighter Pet, bool IsByHand)> Caught { get; private set; } = [];

    /// <summary>Why something that a player wanted in this turn was not done.</summary>
    public IReadOnlyList<(Player Player, Other_SystemTip.request Why)> Refused { get; private set; } = [];

    /// <summary>Who has eaten in this battle, and who had lost much of his life before it.</summary>
    public readonly HashSet<Player> Fed = [], CameHurt = [];

    /// <summary>Whether the side below has won: known as soon as one side has nobody left, whoever goes before the end is shown.</summary>
    public bool? IsWon { get; private set; }

    /// <summary>Nobody runs away on this map.</summary>
    public bool IsClosed => world.Tables.GetTeamCountLimitByID((int)map) is { noExcape: true };

    public Tactics Tactics => field ??= new(world, this);

    private Random Dice => world.Dice;

    public void Add(Fighter fighter)
    {
        fighter.IsDuelling = IsDuel;
        fighter.IsTame = _fighters.Exists(f => f.Place == fighter.Place - Fighter.PetOrder && f.Attr.roleType == (long)RoleType.NPC);
        _fighters.Add(fighter);
        if (fighter is { IsCharacter: true, Player: { } player } && fighter.Attr.hp * 3 < fighter.Attr.hpMax * 2)
            CameHurt.Add(player);
    }

    /// <summary>The others see them run away in the next turn.</summary>
    public List<Fighter> Dismiss(Player player)
    {
        var gone = _fighters.Where(f => f.Player == player && !f.IsGone).ToList();
        gone.ForEach(f => (f.IsGone, f.IsMissed) = (true, f.IsCharacter));
        Judge();
        return gone;
    }

    /// <summary>Pets strike, guard and cast; the rest is for those who lead them.</summary>
    internal static bool Obeys(bool isPet, long command) =>
        command is (long)BattleCmd.STANDBY or (long)BattleCmd.ATTACK or (long)BattleCmd.DEFENSE or (long)BattleCmd.MAGIC
        || !isPet && command
            is (long)BattleCmd.ITEM or (long)BattleCmd.CALL or (long)BattleCmd.ESCAPE or (long)BattleCmd.CAPTURE or (long)BattleCmd.EQUIP;

    public bool HasAllOrders => !_fighters.Exists(f => f.AwaitsOrder);

    /// <summary>What a player tells his role, or its pet. Answers who obeys.</summary>
    public Fighter? Command(Player player, bool isPet, Order order)
    {
        if (!Obeys(isPet, (long)order.Command) || Own(player, isCharacter: !isPet) is not { } fighter)
            return null;
        fighter.Order = order;
        if (order.Command == BattleCmd.ATTACK || order.Command == BattleCmd.MAGIC
            && MagicOf(Parse(order.Arg), Parse(order.ArgEx)) is { Helps: false })
        {
            if (!isPet)
                player.LastOrder = order;
            else
                player.LastOrderOfPet = order.Command == BattleCmd.MAGIC ? order : new(BattleCmd.MAGIC, order.Target);
        }

        return fighter;
    }

    /// <summary>In place of the player. Answers who had no order yet.</summary>
    public List<Fighter> CommandByItself(Player player)
    {
        var awaited = _fighters.FindAll(f => f.Player == player && f.AwaitsOrder);
        awaited.ForEach(f => f.Order = Tactics.OrderFor(f));
        return awaited;
    }

    /// <summary>The player commands them himself after all.</summary>
    public List<Fighter> AwaitAgain(Player player)
    {
        var awaited = _fighters.FindAll(f => f.Player == player && f is { IsUp: true, Order.IsByItself: true });
        awaited.ForEach(f => f.Order = null);
        return awaited;
    }

    public void BeginTurn()
    {
        Turn++;
        Caught = [];
        foreach (var fighter in _fighters)
        {
            fighter.Order = null;
            fighter.IsGuarding = false;
            fighter.IsNew = false;
        }
    }

    /// <summary>The fast ones first, each does what it was told. Those who have no player choose for themselves.</summary>
    public void WorkOut()
    {
        (Steps, Refused) = ([], []);
        _fighters.ForEach(f => f.Follow().IsFresh = f.Attr.hp * 2 > f.Attr.hpMax);
        foreach (var missed in _fighters.Where(f => f.IsMissed))
        {
            Step(BattleCmd.ESCAPE, [missed], []).skillInfo!.escapeFlag = true;
            missed.IsMissed = false;
        }

        foreach (var fighter in _fighters.Where(f => f.IsUp))
        {
            fighter.Order ??= fighter.Player != null ? new(BattleCmd.ATTACK, Battles.AnyTarget) : Tactics.OrderFor(fighter);
            fighter.IsGuarding = fighter.Order.Command == BattleCmd.DEFENSE && CanAct(fighter) && !Has(fighter, Effect.IsConfused);
        }

        // Masters begin: one who says that he is full of burrs, or sits in a shell, is so before the first blow.
        var queue = _fighters.Where(f => f.IsUp).OrderByDescending(f => f.IsBoss && Turn == 1)
            .ThenByDescending(f => SpeedOf(f) * (0.85 + 0.3 * Dice.NextDouble())).ToList();
        while (queue.Count > 0)
        {
            var actor = queue[0];
            // A pet still does what it was told before its owner calls it back.
            if (actor.Order!.Command == BattleCmd.CALL && queue.Find(f => f.Pet != null && f.Player == actor.Player) is { } leaving)
                actor = leaving;
            queue.Remove(actor);
            if (!actor.IsUp || !_fighters.Exists(f => f.IsBelow != actor.IsBelow && f.IsUp))
                continue;
            if (CanAct(actor))
                Act(actor, queue);
        }

        PassStates();
        Judge();
    }

    private void Judge() => IsWon ??= Standing(below: false) == 0 ? true : Standing(below: true) == 0 ? false : null;
    private int Standing(bool below) => _fighters.Count(f => f.IsBelow == below && f.IsUp);

    private void Act(Fighter actor, List<Fighter> queue)
    {
        if (Has(actor, Effect.IsConfused))
        {
            Strike(actor, Any(_fighters.Where(f => f.IsUp && f != actor)), []);
            return;
        }

        var order = actor.Order!;
        switch (order.Command)
        {
            case BattleCmd.ATTACK:
                Strike(actor, Enemy(actor, order.Target), queue);
                break;
            case BattleCmd.MAGIC:
                Cast(actor, order);
                break;
            case BattleCmd.ITEM:
                UseItem(actor, order);
                break;
            case BattleCmd.CAPTURE:
                Capture(actor, order);
                break;
            case BattleCmd.CALL:
                CallPet(actor, order.Arg);
                break;
            case BattleCmd.ESCAPE:
                Flee(actor);
                break;
            case BattleCmd.EQUIP:
                var isWorn = actor.Player != null && world.Bag.Wear(actor.Player, Parse(order.Arg));
                actor.Follow();
                Step(BattleCmd.EQUIP, [actor], [new() { battleNo = actor.Place }],
                    result: isWorn ? SkillResult.SUCCESS : SkillResult.EQUIP_FAIL);
                break;
        }
    }

    /// <summary>Whether a helper leaves a pet to a player who is to catch it. Whoever has fallen needs him to win.</summary>
    public bool Leaves(Fighter helper, Fighter other) => helper is { IsBelow: true, Player: null } && IsToBeCaught(other);

    private bool IsToBeCaught(Fighter wild) => wild is { IsBelow: false, IsWild: true }
        && _fighters.Exists(f => f is { IsCharacter: true, IsUp: true, Player: { } player } && (PreyOf(player) == wild
            || player.Role.isAuto < 1 && world.Tasks.HasToCatch(player, wild.Kind!.ID) && WhyNotCatch(player, wild) == null));

    /// <summary>The wild pet that a role is to catch, as long as it can.</summary>
    public Fighter? PreyOf(Player player) => WantedBy(player) is { } wanted && WhyNotCatch(player, wanted) == null ? wanted : null;

    private static bool IsFarAhead(Player player, Fighter wild) => wild.Attr.level > player.Role.HighestLed;

    public Other_SystemTip.request? WhyNotCatch(Player player, Fighter wild) =>
        IsFarAhead(player, wild)
            ? Topic.Tell(TextId.WildPetFarAhead, wild.Attr.name, $"{wild.Attr.level}", $"{Lessons.MostAhead}")
            : world.Catching.HasRoom(player) ? null : Topic.Tell(TextId.NoRoomToCatch, wild.Attr.name);

    public Fighter? WantedBy(Player player) => player.Role.catchPetSetting is { catchPetSettingFlg: true } rule
        ? _fighters.Find(f => f is { IsBelow: false, IsUp: true, IsWild: true } && f.Kind!.ID == rule.petId) : null;

    /// <summary>Whoever is to be caught is tired by the first blows, however strong a beginner has become, and falls only to those of a
    /// later turn; nor does a blow take him away from under the net.</summary>
    private bool HoldsOut(Fighter wild) => (wild.IsFresh
            || _fighters.Exists(f => f is { IsUp: true, Order: { Command: BattleCmd.CAPTURE } net } && net.Target == wild.Place))
        && IsToBeCaught(wild);

    private void Strike(Fighter actor, Fighter? target, List<Fighter> queue)
    {
        if (target == null)
            return;

        // Companions who are about to strike the same one sometimes join in.
        List<Fighter> together = [actor];
        while (actor.Missile == 0 && together.Count < MostStrikingTogether && queue.Count > 0
            && queue[0] is { IsUp: true, Missile: 0, Order.Command: BattleCmd.ATTACK } next
            && next.IsBelow == actor.IsBelow && CanAct(next) && !Has(next, Effect.IsConfused)
            && Enemy(next, next.Order.Target) == target && Dice.Next(100) < 35)
        {
            together.Add(next);
            queue.RemoveAt(0);
        }

        var protector = together.Count == 1 && actor.Missile == 0 ? ProtectorOf(target, actor) : null;
        target = protector ?? target;
        var damage = together.Sum(f => Damage(f, target, 1, null));
        var hit = Hurt(actor, target, together.Count > 1 ? damage * 11 / 10 : damage, BattleDamage.PHYSICAL, mayMiss: together.Count == 1);
        hit.protectRoleStatus = protector != null;
        if (together.Count == 1 && actor.Missile == 0 && target.IsUp && CanAct(target) && hit.damage > 0 && !target.IsBoss
            && Dice.Next(100) < 8 && !HoldsOut(actor))
            StrikeBack(actor, target, hit);
        var step = Step(BattleCmd.ATTACK, together, [hit], PlainSkill, 1);
        if (actor.Missile > 0)
            (step.skillInfo!.isRemoteWapon, step.skillInfo.weaponType) = (true, actor.Missile);
        if (actor.Kind != null && Dice.Next(100) < 6)
            step.skillInfo!.aiId = Dice.Next(1, 4);
    }

    /// <summary>Now and then a pet takes the blow that was meant for its owner, the more often the more it is attached to him.</summary>
    private Fighter? ProtectorOf(Fighter owner, Fighter attacker) =>
        owner.IsCharacter && _fighters.Find(f => f.Player == owner.Player && f is { Pet: not null, IsUp: true }) is { } pet
            && pet != attacker && CanAct(pet) && Dice.Next(LoyaltyOfAll) < pet.Pet!.allegiance ? pet : null;

    private void StrikeBack(Fighter actor, Fighter target, BattleDamageInfo hit)
    {
        hit.beatBackFlg = true;
        hit.beatBackDamge = actor.Feels(Covers.LeftBehindBarrier(actor, Damage(target, actor, 0.5, null), BattleDamage.PHYSICAL));
        actor.Attr.hp = Math.Max(0, actor.Attr.hp - hit.beatBackDamge);
        hit.beatBackDie = actor.Attr.hp == 0;
    }

    private void Capture(Fighter actor, Order order)
    {
        if (actor.Player is not { } player)
            return;
        // Whoever wanted this one doesn't want another.
        if (_fighters.Find(f => f.Place == order.Target && f.IsUp && f.IsBelow != actor.IsBelow) is not { } target)
        {
            Step(BattleCmd.MAGIC, [actor], [], result: SkillResult.NO_TARGET);
            return;
        }

        if (target.IsWild && IsFarAhead(player, target))
        {
            Refused = [.. Refused, (player, WhyNotCatch(player, target)!)];
            return;
        }

        var result = IsDuel ? SkillResult.CAPTURE_NOT_PVE
            : target.Kind == null ? SkillResult.CAPTURE_NOT_MONSTER
            : !target.IsWild ? SkillResult.CAPTURE_NOT_ALLOW
            : !world.Catching.HasRoom(player) ? SkillResult.CAPTURE_PET_FULL
            : Dice.NextDouble() < (player.HasLuck(LuckType.WillingPets) ? 0.1 : 0)
                + Belongings.ChanceToCatch(target.Kind, target.Attr, world.Catching.ThrowNet(player, target.Kind, order.IsByItself))
                ? SkillResult.SUCCESS : SkillResult.CAPTURE_FAIL;
        Step(BattleCmd.CAPTURE, [actor], [new() { battleNo = target.Place }], result: result);
        if (result != SkillResult.SUCCESS)
            return;
        target.IsGone = true;
        Caught = [.. Caught, (player, target, !order.IsByItself)];
    }

    private void CallPet(Fighter actor, string index)
    {
        if (actor.Player is not { } player)
            return;
        var pet = player.Pets.GetValueOrDefault(Parse(index));
        if (pet != null && (pet == actor.Ridden || pet.battleHp <= 0))
        {
            Refuse(player, pet == actor.Ridden ? TextId.PetCarriesYou : TextId.PetCannotFight, pet.name);
            return;
        }

        foreach (var old in _fighters.Where(f => f.Player == player && f.Pet != null && !f.IsGone).ToList())
        {
            old.Keep();
            old.Pet!.status = (long)PetStatus.REST;
            old.IsGone = true;                                             // it may still have been about to strike
            _fighters.Remove(old);
            Pets.Tell(player, old.Pet);
        }

        var hit = new BattleDamageInfo { battleNo = actor.Place };
        if (pet != null)
        {
            // One caught in this battle stands by as well.
            foreach (var other in player.Pets.Values.Where(p => p.status == (long)PetStatus.BATTLE))
            {
                other.status = (long)PetStatus.REST;
                Pets.Tell(player, other);
            }

            pet.status = (long)PetStatus.BATTLE;
            var called = Fighter.Of(player, pet, actor.Place, pet.battleHp);
            called.IsNew = true;
            Add(called);
            hit.roleCallInfo = called.Record(canCommand: true);
            Pets.Tell(player, pet);
        }

        Step(BattleCmd.CALL, [actor], [hit]);
    }

    private void Flee(Fighter actor)
    {
        var isScared = actor.Player == null;
        var fastest = _fighters.Where(f => f.IsBelow != actor.IsBelow && f.IsUp).Max(SpeedOf);
        var isAway = isScared || !IsClosed && Dice.NextDouble() < Math.Clamp(0.6 + 0.4 * (SpeedOf(actor) - fastest) / fastest, 0.3, 0.95);
        var step = Step(isScared ? BattleCmd.NONOESCAPE : BattleCmd.ESCAPE, [actor], []);
        step.skillInfo!.escapeFlag = isAway;
        if (!isAway)
            return;
        actor.IsGone = true;
        foreach (var pet in _fighters.Where(f => actor.Player != null && f.Player == actor.Player))
            pet.IsGone = true;
    }

    public Fighter? Own(Player player, bool isCharacter) =>
        _fighters.Find(f => f.Player == player && f.IsCharacter == isCharacter && f.IsUp);

    public Fighter? Any(IEnumerable<Fighter> fighters) => fighters.ToList() is { Count: > 0 } all ? all[Dice.Next(all.Count)] : null;

    /// <summary>The one who was chosen, or anybody else who still stands.</summary>
    public Fighter? Enemy(Fighter actor, long place)
    {
        var enemies = _fighters.Where(f => f.IsBelow != actor.IsBelow && f.IsUp && !Leaves(actor, f)).ToList();
        return enemies.Find(f => f.Place == place) ?? AnyToHurt(enemies);
    }

    private void Refuse(Player player, TextId why, params string[] values) => Refused = [.. Refused, (player, Topic.Tell(why, values))];

    private BattleSequence Step(BattleCmd kind, List<Fighter> actors, List<BattleDamageInfo> hits, long skillId = 0, long level = 0,
        SkillResult result = SkillResult.SUCCESS)
    {
        foreach (var hit in hits)
        {
            if (_fighters.Find(f => f.Place == hit.battleNo) is { Shield: > 0 } shielded)
                hit.shieldAbsorb = shielded.Shield;
        }

        var step = Sequence(kind, actors, hits, skillId, level);
        step.skillInfo!.skillResult = (long)result;
        Steps.Add(step);
        return step;
    }

    private BattleSequence Sequence(BattleCmd kind, List<Fighter> actors, List<BattleDamageInfo> hits, long skillId, long level) => new()
    {
        attackNos = [.. actors.Select(a => a.Place)],
        skillInfo = new BattleSeqSkillInfo { skillType = (long)kind, skillId = skillId, skillLevel = level }.Take(Covers.Shown),
        damageInfos = hits.Count > 0 ? [new() { defenseDamages = hits }] : null,
    };
}
