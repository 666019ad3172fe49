using System.Globalization;

namespace Client;

/// <summary>How a number is typed and shown. What is typed beyond the limit becomes the most that the pad gives.</summary>
public sealed record NumberKind(int Most, int MostTyped, string Sign = "", bool TakesPercent = false)
{
    public static readonly NumberKind Share = new(99, 99, "%", true), PlainShare = new(99, 99, "", true), Places = new(15, 15, "", true);
    public static readonly NumberKind Magic = new(1000, 1000), Value = new(999, 1000);

    public string Show(long number) => number.ToString(CultureInfo.InvariantCulture) + Sign;

    public long? Read(string text) =>
        int.TryParse(Spelling.Narrow(text).Replace(TakesPercent ? "%" : " ", ""), NumberStyles.Integer, CultureInfo.InvariantCulture,
            out var number)
        ? number > MostTyped ? Most : Math.Max(0, number)
        : null;
}

/// <summary>A page of the helper. It shows what the record of one role says, sends each change
/// at once, and turns to another role as soon as one is chosen.</summary>
public abstract class HelperPage<C> : Page<C>
    where C : UISubCtrlBase
{
    private readonly List<Action> _written = [], _learnt = [];

    /// <summary>Whether the role has been given what it needs to begin with, which happens once for each choice of a role.</summary>
    private bool _hasBegun;

    public Role? role;
    public RoleSwitchInfo? roleSwitchInfo;

    protected long Rid => role?.roleAttr.rid ?? 0;
    protected RoleAttr.battleSettingInfo? Rules => role?.roleAttr.battleSetting;

    protected sealed override void Open()
    {
        _written.Clear();
        _learnt.Clear();
        Now.On(EventManager.OnWaiGuaRole, Turn);
        Now.AnswerOfAnyRole<Role_SwitchRoleGetInfo.response>(answer => Learn(answer.cmdInfo));
        Now.AnswerOfAnyRole<Role_RoleLogin.response>(_ => ShowRecord());     // what was chosen without a line hasn't been heard
        Bind();
        Turn((parentScreen as UIModifierScreen)?.role);
    }

    protected abstract void Bind();

    /// <summary>The role is another one.</summary>
    protected virtual void Begin() { }

    /// <summary>Adds to what is done whenever the role's record is shown.</summary>
    protected void Shows(Action show) => _written.Add(show);

    /// <summary>Adds to what is done once the skills and standing commands are known,
    /// and before, for a role that has just been chosen.</summary>
    protected void Learns(Action show) => _learnt.Add(show);

    protected void ShowRecord() => _written.ForEach(show => show());

    /// <summary>Shows the record again after an answer.</summary>
    protected void Follow<T>() where T : SprotoTypeBase, IFromServer => Now.Follow<T>(ShowRecord);

    protected void Press(ButtonBase? button, Action pressed) => Now.On(button?.Clicked, () =>
    {
        if (role != null)
            pressed();
    });

    /// <summary>A switch, which turns at once unless it has to wait for the server. What speaks against it is only asked
    /// when it is turned on. With a limit of 0 it does nothing, and says what is missing. What it returns turns it without
    /// a press.</summary>
    protected Action<bool> Switch(ButtonBase? button, Image? mark, Func<bool> stored, Action<bool> send,
        Func<TextId>? whyNot = null, bool waits = false, Func<long?>? limit = null, TextId missing = TextId.LimitNotSet)
    {
        var isOn = false;
        void Set(bool on) => mark.SetActiveEx(isOn = on);
        Shows(() => Set(role != null && stored()));
        Press(button, () =>
        {
            if (!isOn && whyNot?.Invoke() is { } why and not 0)
            {
                Tip(why);
                return;
            }

            var on = !isOn;
            if (!waits)
                Set(on);
            send(on);
            if (on && limit != null && limit() is null or 0)
                Tip(missing);
        });
        return Set;
    }

    /// <summary>What stands in a choice without any skills: no word until the server has told which there are.</summary>
    protected TextId NoSkill => roleSwitchInfo == null ? 0 : TextId.NothingToChoose;

    /// <summary>Why nothing can be done with one of these skills, or 0.</summary>
    protected TextId WhyNot(Choice<SkillInfo> skills, bool ofPet = false) => skills.Chosen != null ? 0
        : ofPet && roleSwitchInfo is not { petIndex: > 0 } ? TextId.NoPetSentOut : TextId.KnowsNoSuchSkill;

    /// <summary>A number that is typed into a field or on the pad beside it.</summary>
    protected void Number(TextField field, ButtonBase pad, Node place, NumberKind kind, Func<long> stored, Action<long> send)
    {
        field.MarksAll = true;
        void ShowStored() => field.Text = kind.Show(role == null ? 0 : stored());
        Shows(() =>
        {
            // The answer to another change doesn't take away what is just being typed.
            if (!field.Focused)
                ShowStored();
        });
        void Take(long number)
        {
            field.Text = kind.Show(number);
            send(number);
        }

        Now.On(field.EditEnded, typed =>
        {
            if (role != null && kind.Read(typed) is { } number)
                Take(number);
            else
                ShowStored();
        });
        Press(pad, () =>
            GameUIManager.Instance.OpenUI<UIJiSuanQiScreen>(new UIJiSuanQiScreenParameter(kind.Most, stored(), place, Take),
                isAsycLoad: true));
    }

    /// <summary>The sum of what stands in number fields, also while the server hasn't answered to it yet.</summary>
    protected static long Typed(params TextField[] fields) => fields.Sum(field => NumberKind.Share.Read(field.Text) ?? 0);

    /// <summary>Opens the choice of whom a command is for.</summary>
    protected void Target(ButtonBase? button, TextId title, Func<CmdArgTargetRule[]> fitting,
        Func<RoleAttr.battleSettingInfo, long> stored, Action<long> send) =>
        Press(button, () =>
        GameUIManager.Instance.OpenUI<UIModifierduixiangScreen>(
            new UIModifierduixiangScreenParameter(Text(title),
                Rules is { } rules ? (CmdArgTargetRule)stored(rules) : CmdArgTargetRule.SELF_ROLE, rule => send((long)rule))
            {
                fitting = fitting(),
            }, isAsycLoad: true));

    /// <summary>Sends what a role without a choice of its own begins with, once.</summary>
    protected void Settle(bool isNeeded, Action send)
    {
        if (isNeeded && !_hasBegun)
            send();
    }

    private void Turn(Role? chosen)
    {
        role = chosen;
        roleSwitchInfo = null;
        _hasBegun = false;
        ShowRecord();
        _learnt.ForEach(show => show());
        if (role != null)
            Begin();
    }

    private void Learn(Dictionary<long, RoleSwitchInfo>? roles)
    {
        if (role == null || roles?.GetValueOrDefault(Rid) is not { } info)
            return;
        roleSwitchInfo = info;
        _learnt.ForEach(show => show());
        _hasBegun = true;
    }
}

