namespace Engine;

internal enum Look { Window, Title, Close, Gold, Blue, Red, TabOff, TabOn, Input, Cell, Row, Panel, BarGround, Bar, Box, Tick, More, Less, Round, Ring }

/// <summary>Which picture a part of a draft shows: a numbered one whose sprite fits, else one of the common sprites.</summary>
internal sealed class Skin(IReadOnlyList<SpriteRow> rows)
{
    private const string Common = "uispr_public/";

    private static readonly Dictionary<Look, (string Sprite, string[] Like, string Color)> Looks = new()
    {
        [Look.Window] = ("img_bg15", ["img_bg15", "img_bg7", "img_bg20", "img_tanchuang"], "FFFAEC"),
        [Look.Title] = ("img_bg15-2", ["img_bg15-2", "biaoti"], "2F9F98"),
        [Look.Close] = ("btn_3", ["btn_3", "bt_close"], "E2483A"),
        [Look.Gold] = ("btn_6_big", ["btn_6_big", "btn_mutou"], "F9A92C"),
        [Look.Blue] = ("btn_6_big2", ["btn_6_big2"], "3596E0"),
        [Look.Red] = ("btn_6_big3", ["btn_6_big3"], "E6503F"),
        [Look.TabOff] = ("renwutu", ["renwutu", "btn_t_56"], "C79F6A"),
        [Look.TabOn] = ("renwutu3", ["renwutu3", "btn_t_55"], "FFF6E0"),
        [Look.Input] = ("img_shuru", ["img_shuru"], "FFFAF0"),
        [Look.Cell] = ("img_beibao-wuping", ["img_beibao-wuping"], "F0DDB6"),
        [Look.Row] = ("img_chongwu-kuang", ["img_chongwu-kuang"], "FBF0D8"),
        [Look.Panel] = ("img_huodong_di", ["dikuang"], "FBF0D8"),
        [Look.BarGround] = ("img_jiadian_kong", ["xuetiaokuang", "jiadian_kong"], "4A3426"),
        [Look.Bar] = ("img_jiadian_man", ["jiadian_man", "xueliang"], "F29A28"),
        [Look.Box] = ("img_xinkuang", ["img_xinkuang"], "FFFFFF"),
        [Look.Tick] = ("img_sy_gou", ["img_sy_gou"], "45AC3A"),
        [Look.More] = ("btn_jiahao3", ["jiahao"], "4FB43E"),
        [Look.Less] = ("cow_minussign", ["jianshao"], "E6503F"),
        [Look.Round] = ("btn_27", ["btn_27"], "F0DDB6"),
        [Look.Ring] = ("img_touxiang", ["img_touxiang"], "F3C767"),
    };

    private readonly HashSet<int> _taken = [];

    /// <summary>Whether a class above the present place numbers its images; without one there are only colours.</summary>
    public bool Numbered;

    public void Reset() => _taken.Clear();

    public string this[Look look]
    {
        get
        {
            var (sprite, like, color) = Looks[look];
            if (!Numbered)
                return "Color=" + color;
            var slots = rows.Where(r => r.Parent == null && like.Contains(r.Name) && !_taken.Contains(r.Slot)).Select(r => r.Slot).Take(1).ToList();
            _taken.UnionWith(slots);
            return slots.Count > 0 ? "@" + slots[0] : Common + sprite;
        }
    }

    /// <summary>The numbers that no part of the draft shows.</summary>
    public string Unused => string.Join(',', rows.Where(r => r.Parent == null && !_taken.Contains(r.Slot)).Select(r => r.Slot).Distinct());
}
