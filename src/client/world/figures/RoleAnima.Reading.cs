using System.Globalization;

namespace Client;

// The texts that come with the frames: lines of fields parted by commas, up to the first empty line.
public partial class RoleAnima
{
    private const int HitSound = 10000, RideFields = 8;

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
        foreach (var fields in Lines(animaInfo))
        {
            if (fields.Length < 4)
                throw new FormatException($"an animation of {imageId} has {fields.Length} fields");
            var (dir, action) = (Number(fields[1]), Number(fields[2]));
            var info = new RoleAnimaInfo { delay = Number(fields[3]), frameList = [.. fields.Skip(4).Select(Number)] };
            if ((ActionEnum)action == ActionEnum.ATTACK && (DirEnum)dir is DirEnum.LEFT_UP or DirEnum.RIGHT_DOWN)
                caleAttackSound(info, imageId);
            Below(Below(m_RoleAnimaDic, imageId), dir)[action] = info;
        }
    }

    public void ReadOffsetAnimaInfo(string offsetAnimaInfo, long imageId)
    {
        var offsets = new RoleOffsetAnimaInfo();
        var isLocalPos = 0;
        foreach (var fields in Lines(offsetAnimaInfo))
        {
            if (fields.Length > 4)
                isLocalPos = Number(fields[4]);
            var frame = Number(fields[0]);
            offsets.imageInfos[frame] = new(frame, Decimal(fields[1]), Decimal(fields[2]), Number(fields[3]), isLocalPos);
        }

        m_RoleOffsetAnimaDic[imageId] = offsets;
    }

    public void ReadRideAnimaInfo(string rideAnimaInfo, long animaId, bool isRideEidt)
    {
        if (CheckRoleRideInfo(animaId))
            return;
        foreach (var fields in Lines(rideAnimaInfo))
        {
            if (fields.Length <= RideFields || fields[0].Length == 0)
                continue;
            var frame = Number(fields[0]);
            for (var at = 1; at + RideFields <= fields.Length; at += RideFields)
            {
                var n = fields[at..(at + RideFields)].Select(Number).ToArray();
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
            if (frame.soundNo >= HitSound)
                hit = i;
            if (frame.soundNo > 0)
                sound = i;
            if (getFixSoundId(imageId, frame.imageId) is > 0 and var other)
                (frame.soundNo, hit) = (other, i);
        }

        var at = hit >= 0 ? hit : sound;
        if (at >= 0)
            GetRoleOffsetAndSound(imageId, attack.frameList[at])!.attackPlaySoundFrame = at;
    }

    private static int getFixSoundId(long imageId, long animaId) =>
        Common.m_Configs.GetFixImageByID(imageId)?.fixAttackSound.OrEmpty().Find(fix => fix.textureId == animaId)?.soundId ?? 0;

    private static IEnumerable<string[]> Lines(string text)
    {
        using var reader = new StringReader(text);
        while (reader.ReadLine() is { Length: > 0 } line)
        {
            if (line[0] != '#')
                yield return line.Split(',');
        }
    }

    private static int Number(string field) => int.Parse(field, NumberStyles.Integer, CultureInfo.InvariantCulture);
    private static float Decimal(string field) => float.Parse(field, NumberStyles.Float, CultureInfo.InvariantCulture);

    private static Dictionary<long, V> Below<V>(Dictionary<long, Dictionary<long, V>> table, long key) =>
        table.TryGetValue(key, out var inner) ? inner : table[key] = [];
}
