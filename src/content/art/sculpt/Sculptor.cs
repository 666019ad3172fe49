using System.Numerics;
using SkiaSharp;

namespace Art;

/// <summary>Draws a model: rays through every sample, soft sun and sky light, a fine outline.</summary>
public sealed class Sculptor
{
    /// <summary>Depth of a pixel that shows nothing.</summary>
    public const float Far = 1e6f;

    private static readonly Vector3 Sun = new(1.06f, 1.0f, 0.90f), Sky = new(0.60f, 0.68f, 0.86f), Bounce = new(0.42f, 0.36f, 0.34f);
    private static readonly Vector3 ShadowInk = new(0.012f, 0.02f, 0.05f);

    private readonly Prim[] _prims;
    private readonly Camera _cam;
    private readonly Vector3 _right = Vector3.UnitX, _up, _into;
    private readonly Grid _view, _wide, _sun;
    private readonly float _sinPitch;
    private readonly int _foot, _top, _w, _h, _ss, _stride;
    private readonly Vector3[] _color;
    private readonly float[] _alpha, _depth;

    public static Pic Render(Model model, Camera cam) => new Sculptor(model, cam).Draw();

    private Sculptor(Model model, Camera cam)
    {
        (_prims, _cam, _ss) = ([.. model.Prims], cam, cam.SS);
        (_sinPitch, float cos) = MathF.SinCos(cam.Pitch);
        (_up, _into) = (new(0, _sinPitch, cos), new(0, cos, -_sinPitch));
        float px = 1 / (cam.Scale * _ss);
        _view = new Grid(_prims, _right, _up, _into, 8 * px, 0.02f);
        _wide = new Grid(_prims, _right, _up, _into, 16 * px, 0.20f);
        var across = Vector3.Normalize(Vector3.Cross(cam.Light, Vector3.UnitZ));
        _sun = new Grid(_prims, across, Vector3.Cross(across, cam.Light), cam.Light, 0.12f, 0.06f);

        (_foot, _top, _w, _h) = Measure(model, cam);
        _stride = _w * _ss;
        int samples = _stride * _h * _ss;
        (_color, _alpha, _depth) = (new Vector3[samples], new float[samples], new float[samples]);
    }

    /// <summary>Foot point and size that a picture will have, without drawing it.</summary>
    public static (int FootX, int FootY, int Width, int Height) Measure(Model model, Camera cam)
    {
        var (sin, cos) = MathF.SinCos(cam.Pitch);
        float x0 = float.MaxValue, x1 = float.MinValue, y0 = float.MaxValue, y1 = float.MinValue;
        void Grow(Vector3 c, float r)
        {
            float a = c.X, b = c.Y * sin + c.Z * cos;
            (x0, x1, y0, y1) = (MathF.Min(x0, a - r), MathF.Max(x1, a + r), MathF.Min(y0, b - r), MathF.Max(y1, b + r));
        }
        foreach (var p in model.Prims)
        {
            Grow(p.C, p.Bound);
            if (cam.Ground && cam.Blob == 0)
                Grow(p.C - cam.Light * (p.C.Z / cam.Light.Z), p.Bound * 1.05f + 0.28f);
        }
        if (cam.Ground && cam.Blob > 0)
            Grow(Vector3.Zero, cam.Blob * 1.1f);
        int left = (int)MathF.Ceiling(-x0 * cam.Scale) + 2, top = (int)MathF.Ceiling(y1 * cam.Scale) + 2;
        return (left, top, left + (int)MathF.Ceiling(x1 * cam.Scale) + 2, top + (int)MathF.Ceiling(-y0 * cam.Scale) + 2);
    }

    private Pic Draw()
    {
        Parallel.For(0, _h, y =>
        {
            for (int x = 0; x < _w; x++)
            {
                var light = new Light();
                for (int k = 0; k < _ss * _ss; k++)
                    Sample(x * _ss + k % _ss, y * _ss + k / _ss, ref light);
            }
        });
        var line = Outline();
        var picture = new SKBitmap(new SKImageInfo(_w, _h, SKColorType.Rgba8888, SKAlphaType.Premul));
        var shadow = _cam.Apart ? new SKBitmap(picture.Info) : null;
        Gather(picture, shadow, line);
        var depth = new float[_w * _h];
        for (int i = 0; i < depth.Length; i++)
            depth[i] = _depth[(i / _w * _ss + _ss / 2) * _stride + i % _w * _ss + _ss / 2];
        return new Pic(picture, _foot, _top) { Shadow = shadow, Depth = depth };
    }

