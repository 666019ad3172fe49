namespace Tests;

/// <summary>Plays as somebody new would: by clicks on what can be seen, and with no other help.</summary>
internal sealed class StoryPlayer(Rig game)
{
    private const int Patience = 15_000;
    private const double Frame = 0.1;
    private const string Farewell = "離開";

    private static readonly Vector2 _middle = new(683, 384);

    /// <summary>The part of the window that no panels lie over.</summary>
    private static readonly Vector2 _seenFrom = new(330, 190), _seenTo = new(1030, 560);

    private readonly Random _dice = new(7);

    public readonly List<string> Diary = [];

    private static Role Me => Singleton<Role>.Instance;
    private static GameUIManager Windows => GameUIManager.Instance;
    private static bool IsFighting => StateMachine.Instance.CurrentState is Battle;

    private static Node? Seen(string path) => path.Split('/').Aggregate((Node?)Windows.uiRoot, Below);

    /// <summary>Looks for a moment, then clicks where the node is; whatever lies above it gets the click. News that has come up is
    /// read first.</summary>
    public void Click(Node node)
    {
        game.Frames(4, Frame);
        if (Seen("UIBagPanel") == null && Seen("UIGuangHuanMes/btnOk") is { } news && news != node)
        {
            game.Window.Click(news);
            game.Frames(4, Frame);
        }

        // A new map takes news away until it stands, and whoever clicked now would hit what lies below.
        if (node.ActiveInTree && node.Parent != null)
            game.Window.Click(node);
        game.Frames(4, Frame);
    }

    public void Click(string path) => Click(See(path));

    public Node See(string path)
    {
        WaitFor(() => Seen(path) != null, $"to see {path}");
        return Seen(path)!;
    }

    public Node SeeText(string path, string text) => SeeText(path, text.Equals);

    /// <summary>A text somewhere below a node.</summary>
    public Node SeeText(string path, Func<string, bool> isMeant)
    {
        Node? Found() => Seen(path)?.AllDown<Label>(hidden: false).Find(label => isMeant(label.Text))?.Node;
        WaitFor(() => Found() != null, $"to read in {path}");
        return Found()!;
    }

    /// <summary>Lets time pass; fights that come on the way are fought.</summary>
    public void WaitFor(Func<bool> isThere, string what)
    {
        for (var i = 0; !isThere(); i++)
        {
            if (i > Patience)
                throw new TimeoutException($"The player waits {what}\n{Situation()}");
            if (IsFighting)
                Strike();
            game.Frames(1, Frame);
        }
    }

    /// <summary>To the end of a journey, which waits for whoever looks at something on the way.</summary>
    public void Travel(string where)
    {
        do
            WaitFor(() => !Me.isNavigate || !IsFighting && Interruptions().Count > 0, where);
        while (TurnsAway());
    }

    /// <summary>The list at the edge of the screen: scrolls to a task, and clicks it.</summary>
    public void ClickTask(long task)
    {
        do
            WaitFor(() => !IsFighting && (Interruptions().Count > 0 || Seen($"taskPanelTaskCtrl/{task}") != null), $"for task {task}");
        while (TurnsAway());
        Diary.Add($"task {task}");
        var row = See($"taskPanelTaskCtrl/{task}");
        row.Up<ScrollView>()?.Reveal(row);
        Click($"taskPanelTaskCtrl/{task}/goTitle");
    }

    /// <summary>Somebody on the map; the role first walks to where the figure can be seen.</summary>
    public void ClickPerson(long npc)
    {
        Node? Figure() =>
            Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(npc) is { } figure && figure.Alive() ? figure.Node : null;
        WaitFor(() => !IsFighting && Figure() != null, $"for {npc} to be there");
        Approach(() => Figure()!.Position, $"{npc}");
        Diary.Add($"person {npc}");
        Click(Figure()!);
    }

