/*
 * Lists the effect files, filters them by the search box, and shows the figures of the picked one
 * page by page in a grid. ShowFile reads a file into spriteFxJsonInfo, which the editing methods
 * use as well, and Turn draws the page that starts at showSpriteFxOffset. WirePreview has to run
 * before ShowFiles, because it creates the list _files.
 */
using System.Globalization;
using System.Text.Json;

namespace Client;

// The files that there are, and up to fifteen figures of one of them at once.
public partial class SpriteFxEditor
{
    public const int MaxCol = 5, MaxRow = 3;

    private static readonly Vector2 _apart = new(1.9f, 2.2f);

    private Rows<string> _files;
    private int showSpriteFxOffset;

    private static string PathOf(long fxId) => Path.Combine(FileTool.Instance.charFxRootPath, SpriteFxJsonInfo.NameOf(fxId) + ".txt");

    /// <summary>
    /// Looks at the disk on each use, so a file exported meanwhile is found. A missing folder gives
    /// an empty list.
    /// </summary>
    private static string[] AllFiles =>
        Directory.Exists(FileTool.Instance.charFxRootPath)
            ? [.. Directory.GetFiles(FileTool.Instance.charFxRootPath, "*.txt").Order(StringComparer.Ordinal)] : [];

    /// <summary>None for a file that is missing or damaged.</summary>
    private static SpriteFxJsonInfo? Read(string path)
    {
        try
        {
            return SpriteFxJsonInfo.Read(FileTool.Instance.LoadTextAsset(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error("No Fonud file path :" + path);
            return null;
        }
    }

    private void WirePreview()
    {
        _files = new(_life, m_Ctrl.scrollRect, typeof(SpriteFxEffectItemScreen), path => path);
        _files.Picked += (path, _) => ShowFile(path);
        _life.On(m_Ctrl.btnSearch.Clicked, () => _files.Show([.. AllFiles.Where(IsWanted)]));
        _life.On(m_Ctrl.btnNext.Clicked, () => Turn(1));
        _life.On(m_Ctrl.btnPre.Clicked, () => Turn(-1));
        _life.On(m_Ctrl.btnBack.Clicked, GoBack);
    }

    private void ShowFiles()
    {
        _files.Show(AllFiles);
        // No file is picked yet, so there are no pages to turn.
        m_Ctrl.btnNext.SetActiveEx(false);
        m_Ctrl.btnPre.SetActiveEx(false);
    }

    private bool IsWanted(string path)
    {
        var text = m_Ctrl.inputSearch.Text;
        // Tested before Read, so that an empty search opens no file.
        if (text.Length == 0)
            return true;
        if (Read(path) is not { } file)
            return false;
        if (m_Ctrl.searchTag.IsOn)
            return file.tag == text;
        // Ride on finds ride files, ride off with role on finds the others, and both off finds
        // nothing. The id must match in full: 100 does not find 1001.
        return file.isRidePet == m_Ctrl.searchRide.IsOn && (m_Ctrl.searchRide.IsOn || m_Ctrl.searchRole.IsOn)
            && file.unitRoleFxInfos.Exists(entry => entry.rid.ToString(CultureInfo.InvariantCulture) == text);
    }

    private void ShowFile(string path)
    {
        // Read before TearDown, so a damaged file leaves the present figures standing.
        if (Read(path) is not { } file)
        {
            MessageBox(0, $"特效文件 {Path.GetFileName(path)} 无法读取!", Hint, 0);
            return;
        }

        TearDown();
        spriteFxJsonInfo = file;
        m_Ctrl.fxRoleCount.Text = $"当前特效,主体数量为：{spriteFxJsonInfo.unitRoleFxInfos.Count}";
        showSpriteFxOffset = 0;
        Turn(0);
    }

    private void Turn(int pages)
    {
        const int page = MaxCol * MaxRow;
        // Nothing limits the offset here; hiding the buttons does. With 32 entries the offsets are
        // 0, 15 and 30, and at 30 the next button goes, as 45 is not below 32.
        showSpriteFxOffset += pages * page;
        m_Ctrl.btnNext.SetActiveEx(showSpriteFxOffset + page < spriteFxJsonInfo.unitRoleFxInfos.Count);
        m_Ctrl.btnPre.SetActiveEx(showSpriteFxOffset >= page);
        TearDown();
        foreach (var (i, entry) in spriteFxJsonInfo.unitRoleFxInfos.Skip(showSpriteFxOffset).Take(page).Index())
        {
            // The index counts within the page. Number 7 stands in column 2, row 1, so it is moved
            // by 3.8 and 2.2.
            var at = m_Ctrl.roleOffsetPos.Position + new Vector3(_apart.X * (i % MaxCol), _apart.Y * (i / MaxCol), 0);
            var figure = spriteFxJsonInfo.isRidePet ? CreateSprite(AnyRole, entry.rid, at) : CreateSprite(entry.rid, 0, at);
            if (figure == null)
                continue;
            // A ride entry loads all its units with their own part index. A role entry loads only
            // its first, always on part 1.
            if (spriteFxJsonInfo.isRidePet)
                entry.unitList.ForEach(unit => Fx.LoadSpriteFx(figure, unit));
            else if (entry.unitList is [var first, ..])
                Fx.LoadSpriteFx(figure, new() { index = 1, fxType = first.fxType, param = first.param });
        }
    }
}
