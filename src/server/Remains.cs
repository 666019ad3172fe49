using System.Text.Json.Nodes;

namespace Server;

/// <summary>Reads kept texts whose type has changed, without whatever doesn't fit it any more.</summary>
internal static class Remains
{
    /// <summary>Set in each record around something that is missing, where it has a property of this name.</summary>
    private const string Mark = nameof(Listing.IsDamaged);

    public static bool IsText(string text) => TryRead(text, typeof(JsonNode)) != null;

    /// <summary>None where nothing is left. Whatever is missing is named, by its place in the text.</summary>
    public static object? Read(string text, Type type, Action<string> lost)
    {
        if (TryRead(text, type) is { } whole)
            return whole;
        var rest = TryRead(text, typeof(JsonNode)) as JsonNode;
        if (rest is JsonObject or JsonArray)
            Thin(rest, "", part => TryRead(part.ToJsonString(), type) != null, lost);
        if (rest != null && TryRead(rest.ToJsonString(), type) is { } kept)
            return kept;
        lost("");
        return null;
    }

    private static object? TryRead(string text, Type type)
    {
        try
        {
            return SprotoJson.Read(text, type);
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            return null;
        }
    }

    /// <summary>Takes out what makes the whole unreadable. Each part is tried by itself, in a text that has nothing else.</summary>
    private static void Thin(JsonNode node, string at, Func<JsonNode, bool> isReadable, Action<string> lost)
    {
        if (node is JsonObject map)
        {
            foreach (var (name, part) in map.ToList())
                ThinPart(part, $"{at}.{name}", inner => new JsonObject { [name] = inner }, () => map.Remove(name));
            if (isReadable(new JsonObject { [Mark] = true }))
                map[Mark] = true;
        }
        else if (node is JsonArray list)
        {
            foreach (var (i, part) in list.Index().Reverse().ToList())
                ThinPart(part, $"{at}[{i}]", inner => new JsonArray(inner), () => list.RemoveAt(i));
        }

        void ThinPart(JsonNode? part, string place, Func<JsonNode?, JsonNode> alone, Action takeOut)
        {
            if (isReadable(alone(part?.DeepClone())))
                return;
            if (part is JsonObject or JsonArray && isReadable(alone(part is JsonObject ? new JsonObject() : new JsonArray())))
            {
                Thin(part, place, inner => isReadable(alone(inner)), lost);
                if (isReadable(alone(part.DeepClone())))
                    return;
            }

            takeOut();
            if (!place.EndsWith($".{Mark}", StringComparison.Ordinal))
                lost(place);
        }
    }
}
