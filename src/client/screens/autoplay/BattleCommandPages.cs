/*
 * Helper pages that give a role or its pet one command for the first round and one for the later
 * rounds. Both share BattleCommandPage, where isPet picks the stored fields, the texts and the
 * requests. Bind wires the choices, switch and targets; ShowCommands fills the choices when
 * another role is chosen and again when its switch info arrives.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

public abstract class BattleCommandCtrl : UISubCtrlBase
{
    public ButtonBase btnShouci, shouciDuixiang;
    public Image imgShouci;
    public CommonNewDropDown dropDownShouci, dropDownYiBan;
    [Optional] public ButtonBase? YiBanDuixiang;
}

public class UIModifierRightAtcAtcRenWuCtrl : BattleCommandCtrl;
public class UIModifierRightAtcAtcChongWuCtrl : BattleCommandCtrl;

/// <summary>What a fighter does in the first round, if that differs, and in all others.</summary>
public abstract class BattleCommandPage<C>(bool isPet) : HelperPage<C>
    where C : BattleCommandCtrl
{
    private Choice<StandingCommand> _first, _later;

    protected override void Bind()
    {
        // Choice hears the picks of all drop-downs and keeps those with its own sign, so the role
        // page and the pet page need different ones.
        var sign = isPet ? "dropDownPet" : "dropDown";
        _first = new(Now, m_Ctrl.dropDownShouci, XiaLaType.ChangDu1, sign + "Shouci", command => command.Name,
            command => SendFirst(null, command));
        _later = new(Now, m_Ctrl.dropDownYiBan, XiaLaType.ChangDu1, sign + "YiBan", command => command.Name, command =>
            SendSwitchRoleMange(Rid, isPet ? ERoleAction.ChangePet : ERoleAction.ChangeRole, command.SkillId,
                command.SkillLevel, (long)command.Command, ShownRid));
        Switch(m_Ctrl.btnShouci, m_Ctrl.imgShouci, () => (isPet ? Rules?.firstPetCmdFlg : Rules?.firstRoleCmdFlg) == true,
            on => SendFirst(on, on ? _first.Chosen : null),
            () => _first.Entries.Count > 0 ? 0 : isPet ? TextId.NoPetSentOut : TextId.NothingFits);
        Target(m_Ctrl.shouciDuixiang, isPet ? TextId.PetFirstCommand : TextId.RoleFirstCommand, () => _first.Chosen?.Targets ?? [],
            rules => isPet ? rules.firstPetCmdArgTargetRule : rules.firstRoleCmdArgTargetRule, rule => SendFirst(null, null, rule));
        // The last two arguments are the targets of role and pet, and the one that isn't meant is
        // sent as -1.
        Target(m_Ctrl.YiBanDuixiang, isPet ? TextId.PetLaterCommand : TextId.RoleLaterCommand, () => _later.Chosen?.Targets ?? [],
            rules => isPet ? rules.petCmdArgTargetRule : rules.roleCmdArgTargetRule,
            rule => SendFastBattleRoleSettingChange(null, 0, null, null, -1, Rid, null, isPet ? -1 : rule, isPet ? rule : -1));
        Learns(ShowCommands);
        Follow<WaiGua_FastBattleSettingChange.response>();
    }

    private void ShowCommands()
    {
        var info = roleSwitchInfo;
        // The list is empty without info, or for a pet page without a pet. The tests below run
        // only on entries, so info is not null there.
        List<StandingCommand> commands = info == null || isPet && info.petIndex < 1 ? [] : StandingCommand.Of(info, isPet);
        var nothing = info != null && isPet ? TextId.NoPetInBattle : NoSkill;
        _first.Fill(commands,
            command => isPet ? command == StandingCommand.OfPet(Rules?.firstPetCmd ?? 0, Rules?.firstPetCmdArg, info!.petSkills)
                : command.Is(Rules?.firstRoleCmd ?? 0, Rules?.firstRoleCmdArg, Rules?.firstRoleCmdArgEx), nothing);
        _later.Fill(commands,
            command => isPet ? command == StandingCommand.OfPet(info!.petAutoCmdType, info.petAutoCmdArg, info.petSkills)
                : command.Is(info!.autoCmd, info.autoCmdArg, info.autoCmdArgEx), nothing);
        // A role without stored rules is sent the command that Fill has just put in front. Settle
        // lets this through only until the first switch info has been learnt, so a missing record
        // doesn't cause a request each time.
        Settle(Rules == null && commands.Count > 0, () => SendFirst(null, _first.Chosen));
    }

    /// <summary>
    /// Skill and level go out only with MAGIC and are null otherwise. A change of target alone
    /// passes no command, so it is sent with kind 0 and the new target.
    /// </summary>
    private void SendFirst(bool? isOn, StandingCommand? command, long target = -1)
    {
        var isSkill = command?.Command == BattleCmd.MAGIC;
        var (kind, skill, level) = ((long)(command?.Command ?? 0), isSkill ? $"{command!.SkillId}" : null,
            isSkill ? $"{command!.SkillLevel}" : null);
        if (isPet)
            SendFastBattlePetSettingChange(isOn, kind, skill, level, target, Rid, null);
        else
            SendFastBattleRoleSettingChange(isOn, kind, skill, level, target, Rid, null, -1, -1);
    }
}

public class UIModifierRightAtcAtcRenWuScreen() : BattleCommandPage<UIModifierRightAtcAtcRenWuCtrl>(isPet: false);
public class UIModifierRightAtcAtcChongWuScreen() : BattleCommandPage<UIModifierRightAtcAtcChongWuCtrl>(isPet: true);
