namespace Client;

/// <summary>What the client knows of one role: of one of the account's own, of somebody in view, or of a fighter.</summary>
public partial class Role : MultiSingleton
{
    public RoleAttr roleAttr = new();

    /// <summary>The values before the last change of its own record, so that gains can be told.</summary>
    public Role? m_BeforeRole;

    public bool loginOk, logoutFlag, isNavigate, isStaticNpc;
    public Dictionary<long, ItemInfo> itemInfos = [];
    public Dictionary<long, PetInfo> petInfos = [];

    /// <summary>What it had when it last came in again. What is still there keeps its record, to which open windows hold on.</summary>
    public readonly Dictionary<long, ItemInfo> formerItems = [];
    public readonly Dictionary<long, PetInfo> formerPets = [];

    /// <summary>How it stood when its line broke, until it hears what has changed since.</summary>
    public BeforeLoss? AtLoss;

    /// <summary>Whether it was in a battle then. None if the player hasn't been told what it has gained since.</summary>
    public bool? FoughtAtLoss;

    /// <summary>Whether families fight for a manor now; none until the server has said.</summary>
    public bool? IsManorFought;

    public Dictionary<long, PartnerInfo> partnerInfos = [];
    public Dictionary<long, TaskInfo> taskInfos = [];

    /// <summary>By place in the team; none after a message without members.</summary>
    public Dictionary<long, TeamInfo>? teamInfos = [];

    public Dictionary<long, EmailInfo> emailInfo = [];

    /// <summary>What was said with each other player.</summary>
    public Dictionary<long, List<ChatMsgInfo>> m_FriendMsg = [];

    /// <summary>What has been begun to say to them.</summary>
    public readonly Dictionary<long, string> BegunWords = [];

    /// <summary>Whose private words have not been read.</summary>
    public readonly HashSet<long> UnreadFriends = [];

    /// <summary>Into which family each player has asked the role last, by his name: the list of requests doesn't say.</summary>
    public readonly Dictionary<string, string> FamiliesOffered = [];

    /// <summary>Who is seen on the role's map.</summary>
    public Dictionary<long, Role> otherRoles = [];

    public Belongings Belongings => new(roleAttr, itemInfos, petInfos, TimeUtil.Instance.UnifiedStandardTimeSeconds, Common.m_Configs);

    /// <summary>How many places windows show of the bag: those that were bought, and a full page at least.</summary>
    public int BagPlaces => Math.Max(20, (int)roleAttr.bagNum);

    /// <summary>Whether the role has this very thing at hand. One in a depot, a gem within another thing or
    /// somebody else's may have the number of one that it has.</summary>
    public bool Holds(ItemInfo? item) => item != null && itemInfos.GetValueOrDefault(item.itemIndex) == item;
    public bool Holds(PetInfo? pet) => pet != null && petInfos.GetValueOrDefault(pet.petIndex) == pet;

    public long curPetDepotPage, curPetPublicDepotPage;
    public float netDelay;

    /// <summary>Somebody whom a task waits for: the walk goes on once he is shown.</summary>
    public long waitRid;

    /// <summary>The visit to a map with a time limit, and when it is over. Battles close the main screen, not the visit.</summary>
    public (long Map, long Time, long Entered, double Ends) visit;

    /// <summary>Its time runs from when it was heard of, whichever role is shown then. None where the role may stay.</summary>
    public RoleAttr.mapTimeLimitInfo? NoteVisit(long map)
    {
        var limit = roleAttr.mapTimeLimited.OrEmpty().Values.FirstOrDefault(l => l.mapID == map);
        var (time, entered) = (limit?.mapTimer ?? 0, limit?.enterTimer ?? 0);
        if ((limit?.mapID ?? 0, time, entered) != (visit.Map, visit.Time, visit.Entered))
            visit = (limit?.mapID ?? 0, time, entered, Clock.Now + time - 2);
        return limit;
    }

    /// <summary>The questions that people of the town have paid for today.</summary>
    public List<long> answeredTopics = [];

    /// <summary>What the server has last said of the reward for newcomers.</summary>
    public Activity_RoleLevelActivityInfo.response? NewcomersReward;

    /// <summary>The last aura that one of its pets was offered.</summary>
    public NewPet_SendRandAruaRequest.request? AuraOffer;

    /// <summary>What came while another role was shown, or none: told once this one stands on its map.</summary>
    public readonly List<Missed> missed = [];

    /// <summary>When that was said which the player is told now; none if it has only just come.</summary>
    public static double? SaidAt;

    private readonly List<Missed> _news = [];
    private List<Missed> _said = [], _read = [];
    private byte[] _heard = [];
    private double _heardAt;

    /// <summary>Somebody as he is seen now, or else as he was known before.</summary>
    public RoleAttr Latest(RoleAttr known) => otherRoles.GetValueOrDefault(known.rid)?.roleAttr ?? known;

