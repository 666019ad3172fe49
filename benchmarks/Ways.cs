/*
 * Makes series of requests that lead a player through a deal from start to end, and lays ready
 * between them the things, pets and states that the next one needs. The ways are iterators: what
 * stands behind a yield runs when the caller asks for the next request. The caller must therefore
 * have a request handled before going on, since later steps read what the handling left behind.
 * Any draws one of the ways in _all, and they share the world's tables, one source of chance and
 * the helpers Pet, Thing, Fill and Prepare.
 */
using Data;
using Rules;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>
/// Ways through several windows, as clicks lead along them. What they need lies ready:
/// things and pets are put there between the requests, in bags that are often full, beside others that are locked.
/// </summary>
internal sealed class Ways
{
    private const int Extractor = 2018, OldMap = 2019, Forever = 3;

    private readonly World _world;
    private readonly Random _dice;
    private readonly Func<Player, Player, IEnumerable<SprotoTypeBase>>[] _all;

    public Ways(World world, Random dice)
    {
        (_world, _dice) = (world, dice);
        // A way that isn't in this list can't be drawn. Bless and Spend are left out because they
        // take a pet instead of a second player and serve as pieces of other ways.
        _all = [GiveUpBlessed, Memorize, Hatch, BeginAnew, Craft, Exchange, Open, Share, Write, Publish, Strengthen, TradeWith, Sell, Turn,
            Collect, Follow, Rank, HandIn, Fight, Play];
    }

    private Configs Rows => _world.Tables;

    /// <summary>One of them for a player, with somebody else beside him.</summary>
    public IEnumerable<SprotoTypeBase> Any(Player player, Player other) => Any(_all)(player, other);

    /// <summary>
    /// The list must not be empty: Next(0) gives 0, and there is no element 0 to fetch. Say and
    /// Craft check for that before they draw.
    /// </summary>
    private T Any<T>(IReadOnlyList<T> all) => all[_dice.Next(all.Count)];

    /// <summary>
    /// A level or kind of 0 leaves it to chance: a level from 1 to 149 and a monster from the whole
    /// table. A kind above 0 must be in the table, since the row is used unchecked.
    /// </summary>
    private PetInfo Pet(Player player, long level = 0, long kind = 0)
    {
        while (player.Pets.Count >= Pets.Most)
            _world.Pets.Lose(player, player.Pets.Keys.Last());
        var pet = _world.Pets.Give(player, kind > 0 ? Rows.GetMonsterByID(kind)! : Any(Rows.Monster),
            level > 0 ? level : _dice.Next(1, 150));
        pet.status = (long)PetStatus.REST;
        return pet;
    }

    /// <summary>Half of the time in two piles, of which one is locked.</summary>
    private ItemInfo Thing(Player player, long id, long number = 1)
    {
        // Two places, because the lines below may put two piles. If the bag has fewer, the first
        // thing in it goes, so things laid out earlier can vanish here.
        while (player.Belongings.FreePlaces < 2)
            Bag.Drop(player, player.Items.Values.First(item => item.itemStorge == (long)ItemStorge.BAG));
        // The locked pile comes first and isn't handed back: with a number of 5 the player may get
        // 5 locked and 5 more, and the caller learns of the second 5.
        if (_dice.Next(2) == 0)
            Put().itemLock = true;
        return Put();

        ItemInfo Put()
        {
            var item = _world.Bag.Make(id, number).First();
            _world.Bag.Put(player, item);
            return item;
        }
    }

    /// <summary>Until no place is free, or one.</summary>
    private void Fill(Player player)
    {
        // The limit, 0 or 1, is drawn once, while FreePlaces is read again after each thing, so
        // one that takes up no new place merely costs another round.
        for (var left = _dice.Next(2); player.Belongings.FreePlaces > left;)
            _world.Bag.Put(player, _world.Bag.Make(Any(Rows.Item).ID, 1).First());
    }

    /// <summary>Time goes by before such a request is heard.</summary>
    public static long WaitOf(SprotoTypeBase request) => request is System_Heart.request { clientTime: < 0 } wait ? -wait.clientTime : 0;

    /// <summary>
    /// A negative clientTime marks a wait: Wait(6) holds -6, and WaitOf makes 6 of it. Other
    /// requests, and a clientTime of 0 or more, count as no wait.
    /// </summary>
    private static System_Heart.request Wait(long seconds) => new() { clientTime = -seconds };

