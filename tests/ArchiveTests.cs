/*
 * Checks that accounts and roles outlast a World through the JSON file that an Archive keeps for
 * it. An Archive reads the file when it is made, and writes it while it is open and when it is
 * disposed, so tests dispose the first one before they look at the result. Every test has a folder
 * of its own, and Again reads the file into a fresh World.
 */
using System.Text.Json.Nodes;
using Server;

namespace Tests;

/// <summary>What outlasts the server.</summary>
public sealed class ArchiveTests : IDisposable
{
    private readonly Folder _folder = new();

    /// <summary>
    /// The name hides System.IO.File within this class, so that type has to be written out in full
    /// here.
    /// </summary>
    private string File => _folder["server/world.json"];

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void ASecondStartGoesOnWhereTheFirstEnded()
    {
        long rid;
        var first = new World();
        // The end of this block saves the world; the second Archive below finds nothing unless it
        // comes after.
        using (new Archive(first, File))
        {
            // The bar in this name and the quotation marks in the role's name must come back
            // exactly as they went in.
            first.Accounts.Register("安|n", "secret");
            rid = first.Accounts.CreateRole(first.Accounts.Find("安|n", "secret")!, new() { name = "\"晨\"星", imageId = 100005, fire = 70 }).Rid;
            var player = first.Players[rid];
            player.Pets[3] = new() { petIndex = 3, petId = 9001, name = "火尾狐", skills = [new() { skillId = 2, skillLevel = 1 }] };
            player.Items[7] = new() { itemIndex = 7, itemId = 2001, overlay = 5 };
            (player.Role.status, player.Role.stone) = ((long)RoleStatus.BATTLE, 12);
        }

        var second = new World();
        using var archive = new Archive(second, File);
        var account = second.Accounts.Find("安|n", "secret")!;
        Assert.Equal([rid], account.Roles);
        Assert.Null(second.Accounts.Find("安|n", "Secret"));
        var kept = second.Players[rid];
        // The role was saved in BATTLE but comes back as NORMAL and offline, because no battle is
        // there to go on.
        Assert.Equal(("\"晨\"星", 70, 12, (long)RoleStatus.NORMAL, false), (kept.Role.name, kept.Role.fire, kept.Role.stone, kept.Role.status, kept.Online));
        Assert.Equal(("火尾狐", 2, 5), (kept.Pets[3].name, kept.Pets[3].skills![0].skillId, kept.Items[7].overlay));
        // The count of role numbers must go on as well, or a new role would get the number of a
        // kept one.
        Assert.True(second.Accounts.CreateRole(account, new() { name = "another" }).Rid > rid);
    }

    /// <summary>A crash closes nothing.</summary>
    [Fact]
    public void ACrashLosesSecondsAtMost()
    {
        var world = new World();
        using var archive = new Archive(world, File);
        world.Accounts.Register("ann", "secret");
        // The archive is still open here, so the file must come from a save that nobody asked for.
        // Exists goes first because Again throws when there is no file.
        Assert.True(System.Threading.SpinWait.SpinUntil(() => System.IO.File.Exists(File) && Again().Accounts.Find("ann", "secret") != null, TimeSpan.FromSeconds(10)));
    }

    /// <summary>
    /// The texts go from nothing and a line cut short to well-formed JSON whose parts are missing,
    /// empty or null. Each is set aside as a whole.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"accounts\":[{\"Name\":\"ann\"")]
    [InlineData("{}")]
    [InlineData("{\"accounts\":[],\"roles\":[{}],\"world\":{}}")]
    [InlineData("{\"accounts\":[null],\"roles\":[],\"world\":{}}")]
    [InlineData("{\"accounts\":[],\"roles\":[{\"role\":null}],\"world\":{}}")]
    public void ADamagedFileIsKeptAsideAndStopsNothing(string text)
    {
        Directory.CreateDirectory(_folder["server"]);
        System.IO.File.WriteAllText(File, text);
        var world = new World();
        using (new Archive(world, File))
            world.Accounts.Register("ann", "secret");
        // The new world was saved under the usual name, while the old text stays unchanged in
        // exactly one .damaged file.
        Assert.NotNull(Again().Accounts.Find("ann", "secret"));
        Assert.Equal(text, System.IO.File.ReadAllText(Directory.GetFiles(_folder["server"], "*.damaged").Single()));
    }

    [Fact]
    public void WhoeverLacksSomethingStillHasTheRest()
    {
        var world = new World();
        // The account without a name is dropped, and so is role 9, which ann lists but the file
        // lacks. The role keeps its 7 stones and gets a map and a position, which it had not.
        world.Read("""{"accounts":[{"Uid":1},{"Name":"ann","Roles":[2,9]}],"roles":[{"role":{"rid":2,"name":"晨星","stone":7}}],"world":{}}""");
        var role = world.Players[2].Role;
        Assert.Equal((101, 10, 7), (role.map, role.nowPos.x, role.stone));
        Assert.Equal([2], world.Accounts.All.Single().Roles);
    }

    [Fact]
    public void AFolderThatTakesNoFilesStopsNothing()
    {
        System.IO.File.WriteAllText(_folder["server"], "");                // a file where the folder should be
        var world = new World();
        // Neither making the Archive nor its last save may throw; the account then lives on in
        // memory only.
        using (new Archive(world, File))
            world.Accounts.Register("ann", "secret");
        Assert.NotNull(world.Accounts.Find("ann", "secret"));
    }

    /// <summary>A server of December 2026 wrote the file. Whatever is kept had a value.</summary>
    [Fact]
    public void AFileOfAnEarlierServerOpensUnchanged()
    {
        var text = System.IO.File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "data", "kept.json"));
        var world = new World();
        world.Read(text);
        var (then, now) = (JsonNode.Parse(text)!, JsonNode.Parse(world.Write())!);
        // Only keys of the old file are compared, so new ones may be added. One that is gone reads
        // as an empty text and fails.
        Assert.All(then["world"]!.AsObject(), kept => Assert.Equal($"{kept.Value}", $"{now["world"]![kept.Key]}"));
        Assert.All(then["roles"]![0]!.AsObject().Where(kept => kept.Key != "role"), kept => Assert.Equal($"{kept.Value}", $"{now["roles"]![0]![kept.Key]}"));
        Assert.Equal("晨星", world.Players.Values.Single().Role.name);
    }

    private World Again()
    {
        var world = new World();
        world.Read(System.IO.File.ReadAllText(File));
        return world;
    }
}
