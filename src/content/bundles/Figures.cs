/*
 * Turns the lines of a table into checked records: Read vets number and kind at once, while Breed
 * and Look make sense of the remaining words only when asked, so a wrong name or colour is
 * reported there, with the line it came from.
 */
using System.Globalization;
using Art;

namespace Content;

/// <summary>What figures.txt or a row of a table says of one picture number.</summary>
internal sealed record Figure(long Image, string Kind, string[] Words, string Place = "")
{
    /// <summary>What the tables call these numbers.</summary>
    public const string List = "Figure";

    private static readonly string[] _kinds = ["pet", "mount", "person", "effect", "aura", "wing", "place"];

    public Breed Breed
    {
        get
        {
            try
            {
                return Breed.Parse(Words);
            }
            catch (Exception e) when (e is InvalidDataException or FormatException)
            {
                throw Fault(e.Message);
            }
        }
    }

    /// <summary>Where a rider sits on a mount: height above the ground.</summary>
    public float Seat => Words.Length > 5 ? float.Parse(Words[5], CultureInfo.InvariantCulture) : 0.7f;

    public Look Look =>
        TownLooks.Looks.GetValueOrDefault(Words[0]) ?? throw Fault($"nobody is called {Words[0]}");

    /// <summary>
    /// Lines of fewer than three words, or with # in front, are passed over. Any other needs a
    /// positive number and a known kind, or the whole reading ends with a fault; a first word that
    /// is no number becomes 0 and fails the same test.
    /// </summary>
    public static List<Figure> Read(string file) =>
    [
        .. from line in File.ReadLines(file).Index()
           let words = line.Item.Split('\t', ' ').Where(w => w != "").ToArray()
           where words.Length > 2 && !words[0].StartsWith('#')
           let figure = new Figure(long.TryParse(words[0], out var image) ? image : 0, words[1], words[2..], $"{file}:{line.Index + 1}")
           select figure.Image > 0 && _kinds.Contains(figure.Kind) ? figure
               : throw figure.Fault($"a line has a number, then one of {string.Join(' ', _kinds)}"),
    ];

    private InvalidDataException Fault(string what) => new($"{Place}: {what}");
}
