namespace Client;

// What the model calls of a battle's figure, until it is built.
public partial class RoleBattleEvent { public void PlayBattleDTip(string text, float seconds) { } }
