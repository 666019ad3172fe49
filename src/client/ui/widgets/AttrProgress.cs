/*
 * Shows a fraction as a horizontally filled bar, with an icon chosen by type. Init runs on
 * creation and sets the bar up from the fields; SetProgress then changes the fill and the optional
 * number.
 */
namespace Client;

/// <summary>A bar with the icon of one element.</summary>
public partial class AttrProgress : Component
{
    private const int MostPoints = 10;

    /// <summary>
    /// Indexed by the numeric value of EAttrProgressType, so the order must follow that enum.
    /// </summary>
    private static readonly string[] _icons = ["img_shuxing_di", "img_shuxing_feng", "img_shuxing_shui", "img_shuxing_huo"];

    public Image imgAttr, imgProgress;
    public float progress;
    public EAttrProgressType type;

    [Optional] public Label? txtElement;

    public void SetProgress(float v)
    {
        imgProgress.Fill = v;
        // Rounded to whole points: 0.73 fills 73% of the bar and reads 7.
        if (txtElement != null)
            txtElement.Text = $"{v * MostPoints:0}";
    }

    public void Init()
    {
        imgProgress.Mode = ImageMode.FillX;
        imgAttr.Sprite = UITool.Public(_icons[(int)type]);
        imgProgress.Fill = progress;
    }

    protected override void OnCreated() => Init();
}
