/*
 * Shows a mount, skin, aura or outfit together with a figure that has it on. Open reads the
 * subject, a number in the item's first argument, and ridePifu decides what that number refers to.
 * ShowFigure starts from the look of the role, swaps in the subject, and draws the result into
 * raw. Wings, trails and titles are put on the finished figure afterwards, and for a trail it also
 * walks.
 */
using System.Globalization;

namespace Client;

public record UIRideInfoScreenParameter(long itemId, ItemInfo? info, EUIItemMode mode, RidePifuType ridePifu, long rid)
    : UIItemDetailsParam(itemId, info, mode, rid);

public class UIRideInfoCtrl : UICtrlBase
{
    public Image imgIcon, imgBind;
    public Label txtName, txtContent, txtTime;
    public ToggleBase togLock;
    public UIItemBottomCtrl bottomCtrl;
    public RawImage raw;
}

/// <summary>A thing to ride or wear, on the role that owns it.</summary>
public class UIRideInfoScreen() : Screen<UIRideInfoCtrl, UIRideInfoScreenParameter>(UIConst.UIRideInfo)
{
    private const float FigureScale = 1;

    protected override void Open()
    {
        if (m_Param is not { } shown || Common.m_Configs.GetItemByID(shown.itemId) is not { } row)
            return;
        var item = shown.itemInfo;
        // A missing or unreadable argument leaves subject at 0, and the window opens all the same.
        _ = long.TryParse(row.arg.FirstOrDefault(), CultureInfo.InvariantCulture, out var subject);
        // For a mount the picture is looked up by the subject, for the rest by the item's own
        // image.
        m_Ctrl.imgIcon.Sprite = shown.ridePifu == RidePifuType.ride ? UITool.GetHeadSprite(subject) : UITool.GetItemSprite(row.imageId);
        UITool.ShowItemName(m_Ctrl.txtName, row);
        m_Ctrl.txtContent.Text = ItemTip.Content(row, item);
        m_Ctrl.imgBind.SetActiveEx((item?.bind ?? row.bind) == 1);
        ItemTip.ShowLock(Now, m_Ctrl.togLock, item, shown.mode, shown.role);
        ItemTip.ShowTimeLimit(Now, m_Ctrl.txtTime, item);
        ShowFigure(subject, shown);
        // What can be done applies to a held item only, so a mere kind gets no bottom bar.
        m_Ctrl.bottomCtrl.SetActiveEx(item != null);
        if (item != null)
            m_Ctrl.bottomCtrl.Use<UIItemBottomScreen>(shown.Functions(shown.num));
    }

    /// <summary>What is worn over all the rest.</summary>
    private static EUIRoleShowDressMode? Kind(RidePifuType type) => type switch
    {
        RidePifuType.wing => EUIRoleShowDressMode.Wing,
        RidePifuType.trail => EUIRoleShowDressMode.Trail,
        RidePifuType.title => EUIRoleShowDressMode.Appellation,
        _ => null,
    };

    /// <summary>Footprints are left by whoever walks.</summary>
    private void Walk(UIRoleResult figure)
    {
        const int turns = 20;
        const float way = 0.55f;
        // Makes 21 steps: one with way, then twenty that alternate, turn 0 with -way, turn 1 with
        // way, and so on. After the last one nothing starts it anew.
        new Stroll(Now).Start(figure, DirEnum.RIGHT, [new('x', way, 2, DirEnum.LEFT),
            .. Enumerable.Range(0, turns).Select(turn => turn % 2 == 0 ? new StrollStep('x', -way, 4, DirEnum.RIGHT)
                : new StrollStep('x', way, 4, DirEnum.LEFT))]);
    }

    /// <summary>
    /// Replaces one part of the role's look with subject: the mount for a ride or a skin with
    /// isRideImage, the body for other skins, the aura for guanghuan. Another skin also takes the
    /// mount away. Wing, trail and title keep the look as it is, because TryOn adds them later. An
    /// unlisted type, or a skin without a row, gives null, and the picture is hidden.
    /// </summary>
    private void ShowFigure(long subject, UIRideInfoScreenParameter shown)
    {
        // The body on which petArua is shown in place of the role; it also gets no wings below.
        const long petModel = 100872;
        var look = shown.role.roleAttr;
        var skin = shown.ridePifu == RidePifuType.pifu ? Common.m_Configs.Skin.Find(s => s.ID == subject) : null;
        (long Image, long Ride, long Aura, long Light)? worn = shown.ridePifu switch
        {
            RidePifuType.ride => (look.imageId, subject, look.useAruaId, look.lightEffectId),
            RidePifuType.pifu when skin is { isRideImage: true } => (look.imageId, subject, look.useAruaId, look.lightEffectId),
            RidePifuType.pifu when skin != null => (subject, 0, look.useAruaId, look.lightEffectId),
            RidePifuType.guanghuan => (look.imageId, look.ridePetImage, subject, look.lightEffectId),
            RidePifuType.petArua => (petModel, 0, subject, 0),
            RidePifuType.wing or RidePifuType.trail or RidePifuType.title =>
                (look.imageId, look.ridePetImage, look.useAruaId, look.lightEffectId),
            _ => null,
        };
        m_Ctrl.raw.SetActiveEx(worn != null);
        if (worn is not { } w)
            return;
        // Show and both hides must use the same key, or the figure would not be found again.
        var (figures, key) = (UIRoleAgenter.Instance, m_Ctrl.Node.Name);
        // Removes a figure still standing under this key before the new one is made.
        figures.HideUIRole(key);
        // The other scale applies only to a mounted figure with a wing, trail or title. A ride
        // item keeps FigureScale, as Kind gives null for it.
        var scale = w.Ride > 0 && Kind(shown.ridePifu) != null ? UIRoleAgenter.RiderWithTitle : FigureScale;
        var figure = figures.ShowUIRoleToRawImage(key, m_Ctrl.raw, w.Image, w.Ride, 1, (int)ActionEnum.STAND, w.Aura, 0, w.Light, true,
            scale, ERenderLayer.NewUiRole, wing: w.Image == petModel ? 0 : look.useWingId);
        // Looks for the outfit by subject among those of its kind; if there is none, TryOn gets
        // null.
        if (Kind(shown.ridePifu) is { } kind)
            Wardrobe.TryOn(figure, look, Wardrobe.Of(kind).All(Common.m_Configs).FirstOrDefault(outfit => outfit.Id == subject));
        if (shown.ridePifu == RidePifuType.trail)
            Walk(figure);
        // Ties the figure to the time the window is open.
        Now.Own(() => figures.HideUIRole(key));
    }
}
