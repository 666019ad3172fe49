/*
 * Draws one hole of a piece of equipment and reports its toggle through OnClickGem, passing itself
 * so that listeners can tell whose cell it is.
 */
namespace Client;

public enum EUIItemGemMode { Lock, UnLock, Setup }

public record UIItemEquipGemScreenParam(EUIItemGemMode mode, int index, ItemInfo? info) : ScreenParameter;

public class UIItemEquipGemCtrl : UISubCtrlBase { public ToggleBase togGem; public Image imgIcon, imgLock, imgAdd; }

/// <summary>A hole of a piece of equipment: closed, free, or with a gem.</summary>
public class UIItemEquipGemScreen : Page<UIItemEquipGemCtrl, UIItemEquipGemScreenParam>
{
    protected override void Open()
    {
        var mode = m_Param?.mode ?? EUIItemGemMode.Lock;
        // Must come before the next line, because it shows the lock on any hole without a gem, and
        // an UnLock hole has to lose it again. It also switches the toggle off before Changed is
        // listened to.
        UpdateItem(m_Param?.info);
        m_Ctrl.imgLock.SetActiveEx(mode == EUIItemGemMode.Lock);
        Now.On(m_Ctrl.togGem.Changed, OnValueChanged);
    }

    /// <summary>A hole without a gem looks closed.</summary>
    public void UpdateItem(ItemInfo? info)
    {
        var row = info == null ? null : Common.m_Configs.GetItemByID(info.itemId);
        m_Ctrl.togGem.IsOn = false;
        m_Ctrl.imgIcon.SetActiveEx(row != null);
        m_Ctrl.imgLock.SetActiveEx(row == null);
        if (row != null)
            m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(row.imageId);
    }

    private void OnValueChanged(bool isOn) => EventManager.OnClickGem.BroadcastMessage(this, isOn, m_Param!.index);
}
