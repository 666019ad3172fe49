namespace Client;

// What the role has gained and lost.
public partial class GameMainHandler
{
    private const string ItemColor = "#69B0FF", PetColor = "#20FCF9";

    /// <summary>Tells what has changed since the role's last record, in a fixed order.</summary>
    public void NotifyMessage()
    {
        if (!Me.loginOk || Me.m_BeforeRole?.roleAttr is not { } old)
            return;

        var now = Me.roleAttr;
        // Each day begins with none.
        var wasActive = old.active?.day == now.active?.day ? NetDataManager.Instance.GetRoleActiveTime(old) : 0;
        var isActive = NetDataManager.Instance.GetRoleActiveTime(now);

        Rose(now.stone - old.stone, 70820, RewardType.STONE);
        if (now.hp != old.hp)
            EventManager.OnRoleHpChange.BroadcastMessage(now.rid);
        Rose(now.hp - old.hp, 10000206);
        if (now.mp != old.mp)
            EventManager.OnRoleMpChange.BroadcastMessage(now.rid);
        Rose(now.mp - old.mp, 10000207);
        Rose(now.cashPoint - old.cashPoint, 71261);
        if (now.isAuto != old.isAuto)
        {
            Tip(now.isAuto == 1 ? 40000000122 : 40000000123);
            EventManager.OnRoleAutoBattleChange.BroadcastMessage(now.rid);
        }

        Rose(now.gold - old.gold, 70818, RewardType.GOLD);
        Rose(now.denar - old.denar, 70817, RewardType.DENAR);
        Rose(now.lockDenar - old.lockDenar, 70819, RewardType.LOCK_DENAR);
        Rose(now.springCount - old.springCount, 70821);
        Rose(isActive - wasActive, 70822, RewardType.ACTIVE);
        Rose(now.guildDedicationPoint - old.guildDedicationPoint, 10000203);
        Rose(now.offLineTime - old.offLineTime, 30824);

        Rose(old.stone - now.stone, 70826);
        Rose(old.gold - now.gold, 70824);
        Rose(old.denar - now.denar, 70823);
        Rose(old.lockDenar - now.lockDenar, 70825);
        Rose(old.cashPoint - now.cashPoint, 71260);
        Rose(old.guildDedicationPoint - now.guildDedicationPoint, 30645);
        Rose(old.offLineTime - now.offLineTime, 30825);
        Rose(wasActive - isActive, 31666);

        Rose(now.exp - old.exp, now.level != old.level ? 10000205 : 10000204);
        Rose(now.hpReserve - old.hpReserve, 10000206);
        Rose(now.mpReserve - old.mpReserve, 10000207);
        if (now.status != 1)
        {
            Changed(now.physicalAttack - old.physicalAttack, 10000208);
            Changed(now.physicalDefense - old.physicalDefense, 10000210);
            Changed(now.agile - old.agile, 10000212);
            Changed(now.hpMax - old.hpMax, 10000214);
            Changed(now.mpMax - old.mpMax, 10000216);
        }

        if (now.bornMap != old.bornMap)
            Tip(10000218, Map(now.bornMap), now.bornX, now.bornY);
        if (now.itemDepotPlace != old.itemDepotPlace)
            Tip(10000219, now.itemDepotPlace);
        if (now.rideLevel != old.rideLevel)
            Tip(10000221, now.rideLevel);
        if (now.guildId == 0 && old.guildId != 0)
            Tip(10000222, StringUtil.TypedName(old.guildName));
    }

    private static UICurrencyFlyScreen? Fly => IsBattleShown ? null : GameUIManager.Instance.GetUI<UICurrencyFlyScreen>();

    private static void Rose(long by, long text, RewardType fly = RewardType.NONE)
    {
        if (by <= 0)
            return;
        Tip(text, by);
        if (fly != RewardType.NONE)
            Fly?.ShowCurrencyFly((int)fly, by);
    }

    /// <summary>The text of a fall follows that of a rise.</summary>
    private static void Changed(long by, long text)
    {
        if (by != 0)
            Tip(by > 0 ? text : text + 1, by);
    }

    private void ItemInfoResponse(List<ItemAddInfo>? added, List<ItemAddInfo>? deleted, long rid)
    {
        if (!Role.hadLoginRid.ContainsKey(rid) || rid != Role.realCurLoginRid)
            return;
        added?.ForEach(item => ShowItem(item, 70829, "aItem"));
        deleted?.ForEach(item => ShowItem(item, 70830, "dItem"));
    }

    private static void ShowItem(ItemAddInfo item, long text, string kind)
    {
        if (Common.m_Configs?.GetItemByID(item.itemId, null) == null)
        {
            Log.Error($"{kind}.itemId:{item.itemId}");
            return;
        }

        var name = StringUtil.GetItemColor(DataManager.Instance.GetItemNameById(item.itemId), ItemColor);
        UITool.ShowRollTipMsgBox(Text(text, name, item.itemNum), isSendToChat: false);
        ChatLogic.SendToChatMsg(Text(text), new RichTextLinkSet(0, 1, -1, item.itemId, ""), item.itemNum);
        if (text == 70829)
            Fly?.ShowItemFly(item.itemId, (int)item.itemNum);
    }

    private void OnPetAddDelMessage(Dictionary<long, PetInfo>? added, Dictionary<long, string>? deleted)
    {
        if (!Me.loginOk)
            return;
        foreach (var pet in added?.Values.ToList() ?? [])
        {
            Tip(10000190, StringUtil.GetPetColor(DataManager.Instance.GetPetNameById(pet.petId), PetColor));
            Fly?.ShowPetFly(pet.imageId);
        }

        foreach (var name in deleted?.Values.ToList() ?? [])
            Tip(70809, StringUtil.GetPetColor(name, PetColor));
    }

    private void OnPetInfoChange(List<PetInfoChange> changes)
    {
        foreach (var change in changes)
        {
            var name = PetAt(change.petIndex);
            if (change.addExp != 0)
                Tip(change.isUp ? 10000390 : 10000389, name, change.addExp);
            if (!string.IsNullOrEmpty(change.beforeName))
                Tip(10000392, change.beforeName, name);
            if (change.allegiance != 0)
                Tip(10000393, name, change.allegiance);
        }
    }

    private void OnPetTrans(List<string> texts) => texts.ForEach(ShowTip);

    private void OnItemEffectsResponse(Other_ItemEffects.request request) =>
        UITool.ShowGetMultItem([.. (request.itemIndexList ?? []).Values.Select(item => new ItemAddInfo { itemId = item.itemId, itemNum = item.itemNum })]);

    private void OnPetEffectsResponse(Other_PetEffects.request request)
    {
        if (Me.petInfos.TryGetValue(request.petIndex, out var pet))
            UITool.ShowGetPet(pet);
    }

    private void OnGetChatMsg(ChatMsgInfo message)
    {
        if (!message.isRoll)
            return;
        UITool.ShowHideBulletin(true);
        UITool.BulletinString(ChatLogic.GetFinalMsg(message) ?? "");
    }
}
