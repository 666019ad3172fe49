namespace Client;

/// <summary>A tab of the list of destinations.</summary>
public class UIMapTransfer_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class MapToggle : Component { public ToggleBase toggle; public Label txtName; }

public class UIMapTransferCtrl : UICtrlBase
{
    public Image places;
    public ReuseLayout reuseLayout;
    public List<MapToggle> toggleMaps = [];
}

/// <summary>Takes the role to one of many places, listed by regions.</summary>
public class UIMapTransferScreen() : Screen<UIMapTransferCtrl>(UIConst.UIMapTransfer, "uispr_maptransfer")
{
    private const int TabsRow = 9999;

    private readonly Dictionary<int, List<TransferDefine>> transferDefines =
        Common.m_Configs.Transfer.GroupBy(row => row.group).ToDictionary(rows => rows.Key, rows => rows.ToList());
    private readonly List<transrequireInfo> transrequireInfos = Common.m_Configs.GetTransferByID(TabsRow)?.condtion ?? [];

    /// <summary>Somebody is on the way already, until the server has answered.</summary>
    public bool isTran => Common.m_ThreadPoolMgr.IsAwaited(ShownRid, nameof(Transfer_TransferTo));

    protected override void Open()
    {
        var rows = new Rows<TransferDefine>(Now, m_Ctrl.reuseLayout, typeof(MapItemScreen), row => row.ID);
        rows.Show([]);
        foreach (var (i, tab) in m_Ctrl.toggleMaps.Index())
        {
            var places = i < transrequireInfos.Count ? transferDefines.GetValueOrDefault((int)transrequireInfos[i].groupId) : null;
            tab.SetActiveEx(places != null);
            if (places == null)
                continue;
            tab.txtName.Text = Text(transrequireInfos[i].lanId);
            tab.Node.Name = $"{(long)transrequireInfos[i].lanId}";
            Now.WhenOn(tab.toggle.Changed, () =>
            {
                m_Ctrl.places.Sprite = UITool.FromAtlas("uispr_maptransfer", $"{i + 1}");
                rows.Show(places);
            });
        }

        if (m_Ctrl.toggleMaps.Find(tab => tab.Node.Active) is { } first)
            first.toggle.NewIsOn = true;
    }
}

public class MapItemCtrl : UISubCtrlBase
{
    public Label txtContent, txtFare, txtDanger;
    public ButtonBase btn;
}

public class MapItemScreen : Cell<MapItemCtrl, TransferDefine>
{
    /// <summary>What a role has to have with it, however little the way costs.</summary>
    private const int LeastStones = 2000;

    /// <summary>What the way to a place costs.</summary>
    public static string FareTo(TransferDefine? place) =>
        FareOf(place) is { } fare ? StringUtil.CurrecyToString((ECurrecyType)fare.currencyType, fare.currencyValue) ?? "" : "";

    /// <summary>How old the youngest wild pets of a place are, with a warning if they are too much for a role.</summary>
    public static string DangerAt(Role role, TransferDefine? place)
    {
        var level = Common.m_Configs.LevelOf(place?.point?.map ?? 0);
        return Text(level == 0 ? TextId.PlaceIsSafe
            : role.roleAttr.IsNoMatchFor(level) ? TextId.PlaceIsTooHard : TextId.WildPetsFromLevel, level);
    }

    private static transrequireInfo? FareOf(TransferDefine? place) => place?.condtion.Find(needs => needs.currencyValue > 0);

    protected override void Fill()
    {
        m_Ctrl.txtContent.Text = Text(Row.nameId);
        m_Ctrl.txtFare.Text = FareTo(Row);
        m_Ctrl.txtDanger.Text = DangerAt(Shown, Row);
        m_Ctrl.btn.Node.Name = $"{(long)Row.nameId}";
        Now.On(m_Ctrl.btn.Clicked, Go);
    }

    /// <summary>Whoever can't pay for the way hears what it costs; those who follow a leader hear that no money would help.</summary>
    public static bool Affords(Role role, TransferDefine? place)
    {
        if (role.roleAttr.IsTeamMember() || FareOf(place) is not { } fare
            || role.roleAttr.Lacking(((ECurrecyType)fare.currencyType, fare.currencyValue)) == null)
            return true;
        Tip(TextId.TooFewStonesToTravel, FareTo(place));
        return false;
    }

    /// <summary>Where the main screen offers the same places on pictures, only the fare is asked for there.</summary>
    private void Refuse()
    {
        Tip(Text(TextId.StonesToTravel)
            + (Edition.Is("_qe") || Edition.Is("_dlm") ? Text(TextId.OnlyTheFareFromWorld, FareTo(Row)) : ""),
            inChat: true);
    }

    private void Go()
    {
        if (!Shown.roleAttr.IsTeamMember() && Shown.roleAttr.stone < LeastStones)
            Refuse();
        else if (m_Ctrl.parentScreen is UIMapTransferScreen { isTran: false })
            ClientSendProtocolMsg.SendMapTransferTo(Row.ID, ShownRid);
    }
}
