/*
 * Chooses the picture for each part of a draft and remembers which numbered sprites have been
 * handed out. The indexer looks for a free row with a fitting name and returns its number, or else
 * the path of a common sprite. Reading it therefore changes state: Reset must come before a layout
 * is built anew, and Unused is only right after the last lookup.
 */
namespace Engine;

/// <summary>
/// Each value needs an entry in _looks, or the indexer throws.
/// </summary>
internal enum DraftPart
{
    Window, Title, Close, Gold, Blue, Red, TabOff, TabOn, Input, Cell, Row, Panel, BarGround, Bar, Box, Tick, More, Less, Round, Ring,
}

/// <summary>Which picture a part of a draft shows: a numbered one whose sprite fits, else one of the common sprites.</summary>
internal sealed class DraftSkin(IReadOnlyList<SpriteRow> rows)
{
    private const string Common = "uispr_public/";

    /// <summary>
    /// Sprite is the fallback under Common; Like holds the row names that fit. Names must match in
    /// full, and the two can differ: Panel falls back to "img_huodong_di" but accepts only
    /// "dikuang".
    /// </summary>
    private static readonly Dictionary<DraftPart, (string Sprite, string[] Like)> _looks = new()
    {
        [DraftPart.Window] = ("img_bg15", ["img_bg15", "img_bg7", "img_bg20", "img_tanchuang"]),
        [DraftPart.Title] = ("img_bg15-2", ["img_bg15-2", "biaoti"]),
        [DraftPart.Close] = ("btn_3", ["btn_3", "bt_close"]),
        [DraftPart.Gold] = ("btn_6_big", ["btn_6_big", "btn_mutou"]),
        [DraftPart.Blue] = ("btn_6_big2", ["btn_6_big2"]),
        [DraftPart.Red] = ("btn_6_big3", ["btn_6_big3"]),
        [DraftPart.TabOff] = ("renwutu", ["renwutu", "btn_t_56"]),
        [DraftPart.TabOn] = ("renwutu3", ["renwutu3", "btn_t_55"]),
        [DraftPart.Input] = ("img_shuru", ["img_shuru"]),
        [DraftPart.Cell] = ("img_beibao-wuping", ["img_beibao-wuping"]),
        [DraftPart.Row] = ("img_chongwu-kuang", ["img_chongwu-kuang"]),
        [DraftPart.Panel] = ("img_huodong_di", ["dikuang"]),
        [DraftPart.BarGround] = ("img_jiadian_kong", ["xuetiaokuang", "jiadian_kong"]),
        [DraftPart.Bar] = ("img_jiadian_man", ["jiadian_man", "xueliang"]),
        [DraftPart.Box] = ("img_xinkuang", ["img_xinkuang"]),
        [DraftPart.Tick] = ("img_sy_gou", ["img_sy_gou"]),
        [DraftPart.More] = ("btn_jiahao3", ["jiahao"]),
        [DraftPart.Less] = ("img_jianshao", ["jianshao"]),
        [DraftPart.Round] = ("btn_27", ["btn_27"]),
        [DraftPart.Ring] = ("img_touxiang", ["img_touxiang"]),
    };

    /// <summary>
    /// Slot numbers already given out; each is given once until Reset.
    /// </summary>
    private readonly HashSet<int> _taken = [];

    public void Reset() => _taken.Clear();

    public string this[DraftPart look]
    {
        get
        {
            var (sprite, like) = _looks[look];
            // The first fitting row wins, whatever the order in Like. ToList is needed: a lazy
            // query would run again after the slot is marked as taken, and then skip it.
            var slots =
                rows.Where(r => r.Parent == null && like.Contains(r.Name) && !_taken.Contains(r.Slot)).Select(r => r.Slot).Take(1).ToList();
            // Adds nothing when no row fitted, so falling back to a common sprite uses up no
            // number.
            _taken.UnionWith(slots);
            return slots.Count > 0 ? "@" + slots[0] : Common + sprite;
        }
    }

    /// <summary>The numbers that no part of the draft shows.</summary>
    public string Unused => string.Join(',', rows.Where(r => r.Parent == null && !_taken.Contains(r.Slot)).Select(r => r.Slot).Distinct());
}
