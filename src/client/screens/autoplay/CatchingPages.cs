/*
 * Two helper pages for catching pets. The first chooses the pet by group, switches catching and
 * storing, sets the life value and buys nets. The second sets the values for letting pets go and
 * turns the pages of a log of those let go. They are tied together by OnDiuQiChongWu: the first
 * page broadcasts its chosen pet, and the second then fetches the log of that pet.
 */
using static Client.ClientSendProtocolMsg;
using Discarded = SprotoType.WaiGua_CatchPetSettingDelInfo.response.CatchPetDelInfo;

namespace Client;

public class UIModifierRightAtcZhuoChongZiDongCtrl : UISubCtrlBase
{
    public ButtonBase btnZhuaChong, btnChangku, btnSet, btnAddGuantou;
    public Image imgZhuaChong, imgChangku;
    public CommonNewDropDown dropDownZhu, dropDownXiao;
    public TextField txtXue;
    public Node trans;
    public Label txtGuantou, txtPrice;
    [Optional] public Label? txtHome;
}

/// <summary>Which pet is caught, when, and where it goes.</summary>
public class UIModifierRightAtcZhuoChongZiDongScreen : HelperPage<UIModifierRightAtcZhuoChongZiDongCtrl>
{
    /// <summary>
    /// Begin treats this stored id like null or 0, as no pet chosen.
    /// </summary>
    private const long NoPet = 999999;
    private const int Net = 70653;

    private readonly List<PetDataDefine> _groups = GroupsOf(Common.m_Configs);
    private Choice<PetDataDefine> _group;
    private Choice<long> _pet;

    private RoleAttr.catchPetSettingInfo? Settings => role?.roleAttr.catchPetSetting;

    protected override void Bind()
    {
        var c = m_Ctrl;
        _pet = new(Now, c.dropDownXiao, XiaLaType.ChangDu3, "dropDownXiao", DataManager.Instance.GetPetNameById, Catch);
        // Fill tells nobody of the entry it selects, so after a new group is picked its first pet
        // has to be sent here.
        _group = new(Now, c.dropDownZhu, XiaLaType.ChangDu3, "dropDownZhu", group => Text(group.GroupName), group =>
        {
            ShowPets(group);
            Catch(_pet.Chosen);
        });
        // Each request carries one change. Pet 0, life -1 and null fill the places of what isn't
        // being changed.
        Switch(c.btnZhuaChong, c.imgZhuaChong, () => Settings?.catchPetSettingFlg == true, on => SendCatchPetSetting(on, 0, -1, null, Rid));
        Switch(c.btnChangku, c.imgChangku, () => Settings?.autoSaveDepot == true, on => SendCatchPetSetting(null, 0, -1, on, Rid));
        Number(c.txtXue, c.btnSet, c.trans, NumberKind.Value, () => Settings?.hp ?? 0,
            life => SendCatchPetSetting(null, 0, life, null, Rid));
        Shows(ShowChoice);
        var price = PetCatching.PriceOf(Net);
        c.txtPrice.Text = StringUtil.CurrecyToString(price);
        Press(c.btnAddGuantou, () =>
        {
            if (Affords(Rid, TextId.CurrencyLacking, price))
                SendOneKeyBuyItem(Net, 1, Rid);
        });
        // Rid is 0 while no role is chosen, so the role is checked as well as the id.
        Now.On(EventManager.OnItemInfo, rid =>
        {
            if (role != null && rid == Rid)
                ShowNets();
        });
        Follow<WaiGua_CatchPetSetting.response>();
    }

    /// <summary>Whoever has no pet chosen gets the first one. This must not hang on an
    /// answer, or a refusal would be asked for again for ever.</summary>
    protected override void Begin()
    {
        // The record has already been shown when Begin runs, so the pet list below is filled and
        // its chosen entry can be sent.
        ShowNets();
        if (Settings?.petId is null or 0 or NoPet && _pet.Entries.Count > 0)
            SendCatchPetSetting(null, _pet.Chosen, -1, null, Rid);
    }

