/*
 * Gives the message handlers below their BattleLogic, the shared singleton.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    private static BattleLogic m_BattleLogic => Singleton<BattleLogic>.Instance;
}
