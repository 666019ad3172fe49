/*
 * Shows a gem or stone with a button to set it into a target or take it out. The target is a piece
 * of equipment or a pet, given by SetEqupGem or SetPetGem before UpdateScreen; without one the
 * panel just shows the gem. UpdateScreen looks for the gem among those saved in the target to
 * choose between the buttons. The click handlers send the requests, but setting a gem into a pet
 * is left to the listeners of OnClickInstall.
 */
namespace Client;

public record UIItemGemRightScreenParameter(Role? role) : ScreenParameter;

public class UIItemGemRightCtrl : ItemPanelCtrl
{
    [Optional] public Node? petTitle, petObj;
    [Optional] public CommonPetCtrl? petCtrl;
    public ButtonBase btnInstall, btnDisboard;
}

/// <summary>A gem or stone that can be set into a piece of equipment or a pet, or taken out again.</summary>
public class UIItemGemRightScreen : ItemPanel<UIItemGemRightCtrl>
{
    private long itemId, itemIndex = -1;
    /// <summary>
    /// The target if it is a piece of equipment; the click handlers prefer it to `petGemInfo`.
    /// </summary>
    private ItemInfo? itemGemInfo;
    private PetInfo? petGemInfo;
    private Role role;

    private long Rid => role.roleAttr.rid;

    /// <summary>
    /// Forgets the last target, so that the next gem isn't offered for it.
    /// </summary>
    public override void OnInit()
    {
        role = (param as UIItemGemRightScreenParameter)?.role ?? Shown;
        (itemGemInfo, petGemInfo) = (null, null);
    }

    public void SetEqupGem(long itemId, long itemIndex) =>
        itemGemInfo = NetDataManager.Instance.GetItemInfo(itemId, itemIndex, NetDataManager.EItemForm.Bag, Rid);

    public void SetPetGem(long petId, long petIndex, Role _role)
    {
        role = _role;
        petGemInfo = NetDataManager.Instance.GetBagPet(petId, petIndex, Rid);
    }

    public void UpdateScreen(long itemId, long itemIndex, ItemInfo? itemInfo, EUIItemMode mode)
    {
        // Ends the click handlers of the last call too; with both in place one click would act
        // twice.
        Now.End();
        (this.itemId, this.itemIndex) = (itemId, itemIndex);
        if (Common.m_Configs.GetItemByID(itemId) is not { } row)
            return;
        ShowBase(row, itemInfo, mode, role, elementUnit: 1);
        ItemTip.ShowAttributes(Now, m_Ctrl.goAttr, m_Ctrl.attrItemCtrl, itemInfo == null
            ? NetDataManager.Instance.GetItemAttributes(row).Select(a => (a.name, $"{a.min}~{a.max}"))
            : ItemTip.WithGems(itemInfo).Select(a => (a.name, ValueOf(a))));
        ShowSkills([.. row.skill.Select(s => ((long)s.skillId, (long)s.skillLevel))]);
        ShowSuit(row, role);
        ShowStrengthening(itemInfo);
        ItemTip.ShowPets(Now, m_Ctrl.petTitle, m_Ctrl.petObj, m_Ctrl.petCtrl, row.petEquipLimit);

        // Both id and index must match, as gems of one kind share an id.
        var isSet = (itemGemInfo?.inslaySave ?? petGemInfo?.zfSave).OrEmpty()
            .Exists(gem => gem.itemId == itemId && gem.itemIndex == itemIndex);
        m_Ctrl.btnInstall.SetActiveEx(!isSet && (itemGemInfo != null || petGemInfo != null));
        m_Ctrl.btnDisboard.SetActiveEx(isSet);
        Fit();
        Now.On(m_Ctrl.btnInstall.Clicked, OnClickTakeOn);
        Now.On(m_Ctrl.btnDisboard.Clicked, OnClickTakeOff);
    }

    /// <summary>
    /// An add below 1 is left out: fix 12 with add 3 gives "12(+3)", and with add 0 just "12".
    /// </summary>
    private static string ValueOf(ItemAttribute a) => a.type == GemAddType.ATTACKCOUNT
        ? $"({a.min}~{a.max})" + (a.add < 1 ? "" : $" (+{a.add})")
        : $"{a.fix}" + (a.add < 1 ? "" : $"(+{a.add})");

    private void OnClickTakeOn()
    {
        if (itemGemInfo is { } item)
        {
            // An unfit gem gives a tip; if its index no longer holds this kind of gem, nothing is
            // sent.
            if (!DataManager.Instance.IsCanSetupGem(item.itemId, itemId))
                Tip(TextId.GemUnfit);
            else if (role.itemInfos.TryGetValue(itemIndex, out var gem) && gem.itemId == itemId)
                ClientSendProtocolMsg.SendItemInslayGem(item.itemIndex, itemIndex, Rid);
        }
        else if (petGemInfo != null)
        {
            EventManager.OnClickInstall.BroadcastMessage(itemIndex);
            GameUIManager.Instance.CloseUI<UIPetAddInstallScreen>();
        }
    }

    private void OnClickTakeOff()
    {
        if (petGemInfo is { } pet && itemGemInfo == null)
            ClientSendProtocolMsg.SendHandlePet(pet.petIndex, 4, itemIndex, Rid);
        if (itemGemInfo is not { } item)
            return;
        // Copied, since the fields can change while the question about the price is open.
        var (gem, price, rid) = (itemIndex, Common.m_Configs.GetConfig().itemGemOffCost, Rid);
        if (price is not { currencyType: > 0, currencyValue: > 0 })
        {
            Remove();
            return;
        }

        // The last function gives 0 if the bag has room for the gem, and otherwise the text that
        // says why not.
        AskToPay(Text(TextId.AskToTakeGemOff, StringUtil.GetCurrecySymbol(price.currencyType) ?? "", price.currencyValue),
            (ECurrecyType)price.currencyType, price.currencyValue, rid, Remove,
            () => MultiDataMgr<Role>.GetEx(rid).Belongings.FreePlaces > 0 ? 0 : TextId.BagIsFull);

        void Remove()
        {
            // Looked up at the time of sending, since gems may have moved. The request counts from
            // 1, so position 0 is sent as 1; -1 means not found and sends nothing.
            var place = MultiDataMgr<Role>.GetEx(rid).itemInfos.GetValueOrDefault(item.itemIndex)?.inslaySave.OrEmpty()
                .FindIndex(held => held.itemIndex == gem) ?? -1;
            if (place >= 0)
                ClientSendProtocolMsg.SendItemRemoveGem(item.itemIndex, place + 1, rid);
        }
    }
}
