/*
 * Reads the texts of animations, offsets and riders into the tables of RoleAnima. SetRoleAnimdInfo
 * picks the reader by the file's name, and each reader walks the lines through LineReader and cuts
 * them with Fields. Offsets must be read before the animations of the same picture number, since
 * caleAttackSound looks up the sounds of the frames there. Lines and fields are spans into the
 * text and share one array of ranges, so only one line can be in work at a time.
 */
using System.Globalization;

namespace Client;

// The texts that come with the frames: lines of fields parted by commas, up to the first empty line.
public partial class RoleAnima
{
    private const int HitSound = 10000, RideFields = 8;

    private static Range[] _fields = [];                                   // of one line at a time

    public void SetRoleAnimdInfo(string fileName, string info, long imageId)
    {
        if (fileName.Contains("Ride"))
            ReadRideAnimaInfo(info, imageId, false);
        else if (fileName.Contains("Offset"))
            ReadOffsetAnimaInfo(info, imageId);
        else
            ReadAnimaInfo(info, imageId);
    }

    public void ReadAnimaInfo(string animaInfo, long imageId)
    {
        // Direction, action, milliseconds, then the frames; the first field is skipped.
        // "0,1,2,800,5,6" gives direction 1, action 2, 800 ms and frames 5 and 6. A line with just
        // four fields gives an animation without frames.
        foreach (var line in Lines(animaInfo))
        {
            var fields = Fields(line);
            if (fields.Length < 4)
                throw new FormatException($"an animation of {imageId} has {fields.Length} fields");
            var (dir, action) = (Number(line[fields[1]]), Number(line[fields[2]]));
            var info = new RoleAnimaInfo { delay = Number(line[fields[3]]), frameList = new(fields.Length - 4) };
            foreach (var frame in fields[4..])
                info.frameList.Add(Number(line[frame]));
            if ((ActionEnum)action == ActionEnum.ATTACK && (DirEnum)dir is DirEnum.LEFT_UP or DirEnum.RIGHT_DOWN)
                caleAttackSound(info, imageId);
            Below(Below(m_RoleAnimaDic, imageId), dir)[action] = info;
        }
    }

    public void ReadOffsetAnimaInfo(string offsetAnimaInfo, long imageId)
    {
        var offsets = new RoleOffsetAnimaInfo();
        // Carried from line to line: a fifth field holds for its own line and those after it,
        // until another one changes it.
        var isLocalPos = 0;
        foreach (var line in Lines(offsetAnimaInfo))
        {
            var fields = Fields(line);
            if (fields.Length > 4)
                isLocalPos = Number(line[fields[4]]);
            var frame = Number(line[fields[0]]);
            offsets.imageInfos[frame] = new(frame, Decimal(line[fields[1]]), Decimal(line[fields[2]]), Number(line[fields[3]]), isLocalPos);
        }

        // Stored only when all lines are read, so a bad number throws and leaves the former table
        // in place.
        m_RoleOffsetAnimaDic[imageId] = offsets;
    }

    public void ReadRideAnimaInfo(string rideAnimaInfo, long animaId, bool isRideEidt)
    {
        // The first text read for a mount stays; later ones are ignored.
        if (CheckRoleRideInfo(animaId))
            return;
        Span<int> n = stackalloc int[RideFields];
        foreach (var line in Lines(rideAnimaInfo))
        {
            var fields = Fields(line);
            // A frame number and at least one whole group of eight are needed, so nine fields.
            if (fields.Length <= RideFields || line[0] == ',')
                continue;
            var frame = Number(line[fields[0]]);
            // One group for each rider, led by the rider's number. With 20 fields the groups start
            // at 1 and 9, and the three fields left over are ignored.
            for (var at = 1; at + RideFields <= fields.Length; at += RideFields)
            {
                for (var i = 0; i < RideFields; i++)
                    n[i] = Number(line[fields[at + i]]);
                // Made with the first group, so a text without any leaves the mount unknown.
                // Riders keep the order of their coming, and the first serves those that the mount
                // doesn't know.
                if (!m_RoleRideAnimaDic.TryGetValue(animaId, out var riders))
                    m_RoleRideAnimaDic[animaId] = riders = [];
                if (!riders.TryGetValue(n[0], out var frames))
                    riders[n[0]] = frames = [];
                frames[frame] = new(frame, n[1], n[2], n[3], n[4], n[5], n[6], n[7], n[0]);
            }
        }
    }

