namespace Client;

// What other rooms call of this one, until it is built. So far it does nothing.
public partial class BattleLogic
{
    public static int BattleCount;
    public long getBattleRealMapId() => default;
    public int getBattleMapId() => default;
    public DirEnum GetDirWithPos(Vector3 from, Vector3 to, bool onlyFight) => default;
    public RoleBattleEvent? GetRoleBattleEvent(long rid) => default;
    public void CleanCoroutineList() { }
}
public partial class RoleBattleEvent { public void NewPlaySliceChat(long sliceChatId) { } }
public partial class BattleScene
{
    public bool isWatchBattle;
    public long m_battleIndex;
    public readonly Dictionary<long, Node> m_battleRoleGo = [];
    public void Reset() { }
}
public partial class BattleSeqEvent { public void Update() { } }
public partial class BattleUIMgr { public void SetBattleUICanvas(bool show) { } public void ClearAll() { } }
public partial class UIBattleAtcManager { public void InitBattleWeaponMgr() { } }
public partial class BattleRolePoolMange { public void hideDamgeHealGo() { } }
