namespace Client;

/// <summary>Leads through the menus of the console.</summary>
public class GMManager : SingletonTemplate<GMManager>
{
    public UIDataNode? currentNode;

    public override void Init()
    {
        GMUIRegsiter.Instance.RegiterAllMenu();
        ShowMenu();
    }

    public void ShowMenu() => ChangeMenu(GMData.Instance.root);
    public void ChangeMenu(string path) => ChangeMenu(GMData.Instance.FindNode(path));

    public void ChangeMenu(UIDataNode? node)
    {
        if (node == null)
            return;
        currentNode = node;
        UIDrawer.Instance.currentUI = new GMUIMenu(node);
    }

    public void BackMenu()
    {
        if (currentNode?.parent is { } parent)
            UIDrawer.Instance.currentUI = new GMUIMenu(parent);
    }
}

public class UIDrawer : SingletonTemplate<UIDrawer>
{
    public GMUIBase? currentUI;

    public void DrawCurrentUI(PanelPen pen) => currentUI?.Draw(pen);
}

/// <summary>The window of the console. Where a scene has one, it lies over the game until it is closed.</summary>
public class GMGUI : SingletonMono<GMGUI>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Node.Add<Surface>();
    }

    private sealed class Surface : Panel
    {
        protected override void Draw(PanelPen pen)
        {
            pen.Cover();
            UIDrawer.Instance.DrawCurrentUI(pen);

            // What the server answers rolls by underneath.
            if (NetDataManager.Instance.m_ChatList.FindLast(line => line.channelType == ChannelType.Local) is { msg: { } answer })
                pen.Text(StringUtil.TypedText(answer));
            pen.Text("按 F12 重新打开");
            if (pen.Button("关闭"))
                DestroyInstance();
        }
    }
}
