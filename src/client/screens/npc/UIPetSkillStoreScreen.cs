namespace Client;

public partial class UIPetSkillStoreScreenParam(long npcId) : ScreenParameter { public long npcId = npcId; }

public partial class UIPetSkillStoreCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public UICommonSkillCtrl commonSkillCtrl;
    public Label info, price;
    public Image img;
    public ButtonBase btnClose, btnLearn;
    public UIImgHuanPi huanPi;
}

/// <summary>Skills that somebody teaches pets.</summary>
public partial class UIPetSkillStoreScreen(ScreenParameter? p) : Screen<UIPetSkillStoreCtrl, UIPetSkillStoreScreenParam>(UIConst.UIPetSkillStore, p)
{
    private npcArgs? npcArgs;

    protected override void Open()
    {
        npcArgs = null;
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnLearn.Clicked, OnClickOk);
        var offers = new Rows<npcArgs>(Now, m_Ctrl.reuseLayout, typeof(UILearningSkillsItemScreen), offer => offer);
        offers.Picked += (offer, _) => OnClickLearningSkillItem(offer);
        offers.Show((Common.m_Configs?.GetNpcByID(m_Param?.npcId ?? 0)?.npcArgs).OrEmpty());
        offers.PickFirst();
    }

    private void OnClickLearningSkillItem(npcArgs offer)
    {
        npcArgs = offer;
        UILearningSkillsItemScreen.Show(offer, m_Ctrl.commonSkillCtrl, m_Ctrl.img, m_Ctrl.price);
        m_Ctrl.info.Text = DataManager.Instance.GetSkillDes(offer.skillId, offer.skillLevel);
    }

    private void OnClickOk()
    {
        if (npcArgs is not { } offer)
            return;
        var npcId = m_Param!.npcId;
        GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(
            new UISelectPetMsgBoxScreenParam((_, petIndex, _, _) => Teach(npcId, offer, petIndex), 0, 0, ShowPetType.bag, StatusType.noOperability, 20000000008, 0, false), true);
    }

    private static void Teach(long npcId, npcArgs offer, long petIndex)
    {
        if (petIndex <= 0 || !Singleton<Role>.Instance.petInfos.TryGetValue(petIndex, out var pet) || Common.m_Configs!.GetMonsterByID(pet.petId) is not { } kind)
            return;
        var isFit = offer.skillRequire < 1 || offer.skillRequire == kind.imageId;
        if (isFit && Singleton<RoleLogic>.Instance.CheckCurrencyEnough((RewardType)offer.skillCostType, offer.skillCost, 0))
            ClientSendProtocolMsg.SendNewPetStudySkill(petIndex, offer.skillId, offer.skillLevel, npcId, 0);
        else
            Tip(isFit ? 10000193 : 10000191, DataManager.Instance.GetPetNameById(kind.ID), DataManager.Instance.GetSkillName(UICommonSkillScreen.BattleRow(offer.skillId, offer.skillLevel)));
    }
}

public partial class UILearningSkillsItemCtrl : UISubCtrlBase { public UICommonSkillCtrl commonSkillCtrl; public Label price; public Image img; public Node select; public ButtonBase btn; }

/// <summary>A skill on offer, with its price.</summary>
public partial class UILearningSkillsItemScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<UILearningSkillsItemCtrl, npcArgs>(control, p)
{
    public static void Show(npcArgs offer, UICommonSkillCtrl skill, Image currency, Label price)
    {
        skill.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(Common.m_Configs!.GetSkillByID(offer.skillId), offer.skillLevel, false, null));
        currency.Sprite = UITool.GetCurrencyImage(offer.skillCostType);
        price.Text = $"{offer.skillCost}";
    }

    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Show(Row, m_Ctrl.commonSkillCtrl, m_Ctrl.img, m_Ctrl.price);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.Active = chosen;
}
