/*
 * Shows the war order of a role page by page: gifts, wage and privileges of a level, and the
 * role's current tasks. Show switches to a role and to its level, Turn leafs through the levels,
 * and both end in Fill, which rebuilds the page from the role's data. Claims and draws just send a
 * request; the screen changes when OnRoleInfo reports the new data. PassGifts reads the gift texts
 * for names, prices and cells. The static IsDue answers from a role's data alone, so it needs no
 * open screen.
 */
namespace Client;

public class UIWarOrderCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnrRight, btnWenHao, btnReward, btnDailyReward, btnRefreshTask, btnRemoteSweep;
    public List<Image> images = [];
    public Slider expSlider;
    public Node scrollRectReward, scrollRectDailyReward, scrollRectPrivilege, scrollRectTask, giftLingQu, dayGiftLingQu;
    public Label MyWarLevel, warLevel, warLevelExp, availableWarExp, mopUpCount, TmpClone;
    public UICommonItemCtrl ItemClone;
    public CommonPetCtrl PetClone;
    public UIWarOrderTaskItemCtrl ItemTaskClone;
}

/// <summary>The war order: what each of its levels gives, and the tasks that raise it.</summary>
public class UIWarOrderScreen() : Screen<UIWarOrderCtrl>(UIConst.UIWarOrder)
{
    /// <summary>
    /// Owns the copies made for the page that is shown, so they can be removed together before the
    /// next filling.
    /// </summary>
    private readonly Scope _page = new();
    /// <summary>
    /// The level that is leafed to, and the role's level at the last update. They differ as soon as
    /// the player turns the page.
    /// </summary>
    private long m_curPage, _level;
    /// <summary>
    /// The words that the buttons came with, read once at loading, because ShowClaims overwrites
    /// them and has to put them back.
    /// </summary>
    private string _takeGift = "", _takeWage = "";

    private static List<WarOrderDefine> Levels => Common.m_Configs.WarOrder;

    private WarOrderData Pass => Shown.roleAttr.warOrder ?? new() { level = 1 };

    protected override void Loaded()
    {
        // Fill ends the scope between pages; this ends it for the last one, together with the
        // screen.
        Life.Own(_page.End);
        Life.Roles(HeadType.warOrder);
        (_takeGift, _takeWage) = (WordsOn(m_Ctrl.btnReward).Text, WordsOn(m_Ctrl.btnDailyReward).Text);
    }

    private static Label WordsOn(ButtonBase button) => button.Node.Down<Label>()!;

