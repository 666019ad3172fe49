namespace Server;

/// <summary>Texts that several topics use, by their numbers.</summary>
internal static class Texts
{
    internal const long BagIsFull = 70675;
    internal const long NotOpen = 910000500, Fighting = 6020;
    internal const long TooPoor = 910000503, Lacking = 910000504;
    internal const long NoRoomForPet = 10000351;
    internal const long PetsFull = 910002203;
}
