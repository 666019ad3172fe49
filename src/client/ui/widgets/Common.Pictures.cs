namespace Client;

// Pictures of pets, and the names of the sprites that stand for values.
public static partial class Common
{
    private static readonly string[] m_TransColor =
        ["whitewhite", "paleYellow", "green", "tinyblue", "red", "fuchsia", "olive", "orange", "redorange"];

    /// <summary>Shows a pet's picture, no larger than the given size; a size of 0 leaves the image's own.</summary>
    public static void GetPetStaticImage(long imageId, Node? go, Image image, Vector2 size)
    {
        if (imageId < 100000)
            return;
        var picture = image.Sprite = UITool.GetPetStaticImage(imageId);
        picture?.WhenHere(() =>
        {
            if (image.Sprite == picture)
                Fit(image, size);
        });
    }

    public static string GetCurrencyTypeImage(RewardType type) => type switch
    {
        RewardType.DENAR => "denar",
        RewardType.GOLD => "gold",
        RewardType.LOCK_DENAR => "lockDenar",
        RewardType.GUILD_DEDICATION => "guildDedicationPoint",
        RewardType.ACTIVE => "active",
        _ => "stone",
    };

    /// <summary>The sprite of a server by how many players it has.</summary>
    public static string GetServerStatusIcon(AreaList.ServreInfo server) =>
        server.m_isMaintain ? "svr_gray" : server.m_online <= 1000 ? "svr_green" : server.m_online <= 3000 ? "svr_org" : "svr_red";

    private static void Fit(Image image, Vector2 size)
    {
        if (size.LengthSquared() < 1e-10 || image.Node.Box is not { } box)
            return;
        var (w, h) = (image.Sprite!.Bounds.Width * 100, image.Sprite.Bounds.Height * 100);
        box.SizeDelta = w > size.X ? new(size.X, h * size.X / w) : h > size.Y ? new(w * size.Y / h, size.Y) : new(w, h);
    }
}
