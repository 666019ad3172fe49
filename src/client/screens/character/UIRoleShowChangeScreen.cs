/*
 * Offers another look or colour for a role and shows the chosen figure between its two neighbours.
 * Two arrow menus report their position by onValueChange; the screen stores it as a look or colour
 * number and redraws the three pictures. A payment toggle stores its kind and price, and the
 * confirm button hands the image, the price and the role to UIZhengRongScreen.AskToBecome.
 */
namespace Client;

public record SelectMenuScreenParam(List<string> contents) : ScreenParameter;
public class SelectMenuCtrl : UISubCtrlBase { public ButtonBase btnLeft, btnRight; public Label txtContent; }

/// <summary>One of several words between two arrows.</summary>
public class SelectMenuScreen : Page<SelectMenuCtrl, SelectMenuScreenParam>
{
    public readonly Signal<int> onValueChange = new();
    private int index;

    public int value
    {
        get => index;
        set
        {
            // Wrapped before it is stored, so index stays in range; contents mustn't be empty, as
            // Wrap divides by its count. Listeners are called even if the index stays the same, as
            // with a single word.
            index = Wrap(value, m_Param!.contents.Count);
            m_Ctrl.txtContent.Text = m_Param.contents[index];
            onValueChange.Raise(index);
        }
    }

    /// <summary>
    /// In C# the remainder of a negative number is negative or zero, hence the added count: for 12
    /// words, -1 becomes 11 and 12 becomes 0.
    /// </summary>
    public static int Wrap(int value, int count) => (value % count + count) % count;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnLeft.Clicked, () => value--);
        Now.On(m_Ctrl.btnRight.Clicked, () => value++);
        m_Ctrl.txtContent.Text = m_Param!.contents[index];
    }
}

public class UIRoleShowChangeCtrl : UISubCtrlBase
{
    public Image selectRaw, leftRaw, rightRaw;
    public ToggleBase togDiamond, togMedal, togOnLine;
    public SelectMenuCtrl roleMenu, colorMenu;
    public Label txtContent;
    public ButtonBase btnOk;
}

/// <summary>Turns a role into another character, or gives it another colour, for money.</summary>
public class UIRoleShowChangeScreen : Page<UIRoleShowChangeCtrl>, IOfRole
{
    /// <summary>
    /// The position is the look number, which is also the row ImageOf reads in
    /// RoleDefine.m_RoleMetamoList, so names and rows must keep the same order.
    /// </summary>
    internal static readonly TextId[] LookNames =
    [
        TextId.LookYoungSwordsman, TextId.LookLittleScholar, TextId.LookLancer, TextId.LookSilverKnight,
        TextId.LookBearStrongman, TextId.LookPedlar, TextId.LookBraidedGirl, TextId.LookBearGirl,
        TextId.LookStarMage, TextId.LookSwordswoman, TextId.LookForestArcher, TextId.LookRedPriestess,
    ];

    private static readonly TextId[] _colourNames = [TextId.ColourSky, TextId.ColourSun, TextId.ColourGrass, TextId.ColourViolet];

    private int m_PageImg, m_PageColor;
    private (ECurrecyType Kind, long Amount) _price;

    protected override void Open()
    {
        foreach (var (toggle, kind, label) in new[]
        {
            (m_Ctrl.togDiamond, ECurrecyType.Diamond, TextId.PayWithDiamonds),
            (m_Ctrl.togMedal, ECurrecyType.Medal, TextId.PayWithBoundDiamonds),
            (m_Ctrl.togOnLine, ECurrecyType.OnLine, TextId.PayWithGold),
        })
        {
            // A missing price counts as 0, and a kind of money without a price above 0 has its
            // toggle hidden.
            var price = Common.m_Configs.GetConfig().LookPrice(kind) ?? 0;
            toggle.SetActiveEx(price > 0);
            Now.WhenOn(toggle.Changed, () =>
            {
                _price = (kind, price);
                m_Ctrl.txtContent.Text = Text(TextId.Costs, price, Text(label));
            });
        }

        Choose(m_Ctrl.roleMenu, LookNames, look => m_PageImg = look);
        Choose(m_Ctrl.colorMenu, _colourNames, colour => m_PageColor = colour);
        Now.On(m_Ctrl.btnOk.Clicked,
            () => UIZhengRongScreen.AskToBecome(ImageOf(m_PageImg, m_PageColor), _price.Kind, _price.Amount, ShownRid));
        // Comes after the handlers are in place, so that the change can fill _price. The pictures
        // need their own call, since a menu reports later moves but not its first word.
        m_Ctrl.togDiamond.NewIsOn = true;
        UpdateRoleImage();
    }

    /// <summary>What has been picked stays, and is now for this one.</summary>
    public void SetRole(Role shown) => Shown = shown;

    /// <summary>
    /// Only the look is wrapped, because the neighbours ask for look - 1 and look + 1. The colour
    /// has to be a valid column; the menu of four words keeps it to 0 through 3.
    /// </summary>
    private static int ImageOf(int look, int colour) =>
        RoleDefine.m_RoleMetamoList[SelectMenuScreen.Wrap(look, RoleDefine.m_RoleMetamoList.Length)][colour];

    private void Choose(SelectMenuCtrl menu, TextId[] texts, Action<int> chosen)
    {
        var words = menu.Use<SelectMenuScreen>(new SelectMenuScreenParam([.. texts.Select(id => Text(id))]));
        Now.On(words.onValueChange, index =>
        {
            chosen(index);
            UpdateRoleImage();
        });
    }

    private void UpdateRoleImage()
    {
        foreach (var (image, offset) in new[] { (m_Ctrl.leftRaw, -1), (m_Ctrl.selectRaw, 0), (m_Ctrl.rightRaw, 1) })
            image.Sprite = NpcAtlasManager.Instance.GetNpcStaticSprite(ImageOf(m_PageImg + offset, m_PageColor));
    }
}
