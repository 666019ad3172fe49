/*
 * Turns each line of the object list into a picture request and a small text template. Pictures
 * hands the art to SpriteBundles under the object's name, and Jobs makes one parcel per bundle
 * whose templates refer to that same name, so both must build names alike.
 */
namespace Content;

/// <summary>Object templates that are no more than a picture and the way it shows: objects.txt lists them.</summary>
internal sealed class ObjectBundles(string list)
{
    private const string Effects = "uispr_effects", Words = "title:";

    /// <summary>
    /// Words by position: bundle, name, kind with an optional size, picture or "-" for none, then
    /// free fields for the template. Shorter lines are dropped.
    /// </summary>
    private readonly List<string[]> _objects = [.. File.ReadLines(list).Where(l => !l.StartsWith('#'))
        .Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(w => w.Length >= 4)];

    public void Pictures(SpriteBundles sprites)
    {
        foreach (string[] one in _objects.Where(o => o[3] != "-"))
        {
            string[] scripts = one[3].Split('/');
            sprites.Add(Effects, one[1], scripts[0]);
            // "title:a/b" gives "title:a" under the plain name and "title:b" under the simplified
            // one; without a slash both get the same art.
            if (IsWords(one))
                sprites.Add(Effects, one[1] + EffectTemplates.Simplified, scripts is [_, var other] ? Words + other : scripts[0]);
        }
    }

    public IEnumerable<BundleJob> Jobs() =>
        _objects.GroupBy(o => o[0])
            .Select(bundle => new BundleJob(bundle.Key, Stamp.Of([Stamp.Program("bundles/Object"), .. bundle.SelectMany(o => o)]), () =>
    {
        var parcel = new Parcel();
        foreach (string[] one in bundle)
        {
            var words = IsWords(one) ? $" simplified={one[1]}{EffectTemplates.Simplified}" : "";
            parcel.Text(one[1] + ".ui", Template(one[1] + words, one[2], string.Join(' ', one[4..])));
        }

        return parcel;
    }));

    private static bool IsWords(string[] one) => one[3].StartsWith(Words, StringComparison.Ordinal);

    private static string Template(string name, string kind, string fields) => kind.Split(':')[0] switch
    {
        "outline" => $"sprite {fields}\n",
        "particles" => $"particles {fields}\n  + ShownPicture sprite={name}\n",
        "image" => $"node\n  image . {Side(kind)}x{Side(kind)} nohit {fields}\n    + ShownPicture sprite={name}\n",
        "mark" => $"node\n  sprite . 1x1 {fields}\n    + ShownPicture sprite={name}\n",
        _ => throw new InvalidDataException($"objects.txt: {name} can't show as \"{kind}\""),
    };

    /// <summary>
    /// "image:96" gives 96, plain "image" gives 64.
    /// </summary>
    private static string Side(string kind) => kind.Split(':') is [_, var side] ? side : "64";
}
