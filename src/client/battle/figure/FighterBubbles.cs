/*
 * Holds at most one text and one picture for a fighter, both obtained from BattleUIMgr and given
 * back to it by a timer or by Clear. Place puts them over the name plate and does nothing while
 * neither is shown.
 */
namespace Client;

/// <summary>What a fighter says, in words or with a picture.</summary>
public class FighterBubbles(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float OverLife = 0.38f, PictureSeconds = 2, HalfPicture = 0.24f;

    private Node? _text;
    private Image? _picture;
    private Scheduler? _textTimer, _pictureTimer;

    public void Say(string text, float seconds)
    {
        if (text.Length == 0)
            return;
        _text = BattleUIMgr.Instance.initBattleChat(Node, text);
        // Otherwise the timer of an earlier text would cut this one short: of two texts said at 0
        // and 1 seconds, for 1.5 seconds each, the second would vanish at 1.5 instead of 2.5.
        _textTimer?.StopScheduler();
        _textTimer = Later(seconds, ClearText);
        Place();
    }

    public void ShowPicture(long id)
    {
        _picture = BattleUIMgr.Instance.getSliceChatImageInBattle(Node);
        _picture.Sprite = AssetsBundleManager.Instance.LoadChatIconAsset("chat_" + id);
        _picture.NativeSize();
        _pictureTimer?.StopScheduler();
        _pictureTimer = Later(PictureSeconds, ClearPicture);
        Place();
    }

    public void Place()
    {
        if (_text == null && _picture == null)
            return;
        var (plate, fix) = (Figure.Plate, Figure.Plate.Fix);
        var at = Node.Position + new Vector3(fix.X, plate.Height + fix.Y + OverLife + (plate.Screen?.Lift ?? 0) / 100, 0);
        // The text's height, at 100 units of its box to one of the field, is kept free below
        // Highest.
        if (_text.Alive())
            _text.Position = at with { Y = Math.Min(at.Y, FighterIcon.Highest - _text.Box!.Rect.Height / 100) };
        if (_picture.Alive())
            _picture.Node.Position = at + new Vector3(0, HalfPicture, 0);
    }

    public void Clear()
    {
        ClearText();
        ClearPicture();
    }

    private void ClearText()
    {
        if (_text != null)
            BattleUIMgr.Instance.clearBattleChat(Node, _text);
        _text = null;
    }

    private void ClearPicture()
    {
        if (_picture != null)
            BattleUIMgr.Instance.recycleSliceChatImage(Node, _picture);
        _picture = null;
    }
}
