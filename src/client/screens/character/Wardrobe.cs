/*
 * Handles things to dress in through one table of delegates, so that listing, checking and sending
 * are written once and a kind differs only in its entry. Of finds the entry. Wear and Strengthen
 * go through Switch, which sends a request or, if the role lacks the thing, tells where it comes
 * from. TryOn changes only the figure in a window, and Follow brings that figure back in line when
 * the role's own looks change. OutfitLines puts into words what an outfit adds.
 */
namespace Client;

public enum EUIRoleShowDressMode { none, ChangeRide, Aura, Trail, Appellation, Wing }

/// <summary>Something to dress in. The row of a skin tells whether it is ridden.</summary>
public sealed record Outfit(EUIRoleShowDressMode Kind, long Id, TextId Name, long Icon, long AttrId,
    SkinDefine? Skin = null, TileDefine? Title = null)
{
    public Sprite? Picture => UITool.GetUIIcon($"{Icon}");
}

/// <summary>What there is of each kind to dress in, what a role has of it, and how it is put on.</summary>
public sealed class Wardrobe
{
    /// <summary>
    /// A new kind needs a value in the enum and an entry here; the required members see to it that
    /// no delegate is left out.
    /// </summary>
    private static readonly Dictionary<EUIRoleShowDressMode, Wardrobe> _kinds = new()
    {
        [EUIRoleShowDressMode.ChangeRide] = new()
        {
            Function = Belongings.GiveSkin,
            All = rows =>
                rows.Skin.Where(row => row.useful)
                    .Select(row => new Outfit(EUIRoleShowDressMode.ChangeRide, row.ID, row.name, row.icon, row.attrId, row)),
            Owned = role => role.skinList.OrEmpty().Select(owned => (owned.skinId, owned.skinTime)),
            Worn = role => role.skinUse,
            Bonuses = role => role.skinAttrIdList,
            Send = ClientSendProtocolMsg.SendRoleSwitchSkin,
            Put = PutOnSkin,
        },
        [EUIRoleShowDressMode.Aura] = new()
        {
            Function = Belongings.GiveAura,
            All = rows =>
                rows.Arua.Where(row => row.useful)
                    .Select(row => new Outfit(EUIRoleShowDressMode.Aura, row.ID, row.name, row.iconId, row.attrId)),
            Owned = role => role.aruaIds.OrEmpty().Select(owned => (owned.aruaId, owned.aruaTime)),
            Worn = role => role.useAruaId,
            Bonuses = role => role.aruaAttrIdList,
            Send = ClientSendProtocolMsg.SendRoleSwitchArua,
            Put = (looks, outfit) => looks.useAruaId = outfit.Id,
        },
        [EUIRoleShowDressMode.Trail] = new()
        {
            Function = Belongings.GiveTrail,
            All = rows =>
                rows.Trail.Where(row => row.useful)
                    .Select(row => new Outfit(EUIRoleShowDressMode.Trail, row.ID, row.name, row.iconId, row.attrId)),
            Owned = role => role.trailIds.OrEmpty().Select(owned => (owned.id, owned.time)),
            Worn = role => role.useTrailId,
            Bonuses = role => role.trailAttrIdList,
            Send = ClientSendProtocolMsg.SendRoleSwitchTrail,
            Put = (looks, outfit) => looks.useTrailId = outfit.Id,
        },
        [EUIRoleShowDressMode.Appellation] = new()
        {
            Function = Belongings.GiveTitle,
            All = rows =>
                rows.Tile.Where(row => row.isShow)
                    .Select(row => new Outfit(EUIRoleShowDressMode.Appellation, row.ID, row.name, row.iconId, row.attrId, Title: row)),
            Owned = role => role.tileIds.OrEmpty().Select(owned => (owned.tileId, owned.tileTime)),
            Worn = role => role.useTileId,
            Bonuses = role => role.titleAttrIdList,
            Send = ClientSendProtocolMsg.SendRoleSwitchTile,
            Put = (looks, outfit) => looks.useTileId = outfit.Id,
        },
        [EUIRoleShowDressMode.Wing] = new()
        {
            Function = Belongings.GiveWings,
            All = rows =>
                rows.Wing.Where(row => row.useful)
                    .Select(row => new Outfit(EUIRoleShowDressMode.Wing, row.ID, row.name, row.iconId, row.attrId)),
            Owned = role => role.wingIds.OrEmpty().Select(owned => (owned.wingId, owned.wingTime)),
            Worn = role => role.useWingId,
            Bonuses = role => role.wingAttrIdList,
            Send = ClientSendProtocolMsg.SendRoleSwitchWing,
            Put = (looks, outfit) => looks.useWingId = outfit.Id,
        },
    };

    public const long Forever = -1;

