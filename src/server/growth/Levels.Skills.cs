namespace Server;

// The skills that come with the levels.
internal sealed partial class Levels
{
    /// <summary>Lets the role know what its level gives, also one that is older than a skill. Answers what its player reads of that:
    /// nothing of what he begins with.</summary>
    internal List<Other_SystemTip.request> School(Player player)
    {
        const int mostAtOnce = 3;
        var (role, learnt) = (player.Role, new List<SkillInfo>());
        var skills = role.skills ??= [];
        var begins = skills.Count == 0;
        foreach (var lesson in Tables.Lessons.Where(lesson => lesson.Level <= role.level).Select(lesson => lesson.Skill))
        {
            var place = skills.FindIndex(known => known.skillId == lesson.skillId);
            if (player.SkillsForgotten.Contains(lesson.skillId) || place >= 0 && skills[place].skillLevel >= lesson.skillLevel)
                continue;
            if (place < 0)
                skills.Add(lesson);
            else
                skills[place] = lesson;
            learnt.RemoveAll(skill => skill.skillId == lesson.skillId);
            learnt.Add(lesson);
        }

        return begins ? [] : learnt.Count > mostAtOnce ? [Tell(TextId.YouLearntSkills, $"{learnt.Count}")]
            : learnt.ConvertAll(skill => Tell(TextId.YouLearntSkill, Tables.PictureOf(skill), Tables.NameOf(skill),
                skill == learnt[^1] ? Tables.NextLesson(role) : ""));
    }
}

public sealed partial class Player
{
    /// <summary>They don't come back by themselves.</summary>
    [Kept] internal readonly List<long> SkillsForgotten = [];
}
