/*
 * Sends a typed card code to the server for the role on the screen, or opens a shop picked at
 * random from the configured ones. The text box holds the state: it is read at the click, emptied
 * by the answer, and handed to Keeps under the screen's own key.
 */
namespace Client;

public class UIPayCNCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnBuy;
    public TextField inputField;
    public Node trans;
}

/// <summary>Redeems a card that was bought elsewhere, or leads to where cards are sold.</summary>
public class UIPayCNScreen() : Screen<UIPayCNCtrl>(UIConst.UIPayCN)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (m_Ctrl.inputField.Text.Length > 0)
                ClientSendProtocolMsg.SendRechargeCard(m_Ctrl.inputField.Text, ShownRid);
            else
                Tip(TextId.EnterTextFirst);
        });
        // The box is emptied if the answered request carried the text that still stands there, so
        // a second code typed while waiting survives.
        Now.Answer<NewRole_RechargeCard.request, NewRole_RechargeCard.response>(asked => asked.cdkeyStr == m_Ctrl.inputField.Text,
            _ => m_Ctrl.inputField.Text = "");
        Now.Keeps(UIConst.UIPayCN, () => m_Ctrl.inputField.Text, left => m_Ctrl.inputField.Text = left);
        Now.On(m_Ctrl.btnBuy.Clicked, () =>
        {
            // Without row 1, or with an empty list of shops, the click does nothing.
            if (Common.m_Configs.GetTradeReChargeByID(1)?.buyUrlList is { Count: > 0 } shops)
                Browse(NetDataManager.AddressOf(shops[Rng.Int(0, shops.Count)]));
        });
        m_Ctrl.inputField.Begin();
    }
}

public class UIPayCN_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
