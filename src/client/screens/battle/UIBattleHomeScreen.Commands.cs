/*
 * Runs the command phase of the battle window: whose command is awaited, what is shown for it and
 * what a press does. Begin opens the phase for the role, or for its pet if the role has nothing to
 * send. A button's change goes to Press, which asks WhyNot and then sends the command or opens a
 * window for the choice. Once a command is sent the choices close, and a change of readiness leads
 * to GoOnWithNextRole. _isChoosing is shared by all of this: it marks the role's own turn, and the
 * pet counts as awaited only while it is false.
 */
namespace Client;

// The commands of the character whose turn it is, and what stands beside them.
public partial class UIBattleHomeScreen
{
    private readonly Dictionary<long, List<long>> _atHand = [];             // the skills beside the commands, for each role
    /// <summary>
    /// _isDarkening tells Press to ignore changes made by Darken; _isTeamShown keeps ShowTeam from
    /// opening its window a second time.
    /// </summary>
    private bool _isChoosing, _isDarkening, _isTeamShown;

    /// <summary>Whether the character's command is awaited.</summary>
    public bool IsChoosing => _isChoosing;

    /// <summary>The player gives commands for this role.</summary>
    private static long Rid => BattleHandler.Instance.GetNowControlRid();

    /// <summary>
    /// The flag must fall together with the panels: IsPetAwaited and OfferAttack read it, and would
    /// otherwise still take the role for the one choosing.
    /// </summary>
    public void HideCmdScreen()
    {
        _isChoosing = false;
        m_Ctrl.cmdPanel.Active = false;
        m_Ctrl.quickPanel.Active = false;
    }

    /// <summary>
    /// Only the toggle is set; its onValueChanged then leads to the other Press, so this takes the
    /// same way as the player's click.
    /// </summary>
    public void Press(EBattleCmdType button) => m_Ctrl.cmds.First(b => b.cmdType == button).isOn = true;

    private void OpenCommands()
    {
        HideCmdScreen();
        ShowButtons();
        if (Mode != EUIBattleMode.Battle)
            return;

        foreach (var button in m_Ctrl.cmds)
            Now.On(button.onValueChanged, on => Press(button, on));
        Now.On(EventManager.BattleCmdBeginResponse, Begin);
        // Makes up for what Begin holds back while initFinishFlag is false: the team window and
        // the quick skills.
        Now.On(EventManager.OnEnterBattleSceneComplate, _ =>
        {
            ShowButtons();
            if (IsCommanding)
                ShowTeam();
            if (_isChoosing)
                ShowQuickSkills(Rid);
            HighlightSoon();
        });
        // A pet's command only closes the windows of choice. A role's command also ends its turn
        // at the panel, and the highlight a frame later may then be for the pet.
        Now.On(EventManager.OnSendBattleCmdComplateForUI, (_, role) =>
        {
            CloseChoices();
            if (role != RoleType.ROLE)
                return;
            HideCmdScreen();
            Darken(null);
            HighlightSoon();
        });
        // The place may belong to anyone in the fight; only the commanded role and its pet matter
        // here.
        Now.On(EventManager.BattleReadyStatusChange, place =>
        {
            if (place == Logic.GetBattleNoByRid(Rid, RoleType.ROLE) || place == Logic.GetBattleNoByRid(Rid, RoleType.PET))
                Soon(GoOnWithNextRole);
        });
        Now.On(EventManager.HideBattleCmdUI, _ => EndPhase());
        Now.On(EventManager.HideBattleRoleCmdUI, _ => EndPhase());
        Now.On(EventManager.HideBattleSelcetTip, _ => GameUIManager.Instance.CloseUI<UIBattleCmdSelectPromptScreen>());
        Now.On(EventManager.OnCancelSelectBattleCmd, _ =>
        {
            Darken(null);
            HighlightSoon();
        });
        Now.On(EventManager.RefreshRoleBattleAuto, _ => ShowStandingCommands());
        Now.On(EventManager.OnRoleAutoBattleChange, _ => ShowStandingCommands());
        Now.On(EventManager.OnRoleLoopBattleFlg, (_, _) => ShowButtons());
        OpenButtons();

        // The first phase may have begun before this window was there.
        if (Scene.mode == BattleMode.CMD)
            Begin(new() { rid = Rid, canSendRole = IsAwaited(Rid, RoleType.ROLE), canSendPet = IsAwaited(Rid, RoleType.PET) });
    }

