/*
 * Lets the player pick one of several things or pets and hands it to whoever asked. A derived
 * screen supplies the candidates, the kind of details for each and the text for an empty list; the
 * base builds the rows, shows details on a pick and checks the choice when the button is clicked.
 * An accepted choice goes through Give, by default a broadcast, before the window closes. The
 * reasons in WhyNot serve three ends: the order of the list, the grey icons and the last check.
 */
namespace Client;

/// <summary>
/// Picks which of the three detail panels is shown; no value at all shows the hint instead.
/// </summary>
public enum EUISameItemSelecterScreenMode { Item, Equip, Pet }

public abstract record SelecterParameter : RoleParameter
{
    /// <summary>Why one of those on offer can't be taken after all, or null. Such ones come last, and grey.</summary>
    public Func<object, string?> WhyNot = _ => null;

    protected SelecterParameter(Role role) : base(role) { }
    protected SelecterParameter(long rid) : base(rid) { }
}

public abstract class SelecterCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public ReuseLayout reuseLayout;
    public UISameItemSelecterRightItemCtrl rightItemCtrl;
    public UISameItemSelecterRightEquipCtrl rightEquipCtrl;
    public UISameItemSelecterRightPetCtrl rightPetCtrl;
    [Optional] public Node? hint;
}

/// <summary>Which of several things or pets to give, each with its details beside the list. Whoever asked hears of the choice.</summary>
public abstract class SelecterScreen<C, P>(string template, Type cell) : Screen<C, P>(template)
    where C : SelecterCtrl where P : SelecterParameter
{
    /// <summary>
    /// Read anew whenever the list is refreshed, so it should reflect what the role has at that
    /// moment.
    /// </summary>
    protected abstract IEnumerable<object> Candidates(P asked);

    /// <summary>How the details of one are shown, if at all.</summary>
    protected abstract EUISameItemSelecterScreenMode? KindOf(P asked, object one);

    /// <summary>
    /// Goes out with the broadcast, so that a listener with several places knows which one the
    /// choice is for.
    /// </summary>
    protected virtual int PlaceOf(P asked) => 0;

    protected abstract string NoneFits(P asked);

    /// <summary>Of things in the bag. Those that the role wears would fit as well, and of equipment often only the better kinds.</summary>
    protected string NoneHeld(IEnumerable<long> ids)
    {
        // The reasons are tried from the most specific on: worn, in the bag but not on offer, up
        // to six missing kinds by name, and for longer lists only the lowest level.
        const int mostNames = 6;
        // OfType drops the ids for which the tables have no row.
        var kinds = ids.Distinct().Select(id => Common.m_Configs.GetItemByID(id)).OfType<ItemDefine>().ToList();
        var held = Shown.itemInfos.Values.Where(item => kinds.Exists(kind => kind.ID == item.itemId)).ToList();
        // Storage numbers from WEAPON on count as worn.
        if (held.Exists(item => item.itemStorge >= (long)ItemStorge.WEAPON))
            return Text(TextId.FittingIsWorn);
        if (held.Exists(item => item.itemStorge == (long)ItemStorge.BAG))
            return Text(TextId.NothingFits);                               // it is given for something else already
        if (kinds.Count is > 0 and <= mostNames)
            return Text(TextId.NoneInBag, string.Join("、", kinds.Select(kind => DataManager.Instance.GetItemNameById(kind.ID))));
        // Levels 20, 30 and 40 give 20. An empty list gives 0 through DefaultIfEmpty, and like
        // level 1 that isn't worth naming.
        return kinds.Select(kind => kind.level).DefaultIfEmpty().Min() is > 1 and var level ? Text(TextId.FittingFromLevel, level)
            : Text(TextId.NothingFits);
    }

    /// <summary>
    /// Override this to deliver the choice in another way; the window is closed by the caller
    /// afterwards.
    /// </summary>
    protected virtual void Give(P asked, object chosen) => EventManager.OnSelectItemInfo.BroadcastMessage(chosen, PlaceOf(asked));

    protected override void Open()
    {
        // Hides all details first, even if there is no parameter. The second argument is unused
        // when the kind is null.
        ShowDetails(null, this);
        if (m_Param is not { } asked)
            return;
        var rows = new Rows<object>(Now, m_Ctrl.reuseLayout, cell, one => one) { Buttons = [m_Ctrl.btnOk] };
        rows.Picked += (one, _) => ShowDetails(KindOf(asked, one), one);
        // False sorts before true and OrderBy is stable, so those that can be taken come first and
        // both groups keep the order of Candidates.
        rows.Follow(() => Candidates(asked).OrderBy(one => asked.WhyNot(one) != null));
        rows.PickOnly();
        Now.OnOwned(ShowHint);
        // Comes after Follow, since the hint depends on whether the list has any rows.
        ShowHint();
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (rows.Chosen.FirstOrDefault() is not { } chosen)
            {
                // An empty list gets the reason why nothing fits, a filled one the request to
                // choose.
                Tip(rows.All.Count == 0 ? NoneFits(asked) : LanguageUtil.InBothScripts(TextId.ChooseOption), inChat: true);
                return;
            }

            // Asked again at the click, because a row with a reason against it can still be picked
            // and things may have changed since it was drawn.
            if (!IsFine(asked.WhyNot(chosen)))
                return;
            Give(asked, chosen);
            UIConfirmMsgBoxScreen.CloseOnceSure(this);
        });

        void ShowHint()
        {
            if (m_Ctrl.hint?.Get<Label>() is { } hint)
                hint.Text = rows.All.Count == 0 ? NoneFits(asked) : Text(TextId.ChooseOnTheLeft);
            // A refresh can take away the chosen row, whose details would otherwise stay beside
            // the list.
            if (!rows.Chosen.Any())
                ShowDetails(null, this);
        }
    }

    /// <summary>
    /// The kind also decides the cast, so KindOf must agree with the real type of the object: Pet
    /// needs a PetInfo, the other two an ItemInfo, or the cast throws.
    /// </summary>
    private void ShowDetails(EUISameItemSelecterScreenMode? kind, object one)
    {
        m_Ctrl.hint.SetActiveEx(kind == null);
        m_Ctrl.rightItemCtrl.SetActiveEx(kind == EUISameItemSelecterScreenMode.Item);
        m_Ctrl.rightEquipCtrl.SetActiveEx(kind == EUISameItemSelecterScreenMode.Equip);
        m_Ctrl.rightPetCtrl.SetActiveEx(kind == EUISameItemSelecterScreenMode.Pet);
        switch (kind)
        {
            case EUISameItemSelecterScreenMode.Pet:
                m_Ctrl.rightPetCtrl.Use<UISameItemSelecterRightPetScreen>().InitScreen((PetInfo)one);
                break;
            case EUISameItemSelecterScreenMode.Equip:
                m_Ctrl.rightEquipCtrl.Use<UISameItemSelecterRightEquipScreen>().InitScreen((ItemInfo)one);
                break;
            case EUISameItemSelecterScreenMode.Item:
                m_Ctrl.rightItemCtrl.Use<UISameItemSelecterRightItemScreen>().InitScreen((ItemInfo)one);
                break;
        }
    }
}

