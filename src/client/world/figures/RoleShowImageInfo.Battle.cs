namespace Client;

// What waits in battle for the end of a flip-book. Each is taken out of its field before it is called.
public partial class RoleShowImageInfo
{
    public SelfEffectBattleRoleCallBack? m_SelfEffectCallBack;
    public BattleMonsterCallCallback? m_MonsterCallCallback;
    public AttackBattleRoleCallBack? m_AttackCallBack;
    public DamgeInfo? m_AttackCallBackDamageInfo;
    public EscapeBattleRoleCallBack? m_EscapeCallBack;
    public List<Node> m_DefenseGos = [];

    private bool HoldsBlow => m_AttackCallBack != null;
}
