namespace Client;

public record UIHuiLuScreenParameter(PetInfo Pet, Role role) : PetParameter(Pet, role);

public class UIHuiLuCtrl : UICtrlBase
{
    public ButtonBase btn;
    public ToggleBase tog1, tog2, tog3;
    public UIHuiLuLeftCtrl leftCtrl;
    public UIHuiLuRightCtrl rightCtrl;
}

/// <summary>Heats a pet again once, five or ten times: the first values and the aura are thrown anew, and one result may be kept.</summary>
public class UIHuiLuScreen() : Screen<UIHuiLuCtrl, UIHuiLuScreenParameter>(UIConst.UIHuiLu, "uispr_newhuilu")
{
    /// <summary>Half the height that is seen, with room for an aura.</summary>
    internal const float FigureScale = 0.85f;

    private const int MoneySize = 24;

    protected override void Open()
    {
        Now.Opens<UIHuiLuTipsScreen>(m_Ctrl.btn);
        if (m_Param is not { } shown)
            return;
        foreach (var (toggle, times) in new[] { (m_Ctrl.tog1, 1), (m_Ctrl.tog2, 5), (m_Ctrl.tog3, 10) })
            Now.WhenOn(toggle.Changed, () => SetMode(times));
        m_Ctrl.leftCtrl.Use<UIHuiLuLeftScreen>(new UIHuiLuLeftScreenParameter(shown.Pet, shown.role));
        m_Ctrl.rightCtrl.Use<UIHuiLuRightScreen>(new UIHuiLuRightScreenParameter(shown.Pet, shown.role));
        m_Ctrl.tog1.NewIsOn = true;
    }

    public void SetMode(int num) => EventManager.OnHuiLuCiShu.BroadcastMessage(num);

    /// <summary>Other windows ask for other pets. Servers may leave the pet out.</summary>
    internal static bool IsAbout(Pet_newPetReHeating.response answer, PetInfo pet) =>
        answer.petIndex == 0 || answer.petIndex == pet.petIndex;

    internal static string? CaptionOf(int times) =>
        times switch { 1 => Text(TextId.ReheatOnce), 5 => Text(TextId.ReheatFiveTimes), 10 => Text(TextId.ReheatTenTimes), _ => null };

    /// <summary>Why a pet can't be heated again now, whatever the role has for it.</summary>
    internal static TextId WhyNot(PetInfo pet, Role role) =>
        role.petInfos.GetValueOrDefault(pet.petIndex) != pet ? TextId.NoSuchPet
        : role.roleAttr.status == (long)RoleStatus.BATTLE ? TextId.NoReheatInBattle
        : pet.petLock == 1 ? TextId.PetIsLocked : WhyWait(role);

    /// <summary>With the answer come other results: whoever heated again before it would never see them, and whoever kept one would get
    /// another than the one he chose.</summary>
    internal static TextId WhyWait(Role role) => Prompts.WhyWait(role.roleAttr.rid, nameof(Pet_newPetReHeating));

    /// <summary>What the question names before a batch: all that it takes, and what may be lost by it.</summary>
    internal static string CostOf(PetInfo pet, int times, bool keepsAura)
    {
        List<string> parts = [], lines = [];
        foreach (var (row, each) in PriceOf(pet)?.For(times, keepsAura) ?? [])
        {
            if (row is { itemId: > 0, itemNum: > 0 })
                parts.Add(Text(TextId.UsesItems, DataManager.Instance.GetItemNameById(row.itemId),
                    Common.m_Configs.GetConfig().ReheatNeed(times, each, pet.reheatTimes)));
            if (row.currencyType != 0)
                parts.Add(StringUtil.CurrecyToString((ECurrecyType)row.currencyType, row.currencyValue, MoneySize)!);
        }

        lines.Add(string.Join(Text(TextId.And), parts));
        if (pet.Growth.Or(pet.GrowthIn(Common.m_Configs).Most) == pet.Growth)
            lines.Add(Text(TextId.ReheatBringsNoGrowth));
        if (pet.petUseAruaId > 0 && !keepsAura)
            lines.Add(Text(TextId.ReheatMayTakeAura));
        if (pet.reHeatingSave is { Count: > 0 })
            lines.Add(Text(TextId.ReheatReplacesResults));
        return string.Join('\n', lines);
    }

    /// <summary>Whether a role has what so many reheats cost; if not, it hears why. The pets that some ask for are no part of it.</summary>
    internal static bool CanPay(PetInfo pet, int times, bool keepsAura, long rid)
    {
        var money = (PriceOf(pet)?.For(times, keepsAura) ?? []).Where(part => part.Row is { currencyType: not 0, currencyValue: >= 1 })
            .Select(part => ((ECurrecyType)part.Row.currencyType, (long)part.Row.currencyValue));
        return ThingsFor(pet, times, keepsAura).All(thing => CanGive(rid, thing.Item, thing.Number, TextId.MaterialsLacking))
            && Affords(rid, [.. money]);
    }

    /// <summary>Whether the things for one reheat are there.</summary>
    internal static bool HasThings(PetInfo pet, Belongings owned) =>
        PriceOf(pet) != null && ThingsFor(pet, 1, keepsAura: false).All(thing => owned.WhyNot(thing.Item, thing.Number, Aim.Use) == 0);

    internal static HuiluDefine? PriceOf(PetInfo pet) => Common.m_Configs.ReheatingOf(pet.imageId, pet.petStar);

    private static IEnumerable<(long Item, long Number)> ThingsFor(PetInfo pet, int times, bool keepsAura) =>
        (PriceOf(pet)?.For(times, keepsAura) ?? []).Where(part => part.Row is { itemId: >= 1, itemNum: >= 1 }).Select(part =>
            ((long)part.Row.itemId, (long)Common.m_Configs.GetConfig().ReheatNeed(times, part.EachTime, pet.reheatTimes)));
}
