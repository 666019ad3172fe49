/*
 * Shows a chat line as a bubble over its speaker. ShowBubble drops lines without a speaker id of
 * at least 1 and chooses by the current state between map and battle; in other states nothing
 * appears. Both ways find the speaker's figure and ask Concerns, which lets through map and world
 * lines, and those of one's own team or guild.
 */
namespace Client;

// What is said stands over the speaker for a moment.
public partial class ChatLogic
{
    private static partial void ShowBubble(ChatMsgInfo line)
    {
        if (line.roleAttr is not { rid: >= 1 } speaker)
            return;
        if (StateMachine.Instance.CurrentState is Gaming)
            handlePlayChatTip(line, speaker.rid);
        else if (StateMachine.Instance.CurrentState is Battle)
            handlePlayChatTipOnBattle(line, speaker.rid);
    }

    private static void handlePlayChatTip(ChatMsgInfo line, long speaker)
    {
        var main = Singleton<MainLogic>.Instance;
        // One's own figure is kept apart from the others; a speaker who is not in the map of
        // others gets no bubble.
        var figure = speaker == Role.realCurLoginRid ? main.m_MainRoleScript : main.m_OtherRoleScriptMaps.GetValueOrDefault(speaker);
        if (figure.Alive() && figure.Node.ActiveInTree && Concerns(line.channelType, figure.m_Role.roleAttr))
            figure.ShowNewChatTip(line.msg);
    }

    private static void handlePlayChatTipOnBattle(ChatMsgInfo line, long speaker)
    {
        var figure = Singleton<BattleLogic>.Instance.GetRoleBattleEvent(speaker);
        // The text itself decides, through Reading.Seconds, how long it stays.
        if (figure.Alive() && Concerns(line.channelType, figure.m_Role.roleAttr))
            figure.PlayBattleDTip(line.msg, Reading.Seconds(line.msg));
    }

    /// <summary>What is said in a team or family, its own people hear.</summary>
    private static bool Concerns(ChannelType channel, RoleAttr speaker)
    {
        var me = Singleton<Role>.Instance.roleAttr;
        return channel switch
        {
            ChannelType.MAP or ChannelType.WORLD => true,
            ChannelType.TEAM => speaker.teamIndex == me.teamIndex,
            ChannelType.GUILD => speaker.guildId == me.guildId,
            _ => false,
        };
    }
}
