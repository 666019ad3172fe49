/*
 * Lists the caves of the configuration for one role and sends the request to clear one from afar.
 * Show takes a role, writes its name and remaining count, and pairs each configured row with it.
 * The cells then decide from the role's data whether their button shows and can be pressed.
 * Choosing another head or a change of the role's data runs Show again, which keeps the whole
 * screen on one role.
 */
namespace Client;

public record UIRemoteSweepingScreenParameter(Role role) : RoleParameter(role);
public class UIRemoteSweepingCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Label curRoleName, roleMopCount;
}

/// <summary>Caves that a role has mastered are cleared from afar, a few times a day.</summary>
public class UIRemoteSweepingScreen() : Screen<UIRemoteSweepingCtrl, UIRemoteSweepingScreenParameter>(UIConst.UIRemoteSweeping)
{
    private Rows<Cave> _caves;

    protected override void Loaded() => Life.Roles(HeadType.warOrder);

    protected override void Open()
    {
        // The row's ID identifies a cave across refreshes, although Show makes new Cave records
        // each time.
        _caves = new(Now, m_Ctrl.reuseLayout, typeof(UIRemoteSweepingItemScreen), cave => cave.Row.ID);
        Now.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            // The role already shown is skipped, as its changes arrive through OnRoleInfo.
            if (type == HeadType.warOrder && rid != ShownRid)
                Show(MultiDataMgr<Role>.GetEx(rid));
        });
        Now.OnShown(EventManager.OnRoleInfo, () => Show(Shown));
        Show(Shown);
    }

    private void Show(Role role)
    {
        Shown = role;
        Label(m_Ctrl.curRoleName, StringUtil.TypedName(role.roleAttr.name));
        Label(m_Ctrl.roleMopCount, $"{role.roleAttr.mopUpCount}");
        _caves.Show([.. Common.m_Configs.RemoteSweeping.Select(row => new Cave(row, role))], stay: true);

        // The value is appended to the label, so ApplyText runs first; without it a count of 3
        // that falls to 2 would leave both numbers standing.
        static void Label(Label label, string value)
        {
            label.Node.Get<RichTextConfig>()?.ApplyText();
            label.Text += value;
        }
    }

    /// <summary>
    /// Carries the role along with the row, so a cell can fill itself and send for the right role
    /// without asking the screen.
    /// </summary>
    public sealed record Cave(RemoteSweepingDefine Row, Role Role);
}

public class UIRemoteSweepingItemCtrl : UISubCtrlBase
{
    public Image mIcon;
    public Label mName, mDesc, mMapName;
    [Optional] public Label? txtNum;
    public Node weiTongGuan;
    public ButtonBase btn_SaoDang;
}

public class UIRemoteSweepingItemScreen : Cell<UIRemoteSweepingItemCtrl, UIRemoteSweepingScreen.Cave>
{
    protected override void Fill()
    {
        var (cave, role) = (Row.Row, Row.Role.roleAttr);
        m_Ctrl.mIcon.Sprite = UITool.GetHeadSprite(cave.npcImage);
        (m_Ctrl.mName.Text, m_Ctrl.mDesc.Text, m_Ctrl.mMapName.Text) = LanguageUtil.IsTraditional
            ? (cave.nameTn, cave.msgTn, cave.mapNameTn) : (cave.nameCn, cave.msgCn, cave.mapNameCn);
        // A cave is mastered when its sweepID is in the role's list; a missing list counts as
        // empty.
        var isMastered = role.dareBarrierPass.OrEmpty().Contains(cave.sweepID);
        m_Ctrl.weiTongGuan.SetActiveEx(!isMastered);
        m_Ctrl.btn_SaoDang.SetActiveEx(isMastered);
        // At a count of 0 the button of a mastered cave stays visible but can't be pressed.
        m_Ctrl.btn_SaoDang.Interactable = role.mopUpCount > 0;
        Now.On(m_Ctrl.btn_SaoDang.Clicked, () =>
        {
            // Without a script that has an ID above 0 nothing is sent; a script without its inner
            // data sends dungeon 0.
            if (Common.m_Configs.GetNpcScriptByID(cave.sweepScriptID) is { ID: > 0 } script)
                ClientSendProtocolMsg.SendRemoteSweepNpc(role.rid, cave.sweepID, script.script?.dungeoId ?? 0);
        });
    }
}
