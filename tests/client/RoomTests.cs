/*
 * Reads the client's sources as text and fails where a file names a type from a higher floor, or
 * where a window fetches the current role by itself. The first test notes on which floor each type
 * is declared and then looks up the capitalised words of each file. Code removes comments and
 * quoted texts beforehand, so a mention there does no harm.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The folders of the client lie over each other: a file names types of its own room and of those below it.</summary>
public partial class RoomTests
{
    /// <summary>
    /// Runs from the lowest floor to the highest; rooms in one entry, such as world and battle, may
    /// name each other. A new folder of the client must be entered here, since the list is compared
    /// with the disk.
    /// </summary>
    private static readonly string[][] _rooms =
        [["basics"], ["assets"], ["net"], ["model"], ["endpoints"], ["ui"], ["world", "battle"], ["screens"], ["app"], ["tools"]];

    private static readonly string _client = Path.Combine(Content.Source.Folder, "src/client");

    [Fact]
    public void NoRoomNamesWhatLiesAboveIt()
    {
        var files = _rooms.SelectMany((rooms, floor) =>
            rooms.SelectMany(room => Files(room).Select(file => (Floor: floor, Name: file, Code: Code(file))))).ToList();

        // A word that also names a member may mean that one.
        const BindingFlags all =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
        // GetMembers also yields nested types; left in, they would exempt their own names from the
        // check.
        var members = typeof(Role).Assembly.GetTypes().SelectMany(type => type.GetMembers(all)).Where(member => member is not Type)
            .Select(member => member.Name).ToHashSet();
        var floors = new Dictionary<string, int>();
        foreach (var (floor, _, code) in files)
        {
            foreach (var type in Declaration().Matches(code).Select(m => m.Groups[1].Value))
            {
                // Files come floor by floor from below, so a name declared on several floors keeps
                // the lowest.
                if (!members.Contains(type))
                    floors.TryAdd(type, floor);
            }
        }

        // A file in model, floor 3, that names a type of ui, floor 5, is reported, but not the
        // reverse. Unknown names count as floor 0 and so never lie above a file.
        var breaches = files.SelectMany(file => Name().Matches(file.Code).Select(m => m.Value).Distinct()
            .Where(name => floors.GetValueOrDefault(name) > file.Floor)
            .Select(name => $"{Path.GetRelativePath(_client, file.Name)} names {name} of {string.Join(" and ", _rooms[floors[name]])}"));

        Assert.Empty(breaches);
        Assert.Equal(_rooms.SelectMany(rooms => rooms).Order(),
            Directory.GetDirectories(_client).Select(Path.GetFileName).Except(["bin", "obj"]).Order());
    }

    [Fact]
    public void WindowsAreToldWhichRoleTheyShow() =>
        Assert.Empty(Files("screens").Where(file => CurrentRole().IsMatch(Code(file))).Select(file => Path.GetRelativePath(_client, file)));

    private static string[] Files(string room) => Directory.GetFiles(Path.Combine(_client, room), "*.cs", SearchOption.AllDirectories);

    private static string Code(string file) => CommentOrText().Replace(File.ReadAllText(file), "");

    /// <summary>
    /// Raw texts are tried before plain ones, or their three quotes would pass for an empty text
    /// and the start of another.
    /// </summary>
    [GeneratedRegex(@"//.*|""""""[\s\S]*?""""""|""(\\.|[^""\\\n])*""")]
    private static partial Regex CommentOrText();

    [GeneratedRegex(@"^(?:\[\w+\] )?(?:(?:public|internal|private|sealed|abstract|static|partial|readonly) )*(?:class|struct|enum|interface|record|delegate \S+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"Singleton<Role>|MultiDataMgr<Role>\.(Get\(\)|GetEx\(0\))")]
    private static partial Regex CurrentRole();

    /// <summary>
    /// Words after a dot are left out, so of Role.Instance only Role is looked up.
    /// </summary>
    [GeneratedRegex(@"(?<![.\w])[A-Z]\w+")]
    private static partial Regex Name();
}
