/*
 * Lists the configured notices and shows the text of the picked one. A cell hands its click to
 * Pick, and the Picked handler in Open then fills the title and the content in traditional or
 * simplified Chinese.
 */
namespace Client;

public class UIGameAnnouncementCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtTitle, txtContent;
    public ScrollView scroll;
}
public class UIGameAnnouncementItemCtrl : UISubCtrlBase { public Label txtName; public ButtonBase btn; public Image imgChosen; }

/// <summary>What the makers of the game have to say.</summary>
public class UIGameAnnouncementScreen() : Screen<UIGameAnnouncementCtrl>(UIConst.UIAnnouncement)
{
    public static string NameOf(NoticeDefine notice) => LanguageUtil.IsTraditional ? notice.NameTN : notice.NameCN;

    protected override void Open()
    {
        var notices = new Rows<NoticeDefine>(Now, m_Ctrl.reuseLayout, typeof(UIGameAnnouncementItemScreen), notice => notice.ID);
        notices.Picked += (notice, _) =>
        {
            m_Ctrl.txtTitle.Text = NameOf(notice);
            m_Ctrl.txtContent.Text = LanguageUtil.IsTraditional ? notice.msgTCN : notice.msgCN;
            // Each notice starts from the same scroll position, not where the reader left the one
            // before.
            m_Ctrl.scroll.Position = new(0, 1);
        };
        notices.Show(Common.m_Configs.Notice);
        // The first pick comes after the handler is attached and the rows are shown. A null or
        // empty list leaves the texts as they are.
        if (Common.m_Configs.Notice is { Count: > 0 })
            notices.PickFirst();
    }
}

public class UIGameAnnouncementItemScreen : Cell<UIGameAnnouncementItemCtrl, NoticeDefine>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = UIGameAnnouncementScreen.NameOf(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgChosen.SetActiveEx(chosen);
}
