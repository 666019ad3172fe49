/*
 * Fills the window of one dungeon, found by the id in the parameter, with its texts, its
 * conditions, a figure and one row for each floor. A row copies one icon for each reward of its
 * floor, and a pressed icon opens UIMoWangInfoScreen for that type. The button only sends an
 * interaction with the dungeon's NPC. The window closes when a role message reports the shown role
 * with isWarp set.
 */
namespace Client;

public record UIFuBenScreenParameter(long id) : ScreenParameter;

public class UIFuBenCtrl : UICtrlBase
{
    public Label txtTitlle, txtMonster, txtRen, txtLevel;
    public ReuseLayout reuseLayout;
    public Label txtTips;
    public ButtonBase btn;
    public RawImage boss;
}

/// <summary>What awaits a party in a dungeon, and what each of its floors gives.</summary>
public class UIFuBenScreen() : Screen<UIFuBenCtrl, UIFuBenScreenParameter>(UIConst.UIFuBen, "uispr_challenge")
{
    /// <summary>
    /// Stays null when the id isn't in the table; Begin then sends nothing.
    /// </summary>
    private MowangFubenDefine? mowang;

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, Begin);
        // The party has gone in.
        Now.Answer<Role_RoleInfo.request>(told =>
        {
            if (told.roleAttr is { isWarp: true } role && role.rid == ShownRid)
                CloseSelf();
        });
        var floors = new Rows<List<mowangFubenInfo>>(Now, m_Ctrl.reuseLayout, typeof(UIFuBenItemScreen), floor => floor);
        mowang = Common.m_Configs.GetMowangFubenByID(m_Param?.id ?? 0);
        // Comes before the early return, so that an unknown dungeon shows no floors.
        floors.Show([]);
        if (mowang == null)
            return;

        (m_Ctrl.txtTitlle.Text, m_Ctrl.txtMonster.Text, m_Ctrl.txtTips.Text) = LanguageUtil.IsTraditional
            ? (mowang.nameTn, mowang.InfoTn, mowang.ShuoMingTn) : (mowang.nameCn, mowang.InfoCn, mowang.ShuoMingCn);
        m_Ctrl.txtRen.Text = $"{mowang.condiction.roleNum}";
        m_Ctrl.txtLevel.Text = Text(TextId.FullLevel, mowang.condiction.trans, mowang.condiction.level);
        // The figure is taken from the sweeping table by the script of the NPC. Without a match
        // none is shown.
        if (Common.m_Configs.RemoteSweeping.FirstOrDefault(cave => cave.sweepScriptID == mowang.actionNpc.npcScId) is { } cave)
            new PetFigure(Now, m_Ctrl.Node.Name, m_Ctrl.boss, 1).Show(cave.npcImage);
        // Groups the rewards by floor. Rewards on floors 1, 1 and 2 make a count of 2, hence two
        // rows with two rewards and one. This relies on floors that are numbered from 1 on.
        var infos = mowang.rewardInfo.ToLookup(reward => reward.floor);
        floors.Show([.. Enumerable.Range(1, infos.Count).Select(floor => infos[floor].ToList())]);
    }

    private void Begin()
    {
        if (mowang?.actionNpc is { } npc)
            ClientSendProtocolMsg.SendNpcInteract(npc.npcId, new NpcInteractArgInfo { scriptId = npc.npcScId }, ShownRid);
    }
}

public class UIFuBenItemCtrl : UISubCtrlBase
{
    public Label txt;
    public UIFuBenItemItemCtrl itemCtrl;
    public Node trans;
}

public class UIFuBenItemScreen : Cell<UIFuBenItemCtrl, List<mowangFubenInfo>>
{
    protected override void Fill()
    {
        // This cell is only the pattern that is copied for each reward, so it is hidden itself.
        m_Ctrl.itemCtrl.SetActiveEx(false);
        // The rewards of a row share their floor, so the first one names it: floor 3 becomes "3F".
        m_Ctrl.txt.Text = Row.Count > 0 ? $"{Row[0].floor}F" : "";
        Now.Copies(m_Ctrl.itemCtrl, m_Ctrl.trans, Row, (icon, reward) => icon.Use<UIFuBenItemItemScreen>().Updata(reward.itemType));
    }
}

public class UIFuBenItemItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image icon; }

public class UIFuBenItemItemScreen : Page<UIFuBenItemItemCtrl>
{
    /// <summary>
    /// Is 0 until Updata has run, and a press is ignored as long as it is.
    /// </summary>
    private int id;

    public void Updata(int itemType)
    {
        // Kept before the lookup, so a press leads to this type even if the table has no picture
        // for it.
        id = itemType;
        if (Common.m_Configs.GetMowangFubenSetByID(id) is { } row)
            m_Ctrl.icon.Sprite = UIMoWangInfoScreen.Picture(row);
    }

    protected override void Open() => Now.On(m_Ctrl.btn.Clicked, () =>
    {
        if (id > 0)
            GameUIManager.Instance.OpenUI<UIMoWangInfoScreen>(new UIMoWangInfoScreenParameter(id), isAsycLoad: true);
    });
}

/// <summary>One edition has more grounds in this window.</summary>
public class UIFuBen_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
