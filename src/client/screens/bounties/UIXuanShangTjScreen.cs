/*
 * Lets a player hand in what another player's task asks for. Open makes one
 * UIXuanShangTjItemScreen for each need, and the row shows an item, a pet or a sum of money. A pet
 * row holds the chosen pet in TijaioIndex, and the window's IsGiven looks across the rows so that
 * two of them don't take the same pet. The button gathers the pets, has them confirmed and sends
 * the request; the window closes on the answer, or on the tip that the bounty is gone.
 */
namespace Client;

public record UIXuanShangTjScreenParameter(roleTaskMarketInfo marketInfo) : ScreenParameter;

public class UIXuanShangTjCtrl : UICtrlBase
{
    public Label txtName;
    public Image imgWC, imgWeiWc;
    public UIXuanShangTjItemCtrl ItemCtrl;
    public Node trans;
    public Label txtPr;
    public ButtonBase btn;
    public Node imgNo;
}

/// <summary>Does somebody else's task. Only who has done it before knows how.</summary>
public class UIXuanShangTjScreen() : Screen<UIXuanShangTjCtrl, UIXuanShangTjScreenParameter>(UIConst.UIXuanShangTj)
{
    /// <summary>
    /// Follows the order of the needs, so a row's index here equals the place that was passed to
    /// its Show.
    /// </summary>
    private readonly List<UIXuanShangTjItemScreen> shangTjItemScreens = [];

    protected override void Open()
    {
        shangTjItemScreens.Clear();
        m_Ctrl.ItemCtrl.SetActiveEx(false);
        if (m_Param?.marketInfo is not { } quest)
            return;
        void ShowRight()
        {
            // Worked out again whenever OnOwned calls ShowRight, so the button can appear while
            // the window is open.
            var hasDone = Shown.roleAttr.finishTasks.OrEmpty().Contains(quest.taskGroupId);
            m_Ctrl.imgWC.SetActiveEx(hasDone);
            m_Ctrl.btn.SetActiveEx(hasDone);
            m_Ctrl.imgWeiWc.SetActiveEx(!hasDone);
            m_Ctrl.imgNo.SetActiveEx(!hasDone);
        }

        ShowRight();
        Now.OnOwned(ShowRight);
        m_Ctrl.txtName.Text = DataManager.Instance.GetTaskGroupName(quest.taskGroupId);
        m_Ctrl.txtPr.Text = BountyNeed.Money(quest.rewardCurrency, quest.taxReward);
        Now.Copies(m_Ctrl.ItemCtrl, m_Ctrl.trans, Common.m_Configs.GetTaskExplanByID(quest.taskGroupId)?.marketNeed ?? [], (cell, need) =>
        {
            var row = cell.Use<UIXuanShangTjItemScreen>();
            // The row is added only after Show, so Count is its own place, counted from 0. IsGiven
            // is called later, during the choice of a pet, and then sees the finished list.
            row.Show(need, shangTjItemScreens.Count, IsGiven);
            shangTjItemScreens.Add(row);
        });

        // Whoever lacks something may fetch it, and keeps the pets that he has chosen.
        Now.Done<RoleTaskWTask_finishWTRoleTaskToMarket.request, RoleTaskWTask_finishWTRoleTaskToMarket.response>(
            asked => asked.uniqueIndex == quest.uniqueIndex, _ => CloseSelf());
        Now.Answer<Other_SystemTip.request>(tip =>
        {
            if (tip.lanID == (long)TextId.BountyGone)
                CloseSelf();
        });
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // Rows without a chosen pet hold 0, find no pet and fall out through OfType, as does a
            // pet that the player no longer has. With an item row and pet 41 chosen in another
            // row, the list is just pet 41.
            var pets = shangTjItemScreens.Select(row => Shown.petInfos.GetValueOrDefault(row.TijaioIndex)).OfType<PetInfo>().ToList();
            // Without pets there is nothing to confirm, so the request goes out at once. Otherwise
            // TrueForAll stops at the first row that isn't covered, and the question isn't asked.
            if (pets.Count == 0)
                HandIn(quest, pets);
            else if (shangTjItemScreens.TrueForAll(row => row.IsCovered()))
                AskToHandIn(Shown, pets, pet => Shown.Belongings.WhyNot(pet, Aim.Exchange), () => HandIn(quest, pets));
        });
    }

    private void HandIn(roleTaskMarketInfo quest, List<PetInfo> pets) =>
        ClientSendProtocolMsg.SendfinishWTRoleTaskToMarket(quest.uniqueIndex, [.. pets.Select(pet => pet.petIndex)], ShownRid);

    /// <summary>
    /// Counts the asking row as well, so callers first compare the pet with their own TijaioIndex.
    /// </summary>
    private bool IsGiven(PetInfo pet) => shangTjItemScreens.Exists(row => row.TijaioIndex == pet.petIndex);
}

public class UIXuanShangTjItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public Image imgKuang, imgAdd, imgGou;
    public Label txtNum, txtLevel;
    public ButtonBase btn;
}

public class UIXuanShangTjItemScreen : Sub<UIXuanShangTjItemCtrl>
{
    /// <summary>The pet chosen for this row; 0 while there is none.</summary>
    public long TijaioIndex;

