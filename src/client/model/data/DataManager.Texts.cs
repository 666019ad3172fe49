/*
 * Gives names and descriptions in the current language by id. Typically a getter looks up its row
 * and hands it to Of with a message for a missing row and a selector for the two language columns,
 * so an unknown id yields a readable message. Where the result also passes through Lines, line
 * breaks written in the table become real ones; the other getters hand the column over as stored.
 * GetItemDescriptionById goes further and asks AddedBy for what a mount or look adds.
 */
namespace Client;

// Names and descriptions by id.
public partial class DataManager
{
    /// <summary>
    /// An id of 7 without a row gives "7道具不存在".
    /// </summary>
    public string GetItemNameById(long id) => Lines(Of(Rows.GetItemByID(id), id + "道具不存在", r => (r.nameCn, r.nameTn)));

    /// <summary>With how far the piece has been strengthened.</summary>
    public string GetItemNameById(long id, long level) => GetItemNameById(id) + (level > 0 ? $" +{level}" : "");

    public string GetPetNameById(long id) => Lines(Of(Rows.GetMonsterByID(id), id + "宠物不存在", r => (r.nameCn, r.nameTn)));
    public string GetNpcNameById(long id) => Lines(Of(Rows.GetNpcByID(id), id + "npc不存在", r => (r.nameCn, r.nameTn)));
    public string GetNpcScriptNameById(long id) => Lines(Of(Rows.GetNpcScriptByID(id), id + "npc脚本不存在", r => (r.nameCn, r.nameTn)));
    /// <summary>
    /// The lines of the message are joined before Lines runs, and each gets a line break at its
    /// end, the last one too.
    /// </summary>
    public string GetNpcScriptMsgById(long id) =>
        Lines(Of(Rows.GetNpcScriptByID(id), id + "npc脚本不存在", r => (Said(r.msgCn), Said(r.msgTn))));
    public string GetSkillName(SkillBattleDefine? row) => Lines(Of(row, "技能不存在", r => (r.nameCn, r.nameTn)));
    /// <summary>
    /// Skill rows are keyed by id * 1000 + level, so skill 12 at level 3 is row 12003. The level
    /// has to stay below 1000, or the key would run into those of the next skill.
    /// </summary>
    public string GetSkillName(long skillId, long skillLevel) => GetSkillName(Rows.GetSkillBattleByID(skillId * 1000 + skillLevel));
    public string GetSkillDes(SkillBattleDefine? row) => Of(row, "技能不存在", r => (r.desInfoCn, r.desInfoTn));
    public string GetSkillDes(long skillId, long skillLevel) => GetSkillDes(Rows.GetSkillBattleByID(skillId * 1000 + skillLevel));
    /// <summary>
    /// A null row gives the message for a missing skill on both sides of the colon.
    /// </summary>
    public string GetSkillText(SkillBattleDefine? row) => $"{GetSkillName(row)}：{GetSkillDes(row)}";

    /// <summary>What a skill does, and how often a battle allows it.</summary>
    public string GetSkillRules(SkillBattleDefine? row) =>
        GetSkillDes(row) + (row?.limitTime is { num: > 0 and var most } ? $"\n{Text(TextId.UsesPerBattle, most)}" : "");

