namespace Tests;

/// <summary>Opens windows by themselves and presses everything in them, for a role that has plenty of all that there is.</summary>
public sealed class Presser(Rig game)
{
    private const int Pieces = 60, Places = 5000;

    private static GameUIManager Windows => GameUIManager.Instance;

    /// <summary>Neither those of battles and logins nor the makers' own.</summary>
    public static IEnumerable<Type> WindowsOfTheGame => WindowSheet.Screens.Where(screen =>
        !screen.Name.StartsWith("UITest", StringComparison.Ordinal)
        && UITemplates.Load(Samples.Screen(screen))?.Get<UICtrlBase>()?.uIType == EUIType.Game);

    /// <summary>As it is from the beginning. Some need more than a parameter.</summary>
    public bool Opens(Type screen)
    {
        Windows.CloseAllUI();
        Windows.OpenUI(screen, Samples.ParameterOf(screen), true);
        for (var i = 0; i < 60; i++)
        {
            game.Frames(1);
            if (Windows.GetUI(screen) is { } open && !Windows.IsLoading(screen) && open.ctrl.Node.LocalScale == Vector3.One)
                return true;
        }

        return false;
    }

    /// <summary>One after another, and with what the former have left chosen.</summary>
    public void PressAll(Type screen, Action<Component> press)
    {
        for (var i = 0; Widgets(screen).ElementAtOrDefault(i) is Component widget; i++)
        {
            press(widget);
            CloseOthers(screen);
            if (!IsOpen(screen))
                break;
        }
    }

    /// <summary>On every page each button, with the first one of each list chosen before.</summary>
    public void PressWithChosen(Type screen, Action<Component, Component> press)
    {
        for (var page = -1; IsOpen(screen) && (page < 0 || page < Tabs().Count); page++)
        {
            if (page >= 0)
                Press(Tabs()[page]);
            for (var list = 0; IsOpen(screen) && Lists().Count > list; list++)
            {
                for (var i = 0; Lists().ElementAtOrDefault(list) is { } row && Buttons().ElementAtOrDefault(i) is { } button; i++)
                {
                    press(row, button);
                    CloseOthers(screen);
                    if (!IsOpen(screen))
                        return;
                }
            }
        }

        List<Component> Lists() =>
            [.. Widgets(screen).Cast<Component>().GroupBy(ListOf).Where(list => list.Key != null).Select(list => list.First())];
        IEnumerable<Component> Buttons() =>
            Widgets(screen).OfType<ButtonBase>().Where(button => button is not ButtonCloseBase && ListOf(button) == null);
        List<Toggle> Tabs() => [.. Widgets(screen).OfType<Toggle>().Where(tab => ListOf(tab) == null)];
    }

    private static ReuseLayout? ListOf(Component widget) => widget.Node.Up<ReuseLayout>();

    private static void CloseOthers(Type screen)
    {
        foreach (var other in Windows.uiContainer.Values.Where(open => open.GetType() != screen).ToList())
            Windows.CloseUI(other);
    }

    private bool IsOpen(Type screen) => Windows.GetUI(screen) != null || Opens(screen);

    /// <summary>The button that agrees: some questions have only this one.</summary>
    public static Node YesTo(UIConfirmMsgBoxScreen question)
    {
        var box = (UIConfirmMsgBoxCtrl)question.ctrl;
        return (box.mBtn.GetActiveEx() ? box.mBtn : box.mBtnYes).Node;
    }

    /// <summary>And says yes if that is asked.</summary>
    public void Press(Component widget)
    {
        game.Window.Click(widget.Node);
        game.Frames(3);
        if (Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question)
        {
            game.Until(() => question.ctrl.Node.LocalScale == Vector3.One ? question : null);
            game.Window.Click(YesTo(question));
        }

        game.Frames(3);
    }

    /// <summary>Of everything that there is so much that nothing is missing, or of some of it.</summary>
    public void Own(Action<ItemInfo>? change = null, List<ItemDefine>? kinds = null)
    {
        var me = game.Player;
        me.Items.Clear();
        me.Role.bagNum = Places;
        me.Role.denar = me.Role.gold = me.Role.stone = me.Role.lockDenar = 1_000_000;
        foreach (var row in kinds ?? Common.m_Configs.Item)
        {
            var item = new ItemInfo { itemIndex = me.Items.Count + 1, itemId = row.ID, overlay = row.overlay > 0 ? Pieces : 1 };
            item.itemPos = item.itemIndex;
            item.itemStorge = (long)ItemStorge.BAG;
            change?.Invoke(item);
            me.Items[item.itemIndex] = item;
        }

        var role = Singleton<Role>.Instance;
        role.itemInfos = me.Items.Values.Select(item => new ItemInfo(item.encode())).ToDictionary(item => item.itemIndex);
        me.Send(new Role_RoleInfo.request { roleAttr = me.Role });
        EventManager.OnItemInfo.BroadcastMessage(role.roleAttr.rid);
        game.Frames(1);
    }

    /// <summary>The role leads a family, and has pets and things at home, in the depots and among those that were let go.</summary>
    public void Settle()
    {
        const long oaks = 9;
        var (world, me) = (game.World, game.Player);
        WindowSheet.MakeArguments();
        world.Levels.Set(me, 60);
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
        {
            Give(kind);
            Tell(new NewPet_SavePetToNewDepot.request { petIndex = Give(kind), page = 1 });
            Tell(new NewPet_SavePetToNewDepot.request { petIndex = Give(kind), page = 1, isPublic = true });
            Tell(new Pet_DropPet.request { petIndex = Give(kind) });
        }

        Own();
        foreach (var item in me.Items.Keys.Take(6).ToList())
            Tell(new ItemHandle_SaveItemToNewDepot.request { itemIndex = item, page = 1, isPublic = item % 2 == 0 });
        world.Families.All[oaks] = new() { Id = oaks, Name = "橡樹" };
        world.Families.Enrol(me, oaks, GuildJob.LEADER);
        game.Frames(60);

        void Tell(SprotoTypeBase request) => world.Receive(me, request, null);

        long Give(int kind)
        {
            var before = me.Pets.Keys.ToHashSet();
            world.Pets.Give(me, Common.m_Configs.GetMonsterByID(kind)!, 30);
            return me.Pets.Keys.First(pet => !before.Contains(pet));
        }
    }

    private static List<IPointerClick> Widgets(Type screen) =>
        Windows.GetUI(screen)?.ctrl.Node.AllDown<IPointerClick>(hidden: false) ?? [];
}