    private taskexinfo _need;

    public void Show(taskexinfo need, int place, Func<PetInfo, bool> isGiven)
    {
        // Ends what an earlier Show registered, or a row shown again would still listen on behalf
        // of its former need.
        Now.End();
        (_need, TijaioIndex) = (need, 0);
        // An item goes before a pet, and money is what remains: itemId 0 with petId 5 makes a pet
        // row, itemId 3 with petId 5 an item row, and both at 0 a money row.
        var isPet = need is { itemId: < 1, petId: >= 1 };
        m_Ctrl.petCtrl.SetActiveEx(isPet);
        m_Ctrl.itemCtrl.SetActiveEx(!isPet);
        m_Ctrl.btn.SetActiveEx(isPet);
        m_Ctrl.txtLevel.Text = isPet ? $"{Text(TextId.Level)}>={need.level}" : "";
        MarkPet(isPet);
        if (isPet)
        {
            m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(need.petId, 0, 0, true, "");
            Now.Opens<UISameItemSelecterScreen>(m_Ctrl.btn, () => new UISameItemSelecterScreenParam(Kind, place, Shown)
            {
                isGiven = one => one is PetInfo pet && pet.petIndex != TijaioIndex && isGiven(pet),
                WhyNot = one => Told(WhyNot((PetInfo)one)),
            });
            // The event reaches every pet row, so the place tells whose choice it is: a pick made
            // for place 1 leaves row 0 alone.
            Now.On(EventManager.OnSelectItemInfo, (chosen, at) =>
            {
                if (at == place && chosen is PetInfo pet && pet.petId == _need.petId)
                    Choose(pet, isGiven);
            });
        }
        else if (need.itemId >= 1)
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(need.itemId, need.itemNum, -1);

        ShowHeld();
        Now.OnOwned(ShowHeld);
    }

    /// <summary>Nobody is asked to part with a pet while something else is missing.</summary>
    public bool IsCovered() => _need.itemId >= 1
        ? CanGive(ShownRid, _need.itemId, _need.itemNum)
        : _need.petId >= 1 ? IsFine(Shown.petInfos.ContainsKey(TijaioIndex) ? 0 : TextId.ChoosePetFirst) : Affords(ShownRid, Sums);

    /// <summary>
    /// The order matters to ShowMoney, which shows the first sum above zero, while IsCovered passes
    /// the whole list to Affords.
    /// </summary>
    private (ECurrecyType Kind, long Sum)[] Sums =>
        [(ECurrecyType.Stone, _need.stone), (ECurrecyType.Active, _need.active), (ECurrecyType.OnLine, _need.gold),
            (ECurrecyType.Diamond, _need.denar), (ECurrecyType.Medal, _need.lockDenar)];

    /// <summary>
    /// Pet rows are left out, since MarkPet writes their txtNum.
    /// </summary>
    private void ShowHeld()
    {
        if (_need.itemId >= 1)
            m_Ctrl.txtNum.Text = StringUtil.GetItemCountAndNum(_need.itemId, _need.itemNum, ShownRid);
        else if (_need.petId < 1)
            ShowMoney();
    }

    private DataManager.CombinItemInfo Kind => new() { id = _need.petId, ctype = DataManager.ECombinItem.Pet, itemLevel = _need.level };

    private TextId WhyNot(PetInfo pet) =>
        Shown.Belongings.WhyNot(pet, new requireInfo { petId = _need.petId, petLevel = _need.level });

    private void Choose(PetInfo pet, Func<PetInfo, bool> isGiven)
    {
        if (!IsFine(WhyNot(pet)))
            return;
        // Picking the row's own pet again is allowed: isGiven would find pet 41 in this very row,
        // so the first test has to let it through.
        if (pet.petIndex != TijaioIndex && isGiven(pet))
            Tip(TextId.PetChosenAlready);
        else
        {
            TijaioIndex = pet.petIndex;
            MarkPet(true);
        }
    }

    private void MarkPet(bool isPet)
    {
        // A row that needs no pet hides all three marks and keeps its number, which ShowHeld
        // writes.
        var isChosen = TijaioIndex > 0;
        m_Ctrl.imgKuang.SetActiveEx(isPet && !isChosen);
        m_Ctrl.imgAdd.SetActiveEx(isPet && !isChosen);
        m_Ctrl.imgGou.SetActiveEx(isPet && isChosen);
        if (isPet)
            m_Ctrl.txtNum.Text = isChosen ? "<color=#3cff00>1/1</color>" : "<color=#ff0000>0/1</color>";
    }

    private void ShowMoney()
    {
        // With 0 stone, 50 active and 20 gold this finds 50 active. When no sum is above zero,
        // Find returns the default pair with sum 0, and the row is left as it is.
        var (kind, sum) = Array.Find(Sums, s => s.Sum > 0);
        if (sum <= 0)
            return;
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByType((int)kind, (int)sum);
        var color = DataManager.Instance.GetCurrency(kind, sum, ShownRid) ? "36ff00" : "ff0000";
        m_Ctrl.txtNum.Text = $"<color=#{color}>{sum}</color>";
    }
}
