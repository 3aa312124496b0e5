using System.ComponentModel;

namespace Quillet.Game;

/// <summary>
/// The options that testers can change while the game runs. The options page shows each property and method that has a category. The Chinese texts
/// are keys, which the game's table of texts translates into English. The options only read and change the game's own data, and store nothing
/// themselves.
/// </summary>
public sealed class SROptions
{
    // The categories of the options.
    private const string Player = "数据";
    private const string Levels = "关卡";
    private const string Months = "按月解锁关卡";
    private const string Puzzles = "Tile相关";
    private const string Activities = "活动";
    private const string Kits = "SDK Test";

    private static readonly PerStage<SROptions> CurrentPerStage = new(static () => new());

    private SROptions() { }

    public static SROptions Current => CurrentPerStage.Value;

    /// <summary>Raised with the name of an option whose value has changed.</summary>
    public event Action<object, string>? PropertyChanged;

    public void OnPropertyChanged(string name) => PropertyChanged?.Invoke(this, name);

    // ---- the player ----

    /// <summary>Whether a test build behaves like a release build. A change takes effect when the game starts again.</summary>
    [Category(Player), DisplayName("正式服"), Sort(-1000)]
    public bool ForceRelease { get => PlatformUtil.ForceRelease; set => PlatformUtil.ForceRelease = value; }

    [Category(Player), DisplayName("移除广告")]
    public bool RemoveAD { get => Data.PlayerData.IsRemoveAd; set => Data.PlayerData.IsRemoveAd = value; }

    [Category(Player), DisplayName("安装时间")]
    public string InstallTIme => $"{Data.OrNull()?.PlayerData.InstallAppTime ?? Stage.Clock.Now}";

    /// <summary>
    /// The group to which the player belongs, such as "pay_high". A group that a tester sets is used until <see cref="UseFakeTag"/> is switched off.
    /// </summary>
    [Category(Player), DisplayName("用户分层")]
    public UserLayer UserTag
    {
        get => Enum.TryParse<UserLayer>(Data.BusinessData.PlayerTag, out var layer) ? layer : UserLayer.campaign;
        set
        {
            Data.BusinessData.fakeTag = $"{value}";
            UseFakeTag = true;
        }
    }

    [Category(Player), DisplayName("用户分组")]
    public PlatformUtil.UserIDGroup UserIdGroup { get => PlatformUtil.GetUserIDGroup; set => PlatformUtil.SetUserIDGroup(value); }

    [Category(Player), DisplayName("使用虚拟分层")]
    public bool UseFakeTag { get => Data.BusinessData.useFakeTag; set => Data.BusinessData.useFakeTag = value; }

    [Category(Player), DisplayName("金币"), NumberRange(0, 999999), Increment(1)]
    public int Coin { get => Data.CurrencyData.CurrentBalance; set => Data.CurrencyData.SetBalance(value); }

    [Category(Player), DisplayName("用户消费")]
    public int PaidMoney => (int)Data.BusinessData.PlayerCostMoney;

    [Category(Player), DisplayName("广告累计收入"), NumberRange(0, 999999), Increment(1)]
    public float AD_Income { get => ReportDataManager.totalAdIncome; set => ReportDataManager.totalAdIncome = value; }

    [Category(Player), DisplayName("广告统计起始时间")]
    public string AdStartTime
    {
        get => $"{ReportDataManager.AdLTVStartTime}";
        set
        {
            if (DateTime.TryParse(value, out var time)) ReportDataManager.AdLTVStartTime = time;
        }
    }

    [Category(Player), DisplayName("24H广告累计收入")]
    public float AdLTV { get => ReportDataManager.AdLTV; set => ReportDataManager.AdLTV = value; }

    [Category(Player), DisplayName("大世界"), NumberRange(1, 99999), Increment(1)]
    public int UnlockedWorld { get => Data.LevelData.UnlockedWorld; set => TestLevel.Unlock(world: value); }

    /// <summary>Deletes all stored data and ends the game.</summary>
    [Category(Player), DisplayName("清除存档")]
    public void ClearCache()
    {
        UPlayerPrefs.DeleteAll();
        Stage.Store.DeletesAllOnClose = true;
        Timer.Schedule(Loom.Current, 1, Stage.Quit);
    }

