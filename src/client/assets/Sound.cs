/*
 * Plays short sounds through GameMusicMgr, with clips looked up by number. Battle codes are first
 * translated by GetSoundNo, while the window and button helpers pass their number straight to
 * PlayImpl, which stays silent when no clip is found.
 */
namespace Client;

public enum SoundEnum
{
    /// <summary>
    /// Unnumbered members count on from the one before: WINDOWS_CLOSE is 203 and BUTTON_CLICK 204,
    /// so a name inserted between them shifts the numbers.
    /// </summary>
    FLY_ONE = 11, FLY_TWO = 66, ADD_BASEPOINT = 100, HEAL = 102, WINDOWS_OPEN = 202, WINDOWS_CLOSE, BUTTON_CLICK,
    ERROR = 213, BATTLE_BEGIN = 215,
    BUTTON_CLICK_1 = 217, ATTACK = 250,
}

/// <summary>Short sounds by number.</summary>
public static class Sound
{
    /// <summary>The sound of a number; numbers from 10000 on are codes of battle, -1 is silence.</summary>
    public static int GetSoundNo(int rawSoundNo) =>
        rawSoundNo < 10000 ? rawSoundNo : (rawSoundNo is >= 10101 and <= 10107 ? rawSoundNo - 100 : rawSoundNo) switch
        {
            10001 or 10007 => 254,
            10002 or 10003 => 251,
            10004 => 252,
            10005 or 10006 => -1,
            _ => (int)SoundEnum.ATTACK,
        };

    /// <summary>No blow sounds exactly like the one before.</summary>
    public static void PlayBattleSound(int soundNo)
    {
        const float highest = 1.14f;
        // Code 10105 becomes 10005, then -1, and plays nothing; 10104 becomes 10004 and plays 252
        // at a pitch between 1 and 1.14.
        if (GetSoundNo(soundNo) is > 0 and var id)
            PlayImpl(id, Rng.Float(1, highest));
    }

    public static void PlayImpl(SoundEnum sound) => PlayImpl((int)sound);

    public static void PlayImpl(int soundNo, float pitch = 1)
    {
        if (Common.m_AssetBundleMgr.GetAudioClip(soundNo) is { } clip)
            GameMusicMgr.Instance.PlayUISound(clip, pitch: pitch);
    }

    public static void PlayButtonClick() => PlayImpl(SoundEnum.BUTTON_CLICK_1);
    public static void PlayWindowsOpen() => PlayImpl(SoundEnum.WINDOWS_OPEN);
    public static void PlayWindowsClose() => PlayImpl(SoundEnum.WINDOWS_CLOSE);

    public static int GetBattleBGMSoundNo() => Rng.Int(1, 100) < 51 ? 5 : 6;
}
