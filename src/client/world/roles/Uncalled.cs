namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class FigureLooks
{
    /// <summary>An aura for people of the map who have none of their own.</summary>
    public void SetNpcAura(int aura)
    {
        if (Record is not { roleType: (long)RoleType.NPC, useAruaId: < 1 } npc)
            return;
        npc.useAruaId = aura;
        ChangeAura(false);
    }
}

public partial class NpcLogic
{
    public bool CheckScriptCondition(int scriptId)
    {
        if (Common.m_Configs.GetNpcScriptByID(scriptId)?.script is not { } needs)
            return true;
        return (needs.itemId <= 0 || m_ItemLogic.GetItemCount(needs.itemId, 0) >= 1)
            && (needs.taskId <= 0 || m_TaskLogic.CheckTaskFinish(needs.taskId))
            && (needs.petId <= 0 || m_PetLogic.CheckPetCount(needs.petId, 1, needs.petLevel, 0, needs.petPoint, 0, 0));
    }
}

public partial class RoleNavigate
{
    public void setFindRoadImageAb() { }
    public void unloadFindRoadImageAb() { }
}

public partial class RoleNormalEvent
{
    public void ShowNextFrame() => StepFrames(info => info.m_RoleFrameIndex + 1);
    public void ShowLastFrame() => StepFrames(info => info.m_RoleFrameIndex - 1);
    public void ShowCurFrame(int frameIndex) => StepFrames(_ => frameIndex);
    public int GetCurFrame(int index) => m_AllShowImageInfos[index].m_RoleFrameIndex;

    public void SetTransparent(float alpha)
    {
        foreach (var view in Node.AllDown<SpriteView>())
            view.Color = new(1, 1, 1, alpha);
    }
}
