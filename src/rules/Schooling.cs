namespace Rules;

/// <summary>The skills that roles learn by themselves: each at its level, and a better form of it every few levels after that.</summary>
public static class Schooling
{
    private const int LevelsPerForm = 15, Forms = 5;

    extension(Configs tables)
    {
        public IEnumerable<(long Level, SkillInfo Skill)> Lessons =>
            from skill in tables.SkillWork
            where skill.level > 0
            from form in Enumerable.Range(1, Forms)
            where tables.GetSkillBattleByID(skill.ID * 1000 + form) != null
            let level = skill.level + (form - 1) * LevelsPerForm
            orderby level
            select ((long)level, new SkillInfo { skillId = skill.ID, skillLevel = form });

        /// <summary>What a role can look forward to, and when: a new skill, or else a better form. Nothing for who knows it all.</summary>
        public string NextLesson(RoleAttr role)
        {
            var (next, skill) = tables.Lessons.Where(lesson => lesson.Level > role.level && !role.skills.OrEmpty()
                .Exists(known => known.skillId == lesson.Skill.skillId && known.skillLevel >= lesson.Skill.skillLevel))
                .OrderBy(lesson => lesson.Skill.skillLevel > 1).FirstOrDefault();
            return skill == null ? "" : tables.Both(TextId.NextSkill, next, tables.PictureOf(skill), tables.NameOf(skill));
        }

        public string PictureOf(SkillInfo skill) => tables.GetSkillByID(skill.skillId)?.skillIcon ?? "";
        public string NameOf(SkillInfo skill) => tables.GetSkillBattleByID(skill.BattleId)?.Name ?? "";
    }
}
