namespace Client;

public static partial class WindowSheet
{
    private static void MakeItems()
    {
        Samples.Of(() => new UIRefineryManualTipsScreenParameter(71219));
        Samples.Of(() => new UISacrificePetScreenParameter(Singleton<Role>.Instance.petInfos.Values.FirstOrDefault(), null, 0));
        Samples.Of(() => new UICybernetScreenParameter(Common.m_Configs?.KillItem.FirstOrDefault()?.killInfo ?? [], Common.m_Configs?.KillItem.FirstOrDefault()?.ID ?? 0));
        Samples.Of(() => new UIItemCombinSacrificeManualScreenParameter(Common.m_Configs?.KillPet.FirstOrDefault() ?? new(), (int)(Common.m_Configs?.KillPet.FirstOrDefault()?.ID ?? 0)));
        Samples.Of(() => new UIRefineryManualScreenParameter(Common.m_Configs?.NewItemMake.FirstOrDefault() ?? new()));
        Samples.Of(() => new UIRefinerySelecterScreenParam(EUISameItemSelecterScreenMode.Equip, [.. Singleton<Role>.Instance.itemInfos.Values.Take(9).Select(i => i.itemId)], 0, Singleton<Role>.Instance));
        Samples.Of(() => new UICaiLiaoFangRuScreenParameter(50, Common.m_Configs?.ItemMakeForNew.FirstOrDefault()?.addRate ?? new(), null));
        Samples.Of(() => new UICaiLiaoTuJianScreenParameter(Common.m_Configs?.ItemMakeForNew.FirstOrDefault()?.aList ?? [], Text(40000000161)));
    }
}
