/*
 * Adds further named events to EventManager, and the way to unsubscribe from a message class. The
 * events are made with the class's static fields and enter the list in IResease, so ClearAllEvent
 * empties them as well. Being readonly they are never replaced; only their listeners change.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class EventManager
{
    public static readonly FEvent<long, long> OnSwitchRole = new();
    public static readonly FEvent OnCreateMainRole = new();
    public static readonly FEvent<string> OnVoiceComplete = new();
    public static readonly FEvent<int> OnVoiceError = new();
    public static readonly FEvent OnDelVoice = new();
    public static readonly FEvent<ChannelType> OnVoiceWhere = new();
    public static readonly FEvent<string> OnVoiceTranslate = new();
    public static readonly FEvent<bool, bool> BattleCmdBegin = new();
    public static readonly FEvent<Node, Vector3, string> OnGuideInstantiate = new();
    public static readonly FEvent<string> OnSendFujian = new();
    public static readonly FEvent<List<int>> OnUndoUIGuide = new();
    public static readonly FEvent OnRolePetChange = new();
    public static readonly FEvent<long> OnGetMail = new();
    public static readonly FEvent<long, Dictionary<long, PetDepotInfo>> GetNewPetPublicDepotInfo = new();
    public static readonly FEvent<int> OnClockPropertyConvertItem = new();
    public static readonly FEvent<object> HandleBattleEnd = new();
    public static readonly FEvent<bool> UIBattleTeamHideOrOpen = new();
    public static readonly FEvent<long> RefreshAutoBattleBtn = new();
    public static readonly FEvent<Node> OnGuide = new();
    public static readonly FEvent OnTmodeChange = new();
    public static readonly FEvent OnKuangDaceMoveEnd = new();
    /// <summary>
    /// The action must equal the one registered, with the same method and target. For a message
    /// class without an event yet, CreateSprotoEvent makes an empty one, and the removal does
    /// nothing.
    /// </summary>
    public static void UnRegSprotoEvent<ST>(Action<ST> action) where ST : SprotoTypeBase => CreateSprotoEvent<ST>().RemoveListener(action);
}
