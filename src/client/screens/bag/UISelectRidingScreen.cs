/*
 * Shows the mounts listed in an item's arg, previews the picked one under the role, and sends the
 * choice. Open makes one RideOffer for each entry, the rows display them, and Picked draws the
 * figure anew. The message names the mount by its place, counted from 1, together with the item's
 * index, so places must follow the order of arg exactly.
 */
namespace Client;

public record UISelectRidingScreenParameter(int itemIndex, Role role) : RoleParameter(role);

public class UISelectRidingCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public ReuseLayout reuseLayout;
    public RawImage raw;
}

/// <summary>Lets the player choose one of the mounts that a thing offers, seen under its rider.</summary>
public class UISelectRidingScreen() : Screen<UISelectRidingCtrl, UISelectRidingScreenParameter>(UIConst.UISelectRiding)
{
    /// <summary>
    /// The figure is shown and hidden under this one key, so both calls must use it.
    /// </summary>
    private const string Key = "selectRiding";
    private const long Choose = 14;

    protected override void Loaded() => Life.Atlas("uispr_uiselectriding");

    protected override void Open()
    {
        // Shared by the handlers below: a pick replaces it, and a click on the picture goes to the
        // latest figure. Until the first pick it is null and the click does nothing.
        UIRoleResult? shown = null;
        Now.On(m_Ctrl.raw.Node.Down<ButtonBase>()?.Clicked, () => shown?.m_UIRole?.ClickRole(false));
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
        if (m_Param is not { } asked)
            return;

        var role = asked.role.roleAttr;
        // If the item is gone, id 0 is looked up instead; where no row is found, the list of
        // offers is simply empty.
        var offered = Common.m_Configs.GetItemByID(asked.role.itemInfos.GetValueOrDefault(asked.itemIndex)?.itemId ?? 0)?.arg;
        var rides = new Rows<RideOffer>(Now, m_Ctrl.reuseLayout, typeof(UISelectRidingItemScreen), offer => offer.Place)
        {
            Buttons = [m_Ctrl.btnOk],
        };
        // Attached before PickFirst, so that a pick made there draws its figure too.
        rides.Picked += (offer, _) => shown = CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Key, m_Ctrl.raw, role.imageId, offer.Image, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, 0, 0, 0, true,
            1, ERenderLayer.NewUiRole));
        // An entry that isn't a number becomes image 0 instead of being left out, because leaving
        // it out would shift the places after it. "31", "x", "33" give the places 1, 2 and 3, and
        // the last is still sent as 3.
        List<RideOffer> offers = [.. offered.OrEmpty().Select(image => int.TryParse(image, out var id) ? id : 0)
            .Select((image, i) => new RideOffer(i + 1, image, asked.role.Belongings.WhyNotLearn(image) == 0))];
        rides.Show(offers);
        // FindIndex gives -1 when no mount is new; Max turns that into 0, so the first row is
        // picked.
        rides.PickFirst(Math.Max(0, offers.FindIndex(offer => offer.IsNew)));
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (rides.Chosen.FirstOrDefault() is not { } chosen)
            {
                Tip(TextId.ChooseOption);
                return;
            }

            // IsNew was worked out when the window opened, so the role is asked again at the
            // click. This also stops a grey mount, which can be picked but not confirmed.
            if (asked.role.Belongings.WhyNotLearn(chosen.Image) is not 0 and var fault)
            {
                Tip(fault);
                return;
            }

            ClientSendProtocolMsg.SendRoleNomalHandle(Choose, chosen.Place, $"{asked.itemIndex}", false, role.rid);
            CloseSelf();
        });
    }
}

/// <summary>A mount and its place among those offered, counted from 1.</summary>
public sealed record RideOffer(int Place, int Image, bool IsNew);

public class UISelectRidingItemCtrl : UISubCtrlBase
{
    public Image select;
    public CommonPetCtrl petCtrl;
    public ButtonBase btn;
    public Label txtName, txtAdds;
}

public class UISelectRidingItemScreen : Cell<UISelectRidingItemCtrl, RideOffer>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().PetHeadImage(Row.Image);
        m_Ctrl.petCtrl.imgIcon.Node.SetGrey(!Row.IsNew);
        m_Ctrl.txtName.Text = DataManager.Instance.GetRideShowName(Row.Image);
        m_Ctrl.txtAdds.Text = DataManager.Instance.GetRideAdds(Row.Image);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnClickRidingItem.BroadcastMessage(Row.Place, Row.Image);
}
