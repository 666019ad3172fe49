/*
 * Offers an immediate rebirth to a pet at the price of a second pet, the helper. The toggles set
 * the step, and Confirm compares it with the rebirths the pet has had, looks the helper up again
 * and asks before sending. The screen closes itself if another pet, or none, comes to stand at the
 * helper's index. HelperFor picks a helper from a role's pets, and returns null both for an
 * unsuitable pet and when no candidate is left.
 */
namespace Client;

public record UIPetSuicideScreenParameter(PetInfo petInfo, int index, long rid) : PetParameter(petInfo, MultiDataMgr<Role>.GetEx(rid));

public class UIPetSuicideCtrl : UICtrlBase
{
    public ToggleBase toggle1, toggle2;
    public Image image1, image2;
    public ButtonBase btnOk;
    public Label tips;
    public UIPetSuicideItemCtrl helperCtrl;
}

/// <summary>Lets a pet begin anew at once, for the first time or for the second.
/// Another pet, which is shown, gives itself up for it.</summary>
public class UIPetSuicideScreen() : Screen<UIPetSuicideCtrl, UIPetSuicideScreenParameter>(UIConst.UIPetSuicide)
{
    /// <summary>
    /// 1 or 2 after the toggle that was last turned on, 0 until then.
    /// </summary>
    private int _step;

    protected override void Open()
    {
        SetImg(0);
        var helper = Shown.petInfos.GetValueOrDefault(m_Param?.index ?? 0);
        m_Ctrl.helperCtrl.Use<UIPetSuicideItemScreen>().Updata(helper);
        // Another pet may come to its place, which nobody has agreed to give up.
        Now.OnOwned(() =>
        {
            if (Shown.petInfos.GetValueOrDefault(m_Param?.index ?? 0) != helper)
                CloseSelf();
        });
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
        Now.WhenOn(m_Ctrl.toggle1.Changed, () => SetImg(1));
        Now.WhenOn(m_Ctrl.toggle2.Changed, () => SetImg(2));
        if (m_Param?.petInfo is { GainsByRebirth: false })
            m_Ctrl.tips.Text = Text(TextId.RebirthBringsNoGrowth);
        // A pet never reborn starts on the first toggle, one reborn once on the second. With any
        // other count, or without a parameter, both are off.
        m_Ctrl.toggle1.NewIsOn = m_Param?.petInfo.trans == 0;
        m_Ctrl.toggle2.NewIsOn = m_Param?.petInfo.trans == 1;
    }

    /// <summary>The pet that would give itself up: of those that eat spirit stones, the one worth least.</summary>
    internal static PetInfo? HelperFor(PetInfo? pet, Role role) => !MayBeHelped(pet) ? null
        : role.petInfos.Values.Where(other => role.Belongings.WhyNot(other, Aim.Exchange) == 0
            && Singleton<PetLogic>.Instance.isMM(other.petId)).MinBy(other => other.score);

    /// <summary>
    /// Null fails the pattern, and a count above 1 has no step left here. Pets that pass isMM are
    /// refused, whereas HelperFor takes only such pets, so a pet cannot become its own helper.
    /// </summary>
    internal static bool MayBeHelped(PetInfo? pet) =>
        pet is { trans: <= 1, isFusionEgg: false } && !Singleton<PetLogic>.Instance.isMM(pet.petId);

    public void SetImg(int num)
    {
        _step = num;
        m_Ctrl.image1.SetActiveEx(num == 1);
        m_Ctrl.image2.SetActiveEx(num == 2);
    }

    private void Confirm()
    {
        if (m_Param?.petInfo is not { } pet)
            return;
        // Step 1 asks for a count of 0 and any other step for 1. A pet reborn once is thus turned
        // away under step 1, and one reborn twice under both.
        if (pet.trans != (_step == 1 ? 0 : 1))
        {
            Tip(_step == 1 ? TextId.ChoosePetNeverReborn : TextId.ChoosePetRebornOnce);
            return;
        }

        var (role, helper, rid) = (Shown, m_Param.index, m_Param.rid);
        // The index is looked up afresh, since the helper may have left after the screen opened.
        if (role.petInfos.GetValueOrDefault(helper) is not { } leaving)
        {
            Tip(TextId.NoSuchPet);
            return;
        }

        // Nothing is sent here directly: the request and the closing sit in the callback, which
        // uses the helper index and role id copied above.
        AskToHandIn(role, [leaving], held => role.Belongings.WhyNot(held, Aim.Use), () =>
        {
            ClientSendProtocolMsg.SendFastTransPet(pet.petIndex, helper, rid);
            CloseSelf();
        });
    }
}

public class UIPetSuicideItemCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public List<Image> images = []; }

public class UIPetSuicideItemScreen : Sub<UIPetSuicideItemCtrl>
{
    public void Updata(PetInfo? pet)
    {
        // Without a pet the cell is left as it is.
        if (pet != null)
            m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet);
    }
}
