/*
 * Paints only while its field has the focus and a label, taking the places from the field and
 * their boxes from the label.
 */
namespace Engine;

/// <summary>Draws selection and caret of a field over its label.</summary>
internal sealed class TextCaret : Graphic
{
    public TextField? Field;

    private static readonly Color _chosen = new(0.25f, 0.7f, 0.65f, 0.4f);

    internal override void Paint(Painter to)
    {
        if (Field is not { Focused: true, Label: { } label })
            return;
        var (from, end) = Field.Selection;
        // Composed text stands in for the selection, so it is underlined instead of shaded: from 4
        // with three signs composed, Caret is 7 and the line covers 4 to 7.
        if (Field.Composed.Length > 0)
            foreach (var spot in label.SpotsOf(from, Field.Caret))
                to.Add(spot with { Height = 2 }, default, label.Color with { A = 1 }, null, null);
        else if (from < end)
            foreach (var spot in label.SpotsOf(from, end))
                to.Add(spot, default, _chosen, null, null);
        if (Field.Lit)
            to.Add(label.SpotOf(Field.Caret) with { Width = 2 }, default, label.Color with { A = 1 }, null, null);
    }
}
