namespace Quillet.Game;

// This part animates chains of catches: a caught butterfly reveals letters, and butterflies on these letters are caught too. The result is already saved
// when the animation begins. The letter wheel is locked until it ends.
public partial class ButterFlyGame
{
    private const float TakeOffDuration = 0.45f, TakeOffInterval = 0.35f, LightDuration = 0.5f, PauseBeforeFlight = 0.9f;
    private const float FlightDuration = 1, FlightInterval = 0.18f;

    /// <summary>Letters that a hint has revealed while a chain of catches was animated. Butterflies on these letters are caught after the animation.</summary>
    private readonly List<Cell> cellsShownDuringChain = [];

    private bool isChainRunning;

    /// <summary>Called when the player or a hint has revealed letters. Catches the butterflies on these letters, which then reveal more letters.</summary>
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

    /// <summary>Catches the butterflies on revealed cells. They reveal more cells, whose butterflies are caught too. Returns all catches.</summary>
    private List<Catch> CatchButterflies(List<Cell> cells)
    {
        // After a multi-letter hint, ButterflyRate has its maximum. Then every caught butterfly is certain to reveal another one.
        var isCertain = gameLevelData.ButterflyRate == GameLevelData.CertainButterflyRate;
        gameLevelData.ResetButterflyRate();
        return rules.Reveal(cells.ConvertAll(cell => spotsByCell[cell]), isCertain);
    }

    /// <summary>
    /// Counts the words and points for revealed letters. Letters that butterflies reveal count at once, although they only appear during the animation.
    /// </summary>
    private void CountLetters(List<Cell> cells, List<Catch> chain)
    {
        var cellsFromButterflies = chain.SelectMany(static caught => caught.RevealedSpots).Select(spot => cellsBySpot[spot]).ToList();
        foreach (var cell in cellsFromButterflies) cell.SetHintShown();
        base.NewFindCellOperation([.. cells, .. cellsFromButterflies]);
    }

    /// <param name="newSpots">The places where new butterflies land after the animation.</param>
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
    /// Animates the caught butterflies. Each sends light to the letters that it reveals, and then the butterflies on these letters take off. In the end, all
    /// butterflies fly to the counter.
    /// </summary>
    private IEnumerator<Wait> AnimateCatches(List<Catch> chain)
    {
        var butterflies = chain.ConvertAll(caught => RemoveFromCell(cellsBySpot[caught.Spot]));
        butterflyCatchedList.AddRange(butterflies);
        var takeOffsDuration = StartTakeOffs(chain, butterflies);
        yield return Wait.Seconds(takeOffsDuration + LightDuration + PauseBeforeFlight);
        if (PendingTutorial is { ExplainsChains: true })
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

    /// <summary>Removes the butterfly that sits on a cell, and returns it.</summary>
    private ButterFly RemoveFromCell(Cell cell)
    {
        // A butterfly can be caught before it has flown to its cell. Then it doesn't exist yet, and is created here.
        var butterfly = cell.butterFly ?? CreateOnCell(cell);
        cell.butterFly = null;
        return butterfly;
    }

    /// <summary>Lets each butterfly take off at the right time. Returns the number of seconds until all of them have taken off.</summary>
    private float StartTakeOffs(List<Catch> chain, List<ButterFly> butterflies)
    {
        // For each caught butterfly, the number of seconds until it has taken off.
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

    /// <summary>Lets a light fly from a butterfly to a cell. When the light arrives, the cell shows its letter.</summary>
    private IEnumerator<Wait> SendLight(Vec2 from, Cell cell)
    {
        var light = FlightLayer.Add(CellEffects.CreateSparklingTrail());
        light.WorldPosition = from;
        var end = cell.Node.WorldPosition;
        yield return Wait.For(light.FollowPathInWorld([CUtils.GetMiddlePoint(from, end, 0.5f), end], LightDuration).Ease(Ease.QuadInOut));
        Sound.Instance?.Play(Sound.Others.Butterfly_Hint, 1);
        cell.Animate(end, 0);
        ((Particles)light).Rate = 0;
        // Waits until the last sparks have faded out.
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
    /// Called when all caught butterflies have reached the counter. If a hint has revealed more letters since, their butterflies are caught next. Otherwise
    /// the letter wheel is unlocked, or more moves are offered.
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
            ContinueLevelTutorial();
        }
    }
}
