/*
 * Holds what the client shows and knows against the server's world once a disturbance has settled.
 * `Check` gives the sight and the data of both roles a few seconds to agree, then looks for the
 * lasting windows, and last clicks the ground to see whether the player can still walk.
 * Comparisons answer null for agreement and otherwise a text naming the difference, so `??` stops
 * at the first fault. `Calm` calls `WhatIsShownOtherwise` before it closes the windows, as there
 * would be nothing left to compare afterwards.
 */
using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using Client;
using Engine;
using SprotoType;

namespace Benchmarks;

// Whether the client shows what the server has.
public sealed partial class Interrupter
{
    /// <summary>How the figure moves is the client's own business, and its place is compared with the figure.</summary>
    private static readonly string[] _ofFigure =
        [nameof(RoleAttr.isWarp), nameof(RoleAttr.nowPos), nameof(RoleAttr.targetPos), nameof(RoleAttr.action), nameof(RoleAttr.dir)];

    /// <summary>
    /// Matches a field whose value is empty, with the comma behind it: `{"a":0,"b":[{},{}],"c":5}`
    /// becomes `{"c":5}`.
    /// </summary>
    [GeneratedRegex("""
        "\w+":(""|0|false|null|\[[{},]*\]|\{\}),?
        """)]
    private static partial Regex Nothing { get; }

    private string? Check()
    {
        // The lambda leaves its latest finding here, so when four seconds run out the caller gets
        // the last difference, not the first.
        string? fault = null;
        // Others are on their way, and so may be what the server has just told.
        if (!Until(4, () => (fault = WhatIsSeenOtherwise() ?? WhatIsKnownOtherwise(Me) ?? WhatIsKnownOtherwise(Other)) == null))
            return fault;
        // `_resident` was taken when both roles had just entered the game; a name missing now
        // means that a lasting window was lost.
        if (_resident.Except(GameUIManager.Instance.uiContainer.Keys).ToList() is { Count: > 0 } gone)
            return $"misses {string.Join(' ', gone)}";
        // Comes last because it moves the role and closes windows, which would disturb the
        // comparisons above.
        return CanWalk() ? null
            : $"can't walk: status {Singleton<Role>.Instance.roleAttr.status}, transfering {Singleton<Role>.Instance.isTransfering}, "
            + $"open {string.Join(' ', GameUIManager.Instance.uiContainer.Keys)}";
    }

    private string? WhatIsSeenOtherwise()
    {
        var (role, map) = (Player.Role, Singleton<MapLogic>.Instance);
        // The map goes first: cells and neighbours can only be compared when both sides mean the
        // same map.
        if (map.m_LastMap != role.map)
            return $"sees map {map.m_LastMap} and is on {role.map}";
        if (Wrong(role) is { } place)
            return place;
        // Static NPCs and figures no longer alive are left out before the two sets of role numbers
        // are compared.
        var seen = AOIHandler.Instance.m_OtherRoleScriptMaps.Where(o => o.Value.Alive() && !o.Value.m_Role.isStaticNpc)
            .Select(o => o.Key).ToHashSet();
        var there = _world.People.Around(Player).roleAttr!.Select(other => other.rid).ToHashSet();
        if (seen.SetEquals(there))
            return Misplaced();
        var (missed, ghosts) = (string.Join(' ', there.Except(seen)), string.Join(' ', seen.Except(there)));
        return $"doesn't see {missed}, sees {ghosts} who aren't there";
    }

    private static string? Wrong(RoleAttr role)
    {
        var (at, now) = (Figure!.m_curPos, role.nowPos);
        // Both the cell the figure counts itself on and the place where it is drawn must fit. A
        // text that names the same cell twice therefore means that only the drawing is off.
        var isThere = at == new Vector2(now.x, now.y)
            && Vector3.Distance(Figure.Node.Position, Singleton<MapLogic>.Instance.MapToWorld(now.x, now.y)) < 0.01;
        return isThere ? null : $" stands on {at.X},{at.Y} and not on {now.x},{now.y}";
    }

    /// <summary>Somebody who has come to rest and is seen elsewhere. Those who follow are drawn behind their leader.</summary>
    private string? Misplaced() => _world.People.Around(Player).roleAttr!
        .Where(other => other.teamStatus != (long)TeamStatus.MEMBER
            && (other.nowPos.x, other.nowPos.y) == (other.targetPos.x, other.targetPos.y))
        .Select(other => (Role: other, Figure: AOIHandler.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(other.rid)))
        .Where(other => other.Figure is { } figure && !figure.IsOverSceen()
            && figure.m_curPos != new Vector2(other.Role.nowPos.x, other.Role.nowPos.y))
        .Select(other => $"sees {other.Role.name} on {other.Figure!.m_curPos} and not on {other.Role.nowPos.x},{other.Role.nowPos.y}")
        .FirstOrDefault();

    /// <summary>Clicks the ground here and there round the figure.</summary>
    private bool CanWalk()
    {
        foreach (var (x, y) in Around(4))
        {
            var to = (X: Player.Role.nowPos.x + x, Y: Player.Role.nowPos.y + y);
            var point = Singleton<MapLogic>.Instance.MiddleOf(to.X, to.Y);
            // Passes over closed ground, ways to other maps, and cells near somebody: one step
            // aslant is 1.41 away and is skipped, two steps straight are 2 and will do.
            if (_world.GroundOf(Player.Role.map)?.IsOpen(to.X, to.Y) != true || IsWarp(to)
                || AOIHandler.Instance.m_OtherRoleScriptMaps.Values.Any(other => Vector2.Distance(other.m_curPos, new(to.X, to.Y)) < 2))
                continue;
            _window.Press(CameraMgr.Instance.TileCamera!.ToScreen(point));
            _window.Release();
            var from = Player.Walk.At;
            // The server's place must have changed, or a click without effect would pass for a
            // walk; then the figure must rest where the server has it.
            if (Until(4, () => Player.Walk.At != from && !Figure!.isRoleMoving() && Wrong(Player.Role) == null))
                return true;
            CloseWindows();
        }

        return false;
    }

