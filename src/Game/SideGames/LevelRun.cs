namespace Quillet.Game.SideGames;

/// <summary>
/// One attempt at a level, from entering to leaving it. The game calls <see cref="Win"/> or <see cref="Lose"/>; the dialog over a lost
/// level calls <see cref="TryPlayOn"/>, <see cref="CancelLeave"/> or <see cref="Leave"/>. This class takes care of hearts, prices,
/// progress, ads and reports, and opens the next page. Further results are ignored once the level is decided, unless the player pays to go on.
/// </summary>
/// <param name="row">Null for an endless game, which has no heart, reward or progress.</param>
public sealed partial class LevelRun(TileLevelConfig_Data? row)
{
    private enum State { Playing, Lost, Over }

    private State state;
    private SideGame? game;

    /// <summary>The last question to the player: what to do after a loss, or whether to leave the level.</summary>
    private SlotFullPageMode question;

    /// <summary>Continues the lost level in the game; null if that isn't possible.</summary>
    private Action? playOn;

    private PageBase? questionPage;

    public TileLevelConfig_Data? LevelConfig => row;
    public int Level => row?.Id ?? 0;

    /// <summary>Whether the player had already won the level before. A replay costs no heart and brings no reward.</summary>
    public bool IsReplay { get; init; }

    public SideGame? Game => game;

    /// <summary>Seconds of play. The time in which another page or a tutorial covered the level doesn't count.</summary>
    public float PlayTime { get; private set; }

    /// <summary>Whether the level is neither won nor lost.</summary>
    public bool IsPlaying => state == State.Playing;

    /// <summary>What was missing for the win when the level was lost; null if the game doesn't say.</summary>
    public LossSummary? LossSummary { get; private set; }

    /// <summary>Whether the level is lost and the player can go on for <see cref="PlayOnPrice"/>.</summary>
    public bool CanPlayOn => state == State.Lost && playOn is not null;

    /// <summary>Whether the player can still win: the level is being played, or the player can go on after the loss.</summary>
    public bool CanContinue => IsPlaying || CanPlayOn;

    /// <summary>Whether the player has enough hearts to restart the level. The present attempt costs one heart, and the next one needs another.</summary>
    public bool CanRestart => !CostsHeart || HeartManager.Instance.Count > 1;

    /// <summary>What it costs to go on after a loss: an amount of coins, a heart, or a helper such as undo (prop).</summary>
    public TileRewardItemData PlayOnPrice => question switch
    {
        SlotFullPageMode.UseMagnet => new(TileGamePropId.TILE_MAGNETNEW_ID, 1),
        SlotFullPageMode.BlockFailed => new(TileGamePropId.BLOCK_BOMB, 1),
        SlotFullPageMode.Jam3DFailed => new(TileGamePropId.JAM3D_REPLACE, 1),
        SlotFullPageMode.NormalFailed when Hub.UseProp => new(TileGamePropId.TILE_REVOCATION_ID, 1),
        SlotFullPageMode.Tile3D when Hub.UseProp => new(TileGamePropId.TILE3D_REVERT, 1),
        SlotFullPageMode.RepeatPlay when !IsReplay => new(TileGamePropId.TILE_HEART_ID, 1),
        SlotFullPageMode.RepeatPlay => new(TileGamePropId.Quillet_Coin, row?.ReplayCoin ?? 0),
        _ => new(TileGamePropId.Quillet_Coin, Tables.GetLevelReplayCoin(TileGameArchive.GetCoinPlayonTimes())),
    };

    private bool CostsHeart => row is not null && !IsReplay;

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;
    private static ConfigManager Tables => AppFacade.Instance.ConfigManager;

    /// <summary>Records that the level is won, and credits its rewards at once. The animations and the next page follow later.</summary>
    /// <param name="gameAnimation">The game's last animation. The next page opens after it.</param>
    /// <param name="rewards">Replaces the rewards of the level's row.</param>
    public void Win(IEnumerator<Wait>? gameAnimation = null, IReadOnlyList<Prize>? rewards = null)
    {
        if (state != State.Playing) return;
        state = State.Over;
        HeartManager.Instance.IsHeartAtStake = false;
        // On maps that send the player back after a loss, levels that have already paid their reward are played again.
        var isFirstWin = CostsHeart && Level >= Hub.MaxReachLevel;
        var prizes = rewards ?? (isFirstWin ? TileRewardItemData.ParsePrizes(row!.LevelReward) : []);
        if (prizes.Count > 0) TilePropManager.Instance.AddProp(prizes);
        // Keeps the new coins out of the displayed balance until the success page shows them.
        var hiddenCoins = PageManager.Instance?.Node.AddComponent(CoinFlight.Create(prizes));
        AdditionalGameManager.CountLevel();
        // Must come before LevelFinish: whether an ad is due depends on the highest level before this win.
        var isAdDue = Hub.NeedShowInter();
        Hub.LevelFinish(this);
        ReportWin(prizes);
        ResetCounts();
        // Runs on the page manager, so that it stops when the player leaves the scene.
        PageManager.Instance?.StartCoroutine(ShowSuccess(gameAnimation, new(prizes), hiddenCoins, isAdDue));
    }

