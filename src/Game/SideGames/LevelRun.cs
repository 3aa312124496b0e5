namespace Quillet.Game.SideGames;

/// <summary>
/// One attempt at a level, from its start until the player leaves it. The game reports the result with <see cref="Win"/> or <see cref="Lose"/>. This
/// class then gives the rewards, takes hearts and coins, and opens the next page.
/// </summary>
/// <param name="row">The level's row in the table of levels. Null for an endless game, which has no rewards and costs no heart.</param>
public sealed partial class LevelRun(TileLevelConfig_Data? row)
{
    private enum State { Playing, Lost, Over }

    private State state;

    public TileLevelConfig_Data? LevelConfig => row;
    public int Level => row?.Id ?? 0;
    public SideGame? Game { get; private set; }

    /// <summary>Whether the player had already won this level. Playing it again costs no heart, and brings no reward.</summary>
    public bool IsReplay { get; init; }

    /// <summary>
    /// How long the player has played the level, in seconds. Time in tutorials and on other pages doesn't count, so it can be about a
    /// second in a level that is a tutorial.
    /// </summary>
    public float PlayTime { get; private set; }

    /// <summary>Whether the level is still being played, neither won nor lost.</summary>
    public bool IsPlaying => state == State.Playing;

    /// <summary>What the player still needed to win when the level was lost. Null if the game doesn't provide this.</summary>
    public LossSummary? LossSummary { get; private set; }

    /// <summary>Whether the player can still win the level. This includes a lost level that can be continued.</summary>
    public bool CanContinue => IsPlaying || CanPlayOn;

    /// <summary>Whether the player has enough hearts to restart the level. This needs two: one for the lost attempt, and one for the next.</summary>
    public bool CanRestart => !CostsHeart || HeartManager.Instance.Count > 1;

    private bool CostsHeart => row is not null && !IsReplay;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    /// <summary>Ends the level as won, and gives the player the rewards at once. The animation and the next page follow later.</summary>
    /// <param name="gameAnimation">The last animation of the game. The next page opens after it.</param>
    /// <param name="rewards">The rewards. If null, they are taken from the table of levels.</param>
    public void Win(IEnumerator<Wait>? gameAnimation = null, IReadOnlyList<Prize>? rewards = null)
    {
        if (state != State.Playing) return;
        state = State.Over;
        HeartManager.Instance.IsHeartAtStake = false;
        var prizes = rewards ?? GetRewardsFromTable();
        if (prizes.Count > 0) TilePropManager.Instance.AddProp(prizes);
        // The player already owns the new coins. Leave them out of the displayed coin balance until the next page shows them.
        var hiddenCoins = PageManager.Instance?.Node.AddComponent(CoinFlight.Create(prizes));
        AdditionalGameManager.CountLevel();
        // Whether to show an ad depends on the highest level before this win.
        var isAdDue = Hub.NeedShowInter();
        Hub.LevelFinish(this);
        ReportWin(prizes);
        ResetCounts();
        // The page manager runs this coroutine, so it stops when the player leaves the scene.
        PageManager.Instance?.StartCoroutine(ShowSuccess(gameAnimation, new(prizes), hiddenCoins, isAdDue));
    }

    /// <summary>
    /// Ends the level as lost, and asks the player whether to continue or to give up. The question opens at once, so call this after the last animation.
    /// </summary>
    /// <param name="question">The question for the player.</param>
    /// <param name="tilesLeft">The number of tiles that were left, for reports.</param>
    /// <param name="playOn">Continues the game if the player pays. If null, the player can only give up.</param>
    /// <param name="lossSummary">What the player still needed to win. The page after giving up shows this.</param>
    public void Lose(SlotFullPageMode question, int tilesLeft, Action? playOn = null, LossSummary? lossSummary = null)
    {
        if (state != State.Playing) return;
        state = State.Lost;
        this.playOn = playOn;
        LossSummary = lossSummary;
        Hub.LevelFail(this);
        AdditionalGameManager.CountLevel();
        // After a lost memory game, the player can pay another heart to try again. So take the heart for the lost attempt first.
        if (question == SlotFullPageMode.RepeatPlay) HeartManager.Instance.LoseHeartAtStake();
        OpenQuestion(question, tilesLeft);
        ReportLoss(tilesLeft);
    }

    /// <summary>Ends the level without a win. Usually, this costs the player a heart.</summary>
    public void Leave()
    {
        if (state == State.Over) return;
        var isLost = state == State.Lost;
        state = State.Over;
        HeartManager.Instance.LoseHeartAtStake();
        if (isLost) ReportGiveUp();
        if (!isLost || Game?.KeepsPlayOnCounts != true) ResetCounts();
        if (isLost) PageManager.Instance?.OpenUI("UITileGameFail");
        else Hub.OpenGameStartPage(new());
    }

    /// <summary>
    /// Restarts the level. The player loses the heart for the previous attempt, and needs another one for the new attempt. Returns false if they
    /// have too few.
    /// </summary>
    public bool TryRestart()
    {
        if (!CanRestart) return false;
        if (CostsHeart)
        {
            HeartManager.Instance.LoseHeartAtStake();
            HeartManager.Instance.IsHeartAtStake = true;
        }
        ResetCounts();
        OnRestart();
        return true;
    }

    internal void Begin(SideGame game)
    {
        Game = game;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        if (!game.KeepsPlayOnCounts || IsReplay) ResetCounts();
        TileGameArchive.SetClickNum(0);
        ReportEntry();
    }

    /// <summary>Called when the level starts again on the same page.</summary>
    internal void OnRestart()
    {
        PlayTime = 0;
        BQAnalyReport.PutTileLevelEntry(isReplay: 1);
    }

    internal void Update(float seconds)
    {
        if (Puzzle.IsPlaying) PlayTime += seconds;
    }

    /// <summary>
    /// Returns the rewards in the table of levels. On some maps, the player has to win levels again after a loss, but gets the rewards only once.
    /// </summary>
    private IReadOnlyList<Prize> GetRewardsFromTable()
    {
        var isFirstWin = CostsHeart && Level >= Hub.MaxReachLevel;
        return isFirstWin ? TileRewardItemData.ParsePrizes(row!.LevelReward) : [];
    }

    private static void ResetCounts()
    {
        TileGameArchive.SetPlayonTimes(0);
        TileGameArchive.SetCoinPlayonTimes(0);
        TileGameArchive.SetLevelInfo(-1);
    }

    private static IEnumerator<Wait> ShowSuccess(IEnumerator<Wait>? gameAnimation, TileGameRewardParam rewards, CoinFlight? hiddenCoins, bool isAdDue)
    {
        // Run the animation in its own coroutine, so that the next page still opens if the animation fails.
        if (gameAnimation is not null) yield return Wait.For(PageManager.Instance!.StartCoroutine(gameAnimation));
        // Wait if the player has opened the shop or the settings during the animation.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        yield return Wait.For(Hub.ShowDueAd(isAdDue));
        PageManager.Instance?.OpenUI("UITileGameSuccess", rewards);
        hiddenCoins.OrNull()?.Destroy();
    }
}
