/*
 * Shows name, description and picture of one reward type, looked up by the id in the parameter.
 * Picture is shared with the reward icons of UIFuBenItemItemScreen, so both show the same image
 * for a type.
 */
namespace Client;

public record UIMoWangInfoScreenParameter(int id) : ScreenParameter;

public class UIMoWangInfoCtrl : UICtrlBase
{
    public Image icon;
    public Label txtName, txtInfo;
}

/// <summary>What a kind of reward of a dungeon is.</summary>
public class UIMoWangInfoScreen() : Screen<UIMoWangInfoCtrl, UIMoWangInfoScreenParameter>(UIConst.UIMoWangInfo)
{
    /// <summary>This bundle is the same in every edition.</summary>
    internal static Sprite? Picture(MowangFubenSetDefine row) =>
        UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle("itemtypeicon", $"{row.imageId}");

    protected override void Open()
    {
        // Without a parameter the id is 0. If the table has no such row, labels and icon stay
        // untouched.
        if (Common.m_Configs.GetMowangFubenSetByID(m_Param?.id ?? 0) is not { } row)
            return;
        (m_Ctrl.txtName.Text, m_Ctrl.txtInfo.Text) = LanguageUtil.IsTraditional ? (row.nameTn, row.descriptionTn)
            : (row.nameCn, row.descriptionCn);
        m_Ctrl.icon.Sprite = Picture(row);
    }
}
