/*
 * Turns the numbered notices of the server into sentences, countdowns and tips. A system notice is
 * tried first as the special kind 50, then as a countdown and last as a plain sentence, and the
 * first that fits ends the search. Team notices go through a table of their own, after which
 * OfOneself rewords the news if it is about the shown role. In these tables null means that
 * nothing is shown, so a new kind stays silent until it gets a row, except among the team notices,
 * where an unknown number is reported as a failure.
 */
namespace Client;

// What the server tells in numbers, told to the player in words.
public partial class GameMainHandler
{
    /// <summary>
    /// The kinds in CountDown and in SystemNotice don't overlap, and 50 is in neither. Keep it so
    /// when adding one: a kind that CountDown knows never reaches SystemNotice. A message without
    /// notifyArg is dropped, since the branches below take their numbers from it.
    /// </summary>
    public void OnSystemNotifyRequest(MessageRouteArg arg)
    {
        if (arg.notifyArg is not { } n)
            return;

        // This notice can come before the role is on map 889, so the countdown waits until its
        // record names that map. The other countdowns start at once, on whatever map the role is
        // on.
        if (arg.notifyType == 50)
            CallWaiter.CallBackByConditios(() => Me.roleAttr.map == 889,
                () => Common.ShowCountDown(Text(TextId.MeleeStarts), n.interval, 889, false));
        else if (CountDown(arg.notifyType) is { } counted)
            Common.ShowCountDown(Text(counted), arg.notifyType == 39 ? -99999 : n.interval, Me.roleAttr.map, false);
        else if (SystemNotice(arg.notifyType, n) is { } text)
            ShowTip(text);
    }

    public void TeamNotifyRequest(MessageRouteArg arg)
    {
        // Only the first entry is looked at. The list may be missing or empty; then about is null,
        // and the news is told as if it were about somebody else.
        var about = arg.teamInfos?.FirstOrDefault();
        var name = StringUtil.TypedName(about?.name);
        // Operations 1 and 2 also depend on arg.result: an accepted entry (1) says nothing, an
        // accepted invitation (2) does. The numbers that lead to null are known and silent on
        // purpose of this table, while one without a row, such as 9, ends in TeamActionFailed.
        TextId? text = arg.notifyOperate switch
        {
            1 => arg.result ? null : TextId.RefusedYourEntry,
            2 => arg.result ? TextId.AcceptedInvitation : TextId.RefusedInvitation,
            3 => TextId.SentOutOfTeam,
            4 => TextId.LeftTeam,
            5 => TextId.TeamDissolved,
            6 => TextId.LeaderLeft,
            7 => TextId.NewTeamLeader,
            8 => TextId.JoinedTeam,
            10 => TextId.RefusedYourRequest,
            11 => TextId.TeamIsFull,
            12 => TextId.RequestExpired,
            13 => TextId.NotALeader,
            0 or 14 or 15 or 17 or 20 => null,
            16 => TextId.CannotCallFighter,
            18 => TextId.RefusedToComeBack,
            19 => TextId.LeadershipAskedAlready,
            21 => TextId.YouAreNotInTeam,
            22 => TextId.LeaderRefusedRequest,
            23 => TextId.CameBackToTeam,
            24 => TextId.LeaderCannotStepOut,
            25 => TextId.RefusedLeadership,
            _ => TextId.TeamActionFailed,
        };
        // The sentence for a failure takes the operation's number where the others take a name, so
        // 9 is shown as 9. Operation 4 about the shown role becomes YouLeftTeam, about another
        // role it stays LeftTeam.
        if (text is { } id)
            Tip(about?.rid == Role.realCurLoginRid ? OfOneself(id) : id, id == TextId.TeamActionFailed ? arg.notifyOperate : name);
    }

