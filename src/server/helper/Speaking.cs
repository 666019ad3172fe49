/*
 * Lets roles repeat their own lines on the world channel at a chosen interval, paying for each.
 * The handlers edit player.Speech, and lines are numbered from 1 in requests, which HasLine
 * checks. Pass finds the online players whose interval is over and calls Speak, which takes the
 * fee, picks the next line that is switched on and sends it. FeeOf ties interval and price
 * together: an interval without a fee can't be chosen.
 */
namespace Server;

/// <summary>Lines that roles say to the world at intervals, for a price.</summary>
internal sealed class Speaking(World world) : Topic(world)
{
    private const int MostLines = 20, LongestLine = 60;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Lines(Player player, WaiGua_GetAutoTalkToWorldInfo.request q)
    {
        var speech = player.Speech;
        return [new WaiGua_GetAutoTalkToWorldInfo.response
        {
            isOK = true,
            list = speech.Lines,
            talkFlg = speech.IsOn,
            colorTalkFlg = speech.IsColourful,
            delayTime = speech.Minutes,
        }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Change(Player player, WaiGua_AddAutoTalkToWorldInfo.request q)
    {
        var speech = player.Speech;
        // A request without a line passes. A missing text fails the pattern, as does one over 60
        // characters; the list must hold fewer than 20 lines before the new one.
        var isOK = !q.HasAutoTalkInfo
            || q.autoTalkInfo is { str: { Length: <= LongestLine } text } && Spelling.IsSeen(text) && !text.Any(char.IsControl)
                && speech.Lines.Count < MostLines;
        isOK &= !q.HasDelayTime || FeeOf(q.delayTime) != null;
        // All checks are done by now, so a refused request changes nothing.
        if (isOK && q.HasAutoTalkInfo)
            speech.Lines.Add(q.autoTalkInfo!);
        // The clock starts afresh, so the first line comes after a full interval and not at once.
        if (isOK && q.HasTalkFlg)
            (speech.IsOn, speech.Last) = (q.talkFlg, Now);
        if (isOK && q.HasColorTalkFlg)
            speech.IsColourful = q.colorTalkFlg;
        if (isOK && q.HasDelayTime)
            speech.Minutes = q.delayTime;
        if (!isOK)
            yield return Tell(TextId.SpokenLinesRules, $"{MostLines}", $"{LongestLine}");
        yield return new WaiGua_AddAutoTalkToWorldInfo.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Move(Player player, WaiGua_AutoTalkToWorldInfoChangeIndex.request q)
    {
        var lines = player.Speech.Lines;
        // HasLine also tells the player about a wrong number; && stops at the first, so he is told
        // once.
        var isOK = HasLine(player, q.beginIndex) && HasLine(player, q.toIndex);
        if (isOK)
        {
            var moved = lines[(int)q.beginIndex - 1];
            lines.Remove(moved);
            lines.Insert((int)q.toIndex - 1, moved);
        }

        yield return new WaiGua_AutoTalkToWorldInfoChangeIndex.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Turn(Player player, WaiGua_AutoTalkToWorldInfoOpenOrClose.request q)
    {
        var lines = player.Speech.Lines;
        var isOK = HasLine(player, q.index);
        // Only lines with this flag are spoken; the others keep their place in the list.
        if (isOK)
            lines[(int)q.index - 1].flg = !lines[(int)q.index - 1].flg;
        yield return new WaiGua_AutoTalkToWorldInfoOpenOrClose.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Delete(Player player, WaiGua_AutoTalkToDelWorldInfo.request q)
    {
        var lines = player.Speech.Lines;
        var isOK = HasLine(player, q.index);
        if (isOK)
            lines.RemoveAt((int)q.index - 1);
        yield return new WaiGua_AutoTalkToDelWorldInfo.response { isOK = isOK };
    }

    internal override void Pass(double seconds)
    {
        // The interval is in minutes, Now in seconds. The fee row's time is used because Minutes
        // may be 0 for the first row. Without a row, one minute counts, so that Speak is still
        // reached and can switch the speech off.
        foreach (var player in Players.Values.Where(p => p is { Online: true, Speech.IsOn: true }
            && p.Speech.Last + 60 * (FeeOf(p.Speech.Minutes)?.serverTime ?? 1) <= Now).ToList())
            Speak(player);
    }

    private void Speak(Player player)
    {
        var speech = player.Speech;
        // Set before anything can fail, so a role without usable lines is not tried again until
        // the next interval.
        speech.Last = Now;
        List<AutoTalkInfo> used = speech.Lines.FindAll(line => line.flg);
        if (used.Count == 0)
            return;
        if (FeeOf(speech.Minutes) is not { } fee || !Bag.CanPay(player, ((ECurrecyType)fee.currencyType, fee.currencyValue)))
        {
            // IsOn takes the answer of Refuse, the same one that HasLine gives for a number out of
            // range.
            speech.IsOn = Refuse(player, TextId.TalkIsTooDear);
            player.Send(new WaiGua_AutoTalkEnded.request());
            return;
        }

        World.Bag.Pay(player, ((ECurrecyType)fee.currencyType, fee.currencyValue));
        // Lines take turns: with 3 in use and Said at 5, index 2 is spoken and Said becomes 6.
        var said = used[(int)(speech.Said++ % used.Count)];
        var line = World.Chat.Line(player.Role, (long)ChannelType.WORLD, Spelling.InOneLine(said.str), 0);
        // Said has already gone up here. With 4 colours and Said at 6 this gives 3. Math.Max keeps
        // the remainder from dividing by 0 when there are no colours.
        line.color = speech.IsColourful ? 1 + speech.Said % Math.Max(1, Tables.GetConfig().chatColors.Count) : said.color;
        Player.Send(World.Friends.Willing(player, Players.Values), line);
    }

    /// <summary>Without a choice the first interval counts.</summary>
    private familyBattleReward? FeeOf(long minutes) =>
        Tables.GetConfig().autoTalkFee is { } fees ? minutes == 0 ? fees.FirstOrDefault() : fees.Find(fee => fee.serverTime == minutes)
            : null;

    /// <summary>
    /// The range is checked on the long, so callers may cast the number to int afterwards.
    /// </summary>
    private static bool HasLine(Player player, long number) =>
        number >= 1 && number <= player.Speech.Lines.Count || Refuse(player, TextId.NothingThere);
}

/// <summary>What a role says by itself.</summary>
public sealed class Speech
{
    public List<AutoTalkInfo> Lines { get; set; } = [];
    public bool IsOn { get; set; }
    public bool IsColourful { get; set; }

    /// <summary>Between two lines.</summary>
    public long Minutes { get; set; }

    /// <summary>
    /// On the clock of Now: when the speech was last switched or its turn last came.
    /// </summary>
    public long Last { get; set; }
    /// <summary>
    /// Counts up over all lines and is not reset when lines change, so the turn goes on from
    /// wherever the remainder falls.
    /// </summary>
    public long Said { get; set; }
}

public sealed partial class Player
{
    [Kept] internal readonly Speech Speech = new();
}
