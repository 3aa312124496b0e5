namespace Quillet.Game;

/// <summary>
/// The hint with bees, which the player gets for watching a video. Each bee flies to a missing word, reveals its first hidden letter and puts coins on
/// its other hidden letters.
/// </summary>
public sealed class BeeHint(BaseGame board)
{
    /// <summary>Seconds between the starts of two bees.</summary>
    private const float BeeInterval = 0.2f;

    // Seconds for each part of a bee's flight: to the word, past each letter, the dance at the end, and out of the window.
    private const float FlightDuration = 1;
    private const float LetterDuration = 0.15f;
    private const float DanceDuration = 0.9f;
    private const float ExitDuration = 0.3f;
    private const float ExitX = -600;

    private static BeforeGameConfig_Data? Config => Data.BeeData.Config;

    /// <summary>Offers the hint at most once per level, and only in some random levels. Returns whether the offer is shown.</summary>
    public bool TryOffer()
    {
        if (Config is not { } config || !CanOffer(config)) return false;
        var mode = PlayMode.Current;
        var offeredLevelKey = PrefKeys.BeesOffered + mode.PrefKeySuffix;
        var wasOfferedInThisLevel = UPlayerPrefs.GetInt(offeredLevelKey) == mode.LevelNumber;
        if (wasOfferedInThisLevel || FindWords().Count < config.BeforeGame_RV_BeeCount) return false;

        var drawnNumber = Stage.Random.Between(0, 100);
        KeelLog.Log.Info($"BeeMgr  showAdProbabily  need={config.BeforeGame_RV_Rate}  my={drawnNumber}");
        if (drawnNumber >= config.BeforeGame_RV_Rate) return false;
        UPlayerPrefs.SetInt(offeredLevelKey, mode.LevelNumber);
        BeeMgr.showBee = board.ShowBee;
        DialogController.Instance?.ShowDialog(DialogType.BeeDialog);
        return true;
    }

    /// <summary>Sends the bees, unless the level has ended. Called after the player has watched the video.</summary>
    public void Send()
    {
        if (board.ActiveInHierarchy && !board.IsGameFinish()) board.StartCoroutine(SendBees());
        BQAnalyReport.RewardADFunnel("video_play_complete");
    }

    /// <summary>Whether a video is available, and the configured limits allow the offer.</summary>
    private static bool CanOffer(BeforeGameConfig_Data config) => PlayMode.Current.OffersBees(config)
        && AppFacade.Instance.GetAdManager.OrNull()?.NormalVideoIsAvailable() == true
        && Data.LevelData.CurrentAbsLevel >= config.BeforeGame_RV_BeginLv
        && BeeVideoTmepData.showVideoCnt < config.BeforeGame_RV_MaxTimes
        && BeeVideoTmepData.closeCnt < config.BeforeGame_RV_Limit;

    /// <summary>Returns the words to which bees can fly: those that the player hasn't found yet, and that have no coins or flowers.</summary>
    private List<Word> FindWords() =>
        board.wordList.FindAll(static word => !word.isAloneWord && !word.hasFind && !word.cellList.Exists(static cell => cell.hasFlower));

    /// <summary>Returns a random missing word for each bee.</summary>
    private List<Word> ChooseWords()
    {
        var words = FindWords();
        words.Shuffle();
        return [.. words.Take(Config?.BeforeGame_RV_BeeCount ?? 0)];
    }

    /// <summary>
    /// Reveals letters and places coins, then animates the bees. The result is saved before the animation, so a player who leaves loses nothing.
    /// </summary>
    private IEnumerator<Wait> SendBees()
    {
        var words = ChooseWords();
        if (words.Count == 0 || BeeMgr.Instance is not { } hive) yield break;

        BQAnalyReport.HintConsumeNew(board.GetCheckoutSchedule(), 0, Const.BeeHintUsed, board.GetButterflySchedule(), words.Count);
        board.Parts.InputCover.Active = true;
        try
        {
            var revealedCells = words.ConvertAll(RevealFirstHiddenLetter);
            PlaceCoins(words);
            board.SaveLevelProgress();

            var hasHiveArrived = false;
            hive.SlideInOut(words.Count, onAppeared: () => hasHiveArrived = true);
            yield return Wait.Until(() => hasHiveArrived);
            var flights = new List<Coroutine>();
            for (var i = 0; i < words.Count; i++)
            {
                var bee = hive.ReleaseBee();
                flights.Add(board.StartCoroutine(FlyAlong(words[i], revealedCells[i], bee, delay: i * BeeInterval)));
            }
            foreach (var flight in flights) yield return Wait.For(flight);
            // The revealed letters may have completed some words.
            board.NewFindCellOperation([.. revealedCells.OfType<Cell>()]);
        }
        finally
        {
            board.Parts.InputCover.Active = board.IsGameFinish();
        }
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
    private IEnumerator<Wait> FlyAlong(Word word, Cell? revealedCell, Node bee, float delay)
    {
        var cells = word.cellList;
        yield return Wait.Seconds(delay);
        Sound.Instance?.Play(Sound.Others.CoinWord, 1);
        yield return Wait.For(bee.MoveInWorldTo(cells[^1].Node.WorldPosition, FlightDuration).Ease(Ease.CubicOut));
        bee.MoveInWorldTo(cells[0].Node.WorldPosition, LetterDuration * cells.Count).Ease(Ease.Linear);
        for (var i = cells.Count - 1; i >= 0; i--)
        {
            var cell = cells[i];
            if (cell == revealedCell) ShowRevealedLetter(cell, bee);
            else if (cell.isCoin) cell.ShowCoin(delayPerLetter: 0, startDelay: 0);
            yield return Wait.Seconds(LetterDuration);
        }
        bee.Get<Animator>()!.Play(BeeMgr.DanceClip);
        yield return Wait.Seconds(DanceDuration);
        yield return Wait.For(bee.MoveTo((ExitX, bee.Y), ExitDuration).Ease(Ease.QuadIn));
        ObjectPool.Instance.BeeFlyPool.Recycle(bee);
    }

    private void ShowRevealedLetter(Cell cell, Node bee)
    {
        cell.ShowHint(bee, HintType.SpecificHint);
        board.Parts.ShownCells.Add(cell.Node);
        Sound.Instance?.Play(Sound.Others.SpecificHint, 1);
    }
}
