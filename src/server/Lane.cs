namespace Server;

/// <summary>Where those wait for each other who keep the server busy. Whoever has taken least of it is the next.</summary>
internal sealed class Lane
{
    private readonly PriorityQueue<TaskCompletionSource, double> _waiting = new();
    private bool _isTaken;

    public async Task Enter(double taken, CancellationToken end)
    {
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_waiting)
        {
            if (!_isTaken)
            {
                _isTaken = true;
                return;
            }

            _waiting.Enqueue(turn, taken);
        }

        await using var leaving = end.Register(() => turn.TrySetCanceled(end)).ConfigureAwait(false);
        await turn.Task.ConfigureAwait(false);
    }

    public void Leave()
    {
        lock (_waiting)
        {
            while (_waiting.TryDequeue(out var next, out _))
            {
                // Whoever has gone meanwhile doesn't take his turn.
                if (next.TrySetResult())
                    return;
            }

            _isTaken = false;
        }
    }
}