    /// <summary>The same news for whom it is about.</summary>
    private static TextId OfOneself(TextId news) => news switch
    {
        TextId.SentOutOfTeam => TextId.YouWereSentOutOfTeam,
        TextId.LeftTeam => TextId.YouLeftTeam,
        TextId.LeaderLeft => TextId.YouLeadOnceLeft,
        TextId.NewTeamLeader => TextId.YouLead,
        TextId.JoinedTeam => TextId.YouJoinedTeam,
        TextId.CameBackToTeam => TextId.YouCameBackToTeam,
        _ => news,
    };

    private static void ShowTip(string text) => UITool.ShowRollTipMsgBox(text, isSendToChat: true);

    /// <summary>
    /// Null sends the notice on to SystemNotice. Kind 39 is counted down too, but its caller passes
    /// a fixed number instead of n.interval.
    /// </summary>
    private static TextId? CountDown(long kind) =>
        kind switch
        {
            8 => TextId.ManorWarStarts,
            11 => TextId.ManorWarRuns,
            39 => TextId.ActivityStarts,
            51 => TextId.UntilNextRound,
            _ => null,
        };

    /// <summary>
    /// Builds the sentence for a kind, or null where there is none or a guard fails: 41 speaks only
    /// for currencies 1, 2, 3 and 8, and 47 only if the ride is configured. Kinds 32 and 33 count
    /// on from the first of four texts, so type 3 gives LifeGrowthRaised + 2; those four must stay
    /// consecutive and in order in TextId. Kind 49 leaves the choice of text to FreeNotice, where
    /// type -1 goes before whatever isStr says.
    /// </summary>
    private static string? SystemNotice(long kind, CommonNotifyArg n) => kind switch
    {
        1 => Text(TextId.SatDownToRest),
        3 => Text(TextId.RidingLevelUp, n.rideLevel),
        4 => Text(TextId.RebornAgain, PetAt(n.petIndex), n.trans),
        5 => Text(TextId.PetPlacesAreFull),
        6 => Text(TextId.BagHasFilled),
        7 => Text(TextId.TeamIsInBattle),
        10 => Text(TextId.FamilyTookManor, Manor(n.manorId)),
        12 => Text(TextId.ManorWarIsOver),
        13 => Text(TextId.FamilyLostManor, Manor(n.manorId)),
        15 => Text(TextId.SomebodyFound, PetAt(n.petIndex), Item(n.itemId), n.itemNum),
        17 => Text(TextId.JoinedFamily, StringUtil.TypedName(n.name)),
        18 => Text(TextId.LeftFamily, StringUtil.TypedName(n.name)),
        19 => Text(TextId.NewFamilyLeader, StringUtil.TypedName(n.name)),
        20 => Text(TextId.SentOutOfFamily),
        21 => Text(TextId.FamilyBuildingLevelUp, Building(n), n.level),
        22 => Text(TextId.BuildingTasksADay, Building(n), FamilyRow(n)?.buildTaskCount ?? 0),
        23 => Text(TextId.BuildingPointsAdded, Building(n), n.point),
        24 => Text(TextId.FamilyActivityGained, n.point),
        25 => Text(TextId.FamilyActivityTooLow),
        26 => Text(TextId.Gained, DataManager.Instance.GetItemNameById(n.itemId)),
        27 => Text(TextId.GainedPetNotice, DataManager.Instance.GetPetNameById(n.petId)),
        28 => Text(TextId.GainedWithPicture, Common.GetCurrencyTypeImage((RewardType)n.currency), n.price),
        29 => Text(TextId.NotUsableHere),
        30 => Text(TextId.HungryInMinutes, PetAt(n.petIndex), n.time),
        31 => Text(TextId.IsFull, PetAt(n.petIndex)),
        32 when n.type is >= 1 and <= 4 => Text(TextId.LifeGrowthRaised + n.type - 1, PetAt(n.petIndex)),
        33 when n.type is >= 1 and <= 4 => Text(TextId.LifeGrowthIsHighest + n.type - 1, PetAt(n.petIndex)),
        34 => Text(TextId.EggNotHatched),
        35 => Text(TextId.Hatched, Singleton<PetLogic>.Instance.GetPetNameById(n.petId)),
        36 => Learnt(n.petIndex, n.skillId, n.skillLevel, Common.dispatchRid),
        37 => Text(TextId.FusionTakesMinutes, PetAt(n.petIndex), n.time),
        38 => Text(TextId.EntriesLeftToday, Map(n.map), n.count),
        40 => Text(TextId.ReceivedItems, DataManager.Instance.GetItemNameById(n.itemId), n.itemNum),
        41 when n.currency
            is 1 or 2 or 3
                or 8 => Text(n.currency switch
                {
                    1 => TextId.ReceivedDiamonds,
                    2 => TextId.ReceivedGold,
                    3 => TextId.ReceivedStones,
                    _ => TextId.ReceivedBoundDiamonds,
                }, n.point),
        42 => Text(TextId.TaskFinished, DataManager.Instance.GetTaskName(n.itemId)),
        44 => Text(TextId.GainedScore, n.point),
        46 => Text(TextId.HasItems, Item(n.itemId), n.itemNum),
        47 when Common.m_Configs.GetRideByID((int)n.price) != null =>
            Text(TextId.GainedMount, DataManager.Instance.GetRideShowName(n.price)),
        48 => Text(TextId.CannotChangeMap),
        49 => FreeNotice(n),
        _ => null,
    };

