namespace Client;

public partial class GameUIManager
{
    /// <summary>Questions wait for the one before.</summary>
    private readonly List<Waiting> _waiting = [];

    private sealed record Waiting(Type Type, ScreenParameter? Parameter, Action Open)
    {
        public readonly ScreenBase? Asker = ScreenBase.AskedIn;
        public readonly Node? Button = Pointer.Clicked;
    }

    /// <summary>Whether it stands, comes or still waits.</summary>
    internal void Withdraw(ScreenParameter question)
    {
        _waiting.RemoveAll(next => next.Parameter == (object)question);
        foreach (var screen in loadingList.Values.Concat(uiContainer.Values).Where(screen => screen.param == (object)question).ToList())
            CloseUI(screen.GetType().Name);
    }

    private void AskLater(Type type, ScreenParameter? parameter, Action open) => _waiting.Add(new(type, parameter, open));

    /// <summary>What a window has asked goes with it, unless it closes by the same click.</summary>
    private void Forget(ScreenBase asker) =>
        _waiting.RemoveAll(next => next.Asker == asker && (next.Button == null || next.Button != Pointer.Clicked));

    /// <summary>Requests that waited for a question box to close. Those whose box is taken again go on waiting.</summary>
    private void OpenNext()
    {
        for (var count = _waiting.Count; count > 0 && _waiting.Count > 0; count--)
        {
            var next = _waiting[0];
            _waiting.RemoveAt(0);
            if (IsHasUI(next.Type))
                _waiting.Add(next);
            else
                ScreenBase.OpenLate(next.Asker, next.Open);
        }
    }
}
