using System.Collections.Concurrent;
using System.Reflection;

namespace Server;

/// <summary>The methods of topics with a mark. Each class is looked through once, however many worlds there are.</summary>
internal static class Marked<M> where M : Attribute
{
    private static readonly ConcurrentDictionary<Type, (MethodInfo Method, M Mark)[]> _found = [];

    public static (MethodInfo Method, M Mark)[] In(Topic topic) => _found.GetOrAdd(topic.GetType(), static type =>
        [.. type.GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            .Select(method => (method, method.GetCustomAttribute<M>()!)).Where(found => found.Item2 != null)]);
}
