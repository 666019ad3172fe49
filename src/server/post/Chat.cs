namespace Server;

/// <summary>What is said, and who hears it.</summary>
internal sealed class Chat(World world) : Topic(world)
{
    /// <summary>Links take most of it; what is seen would otherwise push away what everybody else says.</summary>
    private const int LongestLine = 2000, MostSigns = 100;

    /// <summary>In a second. Everybody has to read them.</summary>
    private const int MostLines = 5;

    internal Chat_PushMsg.request Line(RoleAttr speaker, long channel, string text, long to) => new()
    {
        type = channel,
        channelType = channel,
        msg = text,
        toRid = to,
        timeStamp = Now,
        color = speaker.talkColor,
        roleAttr = new()
        {
            rid = speaker.rid,
            uid = speaker.uid,
            name = speaker.name,
            headId = speaker.headId,
            level = speaker.level,
            trans = speaker.trans,
            imageId = speaker.imageId,
            roleType = speaker.roleType,
        },
    };

    /// <summary>In seconds. Whoever comes in meanwhile hears it as well.</summary>
    private const double PauseOfWarnings = 60;

    private double _untilWarning;
    private bool _hasWarned;
    private HashSet<long>? _warned;

    /// <summary>As long as nothing is stored, all who play are told, or those whom it concerns: what they win now may be lost.</summary>
    internal override void Pass(double seconds)
    {
        // The archive may change it at any moment.
        var isStored = World.IsStored;
        _untilWarning -= seconds;
        if (isStored ? !_hasWarned : _untilWarning > 0)
            return;
        (_hasWarned, _untilWarning) = (!isStored, isStored ? 0 : PauseOfWarnings);
        _warned = isStored ? _warned : World.Unkept;
        Player.Send(Players.Values.Where(player => _warned?.Contains(player.Role.rid) != false),
            Proclamation(isStored ? TextId.StoredAgain : TextId.NothingIsStored));
    }

    /// <summary>Runs across the screens of all who want to hear of the world, and stands in their chat.</summary>
    internal void Proclaim(TextId text, params (SystemPara Kind, object Value)[] words) =>
        Player.Send(Players.Values.Where(player => player.Role.systemPushFlag), Proclamation(text, words));

    private Chat_PushMsg.request Proclamation(TextId text, params (SystemPara Kind, object Value)[] words) => new()
    {
        type = (long)ChannelType.SYSTEM,
        channelType = (long)ChannelType.SYSTEM,
        timeStamp = Now,
        isRoll = true,
        newMsg = new()
        {
            languageId = (long)text,
            paraList = [.. words.Select(word => new SpecilPara { type = (long)word.Kind, para = $"{word.Value}" })],
        },
    };

    [Rule]
    internal IEnumerable<SprotoTypeBase> Say(Player player, Chat_SendMsg.request q)
    {
        var (me, text) = (player.Role, Spelling.InOneLine(q.msg ?? ""));
        if (!Spelling.IsSeen(text))
            return [Tell(TextId.EnterTextFirst)];
        // What is said to one alone is as long as a letter.
        if (Spelling.Room(text) > (q.type == (long)ChannelType.PRIVATE ? Letters.MostSigns : MostSigns)
            || text.Length + q.hyperLinkData.OrEmpty().Sum(link => 1 + (link.dataInfo?.Length ?? 0)) > LongestLine)
            return [Tell(TextId.LineTooLong)];
        if (player.Lines.Count(Now) > MostLines)
            return [Tell(TextId.TooManyRequests)];
        Links.Show(player, text);
        var line = Line(me, q.type, text, q.toRid);
        if (q.HasHyperLinkData)
            line.hyperLinkData = q.hyperLinkData;

        var others = Players.Values.Where(p => p != player);
        var listeners = (ChannelType)q.type switch
        {
            ChannelType.MAP => player.Near(),
            ChannelType.TEAM => player.Team?.Where(member => member != player),
            ChannelType.GUILD => me.guildId == 0 ? null : others.Where(p => p.Role.guildId == me.guildId),
            ChannelType.WORLD => others,
            ChannelType.PRIVATE => others.Where(p => p.Role.rid == q.toRid),
            _ => null,
        };
        if (q.type == (long)ChannelType.PRIVATE && World.Friends.IsScripted(q.toRid)
            && World.Friends.CardsOf(q.toRid).FirstOrDefault() is { } partner)
        {
            listeners = [];
            World.Townsfolk.After(2.5, () => player.Send(Line(partner, q.type, World.Townsfolk.Say(folkOccasion.answer), me.rid)));
        }

        if (listeners == null)
            return (ChannelType)q.type switch
            {
                ChannelType.TEAM => [Tell(TextId.YouHaveNoTeam)],
                ChannelType.GUILD => [Tell(TextId.YouHaveNoFamily)],
                _ => [],
            };
        if (q.type == (long)ChannelType.PRIVATE && !World.Friends.IsScripted(q.toRid)
            && Players.GetValueOrDefault(q.toRid) is not { Online: true })
            return [Tell(TextId.NotOnline)];
        // Clients only know the roles that somebody had when he was blocked.
        List<Player> hearing = [.. World.Friends.Willing(player, listeners)];
        if (q.type == (long)ChannelType.PRIVATE && hearing.Count == 0 && !World.Friends.IsScripted(q.toRid) && q.toRid != me.rid)
            return [Tell(TextId.TakesNoRequests)];
        Player.Send(hearing, line);
        return [line];
    }

    /// <summary>A face over the role's own figure, for those who see it on the map or fight beside or against it.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> ShowFace(Player player, Role_SliceChat.request q)
    {
        var face = new Role_SyncSliceChat.request { rid = player.Role.rid, sliceChatId = q.sliceChatId };
        Player.Send(player.Fight?.Audience.Where(one => one != player) ?? player.Near(), face);
        return [];
    }

    /// <summary>Who is behind a name in the chat.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Card(Player player, Role_GetRoleDetail.request q)
    {
        var role = Players.GetValueOrDefault(q.showRid)?.Card() ?? World.People.TravellerOf(q.showRid)?.Role
            ?? World.Friends.CardsOf(q.showRid).FirstOrDefault();
        if (role == null)
            yield return Tell(TextId.RoleNotFound);
        yield return new Role_GetRoleDetail.response { roleAttr = role };
    }

    /// <summary>What a role has shown by a link, or another role of the same player has.</summary>
    private T? Shown<T>(Player player, long rid, Func<Player, T?> find) where T : SprotoTypeBase =>
        Players.GetValueOrDefault(rid) is { } owner && find(owner) is { } thing
            && (owner.Shown.Contains(thing) || World.Friends.UidOf(owner) == World.Friends.UidOf(player)) ? thing : null;

    /// <summary>The thing behind a link in the chat.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Card(Player player, NewRole_GetRoleItem.request q)
    {
        var item = Shown(player, q.targetRid, owner => owner.Items.GetValueOrDefault(q.index));
        if (item == null)
            yield return Tell(TextId.ShownNoMore);
        yield return new NewRole_GetRoleItem.response { isOK = item != null, itemInfo = item, index = q.index, targetRid = q.targetRid };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Card(Player player, NewRole_GetRolePet.request q)
    {
        var pet = Shown(player, q.targetRid, owner => owner.Pets.GetValueOrDefault(q.index));
        if (pet == null)
            yield return Tell(TextId.ShownNoMore);
        yield return new NewRole_GetRolePet.response { isOK = pet != null, petInfo = pet, index = q.index, targetRid = q.targetRid };
    }
}
