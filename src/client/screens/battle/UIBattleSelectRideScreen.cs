namespace Client;

public record UIBattleSelectRideScreenParam(long rid) : RoleParameter(rid);
public class UIBattleSelectRideCtrl : UICtrlBase
{
    public ButtonBase btnCallBack;
    public ReuseLayout reuseLayout;
    public Label txtNone;
}

/// <summary>Calls another pet into the battle, or only the present one back.</summary>
public class UIBattleSelectRideScreen() : Screen<UIBattleSelectRideCtrl, UIBattleSelectRideScreenParam>(UIConst.UIBattleSelectRide)
{
    protected override void Open()
    {
        var rid = ShownRid;
        Now.On(m_Ctrl.btnCallBack.Clicked, () => Call(""));
        var isAnyOut = Singleton<BattleLogic>.Instance.CheckPetLive(true, rid);
        m_Ctrl.btnCallBack.SetActiveEx(isAnyOut);
        var rows = new Rows<PetInfo>(Now, m_Ctrl.reuseLayout, typeof(BattlePetCellScreen), pet => pet.petIndex);
        rows.Picked += (pet, _) => Call($"{pet.petIndex}");
        // The first pet that a role catches is its fighting pet at once, but still waits outside.
        List<PetInfo> pets = [.. MultiDataMgr<Role>.GetEx(rid).petInfos.Values
            .Where(pet => pet.battleHp > 0 && pet.status != (long)PetStatus.RIDE && (!isAnyOut || pet.status != (long)PetStatus.BATTLE))
            .OrderBy(pet => pet.petIndex)];
        m_Ctrl.txtNone.SetActiveEx(pets.Count == 0);
        rows.Show(pets);
    }

    protected override void OnClickClose() => OnClickMask();

    public override void OnClickMask()
    {
        CloseSelf();
        BattleCmdScreens.GiveUp(EBattleCmdType.ChangeRide);
    }

    private void Call(string pet)
    {
        var rid = ShownRid;
        CloseSelf();
        EventManager.OnSelectBattleCmd.BroadcastMessage(EBattleCmdType.ChangeRide);
        // Nobody thinks of a command for the one that leaves. It does once more what it did last.
        if (LocalStore.GetStringValue(LocalName.LastPetCmd, rid).Length > 0)
            BattleScene.Instance.m_canSendCmdList[Singleton<BattleLogic>.Instance.GetPetBattleNo(rid)] = false;
        BattleHandler.Instance.SendBattleCmdImpl(RoleType.ROLE, BattleCmd.CALL, -1, pet, false, "", false, "", rid);
    }
}

public class BattlePetCellCtrl : UISubCtrlBase { public CommonPetCtrl pet; public Label txtName, txtLevel, txtHp; public ButtonBase btn; }

public class BattlePetCellScreen : Cell<BattlePetCellCtrl, PetInfo>
{
    protected override void Fill()
    {
        m_Ctrl.pet.Use<CommonPetScreen>().UpdatePet(Row);
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(Row);
        m_Ctrl.txtLevel.Text = Text(TextId.FullLevel, Row.trans, Row.level);
        m_Ctrl.txtHp.Text = $"{Row.battleHp} / {Row.hpMax}";                  // a duel spares its other life
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
