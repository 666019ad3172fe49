/*
 * Shows one fighter's name, level, values and states, found by battle position in BattleScene.
 * Open hooks two battle events to ShowFighter, which rereads everything, so nothing about the
 * fighter is kept between calls. The barrier of the fighter's side is turned into an extra state
 * and listed with the real ones, each drawn by a BattleBuffCellScreen.
 */
namespace Client;

public record UIBattleRoleInfoScreenParam(long battlePos) : ScreenParameter;

public class UIBattleRoleInfoCtrl : UICtrlBase
{
    public Label txtName, txtLevel, txtHp, txtMp, txtShield, txtNone;
    public Image imgHp, imgMp;
    public List<Label> elements = [];
    public ReuseLayout reuseLayout;
}

/// <summary>A fighter's values and the states it is in.</summary>
public class UIBattleRoleInfoScreen() : Screen<UIBattleRoleInfoCtrl, UIBattleRoleInfoScreenParam>(UIConst.UIBattleRoleInfo)
{
    private Rows<Role.RoleBuffInfo> _buffs;

    protected override void Open()
    {
        Now.On(EventManager.RefreshBattleField, _ => ShowFighter());
        Now.On(EventManager.OnBattleSeqPlayOver, ShowFighter);
        // Must exist before the first ShowFighter, which ends by filling it.
        _buffs = new(Now, m_Ctrl.reuseLayout, typeof(BattleBuffCellScreen), buff => buff);
        ShowFighter();
    }

    private void ShowFighter()
    {
        // This also runs on later refreshes, so the window closes by itself once the fighter is no
        // longer in m_roleInfos. A missing parameter looks up -1.
        if (BattleScene.Instance.m_roleInfos.GetValueOrDefault(m_Param?.battlePos ?? -1) is not { } fighter)
        {
            CloseSelf();
            return;
        }

        var attr = fighter.roleAttr;
        m_Ctrl.txtName.Text = HUDBattleRoleScreen.NameOf(attr, (RoleType)attr.roleType);
        m_Ctrl.txtLevel.Text = StringUtil.GetRoleLevel(attr);
        (m_Ctrl.txtHp.Text, m_Ctrl.imgHp.Fill) = ($"{attr.hp} / {attr.hpMax}", (float)attr.hp / Math.Max(1, attr.hpMax));
        (m_Ctrl.txtMp.Text, m_Ctrl.imgMp.Fill) = ($"{attr.mp} / {attr.mpMax}", (float)attr.mp / Math.Max(1, attr.mpMax));
        m_Ctrl.txtShield.SetActiveEx(fighter.shieldAbsorb > 0);
        m_Ctrl.txtShield.Text = Text(TextId.Shield, fighter.shieldAbsorb);
        // Labels are matched by position, so the layout must list them as earth, water, fire,
        // wind; Zip ignores any surplus.
        foreach (var (label, value) in m_Ctrl.elements.Zip([attr.earth, attr.water, attr.fire, attr.wind]))
            label.Text = $"{value / 10}";

        // States without a configuration row are dropped here, and BattleBuffCellScreen.Fill
        // depends on that.
        List<Role.RoleBuffInfo> buffs =
            [.. fighter.buffInfos.Values.Append(Barrier(fighter.roleBattlePos)).Where(b => BattleBuffCellScreen.RowOf(b) != null)];
        m_Ctrl.txtNone.SetActiveEx(buffs.Count == 0);
        _buffs.Show(buffs);
    }

    /// <summary>What stands before the whole side of a fighter, as a state of his.</summary>
    private static Role.RoleBuffInfo Barrier(long place)
    {
        // The kind is added to this base: kind 2 gives buffType 1012, and at level 1 RowOf looks
        // up 1012 * 1000 + 1 = 1012001.
        const long barriers = 1010;
        var scene = BattleScene.Instance;
        var (kind, turns) = Singleton<BattleLogic>.Instance.ThisSide(place) == BattleSide.SIDE_UP
            ? (scene.m_upborderType, scene.m_upborderTurn) : (scene.m_downborderType, scene.m_downborderTurn);
        return new() { buffType = barriers + (long)kind, buffTurn = turns, level = 1 };
    }
}

public class BattleBuffCellCtrl : UISubCtrlBase { public Image icon; public Label txtName, txtDes, txtTurn; }

public class BattleBuffCellScreen : Cell<BattleBuffCellCtrl, Role.RoleBuffInfo>
{
    public static SkillStatusDefine? RowOf(Role.RoleBuffInfo buff) =>
        Common.m_Configs.GetSkillStatusByID((int)(buff.buffType * 1000 + buff.level));

    protected override void Fill()
    {
        // Cannot be null for rows from ShowFighter, which keeps only states that have one.
        var row = RowOf(Row)!;
        m_Ctrl.icon.Sprite = UITool.GetSkillSprite(row.icon);
        m_Ctrl.txtName.Text = DataManager.Instance.GetSkillStatusName(row.ID);
        m_Ctrl.txtDes.Text = DataManager.Instance.GetSkillStatusDes(row.ID);
        m_Ctrl.txtTurn.Text = Text(TextId.RoundsLeft, Row.buffTurn);
    }
}
