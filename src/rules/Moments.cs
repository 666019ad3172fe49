namespace Rules;

/// <summary>What is said of the moment: whoever hears it later needn't read it any more.</summary>
public static class Moments
{
    public static bool IsOfTheMoment(this TextId text) =>
        text is TextId.WaitingForSlower or TextId.FloorBegins or TextId.LeaderTakesRide or TextId.MeleeResultsSoon
        or TextId.MateLostLine or TextId.CameBackToTeam or TextId.MateIsBackOnline or TextId.SteppedOutOfTeam;
}
