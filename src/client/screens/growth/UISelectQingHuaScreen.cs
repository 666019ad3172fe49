/*
 * Lets the player choose which piece of equipment a bag item strengthens. The item's configured
 * arguments give the bonus and the kinds it works on, and the rows follow the matching pieces
 * among the belongings of the shown role. The button sends the chosen piece and closes the screen,
 * or tells why there is nothing to send.
 */
namespace Client;

public record UISelectQingHuaScreenParameter(int itemIndex, Role role) : RoleParameter(role);

public class UISelectQingHuaCtrl : UICtrlBase
{
    public ButtonBase btn;
    public ReuseLayout reuseLayout;
}

/// <summary>A thing of the bag that strengthens a piece of equipment: any of several kinds, as far as the role has them.</summary>
public class UISelectQingHuaScreen() : Screen<UISelectQingHuaCtrl, UISelectQingHuaScreenParameter>(UIConst.UISelectQiangHua)
{
    protected override void Open()
    {
        var arg = UISelectPetScreen.ArgOf(m_Param?.role, m_Param?.itemIndex);
        // Rows are keyed by the index of the piece, because two pieces of one kind share the same
        // Place.
        var choices = new Rows<Enhancement>(Now, m_Ctrl.reuseLayout, typeof(UISelectQingHuaItemScreen), choice => choice.Piece.itemIndex)
        {
            Buttons = [m_Ctrl.btn],
        };
        // The first argument is the bonus and the rest are item ids. With "5", "101", "102" the
        // kinds are 101 and 102, and a piece of kind 102 gets place 2 and bonus "5".
        List<long> kinds = [.. arg.Skip(1).Select(Common.tonum64)];
        choices.Follow(() => Shown.Belongings.ToStrengthen(kinds)
            .Select(piece => new Enhancement(kinds.IndexOf(piece.itemId) + 1, piece, arg[0])));
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // Pieces on offer but none chosen asks for a choice; an empty list says that there is
            // no equipment to strengthen.
            if (choices.Chosen.FirstOrDefault() is not { } chosen || m_Param == null)
            {
                Tip(choices.All.Count > 0 ? TextId.ChooseItemFirst : TextId.NoEquipmentToStrengthen);
                return;
            }

            // The place tells the server which configured kind is meant, and the two indexes name
            // the item used and the piece that gains.
            ClientSendProtocolMsg.SendSelectItemUpEquip(m_Param.itemIndex, chosen.Place, chosen.Piece.itemIndex, ShownRid);
            CloseSelf();
        });
    }
}

/// <summary>What gets the bonus. Places count from 1.</summary>
public sealed record Enhancement(int Place, ItemInfo Piece, string Bonus);

public class UISelectQingHuaItemCtrl : UISubCtrlBase { public Image imgSelect, icon; public Label txtName, txtAdd; public ButtonBase btn; }

public class UISelectQingHuaItemScreen : Cell<UISelectQingHuaItemCtrl, Enhancement>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        var piece = Row.Piece;
        m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(piece.itemId)?.imageId ?? 0);
        // A storage value from WEAPON upwards marks the piece as worn, which is added to its name.
        m_Ctrl.txtName.Text = DataManager.Instance.GetItemNameById(piece.itemId, piece.itemUpLevel)
            + (piece.itemStorge >= (long)ItemStorge.WEAPON ? Text(TextId.IsWorn) : "");
        m_Ctrl.txtAdd.Text = "+" + Row.Bonus;
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnQiangHuaXuan.BroadcastMessage(Row.Place);
}
