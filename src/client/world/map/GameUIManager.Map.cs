namespace Client;

public partial class GameUIManager
{
    /// <summary>Shows an effect of the map on the battle's background.</summary>
    public void ShowMapTx(Node? game)
    {
        if (game.Alive() && CameraMgr.Instance.m_fightBg is { } background)
            UITool.SetParent(game, background.Node, resetPosition: true);
    }
}
