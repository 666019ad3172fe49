/*
 * Feeds hand-built turns to BattleSeqDispatch and reads the result from BattleScene's
 * m_BattleAttackSeq, then questions BattleLogic about targets, positions and directions. Read and
 * ReadOne build the nested BattleSequence tree from a short text, sharing one cursor passed by
 * reference. Scene and Logic are shared singletons which the tests fill directly, so the Stage
 * held by the test object brackets each test: xUnit makes a new object per case and disposes it
 * afterwards.
 */
using static SprotoType.Battle_BattleCmdSeq.request;

namespace Tests;

/// <summary>How a turn is read, and where fighters stand.</summary>
public sealed class TurnTests : IDisposable
{
    private readonly Stage _stage = new();

    private static BattleScene Scene => BattleScene.Instance;
    private static BattleLogic Logic => Singleton<BattleLogic>.Instance;

    public void Dispose() => _stage.Dispose();

    /// <summary>A step is written as its number; in brackets stands what it triggers: before it "b", follow-up
    /// hits "s", the strike back "k", afterwards "a", and "p" for the protector.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("1 2", "1 2")]
    [InlineData("3[b:1 b:2 k:4 a:5]", "1 2 3 4 5")]
    [InlineData("1[a:3 s:2 p:4] 5", "1 2 3 4 5")]
    [InlineData("4[b:1[k:2 a:3]] 5", "1 2 3 4 5")]
    public void PlaysStepsInTheirOrder(string turn, string steps)
    {
        var at = 0;
        BattleSeqDispatch.Instance.Dispatch(Read(turn, ref at));
        // Nested steps must come out as one flat list. For "4[b:1[k:2 a:3]] 5", step 1 comes
        // before 4 and brings its own strike back 2 and follower 3 along, hence 1 2 3 4 5.
        Assert.Equal(steps, string.Join(' ', Scene.m_BattleAttackSeq.Select(s => s.m_SkillInfo.skillId)));
    }

    [Fact]
    public void ReadsWhatHappensToADefender()
    {
        BattleSeqDispatch.Instance.Dispatch(
        [
            new()
            {
                attackNos = [0],
                damageInfos =
                [
                    new()
                    {
                        defenseDamages = [new()
                        {
                            battleNo = 25,
                            damage = 30,
                            shieldAbsorb = -3,
                            stealInfo = new(),
                            newFlag = [(long)BattleFlag.ROLE_DIE],
                        }, new() { battleNo = 26 }],
                        protectDamages = [new() { battleNo = 0 }, new() { battleNo = 7 }],
                    },
                ],
            },
        ]);

        var hits = Scene.m_BattleAttackSeq.Single().m_AttackDamageInfo;
        var first = hits[0].m_DefenseDamageInfo;
        // The absorbed -3 is expected as 0, and an empty stealInfo still sets the steal flag, with
        // 0 hit points stolen.
        Assert.Equal((25, 30, 0, true, 0),
            (first.m_DefenseBattleNo, first.m_Damage, first.m_ShieldAbsorb, first.m_StealFlag, first.m_StealHp));
        Assert.True(first.Has(BattleFlag.ROLE_DIE) && !first.Has(BattleFlag.ROLE_FLY));
        // Protectors are paired with defenders by index. Number 0 in the first slot comes out as
        // null, while 7 in the second belongs to defender 26.
        Assert.Equal((null, 7L), (hits[0].m_ProtectDamageInfo?.m_DefenseBattleNo, hits[1].m_ProtectDamageInfo?.m_DefenseBattleNo));
    }

    [Theory]
    [InlineData(3, BattleTarget.ANY_ENEMY_LIVE, "20 25")]
    [InlineData(3, BattleTarget.ANY_ENEMY, "20 25 26")]
    [InlineData(20, BattleTarget.ANY_ENEMY_LIVE, "3 8")]
    [InlineData(3, BattleTarget.WITHOUT_SELF_LIVE, "8")]
    [InlineData(3, BattleTarget.ANY_LIVE, "3 8 20 25")]
    [InlineData(3, BattleTarget.ANY_SELF_PET, "8")]
    [InlineData(25, BattleTarget.ANY_SELF_DIE, "26")]
    [InlineData(3, BattleTarget.ONLY_SELF, "3")]
    [InlineData(3, BattleTarget.EMEMY_ONE_ROW, null)]
    public void ListsWhomASkillMayHit(int user, BattleTarget rule, string? places)
    {
        // Sides depend on who asks: 20 and 25 are enemies for 3, while 3 and 8 are enemies for 20.
        // Place 26 has no hit points and turns up only under rules that admit the dead. Place 39
        // is alive, yet no expected list contains it.
        foreach (var (place, hp, type) in new[]
        {
            (3, 9, RoleType.ROLE), (8, 9, RoleType.PET), (20, 9, RoleType.MONSTER), (25, 1, RoleType.MONSTER),
            (26, 0, RoleType.MONSTER), (39, 9, RoleType.MONSTER),
        })
            Scene.m_roleInfos[place] = new() { roleAttr = new() { hp = hp, roleType = (long)type } };
        // Null and an empty list are kept apart here: EMEMY_ONE_ROW must give null, whereas an
        // empty list would be joined to "".
        Assert.Equal(places, Logic.GetBattleNosByTargetType(user, (int)rule) is { } found ? string.Join(' ', found) : null);
    }

