/*
 * Decides the weather and the light of the map and shows both. OnFrame works out which weather is
 * due from map and server time, writes it into the WeatherController through SetWeatherType, and
 * then reads that state to set the light, the rain flag of the map and the Precipitation on the
 * camera. SetEnable switches the whole on or off, and SetSunType either follows the clock or holds
 * the time of day still. What is due wins: a weather set from elsewhere lasts on the open map only
 * until the next frame finds it different.
 */
namespace Client;

/// <summary>
/// Settings and map data are cast to these numbers, so their values must stay; 6 has no name.
/// </summary>
public enum WeatherType { None, Rain, Snow, Sleet, Hail, RainAndLightning, RainAndCloud = 7, RainAndCloudAndLightning }

public enum SunType { Normal, Sun, Night }

/// <summary>What falls from the sky and how thick the clouds are.</summary>
public sealed class WeatherController
{
    public WeatherType Precipitation;
    public float Intensity, TimeOfDay;
    public int Clouds;
    public bool Lightning, DayAndNight;
}

/// <summary>The light and the weather of the map. Each map has its own weather, which changes a few times an hour.</summary>
public partial class WeatherSystem : SingletonMono<WeatherSystem>
{
    private const int MediumClouds = 2;
    private const float Noon = 43200, Midnight = 86400, Shining = 1.1f;
    private const float Hour = 3600, Dawn = 5 * Hour, Dusk = 18 * Hour, Twilight = 2 * Hour, Moonlight = 0.6f, RainShade = 0.15f;
    private const long SecondsOfWeather = 900, ChanceOfEach = 45;

    private static readonly WeatherType[] _rainy =
        [WeatherType.Rain, WeatherType.RainAndCloud, WeatherType.RainAndLightning, WeatherType.RainAndCloudAndLightning];
    private static readonly WeatherType[] _snowy = [WeatherType.Snow, WeatherType.Snow, WeatherType.Sleet, WeatherType.Hail];

    public readonly WeatherController weatherController = new();
    public WeatherType weatherType;

    private Precipitation? _falling;
    /// <summary>
    /// The light last shone, so that Shine can skip frames without a change. 0 is below what
    /// OnFrame can reach and so forces the next one through.
    /// </summary>
    private float _light = 1;

    /// <summary>By the clock that the player sees.</summary>
    private static float SecondsToday => (float)TimeUtil.Instance.ServerDateTime.TimeOfDay.TotalSeconds;

    public bool isEnable { get; set; }

    public override void Init()
    {
        weatherController.TimeOfDay = SecondsToday;
        SetEnable(false);
        EventManager.OnSceneTransfer.AddEventListener(OnSceneTransfer);
    }

    public override void UnInit() => EventManager.OnSceneTransfer.RemoveListener(OnSceneTransfer);

    public void SetEnable(bool b)
    {
        // This also undoes a time of day held by SetSunType; SetSystemSunType brings the stored
        // choice back.
        isEnable = weatherController.DayAndNight = b;
        _light = 0;                                                        // the scene may be a new one
        if (b)
            weatherController.TimeOfDay = SecondsToday;
        else
            CloseWeather();
    }

    public void CloseWeather()
    {
        weatherType = WeatherType.None;
        var sky = weatherController;
        sky.Intensity = 0;
        sky.Clouds = 0;
        sky.Precipitation = WeatherType.None;
        sky.Lightning = false;
    }

    public void OnSceneTransfer(long curMap, long lastMap)
    {
        // The next frame on the open map sets what is due there.
        if (isEnable)
            CloseWeather();
    }

    public void SetWeatherType(int type)
    {
        // Returns before the type is stored. With the player's weather setting off, OnFrame
        // therefore finds a difference at each frame and tries again, so switching it on works at
        // once.
        if (!isEnable || LocalStore.GetIntValue(LocalName.WeatherFlg) == 0)
            return;
        weatherType = (WeatherType)type;
        var sky = weatherController;
        // Not each case sets each field: clouds stay as they were in all but the last. Call
        // CloseWeather first, as OnFrame does, to start from nothing.
        switch (weatherType)
        {
            case <= WeatherType.Hail:
                sky.Precipitation = weatherType;
                sky.Intensity = 0.3f;
                sky.Lightning = false;
                break;
            case WeatherType.RainAndLightning:
                sky.Precipitation = WeatherType.Rain;
                sky.Intensity = 0.7f;
                sky.Lightning = true;
                break;
            case WeatherType.RainAndCloud:
                (sky.Precipitation, sky.Intensity) = (WeatherType.Rain, 1);
                break;
            case WeatherType.RainAndCloudAndLightning:
                sky.Precipitation = WeatherType.Rain;
                sky.Intensity = 0.5f;
                sky.Lightning = true;
                sky.Clouds = MediumClouds;
                break;
        }
    }

