namespace Engine;

public sealed class AudioSource : Component
{
    public AudioClip? Clip;
    public bool Loop;

    /// <summary>Above 1 the next sound is higher than its clip, and ends sooner.</summary>
    public float Pitch = 1;

    [Setting] private float _volume = 1;
    private IVoice? _voice;

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            if (_voice != null)
                _voice.Volume = value;
        }
    }

    public bool Playing => _voice?.Playing ?? false;

    /// <summary>Looks for the sound card, which takes longer than a frame.</summary>
    public static void Prepare() => Runtime.Current.Backend.OpenSound();

    /// <summary>Begins at the start; a hidden source stays silent and does not catch up later.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null || !Enabled || !Node.ActiveInTree)
            return;
        _voice = Runtime.Current.Backend.Play(Clip, Loop, _volume);
        _voice.Pitch = Pitch;
    }

    public void Pause() => _voice?.Pause(true);

    /// <summary>Goes on where it was paused, or else begins.</summary>
    public void Resume()
    {
        if (_voice == null)
            Play();
        else
            _voice.Pause(false);
    }

    public void Stop()
    {
        _voice?.Stop();
        _voice = null;
    }

    protected override void OnDisabled() => Stop();
}

/// <summary>A voice without a sound card: it ends when the clip would have ended, since games wait for that.</summary>
internal sealed class SilentVoice(AudioClip clip, bool loop, float volume, Func<double> now) : IVoice
{
    private double _started = now();
    private double? _paused;
    private bool _stopped;

    public float Volume { get; set; } = volume;
    public float Pitch { get; set; } = 1;
    public bool Playing => !_stopped && _paused == null && (loop || now() - _started < clip.Length);

    public void Pause(bool on)
    {
        if (on)
            _paused ??= now();
        else if (_paused is { } since)
            (_started, _paused) = (_started + now() - since, null);
    }

    public void Stop() => _stopped = true;
}
