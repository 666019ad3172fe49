/*
 * Lets a player talk to townspeople in a full game rig and checks where both figures are drawn and
 * which way they look. `TalkTo` takes the player to the cell next to a person, clicks that person
 * and waits for the figures to settle. The tests then compare the drawn position,
 * `m_AllSpriteList`, with the node's position, which must stay on its cell. Closing the dialog, or
 * breaking the talk off, has to bring both back together.
 */
namespace Tests;

/// <summary>Whoever talks is seen beside his partner, though both stand where they stand.</summary>
public sealed class BesideTests : IDisposable
{
    private const long Town = 101, Grocer = 7002, Statue = 3;

    private readonly Rig _game = new();

    /// <summary>
    /// Both are looked up at each use, so after a journey or another login they give the figure of
    /// that moment.
    /// </summary>
    private static MainLogic Main => Singleton<MainLogic>.Instance;
    private static RoleNormalEvent Me => Main.m_MainRoleScript!;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyInTheTownHidesWhoeverTalksToHim(bool rides)
    {
        var (hidden, talks) = (new List<string>(), 0);
        // The mount is put on before the first talk, so all talks of this run are held riding.
        if (rides)
            _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, ridePetImage = Common.m_Configs.Ride[0].ID } });
        foreach (var person in Common.m_Configs.Npc.Where(row => row.map == Town && row.imageId >= RoleShowImageInfo.FirstAnimated))
        {
            var partner = TalkTo(person.ID);
            if (UITool.Met != person.ID)
                continue;                                                  // an only offer is taken at once
            talks++;
            var (me, he) = (Me.m_AllSpriteList.Position, partner.m_AllSpriteList.Position);
            // Both distances must be small for one figure to hide the other: 0.5 to the side is
            // enough at equal height, and so is 1 upwards in the same column.
            if (Math.Abs(me.X - he.X) < 0.4f && Math.Abs(me.Y - he.Y) < 0.9f)
                hidden.Add($"{person.nameTn} from {Me.m_curPos}: {me - he}");
            // The two must face each other: with the player on the left he looks right and his
            // partner left. A statue doesn't turn, so only the player is checked there.
            if (Me.m_Role.roleAttr.dir != (long)(me.X < he.X ? DirEnum.RIGHT : DirEnum.LEFT)
                || partner.m_Role.roleAttr is { npcExtraType: not Statue, dir: var looks }
                    && looks != (long)(me.X < he.X ? DirEnum.LEFT : DirEnum.RIGHT))
                hidden.Add($"{person.nameTn} looks away");
            GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
        }

        // Without a lower bound the test would pass with no talk held at all, since the list of
        // failures would be empty.
        Assert.InRange(talks, 10, 100);
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    [Fact]
    public void OnlyWhatIsDrawnMovesAndOnlyForTheTalk()
    {
        var partner = TalkTo(Grocer);
        var (cell, looked) = (Me.m_Role.roleAttr.nowPos, (long)Common.m_Configs.GetNpcByID(Grocer)!.dir);
        var place = Singleton<MapLogic>.Instance.MapToWorld(cell.x, cell.y);
        // The node and the pivot stay on the cell that the server knows; only the drawn sprites
        // are moved aside.
        Assert.Equal((place, place), (Me.Node.Position, Me.m_PrivotRolePos));
        Assert.NotEqual(place, Me.m_AllSpriteList.Position);
        Assert.Equal(Me.m_Role.roleAttr.dir, _game.Player.Role.dir);      // as others see him

        GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
        _game.Frames(60);
        Assert.Equal(place, Me.m_AllSpriteList.Position);
        Assert.Equal(looked, partner.m_Role.roleAttr.dir);
    }

    [Theory]
    [InlineData("a journey")]
    [InlineData("a fight")]
    [InlineData("another role")]
    public void NothingIsLeftOfATalkThatIsBrokenOff(string by)
    {
        TalkTo(Grocer);
        if (by == "a journey")
            _game.World.Walking.Travel(_game.Player, 102, 20, 20);
        else if (by == "a fight")
        {
            // The fight is played out by passing time in the world until the player has none, so
            // that the game can return to walking.
            _game.World.Wild.Start(_game.Player, [_game.World.Tables.Monster[0]]);
            _game.Until(() => StateMachine.Instance.CurrentState as Battle);
            while (_game.Player.Fight != null)
                _game.World.Pass(1);
        }
        else
            _game.Join(2, "阿二");
        _game.Frames(30);
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
        var (row, role) = (Common.m_Configs.GetNpcByID(Grocer)!, _game.Player.Role);
        // Going back to the grocer shows whether the aborted talk left a turned head or a shifted
        // picture behind.
        _game.World.Walking.Travel(_game.Player, row.map, row.x, row.y - 1);
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : Main.m_OtherRoleScriptMaps.GetValueOrDefault(Grocer));
        _game.Frames(60);

        Assert.Equal(row.dir, Main.m_OtherRoleScriptMaps[Grocer].m_Role.roleAttr.dir);
        foreach (var figure in Main.m_OtherRoleScriptMaps.Values.Append(Me))
            Assert.Equal(figure.Node.Position, figure.m_AllSpriteList.Position);
    }

    private RoleNormalEvent TalkTo(long id)
    {
        var row = Common.m_Configs.GetNpcByID(id)!;
        _game.World.Walking.Travel(_game.Player, row.map, row.x, row.y - 1);
        // While the transfer runs, the map may still hold the figures of the place left behind, so
        // null keeps the wait going until the new place stands.
        var partner = _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : Main.m_OtherRoleScriptMaps.GetValueOrDefault(id));
        partner.ClickRole(true);
        _game.Frames(60);
        return partner;
    }
}
