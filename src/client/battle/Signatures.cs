namespace Client;

// What other rooms call of this one, until it is built.
public partial class BattleLogic
{
    public static int BattleCount;
    public extern long getBattleRealMapId();
    public extern RoleBattleEvent? GetRoleBattleEvent(long rid);
    public extern void CleanCoroutineList();
}
public partial class RoleBattleEvent { public extern void NewPlaySliceChat(long sliceChatId); }
public partial class BattleScene
{
    public bool isWatchBattle;
    public long m_battleIndex;
    public readonly Dictionary<long, Node> m_battleRoleGo = [];
    public extern void Reset();
}
public partial class BattleSeqEvent { public extern void Update(); }
public partial class BattleUIMgr { public extern void SetBattleUICanvas(bool show); public extern void ClearAll(); }
public partial class BattleEffectMgr { public extern void ClearAll(); }
public partial class UIBattleAtcManager { public extern void InitBattleWeaponMgr(); }
public partial class BattleRolePoolMange { public extern void hideDamgeHealGo(); }
