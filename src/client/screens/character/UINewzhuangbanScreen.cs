namespace Client;

public record UINewzhuangbanScreenParameter(Role role) : RoleParameter(role);

public class UINewzhuangbanCtrl : UICtrlBase
{
    public ButtonBase btnShou;
    public RawImage raw;
    public UIItemCombinTab tabPif, tabGuanH, tabChengH, tabQiQ, tabWings, tabZhengR;
    public UIPiFuCtrl piFuCtrl;
    public UIQiZhengCtrl zhengCtrl;
    public UIZhengRongCtrl rongCtrl;
    public Node transShou, transZi;
}

/// <summary>The wardrobe: a role on a stage, and beside it what it can dress in, ride and turn into.</summary>
public class UINewzhuangbanScreen() : Screen<UINewzhuangbanCtrl, UINewzhuangbanScreenParameter>(UIConst.UINewzhuangban)
{
    private const string Key = "wardrobe";
    private const float FigureScale = 2;
    private const int RidePage = 4, CharacterPage = 5;

    private static readonly Dictionary<int, EUIRoleShowDressMode> _outfits = new()
    {
        [1] = EUIRoleShowDressMode.ChangeRide,
        [2] = EUIRoleShowDressMode.Aura,
        [3] = EUIRoleShowDressMode.Appellation,
        [6] = EUIRoleShowDressMode.Wing,
    };

    private UIPiFuScreen? fuScreen;
    private UIQiZhengScreen? zhengScreen;
    private UIZhengRongScreen? zhengRongScreen;
    private UIRoleResult roleResult;
    private Stroll _stroll;

    private Role Wearer => Shown;

    protected override void Loaded()
    {
        Life.Own(() => EventManager.OnShowRole.BroadcastMessage());
        Life.Atlas("uispr_newzhuangban");
    }

    protected override void Open()
    {
        fuScreen = null;
        zhengScreen = null;
        zhengRongScreen = null;
        _stroll = new(Now);
        Now.On(EventManager.OnNewSelectShowRide, ride => ShowRole(ride.ID));
        Now.On(EventManager.OnSelectRolePiFu, cell => ShowSelectItem(cell.Row.Outfit));
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Key));
        Wardrobe.Follow(Now, Wearer, () => m_Ctrl.piFuCtrl.GetActiveEx() ? roleResult : null);
        FoldingPanel.Bind(Now, m_Ctrl.btnShou, m_Ctrl.transShou, m_Ctrl.transZi.Box!.Rect.Width,
            m_Ctrl.piFuCtrl.btnShou, m_Ctrl.zhengCtrl.btnShou);
        FoldingPanel.SlideIn(m_Ctrl.transShou);
        foreach (var (tab, mode) in new[]
        {
            (m_Ctrl.tabPif, 1), (m_Ctrl.tabGuanH, 2), (m_Ctrl.tabChengH, 3), (m_Ctrl.tabQiQ, RidePage),
            (m_Ctrl.tabZhengR, CharacterPage), (m_Ctrl.tabWings, 6),
        })
            Now.WhenOn(tab.onValueChanged, () => SetMode(mode));
        m_Ctrl.tabPif.isOn = true;
    }

    public void SetMode(int num)
    {
        m_Ctrl.piFuCtrl.SetActiveEx(_outfits.ContainsKey(num));
        m_Ctrl.zhengCtrl.SetActiveEx(num == RidePage);
        m_Ctrl.rongCtrl.SetActiveEx(num == CharacterPage);
        ShowRole(Wearer.roleAttr.ridePetImage);                          // without what was tried on
        m_Ctrl.rongCtrl.raw.SetActiveEx(num == CharacterPage);           // it stands in the room, which stays when the panel folds
        roleResult.m_UIRole.SetActiveEx(num != CharacterPage);
        switch (num)
        {
            case RidePage:
                (zhengScreen ??= CreateSubScreen<UIQiZhengScreen>(m_Ctrl.zhengCtrl, new UIQiZhengScreenParameter(Wearer)))
                    ?.SetRole(Wearer);
                zhengScreen?.Unfold?.Invoke();
                break;
            case CharacterPage:
                zhengRongScreen ??= CreateSubScreen<UIZhengRongScreen>(m_Ctrl.rongCtrl, new UIZhengRongScreenParameter(Wearer));
                break;
            default:
                (fuScreen ??= CreateSubScreen<UIPiFuScreen>(m_Ctrl.piFuCtrl,
                    new UIPiFuScreenParameter(num, Wearer)))?.SetMode(_outfits[num]);
                break;
        }
    }

    /// <summary>The role as others see it, on a mount if one is given.</summary>
    private void ShowRole(long ride)
    {
        _stroll.Stop();
        var attr = Wearer.roleAttr;
        roleResult = UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Key, m_Ctrl.raw, attr.imageId, ride, (int)DirEnum.LEFT_DOWN, (int)ActionEnum.STAND, attr.useAruaId, attr.useTileId,
            attr.lightEffectId, true, FigureScale, ERenderLayer.NewUiRole, attr.itemAruaUseId, attr.useWingId, null, attr.itemAruaUseIdA);
    }

    /// <summary>Dresses the figure in one thing over what the role wears, and lets it walk about on the floor of the room.</summary>
    private void ShowSelectItem(Outfit outfit)
    {
        Wardrobe.TryOn(roleResult, Wearer.roleAttr, outfit);
        _stroll.Start(roleResult, DirEnum.LEFT, new('x', -2, 2, DirEnum.UP), new('y', 0.55f, 2, DirEnum.RIGHT),
            new('x', 1.2f, 4, DirEnum.DOWN), new('y', -1, 4, DirEnum.LEFT),
            new('x', -2.4f, 4, DirEnum.UP), new('y', 0, 2, DirEnum.RIGHT), new('x', 0, 2, DirEnum.DOWN));
    }
}

/// <summary>A panel that a button folds away to the side and back.</summary>
internal static class FoldingPanel
{
    private const float Seconds = 1, Aside = 60;

    /// <summary>Comes from only a little aside, so that what is on the panel can be pressed at once.</summary>
    public static void SlideIn(Node panel)
    {
        var place = panel.LocalPosition;
        panel.LocalPosition = place with { X = place.X + Aside };
        Tween.MoveLocal(panel, place, Seconds);
    }

    /// <summary>The handles of panels within would stay at the edge, where they fold what is away already.</summary>
    /// <returns>What brings the panel back for who asks for something on it.</returns>
    public static Action Bind(Scope scope, ButtonBase button, Node panel, float width, params ButtonBase[] within)
    {
        var (open, isFolded) = (panel.LocalPosition, false);
        var arrow = button.Node.Children[0];
        scope.Own(() =>
        {
            Tween.KillAll(panel);
            (panel.LocalPosition, arrow.LocalAngles) = (open, default);
            ShowHandles(true);
        });
        scope.On(button.Clicked, () => Fold(!isFolded));
        return () =>
        {
            if (isFolded)
                Fold(false);
        };

        void Fold(bool away)
        {
            isFolded = away;
            arrow.LocalAngles = new(0, 0, isFolded ? 180 : 0);
            ShowHandles(!isFolded);
            Tween.KillAll(panel);
            Tween.MoveLocal(panel, isFolded ? open with { X = open.X + width } : open, Seconds);
        }

        void ShowHandles(bool areShown)
        {
            foreach (var handle in within)
                handle.SetActiveEx(areShown);
        }
    }
}
