/*
 * Lets a figure say one thing at a time. Say and ShowPicture first hide what was there, then show
 * the new bubble and set a timer that ends it. Place is called as the figure moves and carries
 * along whichever is shown. A text is kept for hiding and a picture goes back to RoleUIMgr each
 * time, while GiveBack returns both.
 */
namespace Client;

/// <summary>What a figure says: a text or a picture that floats over it for a moment.</summary>
public class FigureBubbles(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float PictureSeconds = 2, PictureLower = 0.22f, OneLine = 45;

    private Node? _text;
    private Image? _picture;
    private Scheduler? _end;
    /// <summary>
    /// Distance from the feet at the last Place, so that a new text starts in the right spot.
    /// Before the first Place the tile label's position serves instead.
    /// </summary>
    private Vector3? _overFeet;

    /// <summary>
    /// A picture is given back when it ends, so having one is enough. An ended text is only
    /// inactive, so its state must be asked.
    /// </summary>
    public bool IsShown => _picture != null || _text is { Active: true } && _text.Alive();

    public void Say(string text)
    {
        // Returns before Hide, so an empty text leaves the current bubble alone. ShowPicture hides
        // it even if the figure is hidden.
        if (text.Length == 0 || Figure.Sight.IsHidden)
            return;
        // Also stops the running timer, which would otherwise end the new text too early.
        Hide();
        _text = RoleUIMgr.Instance.initGameChat(Node, text);
        if (_text.Alive())
        {
            _text.Position = _overFeet is { } place ? Node.Position + place : Figure.m_Tile.Position;
            // Over those of whoever stands near.
            _text.Index = _text.Parent!.Children.Count - 1;
        }

        _end = Scheduler.DaleyScheduler(Reading.Seconds(text), () => _text.SetActiveEx(false));
    }

    public void ShowPicture(long id)
    {
        Hide();
        if (Figure.Sight.IsHidden)
            return;
        _picture = RoleUIMgr.Instance.getSliceChatImage(Node);
        _picture.Sprite = AssetsBundleManager.Instance.LoadChatIconAsset("chat_" + id);
        _picture.NativeSize();
        _end = Scheduler.DaleyScheduler(PictureSeconds, GiveBackPicture);
    }

    public void PlacePicture(Vector3 position)
    {
        if (_picture.Alive())
            _picture.Node.Position = position;
    }

    /// <summary>Long texts cover the title: above it the buttons would cover their beginning.</summary>
    public void Place(Vector3 position, float overTitle)
    {
        _overFeet = position - Node.Position;
        PlacePicture(position + new Vector3(0, overTitle - PictureLower, 0));
        // Taller than 45 counts as more than one line. With an overTitle of 0.25 a short text
        // floats 0.25 above the position and a long one 0.125 below it. Without a title, 0 leaves
        // both in place.
        if (_text.Alive())
            _text.Position = position + new Vector3(0, _text.Box!.SizeDelta.Y > OneLine ? -overTitle / 2 : overTitle, 0);
    }

    public void Hide()
    {
        _text.SetActiveEx(false);
        GiveBackPicture();
        Stop();
    }

    public void GiveBack()
    {
        GiveBackPicture();
        RoleUIMgr.Instance.clearGameChat(Node, _text);
        _text = null;
    }

    public void Stop() => _end?.StopScheduler();

    private void GiveBackPicture()
    {
        if (_picture != null)
            RoleUIMgr.Instance.recycleSliceChatImage(Node, _picture);
        // Forgotten at once, so that a second call from the timer or Hide doesn't return the same
        // picture twice.
        _picture = null;
    }
}
