/*
 * Shows a pet that eats spirit stones, with its figure, name, level and values, beside the stones
 * it can be fed. Opening the screen hands the parameter to the left page and fills the lower part
 * through Updata, at once and again when a Pet_PetInfo answer comes. The left page refills its
 * cells on item news, and each cell looks into the bag to decide whether its button opens
 * UINourishScreen.
 */
namespace Client;

public record UIFeedMMScreenParameter(PetInfo petInfo, Role role) : PetParameter(petInfo, role);

public class UIFeedMMCtrl : UICtrlBase
{
    public ButtonBase btnExchange;
    public RawImage raw;
    public Label txtName, txtLeval;
    public UIFeedMMLeftCtrl mMLeftCtrl;
    public UIFeedMMDownCtrl feedMMDownCtrl;
}

/// <summary>A pet that eats spirit stones: what it has grown to, and the stones that there are for it.</summary>
public class UIFeedMMScreen() : Screen<UIFeedMMCtrl, UIFeedMMScreenParameter>(UIConst.UIFeedMM, "uispr_feedmm")
{
    private const float FigureScale = 0.7f;

    protected override void Open()
    {
        // Bound before the check for a pet, so the exchange button works even when the screen
        // opens without one.
        Now.On(m_Ctrl.btnExchange.Clicked, () => ClientSendProtocolMsg.SendWarpToExChangeMMItem(ShownRid));
        if (m_Param?.petInfo is not { } pet)
            return;
        new PetFigure(Now, "MM", m_Ctrl.raw, FigureScale).Show(pet.ShownImage, 0, pet.lightEffectId);
        m_Ctrl.mMLeftCtrl.Use<UIFeedMMLeftScreen>(m_Param);
        var values = m_Ctrl.feedMMDownCtrl.Use<UIFeedMMDownScreen>();
        Show();
        // The answer itself is ignored. Show reads the pet captured at opening, so new numbers
        // appear only if that same object has been updated by then.
        Now.Answer<Pet_PetInfo.request>(_ => Show());

        void Show()
        {
            m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
            m_Ctrl.txtLeval.Text = StringUtil.GetLevel(pet.trans, pet.level);
            values.Updata(pet);
        }
    }
}

public class UIFeedMMDownCtrl : UISubCtrlBase { public List<Label> txtPros = [], txtGrades = []; public Label txtPoint, txtAll; }

public class UIFeedMMDownScreen : Sub<UIFeedMMDownCtrl>
{
    public void Updata(PetInfo pet)
    {
        long[] values = [pet.hpMax, pet.physicalDefense, pet.physicalAttack, pet.agile];
        var levels = SpiritStones.Levels(pet);
        for (var i = 0; i < values.Length; i++)
        {
            m_Ctrl.txtPros[i].Text = $"{values[i]}";
            m_Ctrl.txtGrades[i].Text = PetGrowthTexts.Of(levels[i], SpiritStones.Most,
                "<size=20><color=#ff0800>MAX</color></size>");
        }

        (m_Ctrl.txtPoint.Text, m_Ctrl.txtAll.Text) = ($"{pet.score}", $"{Singleton<PetLogic>.Instance.CaclePetGrow(pet):F2}");
    }
}

public class UIFeedMMLeftCtrl : UISubCtrlBase { public List<UIFeedMMLeftItemCtrl> leftItemCtrls = []; }

public class UIFeedMMLeftScreen : Page<UIFeedMMLeftCtrl, UIFeedMMScreenParameter>
{
    protected override void Open()
    {
        Now.OnShown(EventManager.OnItemInfo, InitScreen);
        InitScreen();
    }

    private void InitScreen()
    {
        // Cell and stone share an index, while the kind counts from 1: i = 0 gives stone 19629 and
        // kind 1, i = 3 gives 19632 and kind 4. Stones holds four ids, so a fifth cell would
        // throw.
        for (var i = 0; i < m_Ctrl.leftItemCtrls.Count; i++)
            m_Ctrl.leftItemCtrls[i].Use<UIFeedMMLeftItemScreen>().Updata(SpiritStones.Stones[i], m_Param!.petInfo, i + 1);
    }
}

public class UIFeedMMLeftItemCtrl : UISubCtrlBase { public UICommonItemCtrl ItemCtrl; public ButtonBase btn; public Label txtBtn; }

public class UIFeedMMLeftItemScreen : Sub<UIFeedMMLeftItemCtrl>
{
    public void Updata(int id, PetInfo pet, int type)
    {
        // Updata runs again on the same cell with item news, so the earlier click handler must go
        // first, or one click would open several windows.
        Now.End();
        var isHave = GetItemNum(id);
        m_Ctrl.ItemCtrl.Use<UICommonItemScreen>().UpdateItemById(id, 0, -1);
        m_Ctrl.txtBtn.Text = isHave
            ? $"<color=#ffe400>{Text(TextId.Feed)}</color>"
            : $"<color=#ffffff>{Text(TextId.MaterialMissing)}</color>";
        m_Ctrl.btn.Interactable = isHave;
        if (isHave)
            Now.Opens<UINourishScreen>(m_Ctrl.btn, () => new UINourishScreenParameter(id, pet, type, MultiDataMgr<Role>.GetEx(ShownRid)));
    }

    public bool GetItemNum(int id) => SpiritStones.InBag(id, ShownRid).Any();
}
