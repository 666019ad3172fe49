/*
 * Checks the compiler that turns tables written as text into the bytes that Configs.Read takes.
 * Build writes the given files to a temporary folder and compiles them; the tests then look at the
 * problems it reports or read the bytes back. One test covers the accepted forms, one a single
 * fault per case, and one the rows whose key is unusable.
 */
namespace Tests;

public class TableTextTests
{
    /// <summary>
    /// A problem must begin with the folder, so that its file can be found. Those at 101.txt are
    /// exempt, because a #from line names that place itself. The folder goes even when a check
    /// fails.
    /// </summary>
    private static TableText Build(params (string File, string Text)[] files)
    {
        var folder = Directory.CreateTempSubdirectory("tables").FullName;
        try
        {
            foreach (var (file, text) in files)
                File.WriteAllText(Path.Combine(folder, file), text);
            var tables = TableText.Build(folder);
            Assert.All(tables.Problems.Where(p => !p.StartsWith("101.txt", StringComparison.Ordinal)), p => Assert.StartsWith(folder, p));
            return tables;
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

    [Fact]
    public void PeopleWriteTablesInSeveralFilesAndForms()
    {
        // The first file tries most forms: presets in the line of names, an escaped bar, quotes
        // that keep a blank at the end, indented lines that go on with row 2, and a repeated
        // levelLimit that adds to its list.
        var tables = Build(
            ("Item.txt", """
                # Food
                ID | nameTn | art | type=1 | imageId=ID | nameCn=饭
                1 | 飯\|糰 | 🍙
                2 | "甜 " | | petEquipLimit = 5, 2; petStar 6 | price = 3
                    levelLimit = 1
                    levelLimit = 2
                    equipLimit.gj = 5 | equipLimit.type = 2
                """),
            ("Item.more.txt", "ID | type\n3 | 9"),
            ("Monster.txt", "ID\n2"),
            ("Config.txt", "battleSpeed = 1.5\nnameFirst = \"a;b\"; c\nswapEquipFlag = true"),
            ("Family.txt", "buildType | buildTaskCount\nguildBuildType_Shop | 4"));

        // Checked before the bytes are read, so that a fault in the text shows as its own message.
        Assert.Empty(tables.Problems);
        var configs = Configs.Read(tables.Bytes);
        // Row 3 comes from the second file, which has no column nameTn, hence the empty text.
        Assert.Equal(["飯|糰", "甜 ", ""], new[] { 1, 2, 3 }.Select(i => configs.GetItemByID(i)!.nameTn));
        var item = configs.GetItemByID(2)!;
        // Row 2 states neither type nor imageId: 1 is the preset, and 2 is its own ID taken
        // through imageId=ID.
        Assert.Equal((1, 2, 3, 5, 2), (item.type, item.imageId, item.price, item.equipLimit.gj, item.equipLimit.type));
        // Values without names fill the fields in order, so "5, 2" is maxCount and petId. The
        // semicolon begins a second record, where petStar is named and the others stay 0.
        Assert.Equal([(5, 2, 0), (0, 0, 6)], item.petEquipLimit.Select(l => (l.maxCount, l.petId, l.petStar)));
        Assert.Equal([1, 2], item.levelLimit);
        // The quotes keep the first semicolon inside the text; the one after them parts the list.
        Assert.Equal((1.5f, true, "a;b"),
            (configs.GetConfig().battleSpeed, configs.GetConfig().swapEquipFlag, configs.GetConfig().nameFirst[0]));
        Assert.Equal(4, configs.GetFamilyBybuildType(guildBuildType.guildBuildType_Shop)?.buildTaskCount);

        // Only row 1 fills art. Its cells include the presets, already worked out: imageId reads
        // 1, not ID.
        var art = Assert.Single(tables.ArtRows);
        Assert.Equal(("Item", "1", "🍙", "1"), (art.Table, art.Key, art.Art, art.Cells["imageId"]));
    }

    [Theory]
    [InlineData("Item.txt", "ID | colour\n1 | red", "Item.txt:1: Item has no column colour")]
    [InlineData("Item.txt", "ID | type\n1 | 2 | colour = red", "Item.txt:2: Item has no column colour")]
    [InlineData("Item.txt", "ID | type\n1 | much", "Item.txt:2: type is much, not int32")]
    [InlineData("Item.txt", "ID | price\n1 | 3000000000", "Item.txt:2: price is 3000000000, not int32")]
    [InlineData("Item.txt", "ID | isNotDiscarded\n1 | yes", "Item.txt:2: isNotDiscarded is yes, not bool")]
    [InlineData("Item.txt", "ID | specilFixAddList\n1 | a, 2, 3", "Item.txt:2: \"3\" is too much for a specilFixAddInfo")]
    [InlineData("Config.txt", "battleSpeed = 1\nbattleSpeed = 2", "Config.txt:2: battleSpeed has a value already")]
    [InlineData("Item.txt", "1 | 2", "Item.txt:1: A line of column names must come first, beginning with ID")]
    [InlineData("Item.txt", "ID\n1 | 2", "Item.txt:2: \"2\" stands behind the last column: write column = value")]
    [InlineData("Item.txt", "ID | equipMsg\n1 | price = 3",
        "Item.txt:2: \"price = 3\" stands in the column equipMsg: leave that empty first")]
    [InlineData("Item.txt", "ID | nameTn | nameCn\n1 | 飯糰", "Item.txt:2: nameTn and nameCn: a text stands in one script only")]
    [InlineData("Itme.txt", "ID\n1", "Itme.txt:1: There is no table Itme")]
    [InlineData("Npc.txt", "ID | script\n1 | 77", "Npc.txt:2: script names NpcScript 77, which doesn't exist")]
    [InlineData("FixImage.txt", "ID | fixAttackSound\n1 | textureId 34, soundId 9",
        "FixImage.txt:2: soundId names gsound 9, which doesn't exist")]
    [InlineData("FixImage.txt", "ID | fixAttackSound\n1 | textureId 34, sound 250",
        "FixImage.txt:2: FixImageInfo has no field sound, but textureId, soundId")]
    [InlineData("Folk.txt", "ID | nameTn | nameCn\n1 | 甲 ｜ 甲", "Folk.txt:2: A tab or a full-width bar parts no cells: write |")]
    [InlineData("Folk.txt", "ID\n1\n 2",
        "Folk.txt:3: A line that begins with blanks goes on with the row above: write column = value, or take them away")]
    [InlineData("MapWarp.txt", "ID | tMap\n#from 101.txt:7\n1 | 99", "101.txt:7: tMap names MapName 99, which doesn't exist")]
    [InlineData("Npc.txt", "ID | npcArgs\n1 | currency coins", "Npc.txt:2: currency is coins, not one of none, stone, gold, denar")]
    public void FaultsAreShownAtTheirLine(string file, string text, string problem) =>
        Assert.EndsWith(problem, Assert.Single(Build((file, text)).Problems));

    /// <summary>
    /// The other rows are still compiled: 1 keeps type 0, and 2 keeps type 5 from the file read
    /// first, not the second row with the same key.
    /// </summary>
    [Fact]
    public void ARowThatCannotBeFoundByItsKeyIsToldAndLeftOut()
    {
        var tables = Build(("Item.a.txt", "ID | type\n1\n2 | 5\none | 3\ntwo | 4"), ("Item.b.txt", "ID\n2"));

        // The last message holds a second path, that of the earlier row, so a pattern skips over
        // the folder.
        Assert.Collection(tables.Problems,
            problem => Assert.EndsWith("Item.a.txt:4: \"one\" is no ID of a row", problem),
            problem => Assert.EndsWith("Item.a.txt:5: \"two\" is no ID of a row", problem),
            problem => Assert.Matches(@"Item\.b\.txt:2: Item 2 is at .*Item\.a\.txt:3 already$", problem));
        Assert.Equal([(1, 0), (2, 5)], Configs.Read(tables.Bytes).Item.Select(item => (item.ID, item.type)));
    }
}
