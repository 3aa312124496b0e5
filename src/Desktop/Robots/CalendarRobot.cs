namespace Quillet.Desktop.Robots;

/// <summary>
/// Visits the map on each day of a year, and prints the day's activities and the dialogs that open by themselves. It fails if several dialogs open on
/// one visit, or if an activity is introduced twice or after its third day.
/// </summary>
internal sealed class CalendarRobot(int dayCount) : LevelRobot
{
    private const int Level = 100;
    private const int IntroductionDays = 3;

    /// <summary>How many seconds the robot stays on the map until it expects the first dialog that opens by itself.</summary>
    private const float FirstWait = 7;

    /// <summary>How long to wait for each further dialog, in seconds.</summary>
    private const float NextWait = 4;

    /// <summary>The time between two checks for such a dialog, in seconds.</summary>
    private const float CheckInterval = 0.5f;

    /// <summary>The date on which each activity was first seen, by the activity's id.</summary>
    private readonly Dictionary<string, DateTime> firstDayByActivity = [];

    private readonly HashSet<string> introducedActivities = [];

    /// <summary>The dialogs and tutorials that have opened by themselves today.</summary>
    private readonly List<Popup> popups = [];

    protected override bool SkipsDrawing => true;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapTutorials();
        yield return Wait.For(OpenLevelAndClosePopups(Level));
        for (var day = 0; day < dayCount; day++)
        {
            SkipToNoon(daysAhead: 1);
            yield return Wait.For(LoadMap());
            yield return Wait.For(CollectPopups());
            CheckDay();
        }
    }

    /// <summary>Waits for dialogs and tutorials that open by themselves, adds them to <see cref="popups"/>, and closes them.</summary>
    private IEnumerator<Wait> CollectPopups()
    {
        popups.Clear();
        var idleDuration = 0f;
        while (idleDuration < (popups.Count == 0 ? FirstWait : NextWait))
        {
            yield return Wait.Seconds(CheckInterval);
            if (FindPopup() is { } popup)
            {
                // The dialogs of the daily gift don't count, because they may open in addition to another dialog.
                if (CurrentDialog is not (DailyGiftDialog or DailySignGiftWheelDialog)) popups.Add(popup);
                yield return Wait.Seconds(1);
                yield return Wait.For(ClosePopup());
                yield return Wait.Seconds(1);
                idleDuration = 0;
            }
            idleDuration += CheckInterval;
        }
    }

    private IEnumerator<Wait> ClosePopup()
    {
        // A tutorial ignores taps until it has fully appeared.
        if (MapTutorial is not null)
        {
            while (MapTutorial is { } tutorial) yield return Wait.For(Tap(tutorial));
            yield break;
        }
        while (CurrentDialog is { } dialog)
        {
            dialog.Close();
            yield return Wait.Seconds(0.6f);
        }
    }

    /// <summary>Returns the dialog or tutorial that is open, or null.</summary>
    private static Popup? FindPopup()
    {
        if (CurrentDialog is ActivityDialog introduction) return new($"{introduction.Kind}", IsIntroduction: true);
        if (CurrentDialog is HalloweenDesDialog) return new("Halloween", IsIntroduction: true);
        if (CurrentDialog is { } dialog) return new(dialog.GetType().Name, IsIntroduction: false);
        if (MapTutorial is null) return null;
        // The tutorial of the postcard event points to its row in the list of events.
        var introducesPostcards = Stage.World.FindDeep("PostcardsRow") is not null;
        return introducesPostcards ? new("postcards", IsIntroduction: true) : new("a guide", IsIntroduction: false);
    }

    /// <summary>
    /// Prints today's activities and the dialogs that have opened by themselves. Fails if these dialogs were too many or opened too late.
    /// </summary>
    private void CheckDay()
    {
        var today = Stage.Clock.UtcNow.Date;
        var running = GetRunningActivities(today);
        foreach (var id in running) firstDayByActivity.TryAdd(id, today);
        var holiday = AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
        var holidayName = holiday.SecondsLeft > 0 ? holiday.Name : "";
        Print($"{today:yyyy-MM-dd} {string.Join(' ', running)} {holidayName}: {string.Join(", then ", popups)}");
        if (popups.Count > 1) Fail($"{popups.Count} dialogs or tutorials opened on one visit");
        foreach (var introduction in popups.Where(static popup => popup.IsIntroduction))
            CheckIntroduction(running.Find(id => id.StartsWith(introduction.Name)) ?? introduction.Name, today);
    }

    /// <summary>Returns the ids of the activities that the map shows today.</summary>
    private static List<string> GetRunningActivities(DateTime today)
    {
        var running = Player.CurrentActivityData.ActivityData.Activities
            .Where(static activity => activity.Value.SelfProgress.showIcon).Select(static activity => activity.Key).ToList();
        if (HalloweenEnter.IsOpen) running.Add($"Halloween-{today.Year}");
        if (Player.GoldpigData.IsStart) running.Add($"postcards-{today:yyyy-MM}");
        return running;
    }

    /// <summary>Fails if the activity has been introduced before, or if its introduction opens too late.</summary>
    private void CheckIntroduction(string activityId, DateTime today)
    {
        if (!introducedActivities.Add(activityId)) Fail($"{activityId} was introduced twice");
        if (!firstDayByActivity.TryGetValue(activityId, out var firstDay)) return;
        var daysSinceStart = (today - firstDay).Days;
        if (daysSinceStart >= IntroductionDays) Fail($"{activityId} was only introduced on its day {daysSinceStart + 1}");
    }

    /// <summary>A dialog or tutorial that has opened by itself.</summary>
    /// <param name="Name">The name of the activity that is introduced, or the name of the dialog if it introduces none.</param>
    private sealed record Popup(string Name, bool IsIntroduction)
    {
        public override string ToString() => IsIntroduction ? $"{Name} introduces itself" : Name;
    }
}