    private void Begin(MessageRouteArg phase)
    {
        // Whatever the former phase left open must go first, since the lines below set the panel
        // and the flag anew.
        EndPhase();
        if (Scene.initFinishFlag)
            ShowTeam();
        ShowStandingCommands();
        // A role on automatic gives no commands by hand, so neither its panel nor its pet's skills
        // open.
        if (MultiDataMgr<Role>.GetEx(phase.rid).roleAttr.isAuto >= 1)
            return;
        // The role goes first: if both may send, only its panel opens now, and the pet stays
        // unawaited until _isChoosing falls.
        if (phase.canSendRole)
        {
            _isChoosing = true;
            ShowButtons();                                                 // the pet's turn comes later
            m_Ctrl.cmdPanel.Active = true;
            // Grey only warns; Press asks WhyNot again and tells the reason.
            m_Ctrl.cmds.ForEach(button => button.bg.Node.SetGrey(WhyNot(button.cmdType, phase.rid) != 0));
            // If fighters are still arriving, the handler of OnEnterBattleSceneComplate shows
            // these skills later.
            if (Scene.initFinishFlag)
                ShowQuickSkills(phase.rid);
            HighlightSoon();
        }
        else if (phase.canSendPet)
        {
            OpenPetSkills(phase.rid);
            HighlightSoon();
        }
    }

    /// <summary>Once, and not while fighters still walk in behind it.</summary>
    private void ShowTeam()
    {
        // Skip(1).Any() means at least two roles. The flag is set only when the window really
        // opens, so a call with a single role doesn't use it up.
        if (_isTeamShown || !UIBattleTeamScreen.OwnRoles().Skip(1).Any())
            return;
        _isTeamShown = true;
        GameUIManager.Instance.OpenUI<UIBattleTeamScreen>();
    }

    /// <summary>Once a role and its pet have their commands, the next of the player's roles gets its
    /// own. What the server says of the others may come a moment later. Whoever no longer fights by himself is commanded anew.</summary>
    private void GoOnWithNextRole()
    {
        if (!IsCommanding)
            return;
        // As long as this role or its pet still owes a command, no other role is taken. Command is
        // called again only if the role itself is awaited while its panel is closed; if just the
        // pet is awaited, nothing happens here.
        if (IsAwaited(Rid))
        {
            if (!_isChoosing && IsAwaited(Rid, RoleType.ROLE))
                UIBattleTeamScreen.Command(Rid);
            return;
        }

        BattleHandler.Instance.HideAllTargetEffect();
        // FirstOrDefault gives 0 when no role is awaited, and the pattern > 0 sorts that out.
        if (UIBattleTeamScreen.OwnRoles().FirstOrDefault(IsAwaited) is > 0 and var next)
            UIBattleTeamScreen.Command(next);
    }

    /// <summary>Not while a turn is shown, nor while others still watch it.</summary>
    internal bool IsCommanding => Mode == EUIBattleMode.Battle && !_isTimeHidden && Scene.mode == BattleMode.CMD;

    private static bool IsAwaited(long rid) => IsAwaited(rid, RoleType.ROLE) || IsAwaited(rid, RoleType.PET);

