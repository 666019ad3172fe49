using System.Globalization;

namespace Server;

/// <summary>How much of the server one player, or one address, may take up. Who plays comes near none of them.
/// Whoever runs a server changes them by their names in a file beside the program.</summary>
public sealed class Limits
{
    public const string Settings = "limits.settings";

    public Limits()
    {
        foreach (var field in typeof(Limits).GetFields().Where(field => !field.IsLiteral))
        {
            if (SettingsFile.Read(Settings, field.Name) is { Length: > 0 } value)
                field.SetValue(this, Convert.ChangeType(value, field.FieldType, CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Bytes of one request, unpacked.</summary>
    public int LongestRequest = 32_768;

    /// <summary>Of the server's time, for all roles of an account together, after some that is free.</summary>
    public double ShareOfTime = 0.1, FreeSeconds = 1;

    /// <summary>The same for all accounts of an address together. Those who want more wait for each other.</summary>
    public double ShareOfAddress = 0.1;

    /// <summary>What each account has for itself, whatever its neighbours do: a house full of players seldom needs more.</summary>
    public double OwnShare = 0.01, OwnSeconds = 0.025;

    /// <summary>Whoever would have to wait longer until the server has time for him again is sent away.</summary>
    public double LongestWait = 10;

    /// <summary>Connections of one account that play no role.</summary>
    public int IdleConnections = 10;

    /// <summary>Connections from one address that have not said yet who they are.</summary>
    public int Strangers = 200;

    /// <summary>New accounts from one address in a day.</summary>
    public int AccountsPerDay = 50;

    /// <summary>Wrong passwords for one account from one address that nobody minds; one is forgotten after so many seconds.</summary>
    public int FreeSlips = 5, SecondsPerSlip = 3600;

    /// <summary>Then whoever tries another one there waits so many seconds for the one before him.</summary>
    public double SecondsPerGuess = 3;
}
