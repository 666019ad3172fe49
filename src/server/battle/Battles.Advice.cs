namespace Server;

// What the beaten are told: the first thing of a list that they lack, and where they get it. Who has done it hears the next one.
public sealed partial class Battles
{
    /// <summary>Gear from ten levels ago: nobody has to hurry with less.</summary>
    private const int Outgrown = 9;

    private const int MostPieces = 6, Provisions = 5, LevelsBehind = 5, LongestMemory = 5;
    private const double MuchBetter = 1.25, MuchGear = 0.33;

    /// <summary>So many victories are routine. They are counted anew whenever a pet is offered an aura.</summary>
    private const long Routine = 10;

    private static readonly Once Named = new("hint", Each.Account, Per.Ever);

    /// <summary>What many winners overlook, each named once, when it would have helped.</summary>
    internal SprotoTypeBase? Hint(Player winner, Battlefield battle)
    {
        var (role, isClose) = (winner.Role, winner.Role.hp * 3 < winner.Role.hpMax);
        var heals = role.battleSetting is { hpItemCmdFlg: true } or { hpRoleCmdFlg: true };
        (TextId Text, bool Helps)[] hints =
        [
            (TextId.HintOfHealing, isClose && role.isAuto >= 1 && !heals),
            (TextId.HintOfCompanions, isClose && battle.Fighters.All(f => !f.IsBelow || f.Player == winner)),
            (TextId.HintOfFastFights, winner.Victories >= Routine && role is { isAuto: >= 1, autoEncountFlag: true, fastBattleFlg: false }),
        ];
        var text = hints.FirstOrDefault(hint => hint.Helps && !World.Ledger.Has(winner, Named, (long)hint.Text)).Text;
        if (text == 0 || !winner.Hears)
            return null;
        World.Ledger.Note(winner, Named, (long)text);
        return Tell(text);
    }

    private string Advise(Player beaten, Battlefield battle)
    {
        var advice = Lacks(beaten, battle).OfType<string>().MinBy(beaten.Advised.LastIndexOf)!;
        beaten.Advised = [.. beaten.Advised.TakeLast(LongestMemory), advice];
        return advice;
    }

    private IEnumerable<string?> Lacks(Player beaten, Battlefield battle)
    {
        var (role, meal) = (beaten.Role, BestMealOf(beaten));
        var oldest = battle.Fighters.Where(f => !f.IsBelow).Max(f => f.Attr.level);
        yield return role.IsNoMatchFor(oldest) ? Tables.Both(TextId.AdviceToTurnBack, oldest) : null;
        yield return battle.CameHurt.Contains(beaten) ? AdviseHealer(role) : null;
        yield return AnswerTo(battle);
        yield return role.potentialPoint >= RolePoints.Many ? Tables.Both(TextId.AdviceToSpendPoints, role.potentialPoint) : null;
        yield return AdviseGear(beaten, leastGain: MuchGear);
        yield return meal == null ? AdviseFood(role) : battle.Fed.Contains(beaten) || role.battleSetting?.hpItemCmdFlg == true ? null
            : Tables.Both(role.isAuto >= 1 ? TextId.AdviceToLetEat : TextId.AdviceToEat, meal.Name);
        yield return AdvisePet(beaten, battle);
        yield return battle.Fighters.Any(f => f.IsBelow && f.Player != beaten) ? null : Tables.Both(TextId.AdviceToBringCompanions);
        yield return AdviseGear(beaten, leastGain: 0);
        yield return Tables.Both(TextId.AdviceToAim);
    }

    /// <summary>What helps against the enemy: a master's own skills count before those of his company.</summary>
    private string? AnswerTo(Battlefield battle) =>
        (from foe in battle.Fighters
         where !foe.IsBelow && foe.Kind != null
         orderby foe.IsBoss descending
         from skill in foe.Attr.skills.OrEmpty()
         let magic = Magic.Of(Tables, skill.skillId, skill.skillLevel)
         where magic?.Work.answer > 0
         select Tables.Both((TextId)magic.Work.answer, foe.Attr.name, magic.Row.Name)).FirstOrDefault();

    /// <summary>The nearest on this map, or else in the town.</summary>
    private string? AdviseHealer(RoleAttr role)
    {
        bool Heals(NpcDefine npc) => npc.visable
            && npc.script.OrEmpty().Exists(line => Tables.GetNpcScriptByID(line)?.script?.func == "resetHpMp");
        var healers = Tables.Npc.Where(Heals).ToLookup(npc => (long)npc.map);
        var (map, x, y) = Tables.InTheOpen(role.map, role.nowPos.x, role.nowPos.y) is var here && healers.Contains(here.Map) ? here
            : (World.StartMap, World.StartX, World.StartY);
        return healers[map].MinBy(npc => Math.Max(Math.Abs(npc.x - x), Math.Abs(npc.y - y))) is { } healer
            ? Tables.Both(TextId.AdviceToRest, World.Walking.NameOf(map), healer.Name) : null;
    }

