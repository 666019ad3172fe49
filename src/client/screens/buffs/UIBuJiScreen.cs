/*
 * Offers the role's team and pets as targets for a healing skill. Each cell broadcasts OnHuiXue
 * when tapped, and the window hears it, checks the mana and sends the request. Nothing is changed
 * locally: the role, team and pet messages from the server redraw the rows, which show the new
 * values.
 */
namespace Client;

/// <summary>
/// The mp given here is the cost of one use; it appears in the hint and is compared with the role's
/// mana before each request.
/// </summary>
public record UIBuJiScreenParameter(long skillId, long skillLevel, Role role, long mp) : RoleParameter(role);

public class UIBuJiCtrl : UICtrlBase
{
    public Label txtContent;
    public ReuseLayout reuseRole, reusePet;
}

public class UIBuJiRoleCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl headCtrl;
    public Image imgHp, imgMp;
    public Label txtHp, txtMp;
    public ButtonBase btn;
}

public class UIBuJiPetCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public Image imgHp, imgExp;
    public Label txtHp;
    public ButtonBase btn;
}

/// <summary>Heals a member of the team or a pet between battles.</summary>
public class UIBuJiScreen() : Screen<UIBuJiCtrl, UIBuJiScreenParameter>(UIConst.UIBuJi)
{
    public List<PetInfo> petInfos = [];
    public List<TeamInfo> teamInfos = [];

    private Rows<RoleAttr> _members;
    private Rows<PetInfo> _pets;

    protected override void Open()
    {
        Now.On(EventManager.OnHuiXue, OnHuiXue);
        Now.Answer<Role_RoleInfo.request>(_ => ShowMembers());
        Now.Answer<Team_TeamInfo.request>(_ => ShowMembers());
        Now.Answer<Pet_PetInfo.request>(_ => ShowPets());
        // The hint is written only if the skill has a battle row; otherwise the label keeps its
        // text.
        if (m_Param is { } cast && UICommonSkillScreen.BattleRow(cast.skillId, cast.skillLevel) is { } skill)
            m_Ctrl.txtContent.Text = Text(TextId.TapToHeal, DataManager.Instance.GetSkillName(skill), cast.mp);
        // Both row sets must exist before the first ShowMembers and ShowPets below.
        _members = new(Now, m_Ctrl.reuseRole, typeof(UIBuJiRoleScreen), role => role.rid);
        _pets = new(Now, m_Ctrl.reusePet, typeof(UIBuJiPetScreen), pet => pet.petIndex);
        ShowMembers();
        ShowPets();
    }

    /// <summary>
    /// One of the two numbers is 0 and so tells the target: a member's cell sends (rid, 0), a pet's
    /// cell (0, petIndex).
    /// </summary>
    public void OnHuiXue(long rid, long petIndex)
    {
        if (m_Param == null)
            return;
        // Mana equal to the cost is enough: with a cost of 30, a role with 30 still sends the
        // request and one with 29 gets the tip.
        if (Shown.roleAttr.mp < m_Param.mp)
            Tip(TextId.ManaTooLowToHeal);
        else
            ClientSendProtocolMsg.SendHealBySkill(m_Param.skillId, m_Param.skillLevel, rid, petIndex, ShownRid);
    }

    private void ShowPets()
    {
        petInfos = [.. Shown.petInfos.Values];
        _pets.Show(petInfos, stay: true);
    }

    /// <summary>The healer first, by its own record, which is newer than that of the team; then the other players.</summary>
    private void ShowMembers()
    {
        // Entries with partnerInfo and NPCs are left out, and so is the healer, who is put in
        // front separately. DistinctBy leaves one entry for each rid, which the rows use as their
        // key.
        teamInfos = [.. Shown.teamInfos.OrEmpty().Values
            .Where(member => member is { partnerInfo: null, roleAttr: { } role }
                && role.rid != ShownRid && role.roleType != (long)RoleType.NPC)
            .DistinctBy(member => member.roleAttr.rid)];
        _members.Show([Shown.roleAttr, .. teamInfos.Select(member => member.roleAttr)], stay: true);
    }
}

public class UIBuJiRoleScreen : Cell<UIBuJiRoleCtrl, RoleAttr>
{
    /// <summary>
    /// The cast comes before the division, or whole numbers would leave the bar empty until it is
    /// full: 50 of 200 gives 0.25, not 0.
    /// </summary>
    protected override void Fill()
    {
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>().UpdateScreen(Row.headId, Row.name);
        (m_Ctrl.imgHp.Fill, m_Ctrl.txtHp.Text) = ((float)Row.hp / Row.hpMax, $"{Row.hp}/{Row.hpMax}");
        (m_Ctrl.imgMp.Fill, m_Ctrl.txtMp.Text) = ((float)Row.mp / Row.mpMax, $"{Row.mp}/{Row.mpMax}");
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnHuiXue.BroadcastMessage(Row.rid, 0));
    }
}

public class UIBuJiPetScreen : Cell<UIBuJiPetCtrl, PetInfo>
{
    protected override void Fill()
    {
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(Row);
        (m_Ctrl.imgHp.Fill, m_Ctrl.txtHp.Text) = ((float)Row.hp / Row.hpMax, $"{Row.hp}/{Row.hpMax}");
        m_Ctrl.imgExp.Fill = Singleton<PetLogic>.Instance.ShareOfExp(Row);
        // Rid 0 marks the target as a pet; the window passes both numbers on unchanged.
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnHuiXue.BroadcastMessage(0, Row.petIndex));
    }
}