    private void Approach(Func<Vector3> place, string what)
    {
        for (var i = 0; CameraMgr.Instance.ObjCamera!.ToScreen(place()) is var at && at != Vector2.Clamp(at, _seenFrom, _seenTo); i++)
        {
            Assert.True(i < 40, $"The player can't get near {what}\n{Situation()}");
            game.Window.Press(Vector2.Clamp(at, _seenFrom, _seenTo));
            game.Window.Release();
            game.Frames(20, Frame);
            WaitFor(() => !IsFighting, "for the end of a fight");
        }
    }

    /// <summary>Answers a person: the first of these that is offered.</summary>
    public void Say(params string[] lines)
    {
        Node? Offered() => lines.Select(Line).FirstOrDefault(line => line != null);
        WaitFor(() => Offered() != null, $"for the answer {lines[0]}");
        Diary.Add($"say {Offered()!.Down<Label>()!.Text}");
        Click(Offered()!);
    }

    /// <summary>Clicks a task and says what there is to say about it, up to these words;
    /// begins again when wild pets interrupt the talk.</summary>
    public void Pursue(long task, string words, Func<bool> isSettled)
    {
        Node? Answer() => Line(words) ?? Line("【");
        for (var i = 0; !isSettled(); i++)
        {
            Assert.True(i < 40, $"The player can't settle task {task}\n{Situation()}");
            // Whoever the last click led to may be listening only now.
            WaitFor(() => isSettled()
                || !IsFighting && (Interruptions().Count > 0 || (Answer() ?? Seen($"taskPanelTaskCtrl/{task}")) != null),
                "for the end of a fight");
            if (!isSettled() && Answer() == null)
                Eat();
            if (!isSettled() && Answer() == null)
                ClickTask(task);

            for (var f = 0; f < 400 && !isSettled(); f++)
            {
                if (IsFighting)
                    Strike();
                else if (Notice() is { } read)
                    Click(read);
                else if (Answer() is { } line)
                {
                    Diary.Add($"say {line.Down<Label>()!.Text}");
                    Click(line);
                }

                game.Frames(1, Frame);
            }
        }
    }

    /// <summary>Closes what lies over the map after a walk, whichever lies on top: the bag, news, or the talk of people who were only
    /// in the way.</summary>
    private bool TurnsAway()
    {
        var tries = 0;
        for (; !IsFighting && Interruptions() is { Count: > 0 } windows; tries++)
        {
            Assert.True(tries < 20, $"The player can't turn away\n{Situation()}");
            Click(windows[tries % windows.Count]);
        }

        return tries > 0;
    }

    private bool IsSoon(Func<bool> isThere)
    {
        for (var i = 0; i < 30 && !isThere(); i++)
            game.Frames(1, Frame);
        return isThere();
    }

    private static Node? Notice() => Seen("UIConfirmMsgBox/mBtn") ?? Seen("UIConfirmMsgBox/mBtnYes") ?? Seen("UIGuangHuanMes/btnOk");
    private static List<Node> Interruptions() =>
        [.. new[] { Seen("UIBagPanel/btnClose"), Seen("UIGetPet/btn"), Notice(), Line(Farewell) }.OfType<Node>()];

    private static bool IsHungry(long life, long most) => life * 2 < most;
    private static bool IsFood(long item) => item is >= 2001 and <= 2003 or 2007 or 2008;

    /// <summary>Whoever is weak eats out of the bag before the next fight, and again if news or people came between.</summary>
    private void Eat()
    {
        static long Meals() => Me.itemInfos.Values.Where(item => IsFood(item.itemId)).Sum(item => item.overlay);
        static Node? Meal() => Seen("UIBagPanel")?.AllDown<UIBagBaseItemCtrl>(hidden: false)
            .Find(cell => cell.screenBase is UIBagBaseItemScreen { Row.Item: { } held } && IsFood(held.itemId))?.btn.Node;
        TurnsAway();
        for (var i = 0; !IsFighting && !Me.isNavigate && Meals() is > 0 and var before && (IsHungry(Me.roleAttr.hp, Me.roleAttr.hpMax)
            || Me.petInfos.Values.Any(pet => pet.status == (long)PetStatus.BATTLE && IsHungry(pet.hp, pet.hpMax))); i++)
        {
            Assert.True(i < 40, $"The player can't eat\n{Situation()}");
            Click("UIFunctions/btnBag");
            if (IsSoon(() => Meal() != null))
                Click(Meal()!);
            if (IsSoon(() => Seen("bottomCtrl/btnLeft") != null))
                Click("bottomCtrl/btnLeft");
            IsSoon(() => Meals() < before);
            TurnsAway();
        }
    }

