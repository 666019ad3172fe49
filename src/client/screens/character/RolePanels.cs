namespace Client;

/// <summary>What several panels of a role share.</summary>
internal static class RolePanels
{
    private const long ResetItem = 70584, ResetFunction = 1009;

    /// <summary>What a value gains by points that are not yet confirmed.</summary>
    public static string Gain(long more) => more < 1 ? "" : $"<color=#FFDD00>(+{more})</color>";

    /// <summary>A name inside a question.</summary>
    public static string Strong(string text) => $"<color=#c4641a>{text}</color>";

    /// <summary>Gives all points back for a thing that does it; without one the player may look for it in the shop.</summary>
    public static void AskToResetPoints(Role role, Action<MallParam> openShop)
    {
        if (role.roleAttr is { vitality: 0, strength: 0, stamina: 0, speed: 0 })
        {
            Tip(TextId.NoPointsGiven);
            return;
        }

        var rid = role.roleAttr.rid;
        if (ItemLogic.WhyNot(ResetItem, 1, 0, rid) is not 0 and var locked)
        {
            Tip(locked);
            return;
        }

        var potion = role.Belongings.PilesOf(ResetItem, Aim.Use).FirstOrDefault();
        GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(
            potion == null ? Text(TextId.AskToVisitShopFor, Strong(Text(TextId.ResetPotion))) : Text(TextId.AskToResetPoints), Answer,
            EButtonType.B4, EButtonType.B1, Text(TextId.Yes), Text(TextId.No), isCanClose: true)
        { IsPossible = () => potion == null || IsFine(role.Belongings.WhyNot([potion], Aim.Use)) }, isAsycLoad: true);

        void Answer(EResult answer)
        {
            if (answer != EResult.Yes)
                return;
            if (potion == null)
                openShop(new(ResetItem));
            else
                ClientSendProtocolMsg.SendItemUse(potion.itemIndex, 1, ResetFunction, rid, null, false);
        }
    }

    public static void ShowExp(RoleAttr role, Slider bar, Label text)
    {
        (bar.Value, text.Text) = Common.m_Configs.GetExpByID((int)role.level) is { exp: not 0 and var needed }
            ? ((float)role.exp / needed, $"{role.exp}/{needed}") : (1, "Max");
    }
}

/// <summary>Free points on their way to the four base attributes, until the player confirms them.</summary>
internal sealed class PointEdit
{
    private readonly int[] _given = new int[4];
    private (long, long, long, long) _begun;

    public int Free { get; private set; }
    public int this[int attribute] => _given[attribute];
    public bool IsPending => _given.Any(points => points > 0);

    public void Begin(RoleAttr role)
    {
        (_begun, Free) = (AttributesOf(role), (int)role.potentialPoint);
        Array.Clear(_given);
    }

    /// <summary>Whether the attributes are still those that the points were given to. New free ones, of a level, join the others.</summary>
    public bool Follows(RoleAttr role)
    {
        var left = (int)role.potentialPoint - _given.Sum();
        if (_begun != AttributesOf(role) || left < 0)
            return false;
        Free = left;
        return true;
    }

    private static (long, long, long, long) AttributesOf(RoleAttr role) => (role.vitality, role.strength, role.stamina, role.speed);

    /// <summary>Points that haven't been confirmed are offered again as soon as their role is shown. Whoever leaves them so thinks
    /// that they count.</summary>
    public void Keep(Scope role, Func<bool> isWindowOpen, Action<int, int> give)
    {
        role.Own(() =>
        {
            if ((GameUIManager.Instance.IsLeft || isWindowOpen()) && IsPending)
                Tip(TextId.PointsNotConfirmed);
        });
        role.Keeps<int[]>(nameof(PointEdit), () => IsPending ? [.. _given] : null, left =>
        {
            foreach (var (attribute, points) in left.Index())
                give(attribute, points);
        }, isOver: () => false);
    }

    /// <summary>As many as asked for, or as there are.</summary>
    public int Give(int attribute, int wanted)
    {
        var given = Math.Clamp(wanted, 0, _given[attribute] + Free);
        Free += _given[attribute] - given;
        return _given[attribute] = given;
    }

    /// <summary>Only buttons that would move a point are lit, and a number that would stay as it is can't be typed.</summary>
    public void Light(IEnumerable<Stepper> steppers)
    {
        foreach (var (attribute, stepper) in steppers.Index())
        {
            (stepper.btnAdd.Interactable, stepper.btnSub.Interactable) = (Free > 0, _given[attribute] > 0);
            stepper.input?.Enabled = Free > 0 || _given[attribute] > 0;
        }
    }
}

/// <summary>What panels hear of points that are not yet confirmed.</summary>
internal sealed class PendingPoints
{
    public const int Cleared = -1;

    private readonly long[] _points = new long[4];

    public long Vitality => _points[0];
    public long Strength => _points[1];
    public long Stamina => _points[2];
    public long Speed => _points[3];
    public long Life => 4 * Vitality + Strength + Stamina + Speed;

    public void Hear(long value, int type)
    {
        if (type == Cleared)
            Array.Clear(_points);
        else if (type >= 1 && type <= _points.Length)
            _points[type - 1] = value;
    }
}