    /// <summary>Goes to somebody who has such a line, and chooses it.</summary>
    private Npc_NpcInteract.request Say(Player player, string word, NpcInteractArgInfo chosen)
    {
        var lines = Rows.NpcScript.Where(line => line.script?.func == word).Select(line => (int)line.ID).ToHashSet();
        var people = Rows.Npc.FindAll(npc => npc.script.OrEmpty().Exists(lines.Contains));
        // Without such a person an empty request goes out, and neither the player nor the chosen
        // argument is changed.
        if (people.Count == 0)
            return new();
        var npc = Any(people);
        (player.Role.map, player.Role.nowPos) = (npc.map, new() { x = npc.x, y = npc.y });
        chosen.scriptId = npc.script!.First(lines.Contains);
        return new() { npcId = npc.ID, npcArg = chosen };
    }

    /// <summary>
    /// Yields up to two requests, for different items in shuffled order. An item is made when its
    /// request is drawn, not ahead of time. The range of types takes in both ends and rests on the
    /// numeric order of ItemType.
    /// </summary>
    private IEnumerable<SprotoTypeBase> Bless(Player player, PetInfo pet)
    {
        foreach (var kind in Rows.Item.FindAll(row => row.type is >= (int)ItemType.PETZFDI and <= (int)ItemType.PETZFFENG)
            .OrderBy(_ => _dice.Next()).Take(2))
            yield return new NewPet_UsePetNewZf.request { petIndex = pet.petIndex, itemIndex = Thing(player, kind.ID).itemIndex };
    }

    /// <summary>
    /// A pet of level 60 is blessed, then one of six ends is drawn, equally likely: 0 to 4 try to
    /// part with the pet, and 5 blesses it again and takes the blessings off.
    /// </summary>
    private IEnumerable<SprotoTypeBase> GiveUpBlessed(Player player, Player other)
    {
        var pet = Pet(player, 60);
        foreach (var step in Bless(player, pet))
            yield return step;
        switch (_dice.Next(6))
        {
            case 0:
                yield return new Pet_PetFusion.request
                {
                    mainPetIndex = pet.petIndex,
                    subPetIndex = Pet(player).petIndex,
                    subExPetIndex = -1,
                };
                break;
            case 1:
                yield return Say(player, "petRecycle", new() { petIndex = pet.petIndex });
                break;
            case 2:
                foreach (var recipe in Rows.KillPet)
                    yield return new Other_KillPet.request { targetId = recipe.ID, petIndexList = [new() { index = pet.petIndex }] };
                break;
            case 3:
                yield return new Pet_DropPet.request { petIndex = pet.petIndex };
                break;
            case 4:
                yield return new PetCollect_UploadPetCollect.request { petIndex = pet.petIndex };
                break;
            default:
                foreach (var step in Bless(player, pet))
                    yield return step;
                // The keys are copied, because handling a request may take entries out of the
                // collection while this loop still runs.
                foreach (var place in pet.petNewZfSave.OrEmpty().Keys.ToList())
                    yield return new NewPet_DelPetNewZf.request { petIndex = pet.petIndex, uniqueIndex = place };
                break;
        }
    }

    private IEnumerable<SprotoTypeBase> Memorize(Player player, Player other)
    {
        var pet = Pet(player, 140);
        pet.trans = 1;
        var looks = Rows.PetSkinNumber.Find(row => row.ID == pet.petId)?.skinArr;
        if (looks is { Count: > 0 })
            _world.PetCare.ChangeLooks(pet, [.. looks.Take(2)]);
        // Sent while the pet still has its skills and looks, so that the last request of this way
        // meets a pet that may have lost some since.
        yield return new Pet_SaveInfo.request { petIndex = pet.petIndex, type = 1 };
        // A copy, since taking a skill out may shorten the list. The request names skill and level
        // in one number: skill 12 at level 3 gives 12 * 1000 + 3 = 12003.
        foreach (var skill in pet.skills.OrEmpty().ToList())
        {
            var book = Thing(player, Extractor);
            yield return new Other_GetPetSkillFromItem.request
            {
                petIndex = pet.petIndex,
                itemIndex = book.itemIndex,
                skillBattleId = skill.skillId * 1000 + skill.skillLevel,
            };
        }

        foreach (var look in pet.petSkinArr.OrEmpty().ToList())
        {
            // The first two numbers of the price are an item id and how many of it. Where the row
            // or a second number is missing, nothing is laid ready, but the request still goes
            // out.
            if (Rows.GetPetSkinConfigByID((int)look)?.extractNeedItem is [var price, var number, ..])
                Thing(player, price, number);
            yield return new PetSkin_ExtractPetSkin.request { petID = pet.petIndex, skinIndex = look };
        }

        yield return new Pet_SaveInfo.request { petIndex = pet.petIndex, type = -1, extra = 1 };
    }

