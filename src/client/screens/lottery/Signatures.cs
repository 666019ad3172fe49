namespace Client;

// What others open of the windows that are still to be built.
public class UINewLotteryScreen(ScreenParameter? p) : ScreenBase(UIConst.UINewLottery, p);
