/*
 * Turns the project's additional files into C# during the build: each .sproto and .schema file
 * becomes a source named after it, while the .txt files together become TextId.g.cs. Initialize
 * only registers these steps; the compiler runs them later. Reading goes through Report, which
 * turns a SchemaException into a build error at the line concerned.
 */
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
        var texts = context.AdditionalTextsProvider.Where(f => f.Path.EndsWith(".txt", StringComparison.Ordinal)).Collect();
        context.RegisterSourceOutput(texts, (output, files) =>
        {
            if (files.Length == 0)
                return;
            var names = new TextNames();
            // Report catches a fault in one file, so the others are still read and their faults
            // shown in the same build.
            foreach (var file in files)
                Report(output, file, text => names.Read(text));
            output.AddSource("TextId.g.cs", names.Write());
        });
    }

    private static void Register(IncrementalGeneratorInitializationContext context, string ending, Func<string, string> write)
    {
        var files = context.AdditionalTextsProvider.Where(f => f.Path.EndsWith(ending, StringComparison.Ordinal));
        // The text is written before AddSource is entered, so a file with a fault adds no source.
        context.RegisterSourceOutput(files, (output, file) =>
            Report(output, file, text => output.AddSource(Path.GetFileNameWithoutExtension(file.Path) + ".g.cs", write(text))));
    }

    private static void Report(SourceProductionContext output, AdditionalText file, Action<string> read)
    {
        var text = file.GetText(output.CancellationToken)!;
        try
        {
            read(text.ToString());
        }
        catch (SchemaException e)
        {
            var line = new LinePosition(e.Line, 0);
            // The exception counts lines from 0, as Lines and LinePosition do, so its index needs
            // no shift.
            var location = Location.Create(file.Path, text.Lines[e.Line].Span, new LinePositionSpan(line, line));
            output.ReportDiagnostic(Diagnostic.Create("SCHEMA", "Schema", e.Message, DiagnosticSeverity.Error, DiagnosticSeverity.Error,
                true, 0, location: location));
        }
    }
}
