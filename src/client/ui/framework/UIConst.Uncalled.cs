/*
 * Adds string constants to the static partial class UIConst, from which UIRegister also takes the
 * prefix it compares window names with. They are compile-time values without state or order, so
 * code that uses one gets the text itself built in. Some spell their text out, and the others take
 * it from their own identifier through nameof.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class UIConst
{
    /// <summary>
    /// The text is written out because it differs from the identifier: here it lacks the leading
    /// UI, so renaming the constant leaves the value alone.
    /// </summary>
    public const string UIPlatformLogin = "PlatformLogin";
    public const string UIAccountLoginInfo = "AccountLoginInfo";
    public const string UILogoScreen = "LogoScreen";
    /// <summary>
    /// With nameof the identifier is the value, spelling included, so renaming it changes the
    /// string too.
    /// </summary>
    public const string UICheckResouce = nameof(UICheckResouce);
    public const string DeleteRoleConfirm = nameof(DeleteRoleConfirm);
    public const string LoginInput = nameof(LoginInput);
    public const string UIDownLoadTip = "DownLoadTip";
    public const string UILuaTest = "byfile";
    public const string UILuaTest1 = "byfile1";
    public const string UIUserAgreement = nameof(UIUserAgreement);
    public const string UIGuide = nameof(UIGuide);
    public const string UIGuideDialog = nameof(UIGuideDialog);
    public const string UICGBg = nameof(UICGBg);
    public const string UIBourseAdded = nameof(UIBourseAdded);
    public const string UIBourseAddedPet = nameof(UIBourseAddedPet);
    public const string UIMessageBox = nameof(UIMessageBox);
    public const string UISplash = nameof(UISplash);
    public const string UIFightBg = nameof(UIFightBg);
    public const string UISacrificeItemManual = nameof(UISacrificeItemManual);
    public const string UIBattleAtc = nameof(UIBattleAtc);
    public const string UIChatFrame = nameof(UIChatFrame);
    public const string UINetLoading = nameof(UINetLoading);
    public const string UIRightModifier = nameof(UIRightModifier);
    public const string UIDownModifier = nameof(UIDownModifier);
    public const string UIPiaoXue = nameof(UIPiaoXue);
    public const string UINewCreateRole = nameof(UINewCreateRole);
    public const string UIHuiLuRes = nameof(UIHuiLuRes);
}
