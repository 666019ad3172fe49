/*
 * Draws the details of one chosen object beside a list: a plain thing, a piece of equipment or a
 * pet, each with its own control and screen. InitScreen is called again for each new choice, so it
 * also hides parts that the new object lacks. Things need their table row and leave the panel as
 * it was without one, while a pet does without its row except for the picture of its grade.
 */
namespace Client;

// Details of a chosen thing or pet, beside a list of several.
public class UISameItemSelecterRightItemCtrl : UISubCtrlBase { public Image imgIcon; public Label txtName, txtDes; }

public class UISameItemSelecterRightItemScreen : Sub<UISameItemSelecterRightItemCtrl>
{
    public void InitScreen(ItemInfo item)
    {
        if (Common.m_Configs.GetItemByID(item.itemId) is not { } row)
            return;
        UITool.ShowItemName(m_Ctrl.txtName, row);
        m_Ctrl.txtDes.Text = DataManager.Instance.GetItemDescriptionById(row.ID);
        UITool.ShowInCell(m_Ctrl.imgIcon, row);
    }
}

public class UISameItemSelecterRightEquipCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public Label txtName, txtHp, txtAtk, txtDef, txtAgile, txtSockets;
    public UICommonSkillCtrl skillCtrl;
}

public class UISameItemSelecterRightEquipScreen : Sub<UISameItemSelecterRightEquipCtrl>
{
    public void InitScreen(ItemInfo item)
    {
        if (Common.m_Configs.GetItemByID(item.itemId) is not { } row)
            return;
        UITool.ShowItemName(m_Ctrl.txtName, row);
        UITool.ShowInCell(m_Ctrl.imgIcon, row);
        m_Ctrl.txtHp.Text = $"{item.hpMaxFix}";
        m_Ctrl.txtAtk.Text = $"{item.physicalAttackFix}";
        m_Ctrl.txtDef.Text = $"{item.physicalDefenseFix}";
        m_Ctrl.txtAgile.Text = $"{item.agileFix}";
        // With inslayNum 3, one gem set and 5 entries in maxInslay, the text gets 3 - 1 = 2 and 5
        // - 3 = 2. Kinds without holes show nothing.
        m_Ctrl.txtSockets.Text = row.Holes == 0 ? "" : Text(TextId.SocketsLeft,
            item.inslayNum - item.inslaySave.OrEmpty().Count, Math.Max(0, row.maxInslay.Count - item.inslayNum));

        // Only the first skill has room here. Without any, the default pair asks for skill 0, and
        // the cell is hidden whenever no skill is found.
        var (skill, level) = DataManager.SkillsOf(row, item).FirstOrDefault();
        var known = Common.m_Configs.GetSkillByID(skill);
        m_Ctrl.skillCtrl.SetActiveEx(known != null);
        if (known != null)
            m_Ctrl.skillCtrl.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(known, (int)level, true, null));
    }
}

public class UISameItemSelecterRightPetCtrl : UISubCtrlBase
{
    public Image imgPet, imgQuality;
    public Label txtName, txtHp, txtAtk, txtDef, txtAgile, txtLev, txtPoint;
    public UISetProperty txtEle;
}

public class UISameItemSelecterRightPetScreen : Sub<UISameItemSelecterRightPetCtrl>
{
    public void InitScreen(PetInfo pet)
    {
        m_Ctrl.imgPet.Sprite = UITool.GetPetStaticImage(pet.ShownImage);
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        // TrimEnd also removes the wide space when the pet has no marks.
        m_Ctrl.txtLev.Text = $"{StringUtil.GetLevel(pet.trans, pet.level)}　{Singleton<PetLogic>.Instance.GetMarks(pet)}".TrimEnd();
        m_Ctrl.txtPoint.Text = $"{pet.score}";
        m_Ctrl.txtHp.Text = $"{pet.hpMax}";
        m_Ctrl.txtAtk.Text = $"{pet.physicalAttack}";
        m_Ctrl.txtDef.Text = $"{pet.physicalDefense}";
        m_Ctrl.txtAgile.Text = $"{pet.agile}";
        m_Ctrl.txtEle.SetProperty(pet);

        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        // The check for null is part of this flag, so the row can be used freely after the early
        // return.
        var isGraded = DataManager.Instance.isOpenPetUpStar && kind != null;
        m_Ctrl.imgQuality.SetActiveEx(isGraded);
        if (!isGraded)
            return;
        // Read before the sprite changes and then handed to SetImageSize, so that pictures of
        // other proportions keep the height of the place.
        var height = m_Ctrl.imgQuality.Node.Box!.Rect.Height;
        m_Ctrl.imgQuality.Sprite = UITool.GetLevelSprite(kind!, (int)pet.petStar);
        UITool.SetImageSize(m_Ctrl.imgQuality, EImageSizeType.MatchHeight, new(0, height));
    }
}
