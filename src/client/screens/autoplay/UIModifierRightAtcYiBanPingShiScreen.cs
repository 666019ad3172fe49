/*
 * Binds the switches, lists and number fields that tell the server how to care for a role between
 * battles: its riding and fighting pets, the change of pets, food for experience, and healing
 * where the layout has it. Each control reads its state from Settings and sends a request for Rid,
 * and the answers are followed so that the page shows what the server kept. Levels and food are
 * chosen in windows of their own, which hand their result back through Keep. The last part is the
 * window for food, which closes when its request is answered.
 */
using static Client.ClientSendProtocolMsg;

namespace Client;

/// <summary>A layout may leave out healing and magic, which begin with the button of the first.</summary>
public class UIModifierRightAtcYiBanPingShiCtrl : UISubCtrlBase
{
    public ButtonBase btnQiCong, btnZhanCong, btnZhuanHuan, setZhuanHuan, btnZhiHui, setZhihui, btnShouHuan;
    public Image imgQiCong, imgZhanCong, imgZhuanHuan, imgZhihui, imgShouHuan;
    public CommonNewDropDown dropDownQiCong, dropDownZhanCong;
    /// <summary>
    /// Only btnJLbuXue is tested before the healing part is bound. A layout that has it must bring
    /// all the other optional controls as well.
    /// </summary>
    [Optional] public ButtonBase? btnJLbuXue, btnJLRwSet, btnJLCwSet, btnWpbuQi, btnWpBqSet, btnMDjbuQi, btnMWpBqSet;
    [Optional] public Image? imgJLbuXue, imgWpbuQi, imgMDjbuQi;
    [Optional] public CommonNewDropDown? dropDownJL;
    [Optional] public TextField? txtJLRw, txtJLCw, txtWpBq, txtMWpBq;
    [Optional] public Node? transJLRw, transJLCw, transWpBq, transMWpBq;
}

/// <summary>What the server does for a role between battles.</summary>
public class UIModifierRightAtcYiBanPingShiScreen : HelperPage<UIModifierRightAtcYiBanPingShiCtrl>
{
    /// <summary>
    /// Read again at each use, so it follows the role of the page. Null while there is no role or
    /// it has no settings.
    /// </summary>
    private RoleAttr.wgNomalSettingInfo? Settings => role?.roleAttr.wgNomalSetting;

    protected override void Bind()
    {
        var c = m_Ctrl;
        // Each request for pets fills one place and passes -1 or null in the others. That leaves 0
        // free to mean that no pet is sent out.
        Pet(c.btnQiCong, c.imgQiCong, c.dropDownQiCong, "dropDownSDQiCong", settings => settings.ridePetIndex,
            pet => SendNomalSettingHandlePet(-1, pet, null, null, Rid), waits: false, TextId.NothingToRide,
            pet => role!.Belongings.MountFor(pet) != 0);
        Pet(c.btnZhanCong, c.imgZhanCong, c.dropDownZhanCong, "dropDownSDZhanCong", settings => settings.fightPetIndex,
            pet => SendNomalSettingHandlePet(pet, -1, null, null, Rid), waits: true, TextId.TaskPetMissing);
        // The limit is the sum of the levels that were set: 40 and 60 give 100, an empty set gives
        // 0 and a missing one null.
        Switch(c.btnZhuanHuan, c.imgZhuanHuan, () => Settings?.autoChangeFightPetFlg == true,
            on => SendNomalSettingHandlePet(-1, -1, on, null, Rid),
            limit: () => Settings?.autoChangeFightPetSet?.Values.Sum(pet => pet.level), missing: TextId.FighterLevelsNotSet);
        // The levels go out with null for the flag. The flag is read when the window hands its
        // result back, not when it is opened.
        Press(c.setZhuanHuan, () => GameUIManager.Instance.OpenUI<UIZhuanHuanZhanCongScreen>(
            new UIZhuanHuanZhanCongScreenParameter(role!, Settings?.autoChangeFightPetSet,
                levels => Keep(() => SendNomalSettingHandlePet(-1, -1, null, levels, Rid), Settings?.autoChangeFightPetFlg)),
            isAsycLoad: true));
        Switch(c.btnZhiHui, c.imgZhihui, () => Settings?.autoEatExpItemFlg == true, on => SendNomalSettingEatExpItem(on, null, Rid),
            limit: () => Settings?.eatTypeList?.Count, missing: TextId.ChooseItemFirst);
        Press(c.setZhihui,
            () => GameUIManager.Instance.OpenUI<UIZhiHuiDouScreen>(new UIZhiHuiDouScreenParameter(role!, Settings?.eatTypeList,
                food => Keep(() => SendNomalSettingEatExpItem(null, food, Rid), Settings?.autoEatExpItemFlg)), isAsycLoad: true));
        Switch(c.btnShouHuan, c.imgShouHuan, () => role!.roleAttr.autoEatOffLineItem, on => SendAutoEatOffLineItem(on, Rid));
        if (c.btnJLbuXue != null)
            BindHealing();
        // One line for each kind of request that this page sends. A new kind needs its own line
        // here.
        Follow<WaiGua_NomalSettingHandlePet.response>();
        Follow<WaiGua_NomalSettingEatExpItem.response>();
        Follow<WaiGua_AutoEatOffLineItem.response>();
        Follow<WaiGua_NomalSettingHandleHeal.response>();
    }

