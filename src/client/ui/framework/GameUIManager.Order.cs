/*
 * Orders the open windows, and from that order works out which are hidden. Opening runs Number,
 * SetPriority and then SetHideScreen, since hiding compares the numbers just given. Closing takes
 * the window out of uiStatus first and then calls ResumeHideScreen, which works out afresh who is
 * still hidden by the rest. Windows that hide everything behind a still picture share the one
 * screenShot image.
 */
namespace Client;

public partial class GameUIManager
{
    /// <summary>
    /// The band decides first, and the later opening lies higher within a band.
    /// </summary>
    private static int Compare(ScreenBase a, ScreenBase b) =>
        a.Band != b.Band ? a.Band.CompareTo(b.Band) : LastOf(a).CompareTo(LastOf(b));

    /// <summary>
    /// The half step puts a window just above the one it stands beside: next to number 7 it counts
    /// as 7.5, still below number 8.
    /// </summary>
    private static double LastOf(ScreenBase screen) => screen.Beside is { } window ? window.Opened + 0.5 : screen.Opened;

    private int GetPriorityMax(UIPriority priority) => (int)priority + GetPriorityCount(priority);
    private int GetPriorityCount(UIPriority priority) => uiContainer.Values.Count(s => s.ctrl.priority == priority);

    /// <summary>
    /// A new window isn't in uiContainer yet, so with two others of its priority it gets that
    /// priority's value plus 3. One that is reopened is counted itself.
    /// </summary>
    private void Number(ScreenBase screen)
    {
        screen.order = GetPriorityMax(screen.ctrl.priority) + 1;
        screen.Opened = ++_openings;
    }

    private void SetPriority()
    {
        var sorted = uiContainer.Values.ToList();
        sorted.Sort(Compare);
        for (var i = 0; i < sorted.Count; i++)
        {
            sorted[i].ctrl.Node.Index = i;
            sorted[i].Refresh();
        }

        // The veil is a child of the same root, so it must be put back in its place after the
        // windows have been renumbered.
        PlaceVeil();
    }

    /// <summary>
    /// Some of these modes also match the opened window itself. IsHidden rules that out, as a
    /// window is neither opened later than itself nor sorted above itself.
    /// </summary>
    private bool Hides(ScreenBase opened, ScreenBase other) => opened.ctrl.hideScreen switch
    {
        HideScreenMode.HideAllScreen or HideScreenMode.HideAllScreenAndScreenShot => other != opened,
        HideScreenMode.HideScreen => Compare(other, opened) < 0,
        HideScreenMode.HideResident => other.ctrl.priority == UIPriority.Resident,
        HideScreenMode.HideUnResident => other != opened && other.ctrl.priority != UIPriority.Resident,
        _ => false,
    };

    /// <summary>A window hides what was open before it or comes up beneath it, never what has been opened over it.</summary>
    private bool IsHidden(ScreenBase screen) => uiStatus.Exists(other =>
        !other.isClosing && Hides(other, screen) && (other.Opened > screen.Opened || Compare(other, screen) > 0));

    private void SetHideScreen(ScreenBase opened)
    {
        // FindAll settles the whole list before the first window is hidden, so OnHide can change
        // uiStatus without upsetting the walk.
        uiStatus.FindAll(IsHidden).ForEach(hidden => Show(hidden, false));
        TakeStill(opened);
    }

    /// <summary>Shows what only the closed window had hidden.</summary>
    private void ResumeHideScreen(ScreenBase closed)
    {
        // The still goes first, because TakeStill does nothing while one is on screen, and a
        // remaining window may need its own.
        if (closed.ctrl.hideScreen == HideScreenMode.HideAllScreenAndScreenShot)
            HideStill();
        uiStatus.ToList().ForEach(open => Show(open, !IsHidden(open)));
        uiStatus.ToList().ForEach(TakeStill);
    }

    private static void Show(ScreenBase screen, bool shown)
    {
        // Leaving when nothing changes means that OnHide runs just when a window really goes from
        // shown to hidden.
        if (screen.isClosing || screen.ctrl.Node.Active == shown || (!shown && screen.ctrl.alwaysShow))
            return;
        screen.ctrl.Node.Active = shown;
        if (!shown)
            screen.OnHide();
    }

    /// <summary>A picture of the world stands in for the world itself behind a window that covers everything.</summary>
    private void TakeStill(ScreenBase opened)
    {
        if (opened.ctrl.hideScreen != HideScreenMode.HideAllScreenAndScreenShot || screenShot.Enabled || opened.isClosing
            || !opened.ctrl.Node.Active)
            return;
        // The window is switched off so that it isn't in its own picture, and comes back once the
        // picture is taken.
        opened.ctrl.Node.Active = false;
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Normal, UITool.ScreenShotTex(taken =>
        {
            // The picture arrives later, and a window closed meanwhile must not leave a still that
            // nobody would remove.
            if (opened.isClosing)
                return;
            screenShot.Texture = taken;
            screenShot.Enabled = true;
            opened.ctrl.Node.Active = true;
            EventManager.OnUIScreenShot.BroadcastMessage(true);
        }));
    }

    private void HideStill()
    {
        if (!screenShot.Enabled)
            return;
        screenShot.Enabled = false;
        screenShot.Texture = null;
        EventManager.OnUIScreenShot.BroadcastMessage(false);
    }

    /// <summary>Shows the purses that a window asks for, or none.</summary>
    internal partial void SetCurrency(ScreenBase screen);

    private partial void SetCurrencyByCloseUI(ScreenBase closed);
}
