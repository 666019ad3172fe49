using System.Collections;
using System.Reflection;

namespace Server;

/// <summary>Messages as they travel. A list that outgrows a frame goes in parts.</summary>
internal static class Parcels
{
    /// <summary>The encryption fills up its last block, and a number follows.</summary>
    private const int Longest = Frame.Longest - 16;

    /// <summary>So many roles mostly fit into a frame.</summary>
    private const int Crowd = 200;

    private static readonly RpcEnd _line = new();

    public static List<byte[]> Pack(SprotoTypeBase message, long? session)
    {
        if (message is Role_RoleInfoList.request { roleAttr: { Count: > Crowd } crowd })
            return [.. crowd.Chunk(Crowd).SelectMany(some => Pack(new Role_RoleInfoList.request { roleAttr = [.. some] }, session))];
        message = message switch
        {
            Item_ItemInfo.request { itemInfo: { } items } told =>
                new Item_ItemInfo.request
                {
                    itemInfo = items.ToDictionary(item => item.Key, item => Emptied.Mark(item.Value)),
                    rid = told.rid,
                },
            Role_RoleInfo.request { roleAttr: { } role } => new Role_RoleInfo.request { roleAttr = Emptied.Mark(role) },
            Pet_PetInfo.request { petInfo: { } pets } =>
                new Pet_PetInfo.request { petInfo = pets.ToDictionary(pet => pet.Key, pet => Emptied.Mark(pet.Value)) },
            _ => message,
        };
        var packet = _line.Encode(new GateMessage.request { content = [new() { networkMessage = _line.Encode(message, session) }] },
            null);
        if (packet.Length <= Longest || Halve(message) is not var (first, second))
            return [packet];
        // Clients add what they are told to what they know; but an answer comes once, so its list ends early.
        return message.IsAnswer ? Pack(first, session) : [.. Pack(first, session), .. Pack(second, session)];
    }

    /// <summary>The same record twice, each time with one half of its longest list, which
    /// may lie in a record inside; none without such a list.</summary>
    private static (SprotoTypeBase, SprotoTypeBase)? Halve(SprotoTypeBase message)
    {
        var fields = message.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.CanWrite)
            .Select(field => (Field: field, Value: field.GetValue(message))).ToList();
        var (longest, list) = fields.Where(field => field.Value is ICollection { Count: > 1 } and not byte[])
            .DefaultIfEmpty().MaxBy(field => ((ICollection?)field.Value)?.Count);
        if (list != null)
            return (With(longest, Part((ICollection)list, isFirst: true)), With(longest, Part((ICollection)list, isFirst: false)));
        foreach (var (field, value) in fields)
        {
            if (value is SprotoTypeBase inner && Halve(inner) is var (first, second))
                return (With(field, first), With(field, second));
        }

        return null;

        SprotoTypeBase With(PropertyInfo field, object value)
        {
            var copy = ((SprotoTypeBase)Activator.CreateInstance(message.GetType())!).Take(message);
            field.SetValue(copy, value);
            return copy;
        }
    }

    private static object Part(ICollection whole, bool isFirst)
    {
        var half = whole.Count / 2;
        var places = isFirst ? ..half : half..;
        if (whole is not IDictionary map)
        {
            var list = (IList)Activator.CreateInstance(whole.GetType())!;
            foreach (var entry in whole.Cast<object>().Take(places))
                list.Add(entry);
            return list;
        }

        var part = (IDictionary)Activator.CreateInstance(whole.GetType())!;
        foreach (var key in map.Keys.Cast<object>().Take(places))
            part.Add(key, map[key]);
        return part;
    }
}
