namespace Client;

// Names of people who stand close together move apart, and so does what they say, or nobody could read it.
public partial class RoleUIMgr
{
    private readonly PlatesApart _names = new(furthest: 1.2f, areBubbles: false);
    private readonly BubblesApart _said = new();

    protected override void OnAfterFrame()
    {
        if (!m_Canvas.Node.ActiveInTree)
            return;

        // The player's own name stays, people of the map give way to it, and other players to all.
        var (pixels, grown) = (m_Canvas.PixelsPerUnit, MiniMapManager.Instance.Grown(NameSize, m_Canvas.PixelsPerUnit));
        _names.Begin();
        SeeThrough.Find(_names.Hidden);
        var me = Singleton<MainLogic>.Instance.m_MainRoleScript;
        var own = me.Alive() ? m_nameList.GetValueOrDefault(me.Node) : null;
        _names.Put(own, up: false, pixels, grown);
        foreach (var plate in m_npcNameList.Values)
            _names.Put(plate, up: true, pixels, grown);
        if (me.Alive())
            me.Title.GiveWay(_names);
        foreach (var plate in m_nameList.Values)
            if (plate != own)
                _names.Put(plate, up: false, pixels, grown);
        _said.Put(m_chatList.Values, pixels);
    }
}
