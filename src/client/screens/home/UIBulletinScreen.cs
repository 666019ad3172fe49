/*
 * Runs queued texts through a banner one at a time. SetString queues a text and starts Move if the
 * banner is idle; Move runs the first text and, when its tween is done, removes it and calls
 * itself until the queue is empty. The active state of obj marks the banner as busy.
 */
namespace Client;

public class UIBulletinCtrl : UICtrlBase
{
    public Node obj;
    public Label txt;
    public Node start, end, trans;
}

/// <summary>The banner of the whole server: what is said there runs through it, one text after another.</summary>
public class UIBulletinScreen() : Screen<UIBulletinCtrl>(UIConst.UIBulletin)
{
    private const float Seconds = 10, TopInBattles = -70;

    private readonly Queue<string> allStr = [];
    private Tween? _run;
    private Vector2 _place;

    public bool IsRunning => m_Ctrl.Alive() && m_Ctrl.obj.ActiveInTree;

    protected override void Loaded()
    {
        if (SpriteSlots.Decorate(m_Ctrl.trans, "uispr_quanfu") is { } decoration)
            decoration.Index = 0;
        // The template's position has to be noted before Place first changes it, as it is what
        // Place returns to on the map.
        _place = m_Ctrl.obj.Box!.Position;
        Life.Own(() => _run?.Kill());
    }

    protected override void Open()
    {
        Now.On(EventManager.OnGaming, Place);
        Place(StateMachine.Instance.CurrentState is Gaming);
        // A text still running when the window opens again is left to finish; only an idle banner
        // is emptied and hidden.
        if (_run != null)
            return;
        m_Ctrl.obj.Active = false;
        m_Ctrl.txt.Text = "";
    }

    /// <summary>On the map it runs below the buttons. In battles there are none, and it would hide whoever stands farthest back.</summary>
    private void Place(bool isOnMap) => m_Ctrl.obj.Box!.Position = isOnMap ? _place : _place with { Y = TopInBattles };

    public void ShowHide(bool show) => m_Ctrl.SetActiveEx(show);

    public void SetString(string text)
    {
        allStr.Enqueue(text);
        // While a text runs, the new one just waits in the queue. Starting Move here as well would
        // put two tweens on one label.
        if (m_Ctrl.obj.Active)
            return;
        m_Ctrl.obj.Active = true;
        Move();
        GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>()?.ShowStr();
    }

    private void Move()
    {
        _run = null;
        // The text is only peeked at and stays in the queue until its run is done. With none left,
        // hiding obj lets the next SetString start again.
        if (!allStr.TryPeek(out var text))
        {
            m_Ctrl.obj.Active = false;
            return;
        }

        m_Ctrl.txt.Text = text;
        var (strip, end) = (m_Ctrl.txt.Node, m_Ctrl.end.LocalPosition);
        strip.LocalPosition = m_Ctrl.start.LocalPosition;
        // The target lies a text's width further left, so the end of the text gets there too: end
        // 0 and width 300 give -300. The time is fixed, so longer texts run faster.
        _run = Tween.MoveLocal(strip, end with { X = end.X - m_Ctrl.txt.Preferred.X }, Seconds).OnDone(() =>
        {
            allStr.Dequeue();
            strip.LocalPosition = m_Ctrl.start.LocalPosition;
            Move();
        });
    }
}
