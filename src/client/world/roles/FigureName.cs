namespace Client;

/// <summary>The name over a figure. The plate is rebuilt only when something that it shows has changed.</summary>
public class FigureName(RoleNormalEvent figure) : FigurePart(figure)
{
    private const string Gold = "<color=#fff000>{0}</color>";

    /// <summary>How the people of the map are called, who have their names from tables and events; empty for others.</summary>
    public string OfNpc { get; private set; } = "";

    /// <summary>The plate stands over the head and is written like those of people, not like a player's.</summary>
    public bool IsOverHead { get; private set; }

    public Node? Plate { get; private set; }

    /// <summary>The level last seen: a higher one is worth a ring of light.</summary>
    public long Level;

    private string _written = "";
    private bool _isLikePlayer;
    private (string? Name, string? Family, long Trans, long Guild, long Type, long Extra, bool IsPet) _named;

    /// <summary>Begins with another record.</summary>
    public void Begin()
    {
        OfNpc = NpcName();
        _written = "";
        Level = Record.level;
        _named = default;
    }

    public void Forget() => (_isLikePlayer, OfNpc) = (false, "");

    public void Write(bool alsoSame)
    {
        var role = Record;
        var isPlayer = role.roleType == (long)RoleType.ROLE;
        if (isPlayer && LocalStore.GetIntValue(LocalName.ShowName) == 0 || Figure.Sight.IsHidden)
        {
            GiveBack();
            return;
        }

        var shown = (role.name, role.guildName, role.trans, role.guildId, role.roleType, role.npcExtraType, role.isPetNpc);
        if (!alsoSame && shown == _named)
            return;
        if (role.roleType == (long)RoleType.NPC && OfNpc.Length > 0 && _written == OfNpc)
            return;

        if (!Node.ActiveInTree)
            return;
        var isNpc = !isPlayer && !_isLikePlayer;
        Plate = RoleUIMgr.Instance.InitName(Node, role.rid, PlateText(role), (int)role.trans, isNpc, out var isOverHead);
        IsOverHead = isOverHead;
        Park(Plate);
        (_named, _written) = (shown, role.name ?? "");
    }

    /// <summary>A name waits for its figure, whose pictures may still be on their way.</summary>
    public void Place()
    {
        if (Record.imageId < RoleShowImageInfo.FirstAnimated || IsOverHead || !Plate.Alive())
            return;
        if (Figure.Sight.IsComplete)
            RoleUIMgr.Instance.setNamePos(Plate, Figure.m_AllSpriteList);
        else
            Park(Plate);
    }

    /// <summary>Whoever has come, or got another name, while nobody could see him has it written now.</summary>
    public void Show()
    {
        Write(alsoSame: !Plate.Alive());
        Plate.SetActiveEx(LocalStore.GetIntValue(LocalName.ShowName) > 0 || Record.roleType == (long)RoleType.NPC);
    }

    public void Hide() => Plate.SetActiveEx(false);

    /// <summary>Whoever is seen again gets a new one.</summary>
    public void GiveBack()
    {
        RoleUIMgr.Instance.recycleRoleName(Node, Plate);
        Plate = null;
        _named = default;
        _written = "";
    }

    /// <summary>Whether a point of the world lies on what is written; the plate may be much wider.</summary>
    public bool IsAt(Vector2 point)
    {
        if (!Plate.Alive())
            return false;
        var (low, high) = Plate.Box!.Corners;
        return Plate.ActiveInTree && point.Y >= low.Y && point.Y <= high.Y
            && Math.Abs(point.X - (low.X + high.X) / 2) <= Plate.Down<Label>()!.Preferred.X / 2 / RoleUIMgr.Instance.m_Canvas.PixelsPerUnit;
    }

    /// <summary>In both scripts, as a plate stays when the player changes the language.</summary>
    private string PlateText(RoleAttr role) => (RoleType)role.roleType switch
    {
        RoleType.ROLE => (role.guildId >= 1 ? $"<\u2060{StringUtil.TypedName(role.guildName)}>\n" : "") + StringUtil.TypedName(role.name),
        RoleType.NPC when role.isPetNpc && OfNpc.Length == 0 =>
            role.headId > 0 ? Common.m_Configs.GetMonsterByID(role.headId)?.Name ?? "" : "",
        RoleType.NPC when role.isPetNpc => string.Format(Gold, OfNpc),
        RoleType.NPC when role.npcExtraType < 1 => string.Format(Gold, Common.m_Configs.GetNpcByID(role.rid)?.Name),
        RoleType.NPC => OfNpc,
        _ => "",
    };

    private static string Written(string number) => Common.m_Configs.Both((TextId)Common.tonum64(number)) ?? "";

    /// <summary>Events bring people whose names come in other ways than from the table.</summary>
    private string NpcName()
    {
        var role = Record;
        if (role.roleType != (long)RoleType.NPC || role.isPetNpc)
            return "";

        var name = role.name ?? "";
        switch (role.npcExtraType)
        {
            case 0:
                return Common.m_Configs.GetNpcByID(role.rid)?.Name ?? "";
            case 1:
                return Common.m_Configs.GetAttackCityNewByID(role.npcExtraId)?.Name ?? "";
            case 2:
                return Written(name);
            case 3:
                return name.Split('_') is [var before, var text, ..]
                    ? $"[{StringUtil.TypedName(before)}]{Written(text)}"
                    : Written(name);
            case 4:
                _isLikePlayer = true;
                return StringUtil.TypedName(name);
            default:
                return "";
        }
    }
}
