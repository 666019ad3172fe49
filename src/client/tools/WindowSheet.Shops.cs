/*
 * Hands Samples.Of the parameters for shop, exchange, quiz and confirmation windows. The ids of
 * the people are constants at the top and need matching rows wherever the windows look them up.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>People of the sample world who sell, swap, make, teach and ask.</summary>
    private static void MakeTrade()
    {
        const int smith = 7204, teacher = 7007, oldLady = 7008, storyteller = 7012, alchemist = 7013, scholar = 7010;
        Samples.Of(() => new UINpcCommonStoreScreenParam(smith));
        Samples.Of(() => new UIPetSkillStoreScreenParam(teacher));
        Samples.Of(() => new UINpcVideoScreenParameter(storyteller));
        Samples.Of(() => new UIDuiHuanScreenParam(oldLady));
        Samples.Of(() => new UINPCCommonCombinScreenParam(alchemist));
        Samples.Of(() => new UINPCAnswerScreenParameter(4, scholar, new()));
        // The initializer sets rate after the constructor has run.
        Samples.Of(() => new UIDuiHuanFangRuScreenParameter(3015, 2, null) { rate = 20 });
        Samples.Of(() =>
            new UISameItemSelecterScreenParam(new() { ctype = DataManager.ECombinItem.Pet, id = ExchangeNeed.AnyPet },
                0, Singleton<Role>.Instance));
        Samples.Of(() =>
            new UISelectPetMsgBoxScreenParam(null, 0, 0, ShowPetType.bag, StatusType.noOperability, TextId.ChoosePet, 0, false));
        // The question is put together when the lambda runs: the template takes the price of 2000
        // Stone as text, the name of item 3015 and the amount 2, in that order.
        Samples.Of(() =>
            new UIConfirmMsgBoxScreenParam(Text(TextId.AskToBuyFor, StringUtil.CurrecyToString(ECurrecyType.Stone, 2000)!,
                DataManager.Instance.GetItemNameById(3015), 2), null, null, EBoxStyle.YesNo, isCanClose: true));
        Samples.Of(() => new UIFamilyTimeScreenParameter(new() { manorId = 2, nextFightTime = 1798632000 }));
    }
}
