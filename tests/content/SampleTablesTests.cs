/*
 * Holds the edited tables, and the layouts, effects and picture lists beside them, to rules that
 * reading them alone wouldn't enforce. ReadTables builds the tables once through Content.Workshop,
 * and most tests read rows of their own from the resulting bytes with Configs.Read. Many then
 * query for offending rows and assert that there are none, so that a failure names them. Folder
 * finds content/tables, and the neighbouring folders are reached through its parent.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The tables that people edit, as they lie in the repository.</summary>
public partial class SampleTablesTests
{
    /// <summary>
    /// Built once and shared by all the tests here. If building throws, the type can't be
    /// initialised and every one of them fails, whatever it checks.
    /// </summary>
    private static readonly TableText _tables = ReadTables();

    private static TableText ReadTables()
    {
        // The workshop gets the content folder, the parent of tables, and a callback that ignores
        // what it is told. Faults are still seen, because the result carries them in Problems.
        var workshop = new Content.Workshop(Path.GetDirectoryName(Folder())!, Content.ContentSet.Data, _ => { });
        return workshop.Tables(workshop.Maps(), workshop.Listed(), workshop.Layouts()).Text;
    }

    private static string Folder()
    {
        // Climbs from the folder the tests run in until a parent contains content/tables.
        // GetDirectoryName gives null above the root, which ends the loop and leads to the
        // exception.
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
        {
            if (Directory.Exists(Path.Combine(folder, "content", "tables")))
                return Path.Combine(folder, "content", "tables");
        }

        throw new DirectoryNotFoundException("content/tables");
    }

    /// <summary>Nobody hopes for more than there is.</summary>
    [Fact]
    public void BoxesNameAllThatTheyMayHold()
    {
        const long openBox = 1082;
        var tables = Configs.Read(_tables.Bytes);
        var boxes = tables.Item.FindAll(item => item.scripts.Contains((int)openBox));
        // Without a single box the loop below would check nothing and pass.
        Assert.NotEmpty(boxes);
        foreach (var box in boxes)
            foreach (var (money, id, number) in box.Inside.Contents)
            {
                // Money has no item row, so its amount is looked for instead. The spaces around it
                // keep 50 from being found in 150.
                var kind = money ? null : tables.GetItemByID(id);
                Assert.Contains(kind?.nameTn ?? $" {number} ", box.descriptionTn);
                Assert.Contains(kind?.nameCn ?? $" {number} ", box.descriptionCn);
            }
    }

    /// <summary>Two bundles show them where they are picked, and a third one in texts.</summary>
    [Fact]
    public void EmojiLookInTextsAsWhereTheyArePicked()
    {
        var art = new Dictionary<string, string>();
        Content.SpriteNames.Listed(Path.Combine(Path.GetDirectoryName(Folder())!, "art", "sprites.txt"),
            (bundle, sprite, picture) => art[$"{bundle}/{sprite}"] = picture);
        var names = Configs.Read(_tables.Bytes).GetConfig().emojiList!.Select(ChatPicks.NameOf).ToList();
        Assert.NotEmpty(names);
        // The same name must lead to the same picture in all three bundles, so one distinct value
        // remains. A bundle that lacks the name throws, which fails the test too.
        Assert.All(names, name => Assert.Single(
            new[] { "emojiicon", "uispr_chatemoji", "uispr_emoji" }.Select(bundle => art[$"{bundle}/{name}"]).Distinct()));
    }

    /// <summary>Rays and lights are soft anyway, and frames are stretched between their borders.</summary>
    [Fact]
    public void PicturesAreNeitherMuchLargerThanDrawnNorSqueezed()
    {
        // `most` limits how far a picture may be enlarged, `squeezed` how far its two directions
        // may differ. A picture of 64x64 shown at 90x80 is scaled by 1.41 and 1.25 and passes, as
        // 1.25 * 1.15 is 1.44; at 100x80 it is scaled by 1.56 across and fails.
        const float most = 1.5f, squeezed = 1.15f;
        var content = Path.GetDirectoryName(Folder())!;
        var art = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        Content.SpriteNames.Listed(Path.Combine(content, "art", "sprites.txt"), (bundle, sprite, picture) =>
        {
            // Sprites listed without a picture are left out, so that SizeOf judges them by their
            // own name.
            if (picture != "")
                art[$"{bundle}/{sprite}"] = picture;
        });
        // Lines with Mode=Cover are exempt, and lines that don't match the pattern show no picture
        // with a size to judge.
        Assert.Empty(Directory.EnumerateFiles(Path.Combine(content, "layouts"), "*.ui").SelectMany(file => File.ReadLines(file)
            .Where(line => !line.Contains("Mode=Cover")).Select(line => ShownPicture().Match(line))
            .Where(shown => shown.Success && !IsFine(shown))
            .Select(shown => $"{Path.GetFileName(file)}: {shown.Value.Trim()}")));

        bool IsFine(Match shown)
        {
            // Without a size to compare with, any size will do.
            if (SizeOf(shown.Groups[3].Value, shown.Groups[4].Value) is not { } drawn)
                return true;
            var (across, up) = (int.Parse(shown.Groups[1].Value) / drawn.Width, int.Parse(shown.Groups[2].Value) / drawn.Height);
            var (less, more) = (Math.Min(across, up), Math.Max(across, up));
            return less <= most && more <= less * squeezed;
        }

        (float Width, float Height)? SizeOf(string bundle, string sprite)
        {
            // A picture of its own is square, with the side that IconPainter tells, apart from the
            // kinds named here, which get no fixed size.
            if (art.TryGetValue($"{bundle}/{sprite}", out var picture) && !picture.StartsWith("like:", StringComparison.Ordinal))
                return picture is "mine" or "smithy" or "blaze" or "sparks" || picture.Split(':')[0] is "place" or "chart" ? null
                    : (Art.IconPainter.SideOf(picture), Art.IconPainter.SideOf(picture));
            // "like:" has five characters, so "like:abc" is looked up as "abc". Without an entry,
            // picture is null and the sprite's own name decides.
            var kind = Art.Rules.For(picture?[5..] ?? sprite).Kind;
            var (width, height, border) = Art.Rules.Size(kind);
            return border > 0 || kind is "rays" or "light" or "chart" ? null : (width, height);
        }
    }

    [Fact]
    public void TheyHoldNoFault()
    {
        Assert.Empty(_tables.Problems);
        Assert.Equal(1, Configs.Read(_tables.Bytes).GetConfig().normalSpeed);
    }

    [Fact]
    public void EveryTextStandsInBothScriptsWithTheSamePlaces()
    {
        foreach (var text in Configs.Read(_tables.Bytes).NewLanguagePublic)
        {
            Assert.True(text.StrTn != "" && text.StrCn != "", $"Text {text.ID} lacks a script");
            // The places are sorted before they are compared: the two scripts may put them in a
            // different order, but each must occur equally often in both.
            Assert.Equal(Places().Matches(text.StrTn).Select(m => m.Value).Order(),
                Places().Matches(text.StrCn).Select(m => m.Value).Order());
        }
    }

    /// <summary>Signs alone make no Simplified text: some things have other names there.</summary>
    [Fact]
    public void ReadersOfSimplifiedTextsFindTheirOwnWords()
    {
        string[] foreign = ["座标", "自订", "设定", "搜寻", "套用", "登入", "网路", "萤幕", "视窗", "讯息", "储值", "帐号", "伺服器", "预设"];
        // Layouts are searched only in their CnText values, since their other texts may well use
        // the words listed above.
        var layouts = Directory.GetFiles(Path.Combine(Path.GetDirectoryName(Folder())!, "layouts"), "*.ui").Select(File.ReadAllText)
            .SelectMany(layout => Simplified().Matches(layout)).Select(text => text.Value);
        Assert.DoesNotContain(layouts.Concat(Configs.Read(_tables.Bytes).NewLanguagePublic.Select(text => text.StrCn)),
            text => Array.Exists(foreign, text.Contains));
    }

    /// <summary>
    /// A value in quotes may contain spaces; one without ends at the first white space.
    /// </summary>
    [GeneratedRegex("""CnText=("[^"]*"|\S+)""")]
    private static partial Regex Simplified();

    [Fact]
    public void APetOfAHigherClassBringsNoLessWhenItIsOfferedUp()
    {
        foreach (var recipe in Configs.Read(_tables.Bytes).KillPet.Where(recipe => recipe.killForAllInfo.Count > 0))
        {
            foreach (var score in recipe.killForAllInfo.Select(row => row.point))
            {
                // Only the class varies, from 1 to 7, while recipe and score stay the same. The
                // list must equal its sorted copy, so 2, 2, 5 passes and 2, 5, 4 fails.
                var units = Enumerable.Range(1, 7).Select(petClass => recipe.Units(0, score, petClass, _ => 0)).ToList();
                Assert.Equal(units.Order(), units);
            }
        }
    }

    /// <summary>Whoever rises leaves the terms of the level before behind.</summary>
    [Fact]
    public void AHigherVipLevelExchangesNoLessOften()
    {
        var rows = Configs.Read(_tables.Bytes);
        foreach (var offer in rows.ExchangeItem.Where(offer => offer.requireInfosVip.Count > 0))
        {
            // A level without terms of its own counts as 0. Terms for levels 1 and 3 alone, with
            // limits 2 and 4, give 2, 0, 4 and fail, so terms must be repeated for each higher
            // level. The Vip rows have to stand in rising order for this.
            var most = rows.Vip.ConvertAll(level => offer.requireInfosVip.Find(terms => terms.vip == level.ID)?.limitCount ?? 0);
            Assert.Equal(most.Order(), most);
        }
    }

    /// <summary>As pets they would be far too strong by what makes them strong beside him.</summary>
    [Fact]
    public void WhoeverIsCaughtBesideAMasterGrowsAsOthersDo()
    {
        var rows = Configs.Read(_tables.Bytes);
        int AttackOf(long kind) => rows.GetMonsterByID(kind)!.growArg.atkArg;
        // The highest attack growth among the pets in PetData is the bound for all the monsters in
        // groups. A kind without a monster row would throw here or below.
        var most = rows.PetData.SelectMany(group => group.PetId).Max(AttackOf);
        Assert.All(rows.Group.SelectMany(group => group.monsterIds), kind => Assert.InRange(AttackOf(kind), 1, most));
    }

    /// <summary>Whoever has paid for one would feel cheated.</summary>
    [Fact]
    public void NoPetIsSoldThatEverybodyIsGiven()
    {
        const long newcomersPet = 1845;
        var rows = Configs.Read(_tables.Bytes);
        // Activity 1 must need exactly one thing, as Single throws otherwise.
        long[] given = [newcomersPet, rows.GetActivityByID(1)!.need.Single().petId];
        Assert.DoesNotContain(rows.GetConfig().firstRechargePet, given);
        Assert.DoesNotContain(rows.PetData.SelectMany(group => group.CatchInfo.OrEmpty()), sold => given.Contains(sold.petId));
    }

    /// <summary>Everything in the wardrobe comes with some thing, and things teach only mounts that not everybody can ride.</summary>
    [Fact]
    public void WhatCanBeWornCanBeHad()
    {
        const int mount = 1021, choiceOfMount = 1071, aura = 1041, skin = 1052, title = 1091, trail = 1092, wing = 1093;
        var rows = Configs.Read(_tables.Bytes);
        // Collects what the items with this function carry as arguments. Each argument must be a
        // whole number, or Parse throws and the test fails.
        List<long> Given(int function) =>
            [.. rows.Item.Where(item => item.scripts.Contains(function)).SelectMany(item => item.arg).Select(long.Parse)];
        // Each check asks in one direction only: a row that is in use must be given by some item.
        // Items that give rows not in use aren't reported.
        Assert.Empty(rows.Arua.Where(row => row.useful).Select(row => row.ID).Except(Given(aura)));
        Assert.Empty(rows.Skin.Where(row => row.useful).Select(row => row.ID).Except(Given(skin)));
        Assert.Empty(rows.Tile.Where(row => row.isShow).Select(row => row.ID).Except(Given(title)));
        Assert.Empty(rows.Trail.Where(row => row.useful).Select(row => row.ID).Except(Given(trail)));
        Assert.Empty(rows.Wing.Where(row => row.useful).Select(row => row.ID).Except(Given(wing)));
        // An unknown ride gives null, which doesn't match the pattern and so fails too.
        Assert.All(Given(mount).Concat(Given(choiceOfMount)),
            ride => Assert.True(rows.GetRideByID((int)ride) is { needlearn: true, rule: > 0 }, $"{ride}"));
    }

    [Fact]
    public void EverySuitCanBeForged()
    {
        var rows = Configs.Read(_tables.Bytes);
        var made = rows.ExchangeItemManage.SelectMany(group => group.exchangeId)
            .Select(recipe => (int)rows.GetExchangeItemByID(recipe)!.targetId).ToHashSet();
        // One piece that can be made is enough for a suit to count.
        Assert.Empty(rows.Suit.Where(suit => !suit.allSuit.Exists(piece => made.Contains((int)piece))).Select(suit => suit.ID));
    }

    [Fact]
    public void WhatIsPaintedForFiguresIsThere()
    {
        var rows = Configs.Read(_tables.Bytes);
        // The name is the second word in the first line of each effect's file, not the name of the
        // file. Trails are listed there with "particle" before their prefebName.
        var painted = Directory.EnumerateFiles(Path.Combine(Path.GetDirectoryName(Folder())!, "effects"), "*.ui")
            .Select(file => File.ReadLines(file).First().Split(' ')[1]);
        Assert.Empty(rows.Tile.Select(title => title.animaName).Concat(rows.Trail.Select(trail => "particle" + trail.prefebName))
            .Concat(rows.LightEffect.Select(light => light.stringName)).Except(painted));
    }

    /// <summary>
    /// Today must give back the group of every task unchanged; a group that it maps to another
    /// number would be treated as an older one.
    /// </summary>
    [Fact]
    public void NoTaskHasANumberFromWhichOlderRolesAreTakenOver() =>
        Assert.DoesNotContain(Configs.Read(_tables.Bytes).Task, task => Server.Tasks.Today(task.group) != task.group);

    /// <summary>A task that nobody offers stands in the player's list, and can't be taken.</summary>
    [Fact]
    public void WhoeverBeginsATaskOffersIt()
    {
        var rows = Configs.Read(_tables.Bytes);
        // Only first steps with a giver are asked about. Comparing with true also catches a giver
        // who has no Npc row, where the result is null.
        Assert.Empty(from task in rows.Task
                     where task is { step: 1, startNpc: > 0 }
                         && rows.GetNpcByID(task.startNpc)?.beginTask.Exists(begin => begin.taskId == task.ID) != true
                     select $"Npc {task.startNpc} doesn't name task {task.ID} under beginTask");
    }

    /// <summary>He begins it anew, and would be paid for its first steps each time.</summary>
    [Fact]
    public void WhoeverGivesUpATaskHasEarnedNothingByIt()
    {
        var rows = Configs.Read(_tables.Bytes);
        // A task has a successor if the next ID exists, so the steps of a line are numbered
        // without gaps. Before the last step, only items of type TASK may be given; an itemId
        // without a row counts as a fault as well.
        Assert.Empty(from task in rows.Task
                     where rows.GetTaskByID(task.ID + 1) != null && rows.GetTaskExplanByID(task.@group)?.needinfo.Count > 0
                         && task.reward.Exists(reward => reward.exp + reward.stone > 0
                             || rows.GetItemByID(reward.itemId)?.type != (int)ItemType.TASK)
                     select $"Task {task.ID} isn't the last of its line");
    }

    [Fact]
    public void WhatATaskWantsCanBeHad()
    {
        var rows = Configs.Read(_tables.Bytes);
        // Gathers every number in the table texts. The Item files are left out because an item's
        // own row names it, and condition lines because they are what wants it. Whole runs of
        // digits are compared, so 12 isn't found in 123.
        var named = Directory.GetFiles(Folder(), "*.txt")
            .Where(file => !Path.GetFileName(file).StartsWith("Item.", StringComparison.Ordinal))
            .SelectMany(File.ReadLines).Where(line => !line.Contains("condition = "))
            .SelectMany(line => Number().Matches(line)).Select(number => number.Value).ToHashSet();
        Assert.Empty(from task in rows.Task
                     from want in task.condition
                     where want.itemId > 0 && !named.Contains($"{want.itemId}")
                     select $"Task {task.ID} wants item {want.itemId}, and no row sells or gives it");
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();

    /// <summary>Nobody would be met in it otherwise, and nobody led out.</summary>
    [Fact]
    public void EveryCaveBelongsToTheLandBeforeItsDoor()
    {
        var rows = Configs.Read(_tables.Bytes);
        // The door is the leavePosition of the row that the group points to, or of the place
        // itself if there is no such row. A door outside every area is a fault, just like one in
        // another area than the inside.
        Assert.Empty(rows.Dungeo.Where(place => AreaAt((rows.GetDungeoByID(place.group) ?? place).leavePosition) is not { } home
                || home != AreaAt(place.enterPosition))
            .Select(place => $"Dungeo {place.ID} lacks mapsID or leavePosition"));

        EncountDefine? AreaAt(vec2map? place) => place == null ? null : rows.AreaAt(place.mapID, (long)place.X, (long)place.Y);
    }

    [Fact]
    public void EveryPlaceToTravelToHasAButtonOnThePicturesOfTheRegions()
    {
        var layout = File.ReadAllText(Path.Combine(Path.GetDirectoryName(Folder())!, "layouts", "UINewMapTransfer.ui"));
        // The line break at the end keeps ID=1 from being found in ID=12, so the ID must be the
        // last thing on its line.
        Assert.Empty(Configs.Read(_tables.Bytes).Transfer.Where(place => place.group > 0 && !layout.Contains($"MapBtnType ID={place.ID}\n"))
            .Select(place => $"Transfer {place.ID} also needs a button in UINewMapTransfer.ui, with + MapBtnType ID={place.ID} below it"));
    }

    /// <summary>
    /// Matches what stands in braces or angle brackets, such as {0} or &lt;b&gt;.
    /// </summary>
    [GeneratedRegex(@"\{[^}]*\}|<[^>]*>")]
    private static partial Regex Places();

    /// <summary>
    /// The groups are width, height, bundle and sprite, in this order; IsFine relies on it. The
    /// line must begin with image or button, after spaces at most.
    /// </summary>
    [GeneratedRegex(@"^ *(?:image|button) +\S+ +(\d+)x(\d+) .*?\b(\w+)/([^ ]+)")]
    private static partial Regex ShownPicture();
}
