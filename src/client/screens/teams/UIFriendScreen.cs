/*
 * Shows the owned companions by kind, the details of the chosen one and a button that sends it out
 * or calls it back. Four toggles keep _types, from which ShowPartners builds the list; a picked
 * cell reports through OnSelectPartner, which fills the details and skills. The button sends a
 * request, and its text and shade change when partner or team news brings OnGetPartnerInfo. Fights
 * and HasRoom hold the rules for who is beside the role and whether one more may join.
 */
namespace Client;

public class UIFriendCtrl : UISubCtrlBase
{
    public ReuseLayout friendLayout, skillLayout;
    public ButtonBase btnFire;
    public FuncToggle atkToggle, defToggle, healToggle, assisToggle;
    public List<AttrProgress> attrProgresses = [];
    public Label txtName, txtType, txtBeside;
    public RawImage rolePos;
    public Node friendDetails, defaultUI, noInfo;
}

/// <summary>The companions whom the role owns, and which of them go into battle with it.</summary>
public class UIFriendScreen : Page<UIFriendCtrl, TeamParameter>
{
    private const float FigureScale = 0.75f, FullElement = 100;

    private readonly FigurePicture _figure = new();
    /// <summary>
    /// The kinds switched on, in the order they were switched. The list follows it: after attack
    /// and then heal, the healers stand below the attackers.
    /// </summary>
    private readonly List<PartnerType> _types = [];
    private Rows<PartnerDefine> _partners;
    private Rows<skill> _skills;

    public PartnerDefine? selectPartnerDefine;

    public static PartnerInfo? Owned(PartnerDefine partner, Role role) => role.partnerInfos.GetValueOrDefault(partner.ID);

    /// <summary>Companions of those who follow a leader stay out of his battles.</summary>
    public static bool Fights(PartnerDefine partner, Role role) =>
        Owned(partner, role)?.isBattle == true && !role.roleAttr.IsTeamMember();

    public override void OnDestroy()
    {
        base.OnDestroy();
        _figure.Clear();
    }

    protected override void Open()
    {
        // Drops what an earlier opening left, or a kind could stand in _types twice and its
        // companions be listed twice.
        _types.Clear();
        selectPartnerDefine = null;
        Now.On(EventManager.OnSelectPartner, OnSelectPartner);
        Now.Answer<Partner_PartnerInfo.request>(_ => OnGetPartnerInfo());
        Now.On(EventManager.OnUpdateTeamInfo, _ => OnGetPartnerInfo());
        Now.On(m_Ctrl.btnFire.Clicked, OnClickFire);
        // Both lists come before OnSelectPartner and ShowPartners, which use them further down.
        _partners = new(Now, m_Ctrl.friendLayout, typeof(FriendItemScreen), partner => partner.ID);
        _skills = new(Now, m_Ctrl.skillLayout, typeof(FriendSkillItemScreen), skill => skill.skillId);
        _skills.Show([]);
        m_Ctrl.btnFire.SetActiveEx(false);
        m_Ctrl.defaultUI.Active = true;
        m_Ctrl.friendDetails.Active = false;
        // The companion the window was opened about decides which kind is shown first; without one
        // it is ASSIST.
        var asked = Common.m_Configs.Partner.Find(partner => partner.ID == m_Param?.companion);
        var first = (PartnerType)(asked?.partnerType ?? (int)PartnerType.ASSIST);
        foreach (var (toggle, type) in new[]
        {
            (m_Ctrl.atkToggle, PartnerType.ATTACK), (m_Ctrl.defToggle, PartnerType.DEFENSE), (m_Ctrl.healToggle, PartnerType.HEAL),
            (m_Ctrl.assisToggle, PartnerType.ASSIST),
        })
        {
            // Set before Filter listens, and the kind added by hand, so that this start doesn't
            // add it a second time.
            toggle.isOn = type == first;
            if (toggle.isOn)
                _types.Add(type);
            Now.On(toggle.onValueChanged, on => Filter(type, on));
        }

        // Comes before ShowPartners, which marks the chosen companion in the list.
        if (asked != null)
            OnSelectPartner(asked);
        ShowPartners();
        // Until the answer comes there may be some.
        m_Ctrl.noInfo.Active = false;
        ClientSendProtocolMsg.SendGetPartnerInfo(ShownRid);
    }

    private void Filter(PartnerType type, bool isOn)
    {
        if (isOn)
            _types.Add(type);
        else
            _types.Remove(type);
        ShowPartners();
    }

