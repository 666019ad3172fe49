/*
 * Looks each frame for the partner and, when it changes, ends the old talk before the next begins,
 * so that the old partner gets his direction back. Begin chooses a shift to the side and turns the
 * figures; With eases the drawn offset towards that shift, and back to 0 once End has reset it.
 */
namespace Client;

/// <summary>The player's figure keeps its cell, but while it talks it is drawn beside its partner, and they look at each other.</summary>
public class FigureTalk(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float Broad = 0.64f, Furthest = 0.96f, Step = 0.08f, SecondsAside = 0.1f;
    private const float WayCounts = 0.3f;

    private RoleNormalEvent? _partner;
    private (RoleAttr Person, long Dir) _before;
    private float _aside;

    /// <summary>Comes every frame: with the person whose window the player looks at, or 0.</summary>
    public void With(long rid)
    {
        // There is no partner for 0, while the figure walks, or when the person isn't ready or
        // fails the check for being in front; each of these ends a talk.
        var partner = rid > 0 && !Figure.Walk.IsUnderWay && Main.m_OtherRoleScriptMaps.GetValueOrDefault(rid) is { m_IsInit: true } person
            && Singleton<NpcLogic>.Instance.CheckFrontNpc(person.m_Role.roleAttr.nowPos, 0) ? person : null;
        if (partner != _partner)
        {
            End();
            if (partner != null)
                Begin(partner);
        }

        var way = _aside - Figure.Aside.X;
        // With 0.32 to go, a frame of 0.02 seconds covers a fifth, 0.064. Min keeps a long frame
        // from overshooting, and the last 0.001 is jumped.
        Figure.Aside = new(Math.Abs(way) < 0.001f ? _aside : Figure.Aside.X + way * Math.Min(1, Clock.Delta / SecondsAside), 0, 0);
    }

    public void End()
    {
        if (_partner is not { } partner)
            return;
        _before.Person.dir = _before.Dir;
        // The figure may carry another record by now; then the old record has its direction back,
        // but nothing is redrawn.
        if (partner.m_IsInit && partner.m_Role.roleAttr == _before.Person)
            partner.ChangeDir();
        (_partner, _aside) = (null, 0);
    }

    private void Begin(RoleNormalEvent partner)
    {
        var person = partner.m_Role.roleAttr;
        (_partner, _before) = (partner, (person, person.dir));
        _aside = Place(partner);

        // Judged from where the player will be drawn: at 5 with a shift of 0.4 he is right of a
        // partner at 5.2, and looks LEFT.
        var isLeft = Node.Position.X + _aside < partner.Node.Position.X;
        var (dir, back) = isLeft ? (DirEnum.RIGHT, DirEnum.LEFT) : (DirEnum.LEFT, DirEnum.RIGHT);
        if (!partner.Looks.IsStatue)
            partner.Face(back);
        if (Record.IsTeamMember() || Record.dir == (long)dir)
            return;                                                        // members look at whoever they follow
        Figure.Face(dir);
        ClientSendProtocolMsg.SendRoleDirChange((long)dir, Record.rid);
    }

    /// <summary>How far aside neither hides the other, nor anybody else: as near as possible, and not in a wall.</summary>
    private float Place(RoleNormalEvent partner)
    {
        // Staying put sets the measure, without a look at walls; a shift must be strictly cheaper.
        var (best, least) = (0f, Cost(0));
        for (var aside = -Furthest; aside <= Furthest; aside += Step)
            if (IsFree(aside) && Cost(aside) is var cost && cost < least)
                (best, least) = (aside, cost);
        return best;

        float Cost(float aside)
        {
            var (at, cost) = (Node.Position + new Vector3(aside, 0, 0), WayCounts * Math.Abs(aside));
            foreach (var other in Main.m_OtherRoleScriptMaps.Values)
            {
                var (way, (tall, counts)) = (other.Node.Position - at, other == partner ? (1, 4) : (0.6f, 1));
                // With narrow sprites a partner on the same spot costs 4 * 1 * 1 = 4; from 0.64
                // aside he costs 0, and only the way is left, 0.3 * 0.64 = 0.192.
                if (!other.Sight.IsHidden)
                    cost += counts * Math.Max(0, 1 - Math.Abs(way.X) / Math.Max(Broad, (Width(Figure) + Width(other)) / 2))
                        * Math.Max(0, 1 - Math.Abs(way.Y) / tall);
            }

            return cost;
        }

        static float Width(RoleNormalEvent who) => who.m_RideRoleSpriteRender.Sprite?.Bounds.Width ?? 0;
    }

    private bool IsFree(float aside)
    {
        // The cell under the feet decides, not the one at the node's own position.
        var cell = Map.WorldToMap(Node.Position + RoleShowImageInfo.Feet + new Vector3(aside, 0, 0));
        var (x, y, cells) = ((int)MathF.Round(cell.X), (int)MathF.Round(cell.Y), Map.m_TilePoint!);
        return x >= 0 && y >= 0 && x < cells.GetLength(0) && y < cells.GetLength(1) && cells[x, y] is { IsWall: false };
    }
}
