namespace Client;

/// <summary>Asks the pet window for the re-heating that deals with auras too, and shows itself only for pets that may have it.</summary>
public sealed class AuraReheatButton : Component
{
    private const int Reheat = 0, MayReheat = 1, MayNotReheat = 2;

    private readonly Scope _life = new();

    protected override void OnCreated()
    {
        _life.On(Node.Get<ButtonBase>()!.Clicked, () => EventManager.OnShowHuiLu.BroadcastMessage(Reheat));
        _life.On(EventManager.OnShowHuiLu, answer =>
        {
            if (answer is MayReheat or MayNotReheat)
                Node.Active = answer == MayReheat;
        });
    }

    protected override void OnDestroyed() => _life.End();
}
