/*
 * Builds a number from digit sprites beside a fighter and lets it jump, hold and fade. OnPiaoXue
 * lays out the digits, looks through FreeHeight for a height clear of other numbers and words, and
 * hands over to OnMove, which runs one sequence for the whole number and one for each visible
 * digit. The number's sequence ends in End, which calls the callback; OnDestroyed kills the
 * sequences and calls End too. _held must be set before FreeHeight, which measures from it.
 */
namespace Client;

public enum PiaoXueType { None, UpDown, Left, Right, Rand }

/// <summary>Numbers of one blow, for the fighter and its mount.</summary>
public class NewDamageShowInfo
{
    public long roleValue, rideValue;
    public string color = "", rideColor = "";
    public bool isHeal;
}

/// <summary>A number of sprites that jumps off a fighter, stays a while and fades.</summary>
public partial class PiaoXue : Component
{
    private const float Out = 0.2f, Hold = 1, On = 0.5f, DigitScale = 1.2f, Aside = 0.5f, FromTheMiddle = 0.12f;
    private const float Up = 0.5f, StraightUp = 1;
    private const float Apart = 0.85f, Step = 0.05f;
    private const int Tries = 40, OverAll = 32100;

    public SpriteView img;

    /// <summary>Where it can be read, with the middle as its place.</summary>
    private Rect _held;

    private readonly List<SpriteView> images = [];
    private readonly List<Sequence> sequences = [];
    private PlayBattleDamageHealCallback? m_cb;

    public static Node MakeTemplate()
    {
        var go = Node.Template("NewBattleDamageHeal");
        var number = go.Add<PiaoXue>();
        number.img = new Node("Digit", go) { Active = false }.Add<SpriteView>();
        (number.img.SortLayer, number.img.SortOrder) = ("Building", OverAll);
        go.SetLayer(ERenderLayer.Role);
        return go;
    }

    public void OnPiaoXue(Vector3 pos, long value, PiaoXueType type, PlayBattleDamageHealCallback? cb, string color,
        bool isRole, RoleBattleEvent? role)
    {
        m_cb = cb;
        var prefix = color switch { "b" => "mp_", "g" => "treat_", _ => "attack_" };
        var text = $"{value}";
        var (width, tallest) = (0f, 0f);
        for (var i = 0; i < text.Length; i++)
        {
            // Digit views are kept and used again; the hidden template is copied only when the
            // text is longer than those before.
            if (i == images.Count)
                images.Add(Node.Copy(img.Node, Node).Get<SpriteView>()!);
            var digit = images[i];
            // A fade leaves the digit transparent, so white has to be restored before it is used
            // again.
            digit.Color = new(1, 1, 1);
            digit.Sprite =
                UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName("uispr_attack"), prefix + text[i]);
            digit.Node.LocalScale = new(DigitScale, DigitScale, 1);
            var (own, height) = (DigitScale * (digit.Sprite?.Bounds.Width ?? 0), DigitScale * (digit.Sprite?.Bounds.Height ?? 0));
            digit.Node.LocalPosition = new(width, height / 2, 0);          // sprites hang from their upper left corner
            (width, tallest) = (width + own, Math.Max(tallest, height));
            digit.Node.Active = true;
        }

