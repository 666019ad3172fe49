namespace Client;

/// <summary>
/// Two buttons around a number, which can be typed too. What the number stands for, and within which bounds it stays,
/// is set in the template or by the window, at any time: also while the page with the stepper has not been shown yet.
/// </summary>
public abstract partial class Stepper : Component
{
    public ButtonBase btnAdd, btnSub;
    public Label txtNum;
    [Optional] public ButtonBase? input;
    [Optional] public Node? pos;
    public int max = 9999, minNum;
    public bool isClick;
    public readonly Signal<int> onValueChange = new();

    private readonly Scope _life = new();
    private bool _isFull, _isEmpty;

    public int MAX { get => max; set => max = value; }

    /// <summary>Grey where the number can't go lower or higher. A held button counts on.</summary>
    public static void Bound(ButtonBase less, ButtonBase more, long number, long least, long most)
    {
        less.PressClick();
        more.PressClick();
        (less.Interactable, more.Interactable) = (number > least, number < most);
    }

    protected abstract int Value { get; }
    protected abstract void Step(int by);
    protected abstract void Typed(long number);
    protected abstract void ShowNumber();

    protected override void OnCreated()
    {
        Hold(btnAdd, 1);
        Hold(btnSub, -1);
        _life.On(EventManager.OnInputNumber, number =>
        {
            if (isClick)
                Typed(number);
        });
        if (input != null)
            _life.AsksNumber(input, () => Value, Typed);
        ShowNumber();
    }

    protected override void OnDestroyed() => _life.End();

    /// <summary>The bounds may have been set since the last time.</summary>
    protected override void OnFrame()
    {
        if (Value >= max != _isFull)
            btnAdd.Node.SetGrey(_isFull = !_isFull);
        if (Value <= minNum != _isEmpty)
            btnSub.Node.SetGrey(_isEmpty = !_isEmpty);
    }

    private void Hold(ButtonBase button, int by)
    {
        var pointer = UiClickEventer.Get(button.Node);
        pointer.onClick += _ => StepIfOpen();
        pointer.onLongDown += _ => StepIfOpen();

        void StepIfOpen()
        {
            if (button.Interactable)
                Step(by);
        }
    }
}

public class ValueAddSub : Stepper
{
    private int _num;

    [Optional] public Label? txtName;

    public int Num
    {
        get => _num;
        set
        {
            if (value != _num)
                Change(value);
        }
    }

    protected override int Value => _num;
    protected override void Step(int by) => Change(Math.Max(minNum, Math.Min(max, _num + by)));
    protected override void Typed(long number) => Change((int)Math.Min(max, number));

    protected override void ShowNumber()
    {
        if (txtNum.Alive())
            txtNum.Text = _num.ToString();
    }

    private void Change(int value)
    {
        _num = value;
        ShowNumber();
        onValueChange.Raise(value);
    }
}

/// <summary>A stepper for what is added to a given number.</summary>
public class ValueNewAddSub : Stepper
{
    private int _num, _addNum;

    public int Num
    {
        get => _num;
        set
        {
            _num = value;
            ShowNumber();
        }
    }

    public int AddNum
    {
        get => _addNum;
        set
        {
            if (value != _addNum)
                Change(value);
        }
    }

    protected override int Value => _addNum;
    protected override void Step(int by) =>
        Change(by > 0 ? (_addNum < max ? _addNum + 1 : _addNum) : _addNum > minNum ? _addNum - 1 : _addNum);
    protected override void Typed(long number) => Change((int)Math.Min(max, number));

    protected override void ShowNumber()
    {
        if (txtNum.Alive())
            txtNum.Text = _addNum == 0 ? _num.ToString() : $"{_num}+<color=#FFDD00>{_addNum}</color>";
    }

    private void Change(int value)
    {
        _addNum = value;
        ShowNumber();
        onValueChange.Raise(value);
    }
}
