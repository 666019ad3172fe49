namespace Client;

/// <summary>Gives a label its colour, its size and the text of a language id. What code has written into it by then stays.</summary>
public partial class RichTextConfig : Component
{
    public bool useTextColor, useTextSize;
    public ETextColor textColor = ETextColor.C1;
    public ETextSize textSize = ETextSize.S1;
    public ETextOutLine outLine = ETextOutLine.O1;
    public Material? material;
    public Label? TextComponent;
    public TextId LongId;
    public string CnText = "", TnText = "";

    private readonly Scope _life = new();

    /// <summary>For widgets that have changed the look; the text stays.</summary>
    public void ApplyUI() => ApplyLook();

    public void NewApp()
    {
        SetConfig(ToColor(textColor), (int)textSize, material);
        if (material != null)
            Label.Material = material;
    }

    public void SetConfig(ETextColor color, ETextSize size, ETextOutLine line)
    {
        textColor = color;
        textSize = size;
        outLine = line;
    }

    public void SetConfig(NewTxtConfig look) => SetConfig(look.textColor, look.textSize, look.material);

    public void SetConfig(Color color, int size, Material? look)
    {
        Label.Color = color;
        Resize(size);
    }

    /// <summary>A fixed text follows as long as nothing else has been written over it.</summary>
    public void OnChangeLanguage()
    {
        if (LongId != 0 || (Label.Text.Length > 0 && (Label.Text == Lines(CnText) || Label.Text == Lines(TnText))))
            ApplyText();
    }

    public static Color ToColor(ETextColor color) => Color.Rgb((uint)color);

    protected override void OnCreated()
    {
        _life.On(EventManager.OnChangeLanguage, OnChangeLanguage);
        Label.FitsMarks = true;
        if (RichTextSpriteAssetMgr.Emoji is { } emoji && Label.Style.Sheet == null)
        {
            Label.Style.Sheet = emoji;
            Label.Repaint();
        }

        ApplyLook();
        if (Label.Text.Length == 0)
            ApplyText();
    }

    protected override void OnDestroyed() => _life.End();

    private Label Label => TextComponent ??= Node.Get<Label>()!;

    private void ApplyLook()
    {
        if (useTextColor)
            Label.Color = ToColor(textColor);
        if (useTextSize)
            Resize((int)textSize);
    }

    /// <summary>The fixed text again, whatever code has written over it.</summary>
    public void ApplyText()
    {
        if (LongId != 0)
        {
            Label.Text = Lines(LanguageUtil.GetLanguageMsgByID(LongId));
            return;
        }

        if (CnText.Length + TnText.Length == 0)
            return;
        switch (LocalStore.GetStringValue(LocalName.Language))
        {
            case "scn":
                Label.Text = Lines(CnText);
                break;
            case "tcn" or "krn":
                Label.Text = Lines(TnText);
                break;
        }
    }

    private void Resize(int size)
    {
        if (Label.Style.Size == size)
            return;
        Label.Style.Size = size;
        Label.Repaint();
    }

    private static string Lines(string text) => text.Replace("\\n", "\n");
}

/// <summary>The three look values of a label that shows a symbol.</summary>
public class SymbolTextConfig : Component
{
    public ETextColor textColor = ETextColor.C1;
    public ETextSize textSize = ETextSize.S1;
    public ETextOutLine outLine = ETextOutLine.O1;
    public bool isAdapterFont;
    public long languageId;

    public void SetConfig(TxtConfig look) => SetConfig(look.textColor, look.textSize, look.textOutLine);
    public void SetConfig(ETextColor color, ETextSize size, ETextOutLine line)
    {
        textColor = color;
        textSize = size;
        outLine = line;
    }
}

/// <summary>Writes the text of a language id into a label, once.</summary>
public class TextLanguageConfig : Component
{
    public TextId languageId;

    protected override void OnCreated()
    {
        if (languageId != 0 && Node.Get<Label>() is { } label)
            label.Text = LanguageUtil.GetLanguageMsgByID(languageId);
    }
}

/// <summary>Gives the label on its node the emoji, so that sprite tags draw them.</summary>
public class RichTextSpriteAssetMgr : Component
{
    public Label? TextComponent;

    public static SpriteSheet? Emoji => UIAtlasManager.Emoji;

    protected override void OnCreated()
    {
        TextComponent = Node.Get<Label>();
        InitSpriteAsset();
    }

    public void InitSpriteAsset()
    {
        if (TextComponent == null)
            Log.Error($"{Node.Name}: no label for the emoji sheet");
        else if (Emoji is { } sheet)
            TextComponent.Style.Sheet = sheet;
    }
}
