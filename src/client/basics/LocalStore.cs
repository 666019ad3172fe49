/*
 * Reads and writes settings through Preferences, under keys that Key builds from the name and, for
 * settings of a single role, the role's number. InitAll fills in the defaults and then resets the
 * window position; FillMissing does the first part alone and leaves stored values as they are. The
 * password takes its own way through Secrets. LocalStoreUtil writes groups of settings that belong
 * together.
 */
namespace Client;

using static LocalName;

/// <summary>Settings on this device, some for each role, some for all. Role 0 means the current one.</summary>
public static class LocalStore
{
    /// <summary>
    /// These names are stored without a role number. Adding or removing one changes its key, so
    /// values already stored under the other form are no longer read.
    /// </summary>
    private static readonly HashSet<string> AllRoleLocalNameInitList =
    [
        EffectMusice, BgMusice, WeatherFlg, TalkMusice, ShowName, LocalName.SunType, Language, isAgreeGame, AdIsOn,
        FirstDownLoad23, NowSpeed, NoTile,
        ServerRoad, NewServerRoad, SimplePlay, BattleTeamControlWinY, BattleTeamControlWinX, LastLoginType, LastRole, BagShowName, BuyName,
        Buyemail, Buymobile, NetRoadID, AllSoundCloseFlg, BattleSkillFastSelect, ClientHideRole, MD5Version, onlyOneCode,
        RongheYaoIndex, BattleWingFlg, HelperCount,
    ];

    // some are asked for all the time
    private static readonly Dictionary<(string Name, long Rid), string> _keys = [];

    private static bool _isWarned;

    /// <summary>
    /// The type of the value decides how it is stored and must match the getter used later: 1f is
    /// written as a float, 1 as an int.
    /// </summary>
    private static readonly (string[] Names, object Value)[] _defaults =
    [
        ([BgMusice, EffectMusice, TalkMusice], 1f),
        ([SystemChannel, WorldChannel, GuildChannel, TeamChannel, JobChannel, PrivateChannel, MapChannel, ShowName], 1),
        ([NoticeVersion, CGVersion], 0),
        ([ChatColor], "white"),
        ([AutoEat, BagShowName, NetRoadID, YzCode, DropPetNum], 0),
        ([Vision], 0.4f),
        ([BattleVision], 0.45f),
        ([NoSeeOther, ServerRoad, NewServerRoad], 0),
        ([BianJu], 0f),
        ([NoSeeOtherByTeam, AutoDrop, FirstDownLoad23, SimplePlay], 0),
        ([BattleWingFlg], 1),
        ([BattleSkillFastSelect], 0),
        ([LowHpPerRole, LowHpPerPet], 0.5f),
        ([UseBattleSetup], 0),
        ([RoleFirst, PetFirst, LowHpPet, LowHpRole], "8000001"),
        ([CaptureOneLevel, BattleAutoCmd], 0),
        ([NowSpeed], 3),
        ([WeatherFlg], 1),
        ([LocalName.SunType, isAgreeGame], 0),
        ([AdIsOn], 1),
        ([NoTile, phoneCodeTime], 0),
        ([BuildingTransparent], 1),
        ([ClientHideRole, AllSoundCloseFlg, MD5Version, HelperCount], 0),
    ];

    public static int GetIntValue(string name, long rid = 0) => Preferences.GetInt(Key(name, rid), InvalidInt);
    public static float GetFloatValue(string name, long rid = 0) => Preferences.GetFloat(Key(name, rid), InvalidFloat);

    public static string GetStringValue(string name, long rid = 0)
    {
        var key = Key(name, rid);
        // Secrets is asked first for the password, and Preferences only if it has none.
        return (name == LastPassword ? Secrets.Get(key) : null) ?? Preferences.GetText(key);
    }

    public static void SetIntValue(string name, int value, long rid = 0)
    {
        Log.Info("SetIntValueName:" + name);
        Preferences.Set(Key(name, rid), value);
    }

