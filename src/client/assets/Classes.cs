namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class AssetsBundleManager : SingletonTemplate<AssetsBundleManager>;
public partial class DownloadManager : SingletonTemplate<DownloadManager>;
public partial class ItemAtlasManager : SingletonTemplate<ItemAtlasManager>;
public partial class MapAtlasManager : SingletonTemplate<MapAtlasManager>;
public partial class MapBgAtlasManager : SingletonTemplate<MapBgAtlasManager>;
public partial class MaterialManager : SingletonTemplate<MaterialManager>;
public partial class NpcAtlasManager : SingletonTemplate<NpcAtlasManager>;
public partial class ParticleAssetsMgr : SingletonTemplate<ParticleAssetsMgr>;
public partial class RTManager : SingletonTemplate<RTManager>;
public partial class SoundBgmManager : SingletonTemplate<SoundBgmManager>;
public partial class SpriteFrameAssetsMgr : SingletonTemplate<SpriteFrameAssetsMgr>;
public partial class GameMusicMgr : SingletonMono<GameMusicMgr>;
public partial class PoolManager : SingletonMono<PoolManager>;
public partial class AssetBundleMgr;
public partial class GoManager;
