/*
 * Gives the player things in eight conditions, such as locked, bound or expired, and presses
 * through the windows in which he can choose one. The conditions, a text of all he owns and the
 * presses go to the chooser, which runs them. Give prepares the server's player through the
 * presser, with one item list for all conditions. The details window comes last, once for each
 * kind that has a use, and takes its item from _shown.
 */
using Server;

namespace Tests;

/// <summary>Windows that let the player choose a thing, against what the server then says of it.</summary>
public sealed class ThingChoiceTests : IDisposable
{
    private const long Level = 100;

    private static readonly Type[] _screens =
    [
        typeof(UIBourseScreen), typeof(UITradingScreen), typeof(UIMailEnclosureScreen), typeof(UICaiLiaoHeChengScreen),
        typeof(UIItemCombinScreen), typeof(UIItemQianghuaScreen), typeof(UIDuiHuanScreen), typeof(UIPetZhuFuScreen),
        typeof(UIPetGemScreen), typeof(UISwapSpiritStoneScreen), typeof(UINourishScreen), typeof(UIRoleMakeupScreen),
        typeof(UIResetElementScreen), typeof(UIExtractSkillsScreen), typeof(UIFaBuXuanShangScreen), typeof(UIPetSynthesisScreen),
        typeof(UIRefineryManualScreen), typeof(UIBagPanelScreen), typeof(UINpcCommonStoreScreen), typeof(UIPetAddInstallScreen),
        typeof(UIRoleShowScreen), typeof(UIChequeScreen), typeof(UIFamilyGiftScreen), typeof(UICybernetScreen),
    ];

    private readonly Chooser _chooser = new(least: 10, TextId.HasExpired, TextId.NoSuchItem);
    private readonly List<ItemDefine> _kinds;

    public ThingChoiceTests()
    {
        // Finds the first item for each script, so that each use in the table is represented by at
        // least one thing.
        var useful = Tables.Item.SelectMany(row => row.scripts.OrEmpty()).Distinct()
            .Select(use => Tables.Item.First(row => row.scripts.Contains(use)));
        // One item per type and one per use; Union leaves out those that are in both.
        _kinds = [.. Tables.Item.GroupBy(row => row.type).Select(kind => kind.First()).Union(useful)];
        // Reads _shown only when a parameter is asked for, which is why the field must be set
        // before the details window is pressed through.
        Samples.Of(() => new UIItemDetailsParam(_shown, Held(_shown), EUIItemMode.Useable, 0));
    }

    /// <summary>
    /// The kind of item that the details window shows next.
    /// </summary>
    private long _shown;
    private World World => _chooser.Game.World;
    private Player Me => _chooser.Game.Player;
    private static Configs Tables => Common.m_Configs;

    public void Dispose() => _chooser.Dispose();

    [Fact]
    public void ThingsOnOfferAreTaken() => _chooser.Try(
        [
            ("plain", () => Give(_ => { })),
            ("locked", () => Give(item => item.itemLock = true)),
            ("bound", () => Give(item => item.bind = 1)),
            ("expired", () => Give(item => item.limitTime = World.Now() - 60)),
            ("worn", () => Give(item => item.itemStorge = (long)ItemStorge.WEAPON)),
            ("single", () => Give(item => item.overlay = 1)),
            ("strengthened", () => Give(item => item.itemUpLevel = 3)),
            ("above me", () => Give(_ => { }, level: 1)),
        ],
        () => string.Join(' ', Me.Items.Values.Select(item => Convert.ToHexString(item.encode()))),
        () =>
        {
            foreach (var screen in _screens)
                _chooser.PressAll(screen);
            foreach (var kind in _kinds.Where(kind => kind.scripts.OrEmpty().Count > 0))
            {
                // Set first, as Held and the window's parameter both go by it. Kinds the role
                // doesn't hold, perhaps because an earlier press used them up, are skipped.
                _shown = kind.ID;
                if (Held(_shown) != null)
                    _chooser.PressAll(typeof(UIItemDetailsScreen));
            }
        });

    /// <summary>
    /// Looks among the items of the client's role, not those of the server's player, as the windows
    /// do their work on the client.
    /// </summary>
    private static ItemInfo? Held(long kind) => Singleton<Role>.Instance.itemInfos.Values.FirstOrDefault(item => item.itemId == kind);

    private void Give(Action<ItemInfo> change, long level = Level)
    {
        // Level 1 puts things above the player; the other conditions use 100.
        Me.Role.level = level;
        _chooser.Presser.Own(change, _kinds);
        // Pets stay from one condition to the next, so one is given only if there is none.
        if (Me.Pets.Count == 0)
            World.Pets.Give(Me, Tables.GetMonsterByID(1001)!, 30);
    }
}
