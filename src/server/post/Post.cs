using System.Text.Json.Serialization;

namespace Server;

/// <summary>What an account has of friends and letters.</summary>
public sealed class Post
{
    /// <summary>How it signs; empty until somebody has chosen a name.</summary>
    public string Name { get; set; } = "";

    /// <summary>What the role was called that was deleted last. Friends know an account without roles by it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public string? NameOfLast { get; set; }

    public long Head { get; set; }
    public List<long> Friends { get; set; } = [];
    public List<long> Strangers { get; set; } = [];
    public List<long> Blocked { get; set; } = [];

    /// <summary>News of the game, some with a gift. The newest first.</summary>
    public List<NewEmail_GetNewSystemThingsList.response.SystemThingInfo> News { get; set; } = [];

    public long NewsRead { get; set; }
}

/// <summary>A letter between two accounts, and what it brings along.</summary>
public sealed class Letter
{
    public NewEmailfMsgInfo Text { get; set; } = new();
    public Dictionary<long, ItemInfo> Items { get; set; } = [];
    public Dictionary<long, PetInfo> Pets { get; set; } = [];

    /// <summary>The role that sent it, of those of its account.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long Sender { get; set; }

    /// <summary>The one of the two accounts that has thrown it away, if any.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long GoneFor { get; set; }

    internal bool HasThings => Items.Count + Pets.Count > 0;

    /// <summary>After something was taken out.</summary>
    internal void Settle() => Text.thingIsEmpty = !HasThings;

    internal void Clear()
    {
        Items.Clear();
        Pets.Clear();
        Settle();
    }
}
