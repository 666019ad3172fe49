/*
 * Lets a role choose another character, a colour and a currency to pay with. The fields id and
 * roleEditData.color together give ImageId, which the preview and the request both use. Open fills
 * the characters, picks the one the role has now and then lays out the prices, of which one is
 * chosen at a time. Confirm takes what is chosen to AskToBecome, which asks first and holds the
 * message to the server ready for the answer.
 */
namespace Client;

public record UIZhengRongScreenParameter(Role role) : RoleParameter(role);

public class UIZhengRongCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public ReuseLayout reuse;
    public RawImage raw;
    public ButtonBase btnColor, btnDir, btnOk;
    public UIZhengRonHuoBiCtrl biCtrl;
    public Node trans;
}

/// <summary>Turns the role into another of the twelve characters, in one of four colours.</summary>
public class UIZhengRongScreen : Page<UIZhengRongCtrl, UIZhengRongScreenParameter>
{
    private const string Key = "wardrobeCharacter";
    private const float FigureScale = 1;

    private readonly RoleEditData roleEditData = new();
    private readonly List<UIZhengRonHuoBiScreen> ronHuoBiScreens = [];
    private UIRoleResult? uiRoleResult;
    private UIZhengRonHuoBiScreen? ronHuoBiScreen;
    /// <summary>
    /// Counts from 1; 0 means that nothing has been picked yet, and Confirm does nothing then.
    /// </summary>
    private int id;

    /// <summary>
    /// Needs an id of at least 1, as the list counts from 0: id 3 with colour 2 reads
    /// m_RoleMetamoList[2][2].
    /// </summary>
    private int ImageId => RoleDefine.m_RoleMetamoList[id - 1][roleEditData.color];

    protected override void Open()
    {
        var looks = new Rows<int>(Now, m_Ctrl.reuse, typeof(UIZhengRongIconScreen), look => look);
        looks.Picked += (look, _) =>
        {
            id = look;
            ShowRole();
        };
        looks.Show([.. Enumerable.Range(1, RoleDefine.m_RoleMetamoList.Length)]);
        // Whoever only wants another colour finds himself here.
        var own = m_Param!.role.roleAttr.rawImageId;
        // The colour has to be set before the first pick, because a pick runs ShowRole, which
        // reads it through ImageId.
        roleEditData.color = RoleLogic.getRoleColor(own);
        // Heads count from 1 and rows from 0: head 5 picks row 4, and a head of 0 is held at the
        // first row.
        looks.PickFirst(Math.Max(0, Characters.HeadOf(own) - 1));
        Now.On(m_Ctrl.btnColor.Clicked, OnClickRight);
        Now.On(m_Ctrl.btnDir.Clicked, () => uiRoleResult?.m_UIRole?.ClickRole(false));
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
        // The agenter keeps the figure under Key, outside this page, so the page has to hide it
        // when it goes.
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
        ShowPrices();
    }

    private void ShowPrices()
    {
        // Serves only as the pattern for the copies below and stays hidden itself.
        m_Ctrl.biCtrl.SetActiveEx(false);
        ronHuoBiScreens.Clear();
        foreach (var currency in Terms.OfLooks)
        {
            // A currency without a price for looks gets no cell.
            if (Common.m_Configs.GetConfig().LookPrice(currency) is not { } price)
                continue;
            var cell = Now.Copy(m_Ctrl.biCtrl, m_Ctrl.trans).Use<UIZhengRonHuoBiScreen>();
            // The variable belongs to this pass of the loop, so each click chooses its own cell.
            cell.Updata(currency, (int)price, () => Choose(cell));
            cell.Show();
            ronHuoBiScreens.Add(cell);
        }

        // The first price is chosen in advance, so that Confirm has one without a tap.
        if (ronHuoBiScreens.Count > 0)
            Choose(ronHuoBiScreens[0]);
    }

    private void Choose(UIZhengRonHuoBiScreen chosen)
    {
        ronHuoBiScreen = chosen;
        ronHuoBiScreens.ForEach(cell => cell.OnSelect(cell == chosen));
    }

    private void ShowRole()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(id);
        uiRoleResult = UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Key, m_Ctrl.raw, ImageId, 0, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, 0, 0, 0, true, FigureScale, ERenderLayer.NewUiRole);
    }

    private void OnClickRight()
    {
        // After the last colour comes 0 again. The colour moves on even if no figure is there yet;
        // the next ShowRole then uses it.
        roleEditData.color = (roleEditData.color + 1) % RoleEditData.MaxColorValue;
        if (uiRoleResult is not { m_Role: { } shown, m_UIRole: { } figure })
            return;
        // The figure on show is altered in place, without asking the agenter for a new one.
        shown.roleAttr.imageId = ImageId;
        figure.ChangeImage();
    }

    private void Confirm()
    {
        if (ronHuoBiScreen is { } price && id > 0)
            AskToBecome(ImageId, price.type, price.pay, m_Param!.role.roleAttr.rid);
    }

    /// <summary>Wherever a role can be turned into another character.</summary>
    public static void AskToBecome(int image, ECurrecyType money, long price, long rid)
    {
        // The last function looks the role up by rid when it is called, so its reason rests on the
        // role as it is then, not as it was when the question was put.
        AskToPay(Text(TextId.AskToChangeLook, StringUtil.CurrecyToString(money, price, 24) ?? ""), money, price, rid,
            () => ClientSendProtocolMsg.SendRoleChangeImage(image, (RewardType)money, rid),
            () => MultiDataMgr<Role>.GetEx(rid).roleAttr.WhyNotBecome(image));
    }
}

public class UIZhengRongIconCtrl : UISubCtrlBase { public Image imgIcon, imgSelect; public ButtonBase btn; }

public class UIZhengRongIconScreen : Cell<UIZhengRongIconCtrl, int>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(Row);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnZhengRong.BroadcastMessage(this);
}

public class UIZhengRonHuoBiCtrl : UISubCtrlBase { public Image imgIcon, imgSelect; public ButtonBase btn; public Label txtNum; }

/// <summary>One way to pay.</summary>
public class UIZhengRonHuoBiScreen : Sub<UIZhengRonHuoBiCtrl>
{
    public ECurrecyType type { get; private set; }
    public int pay { get; private set; }

    public void Updata(ECurrecyType type, int num, Action chosen)
    {
        (this.type, pay) = (type, num);
        m_Ctrl.imgIcon.Sprite = UITool.GetCurrencyImage((int)type);
        m_Ctrl.txtNum.Text = $"{num}";
        // The choice is made before the event goes out, so listeners find this cell already
        // marked.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            chosen();
            EventManager.OnZhengRongHuoBi.BroadcastMessage(this);
        });
    }

    public void OnSelect(bool b) => m_Ctrl.imgSelect.SetActiveEx(b);
}