    private IEnumerable<SprotoTypeBase> Hatch(Player player, Player other)
    {
        const int smallestPill = 1546;
        var kinds = Rows.Monster.FindAll(kind => kind.petType < Fusion.Types);
        yield return new Pet_PetFusion.request
        {
            mainPetIndex = Pet(player, 50, Any(kinds).ID).petIndex,
            subPetIndex = Pet(player, 50, Any(kinds).ID).petIndex,
            subExPetIndex = -1,
        };
        // Looked up after the fusion has been handled. Without an egg the way ends here, as the
        // rest has nothing to work on.
        if (player.Pets.Values.FirstOrDefault(pet => pet.isFusionEgg) is not { } egg)
            yield break;
        foreach (var step in Bless(player, egg).Concat(Spend(player, egg)))
            yield return step;
        // Ends when the egg has hatched or is gone from the player's pets. There is no other
        // limit, so the caller has to have the feedings handled, or the series goes on.
        while (egg.isFusionEgg && player.Pets.ContainsValue(egg))
        {
            // Clears the time of the next meal, so that feedings can follow one another without a
            // wait.
            egg.fusionNextEatTime = 0;
            var pill = smallestPill + _dice.Next(8);
            Thing(player, pill);
            yield return new NewPet_AddEggGrow.request { petIndex = egg.petIndex, mItemId = pill };
        }
    }

    private IEnumerable<SprotoTypeBase> Spend(Player player, PetInfo pet)
    {
        foreach (var mode in new[] { 1, 1, 2 })
            yield return new Pet_newPetReHeating.request { petIndex = pet.petIndex, action = 3, fullReheatPayMode = mode };
        yield return new NewPet_NewPetOneKeyLevelUp.request { petIndex = pet.petIndex, level = 80 };
        pet.petStarExp = 1_000_000;
        yield return new Pet_petUpStar.request { petIndex = pet.petIndex };
        yield return new NewPet_UnlockPetSkillPos.request { petIndex = pet.petIndex };
        yield return new Pet_NewPetAllegiance.request { petIndex = pet.petIndex, action = 2 };
    }

    private IEnumerable<SprotoTypeBase> BeginAnew(Player player, Player other)
    {
        var pet = Pet(player, 140);
        var draw = Rows.GetPetAttrRandByID(pet.imageId);
        // The brackets matter: without them a missing draw would skip OrEmpty and Where as well,
        // and the loop would fail on null. As it is, nothing is laid ready and the requests follow
        // all the same.
        foreach (var part in (draw?.PetAttrRandRequire).OrEmpty().Where(part => part.itemId > 0))
            Thing(player, part.itemId, 50);
        yield return new NewPet_petRandAttrCale.request { petIndex = pet.petIndex };
        yield return new NewPet_petRandAttrSet.request { petIndex = pet.petIndex, recordIndex = 1, freeSave = true };
        foreach (var step in Bless(player, pet).Concat(Spend(player, pet)))
            yield return step;
        yield return Say(player, "transmigraPet", new() { petIndex = pet.petIndex });
        foreach (var place in pet.petNewZfSave.OrEmpty().Keys.ToList())
            yield return new NewPet_DelPetNewZf.request { petIndex = pet.petIndex, uniqueIndex = place };
    }

    /// <summary>Whatever a list of needs asks for.</summary>
    private void Prepare(Player player, IEnumerable<requireInfo> needs)
    {
        // An entry can ask for a thing, for pets or for both, and an id of 0 asks for nothing. The
        // upgrade level goes to the pile that Thing returns, not to a locked one beside it.
        foreach (var need in needs)
        {
            if (need.itemId > 0)
                Thing(player, need.itemId, Math.Max(1, need.itemNum)).itemUpLevel = need.itemLevel;
            // Counts and levels of 0 become 1. For the level that matters, because Pet would take
            // 0 as a wish for a random one: petNum 0 and petLevel 0 make one pet of level 1.
            for (var i = 0; need.petId > 0 && i < Math.Max(1, need.petNum); i++)
                Pet(player, Math.Max(1, need.petLevel), need.petId).trans = need.petTrans;
        }
    }

