/*
 * Offers a list of faces and plays the one picked. A cell reports its click through Pick, the list
 * raises Picked, and Pull plays the face on the player's own figure, sends it to the server with
 * the other fighters' ids, and closes the window.
 */
namespace Client;

public class UIBigFaceCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Node trans;
}

/// <summary>Big faces for the role to pull, on the map and in battle.</summary>
public class UIBigFaceScreen() : Screen<UIBigFaceCtrl>(UIConst.UIBigFace, "uispr_uibigface")
{
    private const int sliceCount = 32;
    /// <summary>
    /// Fighters with a lower rid are left out of the list sent: 999999 is dropped, 1000000 is kept.
    /// </summary>
    private const long FirstPlayer = 1000000;

    protected override void Open()
    {
        var faces = new Rows<int>(Now, m_Ctrl.reuseLayout, typeof(UIBigFaceItemScreen), face => face);
        faces.Picked += (face, _) => Pull(face);
        faces.Show([.. Enumerable.Range(1, sliceCount)]);
    }

    private void Pull(int face)
    {
        var fighters = BattleScene.Instance;
        // In any other state nothing is played here, but the face is still sent.
        switch (StateMachine.Instance.CurrentState)
        {
            case Gaming:
                Singleton<MainLogic>.Instance.m_MainRoleScript?.NewPlaySliceChat(face);
                break;
            case Battle:
                // A fighter that is not found, or has no RoleBattleEvent, ends the chain with null
                // and plays nothing.
                fighters.m_battleRoleGo.GetValueOrDefault(Singleton<BattleLogic>.Instance.GetBattleNoByRid(0,
                    RoleType.ROLE))?.Get<RoleBattleEvent>()?.NewPlaySliceChat(face);
                break;
        }

        ClientSendProtocolMsg.SendRoleSliceChat(face,
            [.. fighters.m_roleInfos.Values.Select(f => f.roleAttr.rid).Where(rid => rid >= FirstPlayer)], ShownRid);
        CloseSelf();
    }
}

public class UIBigFaceItemCtrl : UISubCtrlBase { public Image img; public ButtonBase btn; }

public class UIBigFaceItemScreen : Cell<UIBigFaceItemCtrl, int>
{
    protected override void Fill()
    {
        // Row is the face's number, counted from 1, so face 7 loads chat_7.
        m_Ctrl.img.Sprite = AssetsBundleManager.Instance.LoadChatIconAsset($"chat_{Row}");
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
