namespace Quillet.Game.SideGames;

/// <summary>
/// One level, from the door in to the door out. The game tells it what happened (<see cref="Win"/>, <see cref="Lose"/>), the
/// questions tell it what the player answers (<see cref="TryPlayOn"/>, <see cref="CancelLeave"/>, <see cref="Leave"/>); hearts, prices,
/// progress, ads, reports and the page that follows are its own work. It has one result until play goes on.
/// </summary>
/// <param name="row">None for a game without end: no heart, no reward, no progress.</param>
public sealed partial class LevelRun(TileLevelConfig_Data? row)
{
    private enum State { Playing, Lost, Over }

    private State state;
    private SideGame? game;
    private SlotFullPageMode question;
    private Action? goOn;
    private PageBase? asking;

    public TileLevelConfig_Data? LevelConfig => row;
    public int Level => row?.Id ?? 0;
    /// <summary>Whether the level had been passed before. Such a one costs no heart and brings nothing.</summary>
    public bool IsReplay { get; init; }

    /// <summary>The game that is played.</summary>
    public SideGame? Game => game;
    /// <summary>Seconds of play, without those in which a page or a guide lay over it.</summary>
    public float PlayTime { get; private set; }
    /// <summary>Whether it is neither won nor lost.</summary>
    public bool IsPlaying => state == State.Playing;
    /// <summary>What was missing when it was lost; none where nobody could say.</summary>
    public LossSummary? LossSummary { get; private set; }
    /// <summary>Whether play can go on after the loss, for its <see cref="PlayOnPrice"/>.</summary>
    public bool CanPlayOn => state == State.Lost && goOn is not null;

    /// <summary>What it costs to go on: coins, a heart or a prop, by the ids of <see cref="TileGamePropId"/>, and how many.</summary>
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

    /// <summary>The level is won. All that it brings is the player's when this returns.</summary>
    /// <param name="show">The game's last animation; what follows waits for it.</param>
    /// <param name="rewards">What it pays, where that isn't what the row says.</param>
    public void Win(IEnumerator<Wait>? show = null, IReadOnlyList<Prize>? rewards = null)
    {
        if (state != State.Playing) return;
        state = State.Over;
        HeartManager.Instance.IsHeartAtStake = false;
        // Where the map rolls back, levels come again that have paid already.
        var prizes = rewards ?? (CostsHeart && Level >= Hub.MaxReachLevel ? TileRewardItemData.ParsePrizes(row!.LevelReward) : []);
        if (prizes.Count > 0) TilePropManager.Instance.AddProp(prizes);
        // The purse counts them when the player is told.
        var held = PageManager.Instance?.Node.AddComponent(CoinFlight.For(prizes));
        AdditionalGameManager.CountLevel();
        // It goes by the levels before this one.
        var adIsDue = Hub.NeedShowInter();
        Hub.LevelFinish(this);
        ReportWin(prizes);
        ForgetCounts();
        Follow(Celebrate(show, new(prizes), held, adIsDue));
    }

    /// <summary>The level is lost, and the player has seen it.</summary>
    /// <param name="mode">The question to ask.</param>
    /// <param name="left">How many tiles were left.</param>
    /// <param name="goOn">What the game does when play goes on; without it that isn't offered.</param>
    /// <param name="missing">What the page after it shows.</param>
    public void Lose(SlotFullPageMode mode, int left, Action? goOn = null, LossSummary? missing = null)
    {
        if (state != State.Playing) return;
        (state, this.goOn, LossSummary) = (State.Lost, goOn, missing);
        Hub.LevelFail(this);
        AdditionalGameManager.CountLevel();
        // Only this question asks for the next heart, so the one at stake is gone by now.
        if (mode == SlotFullPageMode.RepeatPlay) HeartManager.Instance.LoseHeartAtStake();
        Ask(mode, left);
        ReportLoss(left);
    }

    /// <summary>Asks whether the player wants to leave a level that isn't decided.</summary>
    public void AskToLeave(SlotFullPageMode mode = SlotFullPageMode.GoBack)
    {
        if (state == State.Playing) Ask(mode, 0);
    }

