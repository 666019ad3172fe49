/*
 * Shows success or failure with its sound for 1.5 seconds, then closes itself and, after a
 * success, shows the item gained. Without a parameter it counts as a failure.
 */
namespace Client;

public record UIItemCombinEffectScreenParameter(bool result, int itemID) : ScreenParameter;

public class UIItemCombinEffectCtrl : UICtrlBase { public Node synthesis_OK, synthesis_NO; }

/// <summary>Tells for a moment whether a piece of work has succeeded, then shows what came of it.</summary>
public class UIItemCombinEffectScreen() : Screen<UIItemCombinEffectCtrl, UIItemCombinEffectScreenParameter>(UIConst.UIItemCombinEffect)
{
    /// <summary>
    /// Left empty so that a click beside the picture doesn't cut the result short; the timer closes
    /// the window.
    /// </summary>
    public override void OnClickMask() { }

    protected override void Open()
    {
        const float length = 1.5f;
        var (isDone, item) = (m_Param?.result == true, m_Param?.itemID ?? 0);
        GameUIManager.Instance.GetUI<UICurrencyFlyScreen>()?.Clear();
        (m_Ctrl.synthesis_OK.Active, m_Ctrl.synthesis_NO.Active) = (isDone, !isDone);
        GameMusicMgr.Instance.PlayUISound(SoundBgmManager.Instance.GetSynSoundSound(isDone ? "514" : "515"));
        // Owned by this opening, so that the timer ends with it.
        Now.Own(Scheduler.DaleyScheduler(length, () =>
        {
            CloseSelf();
            if (isDone)
                UITool.ShowGetItem(item);
        }));
    }
}
