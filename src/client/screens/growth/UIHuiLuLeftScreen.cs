/*
 * Shows the pet to be heated again, lists the price for the chosen count, and sends the request.
 * The count arrives by the OnHuiLuCiShu event and the aura choice by btnTog; either one leads
 * through SetTog to ShowNeed, which builds the price cells anew. Pets picked in the selection
 * window come back through PutIn into the cell that asked. The main button puts the question,
 * checks and sends; the answer then refreshes the values and runs the count's path again, so that
 * the price fits the pet's new state.
 */
namespace Client;

public record UIHuiLuLeftScreenParameter(PetInfo Pet, Role role) : RoleParameter(role);

public class UIHuiLuLeftCtrl : UISubCtrlBase
{
    public Label txtName, txtPro1, txtPro2, txtHulu, txtZhuanS, txtDji, txtHp, txtAtc, txtDef, txtAgi, txtNum;
    public Image imgPro1, imgPro2, imgGuan, imgKai;
    [Optional] public Image? imgBao;
    public RawImage raw;
    public ButtonBase btnTog, btn;
    public Node trans;
    public UIHuiLuLeftItemCtrl leftItemCtrl;
    public UIHuiLuLeftPetCtrl leftPetCtrl;
    public UIHuiLuLeftHuoBiCtrl leftHuoBiCtrl;
}

/// <summary>The pet that is heated again, and what that costs.</summary>
public class UIHuiLuLeftScreen : Page<UIHuiLuLeftCtrl, UIHuiLuLeftScreenParameter>
{
    private const int NoPrice = 999999, EffectSeconds = 2;
    private const float WhirlTurns = 720, WhirlGrowth = 3;

    /// <summary>
    /// These are renewed more often than the page itself: _cells with each new price list, _effect
    /// with each whirl. Open hands both to Now, so that closing the page ends them too.
    /// </summary>
    private readonly Scope _cells = new(), _effect = new();
    /// <summary>
    /// In the order of their places: a cell's index here is the place number that PutIn gets back.
    /// It must be cleared together with _cells, or it would point at ended copies.
    /// </summary>
    private readonly List<UIHuiLuLeftPetScreen> leftPetScreens = [];
    private PetFigure _figure;
    private HuiluDefine? huilu;
    private bool btnTog;
    /// <summary>
    /// 0 until the first OnHuiLuCiShu event; as long as it is 0, ShowNeed lists no price.
    /// </summary>
    private int huiluNum;

    private PetInfo Pet => m_Param!.Pet;
    private long Rid => m_Param!.role.roleAttr.rid;

    protected override void Open()
    {
        huilu = UIHuiLuScreen.PriceOf(Pet);
        btnTog = false;
        huiluNum = 0;
        Now.Own(_cells.End);
        Now.Own(_effect.End);
        Now.On(EventManager.OnHuiLuCiShu, OnHuiLuCiShu);
        Now.On(EventManager.OnSelectItemInfo, PutIn);
        Now.Answer<Pet_newPetReHeating.response>(PetReHeatingResponse);
        Now.On(m_Ctrl.btnTog.Clicked, () =>
        {
            btnTog = !btnTog;
            SetTog();
        });
        Now.On(m_Ctrl.btn.Clicked, () => OnClickPetReHeating(huiluNum));
        _figure = new(Now, "HuiLuPet", m_Ctrl.raw, UIHuiLuScreen.FigureScale);
        Now.OnOwned(InitScreen);
        InitScreen();
        SetTog();
    }

    private void InitScreen()
    {
        m_Ctrl.txtName.Text = Singleton<PetLogic>.Instance.GetPetName(Pet);
        SetProperty();
        _figure.Show(Pet);
        m_Ctrl.imgBao.SetActiveEx(Pet.petUseAruaId > 0);
        m_Ctrl.txtHulu.Text = $"{Pet.reheatTimes}";
        m_Ctrl.txtZhuanS.Text = $"{Pet.trans}";
        m_Ctrl.txtDji.Text = $"{Pet.level}";
        var values = new PetValues(Pet);
        // What blessing and dress add is taken off, so the labels show only the pet's own values.
        var own = values.Current - values.Blessed - values.Dressed;
        m_Ctrl.txtHp.Text = $"{own.Life}";
        m_Ctrl.txtAtc.Text = $"{own.Attack}";
        m_Ctrl.txtDef.Text = $"{own.Defence}";
        m_Ctrl.txtAgi.Text = $"{own.Agile}";
    }

