/*
 * Decides which text stands over a figure and when to make it anew. GetRoleName compares the
 * record with _named and m_name, gets the text from PlateText and passes it to RoleUIMgr.
 * ForgetName spoils that memory so that the next call rebuilds, and NpcName works out an NPC's
 * name from its npcExtraType. m_level is shared with ChangeLevel, which compares it to play the
 * level effect.
 */
namespace Client;

// The name over a figure. The plate is rebuilt only when something that it shows has changed.
public partial class RoleNormalEvent
{
    private const string Gold = "<color=#fff000>{0}</color>";

    public string m_npcName = "", m_name = "";
    public bool m_notUseNpcNameSHow, m_isNewNpcName;

    private Node? m_newNameGo;
    /// <summary>
    /// The record's values at the last rebuild; tuple equality compares all six at once.
    /// </summary>
    private (long Trans, long Level, long Guild, long Type, long Extra, bool IsPet) _named;
    private long m_level;

    public string getNpcName() => m_npcName;
    public void ChangeName() => GetRoleName(false);
    public void ChangeShowName(bool alsoChange) => GetRoleName(alsoChange);

    public void GetRoleName(bool alsoChange)
    {
        var role = m_Role.roleAttr;
        var isPlayer = role.roleType == (long)RoleType.ROLE;
        // Players' plates can be switched off in the settings, NPCs' can't. _named and m_name
        // stay, so bringing the plate back takes alsoChange or ForgetName first.
        if (isPlayer && LocalStore.GetIntValue(LocalName.ShowName) == 0)
        {
            RoleUIMgr.Instance.recycleRoleName(Node, m_newNameGo);
            m_newNameGo = null;
            return;
        }

        var shown = (role.trans, role.level, role.guildId, role.roleType, role.npcExtraType, role.isPetNpc);
        // Three separate reasons to stop, as && binds tighter than ||. A player going from level
        // 10 to 11 stops at the second, having the same name and guild. The third holds for NPCs
        // even when alsoChange is true.
        if (!alsoChange && shown == _named || isPlayer && !alsoChange && m_name == role.name && role.guildId == _named.Guild || role.roleType == (long)RoleType.NPC && m_npcName.Length > 0 && m_name == m_npcName)
            return;

        _named = shown;
        m_level = role.level;
        if (Node.ActiveInTree)
        {
            // NpcName sets m_notUseNpcNameSHow for extra type 4, whose plate is then made as for a
            // player.
            var isNpc = !isPlayer && !m_notUseNpcNameSHow;
            m_newNameGo = Parked(RoleUIMgr.Instance.InitName(Node, role.rid, PlateText(role), (int)role.trans, isNpc, out m_isNewNpcName));
        }

        m_name = role.name ?? "";
    }

    public void setRoleNamePos()
    {
        // One-picture figures are left out, as their texts are placed along with the picture.
        if (m_Role.roleAttr.imageId >= RoleShowImageInfo.FirstAnimated && !m_isNewNpcName && m_newNameGo.Alive())
            RoleUIMgr.Instance.setNamePos(m_newNameGo, Node);
    }

    private void ForgetName()
    {
        m_name = "";
        m_level = m_Role.roleAttr.level;
        // A Type of -1 makes the comparison fail for ordinary records. m_level takes the present
        // level, so forgetting the name doesn't set off the level effect.
        _named = (m_Role.roleAttr.trans, m_level, 0, -1, 0, false);
    }

    /// <summary>
    /// The arms are tried from the top, so pets are settled before npcExtraType is looked at. A
    /// player in a guild gets two lines, the guild in angle brackets above the name; a nameless pet
    /// with headId 0 gets an empty text.
    /// </summary>
    private string PlateText(RoleAttr role) => (RoleType)role.roleType switch
    {
        RoleType.ROLE => (role.guildId >= 1 ? $"<\u2060{StringUtil.TypedName(role.guildName)}>\n" : "") + StringUtil.TypedName(role.name),
        RoleType.NPC when role.isPetNpc && m_npcName.Length == 0 => role.headId > 0 ? DataManager.Instance.GetPetNameById(role.headId) : "",
        RoleType.NPC when role.isPetNpc => string.Format(Gold, m_npcName),
        RoleType.NPC when role.npcExtraType < 1 => string.Format(Gold, Singleton<NpcLogic>.Instance.GetNpcName((int)role.rid)),
        RoleType.NPC => m_npcName,
        _ => "",
    };

    /// <summary>Events bring people whose names come in other ways than from the table.</summary>
    private string NpcName()
    {
        var role = m_Role.roleAttr;
        if (role.roleType != (long)RoleType.NPC || role.isPetNpc)
            return "";

        var name = role.name ?? "";
        switch (role.npcExtraType)
        {
            case 0:
                return Common.m_Configs?.GetNpcByID(role.rid, null) == null ? "" : DataManager.Instance.GetNpcNameById(role.rid);
            case 1:
                return DataManager.Instance.GetAttackCityNpcNameById(role.npcExtraId);
            // Here the name field carries the number of a text, not the name itself.
            case 2:
                return Text((TextId)Common.tonum64(name));
            case 3:
                // "Ann_57" gives "[Ann]" followed by text 57, and parts after the second are
                // ignored. Without an underscore the whole field is read as a text number.
                return name.Split('_') is [var before, var text, ..] ? $"[{StringUtil.TypedName(before)}]{Text((TextId)Common.tonum64(text))}" : Text((TextId)Common.tonum64(name));
            case 4:
                // GetRoleName reads this flag, so the name has to be worked out before the plate
                // is made.
                m_notUseNpcNameSHow = true;
                return StringUtil.TypedName(name);
            default:
                return "";
        }
    }
}
