/*
 * Shows how far an egg has been fed and lets the player feed it from several rows, each offering
 * one pill. InitScreen fills the rows and ends in GetInfo, which closes the screen for a finished
 * egg or else starts the countdown to the next feeding. Data runs that countdown and brings the
 * feeding buttons back at its end. PillChoices keeps the chosen position of each row on the
 * device, and the selection window reports a new choice through a callback that updates the store,
 * the shared array and the row.
 */
namespace Client;

public record UIWeiYangPetScreenParameter(PetInfo petInfo, Role role) : PetParameter(petInfo, role);

public class UIWeiYangPetCtrl : UICtrlBase
{
    public ButtonBase btnTeXiaoYao;
    public Label txtLevel, txtJinDu, txtTime, txtName;
    public Image imgJinDu, txtOver, imgIcon;
    public UISetProperty SetProperty;
    public List<UIWeiYangPetItemCtrl> petItemCtrls = [];
}

/// <summary>Feeds an egg with pills, with a pause after each, until it hatches.</summary>
public class UIWeiYangPetScreen() : Screen<UIWeiYangPetCtrl, UIWeiYangPetScreenParameter>(UIConst.UIWeiYangPet)
{
    private const long Medicine = 20629;

    /// <summary>
    /// Owns the running countdown, so that it can be ended without touching the other handlers of
    /// the screen.
    /// </summary>
    private readonly Scope _pause = new();
    private readonly int eggCount = Common.m_Configs.GetConfig().eggEatCount;
    private List<UIWeiYangPetItemScreen> m_ItemList = [];
    /// <summary>
    /// The pill that each row offers, by row. The rows get this same array and write new choices
    /// into it, so a later InitScreen shows them.
    /// </summary>
    private long[] _pills = [];
    /// <summary>
    /// Seconds until the next feeding as last computed; zero or less means that the egg can be fed.
    /// </summary>
    private long timeN;

    protected override void Open()
    {
        // The countdown has a scope of its own, so it must be tied to the screen here to end with
        // it.
        Now.Own(_pause.End);
        if (m_Param is not { } shown)
            return;
        _pills = PillChoices.For(shown.role);
        Now.Answer<Pet_PetInfo.request>(_ => InitScreen());
        var (pet, rid) = (shown.petInfo.petIndex, shown.role.roleAttr.rid);
        // The condition reads timeN when it is called, not when the screen opens. The item is of
        // use only while a pause is running, and that is checked before the player's stock.
        Now.On(m_Ctrl.btnTeXiaoYao.Clicked, () => Ask(Text(TextId.AskToFeedEggNow, DataManager.Instance.GetItemNameById(Medicine)),
            () => IsFine(timeN > 0 ? 0 : TextId.ItemUselessNow) && CanGive(rid, Medicine, 1),
            () => ClientSendProtocolMsg.SendAddEggTime(pet, rid)));
        Now.OnTap(m_Ctrl.imgIcon, () => UITool.OpenUIPetDetailsScreen(shown.petInfo.fusionPetId, null));
        InitScreen();
    }

    private void InitScreen()
    {
        var (pet, role) = (m_Param!.petInfo, m_Param.role);
        m_ItemList = [.. m_Ctrl.petItemCtrls.Select(row => row.Use<UIWeiYangPetItemScreen>())];
        // A missing or short list of feedings counts as 0 for the rows it does not reach.
        for (var i = 0; i < m_ItemList.Count; i++)
            m_ItemList[i].Updata(pet.fusionEatList?.ElementAtOrDefault(i) ?? 0, _pills, i, pet.petIndex, role.roleAttr.rid);
        m_Ctrl.txtLevel.Text = StringUtil.GetLevel(pet.trans, pet.level);
        if (Common.m_Configs.GetMonsterByID(pet.fusionPetId) is { } kind)
        {
            m_Ctrl.imgIcon.Sprite = UITool.GetPetStaticImage(kind.imageId);
            m_Ctrl.txtName.Text = DataManager.Instance.GetPetNameById(kind.ID);
            m_Ctrl.SetProperty.SetMonsterProperty(kind);
        }

        GetInfo(pet);
    }