    public void SetSunType(SunType type) =>
        (weatherController.TimeOfDay, weatherController.DayAndNight) = type switch
        {
            SunType.Normal => (SecondsToday, true),
            SunType.Sun => (Noon, false),
            SunType.Night => (Midnight, false),
            _ => (weatherController.TimeOfDay, weatherController.DayAndNight),
        };

    public void SetSystemSunType() => SetSunType((SunType)LocalStore.GetIntValue(LocalName.SunType));

    /// <summary>The same for everybody on a map: mostly fine, now and then what its climate brings.</summary>
    public static WeatherType On(long map, long time)
    {
        WeatherType[] climate = (WeatherType)(Common.m_Configs.GetMapNameByID((int)map)?.specilInfo?.type ?? 0) switch
        {
            WeatherType.Rain => _rainy,
            WeatherType.Snow => _snowy,
            _ => [],
        };
        // A number from 0 to 999 that depends only on the map and the quarter of an hour, so all
        // clients agree without a message. Map 1 in quarter 0 gives 31 * 2654435761 % 1000 = 591,
        // which is fine weather.
        var chance = (map * 31 + time / SecondsOfWeather) * 2654435761 % 1000;
        // Each of the four entries takes 45 of 1000, so a climate brings something in 18% of the
        // quarters. A chance of 100 picks entry 2. Snow stands twice in its list and so comes
        // twice as often. Without a climate the limit is 0 and it stays fine.
        return chance < ChanceOfEach * climate.Length ? climate[chance / ChanceOfEach] : WeatherType.None;
    }

    protected override void OnFrame()
    {
        var sky = weatherController;
        // In a battle the weather isn't changed, only hidden.
        var isOutside = isEnable && StateMachine.Instance.CurrentState is Gaming;
        if (sky.DayAndNight)
            sky.TimeOfDay = SecondsToday;
        // While the old map folds away, the role is on the next one already.
        var due = On(Singleton<MapLogic>.Instance.m_CurMapInfo?.mapId ?? Singleton<Role>.Instance.roleAttr.map, Role.serverTime);
        if (isOutside && due == WeatherType.None)
            CloseWeather();
        else if (isOutside && weatherType != due)
        {
            CloseWeather();                                                // else lightning and clouds would outlast a thunderstorm
            SetWeatherType((int)due);
        }

        var isSeen = isOutside && sky.Precipitation != WeatherType.None && LocalStore.GetIntValue(LocalName.WeatherFlg) != 0;
        // Daylight of 0.8 gives 0.88, and 0.75 in rain; the deepest night gives 0.66. Shining
        // lifts the day above 1, where it is cut off.
        var light = Math.Min(1, Shining * Daylight(sky.TimeOfDay)) * (isSeen && sky.Precipitation != WeatherType.Snow ? 1 - RainShade : 1);
        // At night a battlefield lies in a brighter moonlight, for it has to be read.
        Shine(isOutside ? light : isEnable && StateMachine.Instance.CurrentState is Battle or WatchBattle ? (1 + light) / 2 : 1);
        Singleton<MapLogic>.Instance.IsRaining = isSeen && sky.Precipitation is (WeatherType.Rain or WeatherType.Sleet);
        // Made when first needed, and again if it went away with its camera.
        if (isSeen && !_falling.Alive() && CameraMgr.Instance.ObjCamera is { } camera)
            _falling = Precipitation.Over(camera);
        if (!_falling.Alive())
            return;
        // When nothing is to be seen, None empties the sky but keeps the component for the next
        // time.
        _falling.Fall(isSeen ? sky.Precipitation : WeatherType.None, sky.Intensity);
        if (isSeen && sky.Lightning)
            _falling.Flash();
    }

    /// <summary>In steps that nobody sees: what stands still on the map is painted anew at each.</summary>
    private static float Daylight(float time)
    {
        // 0 until 5:00, rising to 1 at 7:00, falling from 18:00 to 0 at 20:00. The smaller of the
        // two distances decides, so one formula serves morning and evening.
        var height = Math.Clamp(Math.Min(time - Dawn, Dusk + Twilight - time) / Twilight, 0, 1);
        // Steps of 0.02 from 0.6 to 1. At 6:00 the height is 0.5 and the light 0.8.
        return MathF.Round(50 * (Moonlight + (1 - Moonlight) * height)) / 50;
    }

    private void Shine(float light)
    {
        // The light is remembered only once the lamp is found, so a scene that isn't ready is
        // tried again at the next frame.
        if (_light == light || Scenes.Find("WorldLight")?.Get<Light>() is not { } sun)
            return;
        sun.Intensity = _light = light;
        foreach (var picture in new[] { CameraMgr.Instance.m_mapBg, CameraMgr.Instance.m_fightBg }.OfType<Image>())
            picture.Color = Light.Shade(light, sun.Blue);
        CameraMgr.Instance.LightSmallMap();
    }
}
