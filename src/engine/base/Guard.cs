namespace Engine;

/// <summary>Runs what the game hands in: a failure is logged and ends only that call.</summary>
internal static class Guard
{
    public static void Run(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    public static void Run<T>(Action<T> call, T value)
    {
        try
        {
            call(value);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
