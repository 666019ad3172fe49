using System.Text;

namespace Tests;

/// <summary>Whoever plays in Simplified Chinese reads no sign of the other script, and nothing waits for the next login.</summary>
public sealed class ScriptTests : IDisposable
{
    /// <summary>The signs of the mainland's oldest standard, which has no traditional ones.</summary>
    private static readonly Encoding s_simplified =
        CodePagesEncodingProvider.Instance.GetEncoding(20936, new EncoderReplacementFallback(""), DecoderFallback.ReplacementFallback)!;

    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EverythingFollowsTheLanguageAtOnce()
    {
        _game.World.Pets.Give(_game.Player, Common.m_Configs!.GetMonsterByID(1003)!, 1);
        _game.Frames(1200);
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

    private static List<string> Foreign() =>
        [.. Scenes.All<Label>().Select(label => label.Text)
            .Where(text => text.Any(sign => sign is >= '\u4E00' and <= '\u9FFF' && s_simplified.GetByteCount([sign]) == 0))];
}
