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
    private const int OverAll = 32100;

    public SpriteView img;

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
        var (text, width) = ($"{value}", 0f);
        for (var i = 0; i < text.Length; i++)
        {
            if (i == images.Count)
                images.Add(Node.Copy(img.Node, Node).Get<SpriteView>()!);
            var digit = images[i];
            digit.Color = new(1, 1, 1);
            digit.Sprite =
                UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName("uispr_attack"), prefix + text[i]);
            digit.Node.LocalScale = new(DigitScale, DigitScale, 1);
            var (own, height) = (DigitScale * (digit.Sprite?.Bounds.Width ?? 0), DigitScale * (digit.Sprite?.Bounds.Height ?? 0));
            digit.Node.LocalPosition = new(width, height / 2, 0);          // sprites hang from their upper left corner
            width += own;
            digit.Node.Active = true;
        }

        // Long numbers on both sides of a fighter would read as one.
        var further = Math.Max(0, width / 2 + FromTheMiddle - Aside) * (type == PiaoXueType.Left ? -1 : type == PiaoXueType.Right ? 1 : 0);
        Node.Position = pos + new Vector3(further - width / 2, 0, 0);
        OnMove(Node, type, role);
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
            PiaoXueType.UpDown => (new Vector3(0, 1, 0), new Vector3(0, 2, 0)),
            PiaoXueType.Left => (new(-Aside, 0.5f, 0), new(-Aside, 0, 0)),
            _ => (new(Aside, 0.5f, 0), new(Aside, 0, 0)),
        };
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
        var cb = m_cb;
        m_cb = null;
        cb?.Invoke();
    }

    private static Tween Fade(SpriteView digit, Color to, float seconds) =>
        Tween.Tint(digit, () => digit.Color, color => digit.Color = color, to, seconds);
}
