namespace Quillet.Game.Postcards;

/// <summary>
/// The classic board with pigs on it. A word catches the pigs on its letters, and a full bar brings a gift. <see cref="GoldPigRules"/> decides
/// both at once; what follows only shows it.
/// </summary>
public sealed partial class GoldPigGame : ClassicGame
{
    /// <summary>The tip about videos is kept back until then.</summary>
    private const int LevelForATip = 3;
    private const char Pig = '3';
    private const float SplashTime = 1.3f, FirstPig = 0.7f, NextPig = 0.12f;

    private readonly Dictionary<Cell, Spot> spots = [];
    private GoldPigRules hunt = null!;
    private int flying;

    public GoldPigTitleProgress goldPigTitleProgress { get; } = new();

    /// <summary>What comes up after the win.</summary>
    public GoldPigWinDialog WinDialog { get; set; } = null!;

    public bool IsGoldPigLevel => hunt.Level.HasGoldPig;

    /// <summary>Pigs are on their way, or a gift is being shown.</summary>
    public bool catching => flying > 0;

    protected override bool CanShowVideoTip => Trip.UnlockedLevel >= LevelForATip;
    protected override bool IsWinDelayed => catching;

    protected override string[] SavedProgress { get => Data.LevelData.GoldPigLevelProgress; set => Data.LevelData.GoldPigLevelProgress = value; }
    protected override bool ShouldSaveProgress => true;

    private static GoldPigData Trip => Data.GoldpigData;

    public override void Restart()
    {
        queue.Clear();
        // A cloud save may have moved the player on: what was found elsewhere is of no use here.
        if (Trip.LevelNum != Trip.UnlockedLevel)
        {
            SavedProgress = [];
            Data.ScoreData.ClearScore();
        }
        base.Restart();
        _isLastLevel = true;
        // As its map and its party call it.
        levelName?.Text = $"{LanguageManager.Get("Common_Text_Level")} {hunt.Level.AllLevelIndex + 1}";
        goldPigTitleProgress.UpdateProgress();
    }

    /// <summary>First it says what there is to catch, and at the first sight also what for.</summary>
    public override bool TryShowStartPopup()
    {
        ShowMissionSplash();
        After(SplashTime, () =>
        {
            var isNew = !IsGoldPigLevel && !Trip.CollectPigGuide.Value;
            if (isNew) Queue(UserGuid.GuideType.FirstWord);
            ShowUserGuide(isNew ? UserGuid.GuideType.GPCollectPig : UserGuid.GuideType.FirstWord);
        });
        return true;
    }

    // ---- what is kept of the level ----

    public override void LoadLevelProgress()
    {
        Prepare();
        base.LoadLevelProgress();
        foreach (var (cell, spot) in spots) spot.IsShown = cell.isShown;
        if (hunt.TryStartLevel())
        {
            for (var i = 0; i < hunt.Level.Hammer; i++) GeneratedGoldPig(GetSpecificGuideCell(0));
            SaveLevelProgress();
        }
        stepNum = FoundWordsCount();
    }

    protected override char EncodeProgress(Cell cell) => !cell.isCoin && cell.hasFlower ? Pig : base.EncodeProgress(cell);

    protected override void Restore(Cell cell, char letter)
    {
        if (letter == Pig) GeneratedGoldPig(cell);
        else base.Restore(cell, letter);
    }

    /// <summary>The layout, as the rules see it.</summary>
    private void Prepare()
    {
        spots.Clear();
        foreach (var cell in allCells) spots[cell] = new();
        // A level that is played has its place on a postcard.
        var level = Trip.Level!;
        var words = wordList.ConvertAll(word => word.cellList.ConvertAll(cell => spots[cell]));
        hunt = new(Trip, [.. spots.Values], words, static limit => Stage.Random.Between(0, limit))
        {
            Level = level, Gift = Trip.Gift, PigValue = level.HasGoldPig ? Trip.Config.GoldPigRate : 1,
        };
    }

    // ---- pigs ----

