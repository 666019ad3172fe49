using System.Globalization;

namespace Client;

public sealed record WaiGuaMoveTo(int x, int y);
public sealed record WaiGuaTransfer(int leftId, int rightId);
public sealed record WaiGuaBuy(int currency, int index, int count);

/// <summary>What was last written in the box.</summary>
public sealed class RouteDraft { public string Text = ""; }

public class UIWaiGua : UICtrlBase
{
    public ButtonBase moveTo, transfer, btnBuy, btn;
    public TextField input;
    public Label txtRole;
}

/// <summary>A text box for a short script, one step a line.</summary>
public class UIWaiGuaScreen() : Screen<UIWaiGua>(UIConst.UIWaiGua)
{
    private static Role Walker => MultiDataMgr<Role>.GetEx(Role.realCurLoginRid);

    protected override void Open()
    {
        Now.On(m_Ctrl.moveTo.Clicked, () => Begin("MoveTo:"));
        Now.On(m_Ctrl.transfer.Clicked, () => Begin("Transfer:"));
        Now.On(m_Ctrl.btnBuy.Clicked, () => Begin("Buy:"));
        Now.On(m_Ctrl.btn.Clicked, OnImplement);
        // The helper may show another role than the one that will go, and pay.
        m_Ctrl.txtRole.Text = ShownRid == Role.realCurLoginRid ? ""
            : Text(TextId.RouteIsWalkedBy, StringUtil.TypedName(Walker.roleAttr.name));
        // Whoever has to mend a step, or goes the same way again, needn't write all of it anew.
        m_Ctrl.input.Text = Singleton<RouteDraft>.Instance.Text;
        Now.On(m_Ctrl.input.Changed, text => Singleton<RouteDraft>.Instance.Text = text);
    }

    private void Begin(string step)
    {
        m_Ctrl.input.Text += m_Ctrl.input.Text.Length == 0 ? step : "\n" + step;
        m_Ctrl.input.Focused = true;
    }

    private void OnImplement()
    {
        if (m_Ctrl.input.Text.Length == 0)
            Tip(TextId.EnterTextFirst);
        else if (Parse(m_Ctrl.input.Text) is not { } steps)
            Tip(TextId.RouteIsUnreadable);
        else if (IsJourney(steps) && Walker.roleAttr.IsTeamMember())
            Tip(TextId.NotWhileFollowing);
        else
        {
            WaiGuaJiaoBen.Instance.SetData(steps);
            if (steps.Count == 0)
            {
                Tip(TextId.RouteIsUnreadable);
                return;
            }

            // The journey is seen.
            if (IsJourney(steps))
                GameUIManager.Instance.CloseUI<UIModifierScreen>();
            CloseSelf();
        }
    }

    private static bool IsJourney(List<object> steps) => steps.Exists(step => step is not WaiGuaBuy);

    /// <summary>Lines that are no steps are skipped. None at all when a number of a step can't be read.</summary>
    private static List<object>? Parse(string text)
    {
        var steps = new List<object>();
        foreach (var line in Spelling.Narrow(text).Split('\n'))
        {
            if (line.Split(':') is not [var word, var rest, ..]
                || word switch { "MoveTo" or "Transfer" => 2, "Buy" => 3, _ => 0 } is not (> 0 and var needed)
                || rest.Split(',') is not { } parts || parts.Length < needed)
                continue;
            var n = new int[needed];
            for (var i = 0; i < needed; i++)
            {
                if (!int.TryParse(parts[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out n[i]))
                    return null;
            }

            steps.Add(word switch
            {
                "MoveTo" => new WaiGuaMoveTo(n[0], n[1]),
                "Transfer" => new WaiGuaTransfer(n[0], n[1]),
                _ => new WaiGuaBuy(n[0], n[1], n[2]),
            });
        }

        return steps;
    }
}

/// <summary>Plays a script step by step for the role that began it, whatever windows
/// are open. It ends when another role is played.</summary>
public class WaiGuaJiaoBen : SingletonMono<WaiGuaJiaoBen>
{
    private const int Groups = 9999;

    private Routine? runTask;

    public bool IsRunning => runTask is { Running: true };

    /// <summary>A new script takes the place of the one that is being played.</summary>
    public void SetData(List<object> steps)
    {
        runTask?.Stop();
        runTask = steps.Count > 0 ? Run(StarJaoBen(steps, Role.realCurLoginRid)) : null;
    }

