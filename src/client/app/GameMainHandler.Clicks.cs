/*
 * Turns taps on figures and on links in texts into screens, requests to the server or walks. A
 * single nearby figure is clicked directly, while several go to a selector that Choose opens. A
 * link is sorted by its type and owner: what the client holds is shown at once, the rest is asked
 * for, and the response handlers show it through ScreenBase.ShowAnswer. ShowLinked compares what
 * has come with _linked, so that field must be set before anything is asked or shown.
 */
namespace Client;

// Taps on figures, and on links in texts.
public partial class GameMainHandler
{
    private const int FewRoles = 3;

    /// <summary>The kind of thing or pet behind the link that was tapped last.</summary>
    private long _linked;

    /// <summary>
    /// Nodes that are no longer alive or yield no RoleNormalEvent drop out of the list. Two or
    /// three entries in near take the layout UIRoleSelector, four or more take UIRoleSelectorTwo.
    /// </summary>
    private void OnShowSelectRole(Dictionary<Node, bool> near)
    {
        var roles = near.Keys.Where(go => go.Alive()).Select(go => go.Up<RoleNormalEvent>()).OfType<RoleNormalEvent>().ToList();
        if (near.Count == 1)
            roles.ForEach(role => role.ClickRole(false));
        else if (near.Count > 1)
            Choose(roles, near.Count > FewRoles ? "UIRoleSelectorTwo" : "UIRoleSelector");
    }

    private void OnClickRole(RoleNormalEvent? clicked)
    {
        if (clicked == null)
            return;

        var role = clicked.m_Role.roleAttr;
        switch ((RoleType)role.roleType)
        {
            case RoleType.ROLE:
                Choose([clicked], "UIRoleSelector");
                break;
            case RoleType.UIRole:
                // Eight directions, 0 to 7, turn in a ring: 6 becomes 7, and 7 becomes 0.
                role.dir = role.dir >= 7 ? 0 : role.dir + 1;
                clicked.ChangeDir();
                break;
            case RoleType.NPC:
                // A login that is under way still has to say which tasks there are to talk about.
                CallWaiter.CallBackByConditios(() => Me.loginOk, () => UITool.OpenNpc(role));
                break;
        }
    }

    private static void Choose(List<RoleNormalEvent> roles, string layout) => GameUIManager.Instance.OpenUI<UIRoleSelectorScreen>(layout,
        new UIRoleSelectorParam([.. roles.Select(r => new RoleDetailInfo { role = r.m_Role, roleNormalEvent = r })]));

    /// <summary>
    /// The order of the cases matters: an owned link of the shown role is read from Me, one of
    /// another role is asked of the server, and only a link without an owner falls through to the
    /// general description of its id.
    /// </summary>
    private void OnClickRichTextLink(RichTextLinkSet link)
    {
        var isMine = link.rid == Role.realCurLoginRid;
        // An index of 0 counts as a place; only -1 says that there is none.
        var isOwned = link.rid > 0 && link.index != -1;
        _linked = link.id;
        ScreenBase.BeginToAsk();
        switch (link.type)
        {
            case 1 when isMine && isOwned:
                ShowLinked(Me.itemInfos.GetValueOrDefault(link.index));
                break;
            case 1 when isOwned:
                ClientSendProtocolMsg.SendGetRoleItemInfo(link.rid, link.index, 0);
                break;
            case 1 when link.id >= 1:
                UITool.OpenUIItemDetailsScreen(link.id, null, EUIItemMode.Look, 0);
                break;
            case 2 when isMine && isOwned:
                ShowLinked(Me.petInfos.GetValueOrDefault(link.index));
                break;
            case 2 when isOwned:
                ClientSendProtocolMsg.SendGetRolePetInfo(link.rid, link.index, 0);
                break;
            case 2 when link.id >= 1:
                UITool.OpenUIPetDetailsScreen(link.id, null);
                break;
            // Another role that is listed in hadLoginRid is switched to; the shown role itself and
            // strangers get the card.
            case 3 when !isMine && Role.hadLoginRid.ContainsKey(link.rid):
                SwitchRole.To(link.rid);
                break;
            case 3:
                UITool.OpenCard(link.rid, 0);
                break;
            case 4 or 5:
                // Types 4 and 5 become 1 and 2 in the request, and the answer comes to ShowGood.
                ClientSendProtocolMsg.SendGetNewShopGoodByIndex(link.type - 3, link.id, link.rid, 0);
                break;
            case RichTextLinkSet.Person or RichTextLinkSet.Errand or RichTextLinkSet.Land when RichTextUtils.IsFromOwnText(link):
                Lead(link);
                break;
        }
    }

    private static void Lead(RichTextLinkSet link)
    {
        if (TaskSteps.IsHeld(Me))
            return;
        // What has named the place would lie over it, and nobody greets a role whose player still looks at a window.
        GameUIManager.Instance.CloseUI<UIConfirmMsgBoxScreen>();
        GameUIManager.Instance.CloseUI<UIMailScreen>();
        TaskSteps.CloseWindows();
        if (link.type == RichTextLinkSet.Errand)
        {
            TaskSteps.GoOn(Me, link.id);
            return;
        }

        // One of the two stays 0: a Person link with id 7 gives (7, 0), a Land link gives (0, 7).
        // Errand has returned above.
        var (who, land) = link.type == RichTextLinkSet.Person ? (link.id, 0L) : (0, link.id);
        TaskSteps.Visit(Me, who, () => ClientSendProtocolMsg.SendLeadTo(who, land, Me.roleAttr.rid));
    }

    private void OnGetItemInfoResponse(NewRole_GetRoleItem.response response) =>
        ScreenBase.ShowAnswer(() => ShowLinked(response.itemInfo));

    private void OnGetPetInfoResponse(NewRole_GetRolePet.response response) =>
        ScreenBase.ShowAnswer(() => ShowLinked(response.petInfo));

    /// <summary>A link names a place, where something else may lie by now.</summary>
    private void ShowLinked(ItemInfo? item)
    {
        // A null item compares unequal to _linked, even to 0, so an empty place gives the tip too.
        if (item?.itemId == _linked)
            UITool.OpenUIItemDetailsScreen(_linked, item, EUIItemMode.Look, 0);
        else
            Tip(TextId.LinkedIsGone);
    }

    private void ShowLinked(PetInfo? pet)
    {
        if (pet?.petId == _linked)
            UITool.OpenUIPetDetailsScreen(_linked, pet);
        else
            Tip(TextId.LinkedIsGone);
    }

    /// <summary>Letters, the chat and the market itself lead to what somebody sells.</summary>
    private void ShowGood(MessageRouteArg good) => ScreenBase.ShowAnswer(() =>
    {
        // The kind and its payload must both fit; otherwise no window opens.
        if (good is { newShopType: BourseGoods.Items, itemInfo: { } item })
            UITool.OpenUIItemDetailsScreen(item.itemId, item, EUIItemMode.Look, 0);
        else if (good is { newShopType: BourseGoods.Pets, petInfo: { } pet })
            UITool.OpenUIPetDetailsScreen(pet.petId, pet);
    });

    private void OtherRoleDetailResponse(MessageRouteArg arg)
    {
        if (arg.roleInfo is { } role)
            ScreenBase.ShowAnswer(() =>
                GameUIManager.Instance.OpenUI<UIRoleInfoScreen>(new UIRoleInfoScreenParam(role, default, false)));
    }
}
