namespace Client;

public record UIChatEasyScreenParameter(Node trans, string biaozhi) : ScreenParameter;

public class UIChatEasyCtrl : UICtrlBase
{
    public Node trans;
    public ToggleBase togBiaoQing, togPet, togItem;
    public Image imgBiaoQing, imgPet, imgItem;
    public ReuseLayout reuseBiaoQing, reusePet, reuseItem;
    public Node noInfo;
}

/// <summary>The small choice of emoji, pets and things beside the inputs of some editions.</summary>
public class UIChatEasyScreen() : Screen<UIChatEasyCtrl, UIChatEasyScreenParameter>(UIConst.UIChatEasy)
{
    protected override void Open()
    {
        if (m_Param?.trans is { Gone: false } place)
            Place(Now, m_Ctrl.trans, place.Position);
        var emoji = PicksOf<string>(m_Ctrl.reuseBiaoQing, typeof(UIChatEasyBQScreen), EUIChatInputMode.Emoji, sign => sign);
        var pets = PicksOf<PetInfo>(m_Ctrl.reusePet, typeof(UIChatEasyPetScreen), EUIChatInputMode.Pet, pet => $"{pet.petIndex}");
        var things = PicksOf<ItemInfo>(m_Ctrl.reuseItem, typeof(UIChatEasyItemScreen), EUIChatInputMode.Item, item => $"{item.itemIndex}");
        // The mark of a tab holds its page.
        ChatPicks.Page(Now, m_Ctrl.togBiaoQing, m_Ctrl.imgBiaoQing.Node, m_Ctrl.noInfo,
            () => emoji.Show(Common.m_Configs.GetConfig().emojiList));
        ChatPicks.Page(Now, m_Ctrl.togPet, m_Ctrl.imgPet.Node, m_Ctrl.noInfo, () => pets.Follow(() => ChatPicks.Pets(Shown)));
        ChatPicks.Page(Now, m_Ctrl.togItem, m_Ctrl.imgItem.Node, m_Ctrl.noInfo, () => things.Follow(() => ChatPicks.Things(Shown)));
        m_Ctrl.togBiaoQing.NewIsOn = true;
    }

    private Rows<T> PicksOf<T>(ReuseLayout list, Type cell, EUIChatInputMode mode, Func<T, string> id)
    {
        var rows = new Rows<T>(Now, list, cell, key: row => id(row));
        rows.Picked += (row, _) => EventManager.OnClickChatInputItem.BroadcastMessage(mode, id(row), m_Param?.biaozhi!);
        return rows;
    }
}

public class UIChatEasyBQCtrl : UISubCtrlBase { public ButtonBase btn; public Image imgIcon; }
public class UIChatEasyBQScreen : Cell<UIChatEasyBQCtrl, string>
{
    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.FromAtlas("uispr_chatemoji", ChatPicks.NameOf(Row));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

public class UIChatEasyItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public ButtonBase btn; }
public class UIChatEasyItemScreen : Cell<UIChatEasyItemCtrl, ItemInfo>
{
    protected override void Fill()
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(Row, Row.itemIndex);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

public class UIChatEasyPetCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgIcon;
    public Label txt, txtLev;
    public UISetProperty setProperty;
}
public class UIChatEasyPetScreen : Cell<UIChatEasyPetCtrl, PetInfo>
{
    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(Row.ShownImage);
        m_Ctrl.txt.Text = Singleton<PetLogic>.Instance.GetPetName(Row);
        m_Ctrl.txtLev.Text = StringUtil.GetLevel(Row.trans, Row.level);
        m_Ctrl.setProperty.SetProperty(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
