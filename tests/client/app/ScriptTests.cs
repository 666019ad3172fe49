/*
 * Looks for signs that the encoding of code page 20936 lacks, in what the running game shows and
 * in its configuration tables. The scene tests first fill the screen, switch the language, and
 * then expect Foreign to come back empty. The table test needs no window and asks IsForeign about
 * the texts themselves. Each test works on a Rig of its own, because xUnit builds a new instance
 * of the class per test.
 */
using System.Text;

namespace Tests;

/// <summary>Whoever plays in Simplified Chinese reads no sign of the other script, and nothing waits for the next login.</summary>
public sealed class ScriptTests : IDisposable
{
    /// <summary>The signs of the mainland's oldest standard, which has no traditional ones.</summary>
    private static readonly Encoding _simplified =
        CodePagesEncodingProvider.Instance.GetEncoding(20936, new EncoderReplacementFallback(""), DecoderFallback.ReplacementFallback)!;

    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EverythingFollowsTheLanguageAtOnce()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1003)!, 1);
        _game.World.IsStored = false;                                      // runs across the screen, and stays in the chat
        _game.Frames(1200);
        // Proves that there is something to translate: without foreign signs beforehand, the empty
        // result after the switch would mean nothing.
        Assert.NotEmpty(Foreign());
        UISettingOtherScreen.Speak(isTraditional: false);
        _game.Frames(60);
        Assert.Equal("", string.Join('\n', Foreign()));
    }

    [Fact]
    public void SoDoesABattle()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(1002)!, 1);
        _game.Player.Pets.Values.Single().status = (long)PetStatus.BATTLE;
        _game.World.Wild.Start(_game.Player, [Common.m_Configs.GetMonsterByID(1003)!, Common.m_Configs.GetMonsterByID(9001)!]);
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        _game.Frames(300);
        Assert.NotEmpty(Foreign());
        UISettingOtherScreen.Speak(isTraditional: false);
        _game.Frames(60);
        Assert.Equal("", string.Join('\n', Foreign()));
    }

    [Fact]
    public void EveryWindowIsWrittenInTheScriptOfThePlayer()
    {
        _game.Frames(60);
        UISettingOtherScreen.Speak(isTraditional: false);
        var faults = new List<string>();
        // The language is set before any window opens here, so this covers texts written on
        // opening, not those rewritten by a switch. Each window is closed again so that its labels
        // aren't blamed on the next one.
        foreach (var screen in WindowSheet.Screens.Where(screen => !screen.Name.StartsWith("UITest", StringComparison.Ordinal)))
        {
            GameUIManager.Instance.OpenUI(screen, Samples.ParameterOf(screen), true);
            _game.Frames(15);
            faults.AddRange(Foreign().Select(text => $"{screen.Name}: {text}"));
            GameUIManager.Instance.CloseUI(screen.Name);
        }

        // Each language calls itself by its own name.
        Assert.Equal("UISelectLanguageScreen: 繁體中文", string.Join('\n', faults.Distinct()));
    }

    [Fact]
    public void SoIsEveryTable()
    {
        // A field of Configs that isn't enumerable counts as an empty table. A column may hold one
        // string or several; null becomes "", which has no foreign sign. The exception for
        // extra_Cn belongs only to the test for the ending Cn, as && binds tighter than ||.
        var texts = from table in typeof(Configs).GetFields()
                    from row in (table.GetValue(Common.m_Configs) as IEnumerable)?.Cast<object>() ?? []
                    from column in row.GetType().GetFields()
                    where column.Name is "scn" or "msgCN" or "defaultMsg"
                        || column.Name.EndsWith("Cn", StringComparison.Ordinal) && column.Name != "extra_Cn"
                    from text in column.GetValue(row) as IEnumerable<string> ?? [column.GetValue(row) as string ?? ""]
                    where text != "繁體中文" && IsForeign(text.Replace("啰", ""))
                    select $"{table.Name}: {text}";
        Assert.Equal("", string.Join('\n', texts));
    }

    private static List<string> Foreign() => [.. Scenes.All<Label>().Select(label => label.Text).Where(IsForeign)];

    /// <summary>
    /// The encoder's replacement is empty, so a sign the code page lacks takes 0 bytes. Signs
    /// outside 4E00 to 9FFF, such as Latin letters, are passed over.
    /// </summary>
    private static bool IsForeign(string text) =>
        text.Any(sign => sign is >= '\u4E00' and <= '\u9FFF' && _simplified.GetByteCount([sign]) == 0);
}