        // Long numbers on both sides of a fighter would read as one.
        var further = Math.Max(0, width / 2 + FromTheMiddle - Aside) * (type == PiaoXueType.Left ? -1 : type == PiaoXueType.Right ? 1 : 0);
        // To the left and right the inner edge stays at least 0.12 from the fighter: a width of
        // 1.2 makes further 0.22, so the middle comes to 0.72 and the edge to 0.12. Up to a width
        // of 0.76 aside alone is enough.
        var aside = type switch { PiaoXueType.Left => -Aside, PiaoXueType.Right => Aside, _ => 0 };
        // Keeps the top, half a height over the middle, from passing Highest at the peak of the
        // jump; FreeHeight may still shift it afterwards.
        pos.Y = Math.Min(pos.Y, FighterIcon.Highest - (type == PiaoXueType.UpDown ? StraightUp : Up) - tallest / 2);
        _held = new(pos.X + further + aside, pos.Y, width, tallest);
        _held = _held with { Y = _held.Y + FreeHeight(type == PiaoXueType.UpDown ? StraightUp : Up) };
        // The digits run to the right from the node, hence half the width is taken off. The jump
        // in OnMove adds aside, so it is left out here.
        Node.Position = new(pos.X + further - width / 2, _held.Y, pos.Z);
        OnMove(Node, type, role);
    }

    /// <summary>How far it goes up or down so as not to cover those of neighbours that are struck with this one, nor what is said of
    /// their blows.</summary>
    private float FreeHeight(float rise)
    {
        // _held keeps the height before the jump, so words are lowered by the rise to be compared
        // with it.
        var others = BattleRolePoolMange.Instance.Numbers.Where(other => other != this).Select(other => other._held)
            .Concat(Fighters.Figures.Select(figure => figure.Icon.Covered).OfType<Rect>().Select(word => word with { Y = word.Y - rise }))
            .ToList();
        // Tries 0, then 0.05 up, 0.05 down, 0.1 up and so on, as far as 1.0 up and 0.95 down. An
        // overlap of 15 percent of its own height is allowed; if no try is free the result is 0.
        return Enumerable.Range(0, Tries).Select(i => (i + 1) / 2 * (i % 2 == 0 ? -Step : Step))
            .FirstOrDefault(by => !others.Exists(other => Math.Abs(other.X - _held.X) < (other.Width + _held.Width) / 2
                && Math.Abs(other.Y - _held.Y - by) < Apart * _held.Height));
    }

    public void OnMove(Node number, PiaoXueType type, RoleBattleEvent? role)
    {
        if (type == PiaoXueType.Rand)
            type = (PiaoXueType)Rng.Int(0, 3);
        if (type == PiaoXueType.None)
            return;

        var start = number.Position;
        var (first, second) = type switch
        {
            PiaoXueType.UpDown => (new Vector3(0, StraightUp, 0), new Vector3(0, 2 * StraightUp, 0)),
            PiaoXueType.Left => (new(-Aside, Up, 0), new(-Aside, 0, 0)),
            _ => (new(Aside, Up, 0), new(Aside, 0, 0)),
        };
        // The middle tween goes from a point to itself and only lets the holding time pass.
        // Together they take 1.7 seconds, as long as the fade of the digits below.
        sequences.Add((Sequence)new Sequence().Append(Way(start, start + first, Out)).Append(Way(start + first, start + first, Hold))
            .Append(Way(start + first, start + second, On)).OnDone(() =>
        {
            if (role != null)
                role.m_xueType = PiaoXueType.None;
            number.Active = false;
            End();
        }));

        foreach (var digit in images.Where(digit => digit.Node.Active))
        {
            sequences.Add((Sequence)new Sequence().Append(Fade(digit, new(1, 1, 1), Out + Hold)).Append(Fade(digit, new(1, 1, 1, 0), On))
                .OnDone(() => digit.Node.Active = false));
        }

        Tween Way(Vector3 from, Vector3 to, float seconds)
        {
            var share = 0f;
            return Tween.Value(this, () => share, value => number.Position = Parabola(from, to, 0, share = value), 1, seconds)
                .With(Ease.Linear);
        }
    }

    /// <summary>
    /// A straight line at height 0, otherwise an arc with its peak at t = 0.5: height 2 at t = 0.25
    /// adds 1.5.
    /// </summary>
    public static Vector3 Parabola(Vector3 start, Vector3 end, float height, float t) =>
        Vector3.Lerp(start, end, Math.Clamp(t, 0, 1)) + new Vector3(0, 4 * height * (t - t * t), 0);

    /// <summary>The next turn takes numbers away that are still to be seen. Whoever was struck stands up all the same.</summary>
    protected override void OnDestroyed()
    {
        sequences.ForEach(sequence => sequence.Kill());
        sequences.Clear();
        End();
    }

    private void End()
    {
        // Cleared before the call, so the end of the move and OnDestroyed together run the
        // callback just once.
        var cb = m_cb;
        m_cb = null;
        cb?.Invoke();
    }

    private static Tween Fade(SpriteView digit, Color to, float seconds) =>
        Tween.Tint(digit, () => digit.Color, color => digit.Color = color, to, seconds);
}
