/*
 * Lets the user put sprite effects on one figure and keep them as entries of a file. WireEditing
 * connects the controls; loading a picture makes or changes the figure uIRoleNormal, and AddFx
 * puts the chosen effect on the part that mode names. ShowParams then lists the values of that
 * effect. Store copies the figure's effects into spriteFxJsonInfo, in memory only, and Export
 * writes that to disk, so work has to be stored before it is exported. Handlers that need the
 * figure first check that it is alive, since a button can be pressed before one is loaded.
 */
using System.Globalization;
using System.Text;

namespace Client;

// The figure that is worked on, its effects, and the entries of the file.
public partial class SpriteFxEditor
{
    private const float FlashSeconds = 2;

    private readonly StringBuilder consoleInfo = new();
    private Tween? _flash;

    private void WireEditing()
    {
        _life.On(m_Ctrl.roleId.btn.Clicked, () => LoadImage(NumberIn(m_Ctrl.roleId.inputField, AnyRole), null));
        _life.On(m_Ctrl.rideId.btn.Clicked, () => LoadImage(null, NumberIn(m_Ctrl.rideId.inputField, 0)));
        // Only switching on counts; a toggle that goes off leaves the chosen part as it is.
        foreach (var (toggle, part) in new[]
        {
            (m_Ctrl.selectRole, SelectMode.SelectRole), (m_Ctrl.selectRide, SelectMode.SelectRide),
            (m_Ctrl.selectMask, SelectMode.SelectMask),
        })
            _life.On(toggle.Changed, on => { if (on) Choose(part); });
        _life.On(m_Ctrl.btnDir.Clicked, () => uIRoleNormal?.NextDir());
        _life.On(m_Ctrl.btnAction.Clicked, NextAction);
        _life.On(m_Ctrl.btnAdd.Clicked, AddFx);
        _life.On(m_Ctrl.btnDel.Clicked, () => { if (uIRoleNormal.Alive()) Fx.DelAnySpriteFx(uIRoleNormal); });
        _life.On(m_Ctrl.btnStaging.Clicked, Store);
        _life.On(m_Ctrl.btnDelRole.Clicked, DeleteEntry);
        _life.On(m_Ctrl.btnMountSave.Clicked, Export);
        _life.On(m_Ctrl.btnBackNew.Clicked, GoBack);
        // The index picked is used on the list directly, so ListEntries has to fill the dropdown
        // in the order of unitRoleFxInfos.
        _life.On(m_Ctrl.dropdown.Picked, i => ShowEntry(spriteFxJsonInfo.unitRoleFxInfos[i].rid));
        m_Ctrl.dropdownSelectBg.Refill(m_Ctrl.bgList.Select((_, i) => $"Bg{i + 1}"), 0);
        _life.On(m_Ctrl.dropdownSelectBg.Picked, ShowBackground);
        // Picked is connected after the refill, so the first background is set by hand.
        ShowBackground(0);
    }

    private void ShowBackground(int index) =>
        (m_Ctrl.imgBg.Sprite, m_Ctrl.imgBg.Color) = (m_Ctrl.bgList[index].Sprite, m_Ctrl.bgList[index].Color);

    /// <summary>
    /// SelectRole has no arm of its own and takes the last one, as would a mode added later.
    /// </summary>
    private SpriteFXType ChosenFor(SelectMode part) =>
        part switch { SelectMode.SelectRide => rideFxType, SelectMode.SelectMask => maskFxType, _ => roleFxType };

    /// <summary>Tells if there is no such picture; 0 stands for none at all.</summary>
    private static bool HasPicture(long image)
    {
        var isThere = image == 0 || RoleCharImageMgr.Exists(image);
        if (!isThere)
            MessageBox(0, $"图像:{image} 找不到!", Hint, 0);
        return isThere;
    }

