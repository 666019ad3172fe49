/*
 * Plays the miners' draw on a board of pits. MinerDraw.Begin clears the last show and starts Play,
 * which runs the scenes in order: shuffle, climb, dance, wander, dig and deliver. The show starts
 * before the prizes are known; Answer hands them over at some time after Begin, and Wander holds
 * the show until they are there. Miners, routines and sounds are owned by _run, so End can break
 * off the show and leave the pits open. The pits are UINewLotteryItemScreen cells, whose cover is
 * open at Fill 0 and closed at Fill 1.
 */
namespace Client;

public class UINewLotteryItemCtrl : UISubCtrlBase
{
    public Image imgIcon, imgGai;
    [Optional] public Label? txtName;
}

/// <summary>A pit with its prize, which can be buried.</summary>
public class UINewLotteryItemScreen : Sub<UINewLotteryItemCtrl>
{
    private const float Burying = 1;

    public LotteryDefine lottery { get; private set; }
    public Image imgGai => m_Ctrl.imgGai;
    public Vector3 Place => m_Ctrl.Node.Position;

    /// <summary>
    /// Pits 0, 2 and 4 get one cover, 1, 3 and 5 the other. UpdataItem leaves the cover closed, so
    /// Open has to follow.
    /// </summary>
    public void Updata(LotteryDefine row, int index)
    {
        UpdataItem(row, MinerArt.Get(index % 2 == 0 ? "img_cjj_keng" : "img_cjj_keng2"));
        Open();
    }

    public void UpdataItem(LotteryDefine row, Sprite? cover)
    {
        lottery = row;
        (imgGai.Sprite, imgGai.Fill) = (cover, 1);
        m_Ctrl.imgIcon.Sprite = MinerArt.Prize(row);
        if (m_Ctrl.txtName != null)
            m_Ctrl.txtName.Text = DataManager.Instance.GetLotteryName(row.ID);
        OnShowOrClose(true);
    }

    public void OnShowOrClose(bool show)
    {
        imgGai.SetActiveEx(show);
        m_Ctrl.imgIcon.SetActiveEx(show);
        m_Ctrl.txtName.SetActiveEx(show);
    }

    /// <summary>
    /// The tween belongs to Now, so that Open, which ends Now, also stops a burying that is half
    /// done.
    /// </summary>
    public void OnGai() => Now.Own(Tween.Value(imgGai, () => imgGai.Fill, fill => imgGai.Fill = fill, 1, Burying).Kill);

    public void Open()
    {
        // Has to come first: it stops a tween that would close the cover again, and removes the
        // tap of an earlier Open, which would otherwise answer as well.
        Now.End();
        imgGai.Fill = 0;
        Now.OnTap(m_Ctrl.imgIcon, () =>
        {
            // Open sets exactly 0, so the comparison holds. Once the burying has raised Fill, a
            // tap tells nothing.
            if (imgGai.Fill == 0)
                LotteryBoard.Tell(lottery, ShownRid);
        });
    }
}

/// <summary>
/// The show between the tickets and their prizes: the pits are buried and shuffled, miners come out, dig where the server says,
/// and throw what they find onto the table. It can be ended at any moment.
/// </summary>
public sealed class MinerDraw(UINewLotteryCtrl mine, IReadOnlyList<UINewLotteryItemScreen> cells)
{
    /// <summary>
    /// The pit to dig in when the answer brings no prize.
    /// </summary>
    private const long LuckyCell = 1010;
    private const float Digging = 4, Carrying = 4, DanceStep = 2, LongestWalk = 10, Elbow = 0.3f;

    /// <summary>
    /// Outlives the single show: End empties it and the next Begin fills it again.
    /// </summary>
    private readonly Scope _run = new();
    private readonly List<KuangGongCtrl> _miners = [];
    /// <summary>
    /// Null means not answered yet, an empty list means answered without prizes. Wander waits on
    /// the first, Play leaves out Deliver on the second.
    /// </summary>
    private List<LotteryRewardInfo>? _prizes;

    /// <summary>
    /// The callback done runs after the last scene, and not when End breaks off the show before.
    /// Prizes given to Answer before this call are lost, as End sets them to null.
    /// </summary>
    public void Begin(int miners, Action<List<LotteryRewardInfo>> done)
    {
        End();
        _run.Own(mine.Run(Play(miners, done)).Stop);
    }

    public void Answer(List<LotteryRewardInfo> prizes) => _prizes = prizes;