    private IEnumerable<SprotoTypeBase> Exchange(Player player, Player other)
    {
        var offer = Any(Rows.ExchangeItem);
        Prepare(player, offer.requireInfos);
        // Filling has to come after the things are laid ready, since Thing would drop something to
        // get its two free places.
        Fill(player);
        var request = new Item_NewExchangeItem.request
        {
            ID = offer.ID,
            itemIndexList = [.. player.Items.Values.Where(item => offer.requireInfos.Exists(need => need.itemId == item.itemId))
                .Select(item => new itemIndexListInfo { itemIndex = item.itemIndex })],
            petIndexList = [.. player.Pets.Keys.Select(index => new petIndexListInfo { petIndex = index })],
        };
        // The same request goes out twice, and the second time its indexes may point to things
        // that the first has used up.
        yield return request;
        yield return request;
        Prepare(player, offer.requireInfos);
        yield return new Item_Compose.request { ID = offer.ID };
    }

    private IEnumerable<SprotoTypeBase> Craft(Player player, Player other)
    {
        var book = Any(Rows.ItemBook);
        foreach (var need in book.needItem.Where(need => need.itemId > 0))
            Thing(player, need.itemId, need.itemNum);
        Fill(player);
        yield return new Item_ItemBook.request { ID = book.ID, extra = _dice.Next(2) * 999 };

        var recipe = Any(Rows.KillItem);
        if (recipe.killInfo.Count > 0 && Thing(player, Any(recipe.killInfo).itemId, 5) is var given)
            yield return new Other_KillItem.request
            {
                targetId = recipe.ID,
                itemIndexList = [new() { index = given.itemIndex, count = given.overlay }],
            };
    }

    private IEnumerable<SprotoTypeBase> Open(Player player, Player other)
    {
        var packs = Rows.Item.FindAll(row => row.Inside.Contents.Count > 0);
        var pack = Any(packs);
        var item = Thing(player, pack.ID, 5);
        Fill(player);
        yield return new Item_ItemUse.request
        {
            itemIndex = item.itemIndex,
            itemNum = item.overlay,
            itemScriptId = pack.scripts.FirstOrDefault(),
        };
        // The overlay is read after the first request was handled: if the whole pile was used it
        // is 0, and 1 is sent instead.
        yield return new ItemHandle_oneKeyOpenPic.request { itemIndex = item.itemIndex, itemNum = Math.Max(1, item.overlay) };
        yield return new Email_NewEmailInfo.request { extra = -1 };
        yield return new Role_NomalHandle.request { type = 10, str = "FIRSTFRIEND" };
        yield return new Activity_EveryDayRewardGet.request { day = 1 };
        // The level is raised for this one talk and set to 60 once the request has been handled,
        // whatever it was before.
        player.Role.level = 150;
        yield return Say(player, "trans", new());
        player.Role.level = 60;
    }

    private IEnumerable<SprotoTypeBase> Share(Player player, Player other)
    {
        yield return new Item_NewItemDepotUnlock.request { isPublic = true };
        yield return new Pet_NewPetDepotUnlock.request { isPublic = true };
        for (var page = 1; page <= Depots.PagesOf(player, isPublic: true, ofPets: false); page++)
            yield return new ItemHandle_SaveItemToNewDepot.request
            {
                itemIndex = Thing(player, Any(Rows.Item).ID).itemIndex,
                page = page,
                isPublic = true,
            };
        yield return new NewPet_SavePetToNewDepot.request { petIndex = Pet(player).petIndex, page = 1, isPublic = true };
        foreach (var place in _world.Depots.Of(player, isPublic: true).Items.Keys.ToList())
            yield return new ItemHandle_GetItemToNewDepot.request { uniqueIndex = place, isPublic = true };
    }

