namespace Client;

public enum CameraMode { Login, Main, Battle, MiniMap, CG }

/// <summary>The cameras of the present scene, how near they see the map, and what shakes them.</summary>
public partial class CameraMgr : SingletonMono<CameraMgr>
{
    private const float FieldShape = 1366f / 768;                        // fighters have fixed places, and all of them are seen
    private const float Nearest = 3.5f, UsualDistance = 0.4f, WideDistance = 0.65f, PulseBy = 3, PulseSeconds = 0.3f;
    internal const float PulseLength = 2 * PulseSeconds;

    public Camera? TileCamera, ObjCamera, UIRoleCamera, MapBgCamera, MiniCamera, HudCamera, MainCamera, TopUICamera;
    public Image? m_mapBg, m_fightBg;

    /// <summary>Half the height that is seen of the map, in its units, while the cameras don't draw back.</summary>
    public float Seen { get; private set; } = Nearest;

    /// <summary>False from the beginning of a battle until the map has come near again.</summary>
    public bool IsMapNear => _pulse is not { Running: true } && StateMachine.Instance.CurrentState is not (Battle or WatchBattle);

    /// <summary>A battle is over, and the view hasn't come to rest yet.</summary>
    public bool IsMapComing => _pulse is { Running: true } && StateMachine.Instance.CurrentState is Gaming;

    private readonly List<(long Rid, Action Show)> _awaitMap = [];
    private Routine? _pulse;
    private int _pulses;

    private Color _ground, _behindSmallMap;
    private Vector2 _window;

    public override void Init()
    {
        EventManager.OnUIScreenShot.AddEventListener(OnUIScreenShot);
        EventManager.OnShuiJiZhenDong.AddEventListener(OnShuiJiZhenDong);
        EventManager.OnFangXianZhengDong.AddEventListener(OnFangXianZhengDong);
    }

    public override void UnInit()
    {
        EventManager.OnUIScreenShot.RemoveListener(OnUIScreenShot);
        EventManager.OnShuiJiZhenDong.RemoveListener(OnShuiJiZhenDong);
        EventManager.OnFangXianZhengDong.RemoveListener(OnFangXianZhengDong);
    }

    /// <summary>A scene has been loaded: its cameras take the place of those before.</summary>
    public void LoadSceenCallBack(int scene, int mode = 0)
    {
        Find("TileCamera", ref TileCamera);
        Find("ObjCamera", ref ObjCamera);
        Find("UIRoleCamera", ref UIRoleCamera);
        Find("MiniMapCamera", ref MiniCamera);
        Find("HudCamera", ref HudCamera);
        Find("MainCamera", ref MainCamera);
        Find("TopUICamera", ref TopUICamera);
        if (Find("MapBgCamera", ref MapBgCamera))
        {
            m_mapBg = MapBgCamera!.Node.Find("Canvas/MapBg")?.Get<Image>();
            m_fightBg = MapBgCamera.Node.Find("Canvas/FightBgImage")?.Get<Image>();
        }

        _ground = TileCamera?.Clear ?? _ground;
        MakeExcessiveTexture();
    }

    /// <summary>How much of the map is seen follows from the window and the player's setting, which battles have apart.</summary>
    public void ResetCameraOrthographicSize(float distance, long rid, int flag)
    {
        var near = Math.Min(App.WindowSize.Y * 0.5f / 100, Nearest);
        var setting = StateMachine.Instance.CurrentState switch
        {
            Battle or WatchBattle => LocalName.BattleVision,
            Gaming => LocalName.Vision,
            _ => null,
        };
        var stored = setting == null ? LocalName.InvalidFloat : LocalStore.GetFloatValue(setting, Math.Max(rid, 0));
        var away = stored == LocalName.InvalidFloat ? UsualDistance : stored;
        if (setting == LocalName.BattleVision && Singleton<BattleLogic>.Instance.IsWide)
            away = Math.Max(away, WideDistance);
        var shown = setting == LocalName.BattleVision ? Math.Max(near, Nearest * FieldShape * App.WindowSize.Y / App.WindowSize.X) : near;
        Seen = shown * (away + 0.5f);
        Resize(ObjCamera, Seen);
        Resize(TileCamera, Seen);
        Resize(HudCamera, Seen);
        Resize(UIRoleCamera, near);
    }