    /// <summary>
    /// Cells of a square without its middle, column by column from the lowest corner and not by
    /// distance. `Around(1)` gives 8, beginning with (-1,-1); `Around(4)` gives 80.
    /// </summary>
    private static IEnumerable<(int X, int Y)> Around(int cells)
    {
        var reach = Enumerable.Range(-cells, 2 * cells + 1).ToList();
        return reach.SelectMany(x => reach.Select(y => (x, y))).Where(step => step != (0, 0));
    }

    /// <summary>Also of the role that isn't shown: the player may turn to it at any time.</summary>
    private string? WhatIsKnownOtherwise(long rid)
    {
        var (known, player) = (MultiDataMgr<Role>.GetEx(rid), _world.Players[rid]);
        // Members without a role count as 0 and drop out. Only the numbers are compared, sorted,
        // so the order within a team doesn't matter.
        var team = (known.teamInfos ?? []).Values.Select(member => member.roleAttr?.rid ?? 0).Where(member => member > 0);
        List<string> wrong =
        [
            .. Apart(known.roleAttr, player.Role),
            .. Apart("thing", known.itemInfos, player.Items),
            .. Apart("pet", known.petInfos, player.Pets),
            .. Apart("task", known.taskInfos, player.Tasks),
            .. team.Order().SequenceEqual((player.Team ?? []).Select(member => member.Role.rid).Order()) ? Array.Empty<string>() : ["team"],
        ];
        return wrong.Count == 0 ? null : $"knows otherwise of {(rid == Me ? "the role" : "the other role")}: {string.Join(", ", wrong)}";
    }

    /// <summary>
    /// The encoded bytes decide whether an entry is reported, and one that a side lacks is reported
    /// too. The fields listed behind its number only explain the difference.
    /// </summary>
    private static IEnumerable<string> Apart<T>(string what, Dictionary<long, T> known, Dictionary<long, T> there)
        where T : SprotoTypeBase, new() =>
        known.Keys.Union(there.Keys)
            .Where(number => !known.TryGetValue(number, out var one) || !there.TryGetValue(number, out var other)
                || !one.encode().AsSpan().SequenceEqual(other.encode()))
            .Select(number =>
                $"{what} {number} {string.Join(' ', Apart(known.GetValueOrDefault(number), there.GetValueOrDefault(number)))}");

    /// <summary>The fields that differ, each as the client has it and as the server has it.</summary>
    private static IEnumerable<string> Apart<T>(T? known, T? there) where T : SprotoTypeBase, new() =>
        typeof(T).GetProperties().Where(field => field.CanWrite && !_ofFigure.Contains(field.Name)
                && (known == null || there == null || !Equals(field.GetValue(known), field.GetValue(there))))
            .Select(field => (Known: Text(field, known), There: Text(field, there))).Where(texts => texts.Known != texts.There)
            .Select(texts => $"{texts.Known} for {texts.There}");

    /// <summary>A field as it travels. What is empty counts like what isn't there.</summary>
    private static string Text<T>(PropertyInfo field, T? record) where T : SprotoTypeBase, new()
    {
        if (record == null)
            return "none";
        // The field is copied alone into a fresh record, so that the text holds nothing of its
        // neighbours.
        var alone = new T();
        field.SetValue(alone, field.GetValue(record));
        var text = SprotoJson.Write(alone);
        // Repeats until nothing changes, since removing an inner field can empty the outer one:
        // `{"a":{"b":0}}` becomes `{"a":{}}`, then `{}`. The second replacement drops the comma
        // left by a removed last field.
        for (var before = ""; before != text;)
        {
            before = text;
            text = Nothing.Replace(text, "").Replace(",}", "}", StringComparison.Ordinal);
        }

        return text;
    }

    private string? WhatIsShownOtherwise()
    {
        Pass(1);
        // Evaluated lazily: windows after the first with a fault aren't compared any more.
        return Reopening.Opened.Where(window => !window.isClosing).Select(window => Reopening.Compare(window, Pass))
            .FirstOrDefault(fault => fault != null);
    }

    private void CloseWindows()
    {
        var windows = GameUIManager.Instance;
        // The names are gathered in a list before the first window closes, because closing may
        // change the container they are read from.
        windows.uiContainer.Keys.Except(_resident).Except([nameof(UIGuangHuanMesScreen)]).ToList().ForEach(windows.CloseUI);
        Pass(0.5);
        // A new aura is offered again and again, until the player has answered.
        if (windows.GetUI<UIGuangHuanMesScreen>() is { ctrl: UIGuangHuanMesCtrl offer })
        {
            Pass(1);
            _window.Click(offer.btnNo.Node);
            Pass(0.5);
        }
    }

    /// <summary>
    /// Map and cell make one key: map 101 with cell 12,7 gives 101012007. `Warp` builds the same
    /// key.
    /// </summary>
    private bool IsWarp((long X, long Y) cell) =>
        _world.Tables.GetMapWarpByID(Player.Role.map * 1_000_000 + cell.X * 1000 + cell.Y) != null;
}
