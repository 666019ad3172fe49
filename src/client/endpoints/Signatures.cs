namespace Client;

// What message handlers and requests know of windows that are still to be built.
public partial class UITradingScreenParam(long targetRid, string targetName) : ScreenParameter
{
    public long targetRid = targetRid;
    public string targetName = targetName;
}

public partial class UITradingScreen(ScreenParameter? p) : ScreenBase("UITrading", p);

public partial class UIClanWarsScreenParameter(int stage, long time) : ScreenParameter
{
    public int stage = stage;
    public long time = time;
}

public partial class UIClanWarsScreen(ScreenParameter? p) : ScreenBase("UIClanWars", p);
