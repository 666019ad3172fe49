/*
 * Writes what item windows have in common into widgets that the caller hands over: lock, time
 * limit, elements, descriptions, attribute rows and pets. The methods keep nothing between calls;
 * handlers, timers and copies belong to the Scope passed in and go with it. A null item stands for
 * a mere kind of thing, for which the table row speaks. Content builds on Described, and
 * ShowAttributes fills its rows through the small screen class at the end.
 */
using System.Globalization;

namespace Client;

/// <summary>What every window about an item says of it.</summary>
internal static class ItemTip
{
    /// <summary>
    /// In seconds. Up to this the label counts down, beyond it the date is shown.
    /// </summary>
    private const int ShownAsCountdown = 60;

    /// <summary>Shows whether the item is locked, as the server has it. A click only asks for the change,
    /// and only what the role has at hand can be changed.</summary>
    public static void ShowLock(Scope now, ToggleBase toggle, ItemInfo? item, EUIItemMode mode, Role role)
    {
        var isHeld = role.Holds(item);
        // Never shown when merely looking. Otherwise a thing that the role doesn't hold shows the
        // toggle only if it is locked, and then without a click handler.
        toggle.SetActiveEx(mode != EUIItemMode.Look && (isHeld || item?.itemLock == true));
        if (item == null)
            return;
        // Taken out once, so that the click and the answer speak of the same item and role.
        var (index, rid) = (item.itemIndex, role.roleAttr.rid);
        // The toggle must not flip by itself: the click is caught on its node instead, and the
        // shown state changes only when the answer arrives.
        toggle.Interactable = false;
        toggle.IsOn = item.itemLock;
        if (!isHeld)
            return;
        var clicks = UiClickEventer.Get(toggle.Node);
        clicks.onClick = _ => ClientSendProtocolMsg.SendItemLock(index, rid);
        now.Own(() => clicks.onClick = null);
        now.AnswerOfAnyRole<Item_ItemLock.response>(answer =>
        {
            // Answers for other roles arrive here too, and an index alone could belong to a thing
            // of any of them, so the role is compared as well.
            if (answer.itemIndex == index && Common.dispatchRid == rid)
                toggle.IsOn = answer.isLock;
        });
    }

    public static void ShowTimeLimit(Scope now, Label label, ItemInfo? item)
    {
        // No item and a limit of 0 both mean that nothing expires, which hides the label.
        var limit = item?.limitTime ?? 0;
        label.SetActiveEx(limit >= 1);
        if (limit < 1)
            return;
        // Three cases: 3600 seconds left show the date, 45 show a countdown, and 0 or less show at
        // once that it has expired.
        var left = Left();
        if (left > ShownAsCountdown)
            label.Text = Text(TextId.ExpiresAt, TimeUtil.UnixTimeToDateTime(limit).ToString("F", Culture));
        else
            Tick();
        // Only 1 to 60 seconds need a timer, since an expired item has its final text already. The
        // scope owns the timer, so it doesn't outlive the window.
        if (left is >= 1 and <= ShownAsCountdown)
            now.Own(Scheduler.Get(label, (int)left + 1, 1, Tick).StartScheduler());

        // Worked out from the clock at each tick instead of counted down, so a late tick still
        // shows the right number.
        long Left() => limit - TimeUtil.Instance.UnifiedStandardTimeSeconds;
        void Tick() => label.Text = Left() < 1 ? Text(TextId.Expired) : Text(TextId.ExpiresInSeconds, Left());
    }

    /// <summary>Earth, water, fire and wind, as far as the item has them.</summary>
    public static void ShowElements(ItemDefine row, ItemInfo? item, int unit, params (Node Place, Label Value)[] widgets)
    {
        // The order is fixed as earth, water, fire, wind, and callers must pass their widgets in
        // the same one.
        long[] values = item == null ? [row.earth, row.water, row.fire, row.wind] : [item.earth, item.water, item.fire, item.wind];
        foreach (var ((place, label), value) in widgets.Zip(values))
        {
            place.Active = value > 0;
            // A division of whole numbers, so 250 with a unit of 100 shows 2. The unit must not be
            // 0.
            label.Text = $"{value / unit}";
        }
    }

    /// <summary>Whoever looks up a thing that something needs wants to have it, and reads where it comes from.</summary>
    public static string Described(ItemDefine row, ItemInfo? item)
    {
        var text = DataManager.Instance.GetItemDescriptionById(row.ID);
        // The source is added only where there is no actual item. TrimStart removes the line break
        // that would lead the text if the description were empty.
        return item == null && DataManager.Instance.GetSource(row.ID) is { Length: > 0 } source
            ? $"{text}\n{source}".TrimStart('\n') : text;
    }

