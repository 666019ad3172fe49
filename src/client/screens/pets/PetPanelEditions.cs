namespace Client;

/// <summary>What some editions put around the pets: arrows at the ends of the list, and their own way to heat a pet again.</summary>
public abstract class PetPanelEdition : Component
{
    private const int MayReheat = 1, MayNotReheat = 2;

    private readonly Scope _heard = new();

    public Node up, down;
    public ButtonBase btnHuiLu;

    /// <summary>What the button asks the pet's page for.</summary>
    protected abstract int Asked { get; }

    protected override void OnCreated()
    {
        foreach (var (end, turned) in new[] { (up, -1), (down, 1) })
        {
            if (SpriteSlots.Decorate(end, "uispr_jiantou1") is { } arrow)
                arrow.LocalScale = new(1, turned, 1);
        }

        _heard.On(EventManager.OnShowHuiLu, answer =>
        {
            if (answer is MayReheat or MayNotReheat)
                btnHuiLu.SetActiveEx(answer == MayReheat);
        });
        _heard.On(btnHuiLu.Clicked, () => EventManager.OnShowHuiLu.BroadcastMessage(Asked));
    }

    protected override void OnStarted() =>
        PageArrows.Follow(_heard, Node.Down<UIPetBaseCtrl>()!.Node.Down<ScrollView>()!, up, down);

    protected override void OnDestroyed() => _heard.End();
}

public class UIPetPanel_qe : PetPanelEdition
{
    public UIImgHuanPi_qe huanPi_Qe;

    protected override int Asked => 0;
}

public class UIPetPanel_dlm : PetPanelEdition
{
    public UIImgHuanPi_dlm huanPi_Dlm;

    protected override int Asked => 3;
}
