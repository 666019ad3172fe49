/*
 * Extends the figure classes with operations on state they already hold: the sort layers of drawn
 * parts, frame tables keyed by animation id, the stepping of a figure's pictures, outlines and
 * clips. SpriteAnimTool stands by itself: it moves a list of clips between its own field and a
 * config, and Load also feeds them to the SpriteAnimation that OnCreated found on its node.
 * Without that component Load only takes over the list.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class AruaOrderMgr
{
    public void ChangeLayer(string name) => Group.SortLayer = name;

    public void SetRenderLayer(string name)
    {
        ChangeLayer(name);
        foreach (var part in m_list)
        {
            // The kind of the part decides which renderer is asked: particles first, then
            // skeleton, else sprite. A part without that renderer is passed over.
            if ((part.isParticleSystem ? part.ParticleSystemRenderer : part.isSkeleton ? part.MeshRendererer : part.SpriteRenderer)
                is { } drawn)
                drawn.SortLayer = name;
        }
    }
}

public partial class AssetBundleMgr
{
    /// <summary>The node no longer shows the character; its bundle may go with the next change of map.</summary>
    public void FreeCharSprite(Node go, long imageId, int action = 0) =>
        RoleCharImageMgr.Instance.UnLoadAsset(imageId, RoleImageType.NONE, action, go);
}

public partial class NewEffect
{
    public void StartPlay() => (m_isPlayOver, m_EnablePlay) = (false, true);
    public void StopPlay() => (m_isPlayOver, m_EnablePlay) = (true, false);
}

public partial class RoleAnima
{
    public bool CheckContainsKey(long animaId, int dir, int action) => Find(animaId, dir, action) != null;

    /// <summary>
    /// Null for an unknown id. The list is new, so callers may change it without touching the
    /// table.
    /// </summary>
    public List<int>? GetAllFrameImages(long animaId) =>
        m_RoleOffsetAnimaDic.TryGetValue(animaId, out var offsets) ? [.. offsets.imageInfos.Keys] : null;

    /// <summary>
    /// Returns false and changes nothing if the source has no ride frames or CheckRoleRideInfo
    /// already holds for the target. Otherwise the target gets its own dictionaries with a clone of
    /// each frame.
    /// </summary>
    public bool CopyRideAnima(long srcAnimaId, long desAnimaId)
    {
        if (!m_RoleRideAnimaDic.TryGetValue(srcAnimaId, out var source) || CheckRoleRideInfo(desAnimaId))
            return false;
        var copy = m_RoleRideAnimaDic[desAnimaId] = [];
        foreach (var (rider, frames) in source)
            copy[rider] = frames.ToDictionary(f => f.Key, f => f.Value.Clone());
        return true;
    }

    /// <summary>
    /// The offsets that GetAllFrameImages reads stay in place; Release leaves them too.
    /// </summary>
    public void ClearRoleAnimaInfo(long animaId)
    {
        m_RoleAnimaDic.Remove(animaId);
        m_RoleRideAnimaDic.Remove(animaId);
    }

    public void Release()
    {
        m_RoleAnimaDic.Clear();
        m_RoleRideAnimaDic.Clear();
    }
}

public partial class RoleAruaMgr
{
    public AruaOrderMgr? InitNewNormalArua(Node roleGo, int id)
    {
        // The node's former entry goes first, so Attach doesn't meet it in the list.
        m_NormalAruaRoleList.Remove(roleGo);
        return Attach(m_NormalAruaRoleList, roleGo, id);
    }

    public void ClearNormalNewArua(Node roleGo, AruaOrderMgr? arua) => Detach(m_NormalAruaRoleList, roleGo, arua);
}

public partial class RoleCharImageMgr
{
    public void FixUpdateEx() { }
}

public partial class RoleFigure
{
    protected abstract void ShowImageImpl(RoleShowImageInfo info);

    protected void StepFrames(Func<RoleShowImageInfo, int> frame)
    {
        // Walks a copy of the collection, so ShowImageImpl may change the original meanwhile.
        foreach (var info in m_AllShowImageInfos.ToList())
        {
            info.m_RoleFrameIndex = frame(info);
            // The next play stands at the present time while ShowImageImpl runs and moves on by
            // one interval only afterwards, which overwrites whatever that call wrote there.
            info.m_RoleImageNextPlay = Clock.Now;
            ShowImageImpl(info);
            info.m_RoleImageNextPlay = Clock.Now + info.m_RoleImagePlayInterval;
        }
    }

    public void EnableMaskSpriteGlowEffect(bool on) => Glow(m_RideFrontSpriteRender, on);
    public void EnableRoleSpriteGlowEffect(bool on) => Glow(m_RideRoleSpriteRender, on);

    /// <summary>Cuts a part out of the front picture; its y counts from the top.</summary>
    public byte[] ScreenshotsMask((int X, int Y, int Width, int Height) rect, bool isShow)
    {
        var whole = m_RideFrontSpriteRender.Sprite!.Texture.Read();
        // Cut counts y from the bottom: in a picture 100 high, a piece 20 high at y 10 from the
        // top starts at 100 - 20 - 10 = 70.
        var cut = whole.Cut(rect.X, whole.Height - rect.Height - rect.Y, rect.Width, rect.Height);
        // The cut replaces the picture shown, so a later call cuts from this smaller one.
        if (isShow)
        {
            var texture = new Texture(cut.Width, cut.Height);
            texture.Put(cut);
            m_RideFrontSpriteRender.Sprite = new("mask", texture, new(0, 0, cut.Width, cut.Height), new(0, 1));
        }

        return cut.ToPng();
    }

    /// <summary>
    /// The width alone turns the glow on or off; the colour is set either way.
    /// </summary>
    private static void Glow(SpriteView view, bool on) => (view.Glow, view.GlowWidth) = (new(1, 0, 0), on ? 2 : 0);
}

public partial class RoleSelectEffect
{
    public void Selectable() => Paint(selectColor);

    public void CreateMaterial()
    {
        // Works on a copy, so the outline shape isn't written into materialSrc. Without a source
        // the material is null and no shape is set.
        material = materialSrc?.Copy();
        material?.Set("_OutlineShape", lineShape);
        IsEnableSelectEffect = true;
    }

    public void ShowSelectEffect(bool isShow)
    {
        // The wish is noted even when there is no border to switch.
        m_isShow = isShow;
        if (IsEnableSelectEffect && roleBorder != null)
            roleBorder.Enabled = isShow;
    }
}

public partial class SpriteAnimation
{
    public void ClearAnimationClip() => clipDic.Clear();

    public void RePlayAnimation()
    {
        // The clip is looked up by the node's name; if none is kept under it, nothing happens.
        if (clipDic.TryGetValue(Node.Name, out var clip))
            PlayAnimation(clip);
    }

    public void PauseAnimation() => animationState = AnimationState.Pause;
    public void ResumeAnimation() => animationState = AnimationState.Playing;

    public void ChangeFrameInterval(float f)
    {
        if (currentClip != null)
            currentClip.frameInterval = f;
    }
}

public partial class SpriteAnimationClip
{
    public void Init() => (timeCount, nextFrameId) = (Clock.Now, 0);
    public void Replay() => Play();
}

/// <summary>Where sets of clips are put together.</summary>
public class SpriteAnimTool : Component
{
    public List<SpriteAnimationClip> spriteAnimationClips = [];
    public SpriteAnimationConfig animationConfig = new();
    public SpriteAnimation? spriteAnimation;

    /// <summary>
    /// Hands over the list itself, not a copy: later changes to it show in the config without
    /// another Save. Load shares it likewise.
    /// </summary>
    public void Save() => animationConfig.spriteAnimationClips = spriteAnimationClips;

    public void Load()
    {
        spriteAnimationClips = animationConfig.spriteAnimationClips;
        if (spriteAnimation == null)
            return;
        // Emptied first, so that clips missing from the config don't linger.
        spriteAnimation.ClearAnimationClip();
        spriteAnimationClips.ForEach(spriteAnimation.AddAnimationClip);
        spriteAnimation.PlayAnimation(spriteAnimationClips.FirstOrDefault());
    }

    protected override void OnCreated() => spriteAnimation = Node.Get<SpriteAnimation>();
}
