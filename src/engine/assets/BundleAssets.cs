/*
 * Holds the simpler asset kinds and the placeholders for damaged ones. An atlas stores no sprites:
 * it asks its ISprites by name, so loading and caching stay there. A text asset keeps the raw
 * bytes and decodes them at each request. Placeholders share one chequered bitmap, except where a
 * picture of known size has to be replaced.
 */
using System.Text;

namespace Engine;

/// <summary>All sprites of a bundle; each is loaded when it is first asked for.</summary>
public sealed class Atlas
{
    public string Name = "";

    private readonly ISprites _file;

    internal Atlas(string name, ISprites file) => (Name, _file) = (name, file);

    public Sprite? this[string sprite] => _file.Sprite(sprite);
    public IReadOnlyList<Sprite> All => [.. _file.SpriteNames.Select(_file.Sprite).OfType<Sprite>()];
}

public sealed class TextAsset
{
    public string Name = "";

    internal TextAsset(string name, byte[] bytes) => (Name, Bytes) = (name, bytes);

    public byte[] Bytes { get; }
    /// <summary>
    /// A leading byte order mark, three bytes in UTF-8, is skipped, as GetString would keep it as a
    /// character.
    /// </summary>
    public string Text =>
        Encoding.UTF8.GetString(Bytes.AsSpan(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0));
}

/// <summary>What is shown where a picture or template is damaged: a chequered square that nobody overlooks.</summary>
internal static class Placeholder
{
    private const int Side = 64, Field = 8;

    private static readonly Bitmap _picture = Draw();

    public static Texture Texture()
    {
        var texture = new Texture(Side, Side);
        texture.Put(_picture);
        return texture;
    }

    public static StoredPicture Stored(int width, int height) => StoredPicture.FromPng(Draw(width, height).ToPng());

    public static Node Template(string name)
    {
        var node = Node.Template(name);
        node.Add<Image>().Sprite = new(name, Texture(), new(0, 0, Side, Side), new(0, 1));
        return node;
    }

    private static Bitmap Draw(int width = Side, int height = Side)
    {
        var pixels = new Bitmap(width, height);
        // With fields of 8 pixels, (7, 0) sums to 0 and is magenta, (8, 0) to 1 and is dark, (8,
        // 8) to 2 and is magenta again.
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                pixels[x, y] = (x / Field + y / Field) % 2 == 0 ? Color.Rgb(0xFF00FF) : Color.Rgb(0x202020);
        return pixels;
    }
}
