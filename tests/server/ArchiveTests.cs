/*
 * Starts and stops worlds on a temporary folder and checks what an Archive keeps in world.db and
 * its twin world.db.copy. Most tests fill both with KeepTwo, harm them by ChangeTable, Put or
 * Harm, and open an Archive on a new world, which reads and mends them. Again and RowsIn then show
 * what the file holds. A value is found by its Place, made of kind, role and name, and is kept as
 * JSON text. Disposing an Archive stores what has changed, so it matters whether a file is harmed
 * before, during or after its life.
 */
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Server;

namespace Tests;

/// <summary>What outlasts the server.</summary>
public sealed class ArchiveTests : IDisposable
{
    private readonly Folder _folder = new();

    /// <summary>
    /// Hides System.IO.File within this class, which is why that one is written out in full.
    /// </summary>
    private string File => _folder["server/world.db"];

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void ASecondStartGoesOnWhereTheFirstEnded()
    {
        long rid;
        var first = Worlds.New();
        // The end of this block disposes the archive, which stores what was changed inside it.
        using (new Archive(first, File))
        {
            // The pipe here and the quotes in the role's name would spoil a text that was put
            // together without escaping.
            first.Accounts.Register("安|n", "secret");
            rid = first.Accounts.CreateRole(first.Accounts.Find("安|n", "secret")!,
                new() { name = "\"晨\"星", imageId = 100005, fire = 70 }).Rid;
            var player = first.Players[rid];
            player.Pets[3] = new() { petIndex = 3, petId = 9001, name = "火尾狐", skills = [new() { skillId = 2, skillLevel = 1 }] };
            player.Items[7] = new() { itemIndex = 7, itemId = 2001, overlay = 5 };
            (player.Role.status, player.Role.stone) = ((long)RoleStatus.BATTLE, 12);
        }

        var second = Worlds.New();
        using var archive = new Archive(second, File);
        var account = second.Accounts.Find("安|n", "secret")!;
        Assert.Equal([rid], account.Roles);
        Assert.Null(second.Accounts.Find("安|n", "Secret"));
        var kept = second.Players[rid];
        // The battle itself isn't kept, so whoever was in one comes back in the state NORMAL, and
        // offline. The tip about it waits in Untold.
        Assert.Equal(("\"晨\"星", 70, 12, (long)RoleStatus.NORMAL, false),
            (kept.Role.name, kept.Role.fire, kept.Role.stone, kept.Role.status, kept.Online));
        Assert.Equal(("火尾狐", 2, 5), (kept.Pets[3].name, kept.Pets[3].skills![0].skillId, kept.Items[7].overlay));
        Assert.Equal((long)TextId.BattleCutShort, Assert.Single(kept.Untold).Tip!.lanID);
        // The next role gets a higher number than the kept one, so a restart gives no number
        // twice.
        Assert.True(second.Accounts.CreateRole(account, new() { name = "another" }).Rid > rid);
    }

    /// <summary>Pets once struck by themselves, whether somebody had chosen that or not.</summary>
    [Theory]
    [InlineData(BattleCmd.ATTACK, "", BattleCmd.MAGIC)]
    [InlineData(BattleCmd.ATTACK, "0", BattleCmd.ATTACK)]
    [InlineData(BattleCmd.DEFENSE, "0", BattleCmd.DEFENSE)]
    public void ThePetOfAnOlderRoleDoesItsBestUnlessItWasToldOtherwise(BattleCmd kept, string skill, BattleCmd does)
    {
        // Worlds.New already has a role with the number 1, which serves here. That is also why the
        // first role created elsewhere gets number 2.
        var (first, second) = (Worlds.New(), Worlds.New());
        (first.Players[1].Role.petAutoCmdType, first.Players[1].Role.petAutoCmdArg) = ((long)kept, skill);
        // A petAutoCmdArg of "0" tells Read that somebody has chosen the command, so ATTACK and
        // DEFENSE stay. Without it ATTACK becomes MAGIC.
        second.Read(first.Write());
        Assert.Equal((long)does, second.Players[1].Role.petAutoCmdType);
    }

    /// <summary>After days nobody wants to stand in a battle at once.</summary>
    [Theory]
    [InlineData(60, true)]
    [InlineData(2 * 86400, false)]
    public void ARoleGoesOnLookingForBattlesAfterAShortGap(long seconds, bool goesOn)
    {
        var (first, second) = (Worlds.New(), Worlds.New());
        var now = first.Now();
        first.Now = () => now;
        // The second world's clock is ahead by the length of the gap. After 60 seconds the flag
        // stays, after 172,800 it is taken away; the cases don't show where the border lies.
        second.Now = () => now + seconds;
        first.Players[1].Role.autoEncountFlag = true;
        first.Pass(1);
        second.Read(first.Write());
        Assert.Equal(goesOn, second.Players[1].Role.autoEncountFlag);
    }

    /// <summary>A crash closes nothing.</summary>
    [Fact]
    public void ACrashLosesSecondsAtMost()
    {
        var world = Worlds.New();
        using var archive = new Archive(world, File);
        world.Accounts.Register("ann", "secret");
        // The archive is still open, so it can't be Dispose that has written the account. The file
        // is read again and again until the account is there or the time in Frames.Lost is over.
        Assert.True(System.Threading.SpinWait.SpinUntil(() => System.IO.File.Exists(File) && Again().Accounts.Find("ann", "secret") != null,
            Frames.Lost));
    }