    protected override void Open()
    {
        // One of the pictures is shown at random for each opening.
        var picture = Rng.Int(0, m_Ctrl.images.Count);
        for (var i = 0; i < m_Ctrl.images.Count; i++)
            m_Ctrl.images[i].SetActiveEx(i == picture);
        // The templates stay hidden; Fill and PassGifts copy them and switch on the copies.
        foreach (var template in new Component[] { m_Ctrl.ItemClone, m_Ctrl.PetClone, m_Ctrl.TmpClone, m_Ctrl.ItemTaskClone })
            template.SetActiveEx(false);

        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnrRight.Clicked, () => Turn(1));
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.btnWenHao, () => new UIRefineryManualTipsScreenParameter(TextId.WarOrderHelp));
        Now.Opens<UIRemoteSweepingScreen>(m_Ctrl.btnRemoteSweep, () => new UIRemoteSweepingScreenParameter(Shown));
        // Claims the gift of the page that is shown, which may be below the role's level, whereas
        // the wage below needs no level.
        Now.On(m_Ctrl.btnReward.Clicked, () => ClientSendProtocolMsg.SendReceiveWarOrderLevelGift((int)m_curPage, ShownRid));
        Now.On(m_Ctrl.btnDailyReward.Clicked, () => ClientSendProtocolMsg.SendReceiveWarOrderDayWages(ShownRid));
        Now.On(m_Ctrl.btnRefreshTask.Clicked, AskToDraw);
        // Nobody sees the other roles on their way.
        Now.Answer<WarOrder_HandleWarOrderTask.request, WarOrder_HandleWarOrderTask.response>(
            asked => asked.nType == UIWarOrderTaskItemScreen.Go && asked.pcRid != Role.realCurLoginRid,
            _ => Tip(TextId.OwnRoleIsAtTask, StringUtil.TypedName(Shown.roleAttr.name)));
        Now.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            // The role already shown is skipped, so pressing its head doesn't throw the player
            // back from a page turned to.
            if (type == HeadType.warOrder && rid != ShownRid)
                Show(MultiDataMgr<Role>.GetEx(rid));
        });
        // Follows the role to its new level if its old level is on show and that gift is taken:
        // from page 3 to 4 when it rises to 4. A player who has turned to page 2 stays there.
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid != ShownRid)
                return;
            // With a new level comes a new gift, and the one before has been taken.
            if (m_curPage == _level && IsGiftTaken(_level))
                m_curPage = Pass.level;
            // Comes after the test above, which needs the level from before this update.
            _level = Pass.level;
            Fill();
        });
        Show(Shown);
    }

    /// <summary>The price is written as gifts are.</summary>
    private void AskToDraw()
    {
        // Owner and rid are held fixed while the question is open, so the request goes out for the
        // role it was asked about.
        var (owner, rid) = (Shown.roleAttr, ShownRid);
        // The room for more tasks is checked before the price, so a player who can draw no more
        // today hears that and not that money is short.
        Ask(() => PassGifts.Question(TextId.AskToDrawTasks, PassGifts.Name(Price()), owner),
            () => IsFine(owner.WarOrderRoom(Common.m_Configs) > 0 ? 0 : TextId.WarOrderDrawTomorrow) && PassGifts.Affords(Price(), rid),
            () => ClientSendProtocolMsg.SendRefreshWarOrderTask(rid));

        // Depends on the role's level and not on the page. A missing row gives an empty price,
        // which Affords lets pass.
        string Price() => Common.m_Configs.GetWarOrderByID(Pass.level)?.refreshConsume ?? "";
    }

    private void Show(Role role)
    {
        Shown = role;
        // Both start at the role's level, so the first update after a switch isn't taken for a
        // turned page.
        m_curPage = _level = Pass.level;
        Fill();
    }

    private void Turn(int by)
    {
        // Stops at the first and last level instead of going round, and stays at 1 when the table
        // is empty.
        m_curPage = Math.Clamp(m_curPage + by, 1, Math.Max(1, Levels.Count));
        Fill();
    }

    /// <summary>
    /// Rebuilds the page from the current data on each call, so callers just set Shown or m_curPage
    /// first.
    /// </summary>
    private void Fill()
    {
        // Must come before the copying below; otherwise each refresh would put a further set of
        // gifts and tasks behind the old one.
        _page.End();
        var (rows, pass) = (Common.m_Configs, Pass);
        // A level without a row shows the first one. If that is missing too, the page stays
        // without gifts and tasks.
        if ((rows.GetWarOrderByID(m_curPage) ?? rows.GetWarOrderByID(1)) is not { } page)
            return;
        ShowClaims(page, pass);
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnrRight, (int)m_curPage, Levels.Count);
        var waiting = Waiting(pass);
        // The dots tell on which side a gift waits: with gifts at 1 and 4 and page 3 on show, both
        // are lit.
        m_Ctrl.btnLeft.Node.Find("dot")!.Active = waiting.Exists(level => level < m_curPage);
        m_Ctrl.btnrRight.Node.Find("dot")!.Active = waiting.Exists(level => level > m_curPage);

        var next = PassGifts.NextLevel(Shown.roleAttr);
        // The bar measures against the need of the next level. At the highest level it falls back
        // to the last row, which exists because a page was found above.
        var needed = (next ?? Levels[^1]).needExp;
        // A need of 0 shows a full bar and avoids the division.
        m_Ctrl.expSlider.Value = needed > 0 ? Math.Clamp((float)pass.curExp / needed, 0, 1) : 1;
        m_Ctrl.warLevelExp.Text = $"{pass.curExp}/{needed}" + (next == null ? $" {Text(TextId.HighestLevel)}" : "");
        m_Ctrl.MyWarLevel.Text = Text(TextId.WarOrderLevel, pass.level);
        m_Ctrl.warLevel.Text = $"{page.ID}";
        // The daily limit is that of the role's own level, even while another page is shown.
        m_Ctrl.availableWarExp.Text =
            Text(TextId.WarOrderToday, pass.dayGetExp, rows.GetWarOrderByID(pass.level)?.dailyExpLimit ?? 0);
        m_Ctrl.mopUpCount.Text = Text(TextId.SweepsLeft, Shown.roleAttr.mopUpCount);

        // The privileges are IDs in one text, such as "3,7". Empty parts, parts that aren't
        // numbers and unknown IDs are passed over.
        foreach (var id in page.privilege.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!long.TryParse(id, out var number) || rows.GetPrivilegeByID(number) is not { } privilege)
                continue;
            var line = _page.Copy(m_Ctrl.TmpClone, m_Ctrl.scrollRectPrivilege);
            // The name is a format text, into which the value goes at {0}.
            line.Text = string.Format(LanguageUtil.IsTraditional ? privilege.nameTn : privilege.nameCn, privilege.value);
            line.SetActiveEx(true);
        }

        PassGifts.Fill(_page, page.reward, m_Ctrl.scrollRectReward, m_Ctrl.ItemClone, m_Ctrl.PetClone);
        PassGifts.Fill(_page, page.dailySalary, m_Ctrl.scrollRectDailyReward, m_Ctrl.ItemClone, m_Ctrl.PetClone);
        foreach (var (task, i) in Shown.roleAttr.warOrderTaskList.OrEmpty().Select((task, i) => (task, i)))
        {
            var cell = _page.Copy(m_Ctrl.ItemTaskClone, m_Ctrl.scrollRectTask);
            // Each cell gets the role along with its task and its place in the list, and is filled
            // before it becomes visible.
            cell.Use<UIWarOrderTaskItemScreen>().Updata(Shown, task, i);
            cell.SetActiveEx(true);
        }
    }

    private bool IsGiftTaken(long level) => IsGiftTaken(Pass, level);

    /// <summary>
    /// The list holds a mark for each level: with 1, 0, 1 at level 3, the gift of level 2 still
    /// waits. A level beyond the end of the list reads as 0 and so as not taken. A list longer than
    /// the role's level counts as all taken.
    /// </summary>
    private static bool IsGiftTaken(WarOrderData pass, long level) =>
        pass.levelGiftReceive.OrEmpty() is var taken && (taken.Count > pass.level || taken.ElementAtOrDefault((int)level - 1) >= 1);

    /// <summary>Whether the wage of the day or the gift of a level waits.</summary>
    internal static bool IsDue(RoleAttr of) => of.warOrder is { level: > 0 } pass
        && (!pass.isDayReceive || Waiting(pass).Count > 0);

    /// <summary>The levels whose gifts can be taken.</summary>
    private static List<int> Waiting(WarOrderData pass) =>
        [.. Enumerable.Range(1, (int)pass.level).Where(level => !IsGiftTaken(pass, level))];

    /// <summary>A wage comes for the role's own level only; gifts for every level that it has reached.</summary>
    private void ShowClaims(WarOrderDefine page, WarOrderData pass)
    {
        // Pages above the role's level show neither buttons nor marks.
        var isReached = pass.level >= page.ID;
        var isGiftTaken = IsGiftTaken(m_curPage);
        m_Ctrl.btnReward.SetActiveEx(isReached);
        m_Ctrl.btnDailyReward.SetActiveEx(isReached);
        m_Ctrl.giftLingQu.SetActiveEx(isReached && isGiftTaken);
        m_Ctrl.dayGiftLingQu.SetActiveEx(isReached && pass.isDayReceive);
        m_Ctrl.btnReward.Interactable = !isGiftTaken;
        // On a lower page the wage can't be taken even when it waits; the gift button has no such
        // limit.
        m_Ctrl.btnDailyReward.Interactable = !pass.isDayReceive && pass.level == page.ID;
        WordsOn(m_Ctrl.btnReward).Text = isGiftTaken ? Text(TextId.TakenAlready) : _takeGift;
        // For a role at level 5, page 3 says that the wage is found at 5, and page 5 has the
        // button's own words. Once the wage is taken, both say so.
        WordsOn(m_Ctrl.btnDailyReward).Text = pass.isDayReceive ? Text(TextId.TakenAlready)
            : pass.level > page.ID ? Text(TextId.WarOrderWageAt, pass.level) : _takeWage;
    }
}

