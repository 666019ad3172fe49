/*
 * Answers questions about the fighters of the battle on show, by side, place, name, level or
 * skill. The answers are worked out afresh on each call, chiefly from BattleScene's maps of
 * figures and infos, both keyed by battle place. Where nobody matches, the text and skill lookups
 * fall back to an empty string or 0 instead of failing.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class BattleLogic
{
    public int enterSceneRoleCount => _entered.Count;

    /// <summary>
    /// A live fighter without a figure yields null, which OfType drops, so the list can be shorter
    /// than the number alive.
    /// </summary>
    public List<Node> GetSideAllLive(BattleSide side) => [.. Scanned((int)side * BattleNum.SIDE_MAX)
        .Where(p => IsLive(p)).Select(p => BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(p)).OfType<Node>()];

    /// <summary>
    /// True whenever Fighter returns null for the place.
    /// </summary>
    public bool IsFly(long position) => Fighter(position) == null;
    public bool CheckBattleNoIsAlive(long position) => BattleScene.Instance.m_battleRoleGo.ContainsKey(position) && IsLive(position);

    /// <summary>
    /// A level of -1 matches every level.
    /// </summary>
    public long GetMonsterByName(string name, long level) =>
        FirstPlace(r => r.roleAttr.roleType == (long)RoleType.MONSTER && m_PetLogic.GetPetNameById(r.roleAttr.sroleId) == name
            && (level == -1 || r.roleAttr.level == level));

    public long GetMonsterByOneLevel() => FirstPlace(r => r.roleAttr.roleType == (long)RoleType.MONSTER && r.roleAttr.level == 1);

    /// <summary>
    /// The comparison binds first: with isLeft true, only places from SIDE_MAX upwards count.
    /// </summary>
    public string GetSideGuildNameOnlyByManorWar(bool isLeft) => BattleScene.Instance.m_roleInfos
        .Where(f => f.Key >= BattleNum.SIDE_MAX == isLeft).Select(f => f.Value.roleAttr.guildName)
            .FirstOrDefault(name => !string.IsNullOrEmpty(name)) ?? "";

    public long GetPetBattleSkillLevel(long skillId) => BattleScene.Instance.m_roleInfos.Values
        .Where(r => IsOf(r, CharacterId(0), RoleType.PET)).SelectMany(r => r.roleAttr.skills.OrEmpty())
            .FirstOrDefault(s => s.skillId == skillId)?.skillLevel ?? 0;

    public bool checkBattleSkillExsit(long position, long skillId) =>
        Fighter(position)?.roleAttr.skills?.Exists(s => s.skillId == skillId) == true;

    public bool IsSealMagic(long position) => HasStatus(position, status => status == 2003);
}