    /// <summary>
    /// Awaited means not on automatic, able to send, and not yet sent. If a role has sent but its
    /// pet hasn't, this is false for ROLE and true for PET, so the role as a whole is still
    /// awaited.
    /// </summary>
    private static bool IsAwaited(long rid, RoleType fighter) =>
        MultiDataMgr<Role>.GetEx(rid).roleAttr.isAuto < 1 && Logic.GetRoleCanSendCmd(Logic.GetBattleNoByRid(rid, fighter))
        && !(fighter == RoleType.ROLE ? Logic.CheckRoleSendCmd(rid) : Logic.CheckPetSendCmd(rid));

    /// <summary>
    /// It must bear being run twice in a row: Begin calls it, and ShowStandingCommands calls it
    /// again for a role on automatic.
    /// </summary>
    private void EndPhase()
    {
        HideCmdScreen();
        Darken(null);
        CloseChoices();
    }

    /// <summary>
    /// The team window isn't among these, so it stays open from one phase to the next.
    /// </summary>
    private static void CloseChoices()
    {
        var windows = GameUIManager.Instance;
        windows.CloseUI<UIBattleCmdSelectPromptScreen>();
        windows.CloseUI<UIBattleSelectSkillScreen>();
        windows.CloseUI<UIBattleSelectItemScreen>();
        windows.CloseUI<UIBattleSelectRideScreen>();
        windows.CloseUI<UIBattleRoleInfoScreen>();                         // it lies over the fighters
    }

    private void Press(FuncToggle button, bool on)
    {
        // Darken switches buttons off and so comes back here; without this check each of them
        // would give up the command that is just being chosen.
        if (_isDarkening)
            return;
        if (!on)
        {
            // The player has switched off the lit button. GiveUp raises OnCancelSelectBattleCmd,
            // whose handler darkens the rest and brings the highlight back.
            BattleCmdScreens.GiveUp(button.cmdType);
            return;
        }

        Darken(button);
        CloseChoices();
        // Comes before the checks, so that a click on an enemy attacks even if this command is
        // refused or its window is left without a choice. Attack and Capture set their own tip
        // below.
        OfferAttack();
        var (rid, handler) = (Rid, BattleHandler.Instance);
        if (WhyNot(button.cmdType, rid) is not 0 and var why)
        {
            Tip(why);
            Darken(null);
            return;
        }

        switch (button.cmdType)
        {
            case EBattleCmdType.Attack:
            case EBattleCmdType.Capture:
                EventManager.OnSelectBattleCmd.BroadcastMessage(button.cmdType);
                handler.ShowBattleCmdTip(button.cmdType == EBattleCmdType.Attack ? BattleCmd.ATTACK : BattleCmd.CAPTURE,
                    RoleType.ROLE, rid);
                // An attack has no name to show, so the prompt then consists of the request for a
                // target alone.
                BattleCmdScreens.AskForTarget(button.cmdType, button.cmdType == EBattleCmdType.Capture ? Nets(rid) : "");
                break;
            case EBattleCmdType.Skill:
                // The skills are those of the fighter in the scene; if the role has none there, no
                // window opens.
                if (Fighter(rid)?.roleAttr is { } attr)
                    GameUIManager.Instance.OpenUI<UIBattleSelectSkillScreen>(new UIBattleSelectSkillScreenParam(RoleType.ROLE,
                        attr.skills.OrEmpty(), attr.skillLimitInfo.OrEmpty(), true, rid));
                break;
            case EBattleCmdType.Bag:
                GameUIManager.Instance.OpenUI<UIBattleSelectItemScreen>(new UIBattleSelectItemScreenParam(rid));
                break;
            case EBattleCmdType.ChangeRide:
                GameUIManager.Instance.OpenUI<UIBattleSelectRideScreen>(new UIBattleSelectRideScreenParam(rid));
                break;
            case EBattleCmdType.Defense:
                BattleCmdScreens.SendWithoutTarget(EBattleCmdType.Defense, BattleCmd.DEFENSE, rid);
                break;
            case EBattleCmdType.Escape:
                Flee(rid);
                break;
        }
    }

