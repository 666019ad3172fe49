/*
 * Times this codec against Protobuf on the same 100 characters. NewRole fills each record by
 * reflection, Copy carries it over into the Protobuf messages, and Measure yields its own time
 * with the rival's as the limit, so a figure is held when this codec is no slower. Both sides
 * decode their bytes once before the timing starts, and a mismatch there ends the run with an
 * exception. Fill and FillList call each other to build nested records.
 */
using System.Collections;
using Google.Protobuf;
using SprotoType;

namespace Benchmarks;

/// <summary>A push of 100 characters against another widely used codec with the same data, run in turns.</summary>
public sealed class MessageCodec : IBenchmark
{
    public IEnumerable<Figure> Measure()
    {
        var push = new Role_RoleInfoList.request { roleAttr = [.. Enumerable.Range(1, 100).Select(NewRole)] };
        var rival = new Rival.RoleList();
        rival.RoleAttr.AddRange(push.roleAttr.Select(r => (Rival.RoleAttr)Copy(r, new Rival.RoleAttr())));

        var (ownBytes, rivalBytes) = (push.encode(), rival.ToByteArray());
        if (new Role_RoleInfoList.request(ownBytes).roleAttr.OrEmpty().Count != 100
            || !Rival.RoleList.Parser.ParseFrom(rivalBytes).Equals(rival))
            throw new InvalidOperationException("The two codecs don't hold the same");

        var (decode, rivalDecode) =
            InTurns(() => new Role_RoleInfoList.request(ownBytes), () => Rival.RoleList.Parser.ParseFrom(rivalBytes));
        yield return new("decoding 100 characters (limit: Google.Protobuf)", decode, rivalDecode, "ms");
        var (encode, rivalEncode) = InTurns(() => push.encode(), () => rival.ToByteArray());
        yield return new("encoding 100 characters (limit: Google.Protobuf)", encode, rivalEncode, "ms");
    }

    /// <summary>
    /// Each of the 40 rounds gives 50 runs to one side and then 50 to the other, so a slow spell of
    /// the machine falls on both. What counts is the quickest of 2000 runs each.
    /// </summary>
    private static (double Own, double Rival) InTurns(Action own, Action rival)
    {
        var (a, b) = (double.MaxValue, double.MaxValue);
        for (var i = 0; i < 40; i++)
        {
            a = Math.Min(a, Program.Quickest(50, own));
            b = Math.Min(b, Program.Quickest(50, rival));
        }

        return (a, b);
    }

    internal static RoleAttr NewRole(int n)
    {
        // The character's number is the seed, so the dice fall alike in each run, whatever the
        // command line says.
        var random = new Random(n);
        return (RoleAttr)Fill(new RoleAttr(), random, 0);
    }

    /// <summary>Two of three fields, as a character in full view has them: mostly small numbers, a few large ones and texts.</summary>
    private static object Fill(object record, Random random, int depth)
    {
        // The filter rolls lazily, between the rolls for the values; a ToList here would change
        // the data. Depth ends the recursion: records nest down to depth 2, while lists of records
        // are filled only at depth 0.
        foreach (var p in record.GetType().GetProperties().Where(p => p.CanWrite && random.Next(3) > 0))
        {
            if (p.PropertyType == typeof(long))
                p.SetValue(record, random.Next(4) == 0 ? random.NextInt64(1L << 40) : random.Next(5000));
            else if (p.PropertyType == typeof(bool))
                p.SetValue(record, random.Next(2) == 0);
            else if (p.PropertyType == typeof(string))
                p.SetValue(record, "晨光旅人" + random.Next(1000));
            else if (p.PropertyType == typeof(List<long>))
                p.SetValue(record, Enumerable.Range(0, 4).Select(_ => (long)random.Next(100_000)).ToList());
            else if (p.PropertyType.IsSubclassOf(typeof(SprotoTypeBase)) && depth < 2)
                p.SetValue(record, Fill(Activator.CreateInstance(p.PropertyType)!, random, depth + 1));
            else if (depth < 1 && p.PropertyType.IsGenericType && p.PropertyType.GetGenericArguments()[^1] is var type
                && type.IsSubclassOf(typeof(SprotoTypeBase)))
                FillList(record, p, type, random, depth);
        }

        return record;
    }

    private static void FillList(object record, System.Reflection.PropertyInfo p, Type type, Random random, int depth)
    {
        var values = Activator.CreateInstance(p.PropertyType)!;
        for (var i = 1; i <= 3; i++)
        {
            var item = Fill(Activator.CreateInstance(type)!, random, depth + 1);
            if (values is IDictionary map)
            {
                // Set after Fill, which may have skipped the key field or rolled another number,
                // so that item and map agree on the keys 1 to 3.
                type.GetProperty(((MapKeyAttribute)p.GetCustomAttributes(typeof(MapKeyAttribute), false)[0]).Field)!.SetValue(item,
                    (long)i);
                // Without the cast a boxed int would arrive, which a map with long keys refuses.
                map.Add((long)i, item);
            }
            else
            {
                ((IList)values).Add(item);
            }
        }

        p.SetValue(record, values);
    }

    private static object Copy(object from, object to)
    {
        foreach (var p in from.GetType().GetProperties().Where(p => p.CanWrite))
        {
            var has = from.GetType().GetProperty("Has" + char.ToUpperInvariant(p.Name[0]) + p.Name[1..])!;
            if (!(bool)has.GetValue(from)!)
                continue;
            // Names match but for case, or with an underscore added. Single throws if no property
            // or more than one fits, so a field unknown to the rival stops the benchmark.
            var target = to.GetType().GetProperties()
                .Single(t => t.Name.Equals(p.Name, StringComparison.OrdinalIgnoreCase)
                    || t.Name.Equals(p.Name + "_", StringComparison.OrdinalIgnoreCase));
            var value = p.GetValue(from)!;
            if (value is SprotoTypeBase)
            {
                target.SetValue(to, Copy(value, Activator.CreateInstance(target.PropertyType)!));
            }
            else if (value is not string and IEnumerable many)
            {
                // Protobuf's repeated fields have no setter, so the existing list is filled in
                // place. Of a map only the values go over, as each holds its key itself.
                var list = (IList)target.GetValue(to)!;
                foreach (var item in value is IDictionary map ? map.Values : many)
                    list.Add(item is SprotoTypeBase ? Copy(item, Activator.CreateInstance(target.PropertyType.GetGenericArguments()[0])!)
                        : item);
            }
            else
            {
                target.SetValue(to, value);
            }
        }

        return to;
    }
}
