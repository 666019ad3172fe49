/*
 * Every sub-screen made here joins subScreenList, which ReInit and Close empty through
 * ClearSubScreens.
 */
namespace Client;

public abstract partial class ScreenBase
{
    public void ClearSubScreens()
    {
        // Loops over a copy, as an OnDestroy that changed the list would break the enumeration.
        foreach (var sub in subScreenList.ToArray())
            sub.Destroy();
        subScreenList.Clear();
    }

    public SUB? CreateSubScreen<SUB>(UISubCtrlBase ctrl, ScreenParameter? param) where SUB : SubScreenBase
    {
        // If OnInit throws, the error is logged, the caller gets null and nothing joins the list.
        try
        {
            var sub = (SUB)SubScreenBase.Make(typeof(SUB), ctrl, param);
            subScreenList.Add(sub);
            return sub;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return null;
        }
    }

    public SUB? GetSubScreen<SUB>() where SUB : SubScreenBase => subScreenList.OfType<SUB>().FirstOrDefault();
    public List<SUB> GetSubScreens<SUB>() where SUB : SubScreenBase => [.. subScreenList.OfType<SUB>()];
}