    /// <summary>What is to be looked at on the map comes after the way back to it. Who has gone elsewhere meanwhile misses it.</summary>
    public void WhenMapIsNear(Action show)
    {
        if (IsMapNear)
            show();
        else
            _awaitMap.Add((Role.realCurLoginRid, show));
    }

    public void SwicthMode(CameraMode mode)
    {
        TileCamera.SetActiveEx(true);
        UIRoleCamera.SetActiveEx(true);
        ObjCamera.SetActiveEx(true);
        MiniCamera.SetActiveEx(mode == CameraMode.MiniMap);
    }

    public Camera? GetCameraByGo(Node go) => RenderLayerMask.LayerToName(go.Layer) switch
    {
        ERenderLayer.Role => ObjCamera,
        ERenderLayer.UIRole => UIRoleCamera,
        ERenderLayer.UI => MainCamera,
        ERenderLayer.TopUIRole => TopUICamera,
        _ => Layers.Name(go.Layer) == nameof(ERenderLayer.HUD) ? HudCamera : null,
    };

    public void closeMiniMapCam() => MiniCamera.SetActiveEx(false);

    /// <summary>What lies round the small map is as light as the map and the picture behind the large one.</summary>
    public void LightSmallMap(Color? behind = null)
    {
        _behindSmallMap = behind ?? _behindSmallMap;
        if (MiniCamera.Alive() && m_mapBg is { Color: var light })
            MiniCamera.Clear = new(_behindSmallMap.R * light.R, _behindSmallMap.G * light.G, _behindSmallMap.B * light.B);
    }

    /// <summary>Shows the new state once it is complete, draws back and comes near again, as a battle begins or ends. What it
    /// comes back to is the distance for the new state.</summary>
    public void ExtendCamera()
    {
        App.KeepPicture();
        _pulse = CoroutineMgr.Instance.Run(Pulse(++_pulses));
    }

    /// <summary>Fighters run in meanwhile, and stand when it is over.</summary>
    private IEnumerator Pulse(int number)
    {
        while (App.IsPictureKept)
        {
            DrawBack(PulseBy);                                             // so that all it will come to see is there
            yield return null;
        }

        DrawBack(0);
        if (ObjCamera.Alive())
            Tween.Value(ObjCamera, () => 0, DrawBack, PulseBy, PulseSeconds).Loops(2, backAndForth: true);
        yield return Wait.Seconds(PulseLength);
        if (number < _pulses)
            yield break;
        _pulse = null;
        if (!IsMapNear)
            yield break;
        var awaiting = _awaitMap.FindAll(a => a.Rid == Role.realCurLoginRid && StateMachine.Instance.CurrentState is Gaming);
        _awaitMap.Clear();
        awaiting.ForEach(a => a.Show());
    }

    private void DrawBack(float by)
    {
        ResetCameraOrthographicSize(0, -1, 0);
        foreach (var camera in new[] { ObjCamera, TileCamera, UIRoleCamera }.OfType<Camera>())
            Resize(camera, camera.Size + by);
        // The ground of a battle goes along, as far as it is painted.
        if (m_fightBg is { Beyond: not null } ground)
            ground.Node.LocalScale = new(MathF.Max(Seen / (Seen + by), 0.5f));
    }

    public void ShowFightBg(int picture, bool show) => MapAtlasManager.Instance.ShowFightBg(picture, show);
    public void ShowMapBg(int picture, bool show) => MapAtlasManager.Instance.ShowMapBg(picture, show);

    /// <summary>With a picture behind it the ground doesn't paint over what is there.</summary>
    public void setMapBgCamera(bool on)
    {
        if (MapBgCamera.Alive())
            MapBgCamera.Enabled = on;
        ClearGround();
    }

    /// <summary>The ground covers everything before it, unless a picture behind the map is drawn to the same place.</summary>
    private void ClearGround()
    {
        if (TileCamera.Alive())
            TileCamera.Clear = MapBgCamera is { Enabled: true } && MapBgCamera.Alive() && MapBgCamera.Target == TileCamera.Target
                ? null : _ground;
    }

    public void OnUIScreenShot(bool flag)
    {
        if (ObjCamera.Alive())
            ObjCamera.Enabled = !flag;
    }

    private static bool Find(string name, ref Camera? camera)
    {
        if (Scenes.Find(name)?.Get<Camera>() is not { } found)
            return false;
        camera = found;
        return true;
    }

    private static void Resize(Camera? camera, float size)
    {
        if (camera.Alive())
            camera.Size = size;
    }
}
