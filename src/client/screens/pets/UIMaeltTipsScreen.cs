/*
 * Lets the player choose between two currencies for a pet's full growth and sends the order. The
 * toggles set index through Choose, and the OK button reads it on each click to pick the price and
 * to tell the server the way of paying.
 */
namespace Client;

public record UIMaeltTipsScreenParameter(PetInfo petInfo, Role role) : PetParameter(petInfo, role);

public class UIMaeltTipsCtrl : UICtrlBase
{
    public ButtonBase btnOK, btnCancel;
    public ToggleBase togDener, togLock;
    public Label textDener, textLock, info;
    public Node select1, select2;
}

/// <summary>Asks what to pay with when a pet is to get all that it can have in it.</summary>
public class UIMaeltTipsScreen() : Screen<UIMaeltTipsCtrl, UIMaeltTipsScreenParameter>(UIConst.UIMaeltTips)
{
    /// <summary>
    /// The first two are also sent to the server as the way of paying, so their numbers can't be
    /// changed here alone.
    /// </summary>
    private const int Diamonds = 1, BoundDiamonds = 2, Perfect = 3;

    private int index = Diamonds;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnCancel.Clicked, CloseSelf);
        Now.WhenOn(m_Ctrl.togDener.Changed, () => Choose(Diamonds));
        Now.WhenOn(m_Ctrl.togLock.Changed, () => Choose(BoundDiamonds));
        if (m_Param is not { petInfo: var pet, role: var role })
            return;
        var prices = Common.m_Configs.GetConfig();
        // Prices go by star: star 3 takes entry 2, star 0 is raised to entry 0, and stars beyond
        // the list take the last. An empty list is caught first, as Math.Clamp throws when the
        // upper bound is -1.
        var (diamonds, bound) = (PriceIn(prices.fullAttrDenar), PriceIn(prices.fullAttrLockDenar));
        Now.On(m_Ctrl.btnOK.Clicked, () =>
        {
            // Without enough of the chosen currency nothing is sent, and the window stays open for
            // another choice.
            if (!Affords(role.roleAttr.rid, index == Diamonds ? (ECurrecyType.Diamond, diamonds) : (ECurrecyType.Medal, bound)))
                return;
            ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, 1, Perfect, 1, index, role.roleAttr.rid, false, null);
            CloseSelf();
        });

        (m_Ctrl.textDener.Text, m_Ctrl.textLock.Text) = ($"{diamonds}", $"{bound}");
        m_Ctrl.info.Text = Text(TextId.AskForFullGrowth, Singleton<PetLogic>.Instance.GetPetName(pet));
        m_Ctrl.togDener.NewIsOn = true;

        // A pet that never rose pays like one of the first star.
        long PriceIn(List<int> stars) => stars.Count == 0 ? 0 : stars[(int)Math.Clamp(pet.petStar - 1, 0, stars.Count - 1)];
    }

    private void Choose(int way)
    {
        index = way;
        m_Ctrl.select1.Active = way == Diamonds;
        m_Ctrl.select2.Active = way == BoundDiamonds;
    }
}