    /// <summary>Says yes to a question on the screen, or that a notice was read.</summary>
    public void Confirm()
    {
        static Node? Yes() => Seen("UIConfirmMsgBox/mBtnYes") ?? Seen("UIConfirmMsgBox/mBtn");
        WaitFor(() => Yes() != null, "to be asked");
        Click(Yes()!);
    }

    /// <summary>The question that is open.</summary>
    public void Answer()
    {
        // What is right for one question may be wrong for another.
        var right = Common.m_Configs.Answer.Select(question => question.answerInfo[0]).ToHashSet();
        UINPCAnswerItemCtrl? Offered() => GameUIManager.Instance.GetUI<UINPCAnswerScreen>()?.ctrl.Node
            .AllDown<UINPCAnswerItemCtrl>(hidden: false)
            .Find(cell => cell.screenBase is UINPCAnswerItemScreen shown && right.Contains(shown.info));
        WaitFor(() => Offered() != null, "for a question");
        Click(Offered()!.tog.Node);
        Click("UINPCAnswer/btn");
    }

    /// <summary>Goes for a walk until something has happened.</summary>
    public void Wander(Func<bool> hasHappened, string what)
    {
        for (var i = 0; !hasHappened(); i++)
        {
            Assert.True(i < 400, $"The player wanders about {what}\n{Situation()}");
            WaitFor(() => !IsFighting, "for the end of a fight");
            Eat();
            game.Window.Press(_middle + new Vector2(i % 2 == 0 ? 200 : -200, _dice.Next(-120, 120)));
            game.Window.Release();
            for (var f = 0; f < 30 && !IsFighting; f++)
                game.Frames(1, Frame);
        }
    }

    public void Take(long task) => Pursue(task, "接受任務", () => Me.taskInfos.GetValueOrDefault(task)?.taskStatus == 1);
    public void HandIn(long task) => Pursue(task, "完成任務", () => IsOver(task));
    public static bool IsOver(long task) => !Me.taskInfos.ContainsKey(task);

    /// <summary>Merchants who have nothing else to talk about open it at once.</summary>
    public void EnterShop()
    {
        static bool IsOpen() => Seen("UINpcCommonStore") != null;
        WaitFor(() => IsOpen() || Line("商店") != null, "for a shop");
        if (!IsOpen())
            Say("商店");
    }

    /// <summary>Out of the shop that is open.</summary>
    public void Buy(string good, int number)
    {
        Click(SeeText("UINpcCommonStore/reuseLayout", good));
        // As many as a task asks for are already chosen.
        while (See("UINpcCommonStore/addSub").Get<ValueAddSub>()!.Num < number)
            Click("UINpcCommonStore/addSub/btnAdd");
        Click("UINpcCommonStore/btnBuy");
        Confirm();
        Click("UINpcCommonStore/btnClose");
    }

    public string Situation()
    {
        var (role, texts) = (Me.roleAttr,
            Windows.uiRoot.AllDown<Label>(hidden: false).Select(label => label.Text).Where(text => text.Length > 0));
        return $"""
            {string.Join('\n', Diary.TakeLast(30))}
            on map {role.map} at {role.nowPos.x},{role.nowPos.y}, level {role.level}, {role.hp}/{role.hpMax}, {role.stone} stones, {StateMachine.Instance.CurrentState?.GetType().Name}
            carries {string.Join(", ", Me.itemInfos.Values.Select(item => $"{item.overlay} x {item.itemId}"))}; {string.Join(", ", Me.petInfos.Values.Select(pet => $"{pet.name} {pet.level}"))}
            windows {string.Join(" ", Windows.uiContainer.Keys)}; travelling {Me.isNavigate}, waits for {Me.waitRid}
            sees {string.Join(" / ", texts)}
            """;
    }

