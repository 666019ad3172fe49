namespace Client;

/// <summary>
/// What moves on the water of a map: two nets of light that drift across each other, glints where they meet, and the foam along the
/// shore. It lies over the ground, which is painted once and kept, and covers only cells with water; also those beyond the edge of the
/// map, where the picture behind it shows the sea.
/// </summary>
internal static class Water
{
    private const string Deep = "Map/Water", Shore = "Map/Shore", Pier = "Map/Pier", Rain = "Map/Rain";
    private const int Beyond = 64;                                         // cells outside the map that can be seen from within
    private const int Over = 1000;                                         // what lies on the ground
    private const int CellPixels = 64;                                     // in the picture of the ripples, which covers four by four

    // The time begins anew after an hour: whole numbers of rounds go into that.
    private const string Ripples = """
        float ripples()
        {
            float one = texture(picture, uv * 0.9 + time / vec2(72, 240)).r, two = texture(picture, uv * 0.7 - time / vec2(300, 80)).b;
            return 0.12 * (one + two) + 0.65 * smoothstep(0.3, 0.9, one * two);
        }

        """;

    public static void DefineShaders()
    {
        Shaders.Define(Deep, Ripples + "vec4 paint() { return vec4(color.rgb, 0.5) * ripples(); }");
        const string soils = "uniform sampler2D _Soils;\nuniform vec2 _Size;\n", shore = """
            vec4 paint()
            {
                vec2 cell = uv * 4.0 - 64.0, part = fract(cell);
                vec2 soils = texture(_Soils, (floor(cell) + part * part * (3.0 - 2.0 * part) + 1.5) / _Size).rg;
                float away = 32.0 * (soils.r / max(1.0 - soils.g, 0.01) + texture(picture, uv).g * 0.3 - 0.65);
                float foam = smoothstep(1.6, 0.0, abs(away - 3.5 - sin(time * 6.2832 / 7.2 + (cell.x - cell.y) * 0.8)));
                return vec4(color.rgb, 0.5) * (ripples() * smoothstep(2.0, 10.0, away) + 0.6 * foam) * free(cell);
            }
            """;
        Shaders.Define(Shore, Ripples + soils + "float free(vec2 cell) { return 1.0; }\n" + shore);
        // The deck reaches to the middle of its outer cells, where its posts stand, and its front hangs down from there.
        Shaders.Define(Pier, Ripples + soils + """
            float deck(vec2 cell) { return texture(_Soils, (floor(cell + 0.5) + 1.5) / _Size).g; }
            float free(vec2 cell)
            {
                vec2 way = fract(cell) - 0.5, post = abs(vec2(way.x + way.y, way.y - way.x - 0.13) * vec2(32, 23));
                float hidden = max(deck(cell), max(deck(cell + vec2(0.1, -0.1)), deck(cell + vec2(0.2, -0.2))));
                return post.x < 4.0 && post.y < 13.0 ? 0.0 : 1.0 - hidden;
            }

            """ + shore);
        Shaders.Define(Rain, """
            vec4 paint()
            {
                vec2 drops = uv * 9.0, drop = floor(drops);
                float when = time / 0.9 + 7.0 * random(drop), turn = floor(mod(when, 50.0)), age = fract(when);
                vec2 middle = drop + 0.35 + 0.3 * vec2(random(drop + turn), random(drop - turn));
                float ring = smoothstep(0.07, 0.0, abs(length(drops - middle) - 0.32 * age)) * (1.0 - age);
                return vec4(color.rgb, 0.6) * ring * 0.75 * step(random(drop + 3.0 * turn), 0.6);
            }
            """);
    }

    /// <summary>The rings that drops leave.</summary>
    public static void LetRain(Node? water, bool falls) => water?.Find("Rings").SetActiveEx(falls);

    private enum Kind : byte { Land, Wet, Planks }