    /// <summary>The description, or what this one holds.</summary>
    public static string Content(ItemDefine row, ItemInfo? item)
    {
        // The cases below exclude each other and the first that applies wins: stored skills,
        // spirit stones, currency, experience, and else the plain description. Skills and stones
        // are appended to the description, currency and experience replace it.
        var text = Described(row, item);
        if (item == null)
            return text;
        if (item.skillSave.OrEmpty() is { Count: > 0 } skills)
            return text + string.Concat(skills.Select(skill =>
                $"\n【{DataManager.Instance.GetSkillName(skill.skillId, skill.skillLevel)}】"
                    + DataManager.Instance.GetSkillRules(UICommonSkillScreen.BattleRow(skill.skillId, skill.skillLevel))));
        if (SpiritStones.Stones.Contains((int)row.ID))
            return $"{text}\n{SpiritStones.Describe(item)}";
        if (item.checktValue >= 1)
            return StringUtil.CurrecyToString((ECurrecyType)item.checktType, item.checktValue, 24) ?? "";
        if (item.exp < 1)
            return text;
        // A missing or unreadable argument leaves the level at 0, since TryParse sets its result
        // even when it fails.
        _ = int.TryParse(row.arg.FirstOrDefault(), CultureInfo.InvariantCulture, out var level);
        return Text(TextId.ExperienceOfLevel, item.exp, RoleLogic.CacleLevelExp(level - 1), RoleLogic.CacleExpLevel(item.exp) + 1);
    }

    /// <summary>Rows of names and values, copied from a template.</summary>
    public static void ShowAttributes(Scope now, Node place, UIItemEquipAttrItemCtrl template,
        IEnumerable<(string Name, string Value)> rows)
    {
        // The template is hidden before copying, which is why each copy has to be made visible
        // again after it is filled.
        template.SetActiveEx(false);
        foreach (var (name, value) in rows)
        {
            var row = now.Copy(template, place);
            row.Use<UIItemEquipAttrItemScreen>().UpdateItem(name, value);
            row.SetActiveEx(true);
        }
    }

    /// <summary>The pets that may wear a thing. Some layouts have no place for them.</summary>
    public static void ShowPets(Scope now, Node? title, Node? place, CommonPetCtrl? template, List<petEquipLimitInfo> pets)
    {
        if (title == null || place == null || template == null)
            return;
        title.Active = place.Active = pets.Count > 0;
        now.Copies(template, place, pets, (cell, limit) =>
        {
            cell.Use<CommonPetScreen>(new CommonPetScreenParameter(pet =>
                GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter(pet), true)))
                .UpdatePet(limit.petId, 0, 0, true, DataManager.Instance.GetPetNameById(limit.petId));
        });
    }

    /// <summary>An item's own attributes, each with what the gems in it add; what only gems give comes last.</summary>
    public static List<ItemAttribute> WithGems(ItemInfo item)
    {
        // This list is extended in place and returned, so the item's own attributes keep their
        // order at the front.
        var own = NetDataManager.Instance.GetItemAttributes(item, false);
        // ToList reads all gems before the item's own list is changed.
        foreach (var sum in item.inslaySave.OrEmpty().SelectMany(gem => NetDataManager.Instance.GetItemAttributes(gem, false))
            .GroupBy(a => a.type).ToList())
        {
            // Gems with 10 and 5 of the same type give a bonus of 15. If the item has that type,
            // it goes into its entry; if not, a new entry takes name and range from the first gem
            // and carries the sum in add alone.
            var bonus = sum.Sum(a => a.fix);
            if (own.Find(a => a.type == sum.Key) is { } held)
                held.add = bonus;
            else
                own.Add(new() { type = sum.Key, name = sum.First().name, min = sum.First().min, max = sum.First().max, add = bonus });
        }

        return own;
    }

    /// <summary>
    /// Decides how the expiry date is written. Any other stored language, or none, gets the
    /// traditional Chinese form.
    /// </summary>
    private static CultureInfo Culture =>
        CultureInfo.GetCultureInfo(LocalStore.GetStringValue(LocalName.Language) switch
        {
            "scn" => "zh-CN",
            "krn" => "ko-KR",
            _ => "zh-TW",
        });
}

public class UIItemEquipAttrItemCtrl : UISubCtrlBase { public Label txtName, txtValue; }

public class UIItemEquipAttrItemScreen : Sub<UIItemEquipAttrItemCtrl>
{
    public void UpdateItem(string name, string value) => (m_Ctrl.txtName.Text, m_Ctrl.txtValue.Text) = (name, value);
}
