namespace SprotoType;

/// <summary>Bytes that are no message, or a message that the catalogue doesn't know.</summary>
public sealed class SprotoException(string message) : Exception(message);
