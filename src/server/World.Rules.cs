using System.Reflection;

namespace Server;

// Which topic answers which request.
public sealed partial class World
{
    private readonly Dictionary<Type, Func<Player, SprotoTypeBase, IEnumerable<SprotoTypeBase>>> _rules = [];

    /// <summary>Why a player may not ask for that now; 0 if he may.</summary>
    private readonly Dictionary<Type, Func<Player, SprotoTypeBase, TextId>> _faults = [];

    /// <summary>A later rule replaces an earlier one.</summary>
    public void On<Q>(Func<Player, Q, IEnumerable<SprotoTypeBase>> rule)
        where Q : SprotoTypeBase => _rules[typeof(Q)] = (player, q) => rule(player, (Q)q);

    /// <summary>Whether somebody has decided what becomes of such a request.</summary>
    internal bool Knows(Type request) => _rules.ContainsKey(request) || Refusals.Know(request);

    /// <summary>Takes over what a topic marks as a rule. One that could never be called, or
    /// a second one for the same request, ends the start.</summary>
    private void Heed(Topic topic)
    {
        foreach (var (method, mark) in Marked<RuleAttribute>.In(topic))
        {
            if (method.IsStatic || method.ReturnType != typeof(IEnumerable<SprotoTypeBase>)
                || method.GetParameters() is not [var first, var second]
                || first.ParameterType != typeof(Player) || !second.ParameterType.IsSubclassOf(typeof(SprotoTypeBase)))
                throw new InvalidOperationException($"{topic.GetType().Name}.{method.Name} is no rule: a rule is a method of its topic that takes a player and a request and returns {nameof(IEnumerable<>)}<{nameof(SprotoTypeBase)}>.");
            if (_rules.ContainsKey(second.ParameterType))
                throw new InvalidOperationException($"{topic.GetType().Name}.{method.Name}: {second.ParameterType} has a rule already.");
            _faults[second.ParameterType] = mark.For(second.ParameterType);
            _bind.MakeGenericMethod(second.ParameterType).Invoke(this, [topic, method]);
        }
    }

    private static readonly MethodInfo _bind = typeof(World).GetMethod(nameof(Bind), BindingFlags.Instance | BindingFlags.NonPublic)!;

    private void Bind<Q>(Topic topic, MethodInfo method)
        where Q : SprotoTypeBase => On(method.CreateDelegate<Func<Player, Q, IEnumerable<SprotoTypeBase>>>(topic));
}
