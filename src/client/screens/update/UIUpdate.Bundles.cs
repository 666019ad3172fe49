/*
 * Compares the server's list with the files here, removes what is no longer wanted and downloads
 * what is missing. CheckBundles gathers the needed files, Offer asks the player,
 * DownLoadNeedFileByMd5 starts the transfers, and Finished counts them and starts the check again
 * after the last one. This circle ends when a check finds nothing needed and Offer enters the
 * game. _failed outlives the round that filled it, so that the next check knows what to ask, and
 * _blocked names a path that couldn't be changed.
 */
namespace Client;

// What of the server's list is missing here or has changed.
public partial class UIUpdate
{
    private const int LinesPerFrame = 500;

    private readonly List<string> _failed = [];
    private int m_downCount;
    private bool _hasToldRefused;

    private IEnumerator CheckBundles(UpdateList list)
    {
        setAllText(Text(TextId.CheckingFiles), 0);
        // The same list is checked again after each round, so names refused earlier must not add
        // to the count.
        list.Refused.Clear();
        var needed = new List<UpdateFile>();
        BundleCopies.BrokenOff().ForEach(Remove);
        for (var i = 1; i < list.Lines.Count; i++)
        {
            // The work is spread over frames to keep the window alive: 1200 lines pause at 500 and
            // 1000, and the first pause shows 501/1200, about 42%.
            if (i % LinesPerFrame == 0)
            {
                setAllText(Text(TextId.ComparingFiles), (i + 1f) / list.Lines.Count);
                yield return null;
            }

            if (list[i] is not { } file)
                continue;
            // The && binds before the ||: an outdated file is removed in any case, but one that is
            // fetched when seen only if it isn't in use. Neither is put on the list of needed
            // files.
            if (file.IsOutdated || !file.IsInUse && UpdateFile.IsFetchedWhenSeen(file.Name))
                Remove(file.Path);
            else if (!file.IsInUse)
                needed.Add(file);
        }

        if (list.Version > 0)
            BundleCopies.Withdrawn(list).ForEach(Remove);

        setAllText(Text(TextId.FilesChecked), 1);
        setChengText("", 0);
        // A removal that failed has set _blocked without stopping the loop. It is told before
        // anything else, and trying again leads to GoOn.
        if (_blocked != null)
            AskAgain(() => GoOn(list, needed));
        else if (list.Refused.Count > 0 && !_hasToldRefused)
            m_UIUpdateConfirm.InitConfirm(Text(TextId.InvalidNamesRefused, list.Refused.Count), () => Offer(list, needed), null);
        else
            Offer(list, needed);
        _hasToldRefused = true;
    }

    /// <summary>What the player has agreed to once is fetched without a second question.</summary>
    private void GoOn(UpdateList list, List<UpdateFile> needed)
    {
        // Failures from the last round mean that the player has already agreed to a download, so
        // it starts at once; otherwise the files are checked anew.
        if (_failed.Count > 0)
            Run(DownLoadNeedFileByMd5(list, needed));
        else
            Check(list);
    }

    private void Check(UpdateList list) => CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, CheckBundles(list));

    private void Remove(string path)
    {
        if (File.Exists(path))
            IsDone(path, File.Delete);
    }

    private void Offer(UpdateList list, List<UpdateFile> needed)
    {
        if (needed.Count == 0)
        {
            EnterGame();
            return;
        }

        var question = Text(TextId.UpdateNeeds) + needed.Count + Text(TextId.UpdateFilesOf)
            + Common.SizeToString(needed.Sum(file => file.Size));
        if (_failed.Count > 0)
            question = Text(TextId.FilesNotDownloaded, _failed.Count) + question;
        m_UIUpdateConfirm.InitConfirm(question, () => Run(DownLoadNeedFileByMd5(list, needed)), App.Quit,
            _failed.Count > 0 ? TextId.TryAgain : TextId.OK, TextId.LeaveGame);
    }

    private IEnumerator DownLoadNeedFileByMd5(UpdateList list, List<UpdateFile> needed)
    {
        Log.Info("downLoadNeedFileByMd5");
        m_downCount = 0;
        _failed.Clear();
        ShowCount(needed);
        setChengText(Text(TextId.DownloadingFiles), 0);
        // Several come at once: the bar tells of all of them, and never goes back.
        var (come, all) = (new Dictionary<string, float>(), needed.Sum(Weight));
        foreach (var file in needed)
        {
            var url = m_ResAssetBundleUrlEx + file.Name;
            Log.Info(url);
            FileDownLoad(url, file.Name, path => Finished(list, needed, file, path),
                part =>
                {
                    // The newest part replaces the file's earlier one. With files of 300 and 100
                    // bytes, one half come and the other whole, the bar stands at (150 + 100) /
                    // 400 = 0.625.
                    come[file.Name] = part * Weight(file);
                    setChengText(Text(TextId.DownloadingFiles), come.Values.Sum() / all);
                }, _ => Finished(list, needed, file, null), file.Most);
            // One transfer is started per frame, without waiting for it to end; Finished hears of
            // each.
            yield return null;
        }
    }

    private void ShowCount(List<UpdateFile> needed) =>
        setAllText(Text(TextId.UpdateDoneOf, "", m_downCount, needed.Count), (float)m_downCount / needed.Count);

    /// <summary>Of some files the list doesn't say how large they are.</summary>
    private static long Weight(UpdateFile file) => Math.Max(1, file.Size);

    /// <summary>One that has failed counts too: the check that follows offers it again.</summary>
    private void Finished(UpdateList list, List<UpdateFile> needed, UpdateFile file, string? coming)
    {
        Log.Info($"DownFishOneFileCb m_downCount:{m_downCount}");
        // The order matters: Keep replaces the old file, so it runs only for one that has come and
        // matches the list. If Keep fails it sets _blocked itself, so FindCause is needed only
        // when nothing came.
        if (coming == null || !file.Matches(coming) || !Keep(coming, file.Made))
        {
            Log.Error("update refused or not come: " + file.Name);
            _failed.Add(file.Name);
            if (coming == null)
                FindCause(file.Name);
        }

        m_downCount++;
        ShowCount(needed);
        if (m_downCount < needed.Count)
            return;

        // The list's version is stored only after a round without failures. With one of three
        // files failed it stays as it was, and the check below finds that file missing again.
        if (list.Version > 0 && _failed.Count == 0)
            LocalStore.SetIntValue(LocalName.MD5Version, (int)list.Version);
        setAllText(Text(TextId.UpdateDone), 1);
        setChengText("", 1);
        Log.Info("EnterGame:");
        Check(list);
    }
}
