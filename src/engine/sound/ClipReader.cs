using System.Runtime.InteropServices;
using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Some sound as the card takes it, valid until the next piece.</summary>
internal readonly record struct ClipPart(SDL_AudioSpec Form, ReadOnlyMemory<byte> Data)
{
    /// <summary>In bytes.</summary>
    public int Second => Form.freq * Form.channels * (int)SDL_AUDIO_BYTESIZE(Form.format);
}

/// <summary>What a clip sounds like. A loop has no end, unless there is nothing to hear in it.</summary>
internal static unsafe class ClipReader
{
    private const double PieceLength = 0.5;                                // seconds

    public static IEnumerator<ClipPart> Read(AudioClip clip, bool loop) => clip.IsVorbis ? Decode(clip, loop) : Repeat(clip, loop);

    private static IEnumerator<ClipPart> Decode(AudioClip clip, bool loop)
    {
        var (from, to, height) = clip.Round;
        float[] ring = [];                                                 // what still sounds of a round when the next one begins
        for (var isHeard = true; isHeard;)
        {
            // A new one for each round: there are files in which it doesn't find its way back.
            using var reader = new VorbisReader(clip.Data.AsStream());
            var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = reader.Channels, freq = reader.SampleRate };
            var piece = new byte[(int)(PieceLength * form.freq) * form.channels * sizeof(float)];
            Span<float> Samples(long most) =>
                MemoryMarshal.Cast<byte, float>(piece.AsSpan())[..(int)Math.Min(most, piece.Length / sizeof(float))];
            for (long count, left = (long)(from * form.freq) * form.channels; left > 0; left -= count)
            {
                count = reader.ReadSamples(Samples(left));
                if (count == 0)
                    yield break;
            }

            isHeard = false;
            var all = (long)((to - from) * form.freq * form.channels);
            for (int count; (count = reader.ReadSamples(Samples(all))) > 0; all -= count)
            {
                var heard = Samples(count);
                for (var i = 0; i < ring.Length && i < count; i++)
                    heard[i] += ring[i] * (1 - i / (float)ring.Length);
                for (var i = 0; i < count; i++)
                    heard[i] *= height;
                (ring, isHeard) = ([], loop);
                yield return new(form, piece.AsMemory(0, count * sizeof(float)));
            }

            ring = new float[piece.Length / sizeof(float)];
            ring = ring[..reader.ReadSamples(ring)];
        }
    }

    private static IEnumerator<ClipPart> Repeat(AudioClip clip, bool loop)
    {
        clip.Whole ??= Load(clip);
        do
            yield return clip.Whole.Value;
        while (loop && clip.Whole.Value.Data.Length > 0);
    }

    private static ClipPart Load(AudioClip clip)
    {
        SDL_AudioSpec form;
        byte* data;
        uint length;
        if (!SDL_LoadWAV_IO(SDL_IOFromConstMem(clip.Data.Data, (nuint)clip.Data.Size), true, &form, &data, &length))
            throw new InvalidDataException(SDL_GetError());
        var whole = new ReadOnlySpan<byte>(data, (int)length).ToArray();
        SDL_free(data);
        return new(form, whole);
    }
}
