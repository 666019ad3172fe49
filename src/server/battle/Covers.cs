using static SprotoType.Battle_BattleCmdSeq.request;

namespace Server;

/// <summary>What skills raise over the field, in front of a side or around one fighter.</summary>
internal sealed class Covers
{
    /// <summary>It lasts for some turns; its power is in percent.</summary>
    private readonly record struct Cover(skillRaises Kind, long Power, long Turns)
    {
        public Cover Aged => Turns > 1 ? this with { Turns = Turns - 1 } : default;
    }

    private const int MostKeptOff = 80;

    /// <summary>The element of the field, and the barriers of both sides.</summary>
    private Cover _field, _above, _below;

    public void Raise(Fighter actor, Fighter target, Magic magic)
    {
        var cover = new Cover(magic.Work.raises, (long)(100 * magic.Power), magic.Work.turns);
        if (cover.Kind == skillRaises.shield)
            target.Shield = Math.Max(target.Shield, (long)(magic.Power * actor.Attack));
        else if (cover.Kind is skillRaises.wall or skillRaises.veil)
            (_above, _below) = actor.IsBelow ? (_above, cover) : (cover, _below);
        else if (cover.Kind != skillRaises.nothing)
            _field = cover;
    }

    /// <summary>Nobody commands by what has just ended: the last step of the turn already shows what is left.</summary>
    public void Age(BattleSequence? last)
    {
        if (!IsAnyRaised)
            return;
        _field = _field.Aged;
        _above = _above.Aged;
        _below = _below.Aged;
        last?.skillInfo!.Take(All);
    }

    /// <summary>Whether somebody has that already, or stands behind it or on it.</summary>
    public bool IsRaised(skillRaises kind, Fighter f) => kind switch
    {
        skillRaises.nothing => false,
        skillRaises.shield => f.Shield > 0,
        _ => kind == _field.Kind || kind == (f.IsBelow ? _below : _above).Kind,
    };

    /// <summary>How much stronger a blow is on a field of its own element, in percent.</summary>
    public long BoostOf((long Earth, long Water, long Fire, long Wind) element) => _field.Power * (_field.Kind switch
    {
        skillRaises.earth => element.Earth,
        skillRaises.water => element.Water,
        skillRaises.fire => element.Fire,
        skillRaises.wind => element.Wind,
        _ => 0,
    }) / 100;

    public long LeftBehindBarrier(Fighter target, long damage, BattleDamage type)
    {
        var barrier = target.IsBelow ? _below : _above;
        return barrier.Kind == (type == BattleDamage.PHYSICAL ? skillRaises.wall : skillRaises.veil)
            ? damage - damage * Math.Min(MostKeptOff, barrier.Power) / 100 : damage;
    }

    /// <summary>What is left of a blow behind the barrier of a side, and then of its target's own shield.</summary>
    public long LeftOf(Fighter target, long damage, BattleDamage type, BattleDamageInfo hit)
    {
        damage = LeftBehindBarrier(target, damage, type);
        var absorbed = Math.Min(target.Shield, damage - 1);
        if (absorbed <= 0)
            return damage;
        target.Shield -= absorbed;
        hit.flag |= (long)BattleFlag.SHIELD;
        return damage - absorbed;
    }

    /// <summary>As clients show it. Each step says it anew; where it says nothing, there is none.</summary>
    public BattleSceneInfo Shown => IsAnyRaised ? All : new();

    private bool IsAnyRaised => (_field, _above, _below) != default;

    public BattleSceneInfo All => new()
    {
        battleField = (long)_field.Kind,
        battleFieldPower = _field.Power,
        battleFieldTurn = _field.Turns,
        upborderType = BorderOf(_above),
        upborderPower = _above.Power,
        upborderTurn = _above.Turns,
        downborderType = BorderOf(_below),
        downborderPower = _below.Power,
        downborderTurn = _below.Turns,
    };

    private static long BorderOf(Cover barrier) => (long)(barrier.Kind switch
    {
        skillRaises.wall => BattleBorder.PHYSICAL,
        skillRaises.veil => BattleBorder.MAGIC,
        _ => BattleBorder.NONE,
    });
}
