/*
 * Tries the shared window parts on the player's real pets and things. Open sets the empty state
 * and then calls ShowPets and ShowThings, which build the two lists and attach their handlers. A
 * picked pet goes to Show, a picked thing to UITestThingScreen. Tabs, search and order all lead to
 * Fill, which reads the fields _kind and _order and lists the things again. Prices, bonuses and
 * amounts of money are fixed samples.
 */
namespace Client;

public class UITestPetBagCtrl : UICtrlBase
{
    public ButtonBase btnLearn, btnUse, btnOrder;
    public ReuseLayout pets, things;
    public Label txtPets, txtRoom, txtName, txtExp;
    public Image imgGrade, imgElement;
    public RawImage figure;
    public Stars stars;
    public StatLine life, attack, defence, speed;
    public Slider exp;
    public Tab tabAll, tabWorn, tabMaterial, tabGem;
    public TextField search, rename;
    public CommonNewDropDown order;
    public UISetCurrecy gold, denar, stone;
    public UITestThingCtrl thing;
}

/// <summary>Pets and things side by side, made of everything that windows share: a
/// place to see and try the shared parts together.</summary>
public class UITestPetBagScreen() : Screen<UITestPetBagCtrl>("UITestPetBag")
{
    /// <summary>
    /// The bag is filled up with empty places to this number; more things than this are still
    /// shown.
    /// </summary>
    private const int Places = 60;
    /// <summary>
    /// The sign by which this window knows its own drop-down among the events of all.
    /// </summary>
    private const string Order = "testOrder";

    /// <summary>
    /// Keys sort upwards, so the minus puts the highest quality or price first. The drop-down's
    /// index is the index here, and equal keys keep the order of itemInfos.
    /// </summary>
    private static readonly (string Name, Func<ItemDefine, long> Key)[] _orders =
        [("依品質", item => -item.quality), ("依種類", item => item.type), ("依價格", item => -item.price)];

    private Rows<PetInfo> _pets;
    private Rows<TestThing> _things;
    /// <summary>
    /// The rule of the current tab, kept so that a new search or order stays within that tab.
    /// </summary>
    private Func<ItemDefine, bool> _kind = _ => true;
    private int _order;
    private PetInfo? _pet;

    private static Role Me => Singleton<Role>.Instance;

    protected override void Open()
    {
        Now.On(m_Ctrl.btnLearn.Clicked,
            () => Ask($"確定要花費 {StringUtil.CurrecyToString(ECurrecyType.Stone, 2000)} 讓「{_pet?.name}」學習新技能嗎？", () => { }));
        // The empty state comes before the lists, because picking the first pet or thing fills
        // these parts again.
        m_Ctrl.stars.Show(0);
        m_Ctrl.thing.SetActiveEx(false);
        ShowPets();
        ShowThings();
        m_Ctrl.gold.Use<UISetCurrecyScreen>().SetCurrecy(ECurrecyType.OnLine, 128450);
        m_Ctrl.denar.Use<UISetCurrecyScreen>().SetCurrecy(ECurrecyType.Diamond, 3260);
        m_Ctrl.stone.Use<UISetCurrecyScreen>().SetCurrecy(ECurrecyType.Stone, 18);
    }

    private void ShowPets()
    {
        _pets = new(Now, m_Ctrl.pets, typeof(UITestPetScreen), pet => pet.petIndex);
        // Attached before PickFirst, so that the first pick already shows its pet.
        _pets.Picked += (pet, _) => Show(pet);
        _pets.Show([.. Me.petInfos.Values]);
        _pets.PickFirst();
        m_Ctrl.txtPets.Text = $"寵物 {Me.petInfos.Count}/12";
        Now.On(m_Ctrl.rename.EditEnded, name =>
        {
            // An empty name is ignored, as is a name typed while no pet is shown.
            if (_pet == null || name.Length == 0)
                return;
            // Changes the PetInfo held by the role, not a copy; nothing is sent from here. The
            // list and the details are then both shown again, as each has its own label.
            _pet.name = name;
            _pets.Show([.. Me.petInfos.Values], stay: true);
            Show(_pet);
        });
    }

