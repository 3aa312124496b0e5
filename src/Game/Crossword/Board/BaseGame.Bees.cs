namespace Quillet.Game;

// The bee hint: each bee visits a word, reveals its first hidden letter and leaves coins on the others.
public partial class BaseGame
{
    /// <summary>Between the departures of two bees.</summary>
    private const float BeeInterval = 0.2f;

    // The steps of a bee's flight: to the word, along each of its letters, the dance at the end, and out of the window.
    private const float BeeFlightDuration = 1, BeeLetterDuration = 0.15f, BeeDanceDuration = 0.9f, BeeExitDuration = 0.3f;
    private const float BeeExitX = -600;

    /// <summary>
    /// Offers bees for watching a video, at most once per level and only in a random share of the levels, as configured. Returns whether the
    /// offer is shown.
    /// </summary>
    private bool OfferBees()
    {
        var level = PlayMode.Current.LevelNumber;
        var offeredLevelKey = PrefKeys.BeesOffered + PlayMode.Current.PrefKeySuffix;
        if (Data.BeeData.Config is not { } config || !PlayMode.Current.OffersBees(config) || Ads?.NormalVideoIsAvailable() != true) return false;
        if (Data.LevelData.CurrentAbsLevel < config.BeforeGame_RV_BeginLv || UPlayerPrefs.GetInt(offeredLevelKey) == level) return false;
        if (BeeVideoTmepData.showVideoCnt >= config.BeforeGame_RV_MaxTimes || BeeVideoTmepData.closeCnt >= config.BeforeGame_RV_Limit) return false;
        if (FindWordsForBees().Count < config.BeforeGame_RV_BeeCount) return false;
        if (Stage.Random.Between(0, 100) >= config.BeforeGame_RV_Rate) return false;
        UPlayerPrefs.SetInt(offeredLevelKey, level);
        BeeMgr.showBee = ShowBee;
        DialogController.instance?.ShowDialog(DialogType.BeeDialog);
        return true;
    }

    private List<Word> FindWordsForBees() =>
        wordList.FindAll(static word => !word.isAloneWord && !word.hasFind && !word.cellList.Exists(static cell => cell.hasFlower));

    /// <summary>Sends the bees after the player has watched the video.</summary>
    public void ShowBee()
    {
        if (ActiveInHierarchy && !isLevelFinish) StartCoroutine(UseBee());
        BQAnalyReport.RewardADFunnel("video_play_complete");
    }

    /// <summary>Reveals letters, places coins and saves both before the bees are animated. A player who leaves during the animation loses nothing.</summary>
    private IEnumerator<Wait> UseBee()
    {
        var words = FindWordsForBees();
        words.Shuffle();
        var count = Math.Min(Data.BeeData.Config?.BeforeGame_RV_BeeCount ?? 0, words.Count);
        if (count == 0 || BeeMgr.inst is not { } hive) yield break;
        words.RemoveRange(count, words.Count - count);

        BQAnalyReport.HintConsumeNew(GetCheckoutSchedule(), 0, Const.BeeHintUsed, GetButterflySchedule(), count);
        forbidenCtrlCover.Active = true;
        try
        {
            var letters = words.ConvertAll(RevealFirstHiddenLetter);
            foreach (var cell in words.SelectMany(static word => word.cellList))
                if (!cell.isShown) cell.isCoin = true;
            SaveLevelProgress();

            var hasHiveArrived = false;
            hive.SlideInOut(count, () => hasHiveArrived = true, null);
            yield return Wait.Until(() => hasHiveArrived);
            var flights = words.Select((word, i) => StartCoroutine(FlyAlong(word, letters[i], hive.ReleaseBee(), i * BeeInterval))).ToArray();
            foreach (var flight in flights) yield return Wait.For(flight);
            // The revealed letters may have completed words.
            NewFindCellOperation([.. letters.OfType<Cell>()]);
        }
        finally { forbidenCtrlCover.Active = isLevelFinish; }
    }

    /// <summary>Returns the revealed letter; null if the bee of a crossing word has just revealed the last hidden one.</summary>
    private static Cell? RevealFirstHiddenLetter(Word word)
    {
        var letter = word.cellList.Find(static cell => !cell.isShown);
        letter?.SetHintShown();
        return letter;
    }

    /// <summary>Animates a bee that flies over a word from its last to its first letter, and shows the letter and the coins as it passes.</summary>
    /// <param name="letter">The letter that the bee reveals.</param>
    private IEnumerator<Wait> FlyAlong(Word word, Cell? letter, Node bee, float delay)
    {
        var cells = word.cellList;
        yield return Wait.Seconds(delay);
        Sound.instance?.Play(Sound.Others.CoinWord, 1);
        yield return Wait.For(bee.MoveInWorldTo(cells[^1].Node.WorldPosition, BeeFlightDuration).Ease(Ease.CubicOut));
        bee.MoveInWorldTo(cells[0].Node.WorldPosition, BeeLetterDuration * cells.Count).Ease(Ease.Linear);
        for (var i = cells.Count - 1; i >= 0; i--)
        {
            if (cells[i] == letter) ShowRevealed(cells[i], bee);
            else if (cells[i].isCoin) cells[i].ShowCoin(delay: 0, fixDelay: 0);
            yield return Wait.Seconds(BeeLetterDuration);
        }
        bee.Get<Animator>()!.Play("hint");
        yield return Wait.Seconds(BeeDanceDuration);
        yield return Wait.For(bee.MoveTo((BeeExitX, bee.Y), BeeExitDuration).Ease(Ease.QuadIn));
        ObjectPool.instance.BeeFlyPool.Recycle(bee);
    }

    private void ShowRevealed(Cell letter, Node bee)
    {
        letter.ShowHint(bee, HintType.SpecificHint);
        cellShowTrans.Add(letter.Node);
        Sound.instance?.Play(Sound.Others.SpecificHint, 1);
    }
}
