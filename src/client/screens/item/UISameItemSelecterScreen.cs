/*
 * Lets the player pick one of a role's pets or items for one place of a recipe. The caller hands
 * over the need, the place, the role and a test for what is taken elsewhere. Candidates looks up
 * what the role has of the needed kind and drops what that test reports. NoneFits words the
 * message for an empty choice, and KindOf picks the look of a candidate from the need's type.
 */
using ECombinItem = Client.DataManager.ECombinItem;

namespace Client;

public record UISameItemSelecterScreenParam(DataManager.CombinItemInfo combinItemInfo, int selectIndex, Role role) : SelecterParameter(role)
{
    public List<long>? listId;

    /// <summary>What has a place already can't be chosen for another one.</summary>
    public Func<object, bool> isGiven = _ => false;
}

public class UISameItemSelecterCtrl : SelecterCtrl;

/// <summary>Chooses among a role's things or pets of the kind that a recipe needs.</summary>
public class UISameItemSelecterScreen() : SelecterScreen<UISameItemSelecterCtrl, UISameItemSelecterScreenParam>(UIConst.UISameItemSelecter,
        typeof(UISameItemSelecterItemScreen))
{
    protected override int PlaceOf(UISameItemSelecterScreenParam asked) => asked.selectIndex;

    /// <summary>
    /// The first arm must stay ahead of the second: a named species gets its name and home told,
    /// while the any-pet id and a pet family fall through to the general text.
    /// </summary>
    protected override string NoneFits(UISameItemSelecterScreenParam asked) => asked.combinItemInfo switch
    {
        { ctype: ECombinItem.Pet, id: not ExchangeNeed.AnyPet and var kind } =>
            Text(TextId.NoPetOfKind, Singleton<PetLogic>.Instance.GetPetNameById(kind)) + DataManager.Instance.TellPetHome(kind),
        { ctype: ECombinItem.Pet or ECombinItem.PetDna } => Text(TextId.NoPetFits),
        var wanted => NoneHeld([wanted.id, .. asked.listId.OrEmpty()]),
    };

    protected override IEnumerable<object> Candidates(UISameItemSelecterScreenParam asked)
    {
        // With this id the wanted kinds stand in listId, and the finds for each are joined; a null
        // list gives no candidates.
        const int severalKinds = -1;
        var (net, wanted, rid) = (NetDataManager.Instance, asked.combinItemInfo, asked.role.roleAttr.rid);
        IEnumerable<object> fitting = wanted.ctype switch
        {
            ECombinItem.Pet => net.GetBagPetsById(wanted.id, rid),
            ECombinItem.PetDna => net.GetBagPetsByPetDna((int)wanted.id, rid),
            _ when wanted.id == severalKinds => asked.listId.OrEmpty().SelectMany(id => net.GetBagItemsByItemId(id, rid)),
            _ => net.GetBagItemsByItemId(wanted.id, rid),
        };
        return fitting.Where(one => !asked.isGiven(one));
    }

    protected override EUISameItemSelecterScreenMode? KindOf(UISameItemSelecterScreenParam asked, object one) =>
        asked.combinItemInfo.ctype switch
        {
            ECombinItem.Item => EUISameItemSelecterScreenMode.Item,
            ECombinItem.Equip => EUISameItemSelecterScreenMode.Equip,
            _ => EUISameItemSelecterScreenMode.Pet,
        };
}
