/*
 * Lets the player choose a species from folding groups and shows its best pets. A click on a head
 * and a pet just entered both arrive as OnClickPetItem, which stores the species, hides the table
 * and asks for the ranking. The answer fills the table and picks a row, whose pet is then
 * requested. The fields _species, clickInfo and _hasEntered carry the choice from the request to
 * the answer.
 */
namespace Client;

public class UIBillboardPetDownCtrl : UISubCtrlBase
{
    public FoldReuseLayout FoldReuseLayout;
    public ReuseLayout reuseLayout;
    public Label txtPetName;
    public Node txtMe;
    public Label txtTop;
}

/// <summary>Species by their groups, and the best pets of the chosen one.</summary>
public class UIBillboardPetDownScreen : Page<UIBillboardPetDownCtrl>
{
    /// <summary>
    /// Ranked is the number of ranking rows configured for the group. It sets how many heads lie
    /// below the group and how many of its first PetId entries count as ranked in TurnTo.
    /// </summary>
    private readonly List<(PetDataDefine Group, int Ranked)> m_PetRank = [.. Groups()];
    private RankTable<newRankGetInfo> _table;
    private MonsterDefine? _species;
    /// <summary>
    /// Null means that no row has been chosen for this species yet, which lets the next answer
    /// choose one.
    /// </summary>
    private newRankGetInfo? clickInfo;
    private bool _hasEntered;

    protected override void Open()
    {
        m_Ctrl.txtPetName.Text = "";
        _table = new(Now, m_Ctrl.reuseLayout, m_Ctrl.txtMe, m_Ctrl.txtTop,
            (cell, row, place) => cell.UpdateItem(row, place, row == clickInfo));
        Now.Answer<NewRank_GetNewRankInfo.response>(OnGetNewRankInfo);
        Now.Answer<NewRank_NewRankUploadPet.response>(answer => TurnTo(Shown.petInfos.GetValueOrDefault(answer.petIndex)));
        Now.On(EventManager.OnClickPetItem, (monster, _, _) => OnClickPetItem(monster));
        Now.On(EventManager.OnClickTopItem, (_, row) => OnClickTopItem(row));
        var groups = m_Ctrl.FoldReuseLayout;
        (groups.cellScreenBase, groups.subCellScreenBase) = (typeof(UIBillboardBaseItemScreen), typeof(UIBillboardSubItemScreen));
        // Callbacks and counts have to be set before Rebuild, which draws from them; they are
        // cleared again when the page ends.
        groups.onUpdateCell = (cell, i) => ((UIBillboardBaseItemScreen)cell).UpdataItem(m_PetRank[i].Group, m_PetRank[i].Ranked);
        groups.onUpdateSubCell = (cell, group, i) => ShowHead((UIBillboardSubItemScreen)cell, m_PetRank[group].Group, i);
        (groups.cellCount, groups.subCellCount) = (m_PetRank.Count, [.. m_PetRank.Select(group => group.Ranked)]);
        groups.Rebuild();
        Now.Own(() => (groups.onUpdateCell, groups.onUpdateSubCell) = (null, null));
        if (m_PetRank.Count == 0)
            return;
        groups.ChangeCell(0);
        OnClickPetItem(Common.m_Configs.GetMonsterByID(m_PetRank[0].Group.PetId.FirstOrDefault()));
    }

    internal MonsterDefine? Species => _species;

    internal static long RankType => Common.m_Configs.GetConfig().petRankOpenTwoTran ? 2 : 1;

    /// <summary>In their order; of two with the same place the first counts.</summary>
    private static IEnumerable<(PetDataDefine Group, int Ranked)> Groups() =>
        (from ranked in Common.m_Configs.PetRankData.GroupBy(row => row.petDataId)
         let @group = Common.m_Configs.GetPetDataByID(ranked.Key)
         where @group != null && @group.order >= 1 && @group.order <= Common.m_Configs.PetData.Count
         orderby @group.order
         select (Group: @group, Ranked: ranked.Count())).DistinctBy(one => one.Group.order);

    private void ShowHead(UIBillboardSubItemScreen cell, PetDataDefine group, int place)
    {
        // A group can have more ranked rows than pets: with two pets, place 2 has no species and
        // the cell gets null.
        var species = group.PetId.Count > place ? Common.m_Configs.GetMonsterByID(group.PetId[place]) : null;
        cell.UpdataItem(species, group);
        // Without the test for null an empty cell would be marked as long as no species is chosen,
        // since both sides would be null.
        cell.Mark(species != null && species == _species);
    }

    private void OnClickPetItem(MonsterDefine? monster)
    {
        if (monster == null)
            return;
        (_species, clickInfo) = (monster, null);
        // A plain choice of species forgets the pet that was entered, so the answer will begin
        // with the best row.
        _hasEntered = false;
        UIBillboardSubItemScreen.MarkIn(m_Ctrl.FoldReuseLayout, monster);
        m_Ctrl.txtPetName.Text = DataManager.Instance.GetPetNameById(monster.ID);
        _table.Hide();
        Now.Asks(() => ClientSendProtocolMsg.SendGetRankDetailInfo(RankType, monster.imageId, ShownRid));
    }

    /// <summary>Where a pet that has just been entered stands, also if others were shown.</summary>
    private void TurnTo(PetInfo? entered)
    {
        var (kind, groups) = (entered?.petId ?? _species?.ID ?? 0, m_Ctrl.FoldReuseLayout);
        // The species is that of the entered pet, else the one shown, else 0. If no group ranks it
        // the index is -1 and no group is opened, but the choice is still announced.
        var group = m_PetRank.FindIndex(shown => shown.Group.PetId.Take(shown.Ranked).Contains(kind));
        if (group >= 0 && !groups.IsCellFold(group))
            groups.ChangeCell(group);
        EventManager.OnClickPetItem.BroadcastMessage(Common.m_Configs.GetMonsterByID(kind), null, null);
        // Has to come after the broadcast, because OnClickPetItem resets it to false.
        _hasEntered = true;
    }

    /// <summary>An answer for a species that was left meanwhile is dropped. Begins with the best, or with the pet just entered.</summary>
    private void OnGetNewRankInfo(NewRank_GetNewRankInfo.response answer)
    {
        if (answer.imageId != _species?.imageId)
            return;
        var rows = answer.rankList.OrEmpty();
        _table.Show(rows, row => (row.rid, row.name));
        // A further answer for the same species keeps the row that was chosen; an empty one has no
        // row to choose.
        if (clickInfo != null || rows.Count == 0)
            return;
        // After entering a pet the own row is looked up, falling back to the first if it is absent
        // (-1 becomes 0). Found at index 4, it is announced as place 5.
        var at = _hasEntered ? Math.Max(0, rows.FindIndex(row => row.rid == ShownRid)) : 0;
        EventManager.OnPhbIndex.BroadcastMessage(at + 1);
        OnClickTopItem(rows[at]);
        m_Ctrl.reuseLayout.Reveal(at);
    }

    private void OnClickTopItem(newRankGetInfo row)
    {
        // Set before Refresh, because the cells compare their row with it to show which one is
        // chosen.
        clickInfo = row;
        _table.Refresh();
        Now.Asks(() => ClientSendProtocolMsg.SendPetInfo(row.rid, row.uniqueIndex, _species?.imageId ?? 0, 1, ShownRid));
    }
}
