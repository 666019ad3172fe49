using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Messages of different heights, one below the other. There are only as many cells as fit; they move with the view.</summary>
public sealed class MessageList<C> where C : SubScreenBase
{
    private const float NearBottom = 18;

    private readonly ScrollView _view;
    private readonly Func<ChatMsgInfo, float> _height;
    private readonly Action<C, ChatMsgInfo> _fill;
    private readonly List<ChatMsgInfo?> _filled = [];
    private readonly ConditionalWeakTable<ChatMsgInfo, StrongBox<float>> _heights = [];
    private IReadOnlyList<ChatMsgInfo> _messages = [];
    private (ChatMsgInfo? Line, float Top) _first;

    public readonly List<C> visibleItems = [];

    /// <summary>From the top of the content to that of each message, and last to its end.</summary>
    public readonly List<float> cumulativePositions = [];

    public MessageList(Scope scope, ScrollView view, UISubCtrlBase template, int cells, Func<ChatMsgInfo, float> height,
        Action<C, ChatMsgInfo> fill)
    {
        _view = view;
        _height = height;
        _fill = fill;
        Content.Pin(new(0, 1));
        for (var i = 0; i < cells; i++)
        {
            var cell = scope.Copy(template, _view.Content!);
            cell.Node.Box!.Pin(new(0, 1));
            visibleItems.Add(cell.Use<C>());
            _filled.Add(null);
        }

        scope.On(view.Moved, _ => OnScroll());
        scope.On(EventManager.OnChangeLanguage, () =>
        {
            for (var i = 0; i < cells; i++)
                _filled[i] = null;
            _heights.Clear();
            Show(_messages);
        });
    }

    /// <summary>Whether the newest message stays in view when one is added.</summary>
    public bool isAutoBottom { get; private set; } = true;

    /// <summary>What has come while the reader was further up. A button that leads down to it shows the number.</summary>
    public int Missed { get; private set; }

    public int startIndex { get; private set; }
    public int totalCount => _messages.Count;
    private Box Content => _view.Content!.Box!;

    /// <summary>What is seen first, and how much of it has gone.</summary>
    private (ChatMsgInfo?, float) Top => (_first.Line, Content.Position.Y - _first.Top);

    /// <summary>Whoever reads older messages stays with them when the oldest have gone.</summary>
    public void Show(IReadOnlyList<ChatMsgInfo> messages, bool toBottom = false)
    {
        var (follows, top) = (isAutoBottom || toBottom, Top);
        _messages = messages;
        RecalculatePositions();
        if (follows)
        {
            ScrollToBottom();
            if (Top != top)
                Pointer.Renew(_view.Content!);
            return;
        }

        if (_first.Line != null && messages.TakeWhile(line => line != _first.Line).Count() is var place)
            _view.MoveContent(Content.Position with
            {
                Y = place < messages.Count ? Content.Position.Y + cumulativePositions[place] - _first.Top : 0,
            });
        UpdateVisibleItems();
    }

    public void ScrollToBottom()
    {
        _view.Position = _view.Position with { Y = 0 };
        UpdateVisibleItems();
        isAutoBottom = true;
        Miss(0);
    }

    /// <summary>The message at a distance from the top.</summary>
    public int FindStartIndex(float positionY)
    {
        var next = cumulativePositions.FindIndex(top => top > positionY);
        return Math.Clamp(next - 1, 0, Math.Max(0, totalCount - 1));
    }

    private void RecalculatePositions()
    {
        cumulativePositions.Clear();
        var sum = 0f;
        foreach (var message in _messages)
        {
            cumulativePositions.Add(sum);
            sum += _heights.GetValue(message, added => new(_height(added))).Value;
        }

        cumulativePositions.Add(sum);
        Content.SizeDelta = new(_view.Node.Box!.Rect.Width, sum);
    }

    private void UpdateVisibleItems()
    {
        startIndex = FindStartIndex(Content.Position.Y);
        _first = (_messages.ElementAtOrDefault(startIndex), cumulativePositions.ElementAtOrDefault(startIndex));
        for (var i = startIndex; i < startIndex + visibleItems.Count; i++)
        {
            var place = i % visibleItems.Count;
            var cell = visibleItems[place];
            var isShown = i < totalCount && cumulativePositions[i + 1] > cumulativePositions[i];
            cell.ctrl.SetActiveEx(isShown);
            if (!isShown)
                continue;
            cell.ctrl!.Node.Box!.Position = new(0, -cumulativePositions[i]);
            if (_filled[place] == _messages[i])
                continue;
            _filled[place] = _messages[i];
            _fill(cell, _messages[i]);
        }
    }

    private void OnScroll()
    {
        UpdateVisibleItems();
        var was = isAutoBottom;
        isAutoBottom = Content.Position.Y >= Content.SizeDelta.Y - _view.Node.Box!.Rect.Height - NearBottom;
        if (isAutoBottom && !was)
            Miss(0);
    }

    public void Miss(int number)
    {
        if (number == Missed)
            return;
        Missed = number;
        EventManager.OnChatCount.BroadcastMessage(number);
    }

    /// <summary>-1: the player has asked for the newest message.</summary>
    public void OnChatCount(int number)
    {
        if (number != -1)
            return;
        Missed = 0;
        ScrollToBottom();
    }
}