    /// <summary>One hides on that letter, or where the rules let it.</summary>
    private void GeneratedGoldPig(Cell? cell)
    {
        if (cell is { hasFlower: true }) return;
        if (cell is not null) spots[cell].IsOccupied = true;
        else if (hunt.PlacePig() is { } place) cell = spots.First(one => one.Value == place).Key;
        else return;
        cell.hasFlower = true;
        cell.pigObj = (IsGoldPigLevel ? ObjectPool.instance.GoldPigGoldPool : ObjectPool.instance.GoldPigPool)!.Allocate();
        var delay = FirstPig + NextPig * spots.Values.Count(static spot => spot.IsOccupied);
        cell.pigObj.SetparentTrans(cell.Node, cell._cellSize, delay);
    }

    public override void NewFindCellOperation(List<Cell> cells)
    {
        var caught = hunt.Reveal(cells.Select(cell => spots[cell]), out var full);
        for (var i = 0; i < full; i++) GoldPigData.GiveBarReward(hunt.Gift);
        if (caught.Count > 0) StartCoroutine(CatchItems(cells.Where(static cell => cell.hasFlower).Distinct().ToList(), full));
        base.NewFindCellOperation(cells);
    }

    protected override void OnWordsFound(int count)
    {
        var left = wordList.Count(static word => !word.hasFind);
        for (; count > 0; count--)
            if (hunt.TryTakeExtraPig(left, stepNum)) GeneratedGoldPig(GetSpecificGuideCell(stepNum));
    }

    /// <summary>They are counted already. Each flies to the bar; if that is full, its gift is shown.</summary>
    private IEnumerator<Wait> CatchItems(List<Cell> cells, int full)
    {
        flying++;
        var held = full > 0 ? GoldPigGiftDialog.HideCoins(LevelMaster.instance.Node, hunt.Gift, full) : null;
        try
        {
            _pan.SetFixedAnswer("");
            if (IsGoldPigLevel) Trip.DidgoldFirstWordGuide.Value = true;
            var flights = cells.ConvertAll(cell =>
            {
                var pig = cell.pigObj!;
                (cell.hasFlower, cell.pigObj) = (false, null);
                return StartCoroutine(CatchItem(pig));
            });
            foreach (var flight in flights) yield return Wait.For(flight);
            if (held is not null)
            {
                goldPigTitleProgress.ShowFull();
                yield return Wait.Until(() => _pan.IsIdle || isLevelFinish);
                yield return Wait.For(ShowGift(new(hunt.Gift, full, held)));
            }
            goldPigTitleProgress.UpdateProgress();
        }
        finally { flying--; }
        AfterCatch(full > 0);
    }

    private IEnumerator<Wait> CatchItem(GoldPig pig)
    {
        yield return Wait.For(StartCoroutine(pig.MoveBeCatched(LevelMaster.instance.PriorUIGroup, goldPigTitleProgress.Pig)));
        goldPigTitleProgress.CatchPigAni();
        (IsGoldPigLevel ? ObjectPool.instance.GoldPigGoldPool : ObjectPool.instance.GoldPigPool)!.Recycle(pig);
    }

    private static IEnumerator<Wait> ShowGift(GoldPigGiftDialog gift)
    {
        if (DialogController.instance is not { } dialogs) yield break;
        dialogs.Open(gift);
        yield return Wait.Until(() => !gift.Exists());
    }

    private void ShowMissionSplash()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Target_Splash, 1);
        SplashMessage.Show(LevelMaster.instance.PriorUIGroup, IsGoldPigLevel ? "Golden pigs!" : "Catch the pigs!", SplashTime,
            [new("ui/icon-pig", $"{Trip.TargetCount}", Theme.Coral), .. GoldPigGiftDialog.GetRewards(hunt.Gift)]);
    }

    // ---- the win ----

    /// <summary>All that it brings is written with the last letter.</summary>
    public override void GameComplete()
    {
        if (isLevelFinish) return;
        base.GameComplete();
        // Whoever has won a level knows how words are swiped, however many of them hints have found.
        Trip.DidfirstWordGuide.Value = true;
        WinDialog.RecordWin(hunt.Level);
    }
}
