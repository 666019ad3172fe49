namespace Client;

// What other rooms call of this one, until it is built.
public partial class BattleLogic { public extern long getBattleRealMapId(); }
