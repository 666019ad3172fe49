namespace Client;

public enum EUIChatInputMode { Emoji, Item, Pet }

public record UIChatInputParam(Vector3 pos, string biaozhi) : ScreenParameter;

public class UIChatInputCtrl : UICtrlBase
{
    public ToggleBase togEmoji, togItem, togPet;
    public Node goEmoji, goItem, goPet;
    public ReuseLayout reuseLayoutEmoji, reuseLayoutItem, reuseLayoutPet;
    public Node root;
    public Node noInfo;
}

/// <summary>An emoji, a thing or a pet for the text that is being written. It stays open, so that several can be picked.</summary>
public class UIChatInputScreen() : Screen<UIChatInputCtrl, UIChatInputParam>(UIConst.UIChatInput, "uispr_chatinput")
{
    protected override void Open()
    {
        if (m_Param != null)
            Place(Now, m_Ctrl.root, m_Param.pos);
        var mark = m_Param?.biaozhi;

        var emoji = PicksOf<string>(m_Ctrl.reuseLayoutEmoji, typeof(UIChatInputEmojiScreen), mark, EUIChatInputMode.Emoji, sign => sign);
        var things = PicksOf<ItemInfo>(m_Ctrl.reuseLayoutItem, typeof(UIChatInputItemScreen), mark, EUIChatInputMode.Item,
            item => $"{item.itemIndex}");
        var pets = PicksOf<PetInfo>(m_Ctrl.reuseLayoutPet, typeof(UIChatInputPetScreen), mark,
            EUIChatInputMode.Pet, pet => $"{pet.petIndex}");
        ChatPicks.Page(Now, m_Ctrl.togEmoji, m_Ctrl.goEmoji, m_Ctrl.noInfo,
            () => emoji.Show(Common.m_Configs.GetConfig().emojiList));
        ChatPicks.Page(Now, m_Ctrl.togItem, m_Ctrl.goItem, m_Ctrl.noInfo, () => things.Follow(() => ChatPicks.Things(Shown)));
        ChatPicks.Page(Now, m_Ctrl.togPet, m_Ctrl.goPet, m_Ctrl.noInfo, () => pets.Follow(() => ChatPicks.Pets(Shown)));
        m_Ctrl.togEmoji.NewIsOn = true;
    }

    private Rows<T> PicksOf<T>(ReuseLayout list, Type cell, string? mark, EUIChatInputMode mode, Func<T, string> id)
    {
        var rows = new Rows<T>(Now, list, cell, key: row => id(row));
        rows.Picked += (row, _) => EventManager.OnClickChatInputItem.BroadcastMessage(mode, id(row), mark!);
        return rows;
    }
}

/// <summary>What can be picked for a text.</summary>
public static class ChatPicks
{
    /// <summary>By the numbers under which the role holds them.</summary>
    public static List<ItemInfo> Things(Role role) => Numbered(role.itemInfos, (item, key) => item.itemIndex = key);

    public static List<PetInfo> Pets(Role role) => Numbered(role.petInfos, (pet, key) => pet.petIndex = key);

    /// <summary>What stands behind a tab, and a note while there is nothing.</summary>
    public static void Page(Scope now, ToggleBase tab, Node page, Node none, Action show)
    {
        now.On(tab.Changed, on =>
        {
            page.SetActiveEx(on);
            if (on)
                show();
            Note();
        });
        now.OnOwned(Note);

        void Note()
        {
            if (page.Active)
                none.SetActiveEx(page.Down<ReuseLayout>()?.cellCount == 0);
        }
    }

    /// <summary>The name of the picture in a mark like "&lt;sprite=12&gt;".</summary>
    public static string NameOf(string emoji)
    {
        var from = emoji.IndexOf('=') + 1;
        var to = emoji.LastIndexOf('>');
        return to > from ? emoji[from..to] : emoji[from..];
    }

    private static List<T> Numbered<T>(Dictionary<long, T> owned, Action<T, long> number)
    {
        foreach (var (key, one) in owned)
            number(one, key);
        return [.. owned.Values];
    }
}

public class UIChatInputEmojiItem : UISubCtrlBase { public Image imgIcon; public ButtonBase btn; }
public class UIChatInputEmojiScreen : Cell<UIChatInputEmojiItem, string>
{
    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = AssetsBundleManager.Instance.LoadEmojiIconAsset(ChatPicks.NameOf(Row));
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

public class UIChatInputItemCtrl : UISubCtrlBase { public UICommonItemCtrl commonItemCtrl; public ButtonBase btn; }
public class UIChatInputItemScreen : Cell<UIChatInputItemCtrl, ItemInfo>
{
    protected override void Fill()
    {
        m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(Row, Row.itemIndex);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

public class UIChatInputPetCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image imgIcon, imgEarth, imgFire, imgWind, imgWater;
    public Label txtName, txtLev;
}
public class UIChatInputPetScreen : Cell<UIChatInputPetCtrl, PetInfo>
{
    private const float height = 93;

    protected override void Fill()
    {
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(Row);
        m_Ctrl.txtLev.Text = $"{StringUtil.GetLevel(Row.trans, Row.level)} {Text(TextId.PetScore)} {Row.score}";
        m_Ctrl.imgIcon.Sprite = UITool.GetPetStaticImage(Row.ShownImage);
        UITool.SetImageSize(m_Ctrl.imgIcon, EImageSizeType.MatchHeightAdaptive, new(0, height));
        foreach (var (sign, value) in new[] { m_Ctrl.imgEarth, m_Ctrl.imgWater, m_Ctrl.imgFire, m_Ctrl.imgWind }.Zip(Row.ShownElements))
            sign.SetActiveEx(value > 0);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}
