/*
 * Builds the model of a figure from its Look and its Pose. Build works with nested frames: each
 * Push moves and turns all that is added until its Pop, so limbs follow their joints and hands
 * carry their tools. Placement comes first, then the legs, then the torso's frame, which also
 * holds the arms and the head, so that they lean along while the legs stay put. The head is handed
 * on to Face, HairOn and HatOn. Pushes and pops must balance; +Z is up and -Y is the front.
 */
using System.Numerics;

namespace Art;

public static partial class Person
{
    public static Model Build(Look k, Pose p, float yaw, float seat = 0, float back = 0)
    {
        var m = new Model();
        // The or joins only the two tools; the range of Aim applies to both. Aim = 0 doesn't
        // count.
        bool upright = k.Tool is Tool.Staff or Tool.Spear && p.Aim is > 0 and < 0.3f;
        // Replaces the right arm's pose before the arm is built, so that it holds the shaft
        // upright.
        if (upright) { p.ArmR = 0.85f; p.ElbowR = 0.55f; p.OutR = 0.55f; }
        var skin = new Mat(Mat.Hex(k.Skin), 0.06f) { Glow = 0.22f };
        var hairCol = Mat.Hex(k.HairColor);
        // The paint function starts from the plain hair colour at each point and lets Strands
        // shade it.
        var hair = new Mat(hairCol, 0.25f) { Paint = q => Strands(hairCol, q) };
        // Shoes take the second colour, darkened to 62 percent.
        Mat main = k.Main, second = k.Second, trim = new(Mat.Hex(k.Trim), 0.4f), shoe = new(Mat.Hex(k.Second) * 0.62f, 0.3f);
        if (k.Outfit == Clothes.Armor) main.Gloss = second.Gloss = 0.9f;

        // The turn is the outer frame, so back moves the figure along its own +Y and not along the
        // world's.
        m.Push(new Vector3(0, 0, p.Lift + seat), yaw: yaw);
        m.Push(new Vector3(0, back, 0));
        // The other branch pushes a frame that changes nothing, so the number of pops at the end
        // is the same either way.
        if (p.Lying) m.Push(new Vector3(0, -0.75f, 0.24f), pitch: -1.45f);
        else m.Push(Vector3.Zero);

        // legs
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // s is -1 for the left side and 1 for the right; it also mirrors positions and the
            // outward roll.
            float swing = s < 0 ? p.LegL : p.LegR, knee = s < 0 ? p.KneeL : p.KneeR;
            // The hip is at 0.50. With a straight leg the sole comes to 0.50 - 0.21 - 0.20 -
            // 0.095, about 0, so the figure stands on the ground; lengths and hip height must
            // change together.
            m.Push(new Vector3(0.125f * s, 0, 0.50f), pitch: -swing, roll: -p.Straddle * s);
            var cloth = k.Outfit is Clothes.Dress ? skin : second;
            m.Limb(Vector3.Zero, new Vector3(0, 0, -0.21f), 0.115f, 0.10f, cloth, 0.02f);
            // Opened inside the thigh's frame, so the shin swings with it. The knee turns the
            // opposite way to the thigh's swing, and the elbow below likewise opposite to the
            // knee.
            m.Push(new Vector3(0, 0, -0.21f), pitch: knee);
            m.Limb(Vector3.Zero, new Vector3(0, 0, -0.15f), 0.10f, 0.10f, shoe);
            m.Ball(new Vector3(0, -0.045f, -0.20f), new Vector3(0.115f, 0.165f, 0.095f), shoe, 0.05f);
            m.Ring(new Vector3(0, 0, -0.06f), 0.085f, 0.035f, trim);
            m.Pop();
            m.Pop();
        }

