/*
 * Shows a small menu beside a family member's row: befriend him, invite him to a team, expel,
 * promote or demote him, or hand him the family. Open draws the buttons from what is known and
 * then asks for the member list; Offer decides again when role info, that list or news of the
 * member arrives. Choosing an entry sends one request and closes the menu. The member object of
 * the parameter is shared state: OnMember writes the new post and online flag into it, and Offer
 * and the click handlers read them there.
 */
namespace Client;

public record UIFamilyFunctionScreenParameter(NewGuildMemberInfo info, Node game) : ScreenParameter
{
    /// <summary>The row of the member, beside which the menu opens.</summary>
    public Node game = game;
}

public class UIFamilyFunctionCtrl : UICtrlBase
{
    public ButtonBase addFriend, invited, kickedOut, reduce, assignment;
    public Label text;
    public Node trform;
}

/// <summary>What one can do with another member of the family.</summary>
public class UIFamilyFunctionScreen() : Screen<UIFamilyFunctionCtrl, UIFamilyFunctionScreenParameter>(UIConst.UIFamilyFunction)
{
    /// <summary>
    /// The number is sent as it stands, from Expel = 0 to HandOver = 3, so a new order would change
    /// what is asked for.
    /// </summary>
    private enum Change { Expel, Promote, Demote, HandOver }

    protected override void Open()
    {
        if (m_Param is not { info: var member })
            return;
        Offer(member);
        Now.On(EventManager.OnRoleInfo, _ => Offer(member));
        Now.Answer<Guild_GuildMemberInfo.response>(_ =>
        {
            Offer(member);
            // Nobody would see a menu without an entry, but it would take the next tap.
            if (m_Ctrl.trform.Active)
                return;
            // NoTeamNow names the player himself while he is not at peace; any other reason names
            // the member.
            var (why, me) = (WhyNotInvite(member), Shown.roleAttr);
            Tip(why, StringUtil.TypedName(why == TextId.NoTeamNow && !me.IsAtPeace ? me.name : member.name));
            CloseSelf();
        });
        AskMembers();
        // Friend news can change what MayAsk says. The list's answer runs Offer again.
        Now.Answer<Friend_FriendInfo.request>(_ => AskMembers());
        Now.Answer<Guild_UpdateGuildMember.request>(told => OnMember(member, told.guildMemberInfo));
        // Rows of a list hang from their upper edge.
        if (m_Param.game.Alive() && m_Param.game.Box?.Corners is var (low, high))
            Place(Now, m_Ctrl.trform, new(m_Ctrl.Node.Position.X, (low.Y + high.Y) / 2, 0));

        void Do(Action act)
        {
            act();
            CloseSelf();
        }

        void Post(Change change) => Do(() => ClientSendProtocolMsg.SendNewGuildChangePost(member.rid, (long)change, ShownRid));
        var name = StringUtil.TypedName(member.name);
        Now.On(m_Ctrl.addFriend.Clicked, () => Do(() => ClientSendProtocolMsg.SendApplyFriend(member.rid, ShownRid)));
        Now.On(m_Ctrl.invited.Clicked, () => Do(() => ClientSendProtocolMsg.SendTeamInvite(member.rid, ShownRid)));
        // The middle function is the check for the time when the question is answered: 0 while the
        // button is still offered, otherwise the text that the posts have changed.
        void AskWhileOffered(ButtonBase button, TextId question, Change change) => Now.On(button.Clicked,
            () => Ask(Text(question, name), () => button.GetActiveEx() ? 0 : TextId.FamilyPostChanged, () => Post(change)));

        AskWhileOffered(m_Ctrl.kickedOut, TextId.AskToSendOutOfFamily, Change.Expel);
        AskWhileOffered(m_Ctrl.assignment, TextId.AskToHandFamilyOver, Change.HandOver);
        // One button for both ways. The post is read at the tap, so it fits the label that Offer
        // wrote last.
        Now.On(m_Ctrl.reduce.Clicked, () => Post(IsElder(member) ? Change.Demote : Change.Promote));
    }

    private static bool IsElder(NewGuildMemberInfo member) => member.guildJob == (long)GuildJob.ELDER;

    /// <summary>The posts of both decide, and they may change meanwhile.</summary>
    private void Offer(NewGuildMemberInfo member)
    {
        var post = (GuildJob)Shown.roleAttr.manorPost;
        m_Ctrl.text.Text = Text(IsElder(member) ? TextId.MakeMember : TextId.MakeElder);
        // The pattern binds before &&: a leader or an elder may expel anybody but the leader, so
        // an elder may expel another elder.
        m_Ctrl.kickedOut.SetActiveEx(post is GuildJob.LEADER or GuildJob.ELDER && member.guildJob != (long)GuildJob.LEADER);
        m_Ctrl.reduce.SetActiveEx(post == GuildJob.LEADER);
        m_Ctrl.assignment.SetActiveEx(post == GuildJob.LEADER);
        m_Ctrl.addFriend.SetActiveEx(Singleton<Friend>.Instance.MayAsk(member.rid));
        m_Ctrl.invited.SetActiveEx(WhyNotInvite(member) == 0);
        // Has to come last, as it reads the states set above.
        m_Ctrl.trform.Active = m_Ctrl.trform.Children.Any(button => button.Active);
    }

    /// <summary>
    /// 0 means that he can be invited. Being offline is looked at first; a member missing from the
    /// list is judged by a new record that allows invitations.
    /// </summary>
    private TextId WhyNotInvite(NewGuildMemberInfo member) => !member.isOnLine ? TextId.NotOnline
        : Shown.roleAttr.WhyNotInvite(Shown.Latest(
            Singleton<GuildMemberInfo>.Instance.m_GuildMemberInfos.GetValueOrDefault(member.rid)?.memberAttr
                ?? new() { rid = member.rid, teamInviteFlag = true }));

    private void OnMember(NewGuildMemberInfo member, SprotoType.GuildMemberInfo? now)
    {
        // Holds for missing news too: null never equals a rid.
        if (now?.memberRid != member.rid)
            return;
        (member.guildJob, member.isOnLine) = (now.memberGuildJob, now.memberOnline);
        if (now.memberGuildJob == (long)GuildJob.NONE)
            CloseSelf();
        else
        {
            Offer(member);
            AskMembers();
        }
    }

    /// <summary>News of a member don't tell whether he has a team.</summary>
    private void AskMembers() => ClientSendProtocolMsg.SendGuildMemberInfo(Shown.roleAttr.guildId, 1, ShownRid);
}
