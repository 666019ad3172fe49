using System.Threading.Tasks;

namespace Client;

public partial class UIUpdate
{
    /// <summary>The update server's root, with a slash at its end. None: the game starts as it is.</summary>
    public static string mainDomain { get; set; } = "";

    /// <summary>The program's own server, which may still be starting: only then is it known where it is.</summary>
    public static Task Serving { get; set; } = Task.CompletedTask;

    /// <summary>Where bundles come from, also those that are fetched during the game.</summary>
    public static string m_ResAssetBundleUrlEx => mainDomain + "AssetBundle/Android/";
}
