/*
 * Runs two helper pages and the window that one of them opens. The first page puts pets into rows,
 * pairs each row with a price and, once payment is agreed, sends one watch message for each
 * waiting pet. The second chooses whether a role's points are spent by its own plan, by the
 * recommended one or not at all. Its plan window edits copies of the plan's rows, which the cells
 * and the up and down buttons change in place, and sends them when the player confirms.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

public class UIModifierRightBianJieTeSeKanFJCtrl : UISubCtrlBase
{
    /// <summary>
    /// The three lists run in parallel: index i is one row in each, so the two lists of labels need
    /// at least as many entries as dropDowns.
    /// </summary>
    public List<CommonNewDuoDropDown> dropDowns = [];
    public List<Label> txtName = [], txtLevels = [];
    public ButtonBase btn;
}

/// <summary>Pays somebody to keep watch with the pets that eat spirit stones.</summary>
public class UIModifierRightBianJieTeSeKanFJScreen : HelperPage<UIModifierRightBianJieTeSeKanFJCtrl>
{
    /// <summary>
    /// Id of the pet whose name is written in a row that no pet takes.
    /// </summary>
    private const long UnknownPet = 1479;

    private readonly List<familyBattleReward> rewards = Common.m_Configs.GetConfig().MMWatchOneKeyCost;
    /// <summary>
    /// The index is the row, the same number that serves as key in MM.
    /// </summary>
    private readonly List<Choice<familyBattleReward>> _costs = [];
    private readonly Dictionary<int, PetInfo> MM = [];                     // by row

    protected override void Bind()
    {
        // Cleared first, since choices left from an earlier Bind would push the new ones away from
        // their rows. ShowMM counts and indexes this list, so it is filled before Shows is called.
        _costs.Clear();
        foreach (var (i, widget) in m_Ctrl.dropDowns.Index())
            _costs.Add(new(Now, widget, XiaLaType.DuoKuang1, $"dropDownMM{i + 1}",
                cost => $"{StringUtil.CurrecyToName((ECurrecyType)cost.currencyType)}_{cost.currencyValue}",
                _ => { }));
        Shows(ShowMM);
        // Rows and the grey of the button depend on the pets, so both are worked out again when
        // this message comes.
        Now.Answer<Pet_PetInfo.request>(_ => ShowMM());
        Press(m_Ctrl.btn, SendOnWatch);
    }

    private void SendOnWatch()
    {
        // Role and id are taken once, so that the callbacks below still pay and check for the role
        // that was shown at the press.
        var (owner, rid) = (role!, Rid);
        List<(PetInfo Pet, Choice<familyBattleReward> Cost)> waiting =
            [.. MM.Where(row => row.Value.WaitsForWatch).OrderBy(row => row.Key).Select(row => (row.Value, _costs[row.Key]))];
        if (waiting.Count == 0)
        {
            // Picks the pet with the fewest levels to go: one at 25 that needs 30 lacks 5, one at
            // 49 that needs 50 lacks 1, so the second is named. With no such pet FirstOrDefault
            // gives a tuple whose Level is 0, which the pattern turns down.
            if (MM.Values.Select(pet => (Pet: pet, Level: pet.WatchBefore(long.MaxValue, Common.m_Configs)))
                .Where(each => each.Level > 0).OrderBy(each => each.Level - each.Pet.level).FirstOrDefault() is { Level: > 0 } next)
                Tip(TextId.PetMustWatchFirst, PetLogic.GetBareName(next.Pet), next.Level);
            else if (MM.Count == 0)
                Tip(TextId.NoPetEatsStones, string.Join('、', Common.m_Configs.GetConfig().eatSpriteStonePet
                    .Select(kind => DataManager.Instance.GetPetNameById(kind))));
            else
                Tip(TextId.NoPetIsWaiting);
            return;
        }

        (ECurrecyType Money, long Amount)[] price = [.. waiting.Select(each => each.Cost.Chosen).OfType<familyBattleReward>()
            .GroupBy(cost => cost.currencyType)
            .Select(costs => ((ECurrecyType)costs.Key, costs.Sum(cost => cost.currencyValue)))];
        // The price holds one sum for each currency, so two pets at 100 of the same one are asked
        // for as 200. Choices count from 0 but are sent from 1, hence the + 1. The last callback
        // looks each pet up again by its index and gives 0 only if all of them still wait.
        AskToPay(Text(TextId.AskToPayForWatch, Singleton<PetLogic>.Instance.GetNamesAndLevels(waiting.Select(each => each.Pet)),
                StringUtil.CurrecyToString(price)), price, rid,
            () => waiting.ForEach(each => SendOneKeyMMWatch(each.Pet.petIndex, each.Cost.Index + 1, rid)),
            () => waiting.TrueForAll(each => owner.petInfos.GetValueOrDefault(each.Pet.petIndex) is { WaitsForWatch: true })
                ? 0 : TextId.PetIsNotWaiting);
    }

    /// <summary>
    /// The predicate matches nothing, so no price counts as chosen before.
    /// </summary>
    protected override void Begin() => _costs.ForEach(cost => cost.Fill(rewards, _ => false));

    private void ShowMM()
    {
        MM.Clear();
        // One that stands further behind takes a row that is free.
        foreach (var pet in (role?.petInfos).OrEmpty().Values.OrderBy(pet => pet.petIndex)
            .Where(pet => Common.m_Configs.GetConfig().eatSpriteStonePet.Contains((int)pet.petId)))
        {
            // petIndex counts from 1 and rows from 0. Going by rising petIndex lets pets with a
            // row of their own take it first: with three rows, pets 1 and 5 get rows 0 and 1.
            var row = (int)pet.petIndex - 1;
            // The -1 given as default tells "no row is free" apart from row 0, and the check below
            // then leaves the pet out.
            if (row >= _costs.Count)
                row = Enumerable.Range(0, _costs.Count).FirstOrDefault(free => !MM.ContainsKey(free), -1);
            if (row >= 0)
                MM[row] = pet;
        }

        for (var i = 0; i < _costs.Count; i++)
        {
            var pet = MM.GetValueOrDefault(i);
            m_Ctrl.dropDowns[i].SetActiveEx(pet != null);
            m_Ctrl.txtName[i].Text = pet == null ? DataManager.Instance.GetPetNameById(UnknownPet) : PetLogic.GetBareName(pet);
            m_Ctrl.txtLevels[i].Text = pet == null ? Text(TextId.NothingHere) : Text(TextId.LevelAfterRebirths, pet.trans, pet.level);
        }

        m_Ctrl.btn.Node.SetGrey(!MM.Values.Any(pet => pet.WaitsForWatch));
    }
}

public class UIModifierRightBianJieTeSeJiaDianCtrl : UISubCtrlBase
{
    public ButtonBase btnZDY, btnTJ, btnTB, btnSet;
    public Image imgZDY, imgTJ, imgTB;
}

/// <summary>Whether the server spends a role's points, and by whose plan.</summary>
public class UIModifierRightBianJieTeSeJiaDianScreen : HelperPage<UIModifierRightBianJieTeSeJiaDianCtrl>
{
    /// <summary>
    /// Values of autoSetPointType. Own comes from the plan window, which compares with the same
    /// number.
    /// </summary>
    private const long Off = 0, Own = UIZiDongJiaDianScreen.Own, Recommended = 2;

    protected override void Bind()
    {
        var c = m_Ctrl;
        // Declared ahead because each switch has to call the other. The lambdas read the variables
        // when they run, by which time both are assigned.
        Action<bool>? own = null, recommended = null;
        own = Switch(c.btnZDY, c.imgZDY, () => role!.roleAttr.autoSetPointType == Own, on =>
        {
            // The tip is a reminder and doesn't stop the choice, which is sent all the same.
            if (on && !role!.roleAttr.autoPointDiyList.OrEmpty().Values.Any(row => row.value > 0))
                Tip(TextId.PlanPointsFirst);
            Choose(on, Own, recommended);
        });
        recommended = Switch(c.btnTJ, c.imgTJ, () => role!.roleAttr.autoSetPointType == Recommended, on => Choose(on, Recommended, own));
        // The plan goes as -1 here, since 0 would be Off.
        Switch(c.btnTB, c.imgTB, () => role!.roleAttr.allRoleSetFlg, on => SendAutoRolePointSet(null, -1, on, Rid));
        Press(c.btnSet,
            () => GameUIManager.Instance.OpenUI<UIZiDongJiaDianScreen>(new UIZiDongJiaDianScreenParameter(role!.roleAttr.autoPointDiyList,
                role), isAsycLoad: true));
        Follow<WaiGua_AutoRolePointSet.response>();
    }

    /// <summary>
    /// Only one plan can hold, so turning one on first calls the other switch's action with false.
    /// Turning Recommended on sends 2, turning it off sends 0.
    /// </summary>
    private void Choose(bool on, long plan, Action<bool>? other)
    {
        if (on)
            other!(false);
        SendAutoRolePointSet(null, on ? plan : Off, null, Rid);
    }
}

public record UIZiDongJiaDianScreenParameter(Dictionary<long, diyPointListInfo>? diyPointListInfos, Role role) : RoleParameter(role);

public class UIZiDongJiaDianCtrl : UICtrlBase
{
    public ButtonBase btnUp, btnDown, btnOK, btnNo;
    public ReuseLayout reuseLayout;
}

public class UIZiDongJiaDianItemCtrl : UISubCtrlBase
{
    public Label txtName, txtDangQian, txtSet;
    public ButtonBase btnSet, btn;
    public Node trans;
    public List<Image> imgSelect = [];
}

/// <summary>The player's own plan: what each attribute is to reach, the upper ones first.
/// The role's plan stays as it is until it is confirmed.</summary>
public class UIZiDongJiaDianScreen() : Screen<UIZiDongJiaDianCtrl, UIZiDongJiaDianScreenParameter>(UIConst.UIZiDongJiaDian)
{
    internal const long Own = 1;

    /// <summary>
    /// Matches the types 1 to 4 that the cells tell apart; a plan of any other length is replaced
    /// by a fresh one.
    /// </summary>
    private const int Attributes = 4;

    private List<diyPointListInfo> listInfos = [];
    private Rows<diyPointListInfo> _rows;

    public override void OnClickMask() { }

    protected override void Open()
    {
        var plan = m_Param?.diyPointListInfos is { Count: Attributes } written ? written.Values.AsEnumerable()
            : Enumerable.Range(1, Attributes).Select(type => new diyPointListInfo { type = type, sort = type });
        // Copies are made because the cells and Move write into these objects, which would
        // otherwise be the role's own.
        listInfos = [.. plan.OrderBy(row => row.sort)
            .Select(row => new diyPointListInfo { type = row.type, sort = row.sort, value = row.value })];
        Now.Keeps(UIConst.UIZiDongJiaDian, () => listInfos, left => listInfos = left);
        // Rows are known by type, which stays the same while sort changes with each move.
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIZiDongJiaDianItemScreen), key: row => row.type);
        _rows.Picked += (row, _) => EventManager.OnSelectJD.BroadcastMessage(row);
        _rows.Show(listInfos);
        // Points are spent behind the window, too.
        Now.OnShown(EventManager.OnRoleInfo, () => _rows.Show(listInfos, stay: true));
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnUp.Clicked, () => Move(-1));
        Now.On(m_Ctrl.btnDown.Clicked, () => Move(1));
        // Sends the rows by type, with -1 and null for the settings that aren't touched.
        // Confirming doesn't switch the plan on, so a role that isn't on Own is told to do that.
        Now.On(m_Ctrl.btnOK.Clicked, () =>
        {
            if (m_Param != null)
                SendAutoRolePointSet(listInfos.ToDictionary(row => row.type), -1, null, m_Param.role.roleAttr.rid);
            if (m_Param?.role.roleAttr.autoSetPointType != Own)
                Tip(TextId.TickToBegin);
        });
        // The page's switches use the same message, so only a request that carried the list closes
        // the window.
        Now.Done<WaiGua_AutoRolePointSet.request, WaiGua_AutoRolePointSet.response>(asked => asked.HasAutoPointDiyList, _ => CloseSelf());
    }

    /// <summary>
    /// Swaps sort with the neighbour: moving type 3 up from place 3 gives it 2 and type 2 gets 3,
    /// so the order becomes 1, 3, 2, 4. At either end no neighbour is found and nothing changes.
    /// </summary>
    private void Move(int by)
    {
        if (!_rows.Chosen.Any())
            Tip(TextId.ChooseOption);
        if (_rows.Chosen.FirstOrDefault() is not { } row || listInfos.Find(other => other.sort == row.sort + by) is not { } other)
            return;
        (row.sort, other.sort) = (other.sort, row.sort);
        listInfos = [.. listInfos.OrderBy(one => one.sort)];
        _rows.Show(listInfos, stay: true);
    }
}

public class UIZiDongJiaDianItemScreen : Cell<UIZiDongJiaDianItemCtrl, diyPointListInfo>
{
    private const int Most = 999;

    protected override void Fill()
    {
        // Without a parameter the current values come from a blank set of attributes.
        var of = (ctrl!.parentScreen?.param as UIZiDongJiaDianScreenParameter)?.role.roleAttr ?? new();
        var (name, now) = Row.type switch
        {
            1 => (TextId.AttributeVitality, of.vitality),
            2 => (TextId.AttributeStrength, of.strength),
            3 => (TextId.AttributeStamina, of.stamina),
            _ => (TextId.AttributeSpeed, of.speed),
        };
        m_Ctrl.txtName.Text = $"{Row.sort}:{Text(name)}";
        m_Ctrl.txtDangQian.Text = $"{now}";
        m_Ctrl.txtSet.Text = $"{Row.value}";
        Now.On(m_Ctrl.btn.Clicked, Pick);
        // The number is written into the row object that the window's list holds, so it outlasts a
        // redraw and is part of what is confirmed.
        Now.On(m_Ctrl.btnSet.Clicked,
            () => GameUIManager.Instance.OpenUI<UIJiSuanQiScreen>(new UIJiSuanQiScreenParameter(Most, Row.value, m_Ctrl.trans, value =>
        {
            Row.value = value;
            m_Ctrl.txtSet.Text = $"{value}";
        }), isAsycLoad: true));
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.ForEach(image => image.SetActiveEx(chosen));
}
