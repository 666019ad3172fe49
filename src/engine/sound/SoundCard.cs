using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>The window's ear. A clip is decoded once and sounds through an alias for each voice; only long loops are streamed.</summary>
internal sealed class SoundCard
{
    private const float LongestDecoded = 10;
    private const int StreamBuffer = 16384;                                                                 // 0.37 s at 44.1 kHz: a slow frame leaves no hole in the music

    private readonly List<Voice> _voices = [];
    private readonly List<Sound> _unused = [];
    private readonly ConditionalWeakTable<AudioClip, Decoded> _decoded = [];
    private bool _opened;

    /// <summary>None without a sound card, or for a clip that can't be decoded.</summary>
    public IVoice? Play(AudioClip clip, bool loop, float volume)
    {
        if (!_opened)
        {
            _opened = true;
            Raylib.InitAudioDevice();
            Raylib.SetAudioStreamBufferSizeDefault(StreamBuffer);
        }
        if (!Raylib.IsAudioDeviceReady())
            return null;

        var voice = loop && clip.Length > LongestDecoded ? Streamed.Of(clip) : Short.Of(_decoded.GetValue(clip, c => new(c, _unused)), loop);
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

    private sealed class Decoded
    {
        private readonly List<Sound> _unused;

        public Decoded(AudioClip clip, List<Sound> unused)
        {
            _unused = unused;
            var wave = Raylib.LoadWaveFromMemory(clip.Ending, clip.Data);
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

    private abstract class Voice : IVoice
    {
        private float _volume = 1;

        protected bool Paused, Stopped;

        protected abstract bool Sounding { get; }

        public bool Playing => !Stopped && !Paused && Sounding;
        public float Volume
        {
            get => _volume;
            set
            {
                _volume = value;
                if (!Stopped)
                    SetVolume(value);
            }
        }

        public void Pause(bool on)
        {
            if (Stopped || Paused == on)
                return;
            Paused = on;
            Halt(on);
        }

        public void Stop() => Stopped = true;                                                               // silent from the next update on

        public abstract void Begin();
        public abstract bool Update();
        public abstract void Free();
        protected abstract void SetVolume(float value);
        protected abstract void Halt(bool on);
    }

    private sealed class Short(Decoded source, bool loop) : Voice
    {
        private readonly Sound _sound = Raylib.LoadSoundAlias(source.Sound);
        private readonly Decoded _source = source;                                                          // its samples are shared

        /// <summary>An alias of what could not be decoded would end the process.</summary>
        public static Voice? Of(Decoded source, bool loop) => source.Valid ? new Short(source, loop) : null;

        protected override bool Sounding => loop || Raylib.IsSoundPlaying(_sound);

        public override void Begin() => Raylib.PlaySound(_sound);

        public override bool Update()
        {
            if (!Stopped && !Paused && !Raylib.IsSoundPlaying(_sound))
                if (loop)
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
        private readonly Music _music;
        private GCHandle _data;                                                                             // read until the music ends

        private unsafe Streamed(AudioClip clip)
        {
            _data = GCHandle.Alloc(clip.Data, GCHandleType.Pinned);
            using var ending = new Utf8Buffer(clip.Ending);
            _music = Raylib.LoadMusicStreamFromMemory(ending.AsPointer(), (byte*)_data.AddrOfPinnedObject(), clip.Data.Length);
        }

        public static Voice? Of(AudioClip clip)
        {
            var voice = new Streamed(clip);
            if (Raylib.IsMusicValid(voice._music))
                return voice;
            Log.Error($"{clip.Name}: damaged music");
            voice._data.Free();
            return null;
        }

        protected override bool Sounding => true;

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
            _data.Free();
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
