using System.Buffers.Binary;
using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>A sound as its file has it, ogg (vorbis) or wav; the backend decodes it.</summary>
public sealed class AudioClip
{
    public string Name = "";
    public float Length;

    /// <summary>A round, such as "4.3 72 0.5", tells from which second to which loops play, and at what part of their height; else they
    /// play all of it, as it is.</summary>
    internal AudioClip(string name, SKData data, string? round = null)
    {
        Name = name;
        Data = data;
        Length = Measure(data.Span);
        if (round?.Split(' ') is { } points)
            Round = (Number(points[0]), Number(points[1]), (float)Number(points[2]));

        static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    }

    internal SKData Data { get; }

    internal (double From, double To, float Height) Round { get; } = (0, double.PositiveInfinity, 1);

    /// <summary>All of a wav, once it has been heard.</summary>
    internal ClipPart? Whole { get; set; }

    internal bool IsVorbis => Data.Span[0] == 'O';

    private static float Measure(ReadOnlySpan<byte> data)
    {
        if (data.StartsWith("OggS"u8))
            return MeasureOgg(data);
        if (data.StartsWith("RIFF"u8) && Chunk(data, "fmt "u8) is { Length: >= 12 } format
            && BinaryPrimitives.ReadUInt32LittleEndian(format[8..]) is > 0 and var bytesPerSecond)
            return (float)Chunk(data, "data"u8).Length / bytesPerSecond;
        throw new InvalidDataException("neither an ogg nor a wav file");
    }

    private static float MeasureOgg(ReadOnlySpan<byte> data)
    {
        var head = data.IndexOf("\u0001vorbis"u8);
        var lastPage = data.LastIndexOf("OggS"u8);
        if (head < 0 || head + 16 > data.Length || lastPage + 14 > data.Length
            || BinaryPrimitives.ReadUInt32LittleEndian(data[(head + 12)..]) is not (> 0 and var rate))
            throw new InvalidDataException("no vorbis sound");
        return Math.Max(0, BinaryPrimitives.ReadInt64LittleEndian(data[(lastPage + 6)..])) / (float)rate;
    }

    private static ReadOnlySpan<byte> Chunk(ReadOnlySpan<byte> data, ReadOnlySpan<byte> name)
    {
        for (var at = 12; at + 8 <= data.Length;)
        {
            var size = BinaryPrimitives.ReadUInt32LittleEndian(data[(at + 4)..]);
            var body = data[(at + 8)..];
            if (data[at..].StartsWith(name))
                return body[..(int)Math.Min(size, body.Length)];
            at = (int)Math.Min(data.Length, at + 8 + size + size % 2);
        }
        return [];
    }
}
