namespace Quillet.Game;

// Bees: each visits a word, shows its first letter and leaves coins on the others.
public partial class BaseGame
{
    private const float BeeInterval = 0.2f, BeeFlightTime = 1, BeeStep = 0.15f, BeeDance = 0.9f, BeeLeaveTime = 0.3f;
    private const float BeeExit = -600;

    /// <summary>Offers bees for a video now and then, in levels that are new to the player, and once in each.</summary>
    private bool OfferBees()
    {
        var (level, offered) = (PlayMode.Current.LevelNumber, PrefKeys.BeesOffered + PlayMode.Current.PrefKeySuffix);
        if (Data.BeeData.Config is not { } config || !PlayMode.Current.OffersBees(config) || Ads?.NormalVideoIsAvailable() != true) return false;
        if (Data.LevelData.CurrentAbsLevel < config.BeforeGame_RV_BeginLv || UPlayerPrefs.GetInt(offered) == level) return false;
        if (BeeVideoTmepData.showVideoCnt >= config.BeforeGame_RV_MaxTimes || BeeVideoTmepData.closeCnt >= config.BeforeGame_RV_Limit) return false;
        if (WordsForBees().Count < config.BeforeGame_RV_BeeCount) return false;
        if (Stage.Random.Between(0, 100) >= config.BeforeGame_RV_Rate) return false;
        UPlayerPrefs.SetInt(offered, level);
        BeeMgr.showBee = ShowBee;
        DialogController.instance?.ShowDialog(DialogType.BeeDialog);
        return true;
    }

    private List<Word> WordsForBees() =>
        wordList.FindAll(static word => !word.isAloneWord && !word.hasFind && !word.cellList.Exists(static cell => cell.hasFlower));

    /// <summary>The video was watched.</summary>
    public void ShowBee()
    {
        if (ActiveInHierarchy && !isLevelFinish) StartCoroutine(UseBee());
        BQAnalyReport.RewardADFunnel("video_play_complete");
    }

    /// <summary>What they bring is the player's before they set off.</summary>
    private IEnumerator<Wait> UseBee()
    {
        var words = WordsForBees();
        words.Shuffle();
        var count = Math.Min(Data.BeeData.Config?.BeforeGame_RV_BeeCount ?? 0, words.Count);
        if (count == 0 || BeeMgr.inst is not { } hive) yield break;
        words.RemoveRange(count, words.Count - count);

        BQAnalyReport.HintConsumeNew(GetCheckoutSchedule(), 0, Const.BeeHintUsed, GetButterflySchedule(), count);
        forbidenCtrlCover.Active = true;
        try
        {
            var letters = words.ConvertAll(TakeLetter);
            foreach (var cell in words.SelectMany(static word => word.cellList))
                if (!cell.isShown) cell.isCoin = true;
            SaveLevelProgress();

            var arrived = false;
            hive.SlideInOut(count, () => arrived = true, null);
            yield return Wait.Until(() => arrived);
            var flights = words.Select((word, i) => StartCoroutine(Fly(hive.ReleaseBee(), word, letters[i], i * BeeInterval))).ToArray();
            foreach (var flight in flights) yield return Wait.For(flight);
            // Their letters may have completed words.
            NewFindCellOperation([.. letters.OfType<Cell>()]);
        }
        finally { forbidenCtrlCover.Active = isLevelFinish; }
    }

    /// <summary>The first that is hidden; none if another bee has just taken the last one.</summary>
    private static Cell? TakeLetter(Word word)
    {
        var letter = word.cellList.Find(static cell => !cell.isShown);
        letter?.SetHintShown();
        return letter;
    }

    /// <summary>From the end of the word to its first letter.</summary>
    private IEnumerator<Wait> Fly(Node bee, Word word, Cell? letter, float delay)
    {
        var cells = word.cellList;
        yield return Wait.Seconds(delay);
        Sound.instance?.Play(Sound.Others.CoinWord, 1);
        yield return Wait.For(bee.MoveInWorldTo(cells[^1].Node.WorldPosition, BeeFlightTime).Ease(Ease.CubicOut));
        bee.MoveInWorldTo(cells[0].Node.WorldPosition, BeeStep * cells.Count).Ease(Ease.Linear);
        for (var i = cells.Count - 1; i >= 0; i--)
        {
            if (cells[i] == letter) Reveal(cells[i], bee);
            else if (cells[i].isCoin) cells[i].ShowCoin(0, 0);
            yield return Wait.Seconds(BeeStep);
        }
        bee.Get<Animator>()!.Play("hint");
        yield return Wait.Seconds(BeeDance);
        yield return Wait.For(bee.MoveTo((BeeExit, bee.Y), BeeLeaveTime).Ease(Ease.QuadIn));
        ObjectPool.instance.BeeFlyPool.Recycle(bee);
    }

    private void Reveal(Cell letter, Node bee)
    {
        letter.ShowHint(bee, HintType.SpecificHint);
        cellShowTrans.Add(letter.Node);
        Sound.instance?.Play(Sound.Others.SpecificHint, 1);
    }
}
