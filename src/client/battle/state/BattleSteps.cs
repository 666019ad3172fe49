using static SprotoType.Battle_BattleCmdSeq.request;

namespace Client;

// What a turn is made of.
public partial class BattleScene : SingletonTemplate<BattleScene>
{
    /// <summary>One step of a turn: who does what to whom.</summary>
    public class AttackSeqInfo
    {
        public List<long> m_AttackBattleNos = [];
        public int m_ReadyEffect, m_BeforeEffect, m_AfterEffect;
        public BattleTarget m_BattleTarget;
        public List<AttackDamageInfo> m_AttackDamageInfo = [];
        public BattleSeqSkillInfo m_SkillInfo = new();
    }

    public class AttackDamageInfo
    {
        public DamgeInfo m_DefenseDamageInfo = new();

        /// <summary>None when nobody protects the defender.</summary>
        public DamgeInfo? m_ProtectDamageInfo;
    }

    /// <summary>What happens to one place in a step.</summary>
    public class DamgeInfo
    {
        public long m_DefenseBattleNo, m_Damage, m_DamageType, m_ReflexDamage;

        /// <summary>Bits of <see cref="BattleFlag"/>; <see cref="m_NewFlag"/> lists further ones.</summary>
        public long m_Flag;
        public List<long> m_NewFlag = [];

        public long m_Heal, m_MpRecover, m_SpRecover, m_RideDamage, m_RideHeal, m_RideFlag;
        public long m_StealHp, m_StealMp, m_StealRideHp;
        public bool m_StealCrit, m_StealFlag;
        public long m_ShieldAbsorb;
        public List<BuffInfoEx>? m_AfterBuffInfo;
        public Dictionary<long, BattleMonsterCallInfo>? m_MonsterCallInfo;
        public BattleRoleInfo? m_RoleCallInfo;
        public List<BattleEventInfo>? m_AllEventInfos;
        public BattlePassiveSeq? m_beatBackSkillSeq;
        public long m_EquipItemId;

        // What a reflection does to the attacker.
        public long m_AttackNoReflexDamage, m_AttackNoFlag, m_AttackNoRideFlag;

        public bool m_ProtectRoleStatus, m_SelfRever, m_isProtected;
        public bool m_BeatBackFlg, m_BeatBackDie, m_BeatBackFly, m_BeatBackRideDie;
        public long m_BeatBackDamge, m_BeatBackRideDamge;

        /// <summary>The last hit of a volley on this defender, and of the whole volley.</summary>
        public bool m_isLastRemoteAttack, m_isLastRemote;

        public List<BuffInfo>? m_defRoleBuff;
        public bool m_hitPetDieToBagFlg, m_livePetToBagFlg;

        public bool Has(BattleFlag flag) => m_NewFlag.Contains((long)flag) || ((long)flag & m_Flag) != 0;
    }

    /// <summary>What one fighter loses or gains over time in this turn.</summary>
    public class DotHotInfo
    {
        public int battleNo, damgeType, damge, heal;
        public BattleFlag flag;
        public List<long> newFlag = [];
        public int rideDamage, rideHeal;
    }
}
