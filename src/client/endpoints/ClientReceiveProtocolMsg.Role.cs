/*
 * Handles answers about the role itself: its name, points, looks, skills and switching between
 * roles. Most go to Say, some with a text for failure. Three do something else: answered topics
 * are stored on the role, an idle notice logs out, and magic info is broadcast for listeners.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// The new topics replace the old list as a whole, on the role that rid names, whether or not
    /// it is shown. OrEmpty stands between a missing list and those who read it later.
    /// </summary>
    [Handles]
    public static void OnAnswered(Npc_Answered.request answered, long rid) =>
        MultiDataMgr<Role>.GetEx(rid).answeredTopics = answered.topics.OrEmpty();

    [Handles]
    public static void OnRolePointSaveResponse(Role_RolePointSave.response answer, long rid) => Say(answer, rid, TextId.SavingPlanFailed);

    [Handles]
    public static void OnChangeRoleNameResponse(Role_NewChangeRoleName.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnSwitchRoleMangeResponse(Role_SwitchRoleMange.response answer, long rid) =>
        Say(answer, rid, TextId.SwitchingRoleFailed);

    [Handles]
    public static void OnSwitchRoleGetInfoResponse(Role_SwitchRoleGetInfo.response answer, long rid) =>
        Say(answer, rid, TextId.GettingRoleFailed);

    [Handles]
    public static void OnChangeRoleAttributeResponse(Role_changeRoleAttribute.response answer, long rid) =>
        Say(answer, rid, TextId.ResetFailed);

    [Handles]
    public static void OnSwitchSkinResponse(Role_SwitchSkin.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnNewSwitchAruaResponse(NewRole_NewSwitchArua.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnNewSwitchWingResponse(NewRole_NewSwitchWing.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnNewSwitchTileResponse(NewRole_NewSwitchTile.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void OnNewSwitchTrailResponse(NewRole_NewSwitchTrail.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendHealBySkill(NewRole_HealBySkill.response answer, long rid) => Say(answer, rid);

    [Handles]
    public static void SendRealHideMode(NewRole_RealHideMode.response answer, long rid) => Say(answer, rid);

    /// <summary>
    /// Success means the login ends. The role's id is not looked at, since isLoginOutAll makes the
    /// logout cover all roles; a failed answer changes nothing.
    /// </summary>
    [Handles]
    public static void SendOnRoleAfk(NewRole_RoleAfk.response answer, long rid)
    {
        if (!answer.isOK)
            return;

        // The state changes first and the tip follows, so the notice is given after the logout has
        // begun.
        StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
        // Whoever reads the chat has logged in again.
        Tip(LanguageUtil.InBothScripts(TextId.RoleWentIdle), inChat: false);
    }

    /// <summary>
    /// On success both lists go out through OrEmpty, so that listeners need not tell a missing list
    /// from an empty one. A failed answer raises no event.
    /// </summary>
    [Handles]
    public static void GetRoleMagicInfo(NewRole_GetRoleMagicInfo.response magic, long rid)
    {
        if (magic.isOK)
            EventManager.OnGetRoleMagicInfo.BroadcastMessage(rid, magic.magicKx.OrEmpty(), magic.magicSl.OrEmpty());
    }
}
