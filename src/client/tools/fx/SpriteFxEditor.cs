/*
 * Runs the scene in which effects are chosen for a figure, or for a role on its ride, and then
 * tuned. OnStarted wires the buttons and opens the first panel. From there Begin and Confirm lead
 * through the choice of types to the edit panel, while Load fills the same fields from a kept file
 * and goes there directly. The fields fxId, isRidePetMode, isMaskRoleSame and the three effect
 * types carry the choice from step to step. GoBack removes the figures, empties the entries and
 * returns to the first panel.
 */
using System.Globalization;

namespace Client;

/// <summary>
/// Puts shader effects on a figure, tunes them, keeps an entry for each picture and writes all of them as one "charFx" file.
/// It has a scene of its own and needs neither login nor server.
/// </summary>
public partial class SpriteFxEditor : Component
{
    public enum SelectMode { None, SelectRole, SelectRide, SelectMask }
    public enum UIType { Open, New, Edit, Preview }

    /// <summary>
    /// Role id of the rider when Load shows a ride: in ride mode the rid of an entry is the id of
    /// the ride, so CreateSprite needs some role to go with it.
    /// </summary>
    private const long AnyRole = 100000;
    private const string Hint = "提示";

    public SpriteFxEditorCtrl m_Ctrl;

    /// <summary>
    /// Handlers are attached through this scope, which OnDestroyed ends along with the component.
    /// </summary>
    private readonly Scope _life = new();

    public UIRoleNormalEvent? uIRoleNormal { get; private set; }
    public SelectMode mode { get; private set; }
    public SpriteFxJsonInfo spriteFxJsonInfo { get; private set; } = new();
    public long fxId { get; private set; }
    /// <summary>
    /// In a file the role is the unit with index 1, the ride 2 and the mask 3.
    /// </summary>
    public SpriteFXType roleFxType { get; private set; }
    public SpriteFXType rideFxType { get; private set; }
    public SpriteFXType maskFxType { get; private set; }
    public bool isRidePetMode { get; private set; }
    public bool isMaskRoleSame { get; private set; }

    private static SpriteFxHelper Fx => SpriteFxHelper.Instance;

    /// <summary>Asks, or only tells with type 0; 1 is OK.</summary>
    public static int MessageBox(int handle, string message, string title, int type) =>
        Question.Ask(message, title, withCancel: type == 1) ? 1 : 2;

    /// <summary>Shows a figure before the scene; at its usual place if none is given.</summary>
    public UIRoleNormalEvent? CreateSprite(long rid, long rideId, Vector3 pos)
    {
        // The zero vector, which default gives, counts as no place, so a figure meant for the
        // exact origin goes to rolePos too.
        if (pos.LengthSquared() < 1e-10f)
            pos = m_Ctrl.rolePos.Position;
        ShowInfo(rid, rideId);
        var camera = m_Ctrl.Node.Up<Canvas>()!.Camera!;
        return UIRoleAgenter.Instance.ShowUIRole($"editor{rid}{rideId}", pos, camera, rid, rideId, (int)DirEnum.LEFT_DOWN,
            (int)ActionEnum.STAND, 0, 0, 0, isEnableClick: true).m_UIRole;
    }

    public void ShowUI(UIType type)
    {
        // One pass sets each panel on or off, so the one shown before needs no closing of its own.
        foreach (var (panel, of) in new[]
        {
            (m_Ctrl.OpenUI, UIType.Open), (m_Ctrl.NewUI, UIType.New), (m_Ctrl.EditorUI, UIType.Edit), (m_Ctrl.previewUI, UIType.Preview),
        })
            panel.Active = of == type;
        if (type == UIType.New)
            ShowChosen();
        if (type == UIType.Preview)
            ShowFiles();
        // What follows depends on isRidePetMode and isMaskRoleSame, so Confirm and Load set both
        // before they open the edit panel.
        if (type != UIType.Edit)
            return;
        m_Ctrl.rideId.inputField.SetActiveEx(isRidePetMode);
        m_Ctrl.rideId.btn.SetActiveEx(isRidePetMode);
        m_Ctrl.selectRide.SetActiveEx(isRidePetMode);
        // A mask that follows the role is not tuned by itself, because OnFrame copies the values
        // of the role to it.
        m_Ctrl.selectMask.SetActiveEx(isRidePetMode && !isMaskRoleSame);
        ListEntries(0);
    }

