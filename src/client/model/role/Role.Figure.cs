namespace Client;

// What only a figure on the map or in battle needs.
public partial class Role
{
    public class RoleBuffInfo
    {
        public long buffType, buffTurn, overlay, level;
    }

    public bool isRepeat;
    public RoleAttr? rideAttr;
    public Dictionary<long, RoleBuffInfo> buffInfos = [];
    public long roleBattlePos, readyStatus, shieldAbsorb;
    public List<SkillUseTimesInfoEx>? skillRoleUseTimesInfo;
    public Vector3 battleNowPos, battleTargetPos;

    /// <summary>The figure's own picture while a buff shows another.</summary>
    public long m_rawImage;

    public bool isBattleDie, SelfRever, toProtectFlag, earthRound, noCapture;

    /// <summary>What a figure in front of the interface stands at.</summary>
    public Node? UIRoleGo;
}
