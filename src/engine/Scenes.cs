namespace Engine;

public static class Scenes
{
    public static extern void Define(int index, Action build);             // the game builds its scenes in code
    public static extern SceneLoad Load(int index);
    public static extern int Active { get; }
    public static readonly Signal<int> Loaded = new();
    public static extern Node? Find(string path);                          // "MainCamera/UIRoot/MainCanvas/NpcTalk"; also hidden nodes
    public static extern List<T> All<T>() where T : class;                 // live components of a type
}
public sealed class SceneLoad : Pending { public extern float Progress { get; } public bool AllowActivation = true; }
