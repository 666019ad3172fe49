using System.Reflection;

namespace Engine;

/// <summary>Text files that describe windows. Every node of a window, its place and its settings stand in one of them.</summary>
public static class Layouts
{
    internal static readonly Dictionary<string, Type[]> Kinds = new()
    {
        ["node"] = [],
        ["image"] = [typeof(Image)],
        ["raw"] = [typeof(RawImage)],
        ["text"] = [typeof(Label)],
        ["button"] = [typeof(Image), typeof(Button)],
        ["toggle"] = [typeof(Image), typeof(Toggle)],
        ["input"] = [typeof(Image), typeof(TextField)],
        ["slider"] = [typeof(Image), typeof(Slider)],
        ["bar"] = [typeof(Image), typeof(ScrollBar)],
        ["scroll"] = [typeof(ScrollView)],
        ["list"] = [],
        ["foldlist"] = [],
        ["row"] = [typeof(Row)],
        ["col"] = [typeof(Column)],
        ["grid"] = [typeof(Grid)],
        ["sprite"] = [typeof(SpriteView)],
        ["particles"] = [typeof(Particles)],
    };

    private static readonly List<Type> _controllers = [];
    private static readonly Dictionary<string, Type> _found = [];
    private static List<(Assembly Assembly, string? Name)> _builders = [];
    private static Dictionary<string, Type>? _classes;
    private static int _searched;
    private static (string Type, string Name) _slots = (nameof(SpriteRows), "slots");

    internal static readonly Dictionary<string, (string Bundle, string Sprite)> Looks = [];

    /// <summary>What buttons of one purpose look like, wherever they stand.</summary>
    public static void Look(string purpose, string bundle, string sprite) => Looks[purpose] = (bundle, sprite);

    /// <summary>Which components a word stands for.</summary>
    public static void Kind(string word, params Type[] components) => Kinds[word] = components;

    /// <summary>The classes whose fields take the named nodes below them, down to the next of their kind.</summary>
    public static void Scope(params Type[] controllers) => _controllers.AddRange(controllers.Except(_controllers));

    /// <summary>How controllers usually declare their numbered pictures; whoever has forgotten it is told.</summary>
    public static void Slots(Type list, string field) => _slots = (list.Name, field);

    internal static string SlotField(string name) => $"public {_slots.Type} {(name.Length > 0 ? name : _slots.Name)};";

    /// <summary>Makes a template; <paramref name="other"/> gives the text of a file that this one names.</summary>
    public static Node Read(string file, string text, Func<string, string> other)
    {
        var errors = new List<string>();
        var line = new LayoutFile(other, errors).Read(file, text);
        Layout.IsHeld = true;
        try
        {
            var node = line == null ? null : new LayoutBuilder(errors, other).Build(line, NameOf(file));
            return errors.Count == 0 && node != null ? node : throw new LayoutErrors(errors);
        }
        finally
        {
            Layout.IsHeld = false;
        }
    }

    /// <summary>The text of a layout made from a controller's fields, for windows that have no file yet.</summary>
    public static string Draft(Type controller, IReadOnlyList<SpriteRow> rows) => new Draft(controller, rows).Write();

    /// <summary>
    /// What a draft writes on a control, by the lower-case words of its field: "buy" for btnBuy, "familyshop" or "family" and "shop"
    /// for UIFamilyShopCtrl.
    /// </summary>
    public static void Captions(IReadOnlyDictionary<string, string> words) => DraftWords.Known = words;

    internal static bool IsScope(Type type) => _controllers.Contains(type);
    internal static bool IsController(Type type) => _controllers.Exists(c => c.IsAssignableFrom(type));

    /// <summary>
    /// A component class of any assembly that builds on the engine. Most are found by their full name; only for others, as for a class
    /// within another, all classes are loaded, which costs time and memory.
    /// </summary>
    internal static Type? Class(string name)
    {
        if (Kinds.ContainsKey(name))
            return null;
        if (_found.TryGetValue(name, out var known))
            return known;
        var loaded = AppDomain.CurrentDomain.GetAssemblies();
        if (loaded.Length != _searched)
        {
            (_builders, _classes) = (Builders(loaded), null);
            _searched = loaded.Length;
        }

        var type = _builders.Select(a => a.Assembly.GetType($"{a.Name}.{name}")).FirstOrDefault(t => t != null && IsComponent(t));
        if (type != null)
            return _found[name] = type;

        _classes ??= _builders.SelectMany(a => a.Assembly.GetTypes()).Where(IsComponent).GroupBy(t => t.Name)
            .ToDictionary(g => g.Key, g => g.First());
        return _classes.GetValueOrDefault(name);
    }

    private static List<(Assembly Assembly, string? Name)> Builders(Assembly[] loaded)
    {
        var engine = typeof(Component).Assembly;
        var name = engine.GetName().Name;
        return [.. loaded.Where(a => a == engine || a.GetReferencedAssemblies().Any(r => r.Name == name))
            .Select(a => (a, a.GetName().Name))];
    }

    private static bool IsComponent(Type type) => type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.IsGenericType;

    private static string NameOf(string file) => Path.GetFileNameWithoutExtension(file);
}

public sealed class LayoutErrors(IReadOnlyList<string> lines) : Exception(string.Join("\n", lines))
{
    public IReadOnlyList<string> Lines { get; } = lines;
}

/// <summary>The field may stay empty when a layout has no node for it.</summary>
[AttributeUsage(AttributeTargets.Field)] public sealed class OptionalAttribute : Attribute;