    [Theory]
    [InlineData("json", "")]
    [InlineData("json", "{\"accounts\":[{\"Name\":\"ann\"")]
    [InlineData("json", "{}")]
    [InlineData("json", "{\"accounts\":[],\"roles\":[{}],\"world\":{}}")]
    [InlineData("json", "{\"accounts\":[null],\"roles\":[],\"world\":{}}")]
    [InlineData("json", "{\"accounts\":[],\"roles\":[{\"role\":null}],\"world\":{}}")]
    [InlineData("db", "This is no database.")]
    public void ADamagedFileIsKeptAsideAndStopsNothing(string kind, string text)
    {
        Directory.CreateDirectory(_folder["server"]);
        // The text goes into world.json, from which worlds are taken over, or into world.db
        // itself.
        System.IO.File.WriteAllText(Path.ChangeExtension(File, kind), text);
        var world = Worlds.New();
        using (new Archive(world, File))
            world.Accounts.Register("ann", "secret");
        Assert.NotNull(Again().Accounts.Find("ann", "secret"));
        // The damaged file keeps its content under a name that ends in .old. Single fails if a
        // second one was set aside.
        Assert.Equal(text, System.IO.File.ReadAllText(Directory.GetFiles(_folder["server"], "*.old").Single()));
    }

    /// <summary>Two accounts with a role each: ann's is number 2, ben's 3.</summary>
    private void KeepTwo()
    {
        var world = Worlds.New();
        using var archive = new Archive(world, File);
        foreach (var name in new[] { "ann", "ben" })
        {
            world.Accounts.Register(name, "secret");
            var player = world.Players[world.Accounts.CreateRole(world.Accounts.Find(name)!, new() { name = name }).Rid];
            (player.Role.level, player.Role.stone) = (88, 5000);
            // Two piles and one pet for each role, which is the "2 1" at the end of "88 5000 2 1"
            // in the tests below.
            player.Items[1] = new() { itemIndex = 1, itemId = 2001, overlay = 5 };
            player.Items[2] = new() { itemIndex = 2, itemId = 2002, overlay = 6 };
            player.Pets[1] = new() { petIndex = 1, petId = 1001 };
        }

        // One letter between the two accounts gives the world a single talk, on which later tests
        // rely.
        world.Letters.Write(world.Accounts.Find("ann")!.Uid, world.Accounts.Find("ben")!.Uid, "早");
    }

    /// <summary>Their types have changed, say. The file as it was stays beside, and what is left is whole again: the next start has nothing
    /// to tell.</summary>
    [Theory]
    [InlineData(Place.OfRole, 2, "Pets", "7", "88 5000 2 0")]
    [InlineData(Place.OfRole, 2, "Items", """{"1":{"itemId":2001},"2":7}""", "88 5000 1 1")]
    [InlineData(Place.OfRole, 2, "role", """{"rid":2,"level":88,"stone":"many"}""", "88 0 2 1")]
    [InlineData(Place.OfRole, 2, "role", "7", "1 0 2 1")]
    [InlineData(Place.OfWorld, 0, "_lastLetter", "[]", "88 5000 2 1")]
    [InlineData(Place.OfWorld, 0, "Posts", "7", "88 5000 2 1")]
    [InlineData(Place.Account, 0, "ann", """{"Depot":7,"Roles":[2]}""", "88 5000 2 1")]
    public void WhatCannotBeReadIsLeftOutAndEverythingElseIsThere(string kind, long role, string name, string text, string left)
    {
        KeepTwo();
        // Both files get the same text, so neither can help the other. Put adds the right sum, so
        // the text counts as undamaged and fails only when it is read as a value.
        foreach (var file in new[] { File, Copy })
            Put(file, (new(kind, role, name), text));
        var before = System.IO.File.ReadAllBytes(File);
        // The first start leaves out what it can't read and stores the rest. The second one,
        // below, must find nothing more to set aside.
        new Archive(Worlds.New(), File).Dispose();
        var world = Worlds.New();
        new Archive(world, File).Dispose();
        // Gives level, stone, number of piles and number of pets. If the role's text is 7, none of
        // it can be read and it falls back to "1 0", while its 2 piles and 1 pet stay. If just the
        // stone is "many", the level 88 is kept.
        string Of(long rid) => world.Players[rid] is { Role: var role } player
            ? $"{role.level} {role.stone} {player.Items.Count} {player.Pets.Count}" : "";
        Assert.Equal((left, "88 5000 2 1"), (Of(2), Of(3)));
        Assert.Equal([3], world.Accounts.Find("ben", "secret")!.Roles);
        // Nobody misses a number that was given last.
        Assert.Equal(name == "_lastLetter" ? [] : [before],
            Directory.GetFiles(_folder["server"], "*.old").Select(System.IO.File.ReadAllBytes));
        var (letters, last) = (world.Letters.All.Values.Single(), world.Letters.LastNumber);
        // Even where _lastLetter couldn't be read, the last number must not lie below that of a
        // letter that is there, or the next letter would get a number already in use.
        Assert.True(letters.TrueForAll(letter => letter.Text.msgUniqueIndex <= last));
    }

    private string Copy => File + ".copy";

