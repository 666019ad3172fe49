/*
 * Silences the compiler's CS8618 warning, about a non-nullable member still unset when its
 * constructor ends, for classes whose fields get their values later. For each such warning
 * ReportSuppressions finds the class around it, and IsBound decides by the names and attributes of
 * that class and its bases. Other classes keep the warning.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Schema;

/// <summary>
/// Components and windows may have fields without a value: layouts and templates fill those of components, windows their own
/// when they open.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class BoundLater : DiagnosticSuppressor
{
    private static readonly SuppressionDescriptor _rule = new("BoundLater", "CS8618", "Layouts and openings fill these fields.");

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions { get; } = ImmutableArray.Create(_rule);

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (var warning in context.ReportedDiagnostics)
        {
            if (warning.Location.SourceTree is not { } file)
                continue;
            // The warning points at the constructor or at the member itself, so the search climbs
            // from there to the nearest type declaration.
            var place = file.GetRoot(context.CancellationToken).FindNode(warning.Location.SourceSpan);
            if (place.FirstAncestorOrSelf<TypeDeclarationSyntax>() is { } type
                && IsBound(context.GetSemanticModel(file).GetDeclaredSymbol(type, context.CancellationToken)))
                context.ReportSuppression(Suppression.Create(_rule, warning));
        }
    }

    private static bool IsBound(INamedTypeSymbol? type)
    {
        // The class itself is tried first, then each base, so a window several levels below
        // ScreenBase still counts.
        for (var level = type; level != null; level = level.BaseType)
        {
            if (level.Name is "Component" or "ScreenBase" or "SubScreenBase"
                || level.GetAttributes().Any(mark => mark.AttributeClass?.Name == "SettingAttribute"))
                return true;
        }

        return false;
    }
}
