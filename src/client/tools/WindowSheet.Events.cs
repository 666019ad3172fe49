namespace Client;

public static partial class WindowSheet
{
    private static readonly Scope _event = new();

    /// <summary>What happens in windows that are empty without it.</summary>
    private static readonly Dictionary<Type, Action> _events = new()
    {
        [typeof(TopModulePanelScreen)] = () => EventManager.OnGaming.BroadcastMessage(true),
        [typeof(UIBulletinScreen)] = () => UITool.BulletinString("恭喜 風鈴 獲得 [彩虹獨角蛋]!"),
        [typeof(UIRollTipsRadioScreen)] = () =>
            GameUIManager.Instance.GetUI<UIRollTipsRadioScreen>()?.ShowUIFlapScreen("莊園戰將在十分鐘後開始，請族人到廣場集合。"),
        [typeof(UICurrencyFlyScreen)] = () =>
        {
            GameUIManager.Instance.OpenUI<UIHomeScreen>();
            GameUIManager.Instance.GetUI<UICurrencyFlyScreen>()?.ShowCurrencyFly((int)ECurrecyType.OnLine, 12);
        },
        [typeof(UIMMSeeScreen)] = KeepWatch,
    };

    /// <summary>Once the window stands.</summary>
    public static void Happen(Type screen) => _events.GetValueOrDefault(screen)?.Invoke();

    /// <summary>Longer in windows where somebody has to arrive and to say something first.</summary>
    public static float SecondsUntilSeen(Type screen) => screen == typeof(UIMMSeeScreen) ? 4 : screen == typeof(ChatPanelScreen) ? 3 : 0;

    /// <summary>On the map where the pet and its owner have gone.</summary>
    private static void KeepWatch()
    {
        const int meadow = 102;
        var map = Singleton<MapLogic>.Instance;
        (map.m_readMapOk, map.m_CurMapInfo) = (true, new() { mapId = meadow });
        Singleton<Role>.Instance.roleAttr.map = meadow;
        _event.Own(() => (map.m_readMapOk, map.m_CurMapInfo) = (false, null));
    }
}
