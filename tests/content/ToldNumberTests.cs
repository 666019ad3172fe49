/*
 * Checks that texts in the sample tables name the numbers, pets and prices that other columns
 * decide. Each helper walks one kind of row and yields pairs of a text and the words it must
 * contain, mostly through InBoth, which covers the traditional and the simplified text at once.
 * TextsNameWhatTheirRowsBring joins all pairs and looks for one that doesn't hold. Nothing is
 * changed in the tables, so the helpers may run in any order.
 */
namespace Tests;

/// <summary>Texts of the sample world name numbers, pets and prices that other columns decide.</summary>
public class ToldNumberTests
{
    private readonly Configs _rows;

    public ToldNumberTests()
    {
        SampleWorld.Ship();
        _rows = Common.m_Configs;
    }

    [Fact]
    public void TextsNameWhatTheirRowsBring()
    {
        // Pairs rather than assertions in each helper, so that a failure shows the text together
        // with the words it lacks. A value that appears by chance elsewhere in the text also
        // satisfies a pair.
        List<(string Text, string Told)> told =
            [
                .. Things(), .. Looks(), .. Cards(), .. Luck(), .. Skills(), .. Strengths(), .. States(), .. Reach(), .. Suits(),
                .. Tasks(), .. Rides(), .. Services(), .. Invitations(), .. Recruiters(),
            ];
        Assert.DoesNotContain(told, one => !one.Text.Contains(one.Told, StringComparison.Ordinal));
        // Guards against helpers that find no rows any more, for instance after a script number
        // has changed: an empty list would pass the check above.
        Assert.True(told.Count > 100);
    }

    /// <summary>The blessings promise it to all dragons, whether they are caught or hatched.</summary>
    [Fact]
    public void EveryDragonCanBeBlessed()
    {
        const int firstWhomNobodyOwns = 9000;
        // From 9000 on the kinds are ones that nobody owns, so they may lack showZf though their
        // name ends in 龍.
        Assert.DoesNotContain(_rows.Monster, kind => kind.ID < firstWhomNobodyOwns && kind.nameTn.EndsWith('龍') && !kind.showZf);
    }

    /// <summary>
    /// Yields two pairs for each told value, so 5 and 7 give four. A single value, several values
    /// or a ready sequence may be passed; an empty sequence yields nothing, which is how rows
    /// without a number drop out.
    /// </summary>
    private static IEnumerable<(string, string)> InBoth(string tn, string cn, params IEnumerable<object> told) =>
        told.SelectMany(one => new[] { (tn, $"{one}"), (cn, $"{one}") });

    /// <summary>
    /// Covers the descriptions of items: first the number that each item's own row or script
    /// decides, then the drill, the stones and the box, whose texts depend on other tables.
    /// </summary>
    private IEnumerable<(string, string)> Things()
    {
        const int bag = 1082, bread = 1081, breadIsWorth = 100, hourglass = 1085, hour = 3600, coupon = (int)ItemType.RECHARGEDIS,
            firstStone = 19629, kindsOfStone = 4, lookBox = 4032, drill = 3105;
        var settings = _rows.GetConfig();
        foreach (var item in _rows.Item)
        {
            // The first arm that fits decides, and an item that fits none tells no number. An
            // argument such as "$1x500" is split at the x and gives 500; bread with "3" gives 100
            // * 3 = 300; an hourglass with "7200" gives 7200 / 3600 = 2. A net is told by the ID
            // of its Capture row, so row 50 must read "50%". Items that heal tell the sum of heal
            // and mpHeal, unless their healRule is 2.
            IEnumerable<object> numbers = item switch
            {
                { type: coupon } => item.arg,
                { arg: [['$', ..] money] } when item.scripts.Contains(bag) => [money.Split('x')[1]],
                _ when item.scripts.Contains(bread) => [breadIsWorth * long.Parse(item.arg[0])],
                _ when _rows.Capture.Find(net => net.needItems[0].itemId == item.ID) is { } net => [$"{net.ID}%"],
                _ when item.scripts.Contains(hourglass) => [long.Parse(item.arg[0]) / hour],
                _ when _rows.GetSkillBattleByID(item.skillBattleId) is { healRule: not 2, healEx: var gives } =>
                    [gives.heal + gives.mpHeal],
                _ => [],
            };
            foreach (var one in InBoth(item.descriptionTn, item.descriptionCn, numbers))
                yield return one;
        }

        // The lowest level among items that can take more stones than they have open holes. It is
        // the level from which the drill is of use, so the drill's text must name it.
        var drilled = _rows.Item.Where(item => item.maxInslay.Count > item.OpenHoles).Min(item => item.level);
        foreach (var one in InBoth(_rows.GetItemByID(drill)!.descriptionTn, _rows.GetItemByID(drill)!.descriptionCn, drilled))
            yield return one;
        // Four stones with consecutive IDs, 19629 to 19632. Each must name the last level up to
        // which pets can be fed.
        foreach (var stone in Enumerable.Range(firstStone, kindsOfStone).Select(id => _rows.GetItemByID(id)!))
        {
            foreach (var one in InBoth(stone.descriptionTn, stone.descriptionCn, PetGrowth.LastFedLevel))
                yield return one;
        }

        // The four stones share the pets of one setting; the box goes with the pets that have a
        // row in PetSkinNumber.
        var forSomePets = Enumerable.Range(firstStone, kindsOfStone).Select(stone => (Thing: stone, Pets: settings.eatSpriteStonePet))
            .Append((lookBox, _rows.PetSkinNumber.ConvertAll(row => row.ID)));
        foreach (var (thing, pets) in forSomePets)
        {
            var item = _rows.GetItemByID(thing)!;
            foreach (var pet in pets.Select(id => _rows.GetMonsterByID(id)!))
            {
                // InBoth doesn't serve here, because the told name itself differs between the two
                // languages.
                yield return (item.descriptionTn, pet.nameTn);
                yield return (item.descriptionCn, pet.nameCn);
            }
        }
    }

