using System.Reflection;
using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;

namespace Client;

/// <summary>Compiles the client beside the title, since the first opening of a window would otherwise wait for its code.</summary>
public static class ReadyCode
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static readonly Lazy<Task> s_work = new(() => Task.Factory.StartNew(Compile, TaskCreationOptions.LongRunning));

    /// <summary>Once in a process, however often the client starts in it.</summary>
    public static Task Begin() => s_work.Value;

    private static void Compile()
    {
        Thread.CurrentThread.Priority = ThreadPriority.BelowNormal;
        foreach (var type in typeof(ReadyCode).Assembly.GetTypes())
            if (!type.ContainsGenericParameters && !type.IsInterface && !type.IsSubclassOf(typeof(Delegate)))
                foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own & ~BindingFlags.Static)))
                    if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                        RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
