/*
 * Defines what a console command is and how it gets into the menus. GMUIRegsiter makes the fixed
 * menus, then goes through GMCommands.All, where each GMCommandInfoAttribute of a type creates a
 * command. The constructor of the command reads its declared parameters and the texts kept in
 * GMLocalStore. GMData then puts it under its path, and GMCommandManager keeps it by name. That
 * name is the key for the lookup and for the kept texts, so it must be unique among the commands.
 */
using System.Reflection;

namespace Client;

/// <summary>A command of the makers' console. Its class declares the menu where it stands and what it asks for.</summary>
public class GMCommand
{
    public readonly string name;
    public readonly List<UIDataNode> attr = [];

    protected GMCommand(string name)
    {
        this.name = name;
        if (GetType().GetCustomAttribute<GMCommandParamAttribute>() is { } declared)
        {
            var typed = GMLocalStore.Instance.LoadData(name);
            // Kept texts are matched by position: "12|3" gives 12 to the first parameter and 3 to
            // the second, and a third would start with "0". A parameter inserted in front would
            // shift the texts already kept.
            attr.AddRange(declared.commadAttributeSets.Select((set, i) =>
                new UIDataNode(set.name, set.type) { value = typed.ElementAtOrDefault(i) ?? "0" }));
        }

        EventManager.RegSprotoEvent<Other_GmCommand.response>(OnResponse);
        // Refusals come through another event and as messages of any kind, so the type is tested
        // before one is handled like an answer.
        EventManager.OnRefused.AddEventListener(message =>
        {
            if (message is Other_GmCommand.response refusal)
                OnResponse(refusal);
        });
    }

    /// <summary>
    /// Called on OK with the typed texts in declared order; a command that does not override it
    /// does nothing.
    /// </summary>
    public virtual void RequestProtocol(List<object> args) { }
    public virtual void ReceiveProtocol() { }

    /// <summary>As typed; the server judges it.</summary>
    protected static void Send(ClientSendProtocolMsg.EGMType type, List<object> args)
    {
        // A text that was not asked for goes out empty, so the command need not fill all four
        // places. Only the first four are sent.
        string Arg(int i) => args.ElementAtOrDefault(i)?.ToString() ?? "";
        ClientSendProtocolMsg.SendGMCmd(type, Arg(0), Arg(1), Arg(2), Arg(3), 0);
    }

    /// <summary>Answers don't say which command they belong to.</summary>
    private void OnResponse(Other_GmCommand.response answer)
    {
        // Runs for refusals too, as isOK is looked at only afterwards.
        ReceiveProtocol();
        if (answer.isOK)
            Log.Remark("Gm命令发送成功！");
        else
            Log.Error("Gm命令错误！");
    }
}

/// <summary>The menu of a command, with "/" between its names.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class GMCommandInfoAttribute(string path) : Attribute
{
    public readonly string path = path;

    /// <summary>
    /// Creates an instance for each attribute, so a class with two paths gets two. The class needs
    /// a public constructor without parameters.
    /// </summary>
    public void RegsiterGMCommand(Type type)
    {
        if (Activator.CreateInstance(type) is GMCommand command)
            GMUIRegsiter.Instance.RegsiterGMCommand(path, command);
        else
            Log.Error("注册GM命令失败！");
    }
}

/// <summary>What a command asks for, in order: "name:道具ID,type:Input" each.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GMCommandParamAttribute(params string[] specifications) : Attribute
{
    public readonly List<CommadAttributeSet> commadAttributeSets = [.. specifications.Select(Parse)];

    private static CommadAttributeSet Parse(string specification)
    {
        // The order counts, not the words before the colon: "name:道具ID,type:Input" gives 道具ID and
        // Input. Both parts must be there, and a name cannot contain a comma.
        var parts = specification.Split(',').Select(part => part[(part.IndexOf(':') + 1)..]).ToList();
        return new(parts[0], parts[1] switch { "Input" => EGMUIType.Input, "Toggle" => EGMUIType.Toggle, _ => EGMUIType.Meun });
    }
}

public sealed class CommadAttributeSet(string name, EGMUIType type)
{
    public readonly string name = name;
    public readonly EGMUIType type = type;
}

public class GMCommandManager : SingletonTemplate<GMCommandManager>
{
    public readonly Dictionary<string, GMCommand> commands = [];

    /// <summary>The first of a name stays.</summary>
    public void RegisterCommand(GMCommand command) => commands.TryAdd(command.name, command);
    public GMCommand? FindCommand(string key) => commands.GetValueOrDefault(key);
}

/// <summary>Keeps what was typed for a command until the next start.</summary>
public class GMLocalStore : SingletonTemplate<GMLocalStore>
{
    public string[] LoadData(string key) => Preferences.GetText(key) is { Length: > 0 } kept ? kept.Split('|') : [];

    public void SaveData(string key, IEnumerable<string> datas)
    {
        var joined = string.Join('|', datas);
        Log.Info("d::" + joined);
        Preferences.Set(key, joined);
    }
}

/// <summary>Builds the menus of the console.</summary>
public class GMUIRegsiter : SingletonTemplate<GMUIRegsiter>
{
    /// <summary>They stand first, in this order.</summary>
    private static readonly string[] _menus = ["人物/等级", "人物/属性", "用户/设置货币", "道具/道具属性", "宠物/获取宠物", "新手引导/完成引导", "新手引导/完成所有引导", "新手引导/撤销引导"];

    public void RegiterAllMenu()
    {
        Array.ForEach(_menus, RegsiterMenu);
        RegsiterGMCommandByAttribute();
    }

    public void RegsiterMenu(string name) => GMData.AppendNode(GMData.Instance.root, name);

    public void RegsiterGMCommandByAttribute() => Array.ForEach(GMCommands.All, LoadGMCommand);

    public void LoadGMCommand(Type type)
    {
        foreach (var declared in type.GetCustomAttributes<GMCommandInfoAttribute>())
            declared.RegsiterGMCommand(type);
    }

    /// <summary>
    /// False, with an error logged, if the menu already has a child with the name of the command.
    /// </summary>
    public bool RegsiterGMCommand(string name, GMCommand command) => GMData.Instance.AddGMCommand(name, command);
}
