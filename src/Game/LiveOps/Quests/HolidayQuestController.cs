using Newtonsoft.Json;
using static Quillet.Game.Const;

namespace Quillet.Game;

/// <summary>
/// The tasks of a holiday, as the service has sent them last. They count until the holiday is over; each is paid once, whoever asks
/// for it.
/// </summary>
public sealed class HolidayQuestController : CommonController
{
    private HolidayTask? holiday;
    /// <summary>The day on which the service has said last whether there is one.</summary>
    private DateTime answered;
    private Dictionary<int, int> counts = [];
    private Dictionary<int, List<int>> claimed = [];
    private List<int> seen = [];
    /// <summary>Tasks that have moved on since the player was told last.</summary>
    private readonly HashSet<int> news = [];
    /// <summary>What a holiday that is over has brought late, by the numbers of rewards. It is the player's, but nobody has shown it yet.</summary>
    private readonly Dictionary<int, int> rest = [];

    public string Name => holiday?.Name ?? "";
    /// <summary>Seconds until it ends. None where a clock that went ahead has brought it before its time.</summary>
    public int SecondsLeft => holiday is null || Stage.Clock.UtcNow < holiday.BeginDateTime
        ? 0
        : (int)Math.Max(0, Math.Ceiling((holiday.EndDateTime - Stage.Clock.UtcNow).TotalSeconds));

    /// <summary>What there is to do now: not yet claimed, and with nothing before it that isn't.</summary>
    public IEnumerable<HolidayTaskItem> AvailableTasks => SecondsLeft > 0 ? Open.Where(IsUnlocked) : [];
    /// <summary>Finished tasks whose reward waits.</summary>
    public int HasTaskItemWaitClaim => IsIntroduced ? AvailableTasks.Count(static item => item.IsDone) : 0;

    /// <summary>New players hear nothing of a holiday until they know what quests are. It counts all the same.</summary>
    public static bool IsIntroduced => Data.GuideData.Quests.Value;

    private IEnumerable<HolidayTaskItem> Open => holiday?.taskItem.Where(item => !CheckTaskItemClaim(item.Team, item.Id)) ?? [];

    public override void Init()
    {
        counts = UPlayerPrefs.GetObject(PrefKeys.HolidayTask_Key, counts);
        claimed = UPlayerPrefs.GetObject(PrefKeys.ClamedHolidayTask_Key, claimed);
        seen = UPlayerPrefs.GetObject(PrefKeys.ShowedTaskItemId_Key, seen);
        Take(UPlayerPrefs.GetObject<HolidayTask?>(PrefKeys.HolidayTasks, null));
        LoadConfig();
    }

    /// <summary>Asks which holiday it is.</summary>
    public void LoadConfig() =>
        AppFacade.Instance.GetDownloadManager.OrNull()?.PostForm(Holiday_Config_Url, [("Type", Data.BusinessData.PlayerTag)],
            (text, _) => OnDataCallBack(text), OnAdsLoadError);

    /// <summary>Once on each day.</summary>
    public void LoadOncePerDay()
    {
        if (answered != ActivityConfigLoader.ServerToday) LoadConfig();
    }

    // ---- what the player did ----

    public override void PassedLevel() => Count(EventQuestType.LEVEL, 1);
    public override void NormalLevel(int level) => Count(EventQuestType.NORMAL_LEVEL, level, replaces: true);
    public override void ButterFlyLevel(int ButterFlyLevel) => Count(EventQuestType.BUTTERFLY_LEVEL, 1);
    public override void UseHint1(int Count) => this.Count(EventQuestType.USE_HINT1, Count);
    public override void UseHint2(int Count) => this.Count(EventQuestType.USE_HINT2, Count);
    public override void UseHint3(int Count) => this.Count(EventQuestType.USE_HINT3, Count);
    public override void PayMoney(int money) => Count(EventQuestType.PAY_MONEY, money);
    public override void BuyCoins(int scoreCount) => Count(EventQuestType.BUY_COINS, scoreCount);
    public override void DaliyStar(int star) => Count(EventQuestType.DAILY_STAR, star);

    // ---- claims ----

    public bool CheckTaskItemClaim(int team, int itemId) => claimed.GetValueOrDefault(team)?.Contains(itemId) == true;

    /// <summary>Gives what a finished task brings, once. None if it was given before. All is stored when this returns.</summary>
    public UserConfigDailyGiftItem? ClaimTaskItem(HolidayTaskItem item)
    {
        if (!item.IsDone || CheckTaskItemClaim(item.Team, item.Id)) return null;
        if (!claimed.TryGetValue(item.Team, out var team)) claimed[item.Team] = team = [];
        team.Add(item.Id);
        UPlayerPrefs.SetObject(PrefKeys.ClamedHolidayTask_Key, claimed);
        counts.Remove(item.Id);
        UPlayerPrefs.SetObject(PrefKeys.HolidayTask_Key, counts);
        news.Remove(item.Id);

        var gift = HolidayTaskItem.CreateGift(item.Rewards);
        Prize.Give(PropStatisticsData.RewardLocation.EventsQuests, gift.GetPrizes());
        if (gift.WheelTimes > 0) LuckyWheel.DrawPrize();
        EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        return gift;
    }

