/*
 * Sums a mount's named bonuses into one set of attributes, filling only life, attack, defence and
 * agility.
 */
namespace Rules;

public static class Mounts
{
    extension(RideDefine mount)
    {
        /// <summary>What it adds to its rider.</summary>
        public SkillAttrDefine Adds
        {
            get
            {
                // Names must match the fields exactly. Repeated ones add up, 5 and 7 to 12, and a
                // missing one gives an empty group, thus 0.
                var all = mount.rideAttrList.OrEmpty().ToLookup(bonus => bonus.attrName, bonus => bonus.attrValue);
                int Of(string attribute) => all[attribute].Sum();
                return new()
                {
                    hpMaxFix = Of(nameof(SkillAttrDefine.hpMaxFix)),
                    physicalAttackFix = Of(nameof(SkillAttrDefine.physicalAttackFix)),
                    physicalDefenseFix = Of(nameof(SkillAttrDefine.physicalDefenseFix)),
                    agileFix = Of(nameof(SkillAttrDefine.agileFix)),
                };
            }
        }
    }
}
