namespace Client;

/// <summary>A field for a number, with the button that takes it.</summary>
[Setting]
public class BaseInput { public TextField inputField; public ButtonBase btn; }

/// <summary>A choice of effects, with the button that takes it.</summary>
[Setting]
public class SelectFx { public DropDown dropdown; public ButtonBase btnAdd; }

/// <summary>The widgets of the effect editor, panel by panel.</summary>
public class SpriteFxEditorCtrl : UISubCtrlBase
{
    public Node OpenUI, NewUI, EditorUI, previewUI;

    public BaseInput loadEffectId, newEffectId;
    public ButtonBase btnOpenPreview;

    public SelectFx selectMenuRold, selectMenuRide, selectMenuMask;
    public ToggleBase selectSingle, selectRidePet, maskRoleSame;
    public ButtonBase btnYes, btnNo;
    public Label newInfo;

    public BaseInput roleId, rideId;
    public ToggleBase selectRole, selectRide, selectMask;
    public ButtonBase btnDir, btnAction, btnMountSave, btnStaging, btnDelRole, btnBackNew, btnAdd, btnDel;
    public DropDown dropdown, dropdownSelectBg;
    public Image imgBg;
    public List<Image> bgList;
    public Node attrObj, rolePos;
    public SpriteFxParamItem paramTmp;
    public Label console, txtInfo;
    public TextField inputTag;

    public ReuseLayout scrollRect;
    public ButtonBase btnSearch, btnBack, btnNext, btnPre;
    public TextField inputSearch;
    public ToggleBase searchRole, searchRide, searchTag;
    public Label fxRoleCount;
    public Node roleOffsetPos;
}

public class SpriteFxEffectItem : UISubCtrlBase { public ButtonBase btn; public Label txt; }

/// <summary>A file in the list of the preview.</summary>
public class SpriteFxEffectItemScreen : Cell<SpriteFxEffectItem, string>
{
    protected override void Fill()
    {
        m_Ctrl.txt.Text = Path.GetFileName(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }
}

/// <summary>Reaches the values of an effect by their names.</summary>
public sealed class SpriteFxInfo(SpriteEffect fxComponent)
{
    public readonly string fxClass = fxComponent.Kind;
    public readonly SpriteEffect fxComponent = fxComponent;

    public void SetFieldInfo(string name, float v) => fxComponent[name] = v;
    public float GetFieldValue(string name) => fxComponent[name];
}

/// <summary>A slider for one value of an effect.</summary>
public class SpriteFxParamItem : UISubCtrlBase
{
    /// <summary>A slider has moved since the other parts followed.</summary>
    public static bool Dirty;

    public Label text;
    public Slider slider;

    public SpriteFxInfo? spriteFxInfo { get; private set; }
    public string fieldName { get; private set; } = "";

    public void Show(FxAttrInfo row, SpriteEffect effect)
    {
        text.Text = row.name;
        fieldName = row.fieldName;
        spriteFxInfo = new(effect);
        slider.Max = row.maxValue;
        slider.Value = spriteFxInfo.GetFieldValue(fieldName);
        Node.Active = true;
    }

    protected override void OnStarted()
    {
        slider.Changed.Add(value =>
        {
            spriteFxInfo?.SetFieldInfo(fieldName, value);
            Dirty = true;
        });
    }
}
