namespace Server;

/// <summary>What those do whom nobody commands. Roles and their pets go by the rules that their player has made for that.</summary>
internal sealed class Tactics(World world, Battlefield battle)
{
    private const long OwnRole = 1, OwnPet = 2, AnyEnemy = 3, AnyFriend = 4;

    public Order OrderFor(Fighter f) => (f.Player == null ? OfPlayerless(f) : OfPlayers(f)) with { IsByItself = true };

    private Order OfPlayerless(Fighter fighter)
    {
        if (fighter is { IsWild: true, IsBelow: false } && fighter.Attr.hp * 5 < fighter.Attr.hpMax && world.Dice.Next(100) < 8)
            return new(BattleCmd.ESCAPE, 0);
        var spells = fighter.Attr.skills.OrEmpty().Select(s => battle.MagicOf(s.skillId, s.skillLevel)).OfType<Magic>()
            .Where(magic => battle.RefusalOf(fighter, magic) == SkillResult.SUCCESS).ToList();
        var isIdle = !battle.Fighters.Any(f => f.IsBelow != fighter.IsBelow && f.IsUp && !battle.Leaves(fighter, f));
        if (isIdle)
            spells.RemoveAll(magic => !magic.Helps);
        // Each has something that it is good for, and does it first. Whoever has drawn back strikes.
        var needed = battle.IsCharged(fighter) ? [] : spells.FindAll(magic => IsWanted(fighter, magic));
        if (needed.Count == 0)
            spells.RemoveAll(magic => magic.Helps);
        else
            spells = needed;
        var eagerness = needed.Count == 0 ? fighter.IsBoss ? 50 : 25 : fighter.IsBoss && battle.Turn == 1 ? 100 : 75;
        return spells.Count > 0 && world.Dice.Next(100) < eagerness && spells[world.Dice.Next(spells.Count)] is var spell
            ? new(BattleCmd.MAGIC, Battles.AnyTarget, $"{spell.Kind.ID}", $"{spell.Level}")
            : new(isIdle ? BattleCmd.DEFENSE : BattleCmd.ATTACK, Battles.AnyTarget);
    }

    /// <summary>Life and mana for whoever lacks much of them; a state or a cover as long as nobody there has it.</summary>
    private bool IsWanted(Fighter f, Magic magic)
    {
        var aimedAt = battle.Fighters.Where(other => !other.IsGone && other.IsUp != magic.Revives
            && (other.IsBelow == f.IsBelow) == magic.Helps && (magic.Helps || !other.IsBoss)
            && Battlefield.IsAimedAt((BattleTarget)magic.Kind.target, f, other)).ToList();
        return magic.Feeds || magic.Revives ? aimedAt.Exists(other => battle.PartLeft(other, magic) < 0.5)
            : magic.Work is not { state: 0, raises: skillRaises.nothing } && aimedAt.Count > 0
                && !aimedAt.Exists(other => battle.HasAlready(other, magic));
    }

    /// <summary>What is to be caught is caught once nothing more urgent is to be done.</summary>
    private Order OfPlayers(Fighter f)
    {
        var (player, rules) = (f.Player!, f.Player!.Role.battleSetting ?? new());
        var prey = battle.PreyOf(player);
        var isWeak = prey != null && player.Belongings.IsWorthANet(prey.Attr);
        if (!f.IsCharacter)
            return OfPet(f, rules) ?? (isWeak ? new(BattleCmd.DEFENSE, 0)
                : AsToldLast(f, player.LastOrderOfPet, player.PetGoesOnAsTold)
                ?? Standing(f, player.Role.petAutoCmdType, player.Role.petAutoCmdArg, rules.petCmdArgTargetRule, prey));
        return Flees(player) ? new(BattleCmd.ESCAPE, 0)
            : OfRole(f, rules, prey) ?? (isWeak ? new(BattleCmd.CAPTURE, prey!.Place)
                : AsToldLast(f, player.LastOrder, player.GoesOnAsTold)
                ?? Standing(f, player.Role.autoCmd, player.Role.autoCmdArg, rules.roleCmdArgTargetRule, prey));
    }

    /// <summary>For whoever commands himself, and has lost his line, or looks elsewhere for a while. The same enemy is meant as long as
    /// he stands.</summary>
    private Order? AsToldLast(Fighter f, Order? last, bool goesOn) => !goesOn || f.Player!.Role.isAuto >= 1 || last == null ? null
        : Standing(f, (long)last.Command, last.Arg, rule: 0,
            battle.Fighters.FirstOrDefault(other => other.Place == last.Target && other.IsBelow != f.IsBelow && other.IsUp));