    /// <summary>Takes the price and goes on with the lost level. Answers false, and changes nothing, when there is too little of it.</summary>
    public bool TryPlayOn(int prop, int count)
    {
        if (!CanPlayOn || !Pay(prop, count)) return false;
        var play = goOn!;
        (state, goOn) = (State.Playing, null);
        if (CostsHeart) Hub.CurLevel = Level;
        ReportGoOn(prop, count);
        TileGameArchive.AddPlayonTimes();
        if (prop == TileGamePropId.Quillet_Coin) TileGameArchive.AddCoinPlayonTimes();
        CloseQuestion();
        play();
        return true;
    }

    /// <summary>The player stays in a level that isn't decided.</summary>
    public void CancelLeave()
    {
        if (state == State.Playing) CloseQuestion();
    }

    /// <summary>Gives a lost level up, and leaves any other.</summary>
    public void Leave()
    {
        if (state == State.Over) return;
        var lost = state == State.Lost;
        state = State.Over;
        HeartManager.Instance.LoseHeartAtStake();
        if (lost) ReportGiveUp();
        if (!lost || game?.KeepsPlayOnCounts != true) ForgetCounts();
        if (lost) PageManager.Instance?.OpenUI("UITileGameFail");
        else Hub.OpenGameStartPage(new());
    }

    /// <summary>Whether there is another heart than the one at stake.</summary>
    public bool CanRestart => !CostsHeart || HeartManager.Instance.Count > 1;

    /// <summary>Gives the level up to begin it anew. Answers false, and changes nothing, when there is no other heart for it.</summary>
    public bool TryRestart()
    {
        if (!CanRestart) return false;
        if (CostsHeart)
        {
            HeartManager.Instance.LoseHeartAtStake();
            HeartManager.Instance.IsHeartAtStake = true;
        }
        ForgetCounts();
        OnRestart();
        return true;
    }

    internal void Begin(SideGame game)
    {
        this.game = game;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        if (!game.KeepsPlayOnCounts || IsReplay) ForgetCounts();
        TileGameArchive.SetClickNum(0);
        ReportEntry();
    }

    /// <summary>It begins anew on the same page.</summary>
    internal void OnRestart()
    {
        PlayTime = 0;
        BQAnalyReport.PutTileLevelEntry(1);
    }

    internal void Update(float seconds)
    {
        if (Puzzle.IsPlaying) PlayTime += seconds;
    }

    /// <summary>The price of a heart is that it is at stake from now on.</summary>
    private bool Pay(int prop, int count)
    {
        if (prop != TileGamePropId.TILE_HEART_ID) return TilePropManager.Instance.UseProp(prop, count);
        if (HeartManager.Instance.Count < count) return false;
        HeartManager.Instance.IsHeartAtStake = CostsHeart;
        return true;
    }

    private void Ask(SlotFullPageMode mode, int left)
    {
        question = mode;
        asking = PageManager.Instance?.OpenUI("UITileSlotFull", new UITileSlotFullParam(this, mode, left, TileGameArchive.GetPlayonTimes(), PlayTime));
    }

    private void CloseQuestion()
    {
        asking.OrNull()?.Close();
        asking = null;
    }

    private static void ForgetCounts()
    {
        TileGameArchive.SetPlayonTimes(0);
        TileGameArchive.SetCoinPlayonTimes(0);
        TileGameArchive.SetLevelInfo(-1);
    }

    private static IEnumerator<Wait> Celebrate(IEnumerator<Wait>? show, TileGameRewardParam rewards, CoinFlight? held, bool adIsDue)
    {
        // On its own, so that a fault in it doesn't keep the player here.
        if (show is not null) yield return Wait.For(PageManager.Instance!.StartCoroutine(show));
        // The player may have gone to the shop meanwhile.
        yield return Wait.Until(static () => !StaticUI.Instance.IsSceneCovered);
        yield return Wait.For(Hub.ShowDueAd(adIsDue));
        PageManager.Instance?.OpenUI("UITileGameSuccess", rewards);
        held.OrNull()?.Destroy();
    }

    /// <summary>It ends with the pages.</summary>
    private static void Follow(IEnumerator<Wait> steps) => PageManager.Instance?.StartCoroutine(steps);
}
