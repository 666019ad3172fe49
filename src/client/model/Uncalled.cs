/*
 * Adds lookups, message unpackers and small conversions to the partial logic classes. The
 * unpackers cast a SprotoTypeBase to the one message type they expect and copy its fields into a
 * new MessageRouteArg, so a message of another type throws InvalidCastException. The lookups read
 * shared state from the singletons, the current role or the configuration, and mostly answer with
 * an empty string, null, 0 or -1 when there is nothing to find. Pet fusion combines two pets'
 * types with one element drawn from each.
 */
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using System.Text;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class AOIHandler
{
    public void Handle() { }
}

public partial class ChatLogic
{
    public MessageRouteArg? OnChatHeartResponse(Chat_Heart.response answer) => null;

    /// <summary>
    /// Takes the type before the rid, but RichTextLinkSet wants the rid first. Both are numbers, so
    /// mind the order when changing either. The overload it calls puts the link and num into the
    /// text and stores it as a local line.
    /// </summary>
    public static void SendToChatMsg(string str, int type, long rid, int index, long id, long num) =>
        SendToChatMsg(str, new RichTextLinkSet(rid, type, index, id, ""), num);
}

public partial class FriendLogic
{
    /// <summary>
    /// Looks the rid up as a key of the one shared friend list, so the answer is about that list's
    /// owner and not about some other role.
    /// </summary>
    public bool IsFriend(long rid) => Singleton<Friend>.Instance.m_FirendList.ContainsKey(rid);
}

public partial class GuildLogic
{
    public MessageRouteArg? OnGuildCreateResponse(Guild_CreateGuild.response answer, long rid) => null;
    public MessageRouteArg? OnGuildNotifyResponse(Guild_GuildNotify.request told, long rid) => null;
    public MessageRouteArg? OnExitManorFightResponse(Guild_ExitManorFight.response answer, long rid) => null;

    /// <summary>
    /// Counts on each call, so it follows changes to the member list; an empty list gives 0.
    /// </summary>
    public int GetOnlineCount() => Singleton<GuildMemberInfo>.Instance.m_GuildMemberInfos.Values.Count(member => member.memberOnline);

    public MessageRouteArg? OngetFamilyBattleInfo(SprotoTypeBase msg, long rid) =>
        new() { FamilyBattleType = ((Other_getFamilyBattleInfo.response)msg).familyBattleInfo };

    /// <summary>
    /// The distance of the job from LEADER is added to PostLeader, so the post names must follow
    /// each other in TextId in the same order as the jobs. LEADER itself adds 0, the next job 1. A
    /// job outside the range gets the text for no post.
    /// </summary>
    public string GetGuildJobNameByType(GuildJob job) =>
        Text(job is >= GuildJob.LEADER and <= GuildJob.NORMAL ? TextId.PostLeader + (job - GuildJob.LEADER) : TextId.NoPost);
}

public partial class LoginLogic
{
    public static int getSystem() => DataManager.Instance.getSystem();
}

public partial class PartnerLogic
{
    /// <summary>
    /// Keys count from 1 while the enum value is used as it stands: a type with the value 0 becomes
    /// partner_1. A type outside the range gives an empty string.
    /// </summary>
    public string GetPartnerTypeString(PartnerType type) =>
        type is >= PartnerType.ATTACK and <= PartnerType.ASSIST ? $"partner_{(int)type + 1}" : "";
}

public partial class PetMixInfo
{
    /// <summary>The kind of pet that comes out, -1 for pets that can't be fused. One of several elements is drawn.</summary>
    public int GetPetFusionCode(PetInfo mainPetInfo, PetInfo subPetInfo)
    {
        // Both types must be known before elements are drawn, so a pair that fails here uses up no
        // random number.
        if (TypeOf(mainPetInfo) is not { } main || TypeOf(subPetInfo) is not { } sub)
            return -1;
        // KindOf may still find no result for the pair, and its null becomes -1 as well. As the
        // elements may be drawn, the same two pets can give different kinds on different calls.
        return Fusion.KindOf(main, sub, Element(mainPetInfo), Element(subPetInfo)) ?? -1;
    }

