namespace Client;

// What the role has gained and lost.
public partial class GameMainHandler
{
    private const string ItemColor = "#69B0FF", PetColor = "#20FCF9";
    private const float Aftermath = 1;

    private readonly List<(TextId Id, long By, string Text)> _changes = [];
    private readonly ChangeSummary _summary = new();
    private double _leveledAt = double.NegativeInfinity;

    /// <summary>Tells what has changed since the role's last record, in a fixed order.</summary>
    public void NotifyMessage(Role role)
    {
        if (!role.loginOk || role.m_BeforeRole?.roleAttr is not { } old)
            return;

        var now = role.roleAttr;
        // Each day begins with none.
        var wasActive = old.active?.day == now.active?.day ? NetDataManager.Instance.GetRoleActiveTime(old) : 0;
        var isActive = NetDataManager.Instance.GetRoleActiveTime(now);
        // What a battle leaves is the sum of its wounds and spells and of the rest after them.
        var isHealed = old.status != (long)RoleStatus.BATTLE;

        Rose(now.stone - old.stone, TextId.GainedStones, RewardType.STONE);
        if (now.hp != old.hp)
            EventManager.OnRoleHpChange.BroadcastMessage(now.rid);
        if (isHealed)
            Rose(Restored(old.hp, old.hpMax, now.hp, now.hpMax), TextId.RestoredLife);
        if (now.mp != old.mp)
            EventManager.OnRoleMpChange.BroadcastMessage(now.rid);
        if (isHealed)
            Rose(Restored(old.mp, old.mpMax, now.mp, now.mpMax), TextId.RestoredMana);
        Rose(now.cashPoint - old.cashPoint, TextId.GainedPoints);
        if (now.isAuto != old.isAuto)
        {
            var change = now.isAuto == 1 ? TextId.AutoBattleOn : TextId.AutoBattleOff;
            // The others still wait for commands.
            if (Role.hadLoginRid.Count > 1)
                Say(TextId.CommandOfRole, StringUtil.TypedName(now.name), LanguageUtil.InBothScripts(change));
            else
                Say(change);
            EventManager.OnRoleAutoBattleChange.BroadcastMessage(now.rid);
        }

        Rose(now.gold - old.gold, TextId.GainedGold, RewardType.GOLD);
        Rose(now.denar - old.denar, TextId.GainedDiamonds, RewardType.DENAR);
        Rose(now.lockDenar - old.lockDenar, TextId.GainedBoundDiamonds, RewardType.LOCK_DENAR);
        Rose(now.springCount - old.springCount, TextId.GainedSpringVisits);
        Rose(isActive - wasActive, TextId.GainedActivePoints, RewardType.ACTIVE);
        Rose(now.guildDedicationPoint - old.guildDedicationPoint, TextId.GainedContribution);
        SayTime(now.offLineTime - old.offLineTime, TextId.GainedIdleTime);
        SayEnd(old.monthCardTime, now.monthCardTime, TextId.MonthCardRuns);
        SayEnd(old.jiCardTime, now.jiCardTime, TextId.SeasonCardRuns);
        if (now.warOrder?.level > old.warOrder?.level)
            Say(Edition.Is("_dlm") ? TextId.WarOrderRoseHere : TextId.WarOrderRose, now.warOrder.level);
        if (now.vip?.level > old.vip?.level)
            Say(TextId.VipRose, now.vip.level);

        // The news of a defeat names what it has cost.
        if (isHealed || now.status == (long)RoleStatus.BATTLE)
            Rose(old.stone - now.stone, TextId.SpentStones);
        Rose(old.gold - now.gold, TextId.SpentGold);
        Rose(old.denar - now.denar, TextId.SpentDiamonds);
        Rose(old.lockDenar - now.lockDenar, TextId.SpentBoundDiamonds);
        Rose(old.cashPoint - now.cashPoint, TextId.SpentPoints);
        Rose(old.guildDedicationPoint - now.guildDedicationPoint, TextId.LostContribution);
        SayTime(old.offLineTime - now.offLineTime, TextId.LostIdleTime);
        Rose(wasActive - isActive, TextId.SpentActivePoints);

        if (TellsExperience)
            Rose(now.exp - old.exp, now.level != old.level ? TextId.GainedLevel : TextId.GainedExperience);
        Rose(now.hpReserve - old.hpReserve, TextId.RestoredLife);
        Rose(now.mpReserve - old.mpReserve, TextId.RestoredMana);
        if (now.status != 1)
        {
            Changed(now.physicalAttack - old.physicalAttack, TextId.AttackRaised);
            Changed(now.physicalDefense - old.physicalDefense, TextId.DefenceRaised);
            Changed(now.agile - old.agile, TextId.AgilityRaised);
            Changed(now.hpMax - old.hpMax, TextId.LargestLifeRaised);
            Changed(now.mpMax - old.mpMax, TextId.LargestManaRaised);
        }

        if ((now.bornMap, now.bornX, now.bornY) != (old.bornMap, old.bornX, old.bornY))
            Say(TextId.RecordPlaceSet, Place(now.bornMap), now.bornX, now.bornY);
        if (old.name is { Length: > 0 } formerly && now.name != formerly)
            Say(TextId.RenamedTo, formerly, now.name ?? "");
        SayPages(old.bagNum, now.bagNum, TextId.BagHasPlaces);
        SayPages(old.itemDepotPlace, now.itemDepotPlace, TextId.DepotHasPages);
        SayPages(old.petDepotPlace, now.petDepotPlace, TextId.PetDepotHasPages);
        // All roles hear of those that they share.
        if (now.rid == Role.realCurLoginRid)
        {
            SayPages(old.pItemDepotPlace, now.pItemDepotPlace, TextId.PublicDepotHasPages);
            SayPages(old.pPetDepotPlace, now.pPetDepotPlace, TextId.PublicPetDepotHasPages);
        }

        if (now.rideLevel != old.rideLevel)
            Say(TextId.RidingLevelIs, now.rideLevel);
        // The mark on his picture is small, and the next master is not.
        if (now.level > old.level && now.potentialPoint >= RolePoints.Many)
            Say(TextId.PointsWait, now.potentialPoint);
        foreach (var feature in ModuleManager.Instance.OpenedBy(old, now))
            Say(TextId.FeatureOpened, LanguageUtil.InBothScripts(feature));
        foreach (var (cave, gate) in ModuleManager.CavesOpenedBy(old, now))
            Say(TextId.CaveOpened, cave.Name, Place(gate.map), RichTextUtils.LinkTo(RichTextLinkSet.Person, gate.ID));
        TellChanges();
    }

