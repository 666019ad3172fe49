namespace Tests;

/// <summary>Fills columns of the sample world, which are as before when it ends.</summary>
public sealed class Columns : IDisposable
{
    private readonly Stack<Action> _restore = [];

    public void Fill(object row, string column, object value)
    {
        var field = row.GetType().GetField(column)!;
        var before = field.GetValue(row);
        _restore.Push(() => field.SetValue(row, before));
        field.SetValue(row, value);
    }

    public void Dispose()
    {
        while (_restore.TryPop(out var back))
            back();
    }
}
