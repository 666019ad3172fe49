/*
 * Lists the wars for manors and tells the player whether and where to sign up. Ask sends two
 * requests, on opening and whenever SendManorFightIsOpen is raised: one answer fills the rows, the
 * other sets the advice. Each row chooses from its status between peace, guarding, joining and a
 * note on a war of others, and that note changes when the fight begins.
 */
namespace Client;

public class UIFamilyClanWarsCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnZhiBo, btnChongBo, btnZhanBao;
    [Optional] public Label? signUp;
}

/// <summary>The wars for manors: those to come, and the one that is fought.</summary>
public class UIFamilyClanWarsScreen : Page<UIFamilyClanWarsCtrl>
{
    protected override void Open()
    {
        var wars = new Rows<NewGuildWarListInfo>(Now, m_Ctrl.reuseLayout, typeof(UIFamilyClanWarsItemScreen), war => war.manorId);
        Now.Answer<NewGuild_NewGuildWarInfo.response>(answer => wars.Show([.. answer.warList.OrEmpty().Values]));
        Now.Opens<UIFamilyVideoScreen>(m_Ctrl.btnZhiBo, () => new UIFamilyVideoScreenParameter(UIFamilyVideoScreen.Live));
        Now.Opens<UIFamilyVideoScreen>(m_Ctrl.btnChongBo, () => new UIFamilyVideoScreenParameter(UIFamilyVideoScreen.Replays));
        Now.Opens<UINewspaperScreen>(m_Ctrl.btnZhanBao);
        Now.Answer<NewGuild_GetNewManorFightInfo.response>(answer =>
        {
            // Whoever can join needs no advice.
            if (m_Ctrl.signUp is { } advice)
                advice.Text = wars.All.Any(war => war.status == (long)UIFamilyClanWarsItemScreen.State.Join) ? ""
                    : Text(answer.isReg ? TextId.FamilySignedUp : TextId.WhereToSignUp);
        });
        Now.On(EventManager.SendManorFightIsOpen, _ => Ask());
        wars.Show([]);
        Ask();

        void Ask()
        {
            // Goes first because the answer to the second request looks through the rows that this
            // one fills.
            ClientSendProtocolMsg.SendNewGuildWarInfo(ShownRid);
            ClientSendProtocolMsg.SendGetNewManorFightInfo(ShownRid);
        }
    }
}

public class UIFamilyClanWarsItemCtrl : UISubCtrlBase
{
    public CreateFamilyItemCtrl itemCtrl;
    public Image icon;
    public Node peace;
    public ButtonBase join, guard;
    public Label txtDd;
    [Optional] public Label? txtWkf, txtWar;
}

public class UIFamilyClanWarsItemScreen : Cell<UIFamilyClanWarsItemCtrl, NewGuildWarListInfo>
{
    /// <summary>
    /// Compared by number with the status from the server, OfOthers as 0 up to Join as 3, so the
    /// order must stay.
    /// </summary>
    internal enum State { OfOthers, Peace, Guard, Join }

    protected override void Fill()
    {
        // Without a config entry there is no name or picture to show, so the cell is left as it
        // is.
        if (Common.m_Configs.GetManorSetByID((int)Row.manorId) is not { } manor)
            return;
        // A layout without txtWkf has no label to say that nobody fights, so there each manor
        // counts as fought for.
        var isFoughtFor = m_Ctrl.txtWkf == null || UIFamilyTimeScreen.FightsFor(Row.manorId).Any();
        // A mode of 5 reads "5 VS 5"; where nobody fights, both columns are blank.
        var (date, mode) = isFoughtFor
            ? (TimeUtil.ConvertUnixTimeToString(Row.fightTime, MMDD: true), $"{Row.mode} VS {Row.mode}") : ("", "");
        m_Ctrl.icon.Sprite = UITool.FromAtlas("uispr_family", manor.giftImg);
        m_Ctrl.itemCtrl.Use<CreateFamilyItemScreen>().UpdateItem(0, Text(manor.manorName), date, mode, "", "", "");
        m_Ctrl.txtWkf.SetActiveEx(!isFoughtFor);
        m_Ctrl.txtDd.SetActiveEx(!isFoughtFor);
        m_Ctrl.txtWar.SetActiveEx(isFoughtFor && Row.status == (long)State.OfOthers);
        ShowWar();
        // ShowWar runs now and again at the fight time. Its comparison is strict, so at that very
        // second the text already says that the war is on.
        Now.At(Row.fightTime, ShowWar);
        m_Ctrl.peace.Active = Row.status == (long)State.Peace;
        m_Ctrl.guard.SetActiveEx(Row.status == (long)State.Guard);
        m_Ctrl.join.SetActiveEx(Row.status == (long)State.Join);
        Now.On(m_Ctrl.join.Clicked, () => ClientSendProtocolMsg.SendNewGuildWarp(manor.ID, ShownRid));
        // A guard isn't taken to the manor as one who joins is: he gets an explanation, and
        // confirming it opens the video window.
        Now.On(m_Ctrl.guard.Clicked, () => Ask(Text(TextId.FamilyGuardsManor),
            () => GameUIManager.Instance.OpenUI<UIFamilyVideoScreen>(isAsycLoad: true), EBoxStyle.Yes));
    }

    private void ShowWar()
    {
        if (m_Ctrl.txtWar is { } war)
            war.Text = Text(Row.fightTime > Role.serverTime ? TextId.WarOfOthersSoon : TextId.WarOfOthersOn);
    }
}