    /// <summary>
    /// Gives places in the battle. Callers index Scene.m_roleInfos with them directly, so a fighter
    /// must stand at each.
    /// </summary>
    private static IEnumerable<int> Catchable(long rid) => Logic.Catchable(Logic.GetBattleNoByRid(rid, RoleType.ROLE));

    /// <summary>What would be thrown. Where it isn't the same at all of them, at whom.</summary>
    private static string Nets(long rid)
    {
        var owned = MultiDataMgr<Role>.GetEx(rid).Belongings;
        // Each kind counts once, grouped by the net that NetFor gives. Kinds without a net share
        // the key null, which a lookup allows and the next step drops.
        var nets = Catchable(rid).Select(place => Common.m_Configs.GetMonsterByID(Scene.m_roleInfos[place].roleAttr.sroleId))
            .OfType<MonsterDefine>().DistinctBy(kind => kind.ID).ToLookup(kind => owned.NetFor(kind));
        // The first net stands alone, and each later one comes after the kinds it is for. With net
        // N1 for A and N2 for B and C the lines read: N1, then B and C with a colon, then N2.
        return string.Join('\n', nets.Where(net => net.Key != null).OrderBy(net => net.Key!.ID).Select((net, i) =>
            (i > 0 ? string.Join('、', net.Select(kind => DataManager.Instance.GetPetNameById(kind.ID))) + "：\n" : "")
                + string.Join('、', net.Key!.needItems.Select(need => DataManager.Instance.GetItemNameById(need.itemId)))));
    }

    /// <summary>
    /// 0 means that nothing stands in the way. The order of the arms matters for Capture: whether
    /// there is anything to catch comes first, and only then is the role asked. Grey buttons, Press
    /// and the automatic catching and fleeing share these answers.
    /// </summary>
    private static TextId WhyNot(EBattleCmdType command, long rid) => command switch
    {
        EBattleCmdType.Capture when Scene.battleType == BattleSeqEvent.Sparring || !Catchable(rid).Any() => TextId.NoCatchingHere,
        EBattleCmdType.Capture => MultiDataMgr<Role>.GetEx(rid).Belongings.WhyNotCatch(),
        EBattleCmdType.Escape when Common.m_Configs.GetTeamCountLimitByID((int)MultiDataMgr<Role>.GetEx(rid).roleAttr.map)
            is { noExcape: true } => TextId.NoFleeingHere,
        _ => 0,
    };

    private void Flee(long rid)
    {
        // Only sparring asks first. The turn may end while the question is open, so the second
        // argument checks again that this role's command is still awaited.
        if (Scene.battleType == BattleSeqEvent.Sparring)
            Ask(Text(TextId.AskToFlee), () => IsCommanding && IsAwaited(rid, RoleType.ROLE) ? 0 : TextId.TooLateToFlee,
                () => BattleCmdScreens.SendWithoutTarget(EBattleCmdType.Escape, BattleCmd.ESCAPE, rid));
        else
            BattleCmdScreens.SendWithoutTarget(EBattleCmdType.Escape, BattleCmd.ESCAPE, rid);
        // Doesn't wait for the answer: the button goes dark even while the question is still open.
        Darken(null);
    }

    /// <summary>One button at most is lit; nothing is given up by that.</summary>
    private void Darken(FuncToggle? except)
    {
        // Setting isOn runs Press during the assignment itself, so the flag must surround the
        // whole loop. With null all the buttons go dark.
        _isDarkening = true;
        m_Ctrl.cmds.Where(b => b != except).ToList().ForEach(b => b.isOn = false);
        _isDarkening = false;
    }

    /// <summary>One click on an enemy attacks, without a button before it; a choice that has begun goes on.
    /// Others take all highlights away at the same moment, so it comes a frame later.</summary>
    private void HighlightSoon() => Soon(Highlight);

