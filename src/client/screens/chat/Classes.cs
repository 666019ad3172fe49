namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class VoiceWarehouse : SingletonTemplate<VoiceWarehouse>;
public partial class VoiceManager : SingletonMono<VoiceManager> { public void SetVolume(float volume) { } }
