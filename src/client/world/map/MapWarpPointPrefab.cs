/*
 * Animates a warp from its fixed step. While m_Sprites is empty, each step with a valid m_AnimaId
 * asks for the pictures; after that ShowNext runs whenever m_NextInterval is reached. It fetches
 * the frame numbers and the interval once and keeps them, and a frame's offset shifts the node
 * around m_PrivotPos.
 */
namespace Client;

/// <summary>A warp that plays the frames of an animation.</summary>
public partial class MapWarpPointPrefab : Component
{
    public Vector3 m_Pos, m_PrivotPos;
    public long m_AnimaId;

    private readonly RoleAnima m_RoleAnima = Singleton<RoleAnima>.Instance;
    private double m_NextInterval;
    private float m_PlayInterval;
    private int m_FrameIndex;
    private List<int>? m_FrameList;
    private Dictionary<long, Sprite>? m_Sprites;
    private SpriteView? m_SpriteRenderer;

    /// <summary>
    /// Offsets are hundredths with y turned round, and start from m_PrivotPos so that they don't
    /// add up over the frames: 50 and 20 give +0.5 and -0.2.
    /// </summary>
    public void OffsetWarpPoint(RoleAnimaFrameInfo frame) =>
        Node.Position = m_PrivotPos + new Vector3(frame.xoffset / 100f, -frame.yoffset / 100f, 0);

    protected override void OnStarted()
    {
        (m_NextInterval, m_FrameIndex) = (Clock.Now, 0);
        m_SpriteRenderer = Node.Get<SpriteView>();
    }

    protected override void OnFixedStep()
    {
        if (m_AnimaId < 1)
            return;
        if (m_Sprites is not { Count: > 0 })
            Common.m_AssetBundleMgr.LoadCharSprite(m_AnimaId, Node, ref m_Sprites, 0, 0);
        else if (Clock.Now >= m_NextInterval)
            ShowNext();
    }

    private void ShowNext()
    {
        // The interval is still 0 at the first run, so the second follows at the next fixed step.
        m_NextInterval = Clock.Now + m_PlayInterval;
        if (m_FrameList == null)
        {
            m_FrameList = m_RoleAnima.GetAnimaFrames(m_AnimaId, 0, 0);
            m_PlayInterval = m_RoleAnima.GetAnimaPlayTime(m_AnimaId, 0, 0);
        }

        if (m_FrameList is not { Count: > 0 } frames)
            return;
        // Advances before showing: four frames come in the order 1, 2, 3, 0.
        m_FrameIndex = (m_FrameIndex + 1) % frames.Count;
        var frame = frames[m_FrameIndex];
        if (m_SpriteRenderer == null || m_Sprites?.GetValueOrDefault(frame) is not { } sprite)
            return;
        m_SpriteRenderer.Sprite = sprite;
        m_SpriteRenderer.Size = new(sprite.Bounds.Width, sprite.Bounds.Height);
        if (m_RoleAnima.GetRoleOffsetAndSound(m_AnimaId, frame) is { } offset)
            OffsetWarpPoint(offset);
    }
}

/// <summary>Marks a node for the developers' tools.</summary>
public class GMEEvent : Component;
