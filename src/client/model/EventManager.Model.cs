namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<VoiceInfo> OnSendVoice = new();
    public static readonly FEvent<List<ItemAddInfo>, List<ItemAddInfo>, long> OnRefreshItemInfo = new();
    public static readonly FEvent<List<PetInfoChange>> OnPetInfoChange = new();

    /// <summary>Of a role that isn't the current one: the pets that have come, those that have gone, and how others have changed.</summary>
    public static readonly FEvent<long, Dictionary<long, PetInfo>, Dictionary<long, string>, List<PetInfoChange>> OnPetsOfOtherRole = new();

    public static readonly FEvent<RichTextLinkSet> OnClickRichTextLink = new();
}
