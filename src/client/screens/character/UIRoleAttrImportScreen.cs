/*
 * Shows one saved plan of a role, either of points or of elements, and lets the player apply or
 * delete it. The parameter looks the plan up when it is made, so the window shows what was saved
 * then. Both buttons lead to Send, which chooses the request by the type of plan and also decides
 * whether the window closes at once or on the answer.
 */
namespace Client;

public enum UIRoleAttributeOrPointPlanType { Point, Attribute }

public record UIRoleAttrImportScreenParam : RoleParameter
{
    public UIRoleAttributeOrPointPlanType type;
    public int index;
    public RoleAttr.pointSaveInfo? pointSaveInfo;
    public RoleAttr.attributePlanInfo? attributePlanInfo;

    public UIRoleAttrImportScreenParam(UIRoleAttributeOrPointPlanType type, int index, Role role) : base(role)
    {
        (this.type, this.index) = (type, index);
        // Only the field that fits the type is filled. A missing list or an index beyond its end
        // leaves it null, and the window then sets no values.
        if (type == UIRoleAttributeOrPointPlanType.Point)
            pointSaveInfo = role.roleAttr.pointSave.OrEmpty().ElementAtOrDefault(index);
        else
            attributePlanInfo = role.roleAttr.attributePlanList.OrEmpty().ElementAtOrDefault(index);
    }
}

public class UIRoleAttrImportCtrl : UICtrlBase
{
    public ButtonBase btnUse, btnDel;
    public Label txtContent, txtVitality, txtStrength, txtStamina, txtSpeed;
    public AttrProgress earthAttr, waterAttr, fireAttr, windAttr;
    public Node PointObj, AttributeObj;
}

/// <summary>A saved plan of points or elements, to be applied or deleted.</summary>
public class UIRoleAttrImportScreen() : Screen<UIRoleAttrImportCtrl, UIRoleAttrImportScreenParam>(UIConst.UIRoleAttrImport)
{
    protected override void Open()
    {
        if (m_Param is not { } asked)
            return;
        var isOfPoints = asked.type == UIRoleAttributeOrPointPlanType.Point;
        (m_Ctrl.PointObj.Active, m_Ctrl.AttributeObj.Active) = (isOfPoints, !isOfPoints);
        // Plans are counted from 0 in the data and from 1 for the player, so index 0 reads as plan
        // 1.
        m_Ctrl.txtContent.Text = Text(TextId.AskToApply, RolePanels.Strong(Text(TextId.PlanNumber, asked.index + 1)));
        Now.On(m_Ctrl.btnUse.Clicked, () => Send(asked, ClientSendProtocolMsg.EPointSaveAction.Export));
        Now.On(m_Ctrl.btnDel.Clicked,
            () => Ask(Text(TextId.AskToDeletePlan), () => Send(asked, ClientSendProtocolMsg.EPointSaveAction.Delete)));
        // Closes only on the answer for this very plan. A request with Import for the same index
        // leaves the window open.
        Now.Done<Role_RolePointSave.request, Role_RolePointSave.response>(sent => sent.addIndex == asked.index
            && sent.action != (long)ClientSendProtocolMsg.EPointSaveAction.Import, _ => CloseSelf());
        if (asked.pointSaveInfo is { } points)
        {
            m_Ctrl.txtVitality.Text = $"{points.hp}";
            m_Ctrl.txtStrength.Text = $"{points.gj}";
            m_Ctrl.txtStamina.Text = $"{points.fy}";
            m_Ctrl.txtSpeed.Text = $"{points.mj}";
        }
        // A plan of points ends here, since its element plan is null.
        if (asked.attributePlanInfo is not { } elements)
            return;
        foreach (var (bar, value) in new[]
        {
            (m_Ctrl.earthAttr, elements.earth), (m_Ctrl.waterAttr, elements.water), (m_Ctrl.fireAttr, elements.fire),
            (m_Ctrl.windAttr, elements.wind),
        })
            bar.SetProgress(value / 100f);
    }

    /// <summary>A plan of points may be refused, so the window waits for the answer.</summary>
    private void Send(UIRoleAttrImportScreenParam plan, ClientSendProtocolMsg.EPointSaveAction action)
    {
        var rid = plan.role.roleAttr.rid;
        if (plan.type == UIRoleAttributeOrPointPlanType.Point)
        {
            ClientSendProtocolMsg.SendRolePointSave(action, plan.index, rid);
            return;
        }

        ClientSendProtocolMsg.SendRoleAttributePlanSave(action, plan.index, rid);
        // Nothing in this window listens for the answer to a plan of elements, so it has to close
        // here.
        CloseSelf();
    }
}
