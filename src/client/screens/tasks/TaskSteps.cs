namespace Client;

/// <summary>What a tap on a task does next: take it, report what it waits for, look for a pet that is missing, or set out.</summary>
public static class TaskSteps
{
    private const int AnItem = 1, APet = 2, Beginners = 5;

    /// <summary>The sign of a main or a branch task.</summary>
    public static Sprite? Badge(bool isMain) => UITool.FromAtlas("uispr_uitaskdetails", isMain ? "img_renwu-zhu" : "img_renwu-zhixian");

    /// <summary>The level that a task asks of the role; a later condition replaces an earlier one. Once it is taken, whoever lives again
    /// has that behind him.</summary>
    public static string LevelText(Role role, TaskDefine task)
    {
        var logic = Singleton<TaskLogic>.Instance;
        return task.condition.FindLast(c => c.level >= 1 || c.trans >= 1) is { } c
            && !(role.roleAttr.trans > c.trans && logic.CheckOnTask(logic.GetTaskGroup(task.ID)))
            ? logic.LevelNeeded(c.trans, c.level) : "";
    }

    /// <summary>The stones that whoever hands a task in pays; empty where it costs none.</summary>
    public static string Cost(TaskDefine task) => task.condition.Where(c => c.stone > 0).Sum(c => (long)c.stone) is > 0 and var stones
        ? StringUtil.CurrecyToString(ECurrecyType.Stone, stones) ?? "" : "";

    /// <summary>How many are won of the fights that a task under way asks for, where that isn't just one.</summary>
    public static string Wins(TaskInfo? task)
    {
        if (task?.taskStatus != (long)TaskStatus.ACCEPT)
            return "";
        var data = DataManager.Instance;
        var all = data.GetTaskNpcList(task.taskId)?.time ?? data.GetTaskKillPet(task.taskId).FirstOrDefault()?.petNum ?? 0;
        return all > 1 ? $" {task.taskSchedule}/{all}" : "";
    }

    /// <summary>What lists of tasks begin with, and whether it can be taken: a new level may let the story go on.</summary>
    public static (long Task, bool IsOpen) First(Role role) => role.taskInfos.Values.FirstOrDefault() is { } task
        ? (task.taskId, Singleton<TaskLogic>.Instance.IsOpen(task)) : default;

    /// <summary>What has to be seen of a list that was shown before: the task that the role has taken since, or the first one once the last
    /// that it had taken is over. The list keeps when it was taken.</summary>
    public static long? ToBeSeen(Role role, ref long? last)
    {
        var (before, taken) = (last, role.taskInfos.Values.Where(task => task.taskStatus == (long)TaskStatus.ACCEPT)
            .MaxBy(task => task.acceptTime));
        last = taken?.acceptTime ?? 0;
        return before == null || last == before ? null : last > before ? taken!.taskId : First(role).Task;
    }

    /// <summary>What a tap on a task leads to, where the player might not know: to take it, or to hand in what is done.</summary>
    public static string NextStep(TaskInfo task)
    {
        var (tasks, data) = (Singleton<TaskLogic>.Instance, DataManager.Instance);
        if (tasks.IsOpen(task))
            return Text(TextId.TapToTakeTask);
        var id = task.taskId;
        var hasProgress = data.GetTaskItemList(id).Count + data.GetTaskPetList(id).Count + data.GetTaskKillPet(id).Count > 0;
        return hasProgress && tasks.CheckTaskFinishCondition(id) ? Text(TextId.TapToHandInTask) : "";
    }

    /// <summary>Below a certain level players learn what a tap does on a task under way. Whose pet has yet to grow goes nowhere.</summary>
    public static string ForBeginners(Role role, TaskInfo task) =>
        task.taskStatus == (long)TaskStatus.ACCEPT && role.roleAttr is { trans: 0, level: < Beginners }
            && DataManager.Instance.GetTaskPetList(task.taskId).Count == 0 ? Text(TextId.TapToSetOut) : "";

    public static void Go(Role role, TaskInfo task)
    {
        // Whoever is on his way already would be greeted twice, and the second time ends the first.
        if (Common.m_Configs.GetTaskByID(task.taskId) is not { } row || role.isTransfering)
            return;
        // Whoever is to talk about the task would wait until the player has chosen somebody there.
        GameUIManager.Instance.CloseUI<UIRoleSelectorScreen>();
        if (task.taskStatus == (long)TaskStatus.WAIT)
            Accept(role, row);
        else if (!IsFollowing(role))
        {
            Report(role.roleAttr.rid, row);
            if (HasPets(role, row))
                SetOut(role.roleAttr, row);
        }
    }

