/*
 * Shows a cell for each thing that can be offered up, with the picture of the thing gained and the
 * number of it. The id of the thing gained comes once with the screen's parameter and is paired
 * with each entry, so that a cell finds both in its row. Without a parameter the list is empty.
 */
namespace Client;

public record UICybernetScreenParameter(List<KillItemInfo> itemInfo, long id) : ScreenParameter;

public class UICybernetCtrl : UICtrlBase { public ButtonBase tips; public ReuseLayout reuseLayout; }
public class UICybernetItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Image img; public Label txt; }

/// <summary>Which things may be offered up for another, and how many of it each gives.</summary>
public class UICybernetScreen() : Screen<UICybernetCtrl, UICybernetScreenParameter>(UIConst.UICybernet, "uispr_cybernet")
{
    protected override void Open()
    {
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.ItemSacrificeHelp));
        var rows = new Rows<(KillItemInfo Given, long Gained)>(Now, m_Ctrl.reuseLayout, typeof(UICybernetItemScreen), row => row.Given);
        rows.Show([.. m_Param?.itemInfo.Select(given => (given, m_Param.id)) ?? []]);
    }
}

public class UICybernetItemScreen : Cell<UICybernetItemCtrl, (KillItemInfo Given, long Gained)>
{
    protected override void Fill() => Updata(Row.Given, Row.Gained);

    public void Updata(KillItemInfo? entry, long id)
    {
        if (entry == null)
            return;
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(Common.m_Configs.GetItemByID(entry.itemId), 0, -1, true);
        // An unknown id leaves the picture as it is and ties no item details to it, but the number
        // is still written.
        if (Common.m_Configs.GetItemByID(id) is { } gained)
        {
            m_Ctrl.img.Sprite = UITool.GetItemSprite(gained.imageId);
            UITool.SetImageSize(m_Ctrl.img, EImageSizeType.MatchHeight, new(54, 54));
            Now.TellsOfItem(m_Ctrl.img, id);
        }

        m_Ctrl.txt.Text = $"{entry.targetNum}";
    }
}
