/*
 * Runs the client in a Rig and looks at what weather and time of day do to the scene: the spread
 * of raindrops, the light of town and sea, and the change of light between two maps. Where time
 * matters, the tests set the server's clock and the client's to the same second and then run
 * frames, since the light follows only in a frame.
 */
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
        // Drops that fell in step after 60 frames of 0.1 seconds would share their heights, and
        // the count of different ones would sink below 200.
        Assert.InRange(sky.Node.Children.Select(drop => drop.LocalPosition.Y).Distinct().Count(), 200, 301);
    }

    [Fact]
    public void TheTownAndTheSeaRoundTheSmallMapAreAsBrightAsTheClockSays()
    {
        using var game = new Rig();
        CameraMgr.Instance.LightSmallMap(behind: new(1, 1, 1));
        var (noon, midnight) = (LightAt(12), LightAt(0));
        Assert.True(noon.Town > midnight.Town);
        Assert.True(noon.Sea > midnight.Sea);

        (float Town, float Sea) LightAt(int hour)
        {
            // The hour is meant at UTC+8, so noon is 04:00 UTC.
            var time = new DateTimeOffset(2027, 3, 9, hour, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();
            game.World.Now = () => time;                                   // its heartbeat tells the client
            TimeUtil.Instance.UpdateServerTime(time);
            game.Frames(2);
            return (Scenes.Find("WorldLight")!.Get<Light>()!.Intensity, CameraMgr.Instance.MiniCamera!.Clear!.Value.B);
        }
    }

    [Fact]
    public void AMapKeepsItsWeatherUntilItHasFoldedAway()
    {
        using var game = new Rig();
        // Tries one moment a day, moved on by up to 15 quarters of an hour, until it rains on map
        // 101 and not on 102. First throws if no day fits.
        var time = Enumerable.Range(0, 1000).Select(day => Worlds.Begin + day * 86400L + 900 * (day % 16))
            .First(time => WeatherSystem.On(101, time) == WeatherType.Rain && WeatherSystem.On(102, time) == WeatherType.None);
        game.World.Now = () => time;                                       // its heartbeat tells the client
        TimeUtil.Instance.UpdateServerTime(time);
        game.Frames(2);
        var inRain = Light;
        game.World.Walking.Travel(game.Player, 102, 9, 4);
        // Null keeps the wait going, so the light is compared on each try until map 102 is the
        // current one.
        game.Until(() =>
        {
            if (Singleton<MapLogic>.Instance.m_CurMapInfo!.mapId == 102)
                return game;
            Assert.Equal(inRain, Light);
            return null;
        });
        game.Frames(2);
        Assert.True(Light > inRain);
    }

    private static float Light => Scenes.Find("WorldLight")!.Get<Engine.Light>()!.Intensity;
}
