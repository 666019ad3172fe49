namespace Client;

/// <summary>What a role or its pet does in battle as long as nobody commands it.</summary>
public sealed record StandingCommand(BattleCmd Command, long SkillId = 0, long SkillLevel = 0)
{
    public string Name => NameOf((long)Command, $"{SkillId}", [new() { skillId = SkillId, skillLevel = SkillLevel }]);

    /// <summary>What it comes to for somebody with these skills: without the one that was chosen he strikes.</summary>
    public static string NameOf(long command, string? skillId, List<SkillInfo>? known) => command switch
    {
        2 => Text(TextId.Defence),
        3 when known?.Find(skill => $"{skill.skillId}" == skillId) is { } skill =>
            DataManager.Instance.GetSkillName(skill.skillId, skill.skillLevel),
        <= 3 => Text(TextId.Attack),
        9 => Text(TextId.FleeCommand),
        _ => "skill no found",
    };

    /// <summary>What it comes to for a pet with these skills: without the one that was chosen it does its best.</summary>
    public static StandingCommand OfPet(long command, string? skillId, List<SkillInfo>? known) => command != (long)BattleCmd.MAGIC
        ? new((BattleCmd)Math.Max(1, command))
        : Magic.OfPet(Common.m_Configs, skillId, known.OrEmpty()) is { } skill ? Of(skill) : new(BattleCmd.ATTACK);

    public Sprite? Icon => Common.m_Configs.GetSkillByID(Command switch
    {
        BattleCmd.ATTACK => (long)BattleCmdIcon.ATTACK,
        BattleCmd.DEFENSE => (long)BattleCmdIcon.DEFENSE,
        BattleCmd.ESCAPE => (long)BattleCmdIcon.ESCAPE,
        _ => SkillId,
    }) is { } skill ? UITool.GetSkillSprite(skill.skillIcon) : null;

    /// <summary>Whom it can be for. Blows are for enemies, and who defends himself or flees does it alone.</summary>
    public CmdArgTargetRule[] Targets => (Command, Common.m_Configs.GetSkillByID(SkillId)?.target) switch
    {
        (BattleCmd.MAGIC, (int)BattleTarget.ANY_LIVE or (int)BattleTarget.ANY_LIVE_NOT_SELF) =>
            [.. TargetParameter.Friends, CmdArgTargetRule.RANDOM_ENEMY],
        (BattleCmd.MAGIC, (int)BattleTarget.ANY_SELF_DIE) => TargetParameter.Fallen,
        (BattleCmd.MAGIC, { } target) when ((BattleTarget)target).IsOwnSide => TargetParameter.Friends,
        (BattleCmd.MAGIC or BattleCmd.ATTACK, _) => [CmdArgTargetRule.RANDOM_ENEMY],
        _ => [],
    };

    /// <summary>What isn't among the skills comes first; whoever fights for somebody else can't run away alone.</summary>
    public static List<StandingCommand> Of(RoleSwitchInfo role, bool isPet)
    {
        List<StandingCommand> skills =
            [.. (isPet ? role.petSkills.OrEmpty().OrderBy(skill => skill.skillPos) : role.roleSkills.OrEmpty().AsEnumerable()).Select(Of)];
        StandingCommand[] common =
            [new(BattleCmd.ATTACK), new(BattleCmd.DEFENSE), .. isPet ? [] : new StandingCommand[] { new(BattleCmd.ESCAPE) }];
        return [.. common.Except(skills), .. skills];
    }

    /// <summary>Whether a role's record means this command.</summary>
    public bool Is(long command, string? skillId, string? skillLevel) =>
        (long)Command == Math.Max(1, command) && (Command != BattleCmd.MAGIC || $"{SkillId}" == skillId && $"{SkillLevel}" == skillLevel);

    private static StandingCommand Of(SkillInfo skill) => (skill.skillId, skill.skillLevel) switch
    {
        ((long)BattleCmdIcon.ATTACK, 1) => new(BattleCmd.ATTACK),
        ((long)BattleCmdIcon.DEFENSE, 1) => new(BattleCmd.DEFENSE),
        _ => new(BattleCmd.MAGIC, skill.skillId, skill.skillLevel),
    };
}

public record UISwitchSelectSkillScreenParam(RoleSwitchInfo role, bool isPet) : ScreenParameter;

public class UISwitchSelectSkillCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtTitle;
}
public class UISwitchSelectSkillItemCtrl : UISubCtrlBase { public ButtonBase btn; public Label txtName; public Image icon, imgChosen; }

/// <summary>Chooses the standing command of a role or of its pet.</summary>
public class UISwitchSelectSkillScreen() : Screen<UISwitchSelectSkillCtrl, UISwitchSelectSkillScreenParam>(UIConst.UISwitchSelectSkill)
{
    protected override void Open()
    {
        if (m_Param is not { role: var role, isPet: var isPet })
            return;
        var name = StringUtil.TypedName(role.name);
        m_Ctrl.txtTitle.Text = isPet ? Text(TextId.PetOfRole, name) : name;
        var commands = StandingCommand.Of(role, isPet);
        var rows = new Rows<StandingCommand>(Now, m_Ctrl.reuseLayout, typeof(UISwitchSelectSkillItemScreen), command => command);
        rows.Show(commands);
        var ofPet = StandingCommand.OfPet(role.petAutoCmdType, role.petAutoCmdArg, role.petSkills);
        if (commands.FindIndex(c => isPet ? c == ofPet : c.Is(role.autoCmd, role.autoCmdArg, role.autoCmdArgEx)) is >= 0 and var now)
            rows.Pick(now);
        rows.Picked += (command, _) =>
        {
            var action = isPet ? ClientSendProtocolMsg.ERoleAction.ChangePet : ClientSendProtocolMsg.ERoleAction.ChangeRole;
            ClientSendProtocolMsg.SendSwitchRoleMange(role.rid, action, command.SkillId, command.SkillLevel,
                (long)command.Command, SwitchRoleWindow.StandingLine);
            CloseSelf();
        };
    }
}

public class UISwitchSelectSkillItemScreen : Cell<UISwitchSelectSkillItemCtrl, StandingCommand>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = Row.Name;
        m_Ctrl.icon.Sprite = Row.Icon;
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgChosen.SetActiveEx(chosen);
}
