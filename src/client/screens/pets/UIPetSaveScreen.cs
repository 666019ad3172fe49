/*
 * Shows the slots of a pet's saveInfo and sends the requests to save, load and delete. ShowInfo
 * runs on opening and again on OnFiveOpen; it goes through ShowSave, which settles which slot is
 * chosen, to SetSave, which draws it. StateOf rebuilds a whole pet from a saved state, and the
 * drawing, the list of losses and the check for duplicates all rest on it. The chosen slot is kept
 * in index, counted from 0, while requests count slots from 1.
 */
using SavedPet = SprotoType.PetInfo.saveDetailInfo;

namespace Client;

public record UIPetSaveScreenParameter(PetInfo pet, int petIndex, long rid) : PetParameter(pet, MultiDataMgr<Role>.GetEx(rid));

public class UIPetSaveCtrl : UICtrlBase
{
    public ButtonBase close, load, del, tips;
    public UIPetBaseInfoCtrl infoCtrl;
    public Tab tab1, tab2, tab3;
    public List<ButtonBase> btnTabs = [];
    public Node no;
    public UIPetPropertyCtrl petPropertyCtrl;
}

/// <summary>Remembers up to three states of a pet's growth, to which it can return.</summary>
public class UIPetSaveScreen() : Screen<UIPetSaveCtrl, UIPetSaveScreenParameter>(UIConst.UIPetSave)
{
    /// <summary>
    /// Send takes these as its type, and any positive type means saving into that slot. For slot 2,
    /// saving sends type 3 and extra 0, loading sends type -1 and extra 3, and deleting sends type
    /// 0 and extra 3.
    /// </summary>
    private const int Load = -1, Delete = 0;
    private const int LeastLevel = 140, LeastRebirths = 1;

    /// <summary>
    /// The chosen slot from 0, or -1 when none is chosen.
    /// </summary>
    public int index = -1;
    public UIPetPropertyScreen? petPropertyScreen;

    private static PetLogic Pets => Singleton<PetLogic>.Instance;
    private Tab[] Tabs => [m_Ctrl.tab1, m_Ctrl.tab2, m_Ctrl.tab3];

