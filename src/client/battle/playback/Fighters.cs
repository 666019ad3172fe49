namespace Client;

/// <summary>The figures on the battlefield. One that is gone, or back in its pool, counts as none.</summary>
internal static class Fighters
{
    public static IEnumerable<RoleBattleEvent> Figures =>
        BattleScene.Instance.m_battleRoleGo.Values.ToList().Select(FigureOf).OfType<RoleBattleEvent>();

    public static Node? Go(long position) =>
        BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(position) is { } go && go.Alive() ? go : null;

    public static RoleBattleEvent? Figure(long position) => FigureOf(Go(position));

    public static RoleBattleEvent? FigureOf(Node? go) =>
        go.Alive() && go.Get<RoleBattleEvent>() is { m_Role: not null } figure ? figure : null;

    public static IEnumerable<RoleBattleEvent> SideOf(long position)
    {
        var side = Singleton<BattleLogic>.Instance.ThisSide(position);
        return Figures.Where(f => Singleton<BattleLogic>.Instance.ThisSide(f.m_RoleBattlePos) == side);
    }

    /// <summary>What goes wrong with one figure must not keep the others from being brought up to date.</summary>
    public static void ForEach(Action<RoleBattleEvent> act)
    {
        foreach (var figure in Figures)
        {
            try
            {
                act(figure);
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    public static void CallEverybodyHome() => ForEach(figure =>
    {
        if (!figure.CheckBackPos())
            figure.MoveBack(null, moveBackDie: false, speed: 1.5f, faceSelf: true);
    });
}
