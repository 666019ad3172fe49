/*
 * Allows chat only while the pet's watch flag holds and the role stands on the watched map, which
 * for the login role must also be the loaded one.
 */
namespace Client;

public partial class DataManager
{
    public bool MMCanChat(PetInfo? pet, long rid)
    {
        if (!GetMMWatchFlg(pet) || Rows.GetMMWatchByID(pet!.level)?.WatchInfo is not { } watch)
            return false;
        var map = Singleton<MapLogic>.Instance;
        return map.m_readMapOk && MultiDataMgr<Role>.GetEx(rid).roleAttr.map == watch.map
            && (map.m_CurMapInfo?.mapId == watch.map || rid != Role.realCurLoginRid);
    }
}
