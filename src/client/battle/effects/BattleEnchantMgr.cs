/*
 * Shows one barrier for each side of the field according to the border types in BattleScene. The
 * manager reads them at Init and at each RefreshBattleField event, and keeps a node and the last
 * shown type per side. EnchantmentCtrl sits on that node and plays the rise and then the glow. Its
 * type has to be set before Show, which picks the clip by it.
 */
namespace Client;

public enum EnchantmentType { Spell, Physical }

/// <summary>Shows the barrier that a side has put up.</summary>
public class BattleEnchantMgr : SingletonTemplate<BattleEnchantMgr>
{
    /// <summary>From somebody to the pet before him. The barrier protects both rows, so its middle lies between them.</summary>
    private const int PetRow = 5;

    private Node? downObj, upObj;
    private BattleBorder downLastType, upLastType;

    public override void Init()
    {
        EventManager.RefreshBattleField.AddEventListener(OnRefreshBattleField);
        ShowEnchantmentEffect();                                           // whoever comes back to a battle sees what has been put up
    }

    public override void UnInit()
    {
        // The nodes come from m_GoManager and go back to it.
        Common.m_GoManager.recycleAllEnchantmentEffectGo();
        EventManager.RefreshBattleField.RemoveListener(OnRefreshBattleField);
    }

    public void OnRefreshBattleField(object? _) => ShowEnchantmentEffect();

    public void ShowEnchantmentEffect()
    {
        var scene = BattleScene.Instance;
        // The lower side begins at place 0, the upper one at place 20.
        Show(scene.m_downborderType, 0, ref downObj, ref downLastType, "隐藏 结界1");
        Show(scene.m_upborderType, 20, ref upObj, ref upLastType, "隐藏 结界2");
    }

    private static void Show(BattleBorder border, long place, ref Node? go, ref BattleBorder last, string hidden)
    {
        if (border == BattleBorder.NONE)
        {
            // With no node there is nothing to hide. Otherwise the last type is reset as well, so
            // that the same barrier rises anew when it is next put up.
            if (!go.Alive())
                return;
            (go.Active, last) = (false, BattleBorder.NONE);
            Log.Info(hidden);
            return;
        }

        // A living node is used again, even for another type. If none can be had, nothing changes
        // and the next refresh tries again.
        if (!go.Alive() && (go = Common.m_GoManager.getEnchantmentEffectGo()) == null)
            return;
        go.Active = true;
        var barrier = go.Get<EnchantmentCtrl>()!;
        // NONE has been dealt with above; any type but PHYSICAL is shown as a spell barrier.
        barrier.type = border == BattleBorder.PHYSICAL ? EnchantmentType.Physical : EnchantmentType.Spell;
        // A refresh that brings the same type leaves the running animation alone; otherwise the
        // barrier would rise again each time.
        if (border == last)
            return;
        // For the upper side this is the middle between places 20 and 25.
        go.Position = (PlaceOf(place) + PlaceOf(place + PetRow)) / 2;
        barrier.Show();
        last = border;
    }

    private static Vector3 PlaceOf(long place)
    {
        var tile = Singleton<BattleLogic>.Instance.CacleBattleRolePosition(place, false);
        return Singleton<MapLogic>.Instance.MapToWorld(tile.X, tile.Y);
    }
}

/// <summary>A barrier rises and then glows on.</summary>
public class EnchantmentCtrl : Component
{
    private const float GroundInPicture = 0.6f;

    /// <summary>Figures stand a little above the point that is theirs.</summary>
    private const float Feet = 0.2f;

    /// <summary>All ten fighters of a side find room in it, and none of the others.</summary>
    private const float Size = 1.55f;

    public List<Sprite> spellShowList = [], spellIdleList = [], physicalIdleList = [], physicalShowList = [];
    public EnchantmentType type;
    public SpriteAnimation? spAnim;

    /// <summary>
    /// Builds the node in code: the sprite sits under Middle, which carries offset and scale, so
    /// that the position of the outer node stays free for the manager. Without the atlas the sprite
    /// lists stay empty.
    /// </summary>
    public static Node MakeTemplate()
    {
        var go = Node.Template("EnchantmentEffect");
        var barrier = go.Add<EnchantmentCtrl>();
        var middle = new Node("Middle", go);
        var view = new Node("Picture", middle).Add<SpriteView>();
        (view.SortLayer, view.SortOrder) = ("Building", -9000);
        barrier.spAnim = view.Node.Add<SpriteAnimation>();
        if (SpriteFrameAssetsMgr.Instance.LoadSpriteAtlas("enchantment") is { } atlas)
        {
            // The order of the names is the order of the frames. The comparison is ordinal, so
            // numbers need leading zeros: "spellShow10" sorts before "spellShow2".
            List<Sprite> Of(string kind) =>
                [.. atlas.All.Where(sprite => sprite.Name.StartsWith(kind, StringComparison.Ordinal))
                    .OrderBy(sprite => sprite.Name, StringComparer.Ordinal)];
            (barrier.spellShowList, barrier.spellIdleList) = (Of("spellShow"), Of("spellIdle"));
            (barrier.physicalShowList, barrier.physicalIdleList) = (Of("physicalShow"), Of("physicalIdle"));
            // A picture 2 wide and 1 high gives x = -1 * 1.55 = -1.55 and y = 0.6 * 1.55 + 0.2 =
            // 1.13.
            if (barrier.spellIdleList.FirstOrDefault()?.Bounds is { } size)
                middle.LocalPosition = new(-size.Width / 2 * Size, size.Height * GroundInPicture * Size + Feet, 0);
            middle.LocalScale = new(Size, Size, 1);
        }

        go.SetLayer(ERenderLayer.Role);
        return go;
    }

    /// <summary>
    /// A clip with a successor plays once and then starts it; one without repeats. So each show
    /// clip leads into its idle clip, which goes on.
    /// </summary>
    public void Init()
    {
        Add("spellShow", spellShowList, 0.05f, "spellIdle");
        Add("spellIdle", spellIdleList, 0.1f, null);
        Add("physicalIdle", physicalIdleList, 0.1f, null);
        Add("physicalShow", physicalShowList, 0.1f, "physicalIdle");

        void Add(string name, List<Sprite> sprites, float interval, string? next)
        {
            var clip = new SpriteAnimationClip(name)
            {
                frameInterval = interval,
                playMode = next == null ? PlayMode.Repeat : PlayMode.Once,
            };
            clip.AddSprites(sprites);
            // spAnim is read when the clip ends, not when it is added.
            if (next != null)
                clip.OnComplate = () => spAnim?.PlayAnimation(next);
            spAnim?.AddAnimationClip(clip);
        }
    }

    public void Show() => spAnim?.PlayAnimation(type == EnchantmentType.Physical ? "physicalShow" : "spellShow");

    protected override void OnCreated()
    {
        // The animation has to be known before Init, which would otherwise add its clips to
        // nothing without an error.
        spAnim ??= Node.Down<SpriteAnimation>();
        Init();
    }
}
