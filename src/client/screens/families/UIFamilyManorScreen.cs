/*
 * Lists the manors with the families that hold them, once as a page of the family's home and once
 * as a panel of its own. Both build their rows through List, which hooks up the answer and lets
 * Ask send the first request. Ask sends it again on news of a war, and LookAgain gets the same
 * function. UIFamilyManorItemScreen draws a row and fills the optional labels only where its
 * layout has them.
 */
namespace Client;

public class UIFamilyManorCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; }

/// <summary>Who holds which manor, as a page of the family's home.</summary>
public class UIFamilyManorScreen : Page<UIFamilyManorCtrl>
{
    /// <summary>
    /// Set in Open, so Updata may only be called on a page that has been opened.
    /// </summary>
    private Rows<NewGuildManorListInfo> _manors;

    /// <summary>Fills the rows again from what is known.</summary>
    public void Updata() => _manors.Show(_manors.All, stay: true);

    /// <summary>The manors as they are, and as they are after each war.</summary>
    internal static Rows<NewGuildManorListInfo> List(Scope now, ReuseLayout list, Type cell)
    {
        var manors = new Rows<NewGuildManorListInfo>(now, list, cell, manor => manor.manorId);
        // Stands before the first request goes out. An answer without a list shows no rows.
        now.Answer<NewGuild_NewGuildManorInfo.response>(answer => manors.Show([.. answer.manorList.OrEmpty().Values], stay: true));
        // Ask runs while this argument is worked out, so the first request leaves here; what it
        // returns is kept for asking later.
        now.LookAgain(list, Ask(now));
        return manors;
    }

    /// <summary>At once and after each war. Gives back the way to ask again.</summary>
    internal static Action Ask(Scope now)
    {
        // The flag that comes along is ignored: the manors are asked for whichever way it stands.
        now.On(EventManager.SendManorFightIsOpen, _ => Request());
        Request();
        return Request;

        void Request() => ClientSendProtocolMsg.SendNewGuildManorInfo(now.ShownRid);
    }

    protected override void Open() => _manors = List(Now, m_Ctrl.reuseLayout, typeof(UIFamilyManorItemScreen));
}

public class UIFamilyManorPanelCtrl : UICtrlBase { public ReuseLayout reuseLayout; public ButtonBase btn; }

/// <summary>The same for players without a family.</summary>
public class UIFamilyManorPanelScreen() : Screen<UIFamilyManorPanelCtrl>(UIConst.UIFamilyManorPanel)
{
    protected override void Open()
    {
        // The rows need not be kept here, as the answer's handler holds them.
        UIFamilyManorScreen.List(Now, m_Ctrl.reuseLayout, typeof(UIFamilyManorItemScreen));
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
    }
}

public class UIFamilyManorItemCtrl : UISubCtrlBase
{
    /// <summary>The leader of the family that holds the manor. The first child carries the button that turns him.</summary>
    public RawImage icon;

    public Image manor;
    public Label manorName, familyName, _name, pattern, dataTime, txtDd;
    [Optional] public Label? txtWkf, mounts;
}

public class UIFamilyManorItemScreen : Cell<UIFamilyManorItemCtrl, NewGuildManorListInfo>
{
    private const float FigureScale = 0.75f;
    private const int Day = 86400;

    /// <summary>
    /// One picture for each cell, shown anew by Fill and cleared in both UnBind and OnDestroy. The
    /// base class does not know of it.
    /// </summary>
    private readonly FigurePicture _leader = new();

    /// <summary>
    /// Seconds become days: 172800 seconds give 2. Should the clock stand before holdTime, Max
    /// keeps the number at 0.
    /// </summary>
    internal static string Held(NewGuildManorListInfo manor) =>
        Text(TextId.HeldForDays, Math.Max(0, (TimeUtil.Instance.UnifiedStandardTimeSeconds - manor.holdTime) / Day));

    public override void UnBind()
    {
        _leader.Clear();
        base.UnBind();
    }

    public override void OnDestroy()
    {
        _leader.Clear();
        base.OnDestroy();
    }

    /// <summary>What the family that holds the manor may ride.</summary>
    private string Mounts
    {
        get
        {
            // Picks the mounts whose manorRide names this manor. None gives an empty text, by
            // which Fill hides the label.
            var mounts = Common.m_Configs.Ride.Where(mount => mount.manorRide.Contains((int)Row.manorId))
                .Select(mount => DataManager.Instance.GetRideShowName(mount.ID)).ToList();
            return mounts.Count == 0 ? "" : Text(TextId.RidesWithManor, string.Join("、", mounts));
        }
    }

    protected override void Fill()
    {
        _leader.Show(m_Ctrl.icon, new() { imageId = Row.leaderImageId, ridePetImage = Row.leaderRideImageId }, FigureScale);
        // The control has no field for this button, so it is looked up under the picture. The
        // chain ends in null where there is no child or no button on it.
        Now.On(m_Ctrl.icon.Node.Children.FirstOrDefault()?.Get<ButtonBase>()?.Clicked, _leader.Turn);
        UIFamilyTimeScreen.ShowManor(Row.manorId, m_Ctrl.manor, m_Ctrl.manorName);
        // Mode 3 reads "3 vs 3". Below, a leader image under 1 means that nobody holds the manor,
        // and then no days are counted.
        m_Ctrl.pattern.Text = $"{Row.mode} vs {Row.mode}";
        (m_Ctrl.familyName.Text, m_Ctrl._name.Text, m_Ctrl.dataTime.Text) = Row.leaderImageId < 1
            ? (Text(TextId.Nobody), Text(TextId.Nobody), Text(TextId.Nobody))
            : (StringUtil.TypedName(Row.fmName), StringUtil.TypedName(Row.leaderName), Held(Row));
        if (m_Ctrl.mounts != null)
        {
            m_Ctrl.mounts.Text = Mounts;
            m_Ctrl.mounts.SetActiveEx(m_Ctrl.mounts.Text.Length > 0);
        }

        // A layout without this label is done here and leaves date and pattern as they are.
        if (m_Ctrl.txtWkf == null)
            return;

        // Date and pattern show only for a manor with a fight in the plan; otherwise the other two
        // labels take their place.
        var isFoughtFor = UIFamilyTimeScreen.FightsFor(Row.manorId).Any();
        m_Ctrl.dataTime.SetActiveEx(isFoughtFor);
        m_Ctrl.pattern.SetActiveEx(isFoughtFor);
        m_Ctrl.txtWkf.SetActiveEx(!isFoughtFor);
        m_Ctrl.txtDd.SetActiveEx(!isFoughtFor);
    }
}