    private void SetProperty()
    {
        (Image Icon, Label Value)[] places = [(m_Ctrl.imgPro1, m_Ctrl.txtPro1), (m_Ctrl.imgPro2, m_Ctrl.txtPro2)];
        // Names and values are paired by position, and elements below 1 drop out before the two
        // places are filled. With 0, 50, 0, 30 the places show shui 5 and feng 3; a third element
        // would not be shown.
        var own = new[] { "di", "shui", "huo", "feng" }.Zip(Pet.ShownElements, (sprite, value) => (Sprite: sprite, Value: value))
            .Where(e => e.Value >= 1).ToList();
        for (var i = 0; i < places.Length; i++)
        {
            var (icon, value) = places[i];
            icon.SetActiveEx(i < own.Count);
            value.Text = i < own.Count ? $"{own[i].Value / 10}" : i == 0 ? Text(TextId.NoElement) : "";
            if (i < own.Count)
                icon.Sprite = UITool.Public("img_shuxing_" + own[i].Sprite);
        }
    }

    private void OnHuiLuCiShu(int times)
    {
        huiluNum = times;
        if (UIHuiLuScreen.CaptionOf(times) is { } caption)
            m_Ctrl.txtNum.Text = caption;
        // A pet without an aura has none to keep. The answer to a re-heating comes through here
        // too, so the choice also falls back when the aura has just been lost.
        if (Pet.petUseAruaId < 1)
            btnTog = false;
        SetTog();
    }

    private void SetTog()
    {
        m_Ctrl.imgGuan.SetActiveEx(!btnTog);
        m_Ctrl.imgKai.SetActiveEx(btnTog);
        ShowNeed();
    }

    /// <summary>Without any row nothing can be paid.</summary>
    public int GetHuoBi(int select, long itemNum) =>
        huilu == null ? NoPrice : Common.m_Configs.GetConfig().ReheatNeed(select, itemNum, Pet.reheatTimes);

    /// <summary>
    /// Everything is built from nothing, so another count, the aura choice or an answer also
    /// empties the places of pets already chosen.
    /// </summary>
    private void ShowNeed()
    {
        _cells.End();
        leftPetScreens.Clear();
        foreach (var template in new UISubCtrlBase[] { m_Ctrl.leftItemCtrl, m_Ctrl.leftPetCtrl, m_Ctrl.leftHuoBiCtrl })
            template.SetActiveEx(false);
        if (huilu == null || huiluNum == 0)
            return;
        foreach (var (row, each) in huilu.For(huiluNum, btnTog))
        {
            if (row.itemId > 0)
                Add<UIHuiLuLeftItemScreen>(m_Ctrl.leftItemCtrl).Updata(row.itemId, GetHuoBi(huiluNum, each), Rid);
            // When the aura is kept, the place asks for the heated pet's own species and shuts out
            // that pet itself; otherwise the row names the species and -1 shuts out none.
            if (btnTog ? row.score >= 0 : row.petId > 0)
            {
                var cell = Add<UIHuiLuLeftPetScreen>(m_Ctrl.leftPetCtrl);
                // The count is read before the cell is added, so it equals the cell's coming
                // index: 0 for the first, 1 for the second. The lambda looks at the list only when
                // called, and so knows later cells as well.
                cell.Updata(btnTog ? Pet.petId : row.petId, btnTog ? Pet.petIndex : -1, row.score, m_Param!.role, leftPetScreens.Count,
                    pet => leftPetScreens.Exists(other => other.Given == pet));
                leftPetScreens.Add(cell);
            }

            if (row.currencyType != 0)
                Add<UIHuiLuLeftHuoBiScreen>(m_Ctrl.leftHuoBiCtrl).Updata((int)row.currencyType, row.currencyValue, m_Param!.role);
        }
    }

