/*
 * Builds three helper pages: healing life, restoring magic and reviving the fallen. Each screen's
 * Bind ties its controls to the role's battle rules, reading current values through Rules and
 * sending changes as messages for Rid. The base class makes the skill lists, which have to exist
 * before the switches that ask them why they can't be turned on. A control fills in its own
 * arguments of a message and passes null or -1 for the others. The count on the life page is kept
 * in LocalStore and isn't sent.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

/// <summary>Rules that work with a skill of the role or of its pet.</summary>
public abstract class RestoringPage<C> : HelperPage<C> where C : UISubCtrlBase
{
    /// <summary>Offers the skills that can do it. A role that has none written down gets the
    /// first, unless it is enough that it has rules at all.</summary>
    protected Choice<SkillInfo> Skill(
        CommonNewDropDown widget, string sign, bool ofPet, Func<long, long, bool> can,
        Func<RoleAttr.battleSettingInfo, (string? Id, string? Level)> stored, Action<string, string> send,
        bool down = true, bool needsRulesOnly = false)
    {
        // The rules keep id and level as texts, so both numbers are written out first: skill 5 at
        // level 3 goes out as "5" and "3".
        void Send(SkillInfo skill) => send($"{skill.skillId}", $"{skill.skillLevel}");
        var list = new Choice<SkillInfo>(Now, widget, XiaLaType.ChangDu1, sign,
            skill => DataManager.Instance.GetSkillName(skill.skillId, skill.skillLevel), Send, down);
        // Rules and skills are read inside the callback, not when Skill is called, so each run
        // fills the list from the values of that moment.
        Learns(() =>
        {
            // Without rules this is a pair of nulls. No skill's pair of texts equals it, so no row
            // counts as the written one.
            var written = Rules is { } rules ? stored(rules) : default;
            // Id and level must both be equal for a row to count as the written one. While
            // roleSwitchInfo is null the list is filled with nothing.
            list.Fill((ofPet ? roleSwitchInfo?.petSkills : roleSwitchInfo?.roleSkills).OrEmpty()
                .Where(skill => can(skill.skillId, skill.skillLevel)), skill => ($"{skill.skillId}", $"{skill.skillLevel}") == written,
                NoSkill);
            // The && binds before the ||. Missing rules are enough to send the first skill; rules
            // with an empty id are enough just when needsRulesOnly is false. Chosen is tested for
            // null because Send reads the skill's fields.
            Settle(list.Chosen != null && (Rules == null || !needsRulesOnly && string.IsNullOrEmpty(written.Id)), () => Send(list.Chosen!));
        });
        return list;
    }

    /// <summary>
    /// Null gives a pair of nulls, which is what a message carries when it names no skill.
    /// </summary>
    protected static (string?, string?) Texts(SkillInfo? skill) => skill == null ? default : ($"{skill.skillId}", $"{skill.skillLevel}");
}

public class UIModifierRightAtcAtcBuXueCtrl : UISubCtrlBase
{
    public ButtonBase btnJinLing, btnCongWu, btnWuPing;
    public Image imgJinLing, imgCongWu, imgWuPing;
    public CommonNewDropDown dropDownJinLing, dropDownCongWu;
    /// <summary>
    /// The JL fields show the hpRole shares, the CW fields the hpPet shares and the WP fields the
    /// hpItem shares. Within each three, RenWu goes with RolePer, CongWu with PetPer and QiCong
    /// with RidePer.
    /// </summary>
    public TextField txtJLRenWu, txtJLCongWu, txtJLQiCong, txtCWRenWu, txtCWCongWu, txtCWQiCong, txtWPRenWu, txtWPCongWu, txtWPQiCong;
    /// <summary>
    /// The buttons stand in the order of the text fields above, as do the nodes below: the second
    /// field, txtJLCongWu, goes with btnJLCongWuJianShao and transJLCW. Whatever their names end
    /// in, Bind passes them to Share in the same place.
    /// </summary>
    public ButtonBase btnJLRenWuSet, btnJLCongWuJianShao, btnJLQiCongJianShao, btnCWRenWuZhengJia, btnCWCongWuZhengJia, btnCWQiCongZhengJia,
        btnWPRenWuSet, btnWPCongWuSet, btnWPQiCongSet;
    public Node transRW, transJLCW, transJLQC, transCWRW, transCWCW, transCWQC, transWPRenWu, transWPCongWu, transWPQiCong;
    public Label txtZC;
    public ButtonBase btnZCJianShao, btnZCZhengJia;
    [Optional] public ButtonBase? btnZhanCong, btnQiCong;
    [Optional] public Image? imgZhanCong, imgQiCong;
}

/// <summary>At which share of their life the role, its pet and its mount are healed, and by what.</summary>
public class UIModifierRightAtcAtcBuXueScreen : RestoringPage<UIModifierRightAtcAtcBuXueCtrl>
{
    private const int MostCounted = 100;

    protected override void Bind()
    {
        var c = m_Ctrl;
        var ofRole = Skill(c.dropDownJinLing, "dropDownJinLing", false, SkillLogic.Heals,
            rules => (rules.hpRoleCmdArg, rules.hpRoleCmdArgEx),
            (id, level) => SendFastBattleRoleSettingHpChange(null, id, level, -1, -1, -1, Rid));
        // Because of needsRulesOnly, a pet whose rules exist but name no skill keeps none; a first
        // skill is sent just when there are no rules at all. The role's list above also fills in
        // an empty id.
        var ofPet = Skill(c.dropDownCongWu, "dropDownCongWu", true, SkillLogic.Heals,
            rules => (rules.hpPetCmdArg, rules.hpPetCmdArgEx),
            (id, level) => SendFastBattlePetSettingHpChange(null, id, level, -1, -1, -1, Rid), needsRulesOnly: true);
        // Turning it on sends the chosen skill along with the flag, by way of the Send method
        // below.
        Switch(c.btnJinLing, c.imgJinLing, () => Rules?.hpRoleCmdFlg == true, on => Send(SendFastBattleRoleSettingHpChange, on, ofRole),
            whyNot: () => WhyNot(ofRole), limit: () => Typed(c.txtJLRenWu, c.txtJLCongWu, c.txtJLQiCong));
        Switch(c.btnCongWu, c.imgCongWu, () => Rules?.hpPetCmdFlg == true, on => Send(SendFastBattlePetSettingHpChange, on, ofPet),
            whyNot: () => WhyNot(ofPet, ofPet: true), limit: () => Typed(c.txtCWRenWu, c.txtCWCongWu, c.txtCWQiCong));
        // Things need no skill, so this switch has no whyNot, and its message has no places for id
        // and level.
        Switch(c.btnWuPing, c.imgWuPing, () => Rules?.hpItemCmdFlg == true, on => SendFastBattleWPSettingHpChange(on, -1, -1, -1, Rid),
            limit: () => Typed(c.txtWPRenWu, c.txtWPCongWu, c.txtWPQiCong));

        // The last three numbers of a message are the shares for role, pet and mount, in this
        // order. A 40 typed for the pet in the role's group goes out as -1, 40, -1. Swapping two
        // places would change another threshold without any error.
        Share(c.txtJLRenWu, c.btnJLRenWuSet, c.transRW, rules => rules.hpRoleHpRolePer,
            share => SendFastBattleRoleSettingHpChange(null, null, null, share, -1, -1, Rid));
        Share(c.txtJLCongWu, c.btnJLCongWuJianShao, c.transJLCW, rules => rules.hpRoleHpPetPer,
            share => SendFastBattleRoleSettingHpChange(null, null, null, -1, share, -1, Rid));
        Share(c.txtJLQiCong, c.btnJLQiCongJianShao, c.transJLQC, rules => rules.hpRoleHpRidePer,
            share => SendFastBattleRoleSettingHpChange(null, null, null, -1, -1, share, Rid));
        Share(c.txtCWRenWu, c.btnCWRenWuZhengJia, c.transCWRW, rules => rules.hpPetHpRolePer,
            share => SendFastBattlePetSettingHpChange(null, null, null, share, -1, -1, Rid));
        Share(c.txtCWCongWu, c.btnCWCongWuZhengJia, c.transCWCW, rules => rules.hpPetHpPetPer,
            share => SendFastBattlePetSettingHpChange(null, null, null, -1, share, -1, Rid));
        Share(c.txtCWQiCong, c.btnCWQiCongZhengJia, c.transCWQC, rules => rules.hpPetHpRidePer,
            share => SendFastBattlePetSettingHpChange(null, null, null, -1, -1, share, Rid));
        Share(c.txtWPRenWu, c.btnWPRenWuSet, c.transWPRenWu, rules => rules.hpItemHpRolePer,
            share => SendFastBattleWPSettingHpChange(null, share, -1, -1, Rid));
        Share(c.txtWPCongWu, c.btnWPCongWuSet, c.transWPCongWu, rules => rules.hpItemHpPetPer,
            share => SendFastBattleWPSettingHpChange(null, -1, share, -1, Rid));
        Share(c.txtWPQiCong, c.btnWPQiCongSet, c.transWPQiCong, rules => rules.hpItemHpRidePer,
            share => SendFastBattleWPSettingHpChange(null, -1, -1, share, Rid));
        // Adding zero shows the stored count and sets the stepper before either button is pressed.
        Count(0);
        Now.On(c.btnZCJianShao.Clicked, () => Count(-1));
        Now.On(c.btnZCZhengJia.Clicked, () => Count(1));
        Follow<WaiGua_FastBattleSettingHpChange.response>();
    }

    /// <summary>
    /// Without rules the field gets 0 as its stored value.
    /// </summary>
    private void Share(TextField field, ButtonBase pad, Node place, Func<RoleAttr.battleSettingInfo, long> stored, Action<long> send) =>
        Number(field, pad, place, NumberKind.Share, () => Rules is { } rules ? stored(rules) : 0, send);

    /// <summary>
    /// Switching on sends the chosen skill with the flag, so both arrive in one message. Switching
    /// off sends nulls for id and level, as does switching on while nothing is chosen. The three
    /// shares go as -1 both ways.
    /// </summary>
    private void Send(Action<bool?, string?, string?, long, long, long, long> builder, bool on, Choice<SkillInfo> skill)
    {
        var (id, level) = on ? Texts(skill.Chosen) : default;
        builder(on, id, level, -1, -1, -1, Rid);
    }

    /// <summary>
    /// Adds to the count in LocalStore, clamps it to 0 through MostCounted, writes it back and
    /// redraws. At 100 a further step gives 101, which is clamped to 100 again. Even a step of zero
    /// writes, so a stored 150 becomes 100 as soon as the page is bound.
    /// </summary>
    private void Count(int by)
    {
        var count = Math.Clamp(LocalStore.GetIntValue(LocalName.HelperCount) + by, 0, MostCounted);
        LocalStore.SetIntValue(LocalName.HelperCount, count);
        m_Ctrl.txtZC.Text = $"{count}";
        Stepper.Bound(m_Ctrl.btnZCJianShao, m_Ctrl.btnZCZhengJia, count, 0, MostCounted);
    }
}

public class UIModifierRightAtcAtcBuMoCtrl : UISubCtrlBase
{
    public ButtonBase btnRenWu, btnCongWu, btnWuPing;
    public Image imgRenWu, imgCongWu, imgWuPing;
    public CommonNewDropDown dropDownRenWu, dropDownCongWu;
    public TextField txtRWRenWu, txtCWRenWu, txtWPRenWu;
    public ButtonBase btnRWRenWuZhengJia, btnCWRenWuZhengJia, btnWPRenWuZhengJia;
    public Node transRW, transCW, transWP;
}

/// <summary>Below how much magic the role's is restored, and by what.</summary>
public class UIModifierRightAtcAtcBuMoScreen : RestoringPage<UIModifierRightAtcAtcBuMoCtrl>
{
    protected override void Bind()
    {
        var c = m_Ctrl;
        // Neither list of this page sets needsRulesOnly, so an empty id in existing rules is
        // filled with the first skill for the pet as well as for the role.
        var ofRole = Skill(c.dropDownRenWu, "dropDownBuMoRenWu", false, SkillLogic.SkillCanHealMp,
            rules => (rules.mpRoleCmdArg, rules.mpRoleCmdArgEx),
            (id, level) => SendFastBattleSettingRoleMpChange(null, id, level, -1, Rid));
        var ofPet = Skill(c.dropDownCongWu, "dropDownBuMoCongWu", true, SkillLogic.SkillCanHealMp,
            rules => (rules.mpPetCmdArg, rules.mpPetCmdArgEx), (id, level) => SendFastBattleSettingPetMpChange(null, id, level, -1, Rid));
        // Unlike on the life page, the switch sends its flag alone. The skill is sent by the list,
        // when one is picked or settled.
        Switch(c.btnRenWu, c.imgRenWu, () => Rules?.mpRoleCmdFlg == true, on => SendFastBattleSettingRoleMpChange(on, null, null, -1, Rid),
            whyNot: () => WhyNot(ofRole), limit: () => Typed(c.txtRWRenWu));
        Switch(c.btnCongWu, c.imgCongWu, () => Rules?.mpPetCmdFlg == true, on => SendFastBattleSettingPetMpChange(on, null, null, -1, Rid),
            whyNot: () => WhyNot(ofPet, ofPet: true), limit: () => Typed(c.txtCWRenWu));
        Switch(c.btnWuPing, c.imgWuPing, () => Rules?.MpRoleItemFlg == true, on => SendFastBattleSettingMpChange(on, -1, Rid),
            limit: () => Typed(c.txtWPRenWu));
        // The three numbers are compared with the role's magic, also the one in the pet's group:
        // each message has a single place for it, where -1 stands when a switch or a list is the
        // sender.
        Number(c.txtRWRenWu, c.btnRWRenWuZhengJia, c.transRW, NumberKind.Magic, () => Rules?.mpRoleMpRolePer ?? 0,
            magic => SendFastBattleSettingRoleMpChange(null, null, null, magic, Rid));
        Number(c.txtCWRenWu, c.btnCWRenWuZhengJia, c.transCW, NumberKind.Magic, () => Rules?.mpPetMpRolePer ?? 0,
            magic => SendFastBattleSettingPetMpChange(null, null, null, magic, Rid));
        Number(c.txtWPRenWu, c.btnWPRenWuZhengJia, c.transWP, NumberKind.Magic, () => Rules?.MpRoleItemPer ?? 0,
            magic => SendFastBattleSettingMpChange(null, magic, Rid));
        Follow<WaiGua_FastBattleSettingMpSkillChange.response>();
    }
}

public class UIModifierRightAtcAtcFuHuoCtrl : UISubCtrlBase
{
    public ButtonBase btnJinLing, btnWuPing, btnDuiXiangJL, btnWPDuiXiang;
    public Image imgJinLing, imgWuPing;
    public CommonNewDropDown dropDownJL;
}

/// <summary>Who is brought back to its feet, and by what.</summary>
public class UIModifierRightAtcAtcFuHuoScreen : RestoringPage<UIModifierRightAtcAtcFuHuoCtrl>
{
    protected override void Bind()
    {
        var c = m_Ctrl;
        var ofRole = Skill(c.dropDownJL, "dropDownFuHuoJL", false, SkillLogic.SkillCanFuHuo,
            rules => (rules.reviveRoleCmdArg, rules.reviveRoleCmdArgEx),
            (id, level) => SendFastBattleSettingReviveSkillChange(null, id, level, -1, Rid), down: false);
        // WhyNot gives 0 when nothing stands in the way. Any other reason is replaced by one text
        // of this page, so the player doesn't see the general one.
        Switch(c.btnJinLing, c.imgJinLing, () => Rules?.reviveRoleFlg == true,
            on => SendFastBattleSettingReviveSkillChange(on, null, null, -1, Rid),
            whyNot: () => WhyNot(ofRole) == 0 ? 0 : TextId.ReviveFromNecklace);
        Switch(c.btnWuPing, c.imgWuPing, () => Rules?.reviveItemFlg == true, on => SendFastBattleSettingReviveWPlChange(on, -1, Rid));
        // Both buttons offer the same set, TargetParameter.Fallen, but read and send separate
        // rules: reviveTargetRule for the skill, reviveItemTargetRule for the thing.
        Target(c.btnDuiXiangJL, TextId.RevivedBySkill, () => TargetParameter.Fallen, rules => rules.reviveTargetRule,
            rule => SendFastBattleSettingReviveSkillChange(null, null, null, rule, Rid));
        Target(c.btnWPDuiXiang, TextId.RevivedByThing, () => TargetParameter.Fallen, rules => rules.reviveItemTargetRule,
            rule => SendFastBattleSettingReviveWPlChange(null, rule, Rid));
        Follow<WaiGua_FastBattleSettingReviveSkillChange.response>();
    }
}
