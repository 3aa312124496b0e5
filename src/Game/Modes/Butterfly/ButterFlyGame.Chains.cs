namespace Quillet.Game;

// Chains of catches: revealed letters start a chain, and when its animation has ended, the letter wheel is unlocked again. The animation only shows what
// is saved already. The rules, and the cell of each spot, are in ButterFlyGame.cs.
public partial class ButterFlyGame
{
    private const float TakeOffDuration = 0.45f, TakeOffInterval = 0.35f, LightDuration = 0.5f, PauseBeforeFlight = 0.9f;
    private const float FlightDuration = 1, FlightInterval = 0.18f;

    /// <summary>Letters that a hint has revealed during a chain. Butterflies on them are caught when the chain has ended.</summary>
    private readonly List<Cell> cellsShownDuringChain = [];

    private bool isChainRunning;

    /// <summary>Called after the player or a hint has revealed letters. Catches the butterflies on them, with the chain that follows.</summary>
    public override void NewFindCellOperation(List<Cell> cells)
    {
        if (isChainRunning)
        {
            cellsShownDuringChain.AddRange(cells);
            return;
        }
        var chain = CatchButterflies(cells);
        var newSpots = chain.Count > 0 && !rules.IsWon ? rules.Refill() : [];
        CountLetters(cells, chain);
        if (chain.Count > 0) Level.LastLevelButterflyCatchedCount = catchedCount;
        ButterfliesLeft = Target - catchedCount;
        if (rules.IsWon) GameComplete();
        else if (rules.IsLost) LoseLevel();
        isChainRunning = true;
        SetCantCtrl();
        StartCoroutine(AnimateChain(chain, newSpots));
    }

    /// <summary>Catches the butterflies on revealed cells, and those that are revealed by this. Returns the whole chain.</summary>
    private List<Catch> CatchButterflies(List<Cell> cells)
    {
        // The multi-letter hint sets the highest rate, so that every catch reveals another butterfly.
        var isCertain = gameLevelData.ButterflyRate == int.MaxValue;
        gameLevelData.ResetButterflyRate();
        return rules.Reveal(cells.ConvertAll(cell => spotsByCell[cell]), isCertain);
    }

    /// <summary>
    /// Counts the revealed letters, with their words and points. Letters that butterflies reveal count at once, too, although they appear later.
    /// </summary>
    private void CountLetters(List<Cell> cells, List<Catch> chain)
    {
        var cellsFromButterflies = chain.SelectMany(static caught => caught.RevealedSpots).Select(spot => cellsBySpot[spot]).ToList();
        foreach (var cell in cellsFromButterflies) cell.SetHintShown();
        base.NewFindCellOperation([.. cells, .. cellsFromButterflies]);
    }

    /// <param name="newSpots">Where new butterflies land after the chain.</param>
    private IEnumerator<Wait> AnimateChain(List<Catch> chain, List<Spot> newSpots)
    {
        try
        {
            if (chain.Count > 0) yield return Wait.For(AnimateCatches(chain));
            if (isLevelFinish)
            {
                yield return WaitUntilUncovered;
                if (rules.IsWon) yield return Wait.For(StartCoroutine(Celebrate()));
                else if (rules.IsLost) yield return Wait.For(StartCoroutine(ShowDefeat()));
                yield break;
            }
            yield return Wait.For(FlyInButterflies(newSpots));
        }
        finally
        {
            isChainRunning = false;
            butterflyCatchedList.Clear();
        }
        ResetStatus();
    }

    /// <summary>
    /// Animates the caught butterflies. Each takes off after the butterfly that revealed its letter, and sends light to the letters that it reveals
    /// itself. In the end, all fly to the counter.
    /// </summary>
    private IEnumerator<Wait> AnimateCatches(List<Catch> chain)
    {
        var butterflies = chain.ConvertAll(caught => RemoveFromCell(cellsBySpot[caught.Spot]));
        butterflyCatchedList.AddRange(butterflies);
        var takeOffsDuration = StartTakeOffs(chain, butterflies);
        yield return Wait.Seconds(takeOffsDuration + LightDuration + PauseBeforeFlight);
        if (IsFirstChain)
        {
            yield return Wait.For(ExplainChain(chain));
            rules.RevealMode = WantButterfly.MustHave;
        }
        var previousCount = catchedCount - chain.Count;
        for (var i = 0; i < butterflies.Count; i++)
        {
            StartCoroutine(FlyToCounter(butterflies[i], previousCount + i + 1));
            yield return Wait.Seconds(FlightInterval);
        }
        yield return Wait.Seconds(FlightDuration + 0.1f);
    }