public class UISameItemSelecterItemCtrl : UISubCtrlBase
{
    public Image imgIcon, imgAngle, imgSelect;
    public Label txtName, txtQianghua;
    public ButtonBase btn;
}

public class UISameItemSelecterItemScreen : Cell<UISameItemSelecterItemCtrl, object>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        // Each fill clears the corner mark, so a derived cell has to set it after calling this
        // method.
        SetSelectOk(false);
        // Under a screen with another kind of parameter there are no reasons, and nothing turns
        // grey.
        m_Ctrl.imgIcon.Node.SetGrey((parentScreen?.param as SelecterParameter)?.WhyNot(Row) != null);
        // Pets have no such level and count as 0, which hides the label.
        var level = (Row as ItemInfo)?.itemUpLevel ?? 0;
        m_Ctrl.txtQianghua.SetActiveEx(level >= 1);
        m_Ctrl.txtQianghua.Text = $"+{level}";
        if (Row is PetInfo pet)
        {
            m_Ctrl.imgIcon.Sprite = UITool.GetPetStaticImage(pet.ShownImage);
            // Several of a kind often differ in nothing else that can be seen here.
            m_Ctrl.txtName.Text = $"{Singleton<PetLogic>.Instance.GetPetName(pet)}\n{StringUtil.GetLevel(pet.trans, pet.level)}";
        }
        else if (Row is ItemInfo item && Common.m_Configs.GetItemByID(item.itemId) is { } row)
        {
            UITool.ShowInCell(m_Ctrl.imgIcon, row);
            UITool.ShowItemName(m_Ctrl.txtName, row);
            // Has to follow ShowItemName, as the mark is appended to the name already there.
            if (Singleton<ItemLogic>.Instance.GetMarks(item) is { Length: > 0 } marks)
                AddMark(marks);
        }
    }

    /// <summary>Smaller than the name, which it leaves readable.</summary>
    protected void AddMark(string mark) => m_Ctrl.txtName.Text += $"<size=13>\n{mark}</size>";

    /// <summary>
    /// Shows the current pick, and is separate from the corner mark that SetSelectOk controls.
    /// </summary>
    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);
    public void SetSelectOk(bool isMarked) => m_Ctrl.imgAngle.SetActiveEx(isMarked);
}
