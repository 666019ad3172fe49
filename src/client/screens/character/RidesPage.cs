namespace Client;

public abstract class RidesCtrl : UISubCtrlBase
{
    public Label txtHp, txtAtc, txtDef, txtAgi;
    public ToggleBase togAll;

    /// <summary>Shows only what the role can ride.</summary>
    public abstract ToggleBase Own { get; }

    public abstract ReuseLayout Kinds { get; }
    public abstract ReuseLayout Rides { get; }
}

/// <summary>What a mount adds to its rider.</summary>
internal readonly record struct RideBonus(int Life, int Attack, int Defence, int Speed)
{
    public static RideBonus Of(IEnumerable<RideDefine> rides)
    {
        var all = rides.Select(ride => ride.Adds).ToList();
        return new(all.Sum(a => a.hpMaxFix), all.Sum(a => a.physicalAttackFix),
            all.Sum(a => a.physicalDefenseFix), all.Sum(a => a.agileFix));
    }

    public void Show(Label life, Label attack, Label defence, Label speed)
    {
        life.Text = $"{Life}";
        attack.Text = $"{Attack}";
        defence.Text = $"{Defence}";
        speed.Text = $"{Speed}";
    }
}

/// <summary>A mount as one role would ride it.</summary>
public sealed record RideRow(RideDefine Ride, Role Role);

/// <summary>Mounts by kind, and what all those that a role can ride add to it.</summary>
public abstract class RidesPage<C, P>(Type kindCell, Type rideCell) : Page<C, P>
    where C : RidesCtrl where P : ScreenParameter
{
    private Rows<PetDataDefine> _kinds;
    private Rows<RideRow> _rides;
    private List<RideDefine> _own = [];
    private bool _onlyOwn;

    /// <summary>The mount that the role is seen on stays marked, whichever others are looked at meanwhile.</summary>
    private object _tried = 0;

    protected abstract void Choose(RideDefine ride);

    protected override void Open()
    {
        _kinds = new(Now, m_Ctrl.Kinds, kindCell, kind => kind.ID);
        _kinds.Picked += (kind, _) => ShowRides(kind);
        _rides = new(Now, m_Ctrl.Rides, rideCell, row => row.Ride.ID);
        _rides.Picked += (row, _) =>
        {
            _tried = row.Ride.ID;
            Choose(row.Ride);
        };
        Now.WhenOn(m_Ctrl.togAll.Changed, () => ShowKinds(onlyOwn: false));
        Now.WhenOn(m_Ctrl.Own.Changed, () => ShowKinds(onlyOwn: true));
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid != ShownRid || _own.SequenceEqual(Own()))
                return;
            ShowBonus();
            ShowKinds(_onlyOwn);
        });
    }

    public void SetRole(Role shown)
    {
        Shown = shown;
        ShowBonus();
        _tried = 0;
        m_Ctrl.togAll.NewIsOn = true;
    }

    /// <summary>The role no longer shows itself on the mount that was chosen.</summary>
    protected void Unmark() => _rides.Choose(_tried = 0);

    private List<RideDefine> Own() => Common.m_Configs.Ride.FindAll(ride => DataManager.Instance.CanRide(ride.ID, ShownRid));

    private void ShowBonus() => RideBonus.Of(_own = Own()).Show(m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAgi);

    /// <summary>The mounts follow at once: those of the kind that was chosen, if it is still offered.</summary>
    private void ShowKinds(bool onlyOwn)
    {
        _onlyOwn = onlyOwn;
        var kinds = onlyOwn ? DataManager.Instance.GetRideHasType(ShownRid) : DataManager.Instance.GetRideAllType();
        _kinds.Show(kinds);
        if (_kinds.Chosen.FirstOrDefault() is { } kind)
        {
            ShowRides(kind);
            return;
        }

        _rides.Show([]);
        if (kinds.Count > 0)
            _kinds.PickFirst();
    }

    private void ShowRides(PetDataDefine kind)
    {
        _rides.Show([.. DataManager.Instance.GetRidesByType(kind.ID, _onlyOwn, ShownRid)
            .Select(ride => new RideRow(ride, Shown))]);
        _rides.Choose(_tried);
    }
}

public abstract class RideCellCtrl : UISubCtrlBase
{
    public RawImage raw1, raw2;
    public Label txtName, txtHp, txtAtc, txtDef, txtAgi;
    public UIGrey grey;
}

/// <summary>A mount by itself and under its rider, grey for roles that haven't learnt to ride it.</summary>
public abstract class RideCell<C> : Cell<C, RideRow>, IFigureCell
    where C : RideCellCtrl
{
    private const float FigureScale = 0.85f;

    protected override void Fill()
    {
        var (ride, rider) = (Row.Ride, Row.Role.roleAttr);
        m_Ctrl.txtName.Text = DataManager.Instance.GetRideShowName(ride.ID);
        RideBonus.Of([ride]).Show(m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAgi);
        ShowFigure("ride", m_Ctrl.raw1, new() { imageId = ride.ID });
        ShowFigure("rider", m_Ctrl.raw2,
            new()
            {
                imageId = rider.imageId,
                ridePetImage = ride.ID,
                useAruaId = rider.useAruaId,
                lightEffectId = rider.lightEffectId,
            });
        if (DataManager.Instance.CanRide(ride.ID, rider.rid))
            m_Ctrl.grey.UnApply();
        else
            m_Ctrl.grey.Apply();
    }

    /// <summary>Each row in view has a cell of its own.</summary>
    private void ShowFigure(string name, RawImage image, RoleAttr looks)
    {
        var key = $"{GetType().Name}:{name}:{Index}";
        UIRoleAgenter.Instance.ShowUIRoleToRawImage(key, image, looks, FigureScale, ERenderLayer.NewUiRole);
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(key));
    }
}