    protected override void OnStarted()
    {
        // Config data and the bundle manager are set up here because no login comes before this
        // scene, and they come before the buttons that can ask for a figure.
        Common.InitConfigsData(shipped: true);
        Common.m_AssetBundleMgr.Init();
        SpriteSlots.Bind(m_Ctrl);
        ShowUI(UIType.Open);
        WireStart();
        WireEditing();
        WirePreview();
    }

    /// <summary>
    /// Lets the mask follow the role after a slider has moved. Dirty is cleared only once the
    /// effect of the role is found, so a change made while there is no living figure waits for a
    /// later frame.
    /// </summary>
    protected override void OnFrame()
    {
        if (!isMaskRoleSame || !uIRoleNormal.Alive() || !SpriteFxParamItem.Dirty
            || SpriteFxHelper.Find(uIRoleNormal.m_RideRoleSpriteRender, roleFxType) is not { } body)
            return;
        // Values are read by the type of the role and written by that of the mask; they fit
        // because Confirm gives both the same type in this mode.
        if (SpriteFxHelper.Find(uIRoleNormal.m_RideFrontSpriteRender, maskFxType) is { } front)
            SpriteFxRegister.SetFieldValues(maskFxType, front, SpriteFxRegister.GetFieldValues(roleFxType, body));
        SpriteFxParamItem.Dirty = false;
    }

    protected override void OnDestroyed() => _life.End();

    private void WireStart()
    {
        // The list holds the plain names of the enum members, since the click below turns the
        // caption back with Enum.Parse, which throws on any other text.
        string[] types = [nameof(SpriteFXType.None), .. SpriteFxHelper.FxDic.Keys.Select(type => type.ToString())];
        Choice(m_Ctrl.selectMenuRold, type => roleFxType = type);
        Choice(m_Ctrl.selectMenuRide, type => rideFxType = type);
        Choice(m_Ctrl.selectMenuMask, type => maskFxType = type);
        _life.On(m_Ctrl.loadEffectId.btn.Clicked, Load);
        _life.On(m_Ctrl.newEffectId.btn.Clicked, Begin);
        _life.On(m_Ctrl.btnOpenPreview.Clicked, () => ShowUI(UIType.Preview));
        _life.On(m_Ctrl.btnYes.Clicked, Confirm);
        _life.On(m_Ctrl.btnNo.Clicked, () => ShowUI(UIType.Open));

        // Each menu writes its own type field through take, and only on a click of btnAdd; turning
        // the dropdown alone changes nothing that Confirm reads.
        void Choice(SelectFx menu, Action<SpriteFXType> take)
        {
            menu.dropdown.Refill(types, 0);
            _life.On(menu.btnAdd.Clicked, () =>
            {
                take(Enum.Parse<SpriteFXType>(menu.dropdown.Caption));
                ShowChosen();
            });
        }
    }

    private void ShowChosen() => m_Ctrl.newInfo.Text = $"FxId:{fxId} roleFx:{roleFxType} rideId:{rideFxType} maskId:{maskFxType}";

    private void ShowInfo(long rid, long rideId) =>
        m_Ctrl.txtInfo.Text = $"rid : {rid} | ride : {rideId} | roldFx:{roleFxType}| rideFx:{rideFxType} | maskFx:{maskFxType}";