    [Fact]
    public void PutsEverybodyInPlace()
    {
        Assert.Equal(new Vector3(-1, -2, 0), Logic.CacleBattleRolePosition(25, false));
        Assert.Equal((12, -8), (Logic.CacleBattleRolePosition(13, true).Y, Logic.CacleBattleRolePosition(14, true).Y));
        // Both x values have the whole part 5, so going from 5.9 to 5.1 must not turn the fighter
        // left. On the next line x and y each drop by a full 1, which does give LEFT_UP.
        Assert.Equal(DirEnum.RIGHT_DOWN, Logic.GetDirWithPos(new(5.9f, 3.2f, 0), new(5.1f, 7.8f, 0), true));
        Assert.Equal(DirEnum.LEFT_UP, Logic.GetDirWithPos(new(3, 3, 0), new(2, 2, 0), true));
        Scene.m_roleInfos[2] = new() { battleNowPos = new(0, 10, 0) };
        foreach (var place in new[] { 20, 21, 26 })
            Scene.m_roleInfos[place] = new() { battleNowPos = new(1, 2, 0), roleAttr = new() { hp = 1 } };
        // The three candidates share one position and have equal hit points, so only their place
        // numbers can decide for 26.
        Assert.Equal(26, Logic.GetAttackDefaultBattleNo(2));
        // The target stands at (1, 2) and the mover at (0, 10). The result takes the target's x
        // and stops one unit of y short of it, on the mover's side.
        Assert.Equal(new Vector3(1, 3, 0), Logic.GetBattleMoveToPos(2, 20));
    }

    /// <summary>
    /// Leaves the cursor on a closing bracket instead of stepping over it; ReadOne consumes the
    /// brackets that it opens.
    /// </summary>
    private static List<BattleSequence> Read(string text, ref int at)
    {
        List<BattleSequence> steps = [];
        while (at < text.Length && text[at] != ']')
        {
            if (text[at] == ' ')
            {
                at++;
                continue;
            }

            steps.Add(ReadOne(text, ref at));
        }

        return steps;
    }

    /// <summary>
    /// Reads one digit as the skill number, so steps run from 0 to 9, and then the optional
    /// bracket. The text must be well formed: without the closing bracket the loop would index past
    /// its end.
    /// </summary>
    private static BattleSequence ReadOne(string text, ref int at)
    {
        // The defender and the protector exist before the bracket is read, because the letters
        // inside hang their passives on these same objects.
        var hit = new BattleDamageInfo { battleNo = 25 };
        var protector = new BattleDamageInfo { battleNo = 0 };
        var step = new BattleSequence
        {
            attackNos = [0],
            skillInfo = new() { skillId = text[at++] - '0' },
            damageInfos = [new() { defenseDamages = [hit], protectDamages = [protector] }],
        };
        if (at >= text.Length || text[at] != '[')
            return step;
        for (at++; text[at] != ']';)
        {
            var kind = text[at];
            // Steps over the letter and its colon, so the cursor stands on the digit that the
            // recursive call expects.
            at += 2;
            var passive = new BattlePassiveSeq { passiveSkillBinary = ReadOne(text, ref at) };
            switch (kind)
            {
                // Lists are created only on first use, so a step without passives keeps them null.
                // The strike back is a single field: a second "k" would replace the first.
                case 'b': (step.skillInfo.beforePassiveSkillSeq ??= []).Add(passive); break;
                case 's': (hit.spurtSkillSeq ??= []).Add(passive); break;
                case 'k': hit.beatBackSkillSeq = passive; break;
                case 'a': (hit.afterPassiveSkillSeq ??= []).Add(passive); break;
                default: (protector.afterPassiveSkillSeq ??= []).Add(passive); break;
            }

            if (text[at] == ' ')
                at++;
        }

        // Moves past the closing bracket, so that an enclosing step finds either a space or its
        // own bracket next.
        at++;
        return step;
    }
}
