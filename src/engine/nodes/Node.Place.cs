/*
 * Keeps a node's place, angles and scale relative to its parent and works out its world matrix
 * from them when asked. World multiplies the local matrix by the parent's and caches the result; a
 * change goes through Moved, which drops the cache here and below. HoldPlace and PutPlace carry a
 * world placement across a change of parent: the first has to run before the node is detached, the
 * second after it is attached.
 */
namespace Engine;

public sealed partial class Node
{
    private Vector3 _place, _angles, _scale = Vector3.One;
    private Matrix4x4 _world;
    private bool _worldKnown;                                              // if not, it is unknown for all nodes below too

    public Vector3 LocalPosition
    {
        // With a box, X and Y are read from it and only Z from _place.
        get => Box is { } box ? new(box.Local, _place.Z) : _place;
        set
        {
            if (Gone)
                return;
            _place = value;
            if (Box is { } box)
                box.Local = new(value.X, value.Y);
            Moved();
        }
    }

    public Vector3 LocalAngles { get => _angles; set => Set(ref _angles, value); }
    public Vector3 LocalScale { get => _scale; set => Set(ref _scale, value); }

    public Vector3 Position
    {
        get
        {
            ref readonly var world = ref World;
            return new(world.M41, world.M42, world.M43);
        }
        set => LocalPosition = Parent == null ? value : Vector3.Transform(value, Inverse(Parent.World));
    }

    /// <summary>From this node's coordinates to the world's.</summary>
    internal ref readonly Matrix4x4 World
    {
        get
        {
            if (!_worldKnown)
            {
                _world = Parent == null ? Local() : Local() * Parent.World;
                _worldKnown = true;
            }
            return ref _world;
        }
    }

    /// <summary>Place, size or parent changed: what was worked out for the node and all below it no longer holds.</summary>
    internal void Moved()
    {
        // World works out the parent first, so a known node has only known ancestors. An unknown
        // one therefore has nothing known below it, and the walk can stop here.
        if (!_worldKnown)
            return;
        _worldKnown = false;
        foreach (var child in Children)
            child.Moved();
    }

    private void Set(ref Vector3 field, Vector3 value)
    {
        if (Gone || field == value)
            return;
        field = value;
        Moved();
    }

    private Matrix4x4 Local()
    {
        var local = _angles == default ? Matrix4x4.Identity
            : _angles is { X: 0, Y: 0 } ? Matrix4x4.CreateRotationZ(float.DegreesToRadians(_angles.Z))
            : Matrix4x4.CreateFromQuaternion(Rotation(_angles));
        // Vectors multiply from the left, so the scale has to stand first to act along the node's
        // own axes; after the rotation it would stretch a turned node along its parent's.
        if (_scale != Vector3.One)
            local = Matrix4x4.CreateScale(_scale) * local;
        local.Translation = LocalPosition;
        return local;
    }

    private static Quaternion Rotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X),
            float.DegreesToRadians(degrees.Z));

    internal Quaternion WorldRotation => Parent == null ? Rotation(_angles) : Parent.WorldRotation * Rotation(_angles);
    private Vector3 WorldScale => Parent == null ? _scale : Parent.WorldScale * _scale;

    private (Vector3 At, Quaternion Rotation, Vector3 Scale) HoldPlace() => (Position, WorldRotation, WorldScale);

    private void PutPlace((Vector3 At, Quaternion Rotation, Vector3 Scale) held)
    {
        var (rotation, scale) = (Parent?.WorldRotation ?? Quaternion.Identity, Parent?.WorldScale ?? Vector3.One);
        var turned = Quaternion.Inverse(rotation) * held.Rotation;
        // A quaternion and its negative are the same turn, hence the absolute value. If the turn
        // is unchanged the angles stay as they were written: 270 about Z would otherwise come back
        // as -90.
        if (Math.Abs(Quaternion.Dot(turned, Rotation(_angles))) < 0.9999999f)
            LocalAngles = Angles(turned);
        LocalScale = new(Ratio(held.Scale.X, scale.X, _scale.X), Ratio(held.Scale.Y, scale.Y, _scale.Y),
            Ratio(held.Scale.Z, scale.Z, _scale.Z));
        Position = held.At;
    }

    /// <summary>
    /// Wanted 3 under a parent's 2 gives 1.5; under 0 nothing can be divided, so the present scale
    /// stays.
    /// </summary>
    private static float Ratio(float wanted, float parent, float otherwise) => parent == 0 ? otherwise : wanted / parent;

    private static Vector3 Angles(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        var x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        // With X at 90 degrees up or down, Y and Z turn about the same axis, so Y takes the whole
        // turn and Z becomes 0.
        var (y, z) = Math.Abs(m.M32) < 0.99999f ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22)) : (MathF.Atan2(-m.M13, m.M11), 0);
        return new Vector3(x, y, z) * (180 / MathF.PI);
    }

    /// <summary>An axis scaled to nothing is left out, as cards and bars do it all the time.</summary>
    private static Matrix4x4 Inverse(Matrix4x4 m)
    {
        if (Matrix4x4.Invert(m, out var inverse))
            return inverse;
        // An empty row makes the matrix singular; a 1 on its diagonal lets that axis pass
        // unscaled. With the parent at X 5 and X scale 0, world X 8 becomes local 3.
        if (new Vector3(m.M11, m.M12, m.M13).LengthSquared() == 0)
            m.M11 = 1;
        if (new Vector3(m.M21, m.M22, m.M23).LengthSquared() == 0)
            m.M22 = 1;
        if (new Vector3(m.M31, m.M32, m.M33).LengthSquared() == 0)
            m.M33 = 1;
        return Matrix4x4.Invert(m, out inverse) ? inverse : Matrix4x4.CreateTranslation(-m.Translation);
    }
}
