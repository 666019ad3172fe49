/*
 * Loads the engine's assembly a second time into a load context of its own, so its static fields
 * are separate from those the tests use. The types there are not the tests' types, so they are
 * reached by reflection and offered as delegates over strings and integers, which both copies
 * share.
 */
using System.Runtime.Loader;

namespace Tests;

/// <summary>The engine once more, with state of its own, as another program on this machine has it.</summary>
public sealed class OtherProgram
{
    private readonly Type _preferences, _secrets, _device;

    public OtherProgram()
    {
        var engine = new AssemblyLoadContext(nameof(OtherProgram)).LoadFromAssemblyPath(typeof(Preferences).Assembly.Location);
        _preferences = engine.GetType("Engine.Preferences")!;
        _secrets = engine.GetType("Engine.Secrets")!;
        _device = engine.GetType("Engine.Device")!;
        // Both copies get the same user folder: they share what is on disk and nothing in memory.
        // This precedes any use of the delegates.
        _device.GetProperty(nameof(Device.UserFolder))!.SetValue(null, Device.UserFolder);
        // The parameter types pick one overload of Set.
        Set = _preferences.GetMethod(nameof(Preferences.Set), [typeof(string), typeof(int)])!.CreateDelegate<Action<string, int>>();
        Get = _preferences.GetMethod(nameof(Preferences.GetInt))!.CreateDelegate<Func<string, int, int>>();
        SetSecret = _secrets.GetMethod(nameof(Secrets.Set))!.CreateDelegate<Action<string, string>>();
        GetSecret = _secrets.GetMethod(nameof(Secrets.Get))!.CreateDelegate<Func<string, string?>>();
    }

    public Action<string, int> Set { get; }
    public Func<string, int, int> Get { get; }
    public Action<string, string> SetSecret { get; }
    public Func<string, string?> GetSecret { get; }
    public string Id => (string)_device.GetProperty(nameof(Device.Id))!.GetValue(null)!;
}
