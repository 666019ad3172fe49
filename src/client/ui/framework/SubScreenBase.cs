/*
 * Ties a piece of logic to a controller, each pointing at the other through ctrl and screenBase.
 * Make creates the pair and runs Init, which finds the parent window before OnInit. ReBind and
 * UnBind then move the same object between controllers, and Destroy ends it.
 */
namespace Client;

/// <summary>A page, panel or list cell inside a window.</summary>
public abstract partial class SubScreenBase
{
    public ScreenParameter? param;
    public ScreenBase? parentScreen;

    private Role? _given;

    /// <summary>The role that the window shows, unless the page has been given another.</summary>
    public Role Shown
    {
        get => _given ?? parentScreen?.Shown ?? param?.Shown ?? Singleton<Role>.Instance;
        protected set => _given = value;
    }

    public long ShownRid => _given?.roleAttr.rid ?? parentScreen?.ShownRid ?? param?.Shown?.roleAttr.rid ?? Role.realCurLoginRid;

    public UISubCtrlBase? ctrl { get; set; }

    public virtual void ReBind(UISubCtrlBase ctrl)
    {
        // A role chosen for the previous content must not carry over, so Shown falls back to the
        // window's before OnInit reads it.
        _given = null;
        this.ctrl = ctrl;
        ctrl.screenBase = this;
        OnInit();
    }

    public virtual void UnBind()
    {
        if (ctrl != null)
            ctrl.screenBase = null;
        ctrl = null;
    }

    public virtual void OnInit() { }
    public virtual void OnDestroy() { }
    public virtual void OnEnable() { }
    public virtual void OnDisable() { }
    public virtual void Show() => ctrl.SetActiveEx(true);

    public void Init()
    {
        // Set before OnInit, which may already ask for Shown; stays null without a parent
        // controller.
        parentScreen = ctrl!.parentCtrl?.screenBase;
        OnInit();
    }

    public void Destroy()
    {
        OnDestroy();
        // The controller may have been bound to another sub-screen since, whose link must stay.
        if (ctrl?.screenBase == this)
            ctrl.screenBase = null;
    }

    internal static SubScreenBase Make(Type type, UISubCtrlBase ctrl, ScreenParameter? param)
    {
        // The type needs a public parameterless constructor, in which ctrl and param are still
        // unset.
        var sub = (SubScreenBase)Activator.CreateInstance(type)!;
        (sub.ctrl, sub.param) = (ctrl, param);
        ctrl.screenBase = sub;
        sub.Init();
        return sub;
    }
}
