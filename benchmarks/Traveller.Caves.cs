using Data;
using SprotoType;

namespace Benchmarks;

// Caves that ask for more than one: companions go along.
internal sealed partial class Traveller
{
    private const int LongestBreath = 10;

    /// <summary>The next cave that the role is old enough for, or where a task leads, once for each level until it is cleared.</summary>
    private void Descend()
    {
        var open = Tables.MowangFuben.Where(cave => cave.condiction.level <= Me.Role.level);
        var (next, isKnown) = open.Select(cave => (cave, IsKnown: _known.Contains($"cave {cave.nameTn}")))
            .FirstOrDefault(way => (!way.IsKnown || IsSentInto(way.cave)) && _failed.GetValueOrDefault(-way.cave.ID) != Me.Role.level);
        if (next == null)
            return;
        Rest();
        World.Receive(Me, new NewPet_GetPartnerInfo.request(), null);
        Call(next.condiction.roleNum - 1, isBattle: true);
        for (var i = 0; i < (isKnown ? 2 : 1); i++)                        // first he hears that there are no more prizes today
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

    private bool IsSentInto(MowangFubenDefine cave) => Me.Tasks.Values.Any(task => IsTaken(task)
        && Tables.GetTaskByID(task.taskId) is { } row && row.endNpc == cave.actionNpc.npcId
        && row.condition.Exists(c => task.taskSchedule < c.monsterNum));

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