/// <summary>Gifts written as "kind,id,number": 1 things, 2 pets, 3 currencies.</summary>
internal static class PassGifts
{
    private const int Parts = 3;

    /// <summary>
    /// "3,1,500" becomes an amount of currency 1, and "1,20,5" the name of item 20 with × 5.
    /// Anything that hasn't exactly three parts gives an empty name. In a text with three parts, id
    /// and number must be numeric.
    /// </summary>
    public static string Name(string gift) => gift.Split(',') is not [var kind, var id, var number] ? ""
        : kind == "3" ? StringUtil.CurrecyToString((ECurrecyType)int.Parse(id), long.Parse(number)) ?? number
        : $"{DataManager.Instance.GetItemNameById(long.Parse(id))} × {number}";

    /// <summary>None for whoever has reached the last one.</summary>
    public static WarOrderDefine? NextLevel(RoleAttr owner) =>
        Common.m_Configs.GetWarOrderByID((owner.warOrder?.level ?? 1) + 1);

    /// <summary>Tasks bring experience above all, which is of no use any more at the highest level.</summary>
    public static string Question(TextId question, string price, RoleAttr owner) =>
        Text(question, price) + (NextLevel(owner) == null ? $"\n{Text(TextId.WarOrderIsHighest)}" : "");

    /// <summary>Whether a role can give as much itself. Whoever can't hears why.</summary>
    public static bool Affords(string price, long rid)
    {
        // A price without three parts, such as an empty one, costs nothing.
        if (price.Split(',') is not [var kind, var id, var number])
            return true;
        // Currencies and things are counted in different places, so each has its own check.
        if (kind == "3")
            return Prompts.Affords(rid, ((ECurrecyType)int.Parse(id), long.Parse(number)));
        return CanGive(rid, long.Parse(id), long.Parse(number));
    }

