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
        foreach (var place in new long[] { 5, 7, 21, 22 })
        {
            BattleScene.Instance.m_battleRoleGo[place] = new($"{place}");
            BattleScene.Instance.m_roleInfos[place] = new() { roleAttr = new() { rid = place == own ? 1 : 100 + place } };
        }

        var battle = BattleSceneManager.Instance;
        Assert.Equal("5 7 21 22", Places(battle.GetAllBattleObject().Values));
        Assert.Equal((rivals, team), (Places(battle.GetAllRivalBattleObject()), Places(battle.GetAllTeamBattleObject())));
    }

    /// <summary>Also of those who stand farthest back.</summary>
    [Fact]
    public void TipsHideNoHead()
    {
        using var game = new Rig();
        game.World.Wild.Start(game.Player, [.. Common.m_Configs.Monster.Take(5)]);
        game.Until(() => StateMachine.Instance.CurrentState is Battle && BattleScene.Instance.initFinishFlag ? BattleScene.Instance : null);
        UITool.ShowRollTipMsgBox("tip", false);
        var plate = ((UIRollTipMsgBoxCtrl)game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>).ctrl!).imgs[0].Node;
        game.Frames(3);
        var end = GameUIManager.Instance.uiCamera.ToScreen(new(plate.Box!.Corners.LowerLeft, 0)).Y;
        Assert.All(BattleScene.Instance.m_battleRoleGo.Values, fighter => Assert.InRange(
            CameraMgr.Instance.ObjCamera!.ToScreen(fighter.Position + new Vector3(0, fighter.Get<RoleBattleEvent>()!.Plate.Height, 0)).Y, 0, end));
    }

    /// <summary>Those whom he has with him are of his kind, and no bigger than anybody else.</summary>
    [Fact]
    public void ABossIsMuchLargerThanHisCompany()
    {
        const long dragon = 1008, boss = 20, first = 25;
        using var game = new Rig();
        game.World.Battles.Challenge(game.Player, new() { nameTn = "boss" }, foe: Common.m_Configs.GetMonsterByID(dragon));
        game.Until(() => StateMachine.Instance.CurrentState is Battle && BattleScene.Instance.initFinishFlag ? BattleScene.Instance : null);
        float Height(long place) => BattleScene.Instance.m_battleRoleGo[place].Get<RoleBattleEvent>()!.Plate.Height;
        Assert.InRange(Height(boss) / Height(first), 1.25f, 2);
    }

    private static string Places(IEnumerable<BattleObject> objects) =>
        string.Join(' ', objects.Where(one => one.go.Name == $"{one.roleBattlePos}").Select(one => one.roleBattlePos));
}
