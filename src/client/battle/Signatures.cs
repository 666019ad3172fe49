namespace Client;

// What other rooms call of this one, until it is built. So far it does nothing.
public partial class RoleBattleEvent { public void NewPlaySliceChat(long sliceChatId) { } }

public partial class BattleUIMgr { public void SetBattleUICanvas(bool show) { } public void ClearAll() { } }
public partial class UIBattleAtcManager { public void InitBattleWeaponMgr() { } }
public partial class BattleRolePoolMange { public void hideDamgeHealGo() { } }