    /// <summary>The number typed, or another one where nothing, or no number, stands.</summary>
    private static long NumberIn(TextField field, long otherwise) =>
        int.TryParse(field.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    private void Begin()
    {
        // Text that is empty, no number or outside the range of int leaves the id as it was: with
        // 7 before, "" and "3000000000" keep 7, while "12" gives 12.
        fxId = NumberIn(m_Ctrl.newEffectId.inputField, fxId);
        // Id 0 means that none was given yet and stops here without a message. The file is looked
        // for first, so the question comes only where there is something to overwrite.
        if (fxId != 0 && (!File.Exists(PathOf(fxId)) || MessageBox(0, "已经有此特效,是否进行覆盖?", "警告", 1) == 1))
            ShowUI(UIType.New);
    }

    private void Confirm()
    {
        (isRidePetMode, isMaskRoleSame) = (m_Ctrl.selectRidePet.IsOn, m_Ctrl.maskRoleSame.IsOn);
        spriteFxJsonInfo.isRidePet = isRidePetMode;
        spriteFxJsonInfo.isRoleMaskSame = isMaskRoleSame;
        spriteFxJsonInfo.fxId = fxId;
        // Replaces whatever was chosen for the mask, and must come before the test below, which
        // looks at the final types.
        if (isRidePetMode && isMaskRoleSame)
            maskFxType = roleFxType;
        // A figure without a ride has one part to tune, so choices made in the other two menus are
        // dropped.
        if (!isRidePetMode && roleFxType != SpriteFXType.None)
            (rideFxType, maskFxType) = (SpriteFXType.None, SpriteFXType.None);
        // In ride mode an effect on any one part is enough; otherwise the role must have one. A
        // type for the ride alone therefore goes on in ride mode and gets the message without it.
        if (roleFxType != SpriteFXType.None || isRidePetMode && (rideFxType, maskFxType) != (SpriteFXType.None, SpriteFXType.None))
            ShowUI(UIType.Edit);
        else
            MessageBox(0, "请选择特效类型！", Hint, 0);
    }

    private void Load()
    {
        fxId = NumberIn(m_Ctrl.loadEffectId.inputField, fxId);
        if (fxId == 0)
            return;
        // Up to here only fxId has been set, so an id without a readable file leaves the modes and
        // types as they were.
        if (Read(PathOf(fxId)) is not { } file)
        {
            MessageBox(0, $"特效id:{fxId} 找不到!", Hint, 0);
            return;
        }

        spriteFxJsonInfo = file;
        isRidePetMode = file.isRidePet;
        isMaskRoleSame = file.isRoleMaskSame;
        m_Ctrl.inputTag.Text = file.tag;
        // The first entry gives the types and is the figure shown. A file without entries goes
        // straight to the edit panel.
        if (file.unitRoleFxInfos is [var first, ..])
        {
            HasPicture(first.rid);
            // A part that has no unit in the entry gets the type with value 0. Without a ride the
            // first unit counts, whatever its index.
            SpriteFXType Of(int part) => (SpriteFXType)(first.unitList.Find(unit => unit.index == part)?.fxType ?? 0);
            (roleFxType, rideFxType, maskFxType) = isRidePetMode ? (Of(1), Of(2), Of(3))
                : ((SpriteFXType)(first.unitList.FirstOrDefault()?.fxType ?? 0), SpriteFXType.None, SpriteFXType.None);
            uIRoleNormal = isRidePetMode ? CreateSprite(AnyRole, first.rid, default) : CreateSprite(first.rid, 0, default);
            ApplyStored();
        }

        ShowUI(UIType.Edit);
    }

    private void GoBack()
    {
        // MessageBox gives 2 for a refusal, and then nothing has been touched.
        if (MessageBox(0, "返回新建特效，是否已经导出数据？", Hint, 1) != 1)
            return;
        TearDown();
        // Empties the list but keeps the object, in which Confirm later sets the id and the modes
        // anew.
        spriteFxJsonInfo.unitRoleFxInfos.Clear();
        foreach (var toggle in new[] { m_Ctrl.selectRole, m_Ctrl.selectRide, m_Ctrl.selectMask })
            toggle.IsOn = false;
        m_Ctrl.dropdown.Caption = "";
        // Ends the copying in OnFrame until Confirm or Load sets the mode again.
        isMaskRoleSame = false;
        mode = SelectMode.None;
        ClearParams();
        ShowUI(UIType.Open);
    }

    /// <summary>All figures go.</summary>
    private void TearDown()
    {
        UIRoleAgenter.DestroyInstance();
        UIRoleCameraMgr.DestroyInstance();
        // The figure went with the agent above; with null here, the Alive test in OnFrame stops at
        // once.
        uIRoleNormal = null;
    }
}