    private IEnumerable<SprotoTypeBase> Write(Player player, Player other)
    {
        // If both players have the same uid there is nobody else to write to, and the way ends
        // without a request.
        var (me, him) = (_world.Friends.UidOf(player), _world.Friends.UidOf(other));
        if (me == him)
            yield break;
        _world.Friends.Befriend(me, him);
        var item = Thing(player, Any(Rows.Item).ID);
        var letter = new NewEmail_SendNewEmailMsg.request { toRid = him, msg = "", petIndexList = [Pet(player).petIndex] };
        letter.itemIndexList = new() { [1] = new() { index = item.itemIndex, num = 1 } };
        yield return letter;
        // The receiver's bag is filled after the letter went out, and then the friendship is ended
        // while the parcel may still be unopened. Witness looks for parcels that can't be reached
        // after that.
        Fill(other);
        yield return _dice.Next(2) == 0 ? new NewEmail_DelFriendByProtocal.request { fuid = him }
            : new NewEmail_NewBlackListManage.request { buid = him, acion = 1 };
        yield return new NewEmail_NewBlackListManage.request { buid = him, acion = 2 };
    }

    private IEnumerable<SprotoTypeBase> Publish(Player player, Player other)
    {
        var group = Any(Rows.WtaskMarketSet.SelectMany(set => set.taskList).ToList());
        // The first step of the group: if StepsOfGroup were 100, group 7 would give task 701.
        var task = group * (long)Tasks.StepsOfGroup + 1;
        player.Tasks[task] = new() { taskId = task, taskStatus = (long)SprotoType.TaskStatus.ACCEPT };
        player.Role.finishTasks = [.. player.Role.finishTasks.OrEmpty().Where(done => done != group)];
        yield return new RoleTaskWTask_UploadWTRoleTaskToMarket.request { taskId = task, rewardCurrency = Forever, realPrice = 5000 };
        var row = Rows.GetTaskByID(task)!;
        foreach (var need in row.condition.Where(need => need.itemId > 0))
            Thing(player, need.itemId, Math.Max(1, need.itemNum));
        if (_dice.Next(2) == 0)
            yield return new RoleTaskWTask_downloadWTRoleTaskToMarket.request { taskId = task };
        else
            _world.Tasks.EndLine(player, group);

        yield return new NewRoleWTask_GetTaskInfo.request();
        foreach (var own in player.DayTasks.Values.ToList())
        {
            foreach (var need in own.needList.OrEmpty().Where(need => need.type == 1))
                Thing(player, need.id, need.num);
            Fill(player);
            var pet = player.Pets.Keys.FirstOrDefault();
            yield return new NewRoleWTask_UploadWTask.request { uniqueIndex = own.uniqueIndex, petIndex = pet };
        }
    }

    private IEnumerable<SprotoTypeBase> Strengthen(Player player, Player other)
    {
        var steps = Any(Rows.ItemUp);
        var item = Thing(player, steps.ID);
        item.itemLock = false;
        var gem = Thing(player, Rows.Item.Find(row => row.type == (int)ItemType.GEM)!.ID);
        (gem.itemLock, item.inslayNum) = (false, 2);
        yield return new Item_InslayGem.request { itemIndex = item.itemIndex, gemItemIndex = gem.itemIndex };
        for (var i = 0; i < 3; i++)
        {
            foreach (var step in steps.upNeedInfo.Where(step => step.needItemId > 0).Take(1))
                Thing(player, step.needItemId, step.needItemNum);
            yield return new Item_itemUpAndRand.request { itemIndex = item.itemIndex, extra = "1" };
        }

        yield return new ItemHandle_itemEquipOn.request { itemIndex = item.itemIndex };
        // Filled while the thing may be worn, so that taking it off and removing the gem meet a
        // bag with hardly any room.
        Fill(player);
        yield return new ItemHandle_itemEquipOff.request { itemIndex = item.itemIndex };
        yield return new Item_RemoveGem.request { itemIndex = item.itemIndex, gemPos = 1 };
        foreach (var recipe in Rows.ExchangeItem.Where(recipe => recipe.requireInfos.Exists(need => need.itemId == steps.ID)))
        {
            Prepare(player, recipe.requireInfos);
            yield return new Item_NewExchangeItem.request
            {
                ID = recipe.ID,
                itemIndexList = [new() { itemIndex = player.Items.Keys.Last() }],
            };
        }
    }

