/*
 * Turns the entries in Role.buffInfos into what is seen of them: icons, effects, particles, stone,
 * a changed shape. Change and CountDown alter the entries and then call Refresh, which clears the
 * old pictures and builds them anew from Rows, so other code that edits buffInfos must call
 * Refresh too. Change sets AreFresh, and the next CountDown uses it up instead of taking off a
 * turn.
 */
namespace Client;

/// <summary>States that last: their pictures, their effects, and what they do to the figure.</summary>
public class FighterStates(RoleBattleEvent figure) : FighterPart(figure)
{
    private const int Added = 1, Removed = 2, TurnsToStone = 2105, ThrowsOffMount = 2112, ChangesShape = 9002;

    private const float BesideHead = 0.3f, BelowTop = 0.1f;

    private static readonly Vector3 _overBody = new(0, 0.4f, 0);

    /// <summary>
    /// Pairs, not a lookup by id: two states may show the same particle, and the id is needed to
    /// give a node back to its pool.
    /// </summary>
    private readonly List<(long Id, Node Go)> _particles = [];

    /// <summary>Came since the last turn, and so aren't counted down yet.</summary>
    public bool AreFresh;

    /// <summary>
    /// A row's id is type times 1000 plus level, so type 12 at level 3 reads row 12003; states
    /// without a row drop out.
    /// </summary>
    private IEnumerable<SkillStatusDefine> Rows => Role.buffInfos.Values
        .Select(buff => Common.m_Configs.GetSkillStatusByID((int)(buff.buffType * 1000 + buff.level))).OfType<SkillStatusDefine>();

    public void Change(List<BuffInfo> buffs)
    {
        foreach (var buff in buffs)
        {
            // An index already taken is overwritten; other values of opType change no entry.
            if (buff.opType == Added)
                Role.buffInfos[buff.index] =
                    new() { buffType = buff.type, buffTurn = buff.turn, overlay = buff.overlay, level = buff.level };
            else if (buff.opType == Removed)
                Role.buffInfos.Remove(buff.index);
        }

        AreFresh |= buffs.Count > 0;
        Refresh();
    }

    public void Refresh()
    {
        var plates = BattleUIMgr.Instance;
        plates.ClearOneStatusGo(Node);
        Figure.Effects.Remove(RoleImageType.BUFF);

        var rows = Rows.ToList();
        foreach (var row in rows)
        {
            // The icon is the number before the first dash: "305-2" gives 305, and null or a text
            // without a number gives none.
            if (int.TryParse((row.imageId ?? "").Split('-')[0], out var icon))
                plates.SetRoleBattleStatus(Node, icon, Figure.m_RoleBattleUIGo, (int)Side);
            if (row.effect?.effectId > 0)
                Figure.Effects.Show(
                    row.effect.effectId, (BattleEffectType)row.effect.type, default,
                    isOverDelete: false, isRepeat: true, imageType: RoleImageType.BUFF);
        }

        ShowParticles();
        ChangeShape(rows);
        var head = Figure.m_RoleBattleUIGo.Position;
        plates.SetRoleBattleSStatusPosByVect(Node, head.X + BesideHead, head.Y - BelowTop);
        Calm();
    }

    /// <summary>Also when a new turn has swept all particles away.</summary>
    public void ShowParticles()
    {
        Clear();
        foreach (var id in Rows.Select(row => row.effect?.particlId ?? 0).Where(id => id > 0))
        {
            if (Common.m_GoManager.PopParticle(id) is not { } go)
                continue;
            go.SetParent(Node);
            (go.Active, go.LocalPosition) = (true, _overBody);
            go.SetLayer(ERenderLayer.Role);
            _particles.Add((id, go));
        }
    }

    /// <summary>Counts states down where the server doesn't do it itself.</summary>
    public void CountDown()
    {
        if (!AreFresh)
        {
            // Walks over a copy because entries are removed on the way. A state with 2 turns left
            // stays with 1, and goes at the next count.
            foreach (var (index, buff) in Role.buffInfos.ToList())
            {
                if (--buff.buffTurn < 1)
                    Role.buffInfos.Remove(index);
            }
        }

        AreFresh = false;
        Refresh();
    }

    /// <summary>Who can't move doesn't shake when hit either.</summary>
    public void Calm()
    {
        // Written both ways, so shaking comes back once the seal is gone.
        var isSealed = Logic.IsSealBuffStatus(Spot);
        foreach (var type in new[] { RoleImageType.ROLE, RoleImageType.RIDE })
        {
            if (Figure.GetRoleShowImageByType(type) is { } info)
                info.m_roleNoShake = isSealed;
        }
    }

    public void Clear()
    {
        foreach (var (id, go) in _particles)
            Common.m_GoManager.PushParticle(id, go);
        _particles.Clear();
    }

    private void ChangeShape(List<SkillStatusDefine> rows)
    {
        var effects = rows.SelectMany(row => row.statusEffect ?? []).ToList();
        Figure.Body.IsStone = effects.Exists(e => (int)e.statusType == TurnsToStone);
        if (Record.ridePetImage > 0 && effects.Exists(e => (int)e.statusType == ThrowsOffMount))
            Figure.FallHorse();

        var shape = effects.Find(e => (int)e.statusType == ChangesShape)?.para1 ?? 0;
        var raw = Role.m_rawImage;
        // m_rawImage is 0 while the figure has its own shape. With image 500 and shape 900, 500
        // goes to m_rawImage and 900 to imageId; when the state ends, 500 comes back and
        // m_rawImage is 0 again. Another shape that comes meanwhile changes nothing.
        if (shape > 0 && raw == 0)
        {
            Role.m_rawImage = Record.imageId;
            (Record.imageId, Record.ridePetImage) = (shape, 0);
            Figure.ChangeImage();
        }
        else if (shape == 0 && raw > 0)
        {
            (Record.imageId, Role.m_rawImage) = (raw, 0);
            Figure.ChangeImage();
        }
    }
}
