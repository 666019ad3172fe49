namespace Client;

/// <summary>Members of a team walk behind each other: each to the cell that the one before it has left.</summary>
public class FigureTeam(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float FarBehind = 10;

    private RoleNormalEvent? _ahead;
    private long _aheadRid;
    private bool _isLed;

    /// <summary>Whom the figure follows, chosen for its place in the team; 0 lets it choose anew. Whoever has gone leaves
    /// his figure to somebody else.</summary>
    public RoleNormalEvent? Ahead => _ahead.Alive() && _ahead.m_Role?.roleAttr.rid == _aheadRid ? _ahead : null;
    public long Place { get; private set; }

    /// <summary>Whom they all follow, and at whose pace.</summary>
    public RoleNormalEvent Front
    {
        get
        {
            var front = Figure;
            // While places are exchanged two may be behind each other.
            for (var i = 0; i < (Members?.Count ?? 0) && front.Team.Ahead is { } ahead && ahead.Alive(); i++)
                front = ahead;
            return front;
        }
    }

    /// <summary>Follows somebody in view, and so through whatever he walks through.</summary>
    public bool IsBehindSomebody { get; private set; }

    /// <summary>The role ids of the team, in their order.</summary>
    public List<long>? Members =>
        Record.teamRids is not { Count: > 0 } && Me.roleAttr.teamIndex == Record.teamIndex ? Me.roleAttr.teamRids : Record.teamRids;

    public void Check()
    {
        if (!Record.IsTeamMember())
        {
            IsBehindSomebody = false;
            _ahead = null;
            // Followers walk by themselves, so the server can't know how far they have got. Whoever is brought elsewhere tells it there.
            if (_isLed && IsMine && Me.isTransfering)
                return;
            // Nor may he be kept from where another team has just called him.
            if (_isLed && IsMine && !Figure.Walk.IsUnderWay)
                Figure.Walk.Cancel(forBattle: false, forBattlesInRow: true);
            _isLed = false;
            return;
        }

        _isLed = true;
        Figure.Journey.GiveUp();
        var place = Figure.m_Role.TeamPos;
        if (Members is not { } team || place < 1 || place > team.Count)
            return;
        // Whoever has stepped aside goes his own way.
        var ahead = team.Take(place).LastOrDefault(GoesAlong, team[place - 1]);
        if (ahead == Record.rid || Place == place && ahead == _aheadRid && Ahead != null)
            return;

        _aheadRid = ahead;
        if (ahead == Role.realCurLoginRid)
            _ahead = Main.m_MainRoleScript;
        else if (Main.m_OtherRoleScriptMaps.TryGetValue(ahead, out var other))
        {
            _ahead = other;
            IsBehindSomebody = other.m_Role.roleAttr.roleType is (long)RoleType.ROLE or (long)RoleType.NPC;
        }

        if (Ahead != null)
            Place = place;
    }

    private static bool GoesAlong(long rid) =>
        (rid == Role.realCurLoginRid ? Me : Me.otherRoles.GetValueOrDefault(rid))?.roleAttr.teamStatus
            is (long)TeamStatus.LEADER or (long)TeamStatus.MEMBER;

    /// <summary>True when the figure has set out or was put somewhere else.</summary>
    public bool Follow()
    {
        // One that the server has brought somewhere else isn't drawn there yet.
        if (Record.isWarp || !Ahead.Alive() || Ahead is not { m_IsInit: true, Walk: var ahead })
            return false;

        var (own, left) = (Figure.Walk, ahead.Before);
        if (left != default && Vector2.Distance(left, own.At) > FarBehind)
        {
            // Whoever has made no step yet has left no cell. The server has named one beside him.
            var isBeside = left == ahead.At && Record.targetPos is { } beside
                && Vector2.Distance(left, new(beside.x, beside.y)) <= FarBehind;
            // Or it would go on to its former target once the team ends.
            Record.nowPos = Record.targetPos = isBeside ? Record.targetPos : Cell(left);
            own.Place();
            return true;
        }

        if (own.IsUnderWay || Ahead.m_Role.roleAttr.map != Record.map || Map.m_CurMapInfo?.mapId != Record.map)
            return false;
        if (left != ahead.At && left != default && left != own.At && !IsTaken(left))
        {
            Record.targetPos = Cell(left);
            own.To(ERoleMoveMode.Follow);
            return true;
        }

        Figure.Face(Singleton<BattleLogic>.Instance.GetDirWithPos(new(own.At, 0), new(ahead.At, 0), false));
        return false;
    }

    /// <summary>While a team gathers, somebody further ahead may stand where the one before came from.</summary>
    private bool IsTaken(Vector2 cell)
    {
        var front = Ahead?.Team.Ahead;
        for (var i = 0; i < (Members?.Count ?? 0) && front != null && front != Figure; i++)
        {
            if (front.Walk.At == cell)
                return true;
            front = front.Team.Ahead;
        }

        return false;
    }

    public void ChooseAnew() => Place = 0;

    public void Leave() => (_ahead, Place) = (null, 0);

    public bool Change(bool isForced)
    {
        var isAlone = Record.teamIndex < 1;
        if (isAlone || isForced)
            ChooseAnew();
        if (isAlone && Figure.m_Role == Me)
        {
            Singleton<TeamLogic>.Instance.CleanTeamInfo();
            return true;
        }

        if (isForced)
            Check();
        return false;
    }
}

internal static class RoleAttrEx
{
    /// <summary>Walks behind the others of its team.</summary>
    public static bool IsTeamMember(this RoleAttr role) => role is { teamIndex: > 0, teamStatus: (long)TeamStatus.MEMBER };
}
