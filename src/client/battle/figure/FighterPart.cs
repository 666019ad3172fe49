namespace Client;

/// <summary>One side of a fighter's figure, such as its moves or its numbers, with the state that belongs to it.</summary>
public abstract class FighterPart(RoleBattleEvent figure)
{
    protected static BattleLogic Logic => Singleton<BattleLogic>.Instance;

    protected RoleBattleEvent Figure => figure;
    protected Node Node => figure.Node;
    protected Role Role => figure.m_Role;
    protected RoleAttr Record => figure.m_Role.roleAttr;
    protected long Spot => figure.m_RoleBattlePos;
    protected BattleSide Side => Logic.ThisSide(figure.m_RoleBattlePos);
    protected bool IsBound => figure.m_Role != null;

    /// <summary>Later, unless the figure has got another fighter by then.</summary>
    protected void After(float seconds, Action then)
    {
        var role = figure.m_Role;
        Figure.Run(Steps());

        IEnumerator Steps()
        {
            yield return seconds > 0 ? Wait.Seconds(seconds) : null;
            if (figure.m_Role == role && role != null)
                then();
        }
    }

    /// <summary>Later, and not at all once it has been stopped.</summary>
    protected Scheduler Later(float seconds, Action then) => Scheduler.InBattle(seconds, () =>
    {
        if (IsBound)
            then();
    }, figure);
}
