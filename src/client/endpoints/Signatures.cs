namespace Client;

// What message handlers and requests know of windows that are still to be built.
public partial class UITradingScreenParam(long targetRid, string targetName) : ScreenParameter
{
    public long targetRid = targetRid;
    public string targetName = targetName;
}

public partial class UITradingScreen(ScreenParameter? p) : ScreenBase("UITrading", p);

public partial class UIGuangHuanMesScreenParameter(long petImg, long AruaId, long petImg1, long AruaId1, long petIndex) : ScreenParameter
{
    public long _petImg = petImg, _AruaId = AruaId, _petImg1 = petImg1, _AruaId1 = AruaId1, _petIndex = petIndex;
}

public partial class UIGuangHuanMesScreen(ScreenParameter? p) : ScreenBase("UIGuangHuanMes", p);
public partial class UIClanWarsScreen(ScreenParameter? p) : ScreenBase("UIClanWars", p);
