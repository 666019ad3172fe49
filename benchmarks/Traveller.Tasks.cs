/*
 * Works off the tasks in Me.Tasks, once in each round of PlayUntil. Pursue takes a task at its
 * first NPC, Provide checks the conditions and buys missing items, and HandIn talks to the last
 * NPC until the task is gone or a fight is lost. What needs roaming is left to Hunted, whose area
 * PlayUntil visits before the next round, so a task may take many rounds.
 */
using Data;
using Server;
using SprotoType;
using TaskStatus = SprotoType.TaskStatus;

namespace Benchmarks;

// Tasks, as far as plain rules understand them.
internal sealed partial class Traveller
{
    private const int HandsInPet = 7;

    /// <summary>Tasks that need more than plain rules, and those that were too hard, with the level of the role at that time.</summary>
    private readonly HashSet<long> _strange = [];
    /// <summary>
    /// An absent task reads as 0, so a failed one is skipped while the role stays at that level and
    /// tried again after the next.
    /// </summary>
    private readonly Dictionary<long, long> _failed = [];

    /// <summary>Takes what is offered, and brings what is asked for.</summary>
    private void Pursue()
    {
        // Talking can add and remove tasks, so the loop goes over a copy.
        foreach (var task in Me.Tasks.Values.ToList())
        {
            var row = Tables.GetTaskByID(task.taskId)!;
            if (_strange.Contains(row.ID) || _failed.GetValueOrDefault(row.ID) == Me.Role.level
                || row.condition.Exists(c => Math.Max(c.level, c.roleLevel) > Me.Role.level || c.trans > 0))
                continue;
            if (!Understands(row))
                _strange.Add(row.ID);
            else if (!IsTaken(task))
                Talk(Tables.GetNpcByID(row.startNpc)!, row.startScript, new() { taskId = row.ID });
            // Looked up anew, as the talk may have changed the entry; a task just taken can be
            // handed in at once.
            if (Me.Tasks.TryGetValue(row.ID, out var held) && IsTaken(held) && Provide(row))
                HandIn(row);
        }
    }

    private static bool IsTaken(TaskInfo task) => task.taskStatus != (long)TaskStatus.WAIT;

    private bool Understands(TaskDefine row) => row.startNpc > 0
        && row.condition.TrueForAll(c => c is { petTrans: 0, petPoint: 0, reheatTimes: 0 }
        && (c.itemId == 0 || Bag.CountOf(Me, c.itemId) > 0 || Goods().Exists(good => good.Item == c.itemId))
        && (KindOf(c) == 0 || Has(KindOf(c)) || HomeOf(KindOf(c)) != null));

    /// <summary>Buys what is missing. Whether everything is there.</summary>
    private bool Provide(TaskDefine row)
    {
        var things = row.condition.Select(c => (c.itemId, c.itemNum)).Concat(row.waitItem.Select(i => (i.itemId, i.itemNum)));
        foreach (var (item, number) in things.Where(thing => thing.itemId > 0))
        {
            // A number of 0 still asks for one. With 5 asked and 2 held, 3 are bought, or none if
            // the purse can't pay for all 3.
            var missing = Math.Max(1, number) - (int)Bag.CountOf(Me, item);
            if (missing > 0 && Goods().Find(good => good.Item == item) is { } good && good.Price * missing <= Me.Role.stone)
                Buy(good, missing);
            if (Bag.CountOf(Me, item) < Math.Max(1, number))
                return false;
        }

        // Hunted also sets up catching for this task; an area from it means that something is
        // still to be beaten or caught.
        return Hunted(row) == null && row.condition.TrueForAll(c => c.stone <= Me.Role.stone
            && Me.Tasks[row.ID].taskSchedule >= c.monsterNum && (KindOf(c) == 0 || Has(KindOf(c), c.petLevel)));
    }

    private void HandIn(TaskDefine row)
    {
        var topic = row.taskTopic.FirstOrDefault();
        var right = Tables.GetAnswerByID((int)topic)?.answerInfo[0];
        var pet = row.type == HandsInPet ? Me.Pets.Values.First(pet => pet.petId == KindOf(row.condition[0])).petIndex : 0;
        var lost = Lost;
        // A talk may start a fight, which Talk plays out; after a won one the task can still be
        // open and needs another talk.
        while (Me.Tasks.ContainsKey(row.ID) && Lost == lost)
        {
            var answer = right?.img > 0 ? right.img : (long)(right?.txt ?? 0);
            NpcInteractArgInfo chosen = new() { taskId = row.ID, petIndex = pet, answerId = topic, result = answer };
            Talk(Tables.GetNpcByID(row.endNpc)!, row.endScript, chosen);
            Eat();
        }

        if (Me.Tasks.ContainsKey(row.ID))
            _failed[row.ID] = Me.Role.level;
        else
            See($"task {row.nameTn}");
    }

    /// <summary>
    /// Select is lazy, so the search stops at the first task with an area and leaves that task's
    /// catch setting in force.
    /// </summary>
    private EncountDefine? Hunted() => Me.Tasks.Values.Where(task => IsTaken(task) && !_strange.Contains(task.taskId))
        .Select(task => Hunted(Tables.GetTaskByID(task.taskId)!)).FirstOrDefault(area => area != null);

    /// <summary>Where somebody lives whom a task wants to be beaten or caught. The role catches him by itself.</summary>
    private EncountDefine? Hunted(TaskDefine row)
    {
        var prey = row.condition.Select(KindOf).Append(row.waitPet?.petId ?? 0).FirstOrDefault(kind => kind > 0 && !Has(kind));
        Me.Role.catchPetSetting = new() { catchPetSettingFlg = prey > 0, petId = prey, hp = 60 + 10 * Me.Role.level };
        if (prey > 0 && Bag.CountOf(Me, Net) == 0 && Goods().Find(good => good.Item == Net) is { } net && net.Price * 3 <= Me.Role.stone)
            Buy(net, 3);
        // Missing pets come first, then the first condition whose count of monsters isn't reached.
        return HomeOf(prey > 0 ? prey : row.condition.Find(c => Me.Tasks[row.ID].taskSchedule < c.monsterNum)?.monsterId ?? 0);
    }

    private bool Has(long kind, long level = 1) => Me.Pets.Values.Any(pet => pet.petId == kind && pet.level >= level);

    private long KindOf(taskCondition c) => c.petId > 0 ? c.petId : Tables.GetMonsterDNAByID(c.petDna)?.petID[0] ?? 0;

    /// <summary>
    /// Just the first id of each list counts: a list of 5 and 6 is a home for 5, not for 6. The
    /// first area in table order wins.
    /// </summary>
    private EncountDefine? HomeOf(long kind) => Tables.Encount.Find(area => new[] { area.group1, area.group2, area.group3, area.group4 }
        .Select(id => Tables.GetGroupByID(id)).OfType<GroupDefine>()
        .SelectMany(group => new[] { group.petId1, group.petId2, group.petId3, group.petId4 })
        .Any(ids => ids is [var first, ..] && first == kind));
}
