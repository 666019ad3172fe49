namespace Client;

public static partial class Prompts
{
    public static partial void Tip(string text, bool inChat) => UITool.ShowRollTipMsgBox(text, inChat);
    public static partial bool HasJustTipped() => GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>()?.IsFresh
        ?? GameUIManager.Instance.IsLoading(typeof(UIRollTipMsgBoxScreen));
    public static partial void Tell(string text) => UITool.ShowTipMsgBox(text);

    public static partial void Ask(string question, Action<EResult> answered, EBoxStyle style, bool isCanClose) =>
        GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(question, answered, null, style, isCanClose),
            isAsycLoad: true);

    public static partial void AskFor(string? asker, TextId question, long rid, Action<bool> answered)
    {
        var (name, end) = (StringUtil.TypedName(asker), (Role.SaidAt ?? Clock.Now) + Company.SecondsToAnswer);
        if (!IsOpen())
            return;
        GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(Text(question, name),
            answer => answered(answer == EResult.Yes), () => answered(false),
            question == TextId.AskToSpar ? EBoxStyle.Yes : EBoxStyle.YesNo, isCanClose: true)
        { IsPossible = IsOpen, IsAskedByOther = true }, isAsycLoad: true);

        bool IsOpen()
        {
            if (!IsInTime())
                return false;
            var (trade, isAboutTrade) = (GameUIManager.Instance.GetUI<UITradingScreen>(), question == TextId.AskToTrade);
            if (MultiDataMgr<Role>.GetEx(rid).roleAttr.IsAtPeace && trade == null)
                return true;
            // Where both had asked, they trade already.
            if (isAboutTrade && trade?.Partner == asker)
                return false;
            answered(false);
            Tip(isAboutTrade ? TextId.DeclinedTradeForYou : TextId.DeclinedDuelForYou, name);
            return false;
        }

        bool IsInTime()
        {
            if (Clock.Now >= end)
                Tip(TextId.AnsweredTooLate, name);
            return Clock.Now < end;
        }
    }

    /// <summary>Whether a role has the money. Whose hasn't reads how much it takes, and where to get it.</summary>
    public static bool Affords(long rid, params (ECurrecyType Money, long Amount)[] price) => Affords(rid, TextId.TooPoor, price);

    /// <summary>The same with words of its own before that.</summary>
    public static bool Affords(long rid, TextId poor, params (ECurrecyType Money, long Amount)[] price) =>
        poor == TextId.CurrencyLacking ? IsFine(Lack(rid, TextId.CurrencyAndItsSource, price)) : Affords(rid, Told(poor), price);

    public static bool Affords(long rid, string? poor, params (ECurrecyType Money, long Amount)[] price) =>
        Lack(rid, TextId.SumAndItsSource, price) is not { } lack || IsFine(poor + lack);

    private static string? Lack(long rid, TextId sum, (ECurrecyType Money, long Amount)[] price) =>
        MultiDataMgr<Role>.GetEx(rid).roleAttr.Lacking(price) is var (money, amount)
            ? LanguageUtil.InBothScripts(sum, money.Picture!, amount, Told(money.Source) ?? "") : null;

    /// <summary>Whether a role can give so many of a thing. Whoever can't reads what it takes, and where to get it, perhaps with
    /// other words before that.</summary>
    public static bool CanGive(long rid, long item, long number, TextId lacking = 0) => IsFine(WhyNotGive(rid, item, number, lacking));

    public static string? WhyNotGive(long rid, long item, long number, TextId lacking = 0)
    {
        var lack = MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNot(item, number, Aim.Use);
        var data = DataManager.Instance;
        return lack != TextId.ItemsMissing ? Told(lack) : Told(lacking)
            + LanguageUtil.InBothScripts(TextId.TicketAndItsSource, data.GetItemNameById(item), number, data.GetSource(item));
    }

    /// <summary>Asks as long as it can be done, which may end while the player thinks. What finds that out tells him why.</summary>
    public static void Ask(string question, Func<bool> isPossible, Action yes, EBoxStyle style = EBoxStyle.YesNo) =>
        Ask(() => question, isPossible, yes, style);

    /// <summary>For a question with a price, a chance or a number that may change while it stands, or while an answer is missing: it
    /// always says what holds, and the yes is to that.</summary>
    public static void Ask(Func<string> question, Func<bool> isPossible, Action yes, EBoxStyle style = EBoxStyle.YesNo)
    {
        if (isPossible())
            GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(new UIConfirmMsgBoxScreenParam(question(), answer =>
            {
                if (answer == EResult.Yes) yes();
            }, null, style, isCanClose: true)
            { IsPossible = isPossible, Words = question }, isAsycLoad: true);
    }

    public static void Ask(string question, Func<TextId> whyNot, Action yes, EBoxStyle style = EBoxStyle.YesNo) =>
        Ask(question, () => IsFine(whyNot()), yes, style);

    /// <summary>Pets that their owner gives away for good.</summary>
    public static void AskToHandIn(Role owner, List<PetInfo> pets, Func<PetInfo, TextId> whyNot, Action yes) =>
        Ask(Text(TextId.AskToHandPetOver, Singleton<PetLogic>.Instance.GetNamesAndLevels(pets)),
            () => pets.ConvertAll(pet => owner.petInfos.TryGetValue(pet.petIndex, out var held) ? whyNot(held) : TextId.NoSuchPet)
                .Find(fault => fault != 0), yes);

    /// <summary>What is known only by its place, or as the next one, may be another thing once these are answered.</summary>
    public static TextId WhyWait(long rid, params string[] changes) =>
        Array.Exists(changes, change => Common.m_ThreadPoolMgr.IsAwaited(rid, change)) ? TextId.HandlingData : 0;

    /// <summary>Tells the player what stands against something, if anything does.</summary>
    public static bool IsFine(TextId fault) => IsFine(Told(fault));

    public static bool IsFine(string? fault)
    {
        if (fault != null)
            Tip(fault, inChat: true);
        return fault == null;
    }

    /// <summary>What stands against something in words, or null.</summary>
    public static string? Told(TextId fault) => fault == 0 ? null : LanguageUtil.InBothScripts(fault);

    /// <summary>Whoever lacks the money hears it before he is asked.</summary>
    public static void AskToPay(string question, (ECurrecyType Money, long Amount)[] price, long rid, Action yes,
        Func<TextId>? whyNot = null, EBoxStyle style = EBoxStyle.YesNo, TextId poor = TextId.TooPoor) =>
        Ask(question, () => IsFine(whyNot?.Invoke() ?? 0) && Affords(rid, poor, price), yes, style);

    public static void AskToPay(string question, ECurrecyType money, long price, long rid, Action yes, Func<TextId>? whyNot = null,
        EBoxStyle style = EBoxStyle.YesNo, TextId poor = TextId.TooPoor) =>
        AskToPay(question, [(money, price)], rid, yes, whyNot, style, poor);

    /// <summary>For what costs something else each time.</summary>
    public static void AskToPay(Func<string> question, Func<(ECurrecyType Money, long Amount)> price, long rid, Action yes,
        Func<TextId>? whyNot = null, EBoxStyle style = EBoxStyle.YesNo, TextId poor = TextId.TooPoor) =>
        Ask(question, () => IsFine(whyNot?.Invoke() ?? 0) && Affords(rid, poor, price()), yes, style);

    public static partial void AskNumber(Func<long> number, Action<long> typed) =>
        GameUIManager.Instance.OpenUI<UIInputNumberPopupScreen>(new UIInputNumberPopupParameter(true) { number = number, typed = typed });

    public static partial void ShowWait(string text, float seconds) =>
        GameUIManager.Instance.OpenUI<UINetMsgScreen>(new UINetMsgScreenParam(text, seconds));
    public static partial void ShowLostLine(string text, Action putAway, Action leave) =>
        GameUIManager.Instance.OpenUI<UINetMsgScreen>(new UINetMsgScreenParam(text, 2) { putAway = putAway, leave = leave });
    public static partial void EndWait() => GameUIManager.Instance.CloseUI<UINetMsgScreen>();
    public static partial void CloseLoading() => GameUIManager.Instance.CloseUI<UILoadingScreen>();
}
