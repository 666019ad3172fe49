using Art;

namespace Content;

/// <summary>What figures.txt says of one picture number.</summary>
internal sealed record Figure(long Image, string Kind, string[] Words)
{
    public Breed Breed => new(Enum.Parse<Kind>(Words[0], ignoreCase: true), Words[1], Words[2], Words[3], Number(4, 1));

    /// <summary>Where a rider sits on a mount: height above the ground.</summary>
    public float Seat => Number(5, 0.7f);

    public Look Look => Cast.Townsfolk.GetValueOrDefault(Words[0]) ?? throw new InvalidDataException($"figures.txt: nobody is called {Words[0]}");

    private float Number(int index, float otherwise) => index < Words.Length ? float.Parse(Words[index]) : otherwise;

    public static List<Figure> Read(string file) =>
    [
        .. from line in File.ReadLines(file)
           let words = line.Split('\t', ' ').Where(w => w != "").ToArray()
           where words.Length > 2 && !words[0].StartsWith('#')
           select new Figure(long.Parse(words[0]), words[1], words[2..]),
    ];
}