    /// <summary>None if anything is wrong with it.</summary>
    private static List<(Place Place, string Text)> RowsIn(string file)
    {
        // IsWhole is asked after Read. Damage gives an empty list, so comparing with rows taken
        // earlier tests soundness as well as content. Sorting makes the order within the file
        // irrelevant.
        using var store = new Store(file);
        var texts = store.Read();
        return store.IsWhole ? [.. texts.Select(text => (text.Key, text.Value)).OrderBy(text => $"{text.Key}{text.Key.Name}")] : [];
    }

    private static void Put(string file, params (Place Place, string? Text)[] texts)
    {
        using var store = new Store(file);
        store.Read();
        // The state goes up by one, so a file changed alone counts as newer than its twin. A null
        // text goes with the sum 0 and takes the value away.
        store.Write(store.State + 1, [.. texts.Select(text => new Change(text.Place,
            text.Text == null ? 0 : Store.SumOf(text.Place, Encoding.UTF8.GetBytes(text.Text)), text.Text))]);
    }

    /// <summary>Writes nonsense over a part of a file, from there on.</summary>
    private static void Harm(string file, long at, int length)
    {
        using var open = System.IO.File.OpenWrite(file);
        open.Position = at;
        // OpenWrite doesn't shorten the file, and Min ends the nonsense where the file ends, so
        // its length stays the same. The start must not lie beyond the end, or the count would be
        // negative and Repeat would throw.
        open.Write([.. Enumerable.Repeat((byte)'?', (int)Math.Min(length, open.Length - at))]);
    }

    /// <summary>Whatever happens to one file, or to different values in both, nothing is missing, and both are whole again.</summary>
    [Theory]
    [InlineData("the first 512 bytes")]
    [InlineData("64 KB")]
    [InlineData("half of it")]
    [InlineData("the end, from within a row")]
    [InlineData("all of it")]
    [InlineData("the file")]
    [InlineData("a digit")]
    [InlineData("a place")]
    [InlineData("a row")]
    [InlineData("a value in each")]
    [InlineData("a page in each")]
    public void WhatOneFileLacksIsReadInTheOther(string harm)
    {
        KeepTwo();
        var world = Worlds.New();
        using (new Archive(world, File))
        {
            // Sixty more roles stretch the files over more pages, and their "stone":7 is the mark
            // by which the harm below finds a place.
            for (var i = 0; i < 60; i++)
                world.Create(new() { name = $"{i}" }).Role.stone = 7;
        }

        // One start without changes comes first, so that whatever a start writes by itself is
        // already in the rows to compare with.
        new Archive(Worlds.New(), File).Dispose();
        var before = RowsIn(File);
        // First the one file is harmed while its twin is whole, then the other way round. The two
        // kinds of harm "in each" strike both files in both turns.
        foreach (var file in new[] { File, Copy })
        {
            // A 5001 for 5000, or 3000 as the role, leaves a row that can be read without trouble.
            // The sum over place and text, which stays as it was, gives it away.
            const string ofAnn = "WHERE role = 2 AND name = 'role'";
            if (harm == "the first 512 bytes")
                Harm(file, 0, 512);
            else if (harm == "64 KB")
                Harm(file, 8192, 65536);
            else if (harm == "half of it")
                System.IO.File.WriteAllBytes(file, System.IO.File.ReadAllBytes(file)[..^(int)(new FileInfo(file).Length / 2)]);
            else if (harm == "the end, from within a row")
            {
                var all = System.IO.File.ReadAllBytes(file);
                // The cut falls just before the last such mark, so the file ends in the middle of
                // a row's text.
                System.IO.File.WriteAllBytes(file, all[..all.AsSpan().LastIndexOf("\"stone\":7"u8)]);
            }
            else if (harm == "all of it")
                System.IO.File.WriteAllText(file, "");
            else if (harm == "the file")
                System.IO.File.Delete(file);
            else if (harm == "a digit")
                ChangeTable($"UPDATE kept SET value = replace(value, '5000', '5001') {ofAnn}", file);
            else if (harm == "a place")
                ChangeTable($"UPDATE kept SET role = 3000 {ofAnn}", file);
            else if (harm == "a row")
                ChangeTable($"DELETE FROM kept {ofAnn}", file);
            else if (harm == "a page in each")
            {
                // Dividing and multiplying by 4096 goes back to the start of the page: from 10,000
                // to 8192, say. One search begins at the front and the other at the end, so that
                // the two files lose different pages.
                Harm(File, System.IO.File.ReadAllBytes(File).AsSpan().IndexOf("\"stone\":7"u8) / 4096 * 4096, 4096);
                Harm(Copy, System.IO.File.ReadAllBytes(Copy).AsSpan().LastIndexOf("\"stone\":7"u8) / 4096 * 4096, 4096);
            }
            else
            {
                // File loses Ann's role and Copy loses Ben's piles, so each value is still whole
                // in one of them.
                ChangeTable($"UPDATE kept SET value = '?' {ofAnn}", File);
                ChangeTable("UPDATE kept SET value = '?', name = 'Itemz' WHERE role = 3 AND name = 'Items'", Copy);
            }

            // The first start mends, the second must find nothing to do. Otherwise more files
            // would be set aside than the count below allows: one in each turn makes 2, both in
            // each turn make 4, and one that is empty or gone leaves nothing to keep.
            for (var start = 0; start < 2; start++)
            {
                new Archive(Worlds.New(), File).Dispose();
                Assert.Equal(before, RowsIn(File));
                Assert.Equal(before, RowsIn(Copy));
            }
        }

        // Somebody may want to look.
        Assert.Equal(harm is "all of it" or "the file" ? 0 : harm is "a value in each" or "a page in each" ? 4 : 2,
            Directory.GetFiles(_folder["server"], "*.old").Length);
    }

