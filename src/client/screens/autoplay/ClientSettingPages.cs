/*
 * Helper pages for hiding, sound, picture, chat channels and other options. Some settings are kept
 * in LocalStore on this device, others in the role's record, where a change is sent to the server.
 * Pages that deal with a role build on HelperPage, whose Press and Switch do nothing while none is
 * chosen; sound and picture are plain pages. Turns is the on/off button for device settings, and
 * much of the effect is left to static methods of the UISetting screens.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

/// <summary>The marks "window", "title" and "effect" have no setting behind them and may be missing.</summary>
public class UIModifierLeftHideCtrl : UISubCtrlBase
{
    [Optional] public ButtonBase? btnWin, btnTitle, btnEffect, btnZS;
    [Optional] public Image? imgWin, imgTitle, imgEffect, imgZS;
    public ButtonBase btnPlayer, btnName;
    public Image imgPlayer, imgName;
}

public class UIModifierLeftSoundCtrl : UISubCtrlBase { public ButtonBase btnSound; public Image imgSound; public Slider bg, sound; }
public class UIModifierLeftFrameCtrl : UISubCtrlBase { public Slider jingTou, zhanDou; public CommonNewDropDown dropDownZhenLv; }

public class UIModifierLeftChannelCtrl : UISubCtrlBase
{
    public ButtonBase btnSystem, btnFamily, btnTeam, btnMap, btnStar;
    public Image imgSystem, imgFamily, imgTeam, imgMap, imgStar;
    public CommonNewDropDown dropDownLtYs;
}

public class UIModifierLeftOtherCtrl : UISubCtrlBase
{
    public ButtonBase btnBuy, btnPK;
    public Image imgBuy, imgPK;
    public CommonNewDropDown dropDownYuYan;
}

internal static class DeviceSwitches
{
    /// <summary>A button that turns a setting of this device between 0 and 1. The mark stands for one of them.</summary>
    public static void Turns(this Scope scope, ButtonBase button, Image mark, string name, int marked = 1, Action<bool>? changed = null)
    {
        mark.SetActiveEx(LocalStore.GetIntValue(name) == marked);
        scope.On(button.Clicked, () =>
        {
            // Any value other than the marked one turns into it. With marked 0 and 0 stored, a
            // press stores 1, hides the mark and calls changed with true: changed is told the
            // value, not whether the mark shows.
            var value = LocalStore.GetIntValue(name) == marked ? 1 - marked : marked;
            LocalStore.SetIntValue(name, value);
            mark.SetActiveEx(value == marked);
            changed?.Invoke(value == 1);
        });
    }
}

public class UIModifierLeftHideScreen : HelperPage<UIModifierLeftHideCtrl>
{
    protected override void Bind()
    {
        // The stored value says that names are shown, while the mark stands for hidden ones, hence
        // marked 0.
        Now.Turns(m_Ctrl.btnName, m_Ctrl.imgName, LocalName.ShowName, marked: 0, UISettingOtherScreen.ShowNames);
        ShowOthers();
        // Bound directly and not through Press, so it also works while no role is chosen. The mark
        // is read back from UISettingOtherScreen, which holds the state.
        Now.On(m_Ctrl.btnPlayer.Clicked, () =>
        {
            UISettingOtherScreen.HideOthers(!UISettingOtherScreen.AreOthersHidden);
            ShowOthers();
        });
        // The press only sends a request; the mark is set from the record, which Follow shows
        // again after the answer. Without a role it is off.
        Shows(() => m_Ctrl.imgZS.SetActiveEx(role?.roleAttr.hideMode == 1));
        Press(m_Ctrl.btnZS, () => SendRealHideMode(Rid));
        Follow<NewRole_RealHideMode.response>();
    }

    private void ShowOthers() => m_Ctrl.imgPlayer.SetActiveEx(UISettingOtherScreen.AreOthersHidden);
}

public class UIModifierLeftSoundScreen : Page<UIModifierLeftSoundCtrl>
{
    protected override void Open()
    {
        UISettingSoundScreen.Volume(Now, m_Ctrl.bg, LocalName.BgMusice, _ => GameMusicMgr.Instance.ChangeBgVolume());
        UISettingSoundScreen.Volume(Now, m_Ctrl.sound, LocalName.EffectMusice, null);
        // The setting is 1 when sound is off, while the broadcast says whether sound is on, so the
        // value is turned round.
        Now.Turns(m_Ctrl.btnSound, m_Ctrl.imgSound, LocalName.AllSoundCloseFlg,
            changed: silent => EventManager.OnHandleAllSond.BroadcastMessage(!silent));
    }
}

public class UIModifierLeftFrameScreen : Page<UIModifierLeftFrameCtrl>
{
    /// <summary>
    /// Speed is what is stored and compared; Rate goes along with it to Run. A stored 2 selects the
    /// entry for 60.
    /// </summary>
    private static readonly (int Speed, int Rate, TextId Name)[] _rates =
        [(1, 30, TextId.FramesThirty), (2, 60, TextId.FramesSixty), (3, 100, TextId.FramesHundred)];

    protected override void Open()
    {
        // The sliders get their stored values before anything listens, so that showing them isn't
        // taken for a change.
        m_Ctrl.jingTou.Value = LocalStore.GetFloatValue(LocalName.Vision);
        m_Ctrl.zhanDou.Value = LocalStore.GetFloatValue(LocalName.BattleVision);
        Now.On(m_Ctrl.jingTou.Changed, distance => UISettingGraphicsScreen.See(LocalName.Vision, distance));
        Now.On(m_Ctrl.zhanDou.Changed, distance => UISettingGraphicsScreen.See(LocalName.BattleVision, distance));
        var speed = LocalStore.GetIntValue(LocalName.NowSpeed);
        // The choice needs no field, as it is filled only once and its listener belongs to the
        // scope. An unknown stored speed shows the first entry, but Run is called only on a pick.
        new Choice<(int Speed, int Rate, TextId Name)>(Now, m_Ctrl.dropDownZhenLv, XiaLaType.ChangDu2, "dropDownZhenLv",
            rate => Text(rate.Name), rate => UISettingGraphicsScreen.Run(rate.Speed, rate.Rate))
            .Fill(_rates, rate => rate.Speed == speed);
    }
}

/// <summary>What the role hears that the helper shows, which this device keeps, and the colour of its words.</summary>
public class UIModifierLeftChannelScreen : HelperPage<UIModifierLeftChannelCtrl>
{
    private Choice<string> _colour;

    protected override void Bind()
    {
        Hears(m_Ctrl.btnSystem, m_Ctrl.imgSystem, LocalName.SystemChannel);
        Hears(m_Ctrl.btnFamily, m_Ctrl.imgFamily, LocalName.GuildChannel);
        Hears(m_Ctrl.btnTeam, m_Ctrl.imgTeam, LocalName.TeamChannel);
        Hears(m_Ctrl.btnMap, m_Ctrl.imgMap, LocalName.MapChannel);
        Hears(m_Ctrl.btnStar, m_Ctrl.imgStar, LocalName.WorldChannel);
        // The record counts colours from 1, so the first entry is sent as 1. The position is sent,
        // not the colour itself.
        _colour = new(Now, m_Ctrl.dropDownLtYs, XiaLaType.Yanse2, "dropDownLtYs", colour => colour, _ =>
        {
            if (role != null)
                SendChangeTalkColor(_colour.Index + 1, Rid);
        }, down: false);
        Shows(ShowColour);
        Follow<NewRole_ChangeTalkColor.response>();
    }

    /// <summary>
    /// Stored under the role's id, so each role has its own channels on this device. Anything but 0
    /// counts as heard. The broadcast comes after the store, so that listeners read the new value.
    /// </summary>
    private void Hears(ButtonBase button, Image mark, string channel) =>
        Switch(button, mark, () => LocalStore.GetIntValue(channel, Rid) != 0, on =>
        {
            LocalStore.SetIntValue(channel, on ? 1 : 0, Rid);
            EventManager.OnHeardChannels.BroadcastMessage();
        });

    /// <summary>
    /// Adds 1 to match the numbers sent above. Without a role no entry fits, and the first colour
    /// is shown.
    /// </summary>
    private void ShowColour()
    {
        var colours = Common.m_Configs.GetConfig().chatColors;
        _colour.Fill(colours, colour => colours.IndexOf(colour) + 1 == role?.roleAttr.talkColor);
    }
}

public class UIModifierLeftOtherScreen : HelperPage<UIModifierLeftOtherCtrl>
{
    protected override void Bind()
    {
        // Switch reads the stored value only while a role is chosen, so role is not null here or
        // in the switch below.
        Switch(m_Ctrl.btnBuy, m_Ctrl.imgBuy, () => role!.roleAttr.tradeInviteFlag,
            on => SendRoleModifyFlag(RoleModifyType.TradeInviteFlag, on, Rid));
        Switch(m_Ctrl.btnPK, m_Ctrl.imgPK, () => role!.roleAttr.pvpInviteFlag,
            on => SendRoleModifyFlag(RoleModifyType.PvpInviteFlag, on, Rid));
        // Taken once when the page is bound; picking the language already in use then changes
        // nothing.
        var now = LanguageUtil.IsTraditional ? TextId.LanguageTraditional : TextId.LanguageSimplified;
        new Choice<TextId>(Now, m_Ctrl.dropDownYuYan, XiaLaType.ChangDu2, "dropDownYuYan", language => Text(language),
            language =>
            {
                // All windows begin anew for another one.
                if (language != now)
                    UISettingOtherScreen.Speak(language == TextId.LanguageTraditional);
            }, down: false)
            .Fill([TextId.LanguageSimplified, TextId.LanguageTraditional], language => language == now);
    }
}