    private S Add<S>(UISubCtrlBase template) where S : SubScreenBase
    {
        var copy = _cells.Copy(template, m_Ctrl.trans);
        copy.SetActiveEx(true);
        return copy.Use<S>();
    }

    /// <summary>A pet goes into the place that asked for it, and into no second one.</summary>
    private void PutIn(object chosen, int place)
    {
        // The choice comes by an event, so it may be no pet, or name a place that a rebuilt list
        // no longer has or now gives to another species. Such a choice is dropped silently.
        if (chosen is not PetInfo pet || leftPetScreens.ElementAtOrDefault(place) is not { } cell || cell.petId != pet.petId)
            return;
        // The asking cell is left out of the search, so choosing the same pet for it again is no
        // fault.
        if (leftPetScreens.Exists(other => other != cell && other.Given?.petIndex == pet.petIndex))
            Tip(TextId.PetChosenAlready);
        else
            cell.OnSelectItemInfo(pet);
    }

    public void OnClickPetReHeating(int select)
    {
        // Copied at the click, so that the question, the check and the request speak of the same
        // choice even if the page changes meanwhile.
        var (pet, role, rid, keepsAura) = (Pet, m_Param!.role, Rid, btnTog);
        List<PetInfo> given = [.. leftPetScreens.Select(cell => cell.Given).OfType<PetInfo>()];
        // With no places this is 0 == 0, so a price without pets counts as complete; one pet for
        // two places does not.
        var isComplete = given.Count == leftPetScreens.Count;
        var taken = given.Count == 0 ? "" : "\n" + Text(TextId.TakesPets, Singleton<PetLogic>.Instance.GetNamesAndLevels(given));
        // The faults are tried in turn and only the first is told. CanPay comes last, behind &&,
        // because it tells its own reason and the player should not hear two.
        Ask(() => Text(TextId.AskToReheatGrowth) + "\n" + UIHuiLuScreen.CostOf(pet, select, keepsAura) + taken,
            () => IsFine(pet.usePetSkin != 0 ? TextId.TakePetLookOffFirst
            : UIHuiLuScreen.WhyNot(pet, role) is not 0 and var fault ? fault
            : !isComplete ? TextId.SubmitPetFirst : role.Belongings.WhyNot(given, Aim.Exchange))
                && UIHuiLuScreen.CanPay(pet, select, keepsAura, rid),
            () => ClientSendProtocolMsg.SendNewPetReHeating(pet.petIndex, select, 1, 1, 0, rid, keepsAura,
            given.Count == 0 ? null : given.ConvertAll(pet => pet.petIndex)));
    }

    private void PetReHeatingResponse(Pet_newPetReHeating.response answer)
    {
        if (!UIHuiLuScreen.IsAbout(answer, Pet))
            return;
        InitScreen();
        // A batch only brings results to choose from, so action 1 with times 10 plays nothing; a
        // single re-heating and the other actions do.
        if (answer.action != 1 || answer.times == 1)
            PlayEffect();
        // The same count is set once more, because the need depends on reheatTimes and the pets
        // given may be gone.
        OnHuiLuCiShu(huiluNum);
    }

    private void PlayEffect()
    {
        // A whirl that is still running is removed first, so two never lie over each other.
        _effect.End();
        if (SpriteSlots.Decorate(m_Ctrl.raw.Node, "newhuilu_qe") is not { } effect)
            return;
        _effect.Own(effect.Destroy);
        var whirl = effect.Down<Image>()!;
        _effect.Own(Tween.Turn(whirl.Node, -WhirlTurns, EffectSeconds).With(Ease.Linear).Kill);
        _effect.Own(Tween.Scale(whirl.Node, new(WhirlGrowth, WhirlGrowth, 1), EffectSeconds).Kill);
        _effect.Own(Tween.Tint(whirl, () => whirl.Color, colour => whirl.Color = colour, new(1, 1, 1, 0), EffectSeconds).Kill);
        // The timer belongs to the scope as well; otherwise an old one could cut short a whirl
        // started within its two seconds.
        _effect.Own(Scheduler.DaleyScheduler(EffectSeconds, _effect.End));
        GameMusicMgr.Instance.PlayUISound(SoundBgmManager.Instance.GetSynSoundSound("huilu_up"));
    }
}