    /// <summary>Whether a role is the player's own, also one that he doesn't play now.</summary>
    public static bool IsMine(long rid) => hadLoginRid.ContainsKey(rid) || Singleton<AreaList>.Instance.m_areaList
        .SelectMany(area => area.m_serverList).SelectMany(server => server.m_roleList).Any(role => role.m_rid == rid);

    public static string NameOf(long rid) => StringUtil.TypedName(MultiDataMgr<Role>.GetEx(rid).roleAttr.name);

    /// <summary>The name of a role that isn't shown, for lines of the chat: a tap on it turns to that role.</summary>
    public static string LinkTo(long rid) => RichTextUtils.RichTextLinkData(new(rid, RichTextLinkSet.RoleLink, -1, 0, NameOf(rid)));

    /// <summary>The name of whoever has said something: a tap on it leads to him.</summary>
    public static string LinkTo(RoleAttr speaker) =>
        RichTextUtils.RichTextLinkData(new(speaker.rid, RichTextLinkSet.RoleLink, -1, 0, speaker.name ?? ""));

    /// <summary>Before that there is no bell to tap, and nobody reads what is going on in the town.</summary>
    public static bool IsOnWay => StateMachine.Instance.CurrentState is Login or LoginGame or SwitchRole or NewLoginOut;

    /// <summary>Whether the player sees what is told to a role. If not, it waits, and he hears who waits for an answer to it.</summary>
    public static bool IsTold(SprotoTypeBase message, long rid, string? asker = null)
    {
        const int most = 5;
        if (rid == realCurLoginRid && !IsOnWay)
            return true;
        var missed = MultiDataMgr<Role>.GetEx(rid).missed;
        missed.RemoveAll(earlier => earlier.Is(message));
        missed.Add(new(message, Clock.Now));
        if (missed.Count > most)
            missed.RemoveAt(0);
        if (asker != null && rid != realCurLoginRid)
            Tip(TextId.LooksForOtherRole, StringUtil.TypedName(asker), LinkTo(rid));
        return false;
    }

    /// <summary>The same for news of a team or family, of which several of the player's roles hear at once: he reads them once.</summary>
    public static bool IsToldOnce(SprotoTypeBase news, long rid)
    {
        const double atOnce = 2;
        List<Role> own = [.. hadLoginRid.Keys.Select(MultiDataMgr<Role>.GetEx)];
        own.ForEach(role => role._news.RemoveAll(earlier => Clock.Now > earlier.At + atOnce));
        if (own.Exists(role => role._news.Exists(earlier => earlier.Is(news))))
        {
            if (rid != realCurLoginRid || IsOnWay)
                return false;
            own.ForEach(role => role.missed.RemoveAll(earlier => earlier.Is(news)));
        }

        MultiDataMgr<Role>.GetEx(rid)._news.Add(new(news, Clock.Now));
        return IsTold(news, rid);
    }

    /// <summary>When the server answered last that it heard the role. It says again what came after that, and can't know what was
    /// read.</summary>
    public double BeatAt;

    private double _returnedAt = double.NegativeInfinity;

    /// <summary>Its line stands again.</summary>
    public void Return()
    {
        (AtLoss, _returnedAt) = (new(this), Clock.Now);
        ForgetSaid();
        (_read, _said) = (_said, []);
    }

    /// <summary>Whether words come again that had been read when the line broke.</summary>
    public bool HasReadBeforeLoss(SprotoTypeBase words)
    {
        const double repeated = 3;
        ForgetSaid();
        _said.Add(new(words, Clock.Now));
        return Clock.Now < _returnedAt + repeated && _read.FindIndex(earlier => earlier.Is(words)) is >= 0 and var known
            && _read.Remove(_read[known]);
    }

    private void ForgetSaid()
    {
        const double onTheWay = 2;
        _said.RemoveAll(earlier => earlier.At < BeatAt - onTheWay);
    }

    /// <summary>Whether the server has only just said the same. What is asked for several things at once often has one answer.</summary>
    public bool HasHeard(SprotoTypeBase words)
    {
        const double moment = 0.1;
        var (isFresh, said) = (Clock.Now < _heardAt + moment, words.encode());
        var isSame = isFresh && _heard.AsSpan().SequenceEqual(said);
        (_heard, _heardAt) = (said, Clock.Now);
        return isSame;
    }

    public bool isMainRole => roleAttr.rid == curLoginRid;
    public int TeamPos => (int)roleAttr.teamPos - 1;

    public bool IsWhether(long map, long x, long y) => roleAttr.map == map && roleAttr.nowPos is { } now && now.x == x && now.y == y;
}

/// <summary>What a role has been told while the player didn't see it, and when.</summary>
public sealed record Missed(SprotoTypeBase Message, double At)
{
    public bool Is(SprotoTypeBase other) =>
        Message.GetType() == other.GetType() && Message.encode().AsSpan().SequenceEqual(other.encode());
}