    public static void SetFloatValue(string name, float value, long rid = 0) => Preferences.Set(Key(name, rid), value);

    public static void SetStringValue(string name, string value, long rid = 0)
    {
        var key = Key(name, rid);
        if (name != LastPassword)
        {
            Preferences.Set(key, value);
            return;
        }

        // The plain copy is emptied only after Secrets has taken the value, so a failure there
        // doesn't lose it.
        Secrets.Set(key, value);
        if (Preferences.Has(key))
            Preferences.Set(key, "");
    }

    public static bool isAllRoleLocalName(string name) => AllRoleLocalNameInitList.Contains(name);

    /// <summary>With the program, the list of the roles that fight begins at its usual place again.</summary>
    public static void InitAll()
    {
        Log.Info("LocalStore InitAll");
        Preferences.Together(() =>
        {
            FillMissing();
            // Comes after the defaults and overwrites whatever was stored, unlike FillMissing,
            // which touches only missing values.
            SetFloatValue(BattleTeamControlWinX, 9999);
            SetFloatValue(BattleTeamControlWinY, 9999);
        });
    }

    /// <summary>Gives every setting that has no value yet its first one.</summary>
    public static void FillMissing() => Preferences.Together(() =>
    {
        // Names that belong to a role are filled only for the current one, since SetMissing passes
        // no role. Another role needs a call of its own once it is current.
        foreach (var (names, value) in _defaults)
        {
            foreach (var name in names)
                SetMissing(name, value);
        }

        // Stands outside the table because the first language depends on the server.
        SetMissing(Language, Common.isTaiwanServer() ? "tcn" : "scn");
    });

    /// <summary>Once, however often it fails.</summary>
    public static void WarnIfUnsaved()
    {
        if (_isWarned || !Preferences.AreUnsaved)
            return;
        _isWarned = true;
        // The flag goes back when Setup clears, so the warning can appear once more after that.
        Setup.AtClear(() => _isWarned = false);
        Note(Text(TextId.SettingsNotKept, Device.UserFolder));
    }

    /// <summary>
    /// The boxed type picks the branch. For BgMusice with 1f, a read of -999999 means missing and 1
    /// is stored; a value that is no float, int or string would be passed over silently.
    /// </summary>
    private static void SetMissing(string name, object value)
    {
        if (value is float number && GetFloatValue(name) == InvalidFloat)
            SetFloatValue(name, number);
        else if (value is int whole && GetIntValue(name) == InvalidInt)
            SetIntValue(name, whole);
        else if (value is string text && GetStringValue(name).Length == 0)
            SetStringValue(name, text);
    }

    private static string Key(string name, long rid)
    {
        if (isAllRoleLocalName(name))
            return name;
        // The role is settled before the cache is asked, so a change of role can't return the
        // previous one's key. With role 42 current, Vision and 0 give "Vision_42", and Vision and
        // 7 give "Vision_7"; Language stays as it is.
        var owned = (name, rid != 0 ? rid : Role.realCurLoginRid);
        return _keys.TryGetValue(owned, out var key) ? key : _keys[owned] = $"{name}_{owned.Item2}";
    }
}

public static class LocalStoreUtil
{
    public static void SaveLastBattleCmd(RoleType roleType, string skillId, string skillLv, long rid)
    {
        // Any type other than ROLE is saved under the pet's names.
        var isRole = roleType == RoleType.ROLE;
        LocalStore.SetStringValue(isRole ? LastRoleCmdArg : LastPetCmdArg, skillId, rid);
        LocalStore.SetStringValue(isRole ? LastRoleCmdArgEx : LastPetCmdArgEx, skillLv, rid);
    }

    public static void SavePaymentInfo(string name, string email, string phone)
    {
        // These three names are shared by all roles, so the device keeps one set and a later call
        // replaces it.
        LocalStore.SetStringValue(BuyName, name);
        LocalStore.SetStringValue(Buymobile, phone);
        LocalStore.SetStringValue(Buyemail, email);
    }
}