    /// <summary>
    /// A skill's ID holds its kind and its level: 12003 belongs to row 12 of the SkillWork table.
    /// Only skills whose traditional text says "回合內" are checked, and they must give the turns as a
    /// Chinese numeral, as in "三回合".
    /// </summary>
    private IEnumerable<(string, string)> Skills() =>
        from skill in _rows.SkillBattle
        where skill.desInfoTn.Contains("回合內", StringComparison.Ordinal)
        let turns = _rows.GetSkillWorkByID(skill.ID / 1000)!.turns
        from one in InBoth(skill.desInfoTn, skill.desInfoCn, StringUtil.NumberToChinese(turns) + "回合")
        select one;

    /// <summary>
    /// Gathers from several tables what a skill of a given level does: flat gifts as plain numbers,
    /// shares as percentages. ID 12003 is split into kind 12 and level 3. The state's measures are
    /// read from its first level, so state 5 leads to row 5001, and an addPro of 250 becomes "25%".
    /// Zeros mean that the skill lacks the effect and are dropped, since no text mentions them.
    /// Skills without a SkillWork row get an empty one, so that the remaining columns are still
    /// checked.
    /// </summary>
    private IEnumerable<(string, string)> Strengths() =>
        from skill in _rows.SkillBattle
        let work = _rows.GetSkillWorkByID(skill.ID / 1000) ?? new()
        let raised = work.raises is skillRaises.nothing or skillRaises.shield ? 0
            : (long)(100 * Magic.Of(_rows, skill.ID / 1000, skill.ID % 1000)!.Power)
        let gifts = Server.Equipment.Lasting(_rows, skill.ID / 1000, skill.ID % 1000)
        from told in gifts.SelectMany(gift => new[] { gift.hpMaxFix, gift.agileFix, gift.physicalDodgeFix }).Select(gift => $"{gift}")
            .Concat(MeasuresOf(work.state * 1000 + 1).Append(raised).Append((skill.mpRule?.addPro ?? 0) / 10).Select(share => $"{share}%"))
        where told is not ("0" or "0%")
        from one in InBoth(skill.desInfoTn, skill.desInfoCn, told)
        select one;

    private IEnumerable<(string, string)> States() =>
        from state in _rows.SkillStatus
        from measure in MeasuresOf(state.ID)
        from one in InBoth(state.descTn, state.descCn, $"{measure}%")
        select one;

    /// <summary>
    /// Gives the positive para1 of each effect of a state. An unknown state gives an empty sequence
    /// instead of failing, which Strengths needs, as it asks for skills that may have no state.
    /// </summary>
    private IEnumerable<long> MeasuresOf(int state) =>
        (_rows.GetSkillStatusByID(state)?.statusEffect).OrEmpty().Select(effect => (long)effect.para1).Where(measure => measure > 0);

    /// <summary>Whom they reach besides their target.</summary>
    private IEnumerable<(string, string)> Reach() =>
        from skill in _rows.SkillBattle
        where skill.targetExNum > 0
        let told = skill.targetExNum switch { 2 => ("兩名", "两名"), 4 => ("一排", "一排"), _ => ("全員", "全员") }
        from one in new[] { (skill.desInfoTn, told.Item1), (skill.desInfoCn, told.Item2) }
        select one;

    /// <summary>A look has the name of the thing that brings it.</summary>
    private IEnumerable<(string, string)> Looks() =>
        from item in _rows.Item
        from function in item.scripts
        let look = item.arg.Count == 1 && int.TryParse(item.arg[0], out var id) ? id : 0
        let name = function switch
        {
            Belongings.GiveAura => _rows.GetAruaByID(look)?.name,
            Belongings.GiveSkin => _rows.GetSkinByID(look)?.name,
            Belongings.GiveTitle => _rows.GetTileByID(look)?.name,
            Belongings.GiveTrail => _rows.GetTrailByID(look)?.name,
            Belongings.GiveWings => _rows.GetWingByID(look)?.name,
            _ => null,
        }
        where name != null
        let text = _rows.GetNewLanguagePublicByID((long)name)!
        from one in new[] { (item.nameTn, text.StrTn), (item.nameCn, text.StrCn) }
        select one;

