/*
 * Hands Samples.Of the parameters for currency, dungeon, boss and aura windows.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeHome()
    {
        Samples.Of(() => new UICurrencyScreenParam(ECurrecyShowMode.All, 1));
        Samples.Of(() => new UIFuBenScreenParameter(1));
        Samples.Of(() => new UIMoWangInfoScreenParameter(2));
        Samples.Of(() =>
        {
            // With empty tables the ids fall back to 0, and a single aura leaves only the second
            // at 0.
            var pet = Common.m_Configs.Monster.FirstOrDefault()?.imageId ?? 0;
            var auras = Common.m_Configs.Arua;
            return new UIGuangHuanMesScreenParameter(pet, auras.FirstOrDefault()?.ID ?? 0, pet, auras.ElementAtOrDefault(1)?.ID ?? 0, 0);
        });
    }
}
