using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The window's ear. Each voice is a stream that SDL mixes into whatever output the player has chosen. How long a voice plays is told by
/// the clock, with or without a card.
/// </summary>
internal sealed unsafe partial class SoundCard(Func<double> now)
{
    private const float LongestDecoded = 10;
    private const double AtOnce = 0.03, BetweenLooks = 2;                  // seconds

    private readonly List<Voice> _voices = [];
    private readonly ConditionalWeakTable<AudioClip, DecodedClip> _decoded = [];
    private SDL_AudioDeviceID _device;
    private bool _opened;
    private double _renewed = double.PositiveInfinity;

    /// <summary>On Linux. A sound server that starts anew shall find its card free, so nothing else is tried once there was one.</summary>
    private string _drivers = "pulseaudio,alsa";

    public void Open()
    {
        if (_opened)
            return;
        _opened = true;
        if (OperatingSystem.IsLinux())
        {
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _drivers);
            SilenceSystem();
        }

        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return;
        _device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        _drivers = SDL_GetCurrentAudioDriver() ?? _drivers;
    }

    /// <summary>None for a clip that can't be decoded, or for one that has only just begun: several at once are no more than a louder
    /// one. Without a sound card only a loop waits for one.</summary>
    public IVoice? Play(AudioClip clip, bool loop, float volume)
    {
        Open();
        if (!loop && (_device == 0 || _voices.Exists(voice => voice.Began(clip, now() - AtOnce))))
            return null;
        try
        {
            var data = loop && clip.IsVorbis && clip.Length > LongestDecoded ? new StreamedClip(clip)
                : (ClipData)_decoded.GetValue(clip, static clip => new(clip));
            var voice = new Voice(clip, data, loop, now) { Volume = volume };
            voice.Begin(_device);
            _voices.Add(voice);
            return voice;
        }
        catch (Exception e) when (e is InvalidDataException or ArgumentException)
        {
            Log.Error($"{clip.Name}: damaged sound; {e.Message}");
            return null;
        }
    }

    /// <summary>Outputs have come or gone. SDL goes on to the next one by itself, but finds no sound server that has started anew.
    /// </summary>
    public void Look()
    {
        var outputs = 0;
        SDL_free(SDL_GetAudioPlaybackDevices(&outputs));
        if (_opened && (outputs == 0 || _device == 0))
            _renewed = now() + BetweenLooks;
    }

    /// <summary>Once a frame: loops want data, and ended voices give their memory back.</summary>
    public void Update()
    {
        if (now() > _renewed)
            Renew();
        _voices.RemoveAll(static voice => !voice.Update());
    }

    public void Close()
    {
        _voices.ForEach(static voice => voice.Stop());
        _voices.Clear();
        if (_opened)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        (_opened, _device) = (false, 0);
    }

    private void Renew()
    {
        _voices.RemoveAll(static voice => !voice.Leave());
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        (_opened, _device) = (false, 0);
        Open();
        _renewed = _device == 0 ? now() + BetweenLooks : double.PositiveInfinity;
        if (_device != 0)
            _voices.ForEach(voice => voice.Begin(_device));
    }

    /// <summary>Looking for a card that is not there, ALSA writes forty lines.</summary>
    private static void SilenceSystem()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out _))
            SetErrorHandler(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<void> handler);

    private sealed class Voice(AudioClip clip, ClipData data, bool loop, Func<double> now) : IVoice
    {
        /// <summary>Seconds of a loop that are decoded before they sound: a slow frame leaves no hole in it.</summary>
        private const float Ahead = 0.5f;

        private const int MostPieces = 20;                                 // at once

        private readonly SilentVoice _clock = new(clip, loop, 1, now);
        private readonly double _begun = now();
        private SDL_AudioDeviceID _device;
        private SDL_AudioStream* _stream;                                  // SDL takes no offence at none
        private bool _isPaused, _isOver;

        public bool Playing => _clock.Playing;

        public float Volume
        {
            get => _clock.Volume;
            set
            {
                _clock.Volume = value;
                SDL_SetAudioStreamGain(_stream, value);
            }
        }

        public bool Began(AudioClip other, double since) => !loop && !_isOver && other == clip && _begun > since;

        public void Begin(SDL_AudioDeviceID device)
        {
            _device = device;
            var form = data.Form;
            _stream = SDL_CreateAudioStream(&form, null);
            SDL_SetAudioStreamGain(_stream, Volume);
            if (!loop)
            {
                Put(data.Next());
                SDL_FlushAudioStream(_stream);
            }

            Pause(_isPaused);
        }

        public void Pause(bool on)
        {
            _isPaused = on;
            _clock.Pause(on);
            if (on)
                SDL_UnbindAudioStream(_stream);
            else if (_stream != null)
                SDL_BindAudioStream(_device, _stream);
        }

        public void Stop()
        {
            _clock.Stop();
            End();
        }

        private void End()
        {
            _isOver = true;
            Leave();
        }

        /// <summary>Without its card only a loop waits for another one.</summary>
        public bool Leave()
        {
            SDL_DestroyAudioStream(_stream);
            _stream = null;
            return loop && !_isOver;
        }

        /// <summary>Whether there is more to hear.</summary>
        public bool Update()
        {
            // Counted: a null device is through with every sound at once.
            for (var i = 0; i < MostPieces && loop && _stream != null && SDL_GetAudioStreamQueued(_stream) < Ahead * data.Second; i++)
                Put(data.Next());
            if (!loop && SDL_GetAudioStreamAvailable(_stream) == 0)
                End();
            return !_isOver;
        }

        private void Put(ReadOnlySpan<byte> piece)
        {
            fixed (byte* first = piece)
                SDL_PutAudioStreamData(_stream, (nint)first, piece.Length);
        }
    }
}