    private void Show(PetInfo pet)
    {
        _pet = pet;
        (m_Ctrl.txtName.Text, m_Ctrl.txtName.Color) = (pet.name, UITool.GetStarInk(pet.petStar));
        m_Ctrl.rename.Text = pet.name;
        m_Ctrl.stars.Show(pet.petStar);
        // A pet without a row in the monster table gets no grade picture.
        m_Ctrl.imgGrade.Sprite = Common.m_Configs.GetMonsterByID(pet.petId) is { } kind
            ? UITool.GetLevelSprite(kind, (int)pet.petStar) : null;
        // The first element above 40 wins, in the order earth, wind, fire: earth 50 with wind 50
        // gives icon 0. A value of exactly 40 does not count, and if none passes the icon is 3.
        m_Ctrl.imgElement.Sprite =
            UITool.GetPetEleIcon(pet switch { { earth: > 40 } => 0, { wind: > 40 } => 1, { fire: > 40 } => 2, _ => 3 });
        m_Ctrl.life.Show(pet.hpMax, 24);
        m_Ctrl.attack.Show(pet.atkArg * 11, 19);
        m_Ctrl.defence.Show(pet.defArg * 12, 14);
        m_Ctrl.speed.Show(pet.dexArg * 8, 9);
        // A sample value, not the pet's experience: level 25 gives 0.55.
        m_Ctrl.exp.Value = 0.3f + pet.level / 100f;
        m_Ctrl.txtExp.Text = $"{m_Ctrl.exp.Value:P0}";
        UIRoleAgenter.Instance.ShowUIRoleToRawImage("test", m_Ctrl.figure,
            new() { imageId = pet.ShownImage, dir = 1, action = (long)ActionEnum.STAND }, 0.55f, ERenderLayer.NewUiRole);
    }

    private void ShowThings()
    {
        // The place serves as key, since empty places have no item to be told apart by.
        _things = new(Now, m_Ctrl.things, typeof(UITestThingCellScreen), thing => thing.Place);
        _things.Picked += (thing, _) =>
        {
            // Picking an empty place hides the details instead of leaving those of the last thing.
            m_Ctrl.thing.SetActiveEx(thing.Row != null);
            if (thing.Row != null)
                m_Ctrl.thing.Use<UITestThingScreen>().Show(thing.Row);
        };

        var big = DataManager.Instance;
        (Tab Tab, Func<ItemDefine, bool> Kind)[] tabs =
        [
            (m_Ctrl.tabAll, _ => true), (m_Ctrl.tabWorn, item => big.GetItemBig((int)item.ID) == DataManager.EItemBigType.Equip),
            (m_Ctrl.tabMaterial, item => UICommonItemScreen.GetItemType(item) == EItemType.Material),
            (m_Ctrl.tabGem, item => big.GetItemBig((int)item.ID) == DataManager.EItemBigType.Gem),
        ];
        foreach (var (tab, kind) in tabs)
            Now.WhenOn(tab.toggle.Changed, () => Fill(kind));
        m_Ctrl.order.Use<CommonNewDropDownScreen>(new CommonNewDropDownScreenParam([.. _orders.Select(o => o.Name)], _order, true,
            XiaLaType.ChangDu1, Order));
        // The event is raised for any drop-down, so others are turned away by their sign before
        // index is used for _orders.
        Now.On(EventManager.OnClickDropDownItem, (_, index, _, sign) =>
        {
            if (sign != Order)
                return;
            _order = index;
            Fill(_kind);
        });
        Now.On(m_Ctrl.search.Changed, _ => Fill(_kind));
        Now.On(m_Ctrl.btnOrder.Clicked, () => Fill(_kind));
        // Comes after the handlers are attached, so that turning the tab on reaches Fill.
        // PickFirst follows because it needs the rows that Fill makes.
        m_Ctrl.tabAll.isOn = true;
        _things.PickFirst();
    }

