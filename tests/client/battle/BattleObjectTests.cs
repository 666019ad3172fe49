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

    private static string Places(IEnumerable<BattleObject> objects) =>
        string.Join(' ', objects.Where(one => one.go.Name == $"{one.roleBattlePos}").Select(one => one.roleBattlePos));
}