    /// <summary>And nobody else, be it of a role, a letter, or what may be anybody's.</summary>
    [Theory]
    [InlineData("role = 2 AND name = 'Items'", true, false)]
    [InlineData("name LIKE 'Letters/%'", true, true)]
    [InlineData("name = 'Posts'", true, true)]
    [InlineData("name = 'ann'", true, false)]
    [InlineData("role = 2 AND name = 'Items'", true, true, "DELETE FROM kept")]
    public void WhoeverLosesSomethingInBothFilesHearsOfIt(string what, bool hearsAnn, bool hearsBen,
        string harm = "UPDATE kept SET value = '?'")
    {
        KeepTwo();
        // With the same harm in both files there is nothing to copy from, so the loss has to be
        // told.
        foreach (var file in new[] { File, Copy })
            ChangeTable($"{harm} WHERE {what}", file);
        var world = Worlds.New();
        new Archive(world, File).Dispose();
        bool Hears(long rid) => world.Players[rid].Mails.Exists(mail =>
            mail.systemMsgInfo?.languageId is (long)TextId.SomethingIsDamaged or (long)TextId.SomethingMayBeMissing);
        // A damaged row still says whose it was. A deleted one doesn't, so both hear of it
        // although only Ann has lost something. Letters and Posts may concern either of them.
        Assert.Equal((hearsAnn, hearsBen), (Hears(2), Hears(3)));
        // Ann's account still leads to her role, even in the case where the account itself was
        // damaged.
        Assert.Equal([2], world.Accounts.Find("ann", "secret")!.Roles);
        Assert.Equal(2, Directory.GetFiles(_folder["server"], "*.old").Length);
    }

    /// <summary>What has passed from hand to hand meanwhile is there once, in whichever of them it is read.</summary>
    [Theory]
    [InlineData(true, false, false, "0 4 1", TextId.None)]
    [InlineData(false, false, false, "0 4 1", TextId.None)]
    [InlineData(true, true, false, "2 2 1", TextId.SomethingMayBeMissing)]
    [InlineData(false, true, false, "2 2 1", TextId.SomethingMayBeMissing)]
    [InlineData(true, true, true, "0 4 0", TextId.SomethingIsDamaged)]
    [InlineData(false, true, true, "0 4 0", TextId.SomethingIsDamaged)]
    public void OfTwoStatesOneCounts(bool isCopyBehind, bool isNewerDamaged, bool isOlderDamaged, string left, TextId told)
    {
        KeepTwo();
        var (older, newer) = isCopyBehind ? (Copy, File) : (File, Copy);
        // The bytes from before the sales are put back further down, which leaves this file two
        // sales behind its twin.
        var behind = System.IO.File.ReadAllBytes(older);
        // Each round is a whole run of a server that passes one pile from Ann to Ben: 1 becomes
        // his 11, 2 his 12. In the end she has none and he has four.
        for (var sold = 1; sold <= 2; sold++)
        {
            var world = Worlds.New();
            using var archive = new Archive(world, File);
            world.Players[2].Items.Remove(sold, out var item);
            world.Players[3].Items[10 + sold] = item!;
        }

        System.IO.File.WriteAllBytes(older, behind);
        // The damage in the newer file strikes Ben's pets, that in the older one his piles, so it
        // can be seen from the numbers which file was read.
        if (isNewerDamaged)
            ChangeTable("UPDATE kept SET value = '?' WHERE role = 3 AND name = 'Pets'", newer);
        if (isOlderDamaged)
            ChangeTable("UPDATE kept SET value = '?' WHERE role = 3 AND name = 'Items'", older);
        var after = Worlds.New();
        new Archive(after, File).Dispose();
        var (ann, ben) = (after.Players[2], after.Players[3]);
        // "0 4 1" is the newer state and "2 2 1" the older one, which counts if it alone is whole.
        // With damage in both the newer one counts without its pets, "0 4 0". Mixing them could
        // give a pile to both or to nobody: in all cases the piles add up to four.
        Assert.Equal(left, $"{ann.Items.Count} {ben.Items.Count} {ben.Pets.Count}");
        Assert.Equal(told == 0 ? [] : [(long)told], ben.Mails.Select(mail => mail.systemMsgInfo!.languageId));
        Assert.Equal(RowsIn(File), RowsIn(Copy));
        // Somebody may have put it there.
        Assert.True(isNewerDamaged || System.IO.File.ReadAllBytes(Formers(older).Single()).SequenceEqual(behind));
    }

    /// <summary>
    /// The 2 after the dot keeps out the files set aside for the copy, as their names go on with
    /// "copy" there.
    /// </summary>
    private string[] Formers(string file) => Directory.GetFiles(_folder["server"], $"{Path.GetFileName(file)}.2*.old");

    [Fact]
    public void TheLastFewOfThoseThatWereDamagedStay()
    {
        KeepTwo();
        // This name fits the pattern in Formers, yet it must neither be removed nor be counted
        // among those the archive keeps.
        var own = File + ".2026-12-24.old";
        System.IO.File.WriteAllText(own, "a backup of the player's own");
        for (var i = 0; i < 7; i++)
        {
            System.IO.File.WriteAllText(File, $"{i}");
            new Archive(Worlds.New(), File).Dispose();
        }

        // Seven damaged files were set aside, with the texts 0 to 6, and the last five are left.
        // Sorting by name puts them in the order in which they were made.
        Assert.Equal(["2", "3", "4", "5", "6"], Formers(File).Except([own]).Order().Select(System.IO.File.ReadAllText));
        Assert.True(System.IO.File.Exists(own));
        Assert.Equal(RowsIn(File), RowsIn(Copy));
    }

