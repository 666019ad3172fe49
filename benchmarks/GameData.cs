/*
 * Starts the client on a test backend in a temporary user folder and takes two figures: the time
 * to apply a push of roles, and the memory that chat lines leave held. Measure is an iterator, so
 * its steps run as the caller draws the figures, and the clearing up comes after the last one.
 * Push and Say make the input, which goes straight into the client's shared handlers.
 */
using Client;
using Engine;
using SprotoType;

namespace Benchmarks;

/// <summary>What a push of a hundred roles in view costs, and whether a long chat leaves anything behind.</summary>
public sealed class GameData : IBenchmark
{
    /// <summary>
    /// The lines after the first thousand are 16 whole cycles, so both readings of memory find the
    /// lists equally full.
    /// </summary>
    private const int People = 100, FirstLines = 1000, Lines = FirstLines + 16 * Cycle;

    /// <summary>After so many lines every list has been cut to the same length again.</summary>
    private const int Cycle = 20 * (ChatLogic.DelChatItemCount - 1);

    private const long Me = 1;

    public IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench-data").FullName;
        (Device.UserFolder, var before) = (folder, Device.UserFolder);
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.GameScene);
        Role.realCurLoginRid = Me;
        LocalStore.InitAll();

        // The first push goes in untimed, so the timed one concerns roles that have been pushed
        // before.
        var (known, fresh) = (Push(1), Push(2));
        Apply(known);
        yield return new($"applying a push of {People} roles in view", Program.Quickest(1000, () => Apply(fresh)), 1, "ms");

        Say(FirstLines);
        var held = GC.GetTotalMemory(true);
        Say(Lines - FirstLines);
        yield return new($"memory that {Lines} lines of chat keep beyond the first {FirstLines}",
            (GC.GetTotalMemory(true) - held) / 1024.0, 16, "KB");

        App.Quit();
        Setup.Clear();
        Device.UserFolder = before;
        Directory.Delete(folder, true);
    }

    /// <summary>As characters in full view have them.</summary>
    private static List<RoleAttr> Push(int seed) =>
        [.. Enumerable.Range(100, People)
            .Select(rid => new RoleAttr(MessageCodec.NewRole(seed * rid).encode()) { rid = rid, imageId = 100000, aoiDelete = false })];

    private static void Apply(List<RoleAttr> push)
    {
        foreach (var record in push)
        {
            if (AOIHandler.Instance.CanUpdate(Me, record))
                AOIHandler.Instance.UpdateOneRoleData(Me, record);
        }
    }

    private static void Say(int lines)
    {
        for (var i = 0; i < lines; i++)
        {
            var line = new Chat_PushMsg.request
            {
                channelType = 1 + i % 4,
                msg = $"這是第 {i} 句話",
                toRid = Me,
                roleAttr = new() { rid = 100 + i % People, name = "晨光旅人" },
            };
            if (i % 5 == 0)
                (line.channelType, line.roleAttr.rid) = ((long)ChannelType.PRIVATE, 100);
            Singleton<ChatLogic>.Instance.OnChatPushMessageResponse(new Chat_PushMsg.request(line.encode()), Me);
        }
    }
}
