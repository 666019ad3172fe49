/*
 * Hands the settings window an ESettingMode, kept as selectMode, through its parameter object.
 */
namespace Client;
public enum ESettingMode { None, Other, Sound, Chat, Graphics }
public partial class UISettingScreenParam(ESettingMode m) : ScreenParameter { public ESettingMode selectMode = m; }
public partial class UISettingScreen(ScreenParameter? p) : ScreenBase(UIConst.UISetting, p);
