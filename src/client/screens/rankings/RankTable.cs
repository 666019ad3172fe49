/*
 * Shows ranked rows with a line for the player's own place, and opens a small window with details
 * of a row. The page supplies how a cell is filled and who owns a row; RankTable keeps the rows,
 * since the list asks for them again whenever it draws a cell. Pages call Hide when they ask for
 * other data, and Show when it arrives.
 */
namespace Client;

/// <summary>A list of ranked rows with the line that names one's own place.</summary>
internal sealed class RankTable<T>
{
    private readonly ReuseLayout _list;
    private readonly Node _me;
    private readonly Label _top;
    private IReadOnlyList<T> _rows = [];

    public RankTable(Scope scope, ReuseLayout list, Node me, Label top, Action<CreateFamilyItemScreen, T, int> fill)
    {
        _list = list;
        _me = me;
        _top = top;
        list.cellScreenBase = typeof(CreateFamilyItemScreen);
        list.onUpdateCell = (cell, i) => fill((CreateFamilyItemScreen)cell, _rows[i], i + 1);
        scope.Own(() => list.onUpdateCell = null);
        // Starts with no rows, which also hides the line for one's own place until an answer
        // comes.
        Show([], _ => default);
    }

    /// <summary>Needs of each row whose it is.</summary>
    public void Show(IReadOnlyList<T> rows, Func<T, (long Rid, string? Name)> owner)
    {
        // The rows and their count must be in place before Rebuild, because the cell callback
        // reads _rows by index.
        _rows = rows;
        _list.SetActiveEx(true);
        _list.cellCount = rows.Count;
        _list.Rebuild(isMandatory: true);
        // Finds the first row of the logged-in role. Index 2 is shown as place 3; -1 means not
        // ranked and hides the line.
        var place = rows.ToList().FindIndex(row => owner(row).Rid == Role.realCurLoginRid);
        _me.SetActiveEx(place >= 0);
        if (place >= 0)
            _top.Text = $"{StringUtil.TypedName(owner(rows[place]).Name)}  {place + 1}";
    }

    /// <summary>Until the next answer comes.</summary>
    public void Hide() => _list.SetActiveEx(false);

    public void Refresh() => _list.Rebuild(isMandatory: false);
}

/// <summary>Opens the details of a ranked row from a button on it.</summary>
public class CommonTopItem : Component
{
    public ButtonBase btn;
    public CreateFamilyItemCtrl itemCtrl;

    protected override void OnCreated()
    {
        // The texts are read from the cell at the click, so they belong to the row it shows then.
        btn.AddListener(() =>
            GameUIManager.Instance.OpenUI<UILookPHBTimeScreen>(new UILookPHBTimeScreenParameter(itemCtrl.symbols[0].Text,
                itemCtrl.symbols[2].Text), isAsycLoad: true));
    }
}

public record UILookPHBTimeScreenParameter(string str1, string str2) : ScreenParameter;
public class UILookPHBTimeCtrl : UICtrlBase { public Label txtName, txtTime; }

public class UILookPHBTimeScreen() : Screen<UILookPHBTimeCtrl, UILookPHBTimeScreenParameter>(UIConst.UILookPHBTime)
{
    protected override void Open() =>
        (m_Ctrl.txtName.Text, m_Ctrl.txtTime.Text) = (m_Param?.str1 ?? "", m_Param?.str2.Replace("\n", "  ") ?? "");
}
