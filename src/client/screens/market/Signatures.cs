namespace Client;

// What others open of the windows that are still to be built.
public partial class UITradingWarehouseScreen(ScreenParameter? p) : ScreenBase(UIConst.UITradingWarehouse, p);
public partial class UITradingScreenParam(long targetRid, string targetName) : ScreenParameter
{
    public long targetRid = targetRid;
    public string targetName = targetName;
}

public partial class UITradingScreen(ScreenParameter? p) : ScreenBase("UITrading", p);
