namespace Schema;

/// <summary>A fault in a schema file; the build shows it at its line.</summary>
internal sealed class SchemaException(int line, string message) : Exception(message)
{
    public int Line { get; } = line;
}