    /// <summary>From what has jumped out of the grass, unless it is to be caught;
    /// nobody runs away from those whom he has challenged.</summary>
    public bool Flees(Player player) =>
        player.Role.battleSetting?.isAutoEscape == true && !battle.IsClosed && battle.PreyOf(player) == null
            && battle.Fighters.All(f => f.IsBelow || f.IsWild);

    private Order? OfRole(Fighter f, RoleAttr.battleSettingInfo rules, Fighter? prey)
    {
        if (battle.Turn == 1 && rules.firstRoleCmdFlg)
            return Standing(f, rules.firstRoleCmd, rules.firstRoleCmdArg, rules.firstRoleCmdArgTargetRule, prey);
        var player = f.Player!;
        return (rules.reviveRoleFlg
                ? ToFallen(f, rules.reviveTargetRule, place => Remedy(f, rules.reviveRoleCmdArg, magic => magic.Revives, place)) : null)
            ?? (rules.reviveItemFlg
                ? ToFallen(f, rules.reviveItemTargetRule, place => Thing(player, magic => magic.Revives ? 1 : 0, missing: 1, place)) : null)
            ?? Heal(f, rules)
            ?? (rules.mpRoleCmdFlg && LacksMana(f, rules.mpRoleMpRolePer)
                ? Remedy(f, rules.mpRoleCmdArg, magic => magic.RestoresMana, f.Place) : null)
            ?? (rules.MpRoleItemFlg && LacksMana(f, rules.MpRoleItemPer)
                ? Thing(player, magic => magic.Mana(f.Attr.mpMax), f.Attr.mpMax - f.Attr.mp, f.Place) : null);
    }

    /// <summary>By the skill, unless there is something to eat that does more.</summary>
    private Order? Heal(Fighter f, RoleAttr.battleSettingInfo rules)
    {
        var player = f.Player!;
        var hurt = rules.hpRoleCmdFlg ? Patient(player, rules.hpRoleHpRolePer, rules.hpRoleHpPetPer, rules.hpRoleHpRidePer) : null;
        var spell = hurt == null ? null : Remedy(f, rules.hpRoleCmdArg, magic => magic.RestoresLife, hurt.Place);
        var healed = spell == null ? 0
            : battle.MagicOf(Battlefield.Parse(spell.Arg), Battlefield.Parse(spell.ArgEx))!.Life(hurt!.Feels(f.Attack));
        long Life(Magic meal) => meal.RestoresLife && meal.Life(f.Attack) is var life && life > healed ? life : 0;
        var meal = rules.hpItemCmdFlg && Patient(player, rules.hpItemHpRolePer, rules.hpItemHpPetPer, rules.hpItemHpRidePer) is { } weak
            && Missing(weak) is var missing && missing > healed ? Thing(player, Life, missing, weak.Place) : null;
        return meal ?? spell;
    }

    private Order? OfPet(Fighter f, RoleAttr.battleSettingInfo rules)
    {
        if (battle.Turn == 1 && rules.firstPetCmdFlg)
            return Standing(f, rules.firstPetCmd, rules.firstPetCmdArg, rules.firstPetCmdArgTargetRule, null);
        var owner = battle.Own(f.Player!, isCharacter: true);
        return (rules.hpPetCmdFlg && Patient(f.Player!, rules.hpPetHpRolePer, rules.hpPetHpPetPer, rules.hpPetHpRidePer) is { } hurt
            ? Remedy(f, rules.hpPetCmdArg, magic => magic.RestoresLife, hurt.Place) : null)
            ?? (rules.mpPetCmdFlg && owner != null && LacksMana(owner, rules.mpPetMpRolePer)
                ? Remedy(f, rules.mpPetCmdArg, magic => magic.RestoresMana, owner.Place) : null);
    }

    /// <summary>Without the magic for his skill a role strikes; a pet does its best. What is to be caught is
    /// struck first, unless the player wants it otherwise.</summary>
    private Order Standing(Fighter f, long command, string? skill, long rule, Fighter? prey)
    {
        var place = rule switch
        {
            OwnRole => battle.Own(f.Player!, isCharacter: true)?.Place,
            OwnPet => battle.Own(f.Player!, isCharacter: false)?.Place,
            AnyEnemy => battle.Enemy(f, Battles.AnyTarget)?.Place,
            AnyFriend => battle.Any(battle.Fighters.Where(one => one.IsBelow == f.IsBelow && one.IsUp && one.Player != f.Player))?.Place,
            _ => prey?.Place,
        } ?? Battles.AnyTarget;
        return command switch
        {
            (long)BattleCmd.DEFENSE or (long)BattleCmd.ESCAPE => new((BattleCmd)command, 0),
            (long)BattleCmd.MAGIC when f.Pet != null && Magic.OfPet(world.Tables, skill, Able(f)) is { } best => Cast(best, place),
            (long)BattleCmd.MAGIC when Skill(f, skill, place) is { } cast => cast,
            _ => new(BattleCmd.ATTACK, place),
        };
    }