    /// <summary>The blow of an attack lands on its last frame with the sound of a hit, else on the last that sounds at all.</summary>
    private void caleAttackSound(RoleAnimaInfo attack, long imageId)
    {
        var (hit, sound) = (-1, -1);
        for (var i = 0; i < attack.frameList.Count; i++)
        {
            if (GetRoleOffsetAndSound(imageId, attack.frameList[i]) is not { } frame)
                continue;
            // For the sounds 0, 120, 10005, 300 the hit is at 2 and the last sound at 3, so the
            // blow lands at 2.
            if (frame.soundNo >= HitSound)
                hit = i;
            if (frame.soundNo > 0)
                sound = i;
            // A sound set in the configuration replaces the one read, for good, and counts as a
            // hit whatever its number.
            if (getFixSoundId(imageId, frame.imageId) is > 0 and var other)
                (frame.soundNo, hit) = (other, i);
        }

        var at = hit >= 0 ? hit : sound;
        // Without any sound the frame keeps its -1. The lookup can't be null here, since the index
        // came from a frame that was found.
        if (at >= 0)
            GetRoleOffsetAndSound(imageId, attack.frameList[at])!.attackPlaySoundFrame = at;
    }

    private static int getFixSoundId(long imageId, long animaId) =>
        Common.m_Configs.GetFixImageByID(imageId)?.fixAttackSound.OrEmpty().Find(fix => fix.textureId == animaId)?.soundId ?? 0;

    private static LineReader Lines(string text) => new(text);

    private static ReadOnlySpan<Range> Fields(ReadOnlySpan<char> line)
    {
        var count = line.Count(',') + 1;
        // Split puts the whole rest into the last range if there are too few, so the array must
        // hold all fields. It only grows, and the result is valid until the next call.
        if (_fields.Length < count)
            _fields = new Range[count];
        return _fields.AsSpan(0, line.Split(_fields, ','));
    }

    /// <summary>
    /// The invariant culture keeps the player's language from changing how signs and decimal points
    /// are read. An empty field throws.
    /// </summary>
    private static int Number(ReadOnlySpan<char> field) => int.Parse(field, NumberStyles.Integer, CultureInfo.InvariantCulture);
    private static float Decimal(ReadOnlySpan<char> field) => float.Parse(field, NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>Without remarks, up to the first empty line. Figures come while somebody plays: strings of each field would soon be
    /// garbage.</summary>
    private ref struct LineReader(string text)
    {
        private ReadOnlySpan<char> _rest = text;

        public ReadOnlySpan<char> Current { get; private set; }
        public readonly LineReader GetEnumerator() => this;

        /// <summary>
        /// From "a", "#b", "c", "", "d" it yields a and c. At the end of the text the rest is empty
        /// and looks like an empty line, so both stop the loop the same way. A lone carriage return
        /// counts as empty too.
        /// </summary>
        public bool MoveNext()
        {
            do
            {
                var end = _rest.IndexOf('\n');
                Current = (end < 0 ? _rest : _rest[..end]).TrimEnd('\r');
                _rest = end < 0 ? default : _rest[(end + 1)..];
            }
            while (Current is ['#', ..]);
            return Current.Length > 0;
        }
    }

    /// <summary>
    /// Gets the inner table of a key, or puts a new one there, so that callers can write into it at
    /// once.
    /// </summary>
    private static Dictionary<long, V> Below<V>(Dictionary<long, Dictionary<long, V>> table, long key) =>
        table.TryGetValue(key, out var inner) ? inner : table[key] = [];
}
