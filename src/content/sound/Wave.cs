using System.Buffers.Binary;
using NVorbis;

namespace Content;

/// <summary>Sound, one channel. In what we make ourselves, what rings beyond the end goes on at the beginning, so that music can go
/// round.</summary>
internal sealed class Wave(float[] samples, int rate)
{
    private const int OwnRate = 22050, HeaderLength = 44;

    private readonly Random _dice = new(1);

    public Wave(double seconds)
        : this(new float[(int)(seconds * OwnRate)], OwnRate) { }

    /// <summary>What has been recorded, from one second to another. What ends before the file does fades out.</summary>
    public static Wave Read(string file, double from, double to)
    {
        using var reader = new VorbisReader(file);
        var sides = new float[reader.TotalSamples * reader.Channels];
        reader.ReadSamples(sides);
        int Sample(double second) => (int)Math.Min(reader.TotalSamples, second * reader.SampleRate);
        float[] heard = [.. sides.Chunk(reader.Channels).Take(Sample(from)..Sample(to)).Select(side => side.Average())];
        var fade = Sample(to) < reader.TotalSamples ? Math.Min(heard.Length, reader.SampleRate / 100) : 0;
        for (var i = 0; i < fade; i++)
            heard[^(i + 1)] *= i / (float)fade;
        return new(heard, reader.SampleRate);
    }

    /// <summary>A string is a short noise that goes round and softens.</summary>
    public void Pluck(double at, double note, double loudness, double lasts)
    {
        var length = rate / (440 * Math.Pow(2, (note - 69) / 12));
        var (ring, soft) = (new double[(int)length], 0.0);
        for (var i = 0; i < ring.Length; i++)
            ring[i] = soft = 0.5 * (soft + _dice.NextDouble() * 2 - 1);
        var middle = ring.Average();
        ring = Array.ConvertAll(ring, value => value - middle);

        // The string has whole steps, and softening takes half a one; the rest of its pitch comes from reading between them.
        var (place, part, last, now, pace) = (0, 1.0, 0.0, 0.0, (ring.Length + 0.5) / length);
        Add(at, lasts, (_, left) =>
        {
            for (; part >= 1; part--, place = (place + 1) % ring.Length)
                (last, now) = (now, ring[place] = 0.996 * 0.5 * (ring[place] + ring[(place + 1) % ring.Length]));
            var heard = last + part * (now - last);
            part += pace;
            return heard * 2 * loudness * Math.Min(1, left * 4);
        });
    }

    /// <summary>A dull blow: a tone that falls, with some noise.</summary>
    public void Thump(double at, double loudness, double lasts) => Add(at, lasts, (i, left) =>
    {
        var time = i / (double)rate;
        return loudness * left * left
            * (Math.Sin(2 * Math.PI * (60 * time + 4 * (1 - Math.Exp(-30 * time)))) + 0.3 * (_dice.NextDouble() * 2 - 1));
    });

    /// <summary>Metal and glass ring in tones that don't fit each other.</summary>
    public void Ring(double at, double note, double loudness, double lasts)
    {
        var pitch = 440 * Math.Pow(2, (note - 69) / 12);
        Add(at, lasts,
            (i, left) =>
                loudness * left * left * left
                    * new[] { 1, 2.76, 5.4 }.Select((part, n) => Math.Sin(2 * Math.PI * pitch * part * i / rate) / (n + 1)).Sum());
    }

    /// <summary>Wind, water and fire.</summary>
    public void Rush(double at, double loudness, double lasts)
    {
        var soft = 0.0;
        Add(at, lasts, (_, left) => loudness * 4 * Math.Sin(Math.PI * left) * (soft += 0.12 * (_dice.NextDouble() * 2 - 1 - soft)));
    }

    /// <summary>Nearly as LUFS measure it, from two speakers: the loudest 0.4 seconds of a sound, or the whole of a tune. High tones are
    /// heard better than deep ones.</summary>
    public double Loudness()
    {
        const double longestSound = 10, moment = 0.4;
        var window = (int)(samples.Length > longestSound * rate ? samples.Length : moment * rate);
        var (below, power) = (new double[4], new double[samples.Length]);
        var (sum, most) = (0.0, 0.0);
        for (var i = 0; i < samples.Length; i++)
        {
            var heard = Above(1, 38, Above(0, 38, samples[i]));
            heard += 0.65 * Above(3, 800, Above(2, 800, heard));
            sum += (power[i] = heard * heard) - (i < window ? 0 : power[i - window]);
            most = Math.Max(most, sum);
        }

        return 10 * Math.Log10(2 * most / window) - 0.7;

        double Above(int filter, double pitch, double sample) =>
            sample - (below[filter] += (1 - Math.Exp(-2 * Math.PI * pitch / rate)) * (sample - below[filter]));
    }

    /// <summary>As a file of the usual kind, so loud.</summary>
    public byte[] Write(double loudness)
    {
        var gain = Math.Min(0.8 / samples.Max(Math.Abs), Math.Pow(10, (loudness - Loudness()) / 20));
        var file = new byte[HeaderLength + 2 * samples.Length];
        void Word(int at, string text) => System.Text.Encoding.ASCII.GetBytes(text, file.AsSpan(at));
        void Number(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
        Word(0, "RIFF");
        Number(4, file.Length - 8);
        Word(8, "WAVEfmt ");
        Number(16, 16);
        Number(20, 1 | 1 << 16);
        Number(24, rate);
        Number(28, 2 * rate);
        Number(32, 2 | 16 << 16);
        Word(36, "data");
        Number(40, 2 * samples.Length);
        for (var i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(HeaderLength + 2 * i), (short)(short.MaxValue * gain * samples[i]));
        return file;
    }

    /// <summary>The maker of the samples takes the number of each, and how much of the sound is left, from 1 to 0.</summary>
    private void Add(double at, double lasts, Func<int, double, double> sample)
    {
        var (from, count) = ((int)(at * rate), (int)(lasts * rate));
        for (var i = 0; i < count; i++)
            samples[(from + i) % samples.Length] += (float)sample(i, 1 - i / (double)count);
    }
}