    /// <summary>Soft light changes little within a pixel: samples that lie close together share what the first one found.</summary>
    private struct Light
    {
        public Vector3 At, Normal;
        public float Open, Sun;
        public float? Ground;

        public readonly bool Fits(Vector3 at, Vector3 normal, float reach) => Normal != default && Vector3.DistanceSquared(at, At) < reach * reach && Vector3.Dot(normal, Normal) > 0.94f;
    }

    private void Sample(int col, int row, ref Light light)
    {
        int idx = row * _stride + col;
        _depth[idx] = Far;
        float x = ((col + 0.5f) / _ss - _foot) / _cam.Scale, y = (_top - (row + 0.5f) / _ss) / _cam.Scale;
        var start = _right * x + _up * y;
        var list = _view.At(start);
        float ground = _cam.Ground ? start.Z / _sinPitch : 1e9f;
        if (Trace(start, list, ground) is { } t)
        {
            _color[idx] = Lit(start + _into * t, list, ref light);
            _alpha[idx] = 1;
            _depth[idx] = t;
        }
        else if (_cam.Ground)
        {
            _color[idx] = ShadowInk;
            _alpha[idx] = _cam.Blob > 0 ? Blob(start + _into * ground) : light.Ground ??= Cast(start, start + _into * ground);
        }
    }

    private float? Trace(Vector3 start, int[] list, float ground)
    {
        if (list.Length == 0)
            return null;
        float t = float.MaxValue, end = float.MinValue;
        foreach (int i in list)
        {
            float z = Vector3.Dot(_prims[i].C, _into);
            t = MathF.Min(t, z - _prims[i].Bound);
            end = MathF.Max(end, z + _prims[i].Bound);
        }
        end = MathF.Min(end, ground);
        for (int n = 0; n < 90 && t < end; n++)
        {
            float d = Field.At(_prims, list, start + _into * t);
            if (d < 0.0025f)
                return t;
            t += d * 0.92f;
        }
        return null;
    }

    private float Blob(Vector3 ground)
    {
        float r = new Vector2(ground.X, ground.Y).Length() / _cam.Blob;
        return r >= 1 ? 0 : _cam.ShadowAlpha * 1.3f * MathF.Min(1, 1.7f * (1 - r * r));
    }

    private float Cast(Vector3 start, Vector3 ground)
    {
        float sun = Field.Shade(_prims, _sun, ground + new Vector3(0, 0, 0.01f), _cam.Light), near = 0;
        var list = _wide.At(start);
        if (list.Length > 0)
            for (int i = 1; i <= 3; i++)
                near += MathF.Max(0, 0.09f * i - Field.At(_prims, list, ground + new Vector3(0, 0, 0.09f * i))) / (0.09f * i) / 3;
        return 1 - (1 - (1 - sun) * _cam.ShadowAlpha) * (1 - Math.Clamp(near, 0, 1) * _cam.ShadowAlpha);
    }

    private Vector3 Lit(Vector3 at, int[] list, ref Light light)
    {
        var normal = Normal(at, list);
        if (!light.Fits(at, normal, 2.2f / _cam.Scale))
            light = light with { At = at, Normal = normal, Open = Open(at, normal), Sun = Vector3.Dot(normal, _cam.Light) > -0.2f ? Field.Shade(_prims, _sun, at + normal * 0.02f, _cam.Light) : 0 };
        var (c, gloss, glow, bump) = Field.Surface(_prims, list, at);
        if (bump > 0)
            normal = Vector3.Normalize(normal + Noise.Slope(at) * bump);
        float open = light.Open, lit = Math.Clamp(Vector3.Dot(normal, _cam.Light) * 0.85f + 0.15f, 0, 1);
        float sun = light.Sun, key = lit * (0.25f + 0.75f * sun), sky = 0.5f + 0.5f * normal.Z;
        var ambient = Vector3.Lerp(Bounce, Sky, sky) * open;
        var tint = Vector3.Lerp(c, c * c * 0.6f + c * 0.4f, 0.5f * (1 - key));
        var result = tint * (Sun * key * 1.02f + ambient * 0.78f);
        var half = Vector3.Normalize(_cam.Light - _into);
        float shine = MathF.Pow(MathF.Max(0, Vector3.Dot(normal, half)), 34) * gloss * (0.3f + 0.7f * sun);
        float rim = MathF.Pow(1 - MathF.Max(0, -Vector3.Dot(normal, _into)), 3.2f) * (0.35f + 0.65f * sky) * 0.30f * open;
        result += new Vector3(shine) + new Vector3(0.75f, 0.85f, 1f) * rim * (0.25f + 0.75f * c.Length());
        return Vector3.Lerp(result, c * 1.15f, glow);
    }

