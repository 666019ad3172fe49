/*
 * Turns records into JSON and back through System.Text.Json, with the special cases held in one
 * shared set of options. The public methods hand over to the serializer, which has KeepFields
 * adjust the contract of a type when it first meets it and then reuses the result. Record types
 * get their members tied to presence bits, and converters for byte arrays and keyed maps. Other
 * types go to LeaveGapsOut, which makes nulls in the input disappear.
 */
using System.Buffers;
using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace SprotoType;

/// <summary>Records as JSON: members are named like the fields and count as present when they are there.</summary>
public static class SprotoJson
{
    private static readonly JsonSerializerOptions _options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        IncludeFields = true,
        MaxDepth = 512,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFields } },
    };

    public static T Read<T>(string json) => (T)Read(json, typeof(T));

    /// <summary>
    /// The JSON literal null deserializes to a null reference, which becomes an exception here, so
    /// callers never receive null.
    /// </summary>
    public static object Read(string json, Type type) =>
        JsonSerializer.Deserialize(json, type, _options) ?? throw new JsonException("null is no record");

    /// <summary>
    /// The contract is that of T, not of the value's runtime type: a record passed as its base
    /// class loses the members of its own class. The overload below goes by GetType().
    /// </summary>
    public static string Write<T>(T value) => JsonSerializer.Serialize(value, _options);

    public static void Write(object value, IBufferWriter<byte> into)
    {
        // A writer that is passed in follows its own options, so encoder and depth are repeated
        // here to get the same text as from the string overload.
        using var writer = new Utf8JsonWriter(into, new() { Encoder = _options.Encoder, MaxDepth = _options.MaxDepth });
        JsonSerializer.Serialize(writer, value, value.GetType(), _options);
    }

    private static void KeepFields(JsonTypeInfo type)
    {
        if (!type.Type.IsSubclassOf(typeof(SprotoTypeBase)))
        {
            LeaveGapsOut(type);
            return;
        }

        var number = 0;
        // The loop removes from type.Properties, so it walks a copy.
        foreach (var property in type.Properties.ToList())
        {
            // Computed members such as MessageTag and IsAnswer are no fields: they leave the JSON
            // and use up no number.
            if (property.Set == null)
            {
                type.Properties.Remove(property);
                continue;
            }

            // The number has to equal the presence bit that the record sets for this property, so
            // settable properties must stand in the order of their bits. The copy gives each
            // lambda its own number instead of the final count.
            var field = number++;
            property.ShouldSerialize = (record, _) => ((SprotoTypeBase)record).IsPresent(field);
            if (property.PropertyType == typeof(byte[]))
                property.CustomConverter = new BytesAsText();
            if (((PropertyInfo)property.AttributeProvider!).GetCustomAttribute<MapKeyAttribute>() is { } key)
            {
                var map = typeof(MapAsList<,>).MakeGenericType(property.PropertyType.GetGenericArguments());
                property.CustomConverter = (JsonConverter)Activator.CreateInstance(map, key.Field)!;
            }
        }
    }

    /// <summary>A null neither takes the place of what a record begins with, nor one in a list or a dictionary.</summary>
    private static void LeaveGapsOut(JsonTypeInfo type)
    {
        foreach (var property in type.Properties.Where(property => !property.PropertyType.IsValueType))
        {
            // Setting is skipped for null, so the value from the constructor or initializer stays.
            if (property.Set is { } set)
                property.Set = (record, value) =>
                {
                    if (value != null)
                        set(record, value);
                };
        }

        // The last type argument is the element of a list or the value of a dictionary; value
        // types are left alone.
        if (type.Kind is not (JsonTypeInfoKind.Enumerable or JsonTypeInfoKind.Dictionary) || !type.Type.IsGenericType
            || type.Type.GetGenericArguments()[^1].IsValueType)
            return;
        type.OnDeserialized = collection =>
        {
            if (collection is IDictionary map && map.Values.Cast<object?>().Contains(null))
            {
                foreach (var key in map.Keys.Cast<object>().Where(key => map[key] == null).ToList())
                    map.Remove(key);
            }
            else if (collection is IList { IsReadOnly: false, IsFixedSize: false } list && list.Contains(null))
            {
                // Backwards, so that a removal doesn't shift entries still to be checked.
                for (var i = list.Count - 1; i >= 0; i--)
                {
                    if (list[i] == null)
                        list.RemoveAt(i);
                }
            }
        };
    }

    private sealed class BytesAsText : JsonConverter<byte[]>
    {
        /// <summary>
        /// Accepts "AB" as well as [65,66]; both give the bytes 65 and 66. Without this converter,
        /// a string would be read as Base64.
        /// </summary>
        public override byte[]? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String ? System.Text.Encoding.UTF8.GetBytes(reader.GetString()!)
                : [.. JsonSerializer.Deserialize<List<byte>>(ref reader, options)!];

        public override void Write(Utf8JsonWriter writer, byte[] value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }

    /// <summary>Written as on the wire; others write an object with the keys as its members.</summary>
    private sealed class MapAsList<K, T>(string keyField) : JsonConverter<Dictionary<K, T>> where K : notnull
    {
        /// <summary>
        /// The getter becomes a delegate once for each converter, which spares reflection for every
        /// record. The named property has to return K.
        /// </summary>
        private readonly Func<T, K> _key = typeof(T).GetProperty(keyField)!.GetMethod!.CreateDelegate<Func<T, K>>();

        /// <summary>
        /// An array takes its keys from the records, and ToDictionary throws if two are equal. An
        /// object takes them from its member names.
        /// </summary>
        public override Dictionary<K, T>? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.StartArray
                ? JsonSerializer.Deserialize<List<T>>(ref reader, options)!.ToDictionary(_key)
                : JsonSerializer.Deserialize<Dictionary<K, T>>(ref reader, options);

        public override void Write(Utf8JsonWriter writer, Dictionary<K, T> value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value.Values.ToList(), options);
    }
}