    /// <summary>A server was torn away while it was writing. Then somebody may have gone back to a backup.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AJournalMendsItsOwnFileAndNoOther(bool isBackup)
    {
        KeepTwo();
        new Archive(Worlds.New(), File).Dispose();
        var (rows, backup) = (RowsIn(File), System.IO.File.ReadAllBytes(File));
        if (isBackup)
        {
            // The world moves on after the backup was taken, so the journal made below belongs to
            // a later file than the one put back.
            var world = Worlds.New();
            using var archive = new Archive(world, File);
            foreach (var player in world.Players.Values)
                player.Pets.Clear();
        }

        // Without pooling the connection lets go of the file at the end of this block, so that the
        // files can be moved afterwards.
        using (var open = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            open.Open();
            using var change = open.CreateCommand();
            // With a cache of one page SQLite has to write changed pages into the file before the
            // transaction ends. The journal then holds what they were before. As no COMMIT
            // follows, closing the connection undoes it all, so the copies are taken while it is
            // open.
            change.CommandText = "PRAGMA cache_size = 1; BEGIN; UPDATE kept SET value = value || value";
            change.ExecuteNonQuery();
            foreach (var part in new[] { "", "-journal" })
                System.IO.File.Copy(File + part, $"{File}.torn{part}");
        }

        // Makes sure that the copy really holds half-done changes; with an untouched file the test
        // would show nothing.
        Assert.NotEqual(backup, System.IO.File.ReadAllBytes(File + ".torn"));
        System.IO.File.Move(File + ".torn-journal", File + "-journal");
        System.IO.File.Move(File + ".torn", File, overwrite: true);
        // Now a journal lies beside a file to which it doesn't belong. Playing it back would mix
        // pages of two states.
        if (isBackup)
            System.IO.File.WriteAllBytes(File, backup);
        // Without the twin the rows can come from File alone, by way of the journal or from the
        // backup.
        System.IO.File.Delete(Copy);
        new Archive(Worlds.New(), File).Dispose();
        Assert.Equal(rows, RowsIn(File));
        Assert.Equal(rows, RowsIn(Copy));
        // The strange journal is set aside, while the fitting one is used up and leaves no such
        // file.
        Assert.Equal(isBackup, System.IO.File.Exists(File + "-journal.old"));
    }

    /// <summary>The second one can't know what the first has written since.</summary>
    [Fact]
    public void OfTwoServersOneIsKept()
    {
        KeepTwo();
        var (first, second) = (Worlds.New(), Worlds.New());
        // Both archives have read the same state before either of them writes.
        var (one, other) = (new Archive(first, File), new Archive(second, File));
        first.Players[2].Role.stone = 5001;
        one.Dispose();
        second.Players[3].Role.stone = 5002;
        other.Dispose();
        // The first one to write wins. The other finds a file that is no longer as it had read it,
        // gives up storing and says so through IsStored, so Ben's 5002 is not kept.
        Assert.Equal((true, false), (first.IsStored, second.IsStored));
        Assert.Equal((5001, 5000), (Again().Players[2].Role.stone, Again().Players[3].Role.stone));
    }

    /// <summary>The disk has too little room for a new one in place of one that is damaged, say.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OneFileThatCanBeWrittenIsEnough(bool isFirst)
    {
        KeepTwo();
        var other = isFirst ? Copy : File;
        System.IO.File.Delete(other);
        // A folder that isn't empty stands where the file should be, so no file can be made there.
        Directory.CreateDirectory(Path.Combine(other, "in the way"));
        // Each round reads what the one before has stored, so the one file must serve for reading
        // and for writing several times over.
        for (var stone = 5001; stone < 5004; stone++)
        {
            var world = Worlds.New();
            using (new Archive(world, File))
                world.Players[2].Role.stone = stone;
            Assert.True(world.IsStored);
            Assert.Equal((stone, 2), (OfAnn().Role.stone, OfAnn().Items.Count));
        }

        // Reads through an Archive, not through Again, because that looks at File alone, and File
        // may be the one that is blocked.
        Player OfAnn()
        {
            var world = Worlds.New();
            new Archive(world, File).Dispose();
            return world.Players[2];
        }
    }