    /// <summary>That of a map, or none if it has no water. The small map does without, or it would be drawn anew in every frame.</summary>
    public static Node? Of(MapLogic.MapInfo map)
    {
        var bundle = Common.OpenBundle("mapwater");
        var (kinds, ripples) = (bundle?.Load<TextAsset>("soils.txt")?.Bytes, bundle?.Load<Texture>("ripples"));
        bundle?.Close(dropLoaded: false);
        if (kinds == null || ripples == null || map.mapTile is not { } tiles)
            return null;

        var (width, height) = (map.width, map.height);
        // A map in the sea ends in water; one under the ground has none around it.
        var isInSea = false;
        isInSea = Enumerable.Range(0, width).Any(x => KindOf(x, 0) == Kind.Wet || KindOf(x, height - 1) == Kind.Wet)
            || Enumerable.Range(0, height).Any(y => KindOf(0, y) == Kind.Wet || KindOf(width - 1, y) == Kind.Wet);
        var soils = new Texture(width + 2, height + 2);
        var hasWater = false;
        for (var x = -1; x <= width; x++)
        {
            for (var y = -1; y <= height; y++)
            {
                var kind = KindOf(x, y);
                hasWater |= kind == Kind.Wet;
                soils.Put(x + 1, y + 1, new(kind == Kind.Wet ? 1 : 0, kind == Kind.Planks ? 1 : 0, 0));
            }
        }

        if (!hasWater)
            return null;

        var (deep, shore, pier) = (new Material(Deep), new Material(Shore), new Material(Pier));
        foreach (var edge in new[] { shore, pier })
        {
            edge.Set("_Soils", soils);
            edge.Set("_Size", new Vector4(soils.Width, soils.Height, 0, 0));
        }

        // One unit for each cell, x to the upper right and y to the lower right.
        var water = new Node("Water", GameObjectMgr.MapRoot)
        {
            LocalPosition = new(-0.32f, 0, 0),
            LocalScale = new Vector3(0.32f, -0.23f, 1) * MathF.Sqrt(2),
        };
        var cells = new Node("Cells", water) { LocalAngles = new(0, 0, -45) };
        var (rings, rain) = (new Node("Rings", water) { LocalAngles = cells.LocalAngles, Active = false }, new Material(Rain));
        var (low, high) = isInSea ? (-Beyond, width + Beyond) : (0, width);
        if (isInSea)
        {
            Add(low, -Beyond, high - low, Beyond - 1, deep);
            Add(low, height, high - low, Beyond, deep);
        }

        for (var y = isInSea ? -1 : 0; y < height; y++)
        {
            for (int x = low, from = x; x < high; x++)
            {
                var material = MaterialOf(x, y);
                if (x < high - 1 && material == MaterialOf(x + 1, y))
                    continue;
                if (material != null)
                    Add(from, y, x + 1 - from, 1, material);
                from = x + 1;
            }
        }

        return water;

        Kind KindOf(int x, int y)
        {
            if (x >= 0 && y >= 0 && x < width && y < height)
                return tiles[x, y] is >= 0 and var tile && tile < kinds.Length ? (Kind)kinds[tile] : Kind.Land;
            return isInSea ? Kind.Wet : Kind.Land;
        }

        Material? MaterialOf(int x, int y)
        {
            Span<Kind> corners = [KindOf(x, y), KindOf(x + 1, y), KindOf(x, y + 1), KindOf(x + 1, y + 1)];
            return !corners.Contains(Kind.Wet) ? null : corners.Contains(Kind.Planks) ? pier : corners.Contains(Kind.Land) ? shore : deep;
        }

        void Add(int x, int y, int wide, int tall, Material material)
        {
            var area = new Rect((x + Beyond) * CellPixels, (y + Beyond) * CellPixels, wide * CellPixels, tall * CellPixels);
            Show(cells, material, Over);
            if (material == deep)
                Show(rings, rain, Over + 1);

            void Show(Node parent, Material paint, int order)
            {
                var part = new Node("Part", parent) { LocalPosition = new(x, y, 0), Layer = Layers.Index("Water") }.Add<SpriteView>();
                (part.Sprite, part.Material) = (new("Water", ripples, area, default, fine: CellPixels / 100f), paint);
                (part.SortLayer, part.SortOrder) = ("Tile", order);
            }
        }
    }
}
