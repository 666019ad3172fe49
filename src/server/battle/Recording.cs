using System.IO.Compression;
using System.Text;

namespace Server;

/// <summary>A battle as it was, to be watched again.</summary>
internal sealed class Recording
{
    private readonly List<Battle_BattleCmdSeq.request> _turns = [];
    private readonly List<List<BattleRoleInfo>> _after = [];
    private string _start = "";

    /// <summary>All of it, once the battle is over.</summary>
    public byte[] Packed = [];

    public string Name = "", LeftFamily = "", RightFamily = "";

    /// <summary>People against people, with whatever pets they have.</summary>
    public bool IsDuel;

    /// <summary>One has asked the other for it, at whatever hour: melees don't tell of it.</summary>
    public bool IsFriendly;

    /// <summary>It was practice, or counts no more: no list tells of it.</summary>
    public bool IsForgotten;

    /// <summary>The manor for which it was fought; 0 for all other battles.</summary>
    public long Manor;

    /// <summary>The pairing of the peak that it decided; nothing for all other battles.</summary>
    public string Group = "";

    public long LeftStanding, RightStanding;

    public Other_GetVideos.response.videosInfo Info { get; set; } = new();

    /// <summary>Nobody has made a move: everybody left before.</summary>
    internal bool IsEmpty => _turns.Count == 0;

    /// <summary>Written at once: the records are those of the fighters and change with them.</summary>
    public void Begin(long time, Battle_BattleRoleInfo.request fighters) => (Info.time, _start) = (time, SprotoJson.Write(fighters));

    public void Add(Battle_BattleCmdSeq.request turn, List<BattleRoleInfo> after)
    {
        _turns.Add(turn);
        _after.Add(SprotoJson.Read<List<BattleRoleInfo>>(SprotoJson.Write(after)));
    }

    public void End(IReadOnlyList<Fighter> fighters, long turns, bool isLeftLoser, string title)
    {
        var (left, right) = (fighters.Where(f => !f.IsBelow).ToList(), fighters.Where(f => f.IsBelow).ToList());
        (LeftStanding, RightStanding) = (left.Count(f => f.IsUp && f.IsPerson), right.Count(f => f.IsUp && f.IsPerson));
        Info.turn = turns;
        Info.isLeftWin = !isLeftLoser;
        Info.isPve = fighters.Any(f => f.Kind != null);
        Info.leftRoleName = title.Length > 0 ? title : left[0].Attr.name;
        Info.leftRoleImage = left[0].Attr.imageId;
        Info.leftRoleRideImage = left[0].Attr.ridePetImage;
        Info.leftRoleNum = left.Count(f => f.IsPerson);
        Info.rightRoleName = right[0].Attr.name;
        Info.rightRoleImage = right[0].Attr.imageId;
        Info.rightRoleRideImage = right[0].Attr.ridePetImage;
        Info.rightRoleNum = right.Count(f => f.IsPerson);
    }

    public void Pack()
    {
        using var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionLevel.Optimal))
            packer.Write(Written());
        Packed = packed.ToArray();
        _turns.Clear();
        _after.Clear();
        _start = "";
    }

    public string File()
    {
        using var unpacker = new GZipStream(new MemoryStream(Packed), CompressionMode.Decompress);
        using var written = new MemoryStream();
        unpacker.CopyTo(written);
        return Convert.ToBase64String(written.ToArray());
    }

    private byte[] Written() => Encoding.UTF8.GetBytes(
        $"{{\"seqList\":{SprotoJson.Write(_turns)},\"battleVideoRoleInfo\":{_start},\"battleVideoTurnRoleInfo\":{SprotoJson.Write(_after)}}}");
}
