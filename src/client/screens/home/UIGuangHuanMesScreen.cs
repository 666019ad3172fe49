namespace Client;

public record UIGuangHuanMesScreenParameter(long petImg, long AruaId, long petImg1, long AruaId1, long petIndex) : ScreenParameter
{
    public bool IsAnswered { get; set; }

    /// <summary>Until the player has looked at his pets.</summary>
    public bool IsPutOff { get; set; }
}

public class UIGuangHuanMesCtrl : UICtrlBase
{
    public RawImage raw, raw1;
    public Label txtPet, txtNow, txtNew;
    public ButtonBase btnOk, btnNo;
}

/// <summary>Offers a pet another aura: the pet stands there with the old and with the new one.</summary>
public class UIGuangHuanMesScreen() : Screen<UIGuangHuanMesCtrl, UIGuangHuanMesScreenParameter>(UIConst.UIGuangHuanMes)
{
    private const float FigureScale = 1.2f;

    protected override bool ComesByItself => true;

    /// <summary>Only its buttons answer the offer.</summary>
    public override void OnClickMask() { }

    /// <summary>It may have come in the midst of something else.</summary>
    public override bool OnEscape()
    {
        m_Param?.IsPutOff = true;
        Tip(TextId.AuraIsPutOff);
        CloseSelf();
        return true;
    }

    protected override void Open()
    {
        Now.On(m_Ctrl.btnOk.Clicked, () => Answer(isKept: false));
        Now.On(m_Ctrl.btnNo.Clicked, () => Answer(isKept: true));
        if (m_Param == null)
            return;
        var pet = Shown.petInfos.GetValueOrDefault(m_Param.petIndex);
        m_Ctrl.txtPet.Text = pet == null ? "" : Text(TextId.PetMayChangeAura, Singleton<PetLogic>.Instance.GetPetName(pet));
        // It may be gone when the role comes in again, and with it what it was offered.
        Now.OnOwned(() =>
        {
            if (pet != null && Shown.petInfos.GetValueOrDefault(m_Param.petIndex)?.uniqueIndex != pet.uniqueIndex)
                CloseSelf();
        });
        m_Ctrl.txtNow.Text = Singleton<PetLogic>.Instance.GetNameOfAura(m_Param.AruaId);
        m_Ctrl.txtNew.Text = Singleton<PetLogic>.Instance.GetNameOfAura(m_Param.AruaId1);
        Show(m_Ctrl.raw, "1", m_Param.petImg, m_Param.AruaId);
        Show(m_Ctrl.raw1, "2", m_Param.petImg1, m_Param.AruaId1);
    }

    private void Answer(bool isKept)
    {
        if (m_Param != null)
        {
            m_Param.IsAnswered = true;
            ClientSendProtocolMsg.SendHandleRandArua(m_Param.petIndex, cancle: isKept, rid: ShownRid);
        }

        CloseSelf();
    }

    private void Show(RawImage into, string place, long pet, long aura)
    {
        var (figures, key) = (UIRoleAgenter.Instance, m_Ctrl.Node.Name + place);
        figures.HideUIRole(key);
        CloseUp.Of(figures.ShowUIRoleToRawImage(key, into, pet, 0, 1, (int)ActionEnum.STAND, aura, 0, 0, true, FigureScale,
            ERenderLayer.NewUiRole), hasAura: true);
        into.SetActiveEx(true);
        Now.Own(() => figures.HideUIRole(key));
    }
}
