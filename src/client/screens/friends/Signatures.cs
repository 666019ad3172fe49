using TipInfo = SprotoType.Other_GetRoleMessageTip.response.roleMessageTipInfo;

namespace Client;

// What others open of the windows that are still to be built.
public partial class UIGoodFriendScreen(ScreenParameter? p) : ScreenBase(UIConst.UIGoodFriend, p);
public partial class UIMessageScreenParameter(Dictionary<long, TipInfo> roleMessageTips) : ScreenParameter { public Dictionary<long, TipInfo> roleMessageTips = roleMessageTips; }
public partial class UIMessageScreen(ScreenParameter? p) : ScreenBase(UIConst.UIMessage, p);