    /// <summary>What a fight is for, besides winning: the kind to take home.</summary>
    public long Wanted { get; set; }

    private void Strike()
    {
        var scene = BattleScene.Instance;
        // The pet's turn comes second, with a list of what it can do. Whoever is clicked then is simply attacked.
        var isPetsTurn = Seen("UIBattleSelectSkll") != null;
        if (!isPetsTurn && Seen("UIBattleHome/cmdPanel") == null)
            return;
        var enemies = scene.m_roleInfos.Where(f => f.Key >= 20 && f.Value.roleAttr.hp > 0 && scene.m_battleRoleGo.ContainsKey(f.Key))
            .OrderBy(f => f.Value.roleAttr.hp).ToList();
        if (enemies.Count == 0)
            return;
        // Whoever has drawn back strikes hard now.
        const int charged = 1009;
        if (!isPetsTurn && enemies.Exists(f => f.Value.buffInfos.ContainsKey(charged)))
        {
            Press(EBattleCmdType.Defense);
            return;
        }

        if (!isPetsTurn && EatsInBattle(scene))
            return;

        var target = enemies[0];
        if (Me.petInfos.Values.All(pet => pet.petId != Wanted)
            && enemies.Find(f => f.Value.roleAttr.sroleId == Wanted) is { Value: { } prey } found)
        {
            target = enemies.Find(f => f.Key != found.Key) is { Value: not null } other ? other : found;
            var isWeak = target.Key == found.Key && prey.roleAttr.hp * 2 < prey.roleAttr.hpMax;
            if (isWeak && isPetsTurn)
                return;
            if (isWeak)
                Press(EBattleCmdType.Capture);
        }

        Click(scene, target.Key);
    }

    /// <summary>A master hits harder than anybody can bear who only strikes.</summary>
    private bool EatsInBattle(BattleScene scene)
    {
        var me = scene.m_roleInfos.FirstOrDefault(f => f.Value.roleAttr.roleType == (long)RoleType.ROLE
            && f.Value.roleAttr.rid == Me.roleAttr.rid);
        if (me.Value is not { roleAttr: { hp: > 0 } role } || !IsHungry(role.hp, role.hpMax)
            || !Me.itemInfos.Values.Any(item => IsFood(item.itemId)))
            return false;
        Press(EBattleCmdType.Bag);
        if (Seen("UIBattleSelectItem")?.AllDown<BattleItemCellCtrl>(hidden: false)
            .Find(cell => cell.screenBase is BattleItemCellScreen { Row: { } held } && IsFood(held.itemId)) is not { } meal)
            return false;
        Click(meal.btn.Node);
        Click(scene, me.Key);
        return true;
    }

    private void Press(EBattleCmdType command) =>
        Click(((UIBattleHomeCtrl)Windows.GetUI<UIBattleHomeScreen>()!.ctrl!).cmds.Find(button => button.cmdType == command)!.Node);

    private void Click(BattleScene scene, long place)
    {
        // While the view still draws near, somebody may lie under a head at the edge, which would open a window.
        game.Frames(4, Frame);
        if (!scene.m_battleRoleGo.TryGetValue(place, out var figure) || Pointer.Hits(Hand.MiddleOf(figure)).Count > 0)
            return;
        game.Window.Click(figure);
        game.Frames(4, Frame);
    }

    private static Node? Line(string text) => Seen("UINPCDialog/funcLayout")?.Children
        .FirstOrDefault(button => button.Active && button.Down<Label>()?.Text.StartsWith(text, StringComparison.Ordinal) == true);

    private static Node? Below(Node? node, string name)
    {
        var shown = node?.Children.Where(c => c.ActiveInTree).ToList() ?? [];
        return shown.Find(c => c.Name == name) ?? shown.Select(c => Below(c, name)).FirstOrDefault(n => n != null);
    }
}
