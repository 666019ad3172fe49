/*
 * Gives the shared ThreadPoolMgr, whose connections MessageDispatch walks through, a short name.
 */
namespace Client;

public static partial class Common
{
    public static ThreadPoolMgr m_ThreadPoolMgr => Singleton<ThreadPoolMgr>.Instance;
}