    private IEnumerator StarJaoBen(List<object> steps, long rid)
    {
        var walker = MultiDataMgr<Role>.GetEx(rid);
        foreach (var (i, step) in steps.Index())
        {
            while (HasNoLine(rid))
            {
                yield return null;
                if (Role.realCurLoginRid != rid)
                    yield break;
            }

            var (begins, isHeld) = (true, IsHeld(walker));
            var map = 0L;                                                  // none until it has set out
            while (true)
            {
                if (begins && !Begin(step, walker))
                {
                    Tip(TextId.RouteStops, i + 1);
                    yield break;
                }

                if (begins && !isHeld)
                    map = walker.roleAttr.map;
                if (IsDone(step) && !HasNoLine(rid))
                    break;
                yield return null;
                if (Role.realCurLoginRid != rid)
                    yield break;
                // A battle on the way ends the walk, not the script, and so does a leader or a lost line.
                var wasHeld = isHeld;
                isHeld = IsHeld(walker);
                begins = wasHeld && !isHeld && step is WaiGuaMoveTo;
                if (!isHeld && map > 0 && step is WaiGuaMoveTo goal
                    && (walker.roleAttr.map != map || !begins && GoesElsewhere(goal, walker)))
                {
                    Tip(TextId.RouteWasLeft, i + 1);
                    yield break;
                }
            }
        }
    }

    /// <summary>Chosen by the player himself, who wouldn't expect the rest of the route when he happens to come by later.</summary>
    private static bool GoesElsewhere(WaiGuaMoveTo goal, Role walker) =>
        Singleton<MainLogic>.Instance.m_MainRoleScript is { m_isMoveing: true }
            && walker.roleAttr.targetPos is { } target && (target.x, target.y) != (goal.x, goal.y);

    /// <summary>Nobody hears of a journey or a purchase then, and whoever has walked on is led back.</summary>
    private static bool HasNoLine(long rid) =>
        Common.m_ThreadPoolMgr.IsLost(rid) || Common.m_ThreadPoolMgr.IsAwaited(rid, nameof(Role_RoleLogin));

    private static bool IsHeld(Role walker) => HasNoLine(walker.roleAttr.rid) || !Singleton<MapLogic>.Instance.m_readMapOk || walker
        is not { isTransfering: false, forbidWalk: false, roleAttr: { status: (long)RoleStatus.NORMAL } role } || role.IsTeamMember();

    /// <summary>False for a place or a thing that there is not, and where no way leads.</summary>
    private bool Begin(object step, Role walker)
    {
        switch (step)
        {
            case WaiGuaMoveTo(var x, var y)
                when walker.roleAttr.targetPos is { } target
                    && Singleton<MainLogic>.Instance.m_MainRoleScript is { } figure:
                (target.x, target.y) = (x, y);
                return figure.MoveTo(ERoleMoveMode.Local) || IsDone(step) || IsHeld(walker);
            case WaiGuaTransfer(var left, var right) when PlacesOf(left).ElementAtOrDefault(right) is { } place:
                ClientSendProtocolMsg.SendMapTransferTo(place.ID, walker.roleAttr.rid);
                return true;
            case WaiGuaBuy(var currency, var index, var count)
                when DataManager.Instance.GetShopMallByGroup(currency).ElementAtOrDefault(index) is { } good:
                ClientSendProtocolMsg.SendBuyShopMallItem(good.ID, count, walker.roleAttr.rid, 0);
                return true;
            default:
                return false;
        }
    }

    private bool IsDone(object step) => step switch
    {
        WaiGuaMoveTo(var x, var y) => Singleton<MainLogic>.Instance.m_MainRoleScript?.m_curPos is { } at && at.X == x && at.Y == y,
        WaiGuaTransfer => !Common.m_ThreadPoolMgr.IsAwaited(0, nameof(Transfer_TransferTo)),
        _ => true,
    };

    private static IEnumerable<TransferDefine> PlacesOf(int group)
    {
        var tables = Common.m_Configs;
        var chosen = (tables.GetTransferByID(Groups)?.condtion).OrEmpty().ElementAtOrDefault(group);
        return tables.Transfer.Where(row => row.group == chosen?.groupId);
    }
}
