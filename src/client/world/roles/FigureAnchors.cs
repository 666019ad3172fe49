namespace Client;

/// <summary>Where names, titles, marks and bubbles float: measured once for each look, then carried along.</summary>
public class FigureAnchors(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float TitleGap = 0.4f, StatusGap = 0.2f, NameUnderStatus = 0.2f, OverTitle = 0.25f;

    /// <summary>Heights over the figure's feet, until they are measured none.</summary>
    private float? _status, _title;

    public void MeasureAnew() => _status = _title = null;

    public void Follow(RoleShowImageInfo body)
    {
        if (!body.m_loadingOk || body.m_SpriteRenderer.Sprite is not { } sprite)
            return;

        Figure.m_RoleUIGo.LocalPosition = new(0, sprite.Bounds.Height, 0);
        var head = body.m_IsBaseRidePet ? body.m_RideRoleShow?.m_SpriteRenderer : body.m_SpriteRenderer;
        if (head?.Sprite == null)
            return;

        var (at, title) = (Node.Position + Figure.Aside, Figure.Title);
        _status ??= head.Node.Position.Y + StatusGap - at.Y;
        _title ??= head.Node.Position.Y + TitleGap + title.Offset.Y - at.Y;
        Figure.PlaceWing(body);

        var (overHead, overMarks) = (Figure.m_StatusGo, Figure.m_Tile);
        overHead.Position = new(at.X, at.Y + _status.Value, 0);
        var top = new Vector3(at.X + title.Offset.X, at.Y + _title.Value, 0);
        // What is said takes the place of the marks for its moment: above them it would be behind the buttons.
        var speaks = Figure.Bubbles.IsShown;
        overMarks.Position = speaks ? top : top + new Vector3(0, Figure.Marks.Height, 0);
        if (speaks)
            Figure.Marks.Park();
        else
            Figure.Marks.Follow(overHead, overMarks.Position);
        title.Place(overMarks.Position);
        Figure.Bubbles.Place(top, title.IsWorn ? OverTitle : 0);
        if (Figure.Name.IsOverHead && Figure.Name.Plate.Alive())
            RoleUIMgr.Instance.setNamePosByNpc(Figure.Name.Plate, overHead.Position - new Vector3(0, NameUnderStatus, 0));
    }

    /// <summary>People who never move have no frames to measure: their one picture decides.</summary>
    public void FollowPicture(SpriteView view, float width, float height)
    {
        var (at, name) = (view.Node.Position, Figure.Name);
        Figure.m_Tile.LocalPosition = new(0, name.IsOverHead ? 0.4f : 0.2f, 0);
        Figure.m_RoleUIGo.LocalPosition = view.Node.LocalPosition + new Vector3(width / 2, height / 4, 0);
        if (name.Plate.Alive())
        {
            RoleUIMgr.Instance.setNamePosByNpc(name.Plate, new(at.X + width / 2, name.IsOverHead ? at.Y + 0.2f : at.Y - height, 0));
            name.Plate.Active = view.Sprite != null;
        }

        Figure.Marks.FollowStatus(view.Sprite != null ? Figure.m_Tile : Node);
    }
}
