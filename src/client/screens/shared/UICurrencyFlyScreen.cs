namespace Client;

public class UICurrencyFlyCtrl : UICtrlBase { public FlyUnit flyUnit; public Node startPoint; }

/// <summary>What the player gains flies to the button where it can be looked at.</summary>
public class UICurrencyFlyScreen() : Screen<UICurrencyFlyCtrl>(UIConst.UICurrencyFly)
{
    private const float Share = 0.45f;                                     // of the pictures' own size, which is made for cells

    /// <summary>More of them look no different, and hundreds of letters opened at once would stop the game.</summary>
    private const int MostInAir = 150;

    public static Component? Bag => OnBar(bar => bar.Bag);
    public static Component? Pets => OnBar(bar => bar.Node.Get<UIFunctions_dlm>()?.btnChongwu ?? bar.btnRide);

    protected override void Open() => m_Ctrl.flyUnit.SetActiveEx(false);

    /// <summary>For a window that shows the same things, and that they would lie over.</summary>
    public void Clear()
    {
        foreach (var unit in m_Ctrl.Node.AllDown<FlyUnit>().Where(unit => unit != m_Ctrl.flyUnit).ToList())
            unit.Node.Destroy();
    }

    public void ShowItemFly(long itemId, int itemNum)
    {
        if (Common.m_Configs.GetItemByID(itemId) is { } row)
            Fly(UITool.GetItemSprite(row.imageId), itemNum,
                (GameUIManager.Instance.GetUI<UIBagPanelScreen>()?.ctrl as UIBagPanelCtrl)?.boxCtrl.txtRoom ?? Bag);
    }

    public void ShowPetFly(long petImageId)
    {
        if (petImageId >= 1)
            Fly(UITool.GetPetStaticImage(petImageId), 1, Pets);
    }

    public void ShowCurrencyFly(int currencyType, long value)
    {
        if (currencyType <= 0 || value <= 0)
            return;
        var sprite = currencyType switch
        {
            1 => "denar",
            2 => "gold",
            3 => "stone",
            8 => "lockDenar",
            10 => "active",
            _ => null,
        };
        Fly(
            sprite == null ? m_Ctrl.flyUnit.Node.Get<Image>()?.Sprite : UITool.Public(sprite),
            (int)Math.Min(value, CurrencyFlyHelper.maxCount), PlaceOf((ECurrecyType)currencyType));
    }

    /// <summary>While the bar is folded away, its buttons are behind its handle.</summary>
    private static Component? OnBar(Func<UIFunctionsCtrl, ButtonBase> button) =>
        GameUIManager.Instance.GetUI<UIFunctionsScreen>()?.ctrl is not UIFunctionsCtrl bar ? null
            : bar.funcTF.Active ? button(bar) : bar.btnShow;

    /// <summary>Windows cover the role's head. Beside them stands the purse, or the head of the role that they show.</summary>
    private static Component? PlaceOf(ECurrecyType money)
    {
        var windows = GameUIManager.Instance;
        var head = (windows.GetUI<UIHomeScreen>()?.ctrl as UIHomeCtrl)?.btnHead;
        if (!windows.IsMapCovered)
            return head;
        var purses = (windows.GetUI<UICurrencyScreen>()?.ctrl as UICurrencyCtrl)?.list;
        return purses?.Find(purse => purse.type == money && purse.Node.ActiveInTree)
            ?? windows.GetUI<UIWuKaiScreen>()?.ChosenHead ?? head;
    }

    private void Fly(Sprite? sprite, int count, Component? target)
    {
        if (sprite == null || !target.Alive() || UITool.IsGainShown || m_Ctrl.Node.Children.Count > MostInAir)
            return;
        var unit = Node.Copy(m_Ctrl.flyUnit.Node, m_Ctrl.Node).Get<FlyUnit>()!;
        var image = unit.Node.Get<Image>()!;
        image.Sprite = sprite;
        image.NativeSize();
        unit.Node.LocalScale = new(Share, Share, 1);
        CurrencyFlyHelper.Instance.RunFly(count, unit, m_Ctrl.Node, m_Ctrl.startPoint.Position,
            UITool.RectTransformPoint(target.Node, new(0.5f)));
    }
}