    /// <summary>Whoever has bought something as his line broke would otherwise buy it again.</summary>
    private void TellWhatCameMeanwhile(Role role, long rid)
    {
        var before = role.AtLoss;
        (role.AtLoss, role.FoughtAtLoss) = (null, null);
        if (before == null || !TellsGainsOf(rid))
            return;
        role.FoughtAtLoss = before.WasFighting;
        var items = before.ItemsSince(TimeUtil.Instance.UnifiedStandardTimeSeconds);
        ItemInfoResponse([.. items[true]], [.. items[false]], rid);
        TellOfPets(before.NewPets, before.LostPets);
        TellOfChanges([.. before.Lessons], rid);
        foreach (var (pet, skill, level) in before.NewSkills)
            ShowTip(Learnt(pet, skill, level, rid));
        foreach (var mount in before.NewMounts)
        {
            if (Common.m_Configs.Ride.Find(row => row.rule == mount) is { } row)
                ShowTip(Text(TextId.GainedMount, DataManager.Instance.GetRideShowName(row.ID)));
        }

        role.m_BeforeRole = before.Then();
        NotifyMessage(role);
    }

    /// <summary>Outside battles, in which all fight for the same, also of a role for which the player does something in a window.</summary>
    private static bool TellsGainsOf(long rid) =>
        rid == Role.realCurLoginRid || !IsBattleShown && ClientReceiveProtocolMsg.IsSeen(rid);

    /// <summary>A role fights by itself while the player reads in a window: what it wins doesn't come between.</summary>
    internal static bool IsFightBehindWindow =>
        !IsBattleShown && MultiDataMgr<Role>.GetEx(Common.dispatchRid).roleAttr.status == (long)RoleStatus.BATTLE
            && GameUIManager.Instance.IsMapCovered;

