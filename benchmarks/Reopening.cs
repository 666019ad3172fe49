using Client;
using Engine;

namespace Benchmarks;

/// <summary>An open window shows what it shows when it is opened anew, whatever has happened meanwhile.</summary>
internal static class Reopening
{
    private const double Settled = 2, Moment = 0.3;

    /// <summary>All that players can open in the game.</summary>
    public static List<Type> Windows => [.. WindowSheet.Screens.Where(screen => screen != typeof(UITestPetBagScreen)
        && UITemplates.Load(Samples.Screen(screen))?.Get<UICtrlBase>()?.uIType == EUIType.Game)];

    /// <summary>The windows that the player has opened, over those that are always there. The purses go with others.</summary>
    public static List<ScreenBase> Opened => [.. GameUIManager.Instance.uiContainer.Values
        .Where(window => window is { isClosing: false, ctrl.uIType: EUIType.Game } and not UICurrencyScreen)];

    /// <summary>What a window shows otherwise than the new one that takes its place; nothing if they agree.</summary>
    public static string? Compare(ScreenBase open, Action<double> pass)
    {
        var (type, parameter, before) = (open.GetType(), open.param, Seen(open));
        pass(Moment);
        // What changes by itself, or from one opening to the next, says nothing.
        var restless = Apart(before, open.isClosing ? before : Seen(open));
        if (Anew(type, parameter, pass, luck: 1) is not { } now || before.SetEquals(now)
            || Anew(type, parameter, pass, luck: 2) is not { } again)
            return null;
        restless.UnionWith(Apart(now, again));
        List<string>[] apart = [.. new[] { before.Except(now), now.Except(before) }
            .Select(all => all.Where(seen => !restless.Contains(NameOf(seen))).Take(5).ToList())];
        return apart.All(all => all.Count == 0) ? null
            : $"{type.Name} shows {string.Join(' ', apart[0])}, anew {string.Join(' ', apart[1])}";
    }

    private static HashSet<string> Apart(HashSet<string> one, HashSet<string> other) =>
        [.. one.Except(other).Concat(other.Except(one)).Select(NameOf)];

    private static string NameOf(string seen) => seen.Split('=', ' ')[0];

    /// <summary>What a window draws by lot is the same each time, unless it has other luck.</summary>
    public static void Open(Type type, ScreenParameter? parameter, Action<double> pass, int luck = 1)
    {
        Rng.Seed(luck);
        GameUIManager.Instance.OpenUI(type, parameter);
        pass(Settled);
    }

    private static HashSet<string>? Anew(Type type, ScreenParameter? parameter, Action<double> pass, int luck)
    {
        GameUIManager.Instance.CloseUI(type.Name);
        pass(Moment);
        Open(type, parameter, pass, luck);
        return GameUIManager.Instance.GetUI(type) is { } window ? Seen(window) : null;
    }

    /// <summary>Each text, picture and mark, and how often; but for clocks, and fights that were recorded meanwhile.</summary>
    private static HashSet<string> Seen(ScreenBase window) =>
    [
        .. window.ctrl.Node.AllDown<Component>(hidden: false)
            .Where(part => part.Node.ActiveInTree && part.Node.Up<VideoCellCtrl>() == null).Select(part => part switch
        {
            Label { Text: { Length: > 0 } text } when !text.Contains(':') => $"{part.Node.Name}={text}",
            Image { Sprite.Name: { } picture, Enabled: true } => $"{part.Node.Name}={picture}",
            Toggle { IsOn: true } => $"{part.Node.Name} is on",
            _ => null,
        }).OfType<string>().CountBy(text => text).Select(text => text.Value > 1 ? $"{text.Key} × {text.Value}" : text.Key),
    ];
}
