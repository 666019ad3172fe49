/*
 * Lists the teams waiting at a chosen place and lets the role ask to join one. A tap on an address
 * sends the request and broadcasts the choice, which makes the page note the place in curMapId.
 * The answer is let through if it was asked for that place, and its teams become rows that carry
 * the place with them. A tap on a team sends the join request for that row.
 */
using FarTeam = SprotoType.Team_TeamFarJoin.response.TeamFarJoin;

namespace Client;

public class UIFindTeamCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout, adressReuseLayout;
    public ButtonBase btnSelect;
    public Label txtAdress, hint;
    public Node adressGo;
}

/// <summary>The teams that wait at a place, chosen from a list that drops down.</summary>
public class UIFindTeamScreen : Page<UIFindTeamCtrl>
{
    private Rows<(long Place, FarTeam Team)> _teams;

    /// <summary>
    /// 0 until an address is picked; LookAgain sends nothing before that.
    /// </summary>
    public long curMapId;

    /// <summary>Where teams can be joined from afar.</summary>
    public static List<int> Places => [.. Common.m_Configs.Transfer.Where(place => place.farTeam).Select(place => place.ID)];

    public static string NameOf(int place) => Common.m_Configs.GetTransferByID(place) is { } row ? Text(row.nameId) : "";

    protected override void Open()
    {
        Now.Answer<Team_TeamFarJoin.request, Team_TeamFarJoin.response>(asked => asked.map == curMapId, _ =>
        {
            // The rows are tagged with their place, and stay is worked out while the old rows are
            // still there, so a repeated answer for the same place is told apart from the first
            // one after a change.
            _teams.Show([.. _teams.InPlace(Singleton<FarTeamInfo>.Instance.FarTeamInfoList.OrEmpty().Select(team => (curMapId, team)))],
                stay: _teams.All.Any(row => row.Place == curMapId));
            m_Ctrl.hint.Text = Text(TextId.NoTeamWaitsHere);
            m_Ctrl.hint.SetActiveEx(_teams.All.Count == 0);
        });
        // Whether the rows are grey depends on the role's team, so they are filled again when it
        // changes.
        Now.On(EventManager.OnUpdateTeamInfo, _ => m_Ctrl.reuseLayout.FillAgain());
        Now.On(EventManager.OnSelectAddress, OnSelectAddress);
        PopUpList.Bind(Now, m_Ctrl.btnSelect, m_Ctrl.adressGo);
        new Rows<int>(Now, m_Ctrl.adressReuseLayout, typeof(FindTeamAddressItemScreen), place => place).Show(Places);
        _teams = new(Now, m_Ctrl.reuseLayout, typeof(FindTeamItemScreen), row => row.Team.rid);
        _teams.Show([]);
        Now.LookAgain(m_Ctrl, () =>
        {
            if (curMapId > 0)
                ClientSendProtocolMsg.SendTeamFarJoin(curMapId, ShownRid);
        });
    }

    private void OnSelectAddress(int place)
    {
        m_Ctrl.adressGo.Active = false;
        m_Ctrl.hint.SetActiveEx(false);
        m_Ctrl.txtAdress.Text = NameOf(place);
        curMapId = place;
    }
}

public class FindTeamAddressItemCtrl : UISubCtrlBase { public Label txtPos; public ButtonBase btn; }

public class FindTeamAddressItemScreen : Cell<FindTeamAddressItemCtrl, int>
{
    protected override void Fill()
    {
        m_Ctrl.txtPos.Text = UIFindTeamScreen.NameOf(Row);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // Asks with Row itself, as curMapId takes the new place only through the broadcast
            // that follows.
            Now.Asks(() => ClientSendProtocolMsg.SendTeamFarJoin(Row, ShownRid));
            EventManager.OnSelectAddress.BroadcastMessage(Row);
        });
    }
}

public class FindTeamItemCtrl : UISubCtrlBase { public Label txtName, txtPos; public Image imgIcon; public ButtonBase btn; }

public class FindTeamItemScreen : Cell<FindTeamItemCtrl, (long Place, FarTeam Team)>
{
    protected override void Fill()
    {
        var (place, team) = Row;
        (m_Ctrl.txtName.Text, m_Ctrl.txtPos.Text) = (StringUtil.TypedName(team.name), Text(TextId.MembersOfFive, team.num));
        // Emptied first, so that the fallback below sees whether a pet picture was set and not
        // what the cell showed before.
        m_Ctrl.imgIcon.Sprite = null;
        Common.GetPetStaticImage(team.imageId, null, m_Ctrl.imgIcon, default);
        // Who has no pet out is known by his own face.
        m_Ctrl.imgIcon.Sprite ??= UITool.GetHeadSprite(team.imageId);
        // Nobody is in two teams.
        m_Ctrl.Node.SetGrey(Shown.roleAttr.teamIndex > 0);
        Now.On(m_Ctrl.btn.Clicked, () => ClientSendProtocolMsg.SendTeamFarJoin(place, team.rid, ShownRid));
    }
}
