/*
 * Holds small types with no logic of their own: a voice record, empty parts of partial classes, a
 * screen that hands both its arguments to its base, and enumerations that are numbered by the
 * order of their members.
 */
namespace Client;

// What events carry, until each class has moved to its own room.
public class VoiceInfo
{
    public long rid, time, sec;
    public string path = "", url = "", text = "";
}
public partial class RoleBattleEvent : RoleFigure;
public partial class UIRoleResult;

public class UINewCreateRoleHeadScreen(UISubCtrlBase ctrl, ScreenParameter? p) : SubScreenBase(ctrl, p);

public enum E_ConnectState { ConnectNone, ConnectFail, PacketGame, DisconnectGame, ReConnectGameFail, ReConnectAutoFail }
public enum ChatMode { System, World, Family, Team, Local, All }
public enum EAttrProgressType { Earth, Wind, Water, Fire }
public enum EBaseAttrType { Vitality, Strength, Stamina, Speed }
public enum EBagMode { None, Editor, Delete }
public enum EBattleCmdType { None, Attack, Skill, Capture, Bag, Defense, ChangeRide, Escape }
public enum EUIBagRespotiMode { Private, Public, Traing }
public enum EUIChatInputMode { Emoji, Item, Pet }
public enum EUIItemCombinMode { None, Combin, Refining, Pet, Item }
public enum HeadType { bag, pet, role, message, store, pay, mail, warOrder }
/// <summary>
/// Numbering runs on from 2, so OKMART is 3 and ZFB is 10; a member put in between shifts those
/// after it.
/// </summary>
public enum UIPayPlatformType { ATM = 2, OKMART, ELEVEN, FLAMY, MILIFE, HKPAY, TWPAY, WeiXin, ZFB }
