/*
 * Checks how items are held, counted, merged, worn, described and traded, through ItemLogic,
 * NetDataManager and, for kinds, DataManager. Items reach a role either by a pushed server
 * message, which also raises the refresh events, or by Give. Each test opens a TwoRoles game
 * first, since the singletons read its rows, settings and roles. A role argument of 0 means the
 * shown role, and several tests load the second role too, so that mixing up the two would change a
 * count.
 */
using static Tests.TwoRoles;

namespace Tests;

public class ItemTests
{
    private static ItemLogic Items => Singleton<ItemLogic>.Instance;
    private static NetDataManager Net => NetDataManager.Instance;

    /// <summary>
    /// Keys the stacks by their own itemIndex, as the message does. Two stacks with the same index
    /// would throw here.
    /// </summary>
    private static Dictionary<long, ItemInfo> Stacks(params ItemInfo[] items) => items.ToDictionary(i => i.itemIndex);

    [Fact]
    public void StacksGrowShrinkAndGo()
    {
        using var game = new TwoRoles();
        List<string> told = [];
        // Writes down every refresh as role, gains and losses. The blank between the two parts is
        // written even if both are empty, so an event without changes reads "1:  ".
        EventManager.OnRefreshItemInfo.AddEventListener((gained, lost, rid) =>
            told.Add($"{rid}: {string.Join(",", gained.Select(g => $"{g.itemId}+{g.itemNum}"))} {string.Join(",", lost.Select(l => $"{l.itemId}-{l.itemNum}"))}"));

        // Index 1 is used by both roles, so the later pushes to the shown role must leave this
        // stack at 5. Stack 71 comes without an overlay and is told as a gain of 0.
        Push(new Item_ItemInfo.request
        {
            itemInfo = Stacks(new() { itemIndex = 1, itemId = 70, overlay = 5 }, new() { itemIndex = 2, itemId = 71 }),
        }, Other);
        Push(new Item_ItemInfo.request { itemInfo = Stacks(new ItemInfo { itemIndex = 1, itemId = 70, overlay = 2 }) });
        // Later pushes are merged into this same object, which is why it can be checked even after
        // the stack has left the dictionary.
        var held = Me.itemInfos[1];
        // The id of a stack already held isn't overwritten: 99 is ignored and 70 stays. The
        // overlay goes from 2 to 7 and is told as a gain of 5.
        Push(new Item_ItemInfo.request { itemInfo = Stacks(new ItemInfo { itemIndex = 1, itemId = 99, overlay = 7, bind = 1 }) });
        // A field left out of the message keeps its value, so this push moves the stack and leaves
        // the overlay at 7.
        Push(new Item_ItemInfo.request { itemInfo = Stacks(new ItemInfo { itemIndex = 1, itemStorge = 44 }) });
        Assert.Equal((70, 7, 1, 44), (held.itemId, held.overlay, held.bind, held.itemStorge));
        // An overlay sent as 0, unlike one left out, removes the stack and tells the loss of all
        // 7. The bind sent along is not written to the removed object, which keeps its 1.
        Push(new Item_ItemInfo.request { itemInfo = Stacks(new ItemInfo { itemIndex = 1, overlay = 0, bind = 0 }) });
        // A message without any items still raises the event.
        Push(new Item_ItemInfo.request());

        Assert.Equal(["2: 70+5,71+0 ", "1: 70+2 ", "1: 70+5 ", "1:  ", "1:  70-7", "1:  "], told);
        Assert.Equal((0, 2, 5), (Me.itemInfos.Count, Of(Other).itemInfos.Count, Of(Other).itemInfos[1].overlay));
        Assert.Equal(1, held.bind);
    }

