namespace Rules;

/// <summary>What things hold that are alike otherwise.</summary>
public static class Contents
{
    extension(Configs tables)
    {
        /// <summary>The sum on a cheque, the skill in a book; empty for what holds nothing of its own.</summary>
        public string ContentOf(ItemInfo? item) => item switch
        {
            { checktValue: > 0 } => $"（{tables.InWords((ECurrecyType)item.checktType, item.checktValue)}）",
            { itemId: Belongings.SkillBook, skillSave: [var skill, ..] } =>
                $"（{tables.GetSkillBattleByID(skill.skillId * 1000 + skill.skillLevel)?.Name}）",
            _ => "",
        };
    }

    extension(ItemInfo cheque)
    {
        /// <summary>What a cheque is worth in another money.</summary>
        public long SumIn(ECurrecyType money) => cheque.checktValue * ((ECurrecyType)cheque.checktType).InStones / money.InStones;
    }
}
