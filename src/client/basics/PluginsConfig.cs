namespace Client;

/// <summary>Names that a build may carry for outside services. Secrets don't belong in here: the game ships none.</summary>
public sealed class PluginsConfig
{
    public ShareSdk shareSdk = new();
    public GmeSdk gmeSdk = new();
    public ApplicationInfo applicationInfo = new();
    public PackageInfo packageInfo = new();
}

public sealed class ShareSdk { public string shareSdkAppID = ""; }
public sealed class GmeSdk { public string gmeSdkAppID = "", useID = "", gmeSdkAuth = ""; }
public sealed class ApplicationInfo { public string appName = "", packageName = "", version = ""; }
public sealed class PackageInfo { public string keystore = "", keystorePw = ""; }
