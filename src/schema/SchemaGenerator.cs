using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Schema;

[Generator]
public sealed class SchemaGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Register(context, ".sproto", text => MessageWriter.Write(MessageFile.Parse(text)));
        Register(context, ".schema", text => TableWriter.Write(TableFile.Parse(text)));
    }

    private static void Register(IncrementalGeneratorInitializationContext context, string ending, Func<string, string> write)
    {
        var files = context.AdditionalTextsProvider.Where(f => f.Path.EndsWith(ending, StringComparison.Ordinal));
        context.RegisterSourceOutput(files, (output, file) =>
        {
            var text = file.GetText(output.CancellationToken)!;
            try
            {
                output.AddSource(Path.GetFileNameWithoutExtension(file.Path) + ".g.cs", write(text.ToString()));
            }
            catch (SchemaException e)
            {
                var line = new LinePosition(e.Line, 0);
                var location = Location.Create(file.Path, text.Lines[e.Line].Span, new LinePositionSpan(line, line));
                output.ReportDiagnostic(Diagnostic.Create("SCHEMA", "Schema", e.Message, DiagnosticSeverity.Error, DiagnosticSeverity.Error, true, 0, location: location));
            }
        });
    }
}
