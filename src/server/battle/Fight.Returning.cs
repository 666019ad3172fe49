namespace Server;

// A player who turns to another of its roles and back again.
internal sealed partial class Fight
{
    /// <summary>Tells the client anew what it knows nothing of any more. It shows no turn whose beginning it has missed.</summary>
    public void ShowAgain(Player player)
    {
        player.Send(new Battle_BattleInit.request { battleScene = Scene() });
        player.Send(Everybody(player));
        if (_isPlaying)
            Report(player);
        else
            player.Send(Awaited(player));
    }

    /// <summary>Whose commands are still to come, and until when.</summary>
    private Battle_BattleCmdBegin.request Awaited(Player player)
    {
        var awaited = player.Role.isAuto >= 1 ? [] : Commanded.Where(f => f.Player == player && f.Order == null).ToList();
        return new() { cmdTimeOut = world.Now() + (long)_left, turn = _turn, canRoleSend = awaited.Exists(f => f.IsCharacter), canPetSend = awaited.Exists(f => !f.IsCharacter) };
    }
}
