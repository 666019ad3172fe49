/*
 * Carries out a dialog answer according to the word in its script row. TaskFuncHandler picks the
 * case: some words open a window, some send the interaction to the server, some first ask for a
 * payment, a pet or the answer to a question, and a few do nothing. The interaction argument is
 * built once at the start and handed on to whichever helper sends it later. WhyNotLeave stands
 * apart from this path and only gives the reason why a role can't travel or be reborn.
 */
namespace Client;

// What the answers do, by the word that stands behind them.
public partial class DialogButton
{
    private long NpcId => menuButtonInfo.npcId;

    public void TaskFuncHandler(NpcScriptDefine? row)
    {
        var func = row?.script?.func;
        if (string.IsNullOrEmpty(func))
            return;

        // Gathered from the button now, because the paths that ask the player something send it
        // only after he has answered.
        var arg = new NpcInteractArgInfo
        {
            scriptId = menuButtonInfo.serverScirptId,
            taskId = menuButtonInfo.taskId,
            isPetNpc = menuButtonInfo.isPetNpc,
            npcExtraId = menuButtonInfo.npcExtraId,
            npcExtraType = menuButtonInfo.npcExtraType,
        };
        switch (func)
        {
            case "moBaiFunction":
                ClientSendProtocolMsg.SendMobaiRechargeNpc(menuButtonInfo.npcExtraId, dialogScreen.ShownRid);
                break;
            case "transferRole" or "fightBattle":
                // The check itself shows the tips about the cost, so the player sees them whether
                // or not the request goes out.
                if (ExNpcScriptCondition(row!))
                    ClientSendProtocolMsg.SendNpcInteract(NpcId, arg, dialogScreen.ShownRid);
                break;
            case "taskFinish":
                FinishTask(arg);
                break;
            case "NpcAnwser":
                // Topics already answered are taken out before one is drawn. If none remain, the
                // player gets a tip; null, from an npc that isn't in the tables, goes on to Quiz
                // and is logged there.
                var open = Tables.GetNpcByID(NpcId)?.topicArg.ConvertAll(id => (long)id)
                    .Except(dialogScreen.Shown.answeredTopics).ToList();
                if (open is { Count: 0 })
                    Tip(TextId.AllAnsweredToday);
                else
                    Quiz(open, arg);
                break;
            case "addBeautyBuff" or "addLuckBuff":
                AskForBuff(arg);
                break;
            case "joinBus" or "joinAirPlan":
                AskForRide(arg);
                break;
            // If no cave belongs to this script, the condition fails and the word falls through to
            // the default case, which sends the interaction.
            case "enterDungeo" when Tables.MowangFuben.Find(cave => cave.actionNpc.npcScId == row!.ID) is { } cave:
                Open<UIFuBenScreen>(new UIFuBenScreenParameter(cave.ID));
                break;
            case "itemPetCompose":
                Open<UINPCCommonCombinScreen>(new UINPCCommonCombinScreenParam(NpcId));
                break;
            case "itemShopSell":
                Open<UINpcCommonStoreScreen>(new UINpcCommonStoreScreenParam(NpcId));
                break;
            case "studyPetSkill":
                Open<UIPetSkillStoreScreen>(new UIPetSkillStoreScreenParam(NpcId));
                break;
            case "watchVideos":
                Open<UINpcVideoScreen>(new UINpcVideoScreenParameter(NpcId));
                break;
            case "watchFamilyBattle":
                Open<UIVideoScreen>(new UIVideoScreenParam(EVideoMode.Live));
                break;
            case "killItem":
                Open<UIItemCombinScreen>(new UIItemCombinScreenParameter(EUIItemCombinType.Equip));
                break;
            case "openPetDepot":
                Open<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Warehouse, -1));
                break;
            case "openItemDepot":
                Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Repository));
                break;
            case "swapSpiritStone":
                Open<UISwapSpiritStoneScreen>();
                break;
            case "manorOwnerInfo" or "manorWarInfo":
                Open<UINpcManorLogScreen>();
                break;
            case "transmigraPet":
                ChoosePet(OnSelectTransmigraPet, row!.script!.trans, row.script.needPetLevel, several: false);
                break;
            case "petRecycle":
                ChoosePet(OnSelectPet, 0, 0, several: true);
                break;
            // Listed so that these words don't reach the default case and send an interaction.
            case "newItemMake" or "killPet" or "petFusion":
                break;
            // Stands after the named words and takes the word itself as the window's name, so a
            // further window of this kind needs no case of its own. The match is case-sensitive.
            case var window when window.EndsWith("Screen", StringComparison.Ordinal):
                GameUIManager.Instance.OpenUI(window);
                break;
            default:
                ClientSendProtocolMsg.SendNpcInteract(NpcId, arg, dialogScreen.ShownRid);
                if (arg.scriptId == (long)NpcConst.NpcResetScript)
                    Tip(TextId.SatDownToRest);
                break;
        }
    }

    /// <summary>Names what the answer costs; true if the role has it.</summary>
    public bool ExNpcScriptCondition(NpcScriptDefine row)
    {
        // Entries that ask for fewer than one piece are dropped here, so they neither show a tip
        // nor count in the result.
        var (items, ticket, prices) = (Singleton<ItemLogic>.Instance, row.script!.itemId,
            row.anwserinfo.OrEmpty().Where(a => a.needItemNum >= 1).ToList());
        if (ticket >= 1)
            Tip(TextId.TicketNeeded, items.GetItemName(ticket), 1);
        // All costs are named before any is tested, so the player hears the whole list even if the
        // first thing is missing. needAllItem only adds a tip and takes no part in the result.
        foreach (var price in prices)
        {
            if (price.needItemId >= 1)
                Tip(TextId.TicketNeeded, items.GetItemName(price.needItemId), price.needItemNum);
            if (price.needAllItem >= 1)
                Tip(TextId.EachMemberNeeds, items.GetItemName(price.needAllItem), price.needItemNum);
        }

        // An id below 1 asks for nothing and passes. TrueForAll is true for an empty list, so a
        // row without costs or ticket succeeds.
        return prices.TrueForAll(p => p.needItemId < 1 || items.CheckItemNum(p.needItemId, p.needItemNum, dialogScreen.ShownRid))
            && (ticket < 1 || items.CheckItemNum(ticket, 1, dialogScreen.ShownRid));
    }

    private void AskForBuff(NpcInteractArgInfo arg)
    {
        // The first entry with a buff is the offer; without one, nothing is asked or sent.
        if (Tables.GetNpcByID(NpcId)?.npcArgs.Find(offer => offer.addBuff > 0) is not { } offer)
            return;
        // If the role doesn't have the buff, the left side is null and the comparison false, so
        // the question is asked. The same goes for a buff whose time is over.
        if (dialogScreen.Shown.roleAttr.newRolebuffs.OrEmpty().GetValueOrDefault(offer.addBuff)?.buffOverTime > Role.serverTime)
            Tip(TextId.BuffStillWorks);
        else
            AskToPay(price => Text(TextId.AskForBuff, DataManager.Instance.GetBuffName(offer.addBuff), offer.buffTime / 60, price,
                DataManager.Instance.GetBuffDes(offer.addBuff)), arg, ((ECurrecyType)offer.currency, offer.price));
    }

    private void AskForRide(NpcInteractArgInfo arg)
    {
        if (Tables.GetNpcByID(NpcId) is { airBusArg: not null } driver)
        {
            // The goal is the last stop on the way. Without any stops, the name of map 0 is looked
            // up.
            var goal = DataManager.Instance.GetMapName(driver.airBusWay.OrEmpty().LastOrDefault()?.map ?? 0);
            AskToPay(price => Text(TextId.AskForRide, price, goal), arg, driver.Fare);
        }
    }

    /// <summary>Whoever serves takes the money at once, so the price is named before he hears of it.</summary>
    private void AskToPay(Func<string, string> question, NpcInteractArgInfo arg, params (ECurrecyType Kind, long Amount)[] price)
    {
        // Copied before the question is shown, since the button or the dialog may stand for
        // another npc or role by the time the player agrees.
        var (npc, rid) = (NpcId, dialogScreen.ShownRid);
        // Parts without an amount are left out of the text, but the full price is still passed on.
        // Several parts are joined with nothing between them.
        Prompts.AskToPay(question(string.Concat(price.Where(part => part.Amount > 0)
            .Select(part => StringUtil.CurrecyToString(part.Kind, part.Amount)))), price, rid,
            () => ClientSendProtocolMsg.SendNpcInteract(npc, arg, rid));
    }

    /// <summary>Who can't go anywhere now, or live once more, hears it before he is asked whether he wants to; nothing if he can.</summary>
    private string? WhyNotLeave(NpcScriptDefine? row) => row?.script?.func switch
    {
        "joinBus" or "joinAirPlan" or "enterDungeo" when Traveller.IsLed => Text(TextId.LeaderGoesFirst),
        "transferRole" when Traveller.IsTeamMember() => Text(TextId.NotWhileFollowing),
        "transferRole" when Traveller.level < row.script.level => Text(TextId.PlaceNeedsLevel, row.script.level),
        "trans" when Traveller.trans >= row.script.trans => Text(TextId.NoMoreLives, row.script.trans),
        _ => null,
    };

    /// <summary>
    /// The role that WhyNotLeave judges. Its cases run in order, so following a team is reported
    /// before a level that is too low. The limits differ: with a needed level of 30, level 30
    /// passes, while a trans equal to the script's limit is already refused.
    /// </summary>
    private RoleAttr Traveller => dialogScreen.Shown.roleAttr;

    /// <summary>
    /// Talks and fights finish with the interaction itself, while handing in a pet or answering a
    /// question opens a window that receives arg. Other types, and a task missing from the tables,
    /// do nothing.
    /// </summary>
    private void FinishTask(NpcInteractArgInfo arg)
    {
        const int talk = 1, fight = 2, handInPet = 7, question = 9;
        var task = Tables.GetTaskByID((int)menuButtonInfo.taskId);
        switch (task?.type)
        {
            case talk or fight:
                ClientSendProtocolMsg.SendNpcInteract(NpcId, arg, dialogScreen.ShownRid);
                break;
            case handInPet:
                Open<UIPutInPetScreen>(new UIPutInPetScreenParameter(PutInType.Radio, NpcId, arg));
                break;
            case question:
                Quiz(task.taskTopic?.ConvertAll(id => (long)id), arg);
                break;
        }
    }

    /// <summary>
    /// Draws one topic at random for the answer window. Null and an empty list both end in the log,
    /// so no index is drawn from an empty list.
    /// </summary>
    private void Quiz(List<long>? topics, NpcInteractArgInfo arg)
    {
        if (topics is { Count: > 0 })
            Open<UINPCAnswerScreen>(new UINPCAnswerScreenParameter(topics[Rng.Int(0, topics.Count)], NpcId, arg));
        else
            Log.Error($"npc {NpcId} has no questions to ask");
    }

    private static void Open<S>(ScreenParameter? p = null) where S : ScreenBase => GameUIManager.Instance.OpenUI<S>(p, isAsycLoad: true);

    /// <summary>
    /// The callback gets the chosen pet. For transmigraPet, trans and level come from the script
    /// and one pet is chosen; petRecycle passes 0 for both and allows several.
    /// </summary>
    private void ChoosePet(Action<long, long, bool, string> chosen, long trans, long level, bool several) =>
        Open<UISelectPetMsgBoxScreen>(new UISelectPetMsgBoxScreenParam(chosen, trans, level, ShowPetType.bag, StatusType.operability,
            TextId.ChoosePet, dialogScreen.ShownRid, several));
}