    /// <summary>What a window of its own asked for does nothing before its switch is on.</summary>
    private static void Keep(Action send, bool? isOn)
    {
        // The request goes out in any case; the tip only adds that the switch is still off.
        // Missing settings count as off.
        send();
        if (isOn != true)
            Tip(TextId.TickToBegin);
    }

    /// <summary>A pet is picked first and then sent out, or sent out in place of the one before.</summary>
    private void Pet(ButtonBase button, Image mark, CommonNewDropDown widget, string sign, Func<RoleAttr.wgNomalSettingInfo, long> stored,
        Action<long> send, bool waits, TextId missing, Func<PetInfo, bool>? fits = null)
    {
        // The pet that the server kept when the list was last filled. It is compared later to
        // notice that another one was sent out.
        var told = 0L;
        // Above 0 it is the uniqueIndex of the pet that is sent out, and 0 means none or no
        // settings yet.
        long Kept() => Settings is { } settings ? stored(settings) : 0;
        // While no pet is sent out a pick stays in the list only. The switch sends it afterwards.
        var list = new Choice<PetInfo>(Now, widget, XiaLaType.ChangDu2, sign, NameOf, pet =>
        {
            if (Kept() > 0)
                send(pet.uniqueIndex);
        });
        // The send takes Chosen for granted, and the reason for an empty choice is there to cover
        // that case. Turning off sends 0.
        var turn = Switch(button, mark, () => Kept() > 0, on => send(on ? list.Chosen!.uniqueIndex : 0),
            () => list.Chosen != null ? 0 : missing, waits);
        // The pet that is sent out stays in the list even if it no longer fits, or the list
        // couldn't show it as chosen.
        List<PetInfo> Fitting() => [.. (role?.petInfos).OrEmpty().Values.Where(pet => UISelectPetMsgBoxScreenParam.IsHatched(pet)
            && (fits?.Invoke(pet) != false || pet.uniqueIndex == Kept()))];
        void Offer()
        {
            // Taken before Fill renews the list, so that the player's own pick can be found again.
            var picked = list.Chosen;
            told = Kept();
            // What the server kept goes first. With pet 7 kept, 7 is chosen whatever was picked;
            // with 0 kept, the earlier pick stays.
            list.Fill(Fitting(), pet => Kept() > 0 ? pet.uniqueIndex == Kept() : pet == picked);
        }

        Learns(Offer);
        // The server may have kept to another one.
        Shows(() =>
        {
            if (Kept() > 0)
                Offer();
        });
        // One that leaves takes its tick along, and one that is sent out elsewhere brings it.
        Now.AnswerOfAnyRole<Pet_PetInfo.request>(_ =>
        {
            // Nothing is drawn again while the same pet is kept and the list still offers the pets
            // that fit.
            if (told == Kept() && list.Offers(Fitting()))
                return;
            Offer();
            turn(Kept() > 0);
        });
    }

    /// <summary>A role may have several of a kind and level, so they are numbered by their places.</summary>
    private static string NameOf(PetInfo pet) => $"{pet.petIndex}.{PetLogic.GetBareName(pet)} {Text(TextId.FullLevel, pet.trans, pet.level)}";