        // Opened at hip height, so the torso bends there. It stays open until the end, as the
        // heights of arms and head count from here.
        m.Push(new Vector3(0, 0, 0.50f), pitch: p.Lean, roll: p.Tilt, yaw: p.Twist);
        // torso
        switch (k.Outfit)
        {
            case Clothes.Robe:
                m.Cone(new Vector3(0, 0, -0.34f), new Vector3(0, 0, 0.34f), 0.335f, 0.17f, 0.06f, main);
                m.Ring(new Vector3(0, 0, -0.31f), 0.30f, 0.042f, trim, 0.01f);
                m.Limb(new Vector3(0, -0.20f, -0.25f), new Vector3(0, -0.12f, 0.30f), 0.075f, 0.05f, second);
                m.Ring(new Vector3(0, 0, 0.07f), 0.235f, 0.035f, trim);
                break;
            case Clothes.Dress:
                m.Cone(new Vector3(0, 0, -0.22f), new Vector3(0, 0, 0.12f), 0.37f, 0.17f, 0.05f, main, 0.02f);
                m.Limb(new Vector3(0, 0, 0.06f), new Vector3(0, 0, 0.32f), 0.185f, 0.15f, second, 0.02f);
                m.Ring(new Vector3(0, 0, -0.20f), 0.335f, 0.04f, trim, 0.01f);
                m.Ring(new Vector3(0, 0, 0.09f), 0.18f, 0.032f, trim);
                m.Ball(new Vector3(0, 0.20f, 0.12f), new Vector3(0.16f, 0.05f, 0.09f), trim, 0.02f);
                break;
            case Clothes.Armor:
                m.Limb(new Vector3(0, 0, 0.02f), new Vector3(0, 0, 0.30f), 0.21f, 0.185f, main);
                m.Cone(new Vector3(0, 0, -0.15f), new Vector3(0, 0, 0.05f), 0.30f, 0.21f, 0.04f, second);
                m.Ring(new Vector3(0, 0, 0.05f), 0.215f, 0.035f, trim);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                    m.Ball(new Vector3(0.26f * s, 0, 0.36f), new Vector3(0.14f, 0.15f, 0.11f), main);
                m.Ball(new Vector3(0, -0.19f, 0.22f), new Vector3(0.06f, 0.04f, 0.06f), trim);
                break;
            default:
                // Tunic and Coat share this body; the coat then gets a front strip and a collar.
                m.Cone(new Vector3(0, 0, -0.16f), new Vector3(0, 0, 0.10f), 0.30f, 0.20f, 0.05f, main, 0.03f);
                m.Limb(new Vector3(0, 0, 0.04f), new Vector3(0, 0, 0.31f), 0.20f, 0.16f, main, 0.05f);
                m.Ring(new Vector3(0, 0, 0.05f), 0.205f, 0.035f, second);
                m.Ball(new Vector3(0, -0.225f, 0.05f), new Vector3(0.05f, 0.03f, 0.045f), trim);
                m.Ring(new Vector3(0, 0, -0.14f), 0.275f, 0.03f, trim, 0.01f);
                if (k.Outfit == Clothes.Coat)
                {
                    m.Limb(new Vector3(0, -0.17f, 0.02f), new Vector3(0, -0.13f, 0.32f), 0.06f, 0.05f, second);
                    m.Ring(new Vector3(0, 0, 0.36f), 0.13f, 0.06f, trim);
                }
                break;
        }
        // Two flattened balls hang behind the back, towards +Y, and a clasp in the trim colour
        // closes the collar in front.
        if (k.Cape is { } cape)
        {
            m.Ball(new Vector3(0, 0.215f, 0.10f), new Vector3(0.20f, 0.06f, 0.28f), cape, 0.05f, new Vector3(0.22f, 0, 0));
            m.Ball(new Vector3(0, 0.29f, -0.12f), new Vector3(0.28f, 0.07f, 0.22f), cape, 0.10f, new Vector3(0.30f, 0, 0));
            m.Ring(new Vector3(0, 0.01f, 0.37f), 0.15f, 0.055f, cape, 0.04f);
            m.Ball(new Vector3(0, -0.17f, 0.35f), 0.045f, trim);
        }

        // arms
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            float swing = s < 0 ? p.ArmL : p.ArmR, outw = s < 0 ? p.OutL : p.OutR, elbow = s < 0 ? p.ElbowL : p.ElbowR;
            m.Push(new Vector3(0.195f * s, 0, 0.33f), pitch: -swing, roll: -outw * s);
            // A dress has its sleeves in the second colour, like its bodice.
            var sleeve = k.Outfit is Clothes.Dress ? second : main;
            m.Limb(Vector3.Zero, new Vector3(0, 0, -0.16f), 0.085f, 0.08f, sleeve, 0.03f);
            m.Push(new Vector3(0, 0, -0.16f), pitch: -elbow);
            // Wide sleeves open from 0.075 to 0.12 towards the hand. Otherwise the forearm is
            // bare, except in armour.
            if (k.Outfit is Clothes.Robe or Clothes.Coat)
                m.Cone(new Vector3(0, 0, 0.02f), new Vector3(0, 0, -0.15f), 0.075f, 0.12f, 0.03f, sleeve, 0.04f);
            else m.Limb(Vector3.Zero, new Vector3(0, 0, -0.12f), 0.07f, 0.066f, k.Outfit == Clothes.Armor ? second : skin, 0.01f);
            m.Ball(new Vector3(0, 0, -0.18f), 0.083f, skin, 0.02f);
            // Drawn before the pops, so the tool sits in the forearm's frame. An upright staff or
            // spear gets -9 instead of Aim. The left hand stays empty unless the tool is a bow;
            // then Weapon is called for it with Basket.
            if (s > 0) Weapon(m, k.Tool, upright ? -9 : p.Aim, trim);
            else if (k.Tool == Tool.Bow) Weapon(m, Tool.Basket, 9, trim);
            m.Pop();
            m.Pop();
        }

        // head
        m.Push(new Vector3(0, -0.01f, 0.78f), pitch: p.HeadNod - 0.16f, yaw: p.HeadTurn);
        // The head has a material of its own from Face; the ears keep the plain skin.
        m.Ball(Vector3.Zero, new Vector3(0.435f, 0.40f, 0.405f), Face(skin.Color, Mat.Hex(k.Eye), p, k.Girl, k.Beard, hairCol));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            m.Ball(new Vector3(0.425f * s, 0.0f, -0.06f), new Vector3(0.05f, 0.07f, 0.085f), skin, 0.03f);
        HairOn(m, k, hair, trim);
        HatOn(m, k, trim);
        // Closes head, torso, lying, back and placement, in that order.
        m.Pop();
        m.Pop();
        m.Pop();
        m.Pop();
        m.Pop();
        return m;
    }
}
