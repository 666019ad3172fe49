/*
 * Puts effects on figures in two ways: by type on a bare part, for all registered effects, and by
 * number from the game's own files on the player's figure in the town. Both ask FindSpriteFxType
 * what a part carries, with None for nothing.
 */
namespace Tests;

/// <summary>Effects on the parts of figures.</summary>
public sealed class SpriteFxTests
{
    private static SpriteFxHelper Fx => SpriteFxHelper.Instance;

    /// <summary>Each value begins within its slider, and nothing begins half transparent.</summary>
    [Fact]
    public void EveryEffectBeginsWithinItsSliders()
    {
        using var stage = new FigureStage();
        var part = new Node("part").Add<SpriteView>();
        foreach (var (type, rows) in SpriteFxRegister.SpriteFxList)
        {
            Fx.AddSpriteFx(part, type);
            var values = SpriteFxRegister.GetFieldValues(type, SpriteFxHelper.Find(part, type)!);
            // Rows and values are paired by position, so GetFieldValues has to keep the order of
            // the rows. The lower bound is 1 for "_Alpha" and 0 for the rest.
            Assert.All(rows.Zip(values), row => Assert.InRange(row.Second, row.First.fieldName == "_Alpha" ? 1 : 0, row.First.maxValue));
        }

        // The part now carries all effects at once and one is reported; when Lightning goes,
        // LightningBolt comes to light.
        Assert.Equal(SpriteFXType.Lightning, SpriteFxHelper.FindSpriteFxType(part));
        Fx.DelSpriteFx(part, SpriteFXType.Lightning);
        Assert.Equal(SpriteFXType.LightningBolt, SpriteFxHelper.FindSpriteFxType(part));
        // In spite of its name, one call removes all that are left.
        Fx.DelAnySpriteFx(part);
        Assert.Equal(SpriteFXType.None, SpriteFxHelper.FindSpriteFxType(part));
    }

    [Fact]
    public void AFileOfTheGameIsPutOnAFigureInTheTown()
    {
        using var game = new Rig();
        var me = game.Until(() => Singleton<MainLogic>.Instance.m_MainRoleScript);
        me.m_Role.roleAttr.imageId = 5;
        // Effect 1001 has nothing for image 5 but does for 100000, while 999 fails even with the
        // right image.
        Assert.False(Fx.AddSpriteFx(me, 1001));
        me.m_Role.roleAttr.imageId = 100000;
        Assert.False(Fx.AddSpriteFx(me, 999));
        Assert.True(Fx.AddSpriteFx(me, 1001));
        Assert.NotEqual(SpriteFXType.None, SpriteFxHelper.FindSpriteFxType(me.m_RideRoleSpriteRender));

        // The next role with this figure from the pool begins without it.
        me.UnLoad();
        Assert.Equal(SpriteFXType.None, SpriteFxHelper.FindSpriteFxType(me.m_RideRoleSpriteRender));
    }
}