    private void BindHealing()
    {
        var c = m_Ctrl;
        // A newly picked skill is sent with null for the flag, so picking alone doesn't ask for
        // the switch to change.
        var skills = new Choice<SkillInfo>(Now, c.dropDownJL!, XiaLaType.ChangDu2, "dropDownJLHuiXue",
            skill => DataManager.Instance.GetSkillName(skill.skillId, skill.skillLevel), skill => Heal(null, skill), down: false);
        Learns(() =>
        {
            // A skill matches by id and level together. Without settings both sides to compare
            // with are null, so no skill matches.
            skills.Fill(
                (roleSwitchInfo?.roleSkills).OrEmpty().Where(skill => SkillLogic.SkillCanHeal(skill.skillId)),
                skill => (skill.skillId, skill.skillLevel) == (Settings?.autoRoleSkillHealSkillId, Settings?.autoRoleSkillHealSkillLevel),
                NoSkill);
            // Covers a role without settings whose list nevertheless has a skill chosen: that
            // skill is the one to be sent.
            Settle(Settings == null && skills.Chosen != null, () => Heal(null, skills.Chosen));
        });
        // Turning on sends the chosen skill along. Turning off sends none, which Heal writes as 0
        // and 0.
        Switch(c.btnJLbuXue, c.imgJLbuXue, () => Settings?.autoRoleSkillHealFlg == true, on => Heal(on, on ? skills.Chosen : null),
            whyNot: () => WhyNot(skills), limit: () => Typed(c.txtJLRw!, c.txtJLCw!));
        Switch(c.btnWpbuQi, c.imgWpbuQi, () => Settings?.autoItemMpFlg == true,
            on => SendNomalSettingHandleHeal(null, 0, 0, -1, -1, on, -1, null, -1, Rid), limit: () => Typed(c.txtWpBq!));
        Switch(c.btnMDjbuQi, c.imgMDjbuQi, () => Settings?.autoUseMpItemBagFullFlg == true,
            on => SendNomalSettingHandleHeal(null, 0, 0, -1, -1, null, -1, on, -1, Rid));
        // The place of an argument decides which setting is meant: the fourth is the role's share,
        // the fifth the pet's, the seventh the share for items and the ninth the number of places.
        // The others get -1, null or 0.
        Number(c.txtJLRw!, c.btnJLRwSet!, c.transJLRw!, NumberKind.Share, () => Settings?.autoRoleSkillHealRolePer ?? 0,
            share => SendNomalSettingHandleHeal(null, 0, 0, share, -1, null, -1, null, -1, Rid));
        Number(c.txtJLCw!, c.btnJLCwSet!, c.transJLCw!, NumberKind.Share, () => Settings?.autoRoleSkillHealPetPer ?? 0,
            share => SendNomalSettingHandleHeal(null, 0, 0, -1, share, null, -1, null, -1, Rid));
        Number(c.txtWpBq!, c.btnWpBqSet!, c.transWpBq!, NumberKind.PlainShare, () => Settings?.autoItemMpPer ?? 0,
            share => SendNomalSettingHandleHeal(null, 0, 0, -1, -1, null, share, null, -1, Rid));
        Number(c.txtMWpBq!, c.btnMWpBqSet!, c.transMWpBq!, NumberKind.Places, () => Settings?.autoUseMpItemBagFullNum ?? 0,
            places => SendNomalSettingHandleHeal(null, 0, 0, -1, -1, null, -1, null, places, Rid));
    }

    /// <summary>
    /// For requests about the flag or the skill only; the shares and item settings get -1 or null.
    /// </summary>
    private void Heal(bool? isOn, SkillInfo? skill) =>
        SendNomalSettingHandleHeal(isOn, skill?.skillId ?? 0, skill?.skillLevel ?? 0, -1, -1, null, -1, null, -1, Rid);
}

public record UIZhiHuiDouScreenParameter(Role role, List<long>? eatTypeList, Action<List<long>>? action) : RoleParameter(role);

public class UIZhiHuiDouCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnNo;
    public ReuseLayout reuseLayout;
}
public class UIZhiHuiDouItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image icon, imgGou; public Label txt; }

/// <summary>Which of the things that bring experience may be eaten.</summary>
public class UIZhiHuiDouScreen() : Screen<UIZhiHuiDouCtrl, UIZhiHuiDouScreenParameter>(UIConst.UIZhiHuiDou)
{
    protected override void Open()
    {
        var food = new Rows<long>(Now, m_Ctrl.reuseLayout, typeof(UIZhiHuiDouItemScreen), key: item => item) { Many = true };
        (m_Param?.eatTypeList).OrEmpty().ForEach(food.Choose);
        // Keeps the unfinished choice under the name of the window and puts it back through the
        // second function.
        Now.Keeps<List<long>>(UIConst.UIZhiHuiDou, () => [.. food.Chosen], left =>
        {
            // The food from the parameter is chosen already. Without this step the choice that was
            // left would be added to it and not replace it.
            food.Forget();
            left.ForEach(food.Choose);
        });
        food.Show([.. Common.m_Configs.GetConfig().autoEatExpItemList.Select(item => (long)item)]);
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        // OK only sends. The window stays until the answer below closes it, so a choice isn't lost
        // when none comes.
        Now.On(m_Ctrl.btnOk.Clicked, () => m_Param?.action?.Invoke([.. food.Chosen]));
        // Requests that only turn the switch carry no list of food, and their answers don't close
        // the window.
        Now.Done<WaiGua_NomalSettingEatExpItem.request, WaiGua_NomalSettingEatExpItem.response>(asked => asked.HasEatTypeList,
            _ => CloseSelf());
    }
}

public class UIZhiHuiDouItemScreen : Cell<UIZhiHuiDouItemCtrl, long>
{
    protected override void Fill()
    {
        m_Ctrl.txt.Text = Singleton<ItemLogic>.Instance.GetItemName(Row);
        // An item that the configuration doesn't know gets no picture.
        m_Ctrl.icon.Sprite = Common.m_Configs.GetItemByID(Row) is { } item ? UITool.GetItemSprite(item.imageId) : null;
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);
}
