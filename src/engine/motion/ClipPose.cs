/*
 * Take ties the tracks of a clip to nodes and remembers the value each property had before; Put
 * then writes the clip's values for a moment onto those nodes. When the clip changes, Take first
 * gives back what the new one leaves alone, and carries the rest values of shared properties over,
 * so that a half-played value isn't mistaken for the rest. Put works only on the limbs that Take
 * has collected, so Take comes first.
 */
namespace Engine;

/// <summary>Puts the values of a clip onto the nodes below its player, and gives back what the next clip doesn't touch.</summary>
internal sealed class ClipPose(Node root)
{
    private sealed record Limb(Track Track, Node Node, float Rest, Sprite? RestSprite)
    {
        /// <summary>
        /// The value written last. For x and y the node is moved by the difference to it, which is
        /// why their rest is 0 and not a position.
        /// </summary>
        public float Now = Rest;
    }

    private readonly List<Limb> _limbs = [];

    public void Take(Clip clip)
    {
        // This needs the limbs of the previous clip, so it runs before the list is refilled. What
        // the new clip also has stays as it stands until the next Put.
        foreach (var limb in _limbs)
            if (!limb.Node.Gone && !clip.Tracks.Exists(t => t.Property == limb.Track.Property && t.Node == limb.Track.Node))
                if (limb.Track.Property == "sprite")
                    SetSprite(limb.Node, limb.RestSprite);
                else
                    Set(limb, limb.Rest);

        var old = _limbs.ToList();
        _limbs.Clear();
        // Now is carried over with the rest: if x stands at 5 and the new clip wants 8, the node
        // must move by 3, not by 8. A node that is gone is looked up again by its path, and a
        // track without a node is left out.
        foreach (var track in clip.Tracks)
            if (old.Find(l => l.Track.Property == track.Property && l.Track.Node == track.Node) is { Node.Gone: false } known)
                _limbs.Add(new(track, known.Node, known.Rest, known.RestSprite) { Now = known.Now });
            else if ((track.Node == "." ? root : root.Find(track.Node)) is { } node)
                _limbs.Add(new(track, node, Rest(node, track.Property), track.Property == "sprite" ? GetSprite(node) : null));
    }

    public void Put(float time)
    {
        foreach (var limb in _limbs)
            if (limb.Node.Gone)
                continue;
            else if (limb.Track.Property != "sprite")
                Set(limb, limb.Track.Value(time));
            else
                SetSprite(limb.Node, limb.Track.Picture(time));
    }

    /// <summary>
    /// Alpha asks for an Opacity before a Drawable, in the same order as Set, so the value is read
    /// where it will be written.
    /// </summary>
    private static float Rest(Node node, string property) => property switch
    {
        "angle" => node.LocalAngles.Z,
        "scale" or "scaleX" => node.LocalScale.X,
        "scaleY" => node.LocalScale.Y,
        "alpha" => node.Get<Opacity>() is { } opacity ? opacity.Value : node.Get<Drawable>()?.Color.A ?? 1,
        "show" => node.Active ? 1 : 0,
        _ => 0,
    };

    private static void Set(Limb limb, float value)
    {
        var node = limb.Node;
        switch (limb.Track.Property)
        {
            case "x":
                // code may move the same node meanwhile
                node.LocalPosition += new Vector3(value - limb.Now, 0, 0);
                break;
            case "y":
                node.LocalPosition += new Vector3(0, value - limb.Now, 0);
                break;
            case "angle":
                node.LocalAngles = node.LocalAngles with { Z = value };
                break;
            case "scale":
                node.LocalScale = new(value, value, node.LocalScale.Z);
                break;
            case "scaleX":
                node.LocalScale = node.LocalScale with { X = value };
                break;
            case "scaleY":
                node.LocalScale = node.LocalScale with { Y = value };
                break;
            case "show":
                node.Active = value != 0;
                break;
            case "alpha" when node.Get<Opacity>() is { } opacity:
                opacity.Value = value;
                break;
            case "alpha" when node.Get<Drawable>() is { } picture:
                picture.Color = picture.Color with { A = value };
                break;
        }
        limb.Now = value;
    }

    /// <summary>
    /// Image goes before SpriteView here and in SetSprite, so the rest sprite returns to the
    /// component it came from.
    /// </summary>
    private static Sprite? GetSprite(Node node) => node.Get<Image>() is { } image ? image.Sprite : node.Get<SpriteView>()?.Sprite;

    private static void SetSprite(Node node, Sprite? sprite)
    {
        if (node.Get<Image>() is { } image)
            image.Sprite = sprite;
        else if (node.Get<SpriteView>() is { } view)
            view.Sprite = sprite;
    }
}