    /// <summary>The skills that both hand down.</summary>
    public List<SkillInfo> GetPetFusionSkill(long mainPetIndex, long subPetIndex) =>
        [.. new[] { mainPetIndex, subPetIndex }.SelectMany(index => Singleton<PetLogic>.Instance.GetPetInfo(index)?.skills ?? [])
            .Where(s => Common.m_Configs.GetSkillBattleByID(s.BattleId) is { inherited: true })];

    private static int Element(PetInfo pet)
    {
        // The list must hold at least one element, since one is taken from it in either case.
        var own = ElementsOf(pet);
        // A sole element is taken without asking Rng. The upper bound is the count, so the draw
        // has to exclude it to stay a valid index.
        return own.Count == 1 ? own[0] : own[Rng.Int(0, own.Count)];
    }
}

public partial class RankLogic
{
    public MessageRouteArg? OnGetRankResponse(SprotoTypeBase msg, long rid)
    {
        var rank = (Rank_GetRank.response)msg;
        return new()
        {
            rankType = rank.rankType,
            rankInfo = rank.rankInfo,
            rankPetImageList = rank.petImageList,
            rankPetIdList = rank.petIdList,
            rankPetSubSub = rank.isSubSub,
        };
    }

    public MessageRouteArg? OnNewGetActivityRankResponse(SprotoTypeBase msg, long rid)
    {
        var rank = (Other_GetActivityRank.response)msg;
        // The ranking and its flags travel together, so a receiver can decide from one answer both
        // what to list and whether the activity is open.
        return new()
        {
            actvityRankInfo = rank.rankInfo,
            ActivityOpenFlg = rank.isOpen,
            getPetFlg = rank.getPetFlg,
            getRewardFlg = rank.getRewardFlg,
            sendPetFlg = rank.sendPetFlg,
            action = rank.action,
        };
    }

    public MessageRouteArg? OnGetRankDetailInfoResponse(SprotoTypeBase msg, long rid)
    {
        var detail = (Rank_GetRankDetailInfo.response)msg;
        // Copies the three parts as they came. A part that the server left out is handed on unset.
        return new() { roleInfo = detail.roleAttr, itemInfo = detail.itemInfo, petInfo = detail.petInfo };
    }
}

public partial class ReChargeLogic
{
    /// <summary>Signs the fields of a form with the caller's key.</summary>
    public string SignPara(byte[] form, string key, bool isbig)
    {
        // The key is appended before unescaping, so escapes in it are decoded too. A form of
        // a=1%2C2 with the key K is hashed as a=1,2&key=K. A plus sign stays a plus sign, and the
        // fields are hashed in the order in which they stand, so another order gives another
        // signature.
        var signed =
            Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(Uri.UnescapeDataString($"{Encoding.UTF8.GetString(form)}&key={key}"))));
        // ToHexString writes 32 digits with capital letters; only the lower-case form needs a
        // conversion.
        return isbig ? signed : signed.ToLowerInvariant();
    }
}

public static partial class RichTextUtils
{
    /// <summary>The text inside the first element of that name.</summary>
    public static string GetTitleContent(string str, string title)
    {
        // Escaped so that a dot or bracket in the name is matched as that character and not read
        // as part of the pattern.
        var name = Regex.Escape(title);
        // The name may be followed by attributes and matches in either case: <b=1>hi</b> with the
        // name b gives hi. The text may not contain another tag, since it stops at the first <.
        // Without a match the group's value is an empty string.
        return Regex.Match(str, $"<{name}[^>]*?>(?<Text>[^<]*)</{name}>", RegexOptions.IgnoreCase).Groups["Text"].Value;
    }
}

public partial class Role
{
    /// <summary>
    /// The cast doesn't check the number, so a status without a name in the enum comes through as a
    /// bare value.
    /// </summary>
    public TeamStatus FTeamStatus => (TeamStatus)roleAttr.teamStatus;
}

public partial class ShopLogic
{
    public MessageRouteArg? GetNewShopBoothGoodType(SprotoTypeBase msg, long rid)
    {
        var kinds = (Other_GetNewShopBoothGoodType.response)msg;
        // The goodId list goes out as newShopTypeList. Goods with their details go out through
        // newshopGoodInfoList in GetNewShopBoothGoodInfo, so the two answers fill different lists
        // beside the same page fields.
        return new()
        {
            newShopTypeList = kinds.goodId,
            newShopType = (int)kinds.type,
            maxPage = (int)kinds.maxPage,
            page = (int)kinds.page,
        };
    }