    /// <summary>Returns the butterfly that sat on a cell.</summary>
    private ButterFly RemoveFromCell(Cell cell)
    {
        // The butterfly may not have flown in yet.
        var butterfly = cell.butterFly ?? CreateOnCell(cell);
        cell.butterFly = null;
        return butterfly;
    }

    /// <summary>Schedules the take-off of each butterfly. Returns how many seconds it takes until all have taken off.</summary>
    private float StartTakeOffs(List<Catch> chain, List<ButterFly> butterflies)
    {
        // The moments at which the butterflies have taken off, in seconds from now.
        var takeOffEnds = new Dictionary<Catch, float>();
        foreach (var (caught, butterfly) in chain.Zip(butterflies))
        {
            var start = caught.RevealedBy is { } previous ? takeOffEnds[previous] + LightDuration : takeOffEnds.Count * TakeOffInterval;
            takeOffEnds[caught] = start + TakeOffDuration;
            StartCoroutine(TakeOff(caught, butterfly, start));
        }
        return takeOffEnds.Values.Max();
    }

    private IEnumerator<Wait> TakeOff(Catch caught, ButterFly butterfly, float delay)
    {
        yield return Wait.Seconds(delay);
        Sound.Instance?.Play(Sound.Others.Butterfly_Level_Catching, 1);
        butterfly.TakeOff(FlightLayer, TakeOffDuration);
        yield return Wait.Seconds(TakeOffDuration);
        foreach (var spot in caught.RevealedSpots) StartCoroutine(SendLight(butterfly.Node.WorldPosition, cellsBySpot[spot]));
    }

    /// <summary>Sends a light from a butterfly to a cell, which then shows its letter.</summary>
    private IEnumerator<Wait> SendLight(Vec2 from, Cell cell)
    {
        var light = FlightLayer.Add(CellEffects.CreateSparklingTrail());
        light.WorldPosition = from;
        var end = cell.Node.WorldPosition;
        yield return Wait.For(light.FollowPathInWorld([CUtils.GetMiddlePoint(from, end, 0.5f), end], LightDuration).Ease(Ease.QuadInOut));
        Sound.Instance?.Play(Sound.Others.Butterfly_Hint, 1);
        cell.Animate(end, 0);
        ((Particles)light).Rate = 0;
        // The last sparks fade out.
        yield return Wait.Seconds(0.5f);
        light.Destroy();
    }

    /// <param name="count">The number that the counter shows when the butterfly arrives.</param>
    private IEnumerator<Wait> FlyToCounter(ButterFly butterfly, int count)
    {
        yield return Wait.For(butterfly.FlyTo(Counter.FlightTarget.WorldPosition, FlightDuration, 60));
        Sound.Instance?.Play(Sound.Others.Butterfly_Catch, 1);
        Counter.ShowCaught(count, Target);
        butterfly.Node.FadeTo(0, 0.12f).Then(() =>
        {
            butterfly.Node.Active = false;
            butterflyPool.Recycle(butterfly);
        });
    }

    /// <summary>
    /// Called when a chain has ended. If hints have revealed letters during the chain, these come next. Otherwise the letter wheel is unlocked, or more
    /// moves are offered.
    /// </summary>
    private void ResetStatus()
    {
        if (isLevelFinish) return;
        if (cellsShownDuringChain.Count > 0)
        {
            List<Cell> shownCells = [.. cellsShownDuringChain];
            cellsShownDuringChain.Clear();
            NewFindCellOperation(shownCells);
        }
        else if (rules.NeedsMoves) OnOutOfMoves();
        else
        {
            EnableInput();
            CheckLastWord();
            ContinueLevelLesson();
        }
    }
}