    /// <summary>What the things do that give it.</summary>
    public required int Function { get; init; }
    /// <summary>
    /// Rows are left out unless they are marked useful, or isShow in the case of titles.
    /// </summary>
    public required Func<Configs, IEnumerable<Outfit>> All { get; init; }
    /// <summary>
    /// Pairs the ID of a thing with the time its right ends; a role without a list has nothing.
    /// </summary>
    public required Func<RoleAttr, IEnumerable<(long Id, long Until)>> Owned { get; init; }
    /// <summary>
    /// For ChangeRide this is skinUse, not the imageId or ridePetImage that Put writes.
    /// </summary>
    public required Func<RoleAttr, long> Worn { get; init; }
    /// <summary>
    /// May give null, which GivesBonus takes as no bonus.
    /// </summary>
    public required Func<RoleAttr, List<long>?> Bonuses { get; init; }
    /// <summary>
    /// Takes the ID of the thing, what to do with it, and the rid of the role, in this order.
    /// </summary>
    public required Action<long, ClientSendProtocolMsg.ERoleMakeupType, long> Send { get; init; }
    /// <summary>
    /// Writes into the looks it is given. TryOn hands it those of the figure, so the role itself
    /// stays as it was.
    /// </summary>
    public required Action<RoleAttr, Outfit> Put { get; init; }

    /// <summary>
    /// Throws for none, which has no entry.
    /// </summary>
    public static Wardrobe Of(EUIRoleShowDressMode kind) => _kinds[kind];

    /// <summary>When the role's right to something ends; none if it has none.</summary>
    public long? UntilOf(RoleAttr role, long id) =>
        Owned(role).Where(owned => owned.Id == id).Select(owned => (long?)owned.Until).LastOrDefault();

    /// <summary>The thing in the shop that gives it, if there is one.</summary>
    public ItemDefine? SoldFor(long id) =>
        Common.m_Configs.ShopMall.Select(shop => Common.m_Configs.GetItemByID(shop.goodsId)).FirstOrDefault(item => Gives(item, id));

    /// <summary>
    /// An item gives the thing if its first script is the Function of this kind and its first
    /// argument is the ID as text: for ID 12 that argument must be exactly 12. No item, no scripts
    /// or no arguments count as not giving it. Comparing the function matters, since two kinds may
    /// use the same ID.
    /// </summary>
    private bool Gives(ItemDefine? item, long id) =>
        item is { scripts: [var use, ..], arg: [var look, ..] } && use == Function && look == $"{id}";

    /// <summary>How much has to be topped up in all for the gift that has it; 0 if none has.</summary>
    private long ToppedUpFor(long id) => Common.m_Configs.ReCharge
        .Find(row => row.items.Exists(gift => Gives(Common.m_Configs.GetItemByID(gift.itemId), id)))?.needRechargeDenar ?? 0;

    public bool GivesBonus(RoleAttr role, long id) => Bonuses(role)?.Contains(id) == true;

    /// <summary>Asks the server for what a switch says. False if the role doesn't own the thing.</summary>
    public bool Wear(RoleAttr role, long id, bool on) =>
        Switch(role, id, on, ClientSendProtocolMsg.ERoleMakeupType.UseModel, ClientSendProtocolMsg.ERoleMakeupType.NotUseModel);

    /// <summary>
    /// Wearing a thing and drawing its bonus are separate requests, so one can be switched without
    /// the other.
    /// </summary>
    public bool Strengthen(RoleAttr role, long id, bool on) =>
        Switch(role, id, on, ClientSendProtocolMsg.ERoleMakeupType.UseBonus, ClientSendProtocolMsg.ERoleMakeupType.NotUseBonus);

    private bool Switch(RoleAttr role, long id, bool on, ClientSendProtocolMsg.ERoleMakeupType begin,
        ClientSendProtocolMsg.ERoleMakeupType end)
    {
        // Only switching on asks for ownership; taking off is sent at once. To own a thing is to
        // have it listed in Owned, whatever end time stands there.
        if (on && UntilOf(role, id) == null)
        {
            TellWhereFrom(role, id);
            return false;
        }

        // True says that the request went out, not that the server agreed. The role's looks aren't
        // touched here; Follow picks up the change when it arrives.
        Send(id, on ? begin : end, role.rid);
        return true;
    }

    /// <summary>Bought or won, and only to be used yet.</summary>
    public ItemDefine? InBagOf(RoleAttr role, long id)
    {
        // The bag belongs to the Role, not to its attributes, so the role is looked up by rid. A
        // result of 0 from WhyNot means that nothing stands against using the item.
        var owned = MultiDataMgr<Role>.GetEx(role.rid).Belongings;
        return owned.Items.Values.Where(item => owned.WhyNot(item, Aim.Use) == 0)
            .Select(item => Common.m_Configs.GetItemByID(item.itemId)).FirstOrDefault(item => Gives(item, id));
    }

