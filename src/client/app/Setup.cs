namespace Client;

/// <summary>What holds for the whole process: prepared once, and cleaned between one client and the next.</summary>
public static partial class Setup
{
    private static bool _registered;

    /// <summary>Registers the game's layers, colours, layout kinds, shaders and scenes, once in a process.</summary>
    public static void Register()
    {
        if (_registered)
            return;
        _registered = true;

        Layers.Define("Default", "Back", "UI", "UIRole", "Role", "Npc", "TopUI", "TopUIRole", "NewUiRole", "HUD", "RTGo", "Water");
        SortLayers.Define("Default", "Tile", "Building");
        RegisterLayoutKinds();
        RegisterScenes();
        RegisterEffects();
        Water.DefineShaders();
        Texts.ReadBy(LanguageUtil.InOwnScript);
    }

    /// <summary>Drops every singleton, listener and per-role record, so that the next test begins without them.</summary>
    public static void Clear()
    {
        EventManager.ClearAllEvent();
        List<Action> forget;
        lock (_clear)
        {
            forget = [.. _clear];
            _clear.Clear();
        }

        forget.ForEach(f => f());
        Role.realCurLoginRid = Role.serverTime = 0;
        Role.hadLoginRid.Clear();
        Role.ClearBlackList();
        Role.HasNewspaper = false;
        Common.Init = Common.roleLoginResponse = Common.swithRoleFlag = Common.m_ThreadStopFlag = false;
        (NetDataManager.Road, NetDataManager.Detour) = (null, null);
        UIUpdate.mainDomain = "";
        Common.m_Configs = new();
    }

    internal static partial void StartConsole();
    private static partial void RegisterEffects();
}
