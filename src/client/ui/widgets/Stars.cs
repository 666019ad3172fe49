namespace Client;

/// <summary>As many stars as something is worth.</summary>
public class Stars : Component
{
    public List<Image> images = [];

    public void Show(long count)
    {
        for (var i = 0; i < images.Count; i++)
            images[i].SetActiveEx(i < count);
    }
}

/// <summary>One value under its sign and name, and what is added to it.</summary>
public class StatLine : Component
{
    public Image icon;
    public Label txtName, txtValue;
    [Optional] public Label? txtBonus;

    public void Show(long value, long bonus = 0)
    {
        txtValue.Text = $"{value}";
        if (txtBonus != null)
            txtBonus.Text = bonus == 0 ? "" : $"{bonus:+0;-0}";
    }
}
