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
    private const double AtOnce = 0.03, BetweenLooks = 4;                  // seconds

    private readonly List<Voice> _voices = [];
    private SDL_AudioDeviceID _device;
    private Task<SDL_AudioDeviceID>? _opening;
    private bool _isReady;
    private double _looked = double.PositiveInfinity;                      // as long as nobody wants to hear anything

    /// <summary>On Linux, what ALSA calls them: a sound server, or wherever the system leads. Once one has been heard, no other is tried,
    /// since a server that starts anew shall find its card free.</summary>
    private string[] _ways = ["pulse", "default"];

    private string? _driver;

    public void Open()
    {
        if (_isReady)
            return;
        _looked = now();
        // SDL's own way to a sound server ends the process when that has no output. ALSA's does not, but some systems lack it.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, _driver ??= HasServerWay() ? "alsa" : "pulseaudio,alsa");
        _isReady = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (_isReady)
            _opening = Task.Run(OpenDevice);
    }

    /// <summary>None for a clip that has only just begun: several at once are no more than a louder one. Without a sound card only a loop
    /// waits for one.</summary>
    public IVoice? Play(AudioClip clip, bool loop, float volume)
    {
        Open();
        if (!loop && (_device == 0 || _voices.Exists(voice => voice.Began(clip, now() - AtOnce))))
            return null;
        var voice = new Voice(clip, loop, now) { Volume = volume };
        voice.Begin(_device);
        _voices.Add(voice);
        return voice;
    }

    /// <summary>Once a frame: voices want data, and ended ones give their memory back.</summary>
    public void Update()
    {
        if (_opening is { IsCompleted: true })
        {
            _device = _opening.Result;
            _opening = null;
            _voices.ForEach(voice => voice.Begin(_device));
        }
        else if (_opening == null && now() > _looked + BetweenLooks)
            Look();
        _voices.RemoveAll(static voice => !voice.Update());
    }

    public void Close()
    {
        _voices.ForEach(static voice => voice.Leave());
        _voices.Clear();
        Leave();
    }

    /// <summary>SDL goes on to the next output by itself, but finds neither a sound server that has started anew nor a first output.
    /// </summary>
    private void Look()
    {
        _looked = now();
        if (_isReady && _device == 0)
            _opening = Task.Run(OpenDevice);
        else if (!IsHeard())
        {
            _voices.RemoveAll(static voice => !voice.Leave());
            Leave();
            Open();
        }
    }

    private SDL_AudioDeviceID OpenDevice()
    {
        foreach (var way in _ways)
        {
            SDL_SetHint(SDL_HINT_AUDIO_ALSA_DEFAULT_PLAYBACK_DEVICE, way);
            var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
            if (device == 0)
                continue;
            (_ways, _driver) = ([way], SDL_GetCurrentAudioDriver());
            return device;
        }

        return 0;
    }

    private bool IsHeard()
    {
        var name = SDL_GetAudioDeviceName(_device);
        using var outputs = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < outputs?.Count; i++)
        {
            if (name != null && SDL_GetAudioDeviceName(outputs[i]) == name)
                return true;
        }

        return false;
    }

    private void Leave()
    {
        _opening?.Wait();
        if (_isReady)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        (_isReady, _device) = (false, 0);
        _opening = null;
    }

    /// <summary>Whether ALSA has a way to a sound server, which may not run.</summary>
    private static bool HasServerWay()
    {
        const int refused = -111;
        if (!NativeLibrary.TryLoad("libasound.so.2", out _))
            return false;
        SetErrorHandler(&Ignore);                                          // looking for a card that is not there, ALSA writes forty lines
        var fault = OpenSound(out var sound, "pulse", 0, 0);
        if (fault == 0)
            CloseSound(sound);
        return fault is 0 or refused;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<void> handler);

    [LibraryImport("libasound.so.2", EntryPoint = "snd_pcm_open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int OpenSound(out nint sound, string way, int direction, int mode);

    [LibraryImport("libasound.so.2", EntryPoint = "snd_pcm_close")]
    private static partial int CloseSound(nint sound);

    private sealed class Voice(AudioClip clip, bool loop, Func<double> now) : IVoice
    {
        /// <summary>Seconds that are decoded before they sound: a slow frame leaves no hole in them.</summary>
        private const double Ahead = 1;

        /// <summary>Frames in which a voice that stops dies away, and one that goes on comes back: cut off, it would click.</summary>
        private const int Fading = 8;

        private readonly SilentVoice _clock = new(clip, loop, 1, now);
        private readonly double _begun = now();
        private readonly IEnumerator<ClipPart> _pieces = ClipReader.Read(clip, loop);
        private Task<bool>? _coming;
        private SDL_AudioDeviceID _device;
        private SDL_AudioStream* _stream;                                  // SDL takes no offence at none
        private int _enough = 1;                                           // bytes
        private int _height = Fading;
        private bool _isPaused, _isWhole, _isOver;

        public bool Playing => _clock.Playing;

        public float Volume
        {
            get => _clock.Volume;
            set
            {
                _clock.Volume = value;
                SetGain();
            }
        }

        public float Pitch { set => SDL_SetAudioStreamFrequencyRatio(_stream, value); }

        public bool Began(AudioClip other, double since) => !loop && !_isOver && other == clip && _begun > since;

        public void Begin(SDL_AudioDeviceID device)
        {
            _device = device;
            Update();
        }

        public void Pause(bool on)
        {
            _isPaused = on;
            _clock.Pause(on);
            if (!on && _stream != null)
                SDL_BindAudioStream(_device, _stream);
        }

        public void Stop()
        {
            _clock.Stop();
            _isOver = true;
        }

        /// <summary>Without its card only a loop waits for another one.</summary>
        public bool Leave()
        {
            SDL_DestroyAudioStream(_stream);
            _stream = null;
            _device = 0;
            return loop && !_isOver;
        }

        /// <summary>Whether there is more to hear.</summary>
        public bool Update()
        {
            Fade();
            if (_isOver)
            {
                if (_height == 0 || SDL_GetAudioStreamAvailable(_stream) <= 0)
                    Leave();
                return _stream != null;
            }

            if (_device == 0)
                return true;
            if (!_isWhole && _coming == null && SDL_GetAudioStreamQueued(_stream) < _enough)
                Ask();
            if (_coming is { IsCompleted: true })
                Take();
            _isOver = _isWhole && SDL_GetAudioStreamAvailable(_stream) <= 0;
            return true;
        }

        private void Fade()
        {
            var height = Math.Clamp(_height + (_isOver || _isPaused ? -1 : 1), 0, Fading);
            if (height == _height)
                return;
            _height = height;
            SetGain();
            if (_isPaused && height == 0)
                SDL_UnbindAudioStream(_stream);
        }

        private void SetGain() => SDL_SetAudioStreamGain(_stream, Volume * _height / Fading);

        /// <summary>A tune takes a while to decode, and no frame waits for it.</summary>
        private void Ask()
        {
            const float longestSound = 10;
            if (clip.Length > longestSound)
                _coming = Task.Run(_pieces.MoveNext);
            else
                (_coming = new(_pieces.MoveNext)).RunSynchronously();
        }

        private void Take()
        {
            if (_coming!.Exception is { } fault)
                Log.Error($"{clip.Name}: damaged sound; {fault.InnerException!.Message}");
            _isWhole = _coming is not { IsCompletedSuccessfully: true, Result: true };
            _coming = null;
            if (_isWhole)
                SDL_FlushAudioStream(_stream);
            else
                Put(_pieces.Current);
        }

        private void Put(ClipPart piece)
        {
            if (_stream == null)
            {
                var form = piece.Form;
                _stream = SDL_CreateAudioStream(&form, null);
                _enough = (int)(Ahead * piece.Second);
                SetGain();
                Pause(_isPaused);
            }

            fixed (byte* first = piece.Data.Span)
                SDL_PutAudioStreamData(_stream, (nint)first, piece.Data.Length);
        }
    }
}