    /// <summary>Whether something was finished and not collected before the holiday was over.</summary>
    public bool HasUnclaimedRewards => rest.Count > 0 || (SecondsLeft == 0 && Open.Any(static item => item.IsDone));

    public void ShowUnclaimedRewards()
    {
        PayRest();
        ShowReward("Well done!", HolidayTaskItem.CreateGift(rest));
        rest.Clear();
    }

    private void PayRest()
    {
        foreach (var item in Open.Where(static item => item.IsDone).ToList())
        {
            if (ClaimTaskItem(item) is null) continue;
            foreach (var (id, count) in item.Rewards) rest[id] = rest.GetValueOrDefault(id) + count;
        }
    }

    /// <summary>Shows what is the player's already, and then the wheel if there is a turn.</summary>
    public static void ShowReward(string title, UserConfigDailyGiftItem gift) => DialogController.instance?.ShowDialog(DialogType.ActivityReward, DialogShow.STACK,
        new DialogData(gift, title, LuckyWheel.ShowPendingSpin, (int)PropStatisticsData.RewardLocation.EventsQuests));

    // ---- what the player sees ----

    /// <summary>Whether its row shows for the first time.</summary>
    public bool IsFirstShow(HolidayTaskItem item)
    {
        if (seen.Contains(item.Id)) return false;
        seen.Add(item.Id);
        UPlayerPrefs.SetObject(PrefKeys.ShowedTaskItemId_Key, seen);
        return true;
    }

    /// <summary>What has moved on since this was asked last: finished tasks first, then two others.</summary>
    /// <param name="forBuyers">Only those that a purchase brings forward, or only the others.</param>
    public List<HolidayTaskItem> TakeUpdatedTasks(bool forBuyers)
    {
        var told = IsIntroduced
            ? AvailableTasks.Where(item => news.Contains(item.Id) && item.IsPurchaseTask == forBuyers).OrderBy(static item => item.Schedule).ToList()
            : [];
        news.Clear();
        return [.. told.Where(static item => item.IsDone), .. told.Where(static item => !item.IsDone).Take(2)];
    }

    private bool IsUnlocked(HolidayTaskItem item) => item.PreviousID == -1 || CheckTaskItemClaim(item.Team, item.PreviousID);

    private void Count(EventQuestType what, int amount, bool replaces = false)
    {
        // Some purchases bring no coins.
        if (SecondsLeft == 0 || amount == 0) return;
        var counted = false;
        foreach (var item in Open)
        {
            if (item.Condition != what) continue;
            counts[item.Id] = item.TaskCount = replaces ? amount : item.TaskCount + amount;
            news.Add(item.Id);
            counted = true;
        }
        if (!counted) return;
        UPlayerPrefs.SetObject(PrefKeys.HolidayTask_Key, counts);
        BQAnalyReport.HolidayPostInfoToBQ(Did(EventQuestType.LEVEL), Did(EventQuestType.DAILY_STAR), Did(EventQuestType.USE_HINT2),
            Did(EventQuestType.USE_HINT3), Did(EventQuestType.PAY_MONEY));
    }

    /// <summary>How often that has counted, for reports.</summary>
    private int Did(EventQuestType what) =>
        holiday!.taskItem.Where(item => item.Condition == what).Select(static item => item.TaskCount).DefaultIfEmpty().Max();

    // ---- the service's answer ----

    public void OnDataCallBack(string text)
    {
        try
        {
            // A page may answer in the service's place, such as a Wi-Fi's.
            if (JsonConvert.DeserializeAnonymousType(text, new { data = default(List<HolidayTask?>) })?.data is not { } sent) return;
            answered = ActivityConfigLoader.ServerToday;
            if (sent is not [{ taskItem: { Count: > 0 } items } task, ..] || !items.TrueForAll(IsWhole)) return;
            // A clock that was wrong by some hours mustn't hide it once it is right.
            task.BeginDateTime = Stage.Clock.UtcNow.AddDays(-1);
            task.EndDateTime = Stage.Clock.UtcNow.AddSeconds(task.countDown);
            if (task.Id != holiday?.Id) PayRest();
            UPlayerPrefs.SetObject(PrefKeys.HolidayTasks, task);
            Take(task);
            EventDispatcher.TriggerEvent(GlobalEvents.ReflashTips);
        }
        catch (JsonException error) { KeelLog.Log.Info($"No holiday: {error.Message}"); }
    }

    private void Take(HolidayTask? task)
    {
        holiday = task;
        // Of what was claimed no count is kept, but it had reached its aim.
        foreach (var item in task?.taskItem ?? []) item.TaskCount = CheckTaskItemClaim(item.Team, item.Id) ? item.TargetCount : counts.GetValueOrDefault(item.Id);
    }

    /// <summary>The name of its picture must not lead elsewhere.</summary>
    private static bool IsWhole(HolidayTaskItem? item) =>
        item is { Description: not null, Reward1: not null, Reward2: not null, Parameter: > 0, Icon: { Length: > 0 } icon }
            && icon.All(char.IsAsciiLetterOrDigit);

    private static void OnAdsLoadError(string error) => TesterToast.ShowMessage("节日活动服务器配置加载失败");
}
