/*
 * Shows the title of a figure in one of two forms: an effect held in Figure.m_roleTile or a plate
 * held in _plate. Change compares the record's title with the one last shown, Show takes down the
 * old title and builds the form that the configuration row asks for, and Clear removes both forms.
 * The plate comes from RoleTileMgr and goes back through GiveBack, which also empties _plate.
 */
namespace Client;

/// <summary>The title over a figure: a plate of letters or an effect of its own.</summary>
public class FigureTitle(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float BehindNames = 0.2f, SecondsToFade = 0.15f;

    private Node? _plate;

    /// <summary>How far the title's effect is moved from its usual place.</summary>
    public Vector2 Offset { get; private set; }

    public bool IsWorn => _plate != null || Figure.m_roleTile != null;

    public float Width => Figure.m_roleTile?.spRenderer?.Sprite?.Bounds.Width ?? FigureMarks.SizeOf(_plate).X;

    public void Change(bool alsoSame)
    {
        if (LocalStore.GetIntValue(LocalName.NoTile) == 1)
        {
            Clear();
            return;
        }

        var title = Record.useTileId;
        // Hiding wins even over alsoSame. m_useTileId stays as it was, so a later call still sees
        // the title as new.
        if (Figure.isHideRoleImage() || !alsoSame && title == Figure.m_useTileId)
            return;
        if (title < 1)
            Clear();
        else if (Common.m_Configs.GetTileByID(title) is { } row)
            Show(row);
        Figure.m_useTileId = title;
    }

    public void Place(Vector3 position)
    {
        if (_plate != null)
            RoleTileMgr.Instance.SetNewTilePos(_plate, position);
    }

    /// <summary>It fades while it lies over a name.</summary>
    internal void GiveWay(PlatesApart names)
    {
        if (Figure.m_roleTile?.spRenderer is not { } view)
            return;
        var (goal, color) = (names.IsTaken(view.Bounds) ? BehindNames : 1, view.Color);
        // Each call closes a share of the remaining gap: with a Delta of 0.03 the share is 0.2,
        // and an alpha of 1 falls to 0.84 on its way to 0.2. Min keeps a long frame from
        // overshooting.
        view.Color = color with { A = color.A + (goal - color.A) * Math.Min(1, Clock.Delta / SecondsToFade) };
    }

    public void Park() => Park(_plate);

    public void SetShown(bool shown) => _plate.SetActiveEx(shown);

    public void GiveBack()
    {
        RoleTileMgr.Instance.ClearNewTile(Node, _plate);
        _plate = null;
    }

    private void Show(TileDefine row)
    {
        // This has to come first, because it also resets Offset.
        Clear();
        if (row.animaId > 0)
        {
            Offset = new(row.offsetX, row.offsetY);
            Figure.m_roleTile = BattleEffectMgr.Instance.ShowRoleTile(
                $"RoleTile_{row.animaId}", default, -1, Figure.m_Tile, ERenderLayer.Role, default);
            // Behind what is said.
            Figure.m_roleTile?.UpdateOrder(RoleUIMgr.OverAll - 1);
        }
        else if (row.animaName is { Length: > 0 } name)
            _plate = RoleTileMgr.Instance.InitNewTile(Node, name, Record.rid);
        Figure.Anchors.MeasureAnew();
        Figure.m_refreshPos = true;
    }

    private void Clear()
    {
        Offset = default;
        Figure.ClearTitle();
        if (_plate != null)
            GiveBack();
    }
}
