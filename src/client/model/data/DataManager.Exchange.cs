/*
 * Breaks an exchange recipe into the entries it asks for, and selects forge and mall rows by
 * group. GetCombinItems takes the needs from the role's Belongings and uses GetItemType to part
 * equipment from other items. The other methods filter tables in Rows on each call and give an
 * empty list or false when nothing matches.
 */
namespace Client;

// What is exchanged for what.
public partial class DataManager
{
    public enum ECombinItem { Item, Equip, Pet, PetDna }

    /// <summary>One thing that an exchange asks for.</summary>
    public class CombinItemInfo
    {
        public long id;
        public int num, petPoint, itemLevel;
        public ECombinItem ctype;
        public bool isNeedSelect, isUsePetId;
        public requireInfo? terms;
    }

    public List<CombinItemInfo> GetCombinItems(ExchangeItemDefine recipe)
    {
        var asked = new List<CombinItemInfo>();
        foreach (var need in Singleton<Role>.Instance.Belongings.NeedsOf(recipe))
        {
            // The arms are tried in order, so an itemId wins over a petId in the same need. A need
            // without an id of at least 1 gives null and is left out.
            CombinItemInfo? Thing() => need switch
            {
                { itemId: >= 1 } => new()
                {
                    id = need.itemId,
                    num = need.itemNum,
                    ctype = GetItemType(need.itemId) == EItemType.Equip ? ECombinItem.Equip : ECombinItem.Item,
                    itemLevel = need.itemLevel,
                },
                { petId: >= 1 } => new() { id = need.petId, num = need.petNum, ctype = ECombinItem.Pet, petPoint = need.petPoint },
                { petDna: >= 1 } => new() { id = need.petDna, num = need.petNum, ctype = ECombinItem.PetDna, petPoint = need.petPoint },
                _ => null,
            };

            if (Thing() is not { } thing)
                continue;

            // What the player picks himself he picks one by one.
            (thing.isNeedSelect, thing.terms) = (need.isSeletItemIndex, need);
            // A need for 3 that the player picks himself gives three entries with num = 1; without
            // picking it stays one entry with num = 3.
            var picks = need.isSeletItemIndex && thing.num >= 2 ? thing.num : 1;
            thing.num = picks > 1 ? 1 : thing.num;
            // Repeat adds one and the same object, so a change to one of these entries shows in
            // all of them.
            asked.AddRange(Enumerable.Repeat(thing, picks));
        }

        return asked;
    }

    public List<ExchangeItemManageDefine> GetExchangeItemManageByGroup(int mainId, int groupId) =>
        [.. Rows.ExchangeItemManage.Where(row => row.mainGroupId == mainId && row.firstGroupId == groupId)];

    /// <summary>Whether the forge has a recipe for a thing, or refines equipment into it.</summary>
    public bool IsMadeAtForge(long item) => Rows.ExchangeItemManage.Exists(group => group.itemMake.OrEmpty().Exists(made => made == item)
        || group.exchangeId.OrEmpty().Exists(recipe => Rows.GetExchangeItemByID(recipe)?.targetId == item));

    public List<ShopMallDefine> GetShopMallByGroup(int group) => [.. Rows.ShopMall.Where(row => row.group == group)];
}
