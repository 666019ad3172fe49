/*
 * Offers the choices written in the configuration of a bag item and asks the server for the one
 * the player picks. ArgOf finds the entries, Offer.Read turns them into records, and Rows shows
 * them in cells that report clicks through Pick. The take button checks the choice against the
 * role's bag and pet places, sends the request and closes the screen. ArgOf also serves the screen
 * that strengthens equipment.
 */
namespace Client;

public enum SelectPetItemType { Pet, Item }

public record UISelectPetScreenParameter(int itemIndex, Role role) : RoleParameter(role);

public class UISelectPetCtrl : UICtrlBase
{
    public ButtonBase btnGet;
    public ReuseLayout reuseLayout;
    [Optional] public Label? hint;
}

/// <summary>A thing of the bag that turns into one of several pets and things.</summary>
public class UISelectPetScreen() : Screen<UISelectPetCtrl, UISelectPetScreenParameter>(UIConst.UISelectPet, "uispr_uiputinpet")
{
    private const int Take = 13;

    protected override void Open()
    {
        // A missing role, item or configuration gives an empty list here, so the screen opens
        // without choices instead of failing.
        var arg = ArgOf(m_Param?.role, m_Param?.itemIndex);
        var choices = new Rows<Offer>(Now, m_Ctrl.reuseLayout, typeof(UISelectPetItemScreen), offer => offer.Place);
        choices.Show([.. arg.Select(Offer.Read)]);
        choices.PickOnly();
        // The hint is shown from two choices on; with one or none there is nothing to decide
        // between.
        m_Ctrl.hint.SetActiveEx(arg.Count > 1);
        Now.On(m_Ctrl.btnGet.Clicked, () =>
        {
            // The item index must be at least 1 as well, since ArgOf replaces a missing index by
            // 0.
            if (choices.Chosen.FirstOrDefault() is not { } chosen || m_Param is not { itemIndex: >= 1 })
            {
                Tip(TextId.ChooseItemToTake);
                return;
            }

            // The pattern matches only a text id other than 0 and names it fault; 0 means that
            // nothing stands in the way.
            if (WhyNotTake(chosen, m_Param.role, m_Param.itemIndex) is not 0 and var fault)
            {
                Tip(fault);
                return;
            }

            ClientSendProtocolMsg.SendRoleNomalHandle(Take, chosen.Place, $"{m_Param.itemIndex}", false, m_Param.role.roleAttr.rid);
            CloseSelf();
        });
    }

    /// <summary>
    /// The item is looked up first, as it may have left the bag while the screen was open. A pet
    /// then needs a free pet place, whereas a thing needs room in the bag; that check is also
    /// handed one piece of the opened item.
    /// </summary>
    private static TextId WhyNotTake(Offer chosen, Role role, int itemIndex) =>
        !role.itemInfos.TryGetValue(itemIndex, out var item) ? TextId.NoSuchItem
        : chosen.Kind == SelectPetItemType.Pet ? role.petInfos.Count >= Belongings.MostPets ? TextId.PetPlacesAreFull : 0
        : role.Belongings.HasRoom([(chosen.Id, chosen.Number)], new Dictionary<ItemInfo, long> { [item] = 1 }) ? 0 : TextId.BagIsFull;

    /// <summary>What a thing in the bag offers.</summary>
    internal static List<string> ArgOf(Role? role, int? itemIndex) =>
        role?.itemInfos.TryGetValue(itemIndex ?? 0, out var item) == true ? Common.m_Configs.GetItemByID(item.itemId)?.arg ?? [] : [];
}

/// <summary>One choice, written as kind, number of the thing or pet, and how many or with how many stars. Places count from 1.</summary>
public sealed record Offer(string Entry, int Place, SelectPetItemType Kind, long Id, long Number)
{
    public static Offer Read(string entry, int index)
    {
        // "item-205-3" at index 0 becomes place 1, kind Item, id 205, number 3. A first part other
        // than "item" counts as a pet, and a part that is missing or no number becomes 0, so
        // "pet-12" has number 0.
        var parts = entry.Split('-');
        long At(int i) => long.TryParse(parts.ElementAtOrDefault(i), out var number) ? number : 0;
        return new(entry, index + 1, parts[0] == "item" ? SelectPetItemType.Item : SelectPetItemType.Pet, At(1), At(2));
    }
}

public class UISelectPetItemCtrl : UISubCtrlBase
{
    public Image icon, level;
    public Node select;
    public Label _name, textNum;
    public ButtonBase btn;
}

public class UISelectPetItemScreen : Cell<UISelectPetItemCtrl, Offer>
{
    protected override void Fill()
    {
        var isItem = Row.Kind == SelectPetItemType.Item;
        // Row.Number is an amount for a thing but picks the level picture for a pet, so only one
        // of the two displays is on.
        m_Ctrl.level.SetActiveEx(!isItem && DataManager.Instance.isOpenPetUpStar);
        m_Ctrl.textNum.SetActiveEx(isItem);
        if (isItem)
        {
            m_Ctrl.icon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(Row.Id)?.imageId ?? 0);
            (m_Ctrl._name.Text, m_Ctrl.textNum.Text) = (DataManager.Instance.GetItemNameById(Row.Id), $"{Row.Number}");
        }
        else if (Common.m_Configs.GetMonsterByID(Row.Id) is { } kind)
        {
            m_Ctrl.icon.Sprite = UITool.GetPetStaticImage(kind.imageId);
            m_Ctrl._name.Text = DataManager.Instance.GetPetNameById(kind.ID);
            m_Ctrl.level.Sprite = UITool.GetLevelSprite(kind, (int)Row.Number);
        }

        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            // The cell is picked before the details open, so looking at a thing also chooses it.
            // Pets open no details.
            Pick();
            if (isItem)
                GameUIManager.Instance.OpenUI<UIItemEquipScreen>(new UIItemDetailsParam(Row.Id, null, EUIItemMode.Look, 0),
                    isAsycLoad: true);
        });
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);

    /// <summary>
    /// Listeners get the entry as it was written, not its parts.
    /// </summary>
    public override void Announce() => EventManager.OnClickSelectPetItem.BroadcastMessage(Row.Entry, m_Ctrl.select);
}
