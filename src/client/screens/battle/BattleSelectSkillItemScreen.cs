/*
 * Draws one skill as a cell that opens and closes to show its details. Its owner fills it with
 * UpdateItem and sets isCanShow if it may be opened. A click on the head toggles the cell and, on
 * opening, announces it through OnShowSkillItem; other open cells hear that and close, so the
 * player sees one description at a time.
 */
namespace Client;

public class BattleSelectSkillItemCtrl : UISubCtrlBase
{
    public ButtonBase btnHead, btnUse;
    public Image icon;
    public Label txtName, txtCost, txtUsed, txtDes;
    public Node details;
}

/// <summary>A skill with its cost; opened, it also tells what it does.</summary>
public class BattleSelectSkillItemScreen : Sub<BattleSelectSkillItemCtrl>
{
    public bool isCanShow, isShow;
    public long skillId, skillLev;

    public override void OnInit()
    {
        Now.End();
        Now.On(m_Ctrl.btnHead.Clicked, OnClickHead);
        // SetState raises no event, so closing a cell here can't set off another round.
        Now.On(EventManager.OnShowSkillItem, opened => { if (opened != this && isShow) SetState(false); });
    }

    public void SetState(bool isShow)
    {
        this.isShow = isShow;
        m_Ctrl.details.Active = isShow;
    }

    public void UpdateItem(long skillId, long skillLv, long used, RoleType type)
    {
        (this.skillId, skillLev) = (skillId, skillLv);
        // Skill and level are stored before this check, so they are set even when no row is found
        // and nothing is drawn.
        if (UICommonSkillScreen.BattleRow(skillId, skillLv) is not { } row)
        {
            Log.Error($"技能不存在 _skillId:{skillId} _skillLv:{skillLv}");
            return;
        }

        m_Ctrl.icon.Sprite = UITool.GetSkillSprite(Common.m_Configs.GetSkillByID(skillId)?.skillIcon ?? "");
        m_Ctrl.txtName.Text = DataManager.Instance.GetSkillName(row);
        m_Ctrl.txtDes.Text = DataManager.Instance.GetSkillDes(row);
        // Pets pay no mana.
        m_Ctrl.txtCost.Text = row.costNum?.max > 0 && (type == RoleType.ROLE || row.costRule is not (201 or 202))
            ? Singleton<SkillLogic>.Instance.GetSkillCostString(row) : "";
        m_Ctrl.btnUse.SetActiveEx(type != RoleType.NONE);
        OnShowUsed(used, row);
    }

    /// <summary>
    /// A negative number hides the count, while 0 is shown as not used yet. A skill without a limit
    /// in its row shows 0 as its limit.
    /// </summary>
    public void OnShowUsed(long used, SkillBattleDefine row)
    {
        m_Ctrl.txtUsed.SetActiveEx(used >= 0);
        if (used >= 0)
            m_Ctrl.txtUsed.Text = Text(TextId.TimesUsed, used, row.limitTime?.num ?? 0);
    }

    private void OnClickHead()
    {
        if (!isCanShow)
            return;
        SetState(!isShow);
        // Only opening is announced. Whoever remembers the cell must read isShow to learn that it
        // was closed again.
        if (isShow)
            EventManager.OnShowSkillItem.BroadcastMessage(this);
    }
}
