using Client;
using Data;
using Server;

namespace Benchmarks;

// Whether the player is told what has happened, and nothing else.
public sealed partial class Interrupter
{
    /// <summary>Each sentence that tells why somebody is alone.</summary>
    private static readonly TextId[] _ofTeams =
    [
        TextId.LeftTeam, TextId.TeamDissolved, TextId.SentOutOfTeam, TextId.TeamWentOn, TextId.LeaderLeft, TextId.JoinedTeam,
        TextId.YouLeftTeam, TextId.YouWereSentOutOfTeam, TextId.YouLeadOnceLeft, TextId.YouJoinedTeam,
    ];

    private readonly List<string> _told = [];
    private readonly Dictionary<long, Dictionary<long, long>> _held = [];
    private readonly HashSet<long> _gained = [];
    private bool _hadCompany, _hasTurned = true, _mayCompare;

    /// <summary>Something to lose, so that a login has something to tell.</summary>
    private void Furnish(Player player)
    {
        const long cloudSheep = 1015;
        foreach (var row in _world.Tables.Item.Where(row => row is { overlay: > 1, bind: 0 }).Take(3))
            _world.Bag.Give(player, row.ID, 2);
        _world.Pets.Give(player, _world.Tables.GetMonsterByID(cloudSheep)!, 1);
    }

    /// <summary>Much happens while a line is lost.</summary>
    private void GoOn(Player player)
    {
        NoteGains();
        player.Role.stone += 100;
        var things = player.Items.Values.Where(item => item.itemStorge == (long)SprotoType.ItemStorge.BAG).ToList();
        if (things.Count > 3)
            _world.Bag.Take(player, things[0], 1);
        else
            Furnish(player);
        if (player.Pets.Values.FirstOrDefault(pet => pet.status == (long)SprotoType.PetStatus.REST) is { } resting && player.Pets.Count > 3)
            _world.Pets.Release(player, resting);
        NoteGains();
    }

    private void Remember()
    {
        _told.Clear();
        NoteGains();
        // What the other role has gained is told once it is shown.
        if (_hasTurned)
            _gained.Clear();
        (_hadCompany, _hasTurned) = (false, false);
    }

    /// <summary>Also of what is lost again later, or was lost before.</summary>
    private void NoteGains()
    {
        foreach (var rid in _lines.Keys)
        {
            var (before, now) = (_held.GetValueOrDefault(rid, []), Holdings(_world.Players[rid]));
            _gained.UnionWith(now.Keys.Where(kind => now[kind] > before.GetValueOrDefault(kind)));
            _held[rid] = now;
        }
    }

    /// <summary>Things by their kind, pets by their number below zero.</summary>
    private static Dictionary<long, long> Holdings(Player player) =>
        player.Items.Values.GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.overlay))
            .Concat(player.Pets.Values.Select(pet => KeyValuePair.Create(-pet.uniqueIndex, 1L))).ToDictionary();

    private string? WhatIsToldOtherwise()
    {
        _gained.Add(TreasureMap);                                          // dug up again meanwhile
        var (thing, pet) = (Beginning(TextId.GainedItems), Beginning(TextId.GainedPet));
        foreach (var line in _told.Select(LanguageUtil.InOwnScript))
        {
            var isOfPet = line.StartsWith(pet, StringComparison.Ordinal);
            if ((isOfPet || line.StartsWith($"{thing}<link", StringComparison.Ordinal)) && !_gained.Any(key => isOfPet ? key < 0
                : key > 0 && line.Contains(DataManager.Instance.GetItemNameById(key), StringComparison.Ordinal)))
                return $"is told what isn't so: {line}";
        }

        return _hadCompany && Player.Team is not { Count: > 1 } && !Array.Exists(_ofTeams, IsTold) ? "is alone and isn't told why" : null;
    }

    /// <summary>What stands before the first value.</summary>
    private static string Beginning(TextId text) => Prompts.Text(text).Split('{')[0];

    private bool IsTold(TextId text)
    {
        var parts = Prompts.Text(text).Split("{0}");
        return _told.Select(LanguageUtil.InOwnScript)
            .Any(line => Array.TrueForAll(parts, part => line.Contains(part, StringComparison.Ordinal)));
    }
}
