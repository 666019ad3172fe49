/*
 * Provides trial windows that log what happens to them, and a component that measures the cost of
 * many labels. TestUIScreen builds a list of ItemScreen rows and selects rows by coroutine;
 * TestUIScreen1 and TestUIScreen2 log their opening, showing and the closing of windows.
 * RichTextTest runs on its own: one schedule makes labels and another removes the oldest.
 */
namespace Client;

public class TestUICtrl : UICtrlBase
{
    public Image img;
    public TestSubCtrl subCtrl;
    public ReuseLayout reuseLayout;
    public ButtonBase btn;
}
public class TestUICtrl1 : UICtrlBase { public Image img; public ButtonBase button; }
public class TestSubCtrl : UISubCtrlBase { public Label text; }
public class ItemCtrl : UISubCtrlBase { public Label mTxt; }

/// <summary>Exercises sub-screens, a list of 100 rows and the selection of rows out of view.</summary>
public class TestUIScreen() : Screen<TestUICtrl>("UITest")
{
    protected override void Loaded() => Log.Info($"testUI :{m_Ctrl}");

    protected override void Open()
    {
        m_Ctrl.subCtrl.Use<TestSubScreen>();
        Now.On(EventManager.OnCloseUI, closed => Log.Info($"TestUIScreen.OnCloseUI {closed}"));
        var list = m_Ctrl.reuseLayout;
        // The cell class, the count and the callbacks are set before Rebuild, which needs them to
        // make rows. Both callbacks cast to ItemScreen, so they must change together with this
        // class.
        list.cellScreenBase = typeof(ItemScreen);
        list.cellCount = 100;
        list.onUpdateCell = OnUpdateCell;
        list.onSelectCell = OnSelectCell;
        list.Rebuild();
        // Row 36 is chosen at once on opening; the button later goes to row 10 with atOnce false,
        // to try the other way.
        Select(36, true);
        Now.On(m_Ctrl.btn.Clicked, () => Select(10, false));
    }

    /// <summary>
    /// SelectCell is a coroutine and does nothing until it is started. Its Stop is handed to Now,
    /// so that a selection under way does not outlive this opening of the window.
    /// </summary>
    private void Select(int row, bool atOnce) =>
        Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, m_Ctrl.reuseLayout.SelectCell(row, atOnce)).Stop);

    private static void OnUpdateCell(SubScreenBase cell, int row)
    {
        Log.Info($"OnUpdateCell :{row}");
        ((ItemScreen)cell).Update();
    }

    private static void OnSelectCell(SubScreenBase cell)
    {
        Log.Info($"OnSelectCell :{cell}");
        ((ItemScreen)cell).Actived();
    }
}

public class TestUIScreen1() : Screen<TestUICtrl>("UITest1")
{
    protected override void Open()
    {
        Log.Info($"testUI11111 :{m_Ctrl}");
        Now.On(EventManager.OnCloseUI, closed => Log.Info($"TestUIScreen1.OnCloseUI {closed}"));
    }

    public override void OnShow() => Log.Info("testUI11111 OnShow");
}

public class TestUIScreen2() : Screen<TestUICtrl1>("UITest2")
{
    protected override void Open()
    {
        Log.Info($"testU2222 :{m_Ctrl}");
        Now.On(m_Ctrl.button.Clicked, CloseSelf);
        Now.On(EventManager.OnCloseUI, closed => Log.Info($"TestUIScreen2.OnCloseUI {closed}"));
    }

    public override void OnShow() => Log.Info("test222 OnShow");
}

public class TestSubScreen : Sub<TestSubCtrl>
{
    public override void OnDestroy()
    {
        base.OnDestroy();
        Log.Info("TestSubScreen OnDestroy");
    }
}

public class ItemScreen : Sub<ItemCtrl>
{
    /// <summary>
    /// Relies on the layout passing a ScrollCellParameter; the index is shown as it is, without
    /// adding 1.
    /// </summary>
    public void Update() => m_Ctrl.mTxt.Text = ((ScrollCellParameter)param!).index.ToString();
    public void Actived() => m_Ctrl.mTxt.Color = new(1, 0, 0);
}

/// <summary>Fills the window with labels, to see what texts cost.</summary>
public class RichTextTest : Component
{
    /// <summary>
    /// How many labels Release leaves. Between two of its runs the list may be longer.
    /// </summary>
    private const int Kept = 1000;

    public Label textTemplate;
    public int count, timeCount = 1;
    public float interval;

    /// <summary>
    /// Counts the labels ever made, so it goes on rising after Release has removed some from list.
    /// </summary>
    public int num { get; private set; }
    public List<Label> list { get; } = [];

    protected override void OnStarted()
    {
        Common.InitConfigsData(false);
        Scheduler.Get(this, count, interval, Create).SetDaley(1).StartScheduler();
        Scheduler.Get(this, -1, 1, Release).SetDaley(1).StartScheduler();
    }

    /// <summary>
    /// Each run makes timeCount labels at random places. The canvas size times Factor gives the
    /// range in pixels, which the camera turns into a world position; Z is then set to 0 to keep
    /// the labels in one plane.
    /// </summary>
    private void Create()
    {
        var canvas = GameUIManager.Instance.uiCanvas;
        var size = canvas.Node.Box!.Rect;
        for (var i = 0; i < timeCount; i++)
        {
            var made = Node.Copy(textTemplate.Node, Node).Get<Label>()!;
            var pixel = new Vector2(Rng.Int(0, (int)(size.Width * canvas.Factor)), Rng.Int(0, (int)(size.Height * canvas.Factor)));
            made.Node.Position = GameUIManager.Instance.uiCamera.ToWorld(pixel) with { Z = 0 };
            made.Text = LanguageUtil.GetLanguageMsgByID(TextId.TapToContinue);
            list.Add(made);
            num++;
        }

        Log.Info($"num{num}");
    }

    /// <summary>
    /// New labels are added at the end, so the first ones are the oldest: of 1003 the first three
    /// go. The nodes are destroyed before their entries are removed, since list is what finds them.
    /// With 1000 or fewer, surplus is 0 and nothing happens.
    /// </summary>
    private void Release()
    {
        var surplus = Math.Max(0, list.Count - Kept);
        list.Take(surplus).ToList().ForEach(label => label.Node.Destroy());
        list.RemoveRange(0, surplus);
    }
}
