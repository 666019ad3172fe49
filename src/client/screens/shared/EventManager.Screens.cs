namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<FastTeamItemScreen, bool> OnFastTeamSelectItem = new();
    public static readonly FEvent<FastTeamItemScreen, bool> OnFastTeamCancelSelectItem = new();
    public static readonly FEvent<BattleSelectSkillItemScreen> OnShowSkillItem = new();
    public static readonly FEvent<TeamPanelItemScreen> OnSelectMember = new();
    public static readonly FEvent<TeamItemScreen> OnSelectTeamItem = new();
    public static readonly FEvent<UICreateRoleHeadScreen> OnSelectCreateRoleHead = new();
    public static readonly FEvent<EUIChatInputMode, string, string> OnClickChatInputItem = new();
    public static readonly FEvent<UIItemEquipGemScreen, bool, int> OnClickGem = new();
    public static readonly FEvent<EUIBagRespotiMode> OnClickRespotiMode = new();
    public static readonly FEvent<long, Node, HeadType> OnMessageHead = new();
    public static readonly FEvent<long, EUIItemCombinMode> OnItemCombinSelect = new();
    public static readonly FEvent<Dictionary<int, ItemCombinRightDownPet>, long> OnSacrificeInfo = new();
    public static readonly FEvent<UITaskInfoLeftItemScreen> onCliCkTaskId = new();
    public static readonly FEvent<ChatMode> onLiaoTian = new();
    public static readonly FEvent<EBagMode> OnClickBagEditor = new();
    public static readonly FEvent<EUIItemCombinMode> OnClickCombinMode = new();
    public static readonly FEvent<UIItemCombinRightItemInfoCtrlCtrl> OnGetCombinItem = new();
    public static readonly FEvent<UICaiLiaoHeChengPetItemScreen> OnFangRuCaiLiao = new();
    public static readonly FEvent<KuangGongCtrl> OnQuqiKGEnd = new();
    public static readonly FEvent<UIPiFuItemScreen> OnSelectRolePiFu = new();
    public static readonly FEvent<NewEmail_GetNewEmailFriendList.response.friendInfo, UINewMailItemScreen> OnClickNewMailItem = new();
    public static readonly FEvent<UIMailEnclosurePut> OnClickUIMailEnclosureItem = new();
    public static readonly FEvent<ItemPet, bool, Node> OnClickMySellItem = new();
    public static readonly FEvent<UIPayPlatformType> OnClickPay = new();
    public static readonly FEvent<UIRoleShowDressItemScreen> OnSelectRoleShowItem = new();
    public static readonly FEvent<UIZhengRongIconScreen> OnZhengRong = new();
    public static readonly FEvent<UIStoreItemScreen> OnSelectLuaItem = new();
    public static readonly FEvent<ItemSet, bool, UINourishItemScreen> OnClickMM = new();
    public static readonly FEvent<UIZhengRonHuoBiScreen> OnZhengRongHuoBi = new();
}
