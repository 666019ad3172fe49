/*
 * Dresses a figure on the map in what its record names. Begin makes the first body, ChangeBody
 * replaces it, and Change goes through the other looks. Each compares the record with what is worn
 * and does nothing if they agree, unless alsoSame forces it. The ids worn are kept partly here and
 * partly on the figure, and Clear sets those of the looks other than the body to 0. While the
 * figure is hidden the changes return early without noting the new id, so a later call still finds
 * the difference.
 */
namespace Client;

/// <summary>Bodies, auras, wings, trails and lights as the record names them. Nothing is loaded for a hidden figure.</summary>
public partial class FigureLooks(RoleNormalEvent figure) : FigurePart(figure)
{
    private const long LevelUp = 160005, Statue = 3;
    private const float WordHeight = 1.45f, WordSeconds = 2;

    /// <summary>
    /// The pair last taken from the record, against which ChangeBody compares.
    /// </summary>
    private (long Image, long Ride) _body;
    private long _itemAura, _itemAuraA;
    private Node? _word;

    /// <summary>Neither breathes nor turns to anybody.</summary>
    public bool IsStatue => Record is { roleType: (long)RoleType.NPC, npcExtraType: Statue };

    private bool IsHidden => Figure.isHideRoleImage();

    public void Begin()
    {
        // Noted even if the figure is hidden and no body is made. ChangeBody then sees no
        // difference until ForgetBody is called or the record changes.
        _body = (Record.imageId, Record.ridePetImage);
        if (!IsHidden)
            Figure.NewBody(Record.imageId, Record.ridePetImage);
        if (!IsStatue)
            return;
        SpriteFxHelper.Instance.AddSpriteFx(Figure, SpriteFXType.GoldFx);
        // Comes after NewBody, as the picture it marks exists only then. A hidden statue has none,
        // and the mark is left out.
        Figure.GetRoleShowImageByType(RoleImageType.ROLE)?.m_roleNoShake = true;
    }

    public void ChangeBody()
    {
        var body = (Record.imageId, Record.ridePetImage);
        if (IsHidden || body == _body)
            return;

        // Whoever is on foot stays in sight until his new clothes or his mount are there.
        var (view, isOnFoot) = (Figure.m_RideRoleSpriteRender, _body.Ride < 1);
        // The old picture is carried over only from foot to foot: (100, 0) to (101, 0) keeps it.
        // Coming off a mount, (100, 7) to (101, 0), the figure is hidden until loaded instead.
        // Both need the old pair, so _body is replaced afterwards.
        var worn = isOnFoot && Record.ridePetImage < 1 ? view.Sprite : null;
        if (!isOnFoot)
            Figure.Sight.HideUntilLoaded();
        _body = body;
        Figure.ChangeBody(Record.imageId, Record.ridePetImage);
        // Fills in only if the new body has no picture yet, so one that is already there isn't
        // overwritten.
        view.Sprite ??= worn;
        // Heights are measured once for each look, and those of the old body would leave name and
        // title at the wrong height.
        Figure.Anchors.MeasureAnew();
    }

    /// <summary>
    /// Makes the next ChangeBody see a difference for any record with an image or ride id other
    /// than 0.
    /// </summary>
    public void ForgetBody() => _body = default;

    /// <summary>
    /// The wing is put on once either way: before the body aura and what follows when all is
    /// forced, and last when only differences count.
    /// </summary>
    public void Change(bool alsoSame)
    {
        ChangeAura(alsoSame);
        ChangeItemAura(alsoSame);
        ChangeItemAuraA(alsoSame);
        if (alsoSame)
            ChangeWing(true);
        ChangeBodyAura(alsoSame);
        Figure.Title.Change(alsoSame);
        ChangeTrail(alsoSame);
        ChangeLight(alsoSame);
        if (!alsoSame)
            ChangeWing(false);
    }

    public void ChangeAura(bool alsoSame)
    {
        var aura = Record.useAruaId;
        // A hidden figure keeps its old m_UseAruaId, so the first call after it is shown puts the
        // aura on.
        if (IsHidden || !alsoSame && aura == Figure.m_UseAruaId)
            return;
        Figure.ClearAruaParts(RoleFigure.AruaKind.Own);
        Figure.ClearAruaImages();
        // An id of 0 or one without a config row gets no images, and the old ones are gone by
        // then, so this also takes an aura off.
        if (aura > 0 && Common.m_Configs.GetAruaByID(aura) is { } row)
            Figure.NewAruaImages(row);
        Figure.NewAruaParts(RoleFigure.AruaKind.Own, aura, ERenderLayer.Role);
        Figure.SetOrderLayer();
        Figure.m_UseAruaId = aura;
    }

    /// <summary>
    /// The field is passed by reference, so ChangeItem notes the worn id in it and the two item
    /// auras are compared independently.
    /// </summary>
    public void ChangeItemAura(bool alsoSame) => ChangeItem(RoleFigure.AruaKind.Item, Record.itemAruaUseId, ref _itemAura, alsoSame);
    public void ChangeItemAuraA(bool alsoSame) => ChangeItem(RoleFigure.AruaKind.ItemA, Record.itemAruaUseIdA, ref _itemAuraA, alsoSame);

    public void ChangeBodyAura(bool alsoSame)
    {
        // No comparison here: alsoSame is handed on, and the figure decides.
        if (!IsHidden)
            Figure.ChangeImageArua(Record.imageId, Record.ridePetImage, alsoSame);
    }

