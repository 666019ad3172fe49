using System.Text.Json.Serialization;

namespace Server;

public enum BountyState { Listed, Taken, GivenUp, Done, Withdrawn, Settled }

/// <summary>A task that somebody else may do for a reward, with all that has become of it.</summary>
public sealed class Bounty
{
    public WtaskMarketInfo Info { get; set; } = new();
    public BountyState State { get; set; }

    /// <summary>The owner's task of the day; 0 for people of the sample world.</summary>
    public long Task { get; set; }
    public long Taker { get; set; }
    public bool HasGivenUp { get; set; }

    /// <summary>Both sides know that nothing comes of it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsFailureTold { get; set; }
    public long Since { get; set; }

    /// <summary>When it ended for its taker, once its owner has fetched what that has brought him.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long EndedForTaker { get; set; }

    /// <summary>Records are dated by what happened last.</summary>
    internal void Become(BountyState state, long now)
    {
        if (state == BountyState.Settled)
            EndedForTaker = Info.ddDate;
        (State, Info.ddDate) = (state, now);
    }

    /// <summary>It stands in stored worlds as well: where the state is missing, this still tells whether something is owed.</summary>
    public bool IsLive
    {
        get => State is BountyState.Listed or BountyState.Taken or BountyState.GivenUp;
        set => WasLive = value;
    }

    internal bool? WasLive { get; private set; }

    /// <summary>Whether something of it couldn't be read when the world was loaded.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsDamaged { get; set; }

    /// <summary>Whether nobody knows any more how it stands, or what it brings. Nobody has taken what is only listed.</summary>
    internal bool LacksTerms => IsDamaged
        || Info.rid > 0 && IsLive && (WasLive == false || !Info.HasRealPrice || State == BountyState.Listed && Taker > 0);

    /// <summary>Whether the taker can no longer finish it.</summary>
    public bool HasFailed(long now) => State == BountyState.GivenUp || State == BountyState.Taken && now >= Info.overDate;

    /// <summary>As its owner sees it among what is under way.</summary>
    [JsonPropertyName("Now")]                                              // as stored worlds call it
    public WtaskMarketInfo Current => As(State switch { BountyState.Listed => 0, BountyState.Taken => 1, _ => 2 });

    /// <summary>As its owner finds it in the records, where 2 is a withdrawal, and 3 that the taker hasn't done it.</summary>
    public WtaskMarketInfo OfOwner =>
        As(State switch
        {
            BountyState.Listed => 0,
            BountyState.Withdrawn => 2,
            BountyState.GivenUp or BountyState.Settled => 3,
            _ => IsFailureTold ? 3 : 1,
        });

    public WtaskMarketInfo OfTaker
    {
        get
        {
            var copy = As(HasGivenUp ? 2 : 1);
            if (EndedForTaker > 0)
                copy.ddDate = EndedForTaker;
            return copy;
        }
    }

    private WtaskMarketInfo As(long status)
    {
        var copy = new WtaskMarketInfo().Take(Info);
        (copy.status, copy.isDone) = (status, State == BountyState.Done);
        // The end of the offer is over with the offer; records would call a bounty lost that is under way.
        if (State != BountyState.Listed)
            copy.selfDate = 0;
        return copy;
    }
}

/// <summary>A task of a story that somebody offers to those who have done it.</summary>
public sealed class Errand
{
    public roleTaskMarketInfo Info { get; set; } = new();
    public long Since { get; set; }

    /// <summary>Whether something of it couldn't be read when the world was loaded.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public bool IsDamaged { get; set; }
}
