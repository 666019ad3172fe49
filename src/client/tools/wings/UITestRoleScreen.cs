/*
 * Connects the buttons of the wing test window with WingTool, which holds the test figures and the
 * offsets of their wings. Open wires the buttons, has the figures created and starts a coroutine
 * that calls the tool once a frame. Turn changes the direction of the living figures, and Copy
 * puts the offsets on the clipboard as text.
 */
using System.Globalization;

namespace Client;

public record UITestRoleScreenParameter(UIRoleNormalEvent? uIRole) : ScreenParameter;

public class UITestRoleCtrl : UICtrlBase
{
    public ButtonBase btnLeft, writeData, btn1, btn2, reset, changewing, changeAction;
    public TextField inputField1, inputField2, inputField1wing, beizhupinput;
}

/// <summary>Changes the test figures of the wings all at once, and copies how far the wings have been moved.</summary>
public class UITestRoleScreen() : Screen<UITestRoleCtrl, UITestRoleScreenParameter>(UIConst.UITestRole)
{
    /// <summary>
    /// Common direction of the test figures, from 0 to just below DirEnum.MAX.
    /// </summary>
    private long m_dir;

    public UIRoleNormalEvent? uIRole { get; private set; }

    private static WingTool Tool => WingTool.Instance;

    protected override void Open()
    {
        uIRole = m_Param?.uIRole;
        Now.On(m_Ctrl.btnLeft.Clicked, Turn);
        Now.On(m_Ctrl.writeData.Clicked, Copy);
        Now.On(m_Ctrl.reset.Clicked, () => Ask("确认重置吗？重置后数据清空", () =>
        {
            m_Ctrl.beizhupinput.Text = "";
            Tool.reset();
        }));
        Now.On(m_Ctrl.changewing.Clicked, () =>
        {
            // NumberIn gives 0 for anything but digits, so an empty or wrong text leaves the wing
            // unchanged.
            if (NumberIn(m_Ctrl.inputField1wing) is > 0 and var wing)
                Tool.ChangeWing(wing);
        });
        Now.On(m_Ctrl.changeAction.Clicked, Tool.ChangeAction);
        Now.On(m_Ctrl.btn1.Clicked, () => Tool.ChangeRidePet(NumberIn(m_Ctrl.inputField1)));
        Now.On(m_Ctrl.btn2.Clicked, () => Tool.ChangeRole(NumberIn(m_Ctrl.inputField2)));
        Tool.CreateWingRole();
        // HearKeys never ends by itself, so its Stop is handed to Now.
        Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, HearKeys()).Stop);
    }

    /// <summary>
    /// Takes digits only: "12" gives 12, while "", "-5" and " 5" give 0.
    /// </summary>
    private static long NumberIn(TextField field) =>
        long.TryParse(field.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static IEnumerator HearKeys()
    {
        while (true)
        {
            Tool.Updatex();
            yield return null;
        }
    }

    private void Turn()
    {
        // The remainder leads from the last direction, MAX - 1, back to 0.
        m_dir = (m_dir + 1) % (long)DirEnum.MAX;
        foreach (var figure in Tool.m_testWingRole.Values.Where(figure => figure.Alive()))
        {
            // ChangeDir gets no argument, so the attribute is set first.
            figure.m_Role.roleAttr.dir = m_dir;
            figure.ChangeDir();
        }
    }

    private void Copy()
    {
        // Without the main figure there are no ids to write, and the clipboard stays as it is.
        if (!Tool.m_testWingRole.TryGetValue(WingTool.MainRole, out var main))
            return;
        var role = main.m_Role.roleAttr;
        // The image of the ride pet goes before that of the role; with 0 there, imageId is
        // written.
        var text = $"[图像号:{(role.ridePetImage > 0 ? role.ridePetImage : role.imageId)} 翅膀ID:{role.useWingId} 备注:{m_Ctrl.beizhupinput.Text}";
        // Directions whose offset is still zero are left out.
        foreach (var (dir, offset) in Tool.m_wingExraPos.Where(moved => moved.Value != default))
            text += Line(ActionEnum.STAND, dir, offset) + "|";
        foreach (var (dir, offset) in Tool.m_wingExraWalkPos.Where(moved => moved.Value != default))
            text += Line(ActionEnum.WALK, dir, offset) + (dir == Tool.m_wingExraWalkPos.Keys.Last() ? "" : "|");
        text += "]";
        Log.Info(text);
        App.Clipboard = text;
        UITool.ShowRollTipMsgBox("复制数据成功！请马上粘贴保存！", isSendToChat: true);
    }

    /// <summary>
    /// N3 writes three decimals by the current culture, so an x of 1.5 reads x:1.500 where a point
    /// is the decimal sign.
    /// </summary>
    private static string Line(ActionEnum action, long dir,
        Vector2 offset) => $" action:{(int)action} dir:{dir} x:{offset.X:N3} y:{offset.Y:N3}";
}
