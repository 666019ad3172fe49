using TipInfo = SprotoType.Other_GetRoleMessageTip.response.roleMessageTipInfo;

namespace Client;

/// <summary>A page that shows one role of several. When another one is chosen, its window tells all of them.</summary>
public interface IOfRole { void SetRole(Role role); }

/// <summary>Lets windows that show one role of several share the panel: it serves the
/// one opened last, and goes with the last of them.</summary>
public static class RolesBeside
{
    /// <summary>For a window's Life, which begins with the role that it shows, or another. The choice comes as OnMessageHead with this
    /// type. Asking again renews the tips.</summary>
    public static void Roles(this Scope life, HeadType type, Dictionary<long, TipInfo>? tips = null, long? first = null)
    {
        var chosen = first ?? life.ShownRid;
        var (windows, asked) = (GameUIManager.Instance, new UIWuKaiScreenParameter(type, tips) { ChosenRid = chosen, Life = life });
        if (Panel() is not { } panel)
        {
            windows.OpenUI<UIWuKaiScreen>(asked, isAsycLoad: true);
            Panel()?.Users.Add(asked);
        }
        else
        {
            asked.ChosenRid = panel.Users.Find(user => user.Life == life)?.ChosenRid ?? chosen;
            panel.Users.RemoveAll(user => user.Life == life);
            panel.Users.Add(asked);
            Serve(panel, asked);
        }

        life.Own(() => Leave(life));
    }

    /// <summary>Whether a window beside the panel acts for this role.</summary>
    internal static bool Serves(long rid) => Panel()?.Users.Exists(user => user.ChosenRid == rid) == true;

    private static UIWuKaiScreen? Panel() => GameUIManager.Instance.GetUIOrLoading<UIWuKaiScreen>();

    private static void Leave(Scope life)
    {
        if (Panel() is not { } panel || panel.Users.RemoveAll(user => user.Life == life) == 0)
            return;
        if (panel.Users.Count == 0)
            GameUIManager.Instance.CloseUI<UIWuKaiScreen>();
        else if (!ReferenceEquals(panel.param, panel.Users[^1]))
            Serve(panel, panel.Users[^1]);
    }

    private static void Serve(UIWuKaiScreen panel, UIWuKaiScreenParameter user)
    {
        if (panel.isLoadSuccessed)
            GameUIManager.Instance.OpenUI<UIWuKaiScreen>(user);
        else
            panel.param = user;
    }
}
