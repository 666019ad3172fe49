namespace Client;

public class UIRollTipsRadioCtrl : UICtrlBase { public UIFlapScreenCtrl FlapScreenCtrl; public Node origon, end; public float space; }
public class UIFlapScreenCtrl : UISubCtrlBase { public Label txtContent; }

/// <summary>Tips that slide across a strip one after another.</summary>
public class UIRollTipsRadioScreen(ScreenParameter? p) : Screen<UIRollTipsRadioCtrl>(UIConst.UIRollTipsRadio, p)
{
    protected override void Loaded() => m_Ctrl.FlapScreenCtrl.SetActiveEx(false);
    protected override void Open() { }

    public void ShowUIFlapScreen(string str)
    {
        var before = subScreenList.Count;
        var strip = Node.Copy(m_Ctrl.FlapScreenCtrl.Node, m_Ctrl.Node);
        var start = m_Ctrl.origon.LocalPosition;
        strip.LocalPosition = start with { X = start.X + before * (m_Ctrl.FlapScreenCtrl.Node.Box!.Rect.Width + m_Ctrl.space) };
        strip.Active = true;
        var sub = strip.Get<UISubCtrlBase>()!.Use<UIFlapScreen>();
        sub.UpdateScreen(str);
        Tween.MoveLocal(strip, m_Ctrl.end.LocalPosition, 10).With(Ease.Linear).Delay(3 * before).OnDone(() => DelSubScren(sub));
    }
}

public class UIFlapScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIFlapScreenCtrl>(control, p)
{
    public void UpdateScreen(string text)
    {
        m_Ctrl.txtContent.Text = text;
        UIRollTipMsgBoxScreen.FitText(m_Ctrl.Node, text.Length > 19, new(600, 60));
        Layout.Settle(m_Ctrl.Node);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        ctrl?.Node.Destroy();
    }
}
