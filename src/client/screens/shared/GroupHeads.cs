namespace Client;

public static class GroupHeads
{
    /// <summary>A button that folds the group below it in and out. Its arrow shows which comes next.</summary>
    public static void Folds(this Scope scope, ButtonBase button, Image arrow, Action fold, Func<bool> isOpen)
    {
        Turn();
        scope.On(button.Clicked, () =>
        {
            fold();
            Turn();
        });

        void Turn() => arrow.Node.LocalAngles = new(0, 0, isOpen() ? 180 : 0);
    }
}
