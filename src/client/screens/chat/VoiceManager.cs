namespace Client;

/// <summary>What was spoken, by number.</summary>
public class VoiceWarehouse : SingletonTemplate<VoiceWarehouse>
{
    public readonly Dictionary<string, VoiceInfo> VoicePaths = [];

    /// <summary>The number of the voice added last.</summary>
    public static string testId = "";

    public string CreateVoiceID(long rid) => CreateVoiceID(rid, TimeUtil.Instance.UnifiedStandardTimeSeconds);
    public string CreateVoiceID(long rid, long time) => $"{rid}_{time}";
    public VoiceInfo? AddVoice(long rid, string url, string text, string path) => AddVoice(CreateVoiceID(rid), rid, url, text, path);

    /// <summary>None when the number is taken.</summary>
    public VoiceInfo? AddVoice(string key, long rid, string url, string text, string path)
    {
        var voice = new VoiceInfo { rid = rid, url = url, text = text, path = path, time = TimeUtil.Instance.UnifiedStandardTimeSeconds };
        if (!VoicePaths.TryAdd(key, voice))
            return null;
        testId = key;
        return voice;
    }

    public void AddVoice(string key, VoiceInfo voice) => VoicePaths.TryAdd(key, voice);
    public VoiceInfo? GetVoice(string vid) => VoicePaths.GetValueOrDefault(vid);
    public string? GetVoicePath(string vid) => GetVoice(vid)?.path;
}

public enum RecordMode { Normal, Stream }

/// <summary>
/// Stands before a service that records speech and turns it into text. The service says when it is ready; without one nothing is recorded.
/// </summary>
public class VoiceManager : SingletonMono<VoiceManager>
{
    private const string NotReady = " 语言初始化失败 ";

    public RecordMode mode = RecordMode.Stream;
    public string audioRoot = "", selectLanguage = "scn";
    public bool IsInitOk;
    public VoiceInfo? LastVoice;

    public bool IsPlaying { get; private set; }

    public void StartRecording()
    {
        if (!IsInitOk)
        {
            Log.Error(NotReady);
            return;
        }

        GameMusicMgr.Instance.Pause();
        EventManager.OnVoiceRecording.BroadcastMessage();
    }

    public void StopRecording()
    {
        if (IsInitOk)
            GameMusicMgr.Instance.Resume();
        else
            Log.Error(NotReady);
    }

    /// <summary>0 to 10.</summary>
    public int GetMicLevel() => 0;

    public void ChangeLanguage(string language) => selectLanguage = language;

    /// <summary>The language of the speech, as services name it.</summary>
    public string LanguageConvert() => selectLanguage switch { "scn" => "cmn-Hans-CN", "tcn" => "cmn-Hant-TW", _ => "en-US" };

    public string CreateFilePath(string vid) => Path.Combine(audioRoot, vid);
    public string CreateFilePath(long rid) => CreateFilePath(Singleton<VoiceWarehouse>.Instance.CreateVoiceID(rid));

    public void PlayVoiceById(string id)
    {
        if (IsPlaying)
        {
            Log.Info("正在播放语音");
            return;
        }

        if (Singleton<VoiceWarehouse>.Instance.GetVoice(id) is not { } voice)
        {
            Log.Info($"此 {id} id没有语音记录！");
            return;
        }

        if (File.Exists(voice.path))
            PlayVoice(voice.path);
        else
            voice.path = CreateFilePath(id);
        IsPlaying = true;
    }

    public void PlayVoice(string path)
    {
        IsPlaying = true;
        GameMusicMgr.Instance.Pause();
    }

    public void StopVoice() => IsPlaying = false;
    public void SetVolume(float volume) { }

    // Called by the service.
    public void OnRecordFileComplete(int code, string filepath)
    {
        Log.Info($"OnRecordFileComplete code {code}");
        Log.Info($"OnRecordFileComplete filepath {filepath}");
    }

    public void OnDownloadFileComplete(int code, string filepath, string fileid)
    {
        if (IsPlaying)
            PlayVoice(filepath);
    }

    public void OnPlayFileComplete(int code, string filepath)
    {
        GameMusicMgr.Instance.Resume();
        IsPlaying = false;
    }

    public void SpeechRunning(int code, string fileid, string filepath, string result)
    {
        Log.Info($"SpeechRunning code {code}");
        Log.Info($"SpeechRunning result {result}");
    }

    public void SpeechComplete(int code, string fileid, string filepath, string result) { }
}

/// <summary>Records as long as it is held.</summary>
public class VoiceButton : Component, IPointerPress
{
    public void PointerDown(PointerEvent e) => VoiceManager.Instance.StartRecording();
    public void PointerUp(PointerEvent e) => VoiceManager.Instance.StopRecording();
}
