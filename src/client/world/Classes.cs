namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class AOIHandler : SingletonTemplate<AOIHandler>;
public partial class MiniMapManager : SingletonTemplate<MiniMapManager>;
public partial class RoleAruaMgr : SingletonTemplate<RoleAruaMgr>;
public partial class RoleCharImageMgr : SingletonTemplate<RoleCharImageMgr>;
public partial class RoleNavigate : SingletonTemplate<RoleNavigate>;
public partial class RoleNewEffectMgr : SingletonTemplate<RoleNewEffectMgr>;
public partial class RoleNormalPoolMange : SingletonTemplate<RoleNormalPoolMange>;
public partial class RoleTileMgr : SingletonTemplate<RoleTileMgr>;
public partial class ShieldRoleManager : SingletonTemplate<ShieldRoleManager>;
public partial class UIRoleAgenter : SingletonTemplate<UIRoleAgenter>;
public partial class CameraMgr : SingletonMono<CameraMgr>;
public partial class HUDManager : SingletonMono<HUDManager>;
public partial class RoleUIMgr : SingletonMono<RoleUIMgr>;
public partial class TimeLineManager : SingletonMono<TimeLineManager>;
public partial class UIRoleCameraMgr : SingletonMono<UIRoleCameraMgr>;
public partial class WeatherSystem : SingletonMono<WeatherSystem>;
public partial class MainLogic;
public partial class MapLogic;
public partial class MapMgr;
