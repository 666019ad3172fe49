namespace Server;

// Wild pets that a role meets on its way.
public sealed partial class World
{
    private const int OwnPlace = 0, OwnPetPlace = 5, FirstWildPlace = 25, MostWild = 10;
    private const int CommandSeconds = 30;

    private long _battles;

    /// <summary>Whether walking in the wild leads to battles.</summary>
    public bool IsWild = true;

    /// <summary>Each step raises the chance, until somebody jumps out of the grass.</summary>
    private bool Meets(Player player, (long X, long Y) cell)
    {
        if (!IsWild || Tables?.Encount.Find(e => e.mapId == player.Role.map && cell.X >= e.beginX && cell.X <= e.endX && cell.Y >= e.beginY && cell.Y <= e.endY) is not { } area)
            return false;
        if (_dice.Next(100) >= Math.Min(area.rateMin + player.QuietSteps++, area.rateMax) || Pick(area) is not { Count: > 0 } pets)
            return false;
        player.QuietSteps = 0;
        StartBattle(player, pets);
        return true;
    }

    /// <summary>Puts a role and its pet against wild pets and asks for the first commands.</summary>
    public void StartBattle(Player player, List<MonsterDefine> pets)
    {
        var role = player.Role;
        player.Walk.Stop();
        (role.status, role.targetPos) = ((long)RoleStatus.BATTLE, role.nowPos);
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, status = role.status } });
        player.Show(new() { rid = role.rid, status = role.status, nowPos = role.nowPos, targetPos = role.nowPos });

        var end = Now() + CommandSeconds;
        player.Send(new Battle_BattleInit.request { battleScene = new() { mode = 1, turn = 1, battleIndex = ++_battles, battleType = 1, battleMap = role.map, cmdTimeOut = end } });
        var fighters = new Dictionary<long, BattleRoleInfo> { [OwnPlace] = Fighter(OwnPlace, role, canCommand: true) };
        if (player.Pets.Values.FirstOrDefault(p => p.status == (long)PetStatus.BATTLE) is { } pet)
            fighters[OwnPetPlace] = Fighter(OwnPetPlace, OwnPet(role, pet), canCommand: true);
        foreach (var (wild, i) in pets.Select((p, i) => (p, i)))
            fighters[FirstWildPlace + i] = Fighter(FirstWildPlace + i, Wild(wild, role.level), canCommand: false);
        player.Send(new Battle_BattleRoleInfo.request { battleRoleInfo = fighters });
        player.Send(new Battle_BattleCmdBegin.request { cmdTimeOut = end, canRoleSend = true, canPetSend = fighters.ContainsKey(OwnPetPlace), turn = 1 });
    }

    private List<MonsterDefine> Pick(EncountDefine area)
    {
        long[][] groups = [[area.group1, area.groupRate1], [area.group2, area.groupRate2], [area.group3, area.groupRate3], [area.group4, area.groupRate4]];
        if (Tables!.GetGroupByID((int)Draw(groups), null) is not { } group)
            return [];
        (List<long>? Ids, int Rate)[] kinds = [(group.petId1, group.rate1), (group.petId2, group.rate2), (group.petId3, group.rate3), (group.petId4, group.rate4)];
        long[][] pets = [.. kinds.Where(k => k.Ids is { Count: > 0 }).Select(k => new[] { k.Ids![0], k.Rate })];
        return [.. Enumerable.Range(0, _dice.Next(1, Math.Clamp(area.countMax, 1, MostWild) + 1)).Select(_ => Tables.GetMonsterByID(Draw(pets), null)).OfType<MonsterDefine>()];
    }

    /// <summary>One of several things, each with its weight behind it.</summary>
    private long Draw(long[][] weighted)
    {
        var at = _dice.NextInt64(Math.Max(1, weighted.Sum(w => w[1])));
        foreach (var thing in weighted)
        {
            at -= thing[1];
            if (at < 0)
                return thing[0];
        }

        return 0;
    }

    private static BattleRoleInfo Fighter(long place, RoleAttr role, bool canCommand) => new() { rolePos = place, roleAttr = role, readyStatus = canCommand ? 2 : 0, canSendCmd = canCommand };

    private static RoleAttr OwnPet(RoleAttr owner, PetInfo pet) =>
        new() { rid = owner.rid, roleType = (long)RoleType.PET, name = pet.name, imageId = pet.imageId, level = pet.level, hp = pet.hp, hpMax = pet.hpMax, mp = pet.mp, mpMax = pet.mpMax };

    private RoleAttr Wild(MonsterDefine pet, long level)
    {
        var life = 60 + 12 * level;
        return new() { roleType = (long)RoleType.MONSTER, sroleId = pet.ID, name = pet.nameTn, imageId = pet.imageId, level = level, hp = life, hpMax = life, mp = life, mpMax = life };
    }
}
