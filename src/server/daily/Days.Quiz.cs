/*
 * Asks each player a run of questions a day and gives a prize after the last. The state lives in
 * questionTimes of the role: times is the number of the current question, starting at 1, and no
 * its ID. TakeQuiz starts the run and moves it on with each answer, right or wrong; QuizOfToday
 * supplies the state for a new day.
 */
namespace Server;

// The quiz of the day. No question comes twice on one day as long as there are enough.
internal sealed partial class Days
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeQuiz(Player player, Role_EveryDayQuestion.request q)
    {
        const int begin = -1;
        var role = player.Role;
        Begin(player);
        var (state, most) = (role.questionTimes ??= new() { day = DayOfMonth }, MostQuestions);
        var answer = new Role_EveryDayQuestion.response { no = q.ID };
        // Only the pending question can be answered; a repeated or outdated ID changes nothing and
        // gets the same state back.
        if (q.ID > 0 && q.ID == state.no && state.times >= 1 && state.times <= most
            && Tables.GetAnswerByID((int)q.ID)?.answerInfo is [var right, ..])
        {
            answer.result = right.txt > 0 ? (long)right.txt : right.img;
            answer.isRight = q.answer == answer.result;
            state.rightTimes += answer.isRight ? 1 : 0;
            state.times++;
            state.no = QuestionOf(state.times);
            // With ten questions, the tenth answer raises times to 11, which ends the quiz.
            if (state.times > most && Quiz!.reward is [var prize, ..])
            {
                World.Ledger.Note(player, QuizPrize);
                World.Gifts.Give(player, new Gift(prize.extraItemId, prize.extraItemNum));
                Achieve(player, Feat.Quiz);
            }
        }
        else if (q.ID == begin && state.times < 1 && most > 0)
        {
            (state.times, state.no) = (1, QuestionOf(1));
        }

        yield return player.Changed(new() { questionTimes = state });
        yield return answer;
    }

    /// <summary>Whoever was in the middle of one at midnight goes on with it.</summary>
    private RoleAttr.questionTimesInfo QuizOfToday(Player player)
    {
        if (World.Ledger.Has(player, QuizPrize))
            return new() { day = DayOfMonth, times = MostQuestions + 1 };
        // Times above 1 means that at least one question was answered; otherwise the quiz starts
        // afresh.
        if (player.Role.questionTimes is not { times: > 1 and var asked } begun || asked > MostQuestions)
            return new() { day = DayOfMonth };
        begun.day = DayOfMonth;
        return begun;
    }

    internal bool IsQuizOver(Player player) => MostQuestions > 0 && player.Role.questionTimes?.times > MostQuestions;

    private ActivityDefine? Quiz => Tables.OpenActivity(4);

    private long MostQuestions => Quiz == null ? 0 : Quiz.need.Find(need => need.maxRoleNum >= 1)?.maxRoleNum ?? 99999;

    /// <summary>
    /// With 10 questions and 500 rows, day 3 takes rows 31 to 40 and day 4 rows 41 to 50.
    /// </summary>
    private long QuestionOf(long number) =>
        Tables.Answer is { Count: > 0 } rows ? rows[(int)((Today * MostQuestions + number) % rows.Count)].ID : 0;
}