    private Vector3 Normal(Vector3 at, int[] list)
    {
        const float e = 0.004f;
        Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
        return Vector3.Normalize(a * Field.At(_prims, list, at + a) + b * Field.At(_prims, list, at + b) + c * Field.At(_prims, list, at + c) + d * Field.At(_prims, list, at + d));
    }

    /// <summary>How open the sky is above a point: creases and the parts near the ground are darker.</summary>
    private float Open(Vector3 at, Vector3 normal)
    {
        var around = _wide.At(at);
        float closed = 0, weight = 1;
        for (int i = 1; i <= 4; i++)
        {
            float step = 0.055f * i;
            closed += weight * MathF.Max(0, step - Field.At(_prims, around, at + normal * step)) / step;
            weight *= 0.72f;
        }
        float open = Math.Clamp(1 - closed * 0.42f, 0, 1);
        return _cam.Ground ? open * (0.72f + 0.28f * Math.Clamp(at.Z / 0.35f, 0, 1)) : open;
    }

    private float[] Outline()
    {
        int high = _h * _ss, reach = Math.Max(1, (int)MathF.Round(_ss * 0.85f));
        var line = new float[_stride * high];
        Parallel.For(0, high, y =>
        {
            for (int x = 0; x < _stride; x++)
            {
                float here = _depth[y * _stride + x], most = 0;
                if (here >= Far)
                    continue;
                for (int j = -reach; j <= reach; j++)
                    for (int i = -reach; i <= reach; i++)
                    {
                        if (i * i + j * j > reach * reach + 0.5f)
                            continue;
                        int u = x + i, v = y + j;
                        float there = u < 0 || v < 0 || u >= _stride || v >= high ? Far : _depth[v * _stride + u];
                        most = MathF.Max(most, there >= Far ? 1 : Math.Clamp((there - here - 0.10f) / 0.12f, 0, 0.8f));
                    }
                line[y * _stride + x] = MathF.Min(1, most * _cam.Line * 1.6f);
            }
        });
        return line;
    }

    /// <summary>Averages the samples of each pixel into the picture; the shadow may go into a picture of its own.</summary>
    private unsafe void Gather(SKBitmap picture, SKBitmap? shadow, float[] line)
    {
        byte* face = (byte*)picture.GetPixels(), under = shadow == null ? null : (byte*)shadow.GetPixels();
        float part = 255f / (_ss * _ss);
        for (int y = 0; y < _h; y++)
            for (int x = 0; x < _w; x++)
            {
                var c = Vector3.Zero;
                float solid = 0, dark = 0;
                for (int k = 0; k < _ss * _ss; k++)
                {
                    int idx = (y * _ss + k / _ss) * _stride + x * _ss + k % _ss;
                    if (under != null && _depth[idx] >= Far)
                    {
                        dark += _alpha[idx];
                        continue;
                    }
                    var v = _color[idx];
                    if (line[idx] > 0)
                        v = Vector3.Lerp(v, v * v * 0.35f + v * 0.10f, line[idx]);
                    c += new Vector3(Tone(v.X), Tone(v.Y), Tone(v.Z)) * _alpha[idx];
                    solid += _alpha[idx];
                }
                Put(face + y * picture.RowBytes + x * 4, c * part, solid * part);
                if (under == null)
                    continue;
                float full = Math.Clamp(dark * part, 0, 255);
                Put(under + y * picture.RowBytes + x * 4, solid > 0 ? Vector3.Zero : new Vector3(0.10f, 0.13f, 0.20f) * full, full);
            }
    }

    private static unsafe void Put(byte* at, Vector3 color, float alpha)
    {
        at[0] = (byte)Math.Clamp(color.X + 0.5f, 0, 255);
        at[1] = (byte)Math.Clamp(color.Y + 0.5f, 0, 255);
        at[2] = (byte)Math.Clamp(color.Z + 0.5f, 0, 255);
        at[3] = (byte)Math.Clamp(alpha + 0.5f, 0, 255);
    }

    private static float Tone(float v)
    {
        v = MathF.Max(0, v);
        v = v < 0.75f ? v : 0.75f + 0.25f * (1 - MathF.Exp(-(v - 0.75f) / 0.25f));
        return MathF.Sqrt(v);
    }
}