    private void GetInfo(PetInfo pet)
    {
        // Leaving here also keeps the division below from meeting an eggCount of 0 with nothing
        // eaten.
        if (pet.fusionEatCount == eggCount || !pet.isFusionEgg)
        {
            CloseSelf();
            return;
        }

        // The cast prevents whole-number division: 5 of 20 feedings fill 0.25 of the bar, not 0.
        m_Ctrl.imgJinDu.Fill = (float)pet.fusionEatCount / eggCount;
        m_Ctrl.txtJinDu.Text = $"{pet.fusionEatCount}/{eggCount}";
        // GetInfo runs again with each refresh, so the old countdown has to end before another
        // starts; otherwise several would tick at once.
        _pause.End();
        timeN = SecondsLeft;
        Allow(timeN <= 0);
        if (timeN <= 0)
            return;
        ShowTime();
        _pause.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 1, Data).SetDaley(1).StartScheduler());
    }

    private void Data()
    {
        // Computed anew from the server's time instead of counted down, so a late or skipped tick
        // does not make the display drift.
        timeN = SecondsLeft;
        ShowTime();
        if (timeN > 0)
            return;
        // Ends the scheduler that called this method; the buttons then stay until GetInfo decides
        // again.
        _pause.End();
        Allow(true);
    }

    /// <summary>
    /// Negative once the time has passed: a next feeding at 1000 with the server at 940 gives 60,
    /// and at 1010 gives -10.
    /// </summary>
    private long SecondsLeft => m_Param!.petInfo.fusionNextEatTime - Role.serverTime;

    private void ShowTime() => m_Ctrl.txtTime.Text = $"{Text(TextId.NextFeeding)}:{TimeUtil.getLeftTime(timeN, true)}";

    private void Allow(bool feeding)
    {
        m_Ctrl.txtOver.SetActiveEx(!feeding);
        m_ItemList.ForEach(row => row.SetBut(feeding));
    }
}

/// <summary>Which of its five pills each of the four rows offers. Kept on the device for all roles.</summary>
internal static class PillChoices
{
    private const int Rows = 4, Pills = 5;

    public static int[] Read()
    {
        var parts = LocalStore.GetStringValue(LocalName.RongheYaoIndex).Split('-');
        // A part that is missing, not a number or out of range becomes 0, so the result has one
        // valid position per row. For example, "3-9-x" gives 3, 0, 0, 0.
        return [.. Enumerable.Range(0, Rows)
            .Select(i => int.TryParse(parts.ElementAtOrDefault(i), out var choice) && choice is >= 0 and < Pills ? choice : 0)];
    }

    /// <summary>Where none of the chosen pills is left, the best that the role has.</summary>
    public static long[] For(Role role)
    {
        // The fallback is not written to the store, so the player's own choice returns at the next
        // opening once that pill is owned again.
        return [.. Read().Select((choice, row) => PillOf(DataManager.Instance.GetWeiyangDanyao(row)!, choice))];

        // Tries the chosen pill, then the list from its end, where the best stands. With choice 1
        // of five the order is 1, 4, 3, 2, 1, 0; if none is owned, the chosen one is shown anyway.
        // Reverse is called through Enumerable because the list's own method would turn the list
        // itself around.
        long PillOf(List<long> pills, int choice) =>
            Enumerable.Reverse(pills).Prepend(pills[choice]).FirstOrDefault(IsOwned, pills[choice]);
        bool IsOwned(long pill) => role.Belongings.CountOf(pill, Aim.Use) > 0;
    }

    public static void Write(int row, int choice)
    {
        // The store holds all rows in one string, so the others are read first and written back
        // with the changed one.
        var choices = Read();
        choices[row] = choice;
        LocalStore.SetStringValue(LocalName.RongheYaoIndex, string.Join('-', choices));
    }
}

public class UIWeiYangPetItemCtrl : UISubCtrlBase
{
    public Label txtNum, txtName, txtHave;
    public Image imgIcon;
    public ButtonBase btn, btnSelect;
}