    /// <summary>The groups in their order, each with those of its pets that can be caught. Wild ones can, also where the book has no
    /// thing that calls them, or doesn't know them at all.</summary>
    private static List<PetDataDefine> GroupsOf(Configs tables)
    {
        var rows = tables.PetData;
        var wild = tables.Homes.Select(home => home.Kind).Distinct().ToList();
        // Orders run from 1 to the number of rows, and the first row with each order is taken.
        // With three rows of order 1, 3 and 5, order 2 is passed over and the row with 5 is left
        // out. Union puts the pets with a calling item first and drops duplicates.
        List<PetDataDefine> groups =
        [
            .. from order in Enumerable.Range(1, rows.Count)
               let row = rows.Find(row => row.order == order)
               where row != null
               let called = row.CatchInfo.OrEmpty().Where(entry => entry.itemId != 0).Select(entry => (long)entry.petId)
               let pets = called.Union(row.PetId.OrEmpty().Where(wild.Contains)).ToList()
               where pets.Count > 0
               select new PetDataDefine { ID = row.ID, GroupName = row.GroupName, PetId = pets },
        ];
        // Wild kinds that no row names go to the end of the first group; without a group nothing
        // is added. The lists were made anew above, so the tables themselves don't change.
        groups.FirstOrDefault()?.PetId.AddRange(wild.Except(rows.SelectMany(row => row.PetId.OrEmpty())));
        return groups;
    }

    private void ShowNets() => m_Ctrl.txtGuantou.Text = $"{Singleton<ItemLogic>.Instance.GetItemCount(Net, Rid)}";

    private void ShowChoice()
    {
        // With no stored pet in any group, the first group is shown. The pets must be filled
        // afterwards, since they depend on the chosen group.
        _group.Fill(_groups, group => group.PetId.Contains(Settings?.petId ?? 0));
        ShowPets(_group.Chosen);
    }

    /// <summary>
    /// A missing group leaves the list empty; the chosen pet is then 0, its home is blank and the
    /// log page isn't told.
    /// </summary>
    private void ShowPets(PetDataDefine? group)
    {
        _pet.Fill((group?.PetId).OrEmpty(), pet => pet == Settings?.petId);
        ShowHome(_pet.Chosen);
        if (role != null && _pet.Entries.Count > 0)
            EventManager.OnDiuQiChongWu.BroadcastMessage(_pet.Chosen);
    }

    private void ShowHome(long pet)
    {
        if (m_Ctrl.txtHome is { } told)
            told.Text = pet == 0 ? "" : DataManager.Instance.GetPetHome(pet) is { Length: > 0 } home ? Text(TextId.LivesIn, home)
                : Text(TextId.LivesNowhere);
    }

    /// <summary>
    /// An empty list gives pet 0, which clears the home text and is not sent.
    /// </summary>
    private void Catch(long pet)
    {
        ShowHome(pet);
        if (role == null || pet == 0)
            return;
        SendCatchPetSetting(null, pet, -1, null, Rid);
        EventManager.OnDiuQiChongWu.BroadcastMessage(pet);
    }
}

public class UIModifierRightAtcZhuoChongZuoChongCtrl : UISubCtrlBase
{
    public ButtonBase btnDiuqi, btnGong, btnFang, btnMing, btnJian, btnAdd, btnDel;
    public Image imgDiuqi;
    public TextField txtGong, txtFang, txtMing;
    public Node transGong, transFang, transMing;
    public ReuseLayout reuseLayout;
    public Label txtNum;
}

public class UIModifierRightAtcZhuoChongZuoChongItemCtrl : UISubCtrlBase { public List<Label> txts = []; }

/// <summary>Which caught pets are let go again, and the log of those that were.</summary>
public class UIModifierRightAtcZhuoChongZuoChongScreen : HelperPage<UIModifierRightAtcZhuoChongZuoChongCtrl>
{
    private const int PageSize = 10;

    private Rows<(long Pet, Discarded Values)> _log;
    /// <summary>
    /// The pet whose log is shown, known only from the broadcast. Until one comes it is 0, and the
    /// page arrows and the delete button do nothing.
    /// </summary>
    private long petId;
    /// <summary>
    /// Pages count from 0 here, and maxPage is at least 1 so that an empty log still has a page.
    /// </summary>
    private int page, maxPage = 1;

    private RoleAttr.catchPetSettingInfo? Settings => role?.roleAttr.catchPetSetting;

