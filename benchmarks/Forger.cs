/*
 * Builds requests by reflection, choosing each value by the type and name of its field and by what
 * the world and its players hold at the moment. Make starts from a blank request or from one
 * handed to Remember earlier, lets Fill, Value and Number supply the fields, and ends in AsHeard,
 * which passes the result through the wire format. Tamper changes a request that exists already,
 * and Heaviest makes a single oversized one. Make and Tamper set _isWild before any field is
 * filled, and Number reads it, so one instance serves one caller at a time.
 */
using System.Collections;
using System.Reflection;
using Data;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Makes up requests of all kinds: well-formed, with numbers of something that there is, of something
/// else, or of nothing. Those that had an effect come again with other numbers.</summary>
internal sealed class Forger(World world, List<Player> players, int seed = 7)
{
    /// <summary>
    /// Held per kind of request, not in all.
    /// </summary>
    private const int Remembered = 12;

    private static readonly string[] _codes = ["STAR-CARD-0300", "MORNINGBELL", "FIRSTFRIEND", "1", "2", "-1", ""];

    /// <summary>Whom requests name.</summary>
    public List<Player> Company = players;

    /// <summary>Whether only numbers of something that there is may stand in requests.</summary>
    public bool IsHonest;

    /// <summary>
    /// One die decides everything, in order. One more or one fewer throw anywhere changes all
    /// requests that follow under the same seed.
    /// </summary>
    private readonly Random _dice = new(seed);
    /// <summary>
    /// Kept as bytes, so that every use decodes a record of its own and changes to it don't reach
    /// what is remembered.
    /// </summary>
    private readonly Dictionary<Type, List<byte[]>> _effective = [];
    private readonly Dictionary<Type, PropertyInfo[]> _fields = [];

    /// <summary>Whether the request in the making may hold numbers of nothing.</summary>
    private bool _isWild;

    /// <summary>The numbers of the rows of each table.</summary>
    private readonly List<(string Name, long[] Numbers)> _tables =
    [
        .. from table in typeof(Configs).GetFields()
           let rows = table.GetValue(world.Tables) as IList
           where rows is { Count: > 0 }
           let number = rows[0]!.GetType().GetField("ID")
           where number != null && number.FieldType != typeof(string)
           orderby table.Name.Length descending
           select (table.Name, rows.Cast<object>().Select(row => Convert.ToInt64(number.GetValue(row))).ToArray()),
    ];

    public SprotoTypeBase Make(Type kind, Player player)
    {
        _isWild = !IsHonest && _dice.Next(2) == 0;
        var request = New(kind);
        // Two times in three a remembered request is the start, and two in three of those get one
        // more field rolled anew. The rest are filled from nothing.
        if (_effective.TryGetValue(kind, out var known) && _dice.Next(3) > 0)
        {
            request.decode(Any(known));
            Refresh(request, player);
            if (FieldsOf(kind) is { Length: > 0 } fields && _dice.Next(3) > 0)
                Fill(request, Any(fields), player, 0);
        }
        else
            Fill(request, player, 0);

        // Comes after the filling, because it overwrites the numbers chosen there with ones that
        // belong together.
        if (request is Npc_NpcInteract.request { npcArg: { } talk } asked)
            Address(asked, talk, NeighbourOf(player));
        // Things serve their own purpose.
        if (request is Item_ItemUse.request use && player.Items.TryGetValue(use.itemIndex, out var item)
            && world.Tables.GetItemByID(item.itemId)?.scripts is { Count: > 0 } uses)
            use.itemScriptId = Any(uses);
        return AsHeard(request);
    }

    /// <summary>The same with another value in one of its fields, now and then.</summary>
    public SprotoTypeBase Tamper(SprotoTypeBase request, Player player)
    {
        // Here the die alone decides, whatever IsHonest says. The request passed in is itself
        // changed; the caller gets a decoded copy.
        _isWild = _dice.Next(2) == 0;
        if (FieldsOf(request.GetType()) is { Length: > 0 } fields && _dice.Next(3) == 0)
            Fill(request, Any(fields), player, 0);
        return AsHeard(request);
    }

