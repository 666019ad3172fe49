using System.Globalization;
using Art;

namespace Content;

/// <summary>What figures.txt says of one picture number.</summary>
internal sealed record Figure(long Image, string Kind, string[] Words)
{
    public Breed Breed => Breed.Parse(Words);

    /// <summary>Where a rider sits on a mount: height above the ground.</summary>
    public float Seat => Words.Length > 5 ? float.Parse(Words[5], CultureInfo.InvariantCulture) : 0.7f;

    public Look Look =>
        TownLooks.Looks.GetValueOrDefault(Words[0]) ?? throw new InvalidDataException($"figures.txt: nobody is called {Words[0]}");

    public static List<Figure> Read(string file) =>
    [
        .. from line in File.ReadLines(file)
           let words = line.Split('\t', ' ').Where(w => w != "").ToArray()
           where words.Length > 2 && !words[0].StartsWith('#')
           select new Figure(long.Parse(words[0]), words[1], words[2..]),
    ];
}