    private void ShowPartners(bool stay = false)
    {
        // One who was filtered out is still told of beside the list.
        if (selectPartnerDefine != null)
            _partners.Choose(selectPartnerDefine);
        _partners.Show([.. _types.SelectMany(type =>
            Common.m_Configs.Partner.Where(row => row.partnerType == (int)type && Owned(row, Shown) != null))], stay);
        m_Ctrl.noInfo.Active = _partners.All.Count == 0;
        // The kinds that are shown may be others.
        var beside = Common.m_Configs.Partner.FindAll(row => Fights(row, Shown));
        m_Ctrl.txtBeside.Text = beside.Count == 0 ? ""
            : Text(TextId.CompanionsBeside, string.Join('、', beside.Select(row => Text(row.name))));
    }

    private void OnSelectPartner(PartnerDefine partner)
    {
        selectPartnerDefine = partner;
        (m_Ctrl.txtName.Text, m_Ctrl.txtType.Text) = (Text(partner.name),
            Singleton<PartnerLogic>.Instance.GetPartnerTypeName((PartnerType)partner.partnerType));
        var elements = partner.property ?? new();
        // Paired in the order earth, fire, wind, water; a value of 60 fills 0.6 of its bar.
        foreach (var (bar, value) in m_Ctrl.attrProgresses.Zip([elements.earth, elements.fire, elements.wind, elements.water]))
            bar.SetProgress(value / FullElement);
        _skills.Show(partner.skills.OrEmpty());
        m_Ctrl.defaultUI.Active = false;
        m_Ctrl.friendDetails.Active = true;
        _figure.Show(m_Ctrl.rolePos, new() { imageId = partner.imageId }, FigureScale);
        m_Ctrl.btnFire.SetActiveEx(true);
        WriteButton();
    }

    /// <summary>The first answer may bring companions that the role didn't know of.</summary>
    private void OnGetPartnerInfo()
    {
        WriteButton();
        ShowPartners(stay: true);
    }

    private void WriteButton()
    {
        if (selectPartnerDefine == null)
            return;
        m_Ctrl.btnFire.Node.Down<Label>()!.Text = Text(Fights(selectPartnerDefine, Shown) ? TextId.CallPetBack : TextId.SendPetOut);
        // Grey for a follower of a leader, and for a companion at home when there is no room. One
        // already fighting can be called back even from a full team.
        m_Ctrl.btnFire.Node.SetGrey(Shown.roleAttr.IsTeamMember()
            || !Fights(selectPartnerDefine, Shown) && !HasRoom(selectPartnerDefine, Shown));
    }

    /// <summary>Companions share the places with the players of the team.</summary>
    private static bool HasRoom(PartnerDefine partner, Role role)
    {
        // Counts teamRids while the role is in a team and not AFK, otherwise the role alone as 1.
        // The companion asked about is left out: 3 in the team and 1 other companion out make 4,
        // which must be below LargestTeam.
        var beside = role.roleAttr is { teamIndex: > 0, teamStatus: not (long)TeamStatus.AFK } ? role.roleAttr.teamRids.OrEmpty().Count : 1;
        return beside + role.partnerInfos.Values.Count(other => other.partnerId != partner.ID && other.isBattle) < Company.LargestTeam;
    }

    private void OnClickFire()
    {
        // Asks for the opposite of what Fights says now; the button is written anew when news
        // arrives.
        if (selectPartnerDefine != null)
            ClientSendProtocolMsg.SendChangePartnerStatus(selectPartnerDefine.ID, !Fights(selectPartnerDefine, Shown), ShownRid);
    }
}

public class FriendItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgIcon, imgTag, imgSelect; }

public class FriendItemScreen : Cell<FriendItemCtrl, PartnerDefine>
{
    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(Row.imageId);
        m_Ctrl.imgTag.SetActiveEx(UIFriendScreen.Fights(Row, Shown));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnSelectPartner.BroadcastMessage(Row);
}

public class FriendSkillItemCtrl : UISubCtrlBase { public Image imgSkill, imgSelect; public ButtonBase btn; }

public class FriendSkillItemScreen : Cell<FriendSkillItemCtrl, skill>
{
    protected override void Fill()
    {
        // A skill without a config row leaves the cell as it is, with no click to answer.
        if (Common.m_Configs.GetSkillByID(Row.skillId) is not { } skill)
            return;
        m_Ctrl.imgSkill.Sprite = UITool.GetSkillSprite(skill.skillIcon);
        Now.On(m_Ctrl.btn.Clicked, () => GameUIManager.Instance.OpenUI<UICommonSkillPanelScreen>(new UICommonSkillPanelParameter(skill,
            m_Ctrl.Node, UICommonSkillScreen.BattleRow(skill.ID, Row.skillLevel), true, false, false, Row.skillLevel, 0, skill.ID, 0, -1),
                isAsycLoad: true));
    }
}
