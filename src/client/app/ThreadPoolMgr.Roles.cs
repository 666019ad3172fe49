/*
 * Empties the MultiDataMgr stores type by type and then Role's black list; a further stored type
 * needs its own line here.
 */
namespace Client;

public sealed partial class ThreadPoolMgr
{
    private static partial void ForgetRoles()
    {
        MultiDataMgr<Role>.CleanAll();
        MultiDataMgr<Friend>.CleanAll();
        MultiDataMgr<GuildList>.CleanAll();
        MultiDataMgr<GuildInfo>.CleanAll();
        MultiDataMgr<GuildMemberInfo>.CleanAll();
        MultiDataMgr<BattleScene>.CleanAll();
        MultiDataMgr<ShopBooth>.CleanAll();
        Role.ClearBlackList();
    }
}