    /// <summary>
    /// Now owns the coroutine, so it stops when the window's scope ends. Things may change within
    /// that frame, and several calls each run on their own, so the action has to check the state
    /// for itself, as Highlight and GoOnWithNextRole do.
    /// </summary>
    private void Soon(Action act)
    {
        Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, NextFrame()).Stop);

        IEnumerator NextFrame()
        {
            yield return null;
            act();
        }
    }

    private void Highlight()
    {
        var (handler, windows) = (BattleHandler.Instance, GameUIManager.Instance);
        // A target is already being asked for, so the marks of that command are renewed instead of
        // being replaced by those of an attack.
        if (windows.IsHasUI<UIBattleCmdSelectPromptScreen>())
        {
            handler.ShowBattleCmdTip(handler.m_CurBattleCmdType, handler.m_CurBattleRoleType, Rid);
            return;
        }

        if (!_isChoosing && !IsPetAwaited)
            return;
        OfferAttack();
        windows.GetUI<UIBattleSelectSkillScreen>()?.ShowReach();
    }

    /// <summary>Whatever else is looked at meanwhile, a click on an enemy attacks.</summary>
    private void OfferAttack()
    {
        EventManager.OnSelectBattleCmd.BroadcastMessage(EBattleCmdType.Attack);
        // On the role's turn the click attacks with the role, otherwise with the pet.
        BattleHandler.Instance.ShowBattleCmdTip(BattleCmd.ATTACK, _isChoosing ? RoleType.ROLE : RoleType.PET, Rid);
    }

    /// <summary>Not while fighters still walk in behind them: they come from that corner.</summary>
    private void ShowQuickSkills(long rid)
    {
        // A role without a fighter in the scene gives an empty list, which hides the panel.
        var known = (Fighter(rid)?.roleAttr.skills).OrEmpty().FindAll(BattleCmdScreens.IsForBattle);
        m_Ctrl.quickPanel.Active = known.Count > 0;
        if (known.Count == 0)
            return;
        // Nothing gives its place to another during a fight: what heals is used seldom, and then looked for.
        if (!_atHand.TryGetValue(rid, out var places))
            _atHand[rid] = places = BattleCmdScreens.AtHand(known.ConvertAll(skill => skill.skillId), m_Ctrl.quick.Count, rid);
        // The places are kept from the first showing, so a skill lost since then finds nothing and
        // is dropped. If 7 is gone from 4, 7, 9, the cells show 4 and 9 with no gap.
        var skills = places.Select(id => known.Find(skill => skill.skillId == id)).OfType<SkillInfo>().ToList();
        foreach (var (i, cell) in m_Ctrl.quick.Index())
        {
            cell.SetActiveEx(i < skills.Count);
            if (i >= skills.Count)
                continue;
            var (id, level) = (skills[i].skillId, skills[i].skillLevel);
            cell.icon.Sprite = UITool.GetSkillSprite(Common.m_Configs.GetSkillByID(id)!.skillIcon);
            cell.icon.Sprite?.Texture.Await();                             // an empty button would be pressed for another
            // A grey skill can still be pressed; PickSkill then checks whether it may be used.
            cell.icon.Node.SetGrey(!NetDataManager.IsSkillReady(skills[i], Logic.GetBattleNoByRid(rid, RoleType.ROLE), RoleType.ROLE));
            // A missing row and a cost of zero both leave the label empty.
            cell.txtCost.Text = UICommonSkillScreen.BattleRow(id, level)?.costNum?.max is > 0 and var cost ? $"{cost}" : "";
            // Id and level are locals of this turn of the loop, so each button keeps its own pair.
            cell.btn.AddListener(() =>
            {
                Darken(null);
                BattleCmdScreens.PickSkill(id, level, RoleType.ROLE, rid);
            });
        }
    }

    /// <summary>
    /// Null when no fighter stands at the place found for this role or pet, so callers must allow
    /// for that.
    /// </summary>
    private static Role? Fighter(long rid, RoleType type = RoleType.ROLE) =>
        Scene.m_roleInfos.GetValueOrDefault(Logic.GetBattleNoByRid(rid, type));
}