    public void ChangeWing(bool alsoSame)
    {
        if (IsHidden || !alsoSame && Record.useWingId == Figure.m_UseWingId)
            return;
        Figure.ChangeWingImage(Record.useWingId);
        Figure.SetOrderWing();
    }

    public void ChangeTrail(bool alsoSame)
    {
        if (!IsHidden)
            Figure.ChangeTrailEffect(Record.useTrailId, ERenderLayer.Role, alsoSame, isInBattle: false);
    }

    public void ChangeLight(bool alsoSame)
    {
        if (!IsHidden && (alsoSame || Record.lightEffectId != Figure.m_useLightEffectId))
            Figure.ChangeLight(Record.lightEffectId, ERenderLayer.Role);
    }

    /// <summary>A word over the head can still be read.</summary>
    public bool ShowsWord => _word.Alive();

    /// <summary>A ring of light and a word when the level rises.</summary>
    public void ChangeLevel()
    {
        if (Record.level == Figure.Name.Level)
            return;
        // Stored before the wait for the camera, so a second call meanwhile doesn't start the
        // effect again.
        Figure.Name.Level = Record.level;
        var rid = Record.rid;
        CameraMgr.Instance.WhenMapIsNear(() =>
        {
            // By the time the camera is near, the figure may be gone or serve another role. The
            // rid noted above tells whether it is still the same one.
            if (!Figure.Alive() || !Figure.m_IsInit || Record.rid != rid)
                return;
            Figure.NewOneRoleShowImageInfo(
                Figure.m_BackEffectSpriteRender, LevelUp, false, RoleImageType.NORMAL, (long)DirEnum.DOWN, (long)ActionEnum.ATTACK, true,
                Figure.m_BackEffectGo);
            ShowWord("shengji");
        });
    }

    /// <summary>As large as the numbers of a battle, and over all names: those of others lie over the figure and all in it.</summary>
    private void ShowWord(string name)
    {
        // One word at a time: a second rise replaces the word still floating.
        HideWord();
        var go = _word = new Node(name, RoleUIMgr.Instance.Node) { Layer = Figure.Node.Layer };
        Common.ShowCmdTag(go, name);
        var word = go.Down<SpriteView>()!;
        (word.SortLayer, word.SortOrder) = ("Building", RoleUIMgr.OverAll + 1);
        word.IsLit = false;
        // Half the picture's width to the left, so a word 2 wide starts at -1. Without a picture
        // it is 0.
        var (left, up) = (-(word.Sprite?.Bounds.Width ?? 0) / 2, WordHeight);
        // Rises from 1.45 to 1.70 over the feet in 2 seconds. Each step reads the figure's
        // position anew, so the word goes along with a walking figure, though it hangs under
        // RoleUIMgr and not under it.
        Tween.Value(word, () => up, now => go.Position = Node.Position + new Vector3(left, up = now, 0), up + 0.25f, WordSeconds)
            .OnDone(go.Destroy);
    }

    private void HideWord()
    {
        // The end of the rise may have destroyed the word already.
        if (_word.Alive())
            _word.Destroy();
    }

    /// <summary>The auras' particles stay between the body and what lies before it.</summary>
    public void OrderAuras()
    {
        // Both numbers grow from Own to Item to ItemA, which keeps the three kinds in that order
        // among themselves. A new kind needs its own pair in this row.
        Figure.OrderAruaParts(RoleFigure.AruaKind.Own, -2, RoleFigure.BodyOrder + 7);
        Figure.OrderAruaParts(RoleFigure.AruaKind.Item, -1, RoleFigure.BodyOrder + 9);
        Figure.OrderAruaParts(RoleFigure.AruaKind.ItemA, 0, RoleFigure.BodyOrder + 10);
    }

    public void ClearAuras()
    {
        Figure.ClearNewArua();
        Figure.ClearItemArua();
        Figure.ClearItemAruaA();
    }

    /// <summary>Takes every look off.</summary>
    public void Clear()
    {
        Hide();
        // With the ids at 0 the next Change finds a difference for every look the record names.
        // The body is not among them: that takes ForgetBody.
        Figure.m_UseAruaId = Figure.m_UseBornAruaId = Figure.m_UseWingId = 0;
        Figure.m_useTileId = Figure.m_useTrailId = Figure.m_useLightEffectId = 0;
        _itemAura = _itemAuraA = 0;
        Common.HideRoleTrailEffect(Node);
    }

    /// <summary>Effects don't wait while the figure is out of sight.</summary>
    public void Hide()
    {
        HideWord();
        Figure.ClearLight();
        Figure.ClearTitle();
    }

    public void ShowAgain()
    {
        // An id above 0 tells that something was worn before hiding. It has to be forced, as the
        // id still equals the record's and a plain change would return at once. After Clear
        // nothing comes back.
        if (Figure.m_useTileId > 0)
            Figure.Title.Change(true);
        if (Figure.m_useLightEffectId > 0)
            ChangeLight(true);
    }

    private void ChangeItem(RoleFigure.AruaKind kind, long aura, ref long worn, bool alsoSame)
    {
        if (IsHidden || !alsoSame && aura == worn)
            return;
        // The old parts of this kind go first, so an id of 0 ends with the aura taken off, and the
        // other kinds are untouched.
        Figure.ClearAruaParts(kind);
        Figure.NewAruaParts(kind, aura, ERenderLayer.Role);
        Figure.SetOrderLayer();
        // Reached only when the aura was really changed, so a call while hidden leaves the
        // difference for later.
        worn = aura;
    }
}
