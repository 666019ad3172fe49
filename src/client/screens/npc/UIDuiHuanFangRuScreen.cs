/*
 * Runs the places for things that raise the chance of an exchange, and the box that asks before
 * one is put in. A click on a place opens the box with PutIn as its action; OK calls it if the
 * player can give enough. PutIn then marks the place as filled and broadcasts OnDuiHuanItem, on
 * which UIDuiHuanScreen shows the new chance. UIDuiHuanFHScreen merely shows what a failure
 * leaves.
 */
namespace Client;

public class UIDuiHuanCGCtrl : UISubCtrlBase { public Image imgIcon, imgAdd; public ButtonBase btn; }

/// <summary>A place for something that raises the chance of an exchange.</summary>
public class UIDuiHuanCGScreen : Sub<UIDuiHuanCGCtrl>
{
    public requireInfo require;
    /// <summary>
    /// True while the thing is in; UIDuiHuanScreen counts and sends only the places where it is
    /// set.
    /// </summary>
    public bool ok;

    public void Updata(requireInfo info, Func<long, long> takenOf)
    {
        // Drops the click handler of an earlier call, or one click would open the box twice.
        Now.End();
        require = info;
        TakeOut();
        // takenOf is asked at the click and not before, because other places may have been filled
        // since. addRate counts in tenths of a hundredth: 150 becomes 15.
        Now.On(m_Ctrl.btn.Clicked,
            () => GameUIManager.Instance.OpenUI<UIDuiHuanFangRuScreen>(
                new UIDuiHuanFangRuScreenParameter(info.itemId, info.itemNum, PutIn)
                { taken = ok ? 0 : takenOf(info.itemId), rate = info.addRate / 10 }, true));

        void PutIn()
        {
            // The box may still be open when the choice of another recipe has removed this place;
            // its answer then changes nothing.
            if (ctrl == null)
                return;
            ok = true;
            ShowWhatIsIn();
            EventManager.OnDuiHuanItem.BroadcastMessage();
        }
    }

    public void TakeOut()
    {
        ok = false;
        ShowWhatIsIn();
    }

    private void ShowWhatIsIn()
    {
        m_Ctrl.imgIcon.Sprite = ok ? UITool.GetItemSprite(Common.m_Configs.GetItemByID(require.itemId)?.imageId ?? 0) : null;
        m_Ctrl.imgIcon.SetActiveEx(ok);
        m_Ctrl.imgAdd.SetActiveEx(!ok);
    }
}

public class UIDuiHuanFHCtrl : UISubCtrlBase { public Image imgIcon; public Label txtNum; }

/// <summary>What is left to the player when an exchange fails.</summary>
public class UIDuiHuanFHScreen : Sub<UIDuiHuanFHCtrl>
{
    public void Updata(requireInfo info)
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(info.itemId)?.imageId ?? 0);
        m_Ctrl.txtNum.Text = $"{Math.Max(1, info.itemNum)}";
    }
}

public record UIDuiHuanFangRuScreenParameter(long itemId, long num, Action? action) : ScreenParameter
{
    /// <summary>How many of it are given for something else already.</summary>
    public long taken;

    /// <summary>By how many hundredths it raises the chance.</summary>
    public int rate;
}

public class UIDuiHuanFangRuCtrl : UICtrlBase
{
    public ButtonBase btnOk, btnNo;
    public UICommonItemCtrl itemCtrl;
    public Label txtNum, txtRate;
}

/// <summary>Asks whether to put something in, and shows how much of it there is.</summary>
public class UIDuiHuanFangRuScreen() : Screen<UIDuiHuanFangRuCtrl, UIDuiHuanFangRuScreenParameter>(UIConst.UIDuiHuanFangRu)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        if (m_Param is not { } asked)
            return;
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(asked.itemId, 0, -1);
        m_Ctrl.txtRate.Text = asked.rate > 0 ? Text(TextId.ChanceRisesBy, asked.rate) : "";
        // OnOwned repeats the count when belongings change; the direct call below gives the first
        // one.
        Now.OnOwned(Count);
        Count();
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            // What is taken elsewhere must be there as well: with 3 taken and 2 asked, the player
            // needs 5. The box closes either way.
            if (CanGive(ShownRid, asked.itemId, asked.num + asked.taken, TextId.MaterialsLacking))
                asked.action?.Invoke();
            CloseSelf();
        });

        // Shows what is left after the taken ones: 4 owned and 3 taken leave 1, and it never falls
        // below 0.
        void Count() => m_Ctrl.txtNum.Text =
            StringUtil.OwnedOfNeeded(Math.Max(0, Shown.Belongings.CountOf(asked.itemId, Aim.Use) - asked.taken), asked.num);
    }
}
