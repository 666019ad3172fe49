/*
 * Maps each Look to a picture, preferring the numbered sprites in the rows over the common ones.
 * It follows the same rules as DraftSkin but has its own enum, table and set of taken slots, so a
 * change to one does not reach the other; Draft works with DraftSkin. Each lookup may use up a
 * slot, which Reset frees and Unused leaves out.
 */
namespace Engine;

/// <summary>
/// Serves as the key of _looks; a value added here without an entry there makes the indexer throw.
/// </summary>
internal enum Look
{
    Window, Title, Close, Gold, Blue, Red, TabOff, TabOn, Input, Cell, Row, Panel, BarGround, Bar, Box, Tick, More, Less, Round, Ring,
}

/// <summary>Which picture a part of a draft shows: a numbered one whose sprite fits, else one of the common sprites.</summary>
internal sealed class Skin(IReadOnlyList<SpriteRow> rows)
{
    private const string Common = "uispr_public/";

    /// <summary>
    /// The first name is used with the Common prefix when no row fits. The names in the array are
    /// compared whole and with case, so "jiahao" does not match a row named "btn_jiahao3".
    /// </summary>
    private static readonly Dictionary<Look, (string Sprite, string[] Like)> _looks = new()
    {
        [Look.Window] = ("img_bg15", ["img_bg15", "img_bg7", "img_bg20", "img_tanchuang"]),
        [Look.Title] = ("img_bg15-2", ["img_bg15-2", "biaoti"]),
        [Look.Close] = ("btn_3", ["btn_3", "bt_close"]),
        [Look.Gold] = ("btn_6_big", ["btn_6_big", "btn_mutou"]),
        [Look.Blue] = ("btn_6_big2", ["btn_6_big2"]),
        [Look.Red] = ("btn_6_big3", ["btn_6_big3"]),
        [Look.TabOff] = ("renwutu", ["renwutu", "btn_t_56"]),
        [Look.TabOn] = ("renwutu3", ["renwutu3", "btn_t_55"]),
        [Look.Input] = ("img_shuru", ["img_shuru"]),
        [Look.Cell] = ("img_beibao-wuping", ["img_beibao-wuping"]),
        [Look.Row] = ("img_chongwu-kuang", ["img_chongwu-kuang"]),
        [Look.Panel] = ("img_huodong_di", ["dikuang"]),
        [Look.BarGround] = ("img_jiadian_kong", ["xuetiaokuang", "jiadian_kong"]),
        [Look.Bar] = ("img_jiadian_man", ["jiadian_man", "xueliang"]),
        [Look.Box] = ("img_xinkuang", ["img_xinkuang"]),
        [Look.Tick] = ("img_sy_gou", ["img_sy_gou"]),
        [Look.More] = ("btn_jiahao3", ["jiahao"]),
        [Look.Less] = ("img_jianshao", ["jianshao"]),
        [Look.Round] = ("btn_27", ["btn_27"]),
        [Look.Ring] = ("img_touxiang", ["img_touxiang"]),
    };

    /// <summary>
    /// Holds slots and not rows, so rows that share a slot count as taken together.
    /// </summary>
    private readonly HashSet<int> _taken = [];

    /// <summary>
    /// Makes all numbers available again; without it a second layout from the same object would get
    /// mostly what the first left over.
    /// </summary>
    public void Reset() => _taken.Clear();

    /// <summary>
    /// Not a plain read: asking twice for the same look can give two different pictures, so a
    /// caller that wants one picture in several places must keep the result.
    /// </summary>
    public string this[Look look]
    {
        get
        {
            var (sprite, like) = _looks[look];
            // Rows with a parent are never handed out by number. Take(1) limits each lookup to one
            // slot, and ToList fixes the result before _taken changes beneath the query.
            var slots =
                rows.Where(r => r.Parent == null && like.Contains(r.Name) && !_taken.Contains(r.Slot)).Select(r => r.Slot).Take(1).ToList();
            _taken.UnionWith(slots);
            return slots.Count > 0 ? "@" + slots[0] : Common + sprite;
        }
    }

    /// <summary>The numbers that no part of the draft shows.</summary>
    public string Unused => string.Join(',', rows.Where(r => r.Parent == null && !_taken.Contains(r.Slot)).Select(r => r.Slot).Distinct());
}
