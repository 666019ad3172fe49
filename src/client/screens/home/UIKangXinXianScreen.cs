/*
 * Shows two blocks of four values, resistance and mastery, with names in one label and numbers in
 * another. Open asks the server and asks again on role events; OnGetRoleMagicInfo writes both
 * labels when the answer comes.
 */
namespace Client;

public record UIKangXinXianScreenParameter(string Info) : ScreenParameter;
public class UIKangXinXianShi : UICtrlBase { public Label txtInfo, txtValues; }

/// <summary>How well the role resists magic, and how skilled it is in it.</summary>
public class UIKangXinXianScreen() : Screen<UIKangXinXianShi, UIKangXinXianScreenParameter>(UIConst.UIKangXinXianShi)
{
    private const int Kinds = 4;

    protected override void Open()
    {
        // Nothing is shown until the answer is there.
        m_Ctrl.txtInfo.Text = m_Ctrl.txtValues.Text = "";
        Now.On(EventManager.OnGetRoleMagicInfo, OnGetRoleMagicInfo);
        Now.OnShown(EventManager.OnRoleInfo, () => ClientSendProtocolMsg.SendGetRoleMagicInfo(ShownRid));
        ClientSendProtocolMsg.SendGetRoleMagicInfo(ShownRid);
    }

    private void OnGetRoleMagicInfo(long rid, List<long> magicKx, List<long> magicSl)
    {
        // Both labels have four lines, an empty one and four more, so each number stands level
        // with its name.
        m_Ctrl.txtInfo.Text = Names(TextId.PoisonResisted) + "\n\n" + Names(TextId.PoisonMastered);
        m_Ctrl.txtValues.Text = Values(magicKx) + "\n\n" + Values(magicSl);
    }

    /// <summary>
    /// Takes four TextId values in a row from the first, so their order in the enum must match that
    /// of the lists.
    /// </summary>
    private static string Names(TextId first) =>
        string.Join('\n', Enumerable.Range(0, Kinds).Select(i => Text(first + i, "").TrimEnd()));

    /// <summary>
    /// Missing entries become 0: a list of 5 and 7 gives 5, 7, 0, 0.
    /// </summary>
    private static string Values(List<long> values) =>
        string.Join('\n', Enumerable.Range(0, Kinds).Select(values.OrEmpty().ElementAtOrDefault));
}
