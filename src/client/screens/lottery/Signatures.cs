namespace Client;

// What others open of the windows that are still to be built.
public partial class UILotteryScreen(ScreenParameter? p) : ScreenBase(UIConst.UILottery, p);
public partial class UINewLotteryScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewLottery, p);
public partial class UISheLongMenScreen(ScreenParameter? p) : ScreenBase(UIConst.UISheLongMen, p);
