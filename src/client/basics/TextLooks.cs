/*
 * Defines the colours, sizes and outlines of texts as enumerations whose numbers are the values
 * themselves, and two settings classes that hold a choice of them. Since stored data refers to the
 * numbers, changing one changes what that data means.
 */
namespace Client;

/// <summary>Colours of texts, as 0xRRGGBB. Templates store the values.</summary>
public enum ETextColor
{
    /// <summary>
    /// C17 and C48 share one value, so a number can't be turned back into one certain name. C31 is
    /// 0 and therefore what an unset field holds, which is why TxtConfig names C1 itself.
    /// </summary>
    C1 = 0xFFFFFF, C2 = 0x221815, C3 = 0xD20607, C4 = 0x644523, C5 = 0x78361C, C6 = 0x2BFF00,
    C7 = 0x8E7757, C8 = 0x462E10, C9 = 0x7B5A34, C10 = 0x89CAFF, C11 = 0xCCA071, C12 = 0xFF000B,
    C13 = 0x68310A, C14 = 0x977546, C15 = 0x847E6D, C16 = 0xFFCA00, C17 = 0xFFE6CB, C18 = 0xEEC684,
    C19 = 0xF1EDCF, C20 = 0x7CEAB3, C21 = 0xFFAB00, C22 = 0xFBBD63, C23 = 0x9B6B4F, C24 = 0x7D1000,
    C25 = 0xE1C1A6, C26 = 0xFFAC00, C27 = 0x7C4E2D, C28 = 0xDB812E, C29 = 0x96603F, C30 = 0x5D3C15,
    C31 = 0x000000, C32 = 0xCDC6B2, C33 = 0xFFDFAB, C34 = 0xD6D6D6, C35 = 0x6DDDD9, C36 = 0x00C0FF,
    C37 = 0xFF8A00, C38 = 0xFFDE00, C39 = 0xE3B78E, C40 = 0xFE4F4F, C41 = 0xFFB21C, C42 = 0xFCFF00,
    C43 = 0x6BFF12, C44 = 0x20FCF9, C45 = 0x69B0FF, C46 = 0xFF65CE, C47 = 0xFFE2C3, C48 = 0xFFE6CB,

    /// <summary>For light windows, on which C6 can't be read.</summary>
    Leaf = 0x2F8427,
}

public enum ETextSize { S1 = 45, S2 = 35, S3 = 26, S4 = 24, S5 = 20, S6 = 18, S7 = 16, S8 = 13, S9 = 14, S10 = 10, S11 = 22 }

public enum ETextOutLine
{
    /// <summary>
    /// The first four count from 0 to 3 and are kinds, not colours; the others are 0xRRGGBB values.
    /// </summary>
    None, Shadow, O12, O13,
    O1 = 0x644523, O2 = 0x221815, O3 = 0x2D631C, O4 = 0x633B1C, O5 = 0x1C4263, O6 = 0xFFD9A9,
    O7 = 0x430D00, O8 = 0x74030A, O9 = 0x155F49, O10 = 0x8B6A4C, O11 = 0x3F3F3F, O14 = 0xFFE400,
    O15 = 0x534B40, O16 = 0x92755A,
}

[Setting]
public class TxtConfig
{
    public ETextColor textColor = ETextColor.C1;
    public ETextSize textSize;                                             // 0: the label's own
    public ETextOutLine textOutLine;
}

[Setting]
public class NewTxtConfig
{
    public Color textColor = new(1, 1, 1);
    public int textSize = 20;
    public Material? material;
}