    [Fact]
    public void DepotsTellWhatCameAndWent()
    {
        using var game = new TwoRoles();
        MessageRouteArg? heard = null;
        EventManager.OnRefreshPublicDepotArg.AddEventListener((rid, arg) => heard = rid == Other ? arg : null);
        Push(new Item_ItemPublicDepotInfo.request
        {
            itemDepotInfo = new()
            {
                [3] = new() { itemDepotIndex = 3, itemInfo = new() { itemIndex = -1 } },
                [5] = new() { itemDepotIndex = 5, itemInfo = new() { itemIndex = 77 } },
            },
        }, Other);
        // An itemIndex of -1 marks a depot place as emptied, and 77 marks it as filled. The lists
        // hold the depot places, 3 and 5, not the item indexes.
        Assert.Equal([[5], [3], []], [heard!.addItems!, heard.deleteItems!, heard.updateDepotItems!]);
    }

    [Fact]
    public void CountsWhatLiesInTheBag()
    {
        using var game = new TwoRoles();
        Give(Shown, new ItemInfo { itemIndex = 1, itemId = 70, overlay = 5 });
        Give(Shown, new ItemInfo { itemIndex = 2, itemId = 70, overlay = 3, itemUpLevel = 2 });
        Give(Shown, new ItemInfo { itemIndex = 3, itemId = 70, overlay = 1, itemStorge = 41 });
        Give(Other, new ItemInfo { itemIndex = 9, itemId = 70, overlay = 100 });
        (Me.roleAttr.bagNum, Of(Other).roleAttr.bagNum) = (4, 1);

        // The stack at itemStorge 41 is outside the bag and not counted: 5 + 3 = 8. Asking for
        // itemUpLevel 1 takes in the stack at 2, and the list leaves out stacks by index, so
        // without index 2 there are 5.
        Assert.Equal((8, 3, 5, 100),
            (Items.GetItemCount(70, 0, null), Items.GetItemCount(70, 1, 0, null), Items.GetItemCount(70, 0, [2]),
                Items.GetItemCount(70, Other, null)));
        // These are free places: bagNum less the stacks lying in the bag, 4 - 2 and 1 - 1.
        Assert.Equal((2, 0), (Items.GetBagNum(0), Items.GetBagNum(Other)));
        // Stack 3 is found although it lies outside the bag. If the id doesn't match the stack,
        // the answer is -1 and not 0.
        Assert.Equal((1, -1), (Items.GetItemNum(70, 3), Items.GetItemNum(71, 3)));
        // IsHasItem needs the exact itemUpLevel: 2 is there, 1 isn't. GetItemCount above treats
        // the same number as a minimum.
        Assert.Equal((true, false), (Net.IsHasItem(70, 2), Net.IsHasItem(70, 1)));
        // The two differ in what they call the bag: the first leaves out the stack at itemStorge
        // 41, the second includes it.
        Assert.Equal((2, 3), (Net.GetBagItemsByItemId(70, 0).Count, Net.GetItemInfo(70, NetDataManager.EItemForm.Bag).Count));
        // The index is found by the object itself. A new ItemInfo with the same values is not
        // recognised.
        Assert.Equal((1, -1),
            (Net.GetItemIndex(Me.itemInfos[1]), Net.GetItemIndex(new ItemInfo { itemIndex = 1, itemId = 70, overlay = 5 })));
    }

    [Theory]
    [InlineData(1, 25, 3, true)]
    [InlineData(1, 25, 2, false)]
    [InlineData(0, 25, 24, false)]
    [InlineData(0, 25, 25, true)]
    public void StacksNeedFewerPlaces(int overlay, int count, int places, bool fits)
    {
        using var game = new TwoRoles(new ItemDefine { ID = 70, overlay = overlay });
        (Me.roleAttr.weight, Me.roleAttr.bagNum) = (10, places);
        // A kind with overlay 1 stacks up to the role's weight, here 10, so 25 items need three
        // places. With overlay 0 each item takes a place of its own and 25 places are needed.
        Assert.Equal(fits, Items.checkCanGetItemInBag(70, count));
    }

