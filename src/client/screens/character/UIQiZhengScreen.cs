/*
 * Shows the mounts in the wardrobe, first their kinds and then the rides. The list work is left to
 * RidesPage, which gets its controls through the overrides of UIQiZhengCtrl and its cells through
 * the two types handed to its constructor. A chosen ride is only broadcast, and the wardrobe
 * window answers by drawing its figure on it.
 */
namespace Client;

public record UIQiZhengScreenParameter(Role role) : RoleParameter(role);

public class UIQiZhengCtrl : RidesCtrl
{
    public ToggleBase togKe;
    public ReuseLayout reuseLie, reuse;
    public ButtonBase btnShou;
    public Node transShou;

    public override ToggleBase Own => togKe;
    public override ReuseLayout Kinds => reuseLie;
    public override ReuseLayout Rides => reuse;
}

/// <summary>The mounts there are, as the wardrobe shows them.</summary>
public class UIQiZhengScreen()
    : RidesPage<UIQiZhengCtrl, UIQiZhengScreenParameter>(typeof(UIQiZhengLeiBieScreen), typeof(UIQiZhengItemScreen))
{
    /// <summary>
    /// Null until Open has bound the panel, and bound anew at each Open. Calling it moves the panel
    /// only if it is folded.
    /// </summary>
    public Action? Unfold { get; private set; }

    protected override void Open()
    {
        base.Open();
        Unfold = FoldingPanel.Bind(Now, m_Ctrl.btnShou, m_Ctrl.transShou, m_Ctrl.transShou.Box!.Rect.Width);
    }

    protected override void Choose(RideDefine ride) => EventManager.OnNewSelectShowRide.BroadcastMessage(ride);
}

public class UIQiZhengLeiBieCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgSelect; public Label txtName; }

public class UIQiZhengLeiBieScreen : Cell<UIQiZhengLeiBieCtrl, PetDataDefine>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.txtName.Text = Text(Row.GroupName);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
}

public class UIQiZhengItemCtrl : RideCellCtrl { public ButtonBase btn; public List<Image> imgSelect = []; }

public class UIQiZhengItemScreen : RideCell<UIQiZhengItemCtrl>
{
    protected override void Fill()
    {
        base.Fill();
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    /// <summary>
    /// A cell may have several marks, which are switched together.
    /// </summary>
    public override void Mark(bool chosen) => m_Ctrl.imgSelect.ForEach(image => image.SetActiveEx(chosen));
}
