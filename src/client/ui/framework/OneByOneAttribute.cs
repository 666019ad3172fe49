namespace Client;

/// <summary>A request for this screen that comes while it is loading or open waits until it has closed.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OneByOneAttribute : Attribute;