/// <summary>A drop-down of a page. Its list can be written anew without anybody
/// hearing of it; only what the player picks is told.</summary>
public sealed class Choice<T>
{
    private readonly UISubCtrlBase _widget;
    private readonly XiaLaType _kind;
    private readonly string _sign;
    private readonly bool _down;
    private readonly Func<T, string> _name;
    private List<string> _names = [];

    public Choice(Scope scope, UISubCtrlBase widget, XiaLaType kind, string sign, Func<T, string> name, Action<T> picked, bool down = true)
    {
        _widget = widget;
        _kind = kind;
        _sign = sign;
        _name = name;
        _down = down;
        scope.On(EventManager.OnClickDropDownItem, (_, index, _, its) =>
        {
            if (its != sign)
                return;
            Index = index;
            if (index < Entries.Count)
                picked(Entries[index]);
        });
    }

    public IReadOnlyList<T> Entries { get; private set; } = [];
    public int Index { get; private set; }
    public T? Chosen => Entries.ElementAtOrDefault(Index);

    /// <summary>Whether just these stand there, as they are called now.</summary>
    public bool Offers(IReadOnlyCollection<T> entries) => entries.SequenceEqual(Entries) && entries.Select(_name).SequenceEqual(_names);

    /// <summary>The last entry that fits is shown, or else the first.</summary>
    public void Fill(IEnumerable<T> entries, Predicate<T> isShown, TextId nothing = TextId.NothingToChoose)
    {
        List<T> all = [.. entries];
        (Entries, Index) = (all, Math.Max(0, all.FindLastIndex(isShown)));
        _names = all.ConvertAll(entry => _name(entry));
        List<string> shown = all.Count > 0 ? _names : [nothing == 0 ? "" : Text(nothing)];
        var list = new CommonNewDropDownScreenParam(shown, Index, _down, _kind, _sign);
        if (_widget is CommonNewDuoDropDown)
            _widget.Use<CommonNewDuoDropDownScreen>(list);
        else
            _widget.Use<CommonNewDropDownScreen>(list);
    }
}
