/*
 * Shows the war being fought: the families with their remaining fighters above, the battles to
 * watch below. The two lists come in separate answers, and this page sends no request for them
 * itself. ShowSides keeps the beginning of the war in _begins, by which ShowDuels tells practice
 * from war. DuelCell draws the two fighters of a battle and clears their pictures; the item cell
 * only picks the fields and hooks up the button for watching.
 */
using DuelInfo = SprotoType.Other_GetManorFightBattleList.response.videosInfo;
using SideInfo = SprotoType.Other_GetManorFightGuildInfoList.response.guildInfo;

namespace Client;

public class UIFamilyVideoLiveCtrl : UISubCtrlBase
{
    public Label txtName, txtTime, practice;
    public ReuseLayout topLayout, reuseLayout;
}

/// <summary>The war that is fought: the families with what is left of them, and the battles one can watch.</summary>
public class UIFamilyVideoLiveScreen : Page<UIFamilyVideoLiveCtrl>
{
    private Rows<SideInfo> _sides;
    private Rows<DuelInfo> _duels;
    /// <summary>
    /// In seconds, 0 while unknown or not scheduled; then nothing counts as practice.
    /// </summary>
    private long _begins;

    protected override void Open()
    {
        _sides = new(Now, m_Ctrl.topLayout, typeof(UIFamilyVideoLiveTopScreen), side => side.guildId);
        // The battle object is its own key here, while the families above go by guildId.
        _duels = new(Now, m_Ctrl.reuseLayout, typeof(UIFamilyVideoLiveItemScreen), duel => duel);
        // Both lists start out empty, and ShowDuels also hides the practice label.
        _sides.Show([]);
        ShowDuels([]);
        Now.Answer<Other_GetManorFightGuildInfoList.response>(ShowSides);
        Now.Answer<Other_GetManorFightBattleList.response>(answer => ShowDuels(answer.videosInfos.OrEmpty()));
    }

    /// <summary>Another war is asked for.</summary>
    internal void Forget()
    {
        // Without battles the practice label goes, whatever _begins still holds. The empty answer
        // then sets _begins to 0 and clears title, time and families.
        ShowDuels([]);
        ShowSides(new());
    }

    /// <summary>Who fights before the war begins only practises for it.</summary>
    private void ShowDuels(List<DuelInfo> duels)
    {
        _duels.Show(duels, stay: true);
        // Two battles at second 900 of a war that begins at 1000 are practice; from 1000 on they
        // are the war.
        m_Ctrl.practice.SetActiveEx(duels.Count > 0 && _begins > TimeUtil.Instance.UnifiedStandardTimeSeconds);
    }

    private void ShowSides(Other_GetManorFightGuildInfoList.response war)
    {
        _begins = war.beginDate;
        // A manor id under 1 means that there is no war to name, and both texts stay empty. Mode 3
        // reads "3V3" behind the manor's name.
        m_Ctrl.txtName.Text = war.manorId < 1 ? "" : $"{UIFamilyVideoScreen.NameOf(war.manorId)} {war.vsMode}V{war.vsMode}";
        // A known manor with a beginning of 0 has no date yet, so a text says so instead of a
        // time.
        m_Ctrl.txtTime.Text = war.manorId < 1 ? "" : war.beginDate == 0 ? Text(TextId.NotScheduled)
            : TimeUtil.ConvertUnixTimeToString(war.beginDate);
        _sides.Show([.. war.GuildInfo.OrEmpty().Values], stay: true);
    }
}

public class UIFamilyVideoLiveTopCtrl : UISubCtrlBase { public List<Label> txts = []; }

public class UIFamilyVideoLiveTopScreen : Cell<UIFamilyVideoLiveTopCtrl, SideInfo>
{
    protected override void Fill()
    {
        // Goes by position: place, family, fighters left, fighters in all, so the labels must be
        // listed in that order. Zip stops at the shorter side, and a layout with fewer labels just
        // shows less. Index 0 gives place "1".
        foreach (var (text, value) in m_Ctrl.txts.Zip([$"{Index + 1}",
            StringUtil.TypedName(Row.guildName), $"{Row.guildLeftRoleNum}", $"{Row.guildAllRoleNum}"]))
            text.Text = value;
    }
}

public abstract class DuelCtrl : UISubCtrlBase
{
    public RawImage leftRaw, rightRaw;
    public Label leftName, rightName, leftFamily, rightFamily;
    public ButtonBase btn;
}

/// <summary>A battle of two people, each for a family.</summary>
public abstract class DuelCell<C, T> : Cell<C, T> where C : DuelCtrl
{
    private const float FigureScale = 0.75f;

    /// <summary>
    /// They belong to the cell and serve one row after another; Show sets them anew, and Clear runs
    /// when the cell is unbound or destroyed.
    /// </summary>
    private readonly FigurePicture _left = new(), _right = new();

    public override void UnBind()
    {
        Clear();
        base.UnBind();
    }

    public override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }

    /// <summary>
    /// Takes plain values instead of a row, so that cells with different row types can share it.
    /// Name and family are both texts, so swapping them would go unnoticed by the compiler.
    /// </summary>
    protected void Show((string Name, string Family, long Image, long Mount) left,
        (string Name, string Family, long Image, long Mount) right)
    {
        _left.Show(m_Ctrl.leftRaw, new() { imageId = left.Image, ridePetImage = left.Mount }, FigureScale);
        _right.Show(m_Ctrl.rightRaw, new() { imageId = right.Image, ridePetImage = right.Mount }, FigureScale);
        (m_Ctrl.leftName.Text, m_Ctrl.rightName.Text) = (StringUtil.TypedName(left.Name), StringUtil.TypedName(right.Name));
        (m_Ctrl.leftFamily.Text, m_Ctrl.rightFamily.Text) = (StringUtil.TypedName(left.Family), StringUtil.TypedName(right.Family));
    }

    private void Clear()
    {
        _left.Clear();
        _right.Clear();
    }
}

public class UIFamilyVideoLiveItemCtrl : DuelCtrl;

public class UIFamilyVideoLiveItemScreen : DuelCell<UIFamilyVideoLiveItemCtrl, DuelInfo>
{
    protected override void Fill()
    {
        Show((Row.leftRoleName, Row.leftRoleGuildName, Row.leftRoleImage, Row.leftRoleRideImage),
            (Row.rightRoleName, Row.rightRoleGuildName, Row.rightRoleImage, Row.rightRoleRideImage));
        // A battle is asked for by the rid of its left fighter.
        Now.On(m_Ctrl.btn.Clicked, () => ClientSendProtocolMsg.SendBattleWatch(Row.leftRoleRid, ShownRid));
    }
}
