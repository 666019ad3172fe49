namespace Client;

public enum WeatherType { None, Rain, Snow, Sleet, Hail, RainAndLightning, RainAndCloud = 7, RainAndCloudAndLightning }

public enum SunType { Normal, Sun, Night }

/// <summary>What falls from the sky and how thick the clouds are, as an effect on the map would draw it.</summary>
public sealed class WeatherController
{
    public WeatherType Precipitation;
    public float Intensity, ChangeSeconds, ChangeThreshold, CloudChangeSeconds, TimeOfDay;
    public int Clouds;
    public bool Lightning, Falls, DayAndNight;
}

/// <summary>The weather of the map. It is off unless somebody switches it on, and ends with each change of map.</summary>
public partial class WeatherSystem : SingletonMono<WeatherSystem>
{
    private const int MediumClouds = 2;
    private const float Noon = 43200, Midnight = 86400, Shining = 1.1f;

    public readonly WeatherController weatherController = new();
    public WeatherType weatherType;

    private static float SecondsToday => (float)DateTime.Now.TimeOfDay.TotalSeconds;

    public bool isEnable { get; set; }

    public override void Init()
    {
        (weatherController.ChangeSeconds, weatherController.TimeOfDay) = (10, SecondsToday);
        SetEnable(false);
        EventManager.OnSceneTransfer.AddEventListener(OnSceneTransfer);
    }

    public override void UnInit() => EventManager.OnSceneTransfer.RemoveListener(OnSceneTransfer);

    public void SetEnable(bool b)
    {
        isEnable = weatherController.DayAndNight = b;
        Shine(b ? Shining : 1);
        if (b)
            weatherController.TimeOfDay = SecondsToday;
        else
            CloseWeather();
    }

    public void CloseWeather()
    {
        weatherType = WeatherType.None;
        var sky = weatherController;
        (sky.Intensity, sky.ChangeSeconds, sky.ChangeThreshold, sky.Clouds) = (0, 0, 0, 0);
        (sky.Precipitation, sky.Lightning, sky.Falls) = (WeatherType.None, false, false);
    }

    public void OnSceneTransfer(long curMap, long lastMap)
    {
        if (isEnable)
            CloseWeather();
    }

    private static void Shine(float intensity)
    {
        if (Scenes.Find("WorldLight")?.Get<Light>() is { } sun)
            sun.Intensity = intensity;
    }
}
