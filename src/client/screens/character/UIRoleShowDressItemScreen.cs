/*
 * Draws one outfit in a list for one role, with marks for locked, worn, bonus-giving and chosen.
 * Fill reads the first three through the Wardrobe kind that fits the outfit, and Announce sends
 * out the cell itself, so that listeners can reach its row. TextOf puts an expiry time into words.
 */
namespace Client;

/// <summary>An outfit as it stands with one role.</summary>
public sealed record OutfitRow(Outfit Outfit, RoleAttr Role)
{
    /// <summary>Until when a role has something.</summary>
    public static string TextOf(long? until) =>
        until switch
        {
            null => Text(TextId.NotOwned),
            Wardrobe.Forever => Text(TextId.Forever),
            _ => Text(TextId.ValidUntil, TimeUtil.ConvertUnixTimeToString(until.Value)),
        };
}

public class UIRoleShowDressItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public ButtonBase btn;
    public Image imgSelect, imgUse, imgAdd;
}

public class UIRoleShowDressItemScreen : Cell<UIRoleShowDressItemCtrl, OutfitRow>
{
    private const float IconSize = 68;

    protected override void Fill()
    {
        var (outfit, role) = (Row.Outfit, Row.Role);
        var kind = Wardrobe.Of(outfit.Kind);
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItem(outfit.Picture, 0, Text(outfit.Name));
        // A null expiry means not owned, as in TextOf, so the lock shows just for outfits the role
        // lacks.
        m_Ctrl.commonItemCtrl.imgLock.SetActiveEx(kind.UntilOf(role, outfit.Id) == null);
        m_Ctrl.imgUse.SetActiveEx(kind.Worn(role) == outfit.Id);
        m_Ctrl.imgAdd.SetActiveEx(kind.GivesBonus(role, outfit.Id));
        UITool.SetImageSize(m_Ctrl.commonItemCtrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(IconSize));
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnSelectRoleShowItem.BroadcastMessage(this);
}
