/*
 * Shows the lasting states of a fighter from m_Role.buffInfos, which DealBuff and SubRoleBuffTurn
 * change. Both then call RefreshRoleBuffInfo, which takes down the old icons, effects and
 * particles and builds them anew from the configuration rows in States. From the same rows it
 * changes the figure's shape, and it settles whether body and ride shake. Whoever changes
 * buffInfos must refresh afterwards, or the old states stay in view.
 */
namespace Client;

// States that last: their pictures, their effects, and what they do to the figure.
public partial class RoleBattleEvent
{
    private const int Added = 1, Removed = 2;

    private static readonly Vector3 s_overBody = new(0, 0.4f, 0);

    /// <summary>
    /// The id is kept because the pool wants it when the particle is given back.
    /// </summary>
    private readonly List<(long Id, Node Go)> _particles = [];
    /// <summary>
    /// Set by DealBuff, it makes the next SubRoleBuffTurn leave the turns as they are.
    /// </summary>
    private bool _hasFreshBuffs;

    public void DealBuff(List<BuffInfo> buffs)
    {
        foreach (var buff in buffs)
        {
            // A state is kept under its index, so adding to an index in use replaces what was
            // there. Other values of opType change nothing.
            if (buff.opType == Added)
                m_Role.buffInfos[buff.index] =
                    new() { buffType = buff.type, buffTurn = buff.turn, overlay = buff.overlay, level = buff.level };
            else if (buff.opType == Removed)
                m_Role.buffInfos.Remove(buff.index);
        }

        _hasFreshBuffs |= buffs.Count > 0;
        RefreshRoleBuffInfo(false);
    }

    public void RefreshRoleBuffInfo(bool newTurn)
    {
        var plates = BattleUIMgr.Instance;
        plates.ClearOneStatusGo(Node);
        // Old effects go first, or each refresh would pile new ones on them. The list is copied
        // because RemoveEffect changes what is being walked through.
        foreach (var info in _effects.Where(e => e.m_ImageType == RoleImageType.BUFF).ToList())
            RemoveEffect(info);

        var rows = States.ToList();
        foreach (var row in rows)
        {
            // The number before the first dash is the icon: "12-3" gives 12. A missing or
            // unreadable id shows none.
            if (int.TryParse((row.imageId ?? "").Split('-')[0], out var icon))
                plates.SetRoleBattleStatus(Node, icon, m_RoleBattleUIGo, (int)Side);
            // Repeats and doesn't delete itself, so it lasts until the next refresh takes it away.
            if (row.effect?.effectId > 0)
                NewEffect(row.effect.effectId, BattleEffectType.FRONT, default, null, null, isOverDelete: false,
                    isRepeat: true, RoleImageType.BUFF);
        }

        ShowStateParticles();
        ChangeShape(rows);
        plates.SetRoleBattleSStatusPosByVect(Node, Node.Position.X + 0.3f, Node.Position.Y + 1);
        Calm();
    }

    /// <summary>Also when a new turn has swept all particles away.</summary>
    public void ShowStateParticles()
    {
        ClearStateParticles();
        foreach (var id in States.Select(row => row.effect?.particlId ?? 0).Where(id => id > 0))
        {
            if (Common.m_GoManager.PopParticle(id) is not { } go)
                continue;
            // Parent first, since the local position counts from it.
            go.SetParent(Node);
            (go.Active, go.LocalPosition) = (true, s_overBody);
            go.SetLayer(ERenderLayer.Role);
            _particles.Add((id, go));
        }
    }

    /// <summary>Counts states down where the server doesn't do it itself.</summary>
    public void SubRoleBuffTurn(bool newTurn)
    {
        // States dealt since the last countdown keep their turns once, and so do the older ones. A
        // state dealt with 2 turns still has 2 after the first call, 1 after the second, and is
        // gone after the third.
        if (!_hasFreshBuffs)
        {
            foreach (var (index, buff) in m_Role.buffInfos.ToList())
            {
                if (--buff.buffTurn < 1)
                    m_Role.buffInfos.Remove(index);
            }
        }

        _hasFreshBuffs = false;
        RefreshRoleBuffInfo(newTurn);
    }

    public bool CheckHasStatus(int type) => Logic.IsExistBuffStatus(m_RoleBattlePos, type);

    /// <summary>
    /// Type and level make the row's id: type 21 at level 3 is 21003. States without a row are left
    /// out. The query runs anew on each use, so it follows buffInfos.
    /// </summary>
    private IEnumerable<SkillStatusDefine> States =>
        m_Role.buffInfos.Values.Select(buff => Common.m_Configs?.GetSkillStatusByID((int)(buff.buffType * 1000 + buff.level), null))
            .OfType<SkillStatusDefine>();

    private void ClearStateParticles()
    {
        foreach (var (id, go) in _particles)
            Common.m_GoManager.PushParticle(id, go);
        _particles.Clear();
    }

    private void ChangeShape(List<SkillStatusDefine> rows)
    {
        var effects = rows.SelectMany(row => row.statusEffect ?? []).ToList();
        if (m_Role.roleAttr.ridePetImage > 0 && effects.Exists(e => (int)e.statusType == 2112))
            FallHorse();

        var shape = effects.Find(e => (int)e.statusType == 9002)?.para1 ?? 0;
        var raw = m_Role.m_rawImage;
        // m_rawImage is 0 while the figure has its own shape, and holds its own image while it
        // wears another. With image 50 and shape 80 it becomes 50 and imageId 80. When the shape
        // ends, 50 goes back and m_rawImage is 0 again.
        if (shape > 0 && raw == 0)
        {
            m_Role.m_rawImage = m_Role.roleAttr.imageId;
            (m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage) = (shape, 0);
            ChangeImage();
        }
        else if (shape == 0 && raw > 0)
        {
            (m_Role.roleAttr.imageId, m_Role.m_rawImage) = (raw, 0);
            ChangeImage();
        }
    }

    /// <summary>Who can't move doesn't shake when hit either.</summary>
    private void Calm()
    {
        var isSealed = Logic.IsSealBuffStatus(m_RoleBattlePos);
        foreach (var type in new[] { RoleImageType.ROLE, RoleImageType.RIDE })
        {
            // Written in both cases, so the shaking comes back once the seal is gone.
            if (GetRoleShowImageByType(type) is { } info)
                info.m_roleNoShake = isSealed;
        }
    }
}