    /// <summary>The same with a line that is named by its first step, whichever the role has come to.</summary>
    public static void GoOn(Role role, long first)
    {
        var logic = Singleton<TaskLogic>.Instance;
        if (role.taskInfos.Values.FirstOrDefault(held => logic.GetTaskGroup(held.taskId) == logic.GetTaskGroup(first)) is { } task)
            Go(role, task);
        else if (Common.m_Configs.GetTaskByID(first) is { } row)
            Accept(role, row);
    }

    /// <summary>Leads to who gives the task; says why if it can't be taken yet.</summary>
    public static void Accept(Role role, TaskDefine task)
    {
        if (Singleton<TaskLogic>.Instance.CheckTaskAcceptCondition(task.ID))
            Visit(role, task.startNpc, () => ClientSendProtocolMsg.SendTaskTransfer(task.ID, role.roleAttr.rid));
        else if (!IsFollowing(role))
        {
            var why = Singleton<TaskLogic>.Instance.WhyNotYet(task);
            Note(task.startNpc < 1 ? why : $"{why}\n——{DataManager.Instance.GetNpcNameById(task.startNpc)}");
        }
    }

    /// <summary>To somebody who then speaks to the role. The server brings it there, unless it stands beside him already.</summary>
    public static void Visit(Role role, long npc, Action askServer)
    {
        if (IsFollowing(role))
            return;
        // Whoever fights isn't brought there, and would be greeted when he comes by some day.
        var isFree = role.roleAttr.IsAtPeace;
        var isThere = isFree && IsBeside(role.roleAttr, Common.m_Configs.GetNpcByID(npc));
        if (!isThere && RoleNavigate.IsForbiddenOn(role.roleAttr.map))
        {
            Tip(TextId.NoWayFromThisMap);
            return;
        }

        role.waitRid = isFree ? npc : -1;
        if (isThere)
        {
            CloseWindows();
            Greet(role);
        }
        else
            askServer();
    }

    /// <summary>As a journey to another map does, after which the purses come back.</summary>
    public static void CloseWindows()
    {
        UIRegister.Instance.CloseUI(EUIType.Game);
        if (GameUIManager.Instance.GetUI<UIHomeScreen>() is { } home)
            GameUIManager.Instance.SetCurrency(home);
    }

    /// <summary>Whoever can't go where he likes is told why, and keeps what he has open: an arena's only way out is a window.</summary>
    public static bool IsHeld(Role role)
    {
        var isShutIn = RoleNavigate.IsForbiddenOn(role.roleAttr.map);
        if (isShutIn)
            Tip(TextId.NoWayFromThisMap);
        return isShutIn || IsFollowing(role);
    }

    /// <summary>Whoever follows a team goes where it goes, and is told so.</summary>
    private static bool IsFollowing(Role role)
    {
        if (role.roleAttr.teamStatus != (long)TeamStatus.MEMBER)
            return false;
        Tip(TextId.NotWhileFollowing);
        return true;
    }

    private static bool IsBeside(RoleAttr role, NpcDefine? npc)
    {
        const int near = 2;
        return npc?.map == role.map && role.nowPos is { } now && Math.Max(Math.Abs(npc.x - now.x), Math.Abs(npc.y - now.y)) <= near;
    }

    /// <summary>A task that was taken by a tap goes on with the person to whom the server has brought the role, as soon as
    /// everybody stands on the map.</summary>
    public static void Greet(Role role) => Scheduler.DaleyScheduler(0, () =>
    {
        if (role.waitRid < 1 || !Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.TryGetValue(role.waitRid, out var waiting)
            || !waiting.Alive())
            return;
        role.waitRid = -1;
        EventManager.OtherRoleCreateByAOI.BroadcastMessage(waiting);
    });

    public static void TaskNavigate(long taskId) => RoleNavigate.Instance.TaskNavigate(taskId);

    /// <summary>1: a pet of the family is good enough; 0: one is there but too weak, and the player was told; 2: there is none.</summary>
    public static int HasPet(long rid, taskCondition needs, MonsterDNADefine family)
    {
        foreach (var petId in family.petID)
        {
            if (CountOf(rid, petId, 0, needs) >= Math.Max(1, needs.petNum))
                return 1;
            if (IsTooWeak(rid, petId, 0, needs))
                return 0;
        }

        return 2;
    }

