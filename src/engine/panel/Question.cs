/*
 * Shows a question in a panel and runs a frame loop of its own until there is an answer or the
 * program quits. Each turn reads input, raises clicks, describes the panel and draws it. Input
 * goes into a separate state, so the game's own doesn't receive what was meant for the answer.
 */
namespace Engine;

public static class Question
{
    /// <summary>Asks and waits for the answer, while the game stands still. Where nobody can answer it is yes.</summary>
    public static bool Ask(string text, string title, bool withCancel)
    {
        var run = Runtime.Current;
        if (!run.Backend.HasUser)
            return true;

        var pen = new PanelPen(title);
        var input = new InputState();
        // the key that led here answers nothing
        var held = run.Input.Held.ToHashSet();
        bool? answer = null;
        while (answer == null && !run.Quitting)
        {
            input.Touches.Clear();
            input.Held.Clear();
            run.Backend.Hear();
            run.Backend.Poll(input);
            run.Quitting |= input.Close;
            // Clicks are raised before Describe, whose buttons then report them in the same turn.
            foreach (var touch in input.Touches.Where(t => t.Phase == TouchPhase.Ended))
                if (Pointer.Hits(touch.Position, pen.Canvas).FirstOrDefault()?.Up<Button>() is { } button)
                    button.Clicked.Raise();
            // Keys let go drop out of the set, so an Enter held from before counts once it is
            // released and pressed again.
            held.IntersectWith(input.Held);
            answer = input.Held.Except(held).Contains(Key.Enter) ? true : input.Held.Except(held).Contains(Key.Escape) ? false
                : Describe(pen, text, title, withCancel);

            Interface.Settle();
            Drawing.Draw(run);
            run.Backend.Show();
        }
        pen.Close();
        run.SkipTime();
        // Quitting ends the loop without an answer, which counts as no.
        return answer ?? false;
    }

    /// <summary>
    /// Gives null as long as no button was pressed.
    /// </summary>
    private static bool? Describe(PanelPen pen, string text, string title, bool withCancel)
    {
        bool? answer = null;
        pen.Begin();
        pen.Cover();
        pen.Text(title);
        foreach (var line in text.Split('\n'))
            pen.Text(line);
        using (pen.Row())
        {
            if (pen.Button("OK", 100))
                answer = true;
            if (withCancel && pen.Button("Cancel", 100))
                answer = false;
        }
        pen.End(centred: true);
        return answer;
    }
}
