/*
 * Provides item windows with parameters: details, mounts, skills, combining, refining and
 * sacrifice. MakeItems calls ItemLogic's Init and then hands Samples.Of its lambdas, which read
 * the config tables and the role's items as they run. MakeEquipment is called from the details
 * sample, so its armour and gems enter the bag only when that lambda runs.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>A worn piece with a gem, strengthened, and a gem to add.</summary>
    private static ItemInfo MakeEquipment()
    {
        const int armour = 1307, gem = 3101;
        var items = Singleton<Role>.Instance.itemInfos;
        // The index picks the gem kind: 900 gives 3101, 903 gives 3104, and 904 starts again at
        // 3101.
        ItemInfo Gem(int index) =>
            new() { itemIndex = index, itemId = gem + index % 4, overlay = 1, hpMaxFix = 60, physicalAttackFix = 12 };
        // MakeStones also uses keys 900 to 904, so whichever runs last decides what they hold.
        for (var i = 900; i < 905; i++)
            items[i] = Gem(i);
        // The assignment both stores the armour and returns it, so the caller and the bag share
        // one object. Its set gem, index 995, lives only in inslaySave and has no bag entry;
        // inslayNum is 2 with one gem saved.
        return items[990] = new()
        {
            itemIndex = 990,
            itemId = armour,
            overlay = 1,
            physicalDefenseFix = 104,
            hpMaxFix = 40,
            earth = 20,
            inslayNum = 2,
            inslaySave = [Gem(995)],
            itemUpLevel = 3,
            itemUpPvPAttr = [60, 15, 15, 9],
            itemUpPvEAttr = [90, 24, 24, 12],
        };
    }

    private static void MakeItems()
    {
        Singleton<ItemLogic>.Instance.Init();
        // The var pattern matches any value and serves only to name the result inside an
        // expression, so the null branch is not taken.
        Samples.Of(() => MakeEquipment() is var armour ? new UIItemDetailsParam(armour.itemId, armour, EUIItemMode.Useable, 0) : null!);
        Samples.Of(() =>
            new UIRideInfoScreenParameter(4001, new() { itemIndex = 991, itemId = 4001, overlay = 1 },
                EUIItemMode.Useable, RidePifuType.ride, 0));
        Samples.Of(() =>
        {
            // An empty skill table gives a blank skill, whose ID then also feeds BattleRow and the
            // later argument.
            var skill = Common.m_Configs.Skill.FirstOrDefault() ?? new();
            return new UICommonSkillPanelParameter(
                skill, null, UICommonSkillScreen.BattleRow(skill.ID, 1), isAdapter: true, isShowMp: true,
                showDel: true, 1, 1, skill.ID, 1, 1);
        });
        Samples.Of(() => new UIItemConfirmMsgBoxParam(2002, 3, null, TextId.DoUse, TextId.DoNot));
        Samples.Of(() => new UICaiLiaoHeChengScreenParameter(7009));
        Samples.Of(() => new UIItemCombinScreenParameter(EUIItemCombinType.Equip));
        Samples.Of(() => new UIItemCombinEffectScreenParameter(true, 1201));
        Samples.Of(() => new UIRefineryManualTipsScreenParameter(TextId.ItemSacrificeHelp));
        Samples.Of(() => new UISacrificePetScreenParameter(Singleton<Role>.Instance.petInfos.Values.FirstOrDefault(), null, 0));
        Samples.Of(() =>
            new UICybernetScreenParameter(Common.m_Configs.KillItem.FirstOrDefault()?.killInfo ?? [],
                Common.m_Configs.KillItem.FirstOrDefault()?.ID ?? 0));
        Samples.Of(() =>
            new UIItemCombinSacrificeManualScreenParameter(Common.m_Configs.KillPet.FirstOrDefault() ?? new(),
                (int)(Common.m_Configs.KillPet.FirstOrDefault()?.ID ?? 0)));
        Samples.Of(() => new UIRefineryManualScreenParameter(Common.m_Configs.NewItemMake.FirstOrDefault() ?? new()));
        // Takes up to nine ids from whatever the role holds when the lambda runs; an emptier bag
        // gives a shorter list.
        Samples.Of(() =>
            new UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode.Equip,
                [.. Singleton<Role>.Instance.itemInfos.Values.Take(9).Select(i => i.itemId)], 0, Singleton<Role>.Instance));
        Samples.Of(() =>
            new UICaiLiaoFangRuScreenParameter(50, Common.m_Configs.ItemMakeForNew.FirstOrDefault()?.addRate ?? new(), 0, null));
        Samples.Of(() =>
            new UICaiLiaoTuJianScreenParameter(Common.m_Configs.ItemMakeForNew.FirstOrDefault()?.aList ?? [], Text(TextId.MainMaterials)));
    }
}