    /// <summary>Well-formed, but with a list or a text in it that is as long as a frame can carry; none if it has neither. Packed, so that
    /// it costs its sender nothing.</summary>
    public byte[]? Heaviest(Type kind)
    {
        // Texts and lists of numbers start at 1,048,576 entries, lists of anything else at 32,768.
        // The length is halved until the packed form is below room. Packing only measures here:
        // what is returned are the bytes as Encode gave them.
        const int longest = 1 << 20, ofRecords = 1 << 15, room = 64_000;
        // Maps don't count as lists here, so a kind with nothing but maps and numbers has no heavy
        // form.
        var field = FieldsOf(kind).FirstOrDefault(field => field.PropertyType == typeof(string)
            || field.PropertyType is { IsGenericType: true } list && list.GetGenericTypeDefinition() == typeof(List<>));
        if (field == null)
            return null;
        var entry = field.PropertyType == typeof(string) ? null : field.PropertyType.GenericTypeArguments[0];
        for (var length = entry is null || entry == typeof(long) ? longest : ofRecords; length > 0; length /= 2)
        {
            var request = New(kind);
            field.SetValue(request, entry == null ? new string('\0', length) : Many(field.PropertyType, entry, length));
            var packed = new RpcEnd().Encode(request, null);
            if (ZeroPacking.Pack(packed).Length < room)
                return packed;
        }

        return null;
    }

    private static IList Many(Type list, Type entry, int length)
    {
        // A single entry is added again and again, which is enough for encoding and spares making
        // thousands of records. Strings need their own case, as they have no constructor without
        // parameters.
        var (made, one) = ((IList)Activator.CreateInstance(list)!, entry == typeof(string) ? "" : Activator.CreateInstance(entry));
        for (var i = 0; i < length; i++)
            made.Add(one);
        return made;
    }

    private static SprotoTypeBase AsHeard(SprotoTypeBase request)
    {
        var heard = New(request.GetType());
        try
        {
            heard.decode(request.encode());
            return heard;
        }
        catch (SprotoException)
        {
            // The same key twice in a map ends the connection before any rule hears of it.
            return New(request.GetType());
        }
    }

    /// <summary>Only who stands near is heard, and only about what this person has to say.</summary>
    private void Address(Npc_NpcInteract.request asked, NpcInteractArgInfo talk, NpcDefine npc)
    {
        asked.npcId = npc.ID;
        // Each line goes with the task it belongs to, and the pair is chosen as one: the ordinary
        // lines keep the task already in the request, the others bring the task that begins or
        // ends here.
        List<(long Line, long Task)> lines =
        [
            .. (npc.script ?? []).Select(line => ((long)line, talk.taskId)),
            .. (npc.beginTask ?? []).Select(begin => ((long)begin.scriptId, (long)begin.taskId)),
            .. world.Tables.Task.Where(task => task.endNpc == npc.ID).Select(task => ((long)task.endScript, (long)task.ID)),
        ];
        if (lines.Count > 0)
            (talk.scriptId, talk.taskId) = Any(lines);
        // Takes the first answer listed, by its picture if that number is above zero and by its
        // text otherwise.
        if (npc.topicArg is { Count: > 0 } topics
            && world.Tables.GetAnswerByID((int)Any(topics)) is { answerInfo: [var answer, ..] } question)
            (talk.answerId, talk.result) = (question.ID, answer.img > 0 ? answer.img : (long)answer.txt);
    }

    /// <summary>What the numbers of a remembered request stood for has long been given away.</summary>
    private void Refresh(SprotoTypeBase record, Player player)
    {
        foreach (var field in FieldsOf(record.GetType()))
        {
            // References that are zero or unset stay so, while lists and maps are always made
            // anew. Records inside are searched in the same way.
            var isReference = field.Name.Contains("index", StringComparison.OrdinalIgnoreCase)
                || field.Name.EndsWith("rid", StringComparison.OrdinalIgnoreCase);
            if (isReference && field.GetValue(record) is not (null or 0L) || field.PropertyType.IsGenericType)
                Fill(record, field, player, 0);
            else if (field.GetValue(record) is SprotoTypeBase inner)
                Refresh(inner, player);
        }
    }

