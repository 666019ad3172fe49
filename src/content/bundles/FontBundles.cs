using System.Buffers.Binary;
using Art;
using SkiaSharp;

namespace Content;

/// <summary>The typefaces of all texts, each as a file of its own: a collection holds them for several scripts.</summary>
internal static class FontBundles
{
    private const uint Collection = 0x74746366;                            // "ttcf"

    public static BundleJob Job(IReadOnlyList<(string File, int Face)> fonts) =>
        new("fonts",
            Stamp.Of(fonts.Select(f => $"{f.File} {f.Face} {new FileInfo(f.File).Length}").Prepend(Stamp.Program("bundles/FontBundles"))), () =>
    {
        var parcel = new Parcel();
        for (int i = 0; i < fonts.Count; i++)
            parcel.File($"{i}.otf", One(File.ReadAllBytes(fonts[i].File), fonts[i].Face));
        return fonts[0].Face > 0 ? parcel.Text("simplified.txt", SimplifiedForms(fonts[0].File, fonts[0].Face)) : parcel;
    });

    /// <summary>The signs that mainland readers know in another form, or at another place, and the glyphs for them. Every typeface
    /// of the collection has these glyphs.</summary>
    private static string SimplifiedForms(string file, int face)
    {
        using SKFont traditional = new(SKTypeface.FromFile(file, face)), simplified = new(Library.Simplified(file, face));
        return string.Join('\n', Enumerable.Range(0, 0x30000).Where(sign => simplified.GetGlyph(sign) != traditional.GetGlyph(sign))
            .Select(sign => $"{sign} {simplified.GetGlyph(sign)}"));
    }

    /// <summary>A font file is a directory of tables; those of a collection lie anywhere in it.</summary>
    private static byte[] One(byte[] font, int face)
    {
        if (Number(font, 0) != Collection)
            return font;
        int head = (int)Number(font, 12 + 4 * face), count = BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(head + 4)),
            length = 12 + 16 * count;
        var one = new List<byte>(font[head..(head + length)]);
        for (int i = 0; i < count; i++)
        {
            int entry = head + 12 + 16 * i, from = (int)Number(font, entry + 8), size = (int)Number(font, entry + 12);
            byte[] place = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(place, one.Count);
            for (int b = 0; b < 4; b++)
                one[12 + 16 * i + 8 + b] = place[b];
            one.AddRange(font.AsSpan(from, size));
            one.AddRange(new byte[-size & 3]);
        }

        return [.. one];
    }

    private static uint Number(byte[] font, int at) => BinaryPrimitives.ReadUInt32BigEndian(font.AsSpan(at));
}
