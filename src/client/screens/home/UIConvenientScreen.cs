/*
 * Links menu buttons to the windows they open. The two screens are variants of one menu and attach
 * their clicks in Open, through Now; the Taiwan one also opens web pages. UIConvenient_qe is a
 * component with a single button, and keeps a scope of its own from creation to destruction.
 */
namespace Client;

public class UIConvenientCtrl : UICtrlBase
{
    public ButtonBase chenque, exchange, log, btnRenWu, qq;
    /// <summary>
    /// Optional, so it is null where the template has no such button, and Open passes it on in that
    /// case too.
    /// </summary>
    [Optional] public ButtonBase? kangXin;
}

/// <summary>What the function bar has no room for.</summary>
public class UIConvenientScreen() : Screen<UIConvenientCtrl>(UIConst.UIConvenient, "uispr_more")
{
    protected override void Open()
    {
        Now.Opens<UIGameAnnouncementScreen>(m_Ctrl.log);
        Now.Opens<UIChequeScreen>(m_Ctrl.chenque);
        Now.Opens<UICDKEYScreen>(m_Ctrl.exchange);
        Now.Opens<UITaskDetailsScreen>(m_Ctrl.btnRenWu);
        Now.Opens<UIWeChatScreen>(m_Ctrl.qq);
        Now.Opens<UIKangXinXianScreen>(m_Ctrl.kangXin);
    }
}

public class UIConvenientTn : UICtrlBase
{
    public ButtonBase chenque, association, discord, transmit, exchange, log, btnTask, btnLine;
    [Optional] public ButtonBase? kangXin;
}

/// <summary>The same for players in Taiwan.</summary>
public class UIConvenientTnScreen() : Screen<UIConvenientTn>(UIConst.UIConvenientTn, "uispr_more")
{
    protected override void Open()
    {
        Now.Opens<UIGameAnnouncementScreen>(m_Ctrl.log);
        Now.Opens<UIChequeScreen>(m_Ctrl.chenque);
        Now.Opens<UICDKEYScreen>(m_Ctrl.exchange);
        Now.Opens<UITaskDetailsScreen>(m_Ctrl.btnTask);
        Now.Opens<UIMapTransferScreen>(m_Ctrl.transmit);
        Now.Opens<UIKangXinXianScreen>(m_Ctrl.kangXin);
        // The address is worked out at the click, from the config as it is then, and not when the
        // menu opens.
        Now.On(m_Ctrl.discord.Clicked, () => Browse(NetDataManager.AddressOf(Common.m_Configs.GetConfig().GongLueURL)));
        Now.On(m_Ctrl.btnLine.Clicked, () => Browse(NetDataManager.AddressOf(Common.m_Configs.GetConfig().LineURL)));
    }
}

/// <summary>One edition adds a way to the newer journal.</summary>
public class UIConvenient_qe : Component
{
    /// <summary>
    /// Ended by hand in OnDestroyed, so that the click handler goes with the component.
    /// </summary>
    private readonly Scope _heard = new();

    public UIImgHuanPi_qe huanPi_Qe;
    public ButtonBase btn;

    protected override void OnCreated()
    {
        // Drops the handlers the button already has, so that a click opens only the newer journal.
        // It must come before Opens, or it would remove that one as well.
        btn.Clicked.Clear();
        _heard.Opens<UITaskInfoScreen>(btn);
    }

    protected override void OnDestroyed() => _heard.End();
}