    /// <summary>A sentence whose text the server names itself.</summary>
    private static string? FreeNotice(CommonNotifyArg n) => (n.type, n.isStr) switch
    {
        (-1, _) => Text((TextId)n.point, Common.m_Configs.GetItemByID(n.itemId)?.imageId ?? 0,
            DataManager.Instance.GetItemNameById(n.itemId), n.itemNum),
        (_, 3) => Text((TextId)n.point, DataManager.Instance.GetPetNameById(n.petId)),
        (_, 2) => Common.m_Configs.GetFamilyManorByID(n.rid) is { } manor
            ? Text((TextId)n.point, Text(manor.name, 0, "", 0, true), n.itemId, n.itemNum) : null,
        (_, 1) => Text((TextId)n.point, n.str1 ?? "", n.str2 ?? "", n.str3 ?? ""),
        _ => Text((TextId)n.point, n.rid, n.itemId, n.itemNum),
    };

    /// <summary>
    /// The pet is looked up for the role in rid, which kind 36 fills with Common.dispatchRid. A
    /// skill without a configured row gets an empty icon name instead of failing.
    /// </summary>
    private static string Learnt(long pet, long skill, long level, long rid) => Text(TextId.LearntSkill,
        Singleton<PetLogic>.Instance.GetPetName(pet, rid), DataManager.Instance.GetSkillName(skill, level),
        Common.m_Configs.GetSkillByID(skill)?.skillIcon ?? "");

    /// <summary>
    /// Reads Common.dispatchRid at the moment of the call, so the sentence has to be built while
    /// the message is handled, not in a delayed callback.
    /// </summary>
    private static string PetAt(long petIndex) => Singleton<PetLogic>.Instance.GetPetName(petIndex, Common.dispatchRid);
    private static string Item(long itemId) => Singleton<ItemLogic>.Instance.GetItemName(itemId);
    /// <summary>
    /// An unknown manor gives an empty name, and the sentence around it is still shown.
    /// </summary>
    private static string Manor(long id) => Common.m_Configs.GetFamilyManorByID(id) is { } row ? Text(row.name) : "";
    private static string Map(long id) => DataManager.Instance.GetMapName((int)id);
    /// <summary>
    /// Null if no row fits the building type. Kind 22 then tells of 0 tasks, and Building gives an
    /// empty name.
    /// </summary>
    private static FamilyDefine? FamilyRow(CommonNotifyArg n) => Common.m_Configs.GetFamilyBybuildType((guildBuildType)n.buildType);
    private static string Building(CommonNotifyArg n) => FamilyRow(n) is { } row ? Text(row.buildName, 0, "gold", 0) : "";
}
