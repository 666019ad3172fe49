/*
 * Steps a clip of sprites once a frame and puts each new sprite on the SpriteView or Image of the
 * same node. OnCreated finds that target and builds clips through Init, OnStarted begins to play
 * if autoPlay is set, and OnFrame drives currentClip while the state is Playing. The clip keeps
 * the time and hands each frame back through its OnApplyNextFrame callback, so a clip without that
 * callback runs but shows nothing.
 */
namespace Client;

public enum AnimationState { None, Playing, Pause, Stop }
public enum ECompType { Sprite, Image }

/// <summary>Plays rows of sprites on the picture of its node. They come from an atlas, a saved set or a list.</summary>
public partial class SpriteAnimation : Component
{
    private const string Default = "defalut";

    public Atlas? spriteAtlas;
    public Sprite[]? sprites;
    /// <summary>
    /// Must fit the component on the node: with Sprite and only an Image there, OnApplyNextFrame
    /// changes nothing.
    /// </summary>
    public ECompType type;
    public bool isSetNativeSize;
    public SpriteAnimationConfig? animationConfig;
    public float defaultInterval = 0.3f;
    public bool autoPlay = true;
    public SpriteView? spriteRenderer;
    public Image? img;

    public SpriteAnimationClip? currentClip { get; private set; }
    public OrderedDictionary<string, SpriteAnimationClip> clipDic { get; } = [];
    public AnimationState animationState { get; private set; }

    public void Init()
    {
        // The first source that is set wins: atlas, then config, then list. The atlas clip is held
        // by currentClip alone and does not enter clipDic.
        if (spriteAtlas != null)
        {
            currentClip = NewDefault();
            currentClip.Auto(spriteAtlas);
        }
        else if (animationConfig != null)
        {
            // Cloned because position, time and callbacks live in the clip; players that share a
            // config would otherwise move each other on. currentClip stays null here until
            // OnStarted or a caller picks one.
            foreach (var clip in animationConfig.spriteAnimationClips)
                AddAnimationClip(clip.Clone());
        }
        else if (sprites != null)
        {
            currentClip = NewDefault();
            currentClip.AddSprites(sprites);
            AddAnimationClip(currentClip);
        }
    }

    public void AddAnimationClip(SpriteAnimationClip animationClip)
    {
        // The first clip of a name stays. A later one with the same name is dropped and gets no
        // callback.
        if (clipDic.TryAdd(animationClip.name, animationClip))
            animationClip.OnApplyNextFrame = OnApplyNextFrame;
    }

    public void OnApplyNextFrame(SpriteFrame sp)
    {
        if (type == ECompType.Sprite && spriteRenderer != null)
        {
            spriteRenderer.Sprite = sp.sprite;
            // From pixels to units, 100 to one: an offset of 50 moves the node by 0.5. This sets
            // the whole local position, so whatever was placed there before is overwritten.
            Node.LocalPosition = new(sp.offset / 100, 0);
        }
        else if (type == ECompType.Image && img != null)
        {
            img.Sprite = sp.sprite;
            if (isSetNativeSize)
                img.NativeSize();
        }
    }

    public void LoadAnimationClip()
    {
        if (clipDic.Count > 0)
            currentClip = clipDic.GetAt(0).Value;
    }

    public void PlayAnimation(SpriteAnimationClip? animationClip = null)
    {
        // Without an argument the current clip starts again from its first frame.
        currentClip = animationClip ?? currentClip;
        if (currentClip == null)
            return;
        currentClip.Play();
        animationState = AnimationState.Playing;
    }

    /// <summary>A clip that is playing already goes on.</summary>
    public void PlayAnimation(string name)
    {
        // Play is not called here, so the frame and its time are kept. An unknown name leaves the
        // running clip as it is.
        if (currentClip?.name == name)
            animationState = AnimationState.Playing;
        else if (clipDic.TryGetValue(name, out var clip))
            PlayAnimation(clip);
    }

    protected override void OnCreated()
    {
        spriteRenderer ??= Node.Get<SpriteView>();
        img ??= Node.Get<Image>();
        if (spriteRenderer == null && img == null)
            Log.Error(" Not found SpriteRenderer or Not found Image");
        else
            Init();
    }

    protected override void OnStarted()
    {
        if (!autoPlay)
            return;
        // Clips from a config have only been collected so far, so the first one added is taken.
        if (currentClip == null)
            LoadAnimationClip();
        PlayAnimation(currentClip);
    }

    protected override void OnFrame()
    {
        if (animationState == AnimationState.Playing)
            currentClip?.NextFrame();
    }

    private SpriteAnimationClip NewDefault() => new(Default) { frameInterval = defaultInterval, OnApplyNextFrame = OnApplyNextFrame };
}