    protected override void Bind()
    {
        var c = m_Ctrl;
        // The limit is the sum of the three fields as they stand, so turning this on with all of
        // them at 0 brings the tip.
        Switch(c.btnDiuqi, c.imgDiuqi, () => Settings?.autoDelete == true, on => SendCatchPetSettingDQ(on, -1, -1, -1, Rid),
            limit: () => Typed(c.txtGong, c.txtFang, c.txtMing), missing: TextId.WeaknessNotSet);
        Number(c.txtGong, c.btnGong, c.transGong, NumberKind.Value, () => Settings?.gj ?? 0,
            value => SendCatchPetSettingDQ(null, value, -1, -1, Rid));
        Number(c.txtFang, c.btnFang, c.transFang, NumberKind.Value, () => Settings?.fy ?? 0,
            value => SendCatchPetSettingDQ(null, -1, value, -1, Rid));
        Number(c.txtMing, c.btnMing, c.transMing, NumberKind.Value, () => Settings?.mj ?? 0,
            value => SendCatchPetSettingDQ(null, -1, -1, value, Rid));
        Follow<WaiGua_CatchPetSetting.response>();

        _log = new(Now, c.reuseLayout, typeof(UIModifierRightAtcZhuoChongZuoChongItemScreen), key: row => row.Values);
        ShowLog([]);
        Now.On(EventManager.OnDiuQiChongWu, pet =>
        {
            petId = pet;
            Fetch(page);
        });
        // An answer for a pet that is no longer the chosen one is dropped, or its rows would stand
        // under the wrong name.
        Now.Answer<WaiGua_CatchPetSettingDelInfo.response>(answer =>
        {
            if (answer.petId != petId)
                return;
            // Rounds up: 20 entries make 2 pages, 21 make 3, and 0 still makes 1. If page 4 was
            // kept from another pet and there are now 2 pages, page 1 is fetched and its answer is
            // shown instead.
            maxPage = (int)Math.Max(1, (answer.bigIndex + PageSize - 1) / PageSize);
            // The page stays when the pet changes, whose log may be shorter.
            if (page < maxPage)
                ShowLog(answer.list.OrEmpty());
            else
                Fetch(maxPage - 1);
        });
        Now.Answer<WaiGua_CatchPetSettingCleanDelInfo.response>(_ => Fetch(0));
        Now.On(EventManager.OnCatchPetFreshDelInfo, (pet, rid) =>
        {
            if (role != null && (pet, rid) == (petId, Rid))
                Fetch(0);
        });
        Press(c.btnJian, () => Turn(-1));
        Press(c.btnAdd, () => Turn(1));
        Press(c.btnDel, () =>
        {
            if (petId > 0)
                SendNomalSettingEatExpItem(petId, Rid);
        });
    }

    /// <summary>
    /// The new page has to lie between 0 and maxPage - 1; with 3 pages, page 2 can't go further.
    /// </summary>
    private void Turn(int by)
    {
        if (petId > 0 && page + by >= 0 && page + by < maxPage)
            Now.Asks(() => Fetch(page + by));
    }

    /// <summary>
    /// The server is asked for entries counted from 1, both ends included: page 0 asks for 1 to 10,
    /// page 2 for 21 to 30. The page is set first, because the answer is checked against it.
    /// </summary>
    private void Fetch(int wanted)
    {
        page = wanted;
        ShowPage();
        SendCatchPetSettingDelInfo(petId, page * PageSize + 1, (page + 1) * PageSize, Rid);
    }

    /// <summary>
    /// The entries don't carry their pet to the cell, so each is paired with petId, which the
    /// answer has been checked against.
    /// </summary>
    private void ShowLog(List<Discarded> discarded)
    {
        _log.Show(discarded.ConvertAll(values => (petId, values)));
        m_Ctrl.btnDel.SetActiveEx(discarded.Count > 0);
        ShowPage();
    }

    private void ShowPage() => PageArrows.Show(m_Ctrl.btnJian, m_Ctrl.btnAdd, m_Ctrl.txtNum, page + 1, maxPage);
}

public class UIModifierRightAtcZhuoChongZuoChongItemScreen : Cell<UIModifierRightAtcZhuoChongZuoChongItemCtrl, (long Pet, Discarded Values)>
{
    protected override void Fill()
    {
        var (pet, of) = Row;
        string[] texts =
            [DataManager.Instance.GetPetNameById(pet), $"{of.hp}|{of.gj}|{of.fy}|{of.mj}", TimeUtil.ConvertUnixTimeToString(of.date)];
        // The labels are filled in the order name, values, date; Zip leaves further labels as they
        // are.
        foreach (var (label, text) in m_Ctrl.txts.Zip(texts))
            label.Text = text;
    }
}
