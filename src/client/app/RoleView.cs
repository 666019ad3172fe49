namespace Client;

/// <summary>The role that is shown: on its map, or in a battle.</summary>
public static class RoleView
{
    /// <summary>
    /// Brings the screen to what the server's record says: map and place, the role's battle or the one it watches, who is around.
    /// Logins, lost lines, switches and battles all end here, whatever was under way before.
    /// </summary>
    public static void Restore()
    {
        if (StateMachine.Instance.CurrentState is not (Gaming or Battle or WatchBattle))
            return;
        var role = Singleton<Role>.Instance;
        role.StopWaiting();
        if (StateMachine.Instance.CurrentState is WatchBattle replay
            && role.roleAttr.status is not ((long)RoleStatus.BATTLE or (long)RoleStatus.WATCH))
        {
            replay.SayItIsWatched();
            return;
        }

        if (StateMachine.Instance.CurrentState is not Gaming map)
        {
            // The map restores itself; a battle that still lasts is shown from there.
            StateMachine.Instance.ChangeState<Gaming>();
            return;
        }

        map.LookForBattle();
        ShowPlace(role.roleAttr);
        AOIHandler.Instance.ShowOthers(false);
        Singleton<RoleLogic>.Instance.ShowStaticNpc();
        GoOn();
    }

    /// <summary>With the journey or the talk that a battle has held up.</summary>
    public static void GoOn()
    {
        Singleton<MainLogic>.Instance.CheckNavigate();
        if (Singleton<Role>.Instance is { roleAttr.status: (long)RoleStatus.NORMAL } role)
            TaskSteps.Greet(role);
    }

    private static void ShowPlace(RoleAttr role)
    {
        var main = Singleton<MainLogic>.Instance;
        role.isWarp |= Singleton<MapLogic>.Instance.m_LastMap != role.map;
        if (role.isWarp)
            main.SceneTransfer(false);
        else
            main.StandStill();
    }
}
