namespace Client;

// Classes of this room that others name, until each has a file of its own.
public partial class CurrencyFlyHelper : SingletonTemplate<CurrencyFlyHelper>;
public partial class UIRegister : SingletonTemplate<UIRegister>;
public partial class RedPointManager : SingletonMono<RedPointManager>;
public class UIEffectManager : SingletonMono<UIEffectManager>;
