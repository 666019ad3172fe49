/*
 * Builds the paragraph that describes an item, either from the ranges its table row allows
 * (GetItemDes) or from the values one piece has (GetItemDesByInfo). Both walk _told in order, so
 * its order is the order in the text, and then add the skills in brackets. AddedBy tells what a
 * mount, title or look adds, and reaches the paragraph through GetItemDescriptionById.
 */
using System.Text;

namespace Client;

// An item in one paragraph.
public partial class DataManager
{
    /// <summary>
    /// Positions in _told, to be kept in step with it: entry 5 is written with x, entry 3 has a
    /// spacing of its own, and the resistances run from 7 to the end, so 7 is also how many entries
    /// stand before them.
    /// </summary>
    private const int AttackCount = 5, Defence = 3, Resistances = 7;

    private static readonly (GemAddType Type, TextId Label)[] _told =
    [
        (GemAddType.MP, TextId.ManaValue), (GemAddType.HP, TextId.LifeValue), (GemAddType.ATTACK, TextId.AttackValue),
        (GemAddType.DEFENSE, TextId.DefenceValue), (GemAddType.AGILE, TextId.AgilityValue),
        (GemAddType.ATTACKCOUNT, TextId.AttackCount), (GemAddType.DODGE, TextId.Dodge), (GemAddType.STONE, TextId.StoneResistance),
        (GemAddType.POSION, TextId.PoisonResistance),
        (GemAddType.PARALYSIS, TextId.ParalysisResistance), (GemAddType.SLEEP, TextId.SleepResistance),
        (GemAddType.CHAOS, TextId.ConfusionResistance), (GemAddType.DRUNK, TextId.DrunkResistance),
    ];

    /// <summary>What an item of this kind may have.</summary>
    public string GetItemDes(long itemId, bool hasName)
    {
        if (Rows.GetItemByID(itemId) is not { } row)
            return "";

        var text = new StringBuilder(hasName ? GetItemNameById(row.ID) : "");
        // Asked first because GetItemDescriptionById gives a placeholder text where a description
        // is missing, and that would end up in the paragraph.
        if (CheckItemDescriptionBy(itemId))
            text.Append(GetItemDescriptionById(row.ID)).Append(' ');
        // Where isHideRoleKx holds and the type isn't in KxSeeItemTypeList, the loop stops before
        // the resistances.
        var shown = !isHideRoleKx() || Rows.GetConfig().KxSeeItemTypeList.Contains(row.type) ? _told.Length : Resistances;
        for (var i = 0; i < shown; i++)
            text.Append(Range(i, ItemAttributeSource.All[_told[i].Type].Min(row), ItemAttributeSource.All[_told[i].Type].Max(row)));
        foreach (var skill in row.skill)
            text.Append(Skill(skill.skillId, skill.skillLevel));
        return text.Length > 0 ? text.ToString() : Text(TextId.Nothing);
    }

    /// <summary>What this one has.</summary>
    public string GetItemDesByInfo(ItemInfo item, bool hasDescription)
    {
        if (Rows.GetItemByID(item.itemId) is not { } row)
            return "";

        var text = new StringBuilder();
        if (hasDescription && CheckItemDescriptionBy(item.itemId))
            text.Append(GetItemDescriptionById(item.itemId)).Append(' ');
        for (var i = 0; i < _told.Length; i++)
        {
            // Zero values are left out; a negative one gets nothing from Sign, as it brings its
            // own minus.
            if (ItemAttributeSource.All[_told[i].Type].ValueOf(item) is not 0 and var value)
                text.Append(Text(_told[i].Label)).Append(i == AttackCount ? "x" : Sign(value)).Append(value).Append(' ');
        }

        foreach (var (skill, rank) in SkillsOf(row, item))
            text.Append(Skill(skill, rank));
        // The first arg has to be a number; with "5" the text is given CacleLevelExp(4).
        if (item.exp > 0 && row.arg.Count > 0 && int.TryParse(row.arg[0], out var level))
            text.Append(Text(TextId.ExperienceOfLevel, item.exp, RoleLogic.CacleLevelExp(level - 1), RoleLogic.CacleExpLevel(item.exp) + 1))
                .Append(' ');
        if (item.checktType > 0)
            text.Append(StringUtil.CurrecyToString((ECurrecyType)item.checktType, item.checktValue, 24)).Append(' ');
        return text.ToString();
    }

    /// <summary>An item may have skills of its own in place of those of its kind.</summary>
    public static IEnumerable<(long Id, long Level)> SkillsOf(ItemDefine row, ItemInfo? item) =>
        item?.skillSave.OrEmpty() is { Count: > 0 } own ? own.Select(skill => (skill.skillId, skill.skillLevel))
            : row.skill.Select(skill => ((long)skill.skillId, (long)skill.skillLevel));

    /// <summary>
    /// Needs a first script, which says what using the item gives, and a first arg that is a
    /// number, the id to look up. Without them the text is empty.
    /// </summary>
    private string AddedBy(ItemDefine row)
    {
        const int choiceOfMounts = 1071;
        if (row is not { scripts: [var use, ..], arg: [var told, ..] } || !int.TryParse(told, out var id))
            return "";
        if (use == Belongings.GiveMount)
            return GetRideAdds(id);
        // Here each arg is a mount id, not just the first, and has to be a number, since int.Parse
        // throws on other text.
        if (use == choiceOfMounts)
            return string.Join('\n', row.arg.Select(int.Parse).Select(ride => $"{GetRideShowName(ride)} {GetRideAdds(ride)}"));
        var worn = use == Belongings.GiveTitle ? Rows.GetTileByID(id) : null;
        // worn is null unless the script gives a title, so a script without an arm of its own ends
        // in attribute id 0.
        var attributes = use switch
        {
            Belongings.GiveAura => Rows.GetAruaByID(id)?.attrId,
            Belongings.GiveSkin => Rows.GetSkinByID(id)?.attrId,
            Belongings.GiveTrail => Rows.GetTrailByID(id)?.attrId,
            Belongings.GiveWings => Rows.GetWingByID(id)?.attrId,
            _ => worn?.attrId,
        } ?? 0;
        var skills = (worn?.tileSkill).OrEmpty()
            .Select(skill => GetSkillText(Rows.GetSkillBattleByID(skill.skillId * 1000 + skill.skillLevel)));
        // Trim drops the line break that an empty list of bonuses would leave before the first
        // skill.
        return string.Join('\n', skills.Prepend(Added(Rows.GetSkillAttrByID((int)attributes)))).Trim();
    }

    /// <summary>What a mount adds to its rider.</summary>
    public string GetRideAdds(int ride) => Added(Rows.GetRideByID(ride)?.Adds);

    private static string Added(SkillAttrDefine? bonuses) =>
        string.Join(' ', RoleLogic.GetAttributes(bonuses).Select(line => $"{Text(line.Name)}{Sign(line.Value)}{line.Value}"));

    /// <summary>
    /// Two zeros give nothing. For 3 and 5 the label is followed by ":(3~5)", for 4 and 4 by "+4",
    /// and for an attack count of 2 and 2 by "x2".
    /// </summary>
    private static string Range(int entry, int min, int max)
    {
        if (min == 0 && max == 0)
            return "";
        var label = Text(_told[entry].Label);
        if (min != max)
            return $"{label}:({min}~{max}){(entry == Defence ? "" : " ")}";
        return $"{label}{(entry == AttackCount && max >= 1 ? "x" : Sign(max))}{max} ";
    }

    private static string Sign(long value) => value >= 1 ? "+" : "";
    private string Skill(long id, long level) => $"[{GetSkillName(id, level)}] ";
}
