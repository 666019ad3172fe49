/*
 * Holds back the server's message about a fighter until Apply is called. Keep stores it and at
 * once writes a changed name or picture into Record; Apply copies the rest into Record and Role,
 * then redraws the plate and the states. Clear drops a message that wasn't applied.
 */
namespace Client;

/// <summary>What the server says of a fighter counts when the turn has been shown; only a new name or picture shows at once.</summary>
public class FighterNews(RoleBattleEvent figure) : FighterPart(figure)
{
    private BattleRoleInfo? _kept;

    /// <summary>
    /// A second message before Apply replaces the first whole; the two aren't merged.
    /// </summary>
    public void Keep(BattleRoleInfo info)
    {
        Emptied.Clear(info);
        _kept = info;
        if (info.roleAttr is { HasName: true } named && named.name != Record.name)
        {
            Record.name = named.name;
            Figure.roleScreen?.ShowName();
        }

        if (info.roleAttr is not { imageId: > 0 } attr || attr.imageId == Record.imageId)
            return;
        Record.imageId = attr.imageId;
        Figure.ChangeImage();
    }

    public void Apply()
    {
        if (_kept is not { } info || !IsBound)
            return;
        // Emptied first, so a second Apply finds nothing; an unbound figure has returned above and
        // still keeps its news.
        _kept = null;
        if (info.roleAttr is { } from)
            Copy(from, Record);
        if (info.roleSkills != null)
            Record.skills = info.roleSkills;
        if (info.skillRoleUseTimesInfo != null)
            Role.skillRoleUseTimesInfo = info.skillRoleUseTimesInfo;
        if (info.HasShieldAbsorb)
            Figure.RefreshShieldAbsorb((int)info.shieldAbsorb);
        if (info.rideAttr != null)
            Role.rideAttr = info.rideAttr;
        // An empty list still clears the old states, while null leaves them. AreFresh then spares
        // the new ones the next CountDown.
        if (info.roleBuffs != null)
        {
            Role.buffInfos.Clear();
            Figure.States.AreFresh = true;
        }

        BattleLogic.AddBuffs(Role, info);

        Figure.roleScreen?.UpdateScreen();
        Figure.States.Refresh();
    }

    public void Clear() => _kept = null;

    /// <summary>
    /// Writes only what the message carries: hp sent as 0 becomes 0, hp left out stays as it was.
    /// </summary>
    private static void Copy(RoleAttr from, RoleAttr to)
    {
        if (from.HasHp)
            to.hp = from.hp;
        if (from.HasHpMax)
            to.hpMax = from.hpMax;
        if (from.HasMp)
            to.mp = from.mp;
        if (from.HasMpMax)
            to.mpMax = from.mpMax;
        if (from.HasSp)
            to.sp = from.sp;
        if (from.HasSpMax)
            to.spMax = from.spMax;
        if (from.HasIsRemoteWeapon)
            to.isRemoteWeapon = from.isRemoteWeapon;
        if (from.HasSkillLimitInfo)
            to.skillLimitInfo = from.skillLimitInfo;
        if (from.skills != null)
            to.skills = from.skills;
    }
}
