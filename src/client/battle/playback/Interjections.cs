using static Client.Fighters;

namespace Client;

/// <summary>Fighters who speak or call others in the middle of a battle.</summary>
public class Interjections(BattleSeqEvent turn) : TurnPart(turn)
{
    /// <summary>All whom the step hits, also those who have been dealt with.</summary>
    private List<DamgeInfo> _hit = [];

    internal void BeginStep() => _hit = [.. Hits.Select(d => d.m_DefenseDamageInfo)];

    /// <summary>Plays the next event of the step. Its end asks again, so that all are played before the step is over.</summary>
    public bool CheckMonsterEvent()
    {
        foreach (var happened in _hit.SelectMany(d => d.m_AllEventInfos.OrEmpty()))
        {
            if (happened.eventId > 0 && Common.m_Configs.GetMonsterEventByID((int)happened.eventId) is { dialogID: > 0 } line
                && Figure(happened.triggerNo) is { Node.ActiveInTree: true } speaker)
            {
                happened.eventId = 0;
                speaker.PlayDialog(line.dialogID, Lead(MonsterCallCallback).Invoke);
                return true;
            }

            if (happened.callInfo is { roleAttr: not null } call)
            {
                happened.callInfo = null;
                if (ExcuteCallOneBattleRole(call))
                    return true;
            }
        }

        return false;
    }

    public bool CheckMonsterCall()
    {
        foreach (var calls in _hit.Select(d => d.m_MonsterCallInfo).Where(calls => calls?.Count > 0))
        {
            foreach (var (place, call) in calls!.Where(c => Go(c.Key) == null).ToList())
            {
                calls!.Remove(place);
                if (call.battleRoleInfo != null && ExcuteCallOneBattleRole(call.battleRoleInfo))
                    return true;
            }
        }

        return false;
    }

    private void MonsterCallCallback() => NextSeq();

    /// <summary>Whether somebody came: the place may be taken, or the record may describe nobody.</summary>
    private bool ExcuteCallOneBattleRole(BattleRoleInfo info)
    {
        var place = info.rolePos;
        if (Go(place) != null || Singleton<BattleLogic>.Instance.NewRoleFromBattleRoleInfo(info) is not { } role)
            return false;
        var figure = PutInto(role, place, callBattlePos: -1);
        if (BattleScene.Instance.m_callBattleRoleInfos.GetValueOrDefault(place) is { } first)
            figure.CacheRoleInfo(first);
        figure.PlayCallEffect(Lead(MonsterCallCallback).Invoke);
        return true;
    }

    internal static RoleBattleEvent PutInto(Role role, long place, int callBattlePos)
    {
        var scene = BattleScene.Instance;
        var figure = BattleRolePoolMange.Instance.getRoleBattleGo(place);
        figure.Node.SetParent(GameObjectMgr.BattleRoleGoRoot);
        scene.m_battleRoleGo[place] = figure.Node;
        scene.m_roleInfos[place] = role;
        role.battleTargetPos = Singleton<BattleLogic>.Instance.CacleBattleRolePosition(place, false);
        figure.Init(place, clone: false, isInitPos: false, callBattlePos, roleImageId: 0);
        figure.ShowHp(false);                                              // as of all others while a turn is played
        return figure;
    }
}
