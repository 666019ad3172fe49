using System.Text;

namespace Client;

/// <summary>A look for a kind of pet, as one pet has it or not.</summary>
public sealed record PetSkin(PetSkinConfigDefine Row, bool IsOwned, bool IsWorn);

/// <summary>The looks that there are for a pet, and what the windows say about them.</summary>
public static class PetSkins
{
    private static readonly TextId[] _values = [TextId.LifeValue, TextId.AttackValue, TextId.DefenceValue, TextId.AgilityValue];

    /// <summary>A zero stands in a list that has been emptied.</summary>
    public static List<long> OwnedBy(PetInfo pet) => pet.petSkinArr.OrEmpty().FindAll(look => look > 0);

    /// <summary>None for kinds without looks.</summary>
    public static PetSkinNumberDefine? SetOf(PetInfo pet) => Common.m_Configs.GetPetSkinNumberByID((int)pet.petId);

    /// <summary>Those that the pet owns come first.</summary>
    public static List<PetSkin> Of(PetInfo pet, PetSkinNumberDefine set) =>
        [.. set.skinArr.Select(id => Common.m_Configs.GetPetSkinConfigByID(id)).OfType<PetSkinConfigDefine>()
            .Select(row => new PetSkin(row, OwnedBy(pet).Contains(row.ID), pet.usePetSkin == row.ID)).OrderBy(skin => !skin.IsOwned)];

    public static string NameOf(PetSkinConfigDefine row) => LanguageUtil.IsTraditional ? row.nameTn : row.nameCn;
    public static string About(PetSkinConfigDefine row) => Lines(LanguageUtil.IsTraditional ? row.descTn : row.descCn);
    public static string About(PetSkinNumberDefine set) => Lines(LanguageUtil.IsTraditional ? set.descTn : set.descCn);

    public static string Count(PetInfo pet, PetSkinNumberDefine set)
    {
        var owned = OwnedBy(pet).Count;
        return Text(TextId.LooksOwned, $"<color={(owned < set.maxLimit ? "#ff0000" : "#00ff00")}>{owned}/{set.maxLimit}</color>");
    }

    /// <summary>What a look gives, one value on each line.</summary>
    public static string Adds(PetSkinConfigDefine row) => string.Concat(Adds(row.skinAttrID).Select(value => $"{value}\n"));

    /// <summary>What the whole set gives, two values on each line, each with room for some signs.</summary>
    public static string Adds(PetSkinNumberDefine set, int width)
    {
        const int usual = 3;
        const float blanksOfDigit = 2.5f;
        var (text, count) = (new StringBuilder(), 0);
        foreach (var (name, value) in Adds(set.fullSkinAttrID))
        {
            var blanks = width - usual + (int)((usual - $"{value}".Length) * blanksOfDigit);
            text.Append($"{name}：+{value}").Append(' ', Math.Max(1, blanks)).Append(++count % 2 == 0 ? "\n" : "");
        }

        return text.ToString();
    }

    private static IEnumerable<Added> Adds(int row)
    {
        if (Common.m_Configs.GetMonsterAttrByID(row) is not { } adds)
            return [];
        int[] values = [adds.hpMax, adds.physicalAttack, adds.physicalDefense, adds.agile];
        return values.Select((value, i) => new Added(Text(_values[i]), value)).Where(added => added.Value >= 1);
    }

    private static string Lines(string text) => text.Replace("\\n", "\n");

    private readonly record struct Added(string Name, int Value) { public override string ToString() => $"{Name}：+{Value}"; }
}

public class UIPetInfoSkinItemCtrl : UISubCtrlBase
{
    public Image icon, imgLock, imgMask;
    public Node select;
    public UISetProperty mProperty;
    public ButtonBase btn;
}

/// <summary>The head of a pet in one of its looks.</summary>
public class UIPetInfoSkinItemScreen : Cell<UIPetInfoSkinItemCtrl, PetSkin>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.icon.Sprite = UITool.GetHeadSprite(Row.Row.skinImage);
        m_Ctrl.imgLock.SetActiveEx(!Row.IsOwned);
        m_Ctrl.imgMask.SetActiveEx(!Row.IsOwned);
        if (Row.Row.propertyArr is [var earth, var water, var fire, var wind, ..])
            m_Ctrl.mProperty.SetMonsterProperty(earth, water, fire, wind);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.Active = chosen;
}