    private IEnumerable<SprotoTypeBase> TradeWith(Player player, Player other)
    {
        // The trade is opened directly, and the other's consent below is given directly too, since
        // the requests of a way speak for the player.
        Trade.Begin(player, other);
        var (item, pet) = (Thing(player, Any(Rows.Item).ID, 3), Pet(player));
        yield return new RoleTrade_TradeUploadThing.request { type = 1, index = item.itemIndex, count = item.overlay };
        yield return new RoleTrade_TradeUploadThing.request { type = 2, index = pet.petIndex, count = 1 };
        Fill(other);
        player.Trade?.Agree(other, true);
        yield return new RoleTrade_TradeSure.request { sure = true };
        // Closes a trade that didn't go through, so that it isn't still open for the next way.
        // This runs when the caller asks for more after the last request.
        player.Trade?.Stop(player);
    }

    private IEnumerable<SprotoTypeBase> Sell(Player player, Player other)
    {
        var item = Thing(player, Any(Rows.Item).ID, 3);
        yield return new Other_MyItemShopGoods.request { action = 2, itemIndex = item.itemIndex, itemNum = 1, currency = 3, price = 100 };
        yield return new Other_MyPetShopGoods.request { action = 2, petIndex = Pet(player).petIndex, currency = 3, price = 100 };
        Fill(player);
        // Goods of this player from earlier ways are taken back as well. The list is copied since
        // taking back may shorten it, and a good without a pet is a thing.
        foreach (var good in _world.Market.Goods.Where(good => good.Seller == player.Role.rid).ToList())
            yield return good.Pet == null ? new Other_MyItemShopGoods.request { action = 3, itemIndex = good.Index }
                : new Other_MyPetShopGoods.request { action = 3, petIndex = good.Index };
        yield return new NewRole_MakeCheck.request { checktType = 3, checktValue = 500 };
        if (player.Items.Values.FirstOrDefault(cheque => cheque.checktValue > 0) is { } written)
            yield return new Item_ItemUse.request
            {
                itemIndex = written.itemIndex,
                itemNum = 1,
                itemScriptId = Rows.GetItemByID(written.itemId)!.scripts.FirstOrDefault(),
            };
    }

    /// <summary>Things that are used on pets, or turn into others.</summary>
    private IEnumerable<SprotoTypeBase> Turn(Player player, Player other)
    {
        var row = Any(Rows.Item.FindAll(row => row.scripts.Count > 0));
        var item = Thing(player, row.ID, 3);
        Fill(player);
        yield return new Item_ItemUse.request
        {
            itemIndex = item.itemIndex,
            itemNum = 1,
            itemScriptId = Any(row.scripts),
            data = [$"{Pet(player).petIndex}", "1", "1", "1"],
        };
        yield return new Role_NomalHandle.request { type = 13, extra = _dice.Next(1, 4), str = $"{item.itemIndex}" };
        yield return new Other_ItemBreak.request { itemIndex = item.itemIndex, breakNum = 1 };
    }

    private IEnumerable<SprotoTypeBase> Collect(Player player, Player other)
    {
        // The series needs at least one entry, because the last request takes the first one
        // without a check.
        var series = Any(Rows.PetData.FindAll(row => row.collectInfo.Count > 0));
        foreach (var entry in series.collectInfo)
        {
            var pet = Pet(player, 100, entry.petId);
            // Raised to the points that the entry asks for, if lower: at 500 points a score of 430
            // becomes 500, and 620 stays.
            pet.score = Math.Max(pet.score, entry.point);
            yield return new PetCollect_UploadPetCollect.request { petIndex = pet.petIndex };
        }

        Fill(player);
        foreach (var tier in series.allCollectInfo)
            yield return new PetCollect_GetPetCollectReward.request { type = series.ID, scId = tier.scId };
        yield return new PetCollect_CleanPetCollectInfo.request { petId = series.collectInfo[0].petId };
    }

    private IEnumerable<SprotoTypeBase> Follow(Player player, Player other)
    {
        // The map's digTreasure goes along as npcExtraId. By the same number Witness knows that
        // the request names this map, should it be locked.
        var map = Thing(player, OldMap);
        Fill(player);
        yield return Say(player, "digTreasure", new() { npcExtraId = map.digTreasure });
    }

    private IEnumerable<SprotoTypeBase> Rank(Player player, Player other)
    {
        var kind = Any(Rows.PetRankData).ID;
        foreach (var level in new[] { 90, 20 })
            yield return new NewRank_NewRankUploadPet.request { petIndex = Pet(player, level, kind).petIndex };
    }