    public string GetSkillStatusName(int id) => Lines(Of(Rows.GetSkillStatusByID(id), id + "技能status不存在", r => (r.nameCn, r.nameTn)));
    public string GetSkillStatusDes(int id) => Of(Rows.GetSkillStatusByID(id), id + "技能status不存在", r => (r.descCn, r.descTn));
    public string GetTaskGroupName(long id) =>
        Lines(Of(Rows.GetTaskExplanByID(id), id + "not exsit", r => (r.nameCn, r.nameTn), "no lan set"));
    public string GetTaskName(long id) => Lines(Of(Rows.GetTaskByID(id), id + "任务status不存在", r => (r.nameCn, r.nameTn)));
    public string GetTaskDes(long id) => Of(Rows.GetTaskByID(id), id + "任务status不存在", r => (r.explandCn, r.explandTn));
    public string GetBuffName(long id) => Lines(Of(Rows.GetRoleBuffByID(id), id + "Buff不存在", r => (r.nameCn, r.nameTn)));
    public string GetBuffDes(long id) => Of(Rows.GetRoleBuffByID(id), id + "Buff不存在", r => (r.desCn, r.desTn));
    public string GetDateActivityName(long id) => Lines(Of(Rows.GetDateActivityByID(id), id + "活跃条件不存在", r => (r.nameCn, r.nameTn)));
    public string GetDateActivityInfo(long id) => Of(Rows.GetDateActivityByID(id), id + "活跃条件不存在", r => (r.InfoCn, r.InfoTn));
    public string GetLotteryName(long id) => Lines(Of(Rows.GetLotteryByID(id), id + "抽奖不存在", r => (r.nameCn, r.nameTn)));
    public string GetLotteryDes(long id) => Of(Rows.GetLotteryByID(id), id + "抽奖不存在", r => (r.descriptionCn, r.descriptionTn));
    public string GetAruaDesById(long id) => Lines(Of(Rows.GetAruaByID(id), id + "道具不存在", r => (r.des, r.destn)));
    public string GetRideShowName(long id) => Lines(Of(Rows.GetRideByID(id), id + "不存在", r => (r.nameCn, r.nameTn)));
    public string GetAttackCityNpcNameById(long id) =>
        Lines(Of(Rows.GetAttackCityNewByID(id), id + "npc不存在", r => (r.npcNameCn, r.npcNameTn)));
    public string GetPetDataCollectTipById(int id) =>
        Lines(Of(Rows.GetPetDataByID(id), id + "npc不存在", r => (r.collectTipCn, r.collectTipTn)));
    public string GetExchangeItemMangeGroupName(long id) => Of(Rows.GetExchangeItemManageByID(id), "不存在", r => (r.nameCn, r.nameTn));
    public string GetRechargeExplan(long id) => Lines(Of(Rows.GetNewReChargeNomalByID(id), id + "不存在", r => (r.explanCn, r.explanTn)));

    /// <summary>An item without a description says so. Where it is a mount or a look, it also tells what that adds.</summary>
    public string GetItemDescriptionById(long id)
    {
        var (text, adds) = (Lines(Description(id)), Rows.GetItemByID(id) is { } row ? AddedBy(row) : "");
        // The empty description is tested first, so its placeholder wins even where AddedBy has
        // something to tell.
        return text.Length == 0 ? Text(TextId.Nothing) : adds.Length == 0 ? text : $"{text}\n{adds}";
    }

    /// <summary>
    /// Row and language are tested as well as the length, because Of gives a message, not an empty
    /// text, for a missing row or another language, and that would pass as a description.
    /// </summary>
    public bool CheckItemDescriptionBy(long id) => Rows.GetItemByID(id) != null && Language is "scn" or "tcn" && Description(id).Length > 0;

    /// <summary>The captions of the buttons that use an item.</summary>
    public List<string> GetItemButtonName(List<int> scripts) =>
        [.. scripts.Select(id => Rows.GetItemScriptByID(id) is { } row ? Text(row.name) : "")];

    private static string Description(long id) => Of(Rows.GetItemByID(id), id + "道具不存在", r => (r.descriptionCn, r.descriptionTn));
    private static string Said(List<string> lines) => string.Concat(lines.Select(line => line + "\n"));
    /// <summary>
    /// The pattern is a backslash followed by the letter n, two characters in the table's text, not
    /// a line break.
    /// </summary>
    private static string Lines(string text) => text.Replace("\\n", "\n");

    /// <summary>
    /// A missing row is dealt with before the language is looked at, so its message is the same in
    /// any language. columns runs only on a row that exists, so the selectors need no null check
    /// for it. A language other than scn and tcn gives noLanguage.
    /// </summary>
    private static string Of<T>(T? row, string missing, Func<T, (string Cn, string Tn)> columns, string noLanguage = "当前语言没设置")
        where T : class =>
        row == null ? missing : Language switch { "scn" => columns(row).Cn, "tcn" => columns(row).Tn, _ => noLanguage };
}
