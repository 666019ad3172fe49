namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class WatchBattle
{
    public bool isOldBattleUpdate => battleData?.battleVideoTurnRoleInfo == null;
}