    public void Remember(SprotoTypeBase request)
    {
        if (!_effective.TryGetValue(request.GetType(), out var known))
            _effective[request.GetType()] = known = [];
        // Once twelve are known, a new one replaces any of them by chance, so the store keeps
        // changing without growing.
        if (known.Count < Remembered)
            known.Add(request.encode());
        else
            known[_dice.Next(Remembered)] = request.encode();
    }

    /// <summary>
    /// An empty list throws, so callers check the count first or, like Listed, make sure that there
    /// is an entry.
    /// </summary>
    public T Any<T>(IReadOnlyList<T> all) => all[_dice.Next(all.Count)];

    private static SprotoTypeBase New(Type type) => (SprotoTypeBase)Activator.CreateInstance(type)!;

    private PropertyInfo[] FieldsOf(Type kind) => _fields.TryGetValue(kind, out var fields) ? fields
        : _fields[kind] =
            [.. kind.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).Where(field => field.CanWrite)];

    private SprotoTypeBase Fill(SprotoTypeBase record, Player player, int depth)
    {
        // A wild request leaves out about one field in twelve.
        foreach (var field in FieldsOf(record.GetType()).Where(_ => !_isWild || _dice.Next(12) > 0))
            Fill(record, field, player, depth);
        return record;
    }

    private void Fill(SprotoTypeBase record, PropertyInfo field, Player player, int depth)
    {
        // Null means that no value could be made, and the field stays as it was.
        if (Value(field.PropertyType, field.Name, player, depth) is { } value)
            field.SetValue(record, value);
    }

    private object? Value(Type type, string name, Player player, int depth)
    {
        if (type == typeof(long))
            return Number(name, player);
        if (type == typeof(bool))
            return _dice.Next(2) == 0;
        if (type == typeof(string))
            return _dice.Next(3) switch { 0 => Any(_codes), 1 => Any(Company).Role.name, _ => $"{Number(name, player)}" };
        // The limit ends types that contain themselves. A list costs one level more than a plain
        // record, since its entries are already one deeper.
        if (type.IsAssignableTo(typeof(SprotoTypeBase)))
            return depth > 3 ? null : Fill(New(type), player, depth + 1);
        if (!type.IsGenericType)
            return null;

        var made = Activator.CreateInstance(type)!;
        var first = (object?)null;
        // None to three entries. After the first, one in four repeats it, so that the same thing
        // is also named twice. The last type argument is the entry of a list or the value of a
        // map.
        for (var i = _dice.Next(4); i > 0; i--)
        {
            if ((first != null && _dice.Next(4) == 0 ? first : Value(type.GenericTypeArguments[^1], name, player, depth + 1))
                is not { } entry)
                continue;
            first ??= entry;
            if (made is IDictionary map)
                map[(long)i] = entry;
            else
                ((IList)made).Add(entry);
        }

        return made;
    }

    /// <summary>Mostly of something that there is, so that requests get past the first question.</summary>
    private long Number(string name, Player player)
    {
        // The tests below run from special to general, and the first that fits wins: "emailIndex"
        // must be caught before the test for "index" would take it for a thing in the bag.
        bool Speaks(string of) => name.Contains(of, StringComparison.OrdinalIgnoreCase);
        // One time in eight the numbers belong to somebody else in the company, unless requests
        // are honest.
        var owner = !IsHonest && _dice.Next(8) == 0 ? Any(Company) : player;
        // Four of twelve throws give a wild number; the other eight, and all throws of tame
        // requests, go on to the rules below.
        switch (_isWild ? _dice.Next(12) : -1)
        {
            // Values at the edges of number types: 1L << 32, for instance, is 0 once cut to an
            // int, and long.MinValue has no positive counterpart.
            case 0: return Any<long>([-_dice.Next(1, 100), int.MaxValue - _dice.Next(3), -int.MaxValue, 1L << 32, long.MinValue]);
            case 1: return Any(Any(_tables).Numbers);
            case 2: return _dice.Next(2000);
            case 3: return _dice.Next(4);
        }

        if ((Speaks("level") || Speaks("time") || Speaks("num") || Speaks("count")) && _dice.Next(4) == 0)
            return Any<long>([0, 1, 2, 10, 74, 900_000, int.MaxValue]);
        // The one standing exactly where the player stands, or else the first of the table.
        if (Speaks("npc"))
            return NeighbourOf(player).ID;
        if (name == "scriptId")
            return NeighbourOf(player).script is { Count: > 0 } lines ? Any(lines) : 0;
        // Of seven entries three are roles' numbers and two their friends' numbers, which sets the
        // odds.
        if (name.EndsWith("rid", StringComparison.OrdinalIgnoreCase) || name.EndsWith("uid", StringComparison.OrdinalIgnoreCase))
            return Any<long>([Any(Company).Role.rid, Any(Company).Role.rid, Any(Company).Role.rid, world.Friends.UidOf(Any(Company)),
                world.Friends.UidOf(Any(Company)), Market.FirstMerchant, People.FirstTraveller + People.PerMap * player.Role.map]);
        // The die applies to both index names, as "or" joins the pattern before && is evaluated.
        // Three in four of them go on to the rules for things.
        if (Speaks("unique") || Speaks("email") || name is "depotIndex" or "itemIndex" && _dice.Next(4) == 0)
            return Any(Listed(owner));
        // Names ending in "Id" mean a row of a table, not a pet that is owned: "petIndex" stops
        // here, "petId" goes on.
        if ((Speaks("pet") || Speaks("mm") || name is "index" or "ObjIndex" && _dice.Next(2) == 0)
            && !name.EndsWith("Id", StringComparison.Ordinal) && owner.Pets.Count > 0)
            return Any([.. owner.Pets.Keys]);
        if (Speaks("index") && owner.Items.Count > 0)
            return Any([.. owner.Items.Keys]);
        // Whole division leaves the group of a task's number.
        if (name is "taskId" or "taskGroup" && owner.Tasks.Count > 0)
            return Any([.. owner.Tasks.Keys]) / (name == "taskId" ? 1 : Tasks.StepsOfGroup);
        if (Speaks("date"))
            return world.Now() - _dice.Next(3) * Days.SecondsOfDay;
        if (Speaks("price"))
            return _dice.Next(10, 2000);
        // Tables with longer names come first, so the closer match has the first chance. Each
        // match is passed over half the time; if none is left, any table will do.
        if (name.EndsWith("id", StringComparison.OrdinalIgnoreCase) && _dice.Next(4) > 0)
            return Any((_tables.Where(table => name.StartsWith(table.Name, StringComparison.OrdinalIgnoreCase) && _dice.Next(2) == 0)
                .FirstOrDefault() is { Numbers: not null } named ? named : Any(_tables)).Numbers);
        return _dice.Next(12);
    }

    /// <summary>Somebody to talk to.</summary>
    private NpcDefine NeighbourOf(Player player) =>
        world.Tables.Npc.Find(npc => npc.map == player.Role.map && npc.x == player.Role.nowPos.x && npc.y == player.Role.nowPos.y)
            ?? world.Tables.Npc[0];

    /// <summary>Numbers under which goods, bounties, letters and places in depots are known.</summary>
    private List<long> Listed(Player player)
    {
        // The first four sources belong to the whole world, the last three to the given player. If
        // the chosen one is empty, 1 stands in, so the result can be passed to Any.
        List<long> all = _dice.Next(7) switch
        {
            0 => [.. world.Market.Goods.TakeLast(30).Select(good => good.Index)],
            1 => [.. world.Bounties.All.TakeLast(30).Select(bounty => bounty.Info.uniqueIndex)],
            2 => [.. world.Errands.All.Select(errand => errand.Info.uniqueIndex)],
            3 => [.. world.Letters.All.Values.SelectMany(letters => letters.TakeLast(3)).Select(letter => letter.Text.msgUniqueIndex)],
            4 => [.. player.DayTasks.Keys],
            5 => [.. player.Mails.Select(mail => mail.emailIndex)],
            _ => [.. player.Depot.Items.Keys, .. player.Depot.Pets.Keys],
        };
        return all.Count > 0 ? all : [1];
    }
}
