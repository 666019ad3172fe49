namespace Client;

// What a role has when it stands for a fighter.
public partial class Role
{
    public RoleAttr? rideAttr;
    public Dictionary<long, RoleBuffInfo> buffInfos = [];
    public long readyStatus, shieldAbsorb;
    public List<SkillUseTimesInfoEx>? skillRoleUseTimesInfo;
    public long m_rawImage;
    public bool isBattleDie, SelfRever, toProtectFlag, earthRound;
    public Vector3 battleNowPos, battleTargetPos;

    public class RoleBuffInfo { public long buffType, buffTurn, overlay, level; }
}