    /// <summary>Records that the level is lost, and asks the player what to do. The game calls this after its last animation.</summary>
    /// <param name="question">The question to ask.</param>
    /// <param name="tilesLeft">For reports.</param>
    /// <param name="playOn">Continues the level in the game. If left out, the player can only give up.</param>
    /// <param name="lossSummary">What was missing for the win. The page after giving up shows it.</param>
    public void Lose(SlotFullPageMode question, int tilesLeft, Action? playOn = null, LossSummary? lossSummary = null)
    {
        if (state != State.Playing) return;
        state = State.Lost;
        this.playOn = playOn;
        LossSummary = lossSummary;
        Hub.LevelFail(this);
        AdditionalGameManager.CountLevel();
        // This question sells another attempt for a new heart, so the heart at stake has to be taken first.
        if (question == SlotFullPageMode.RepeatPlay) HeartManager.Instance.LoseHeartAtStake();
        OpenQuestion(question, tilesLeft);
        ReportLoss(tilesLeft);
    }

    /// <summary>Asks whether the player wants to leave the level while it is still undecided.</summary>
    public void AskToLeave(SlotFullPageMode question = SlotFullPageMode.GoBack)
    {
        if (state == State.Playing) OpenQuestion(question, tilesLeft: 0);
    }

    /// <summary>Takes the price and goes on with the lost level. Returns false, and changes nothing, if the player can't pay.</summary>
    /// <param name="propId">What the player pays with: an id of <see cref="TileGamePropId"/>.</param>
    public bool TryPlayOn(int propId, int count)
    {
        if (!CanPlayOn || !TryPay(propId, count)) return false;
        var continueGame = playOn!;
        state = State.Playing;
        playOn = null;
        // The loss may have sent the player back on the map.
        if (CostsHeart) Hub.CurLevel = Level;
        ReportPlayOn(propId, count);
        TileGameArchive.AddPlayonTimes();
        if (propId == TileGamePropId.Quillet_Coin) TileGameArchive.AddCoinPlayonTimes();
        CloseQuestion();
        continueGame();
        return true;
    }

    /// <summary>Closes the question of <see cref="AskToLeave"/>, because the player stays.</summary>
    public void CancelLeave()
    {
        if (state == State.Playing) CloseQuestion();
    }

    /// <summary>Ends the level without a win. The heart at stake is lost.</summary>
    public void Leave()
    {
        if (state == State.Over) return;
        var isLost = state == State.Lost;
        state = State.Over;
        HeartManager.Instance.LoseHeartAtStake();
        if (isLost) ReportGiveUp();
        if (!isLost || game?.KeepsPlayOnCounts != true) ResetCounts();
        if (isLost) PageManager.Instance?.OpenUI("UITileGameFail");
        else Hub.OpenGameStartPage(new());
    }

    /// <summary>Restarts the level for another heart. Returns false, and changes nothing, if the player has none.</summary>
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
        this.game = game;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        if (!game.KeepsPlayOnCounts || IsReplay) ResetCounts();
        TileGameArchive.SetClickNum(0);
        ReportEntry();
    }

    /// <summary>Called when the level begins again on the same page.</summary>
    internal void OnRestart()
    {
        PlayTime = 0;
        BQAnalyReport.PutTileLevelEntry(isReplay: 1);
    }

    internal void Update(float seconds)
    {
        if (Puzzle.IsPlaying) PlayTime += seconds;
    }

    /// <summary>Takes a price. A heart isn't taken yet: it is at stake from now on, and lost only if the level isn't won.</summary>
    private bool TryPay(int propId, int count)
    {
        if (propId != TileGamePropId.TILE_HEART_ID) return TilePropManager.Instance.UseProp(propId, count);
        if (HeartManager.Instance.Count < count) return false;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        return true;
    }

    private void OpenQuestion(SlotFullPageMode question, int tilesLeft)
    {
        this.question = question;
        var param = new UITileSlotFullParam(this, question, tilesLeft, TileGameArchive.GetPlayonTimes(), PlayTime);
        questionPage = PageManager.Instance?.OpenUI("UITileSlotFull", param);
    }

    private void CloseQuestion()
    {
        questionPage.OrNull()?.Close();
        questionPage = null;
    }

    private static void ResetCounts()
    {
        TileGameArchive.SetPlayonTimes(0);
        TileGameArchive.SetCoinPlayonTimes(0);
        TileGameArchive.SetLevelInfo(-1);
    }

    private static IEnumerator<Wait> ShowSuccess(IEnumerator<Wait>? gameAnimation, TileGameRewardParam rewards, CoinFlight? hiddenCoins, bool isAdDue)
    {
        // A separate coroutine, so that an exception in the game's animation doesn't keep the success page from opening.
        if (gameAnimation is not null) yield return Wait.For(PageManager.Instance!.StartCoroutine(gameAnimation));
        // The player may have opened the shop or the settings during the animation.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        yield return Wait.For(Hub.ShowDueAd(isAdDue));
        PageManager.Instance?.OpenUI("UITileGameSuccess", rewards);
        hiddenCoins.OrNull()?.Destroy();
    }
}
