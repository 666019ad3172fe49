using System.Globalization;

namespace Server;

/// <summary>How much of the server one player, or one address, may take up. Who plays comes near none of them.
/// Whoever runs a server changes them by their names in a file beside the program.</summary>
public sealed class Limits
{
    public const string Settings = "limits.settings";

    /// <summary>A line that means nothing is told, and what it was to change stays as it is.</summary>
    public Limits()
    {
        foreach (var (name, value) in SettingsFile.All(Settings).DistinctBy(line => line.Name))
        {
            if (typeof(Limits).GetField(name) is not { IsLiteral: false } field)
                Console.Error.WriteLine($"{Settings}: there is no limit \"{name}\".");
            else if (Number(value, field.FieldType) is { } number)
                field.SetValue(this, number);
            else
                Console.Error.WriteLine($"{Settings}: \"{value}\" is no number for {name}. It stays {field.GetValue(this)}.");
        }
    }

    /// <summary>Bytes of one request, unpacked.</summary>
    public int LongestRequest = 32_768;

    /// <summary>Of the server's time, what each account has for itself, and how many seconds of it at once.</summary>
    public double OwnShare = 0.03, OwnSeconds = 0.03;

    /// <summary>How much of it all together who have taken more may use up for telling others what they do.</summary>
    public double ShareOfGreedy = 0.15;

    /// <summary>Whoever waits for so much that it would take more seconds is sent away.</summary>
    public double LongestWait = 1;

    /// <summary>Connections of one account that play no role.</summary>
    public int IdleConnections = 10;

    /// <summary>Connections from one address that have not said yet who they are.</summary>
    public int Strangers = 200;

    /// <summary>New accounts from one address in a day.</summary>
    public int AccountsPerDay = 50;

    /// <summary>Signs in all letters of one account together, each with some more for its envelope. Then its oldest go.</summary>
    public int SignsInLetters = 2_000_000;

    /// <summary>Wrong passwords for one account from one address that nobody minds; one is forgotten after so many seconds.</summary>
    public int FreeSlips = 5, SecondsPerSlip = 3600;

    /// <summary>Then whoever tries another one there waits so many seconds for the one before him.</summary>
    public double SecondsPerGuess = 3;

    private static object? Number(string text, Type kind)
    {
        if (kind == typeof(int))
            return int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        var isNumber = double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number);
        return isNumber && double.IsFinite(number) ? number : null;
    }
}
