using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>Windows that show how much of a thing there is and how much is needed, against what the server then does.</summary>
public sealed partial class PromiseTests : IDisposable
{
    private const int Pieces = 60, Places = 5000;

    private enum Belonging { Free, Locked, Bound, Worn, Expired }

    /// <summary>What is said to whoever hasn't enough.</summary>
    private static readonly TextId[] s_refusals =
    [
        TextId.ItemsMissing, TextId.UnlockItemFirst, TextId.MaterialsLacking, TextId.TooFewItems, TextId.TooFewMaterials,
        TextId.TooFewTickets, TextId.MaterialMissing, TextId.TaskItemsMissing, TextId.TooFewMarrowMaterials, TextId.ItemIsLocked,
    ];

    private readonly Rig _game = new();
    private readonly List<string> _faults = [];

    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>Everything in them is pressed while all things of the role are free, locked, bound, worn and expired.</summary>
    [Fact]
    public void WindowsPromiseWhatTheServerTakes()
    {
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
            _game.World.Pets.Give(Me, Common.m_Configs!.GetMonsterByID(kind)!, 30);
        Own(Belonging.Free);
        WindowSheet.MakeArguments();
        var screens = WindowSheet.Screens.Where(screen => Opens(screen) && Promises().Count > 0).ToList();
        Assert.True(screens.Count > 15, $"Only {screens.Count} windows show what is needed.");
        foreach (var screen in screens)
        {
            foreach (var state in Enum.GetValues<Belonging>())
                PressAll(state, screen);
        }

        Windows.CloseAllUI();
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Distinct()));
    }

    private void PressAll(Belonging state, Type screen)
    {
        Own(state);
        Assert.True(Opens(screen), $"{screen.Name} doesn't open.");
        for (var i = 0; Widgets(screen).ElementAtOrDefault(i) is Component widget; i++)
        {
            Press(state, screen, widget);
            foreach (var other in Windows.uiContainer.Values.Where(open => open.GetType() != screen).ToList())
                Windows.CloseUI(other);
            if (!Windows.IsHasUI(screen) && !Opens(screen))
                break;
        }
    }

    private static List<IPointerClick> Widgets(Type screen) => Windows.GetUI(screen)!.ctrl.Node.AllDown<IPointerClick>(hidden: false);

    private void Press(Belonging state, Type screen, Component widget)
    {
        var (promised, before, said) = (Promises(), Owned(), _game.Log.Count);
        _game.Window.Click(widget.Node);
        _game.Frames(3);
        if (Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question)
        {
            _game.Until(() => question.ctrl.Node.LocalScale == Vector3.One ? question : null);
            _game.Window.Click(((UIConfirmMsgBoxCtrl)question.ctrl).mBtnYes.Node);
        }

        _game.Frames(3);
        var refusal = Array.Find(s_refusals, text => _game.Log.Skip(said).Any(line => line.Contains(Text(text))));
        var lost = Owned().Where(item => item.Value < before.GetValueOrDefault(item.Key)).Select(item => item.Key).ToList();
        if (lost.Count > 0)
            Own(state);
        var where = $"{state} {screen.Name}/{widget.Node.Name}";
        if (promised.Count > 0 && promised.TrueForAll(part => part.Enough) && refusal != 0)
            _faults.Add($"{where}: shows {string.Join(' ', promised)}, then {refusal}");
        if (lost.Count > 0 && state is not (Belonging.Free or Belonging.Bound))
            _faults.Add($"{where}: took {string.Join(' ', lost)}");
        if (lost.Count > 0 && promised.Count > 0 && promised.TrueForAll(part => !part.Enough))
            _faults.Add($"{where}: shows {string.Join(' ', promised)}, and took {string.Join(' ', lost)}");
    }

    /// <summary>By itself, as it is from the beginning. Some need more than a parameter.</summary>
    private bool Opens(Type screen)
    {
        Windows.CloseAllUI();
        Windows.OpenUI(screen, Samples.ParameterOf(screen), true);
        for (var i = 0; i < 60; i++)
        {
            _game.Frames(1);
            if (Windows.GetUI(screen) is { } open && !Windows.IsLoading(screen) && open.ctrl.Node.LocalScale == Vector3.One)
                return true;
        }

        return false;
    }

    private Dictionary<long, long> Owned() =>
        Me.Items.Values.GroupBy(item => item.itemId).ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.overlay));

    /// <summary>Some colour the label instead of its text.</summary>
    private static List<(bool Enough, string Text)> Promises() =>
        [.. Windows.uiRoot.AllDown<Label>(hidden: false).Where(label => label.Node.Name == "txtNum" || label.Text.StartsWith('<'))
            .Select(label => OwnedOfNeeded().Match(label.Text)).Where(match => match.Success)
            .Select(match => (int.Parse(match.Groups[1].Value) >= int.Parse(match.Groups[2].Value), match.Groups[0].Value))];

    [GeneratedRegex(@"^(?:<color=#\w+>)?(\d+)(?:</color>)?/(\d+)")]
    private static partial Regex OwnedOfNeeded();

    /// <summary>Of everything that there is so much that nothing is missing.</summary>
    private void Own(Belonging state)
    {
        Me.Items.Clear();
        Me.Role.bagNum = Places;
        Me.Role.denar = Me.Role.gold = Me.Role.stone = Me.Role.lockDenar = 1_000_000;
        foreach (var row in Common.m_Configs!.Item)
        {
            var item = new ItemInfo { itemIndex = Me.Items.Count + 1, itemId = row.ID, overlay = row.overlay > 0 ? Pieces : 1 };
            item.itemPos = item.itemIndex;
            item.itemLock = state == Belonging.Locked;
            item.bind = state == Belonging.Bound ? 1 : 0;
            item.itemStorge = (long)(state == Belonging.Worn ? ItemStorge.WEAPON : ItemStorge.BAG);
            item.limitTime = state == Belonging.Expired ? _game.World.Now() - 60 : 0;           // the clock of the client may be behind
            Me.Items[item.itemIndex] = item;
        }

        var role = Singleton<Role>.Instance;
        role.itemInfos = Me.Items.Values.Select(item => new ItemInfo(item.encode())).ToDictionary(item => item.itemIndex);
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        EventManager.OnItemInfo.BroadcastMessage(role.roleAttr.rid);
        _game.Frames(1);
    }
}
