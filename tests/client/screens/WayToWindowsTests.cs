/*
 * Finds out from compiled code, layouts and tables which windows can be reached at all. The search
 * starts at the game's frame, its message receiver and the windows that people of the world open,
 * and follows each type to what it uses. Reach queues a type once, UsedBy reads its code through
 * MembersIn, and InLayout reads the layout of its name. Windows left over, apart from those known
 * to have no caller, must be the ones the test case names.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Tests;

/// <summary>Every window has a way in: from the main screen, the people of the world, or whatever those lead to.</summary>
public class WayToWindowsTests
{
    private static readonly Assembly _game = typeof(ScreenBase).Assembly;

    /// <summary>Trials of the framework, and windows that were given a look but no caller.</summary>
    private const string Callerless =
        "TestUIScreen TestUIScreen1 TestUIScreen2 UIActivityRemineScreen UIItemBreakUpMsgBoxScreen UIModifierTanChuangScreen UINewGrowthScreen UIPetGemScreen UISelectLanguageScreen UISheLongMenFangScreen UISheLongMenLogScreen UISheLongMenZuTuanLogScreen UITestPetBagScreen UITestRoleScreen UITransferScreen";

    [Theory]
    [InlineData(false, "UINewMapTransferScreen UIQieHuanRoleScreen UITaskInfoScreen")]
    [InlineData(true, "")]
    public void EveryWindowIsReached(bool withEditions, string onlyInEditions)
    {
        using var stage = new Stage();
        var tables = Common.m_Configs;
        // What people say may open a window as well: the function of each line of their scripts is
        // taken as a possible window name.
        var said = tables.Npc.SelectMany(npc => npc.script).Distinct().Select(line => tables.GetNpcScriptByID(line)?.script?.func);
        var named = tables.Npc.Select(npc => npc.openUIName).Concat(said).Where(name => !string.IsNullOrEmpty(name)).ToHashSet();
        // The empty name stands for people who open no window, so they aren't reported as wrong.
        var names = WindowSheet.Screens.Select(screen => screen.Name).Append("").ToHashSet();
        Assert.Empty(tables.Npc.Where(npc => !names.Contains(npc.openUIName))
            .Select(npc => $"Npc {npc.ID} opens {npc.openUIName}, which doesn't exist"));
        var reached = new HashSet<Type>();
        var open = new Queue<Type>();
        void Reach(Type type)
        {
            // Climbs to the outermost type, so that a nested type counts as its owner and the
            // owner's whole code is followed.
            for (var outer = type; outer != null; outer = outer.DeclaringType)
                type = outer;
            // Brings all uses of a generic type down to its definition, so that it is read once
            // and not for each argument.
            type = type.IsGenericType ? type.GetGenericTypeDefinition() : type;
            // Types of other assemblies aren't followed. Add is false for a type already known,
            // which ends the search even where types use each other in a circle.
            if (type.Assembly == _game && reached.Add(type))
                open.Enqueue(type);
        }

        Reach(typeof(GameFrame));
        Reach(typeof(ClientReceiveProtocolMsg));
        foreach (var window in WindowSheet.Screens.Where(screen => named.Contains(screen.Name)))
            Reach(window);
        while (open.TryDequeue(out var type))
        {
            // UISettingScreen looks for layouts called UISetting. The tools are left out because
            // they deal with the windows in general, and following them would make windows count
            // that nothing in the game opens.
            foreach (var used in UsedBy(type).Concat(InLayout(type.Name.Replace("Screen", ""), withEditions)).Where(used => !IsTool(used)))
                Reach(used);
        }

        // Sorted, so the expected names of a test case have to stand in the same order.
        var without = WindowSheet.Screens.Where(screen => !reached.Contains(screen)).Select(screen => screen.Name)
            .Except(Callerless.Split(' ')).Order();
        Assert.Equal(onlyInEditions, string.Join(' ', without));
    }

    /// <summary>Components that stand only in the layout of a window, or in parts that it takes in.</summary>
    private static IEnumerable<Type> InLayout(string name, bool withEditions)
    {
        // The pattern for UIBag also finds UIBagPanel.ui. Only the name itself, or the name
        // followed by an underscore, belongs to this window, so that one is dropped and UIBag_x.ui
        // stays.
        var files = Directory.EnumerateFiles(UITemplates.Folder!, withEditions ? $"{name}*.ui" : $"{name}.ui")
            .Where(file => Path.GetFileNameWithoutExtension(file) is var found && (found == name || found[name.Length] == '_'));
        foreach (var words in files.SelectMany(File.ReadLines).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)))
        {
            // A line that starts with a plus names a component; names without a type in the Client
            // namespace are passed over.
            if (words is ["+", var component, ..] && _game.GetType($"Client.{component}") is { } type)
                yield return type;
            // A part taken in is read the same way, with its own parts. A layout of an edition may
            // take in the plain one of the same name, which is already among the files.
            if (words is ["use", var part, ..] && part != name)
            {
                foreach (var inner in InLayout(part, withEditions))
                    yield return inner;
            }
        }
    }

    private static bool IsTool(Type type) => type == typeof(WindowSheet) || type == typeof(Samples);

    /// <summary>Types that the code of a type opens, makes or calls. A window counts only where it is opened.</summary>
    private static IEnumerable<Type> UsedBy(Type type)
    {
        // Lambdas and iterators keep their code in nested types, so what they open would be missed
        // without these.
        foreach (var nested in type.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic))
        {
            foreach (var used in UsedBy(nested))
                yield return used;
        }

        if (type.BaseType is { } parent)
        {
            yield return parent;
            foreach (var argument in parent.GetGenericArguments())
                yield return argument;
        }

        // For a list or an array, what counts is what it holds: List<X> and X[] both give X.
        foreach (var field in type.GetFields(CodeReader.Own))
            yield return field.FieldType.IsGenericType ? field.FieldType.GetGenericArguments()[0]
                : field.FieldType.GetElementType() ?? field.FieldType;
        foreach (var method in CodeReader.MethodsOf(type))
        {
            foreach (var member in MembersIn(method))
            {
                if (member is Type token && !token.IsGenericParameter)
                    yield return token;
                if (member is not MethodBase called)
                    continue;
                // Calls such as Open<X>() name the window only as a type argument, so this is
                // where most ways to a window show.
                if (called.IsGenericMethod)
                {
                    foreach (var argument in called.GetGenericArguments())
                        yield return argument;
                }

                // Calling a method of a window needs one that is already open, so it is no way in.
                if (called.DeclaringType is not { } owner || owner.IsSubclassOf(typeof(ScreenBase)))
                    continue;
                yield return owner;
                foreach (var made in owner.GetGenericArguments())
                {
                    // A window as the argument of a generic owner is only mentioned, not opened;
                    // an open type parameter stands for no type at all.
                    if (!made.IsGenericParameter && !made.IsSubclassOf(typeof(ScreenBase)))
                        yield return made;
                }
            }
        }
    }

    private static IEnumerable<MemberInfo> MembersIn(MethodBase method)
    {
        // Tokens in generic code can be resolved only with the type arguments of the class and the
        // method at hand.
        var (types, methods) = (method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : []);
        foreach (var (code, token) in CodeReader.Read(method))
        {
            var kind = code.OperandType;
            // Windows are also opened by name, so a text that is the name of a type in the Client
            // namespace counts as a use of it.
            if (kind == OperandType.InlineString && _game.GetType("Client." + method.Module.ResolveString(token)) is { } named)
                yield return named;
            if (kind is OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType
                && method.Module.ResolveMember(token, types, methods) is { } member)
                yield return member;
        }
    }
}
