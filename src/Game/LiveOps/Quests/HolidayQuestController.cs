using Newtonsoft.Json;
using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>
/// The tasks that the player can complete during a holiday. The service sends them. Rewards can be claimed in several parts of the game, but each reward
/// only once.
/// </summary>
public sealed class HolidayQuestController : CommonController
{
    private readonly HolidayTaskRecords records = new();

    /// <summary>The ids of the tasks in which the player has made progress since the last call of <see cref="TakeUpdatedTasks"/>.</summary>
    private readonly HashSet<int> updatedIds = [];

    /// <summary>Rewards that were only credited after the holiday, and still have to be shown. Contains the amounts by reward id.</summary>
    private readonly Dictionary<int, int> lateRewards = [];

    /// <summary>
    /// The player's progress during the holiday, by type of action. Used for reports. Actions that no task counts are included, but only those since the
    /// start of the game.
    /// </summary>
    private readonly Dictionary<EventQuestType, int> progressByAction = [];

    private HolidayTask? holiday;

    /// <summary>The day on which the service last responded, even if there was no holiday.</summary>
    private DateTime loadedDay;

    public string Name => holiday?.Name ?? "";

    /// <summary>The seconds until the holiday ends, or 0 if there is no holiday.</summary>
    public int SecondsLeft
    {
        get
        {
            // If the computer's clock was ahead when the holiday was loaded, the holiday seems to begin in the future. It then counts as not running.
            if (holiday is null || Stage.Clock.UtcNow < holiday.BeginDateTime) return 0;
            return (int)Math.Max(0, Math.Ceiling((holiday.EndDateTime - Stage.Clock.UtcNow).TotalSeconds));
        }
    }

    /// <summary>The holiday tasks that the player can see. Some tasks only appear after the reward of another task was claimed.</summary>
    public IEnumerable<HolidayTaskItem> AvailableTasks => SecondsLeft > 0 ? UnclaimedTasks.Where(IsUnlocked) : [];

    /// <summary>The number of tasks whose reward the player can claim.</summary>
    public int HasTaskItemWaitClaim => IsIntroduced ? AvailableTasks.Count(static task => task.IsDone) : 0;

    /// <summary>Whether the holiday has ended before the player has claimed or seen all earned rewards.</summary>
    public bool HasUnclaimedRewards =>
        lateRewards.Count > 0 || (SecondsLeft == 0 && UnclaimedTasks.Any(static task => task.IsDone));

    /// <summary>Whether the player knows what quests are. Until then, the holiday tasks are hidden, but already make progress.</summary>
    public static bool IsIntroduced => Data.GuideData.Quests.Value;

    private IEnumerable<HolidayTaskItem> UnclaimedTasks =>
        holiday?.taskItem.Where(task => !CheckTaskItemClaim(task.Team, task.Id)) ?? [];

    public override void Init()
    {
        SetHoliday(UPlayerPrefs.GetObject<HolidayTask?>(PrefKeys.HolidayTasks, null));
        LoadConfig();
    }

    /// <summary>Requests the current holiday and its tasks from the service.</summary>
    public void LoadConfig() =>
        AppFacade.Instance.GetDownloadManager.OrNull()?.PostForm(Holiday_Config_Url, [("Type", Data.BusinessData.PlayerTag)],
            (text, _) => ApplyResponse(text), OnLoadError);

    public void LoadOncePerDay()
    {
        if (loadedDay != ActivityConfigLoader.ServerToday) LoadConfig();
    }

    // ---- what the player did ----

