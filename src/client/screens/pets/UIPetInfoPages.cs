/*
 * Shows a pet's skills, its blessings and its looks on three separate pages, each filled from the
 * pet in its parameter. On the skill page a selected cell sends OnClickBoursePetInfoSkill, and the
 * handler writes the name and description. The blessing page writes four values and draws a cell
 * for each element. On the page of looks, picking a head writes what that look is called and adds.
 */
namespace Client;

// The further pages about somebody's pet: its skills, its blessings and its looks.
public record UIPetInfoSkillScreenParameter(PetInfo pet) : ScreenParameter;
public class UIPetInfoSkillCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label _name, info; }

public class UIPetInfoSkillScreen : Page<UIPetInfoSkillCtrl, UIPetInfoSkillScreenParameter>
{
    /// <summary>
    /// The mark lit last, or null before the first skill is selected.
    /// </summary>
    public Node? Select;

    protected override void Open()
    {
        // False only for an egg whose skills are null or empty. An egg with skills gets the usual
        // hint, and so does a hatched pet without any.
        var hasSkills = m_Param!.pet is not { isFusionEgg: true, skills: not { Count: > 0 } };
        (m_Ctrl._name.Text, m_Ctrl.info.Text) = ("", Text(hasSkills ? TextId.TapSkillToRead : TextId.EggMustHatchFirst));
        // Bound before ShowInfo, which selects the first skill and relies on this handler to
        // describe it.
        Now.On(EventManager.OnClickBoursePetInfoSkill, OnClickBoursePetInfoSkill);
        ShowInfo(m_Param.pet);
    }

    public void ShowInfo(PetInfo pet)
    {
        var list = m_Ctrl.reuseLayout;
        UIBoursePetInfoSkillItemScreen.ShowIn(list, pet);
        list.onSelectCell = cell => ((UIBoursePetInfoSkillItemScreen)cell).OnClick();
        // An empty list has no cell 0 to select. The coroutine's Stop is given to Now, so the
        // selection doesn't outlast the page.
        if (list.cellCount > 0)
            Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, list.SelectCell(0, true)).Stop);
    }

    public void OnClickBoursePetInfoSkill(SkillBattleDefine skill, int index, Node select)
    {
        // The order matters when the same skill is tapped twice: its mark goes out and is lit
        // again.
        Select.SetActiveEx(false);
        Select = select;
        Select.SetActiveEx(true);
        (m_Ctrl._name.Text, m_Ctrl.info.Text) = (DataManager.Instance.GetSkillName(skill), DataManager.Instance.GetSkillDes(skill));
    }
}

public record UIPetInfoGlyphScreenParameter(PetInfo pet) : ScreenParameter;
public class UIPetInfoGlyphCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label hp, atc, def, aig; }

public class UIPetInfoGlyphScreen : Page<UIPetInfoGlyphCtrl, UIPetInfoGlyphScreenParameter>
{
    protected override void Open()
    {
        var list = m_Ctrl.reuseLayout;
        // The cell type and its callback must be set before ShowInfo, because Rebuild there makes
        // the cells with them.
        list.cellScreenBase = typeof(UIPetInfoGlyphItemScreen);
        list.onUpdateCell = (cell, i) => ((UIPetInfoGlyphItemScreen)cell).Updata(m_Param!.pet, i);
        list.cellCount = 0;
        ShowInfo(m_Param!.pet);
    }

    public void ShowInfo(PetInfo pet)
    {
        var values = new PetValues(pet);
        var (all, added) = (values.Current.All, values.Blessed.All);
        Label[] texts = [m_Ctrl.hp, m_Ctrl.atc, m_Ctrl.def, m_Ctrl.aig];
        // The index picks the text and the value alike, so the labels must stay in the order life,
        // attack, defence, agility.
        for (var i = 0; i < texts.Length; i++)
            texts[i].Text = PetValues.WithBlessed(i, all[i], added[i]);
        // Elements without a blessing get a cell too, so the count doesn't depend on the pet.
        m_Ctrl.reuseLayout.cellCount = PetBlessings.Elements.Length;
        m_Ctrl.reuseLayout.Rebuild();
    }
}

public class UIPetInfoGlyphItemCtrl : UISubCtrlBase { public Image imgIcon, imgPro; }

/// <summary>A place for the blessing of one element.</summary>
public class UIPetInfoGlyphItemScreen : Sub<UIPetInfoGlyphItemCtrl>
{
    public void Updata(PetInfo? pet, int petNum)
    {
        // Here petNum is a position in PetBlessings.Elements, not the place of a pet, and has to
        // lie within that array.
        var (kind, sign) = PetBlessings.Elements[petNum];
        var blessing = PetBlessings.Of(pet, kind);
        // Without a blessing only the item's icon is hidden; the sign of the element is drawn
        // either way.
        m_Ctrl.imgIcon.SetActiveEx(blessing != null);
        if (blessing != null)
            m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(blessing.itemId)!.imageId);
        m_Ctrl.imgPro.Sprite = UITool.Public(sign);
    }
}

public record UIPetInfoSkinScreenParameter(PetInfo pet) : ScreenParameter;
public class UIPetInfoSkinCtrl : UISubCtrlBase
{
    public ReuseLayout Content;
    public Node noSkin, ownSkins;
    public Label txtName, shuxinTmp, allpifudesc, TmpZongShu, manShuxinTmp;
}

public class UIPetInfoSkinScreen : Page<UIPetInfoSkinCtrl, UIPetInfoSkinScreenParameter>
{
    private const int ValueWidth = 6;

    protected override void Open() => ShowInfo(m_Param!.pet);

    public void ShowInfo(PetInfo pet)
    {
        var set = PetSkins.SetOf(pet);
        // No set means no skins. Past the return below there is at least one skin and therefore a
        // set, which is what set! relies on.
        var skins = set == null ? [] : PetSkins.Of(pet, set);
        m_Ctrl.noSkin.SetActiveEx(skins.Count == 0);
        m_Ctrl.ownSkins.SetActiveEx(skins.Count > 0);
        if (skins.Count == 0)
            return;
        m_Ctrl.TmpZongShu.Text = PetSkins.Count(pet, set!);
        m_Ctrl.allpifudesc.Text = PetSkins.About(set!);
        m_Ctrl.manShuxinTmp.Text = PetSkins.Adds(set!, ValueWidth);
        var heads = new Rows<PetSkin>(Now, m_Ctrl.Content, typeof(UIPetInfoSkinItemScreen), skin => skin.Row.ID);
        // Attached before Pick(0), so that the first look fills these two texts without a tap.
        heads.Picked += (skin, _) => (m_Ctrl.txtName.Text, m_Ctrl.shuxinTmp.Text) = (PetSkins.NameOf(skin.Row), PetSkins.Adds(skin.Row));
        heads.Show(skins);
        heads.Pick(0);
    }
}