    private void TellWhereFrom(RoleAttr role, long id)
    {
        var wearer = MultiDataMgr<Role>.GetEx(role.rid);
        // The order decides the answer: the bag, then the shop, then the gifts for topping up. A
        // thing that lies in the bag and is also for sale is only reported as held, so nobody is
        // sent to buy it twice.
        if (InBagOf(role, id) is { } held)
            Tip(TextId.LookIsInBag, held.Name);
        else if (SoldFor(id) is not { } thing)
        {
            // A gift that needs 500 in all gives a tip with 500; the 0 that stands for no gift
            // leads to the plain answer.
            if (ToppedUpFor(id) is > 0 and var total)
                Tip(TextId.LookFromTopUps, total);
            else
                Tip(TextId.LookNotOwned);
        }
        else
            Ask(Text(TextId.AskToVisitShopFor, RolePanels.Strong(thing.Name)),
                () => GameUIManager.Instance.OpenUI<UIStoreScreen>(new MallParam(thing.ID) { Shown = wearer }, true));
    }

    /// <summary>Lets a figure in a window try something over what its role wears. A skin takes the place of the one that is worn.</summary>
    public static void TryOn(UIRoleResult? shown, RoleAttr role, Outfit? outfit)
    {
        // Without a loaded figure there is nothing to dress, and the call ends quietly.
        if (shown is not { m_Role.roleAttr: { } looks, m_UIRole: { } figure })
            return;
        // Under a skin the figure starts from rawImageId. One that is ridden leaves it so and only
        // adds the mount, while any other overwrites it in PutOnSkin. The other kinds go over the
        // imageId the role has now.
        looks.imageId = outfit?.Skin == null ? role.imageId : role.rawImageId;
        // First everything goes back to what the role wears, so that nothing tried on earlier
        // remains. Without an outfit this is already the result.
        looks.ridePetImage = role.ridePetImage;
        looks.useAruaId = role.useAruaId;
        looks.useTileId = role.useTileId;
        looks.useTrailId = role.useTrailId;
        looks.useWingId = role.useWingId;
        // Has to follow the reset, which would otherwise wipe it out.
        if (outfit != null)
            Of(outfit.Kind).Put(looks, outfit);
        // The figure is redrawn part by part, and only after all the values are in place.
        figure.ChangeImage();
        figure.ChangeArua("UIRole", false, ERenderLayer.NewUiRole);
        figure.ChangeTrail(false, ERenderLayer.NewUiRole);
        figure.ChangeWing(true);
        figure.ChangeTile(false);
    }

    /// <summary>Once the role has put something on or taken it off, its figure shows it as it is now.</summary>
    public static void Follow(Scope scope, Role role, Func<UIRoleResult?> shown)
    {
        // Kept by the handler from one event to the next, as the looks last seen on the role.
        var worn = Worn();
        scope.On(EventManager.OnRoleInfo, rid =>
        {
            // News also comes for other roles and for other values. A wing going from 0 to 7
            // redraws the figure; a change outside these six values doesn't, so what is being
            // tried on stays.
            if (rid != role.roleAttr.rid || Worn() == worn)
                return;
            worn = Worn();
            // The figure is asked for at this moment, as it may have been loaded or replaced since
            // Follow was called. Passing no outfit ends a try-on.
            TryOn(shown(), role.roleAttr, outfit: null);
        });

        (long, long, long, long, long, long) Worn() => role.roleAttr is var looks
            ? (looks.imageId, looks.ridePetImage, looks.useAruaId, looks.useTileId, looks.useTrailId, looks.useWingId) : default;
    }

    private static void PutOnSkin(RoleAttr looks, Outfit outfit)
    {
        // A skin that is ridden becomes the mount and leaves the character alone. Any other
        // becomes the character and takes the mount away: ID 40 gives imageId 40 and ridePetImage
        // 0.
        if (outfit.Skin is { isRideImage: true })
            looks.ridePetImage = outfit.Id;
        else
            (looks.imageId, looks.ridePetImage) = (outfit.Id, 0);
    }
}

/// <summary>What an outfit adds, one line for each attribute.</summary>
internal static class OutfitLines
{
    public static List<string> ParseAttrId(long attrId) =>
        [.. RoleLogic.GetAttributes(Common.m_Configs.GetSkillAttrByID((int)attrId))
            .Select(line => AttrToString(line.Value, line.Name))];

    /// <summary>What the skills do that come with a title.</summary>
    public static List<string> SkillsOf(Outfit outfit) => [.. (outfit.Title?.tileSkill).OrEmpty()
        .Select(skill => UICommonSkillScreen.BattleRow(skill.skillId, skill.skillLevel)).Where(row => row != null)
        .Select(row => $"{DataManager.Instance.GetSkillName(row)} : {DataManager.Instance.GetSkillDes(row)}")];

    /// <summary>
    /// Only values above zero need a sign added: 15 becomes +15, -3 brings its own minus, and 0
    /// stands bare.
    /// </summary>
    public static string AttrToString(long v, TextId languageId) => $"{Text(languageId)}:  {(v > 0 ? "+" : "")}{v}";
}