    /// <summary>
    /// Takes a role picture or a ride picture; null means that this one is not to change. A picture
    /// that does not exist ends the method before the figure is touched.
    /// </summary>
    private void LoadImage(long? role, long? ride)
    {
        if (!HasPicture(role ?? ride ?? 0))
            return;
        if (uIRoleNormal.Alive())
        {
            // With role 100 and ride null, imageId becomes 100 and ridePetImage keeps its value.
            var looks = uIRoleNormal.m_Role.roleAttr;
            (looks.imageId, looks.ridePetImage) = (role ?? looks.imageId, ride ?? looks.ridePetImage);
            uIRoleNormal.ChangeImage();
        }
        else if ((uIRoleNormal = CreateSprite(role ?? AnyRole, ride ?? 0, default)) is { } made)
        {
            // Only a newly made figure is given the types chosen for its parts; parts whose choice
            // is None stay bare.
            foreach (var part in new[]
            {
                SelectMode.SelectRole, SelectMode.SelectRide, SelectMode.SelectMask,
            }.Where(part => ChosenFor(part) != SpriteFXType.None))
                Put(SpriteFxHelper.PartOf(made, (int)part)!, ChosenFor(part));
        }

        // Runs after the chosen types are put on, so that effects stored for this picture are
        // loaded last.
        ApplyStored();
        if (uIRoleNormal?.m_Role.roleAttr is { } shown)
            ShowInfo(shown.imageId, shown.ridePetImage);
    }

    /// <summary>In place of all others, with the values that it begins with.</summary>
    private static void Put(SpriteView part, SpriteFXType type)
    {
        // Deleting first leaves one effect on a part. ShowParams and Store count on this, as they
        // ask for a single type per part.
        Fx.DelAnySpriteFx(part);
        Fx.AddSpriteFx(part, type);
    }

    /// <summary>The effects that are kept for the picture shown.</summary>
    private void ApplyStored()
    {
        if (!uIRoleNormal.Alive() || spriteFxJsonInfo.FindElement(spriteFxJsonInfo.KeyOf(uIRoleNormal.m_Role.roleAttr)) is not { } entry)
            return;
        entry.unitList.ForEach(unit => Fx.LoadSpriteFx(uIRoleNormal, unit));
        ShowParams();
    }

    private void ShowEntry(long rid)
    {
        if (!uIRoleNormal.Alive())
            return;
        HasPicture(rid);
        // The rid of an entry is a ride picture in ride mode and a role picture otherwise, so just
        // one of the two fields changes.
        var looks = uIRoleNormal.m_Role.roleAttr;
        if (isRidePetMode)
            looks.ridePetImage = rid;
        else
            looks.imageId = rid;
        uIRoleNormal.ChangeImage();
        ApplyStored();
    }

    private void Choose(SelectMode part)
    {
        if (!uIRoleNormal.Alive())
            return;
        // The number of the mode serves as the part index for SpriteFxHelper.PartOf, so the enum's
        // values must match the parts.
        mode = part;
        ShowParams();
    }

    private void ShowParams()
    {
        // Comes before the checks, so that a part without an effect shows an empty list and not
        // the rows of the last one.
        ClearParams();
        // Returns if the part is missing or its type is None; otherwise the pattern has bound part
        // and type for the loop below. The figure must exist, which the callers have checked.
        if (SpriteFxHelper.PartOf(uIRoleNormal!, (int)mode) is not { } part
            || SpriteFxHelper.FindSpriteFxType(part) is not (not SpriteFXType.None and var type))
            return;
        foreach (var row in SpriteFxRegister.SpriteFxList[type])
            Node.Copy(m_Ctrl.paramTmp.Node, m_Ctrl.attrObj).Get<SpriteFxParamItem>()!.Show(row, SpriteFxHelper.Find(part, type)!);
    }

    private void ClearParams()
    {
        // The template stays, as later rows are copied from it. ToList fixes the list first,
        // because destroying rows changes the children that are being walked.
        foreach (var row in m_Ctrl.attrObj.Children.Where(row => row != m_Ctrl.paramTmp.Node).ToList())
            row.Destroy();
    }

    /// <summary>Attack, hurt, dead, stand, walk, defence, and again.</summary>
    private void NextAction()
    {
        const long last = (long)ActionEnum.WALK, defence = 10;
        if (!uIRoleNormal.Alive())
            return;
        var looks = uIRoleNormal.m_Role.roleAttr;
        // Counts up to WALK, jumps from there to 10, and starts over from 10 or above: 0 becomes
        // 1, WALK becomes 10, 10 becomes 0.
        looks.action = looks.action == last ? defence : looks.action >= defence ? 0 : looks.action + 1;
        uIRoleNormal.ChangeAction();
    }

