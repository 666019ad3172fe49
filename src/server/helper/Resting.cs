/*
 * Carries out the standing orders of roles that are free: eating, calling pets to ride or fight,
 * feeding, healing and drinking. The Set handlers store these orders, mostly in
 * role.wgNomalSetting through Keep. Pass calls Care at intervals for online players, and Care does
 * what the settings ask for in a fixed order. Forget and Obey adapt the settings when a pet goes
 * or is given another task, so that the next round of Care does not work against it.
 */
namespace Server;

/// <summary>What is done for roles between battles.</summary>
internal sealed class Resting(World world) : Topic(world)
{
    private const double Pause = 1;
    /// <summary>
    /// A share in percent, as Pieces expects it.
    /// </summary>
    private const long HungryBelow = 50;

    /// <summary>
    /// Seconds until the next round, shared by all players. It starts at 0, so the first Pass
    /// already does a round.
    /// </summary>
    private double _left;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingHandlePet.request q)
    {
        // Request and role use different row types, so the rows are rebuilt one by one.
        if (q.HasAutoChangeFightPetSet)
            (player.Role.wgNomalSetting ??= new()).autoChangeFightPetSet = q.autoChangeFightPetSet?.ToDictionary(pet => pet.Key,
                pet => new RoleAttr.autoChangeFightPetSetInfo { petIndex = pet.Value.petIndex, level = pet.Value.level });
        // A pet that can't be ridden does not refuse the whole request: the player is told why,
        // and the earlier mount is put back into the request before it is stored.
        if (q.HasRidePetIndex && ByNumber(player, q.ridePetIndex) is { } mount
            && player.Belongings.WhyNotRide(mount) is not 0 and var fault)
        {
            yield return Tell(fault, mount.name);
            q.ridePetIndex = player.Role.wgNomalSetting?.ridePetIndex ?? 0;
        }

        var change = Keep(player, q);
        // One pet can't do both; the last choice counts.
        var settings = change.roleAttr.wgNomalSetting;
        // If pet 7 is ridden and the request makes 7 the fighter, riding becomes 0. If the request
        // names only the mount, the fighter becomes 0. A request that names the same pet for both
        // keeps it as fighter.
        if (settings.ridePetIndex == settings.fightPetIndex && q.HasFightPetIndex)
            settings.ridePetIndex = 0;
        else if (settings.ridePetIndex == settings.fightPetIndex)
            settings.fightPetIndex = 0;
        // A fighter other than the one the raising plan would pick ends the plan, or the next
        // round would call the plan's pet again.
        if (q.HasFightPetIndex && settings.fightPetIndex > 0 && NextFighter(player, settings) is { } next
            && next.uniqueIndex != settings.fightPetIndex)
            EndPlan(player, settings);
        // The message holds the same settings object as the role, so the corrections above are in
        // it. It must not go out before them.
        yield return change;
        yield return new WaiGua_NomalSettingHandlePet.response { isOK = true };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingEatExpItem.request q)
    {
        // This has to precede Keep, which stores what is in the request by then.
        Emptied.Clear(q);
        return [Keep(player, q), new WaiGua_NomalSettingEatExpItem.response { isOK = true }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingHandleHeal.request q) =>
        [Keep(player, q), new WaiGua_NomalSettingHandleHeal.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_AutoEatOffLineItem.request q)
    {
        // This flag lies on the role itself, not in wgNomalSetting, so Keep is not used.
        player.Role.autoEatOffLineItem = q.flg;
        return [player.Changed(new() { autoEatOffLineItem = q.flg }),
            new WaiGua_AutoEatOffLineItem.response { isOK = true }];
    }

    internal override void Pass(double seconds)
    {
        _left -= seconds;
        if (_left > 0)
            return;
        // Time overrun is dropped, so a long step still brings a single round.
        _left = Pause;
        // The list is a copy, so that Care may change things without disturbing the loop.
        foreach (var player in Players.Values.Where(p => p.Online && (p.Role.eatMeatFlag || p.Role.wgNomalSetting != null)).ToList())
            Care(player);
    }

    /// <summary>Everything that the role's settings ask for and that can be done now.</summary>
    internal void Care(Player player)
    {
        if (!IsFree(player))
            return;
        var role = player.Role;
        // One kind of food serves role and pet, so the larger need decides. With life 30 of 200,
        // half is 100 and 70 are lacking; food worth 40 gives 2 pieces, as Pieces rounds up.
        if (role.eatMeatFlag)
            Restore(player, food => food.RestoresLife, food => food.Life(role.physicalAttack) is var life
                && Battles.PetOf(player) is { } pet
                    ? Math.Max(Pieces(role.hp, role.hpMax, HungryBelow, life), Pieces(pet.hp, pet.hpMax, HungryBelow, life))
                    : Pieces(role.hp, role.hpMax, HungryBelow, life));
        // Eating needs only its own flag; all that follows needs the settings.
        if (role.wgNomalSetting is not { } settings)
            return;
        // The raising plan goes before the chosen fighter, who counts when the plan is off or has
        // nobody left.
        var fighter = NextFighter(player, settings) ?? ByNumber(player, settings.fightPetIndex);
        // The window names the one that fights.
        if (settings.fightPetIndex > 0 && fighter != null && fighter.uniqueIndex != settings.fightPetIndex
            && fighter.uniqueIndex != settings.ridePetIndex)
        {
            // This happens only on a change, or the settings would be sent in each round.
            settings.fightPetIndex = fighter.uniqueIndex;
            player.TellSelf(new() { wgNomalSetting = settings });
        }

        // A pet that is both mount and fighter by now is left to fight.
        if (ByNumber(player, settings.ridePetIndex) is { } mount && mount != fighter && player.Belongings.MountFor(mount) != 0)
            Call(player, mount, PetStatus.RIDE);
        Call(player, fighter, PetStatus.BATTLE);
        // Feeding follows the calls, so that it asks for the role's pet after they have changed
        // who is out.
        if (settings.autoEatExpItemFlg)
            Feed(player, settings);
        if (settings.autoRoleSkillHealFlg)
            Heal(player, settings);
        if (settings.autoItemMpFlg)
            Drink(settings.autoItemMpPer);
        // With few places left in the bag, mana is filled up to the full, which uses up more
        // drinks.
        if (settings.autoUseMpItemBagFullFlg && player.Belongings.FreePlaces <= settings.autoUseMpItemBagFullNum)
            Drink(upTo: 100);

        void Drink(long upTo) => Restore(player, drink => drink.RestoresMana,
            drink => Pieces(role.mp, role.mpMax, upTo, drink.Mana(role.mpMax)));
    }

    /// <summary>
    /// Numbers here are uniqueIndex, whereas the raising plan is keyed by petIndex. 0 means that no
    /// pet is chosen.
    /// </summary>
    private static PetInfo? ByNumber(Player player, long number) =>
        number > 0 ? player.Pets.Values.FirstOrDefault(pet => pet.uniqueIndex == number) : null;

    /// <summary>The one that fights goes on until it has its level; then comes the first that hasn't.</summary>
    private static PetInfo? NextFighter(Player player, RoleAttr.wgNomalSettingInfo settings)
    {
        if (!settings.autoChangeFightPetFlg)
            return null;
        // A pet without an entry compares as false and drops out. With 30 wanted, a pet of level
        // 29 stays in and one of level 30 is done.
        List<PetInfo> growing = [.. player.Pets.Values.Where(pet => !pet.isFusionEgg &&
            settings.autoChangeFightPetSet.OrEmpty().GetValueOrDefault(pet.petIndex)?.level > pet.level).OrderBy(pet => pet.petIndex)];
        // The pet already fighting is preferred, or one with a lower petIndex would push it out
        // halfway.
        return growing.Find(pet => pet.status == (long)PetStatus.BATTLE) ?? growing.FirstOrDefault();
    }

    /// <summary>Whoever comes to its place is not the one that was to be raised, to be ridden or to fight.</summary>
    internal void Forget(Player player, PetInfo pet)
    {
        if (player.Role.wgNomalSetting is not { } settings)
            return;
        // The plan's entry goes by petIndex, the two choices below by uniqueIndex.
        settings.autoChangeFightPetSet?.Remove(pet.petIndex);
        if (settings.ridePetIndex == pet.uniqueIndex)
            settings.ridePetIndex = 0;
        if (settings.fightPetIndex == pet.uniqueIndex)
            settings.fightPetIndex = 0;
        player.TellSelf(new() { wgNomalSetting = settings });
    }

    /// <summary>What the player has just told a pet himself counts from now on, or it would be undone at once.</summary>
    internal void Obey(Player player, PetInfo pet)
    {
        if (player.Role.wgNomalSetting is not { } settings)
            return;
        settings.fightPetIndex = Chosen(settings.fightPetIndex, PetStatus.BATTLE);
        settings.ridePetIndex = Chosen(settings.ridePetIndex, PetStatus.RIDE);
        // Here the plan would call another pet in the next round, against what the player has just
        // ordered.
        if (NextFighter(player, settings) is { } next && next.status != (long)PetStatus.BATTLE)
            EndPlan(player, settings);

        player.TellSelf(new() { wgNomalSetting = settings });

        // With 3 chosen, pet 5 taking up this status gives 5, and pet 3 leaving it gives 0. Other
        // pets change nothing. A 0 stays 0, so a role that left this open gets no standing choice
        // from a single order.
        long Chosen(long before, PetStatus status) =>
            before > 0 && pet.status == (long)status ? pet.uniqueIndex : before == pet.uniqueIndex ? 0 : before;
    }

    private static void EndPlan(Player player, RoleAttr.wgNomalSettingInfo settings)
    {
        // The wanted levels are kept; only the flag falls. Callers send the settings afterwards.
        settings.autoChangeFightPetFlg = false;
        player.Send(Tell(TextId.FighterNoLongerChanged));
    }

    private void Call(Player player, PetInfo? pet, PetStatus status)
    {
        // Care asks in each round, so a pet that already has the status must be passed over.
        if (pet == null || pet.isFusionEgg || pet.status == (long)status)
            return;
        foreach (var message in World.Pets.ChangeStatus(player, new() { petIndex = pet.petIndex, status = (long)status }))
            player.Send(message);
    }

    /// <summary>A pet that waits for its watch learns nothing that it could use, and one that
    /// is to fight up to some level leaves the rest to the others.</summary>
    private void Feed(Player player, RoleAttr.wgNomalSettingInfo settings)
    {
        // The copy is needed because Take below changes the player's items.
        foreach (var item in player.Items.Values.Where(i => player.Belongings.WhyNot(i, Aim.Use) == 0
            && settings.eatTypeList.OrEmpty().Contains(i.itemId)).ToList())
        {
            // Asked again for each item, as the last one may have changed the pet.
            if (Battles.PetOf(player) is not { WaitsForWatch: false } pet)
                return;
            // The plan's level is the limit only while the plan is on and the level is above 0;
            // otherwise there is none.
            var upTo = settings.autoChangeFightPetFlg
                && settings.autoChangeFightPetSet.OrEmpty().GetValueOrDefault(pet.petIndex) is { level: > 0 and var wanted }
                ? wanted : long.MaxValue;
            // The whole pile is offered, but only the number that FeedWithBread answers is taken
            // from the bag.
            if (player.Belongings.LeftToTeach(pet, upTo) > 0
                && Tables.GetItemByID(item.itemId) is { } kind && kind.scripts.Contains((int)Belongings.FeedPet)
                && World.Uses.FeedWithBread(player, kind, item.overlay, pet, upTo) is > 0 and var eaten)
                World.Bag.Take(player, item, eaten);
        }
    }

    private void Heal(Player player, RoleAttr.wgNomalSettingInfo settings)
    {
        var (role, skill) = (player.Role, settings.autoRoleSkillHealSkillId);
        // As well as it is known now.
        var level = role.skills.OrEmpty().Find(s => s.skillId == skill)?.skillLevel ?? 0;
        // Each turn heals once. It ends when the share is reached or Heal answers anything but 0,
        // so Heal must either raise life or refuse. An unknown skill goes in with level 0.
        while (IsBelow(role.hp, role.hpMax, settings.autoRoleSkillHealRolePer)
            && World.Character.Heal(player, skill, level, player, null) == 0)
        {
        }

        // The role comes first; the pet gets what can still be cast.
        while (Battles.PetOf(player) is { } pet && IsBelow(pet.hp, pet.hpMax, settings.autoRoleSkillHealPetPer)
            && World.Character.Heal(player, skill, level, null, pet) == 0)
        {
        }
    }

    /// <summary>All that is needed of a pile at one go, or the player would read of each piece.</summary>
    private void Restore(Player player, Func<Magic, bool> does, Func<Magic, long> needed)
    {
        // The need is worked out anew after each pile. If 5 pieces are needed and the pile has 3,
        // those 3 go and the next remedy covers the rest.
        while (World.Bag.Remedies(player, does).FirstOrDefault() is { } item && needed(Magic.Of(Tables, item)!) is > 0 and var pieces)
            World.Bag.Consume(player, item, Math.Min(pieces, item.overlay));
    }

    /// <summary>How many of this worth bring it up to a share.</summary>
    private static long Pieces(long now, long most, long share, long worth) =>
        worth > 0 && most * Math.Min(100, share) - now * 100 is > 0 and var lack ? (lack + worth * 100 - 1) / (worth * 100) : 0;

    /// <summary>
    /// Multiplying avoids rounding: 49 of 99 is below 50 percent, since 4900 &lt; 4950, while 99 *
    /// 50 / 100 would round the limit down to 49. Shares above 100 count as 100, so full is not
    /// below.
    /// </summary>
    private static bool IsBelow(long now, long most, long share) => now * 100 < most * Math.Min(100, share);

    private static Role_RoleInfo.request Keep(Player player, SprotoTypeBase q) =>
        new()
        {
            roleAttr = new()
            {
                rid = player.Role.rid,
                wgNomalSetting = player.Role.wgNomalSetting = (player.Role.wgNomalSetting ?? new()).Take(q),
            },
        };
}