    private static UICurrencyFlyScreen? Fly =>
        IsBattleShown || IsFightBehindWindow ? null : GameUIManager.Instance.GetUI<UICurrencyFlyScreen>();

    private static string Place(long map) =>
        Common.m_Configs.GetMapNameByID((int)map) is { } row ? LanguageUtil.InBothScripts(row.mapName) : "";

    private void Say(TextId text, params object[] values) => _changes.Add((text, 0, LanguageUtil.InBothScripts(text, values)));
    private void SayAmount(TextId text, long by) => _changes.Add((text, by, LanguageUtil.InBothScripts(text, by)));

    /// <summary>The chat has all that has changed, in one record or several. Of a new
    /// level the screen tells nothing but the level, and what it opens.</summary>
    private void TellChanges()
    {
        var isNewLevel = _changes.Exists(change => change.Id == TextId.GainedLevel);
        // After a battle the figure itself shows it, as soon as it is in sight.
        var isStillToCome = isNewLevel && !CameraMgr.Instance.IsMapNear;
        foreach (var (id, by, text) in _changes)
            SumUp(text, id, by, isOnScreen: id is TextId.FeatureOpened or TextId.CaveOpened or TextId.PointsWait
                || (isNewLevel ? id == TextId.GainedLevel && !isStillToCome : Clock.Now > _leveledAt + Aftermath));
        if (isStillToCome)
            _summary.Add(Text(TextId.GainedExperience, _changes.Find(change => change.Id == TextId.GainedLevel).By));

        if (isNewLevel)
            _leveledAt = Clock.Now;
        _changes.Clear();
    }

    /// <summary>What only grows along with the most that one can have isn't restored.</summary>
    private static long Restored(long old, long oldMost, long now, long nowMost) => Math.Min(now - old, oldMost - old - (nowMost - now));

    private void Rose(long by, TextId text, RewardType fly = RewardType.NONE)
    {
        if (by <= 0)
            return;
        SayAmount(text, by);
        if (fly != RewardType.NONE)
            Fly?.ShowCurrencyFly((int)fly, by);
    }

    private void SayPages(long before, long now, TextId text)
    {
        if (now != before)
            Say(text, now);
    }

    private void SayTime(long seconds, TextId text)
    {
        if (seconds > 0)
            Say(text, StringUtil.Hours(seconds));
    }

    private void SayEnd(long before, long now, TextId text)
    {
        if (now > before)
            Say(text, TimeUtil.ConvertUnixTimeToString(now, noMin: true));
    }

    /// <summary>The text of a fall follows that of a rise.</summary>
    private void Changed(long by, TextId text)
    {
        if (by != 0)
            SayAmount(by > 0 ? text : text + 1, by);
    }

