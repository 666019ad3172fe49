using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What the engine knows of a component class: which callbacks it has, and which fields its copies take over.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> _known = [];

    public readonly bool FixedStep, Frame, AfterFrame;
    public readonly CopiedField[] Fields;

    private ComponentKind(Type type)
    {
        FixedStep = Has(type, "OnFixedStep");
        Frame = Has(type, "OnFrame");
        AfterFrame = Has(type, "OnAfterFrame");
        Fields = CopiedField.Of(type, typeof(Component), all: false);
    }

    public static ComponentKind Of(Type type) => _known.TryGetValue(type, out var kind) ? kind : _known.GetOrAdd(type, static t => new(t));

    private static bool Has(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}

/// <summary>A field that copies take over, and whether its value may hold something of the template's own.</summary>
internal sealed record CopiedField(FieldInfo Field, bool Plain)
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Public fields and those marked as settings, or <paramref name="all"/>; never listeners.</summary>
    public static CopiedField[] Of(Type type, Type end, bool all)
    {
        var found = new List<CopiedField>();
        for (var t = type; t != null && t != end; t = t.BaseType)
            foreach (var field in t.GetFields(Own))
                if ((all || field.IsPublic || field.IsDefined(typeof(SettingAttribute))) && !IsListener(field.FieldType))
                    found.Add(new(field, IsPlain(field.FieldType)));
        return [.. found];
    }

    private static readonly ConcurrentDictionary<Type, bool> _isPlain = [];

    /// <summary>Values of these types are handed on as they are, without a look inside.</summary>
    public static bool IsPlain(Type type) => _isPlain.GetOrAdd(type, LooksPlain);

    private static bool LooksPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(Type)
        || type.IsValueType && Array.TrueForAll(type.GetFields(Own), f => f.FieldType == type || IsPlain(f.FieldType))
        || type.IsSealed && type.IsClass && !type.IsArray && !type.IsGenericType && type != typeof(Node)
            && !type.IsSubclassOf(typeof(Component)) && !type.IsDefined(typeof(SettingAttribute));

    private static bool IsListener(Type type) =>
        type == typeof(Signal) || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Signal<>)
            || type.IsSubclassOf(typeof(Delegate));
}
