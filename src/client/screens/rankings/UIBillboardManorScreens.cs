/*
 * Ranks the families that hold a manor and shows the leader of the first. Both pages handle the
 * same answer and order it through Ranked, so the leader shown belongs to the family at the top of
 * the list. Just the list page sends the request, after its handler is in place.
 */
namespace Client;

public class UIBillboardManorDownCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Node txtMe;
    public Label txtTop;
}

/// <summary>The families that hold a manor; whoever has held his longest comes first.</summary>
public class UIBillboardManorDownScreen : Page<UIBillboardManorDownCtrl>
{
    /// <summary>
    /// The smallest holdTime comes first: 100 stands before 200, and a manor with 0 is left out as
    /// not held.
    /// </summary>
    internal static List<NewGuildManorListInfo> Ranked(NewGuild_NewGuildManorInfo.response answer) =>
        [.. answer.manorList.OrEmpty().Values.Where(manor => manor.holdTime > 0).OrderBy(manor => manor.holdTime)];

    protected override void Open()
    {
        var own = Shown.roleAttr.guildId < 1 ? null : Shown.roleAttr.guildName;
        var table = new RankTable<NewGuildManorListInfo>(Now, m_Ctrl.reuseLayout, m_Ctrl.txtMe, m_Ctrl.txtTop,
            (cell, manor, place) => cell.UpdateItem(place, StringUtil.TypedName(manor.fmName), UIFamilyTimeScreen.NameOf(manor.manorId),
                UIFamilyManorItemScreen.Held(manor), "", "", ""));
        // RankTable looks for a role, but these rows belong to families. The row with the own
        // family's name is therefore given ShownRid and the others 0, which no logged-in role
        // matches.
        Now.Answer<NewGuild_NewGuildManorInfo.response>(answer =>
            table.Show(Ranked(answer), manor => (manor.fmName == own ? ShownRid : 0, manor.fmName)));
        UIFamilyManorScreen.Ask(Now);
    }
}

public class UIBillboardManorRightCtrl : UISubCtrlBase { public RawImage raw; public Label shaikhName, familyName, txtOccupy; }

/// <summary>The leader of the first family.</summary>
public class UIBillboardManorRightScreen : Page<UIBillboardManorRightCtrl>
{
    protected override void Open()
    {
        var leader = new RankFigure(Now, "ManorTop", m_Ctrl.raw, m_Ctrl.shaikhName);
        (m_Ctrl.familyName.Text, m_Ctrl.txtOccupy.Text) = ("", "");
        Now.Answer<NewGuild_NewGuildManorInfo.response>(answer =>
        {
            var first = UIBillboardManorDownScreen.Ranked(answer).FirstOrDefault();
            // No role number is passed, so it stays 0 for the leader.
            leader.Show(first?.leaderImageId ?? 0, first?.leaderRideImageId ?? 0, first?.leaderName);
            m_Ctrl.familyName.Text = StringUtil.TypedName(first?.fmName);
            m_Ctrl.txtOccupy.Text = first == null ? "" : UIFamilyManorItemScreen.Held(first);
        });
    }
}
