/*
 * Holds the frames of one animation and decides when the next is due. Play shows the first frame
 * and starts the clock; after that NextFrame has to be called regularly and moves on by at most
 * one frame per call. Both hand the frame to OnApplyNextFrame, which the player sets, so the clip
 * itself knows nothing of nodes or pictures.
 */
namespace Client;

public enum PlayMode { Repeat, Once }

[Setting]
public class SpriteFrame
{
    public string frameName = "";
    public int seqId;
    public Vector2 offset;                                                 // pixels
    public Sprite? sprite;
}

/// <summary>A named row of sprites with its pace.</summary>
[Setting]
public partial class SpriteAnimationClip(string name)
{
    public string name = name;
    public PlayMode playMode;
    public float frameInterval = 0.3f;
    /// <summary>
    /// Clones share this very list: a frame added to one clip appears in its source and its other
    /// clones too.
    /// </summary>
    public List<SpriteFrame> spriteFrames = [];
    public int nextFrameId;
    public double timeCount;                                               // when the frame changed last
    public SpriteFrame? currentFrame;
    public Action? OnStart, OnComplate;
    public Action<SpriteFrame>? OnApplyNextFrame;

    public SpriteAnimationClip() : this("") { }

    /// <summary>Plays the same frames at its own pace.</summary>
    public SpriteAnimationClip Clone() => new(name) { playMode = playMode, frameInterval = frameInterval, spriteFrames = spriteFrames };

    public void Auto(Atlas spriteAtlas)
    {
        // On an empty atlas the clip stays without frames, and Play and NextFrame then return at
        // once.
        if (spriteAtlas.All is { Count: > 0 } sprites)
            AddSprites(sprites);
        else
            Log.Error("获取不到sprite");
    }

    public void AddSprites(IEnumerable<Sprite> sprs)
    {
        // seqId counts from 0 in each call, while playing follows the order of the list.
        foreach (var (index, sprite) in sprs.Index())
            AddSprite(new() { sprite = sprite, frameName = sprite.Name, seqId = index });
    }

    public void AddSprite(SpriteFrame spriteFrame) => spriteFrames.Add(spriteFrame);

    public void Play()
    {
        if (spriteFrames.Count == 0)
            return;
        timeCount = Clock.Now;
        currentFrame = spriteFrames[0];
        nextFrameId = 1;
        OnStart?.Invoke();
        OnApplyNextFrame?.Invoke(currentFrame);
    }

    public void NextFrame()
    {
        if (spriteFrames.Count == 0 || Clock.Now - timeCount <= frameInterval)
            return;
        // Play leaves nextFrameId at 1, which a clip with a single frame doesn't have; Min brings
        // it back to 0.
        currentFrame = spriteFrames[Math.Min(nextFrameId, spriteFrames.Count - 1)];
        // Counted from now, so time lost in a long frame is not caught up.
        timeCount = Clock.Now;
        // With three frames on Repeat, showing frame 2 raises nextFrameId to 3, which wraps to 0.
        // Once stays on 2 instead, and OnComplate runs before that last frame is handed out.
        if (++nextFrameId >= spriteFrames.Count)
        {
            nextFrameId = playMode == PlayMode.Repeat ? 0 : spriteFrames.Count - 1;
            if (playMode == PlayMode.Once)
                OnComplate?.Invoke();
        }

        OnApplyNextFrame?.Invoke(currentFrame);
    }
}

/// <summary>A saved set of clips.</summary>
public sealed class SpriteAnimationConfig
{
    public List<SpriteAnimationClip> spriteAnimationClips = [];
}
