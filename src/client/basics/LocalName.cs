/*
 * Gives the keys under which LocalStore keeps its settings, and the two numbers that stand for a
 * missing value. LocalStore imports the names, turns them into full keys and passes the numbers to
 * Preferences as the answer for a key that isn't there. Its SetMissing then compares with them to
 * see which settings still need a first value. Texts have no such number: an empty one counts as
 * missing.
 */
namespace Client;

/// <summary>The names of the settings kept on this device.</summary>
public static class LocalName
{
    /// <summary>What a setting reads as that is not stored.</summary>
    public const float InvalidFloat = -999999f;
    /// <summary>
    /// Storing this number itself makes a setting look missing, and the next FillMissing would
    /// replace it if it has a default. The float twin can be compared exactly, because a float
    /// holds whole numbers of this size without rounding.
    /// </summary>
    public const int InvalidInt = -999999;

    /// <summary>
    /// The value of each constant is its own identifier, so renaming one also changes the key, and
    /// what a device has stored under the old key is no longer found. A new name belongs to each
    /// role separately unless it is also entered in LocalStore's AllRoleLocalNameInitList. It reads
    /// as missing until it is set or gets a line in the defaults there. LastPassword is treated
    /// apart: LocalStore keeps its value in Secrets.
    /// </summary>
    public const string
        ServerRoad = nameof(ServerRoad), NetRoadID = nameof(NetRoadID), NewServerRoad = nameof(NewServerRoad),
            LastAccount = nameof(LastAccount),
        LastCdkey = nameof(LastCdkey), LastQnum = nameof(LastQnum), LastPassword = nameof(LastPassword),
        LastPhoneCode = nameof(LastPhoneCode),
        phoneCodeTime = nameof(phoneCodeTime), LastLoginType = nameof(LastLoginType), LastRole = nameof(LastRole),
        AllSoundCloseFlg = nameof(AllSoundCloseFlg),
        onlyOneCode = nameof(onlyOneCode),
        BgMusice = nameof(BgMusice), EffectMusice = nameof(EffectMusice), TalkMusice = nameof(TalkMusice), Vision = nameof(Vision),
        ShowName = nameof(ShowName),
        ResVersion = nameof(ResVersion), AppVersion = nameof(AppVersion), NoticeVersion = nameof(NoticeVersion),
        CGVersion = nameof(CGVersion),
        ChatColor = nameof(ChatColor), AutoEat = nameof(AutoEat), YzCode = nameof(YzCode), DropPetNum = nameof(DropPetNum),
        BattleVision = nameof(BattleVision),
        BagShowName = nameof(BagShowName), BianJu = nameof(BianJu), NoSeeOther = nameof(NoSeeOther),
        NoSeeOtherByTeam = nameof(NoSeeOtherByTeam),
        AutoDrop = nameof(AutoDrop), FirstDownLoad23 = nameof(FirstDownLoad23), Language = nameof(Language),
        SimplePlay = nameof(SimplePlay), NowSpeed = nameof(NowSpeed),
        WeatherFlg = nameof(WeatherFlg), SunType = nameof(SunType), Buyemail = nameof(Buyemail),
        Buymobile = nameof(Buymobile), BuyName = nameof(BuyName),
        BattleSkillFastSelect = nameof(BattleSkillFastSelect), SkillsAtHand = nameof(SkillsAtHand),
        PlacesAtHand = nameof(PlacesAtHand),
        SystemChannel = nameof(SystemChannel), WorldChannel = nameof(WorldChannel),
        GuildChannel = nameof(GuildChannel), TeamChannel = nameof(TeamChannel), JobChannel = nameof(JobChannel),
        PrivateChannel = nameof(PrivateChannel),
        MapChannel = nameof(MapChannel), RoleFirst = nameof(RoleFirst), RoleNormal = nameof(RoleNormal), PetFirst = nameof(PetFirst),
        PetNormal = nameof(PetNormal),
        LockPet = nameof(LockPet), OrderPet = nameof(OrderPet), CapturePet = nameof(CapturePet), LowHpRole = nameof(LowHpRole),
        LowHpPerRole = nameof(LowHpPerRole),
        LowHpPet = nameof(LowHpPet), LowHpPerPet = nameof(LowHpPerPet), UseBattleSetup = nameof(UseBattleSetup),
        CaptureOneLevel = nameof(CaptureOneLevel),
        BattleAutoCmd = nameof(BattleAutoCmd), LastRoleCmd = nameof(LastRoleCmd), LastRoleCmdArg = nameof(LastRoleCmdArg),
        LastRoleCmdArgEx = nameof(LastRoleCmdArgEx),
        LastRoleCmdTarget = nameof(LastRoleCmdTarget), LastPetCmd = nameof(LastPetCmd), LastPetCmdArg = nameof(LastPetCmdArg),
        LastPetCmdArgEx = nameof(LastPetCmdArgEx),
        LastPetCmdTarget = nameof(LastPetCmdTarget), isAgreeGame = nameof(isAgreeGame),
        LookAnnounCount = nameof(LookAnnounCount), AdIsOn = nameof(AdIsOn),
        NoTile = nameof(NoTile), ShowFps = nameof(ShowFps), CloseRZ = nameof(CloseRZ), ComplatedGuide = nameof(ComplatedGuide),
        BuildingTransparent = nameof(BuildingTransparent), BattleTeamControlWinX = nameof(BattleTeamControlWinX),
        BattleTeamControlWinY = nameof(BattleTeamControlWinY),
        ClientHideRole = nameof(ClientHideRole), MD5Version = nameof(MD5Version), RongheYaoIndex = nameof(RongheYaoIndex),
        BattleWingFlg = nameof(BattleWingFlg), HelperCount = nameof(HelperCount);
}
