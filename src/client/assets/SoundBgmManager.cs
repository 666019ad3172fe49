/*
 * Opens sound bundles on first use and remembers the clips loaded from them. Numbered sounds, the
 * current music and the lottery and synthesis sounds each have their own bundle handling. A getter
 * returns null while its clip can't be had yet, so callers ask again later or, for music, wait
 * through WhenBgmIsHere.
 */
namespace Client;

/// <summary>Clips of music and sounds. Only one music bundle is open at a time.</summary>
public class SoundBgmManager : SingletonTemplate<SoundBgmManager>
{
    private const string Lottery = "lotterysound", Synthesis = "synsound";

    private readonly Dictionary<int, AudioClip?> m_GSoundClipList = [];
    private readonly Dictionary<string, Bundle> m_soundList = [];
    private readonly Dictionary<string, AudioClip?> m_AudioClipList = [];
    private Bundle? m_soundAssetBundle, m_BgmAsset;
    private AudioClip? m_BgmAudioClip;
    private int m_bgmSoundId = -1;

    public override void Init() => Log.Info("SoundBgmManager init");

    public AudioClip? GetGsound(int id)
    {
        if (m_GSoundClipList.TryGetValue(id, out var clip))
            return clip;
        m_soundAssetBundle ??= Common.OpenBundle("gsound");
        // A bundle that is absent or still coming gives null without an entry, so the next call
        // tries again; once it is open, even a null clip is remembered.
        return m_soundAssetBundle is { IsComing: false } open ? m_GSoundClipList[id] = open.Load<AudioClip>($"gsound_{id}") : null;
    }

    public void ClearGsound() => m_GSoundClipList.Clear();

    public AudioClip? GetAudioBGMClip(int id)
    {
        // Must run before the new id is stored, because clearing sets it back to -1 and the next
        // call would then close the music again.
        if (id != m_bgmSoundId)
            ClearBgmAssetBundle();
        m_bgmSoundId = id;
        m_BgmAsset ??= Common.OpenBundle($"bgm_{id}");
        // A null clip isn't kept, so each call repeats the load until it succeeds.
        return m_BgmAudioClip ??= m_BgmAsset?.Load<AudioClip>($"bgm_{id}");
    }

    /// <summary>For a piece that is still being made.</summary>
    public void WhenBgmIsHere(Action then) => m_BgmAsset?.WhenHere(then);

    public void ClearBgmAssetBundle()
    {
        m_BgmAsset?.Close(dropLoaded: true);
        m_BgmAsset = null;
        m_BgmAudioClip = null;
        m_bgmSoundId = -1;
    }

    public AudioClip? GetLotterySound(string name) => ByName(Lottery, name);
    public AudioClip? GetSynSoundSound(string name) => ByName(Synthesis, name);
    public void UnloadLotterySoundAsset() => Unload(Lottery);
    public void UnloadSynSoundSoundAsset() => Unload(Synthesis);

    public void ClearSoundAssetBundle()
    {
        foreach (var bundle in m_soundList.Keys.ToList())
            Unload(bundle);
        // Needed besides the loop: a bundle that couldn't be opened leaves null clips here but no
        // entry in m_soundList.
        m_AudioClipList.Clear();
    }

    public override void UnInit()
    {
        ClearBgmAssetBundle();
        ClearSoundAssetBundle();
    }

    private AudioClip? ByName(string bundle, string name)
    {
        if (m_AudioClipList.TryGetValue(name, out var clip))
            return clip;
        if (!m_soundList.TryGetValue(bundle, out var open) && (open = Common.OpenBundle(bundle)) != null)
            m_soundList[bundle] = open;
        // Nothing is stored while the bundle is coming. Without a bundle null is stored, and the
        // name stays silent until the clips are cleared.
        return open is { IsComing: true } ? null : m_AudioClipList[name] = open?.Load<AudioClip>(name);
    }

    private void Unload(string bundle)
    {
        if (m_soundList.Remove(bundle, out var open))
            open.Close(dropLoaded: true);
        // Clips are kept by name alone, without their bundle, so all are dropped and those of the
        // other bundle load again when asked for.
        m_AudioClipList.Clear();
    }
}
