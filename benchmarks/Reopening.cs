using System.Collections;
using System.Numerics;
using System.Reflection;
using Client;
using Engine;

namespace Benchmarks;

/// <summary>An open window shows what it shows when it is opened anew, whatever has happened meanwhile.</summary>
internal static class Reopening
{
    private const double Settled = 3.2, Moment = 0.3;

    /// <summary>All that players can open in the game.</summary>
    public static List<Type> Windows => [.. WindowSheet.Screens.Where(screen => screen != typeof(UITestPetBagScreen)
        && UITemplates.Load(Samples.Screen(screen))?.Get<UICtrlBase>()?.uIType == EUIType.Game)];

    /// <summary>The windows that the player has opened, over those that are always there. The purses go with others, and the sign of a
    /// journey with that.</summary>
    public static List<ScreenBase> Opened => [.. GameUIManager.Instance.uiContainer.Values
        .Where(window => window is { isClosing: false, ctrl.uIType: EUIType.Game } and not (UICurrencyScreen or UINavigateScreen))];

    /// <summary>What a window shows otherwise than the new one that takes its place; nothing if they agree.</summary>
    public static string? Compare(ScreenBase open, Action<double> pass)
    {
        var (type, parameter, before, chosen) = (open.GetType(), open.param, Seen(open), ChosenIn(open));
        var scrolled = ByPlace<ReuseLayout>(open).ToDictionary(list => list.Key, list => list.Value.Node.Box!.Position);
        pass(Moment);
        // What changes by itself, or from one opening to the next, says nothing.
        var restless = Apart(before, open.isClosing ? before : Seen(open));
        if (Anew(type, parameter, chosen, scrolled, pass, luck: 1) is not { } now || before.SetEquals(now)
            || Anew(type, parameter, chosen, scrolled, pass, luck: 2) is not { } again)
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

    /// <summary>What a window draws by lot is the same each time, unless it has other luck. Nor does it go on with what a battle has
    /// interrupted there: whoever closes it himself begins anew.</summary>
    public static void Open(Type type, ScreenParameter? parameter, Action<double> pass, int luck = 1)
    {
        GameUIManager.Instance.OpenUI(type, parameter);
        GameUIManager.Instance.CloseUI(type.Name);
        pass(Moment);
        Rng.Seed(luck);
        GameUIManager.Instance.OpenUI(type, parameter);
        // Its buttons open it with tasks that have just been asked for.
        if (type == typeof(UIFaBuXuanShangScreen))
            ClientSendProtocolMsg.SendGetTaskInfo(Role.realCurLoginRid);
        pass(Settled);
    }

    /// <summary>Another page, or rows of its lists.</summary>
    public static void ChooseAnything(ScreenBase? window, Forger dice, Action<double> pass)
    {
        if (window != null && TabsOf(window).Select(tab => tab.Key).ToList() is { Count: > 0 } tabs)
            Choose(window, [new(dice.Any(tabs), null)], pass);
        if (window != null && ListsOf(window).Where(list => list.Value.Count > 0).ToList() is { Count: > 0 } lists
            && dice.Any(lists) is var (name, rows))
            Choose(window, [new(name, rows.KeyAt(dice.Any([.. Enumerable.Range(0, rows.Count)])))], pass);
    }

    private static HashSet<string>? Anew(Type type, ScreenParameter? parameter, List<Choice> chosen, Dictionary<string, Vector2> scrolled,
        Action<double> pass, int luck)
    {
        GameUIManager.Instance.CloseUI(type.Name);
        pass(Moment);
        Open(type, parameter, pass, luck);
        if (GameUIManager.Instance.GetUI(type) is { } window)
        {
            Choose(window, chosen, pass);
            // A list stays where the player looks.
            foreach (var (place, list) in ByPlace<ReuseLayout>(window).Where(list => scrolled.ContainsKey(list.Key)))
                list.Node.Box!.Position = scrolled[place];
            pass(Moment);
        }

        return GameUIManager.Instance.GetUI(type) is { } opened ? Seen(opened) : null;
    }

    /// <summary>An open page, or a chosen row. What a player has chosen stays so while other things change.</summary>
    private sealed record Choice(string Where, object? Row);

    private static List<Choice> ChosenIn(ScreenBase window) =>
    [
        .. TabsOf(window).Where(tab => tab.Value.isOn).Select(tab => new Choice(tab.Key, null)),
        .. ListsOf(window).SelectMany(list => list.Value.Chosen.Select(row => new Choice(list.Key, row))),
        .. HeadsOf(window).Where(head => ((UIPetHeadCtrl)head.ctrl!).select.Active).Select(head => new Choice("", PetOf(head))),
    ];

    private static void Choose(ScreenBase window, List<Choice> chosen, Action<double> pass)
    {
        foreach (var (where, row) in chosen.Where(one => !ChosenIn(window).Contains(one)))
        {
            if (row == null && TabsOf(window).TryGetValue(where, out var tab))
                tab.isOn = true;
            else if (row != null && ListsOf(window).TryGetValue(where, out var rows))
                rows.Pick(row);
            else if (row != null)
                HeadsOf(window).Find(head => PetOf(head) == row)?.OnClick();
            pass(Settled);
        }
    }

    private static List<UIPetHeadScreen> HeadsOf(ScreenBase window) =>
        [.. window.ctrl.Node.AllDown<UIPetHeadCtrl>(hidden: false).Select(head => head.screenBase).OfType<UIPetHeadScreen>()];

    private static object? PetOf(UIPetHeadScreen head) => ((UIPetHeadScreenParameter?)head.param)?.petInfo;

    private static Dictionary<string, Tab> TabsOf(ScreenBase window) => ByPlace<Tab>(window);

    private static Dictionary<string, ListOfRows> ListsOf(ScreenBase window) => ByPlace<ReuseLayout>(window)
        .Select(list => (list.Key, Rows: RowsIn(list.Value.onSelectCell?.Target))).Where(list => list.Rows != null)
        .ToDictionary(list => list.Key, list => new ListOfRows(list.Rows!));

    /// <summary>Who listens for a press on a cell, or what the listener has taken along.</summary>
    private static object? RowsIn(object? listener) => listener?.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
        .Select(field => field.GetValue(listener)).Prepend(listener).FirstOrDefault(one => one?.GetType().Name == typeof(Rows<>).Name);

    private static Dictionary<string, T> ByPlace<T>(ScreenBase window) where T : Component =>
        window.ctrl.Node.AllDown<T>(hidden: false).Where(part => part.Node.ActiveInTree).GroupBy(part => $"{part.Node}")
            .ToDictionary(same => same.Key, same => same.First());

    /// <summary>A list of rows of any kind.</summary>
    private sealed class ListOfRows(dynamic rows)
    {
        private readonly Delegate _key = (Delegate)((object)rows).GetType()
            .GetField("_key", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue((object)rows)!;

        private IEnumerable<object> All => ((IEnumerable)rows.All).Cast<object>();
        public int Count => All.Count();
        public IEnumerable<object> Chosen => ((IEnumerable)rows.Chosen).Cast<object>().Select(KeyOf);
        public object KeyAt(int index) => KeyOf(All.ElementAt(index));

        public void Pick(object key)
        {
            var index = All.Select(KeyOf).ToList().IndexOf(key);
            if (index >= 0)
                rows.Pick(index);
        }

        private object KeyOf(object row) => _key.DynamicInvoke(row)!;
    }

    /// <summary>Each text, picture and mark, and how often; but for clocks, and fights recorded meanwhile, and their pages.</summary>
    public static HashSet<string> Seen(ScreenBase window) =>
    [
        .. window.ctrl.Node.AllDown<Component>(hidden: false).Where(part => part.Node.ActiveInTree && part.Node.Up<VideoCellCtrl>() == null
            && part != ((window.ctrl as UIVideoCtrl)?.page ?? (window.ctrl as UINpcVideoCtrl)?.page)).Select(part => part switch
        {
            Label { Text: { Length: > 0 } text } when !text.Contains(':') => $"{part.Node.Name}={text}",
            Image { Sprite.Name: { } picture, Enabled: true } => $"{part.Node.Name}={picture}",
            Toggle { IsOn: true } => $"{part.Node.Name} is on",
            _ => null,
        }).OfType<string>().CountBy(text => text).Select(text => text.Value > 1 ? $"{text.Key} × {text.Value}" : text.Key),
    ];
}
