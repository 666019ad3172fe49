/*
 * Fills the experience, loyalty and count fields of a pet box and runs its loyalty buttons. The
 * Show methods take a null pet as an empty box and clear their texts. BindLoyalty is called once
 * per window; each click reads the shown pet anew, rules out changes that would do nothing, and
 * sends the request after the price was agreed to or found affordable.
 */
namespace Client;

/// <summary>What both boxes of the pet window show and do beside skills.</summary>
public static class PetBox
{
    private const int Raise = 1, Lower = 2, PriceSize = 24;

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    public static void ShowExperience(PetInfo? pet, Image bar, Label text)
    {
        (bar.Fill, text.Text) = (0, "");
        if (pet == null)
            return;
        // The bar is set for a grown pet too, but its text stays empty. A pet with 120 of 100 that
        // waits for a watch shows "120/100" and the hint; with 80 it shows the numbers alone.
        bar.Fill = Pets.ShareOfExp(pet);
        var next = Pets.GetNextLevelExp((int)pet.level);
        if (!Pets.IsGrown(pet))
            text.Text = $"{pet.exp}/{next}" + (pet.WaitsForWatch && pet.exp >= next ? $" {Text(TextId.WatchBeforeGrowth)}" : "");
    }

    public static void ShowLoyalty(PetInfo? pet, Label text, ButtonBase add, ButtonBase minus)
    {
        text.Text = $"{pet?.allegiance}";
        add.SetActiveEx(pet != null);
        minus.SetActiveEx(pet != null);
    }

    public static void ShowCounts(PetInfo? pet, Label melt, Label allGrow, Label power, UISetProperty property)
    {
        melt.Text = $"{pet?.reheatTimes}";
        power.Text = $"{pet?.score}";
        allGrow.Text = pet == null ? "" : $"{Pets.CaclePetGrow(pet):F2}";
        property.SetProperty(pet);
    }

    /// <summary>
    /// Buttons that raise and lower a pet's loyalty, paid by the role that owns it. The first step names the price;
    /// whoever agreed isn't asked again while the window is open.
    /// </summary>
    public static void BindLoyalty(Scope scope, ButtonBase add, ButtonBase minus, Func<(PetInfo?, Role?)> shown)
    {
        // Both buttons share this flag, so agreeing to raise also covers lowering later. It starts
        // anew with each call of BindLoyalty.
        var isAgreed = false;
        scope.On(add.Clicked, () => Change(Raise));
        scope.On(minus.Clicked, () => Change(Lower));

        void Change(int action)
        {
            if (shown() is not ({ } pet, { roleAttr.rid: var rid }))
            {
                Tip(TextId.ChoosePetFirst);
                return;
            }

            // An unchanged value after the step means the pet is already at that end, so nothing
            // is sent or paid. An egg gets its own text first, whatever its loyalty.
            if (pet.isFusionEgg || pet.LoyaltyAfter(action == Raise) == pet.allegiance)
            {
                Tip(pet.isFusionEgg ? TextId.EggMustHatchFirst : action == Raise ? TextId.LoyaltyIsHighest : TextId.LoyaltyIsLowest);
                return;
            }

            var price = Common.m_Configs.GetConfig().changeZc!;
            var money = (ECurrecyType)price.currencyType;
            if (!isAgreed)
            {
                var sum = StringUtil.CurrecyToString(money, price.currencyValue, PriceSize);
                // The flag is set only in the callback for consent, so a declined question comes
                // again at the next click. After consent only the means are checked.
                AskToPay(Text(TextId.AskToChangeLoyalty, sum ?? ""), money, price.currencyValue, rid, () =>
                {
                    isAgreed = true;
                    Send();
                }, poor: TextId.CurrencyLacking);
            }
            else if (Affords(rid, TextId.CurrencyLacking, (money, price.currencyValue)))
            {
                Send();
            }

            // Uses the pet and role read at the click, even if the window has moved on to another
            // pet while the question was open.
            void Send() => ClientSendProtocolMsg.SendNewPetAllegiance(pet.petIndex, action, rid);
        }
    }
}