    private void Fill(Func<ItemDefine, bool> kind)
    {
        _kind = kind;
        // Keeps things that have a row in the item table, fit the tab and contain the searched
        // text in their name. The null test comes first, as kind and the sort key both read the
        // row.
        var rows = Me.itemInfos.Values.Select(item => (Item: item, Row: Common.m_Configs.GetItemByID(item.itemId)))
            .Where(i => i.Row != null && kind(i.Row) && DataManager.Instance.GetItemNameById(i.Item.itemId).Contains(m_Ctrl.search.Text))
            .OrderBy(i => _orders[_order].Key(i.Row!)).ToList();
        // Places are numbered through: 45 things take 0 to 44 and 15 empty places follow as 45 to
        // 59. With 60 or more, Math.Max keeps the count of empty places at 0.
        _things.Show([.. rows.Select((r, i) => new TestThing(i, r.Item, r.Row)),
            .. Enumerable.Range(rows.Count, Math.Max(0, Places - rows.Count)).Select(i => new TestThing(i, null, null))]);
        m_Ctrl.txtRoom.Text = $"容量 {rows.Count}/{Places}";
    }
}

public class UITestPetCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image chosen, frame, picture, life;
    public Label txtName, txtLevel;
    public Stars stars;
    public Node fights;
}

public class UITestPetScreen : Cell<UITestPetCtrl, PetInfo>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.frame.Sprite = UITool.GetStarFrame(Row.petStar);
        m_Ctrl.picture.Sprite = UITool.GetPetStaticImage(Row.ShownImage);
        (m_Ctrl.txtName.Text, m_Ctrl.txtName.Color) = (Row.name, UITool.GetStarInk(Row.petStar));
        m_Ctrl.stars.Show(Row.petStar);
        // The cast prevents whole-number division, which would give 0 for 30 of 120 instead of
        // 0.25. Without a maximum the bar is empty.
        m_Ctrl.life.Fill = Row.hpMax > 0 ? (float)Row.hp / Row.hpMax : 0;
        m_Ctrl.txtLevel.Text = $"Lv.{Row.level}";
        m_Ctrl.fights.Active = Row.status == (long)PetStatus.BATTLE;
    }

    public override void Mark(bool chosen) => m_Ctrl.chosen.SetActiveEx(chosen);
}

/// <summary>A place in the bag, with or without something in it.</summary>
public sealed record TestThing(int Place, ItemInfo? Item, ItemDefine? Row);

public class UITestThingCellCtrl : UISubCtrlBase { public Image ground, chosen; public UICommonItemCtrl item; public ButtonBase btn; }

public class UITestThingCellScreen : Cell<UITestThingCellCtrl, TestThing>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        // Cells are filled for empty places too, so the item part is switched both on and off
        // here.
        m_Ctrl.item.SetActiveEx(Row.Item != null);
        if (Row.Item != null)
            m_Ctrl.item.Use<UICommonItemScreen>().UpdateItemByItemDefine(Row.Row, (int)Row.Item.overlay, -1, true);
    }

    /// <summary>
    /// An empty place can be picked but never shows the mark.
    /// </summary>
    public override void Mark(bool chosen) => m_Ctrl.chosen.SetActiveEx(chosen && Row.Item != null);
}

public class UITestThingCtrl : UISubCtrlBase
{
    public UICommonItemCtrl item;
    public Label txtName, txtKind, txtValues, txtDes;
    public Stars stars;
}

public class UITestThingScreen : Sub<UITestThingCtrl>
{
    public void Show(ItemDefine row)
    {
        m_Ctrl.item.Use<UICommonItemScreen>().UpdateItemByItemDefine(row, 1, -1, true);
        UITool.ShowItemName(m_Ctrl.txtName, row);
        // A thing of level 0 is shown as needing level 1.
        m_Ctrl.txtKind.Text = $"需要等級 {Math.Max(1, row.level)}";
        m_Ctrl.stars.Show(row.quality);
        // One line for each attribute, giving its highest value.
        m_Ctrl.txtValues.Text = string.Join("\n", NetDataManager.Instance.GetItemAttributes(row).Select(a => $"{a.name} +{a.max}"));
        m_Ctrl.txtDes.Text = DataManager.Instance.GetItemDescriptionById(row.ID);
    }
}