    private void ItemInfoResponse(List<ItemAddInfo>? added, List<ItemAddInfo>? deleted, long rid)
    {
        if (!MultiDataMgr<Role>.GetEx(rid).loginOk || !TellsGainsOf(rid))
            return;
        // Things may lie in many piles. One that has been split or joined is still all there.
        var (more, fewer) = (Count(added), Count(deleted?.FindAll(item => !item.hasExpired)));
        foreach (var (id, number) in more.Where(kind => fewer.GetValueOrDefault(kind.Key) != kind.Value))
            ShowItem(id, number, TextId.GainedItems, "aItem");
        foreach (var (id, number) in fewer.Where(kind => more.GetValueOrDefault(kind.Key) != kind.Value))
            ShowItem(id, number, TextId.LostItems, "dItem");

        static Dictionary<long, long> Count(List<ItemAddInfo>? items) =>
            items.OrEmpty().GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.itemNum));
    }

    private void ShowItem(long id, long number, TextId text, string kind)
    {
        if (Common.m_Configs.GetItemByID(id) == null)
        {
            Log.Error($"{kind}.itemId:{id}");
            return;
        }

        // Between bag and depot nothing is won or lost. A battle goes on behind the window, and may bring new things.
        if (!IsBattleShown && GameUIManager.Instance.GetUI<UIBagPanelScreen>() is { IsDepotShown: true })
            return;
        ChatLogic.SendToChatMsg(LanguageUtil.InBothScripts(text), new RichTextLinkSet(0, 1, -1, id, ""), number);
        var name = StringUtil.GetItemColor(DataManager.Instance.GetItemNameById(id), ItemColor);
        _summary.Add(Text(text, name, number), text, number, name);
        if (text == TextId.GainedItems)
            Fly?.ShowItemFly(id, (int)number);
    }

    private void OnPetAddDelMessage(Dictionary<long, PetInfo>? added, Dictionary<long, string>? deleted)
    {
        if (Me.loginOk)
            TellOfPets(added, deleted);
    }

    private void OnPetsOfOtherRole(long rid, Dictionary<long, PetInfo> added, Dictionary<long, string> deleted, List<PetInfoChange> changes)
    {
        if (!MultiDataMgr<Role>.GetEx(rid).loginOk || !TellsGainsOf(rid))
            return;
        TellOfPets(added, deleted);
        TellOfChanges(changes, rid);
    }

    private static void TellOfPets(Dictionary<long, PetInfo>? added, Dictionary<long, string>? deleted)
    {
        // What has been put into the depot still belongs to the role. A battle goes on behind the window, and may bring new ones.
        if (!IsBattleShown && GameUIManager.Instance.GetUI<UIPetPanelScreen>() is { IsDepotShown: true })
            return;
        foreach (var pet in added?.Values.ToList() ?? [])
        {
            TellOfPet(TextId.GainedPet, PetLogic.GetBareName(pet));
            Fly?.ShowPetFly(pet.ShownImage);
        }

        foreach (var name in deleted?.Values.ToList() ?? [])
            TellOfPet(TextId.LostPet, name);
    }

    /// <summary>The chat has each of several of a kind.</summary>
    private static void TellOfPet(TextId text, string name)
    {
        var told = LanguageUtil.InBothScripts(text, StringUtil.GetPetColor(name, PetColor));
        Tip(told, inChat: false);
        ChatLogic.SendToChatMsg(told);
    }

    /// <summary>On some servers so much is gained at once that nobody wants to read it.</summary>
    private static bool TellsExperience => Common.m_Configs.GetConfig().btServer != true;

    private void TellOfChanges(List<PetInfoChange> changes, long rid)
    {
        foreach (var change in changes)
        {
            var name = Singleton<PetLogic>.Instance.GetPetName(change.petIndex, rid);
            if (change.addExp != 0 && TellsExperience)
                SumUp(LanguageUtil.InBothScripts(
                    change.isUp ? TextId.PetGainedLevel : TextId.PetGainedExperience, name, change.addExp));
            if (!string.IsNullOrEmpty(change.beforeName))
                Tip(TextId.RenamedTo, change.beforeName, name);
            if (change.allegiance != 0)
                Tip(TextId.LoyaltyChanged, name, change.allegiance);
        }
    }

    private void SumUp(string text, TextId kind = 0, long by = 0, bool isOnScreen = true)
    {
        UITool.ShowRollTipMsgBox(text, isSendToChat: true, isOnScreen: false);
        if (isOnScreen)
            _summary.Add(text, kind, by);
    }

    private void OnPetTrans(List<string> texts) => texts.ForEach(ShowTip);

    private void OnItemEffectsResponse(Other_ItemEffects.request request)
    {
        if (TellsGainsOf(Common.dispatchRid))
            UITool.ShowGetMultItem([.. (request.itemIndexList ?? []).Values
                .Select(item => new ItemAddInfo { itemId = item.itemId, itemNum = item.itemNum })]);
    }

    private void OnPetEffectsResponse(Other_PetEffects.request request)
    {
        var rid = Common.dispatchRid;
        if (TellsGainsOf(rid) && MultiDataMgr<Role>.GetEx(rid).petInfos.TryGetValue(request.petIndex, out var pet))
            UITool.ShowGetPet(pet);
    }

    private void OnGetChatMsg(ChatMsgInfo message)
    {
        if (!message.isRoll)
            return;
        UITool.ShowHideBulletin(true);
        UITool.BulletinString(ChatLogic.GetFinalMsg(message) ?? "");
    }
}
