/*
 * Fills columns of labels with a pet's values. ShowInfo does all the drawing: it is called on
 * opening, by clicks on pet heads if the control's isOn is set, and by the save window with a pet
 * rebuilt from a saved state. PetValues works out the numbers and PetTable writes them into the
 * columns.
 */
namespace Client;

public record UIPetPropertyScreenParameter(PetInfo? pet) : ScreenParameter;

public class UIPetPropertyCtrl : UISubCtrlBase
{
    public List<Label> initial = [], now = [], forecast = [], growth = [];
    [Optional] public Label? allGrow, power, power2;
    [Optional] public ButtonBase? grow;
    [Optional] public Node? pos;

    /// <summary>Whether the panel follows the heads of the pet window.</summary>
    public bool isOn;
}

/// <summary>A pet's values at its birth, now and at its highest level. A window may leave out any column.</summary>
public class UIPetPropertyScreen : Page<UIPetPropertyCtrl, UIPetPropertyScreenParameter>
{
    public PetInfo? Pet;

    protected override void Open()
    {
        // Read only here, so isOn must be set before the page opens.
        if (m_Ctrl.isOn)
            Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.On(m_Ctrl.grow?.Clicked, () =>
        {
            // Pet is read at the click, so the growth window is for the pet shown last, not the
            // one of the opening.
            if (Pet != null)
                GameUIManager.Instance.OpenUI<UIGrowthScreen>(new UIGrowthScreenParameter(Pet, m_Ctrl.pos ?? m_Ctrl.Node),
                    isAsycLoad: true);
        });
        ShowInfo(m_Param?.pet, null, 0);
    }

    public void ShowInfo(PetInfo? pet, Node? marker, int index)
    {
        Pet = pet;
        if (pet == null)
        {
            // Without a pet every column is reset, so that no numbers of the former pet stay.
            foreach (var text in m_Ctrl.initial.Concat(m_Ctrl.now).Concat(m_Ctrl.growth).Concat(m_Ctrl.forecast))
                text.Text = "0";
            Write(m_Ctrl.allGrow, Text(TextId.GrowthInAll, ""));
            Write(m_Ctrl.power, "");
            Write(m_Ctrl.power2, "");
            return;
        }

        var values = new PetValues(pet);
        PetTable.Write(m_Ctrl.initial, values.BornLevel, values.Born);
        PetTable.Write(m_Ctrl.now, pet.level, values.Current);
        // This writes over the column filled just above, so it has to come after it.
        if (pet.HasPetNewZfSave && Common.m_Configs.GetMonsterByID(pet.petId) is { showZf: true })
            ShowInscribed(values);
        PetTable.Write(m_Ctrl.forecast, values.TopLevel, values.Forecast);
        PetTable.Write(m_Ctrl.growth, [values.Lives, .. values.Growth.Select(each => $"{each:F2}")]);
        Write(m_Ctrl.allGrow, Text(TextId.GrowthInAll, $"{Singleton<PetLogic>.Instance.CaclePetGrow(pet):F2}"));
        Write(m_Ctrl.power, Text(TextId.Power, pet.score));
        Write(m_Ctrl.power2, values.IsGrown ? "" : Text(TextId.PowerAtFullLevel, values.ForecastPower));
    }

    private void ShowInscribed(PetValues values)
    {
        // Label 0 holds the level and is left alone, so labels run one ahead of the values: label
        // 3 takes All[2].
        for (var i = 1; i < m_Ctrl.now.Count; i++)
            m_Ctrl.now[i].Text = PetValues.WithAdded(i - 1, values.Current.All[i - 1], values.Blessed.All[i - 1]);
    }

    /// <summary>
    /// An empty text hides the label and any other shows it again; a label the window lacks is
    /// skipped.
    /// </summary>
    private static void Write(Label? label, string text)
    {
        if (label == null)
            return;
        label.Text = text;
        label.SetActiveEx(text.Length > 0);
    }
}