    public override void PassedLevel() => AddProgress(EventQuestType.LEVEL, 1);
    public override void ReachedLevel(int level) => AddProgress(EventQuestType.NORMAL_LEVEL, level, isTotal: true);
    public override void PassedGardenLevel(int level) => AddProgress(EventQuestType.BUTTERFLY_LEVEL, 1);
    public override void UsedNormalHints(int count) => AddProgress(EventQuestType.USE_HINT1, count);
    public override void UsedSpecificHints(int count) => AddProgress(EventQuestType.USE_HINT2, count);
    public override void UsedMultiHints(int count) => AddProgress(EventQuestType.USE_HINT3, count);
    public override void PaidMoney(int cents) => AddProgress(EventQuestType.PAY_MONEY, cents);
    public override void BoughtCoins(int coins) => AddProgress(EventQuestType.BUY_COINS, coins);
    public override void EarnedDailyStars(int stars) => AddProgress(EventQuestType.DAILY_STAR, stars);

    // ---- claims ----

    /// <summary>Returns whether the player has claimed the reward of a task.</summary>
    public bool CheckTaskItemClaim(int team, int itemId) => records.IsClaimed(team, itemId);

    /// <summary>
    /// Credits and returns the reward of a finished task. Returns null if the task isn't finished, or if its reward was already claimed.
    /// </summary>
    public UserConfigDailyGiftItem? ClaimTaskItem(HolidayTaskItem task)
    {
        if (!task.IsDone || CheckTaskItemClaim(task.Team, task.Id)) return null;
        records.MarkAsClaimed(task);
        updatedIds.Remove(task.Id);

        var gift = UserConfigDailyGiftItem.FromRewards(task.Rewards);
        // The report has no column for the type of task. It is written into the column that usually contains a purchased product.
        Prize.Give(PropStatisticsData.RewardLocation.EventsQuests, gift.GetPrizes(), level: null, new() { Item = $"{task.Condition:D}" });
        if (gift.WheelTimes > 0) LuckyWheel.DrawPrize();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        return gift;
    }

    /// <summary>After the end of a holiday, credits the rewards that the player hasn't claimed, and shows them together.</summary>
    public void ShowUnclaimedRewards()
    {
        ClaimLateRewards();
        ShowReward("Well done!", UserConfigDailyGiftItem.FromRewards(lateRewards));
        lateRewards.Clear();
    }

    /// <summary>Credits the unclaimed rewards of all finished tasks. They stay in <see cref="lateRewards"/> until the player has seen them.</summary>
    private void ClaimLateRewards()
    {
        foreach (var task in UnclaimedTasks.Where(static task => task.IsDone).ToList())
        {
            if (ClaimTaskItem(task) is null) continue;
            foreach (var (id, count) in task.Rewards) lateRewards[id] = lateRewards.GetValueOrDefault(id) + count;
        }
    }

