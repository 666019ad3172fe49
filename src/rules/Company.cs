namespace Rules;

/// <summary>What one role may ask of another, by what each sees of the other. Who has blocked whom only the server knows.</summary>
public static class Company
{
    public const int LargestTeam = 5;

    /// <summary>Whoever asks for a duel or a trade does something else after that.</summary>
    public const long SecondsToAnswer = 60;

    extension(RoleAttr role)
    {
        /// <summary>In no battle, not even as a watcher. Others also see whether a role trades, or is left alone.</summary>
        public bool IsAtPeace => role.status is (long)RoleStatus.NORMAL or (long)RoleStatus.TRANS or (long)RoleStatus.OFFLINE;

        /// <summary>Roles that are left alone are still there.</summary>
        public bool IsGone => role is { status: (long)RoleStatus.OFFLINE, isAfk: false };

        /// <summary>Why nobody answers for it, or 0. The words may name it.</summary>
        private TextId WhySilent => role.IsGone ? TextId.NotOnline : role.isAfk ? TextId.SleepsNow : 0;

        /// <summary>Goes with a team that somebody else leads.</summary>
        public bool IsLed => role is { teamIndex: > 0, teamPos: > 1 };

        /// <summary>Who sleeps has just been relieved of it.</summary>
        public bool MayLead => role is { IsAtPeace: true, IsGone: false, isAfk: false };

        /// <summary>Why this role can't ask another one to fight. The words may name him.</summary>
        public TextId WhyNotFight(RoleAttr other) =>
            other.WhySilent is not 0 and var silence ? silence
            : role is { teamIndex: > 0, teamStatus: (long)TeamStatus.MEMBER } ? TextId.NotWhileFollowing
            : other.map != role.map ? TextId.TooFarAway
            : !other.IsAtPeace ? TextId.IsInAnotherBattle
            : other.pvpInviteFlag ? 0 : TextId.TakesNoRequests;

        public TextId WhyNotTrade(RoleAttr other) =>
            other.WhySilent is not 0 and var silence ? silence
            : !role.IsAtPeace || !other.IsAtPeace || other.status == (long)RoleStatus.TRANS ? TextId.PartnerCannotTrade
            : other.tradeInviteFlag ? 0 : TextId.TakesNoRequests;

        /// <summary>Why this role can't take another one into its team. The words may name whom it is about.</summary>
        public TextId WhyNotTakeIn(RoleAttr newcomer) =>
            newcomer.teamIndex > 0 ? TextId.HasATeam
            : role.IsLed ? TextId.NotALeader
            : role.teamIndex > 0 && role.teamRids.OrEmpty().Count >= LargestTeam ? TextId.TeamIsFull
            : role.IsAtPeace && newcomer.IsAtPeace ? 0 : TextId.NoTeamNow;

        public TextId WhyNotInvite(RoleAttr guest) =>
            guest.WhySilent is not 0 and var silence ? silence
            : !guest.teamInviteFlag ? TextId.TakesNoRequests
            : role.IsLed ? TextId.OnlyTheLeaderInvites : role.WhyNotTakeIn(guest);

        public TextId WhyNotJoin(RoleAttr leader) =>
            leader.IsGone || leader.teamIndex == 0 ? TextId.TeamIsGone
            : leader.isAfk ? TextId.SleepsNow
            : leader.teamJoinFlag ? leader.WhyNotTakeIn(role) : TextId.TakesNoRequests;
    }
}
