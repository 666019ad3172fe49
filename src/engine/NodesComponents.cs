namespace Engine;

public sealed class Node
{
    public extern Node(string name, Node? parent = null);                  // active; no parent: root of the active scene
    public static extern Node Template(string name);                       // outside every scene: never runs
    public extern string Name { get; set; }
    public extern Node? Parent { get; }
    public extern IReadOnlyList<Node> Children { get; }                    // drawing order
    public extern int Index { get; set; }                                  // place among the siblings
    public extern bool Active { get; set; }                                // own flag
    public extern bool ActiveInTree { get; }
    public extern bool Gone { get; }
    public extern bool Persistent { get; set; }                            // survives scene changes; root nodes only
    public extern int Layer { get; set; }
    public extern Vector3 Position { get; set; }                           // world
    public extern Vector3 LocalPosition { get; set; }
    public extern Vector3 LocalAngles { get; set; }
    public extern Vector3 LocalScale { get; set; }
    public extern Box? Box { get; }                                        // layout rectangle of every node below a canvas
    public extern void SetParent(Node? parent, bool keepWorld = true);     // becomes the last child
    public extern void SetLayer(int layer, bool children);
    public extern Node? Find(string path);                                 // below this node; also hidden ones
    public extern T Add<T>() where T : Component, new();
    public extern T? Get<T>() where T : class;                             // on this node
    public extern T? Up<T>() where T : class;                              // here or on the nearest ancestor
    public extern T? Down<T>(bool hidden = true) where T : class;          // here or below, depth first
    public extern List<T> AllDown<T>(bool hidden = true) where T : class;
    public extern void Clear();                                            // destroys every child
    public extern void Destroy(); public extern void DestroyNow();
    public static extern Node Copy(Node template, Node? parent = null);
}
public abstract class Component
{
    public extern Node Node { get; }
    public extern bool Enabled { get; set; }
    public extern bool Gone { get; }
    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStarted() { }
    protected virtual void OnFixedStep() { }
    protected virtual void OnFrame() { }
    protected virtual void OnAfterFrame() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }
    public extern Routine Run(IEnumerator steps); public extern void StopAll();              // resumable tasks hosted here
    public extern void Destroy(bool now = false);
}
public static class Life
{                                               // the only null test for engine objects
    public static extern bool Alive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Node? node);
    public static extern bool Alive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component);
}
