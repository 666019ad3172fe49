using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// The window's ear. A clip is decoded once and sounds through an alias for each voice; only long loops are streamed. How long a
/// voice plays is told by the clock, with or without a card: a null device is through with every sound at once.
/// </summary>
internal sealed partial class SoundCard(Func<double> now)
{
    private const float LongestDecoded = 10;
    // 0.37 s at 44.1 kHz: a slow frame leaves no hole in the music
    private const int StreamBuffer = 16384;

    private readonly List<Voice> _voices = [];
    private readonly List<Sound> _unused = [];
    private readonly ConditionalWeakTable<AudioClip, Decoded> _decoded = [];
    private bool _opened;

    public void Open()
    {
        if (_opened)
            return;
        _opened = true;
        SilenceSystem();
        Raylib.InitAudioDevice();
        Raylib.SetAudioStreamBufferSizeDefault(StreamBuffer);
    }

    /// <summary>None without a sound card, or for a clip that can't be decoded.</summary>
    public IVoice? Play(AudioClip clip, bool loop, float volume)
    {
        Open();
        if (!Raylib.IsAudioDeviceReady())
            return null;

        var voice = loop && clip.Length > LongestDecoded ? Streamed.Of(clip, now)
            : Short.Of(_decoded.GetValue(clip, c => new(c, _unused)), clip, loop, now);
        if (voice == null)
            return null;
        voice.Volume = volume;
        voice.Begin();
        _voices.Add(voice);
        return voice;
    }

    /// <summary>Once a frame: music wants data, loops begin again, ended voices give their memory back.</summary>
    public void Update()
    {
        for (var i = _voices.Count - 1; i >= 0; i--)
            if (!_voices[i].Update())
            {
                _voices[i].Free();
                _voices.RemoveAt(i);
            }
        lock (_unused)
        {
            _unused.ForEach(Raylib.UnloadSound);
            _unused.Clear();
        }
    }

    public void Close()
    {
        _voices.ForEach(v => v.Free());
        _voices.Clear();
        if (_opened && Raylib.IsAudioDeviceReady())
            Raylib.CloseAudioDevice();
        _opened = false;
    }

    /// <summary>Looking for a card that is not there, ALSA writes forty lines.</summary>
    private static unsafe void SilenceSystem()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out _))
            SetErrorHandler(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore() { }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static unsafe partial int SetErrorHandler(delegate* unmanaged[Cdecl]<void> handler);

    private sealed class Decoded
    {
        private readonly List<Sound> _unused;

        public unsafe Decoded(AudioClip clip, List<Sound> unused)
        {
            _unused = unused;
            using var ending = new Utf8Buffer(clip.Ending);
            var wave = Raylib.LoadWaveFromMemory(ending.AsPointer(), (byte*)clip.Data.Data, (int)clip.Data.Size);
            if (Raylib.IsWaveValid(wave))
                Sound = Raylib.LoadSoundFromWave(wave);
            else
                Log.Error($"{clip.Name}: damaged sound");
            Raylib.UnloadWave(wave);
        }

        ~Decoded()
        {
            if (Valid)
                lock (_unused)
                    _unused.Add(Sound);
        }

        public Sound Sound { get; }
        public bool Valid => Sound.FrameCount > 0;
    }

    private abstract class Voice(AudioClip clip, bool loop, Func<double> now) : IVoice
    {
        private readonly SilentVoice _clock = new(clip, loop, 1, now);

        protected readonly bool Loops = loop;
        protected bool Paused, Stopped;

        public bool Playing => _clock.Playing;
        public float Volume
        {
            get => _clock.Volume;
            set
            {
                _clock.Volume = value;
                if (!Stopped)
                    SetVolume(value);
            }
        }

        public void Pause(bool on)
        {
            if (Paused == on)
                return;
            Paused = on;
            _clock.Pause(on);
            if (!Stopped)
                Halt(on);
        }

        /// <summary>Silent from the next update on.</summary>
        public void Stop()
        {
            Stopped = true;
            _clock.Stop();
        }

        public abstract void Begin();
        public abstract bool Update();
        public abstract void Free();
        protected abstract void SetVolume(float value);
        protected abstract void Halt(bool on);
    }

    private sealed class Short(Decoded source, AudioClip clip, bool loop, Func<double> now) : Voice(clip, loop, now)
    {
        private readonly Sound _sound = Raylib.LoadSoundAlias(source.Sound);
        private readonly Decoded _source = source;                                                          // its samples are shared

        /// <summary>An alias of what could not be decoded would end the process.</summary>
        public static Voice? Of(Decoded source, AudioClip clip, bool loop, Func<double> now) =>
            source.Valid ? new Short(source, clip, loop, now) : null;

        public override void Begin() => Raylib.PlaySound(_sound);

        public override bool Update()
        {
            if (!Stopped && !Paused && !Raylib.IsSoundPlaying(_sound))
                if (Loops)
                    Raylib.PlaySound(_sound);
                else
                    Stopped = true;
            return !Stopped;
        }

        public override void Free()
        {
            Stopped = true;
            Raylib.StopSound(_sound);
            Raylib.UnloadSoundAlias(_sound);
        }

        protected override void SetVolume(float value) => Raylib.SetSoundVolume(_sound, value);

        protected override void Halt(bool on)
        {
            if (on)
                Raylib.PauseSound(_sound);
            else
                Raylib.ResumeSound(_sound);
        }
    }

    private sealed class Streamed : Voice
    {
        private readonly AudioClip _clip;                                  // read until the music ends
        private readonly Music _music;

        private unsafe Streamed(AudioClip clip, Func<double> now)
            : base(clip, loop: true, now)
        {
            _clip = clip;
            using var ending = new Utf8Buffer(clip.Ending);
            _music = Raylib.LoadMusicStreamFromMemory(ending.AsPointer(), (byte*)clip.Data.Data, (int)clip.Data.Size);
        }

        public static Voice? Of(AudioClip clip, Func<double> now)
        {
            var voice = new Streamed(clip, now);
            if (Raylib.IsMusicValid(voice._music))
                return voice;
            Log.Error($"{clip.Name}: damaged music");
            return null;
        }

        public override void Begin() => Raylib.PlayMusicStream(_music);

        public override bool Update()
        {
            if (!Stopped && !Paused)
                Raylib.UpdateMusicStream(_music);
            return !Stopped;
        }

        public override void Free()
        {
            Stopped = true;
            Raylib.StopMusicStream(_music);
            Raylib.UnloadMusicStream(_music);
            GC.KeepAlive(_clip);
        }

        protected override void SetVolume(float value) => Raylib.SetMusicVolume(_music, value);

        protected override void Halt(bool on)
        {
            if (on)
                Raylib.PauseMusicStream(_music);
            else
                Raylib.ResumeMusicStream(_music);
        }
    }
}