    /// <summary>
    /// The sum stands for whichever of the two columns is filled: 30 life and 0 attack must be told
    /// as 30. A row with both would have to name the total.
    /// </summary>
    private IEnumerable<(string, string)> Suits() =>
        from suit in _rows.Suit
        from effect in suit.effect
        let text = _rows.GetNewLanguagePublicByID((long)effect.suitDes)!
        let adds = _rows.GetSkillAttrByID(effect.skillId)!
        from one in InBoth(text.StrTn, text.StrCn, adds.hpMaxFix + adds.physicalAttackFix)
        select one;

    /// <summary>What cards bring each day.</summary>
    private IEnumerable<(string, string)> Cards()
    {
        // Diamonds and time away are separate items for each card, and each description has to
        // name only its own amount.
        const int monthDiamonds = 72574, monthAway = 72575, seasonDiamonds = 72576, seasonAway = 72577, hour = 60;
        var (settings, all) = (_rows.GetConfig(), _rows.GetNewLanguagePublicByID((long)TextId.MonthCardBrings)!);
        // Whole hours, as the division drops the rest: 90 minutes would be told as 1.
        var (diamonds, away) = (settings.monthCard[0].currencyValue, settings.monthCardAfkTime / hour);
        // The four items are checked one by one; the common text must name all three gifts of the
        // month card. The order of settings.monthCard matters, with the currency first and the
        // item second.
        return (from card in new (int Thing, long Brings)[]
                {
                    (monthDiamonds, diamonds), (monthAway, away),
                    (seasonDiamonds, settings.jiCard[0].currencyValue), (seasonAway, settings.jiCardAfkTime / hour),
                }
                let row = _rows.GetItemByID(card.Thing)!
                from one in InBoth(row.descriptionTn, row.descriptionCn, card.Brings)
                select one).Concat(InBoth(all.StrTn, all.StrCn, diamonds, away, settings.monthCard[1].itemNum));
    }

    /// <summary>After how many draws it comes for certain.</summary>
    private IEnumerable<(string, string)> Luck() =>
        _rows.GetLotteryByID(1)! is var luck
            ? InBoth(luck.descriptionTn, luck.descriptionCn, StringUtil.NumberToChinese(luck.extraRule[0].rate) + "次") : [];

    /// <summary>How many are to be beaten or brought. One of something needs no number.</summary>
    private IEnumerable<(string, string)> Tasks() =>
        from task in _rows.Task
        from number in task.condition.SelectMany(c => new[] { c.monsterNum, c.itemNum, c.fightCount })
            .Concat(task.waitItem.Select(thing => thing.itemNum))
        where number > 1
        from one in new[]
        {
            (task.explandTn, number == 2 ? "兩" : StringUtil.NumberToChinese(number)),
            (task.explandCn, number == 2 ? "两" : StringUtil.NumberToChinese(number)),
        }
        select one;

    /// <summary>From which level on people do something for a role or its pet.</summary>
    private IEnumerable<(string, string)> Services() =>
        from line in _rows.NpcScript
        let least = line.script == null ? 0 : line.script.needPetLevel > 0 ? line.script.needPetLevel + 1 : line.script.level
        where least > 0
        from one in InBoth(string.Concat(line.msgTn), string.Concat(line.msgCn), least)
        select one;

    /// <summary>A merchant writes to newcomers, who don't see the market yet.</summary>
    private IEnumerable<(string, string)> Invitations() =>
        from said in _rows.FirstLetter.Where(letter => letter.sender == letterFrom.merchant)
            .Select(letter => (Text: (long)letter.text, Feature: ModuleType.Trading))
            .Append((Text: (long)TextId.GoldIsForGoods, Feature: ModuleType.Trading))
            .Append((Text: (long)TextId.SoldAtMarket, Feature: ModuleType.Trading))
            .Append((Text: (long)TextId.YouHaveNoFamily, Feature: ModuleType.Famly))
        let text = _rows.GetNewLanguagePublicByID(said.Text)!
        from one in InBoth(text.StrTn, text.StrCn, _rows.GetFunctionsByID((int)said.Feature)!.level)
        select one;

    /// <summary>Those who speak for the families in the town.</summary>
    private IEnumerable<(string, string)> Recruiters() =>
        from npc in new[] { 7011, 7035 }.Select(id => _rows.GetNpcByID(id)!)
        from one in InBoth(npc.defaultMsgTw, npc.defaultMsg, _rows.GetFunctionsByID((int)ModuleType.Famly)!.level)
        select one;

    /// <summary>The first line of whoever drives names the fare.</summary>
    private IEnumerable<(string, string)> Rides() =>
        from driver in _rows.Npc
        where driver.airBusWay.Count > 0
        let line = _rows.GetNpcScriptByID(driver.script[0])!
        from one in InBoth(line.msgTn[0], line.msgCn[0], driver.airBusArg.needstone)
        select one;
}
