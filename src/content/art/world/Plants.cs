/*
 * Builds plants and rocks that vary by a seed. The seed turns the whole model as the yaw given to
 * Start, and in most of them also feeds Noise.Hash for sizes and places. Foliage is made of many
 * overlapping solids with one mat from Leaves. Fruit and blossoms on trees and bushes are added
 * only when a colour for them is given.
 */
using System.Numerics;

namespace Art;

public static partial class Land
{
    public static Model Tree(string low, string high, int seed, float size = 1, string? fruit = null)
    {
        var m = Start(seed);
        m.Scale(size);
        var leaf = Leaves(low, high);
        m.Limb(V(0, 0, -0.02f), V(0.03f, 0, 0.95f), 0.17f, 0.11f, _bark);
        for (int i = 0; i < 4; i++)
            m.Limb(V(0, 0, 0.06f), V(0.25f * MathF.Cos(i * 1.6f + seed), 0.25f * MathF.Sin(i * 1.6f + seed), -0.02f),
                0.09f, 0.04f, _bark, 0.08f);
        m.Ball(V(0, 0, 1.55f), V(0.62f, 0.62f, 0.55f), leaf, 0.02f);
        for (int i = 0; i < 15; i++)
        {
            // Winds the balls up round the crown by the golden angle, so that none stand in line.
            // h runs from 0 to 1, and r follows a circle: 0.51 at the bottom, 0.64 at h = 0.375
            // and 0 at the top. There rounding could push the root's argument below zero, hence
            // the Max. The 14 is the number of balls less one.
            float a = i * 2.39996f + seed, h = i / 14f, r = 0.64f * MathF.Sqrt(MathF.Max(0, 1 - (h * 1.6f - 0.6f) * (h * 1.6f - 0.6f)));
            m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), 1.12f + h * 0.85f), 0.30f + 0.08f * Noise.Hash(i, seed), leaf, 0.06f);
        }
        if (fruit != null)
            for (int i = 0; i < 9; i++)
            {
                // Fruit hangs furthest out at a height of 1.4 and closer in above and below, to
                // stay on the skin of the crown.
                float a = i * 2.1f + seed * 3, h = 1.1f + 0.9f * Noise.Hash(i, seed, 4), r = 0.88f - 0.35f * MathF.Abs(h - 1.4f);
                m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), h), 0.075f, new Mat(Mat.Hex(fruit), 0.7f));
            }
        return m;
    }

    public static Model Pine(string low, string high, int seed, float size = 1)
    {
        var m = Start(seed);
        m.Scale(size);
        var leaf = Leaves(low, high);
        m.Limb(V(0, 0, 0), V(0, 0, 0.6f), 0.15f, 0.12f, _bark);
        for (int i = 0; i < 4; i++)
        {
            // Tiers start 0.46 apart but are 0.72 high, so each sinks 0.26 into the next, and
            // their radius falls from 0.68 to 0.26. The tufts on the rim are turned by i from tier
            // to tier, so they don't line up.
            float z = 0.42f + i * 0.46f, r = 0.68f - i * 0.14f;
            m.Cone(V(0, 0, z), V(0, 0, z + 0.72f), r, 0.08f, 0.06f, leaf);
            for (int k = 0; k < 8; k++)
                m.Ball(V(r * 0.92f * MathF.Cos(k * 0.785f + i), r * 0.92f * MathF.Sin(k * 0.785f + i), z + 0.03f), 0.12f, leaf, 0.10f);
        }
        return m;
    }

    public static Model Bush(string low, string high, int seed, string? flower = null)
    {
        var m = Start(seed);
        var leaf = Leaves(low, high);
        for (int i = 0; i < 7; i++)
            m.Ball(V(0.26f * MathF.Cos(i * 1.05f), 0.26f * MathF.Sin(i * 1.05f), 0.17f), 0.22f + 0.05f * Noise.Hash(i, seed), leaf, 0.05f);
        m.Ball(V(0, 0, 0.34f), 0.27f, leaf, 0.06f);
        if (flower != null)
            for (int i = 0; i < 11; i++)
            {
                // Blossoms spiral outwards and sink as they go, from 0.49 high near the middle to
                // 0.31 at the edge, along the round top.
                float a = i * 2.4f, r = 0.14f + 0.32f * i / 11f;
                m.Ball(V(r * MathF.Cos(a), r * MathF.Sin(a), 0.58f - 0.62f * r), 0.055f, new Mat(Mat.Hex(flower), 0.2f) { Glow = 0.3f });
            }
        return m;
    }

    public static Model Flowers(int seed, params string[] colors)
    {
        var m = Start(seed);
        for (int i = 0; i < 8; i++)
        {
            // The extra 2 draws a second number for the same flower, so that its height doesn't
            // depend on its distance from the middle.
            float a = i * 2.4f + seed, r = 0.09f + 0.27f * Noise.Hash(i, seed), h = 0.13f + 0.12f * Noise.Hash(i, seed, 2);
            Vector3 p = V(r * MathF.Cos(a), r * MathF.Sin(a), 0);
            m.Limb(p, p + V(0, 0, h), 0.018f, 0.014f, "#5f9a3a");
            m.Ball(p + V(0.05f, 0, h * 0.4f), V(0.07f, 0.03f, 0.015f), "#74b548", 0, V(0, -0.5f, a));
            // Colours are taken in turn, which needs at least one in colors, as the remainder by
            // zero would throw.
            var c = new Mat(Mat.Hex(colors[i % colors.Length]), 0.1f) { Glow = 0.3f };
            for (int k = 0; k < 5; k++)
                m.Ball(p + V(0.045f * MathF.Cos(k * 1.257f), 0.045f * MathF.Sin(k * 1.257f), h), V(0.04f, 0.04f, 0.02f), c);
            m.Ball(p + V(0, 0, h + 0.015f), 0.027f, new Mat(Mat.Hex("#ffe27a")) { Glow = 0.4f });
        }
        return m;
    }

    public static Model Rock(int seed, float size = 1)
    {
        var m = Start(seed);
        m.Scale(size);
        Mat rock = new(Mat.Hex("#a9a6a0"),
            0.08f)
        { Bump = 0.9f, Paint = q => Vector3.Lerp(Mat.Hex("#9b9aa0"), Mat.Hex("#c4bfb2"), Math.Clamp(0.5f + q.Z * 2, 0, 1)) };
        // The seed turns the two blocks by different amounts, so rocks differ in outline and not
        // just in direction.
        m.Box(V(0, 0, 0.18f), V(0.34f, 0.26f, 0.24f), 0.12f, rock, 0, V(0.2f, 0.15f, seed));
        m.Box(V(0.28f, -0.14f, 0.10f), V(0.18f, 0.15f, 0.14f), 0.08f, rock, 0.02f, V(0.1f, 0.3f, seed * 2));
        m.Ball(V(-0.08f, 0.05f, 0.36f), V(0.22f, 0.18f, 0.06f), new Mat(Mat.Hex("#86b84a")) { Bump = 0.8f }, 0.05f);
        return m;
    }
}
