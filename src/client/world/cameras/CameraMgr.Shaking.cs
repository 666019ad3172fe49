/*
 * Events raise trauma, a stress between 0 and 1, and OnFrame turns MapBgCamera by noise in
 * proportion to it while letting it die away. OnFrame also refits the cameras when the window has
 * changed size. A directed jolt leaves trauma alone and sets the position of MapBgCamera once,
 * relative to TileCamera.
 */
namespace Client;

// Only the picture behind the map shakes.
public partial class CameraMgr
{
    public Vector3 maximumAngularShake = new(0.5f);
    public float frequency = 25, recoverySpeed = 1.5f, seed = 0.1f, zhengFu = 1, trauma;
    public Vector3 trans1, trans2;

    public void OnShuiJiZhenDong(float added, float amplitude, float speed)
    {
        InduceStress(added);
        (maximumAngularShake, frequency) = (new(amplitude), speed);
    }

    public void InduceStress(float added) => trauma = Math.Clamp(trauma + added, 0, 1);

    /// <summary>One jolt towards a side.</summary>
    public void OnFangXianZhengDong(Vector3 from, Vector3 to)
    {
        if (!TileCamera.Alive() || !MapBgCamera.Alive())
            return;
        trans1 = TileCamera.Node.LocalPosition;
        var bearing = MathF.Atan2(to.X - from.X, to.Z - from.Z);
        // The map's Z becomes the camera's Y; a target straight along X gives a step of (1, 0, 0)
        // times zhengFu.
        trans2 = trans1 + zhengFu * new Vector3(MathF.Sin(bearing), MathF.Cos(bearing), 0);
        MapBgCamera.Node.LocalPosition = trans2;
    }

    protected override void OnFrame()
    {
        if (_window != App.WindowSize)
        {
            _window = App.WindowSize;
            ResetCameraOrthographicSize(0, -1, 0);
        }

        if (!TileCamera.Alive() || !ObjCamera.Alive() || !MapBgCamera.Alive())
            return;
        var at = (float)Clock.Time * frequency;
        // With trauma 0.4 and a most of 0.5, noise of 1 turns by 0.2, 0.5 by nothing and 0 by
        // -0.2.
        float Angle(int axis, float most) => most * (2 * Maths.Perlin(seed + axis, at) - 1) * trauma;
        MapBgCamera.Node.LocalAngles = trauma <= 0 ? default
            : new(Angle(3, maximumAngularShake.X), Angle(4, maximumAngularShake.Y), Angle(5, maximumAngularShake.Z));
        // At a recoverySpeed of 1.5, full trauma is gone after two thirds of a second.
        trauma = Math.Clamp(trauma - recoverySpeed * Clock.Delta, 0, 1);
    }
}
