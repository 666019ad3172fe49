namespace Client;

public abstract record PetBookParameter(int petId, Role role) : RoleParameter(role)
{
    /// <summary>The kind to open the book at; -1 for none.</summary>
    public int petId = petId;
}

/// <summary>The kinds of pets by groups. A click on one tells the page beside the list.</summary>
public abstract class PetBookScreen<C, P> : Page<C, P>
    where C : UISubCtrlBase where P : PetBookParameter
{
    /// <summary>The groups in the order of the book.</summary>
    public readonly List<PetDataDefine> m_newPetDict = InOrder(Common.m_Configs.PetData);

    public Role role;

    private MonsterDefine? _chosen;

    protected abstract FoldReuseLayout Groups { get; }

    protected override void Open()
    {
        role = m_Param!.role;
        Now.On(EventManager.OnClickPetItem, (kind, _, _) => Highlight(kind));
        var list = Groups;
        (list.cellScreenBase, list.subCellScreenBase) = (typeof(UIBillboardBaseItemScreen), typeof(UIBillboardSubItemScreen));
        list.onUpdateCell = (cell, i) => ((UIBillboardBaseItemScreen)cell).UpdataItem(m_newPetDict[i], m_newPetDict[i].PetId.Count);
        list.onUpdateSubCell = (cell, i, j) =>
        {
            var head = (UIBillboardSubItemScreen)cell;
            head.UpdataItem(Common.m_Configs.GetMonsterByID(m_newPetDict[i].PetId[j]), m_newPetDict[i]);
            head.Mark(head.Monster == _chosen);
        };
        list.subCellCount = [.. m_newPetDict.Select(group => group.PetId.Count)];
        list.cellCount = m_newPetDict.Count;
        list.Rebuild();
        var asked = m_newPetDict.FindIndex(group => group.PetId.Contains(m_Param.petId));
        if (asked < 0)
            return;
        list.ChangeCell(asked);
        EventManager.OnClickPetItem.BroadcastMessage(Common.m_Configs.GetMonsterByID(m_Param.petId), m_newPetDict[asked], null);
    }

    /// <summary>By their numbers from 1; of two with the same number the first counts, and one beyond their count is left out.</summary>
    private static List<PetDataDefine> InOrder(List<PetDataDefine> rows) =>
        [.. Enumerable.Range(1, rows.Count).Select(number => rows.Find(row => row.order == number)).OfType<PetDataDefine>()];

    private void Highlight(MonsterDefine? kind)
    {
        if (kind != null)
            UIBillboardSubItemScreen.MarkIn(Groups, _chosen = kind);
    }
}

public class UIPetMapSkillItemCtrl : UISubCtrlBase { public UICommonSkillCtrl skillCtrl; public List<Image> imgs = []; }

/// <summary>A skill that pets of a kind are born with; two are common to all.</summary>
public class UIPetMapSkillItemScreen : Page<UIPetMapSkillItemCtrl>
{
    private static readonly (long Id, int Level)[] _common = [(8000, 1), (9000, 1)];

    protected override void Open() { }

    /// <summary>Fills a list with the skills of a kind.</summary>
    public static void Show(ReuseLayout list, MonsterDefine kind)
    {
        List<(long Id, int Level)> skills = [.. _common,
            .. kind.skills.OrEmpty().Where(s => Common.m_Configs.GetSkillByID(s.skillId) != null)
                .Select(s => ((long)s.skillId, s.skillLevel)).Except(_common)];
        list.Show<UIPetMapSkillItemScreen>(skills.Count, (cell, i) => cell.Updata(skills[i].Id, skills[i].Level));
    }

    public void Updata(long skill, int level)
    {
        m_Ctrl.skillCtrl.Use<UICommonSkillScreen>().UpdateItemBySkillId(skill, level, m_Ctrl.Node, isShowName: true, isShowMp: false);
        var row = Common.m_Configs.GetSkillByID(skill);
        m_Ctrl.imgs[0].SetActiveEx(row is { isPassive: false });
        m_Ctrl.imgs[1].SetActiveEx(row is { isPassive: true });
        m_Ctrl.imgs[2].SetActiveEx(row is { skillClass: 4 });
    }
}
