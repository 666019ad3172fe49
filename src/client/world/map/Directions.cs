namespace Client;

/// <summary>The eight directions on the screen as steps from tile to tile.</summary>
public static class Directions
{
    private static readonly Dictionary<DirEnum, (int X, int Y)> _steps = new()
    {
        [DirEnum.DOWN] = (-1, 1),
        [DirEnum.LEFT_DOWN] = (-1, 0),
        [DirEnum.LEFT] = (-1, -1),
        [DirEnum.LEFT_UP] = (0, -1),
        [DirEnum.UP] = (1, -1),
        [DirEnum.RIGHT_UP] = (1, 0),
        [DirEnum.RIGHT] = (1, 1),
        [DirEnum.RIGHT_DOWN] = (0, 1),
    };

    private static readonly Dictionary<(int X, int Y), DirEnum> _directions = _steps.ToDictionary(step => step.Value, step => step.Key);

    public static (int X, int Y) Step(DirEnum direction) => _steps.GetValueOrDefault(direction);

    /// <summary>Where one looks who goes that way; the last value for who stays.</summary>
    public static DirEnum Of(double x, double y, DirEnum otherwise) =>
        _directions.GetValueOrDefault((Math.Sign(x), Math.Sign(y)), otherwise);
}
