/*
 * Turns newly shown letters into caught butterflies and animates the result. NewFindCellOperation
 * settles the outcome first: it gets the chain of catches from the meadow, hands in the letters
 * that they reveal, and ends the level if it is won or lost. Then it starts Play, which runs the
 * flights through Fly, Catch, SendLight and GoHome. If the level goes on, Play ends in
 * ResetStatus, which handles letters queued meanwhile, a lack of moves, or the return of control.
 */
namespace Quillet.Game;

// A race, from the first wing that opens until the wheel is free again. All that it brings is known and written by then.
public partial class ButterFlyGame
{
    private const float OpenTime = 0.45f, LaterTime = 0.35f, MarkTime = 0.5f, LookTime = 0.9f, HomeTime = 1, HomeInterval = 0.18f;

    /// <summary>
    /// Cells handed in while racing is true. ResetStatus takes them as one batch.
    /// </summary>
    private readonly List<Cell> shownMeanwhile = [];
    private bool racing;

    public override void NewFindCellOperation(List<Cell> cells)
    {
        // A hint came while butterflies are still in the air; its letters count when they have landed.
        if (racing)
        {
            shownMeanwhile.AddRange(cells);
            return;
        }
        // Must be read before the rate is reset.
        var certain = gameLevelData.ButterflyRate == int.MaxValue;
        gameLevelData.ResetButterflyRate();
        var race = meadow.Reveal(cells.ConvertAll(cell => spots[cell]), certain);
        var fresh = race.Count > 0 && !meadow.IsWon ? meadow.Refill() : [];
        // Letters that butterflies will bring are found words already, and their points are the player's.
        var brought = race.SelectMany(static one => one.RevealedSpots).Select(spot => this.cells[spot]).ToList();
        foreach (var cell in brought) cell.SetHintShown();
        base.NewFindCellOperation([.. cells, .. brought]);
        if (race.Count > 0) Level.LastLevelButterflyCatchedCount = catchedCount;
        leftbutterfly = target - catchedCount;
        if (meadow.IsWon) GameComplete();
        else if (meadow.IsLost) LoseAll();
        racing = true;
        SetCantCtrl();
        StartCoroutine(Play(race, fresh));
    }

    private IEnumerator<Wait> Play(List<Catch> race, List<Spot> fresh)
    {
        try
        {
            if (race.Count > 0) yield return Wait.For(Fly(race));
            if (isLevelFinish)
            {
                yield return WaitUntilUncovered;
                if (meadow.IsWon) yield return Wait.For(StartCoroutine(Celebrate()));
                else if (meadow.IsLost) yield return Wait.For(StartCoroutine(ShowDefeat()));
                yield break;
            }
            yield return Wait.For(Settle(fresh));
        }
        finally
        {
            // Must be false before ResetStatus, whose call of NewFindCellOperation would otherwise
            // just queue the cells again. On a finished level, yield break still runs this block
            // but skips ResetStatus.
            racing = false;
            butterflyCatchedList.Clear();
        }
        ResetStatus();
    }

    /// <summary>Each opens its wings when its turn comes, sends light to the letters that it shows, and all go home together.</summary>
    private IEnumerator<Wait> Fly(List<Catch> race)
    {
        var starts = new Dictionary<Catch, float>();
        var flying = race.ConvertAll(one => cells[one.Place].butterFly ?? SitDown(cells[one.Place]));
        foreach (var one in race) cells[one.Place].butterFly = null;
        butterflyCatchedList.AddRange(flying);
        foreach (var (one, butterfly) in race.Zip(flying))
        {
            // A revealed butterfly waits until its revealer is open and the light has arrived, so
            // the revealer must come earlier in the race. Example: the first starts at 0 and is
            // open at 0.45; one that it reveals starts at 0.45 + 0.5 = 0.95; a third, revealed by
            // none, starts at 2 * 0.35 = 0.7.
            var start = one.RevealedBy is { } by ? starts[by] + MarkTime : starts.Count * LaterTime;
            starts[one] = start + OpenTime;
            StartCoroutine(Catch(one, butterfly, start));
        }
        // Max throws if there are no entries, so Play calls Fly only for a race with catches.
        yield return Wait.Seconds(starts.Values.Max() + MarkTime + LookTime);
        if (IsFirstChain)
        {
            yield return Wait.For(ExplainChain(race));
            meadow.Wants = WantButterfly.MustHave;
        }
        // catchedCount already includes this race. With 5 caught and a race of 3, the counter
        // shows 3, 4 and 5.
        var before = catchedCount - race.Count;
        for (var i = 0; i < flying.Count; i++)
        {
            StartCoroutine(GoHome(flying[i], before + i + 1));
            yield return Wait.Seconds(HomeInterval);
        }
        // With the last interval, this leaves 1.28 s for the last butterfly, enough for its flight
        // of 1 s and its fade of 0.12 s.
        yield return Wait.Seconds(HomeTime + 0.1f);
    }

    private IEnumerator<Wait> Catch(Catch one, ButterFly butterfly, float delay)
    {
        yield return Wait.Seconds(delay);
        Sound.instance?.Play(Sound.Others.Butterfly_Level_Catching, 1);
        butterfly.TakeOff(Sky, OpenTime);
        yield return Wait.Seconds(OpenTime);
        foreach (var spot in one.RevealedSpots) StartCoroutine(SendLight(butterfly.Node.WorldPosition, cells[spot]));
    }

    /// <summary>A letter travels in it.</summary>
    private IEnumerator<Wait> SendLight(Vec2 from, Cell cell)
    {
        var light = Sky.Add(CellEffects.CreateSparklingTrail());
        light.WorldPosition = from;
        var end = cell.Node.WorldPosition;
        yield return Wait.For(light.FollowPathInWorld([CUtils.GetMiddlePoint(from, end, 0.5f), end], MarkTime).Ease(Ease.QuadInOut));
        Sound.instance?.Play(Sound.Others.Butterfly_Hint, 1);
        cell.Animate(end, 0);
        ((Particles)light).Rate = 0;
        // Leaves time for the particles already in the air before the trail is destroyed.
        yield return Wait.Seconds(0.5f);
        light.Destroy();
    }

    private IEnumerator<Wait> GoHome(ButterFly butterfly, int count)
    {
        yield return Wait.For(butterfly.FlyTo(Counter.FlightTarget.WorldPosition, HomeTime, 60));
        Sound.instance?.Play(Sound.Others.Butterfly_Catch, 1);
        Counter.ShowCaught(count, target);
        butterfly.Node.FadeTo(0, 0.12f).Then(() =>
        {
            butterfly.Node.Active = false;
            butterflies.Recycle(butterfly);
        });
    }

    /// <summary>The race is over: the wheel is free, unless nothing can be done with it.</summary>
    public virtual void ResetStatus()
    {
        if (isLevelFinish) return;
        if (shownMeanwhile.Count > 0)
        {
            // Copied because the queue is emptied before the new run, during which further hints
            // may fill it again.
            List<Cell> shown = [.. shownMeanwhile];
            shownMeanwhile.Clear();
            NewFindCellOperation(shown);
        }
        else if (meadow.NeedsMoves) Fail();
        else
        {
            Open();
            CheckLastWord();
            GoOnTeachingNow();
        }
    }
}
