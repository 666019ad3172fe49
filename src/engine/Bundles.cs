/*
 * Reads named assets from a bundle that begins at an offset within a file, and writes such
 * bundles. Open or OpenLater gives the Bundle, and its Load methods then find assets by name and
 * type. Reading needs the same offset as Write was given.
 */
namespace Engine;

public sealed class Bundle
{
    public static extern Bundle? Open(string path, ulong offset);
    public static extern Opening OpenLater(string path, ulong offset);
    /// <summary>
    /// T must be a class so that null can mean no asset; callers have to check for it.
    /// </summary>
    public extern T? Load<T>(string name) where T : class;                 // Node, Sprite, Atlas, Texture, TextAsset, AudioClip, SpriteSheet, Typeface
    public extern Loading<T> LoadLater<T>(string name) where T : class;
    public extern List<T> LoadAll<T>() where T : class;
    public extern IReadOnlyList<string> Names { get; }
    public extern void Close(bool dropLoaded); public static extern void CloseAll();
    public static extern void FreeUnused();                                // full collection
    public static extern void Write(string path, ulong offset, IEnumerable<(string Name, byte[] Data)> files);
}
public sealed class Opening : Pending { public Bundle? Bundle { get; } }
public sealed class Loading<T> : Pending { public T? Asset { get; } }
public sealed class Atlas { public string Name = ""; public extern Sprite? this[string sprite] { get; } public extern IReadOnlyList<Sprite> All { get; } }
public sealed class TextAsset { public string Name = ""; public extern string Text { get; } public extern byte[] Bytes { get; } }
public sealed class AudioClip { public string Name = ""; public float Length; }