    /// <summary>The role or its pet, if one of them or the mount has less life than it should.</summary>
    private Fighter? Patient(Player player, long ofRole, long ofPet, long ofMount)
    {
        var (role, pet) = (battle.Own(player, isCharacter: true), battle.Own(player, isCharacter: false));
        if (role != null && (IsBelow(role.Attr, ofRole) || role.Mount is { hp: > 0 } mount && IsBelow(mount, ofMount)))
            return role;
        return pet != null && IsBelow(pet.Attr, ofPet) ? pet : null;
    }

    private static long Missing(Fighter f) =>
        Math.Max(f.Attr.hpMax - f.Attr.hp, f.Mount is { hp: > 0 } mount ? mount.hpMax - mount.hp : 0);

    private static bool IsBelow(RoleAttr of, long share) => of.hp * 100 < of.hpMax * share;

    /// <summary>Nobody can have more than he has room for.</summary>
    private static bool LacksMana(Fighter f, long least) => f.Attr.mp < Math.Min(least, f.Attr.mpMax);

    private Order? ToFallen(Fighter f, long rule, Func<long, Order?> help) =>
        battle.Any(battle.Fighters.Where(other => other.IsBelow == f.IsBelow && other is { IsGone: false, IsUp: false } && rule switch
        {
            OwnPet => other.Player == f.Player && !other.IsCharacter,
            AnyEnemy => false,
            AnyFriend => other.Player != f.Player,
            _ => true,
        })) is { } fallen ? help(fallen.Place) : null;

    /// <summary>As well as it is known now, whatever level it had when the player chose it.</summary>
    private Order? Skill(Fighter f, string? skill, long place) =>
        Able(f).Find(s => $"{s.skillId}" == skill) is { } known ? Cast(known, place) : null;

    private static Order Cast(SkillInfo skill, long place) => new(BattleCmd.MAGIC, place, $"{skill.skillId}", $"{skill.skillLevel}");

    /// <summary>The skills that somebody can use now.</summary>
    private List<SkillInfo> Able(Fighter f) => f.Attr.skills.OrEmpty().FindAll(s =>
        battle.MagicOf(s.skillId, s.skillLevel) is { } magic && battle.RefusalOf(f, magic) == SkillResult.SUCCESS);

    /// <summary>The chosen skill, or the first that does the same where somebody doesn't know it,
    /// another pet say. So the helper's window shows it.</summary>
    private Order? Remedy(Fighter f, string? skill, Func<Magic, bool> does, long place)
    {
        var known = f.Attr.skills.OrEmpty().Where(s => battle.MagicOf(s.skillId, s.skillLevel) is { } magic && does(magic)).ToList();
        return (known.Find(s => $"{s.skillId}" == skill) ?? known.FirstOrDefault()) is { } best ? Skill(f, $"{best.skillId}", place) : null;
    }

    /// <summary>The smallest thing from the bag that restores all that is missing, or else the largest.</summary>
    private Order? Thing(Player player, Func<Magic, long> restores, long missing, long place)
    {
        long Beyond(ItemInfo item) => restores(Magic.Of(world.Tables, item)!) - missing;
        return world.Bag.Remedies(player, magic => restores(magic) > 0).OrderBy(item => Beyond(item) < 0)
            .ThenBy(item => Math.Abs(Beyond(item))).FirstOrDefault() is { } best ? new(BattleCmd.ITEM, place, $"{best.itemIndex}") : null;
    }
}

public sealed partial class Player
{
    /// <summary>How the player last let the role, or its pet, harm others. A pet that was only to strike is free to do more.</summary>
    internal Order? LastOrder, LastOrderOfPet;

    /// <summary>He has chosen no standing command yet: a role that begins to fight by itself does what it was told last.</summary>
    [Kept] internal bool GoesOnAsTold;

    /// <summary>The same for its pets, and how it is known of roles that are older than these words.</summary>
    [Kept] internal bool HasChosenCommand, HasChosenForPet;

    /// <summary>What its pets do by themselves is what they were told last, not what he has chosen.</summary>
    [Kept] internal bool HasPetTakenOver;

    internal bool PetGoesOnAsTold => !HasChosenForPet && (HasPetTakenOver || string.IsNullOrEmpty(Role.petAutoCmdArg));
}