    [Category(Player), DisplayName("清空用户消费")]
    public void ResetPaidMoney() => Data.ShopData.ClearPurchases();

    [Category(Player), DisplayName("触发广告收入逻辑")]
    public void TriggerAd() => ReportDataManager.AdLTV_24h(0.1f);

    // ---- levels ----

    [Category(Levels), DisplayName("显示答案"), Sort(1)]
    public bool ShowAnswer
    {
        get => ConsoleManager.Instance is { ShowAssistAnswer: true };
        set => ConsoleManager.Instance?.ShowAssistAnswer = value;
    }

    [Category(Levels), DisplayName("自动跑关"), Sort(2)]
    public bool AutoPlay { get => Const.AutoPlay; set => Const.AutoPlay = value; }

    [Category(Levels), DisplayName("倍速"), Sort(3), NumberRange(1, 10), Increment(1)]
    public int GameSpeed { get => (int)Stage.Clock.Scale; set => Stage.Clock.Scale = value; }

    // ---- the worlds of the map ----

    /// <summary>
    /// The month up to which new levels are unlocked. Setting this property only refreshes the page. To change the month, use
    /// <see cref="AddOneMonth"/>.
    /// </summary>
    [Category(Months), DisplayName("当前解锁月份)")]
    public string CurUnlockMonth
    {
        get => $"{AppFacade.levelLoopController?.MaxUnlockDate}";
        set => OnPropertyChanged(nameof(CurUnlockMonth));
    }

    [Category(Months), DisplayName("点击(增加一个月)")]
    public void AddOneMonth()
    {
        AppFacade.levelLoopController?.GMAddOneMonth();
        CurUnlockMonth = "";
    }

    // ---- puzzle games and hints ----

    [Category(Puzzles), DisplayName("时间"), Sort(1)]
    public string TileServerDateTime
    {
        get => $"{AppFacade.Instance.ActivityManager.ServerTime}";
        set
        {
            if (DateTime.TryParse(value, out var time)) AppFacade.Instance.ActivityManager.ServerTime = time;
        }
    }

    [Category(Puzzles), DisplayName("关卡"), Sort(2)]
    public int TileLevelNum
    {
        get => PuzzleGames.CurLevel;
        set
        {
            var level = Math.Clamp(value, PuzzleGames.BeginLevelId, PuzzleGames.EndLevelId);
            PuzzleGames.MaxReachLevel = level;
            PuzzleGames.CurLevel = level;
        }
    }

    [Category(Puzzles), DisplayName("Tile体力"), Sort(3)]
    public int TilePropHeart { get => HeartManager.Instance.Count; set => HeartManager.Instance.SetCount(value); }

    [Category(Puzzles), DisplayName("Quillet金币"), Sort(7)]
    public int QuilletPropCoin { get => UPlayerPrefs.GetInt(PrefKeys.NewCurrency); set => Data.CurrencyData.SetBalance(value); }

    [Category(Puzzles), DisplayName("Quillet灯泡"), Sort(8)]
    public int QuilletPropHint { get => Data.SkillData.NormalHintRemainCount; set => Data.SkillData.NormalHintRemainCount = value; }

    [Category(Puzzles), DisplayName("Quillet手指"), Sort(9)]
    public int QuilletPropFinger { get => Data.SkillData.SpecificHintRemainCount; set => Data.SkillData.SpecificHintRemainCount = value; }

    [Category(Puzzles), DisplayName("Quillet闪电"), Sort(10)]
    public int QuilletPropLighting { get => Data.SkillData.MultiHintRemainCount; set => Data.SkillData.MultiHintRemainCount = value; }

    // ---- activities and SDKs ----

    /// <summary>Whether the tournament is open. A tester can open it, but not close it again until the game is restarted.</summary>
    [Category(Activities), DisplayName("锦标赛开关"), Sort(1)]
    public bool TournamentSwitch
    {
        get => Tournament.isGmOpen;
        set
        {
            if (!value) return;
            Tournament.isGmOpen = true;
            Tournament.RequestConfig();
        }
    }

    [Category(Kits), DisplayName("广告测试")]
    public void ShowTestAD() => ADUtil.ShowTestTool();

    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;
    private static AdditionalGameManager PuzzleGames => AppFacade.Instance.AdditionalGameManager;
}