    /// <summary>Shows a reward that the player has already received. If it includes a spin of the lucky wheel, the wheel opens next.</summary>
    public static void ShowReward(string title, UserConfigDailyGiftItem gift) =>
        DialogController.Instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
            new DialogData { HolidayGift = gift, RewardDes = title, OnClosed = LuckyWheel.ShowPendingSpin });

    // ---- what the player sees ----

    /// <summary>Returns whether the player sees this task for the first time, and marks the task as seen.</summary>
    public bool IsFirstShow(HolidayTaskItem task) => records.TryMarkAsSeen(task);

    /// <summary>Returns the tasks in which the player has made progress since the last call: all finished tasks, and up to two others.</summary>
    /// <param name="forPurchaseTasks">True for tasks that count purchases, false for all other tasks.</param>
    public List<HolidayTaskItem> TakeUpdatedTasks(bool forPurchaseTasks)
    {
        const int maxUnfinished = 2;
        var tasks = AvailableTasks.Where(task => updatedIds.Contains(task.Id) && task.IsPurchaseTask == forPurchaseTasks)
            .OrderBy(static task => task.Schedule).ToList();
        updatedIds.Clear();
        if (!IsIntroduced) return [];
        return [.. tasks.Where(static task => task.IsDone), .. tasks.Where(static task => !task.IsDone).Take(maxUnfinished)];
    }

    private bool IsUnlocked(HolidayTaskItem task) => task.PreviousID == -1 || CheckTaskItemClaim(task.Team, task.PreviousID);

    /// <param name="isTotal">Whether <paramref name="amount"/> replaces the player's progress. If false, it is added to the progress.</param>
    private void AddProgress(EventQuestType condition, int amount, bool isTotal = false)
    {
        // The amount can be 0, because some purchases bring no coins.
        if (SecondsLeft == 0 || amount == 0) return;
        progressByAction[condition] = isTotal ? amount : GetProgress(condition) + amount;
        var countedTasks = UnclaimedTasks.Where(task => task.Condition == condition).ToList();
        if (countedTasks.Count == 0) return;
        foreach (var task in countedTasks)
        {
            task.TaskCount = isTotal ? amount : task.TaskCount + amount;
            updatedIds.Add(task.Id);
        }
        records.SaveProgress(countedTasks);
        BQAnalyReport.HolidayPostInfoToBQ(GetProgress(EventQuestType.LEVEL), GetProgress(EventQuestType.DAILY_STAR),
            GetProgress(EventQuestType.USE_HINT2), GetProgress(EventQuestType.USE_HINT3), GetProgress(EventQuestType.PAY_MONEY));
    }

    private int GetProgress(EventQuestType action) => progressByAction.GetValueOrDefault(action);

    // ---- the service's response ----

    /// <summary>Uses the holiday in the service's response, if the response is valid.</summary>
    public void ApplyResponse(string text)
    {
        // A response without a list of holidays isn't from the service. For example, a public Wi-Fi can answer with its login page.
        if (ParseHolidays(text) is not { } holidays) return;
        loadedDay = ActivityConfigLoader.ServerToday;
        if (holidays is not [{ taskItem: { Count: > 0 } tasks } received, ..] || !tasks.TrueForAll(IsValid)) return;
        // The beginning is set to yesterday. The holiday then stays visible if the computer's clock is ahead now and corrected later.
        received.BeginDateTime = Stage.Clock.UtcNow.AddDays(-1);
        received.EndDateTime = Stage.Clock.UtcNow.AddSeconds(received.countDown);
        if (received.Id != holiday?.Id)
        {
            ClaimLateRewards();
            progressByAction.Clear();
        }
        UPlayerPrefs.SetObject(PrefKeys.HolidayTasks, received);
        SetHoliday(received);
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
    }

    /// <summary>Returns the list of holidays in a response. It is empty if there is no holiday. Returns null if the response has no such list.</summary>
    private static List<HolidayTask?>? ParseHolidays(string text)
    {
        try { return JsonConvert.DeserializeAnonymousType(text, new { data = default(List<HolidayTask?>) })?.data; }
        catch (JsonException error)
        {
            KeelLog.Log.Info($"The service's response with the holiday is invalid: {error.Message}");
            return null;
        }
    }

    private void SetHoliday(HolidayTask? loaded)
    {
        holiday = loaded;
        foreach (var task in loaded?.taskItem ?? [])
        {
            // Progress is only stored for unclaimed tasks. A claimed task has reached its target.
            var isClaimed = CheckTaskItemClaim(task.Team, task.Id);
            task.TaskCount = isClaimed ? task.TargetCount : records.GetProgress(task);
            progressByAction[task.Condition] = Math.Max(GetProgress(task.Condition), task.TaskCount);
        }
    }

    // The icon's name becomes part of a file path, so only letters and digits are accepted.
    private static bool IsValid(HolidayTaskItem? task) =>
        task is { Description: not null, Reward1: not null, Reward2: not null, Parameter: > 0, Icon: { Length: > 0 } icon }
            && icon.All(char.IsAsciiLetterOrDigit);

    // "The server's configuration for the holiday couldn't be loaded."
    private static void OnLoadError(string error) => TesterToast.ShowMessage("节日活动服务器配置加载失败");
}