    /// <summary>It kept each text twice in the one file, and so it does again if somebody goes back to it for a while.</summary>
    [Fact]
    public void AnOlderVersionMayHaveWrittenLast()
    {
        KeepTwo();
        // Leaves File as that version would: a second table filled by a trigger, rows written
        // without a sum, Ann's stone at 5001 and Ben's role deleted. The copy knows nothing of
        // this and still has 5000 and role 3.
        ChangeTable("""
            CREATE TABLE copies (kind TEXT, role INTEGER, name TEXT, value TEXT NOT NULL, PRIMARY KEY (kind, role, name));
            INSERT INTO copies SELECT kind, role, name, value FROM kept;
            CREATE TRIGGER copy AFTER INSERT ON kept BEGIN
                INSERT OR REPLACE INTO copies VALUES (NEW.kind, NEW.role, NEW.name, NEW.value);
            END;
            INSERT OR REPLACE INTO kept (kind, role, name, value)
                SELECT kind, role, name, replace(replace(value, '5000', '5001'), '[3]', '[]') FROM kept WHERE name IN ('role', 'ben');
            DELETE FROM kept WHERE role = 3;
            DELETE FROM copies WHERE role = 3;
            """);
        for (var start = 0; start < 2; start++)
        {
            var world = Worlds.New();
            new Archive(world, File).Dispose();
            // The copy is whole, yet it must not win: 5000 or role 3 would mean that changes made
            // meanwhile were thrown away.
            Assert.Equal((5001, false), (world.Players[2].Role.stone, world.Players.ContainsKey(3)));
        }

        // Whoever goes back once more may want the file as it was.
        Assert.Equal(2, Directory.GetFiles(_folder["server"], "*.old").Length);
    }

    /// <summary>The first ones kept each text once, without a sum.</summary>
    [Fact]
    public void AWorldOfTheFirstVersionIsTakenOverWhole()
    {
        KeepTwo();
        new Archive(Worlds.New(), File).Dispose();
        var before = RowsIn(File);
        // Takes away the sums and sets both numbers in the file's header to 0, which is what
        // SQLite gives a database that was never marked.
        ChangeTable("ALTER TABLE kept DROP COLUMN sum; PRAGMA user_version = 0; PRAGMA application_id = 0");
        System.IO.File.Delete(Copy);
        new Archive(Worlds.New(), File).Dispose();
        Assert.Equal(before, RowsIn(File));
        Assert.Equal(before, RowsIn(Copy));
    }

    /// <summary>Players send it along with their questions, and the name of a guest's account is all that it takes to play it.</summary>
    [Fact]
    public void TheLogNamesNoAccountThatIsDamaged()
    {
        KeepTwo();
        // The sum is right, so the row is accepted and the trouble arises when 7 is read as an
        // account, which is the moment at which something is logged.
        Put(File, (new(Place.Account, 0, "ann"), "7"));
        var told = new List<string>();
        Worlds.New().Read(RowsIn(File), told.Add);
        // Without a message the next check would hold for an empty list and show nothing.
        Assert.NotEmpty(told);
        Assert.DoesNotContain(told, what => what.Contains("ann", StringComparison.Ordinal));
    }

    [Fact]
    public void AFaultInOneRoleKeepsNoOtherFromBeingStored()
    {
        KeepTwo();
        var world = Worlds.New();
        var archive = new Archive(world, File);
        var (ann, ben) = (world.Players[2], world.Players[3]);
        // JSON has no number for NaN, so this one value can't be written as text.
        ann.Missed = double.NaN;
        (ann.Role.stone, ben.Role.stone) = (5001, 5002);
        System.IO.File.Delete(File);                                       // it is made anew with what was there before
        archive.Dispose();
        // Missed keeps the "0" that was stored before, in a file that had to be written from the
        // beginning.
        Assert.Contains((new(Place.OfRole, 2, nameof(Player.Missed)), "0"), RowsIn(File));
        Assert.Equal(RowsIn(File), RowsIn(Copy));
        // Even the other values of Ann's own role are stored, not just Ben's.
        Assert.Equal((5001, 5002), (Again().Players[2].Role.stone, Again().Players[3].Role.stone));
        Assert.False(world.IsStored);
        (ann.Online, ben.Online) = (true, true);
        world.Pass(1);
        // One value is still not stored, so IsStored stays false, but the warning goes to the
        // player whom it concerns.
        Assert.Equal((1, 0), (Warnings(ann), Warnings(ben)));

        int Warnings(Player player) =>
            RuleTests.Heard<Chat_PushMsg.request>(player).Count(line => line.newMsg?.languageId == (long)TextId.NothingIsStored);
    }

    [Fact]
    public void AFileThatWasTakenAwayIsMadeAnew()
    {
        var world = Worlds.New();
        using (new Archive(world, File))
        {
            world.Accounts.Register("ann", "secret");
            // Waits until Ann is in the file, so that deleting it takes away something already
            // stored.
            Assert.True(System.Threading.SpinWait.SpinUntil(() => Again().Accounts.Find("ann") != null, Frames.Lost));
            System.IO.File.Delete(File);
            world.Accounts.Register("ben", "secret");
        }

        // Ann hasn't changed since, so storing the latest changes alone would bring back Ben and
        // not her.
        Assert.Equal(["ann", "ben"], Again().Accounts.All.Select(account => account.Name));
    }

    /// <summary>The server still knows everything.</summary>
    [Theory]
    [InlineData("all of it")]
    [InlineData("the first page")]
    public void WhatBothFilesLoseMeanwhileIsWrittenAnew(string harm)
    {
        KeepTwo();
        var world = Worlds.New();
        using (new Archive(world, File))
        {
            // The files are harmed while the archive is open, after its last reading. The writing
            // at the end of the block has to cope with that.
            world.Players[2].Role.stone = 5001;
            foreach (var file in new[] { File, Copy })
            {
                if (harm == "all of it")
                    System.IO.File.WriteAllText(file, "");
                else
                    Harm(file, 0, 4096);
            }
        }

        // Ben's 5000 didn't change in this run, so it is there only if everything was written
        // again, not just what had changed.
        Assert.Equal((5001, 5000), (Again().Players[2].Role.stone, Again().Players[3].Role.stone));
    }

