namespace Client;

/// <summary>One line of the chat.</summary>
public class ChatMsgInfo
{
    public ChannelType channelType;
    public long timeStamp, targetRid, uniqueIndex;

    /// <summary>The player's role that has heard it.</summary>
    public long heardBy;

    public string msg = "";

    /// <summary>Who says it; nobody for notices of the client.</summary>
    public RoleAttr? roleAttr;

    public Chat_PushMsg.request.systemMsgInfo? systemMsg;
    public Chat_PushMsg.request.newMsgInfo? systemInfo;
    public Chat_PushMsg.request.voiceTypeInfo? voiceInfo;
    public List<ChatHyperLinkData>? hyperLinkData;
    public bool isRoll;

    /// <summary>Counts the colours of the chat from 1; 0 is white.</summary>
    public int colorIndex;
}
