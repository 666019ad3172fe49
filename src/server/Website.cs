/*
 * Builds small HTML pages from texts in the world's tables. Of picks the texts by name and gives
 * null for a name it doesn't know; its local About puts title, extra lines and text in order, and
 * Page makes a paragraph of each.
 */
namespace Server;

/// <summary>Pages that the game opens in the browser, in both scripts.</summary>
internal static class Website
{
    public static string Page(string title, params IEnumerable<string> lines) =>
        $"<!doctype html><meta charset=\"utf-8\"><title>{title}</title><body style=\"font:20px sans-serif;text-align:center;margin-top:15vh\">{string.Concat(lines.Select(line => $"<p>{line}</p>"))}";

    public static string? Of(string name, World world)
    {
        var tables = world.Tables;
        return name switch
        {
            "guide" => About(TextId.GuidePage, TextId.GuideText),
            "group" => About(TextId.GroupPage, TextId.GroupText),
            "cards" => About(TextId.CardsPage, TextId.CardsText,
                tables.GiftCode.Where(code => code.cashPoint > 0)
                    .Select(code => tables.Both(TextId.CardsLine, code.cashPoint, world.Cheques.Sell(code)))),
            _ => null,
        };

        // Page takes lines as markup, unescaped, so the bold title and the breaks work here.
        string About(TextId title, TextId text, IEnumerable<string>? first = null) =>
            Page(tables.Both(title), [$"<b>{tables.Both(title)}</b>", .. first ?? [], tables.Both(text).Replace("\n", "<br><br>")]);
    }
}
