/*
 * Puts elements, currency amounts and language-dependent images on the screen. UISetProperty reads
 * each source as a list in the order of propertyType and hands the entries above zero to its two
 * UIProperty slots, which write text and icon. The currency screen and UISetTN work apart from
 * these, and each picks a sprite for one image.
 */
namespace Client;

public enum propertyType { None, earth, water, fire, wind }

/// <summary>One element with its value. Values are stored in tenths.</summary>
public class UIProperty : Component
{
    public Image icon;
    public Label txt;

    public void SetProperty(propertyType kind, long value)
    {
        // Whole division drops the tenths, so 57 is shown as 5.
        txt.Text = kind == propertyType.None ? Text(TextId.NoElement) : (value / 10).ToString();
        icon.SetActiveEx(kind != propertyType.None);
        var sprite = kind switch
        {
            propertyType.earth => "img_shuxing_di",
            propertyType.water => "img_shuxing_shui",
            propertyType.fire => "img_shuxing_huo",
            propertyType.wind => "img_shuxing_feng",
            _ => null,
        };
        if (sprite != null)
            icon.Sprite = UITool.Public(sprite);
        Layout.Settle(Node);
    }
}

/// <summary>The elements of a pet or monster, of which it has two at most.</summary>
public class UISetProperty : Component
{
    public UIProperty property1, property2;

    public void SetProperty(PetInfo? pet) => Show(pet?.ShownElements);
    public void SetMonsterProperty(MonsterDefine? row) => Show(row?.property is { } p ? [p.earth, p.water, p.fire, p.wind] : null);
    public void SetMonsterProperty(long earth, long water, long fire, long wind) => Show([earth, water, fire, wind]);

    /// <summary>
    /// Null leaves both slots hidden. The list 0, 30, 0, 20 puts water with 3 into the first slot
    /// and wind with 2 into the second; a third value above zero would overwrite the second slot.
    /// </summary>
    private void Show(List<long>? values)
    {
        property1.SetActiveEx(false);
        property2.SetActiveEx(false);
        var slot = property1;
        for (var i = 0; i < values?.Count; i++)
        {
            if (values[i] < 1)
                continue;
            // The enum has None at 0, hence the shift by one: index 2 becomes 3, which is fire.
            Fill(slot, (propertyType)(i + 1), values[i]);
            slot = property2;
        }

        // An empty list passes this test too and shows the text for no element; null does not.
        if (values?.TrueForAll(v => v == 0) == true)
            Fill(property1, propertyType.None, 0);
        Layout.Settle(Node);
    }

    private static void Fill(UIProperty slot, propertyType kind, long value)
    {
        slot.SetProperty(kind, value);
        slot.SetActiveEx(true);
    }
}

public class UISetCurrecy : UISubCtrlBase { public Image icon; public Label txtNum; }

/// <summary>An amount with the icon of its currency.</summary>
public class UISetCurrecyScreen : Sub<UISetCurrecy>
{
    public void SetCurrecy(ECurrecyType kind, long amount) => SetCurrecy(kind, $"{amount}");

    public void SetCurrecy(ECurrecyType kind, string amount)
    {
        m_Ctrl.txtNum.Text = amount;
        var sprite = kind switch
        {
            ECurrecyType.Diamond => "denar",
            ECurrecyType.OnLine => "gold",
            ECurrecyType.Stone => "stone",
            ECurrecyType.Medal => "lockDenar",
            ECurrecyType.Active => "active-dikuang",
            ECurrecyType.Score => "score",
            _ => null,
        };
        // A kind without a sprite here keeps the icon that was set before.
        if (sprite != null)
            m_Ctrl.icon.Sprite = UITool.Public(sprite);
    }
}

/// <summary>Gives its image one of two sprites by the stored language.</summary>
public class UISetTN : Component
{
    public Sprite? CN, TN;

    /// <summary>
    /// Looked up on first use and then kept; as long as no image is found, each read searches
    /// again.
    /// </summary>
    public Image? image => field ??= Node.Get<Image>();

    protected override void OnCreated()
    {
        if (image != null)
            image.Sprite = LanguageUtil.IsTraditional ? TN : CN;
    }
}
