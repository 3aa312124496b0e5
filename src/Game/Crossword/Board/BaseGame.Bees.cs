namespace Quillet.Game;

// The hint with bees: each bee flies to a missing word, reveals its first hidden letter and puts coins on its other hidden letters.
public partial class BaseGame
{
    /// <summary>Seconds between the starts of two bees.</summary>
    private const float BeeInterval = 0.2f;

    // Seconds for each part of a bee's flight: to the word, past each letter, the dance at the end, and out of the window.
    private const float BeeFlightDuration = 1, BeeLetterDuration = 0.15f, BeeDanceDuration = 0.9f, BeeExitDuration = 0.3f;
    private const float BeeExitX = -600;

    /// <summary>
    /// Offers the player a hint for watching a video, at most once per level and only in some random levels. Returns whether the offer is shown.
    /// </summary>
    private bool OfferBees()
    {
        var mode = PlayMode.Current;
        if (Data.BeeData.Config is not { } config || !CanOfferBees(config)) return false;
        var offeredLevelKey = PrefKeys.BeesOffered + mode.PrefKeySuffix;
        var wasOfferedInThisLevel = UPlayerPrefs.GetInt(offeredLevelKey) == mode.LevelNumber;
        if (wasOfferedInThisLevel || FindWordsForBees().Count < config.BeforeGame_RV_BeeCount) return false;

        var isChosen = Stage.Random.Between(0, 100) < config.BeforeGame_RV_Rate;
        if (!isChosen) return false;
        UPlayerPrefs.SetInt(offeredLevelKey, mode.LevelNumber);
        BeeMgr.showBee = ShowBee;
        DialogController.Instance?.ShowDialog(DialogType.BeeDialog);
        return true;
    }

    /// <summary>Whether the player can be offered a hint for a video: a video is available, and the configured limits allow the offer.</summary>
    private static bool CanOfferBees(BeforeGameConfig_Data config) => PlayMode.Current.OffersBees(config)
        && Ads?.NormalVideoIsAvailable() == true
        && Data.LevelData.CurrentAbsLevel >= config.BeforeGame_RV_BeginLv
        && BeeVideoTmepData.showVideoCnt < config.BeforeGame_RV_MaxTimes
        && BeeVideoTmepData.closeCnt < config.BeforeGame_RV_Limit;

    /// <summary>Returns the words to which bees can fly: those that the player hasn't found yet, and that have no coins or flowers.</summary>
    private List<Word> FindWordsForBees() =>
        wordList.FindAll(static word => !word.isAloneWord && !word.hasFind && !word.cellList.Exists(static cell => cell.hasFlower));

    /// <summary>Sends the bees. Called after the player has watched the video.</summary>
    public void ShowBee()
    {
        if (ActiveInHierarchy && !isLevelFinish) StartCoroutine(SendBees());
        BQAnalyReport.RewardADFunnel("video_play_complete");
    }

    /// <summary>
    /// Reveals letters and places coins, then animates the bees. The result is saved before the animation, so a player who leaves loses nothing.
    /// </summary>
    private IEnumerator<Wait> SendBees()
    {
        var words = ChooseWordsForBees();
        if (words.Count == 0 || BeeMgr.Instance is not { } hive) yield break;

        BQAnalyReport.HintConsumeNew(GetCheckoutSchedule(), 0, Const.BeeHintUsed, GetButterflySchedule(), words.Count);
        Parts.InputCover.Active = true;
        try
        {
            var revealedCells = words.ConvertAll(RevealFirstHiddenLetter);
            PlaceCoins(words);
            SaveLevelProgress();

            var hasHiveArrived = false;
            hive.SlideInOut(words.Count, onAppeared: () => hasHiveArrived = true, onDisappeared: null);
            yield return Wait.Until(() => hasHiveArrived);
            var flights = new List<Coroutine>();
            for (var i = 0; i < words.Count; i++)
            {
                var bee = hive.ReleaseBee();
                flights.Add(StartCoroutine(FlyAlong(words[i], revealedCells[i], bee, delay: i * BeeInterval)));
            }
            foreach (var flight in flights) yield return Wait.For(flight);
            // The revealed letters may have completed some words.
            NewFindCellOperation([.. revealedCells.OfType<Cell>()]);
        }
        finally
        {
            Parts.InputCover.Active = isLevelFinish;
        }
    }

    /// <summary>Returns a random missing word for each bee.</summary>
    private List<Word> ChooseWordsForBees()
    {
        var words = FindWordsForBees();
        words.Shuffle();
        var beeCount = Data.BeeData.Config?.BeforeGame_RV_BeeCount ?? 0;
        return [.. words.Take(beeCount)];
    }

    /// <summary>
    /// Reveals a word's first hidden letter and returns its cell. Returns null if another bee has already revealed the word's last hidden letter.
    /// </summary>
    private static Cell? RevealFirstHiddenLetter(Word word)
    {
        var cell = word.cellList.Find(static cell => !cell.isShown);
        cell?.SetHintShown();
        return cell;
    }

    /// <summary>Puts a coin on each hidden letter of the words.</summary>
    private static void PlaceCoins(List<Word> words)
    {
        foreach (var cell in words.SelectMany(static word => word.cellList))
            if (!cell.isShown) cell.isCoin = true;
    }

    /// <summary>Animates a bee that flies along a word. The revealed letter and the coins appear as the bee passes them.</summary>
    /// <param name="revealedCell">The cell whose letter the bee reveals.</param>
    private IEnumerator<Wait> FlyAlong(Word word, Cell? revealedCell, Node bee, float delay)
    {
        var cells = word.cellList;
        yield return Wait.Seconds(delay);
        Sound.Instance?.Play(Sound.Others.CoinWord, 1);
        yield return Wait.For(bee.MoveInWorldTo(cells[^1].Node.WorldPosition, BeeFlightDuration).Ease(Ease.CubicOut));
        bee.MoveInWorldTo(cells[0].Node.WorldPosition, BeeLetterDuration * cells.Count).Ease(Ease.Linear);
        for (var i = cells.Count - 1; i >= 0; i--)
        {
            var cell = cells[i];
            if (cell == revealedCell) ShowRevealed(cell, bee);
            else if (cell.isCoin) cell.ShowCoin(delayPerLetter: 0, startDelay: 0);
            yield return Wait.Seconds(BeeLetterDuration);
        }
        bee.Get<Animator>()!.Play("hint");
        yield return Wait.Seconds(BeeDanceDuration);
        yield return Wait.For(bee.MoveTo((BeeExitX, bee.Y), BeeExitDuration).Ease(Ease.QuadIn));
        ObjectPool.Instance.BeeFlyPool.Recycle(bee);
    }

    private void ShowRevealed(Cell cell, Node bee)
    {
        cell.ShowHint(bee, HintType.SpecificHint);
        Parts.ShownCells.Add(cell.Node);
        Sound.Instance?.Play(Sound.Others.SpecificHint, 1);
    }
}
