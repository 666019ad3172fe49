using System.Globalization;

namespace Content;

/// <summary>A melody in numbers, as written in tunes.txt, played on plucked strings.</summary>
internal sealed class Tune
{
    private const int BeatsOfBar = 4;

    /// <summary>Steps of the scale above its first note.</summary>
    private static readonly int[] _scale = [0, 2, 4, 5, 7, 9, 11];

    private readonly string[] _beats;
    private readonly double _beat;
    private readonly int _key;
    private readonly bool _hasDrum;

    public Tune(string line)
    {
        var bars = line.Split('|');
        var head = bars[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        File = head[0];
        _beat = 60 / double.Parse(head[1], CultureInfo.InvariantCulture);
        _key = int.Parse(head[2], CultureInfo.InvariantCulture);
        _hasDrum = head.Contains("drum");
        _beats = [.. bars[1..].SelectMany(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        if (_beats.Length == 0 || _beats.Length % BeatsOfBar != 0)
            throw new FormatException($"{File}: every bar has {BeatsOfBar} beats");
    }

    public string File { get; }

    public Wave Play()
    {
        var sheet = new Wave(_beats.Length * _beat);
        var accompaniment = new[] { 0, 7, 12, 7 };
        for (var i = 0; i < _beats.Length; i++)
        {
            var at = i * _beat;
            var notes = NotesOf(_beats[i]);
            for (var n = 0; n < notes.Count; n++)
            {
                if (notes[n] is { } note)
                    sheet.Pluck(at + n * _beat / notes.Count, note, 0.5, 2.2);
            }

            // The left hand stays on the first note of the bar, two octaves below.
            if (NotesOf(_beats[i / BeatsOfBar * BeatsOfBar])[0] is { } root)
                sheet.Pluck(at, root - 24 + accompaniment[i % BeatsOfBar], i % BeatsOfBar == 0 ? 0.34 : 0.2, 2.8);
            if (_hasDrum)
                sheet.Thump(at, i % 2 == 0 ? 0.4 : 0.22, 0.16);
        }

        return sheet;
    }

    /// <summary>What is struck within one beat; none for what goes on or rests.</summary>
    private List<int?> NotesOf(string beat)
    {
        var notes = new List<int?>();
        foreach (var sign in beat)
        {
            switch (sign)
            {
                case '\'': notes[^1] += 12; break;
                case ',': notes[^1] -= 12; break;
                case '-' or '0': notes.Add(null); break;
                default: notes.Add(_key + _scale[sign - '1']); break;
            }
        }

        return notes;
    }
}