public class UIWeiYangPetItemScreen : Sub<UIWeiYangPetItemCtrl>
{
    /// <summary>
    /// The pill on offer. The click handlers read it when they run, so Show can change it without
    /// subscribing them again.
    /// </summary>
    private long itemId;

    public void Updata(long num, long[] pills, int type, long petindex, long rid)
    {
        // Updata runs at each refresh; without this, one click would send several feedings.
        Now.End();
        m_Ctrl.txtNum.Text = $"{num}";
        Show(pills[type], rid);
        Now.OnOwned(() => Show(itemId, rid));
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // A result of 0 means that the pill can be used; any other is the text that says why
            // not.
            if (ItemLogic.WhyNot(itemId, 1, TextId.TooFewItems, rid) is not 0 and var lack)
            {
                Tip(lack);
                if (lack == TextId.TooFewItems)
                    UITool.OpenUIItemDetailsScreen(itemId, null, EUIItemMode.Look, rid);     // says who sells it
            }
            else
            {
                ClientSendProtocolMsg.SendAddEggGrow(petindex, itemId, rid);
            }
        });
        // The position goes to the store and the pill itself to the shared array, which the next
        // refresh reads. The window starts on itemId, which may be the fallback and not the stored
        // choice.
        Now.Opens<UISelectWeiYangScreen>(m_Ctrl.btnSelect, () => new UISelectWeiYangScreenParameter(type, (chosen, index) =>
        {
            PillChoices.Write(type, (int)index);
            pills[type] = chosen;
            Show(chosen, rid);
        }, MultiDataMgr<Role>.GetEx(rid))
        { pill = itemId });
    }

    public void SetBut(bool isShown) => m_Ctrl.btn.SetActiveEx(isShown);

    private void Show(long pill, long rid)
    {
        // Set before the lookup, so an item without a configuration still becomes the one on
        // offer, though the old name and picture stay.
        itemId = pill;
        m_Ctrl.txtHave.Text = $"{Singleton<ItemLogic>.Instance.GetItemCount(pill, rid)}";
        if (Common.m_Configs.GetItemByID(pill) is not { } row)
            return;
        m_Ctrl.txtName.Text = DataManager.Instance.GetItemNameById(pill);
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
    }
}

public record UISelectWeiYangScreenParameter(int type, Action<long, long>? action, Role role) : RoleParameter(role)
{
    /// <summary>The one that the row offers now.</summary>
    public long pill;
}
public class UISelectWeiYangCtrl : UICtrlBase { public ButtonBase btnSave; public ReuseLayout reuse; }

/// <summary>Chooses the pill that a row of the egg's window offers.</summary>
public class UISelectWeiYangScreen() : Screen<UISelectWeiYangCtrl, UISelectWeiYangScreenParameter>(UIConst.UISelectWeiYang)
{
    protected override void Open()
    {
        var itemIds = DataManager.Instance.GetWeiyangDanyao(m_Param?.type ?? 0) ?? [];
        var pills = new Rows<long>(Now, m_Ctrl.reuse, typeof(UISelectWeiYangItemScreen), pill => pill);
        pills.Show(itemIds);
        // IndexOf gives -1 for a pill that is not in the list; the first row is picked then.
        pills.PickFirst(Math.Max(0, itemIds.IndexOf(m_Param?.pill ?? 0)));
        Now.On(m_Ctrl.btnSave.Clicked, () =>
        {
            // With nothing chosen the loop does not run, and the window closes without a change.
            foreach (var pill in pills.Chosen.Take(1))
                m_Param?.action?.Invoke(pill, itemIds.IndexOf(pill));
            CloseSelf();
        });
    }
}

public class UISelectWeiYangItemCtrl : UISubCtrlBase { public Image imgIcon, imgSelect; public Label txtName; public ButtonBase btn; }

public class UISelectWeiYangItemScreen : Cell<UISelectWeiYangItemCtrl, long>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        if (Common.m_Configs.GetItemByID(Row) is not { } row)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
        m_Ctrl.txtName.Text = $"{DataManager.Instance.GetItemNameById(Row)}\n× {Singleton<ItemLogic>.Instance.GetItemCount(Row, ShownRid)}";
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnWeYangItem.BroadcastMessage(Row, Index);
}
