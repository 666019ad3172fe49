namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<VoiceInfo> OnSendVoice = new();
    public static readonly FEvent<List<ItemAddInfo>, List<ItemAddInfo>, long> OnRefreshItemInfo = new();
    public static readonly FEvent<List<PetInfoChange>> OnPetInfoChange = new();

    public static readonly FEvent<RichTextLinkSet> OnClickRichTextLink = new();
}