    private ItemDefine? BestMealOf(Player player) => player.Items.Values
        .Where(item => player.Belongings.WhyNot(item, Aim.Use) == 0 && Magic.Of(Tables, item) is { RestoresLife: true })
        .Select(item => Tables.GetItemByID(item.itemId)!).MaxBy(kind => kind.price);

    /// <summary>What is sold for stones where the role has come already, and by whom.</summary>
    private IEnumerable<(NpcDefine Seller, ItemDefine Kind, long Price)> GoodsFor(RoleAttr role) =>
        from npc in Tables.Npc
        where npc.visable && Tables.LevelOf(npc.map) <= role.level
        from good in npc.npcArgs.OrEmpty()
        where good.itemId > 0 && good.currency == currencyType.stone
        let kind = Tables.GetItemByID(good.itemId)
        where kind != null && kind.level <= role.level
        select (npc, kind, (long)good.price);

    /// <summary>The best that leaves something for gear, or else the cheapest.</summary>
    private string? AdviseFood(RoleAttr role) =>
        GoodsFor(role).Where(good => good.Price * Provisions <= role.stone
                && Magic.Of(Tables, new ItemInfo { itemId = good.Kind.ID }) is { RestoresLife: true })
            .OrderByDescending(good => good.Price * Provisions * 4 <= role.stone ? good.Price : -good.Price)
            .FirstOrDefault() is { Kind: { } meal, Seller: var seller }
            ? Tables.Both(TextId.AdviceToBringFood, World.Walking.NameOf(seller.map), seller.Name, meal.Name) : null;

    /// <summary>The best that he can pay for, where he wears nothing or has outgrown it, if it adds so much to what he wears.</summary>
    private string? AdviseGear(Player beaten, double leastGain)
    {
        var worn = beaten.Belongings.KindsWorn.ToLookup(PlaceOf);
        bool IsBetter(ItemDefine kind) => PlaceOf(kind) > ItemStorge.ITEM_DEPOT && kind.level <= beaten.Role.level
            && worn[PlaceOf(kind)].All(old => old.level + Outgrown <= kind.level);
        var forgotten = beaten.Items.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG)
            .Select(item => Tables.GetItemByID(item.itemId)).OfType<ItemDefine>().FirstOrDefault(IsBetter);
        if (forgotten != null)
            return Tables.Both(TextId.AdviceToWear, forgotten.Name);

        var (left, chosen) = (beaten.Role.stone, new List<(NpcDefine Seller, ItemDefine Kind, long Price)>());
        var places = GoodsFor(beaten.Role).Where(good => good.Price <= left && IsBetter(good.Kind)).GroupBy(good => PlaceOf(good.Kind))
            .Select(goods => goods.OrderByDescending(good => worn[goods.Key].Any(old => old.type == good.Kind.type))
                .ThenByDescending(good => HelpOf(good.Kind)).First());
        foreach (var good in places.OrderByDescending(good => HelpOf(good.Kind)))
        {
            if (good.Price > left || chosen.Count == MostPieces || chosen.Exists(other => other.Seller != good.Seller))
                continue;
            chosen.Add(good);
            left -= good.Price;
        }

        var gain = chosen.Sum(good => HelpOf(good.Kind) - worn[PlaceOf(good.Kind)].Sum(HelpOf));
        return gain <= leastGain * worn.Sum(old => old.Sum(HelpOf)) ? null
            : Tables.Both(TextId.AdviceToBuyGear, World.Walking.NameOf(chosen[0].Seller.map), chosen[0].Seller.Name,
                string.Join('、', chosen.Select(good => good.Kind.Name)));
    }

    private static ItemStorge PlaceOf(ItemDefine kind) => ((ItemType)kind.type).Place();

    private static double HelpOf(ItemDefine kind) =>
        kind.physicalAttackMin + kind.physicalDefenseMin + kind.agileMin / 2.0 + kind.hpMin / 5.0;

    /// <summary>The one that does best against the strongest of the enemies stands beside him, and has grown with him.</summary>
    private string? AdvisePet(Player beaten, Battlefield battle)
    {
        var foe = battle.Fighters.Where(f => !f.IsBelow).MaxBy(f => f.Attr.hpMax)!.Attr;
        double WorthOf(PetInfo? pet) => pet == null ? 0
            : (pet.physicalAttack + pet.physicalDefense + pet.hpMax / 5.0)
                * (pet.ElementsIn(Tables) is var of ? Battlefield.Advantage((of[0], of[1], of[2], of[3]), foe) : 1);
        var (present, best) = (PetOf(beaten), beaten.Pets.Values.Where(pet => !pet.isFusionEgg && pet.status != (long)PetStatus.RIDE)
            .MaxBy(WorthOf));
        return best == null ? Tables.Both(TextId.AdviceToCatch)
            : WorthOf(best) > WorthOf(present) * MuchBetter ? Tables.Both(TextId.AdviceToCallPet, best.name, best.level)
            : present!.level + LevelsBehind < beaten.Role.level ? Tables.Both(TextId.AdviceToRaisePet, present.name, present.level) : null;
    }
}

public sealed partial class Player
{
    /// <summary>What he was told after the last defeats. He hears it again once there is nothing else to say, whether he has done it or
    /// couldn't.</summary>
    internal List<string> Advised = [];
}
