/*
 * Lets the player set, for each pet that can fight, the level up to which it fights. The screen
 * builds one ChangeLevel row per place, with the level that Keeps hands back or else the one from
 * the parameter. Each cell shows its row and writes typed or calculated numbers back through
 * ChangeLevel.Set, which keeps them in range. OK hands the levels of the rows with a pet to the
 * caller's action, and the window then stays open until the answer to such a request arrives.
 */
using System.Globalization;
using Wanted = SprotoType.WaiGua_NomalSettingHandlePet.request.autoChangeFightPetSetInfo;

namespace Client;

/// <summary>
/// The set that comes in is looked up by place, while the dictionary handed to the action is keyed
/// by petIndex.
/// </summary>
public record UIZhuanHuanZhanCongScreenParameter(Role role, Dictionary<long, RoleAttr.autoChangeFightPetSetInfo>? autoChangeFightPetSet,
    Action<Dictionary<long, Wanted>>? action) : RoleParameter(role);

public class UIZhuanHuanZhanCongCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnNo;
    public ReuseLayout reuseLayout;
}
public class UIZhuanHuanZhanCongItemCtrl : UISubCtrlBase
{
    public Label txtName, txtLevel;
    public Image icon;
    public TextField txtZhuanHuan;
    public ButtonBase btnSet;
    public Node trans;
}

/// <summary>A pet in its place, if there is one that can fight, and the level up to which it is to fight.</summary>
public sealed class ChangeLevel(int place, PetInfo? pet, long level)
{
    public int Place => place;
    public PetInfo? Pet => pet;
    /// <summary>
    /// The constructor takes the level as it is; only Set brings it into range. Set deals with a
    /// pet at Highest or above first, because Math.Clamp throws when its lower bound, pet.level +
    /// 1, is greater than the upper one.
    /// </summary>
    public long Level { get; private set; } = level;

    /// <summary>Whoever has begun anew may grow further.</summary>
    public int Highest => Singleton<PetLogic>.Instance.getPetMaxLevel((int)(pet?.trans ?? 0));

    /// <summary>A level that the pet has reached already becomes its next one.</summary>
    public void Set(long wanted) =>
        Level = wanted == 0 || pet == null ? 0 : pet.level >= Highest ? Highest : Math.Clamp(wanted, pet.level + 1, Highest);
}

/// <summary>At which level each pet makes room for the next.</summary>
public class UIZhuanHuanZhanCongScreen() : Screen<UIZhuanHuanZhanCongCtrl, UIZhuanHuanZhanCongScreenParameter>(UIConst.UIZhuanHuanZhanCong)
{
    /// <summary>
    /// Places 1 to 5 are listed even when empty, later ones only with a pet that can fight.
    /// </summary>
    private const int LeastPlaces = 5;

    protected override void Open()
    {
        var (pets, levels) = (m_Param?.role.petInfos, m_Param?.autoChangeFightPetSet);
        var rows = new Rows<ChangeLevel>(Now, m_Ctrl.reuseLayout, typeof(UIZhuanHuanZhanCongItemScreen), key: row => row.Place);
        // LevelOf prefers these levels to those of the parameter, so they have to be there before
        // Follow builds the first rows.
        Dictionary<PetInfo, long> begun = [];
        Now.Keeps<Dictionary<PetInfo, long>>(UIConst.UIZhuanHuanZhanCong,
            () => rows.All.Where(row => row.Pet != null).ToDictionary(row => row.Pet!, row => row.Level), left => begun = left);
        // What has been typed stays with its pet.
        rows.Follow(() => Enumerable.Range(1, Belongings.MostPets).Select(place => (Place: place,
            Pet: pets?.GetValueOrDefault(place) is { isFusionEgg: false } pet ? pet : null))
            .Where(now => now.Place <= LeastPlaces || now.Pet != null)
            .Select(now => rows.All.FirstOrDefault(row => row.Place == now.Place && row.Pet == now.Pet)
                ?? new ChangeLevel(now.Place, now.Pet, LevelOf(now.Place, now.Pet))));
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        // Pets whose level is 0 are handed over too.
        Now.On(m_Ctrl.btnOk.Clicked, () => m_Param?.action?.Invoke(rows.All.Where(row => row.Pet != null)
            .ToDictionary(row => row.Pet!.petIndex, row => new Wanted { petIndex = row.Pet!.petIndex, level = row.Level })));
        // Answers to requests of this type that carry no pet set leave the window open.
        Now.Done<WaiGua_NomalSettingHandlePet.request, WaiGua_NomalSettingHandlePet.response>(
            asked => asked.HasAutoChangeFightPetSet, _ => CloseSelf());

        long LevelOf(int place, PetInfo? pet) => pet != null && begun.TryGetValue(pet, out var level) ? level
            : levels?.GetValueOrDefault(place)?.level ?? 0;
    }
}

public class UIZhuanHuanZhanCongItemScreen : Cell<UIZhuanHuanZhanCongItemCtrl, ChangeLevel>
{
    protected override void Fill()
    {
        var pet = Row.Pet;
        (m_Ctrl.txtName.Text, m_Ctrl.txtLevel.Text) = pet == null ? ($"{Row.Place}", "")
            : ($"{Row.Place}.{PetLogic.GetBareName(pet)}", $"{pet.level}");
        m_Ctrl.icon.SetActiveEx(pet != null);
        m_Ctrl.icon.Sprite = pet == null ? null : UITool.GetPetStaticImage(pet.ShownImage);
        m_Ctrl.txtZhuanHuan.SetActiveEx(pet != null);
        m_Ctrl.btnSet.SetActiveEx(pet != null);
        m_Ctrl.txtZhuanHuan.MarksAll = true;
        // A refill while the player is typing must not overwrite the unfinished number.
        if (!m_Ctrl.txtZhuanHuan.Focused)
            m_Ctrl.txtZhuanHuan.Text = $"{Row.Level}";
        // Empty text counts as 0; text that is no number, or too large for an int, leaves the
        // level as it was. For a pet of level 30 with Highest 100, typing 20 gives 31 and typing
        // 150 gives 100.
        Now.On(m_Ctrl.txtZhuanHuan.EditEnded,
            typed => Take(typed.Length == 0 ? 0 : int.TryParse(typed, CultureInfo.InvariantCulture, out var level) ? level : Row.Level));
        Now.On(m_Ctrl.btnSet.Clicked,
            () => GameUIManager.Instance.OpenUI<UIJiSuanQiScreen>(new UIJiSuanQiScreenParameter(Row.Highest, 0, m_Ctrl.trans, Take),
                isAsycLoad: true));
    }

    private void Take(long level)
    {
        // Set may change the number, so the field is written again from the row.
        Row.Set(level);
        m_Ctrl.txtZhuanHuan.Text = $"{Row.Level}";
    }
}
