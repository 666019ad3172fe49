/*
 * Builds the thing a figure holds out of simple solids, in a frame of its own that is tilted by
 * the aim. Weapon pushes that frame, adds the solids of one tool along its z axis, and pops it
 * again, so the caller's frame is unchanged afterwards. A tool without a matching case adds
 * nothing, but the push and pop still balance.
 */
using System.Numerics;

namespace Art;

public static partial class Person
{
    private static void Weapon(Model m, Tool tool, float aim, Mat trim)
    {
        Mat steel = new(Mat.Hex("#dfe8f2"), 1f), wood = "#8a5a32", gem = new(Mat.Hex("#5ee0ff"), 1f) { Glow = 0.55f };
        // An aim under -5 is a switch rather than an angle: it gives a fixed pitch of 1.40 and a
        // roll of 0.5. Otherwise the pitch grows with aim, more slowly for the long staff and
        // spear: an aim of 1.3 gives them 2.2 and the others 2.57.
        m.Push(new Vector3(0, -0.02f, -0.19f), pitch: aim < -5 ? 1.40f : tool is Tool.Staff or Tool.Spear ? 0.9f + aim : 0.75f + aim * 1.4f,
            roll: aim < -5 ? 0.5f : 0);
        switch (tool)
        {
            case Tool.Sword:
                m.Limb(new Vector3(0, 0, -0.12f), new Vector3(0, 0, 0.10f), 0.035f, 0.035f, wood);
                m.Box(new Vector3(0, 0, 0.12f), new Vector3(0.13f, 0.04f, 0.035f), 0.02f, trim);
                m.Box(new Vector3(0, 0, 0.45f), new Vector3(0.065f, 0.02f, 0.32f), 0.015f, steel);
                // The point starts at 0.74, inside the blade, so that no gap shows between the
                // two.
                m.Limb(new Vector3(0, 0, 0.74f), new Vector3(0, 0, 0.86f), 0.055f, 0.01f, steel, 0.02f);
                break;
            case Tool.Staff:
                m.Limb(new Vector3(0, 0, -0.45f), new Vector3(0, 0, 0.62f), 0.035f, 0.045f, wood);
                // The quarter turn about x stands the ring upright around the gem, which shares
                // its centre.
                m.Ring(new Vector3(0, 0, 0.72f), 0.12f, 0.035f, trim, 0, new Vector3(1.57f, 0, 0));
                m.Ball(new Vector3(0, 0, 0.72f), 0.10f, gem);
                break;
            case Tool.Axe:
                m.Limb(new Vector3(0, 0, -0.25f), new Vector3(0, 0, 0.55f), 0.035f, 0.04f, wood);
                m.Ball(new Vector3(0, -0.14f, 0.46f), new Vector3(0.03f, 0.17f, 0.17f), steel);
                m.Ball(new Vector3(0, 0.10f, 0.46f), new Vector3(0.03f, 0.08f, 0.07f), steel);
                break;
            case Tool.Spear:
                m.Limb(new Vector3(0, 0, -0.55f), new Vector3(0, 0, 0.72f), 0.03f, 0.03f, wood);
                m.Limb(new Vector3(0, 0, 0.72f), new Vector3(0, 0, 0.98f), 0.075f, 0.01f, steel);
                m.Ring(new Vector3(0, 0, 0.70f), 0.04f, 0.03f, trim);
                break;
            case Tool.Bow:
                // Six straight pieces approximate the curve from -1.14 to 1.14 radians. Each ends
                // at the angle where the next begins, so the bow has no gaps. Its middle lies at y
                // = -0.10 and its tips near y = 0.18, z = ±0.45.
                for (int i = -3; i < 3; i++)
                {
                    float a = i * 0.38f, b = (i + 1) * 0.38f;
                    m.Limb(new Vector3(0, 0.38f - 0.48f * MathF.Cos(a), 0.5f * MathF.Sin(a)),
                        new Vector3(0, 0.38f - 0.48f * MathF.Cos(b), 0.5f * MathF.Sin(b)), 0.035f, 0.035f, wood);
                }
                break;
            case Tool.Book:
                m.Box(new Vector3(0, -0.05f, 0.06f), new Vector3(0.14f, 0.05f, 0.17f), 0.02f, "#b5483d");
                // The pages are thinner than the cover but shifted 0.02 in x, so they show on one
                // long side only and the other looks like a spine.
                m.Box(new Vector3(0.02f, -0.05f, 0.06f), new Vector3(0.135f, 0.035f, 0.155f), 0.01f, "#fff3d8");
                break;
            case Tool.Hammer:
                m.Limb(new Vector3(0, 0, -0.16f), new Vector3(0, 0, 0.40f), 0.035f, 0.035f, wood);
                m.Box(new Vector3(0, 0, 0.46f), new Vector3(0.07f, 0.17f, 0.08f), 0.02f, new Mat(Mat.Hex("#8b95a6"), 0.8f));
                break;
            case Tool.Rod:
                m.Limb(new Vector3(0, 0, -0.25f), new Vector3(0, 0.05f, 1.05f), 0.032f, 0.012f, wood);
                // The line starts exactly at the rod's tip and hangs to the float; move the tip
                // and this start must move too.
                m.Limb(new Vector3(0, 0.05f, 1.05f), new Vector3(0, -0.22f, 0.62f), 0.008f, 0.008f, "#f4f4f4");
                m.Ball(new Vector3(0, -0.22f, 0.60f), 0.045f, "#e8503f");
                break;
            case Tool.Lute:
                m.Ball(new Vector3(0, -0.06f, -0.06f), new Vector3(0.17f, 0.07f, 0.20f), "#c98545");
                // Set 0.065 in front of the body's centre, so the dark disc just breaks through
                // the surface as a sound hole.
                m.Ball(new Vector3(0, -0.125f, -0.06f), new Vector3(0.055f, 0.02f, 0.055f), "#4a2f24");
                m.Limb(new Vector3(0, -0.06f, 0.10f), new Vector3(0, -0.06f, 0.52f), 0.035f, 0.03f, wood);
                break;
            // With an aim of 5 or more the basket matches no case and is not drawn.
            case Tool.Basket when aim < 5:
                // The basket hangs level instead of following the aim, so the tilted frame is
                // swapped for another. One pop and one push keep the final Pop balanced.
                m.Pop();
                m.Push(new Vector3(0, -0.04f, -0.36f), pitch: 0.3f);
                m.Cone(new Vector3(0, 0, -0.10f), new Vector3(0, 0, 0.06f), 0.13f, 0.18f, 0.02f, "#c99655");
                m.Ball(new Vector3(-0.05f, 0, 0.09f), 0.075f, "#e8503f");
                m.Ball(new Vector3(0.06f, -0.04f, 0.09f), 0.07f, "#f5b731");
                m.Ball(new Vector3(0.03f, 0.07f, 0.09f), 0.07f, "#79c24a");
                break;
        }
        m.Pop();
    }
}
