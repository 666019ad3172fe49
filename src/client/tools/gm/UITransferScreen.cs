/*
 * Moves the current role to a typed map and place by setting its attributes and then starting the
 * coroutine that builds the map.
 */
using System.Globalization;

namespace Client;

public class UITransferCtrl : UICtrlBase { public TextField inputFieldMap, inputFieldX, inputFieldY; public ButtonBase btn; }

/// <summary>Shows the current role elsewhere, on this client alone.</summary>
public class UITransferScreen() : Screen<UITransferCtrl>(UIConst.UITransfer)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, Transfer);
    }

    private void Transfer()
    {
        bool Read(TextField field, out long number) =>
            long.TryParse(field.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
        // Has is asked only once all three texts are whole numbers, with a leading sign allowed;
        // an empty field therefore ends in the tip.
        if (!Read(m_Ctrl.inputFieldMap, out var map) || !Read(m_Ctrl.inputFieldX, out var x) || !Read(m_Ctrl.inputFieldY, out var y)
            || !MapLogic.Has(map, x, y))
        {
            Tip(TextId.NoSuchPlace);
            return;
        }

        var role = Singleton<Role>.Instance.roleAttr;
        // Set before the coroutine starts, because that call is given neither map nor place.
        role.map = map;
        role.nowPos = new() { x = x, y = y };
        role.targetPos = new() { x = x, y = y };                           // or it would walk on to where it was going
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, Singleton<MapLogic>.Instance.MapCreateByTool(cleanSameMapRoleObj: false));
    }
}
