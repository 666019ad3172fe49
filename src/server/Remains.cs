using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Server;

/// <summary>Reads kept texts that have a fault, without whatever can't be read in them.</summary>
internal static class Remains
{
    private static readonly JsonDocumentOptions _plain = new() { AllowTrailingCommas = true, MaxDepth = 512 };

    /// <summary>Set in each record around something that is missing, where it has a property of this name.</summary>
    private const string Mark = nameof(Listing.IsDamaged);

    /// <summary>None where nothing is left. Whatever is missing is named, by its place in the text. If there is a second copy of the text
    /// that can be read, nothing is.</summary>
    public static object? Read(string text, Type type, Action<string> lost, Func<string?>? copy = null)
    {
        if (TryRead(text, type) is { } whole)
            return whole;
        if (copy?.Invoke() is { } other && TryRead(other, type) is { } saved)
            return saved;
        if (Parse(text, lost) is not { } rest || Whole(rest) is not { } kept)
        {
            lost("");
            return null;
        }

        return kept;

        object? Whole(JsonNode node)
        {
            if (node is JsonObject or JsonArray)
                Thin(node, "", part => TryRead(part.ToJsonString(), type) != null, lost);
            return TryRead(node.ToJsonString(), type);
        }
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

    /// <summary>Of a text that breaks off, or goes on with nonsense, what stands before.</summary>
    private static JsonNode? Parse(string text, Action<string> lost)
    {
        try
        {
            return JsonNode.Parse(text, documentOptions: _plain);
        }
        catch (JsonException)
        {
            try
            {
                var beginning = JsonNode.Parse(Beginning(text), documentOptions: _plain);
                lost($" after {beginning?.ToJsonString().Length} signs");
                for (var last = beginning; last is JsonObject or JsonArray;)
                {
                    var inner = last is JsonArray list ? list.LastOrDefault() : last.AsObject().LastOrDefault().Value;
                    if (last is JsonObject cut)
                        cut[Mark] = true;
                    last = inner;
                }

                return beginning;
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    private static string Beginning(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var reader = new Utf8JsonReader(bytes, isFinalBlock: false, new(new() { AllowTrailingCommas = true, MaxDepth = _plain.MaxDepth }));
        var (open, end, isNamed) = (new Stack<char>(), 0, false);
        try
        {
            while (reader.Read())
            {
                if (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray)
                    open.Push(reader.TokenType == JsonTokenType.StartObject ? '}' : ']');
                else if (reader.TokenType is JsonTokenType.EndObject or JsonTokenType.EndArray)
                    open.Pop();
                (end, isNamed) = ((int)reader.BytesConsumed, reader.TokenType == JsonTokenType.PropertyName);
            }
        }
        catch (JsonException)
        {
            // What was read until then is the beginning.
        }

        return Encoding.UTF8.GetString(bytes, 0, end) + (isNamed ? "null" : "") + string.Concat(open);
    }
}