    protected override void Open()
    {
        (index, petPropertyScreen) = (-1, null);
        Now.On(m_Ctrl.close.Clicked, CloseSelf);
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.SavedPetsHelp));
        // The handlers below, and the methods they call, need the parameter, so without one only
        // closing and help work.
        if (m_Param is not { } shown)
            return;
        m_Ctrl.infoCtrl.Use<UIPetBaseInfoScreen>(new UIPetBaseInfoScreenParameter(shown.pet));
        Now.OnShown(EventManager.OnFiveOpen, ShowInfo);
        for (var i = 0; i < Tabs.Length; i++)
        {
            // A for loop has one variable for all its rounds, so each handler needs its own copy;
            // otherwise all would use the value after the last round.
            var slot = i;
            Now.WhenOn(Tabs[i].onValueChanged, () => SetSave(slot));
            Now.On(m_Ctrl.btnTabs[i].Clicked, () => Save(shown, slot));
        }

        Now.On(m_Ctrl.load.Clicked, () => AskAbout(TextId.AskToLoadSavedPet, shown, WhyNotLoad, slot =>
        {
            Send(shown, Load, slot + 1);
            CloseSelf();
        }, saved => LossesBy(shown.pet, StateOf(shown.pet, saved))));
        Now.On(m_Ctrl.del.Clicked, () => AskAbout(TextId.AskToDeleteSavedPet, shown, () => 0, slot =>
        {
            Send(shown, Delete, slot + 1);
            // With nothing chosen, the next ShowSave picks the first slot that is still filled.
            index = -1;
        }));
        ShowInfo();

        // A result of 0 means that nothing stands in the way.
        TextId WhyNotLoad() => Shown.roleAttr.status == (long)RoleStatus.BATTLE ? TextId.ForbiddenInBattle
            : shown.pet.status == (long)PetStatus.RIDE ? TextId.NotWhileRidden : 0;
    }

    public void ShowInfo() => ShowSave(m_Param!.pet);

    /// <summary>Shows the slot that was chosen, or the first that is filled.</summary>
    public void ShowSave(PetInfo pet)
    {
        var filled = Enumerable.Range(0, Tabs.Length).Where(slot => SlotOf(pet, slot) != null).ToList();
        for (var i = 0; i < Tabs.Length; i++)
        {
            m_Ctrl.btnTabs[i].SetActiveEx(!filled.Contains(i));
            m_Ctrl.btnTabs[i].Node.SetGrey(IsTooYoung(pet));
        }

        // A slot chosen before is kept even if it is empty. With slots 1 and 2 filled and index
        // -1, slot 1 is chosen.
        if (index < 0 && filled.Count > 0)
            index = filled[0];
        for (var i = 0; i < Tabs.Length; i++)
            Tabs[i].isOn = i == index;
        // Called directly as well, because a tab that was already on need not report a change, and
        // with index -1 no tab is on at all. SetSave then finds no state and shows the empty view.
        SetSave(index);
    }

    /// <summary>The pet as it was then.</summary>
    public void SetSave(int slot)
    {
        var (pet, saved) = (m_Param!.pet, SlotOf(m_Param.pet, slot));
        index = slot;
        ShowSlot(isFilled: saved != null);
        if (saved == null)
            return;
        var then = StateOf(pet, saved);
        if (petPropertyScreen == null)
            petPropertyScreen = m_Ctrl.petPropertyCtrl.Use<UIPetPropertyScreen>(new UIPetPropertyScreenParameter(then));
        else
            petPropertyScreen.ShowInfo(then, null, 0);
    }

    /// <summary>What the pet would be if it returned to a state.</summary>
    private static PetInfo StateOf(PetInfo pet, SavedPet saved)
    {
        // A state is kept without the blessings and looks; the pet that returns to it still has them, and all that it was taught.
        // Up to 2026 it was kept with what looks add.
        var values = new PetValues(pet);
        // A state with skills has the looks in its numbers, so they are taken off first. With 300
        // life from looks and 200 from blessings, a saved 5000 gives own 4700 and whole 5200;
        // without skills it gives own 5000 and whole 5500.
        var own = new PetFour(saved.hpMax, saved.physicalAttack, saved.physicalDefense, saved.agile)
            - (saved.skills.OrEmpty().Count == 0 ? default : values.Dressed);
        var whole = own + values.Blessed + values.Dressed;
        // Encoding and decoding makes a separate pet, so the live one stays unchanged. Whatever
        // isn't set here keeps its present value.
        var then = new PetInfo(pet.encode())
        {
            level = saved.level,
            trans = saved.trans,
            vitArg = saved.vitArg,
            atkArg = saved.atkArg,
            defArg = saved.defArg,
            dexArg = saved.dexArg,
            hpMax = whole.Life,
            physicalAttack = whole.Attack,
            physicalDefense = whole.Defence,
            agile = whole.Agile,
            score = values.ScoreWith(own),
            petStar = saved.petStar,
        };
        // A state without birth values leaves those the pet has now.
        if (saved.initInfo != null)
            then.initInfo = saved.initInfo;
        return then;
    }

    /// <summary>
    /// StateOf adds today's blessings and looks to the saved state, so both sides carry the same
    /// extras and only growth can differ. The birth values are compared by their encoded bytes,
    /// that is by content. Experience isn't compared.
    /// </summary>
    private static bool IsAs(PetInfo now, PetInfo then) =>
        (now.level, now.trans, now.petStar, now.Growth, now.Current) == (then.level, then.trans, then.petStar, then.Growth, then.Current)
        && now.Birth.encode().AsSpan().SequenceEqual(then.Birth.encode());

    /// <summary>What the pet has won since doesn't come back.</summary>
    private static string LossesBy(PetInfo now, PetInfo then) =>
        (then.trans < now.trans ? "\n" + Text(TextId.RebirthsFall, now.trans, then.trans) : "")
        + (then.level < now.level ? "\n" + Text(TextId.LevelFalls, now.level, then.level) : "")
        + (now.exp > 0 && (then.trans, then.level) != (now.trans, now.level) ? "\n" + Text(TextId.ExperienceGoes, now.exp) : "")
        + (then.petStar < now.petStar
            ? "\n" + Text(TextId.GradeFalls, Pets.GetPetStarText(now.petStar, now.petId), Pets.GetPetStarText(then.petStar, then.petId)) : "")
        + (then.score < now.score ? "\n" + Text(TextId.ScoreFalls, now.score, then.score) : "")
        + (now.reHeatingSave.OrEmpty().Count > 0 && !now.KeepsResultsAt(then.trans, then.petStar)
            ? "\n" + Text(TextId.ReheatResultsGo) : "");

    private void ShowSlot(bool isFilled)
    {
        m_Ctrl.no.SetActiveEx(!isFilled);
        m_Ctrl.petPropertyCtrl.SetActiveEx(isFilled);
        m_Ctrl.load.SetActiveEx(isFilled);
        m_Ctrl.del.SetActiveEx(isFilled);
    }

    private static bool IsTooYoung(PetInfo pet) => pet.level < LeastLevel || pet.trans < LeastRebirths;

    /// <summary>
    /// A slot counts as filled only with a level above 0. A negative slot, a missing list and a
    /// list that is too short all give null, so callers may pass index unchecked.
    /// </summary>
    private static SavedPet? SlotOf(PetInfo pet, int slot) =>
        slot >= 0 && pet.saveInfo.OrEmpty().ElementAtOrDefault(slot) is { level: > 0 } saved ? saved : null;

    private void Send(UIPetSaveScreenParameter shown, int type, int extra) =>
        ClientSendProtocolMsg.SendPetSaveInfo(type, shown.petIndex, extra, ShownRid);

    private void Save(UIPetSaveScreenParameter shown, int slot)
    {
        var (pet, price) = (shown.pet, Common.m_Configs.GetConfig().petSaveCost);
        if (IsTooYoung(pet))
        {
            Tip(TextId.PetSaveNeedsLevel, LeastRebirths, LeastLevel);
            return;
        }

        // All slots are searched, so the player doesn't pay to keep the same state twice.
        if (pet.saveInfo.OrEmpty().Exists(saved => saved.level > 0 && IsAs(pet, StateOf(pet, saved))))
        {
            Tip(TextId.StateIsKept);
            return;
        }

        AskToPay(Text(TextId.AskToSavePet, Pets.GetPetName(pet), StringUtil.CurrecyToString(ECurrecyType.Diamond, price) ?? "",
            Pets.GetPetStarText(pet.petStar, pet.petId)), ECurrecyType.Diamond, price, ShownRid, () =>
        {
            // Turning on the tab makes this slot the chosen one, so it is still chosen when the
            // window is drawn again.
            Tabs[slot].isOn = true;
            Send(shown, slot + 1, 0);
        });
    }

    private void AskAbout(TextId question, UIPetSaveScreenParameter shown, Func<TextId> whyNot, Action<int> yes,
        Func<SavedPet, string>? losses = null)
    {
        // The slot is fixed before the question is put, so changing tabs meanwhile can't turn the
        // answer to another slot. The words look the slot up afresh and use the state found here
        // if it has become empty.
        var slot = index;
        if (SlotOf(shown.pet, slot) is { } saved)
            Ask(() => Words(SlotOf(shown.pet, slot) ?? saved), () => IsFine(whyNot()), () => yes(slot));

        string Words(SavedPet now) =>
            Text(question, Pets.GetPetName(shown.pet), Pets.GetPetStarText(now.petStar, shown.pet.petId)) + losses?.Invoke(now);
    }
}