    [Theory]
    [InlineData(70, 3, 0, 0, true)]
    [InlineData(71, 3, 0, 0, false)]
    [InlineData(70, 10, 0, 0, false)]
    [InlineData(70, 3, 1, 0, false)]
    [InlineData(70, 3, 0, 1_700_000_000, false)]
    public void StacksMerge(long id, long overlay, long bind, long limit, bool can)
    {
        using var game = new TwoRoles(new ItemDefine { ID = 70, overlay = 1 }, new ItemDefine { ID = 71, overlay = 1 });
        Me.roleAttr.weight = 10;
        var stack = new ItemInfo { itemId = 70, overlay = 3 };
        // Two stacks merge if id, bind and expiry agree and the sum fits: 3 + 3 is within the 10
        // of weight, 3 + 10 is not.
        Assert.Equal(can, ItemLogic.TwoItemCanMerge(stack, new() { itemId = id, overlay = overlay, bind = bind, limitTime = limit }, 0));
        // A stack is refused as its own partner, although all its values agree.
        Assert.False(ItemLogic.TwoItemCanMerge(stack, stack, 0));
    }

    [Theory]
    [InlineData(15, 16, false)]                                            // midnight of the server's zone is 16:00
    [InlineData(16, 39, true)]
    public void WhatExpiresTheSameDayMerges(int hour, int other, bool can)
    {
        using var game = new TwoRoles(new ItemDefine { ID = 70, overlay = 1 });
        Me.roleAttr.weight = 10;
        // The division drops the time of day, so h counts hours from midnight UTC. Hours 15 and 16
        // are one hour apart but on different server days; 16 and 39 are 23 hours apart and on the
        // same one.
        ItemInfo At(int h) => new() { itemId = 70, overlay = 1, limitTime = 1_700_006_400 / 86400 * 86400 + h * 3600 };
        Assert.Equal(can, ItemLogic.TwoItemCanMerge(At(hour), At(other), 0));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(20, 1)]
    [InlineData(21, 2)]
    [InlineData(40, 2)]
    [InlineData(41, 3)]
    public void DepotPlacesLieOnPages(int place, int page)
    {
        using var game = new TwoRoles();
        (game.Rows.GetConfig().perItemDepotNum, game.Rows.GetConfig().P_perItemDepotNum) = (20, 100);
        // Places count from 1, so 20 still lies on page 1 and 21 opens page 2; place 0 is taken as
        // page 1. The public depot uses its own page size of 100, which keeps all these places on
        // its first page.
        Assert.Equal((page, 1), (Items.getItemDepotPageFromIndex(place, false), Items.getItemDepotPageFromIndex(place, true)));
    }

    [Fact]
    public void DrugsAreEatenOrThrownAway()
    {
        using var game = new TwoRoles(
            new ItemDefine { ID = 1, type = 20, scripts = [5, 1024, 1003] }, new ItemDefine { ID = 2, type = 20 },
            new ItemDefine { ID = 3, type = 16, scripts = [1003] });
        for (var i = 1; i <= 3; i++)
            Give(Other, new ItemInfo { itemIndex = 10 + i, itemId = i, overlay = 4 });
        Items.AutoEatAll(Other);
        Items.AutoDropAll(Other);
        // Item 1 is eaten with 1024, the first script in its list that counts as eating; the 5
        // before it is passed over. Item 2 has the same type but no script and is thrown away with
        // 1000. Item 3 has an eating script but another type, so neither call touches it. Each
        // request takes the whole stack of 4.
        Assert.Equal([(11, 4, 1024), (12, 4, 1000)],
            Requests(Other).Cast<Item_ItemUse.request>().Select(use => (use.itemIndex, use.itemNum, use.itemScriptId)));
        Assert.Empty(Requests(Shown));
    }

