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
        image.Sprite = UITool.GetPetStaticImage(imageId);
        if (image.Sprite != null)
            Fit(image, size);
    }

    /// <summary>The same with the figure's own sprites, which may still have to be opened.</summary>
    public static IEnumerator GetPetStaticImageImpl(long imageId, Node go, Image image, Vector2 size)
    {
        Dictionary<long, Sprite>? sprites = null;
        while (image.Alive() && !m_AssetBundleMgr.LoadCharSprite(imageId, go, ref sprites, 1, 3))
            yield return null;

        if (!image.Alive() || sprites is not { Count: > 0 })
            yield break;
        image.Sprite = sprites.Values.First();
        if (imageId != 110112)
            Fit(image, size);
        else if (size.LengthSquared() >= 1e-10 && image.Node.Box is { } box)
            box.SizeDelta = size * 1.4f;
    }

    public static string ConvertNumberToSprite(long number, int width, int height, string prefix) =>
        string.Concat($"{number}".Select(sign => $"<sprite w={width} h={height} n={prefix}{sign}>"));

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

    /// <summary>The sprite of a mix of elements, each in percent.</summary>
    public static string GetFieldAttr(long earth, long water, long fire, long wind) => (earth, water, fire) switch
    {
        ( >= 1, _, _) => earth == 100 ? "field_1"
            : earth >= 51 && water >= 1 ? "field_2"
            : earth == water ? "field_3"
            : earth >= 51 && wind >= 1 ? "field_4"
            : wind >= 51 ? "field_16"
            : wind == earth ? "field_5"
            : water > 50 ? "field_9" : "transBg",
        (_, >= 1, _) => water == 100 ? "field_6" : water >= 51 && fire >= 1 ? "field_7" : water == fire ? "field_8"
            : fire > 50 ? "field_12" : "transBg",
        (_, _, >= 1) => fire == 100 ? "field_10" : fire >= 51 && wind >= 1 ? "field_13" : fire == wind ? "field_11"
            : wind > 50 ? "field_15" : "transBg",
        _ => wind == 100 ? "field_14" : "transBg",
    };

    public static string GetColorByTrans(long trans) => m_TransColor[trans is >= 0 and <= 8 ? trans : 0];

    public static string GetDiffTimeString(long lTime, long rTime, bool wholeTime) => TimeUtil.GetDiffTimeString(lTime, rTime, wholeTime);

    public static Texture textureFromSprite(Sprite sprite)
    {
        var area = sprite.Area;
        if ((int)area.Width == sprite.Texture.Width)
            return sprite.Texture;
        var cut = new Texture((int)area.Width, (int)area.Height);
        cut.Put(sprite.Texture.Read().Cut((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height));
        return cut;
    }

    private static void Fit(Image image, Vector2 size)
    {
        if (size.LengthSquared() < 1e-10 || image.Node.Box is not { } box)
            return;
        var (w, h) = (image.Sprite!.Bounds.Width * 100, image.Sprite.Bounds.Height * 100);
        box.SizeDelta = w > size.X ? new(size.X, h * size.X / w) : h > size.Y ? new(w * size.Y / h, size.Y) : new(w, h);
    }
}
