namespace Client;

/// <summary>A track on which roles speak.</summary>
public class RolePlayableTrack;

/// <summary>A piece of a timeline that lets a role say a line.</summary>
public class RoleSayAsset
{
    public string content = "";

    public RoleSayPlayable CreatePlayable() => new() { content = content };
}

public class RoleSayPlayable
{
    public string content = "";
    public bool isShow;

    /// <summary>The line is said once, however many frames its piece lasts.</summary>
    public void ProcessFrame(object? bound)
    {
        if (isShow || bound is not RoleNormalEvent role)
            return;
        role.ShowChatTip(new ChatMsgInfo { msg = content });
        isShow = true;
    }
}

/// <summary>A piece of a timeline that belongs to a step of a guide.</summary>
public class OverPlayableAsset
{
    public int guideId;

    public OverPlayable CreatePlayable() => new() { guideId = guideId };
}

public class OverPlayable
{
    public int guideId;
}

public class TimeLineManager : SingletonMono<TimeLineManager>
{
    private readonly Dictionary<string, Animator> dic = [];

    public Animator? LoadPlayable(string name)
    {
        if (AssetsBundleManager.Instance.LoadAssets<Node>(EAssetsType.TimeLine, name) is not { } template)
            return null;
        if (dic.ContainsKey(name))
            throw new ArgumentException($"the timeline {name} is loaded; use GetPlayableDirector", nameof(name));
        return Node.Copy(template, Node).Get<Animator>() is { } director ? dic[name] = director : null;
    }

    public Animator? GetPlayableDirector(string name) => dic.GetValueOrDefault(name);

    public void UnLoadPlayable(string name)
    {
        if (!dic.Remove(name, out var director))
            return;
        AssetsBundleManager.Instance.UnLoadAssets(name, false);
        if (director.Alive())
            director.Node.Destroy();
    }
}
