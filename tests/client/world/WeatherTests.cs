namespace Tests;

public class WeatherTests
{
    [Fact]
    public void RainStaysSpreadWhenFramesAreLong()
    {
        using var game = new Rig();
        var sky = Precipitation.Over(CameraMgr.Instance.ObjCamera!);
        sky.Fall(WeatherType.Rain, 1);
        game.Frames(60, seconds: 0.1);
        Assert.InRange(sky.Node.Children.Select(drop => drop.LocalPosition.Y).Distinct().Count(), 200, 301);
    }
}