    /// <summary>All letters together were one value once, which grew until nothing could be stored any more.</summary>
    [Fact]
    public void EachTalkIsStoredByItself()
    {
        KeepTwo();
        List<(Place Place, string Text)> Letters() =>
            RowsIn(File).FindAll(value => value.Place.Name.StartsWith("Letters", StringComparison.Ordinal));

        // The part after the slash is the key of the talk, under which World.Letters.All has it
        // too.
        var (place, text) = Letters().Single();
        var talk = place.Name.Split('/')[1];
        // Turns the file back into the old form: the talk's own value goes, and one named Letters
        // takes its place, an object with the talk's key and the same text.
        Put(File, (place, null), (place with { Name = "Letters" }, $"{{\"{talk}\":{text}}}"));
        new Archive(Worlds.New(), File).Dispose();
        // The start has split the old value again and left exactly the same place and text, with
        // no Letters beside it.
        Assert.Equal([(place, text)], Letters());
        Assert.Equal("早", Again().Letters.All[talk].Single().Text.msg);
    }

    [Fact]
    public void WhatIsGoneComesNotBack()
    {
        var world = Worlds.New();
        using (new Archive(world, File))
        {
            world.Accounts.Register("ann", "secret");
            world.Accounts.CreateRole(world.Accounts.Find("ann", "secret")!, new() { name = "晨星" });
        }

        // The variable is set within the using, so the body deletes the role from the world that
        // has just been read.
        using (new Archive(world = new(), File))
            Assert.Equal(0, world.Accounts.DeleteRole(world.Accounts.Find("ann", "secret")!, 2));
        // Role 2 must be gone from the file too. Role 1 came with the first world and stays.
        Assert.Equal([1], Again().Players.Keys);
    }

    /// <summary>They are written while the game goes on.</summary>
    [Fact]
    public void CopiesDontChangeWithTheWorld()
    {
        var world = Worlds.New();
        world.Read(Earlier);
        // Copy fills the list with places and values, which are turned into text later, while the
        // world may already have moved on.
        var (before, kept) = (world.Write(), new List<(Place Place, object Value)>());
        world.Copy(kept);
        var texts = kept.ConvertAll(value => SprotoJson.Write(value.Value));
        var player = world.Players.Values.Single();
        // The changes go into objects at different depths: position, pet, pile, nested tables,
        // depot and ledger. A copy that shared one of them with the world would change along.
        player.Role.nowPos.x = 77;
        player.Pets.Values.First().name = "changed";
        player.Items.Values.First().overlay = 78;
        player.Given.Values.First().Values.First().petId = 79;
        player.DrawsAtPlaces.Values.First()[0].hp = 80;
        player.Depot.Items[1] = new() { itemId = 81 };
        player.Had.Add(new() { What = "changed" });
        // Shows that the changes do reach what is stored; otherwise the equality below would hold
        // for nothing.
        Assert.NotEqual(before, world.Write());
        Assert.Equal(texts, kept.ConvertAll(value => SprotoJson.Write(value.Value)));
    }

    [Fact]
    public void WhoeverLacksSomethingStillHasTheRest()
    {
        var world = Worlds.New();
        // One account has no name and is dropped. Role 9 is in Ann's list but nowhere else, so it
        // is struck out. The role has no place to stand and gets map 101 with x at 10, while its
        // stone stays 7.
        world.Read("""{"accounts":[{"Uid":1},{"Name":"ann","Roles":[2,9]}],"roles":[{"role":{"rid":2,"name":"晨星","stone":7}}],"world":{}}""");
        var role = world.Players[2].Role;
        Assert.Equal((101, 10, 7), (role.map, role.nowPos.x, role.stone));
        Assert.Equal([2], world.Accounts.All.Single().Roles);
    }

    [Fact]
    public void AFolderThatTakesNoFilesStopsNothing()
    {
        System.IO.File.WriteAllText(_folder["server"], "");                // a file where the folder should be
        var world = Worlds.New();
        using (new Archive(world, File))
            world.Accounts.Register("ann", "secret");
        // The game goes on in memory, though nothing reaches the disk.
        Assert.NotNull(world.Accounts.Find("ann", "secret"));
        Assert.Equal([(long)TextId.NothingIsStored], Proclaimed(world));
    }

    /// <summary>In whatever words the system says it, and however long it lasts.</summary>
    [Fact]
    public void ATroubleOfTheDiskIsToldOnceAndLeavesNothingBehind()
    {
        var told = Console.Error;
        using var words = new System.IO.StringWriter();
        Directory.CreateDirectory(_folder["server"]);
        System.IO.File.WriteAllText(File, "");
        try
        {
            // The error stream belongs to the whole process, so it is put back in the finally
            // block, and the lines are filtered below, as others may write there meanwhile.
            Console.SetError(words);
            var world = Worlds.New();
            using (new Archive(world, File))
            {
                // The product is above 0 once both files have rows and are whole, so the trigger
                // is set after the first storing.
                Assert.True(System.Threading.SpinWait.SpinUntil(() => RowsIn(File).Count * RowsIn(Copy).Count > 0,
                    Frames.Lost));
                // Refuses new rows in File alone; the copy can still be written.
                ChangeTable("CREATE TRIGGER full BEFORE INSERT ON kept BEGIN SELECT RAISE(ABORT, 'no room'); END");
                for (var i = 0; i < 3; i++)
                {
                    world.Accounts.Register($"{i}", "secret");
                    // Gives the archive time to try to store this account before the wording
                    // changes.
                    System.Threading.Thread.Sleep(2100);
                    // BEGIN IMMEDIATE takes the lock for writing at once, so the archive can't
                    // store anything in the moment between the old trigger and the new one.
                    ChangeTable($"""
                        BEGIN IMMEDIATE;
                        DROP TRIGGER full;
                        CREATE TRIGGER full BEFORE INSERT ON kept BEGIN SELECT RAISE(ABORT, '{i}'); END;
                        COMMIT
                        """);
                }
            }
        }
        finally
        {
            Console.SetError(told);
        }

        var lines = words.ToString().Split('\n').Where(line => line.Contains(File) || line.Contains("not kept")).ToList();
        // The system has put the same trouble into different words, and still there are two lines
        // and no more.
        Assert.Equal(2, lines.Count);
        Assert.Contains("nothing in", lines[0], StringComparison.Ordinal);
    }

