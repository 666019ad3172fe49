/*
 * Prepares mail, friend and chat windows. Mail and chat log samples are handed to Samples.Of as
 * lambdas, but the live chat lines are written straight into NetDataManager while MakeTalk runs.
 * The role's uid is set to 1 first, and that number marks the role's own messages in both the log
 * and the live chat.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeTalk()
    {
        const long neighbour = 900_010_101, merchant = 910_000_001;
        Singleton<Role>.Instance.roleAttr.uid = 1;
        Samples.Of(() => new ChatDetailsPanelScreenParameter(ChatMode.World));
        Samples.Of(() => new UIChatInputParam(new(-2, -2.5f, 0), ""));
        Samples.Of(() => new UINewMailScreenParameter(2, merchant));
        Samples.Of(() => new UIGetMailFujianScreenParameter { roleAttr = new() { rid = neighbour, headId = 2, name = "流光" } });
        Samples.Of(() => new UILookMailScreenParameter { uid = neighbour, msgUniqueIndex = 4, info = "這是我早上做的飯糰，路上吃。", txtName = "流光" });
        Samples.Of(() => new UIFriendInfoScreenParameter(new() { uid = neighbour, name = "流光", headId = 2 }));
        // Every third message comes from the role itself, the others from the neighbour, and dates
        // lie 4000 apart. The test for 11 comes before the even and odd choice, so that message is
        // one sentence repeated six times, which shows how long text wraps.
        Samples.Of(() =>
            new UIChatLogScreenParameter(neighbour, "晨星旅人", "流光",
                [.. Enumerable.Range(1, 12)
                    .Select(i =>
                        new NewEmailfMsgInfo
                        {
                            msgUniqueIndex = i,
                            senderRid = i % 3 == 0 ? 1 : neighbour,
                            date = 1798600000 + 4000 * i,
                            msg = i == 11 ? string.Concat(Enumerable.Repeat("我在噴水池旁邊等你，", 6))
                                : i % 2 == 0 ? "明天一起去草原嗎？" : "今天抓到一隻火尾狐 <sprite=2>",
                        })]));
        Samples.Of(() =>
            new UIChatLogInfoScreenParameter
            {
                txtName = "流光",
                txtTime = "2026-12-23 08:15:00",
                txtInfo = "今天抓到一隻火尾狐，好開心！\n明天一起去草原嗎？我在噴水池旁邊等你。",
            });
        var net = NetDataManager.Instance;
        // Both calls have to come before the loop, which adds to the list of each channel and
        // expects it to exist.
        net.initChatListData();
        net.recyleAllChatData();
        (ChannelType Channel, long Speaker, string Name, int Head, string Text)[] lines =
        [
            (ChannelType.WORLD, 501, "小米粒", 7, "誰要一起打火山副本?"),
            (ChannelType.GUILD, 502, "老橡樹", 4, "家族任務今晚八點開始~"),
            (ChannelType.WORLD, 1, "晨星旅人", 1, "我來！帶上 <link=\"\"><color=#20FCF9>【烈焰小龍】</color></link> 一起 <sprite=4>"),
            (ChannelType.TEAM, 503, "月見草", 9, "我到噴水池旁邊了"),
            (ChannelType.WORLD, 504, "鐵壁", 3, "收一把好一點的長矛，價錢可以談，最好是能馬上交易的，我在雜貨店門口等。"),
            (ChannelType.MAP, 505, "莓果醬", 8, "這裡的果醬真好吃 <sprite=5>"),
            (ChannelType.SYSTEM, 0, "", 1, "恭喜 風鈴 獲得 [彩虹獨角蛋]!"),
        ];
        foreach (var (channel, speaker, name, head, text) in lines)
        {
            // Level and trans follow from the head number: head 7 gives level 27 and trans 1.
            ChatMsgInfo line = new()
            {
                channelType = channel,
                msg = text,
                roleAttr = new() { rid = speaker, name = name, headId = head, level = 20 + head, trans = head % 3 },
            };
            // The same object goes into the channel's list and the common one, so a later change
            // to the line shows in both.
            net.m_ChatListData[channel].Add(line);
            net.m_ChatList.Add(line);
        }
    }
}