    [Fact]
    public void SuitPiecesCountOnce()
    {
        using var game =
            new TwoRoles(new ItemDefine { ID = 1, suitCode = 4 }, new ItemDefine { ID = 2, suitCode = 4 }, new ItemDefine { ID = 3 });
        foreach (var (index, id) in new[] { (11, 1), (12, 1), (13, 2), (14, 3), (15, 2) })
            Give(Shown, new ItemInfo { itemIndex = index, itemId = id });
        Me.roleAttr.weaponEquip = 11;
        Me.roleAttr.shieldEquip = 12;
        Me.roleAttr.ringEquip = 13;
        Me.roleAttr.amuletEquip = 14;
        // Items 11 and 12 are the same piece, so it counts once. Item 14 belongs to no suit. Item
        // 15 is part of the suit but isn't worn, and it would add nothing since its kind is
        // already there.
        Assert.Equal([1, 2], Items.GetSuitCount(4, 0).Keys);
        Assert.Equal((11, 13, 0),
            (Items.GetEquipIndexByEquipPos(ItemStorge.WEAPON, 0), Items.GetEquipIndexByEquipPos(ItemStorge.RING, 0),
                Items.GetEquipIndexByEquipPos(ItemStorge.BAG, 0)));
    }

    [Theory]
    [InlineData(0, ItemStorge.WEAPON, true, EItemType.Equip, DataManager.EItemBigType.Equip)]
    [InlineData(8, ItemStorge.RING, true, EItemType.Equip, DataManager.EItemBigType.Equip)]
    [InlineData(11, ItemStorge.NONE, true, EItemType.Equip, DataManager.EItemBigType.Equip)]
    [InlineData(18, ItemStorge.WEAPON, true, EItemType.Other, DataManager.EItemBigType.Equip)]
    [InlineData(20, ItemStorge.NONE, false, EItemType.Cook, DataManager.EItemBigType.Item)]
    [InlineData(22, ItemStorge.NONE, false, EItemType.Equip, DataManager.EItemBigType.Gem)]
    [InlineData(23, ItemStorge.NONE, false, EItemType.Other, DataManager.EItemBigType.Item)]
    [InlineData(31, ItemStorge.NONE, false, EItemType.PetEquip, DataManager.EItemBigType.Equip)]
    [InlineData(601, ItemStorge.NONE, false, EItemType.Other, DataManager.EItemBigType.Gem)]
    public void KindsOfItems(int type, ItemStorge place, bool isEquip, EItemType kind, DataManager.EItemBigType group)
    {
        // None of the four answers can be derived from another. Type 11 is equipment without a
        // place, type 18 goes in the weapon place but its kind is Other, and type 22 is of kind
        // Equip yet grouped as Gem. Type 31 is grouped with equipment although CheckIsEquip says
        // no.
        using var game = new TwoRoles(new ItemDefine { ID = 1, type = type });
        Assert.Equal((place, isEquip), (Items.GetItemStorge(1), Items.CheckIsEquip(1)));
        Assert.Equal((kind, group), (DataManager.Instance.GetItemType(1), DataManager.Instance.GetItemBig(1)));
    }

    [Fact]
    public void AttributesOfAKindAndOfAnItem()
    {
        var belt = new ItemDefine
        {
            ID = 1,
            type = 24,
            hpMax = 50,
            attackCountMin = 1,
            attackCountMax = 3,
            spMin = 2,
            sleepResistMin = 4,
            physicalHitFix = 9,
        };
        using var game = new TwoRoles(belt, new ItemDefine { ID = 2, physicalHitFix = 5 });
        var gems = new List<ItemInfo> { new() { itemId = 2, physicalAttackFix = 5 }, new() { itemId = 2, physicalAttackFix = 7 } };
        var item = Give(Shown,
            new ItemInfo
            {
                itemIndex = 8,
                itemId = 1,
                attackCountFix = 2,
                barrierResistFix = 3,
                dizzinessResistFix = 1,
                inslaySave = gems,
            });

        string[] Lines(List<ItemAttribute> lines) => [.. lines.Select(l => $"{l.type} {l.min}~{l.max} {l.fix}")];
        game.Rows.GetConfig().KxSeeItemTypeList = [];
        // A row's attribute is listed as soon as one of its bounds isn't zero, so "2~0" appears
        // too. The last number is the held item's own value, which a row doesn't have.
        Assert.Equal(["HP 0~50 0", "ATTACKCOUNT 1~3 0", "SP 2~0 0", "SLEEP 4~0 0"], Lines(Net.GetItemAttributes(belt)));
        // A held item lists what it has itself. Life is left out because its own value is 0, and
        // the attack count joins the row's range 1~3 with the item's 2.
        Assert.Equal(["ATTACKCOUNT 1~3 2", "BARRIER 0~0 3", "DIZZINESS 0~0 1"], Lines(Net.GetItemAttributes(item, false)));
        game.Rows.GetConfig().KxSeeItemTypeList = [25];
        // The list no longer covers type 24, so resistances drop out: the row loses sleep, the
        // item loses barrier and dizziness. Passing true brings them back.
        Assert.Equal((3, 1, 3),
            (Net.GetItemAttributes(belt).Count, Net.GetItemAttributes(item, false).Count, Net.GetItemAttributes(item, true).Count));

        // Attack is summed from the gems themselves, 5 + 7, while hit comes from the row of gem
        // kind 2, once for each gem: 5 + 5. An index that holds no item gives 0.
        Assert.Equal((12, 10, 0),
            (Items.GetGemAddAttr(8, GemAddType.ATTACK), Items.GetGemAddAttr(8, GemAddType.HIT), Items.GetGemAddAttr(9, GemAddType.ATTACK)));
        // This total adds the row's own value to that of the gems set in the held item: 9 + 10 =
        // 19. Kind 2 has no gems and gives just its row's 5.
        Assert.Equal((19, 5), (Net.GetItemAttr(1, GemAddType.HIT), Net.GetItemAttr(2, GemAddType.HIT)));
    }