    /// <summary>
    /// Puts a cell for each readable gift into the given node. The copies belong to the caller's
    /// scope, which must be ended before filling again.
    /// </summary>
    public static void Fill(Scope scope, List<string>? gifts, Node into, UICommonItemCtrl item, CommonPetCtrl pet)
    {
        foreach (var gift in gifts.OrEmpty())
        {
            // A part that isn't a number becomes 0 instead of failing: "1,x,5" is read as 1, 0, 5.
            // A kind that becomes 0 matches no case below and draws nothing.
            var numbers = gift.Split(',').Select(part => int.TryParse(part, out var number) ? number : 0).ToList();
            // A short entry is logged and skipped so that the gifts after it still appear. Parts
            // beyond the third are ignored.
            if (numbers.Count < Parts)
            {
                Log.Warning($"A gift of the war order that can't be read: {gift}");
                continue;
            }

            var (kind, id, number) = (numbers[0], numbers[1], numbers[2]);
            // A pet's cell is made from the id alone; the number isn't used. Pressing it opens the
            // pet's details.
            if (kind == 2)
            {
                var cell = scope.Copy(pet, into);
                cell.Use<CommonPetScreen>(new CommonPetScreenParameter((_, _) =>
                    GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter(id), isAsycLoad: true)))
                    .UpdatePet(id, 0, 0, true, "");
                cell.SetActiveEx(true);
            }
            else if (kind is 1 or 3)
            {
                var cell = scope.Copy(item, into);
                var shown = cell.Use<UICommonItemScreen>();
                // Things are looked up by item id, currencies by their type, though both use the
                // same cell.
                if (kind == 1)
                    shown.UpdateItemById(id, number, -1);
                else
                    shown.UpdateItemByType(id, number);
                cell.SetActiveEx(true);
            }
        }
    }
}
