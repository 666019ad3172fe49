/*
 * Turns a clip into bytes in the layout that Form describes, piece by piece and without end.
 * Vorbis is either decoded in steps or, like WAV, held whole in memory. From the streamed kind an
 * empty piece marks the end of a round and the call after it begins anew; the decoded kind hands
 * out its whole array each time, with no mark between rounds.
 */
using System.Runtime.InteropServices;
using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>What a clip sounds like, over and over again.</summary>
internal abstract class ClipData
{
    public SDL_AudioSpec Form { get; protected init; }

    /// <summary>In bytes.</summary>
    public int Second => Form.freq * Form.channels * (int)SDL_AUDIO_BYTESIZE(Form.format);

    /// <summary>The next piece, valid until the one after it.</summary>
    public abstract ReadOnlySpan<byte> Next();
}

/// <summary>Decoded as it is asked for.</summary>
internal sealed class StreamedClip : ClipData
{
    private readonly VorbisReader _reader;
    private readonly float[] _piece;

    public StreamedClip(AudioClip clip)
    {
        _reader = new(clip.Data.AsStream());
        // Dividing first keeps whole frames: 44100 Hz in stereo gives 2205 * 2 = 4410 floats, a
        // twentieth of a second.
        _piece = new float[_reader.SampleRate / 20 * _reader.Channels];
        Form = new() { format = SDL_AUDIO_F32, channels = _reader.Channels, freq = _reader.SampleRate };
    }

    public override ReadOnlySpan<byte> Next()
    {
        var count = _reader.ReadSamples(_piece);
        if (count > 0)
            return MemoryMarshal.AsBytes(_piece.AsSpan(0, count));
        _reader.SeekTo(0);
        return default;
    }
}

/// <summary>Decoded once, for all who play it.</summary>
internal sealed unsafe class DecodedClip : ClipData
{
    private readonly byte[] _all;

    public DecodedClip(AudioClip clip)
    {
        if (clip.IsVorbis)
        {
            var (music, all) = (new StreamedClip(clip), new MemoryStream());
            // Ends at the empty piece after the first round; read past it, the music would start
            // over.
            while (music.Next() is { Length: > 0 } piece)
                all.Write(piece);
            (Form, _all) = (music.Form, all.ToArray());
            return;
        }

        SDL_AudioSpec form;
        byte* data;
        uint length;
        if (!SDL_LoadWAV_IO(SDL_IOFromConstMem(clip.Data.Data, (nuint)clip.Data.Size), true, &form, &data, &length))
            throw new InvalidDataException(SDL_GetError());
        (Form, _all) = (form, new ReadOnlySpan<byte>(data, (int)length).ToArray());
        // The buffer is SDL's, so it is freed once ToArray has copied it.
        SDL_free(data);
    }

    public override ReadOnlySpan<byte> Next() => _all;
}
