namespace Engine;

/// <summary>Anything that a task can wait for.</summary>
public abstract class Pending { public bool Done { get; protected set; } }

/// <summary>On a field: copied with its component, though not public. On a class: copies of a template get objects of their own.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class SettingAttribute : Attribute;