    private IEnumerable<SprotoTypeBase> HandIn(Player player, Player other)
    {
        // The position is taken before tasks are passed over, so nTaskIndex stays the place in
        // warOrderTaskList even when entries in between are skipped.
        foreach (var (task, at) in player.Role.warOrderTaskList.OrEmpty()
            .Select((task, at) => (Rows.GetWarOrderTaskByID(task.taskID), at)).ToList())
        {
            if (task is not { type: 2 or 3 } || !long.TryParse(task.condition, out var wanted))
                continue;
            // Type 2 wants a thing and type 3 a pet, and the condition is its id: type 2 with
            // condition "1546" and num 3 gets 3 pieces of item 1546.
            var isThing = task.type == 2;
            var index = isThing ? Thing(player, wanted, task.num).itemIndex : Pet(player, 50, wanted).petIndex;
            yield return new WarOrder_HandleWarOrderTask.request
            {
                pcRid = player.Role.rid,
                nTaskIndex = at,
                nType = isThing ? 2 : 3,
                ObjIndex = index,
            };
            Fill(player);
            yield return new WarOrder_HandleWarOrderTask.request { pcRid = player.Role.rid, nTaskIndex = at, nType = 4 };
        }

        yield return new Role_RandTask.request { type = 1 };
        // Read after the first request was handled, which may have set a new task. For type 1 the
        // wishes are used as item ids, and one piece of each is laid ready.
        if (player.Role.randTaskType == 1)
            player.Role.randTaskId.OrEmpty().ForEach(wished => Thing(player, wished));
        Fill(player);
        yield return new Role_RandTask.request { type = 2, extra = player.Pets.Keys.FirstOrDefault() };
    }

    /// <summary>Gives away in the middle of a battle what fights there.</summary>
    private IEnumerable<SprotoTypeBase> Fight(Player player, Player other)
    {
        var (pet, role) = (Pet(player, 90, 1001), player.Role);
        yield return new Pet_PetChangeStatus.request { petIndex = pet.petIndex, status = (long)PetStatus.BATTLE };
        role.isAuto = 1;
        role.autoCmd = 1;
        role.petAutoCmdType = 1;
        role.hp = role.hpMax;
        _world.Wild.Start(player, [Any(Rows.Monster)]);
        // From here on the pet is offered again and again under the same index, though one of
        // these requests may have taken it already.
        foreach (var offer in Rows.ExchangeItem.Where(offer => offer.requireInfos.Exists(need => need.petId == pet.petId)))
        {
            yield return new Item_NewExchangeItem.request { ID = offer.ID, petIndexList = [new() { petIndex = pet.petIndex }] };
            yield return new Item_Compose.request { ID = offer.ID };
        }

        yield return new PetCollect_UploadPetCollect.request { petIndex = pet.petIndex };
        yield return new Pet_PetFusion.request { mainPetIndex = pet.petIndex, subPetIndex = Pet(player).petIndex, subExPetIndex = -1 };
        yield return new NewPet_SavePetToNewDepot.request { petIndex = pet.petIndex, page = 1 };
        // At most 40 requests, which are 20 waits of 6 seconds with a report of the end after
        // each. It stops sooner when the battle is over.
        for (var i = 0; i < 40 && player.Fight != null; i++)
            yield return i % 2 == 0 ? Wait(6) : new Battle_BattlePlayOver.request();
        player.Fight?.Abandon(player);
    }

    /// <summary>Tickets, stakes and guesses, and the days after which they bring something.</summary>
    private IEnumerable<SprotoTypeBase> Play(Player player, Player other)
    {
        const long ticket = 71863;
        yield return new Lottery_LotteryEveryRechargeBuy.request { date = _world.Now() };
        Thing(player, ticket, 10);
        yield return new Lottery_LotteryBegin.request { times = 10 };
        yield return new Lottery_LotteryBigOrSmall.request { action = 3 };
        Fill(player);
        foreach (var prize in player.Won.Values.ToList())
            yield return new Lottery_LotteryDepotGet.request { itemId = prize.itemId, itemNum = prize.itemNum };
        // One to three days, since the upper bound of Next isn't drawn.
        yield return Wait(Days.SecondsOfDay * _dice.Next(1, 4));
    }
}
