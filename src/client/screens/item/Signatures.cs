/*
 * Declares windows and their parameters so that other code can open them: each screen hands its
 * UIConst name and a parameter, which may be null, to ScreenBase, while the parameter classes only
 * carry the caller's values in public fields.
 */
namespace Client;

// What others open of the windows that are still to be built.
public partial class UICaiLiaoHeChengScreenParameter(long npcId) : ScreenParameter { public long npcId = npcId; }
public partial class UICaiLiaoHeChengScreen(ScreenParameter? p) : ScreenBase(UIConst.UICaiLiaoHeCheng, p);
public partial class UIItemQianghuaScreen(ScreenParameter? p) : ScreenBase(UIConst.UIItemQianghua, p);
public partial class UITipsItemSynthesisScreenParameter(int itemId, bool synthesis, Role? role, long itembookIdx) : ScreenParameter
{
    public int itemId = itemId;
    public bool synthesis = synthesis;
    public Role? role = role;
    public long itembookIdx = itembookIdx;
}

public partial class UITipsItemSynthesisScreen(ScreenParameter? p) : ScreenBase(UIConst.UITipsItemSynthesis, p);
