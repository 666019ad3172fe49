/*
 * Adds members to partial classes of the interface, among them lists, windows, sprites and
 * pop-ups. Many hand a call straight on to another member of their class; others carry steps of
 * their own, as in InfinityGrid, where SetAmount starts Begin and that calls FirstTime once the
 * first cells are needed. Each class works on its own state, except that UITool reads the canvas
 * and camera of GameUIManager.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class AttrProgress
{
    public void Apply() => Init();
}

public partial class ButtonBase
{
    public void SetLongPressCallback(Action? callback) => _longPressed = callback;

    /// <summary>Locks the button: a whole number n lasts about n - 1 seconds.</summary>
    public void SetInterval(float interval)
    {
        // The countdown is stored first, so that IsLocked is asked with the new interval in place.
        _countDown = interval;
        if (IsLocked)
            Release();
    }
}

public static partial class Common
{
    /// <summary>The same with the figure's own sprites, which may still have to be opened.</summary>
    public static IEnumerator GetPetStaticImageImpl(long imageId, Node go, Image image, Vector2 size)
    {
        Dictionary<long, Sprite>? sprites = null;
        // Tries once per frame. The image is checked before each try, so the wait ends if it is
        // destroyed meanwhile.
        while (image.Alive() && !m_AssetBundleMgr.LoadCharSprite(imageId, go, ref sprites, 1, 3))
            yield return null;

        // The loop ends for a loaded set as well as for a dead image, so both are checked here. An
        // empty set leaves the image as it was.
        if (!image.Alive() || sprites is not { Count: > 0 })
            yield break;
        image.Sprite = sprites.Values.First();
        // This one picture bypasses Fit and gets 1.4 times the size: 100 by 100 becomes 140 by
        // 140. A size of practically zero leaves its box alone.
        if (imageId != 110112)
            Fit(image, size);
        else if (size.LengthSquared() >= 1e-10 && image.Node.Box is { } box)
            box.SizeDelta = size * 1.4f;
    }

    /// <summary>
    /// Each character becomes a sprite of its own: 15 with the prefix "a" names a1 and then a5, and
    /// a minus sign gets one too.
    /// </summary>
    public static string ConvertNumberToSprite(long number, int width, int height, string prefix) =>
        string.Concat($"{number}".Select(sign => $"<sprite w={width} h={height} n={prefix}{sign}>"));

    /// <summary>The sprite of a mix of elements, each in percent.</summary>
    public static string GetFieldAttr(long earth, long water, long fire, long wind) => (earth, water, fire) switch
    {
        ( >= 1, _, _) => earth == 100 ? "field_1"
            : earth >= 51 && water >= 1 ? "field_2"
            : earth == water ? "field_3"
            : earth >= 51 && wind >= 1 ? "field_4"
            : wind >= 51 ? "field_16"
            : wind == earth ? "field_5"
            : water > 50 ? "field_9" : "transBg",
        (_, >= 1, _) => water == 100 ? "field_6" : water >= 51 && fire >= 1 ? "field_7" : water == fire ? "field_8"
            : fire > 50 ? "field_12" : "transBg",
        (_, _, >= 1) => fire == 100 ? "field_10" : fire >= 51 && wind >= 1 ? "field_13" : fire == wind ? "field_11"
            : wind > 50 ? "field_15" : "transBg",
        _ => wind == 100 ? "field_14" : "transBg",
    };

    /// <summary>
    /// Values outside 0 to 8 take the colour of 0, so the table needs nine entries.
    /// </summary>
    public static string GetColorByTrans(long trans) => m_TransColor[trans is >= 0 and <= 8 ? trans : 0];
    public static string GetDiffTimeString(long lTime, long rTime, bool wholeTime) => TimeUtil.GetDiffTimeString(lTime, rTime, wholeTime);

    /// <summary>Lays the picture of a map beside the game, for those who draw maps.</summary>
    public static void getMapPic(int id)
    {
        var (source, target) = (Path.Combine("Assets", "Texture", "Map", "0", $"{id}.png"), Path.Combine("MapItem", $"{id}.png"));
        if (!File.Exists(source))
        {
            Log.Info($"{id}不存在");
            return;
        }

        // An existing folder is no error here, while the copy would fail without one.
        Directory.CreateDirectory("MapItem");
        File.Copy(source, target, overwrite: true);
    }

    public static Texture textureFromSprite(Sprite sprite)
    {
        var area = sprite.Area;
        // A sprite as wide as its texture counts as the whole of it, and the caller gets that
        // shared texture itself. Otherwise the result is a new one, so it depends on the sprite
        // whether the caller may change or free it.
        if ((int)area.Width == sprite.Texture.Width)
            return sprite.Texture;
        var cut = new Texture((int)area.Width, (int)area.Height);
        cut.Put(sprite.Texture.Read().Cut((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height));
        return cut;
    }
}

public partial class GameUIManager
{
    public void OpenCSUI(string className, ScreenParameter? parameter = null, bool isAsycLoad = false) =>
        OpenUI(className, parameter, isAsycLoad);

    /// <summary>
    /// The type alone finds the window; the template name plays no part.
    /// </summary>
    public T? GetUI<T>(string template) where T : ScreenBase => GetUI<T>();
    /// <summary>
    /// The last child lies on top, so the second from the top is at Count - 2. With fewer than two
    /// children the index is negative.
    /// </summary>
    public ScreenBase? GetSecondTopUI() => GetSibling(uiRoot.Children.Count - 2);
    public ScreenBase? GetSecondTopUI(Node below) => GetSibling(below.Index - 1);
    public bool IsTopUI(ScreenBase screenBase) => GetTopUI() == screenBase;

    /// <summary>Where a point that another camera sees lies in the interface.</summary>
    public Vector3 PosConvertToUiPos(Vector3 wPos, Camera other) => uiCamera.FromViewport(other.ToViewport(wPos));
}

public partial class InfinityGrid
{
    public void SetAmount(int count)
    {
        amount = count;
        Run(Begin());
    }

    private IEnumerator Begin()
    {
        // The amount is stored at once but laid out a frame later, so a second call made before
        // then is already seen by the first run.
        yield return null;
        if (_homes.Count == 0)
            FirstTime();
        (Content.Position, Content.SizeDelta) = (_position, _size);
        // Scrolling may have moved the cells, so each gets back the order and place that FirstTime
        // noted.
        for (var i = 0; i < _homes.Count; i++)
            (_homes[i].Cell.Index, _homes[i].Cell.Box!.Position) = (i, _homes[i].At);

        children = [.. _homes.Select(home => home.Cell)];
        for (var i = 0; i < children.Count; i++)
        {
            // With a minAmount of 12 and an amount of 5, cells 0 to 4 show and 5 to 11 hide. Cells
            // from minAmount on stay active whatever the amount.
            children[i].Active = i >= minAmount || i < amount;
            UpdateChildrenCallback(i, children[i]);
        }

        (_seen, realIndex) = (Content.Position, children.Count - 1);
        var perLine = Math.Max(_grid.Columns, _grid.Rows);
        // Counts whole empty lines: 12 - 5 = 7 spare cells at 3 per line give 2 lines to cut off
        // the content. A line that is partly filled keeps its room.
        var spare = perLine == 0 ? 0 : (minAmount - amount) / perLine;
        if (spare > 0)
            Content.SizeDelta -= _grid.Columns > 0 ? new(0, spare * Pitch) : new(spare * (_grid.Cell.X + _grid.Gaps.X), 0);
    }

    private void FirstTime()
    {
        _grid = Node.Get<Grid>()!;
        _view = Node.Up<ScrollView>()!;
        // The layout has to be settled before position and size are read, because each later Begin
        // starts from these values.
        Layout.Settle(Node);
        (_position, _size) = (Content.Position, Content.SizeDelta);
        // With fixed rows the columns are rounded up: 10 cells in 4 rows give (10 + 3) / 4 = 3.
        var columns = _grid.Columns > 0 ? _grid.Columns : (Node.Children.Count + _grid.Rows - 1) / Math.Max(1, _grid.Rows);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            // From the top left, so that a content that grows leaves the cells where they are.
            var box = Node.Children[i].Box!;
            box.Pin(new(0, 1));
            box.SizeDelta = _grid.Cell;
            _homes.Add((Node.Children[i], new(i % columns * (_grid.Cell.X + _grid.Gaps.X), -(i / columns) * Pitch)));
        }

        // The places are known now; a grid or fitter still at work could lay the cells out against
        // them.
        _grid.Enabled = false;
        if (Node.Get<FitSize>() is { } fitter)
            fitter.Enabled = false;
        // FirstTime runs only while _homes is empty, so with at least one cell the callback is
        // added once.
        _view.Moved.Add(ScrollCallback);
    }
}

public partial class ItemJiggerEvent
{
    /// <summary>
    /// Holds the moment of the end, so a later call replaces the time left and does not add to it.
    /// </summary>
    public void shake(float seconds) => _until = Clock.Now + seconds;
}

public partial class RedPointManager
{
    public void OnAdd(string path) => GetRedPoint(path)?.OnAdd();
    public void OnRemoveAll(string path) => GetRedPoint(path)?.OnRemoveAll();
    public void OnClose(string name) => allRedPoint.Remove(name);
}

public partial class ReuseLayout
{
    public void Apply() => Rebuild();
}

public partial class RichTextConfig
{
    public void ApplyRichText()
    {
        ApplyLook();
        ApplyText();
    }

    public void SetConfig(TxtConfig look)
    {
        // The colour is taken over only where this text uses one; size and outline are taken in
        // either case.
        if (useTextColor)
            textColor = look.textColor;
        (textSize, outLine) = (look.textSize, look.textOutLine);
    }
}

public partial class ScreenBase
{
    /// <summary>
    /// DelSubScren removes from subScreenList during this walk, so GetSubScreens has to return a
    /// separate list.
    /// </summary>
    public void ClearSubScreens<SUB>() where SUB : SubScreenBase => GetSubScreens<SUB>().ForEach(DelSubScren);

    public void DelSubScren(SubScreenBase? subScreenBase)
    {
        if (subScreenBase == null)
            return;
        subScreenBase.Destroy();
        subScreenList.Remove(subScreenBase);
    }

    public void SetIsClone(bool clone) => isClone = clone;
    public void RegisterScreenClose(Button? btn) => btn?.Clicked.Add(CloseSelf);
    public void RegisterFEvent(EventHelper resease) => ReseaseList.Add(resease);

    public void OpenAnimation()
    {
        var root = ctrl.Node;
        // Starts from nothing, overshoots to 1.1 and settles at full size after 0.25 seconds in
        // all.
        root.LocalScale = Vector3.Zero;
        new Sequence().Append(Tween.Scale(root, new(1.1f), 0.15f)).Append(Tween.Scale(root, Vector3.One, 0.1f)).RealTime();
    }

    public void CloseAnimation(Action? onComplete)
    {
        var root = ctrl.Node;
        // Only shrinks the window. Whatever shall follow, such as closing it, belongs in
        // onComplete, which runs after 0.25 seconds.
        new Sequence().Append(Tween.Scale(root, new(1.1f), 0.15f)).Append(Tween.Scale(root, Vector3.Zero, 0.1f)).RealTime()
            .OnDone(() => onComplete?.Invoke());
    }
}

public static partial class SpriteSlots
{
    /// <summary>The rows for which a template has no image.</summary>
    public static IEnumerable<string> Missing(Node template)
    {
        var rows = template.Get<SpriteRows>()!;
        var lists = ListsOf(template, rows);
        // A slot past the end of its list counts as empty. Rows with a parent are left out, and a
        // row's own image is enough to pass.
        return rows.Rows.Where(r => r.Parent == null && (lists[r.List].ElementAtOrDefault(r.Slot)?.image ?? rows.Own(r)) == null)
            .Select(r => $"{r.List}[{r.Slot}] = {r.Bundle}/{r.Name}");
    }
}

public partial class Stepper
{
    /// <summary>Whether numbers typed on a keypad that nobody else claims are meant for this stepper.</summary>
    public void SetClick(bool click) => isClick = click;
}

public partial class SubScreenBase
{
    public virtual void Hide() => ctrl.SetActiveEx(false);
    public bool IsShow() => ctrl.Alive() && ctrl.Node.Active;
}

public partial class UIParticleFxManager
{
    public void AddUIParticleFx(long key, Node uIEffect)
    {
        if (!fxList.TryGetValue(key, out var effects))
            fxList[key] = effects = [];
        effects.Add(uIEffect);
    }

    /// <summary>
    /// Forgets the effects of the key but leaves their nodes as they are.
    /// </summary>
    public void RemoveUIParticleFx(long key) => fxList.Remove(key);
    public void Clear() => fxList.Clear();
}

public partial class UIRegister
{
    public void UnRegister(EUIType type, string screenBase) => Group(type).Remove(screenBase);
}

public static partial class UITool
{
    /// <summary>Where a pop-up of a size in window pixels fits beside a point.</summary>
    public static Vector3 GetNewVector(Rect place)
    {
        var canvas = GameUIManager.Instance.uiCanvas.Node.Box!.Rect;
        var factor = GameUIManager.Instance.uiCanvas.Factor;
        var (screenWidth, screenHeight) = (canvas.Width * factor, canvas.Height * factor);
        // A pop-up larger than the window cannot fit, so its point comes back unchanged.
        if (place.Width > screenWidth || place.Height > screenHeight)
            return new(place.X, place.Y, 0);

        var camera = GameUIManager.Instance.uiCamera;
        // The point is given in world units, width and height in window pixels, so the point is
        // converted before they are added up.
        var at = camera.ToScreen(new(place.X, place.Y, 0));
        var x = Math.Clamp(Towards(at.X, place.Width, screenWidth), 0, screenWidth - place.Width);
        var y = Towards(at.Y, place.Height, screenHeight);
        // Too high means that less than 20 pixels stay free above. In a window 600 high, a pop-up
        // of 200 at 390 is 10 over and moves down by 10 + 30 to 350.
        var over = y + place.Height + 20 - screenHeight;
        return camera.ToWorld(new(x, Math.Max(y, 0) - (over > 0 ? over + 30 : 0)), 10);

        static float Towards(float at, float size, float screen)
        {
            // The pop-up starts at the point or ends there, whichever leads to the middle. On a
            // screen of 1000 with a size of 200, a point at 300 gives 300, and one at 800 gives
            // 600.
            var near = at - size * 0.5f;
            return near >= (int)screen / 2 ? near - size * 0.5f : near + size * 0.5f;
        }
    }

    public static bool IsPointerOverUIObject(Vector2 screen) => Pointer.Hits(screen).Count > 0;
    public static bool IsPointerOverUIObject(Canvas canvas, Vector2 screen) => Pointer.Hits(screen, canvas).Count > 0;
}
