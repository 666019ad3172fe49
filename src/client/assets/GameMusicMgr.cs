namespace Client;

/// <summary>Music, and any number of short sounds on child nodes that are used again.</summary>
public class GameMusicMgr : SingletonMono<GameMusicMgr>
{
    private readonly Dictionary<int, UISource> allSound = [];
    private readonly List<UISource> pools = [];

    /// <summary>The tune of the map waits for the end of a battle, and goes on where it was.</summary>
    private AudioSource _map, _battle;

    /// <summary>Which of the two is heard.</summary>
    private AudioSource m_MainAudio;
    private int _music;
    private int _getId;

    /// <summary>A stored volume; 1 when none is stored.</summary>
    public static float Volume(string setting) =>
        LocalStore.GetFloatValue(setting) is var stored and not LocalName.InvalidFloat ? stored : 1;

    public override void Init()
    {
        m_MainAudio = _map = Node.Add<AudioSource>();
        _battle = Node.Add<AudioSource>();
        _map.Loop = _battle.Loop = true;
        EventManager.OnUISourceStop.AddEventListener(StopUISound);
        EventManager.OnHandleAllSond.AddEventListener(OnHandleAllSond);
        OnHandleAllSond(LocalStore.GetIntValue(LocalName.AllSoundCloseFlg) != 1);
    }

    public override void UnInit()
    {
        EventManager.OnUISourceStop.RemoveListener(StopUISound);
        EventManager.OnHandleAllSond.RemoveListener(OnHandleAllSond);
    }

    /// <summary>Silences everything, or starts the music again from its beginning.</summary>
    public void OnHandleAllSond(bool on)
    {
        Node.Active = on;
        m_MainAudio.Play();
    }

    /// <summary>Plays a piece of music; -1 is that of the map the role is on.</summary>
    public void PlayMapBGM(bool play, int music)
    {
        _battle.Stop();
        m_MainAudio = _map;
        if (!play)
            _map.Pause();
        else if ((music != -1 ? music : MapMusic()) is { } number)
            Play(number);
    }

    public void PlayBattleBGM(bool play)
    {
        _map.Pause();
        m_MainAudio = _battle;
        if (play)
            Play(Sound.GetBattleBGMSoundNo());
        else
            _battle.Stop();
    }

    public void ChangeBgVolume() => m_MainAudio.Volume = Volume(LocalName.BgMusice);

    public void Pause()
    {
        if (m_MainAudio.Playing)
            m_MainAudio.Pause();
    }

    public void Resume()
    {
        if (!m_MainAudio.Playing)
            m_MainAudio.Resume();
    }

    public int PlayUISound(AudioClip? clip, bool loop = false, float pitch = 1)
    {
        // In silence nothing tells of its end, and each sound would leave a source behind.
        if (clip == null || !Node.Active)
            return 0;

        var source = pools.FirstOrDefault() ?? new Node(nameof(UISource), Node).Add<UISource>();
        pools.Remove(source);
        source.SetActiveEx(true);
        var id = _getId++;
        source.SetSource(clip, loop, id, pitch);
        allSound[id] = source;
        return id;
    }

    public void StopUISound(int id)
    {
        if (!allSound.Remove(id, out var source))
            return;
        source.SetStop();
        source.SetActiveEx(false);
        pools.Add(source);
    }

    private static int? MapMusic() => Common.m_Configs.GetMapNameByID((int)Singleton<Role>.Instance.roleAttr.map)?.mapBgm;

    /// <summary>What plays already goes on: a way within one map doesn't begin its tune anew.</summary>
    private void Play(int music)
    {
        _music = music;
        var clip = Common.m_AssetBundleMgr.GetAudioBGMClip(music);
        if (clip == null)
            SoundBgmManager.Instance.WhenBgmIsHere(() =>
            {
                if (_music == music && m_MainAudio.Clip == null && Common.m_AssetBundleMgr.GetAudioBGMClip(music) != null)
                    Play(music);
            });
        ChangeBgVolume();
        if (clip?.Name == m_MainAudio.Clip?.Name)                          // it may have been read anew
        {
            Resume();
            return;
        }

        m_MainAudio.Clip = clip;
        m_MainAudio.Play();
    }
}

/// <summary>One short sound; it reports its own end.</summary>
public class UISource : Component
{
    private AudioSource? m_audio;
    private int id;

    public void SetSource(AudioClip clip, bool loop, int id, float pitch)
    {
        this.id = id;
        m_audio ??= Node.Get<AudioSource>() ?? Node.Add<AudioSource>();
        m_audio.Clip = clip;
        m_audio.Loop = loop;
        m_audio.Pitch = pitch;
        m_audio.Volume = GameMusicMgr.Volume(LocalName.EffectMusice);
        m_audio.Play();
    }

    public void SetStop() => m_audio?.Stop();

    protected override void OnFrame()
    {
        if (m_audio is { Clip: not null, Playing: false })
            EventManager.OnUISourceStop.BroadcastMessage(id);
    }
}
