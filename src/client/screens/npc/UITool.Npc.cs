namespace Client;

public static partial class UITool
{
    private static (long Person, string Window) _met = (0, "");

    /// <summary>Whose window the player looks at; 0 if it is nobody's.</summary>
    public static long Met => GameUIManager.Instance.IsHasUI(_met.Window) ? _met.Person : 0;

    /// <summary>What somebody has to offer: a dungeon, a window of its own, or a talk. Where it is about a task, the dungeon is
    /// one of the answers.</summary>
    public static void OpenNpc(RoleAttr npc)
    {
        var ui = GameUIManager.Instance;
        if (Common.m_Configs.MowangFuben.Find(row => row.actionNpc.npcId == npc.rid) is { } dungeon
            && !Singleton<NpcLogic>.Instance.HasTaskFor(npc.rid))
        {
            _met = (npc.rid, nameof(UIFuBenScreen));
            ui.OpenUI<UIFuBenScreen>(new UIFuBenScreenParameter(dungeon.ID));
            return;
        }

        var row = Common.m_Configs.GetNpcByID(npc.rid);
        _met = (npc.rid, row?.openUIName is { Length: > 0 } own ? own : nameof(UINPCDialogScreen));
        switch (row?.openUIName ?? "")
        {
            case "":
                ui.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(npc));
                break;
            case "UIDuiHuanScreen":
                ui.OpenUI<UIDuiHuanScreen>(new UIDuiHuanScreenParam(row!.ID));
                break;
            case "UICaiLiaoHeChengScreen":
                ui.OpenUI<UICaiLiaoHeChengScreen>(new UICaiLiaoHeChengScreenParameter(row!.ID));
                break;
            case var other:
                ui.OpenUI(other);
                break;
        }
    }
}
