namespace Client;

public enum EUIItemMode { Look, Useable, Used, Deposit, TakeOut }
public enum RidePifuType { ride, pifu, guanghuan, petArua, wing, trail, title }
public enum EUIPetMode { Pet, newPet, Warehouse, NewWarehouse, Manual, NewManual, HuiShou, PetSkin }

public static partial class UITool
{
    /// <summary>The details of an item: as gem, equipment, thing to ride or wear, or plain item.</summary>
    public static void OpenUIItemDetailsScreen(long id, ItemInfo? item, EUIItemMode mode, long rid)
    {
        if (id <= 0)
            return;
        var windows = GameUIManager.Instance;
        var details = new UIItemDetailsParam(id, item, mode, rid);
        switch (DataManager.Instance.GetItemBig((int)id))
        {
            case DataManager.EItemBigType.Gem:
                windows.OpenUI<UIItemGemScreen>(details, true);
                break;
            case DataManager.EItemBigType.Equip:
                windows.OpenUI<UIItemEquipScreen>(details, true);
                break;
            case DataManager.EItemBigType.Item when RideKind(Common.m_Configs.GetItemByID(id)) is { } kind:
                windows.OpenUI<UIRideInfoScreen>(new UIRideInfoScreenParameter(id, item, mode, kind, rid), true);
                break;
            case DataManager.EItemBigType.Item:
            case DataManager.EItemBigType.Other when Common.m_Configs.GetItemByID(id) != null:
                windows.OpenUI<UIItemDetailsScreen>(details, true);
                break;
        }
    }

    /// <summary>A picture or name that can be tapped, for whoever wants to know more.</summary>
    public static void OnTap(this Scope scope, Graphic shown, Action tapped)
    {
        shown.HitTarget = true;
        var taps = UiClickEventer.Get(shown.Node);
        taps.onClick = _ => tapped();
        scope.Own(() => taps.onClick = null);
    }

    public static void TellsOfItem(this Scope scope, Graphic shown, long id) =>
        scope.OnTap(shown, () => OpenUIItemDetailsScreen(id, null, EUIItemMode.Look, scope.ShownRid));

    public static void TellsOfPet(this Scope scope, Graphic shown, long kind) =>
        scope.OnTap(shown, () => OpenUIPetDetailsScreen(kind, null));

    /// <summary>The card of another player, wherever he is.</summary>
    public static void TellsOfRole(this Scope scope, Graphic shown, long rid) => scope.OnTap(shown, () => OpenCard(rid, scope.ShownRid));

    /// <summary>The role on the screen has a window of its own.</summary>
    public static void OpenCard(long rid, long ownRid)
    {
        if (rid > 0 && rid == Role.realCurLoginRid)
            GameUIManager.Instance.OpenUI<UIRoleShowScreen>(null, isAsycLoad: true);
        else if (rid > 0)
        {
            ScreenBase.BeginToAsk();
            ClientSendProtocolMsg.SendGetRoleDetail(rid, ownRid);
        }
    }

    /// <summary>More about what an exchange asks for: a thing, a kind of pet, or money.</summary>
    public static void OpenDetails(requireInfo need, long rid)
    {
        if (need.itemId > 0)
            OpenUIItemDetailsScreen(need.itemId, null, EUIItemMode.Look, rid);
        else if (need.petId > 0)
            OpenUIPetDetailsScreen(need.petId, null);
        else if (need.currencyValue > 0)
            Tip(UICommonItemScreen.InWords((int)need.currencyType, need.currencyValue), inChat: false);
    }

    /// <summary>What a thing that is ridden or worn counts as; none for other items.</summary>
    public static RidePifuType? RideKind(ItemDefine? row) => row?.scripts is not [var script] ? null : script switch
    {
        Belongings.GiveMount => RidePifuType.ride,
        Belongings.GiveSkin => RidePifuType.pifu,
        Belongings.GiveAura => RidePifuType.guanghuan,
        5017 => RidePifuType.petArua,
        Belongings.GiveWings => RidePifuType.wing,
        Belongings.GiveTrail => RidePifuType.trail,
        Belongings.GiveTitle => RidePifuType.title,
        _ => null,
    };

    /// <summary>A given pet, or the handbook's page of its kind.</summary>
    public static void OpenUIPetDetailsScreen(long petId, PetInfo? pet)
    {
        if (pet != null)
            OpenPetInfo(pet);
        else if (IsInHandbook(petId))
            GameUIManager.Instance.OpenUI<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, (int)petId), true);
        else if (petId > 0)
            GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter((int)petId), true);
    }

    /// <summary>Kinds that are only bred or given as prizes don't stand there.</summary>
    public static bool IsInHandbook(long petId) => Common.m_Configs.PetData.Exists(group => group.PetId.Contains(petId));

    private static void OpenPetInfo(PetInfo pet)
    {
        if (DataManager.Instance.NewPetManual())
            GameUIManager.Instance.OpenUI<UIPetInfoScreen>(new UIPetInfoScreenParameter(pet), true);
        else
            GameUIManager.Instance.OpenUI<UIBoursePetInfoScreen>(new UIBoursePetInfoScreenParameter(pet), true);
    }
}