    [Fact]
    public void AnExchangeNamesWhatIsThereAndStopsAtWhatIsMissing()
    {
        List<requireInfo> needs = [new() { itemId = 1, itemNum = 2 }, new() { currencyType = currencyEnum.gold, currencyValue = 50 }];
        using var game = new TwoRoles(
            new ItemDefine { ID = 1, nameTn = "石頭" }, new MonsterDefine { ID = 30, nameTn = "狐" },
            new NpcDefine { ID = 7, composeArg = [100, 101] },
            new ExchangeItemDefine
            {
                ID = 100,
                requireInfos = needs,
                requireInfosVip = [new() { vip = 2, limitCount = 1, petId = 30, petNum = 1 }],
            });
        List<string> said = [];
        EventManager.OnGetChatMsg.AddEventListener(line => said.Add(LanguageUtil.InOwnScript(line.msg)));
        Give(Shown, new ItemInfo { itemIndex = 1, itemId = 1, overlay = 2 });

        // The stones are there and are named in the chat, then the check stops at the missing gold
        // and returns 0.
        Assert.Equal(0, Net.CheckCondition(7, 0));
        Assert.Equal([Text(TextId.HasItems, "石頭", 2)], said);
        Me.roleAttr.gold = 50;
        // The second argument is a position in composeArg. Position 1 names exchange 101, which
        // has no row, and position 2 lies past the end; both give 0 instead of throwing.
        Assert.Equal((1, 0, 0), (Net.CheckCondition(7, 0), Net.CheckCondition(7, 1), Net.CheckCondition(7, 2)));

        Me.roleAttr.vip = new() { level = 2 };
        // Vip level 2 brings in requireInfosVip. Its pet is missing, so the answer falls back to 0
        // although stones and gold still suffice.
        Assert.Equal(0, Net.CheckCondition(7, 0));
        Give(Shown, new PetInfo { petIndex = 1, petId = 30, reheatTimes = 1, status = (long)PetStatus.REST });
        Assert.Equal(1, Net.CheckCondition(7, 0));
        Give(Shown, new PetInfo { petIndex = 2, petId = 30, status = (long)PetStatus.REST });
        // A second resting pet of the kind lifts the answer from 1 to 2.
        Assert.Equal(2, Net.CheckCondition(7, 0));
        // The recorded count reaches the limitCount of 1, so the vip needs no longer apply and the
        // ordinary ones give 1 again.
        Me.roleAttr.exchangeVipLimit = [new() { id = 100, count = 1 }];
        Assert.Equal(1, Net.CheckCondition(7, 0));
    }
}
