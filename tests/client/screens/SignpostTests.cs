/*
 * Checks by name that tabs, page parameters and buttons lead where they say. Stem strips the usual
 * affixes, so that a field can be matched with a page, an enum value or a window. Each test opens
 * the windows on the stage, one at a time, and tries every match it finds visible or asked for.
 * Matches are counted in _tried and mismatches gathered in _faults, and Judge decides on both at
 * the end.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Benchmarks;

namespace Tests;

/// <summary>What is named after a page or a window leads to it.</summary>
public sealed partial class SignpostTests : IDisposable
{
    /// <summary>
    /// Shorter stems turn up inside other names by chance, so they are not used for a search within
    /// names.
    /// </summary>
    private const int LeastOfName = 3;

    private readonly Stage _stage = new();
    private readonly SortedSet<string> _faults = [];
    private int _tried;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void TabsLeadToTheirPages()
    {
        foreach (var screen in Reopening.Windows.Where(screen => Has<Toggle>(screen)))
        {
            foreach (var part in PartsOf(Open(screen, Samples.ParameterOf(screen))))
            {
                var pages = FieldsOf<Component>(part).Where(field => field.Value is UISubCtrlBase).ToList();
                foreach (var (tab, toggle) in FieldsOf<Toggle>(part))
                {
                    // A tab that can't be seen can't be clicked, and one without a page of its
                    // name promises nothing.
                    if (!toggle.Alive() || !toggle.Node.ActiveInTree || PageOf(tab) is not { } own)
                        continue;
                    _stage.Click(toggle);
                    _tried++;
                    if (!own.Node.ActiveInTree)
                        _faults.Add($"{screen.Name}: {tab} doesn't show {own.GetType().Name}");
                }

                // An equal stem goes first, and only then a page whose name merely contains it;
                // otherwise a longer name earlier in the list could win over the exact one. Find
                // gives an empty pair if there is none, and so a null page.
                Component? PageOf(string tab) => pages.Find(page => IsOf(page.Name, tab)).Value
                    ?? (Stem(tab).Length < LeastOfName ? null
                        : pages.Find(page => page.Name.Contains(Stem(tab), StringComparison.OrdinalIgnoreCase)).Value);
            }
        }

        Judge(least: 10);
    }

    [Fact]
    public void WindowsOpenOnThePageThatIsAskedFor()
    {
        foreach (var screen in Reopening.Windows)
        {
            // Windows without a parameter, or with one that has no enum, offer no choice of page
            // and are passed over.
            foreach (var choice in Samples.ParameterOf(screen)?.GetType().GetProperties().Where(one => one.PropertyType.IsEnum) ?? [])
            {
                foreach (var page in Enum.GetValues(choice.PropertyType))
                {
                    var parameter = Samples.ParameterOf(screen);
                    choice.SetValue(parameter, page);
                    // Looks at the controller's type before anything is opened, so values without
                    // a tab of their name cost no window.
                    if (!UITemplates.ControllerOf(screen)!.GetFields().Any(tab => IsTab(tab) && IsOf($"{page}", tab.Name)))
                        continue;
                    var (name, tab) = FieldsOf<Toggle>(Open(screen, parameter).ctrl).Find(tab => IsOf($"{page}", tab.Name));
                    _tried++;
                    // If the tab's field is empty, Find yields null, which this pattern doesn't
                    // match, so no fault is noted.
                    if (tab is { IsOn: false })
                        _faults.Add($"{screen.Name} doesn't open on {name} for {page}");
                }
            }
        }

        Judge(least: 10);
    }

    [Fact]
    public void ButtonsOpenTheirWindows()
    {
        foreach (var screen in Reopening.Windows)
        {
            var family = screen.Name.Replace("Screen", "");
            var window = Open(screen, Samples.ParameterOf(screen));
            // Which furnace there is stands in a table.
            foreach (var (name, button) in PartsOf(window).SelectMany(FieldsOf<ButtonBase>)
                .Where(button => button.Name != nameof(UIPetBasePetCtrl.petMelted)).ToList())
            {
                // Gathers the windows a button may mean: the one called exactly after its stem, or
                // one of the same family that contains it. On UISettingScreen a btnChat would
                // accept UIChatScreen as well as UISettingChatScreen. A stem that is part of the
                // window's own name says nothing about another window, and btnOk drops out because
                // Ok has only two letters.
                var own = WindowSheet.Screens.Where(other => other != screen && Stem(name).Length >= LeastOfName
                    && !family.Contains(Stem(name), StringComparison.OrdinalIgnoreCase)
                    && (other.Name.Equals($"UI{Stem(name)}Screen", StringComparison.OrdinalIgnoreCase)
                        || other.Name.StartsWith(family, StringComparison.Ordinal)
                            && other.Name.Contains(Stem(name), StringComparison.OrdinalIgnoreCase))).ToList();
                if (own.Count == 0 || !button.Alive() || !button.Node.ActiveInTree)
                    continue;
                // Only windows that come by this click count, not the ones already open.
                var before = _stage.Windows.uiContainer.Values.ToList();
                _stage.Click(button);
                _stage.Frames(3);
                var opened = _stage.Windows.uiContainer.Values.Except(before).Select(other => other.GetType()).ToList();
                _tried++;
                // A click that opens nothing is no fault, as the button may need something first.
                // Of several opened windows, one that fits is enough.
                if (opened.Count > 0 && !opened.Intersect(own).Any())
                    _faults.Add($"{screen.Name}: {name} opens {string.Join(' ', opened.Select(other => other.Name))}, not {string.Join(' ', own.Select(other => other.Name))}");
                // The next button must be clicked on the bare window, without what this one has
                // opened.
                foreach (var other in _stage.Windows.uiContainer.Values.Where(other => other.GetType() != screen).ToList())
                    _stage.Windows.CloseUI(other);
            }
        }

        Judge(least: 10);
    }

    /// <summary>
    /// The least number keeps a test from passing merely because names no longer match and nothing
    /// is tried.
    /// </summary>
    private void Judge(int least)
    {
        Assert.True(_tried >= least, $"Only {_tried} have a namesake.");
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>
    /// Closes everything first, so that no window or page left over from the previous try affects
    /// this one.
    /// </summary>
    private ScreenBase Open(Type screen, ScreenParameter? parameter)
    {
        _stage.Windows.CloseAllUI();
        _stage.Windows.OpenUI(screen, parameter, true);
        return _stage.Until(screen);
    }

    /// <summary>
    /// Asks the layout alone, which is cheaper than opening the window; without a layout the answer
    /// is no.
    /// </summary>
    private static bool Has<T>(Type screen) where T : class =>
        UITemplates.Load(Samples.Screen(screen))?.AllDown<T>().Count > 0;

    private static List<Component> PartsOf(ScreenBase window) =>
        [window.ctrl, .. window.ctrl.Node.AllDown<UISubCtrlBase>()];

    private static bool IsTab(FieldInfo field) => field.FieldType.IsAssignableTo(typeof(Toggle));

    /// <summary>
    /// Takes public fields only, and of these the ones that are filled and hold a T.
    /// </summary>
    private static List<(string Name, T Value)> FieldsOf<T>(Component part) where T : Component =>
        [.. part.GetType().GetFields().Select(field => (field.Name, field.GetValue(part) as T)).Where(field => field.Item2 != null)
            .Select(field => (field.Name, field.Item2!))];

    private static bool IsOf(string page, string tab) => Stem(page).Equals(Stem(tab), StringComparison.OrdinalIgnoreCase);

    private static string Stem(string name) => Affixes().Replace(name, "");

    /// <summary>
    /// A prefix goes only if a capital follows: togChat becomes Chat and chatCtrl becomes chat,
    /// which are equal regardless of case, while a word like tables stays whole.
    /// </summary>
    [GeneratedRegex("^(toggle|tog|tab|btn)(?=[A-Z])|Ctrl$")]
    private static partial Regex Affixes();
}
