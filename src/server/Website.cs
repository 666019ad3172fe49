namespace Server;

/// <summary>Pages that the game opens in the browser.</summary>
internal static class Website
{
    public static string Page(string title, params IEnumerable<string> lines) =>
        $"<!doctype html><meta charset=\"utf-8\"><title>{title}</title><body style=\"font:20px sans-serif;text-align:center;margin-top:15vh\">{string.Concat(lines.Select(line => $"<p>{line}</p>"))}";

    public static string? Of(string name) => name switch
    {
        "guide" => Page("新手攻略", "<b>新手攻略</b>", "跟著主線任務走，就能認識晨光鎮的每一個人。", "在野外遇到喜歡的寵物，先把牠打到剩一點生命，再用捕捉。",
            "和朋友組隊，遇到的野生寵物會更多。", "每天的簽到、活躍度和懸賞都有獎勵，別忘了領取。"),
        "group" => Page("玩家社群", "<b>玩家社群</b>", "這是示範世界，還沒有自己的社群。", "想找人聊天，就在遊戲裡的世界頻道打聲招呼吧！"),
        "cards" => Page("點數卡商店",
            Payments.Cards.Select(card => $"{card.Value} 點的點數卡：<b>{card.Key}</b>").Prepend("<b>點數卡商店</b>").Append("示範世界的點數卡不收費，每張只能用一次。")),
        _ => null,
    };
}
