/*
 * Fills the client's shared objects with sample data so that a single window can be opened on its
 * own. MakeRole sets up the logged-in role and calls further Make methods; one of them,
 * MakeArguments, hands Samples the factories for window parameters. Open asks Samples for the
 * parameter of the screen type it is given, so the samples have to be registered before it is
 * called. The data lives in objects such as Role and BattleScene, and MakeRole registers the
 * undoing of the login ids with Setup.AtClear.
 */
namespace Client;

/// <summary>Shows windows one by one with made-up data, without a game behind them.</summary>
public static partial class WindowSheet
{
    /// <summary>All windows that have a controller, by class name.</summary>
    public static IEnumerable<Type> Screens => typeof(GameUIManager).Assembly.GetTypes()
        .Where(t => t.IsSubclassOf(typeof(ScreenBase)) && !t.IsAbstract && UITemplates.ControllerOf(t) != null)
        .OrderBy(t => t.Name, StringComparer.Ordinal);

    /// <summary>A role that owns some pets and things.</summary>
    public static void MakeRole()
    {
        // The id 1 has to agree with rid in roleAttr below and with the fighter in MakeBattle:
        // BattleSceneManager, for one, finds the current role by comparing rid with
        // realCurLoginRid.
        Role.realCurLoginRid = 1;
        Role.hadLoginRid[1] = true;
        // The login ids are static and outlast this role, so their undoing is registered as soon
        // as they are set.
        Setup.AtClear(() =>
        {
            Role.realCurLoginRid = 0;
            Role.hadLoginRid.Clear();
        });
        var role = Singleton<Role>.Instance;
        role.loginOk = true;
        role.roleAttr = new()
        {
            rid = 1,
            name = "晨星旅人",
            headId = 1,
            imageId = 100000,
            rawImageId = 100000,
            level = 35,
            weight = 99,
            hp = 3254,
            hpMax = 3780,
            mp = 612,
            mpMax = 960,
            roleType = (long)RoleType.ROLE,
        };
        MakePets(role);
        MakeAccount();
        MakeArguments();
        MakeTasks(role);
        MakeTeam(role);
        MakeTalk();
        MakeFamily(role);
        MakeBuffs(role);
        MakeCharacter(role.roleAttr);
        // Takes the items at indexes 1, 5, 9 and so on, 40 at most, which spreads the sample over
        // more of the table than its first 40 would.
        var things = Common.m_Configs.Item.Where((_, i) => i % 4 == 1).Take(40).ToList();
        // Keys run from 0 but itemPos from 1. The product is taken before the remainder, so an
        // item with overlay above 0 gets 1 to 60 pieces: i = 9 gives 1 + 63 % 60 = 4.
        for (var i = 0; i < things.Count; i++)
            role.itemInfos[i] =
                new() { itemIndex = i, itemId = things[i].ID, overlay = things[i].overlay > 0 ? 1 + 7 * i % 60 : 1, itemPos = i + 1 };
        Wear(role);
        MakeStones(role);
    }

    public static void MakeArguments()
    {
        // MakeFighter and MakeBattle also write to BattleScene.Instance when they run. They use
        // places 25 and 0, so neither replaces the other's entry.
        Samples.Of(MakeFighter);
        Samples.Of(MakeBattle);
        Samples.Of(() =>
            new UIRoleSelectorParam([.. new[]
            {
                "青禾", "月見草",
            }.Select((name, i) =>
                new RoleDetailInfo
                {
                    role = new() { roleAttr = new() { rid = 20 + i, name = name, roleType = (long)RoleType.ROLE, headId = 2 + i } },
                })]));
        Samples.Of(() => new UIXiaLaParam(new Node("sample"), ["依品質", "依種類", "依價格"], true, 1, XiaLaType.ChangDu1, ""));
        Samples.Of(() => new UISettingScreenParam(ESettingMode.Other));
        Samples.Of(() => new UIPetPanelScreenParam(EUIPetMode.Pet, -1));
        MakeTrade();
        MakeItems();
        MakeGrowth();
        MakeHome();
        MakeMarket();
        MakeBounties();
        Samples.Of(() => new UINPCDialogScreenParam(new() { rid = 7001, imageId = 102001, roleType = (long)RoleType.NPC }));
        Samples.Of(() =>
            new UIBattleSelectSkillScreenParam(RoleType.ROLE,
                [.. new long[] { 2, 10, 15, 33 }.Select(id => new SkillInfo { skillId = id, skillLevel = 1 })],
                [new() { skillId = 33, skillLevel = 1, times = 1 }], true, 1));
    }

    /// <summary>A battle in which the role is to give its command.</summary>
    private static UIBattleHomeScreenParam MakeBattle()
    {
        var (scene, skills) = (BattleScene.Instance, new long[] { 2, 10, 15, 13, 31, 21 });
        scene.mode = BattleMode.CMD;
        scene.m_turn = 3;
        // The limit is a point in time, not a length, so it is counted from now: 24 seconds are
        // left when the sample is made.
        scene.m_cmdTimeOut = TimeUtil.Instance.UnifiedStandardTimeSeconds + 24;
        scene.m_roleInfos[0] = new()
        {
            readyStatus = (long)BattleReady.NO,
            roleAttr = new()
            {
                rid = 1,
                roleType = (long)RoleType.ROLE,
                hp = 100,
                hpMax = 100,
                skills = [.. skills.Select(id => new SkillInfo { skillId = id, skillLevel = 1 })],
            },
        };
        // Has to use the place under which the role was entered above.
        scene.m_canSendCmdList[0] = true;
        return new(EUIBattleMode.Battle);
    }

    /// <summary>Somebody to look at in a battle.</summary>
    private static UIBattleRoleInfoScreenParam MakeFighter()
    {
        // The parameter carries only this place, so the fighter must be entered in m_roleInfos
        // under the same key.
        const int place = 25;
        BattleScene.Instance.m_roleInfos[place] = new()
        {
            roleAttr = new()
            {
                name = "火尾狐",
                level = 12,
                hp = 240,
                hpMax = 320,
                mp = 60,
                mpMax = 100,
                fire = 80,
                earth = 20,
                roleType = (long)RoleType.MONSTER,
            },
            buffInfos =
                { [1] = new() { buffType = 1001, level = 1, buffTurn = 3 }, [2] = new() { buffType = 1006, level = 1, buffTurn = 2 } },
            shieldAbsorb = 50,
        };
        return new(place);
    }

    public static void Open(Type screen)
    {
        _event.End();
        // Closing comes before opening, so that the new window stands alone.
        GameUIManager.Instance.CloseAllUI();
        GameUIManager.Instance.OpenUI(screen, Samples.ParameterOf(screen), true);
    }
}
