/*
 * Draws the console by describing its elements again in each pass. GMUIBuilder turns data nodes
 * into elements, and GMUIMenu builds those of its children once, when the menu is entered, so that
 * they hold typed text between drawings. Menu items and the back button go through
 * GMManager.ChangeMenu, which puts a new menu in place and so drops what the old elements held.
 * GMCustom shows the parameters of a command and runs it on OK.
 */
namespace Client;

/// <summary>Something in the window of the console, described anew at each drawing.</summary>
public abstract class GMUIBase(string name)
{
    protected const float ButtonWidth = 100, ButtonHeight = 30;

    public readonly string name = name;

    public abstract void Draw(PanelPen pen);
}

public static class GMUIBuilder
{
    public static GMUIBase? BuildUI(UIDataNode dataNode) => dataNode.type switch
    {
        EGMUIType.Meun => new GMMenuItem(dataNode),
        EGMUIType.Button => new GMUIButton(dataNode.name),
        EGMUIType.Input => new GMUIInput(dataNode.name, dataNode.value),
        EGMUIType.Custom => new GMCustom(dataNode.name),
        EGMUIType.Toggle => new GMUIToggle(dataNode.name),
        _ => null,
    };

    /// <summary>
    /// OfType leaves out the nulls that stand for unknown types.
    /// </summary>
    public static List<GMUIBase> BuildUI(IEnumerable<UIDataNode> nodes) => [.. nodes.Select(BuildUI).OfType<GMUIBase>()];
}

public class GMUIMenu(UIDataNode dataNode) : GMUIBase(dataNode.name)
{
    public readonly UIDataNode dataNode = dataNode;

    /// <summary>
    /// Built here and not in Draw, or typed text would be lost at each drawing.
    /// </summary>
    public readonly List<GMUIBase> list = GMUIBuilder.BuildUI(dataNode.children);

    public override void Draw(PanelPen pen)
    {
        // The root has no parent to return to. After a click this menu still finishes its own
        // drawing, and the parent appears with the next one.
        if (name != "root" && pen.Button("返回", ButtonWidth, ButtonHeight))
            GMManager.Instance.ChangeMenu(dataNode.parent);
        using var row = pen.Row();
        list.ForEach(element => element.Draw(pen));
    }
}

public class GMMenuItem(UIDataNode dataNode) : GMUIBase(dataNode.name)
{
    public readonly UIDataNode dataNode = dataNode;

    public override void Draw(PanelPen pen)
    {
        if (pen.Button(name, ButtonWidth, ButtonHeight))
            GMManager.Instance.ChangeMenu(dataNode);
    }
}

public class GMUIButton(string name) : GMUIBase(name)
{
    public Action? onClick;

    public override void Draw(PanelPen pen)
    {
        if (pen.Button(name, ButtonWidth, ButtonHeight))
            onClick?.Invoke();
    }
}

public class GMUIInput(string name, string text) : GMUIBase(name)
{
    private const float Width = 300, LabelWidth = 100, FieldWidth = 100;

    public EInputType type = EInputType.Number;
    public string inputContent = text;

    public override void Draw(PanelPen pen)
    {
        using var row = pen.Row(Width);
        pen.Text(name, LabelWidth);
        // The edited text must be stored, since the next drawing passes it in again.
        inputContent = pen.Field(this, inputContent, FieldWidth);
    }
}

public class GMUIToggle(string name) : GMUIBase(name)
{
    private const float Width = 200;

    public bool isOn;

    public override void Draw(PanelPen pen) => isOn = pen.Check(name, isOn, Width);
}

/// <summary>The form of a command.</summary>
public class GMCustom : GMUIBase
{
    public readonly GMCommand command;
    public readonly List<GMUIBase> list;
    public readonly GMUIButton btnOk;

    public GMCustom(string name) : base(name)
    {
        btnOk = new("确定") { onClick = OnClickOk };
        // The command must be registered under this name before its form is built, or the next
        // line fails on null. AddCommand registers it together with the node.
        command = GMCommandManager.Instance.FindCommand(name)!;
        list = GMUIBuilder.BuildUI(command.attr);
    }

    public override void Draw(PanelPen pen)
    {
        using var column = pen.Column();
        pen.Text(name);
        list.ForEach(element => element.Draw(pen));
        btnOk.Draw(pen);
    }

    public void OnClickOk()
    {
        // The order is that of the declaration, on which both Send and the kept texts rely.
        var texts = list.OfType<GMUIInput>().Select(input => input.inputContent).ToList();
        command.RequestProtocol([.. texts]);
        GMLocalStore.Instance.SaveData(command.name, texts);
        // Logged at once, without waiting; the outcome from the server is logged by OnResponse.
        Log.Remark($"{command.name}命令已经执行!");
    }
}