    private void AddFx()
    {
        var type = ChosenFor(mode);
        if (!uIRoleNormal.Alive() || type == SpriteFXType.None)
            return;
        // If the figure has no part for the mode, the effect goes on the figure as a whole
        // instead.
        if (SpriteFxHelper.PartOf(uIRoleNormal, (int)mode) is { } part)
            Put(part, type);
        else
        {
            Fx.DelAnySpriteFx(uIRoleNormal);
            Fx.AddSpriteFx(uIRoleNormal, type);
        }

        ShowParams();
    }

    private void Store()
    {
        // A key of 0 cannot name an entry, so nothing is stored for it; otherwise the pattern
        // binds key for the lines below.
        if (!uIRoleNormal.Alive() || spriteFxJsonInfo.KeyOf(uIRoleNormal.m_Role.roleAttr) is not (not 0 and var key))
        {
            const string fault = " 保存charId有误！";
            Log.Error(fault);
            Say(fault);
            return;
        }

        // Removing the old entry keeps one for each key. The new one goes to the end, which is why
        // Count - 1 is selected in the dropdown afterwards.
        spriteFxJsonInfo.DelElement(key);
        spriteFxJsonInfo.tag = m_Ctrl.inputTag.Text;
        var entry = new UnitRoleFxInfo { rid = key };
        spriteFxJsonInfo.unitRoleFxInfos.Add(entry);
        // Counts the parts from 1 until there is none. Those without an effect are skipped, so the
        // unit has to carry its index: effects on parts 1 and 3 give two units, with index 1 and
        // 3.
        for (var index = 1; SpriteFxHelper.PartOf(uIRoleNormal, index) is { } part; index++)
        {
            var type = SpriteFxHelper.FindSpriteFxType(part);
            if (type != SpriteFXType.None)
                entry.unitList.Add(new()
                {
                    index = index,
                    fxType = (int)type,
                    param = SpriteFxRegister.GetFieldValues(type, SpriteFxHelper.Find(part, type)!),
                });
        }

        ListEntries(spriteFxJsonInfo.unitRoleFxInfos.Count - 1);
        Say("数据暂存成功!");
    }

    private void DeleteEntry()
    {
        if (!uIRoleNormal.Alive())
            return;
        spriteFxJsonInfo.DelElement(spriteFxJsonInfo.KeyOf(uIRoleNormal.m_Role.roleAttr));
        ClearParams();
        // When the last entry is gone this passes -1, and the pattern below finds nothing to show,
        // so the figure stays as it is.
        ListEntries(spriteFxJsonInfo.unitRoleFxInfos.Count - 1);
        if (spriteFxJsonInfo.unitRoleFxInfos is [.., var last])
            ShowEntry(last.rid);
    }

    private void ListEntries(int shown) =>
        m_Ctrl.dropdown.Refill(spriteFxJsonInfo.unitRoleFxInfos.Select(entry => entry.rid.ToString(CultureInfo.InvariantCulture)), shown);

    private void Export()
    {
        if (spriteFxJsonInfo.unitRoleFxInfos.Count == 0)
        {
            MessageBox(0, "没有rid数据，请先暂存！", Hint, 0);
            return;
        }

        var path = PathOf(fxId);
        try
        {
            // GetBytes adds no byte order mark. Failures of the file system end in a message and
            // leave the entries in memory, so the export can be tried again; other exceptions pass
            // through.
            FileTool.Replace(path, Encoding.UTF8.GetBytes(spriteFxJsonInfo.Write()));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            MessageBox(0, $"特效id:{fxId}导出失败!,{e.Message}", Hint, 0);
            return;
        }

        MessageBox(0, $"特效id:{fxId}导出成功!,路径：{path}", Hint, 0);
    }

    /// <summary>A line on the console, which flashes once.</summary>
    private void Say(string line)
    {
        // The builder keeps the earlier lines, so the console shows the whole log and not just the
        // new line.
        m_Ctrl.console.Text = consoleInfo.AppendLine(line).ToString();
        // The old flash has to stop before the colour is reset, or two tweens would write the same
        // colour.
        _flash?.Kill();
        m_Ctrl.console.Color = default;
        _flash = Tween.Tint(m_Ctrl.console, () => m_Ctrl.console.Color, color => m_Ctrl.console.Color = color, new(1, 0, 0), FlashSeconds)
            .Loops(2, backAndForth: true);
    }
}