    public MessageRouteArg? GetNewShopBoothGoodInfo(SprotoTypeBase msg, long rid)
    {
        var page = (Other_GetNewShopBoothGoodInfo.response)msg;
        return new()
        {
            newShopType = (int)page.type,
            maxPage = (int)page.maxPage,
            page = (int)page.page,
            newshopGoodInfoList = page.newshopGoodInfo,
        };
    }

    public MessageRouteArg? NewShopGetRecord(SprotoTypeBase msg, long rid)
    {
        var records = (Other_NewShopGetRecord.response)msg;
        // Records carry a type but no page numbers, so page and maxPage keep their defaults.
        return new() { newshopRecordInfoList = records.newshopRecordInfoList, newShopType = (int)records.type };
    }
}

public partial class SkillLogic
{
    /// <summary>
    /// A quality without an icon gives null before the asset bundles are asked.
    /// </summary>
    public Sprite? GetSkiillQualityIconSprite(int quality) =>
        m_SkillQualityIcon.TryGetValue((SkillQualityType)quality, out var icon) ? m_AssetBundleMgr.GetUISprite(icon) : null;

    public string GetSkillQualityColor(int quality) => m_SkillQualityColor.GetValueOrDefault((SkillQualityType)quality, "");

    /// <summary>
    /// Gives 0 when the role has no skill list and also when the skill isn't in it, so 0 doesn't
    /// tell these apart.
    /// </summary>
    public long GetSkillLevelById(long skillId) =>
        Singleton<Role>.Instance.roleAttr.skills.OrEmpty().Find(s => s.skillId == skillId)?.skillLevel ?? 0;

    /// <summary>
    /// The place of a text in the arguments is its quality: the first belongs to 0, the second to
    /// 1. Reordering the arguments moves each text to another quality.
    /// </summary>
    private static Dictionary<SkillQualityType, string> Table(params string[] texts) =>
        texts.Select((text, quality) => ((SkillQualityType)quality, text)).ToDictionary();
}

public partial class TaskLogic
{
    /// <summary>Whether a task of one of the family's buildings can be handed in there.</summary>
    public bool CheckTaskFinishGuildBuild(long buildType) =>
        Common.m_Configs.GetFamilyBybuildType((guildBuildType)buildType) is { } building
        && Me.taskInfos.Any(t => Row(t.Key)?.endNpc == building.npcId && t.Value.buildType == buildType
            && CheckTaskFinishCondition(t.Value.taskId));

    /// <summary>
    /// The step is the part of the id below Steps, so ids of one group differ only in this
    /// remainder.
    /// </summary>
    public long GetTaskStep(long taskId) => taskId % Steps;
}

public partial class TeamLogic
{
    public MessageRouteArg? OnApplyListInfoRequest(Team_ApplyListInfo.request told, long rid) => null;

    /// <summary>
    /// Without a team of one's own the answer is false, even if teamInfos still has members. A
    /// missing list or a member without roleAttr matches nobody.
    /// </summary>
    public bool IsSameTeam(long rid) =>
        Me.roleAttr.teamIndex > 0 && Me.teamInfos.OrEmpty().Values.Any(member => member.roleAttr?.rid == rid);
}

public partial class DungeoLogic
{
    public MessageRouteArg? OnFinishDungeoResponse(Dungeo_FinishDungeo.request told, long rid) => null;
}

public partial class RoleLogic
{
    public MessageRouteArg? RoleExitResponse(Role_Exit.response answer, long rid) => null;
    public MessageRouteArg? OnTransBeginNotifyResponse(Role_TransBeginNotify.request told, long rid) => null;
    public MessageRouteArg? OnSuspendTransResponse(Role_SuspendTrans.request told, long rid) => null;
}

public partial class SystemLogic
{
    public MessageRouteArg? OnSystemWeatherResponse(Other_Wheather.request told, long rid) => null;
}