    /// <summary>Sends everybody home and opens the pits.</summary>
    public void End()
    {
        _run.End();
        _miners.Clear();
        _prizes = null;
        foreach (var cell in cells)
        {
            // A show broken off during the shuffle has left the pits hidden.
            cell.OnShowOrClose(true);
            cell.Open();
        }
    }

    private IEnumerator Play(int number, Action<List<LotteryRewardInfo>> done)
    {
        yield return Shuffle();
        yield return ComeOut(number);
        if (number > 1)
            yield return Dance();
        // Several miners have danced already and wander only if the answer is late; a lone one
        // takes a few walks in any case.
        yield return Wander(number > 1 ? 0 : Rng.Int(2, 5));
        yield return Dig();
        if (_prizes!.Count > 0)
            yield return Deliver();
        foreach (var cell in cells)
            cell.Open();
        done(_prizes);
    }

    /// <summary>The covers fly to other pits and take their prizes along.</summary>
    private IEnumerator Shuffle()
    {
        const float flight = 1;
        foreach (var cell in cells)
            cell.OnGai();
        // Burying takes one second, so the pits lie closed for another before the covers fly.
        yield return Wait.Seconds(2);
        // Copied into a list before any pit changes. Read lazily, a pit already overwritten would
        // pass on its new prize instead of its old one.
        var old = cells.Select(cell => (cell.lottery, cell.imgGai.Sprite)).ToList();
        // A random order of the same pits, so no prize is lost or doubled. With pits A, B, C and
        // goals C, A, B, the prize of A goes to C, that of B to A and that of C to B.
        var goals = cells.OrderBy(_ => Rng.Int(0, int.MaxValue)).ToList();
        // A scope of its own, because the covers go when they have landed, long before _run ends.
        // _run owns its End for a show that stops earlier.
        var covers = new Scope();
        _run.Own(covers.End);
        foreach (var (cell, goal) in cells.Zip(goals))
        {
            var cover = covers.Copy(mine.imgIcon, mine.trans);
            cover.Sprite = cell.imgGai.Sprite;
            cover.Node.Position = cell.Place;
            cover.SetActiveEx(true);
            cell.OnShowOrClose(false);
            Tween.Move(cover.Node, goal.Place, flight);
        }

        yield return Wait.Seconds(flight);
        // The real pits reappear closed beneath the copies before these are removed, which leaves
        // no gap in the picture.
        foreach (var (goal, (row, cover)) in goals.Zip(old))
            goal.UpdataItem(row, cover);
        covers.End();
    }

    private IEnumerator ComeOut(int number)
    {
        mine.imgZhe.SetActiveEx(true);
        var ways = new List<Routine>();
        for (var i = 0; i < number; i++)
        {
            var miner = _run.Copy(mine.kuangGong, mine.kuangGong.Node.Parent!);
            miner.Node.Index = 0;                                          // behind the heap that he climbs over
            miner.SetActiveEx(true);
            _miners.Add(miner);
            // Several miners get a place each, so mine.transforms needs at least as many entries
            // as there are miners. A lone one gets null and stays where he has climbed out.
            ways.Add(mine.Run(Climb(miner, number > 1 ? mine.transforms[i] : null)));
            _run.Own(ways[^1].Stop);
            if (number > 1)
                yield return Wait.Seconds(0.5f);
        }

        // The climbs overlap, so this waits for the slowest.
        foreach (var way in ways)
            yield return way;
        mine.imgZhe.SetActiveEx(false);
    }

    private static IEnumerator Climb(KuangGongCtrl miner, Node? place)
    {
        yield return Wait.Seconds(1);
        LotterySound.Play("cjj_stand");
        Tween.MoveAxis(miner.Node, 'y', 95, 0.6f, local: true);
        yield return Wait.Seconds(0.6f);
        Tween.MoveAxis(miner.Node, 'y', 80, 0.2f, local: true);
        yield return Wait.Seconds(0.2f);
        miner.Node.Index = miner.Node.Parent!.Children.Count - 1;
        if (place == null)
            yield break;
        miner.OnKuangGongStartMove();
        miner.OnKuangGongMove(place.Position);
        while (miner.IsBusy)
            yield return null;
    }

    private IEnumerator Dance()
    {
        Sound("cjj_5kai");
        _miners.ForEach(miner => miner.OnKuangGouDance());
        for (var step = 1; step <= 2; step++)
        {
            yield return Wait.Seconds(DanceStep);
            // Miner i moves on by one place per step: with five places, the miner of place 4 goes
            // to 0 and then to 1. Each step is a pause of 2 seconds and a move of 2, so the dance
            // lasts 8.
            foreach (var (i, miner) in _miners.Index())
                Tween.Move(miner.Node, mine.transforms[(i + step) % mine.transforms.Count].Position, DanceStep);
            yield return Wait.Seconds(DanceStep);
        }
    }

