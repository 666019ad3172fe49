namespace Client;

public static partial class EventManager
{
    public static readonly FEvent<VoiceInfo> OnSendVoice = new();
    public static readonly FEvent<List<ItemAddInfo>, List<ItemAddInfo>, long> OnRefreshItemInfo = new();
    public static readonly FEvent<List<PetInfoChange>> OnPetInfoChange = new();

    /// <summary>What a role knows of those around it has changed. Long lists, and those that come between two maps, are taken in some time
    /// after their message.</summary>
    public static readonly FEvent<long> OnOthersKnown = new();

    /// <summary>Of a role that isn't the current one: the pets that have come, those that have gone, and how others have changed.</summary>
    public static readonly FEvent<long, Dictionary<long, PetInfo>, Dictionary<long, string>, List<PetInfoChange>> OnPetsOfOtherRole = new();

    public static readonly FEvent<RichTextLinkSet> OnClickRichTextLink = new();
}
