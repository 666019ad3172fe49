/*
 * Checks how fighters are placed: who counts as a rival or a mate of the player's role, and that
 * rolling tips cover nobody. The first test fills BattleScene by hand with four places and asks
 * BattleSceneManager for its lists. The second runs a real battle and compares positions on the
 * screen.
 */
namespace Tests;

public sealed class BattleObjectTests
{
    /// <summary>Sides are told apart only for who stands below.</summary>
    [Theory]
    [InlineData(22, "5 7", "21")]
    [InlineData(5, "", "")]
    public void SidesAreThoseThatTheRoleSees(long own, string rivals, string team)
    {
        using var stage = new FigureStage();
        Role.realCurLoginRid = 1;
        // The role has rid 1 at the place own, the others 100 and their place. From 22 it sees 5
        // and 7 as rivals and 21 as a mate, without itself. From 5 both lists are empty.
        foreach (var place in new long[] { 5, 7, 21, 22 })
        {
            BattleScene.Instance.m_battleRoleGo[place] = new($"{place}");
            BattleScene.Instance.m_roleInfos[place] = new() { roleAttr = new() { rid = place == own ? 1 : 100 + place } };
        }

        var battle = BattleSceneManager.Instance;
        Assert.Equal("5 7 21 22", Places(battle.GetAllBattleObject().Values));
        Assert.Equal((rivals, team), (Places(battle.GetAllRivalBattleObject()), Places(battle.GetAllTeamBattleObject())));
    }

    /// <summary>Nor what they suffer, wherever they stand.</summary>
    [Fact]
    public void TipsHideNoFighter()
    {
        using var game = new Rig();
        game.World.Wild.Start(game.Player, [.. Common.m_Configs.Monster.Take(5)]);
        game.Until(() => StateMachine.Instance.CurrentState is Battle && BattleScene.Instance.initFinishFlag ? BattleScene.Instance : null);
        UITool.ShowRollTipMsgBox("tip", false);
        var plate = ((UIRollTipMsgBoxCtrl)game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>).ctrl!).imgs[0].Node;
        game.Frames(3);
        // The tip's upper edge comes from the camera of the windows and the fighters from that of
        // the objects, so both are turned into screen points first.
        var top = GameUIManager.Instance.uiCamera.ToScreen(new(plate.Box!.Corners.UpperRight, 0)).Y;
        Assert.All(BattleScene.Instance.m_battleRoleGo.Values,
            fighter => Assert.True(CameraMgr.Instance.ObjCamera!.ToScreen(fighter.Position).Y > top));
    }

    /// <summary>
    /// An object whose name doesn't match its place is left out, so that a mix-up shows as a
    /// missing number.
    /// </summary>
    private static string Places(IEnumerable<BattleObject> objects) =>
        string.Join(' ', objects.Where(one => one.go.Name == $"{one.roleBattlePos}").Select(one => one.roleBattlePos));
}