    /// <summary>Here and there, until it is known where to dig.</summary>
    private IEnumerator Wander(int times)
    {
        var steps = Sound("cjj_waik1", loop: true);
        _miners.ForEach(miner => miner.OnKuangGongStartMove());
        // The counter may fall below zero while the answer is missing. From 3, an early answer
        // gives three walks and one that comes during the fifth gives five; from 0, an answer
        // already there gives none.
        for (; times > 0 || _prizes == null; times--)
        {
            _miners.ForEach(miner => miner.OnKuangGongMove(cells[Rng.Int(0, cells.Count)].Place));
            while (_miners.Exists(miner => miner.IsBusy))
                yield return null;
            yield return Wait.Seconds(0.5f);
        }

        steps();
    }

    private IEnumerator Dig()
    {
        // Wander has returned, so _prizes is set. Five miners and three prizes give three pits,
        // and Zip leaves the other two miners standing; no prize at all gives the one pit of
        // LuckyCell.
        var pits = _prizes!.Take(_miners.Count).Select(prize => PitOf(prize.targetId)).DefaultIfEmpty(PitOf(LuckyCell)).ToList();
        foreach (var (i, (miner, pit)) in _miners.Zip(pits).Index())
        {
            // Those who dig in one pit stand side by side.
            var (among, all) = (pits.Take(i + 1).Count(other => other == pit), pits.Count(other => other == pit));
            // The offsets are centred on the pit: one miner gets 0, two get -0.3 and 0.3, three
            // get -0.6, 0 and 0.6.
            miner.OnKuangGongFiveMove(pit.Place + new Vector3(Elbow * (2 * among - all - 1), 0, 0));
        }

        // After ten seconds the digging starts even if somebody is still on the way.
        for (var until = Clock.Time + LongestWalk; Clock.Time < until && _miners.Exists(miner => miner.IsBusy);)
            yield return null;

        var work = new Scope();
        _run.Own(work.End);
        work.Own(Sound("cjj_bit", loop: true));                            // for all: five at once would be five times as loud
        foreach (var (miner, pit) in _miners.Zip(pits))
        {
            miner.OnKuangFongWa();
            if (SpriteSlots.Decorate(mine.transLieKai, "uispr_choujiangliekai") is not { } dust)
                continue;
            dust.Position = pit.Place;
            work.Own(dust.Destroy);
        }

        yield return Wait.Seconds(Digging);
        work.End();
        // Stops at the shortest of the three lists. Without prizes nobody lifts anything and no
        // pit opens here; Play opens them afterwards.
        foreach (var (miner, pit, prize) in _miners.Zip(pits, _prizes!))
        {
            pit.Open();
            LotterySound.Play("cjj_put");
            miner.OnKuangGongJuQi(LotteryBoard.IconOf(prize));
        }

        foreach (var more in _prizes!.Skip(_miners.Count))                 // a full luck has more than one can carry
            PitOf(more.targetId).Open();

        while (_miners.Exists(miner => miner.IsBusy))
            yield return null;
    }

    private IEnumerator Deliver()
    {
        const float above = 1.2f;
        var steps = Sound("cjj_waik1", loop: true);
        var carriers = _miners.Take(_prizes!.Count).ToList();
        foreach (var (miner, gift) in carriers.Zip(mine.imgGifts))
        {
            miner.OnKuangGongJuMove();
            Tween.Move(miner.Node, gift.Node.Position + new Vector3(0, above, 0), Carrying);
        }

        // As long as the move, so the steps fall silent on arrival.
        yield return Wait.Seconds(Carrying);
        steps();
        foreach (var (i, miner) in carriers.Index())
        {
            LotterySound.Play($"cjj_push{i}");
            miner.OnKuangGongDiu();
        }

        while (carriers.Exists(miner => miner.IsBusy))
            yield return null;
    }

    /// <summary>A prize that no pit shows comes out of the middle one.</summary>
    private UINewLotteryItemScreen PitOf(long row) => cells.FirstOrDefault(cell => cell.lottery.ID == row) ?? cells[cells.Count / 2];

    /// <summary>Plays until the show or the caller ends it.</summary>
    private Action Sound(string name, bool loop = false)
    {
        var id = LotterySound.Play(name, loop);
        _run.Own(() => LotterySound.Stop(id));
        return () => LotterySound.Stop(id);
    }
}