    private static void Report(long rid, TaskDefine task)
    {
        foreach (var item in task.waitItem)
            ClientSendProtocolMsg.SendTaskwaitThingCheck(item.itemId, AnItem, rid);
        if (task.waitPet?.petId > 0)
            ClientSendProtocolMsg.SendRoleModifyFlag(task.waitPet.petId, APet, rid);
    }

    /// <summary>The first condition that names a pet decides; the handbook shows one that is missing, unless the way leads to it.</summary>
    private static bool HasPets(Role role, TaskDefine task)
    {
        if (!TaskLogic.IsForAGrownPet(task))
            return true;
        var needs = task.condition.First(c => c.petImage > 0 || c.petId > 0 || c.petDna > 0);
        var rid = role.roleAttr.rid;
        if (CanReheat(role, needs))
        {
            GameUIManager.Instance.OpenUI<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Pet, -1), true);
            return false;
        }

        if (needs.petImage <= 0 && needs.petId <= 0)
        {
            if (Common.m_Configs.GetMonsterDNAByID(needs.petDna) is not { } family)
                return true;
            var answer = HasPet(rid, needs, family);
            if (answer == 2)
                ShowMissing(rid, family.petID.ElementAtOrDefault(family.priority), [.. family.petID]);
            return answer == 1;
        }

        if (CountOf(rid, needs.petId, needs.petImage, needs) >= Math.Max(1, needs.petNum))
            return true;
        var kind = needs.petId > 0 ? needs.petId : KindLike(needs.petImage);
        if (role.petInfos.Values.Where(pet => pet.petId == kind).MaxBy(pet => (pet.trans, pet.level)) is { } eldest
            && eldest.trans < needs.petTrans && PetLogic.LevelToBeginAnew(eldest.trans) is { } level)
        {
            if (eldest.level < level)
                Tip(TextId.PetMayBeginAnewAt, Singleton<PetLogic>.Instance.GetPetName(eldest), level);
            return eldest.level >= level;                                  // who waits for it also lets it begin anew
        }

        if (!IsTooWeak(rid, needs.petId, needs.petImage, needs))
            ShowMissing(rid, kind, [kind]);
        return false;
    }

    /// <summary>The handbook tells where they live, and the server if one of them lies in a depot.</summary>
    private static void ShowMissing(long rid, long kind, List<long> allThatServe)
    {
        allThatServe.ForEach(pet => ClientSendProtocolMsg.SendTaskwaitThingCheck(pet, APet, rid));
        UITool.OpenUIPetDetailsScreen(kind, null);
    }

    /// <summary>Whether all that is missing is that the player heats a pet again, for which everything is there.</summary>
    private static bool CanReheat(Role role, taskCondition needs)
    {
        var owned = role.Belongings;
        return needs.reheatTimes > 0 && !owned.HasPetsForTask(needs)
            && owned.PetsForTaskOnceHeated(needs).Any(pet => UIHuiLuScreen.HasThings(pet, owned));
    }

    private static int CountOf(long rid, long petId, long image, taskCondition needs) =>
        Singleton<PetLogic>.Instance.GetPetCountByImageId(petId, image, needs.petLevel, needs.petTrans, needs.petPoint, 0, rid);

    private static bool IsTooWeak(long rid, long petId, long image, taskCondition needs)
    {
        if (Singleton<PetLogic>.Instance.GetPetCountByImageId(petId, image, 1, 0, 0, 0, rid) < 1)
            return false;
        var name = DataManager.Instance.GetPetNameById(petId > 0 ? petId : KindLike(image));
        if (Singleton<PetLogic>.Instance.GetPetCountByImageId(petId, image, needs.petLevel, needs.petTrans, 0, 0, rid) > 0)
            Tip(TextId.PetScoreNeeded, name, needs.petPoint);
        else
            Tip(TextId.PetLevelNeeded, needs.petTrans, Math.Max(1, needs.petLevel), name);
        return true;
    }

    /// <summary>The kind in the handbook that looks like this.</summary>
    private static long KindLike(long image) =>
        Common.m_Configs.PetData.SelectMany(group => group.PetId)
            .FirstOrDefault(kind => Common.m_Configs.GetMonsterByID(kind)?.imageId == image);

    private static void SetOut(RoleAttr role, TaskDefine task)
    {
        if (task.IsNavigation && !IsBeside(role, Common.m_Configs.GetNpcByID(task.endNpc)))
            Ask(Text(TextId.AskToSetOut), () => TaskNavigate(task.ID), EBoxStyle.Yes);
        else
            TaskNavigate(task.ID);
    }
}
