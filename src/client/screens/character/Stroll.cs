namespace Client;

/// <summary>A step of a walk: along one axis, to so far from where it began.</summary>
internal readonly record struct StrollStep(char Axis, float To, float Seconds, DirEnum Then);

/// <summary>Lets a figure in a window walk about to show itself from all sides. A walk is not begun anew before it is over.</summary>
internal sealed class Stroll
{
    private Sequence? _walk;

    public Stroll(Scope scope) => scope.Own(Stop);

    public void Start(UIRoleResult shown, DirEnum first, params StrollStep[] way)
    {
        if (_walk != null || shown.m_UIRole is not { } figure || !figure.Alive())
            return;
        var from = figure.Node.LocalPosition;
        _walk = new();
        Face(first, ActionEnum.WALK);
        foreach (var (i, step) in way.Index())
        {
            _walk.Append(Tween.MoveAxis(figure.Node, step.Axis, (step.Axis == 'x' ? from.X : from.Y) + step.To, step.Seconds, local: true)
                .With(Ease.Linear));
            _walk.Call(() => Face(step.Then, i == way.Length - 1 ? ActionEnum.STAND : ActionEnum.WALK));
        }

        _walk.Call(() => _walk = null);

        void Face(DirEnum direction, ActionEnum action)
        {
            var looks = shown.m_Role!.roleAttr;
            (looks.dir, looks.action) = ((long)direction, (long)action);
            figure.ChangeDir();
            figure.ChangeAction();
            figure.ChangeWing(true);
        }
    }

    public void Stop()
    {
        _walk?.Kill();
        _walk = null;
    }
}