    [Fact]
    public void PlayersHearWhetherTheirProgressIsStored()
    {
        KeepTwo();
        var world = Worlds.New();
        var archive = new Archive(world, File);
        // Gives the archive something new to store, which the triggers then refuse. Both files
        // need one, since a single file that can be written would be enough.
        world.Accounts.Register("cid", "secret");
        foreach (var file in new[] { File, Copy })
            ChangeTable("CREATE TRIGGER full BEFORE INSERT ON kept BEGIN SELECT RAISE(ABORT, 'no room'); END", file);
        archive.Dispose();
        Assert.Equal([(long)TextId.NothingIsStored], Proclaimed(world));
        Assert.Empty(Proclaimed(world));                                   // not every moment

        // The trigger goes from File alone, and that suffices for the world to count as stored
        // again.
        ChangeTable("DROP TRIGGER full");
        new Archive(world, File).Dispose();
        Assert.Equal([(long)TextId.StoredAgain], Proclaimed(world));
        Assert.Empty(Proclaimed(world));
    }

    /// <summary>
    /// Goes past Store, so the sum in a changed row stays as it was and no longer fits. Pooling is
    /// off so that the file is released at once and can be moved, replaced or deleted.
    /// </summary>
    private void ChangeTable(string command, string? file = null)
    {
        using var open = new SqliteConnection($"Data Source={file ?? File};Pooling=False");
        open.Open();
        using var change = open.CreateCommand();
        change.CommandText = command;
        change.ExecuteNonQuery();
    }

    /// <summary>What runs across a player's screen in the next second.</summary>
    private static List<long> Proclaimed(World world)
    {
        var player = world.Players.Values.First();
        player.Online = true;
        player.Packets.Clear();
        // Moves the world on by a second, so two calls in a row look at two successive seconds,
        // each with emptied packets.
        world.Pass(1);
        return [.. RuleTests.Heard<Chat_PushMsg.request>(player).Where(line => line.isRoll).Select(line => line.newMsg.languageId)];
    }

    /// <summary>A server of December 2026 wrote this text. Whatever is kept had a value.</summary>
    private static string Earlier => System.IO.File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "data", "kept.json"));

    [Fact]
    public void AWorldOfAnEarlierServerIsTakenOverUnchanged()
    {
        Directory.CreateDirectory(_folder["server"]);
        System.IO.File.WriteAllText(_folder["server/world.json"], Earlier);
        // Opening and closing is all it takes to carry the old text over into the database and its
        // copy.
        using (new Archive(Worlds.New(), File))
        {
        }

        Assert.Equal([File, Copy, _folder["server/world.json.old"]], Directory.GetFiles(_folder["server"]).Order());
        var world = Again();
        var (then, now) = (JsonNode.Parse(Earlier)!, JsonNode.Parse(world.Write())!);
        // Goes through what was there then, so a newer world may have more values but must not
        // lack or alter one of these.
        Assert.All(then["world"]!.AsObject(), kept => Assert.Equal($"{kept.Value}", $"{now["world"]![kept.Key]}"));
        // Names that are no longer in use are passed over here; the list below says exactly which
        // ones may be missing, so none can vanish unnoticed.
        Assert.All(then["roles"]![0]!.AsObject().Where(kept => now["roles"]![0]!.AsObject().ContainsKey(kept.Key) && kept.Key != "role"),
            kept => Assert.Equal($"{kept.Value}", $"{now["roles"]![0]![kept.Key]}"));
        // The ledger knows what these told.
        Assert.Equal(["HasContestPet", "HasNewcomersGift", "Codes"],
            then["roles"]![0]!.AsObject().Select(kept => kept.Key).Except(now["roles"]![0]!.AsObject().Select(kept => kept.Key)));
        // What those three told must be found as entries in Had, of the account or of the role.
        var had = world.Accounts.All.SelectMany(account => account.Had).Concat(world.Players.Values.Single().Had);
        Assert.Equal(["code kept", "contest pet", "newcomer"], had.Select(one => one.What).Order());
        Assert.Equal("晨星", world.Players.Values.Single().Role.name);
    }

    /// <summary>
    /// Reads File by itself, without an Archive, so nothing is mended from the copy. If File is
    /// damaged, RowsIn gives no rows and the values looked for are missing.
    /// </summary>
    private World Again()
    {
        var world = Worlds.New();
        world.Read(RowsIn(File));
        return world;
    }
}
