/*
 * Turns a text list into one bundle with a file of colours for each badge, keyed by this program
 * and the list.
 */
namespace Content;

/// <summary>Badges that a family can start from: the colour of each cell, row by row.</summary>
internal static class BadgeBundle
{
    private const string White = "FFFFFF";

    public static BundleJob Job(string list) => new("randombadgedata", Stamp.Of([Stamp.Program("bundles/Badge"), Stamp.File(list)]), () =>
    {
        var parcel = new Parcel();
        var (name, colours, cells) = ("", new Dictionary<char, string>(), "");
        foreach (string line in File.ReadLines(list).Where(l => !l.StartsWith('#')))
        {
            // "lion a=FF0000 b=00FF00" starts a badge: a letter, one sign, then the colour. A
            // letter given twice throws.
            if (line.Contains('='))
            {
                string[] words = line.Split(' ');
                name = words[0];
                colours = words[1..].ToDictionary(w => w[0], w => w[2..]);
                cells = "";
                continue;
            }

            cells += string.Concat(line.Select(cell => colours.GetValueOrDefault(cell, White) + ","));
            // Each cell takes seven characters, six digits and a comma, so 15 rows of 15 make
            // 1575.
            if (cells.Length == 15 * 15 * (White.Length + 1))
                parcel.Text(name + ".txt", cells);
        }

        return parcel;
    });
}
