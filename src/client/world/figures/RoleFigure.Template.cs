namespace Client;

// The nodes that every figure consists of.
public abstract partial class RoleFigure
{
    /// <summary>Draw order of the body inside its figure. A rider sits between his mount and the part of it that covers him.</summary>
    internal const int BodyOrder = 2;

    /// <summary>Adds the pictures to a template, from back to front.</summary>
    protected void AddPictures(Node go)
    {
        var all = m_AllSpriteList = new Node("AllSprites", go);
        (m_BackEffectSpriteRender, m_BackEffectGo) = View("BackEffect", all, -6);
        (m_AruaEffectSpriteRender, m_AruaEffectGo) = View("Arua", all, -5);
        (m_BornAruaEffectSpriteRender, _) = View("BornArua", all, -4);
        (m_WingSpriteRender, _) = View("Wing", all, BodyOrder - 1);
        (m_RideRoleSpriteRender, _) = View("Body", all, BodyOrder);
        (m_RideBackSpriteRender, m_RideBackImageGo) = View("Rider", all, BodyOrder + 1);
        (m_RideFrontSpriteRender, m_RideFrontImageGo) = View("Front", all, BodyOrder + 2);
        (m_AruaEffectSpriteRender1, m_AruaEffectGo1) = View("FrontArua", all, BodyOrder + 4);
        (m_BornAruaEffectSpriteRender1, _) = View("FrontBornArua", all, BodyOrder + 5);
        (m_FrontEffectSpriteRender, m_FrontEffectGo) = View("FrontEffect", all, BodyOrder + 6);
        m_RideRoleImageGo = m_RideBackImageGo;
    }

    internal static (SpriteView View, Node Go) View(string name, Node parent, int order)
    {
        var view = new Node(name, parent).Add<SpriteView>();
        view.SortOrder = order;
        return (view, view.Node);
    }
}
