/*
 * Sets up a client with its own server for the benchmarks, on the sample town or on a larger map
 * made from it. The constructor prepares folders, tables and map, places the role and enters the
 * game; after that Run drives everything frame by frame and keeps the crowd walking. Crowd adds
 * figures on the client's side, and Halt stops the clock before Allocated measures. Much of the
 * state is static, so a stage has to be disposed before the next one is made.
 */
using System.Buffers.Binary;
using Client;
using Content;
using Engine;
using Play;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>Client and server in one process, a role in the middle of the town.</summary>
internal sealed class TownStage : IDisposable
{
    private const long Town = 101, FirstWalker = 1_000_000, Large = 999;
    private const int CellsAt = 44;

    /// <summary>
    /// Fixed seeds here and in _dice give each run the same chances. Wild is off, so fights begin
    /// only where a benchmark starts them.
    /// </summary>
    private readonly World _world = new(seed: 1) { Wild = { IsOn = false } };
    private readonly Random _dice = new(1);
    private readonly string _user = Directory.CreateTempSubdirectory("quorvane-bench").FullName;
    private readonly LocalGame _game;
    private int _frame;

    public TownStage(Backend backend, int side = 0)
    {
        Device.UserFolder = _user;
        // Ship sets the program folder and reads the tables. The large map is written before the
        // game is created, and the role gets his place before Enter.
        var town = Ship();
        if (side > 0)
            Bundle.Write(Made("mapdata.assetbundle"), AssetBundleMgr.offsetValue, [($"{Large}.txt", Repeat(town, side))]);

        _game = new(backend, _world);

        var role = _world.Players[1].Role;
        (role.map, role.imageId) = (side > 0 ? Large : Town, 100000);
        role.nowPos = role.targetPos = side > 0 ? new() { x = side / 2, y = side / 2 } : new() { x = 15, y = 16 };
        LocalGame.Enter();
        Run(10);
    }

    public World World => _world;

    /// <summary>Builds the sample world, if need be, and reads its tables. Answers with the file of the town.</summary>
    public static byte[] Ship()
    {
        Device.ProgramFolder = Path.Combine(AppContext.BaseDirectory, "shipped");
        ContentBuild.Run(Source.Content, Path.Combine(Device.ProgramFolder, "AssetBundles"));
        Common.InitConfigsData(shipped: true);
        var bundle = Bundle.Open(Common.GetAssetBundlePath("mapdata.assetbundle"), AssetBundleMgr.offsetValue)!;
        var town = bundle.Load<TextAsset>($"{Town}.txt")!.Bytes;
        bundle.Close(dropLoaded: true);
        return town;
    }

    /// <summary>People round the role, all on their feet.</summary>
    public void Crowd(int people)
    {
        // The looks are dealt out in turn, so a crowd larger than their number repeats them. The
        // rids begin at FirstWalker on each call: Crowd(300) after Crowd(100) replaces the first
        // hundred and leaves 300 figures, not 400.
        var looks = RoleDefine.m_RoleMetamoList.SelectMany(row => row).Where(image => image is >= 100000 and <= 100235).Distinct().ToList();
        var me = Singleton<Role>.Instance;
        for (var i = 0; i < people; i++)
        {
            var role = new RoleAttr
            {
                rid = FirstWalker + i,
                roleType = (long)RoleType.ROLE,
                name = $"旅人{i}",
                map = Town,
                imageId = looks[i % looks.Count],
                action = (long)ActionEnum.STAND,
            };
            role.nowPos = role.targetPos = Somewhere();
            me.otherRoles[role.rid] = new() { roleAttr = role };
            AOIHandler.Instance.UpdateOtherRole(role.rid, me, false);
        }
    }

    public void Run(int frames, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < frames; i++, _frame++)
        {
            foreach (var (rid, figure) in AOIHandler.Instance.m_OtherRoleScriptMaps)
            {
                // Each walker gets a new goal once in 60 frames, and his rid spreads the crowd
                // over them: 1000000 has its turn at frames 20, 80 and 140. _frame counts on
                // between calls, so many calls of Run(1) work like one long one.
                if (rid < FirstWalker || (rid + _frame) % 60 != 0 || Clock.Scale == 0)
                    continue;
                figure.m_Role.roleAttr.targetPos = Somewhere();
                figure.RefreshPos(false);
            }

            _game.Step(seconds);
        }
    }

    /// <summary>Everybody stands still.</summary>
    public void Halt()
    {
        Clock.Scale = 0;
        Run(240);
    }

    /// <summary>
    /// Bytes for each frame, on this thread only. It steps App directly, so the loop over the
    /// walkers in Run and _game.Step are not counted.
    /// </summary>
    public double Allocated(int frames)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
            App.Step(1 / 60.0);
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames;
    }

    public void Dispose()
    {
        App.Quit();
        Client.Setup.Clear();
        Common.m_Configs = new();
        Directory.Delete(_user, recursive: true);
    }

    /// <summary>
    /// The upper bound of Next is exclusive, so x lies in 9 to 21 and y in 10 to 22, round the
    /// role's place in the town.
    /// </summary>
    private RoleAttr.RolePos Somewhere() => new() { x = 15 + _dice.Next(-6, 7), y = 16 + _dice.Next(-6, 7) };

    private string Made(string name)
    {
        var path = Common.GetAssetBundleUpdatePath(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>The middle of a map again and again, until the whole is as wide and high as wanted.</summary>
    private static byte[] Repeat(byte[] map, int side)
    {
        // The map has its width at byte 40 and its height at 42, then two layers of two-byte
        // cells, row by row. The square taken covers cells 6 to 37 both ways, so the source must
        // be at least 38 wide and high.
        const int from = 6, size = 32;
        var (width, height) = (BinaryPrimitives.ReadUInt16BigEndian(map.AsSpan(40)), BinaryPrimitives.ReadUInt16BigEndian(map.AsSpan(42)));
        var made = new byte[CellsAt + 4 * side * side];
        BinaryPrimitives.WriteUInt16BigEndian(made.AsSpan(40), (ushort)side);
        BinaryPrimitives.WriteUInt16BigEndian(made.AsSpan(42), (ushort)side);
        for (var layer = 0; layer < 2; layer++)
            for (var i = 0; i < side * side; i++)
            {
                // With a side of 300, cell 333 is column 33 of row 1; both wrap at 32 to 1 and 1,
                // so it copies column 7 of row 7.
                var source = layer * width * height + from + i % side % size + (from + i / side % size) * width;
                map.AsSpan(CellsAt + 2 * source, 2).CopyTo(made.AsSpan(CellsAt + 2 * (layer * side * side + i)));
            }

        return made;
    }
}
