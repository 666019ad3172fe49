using SprotoType;

namespace Benchmarks;

// Caves that ask for more than one: companions go along.
internal sealed partial class Traveller
{
    private const int LongestBreath = 10;

    /// <summary>The next cave that the role is old enough for, once for each level until it is cleared.</summary>
    private void Descend()
    {
        var open = Tables.MowangFuben.Where(cave => cave.condiction.level <= Me.Role.level);
        if (open.FirstOrDefault(cave => !_known.Contains($"cave {cave.nameTn}")) is not { } next
            || _failed.GetValueOrDefault(-next.ID) == Me.Role.level)
            return;
        Rest();
        World.Receive(Me, new NewPet_GetPartnerInfo.request(), null);
        Call(next.condiction.roleNum - 1, isBattle: true);
        Talk(Tables.GetNpcByID(next.actionNpc.npcId)!, next.actionNpc.npcScId, new());
        var (lost, floors) = (Lost, 0);
        for (; Awaits(); floors++)
            Fight();
        Call(int.MaxValue, isBattle: false);
        if (floors > 0 && Lost == lost)
            See($"cave {next.nameTn}");
        else
            _failed[-next.ID] = Me.Role.level;
    }

    private bool Awaits()
    {
        for (var second = 0; second < LongestBreath && Me.Fight == null; second++)
            Pass(1);
        return Me.Fight != null;
    }

    private void Call(int number, bool isBattle)
    {
        foreach (var partner in Me.Partners.Keys.Take(number).ToList())
            World.Receive(Me, new Partner_ChangePartnerStatus.request { partnerId = partner, isBattle = isBattle }, null);
    }
}
