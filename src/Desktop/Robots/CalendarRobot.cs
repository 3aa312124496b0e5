using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Visits the map on each day of a year, and prints the day's activities and the dialogs that open by themselves. It fails if several dialogs open on
/// one visit, or if an activity is introduced twice or after its third day.
/// </summary>
internal sealed class CalendarRobot(string days) : LevelRobot
{
    private const int Level = 100, DaysPerYear = 365, IntroductionDays = 3;

    /// <summary>How long to wait on the map for a dialog that opens by itself, in seconds: for the first dialog, and for each further one.</summary>
    private const float FirstWait = 7, NextWait = 4;

    /// <summary>The date on which each activity was first seen, by the activity's id.</summary>
    private readonly Dictionary<string, DateTime> firstDayByActivity = [];

    private readonly HashSet<string> introducedActivities = [];

    /// <summary>The dialogs and tutorials that have opened by themselves today.</summary>
    private readonly List<Popup> popups = [];

    protected override bool SkipsDrawing => true;

    private static CurrentActivityData Activities => Player.CurrentActivityData;

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        yield return Wait.For(OpenLevel(Level));
        var dayCount = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : DaysPerYear;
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
        for (var waited = 0f; waited < (popups.Count == 0 ? FirstWait : NextWait); waited += 0.5f)
        {
            yield return Wait.Seconds(0.5f);
            if (FindPopup() is not { } popup) continue;
            // The dialogs of the daily gift don't count, because they may open in addition to another dialog.
            if (CurrentDialog is not (DailyGiftDialog or DailySignGiftWheelDialog)) popups.Add(popup);
            waited = 0;
            yield return Wait.Seconds(1);
            yield return Wait.For(ClosePopup());
            yield return Wait.Seconds(1);
        }
    }

    private IEnumerator<Wait> ClosePopup()
    {
        // A tutorial ignores taps until it has fully appeared.
        if (MapGuide is not null)
        {
            while (MapGuide is { } guide) yield return Wait.For(Tap(guide));
            yield break;
        }
        while (CurrentDialog is { } dialog)
        {
            dialog.Close();
            yield return Wait.Seconds(0.6f);
        }
    }

    /// <summary>Returns the dialog or tutorial that is open, or null.</summary>
    private static Popup? FindPopup() => CurrentDialog switch
    {
        ActivityDialog introduction => new($"{introduction.Kind}", IsIntroduction: true),
        HalloweenDesDialog => new("Halloween", IsIntroduction: true),
        { } dialog => new(dialog.GetType().Name, IsIntroduction: false),
        _ when MapGuide is null => null,
        _ when Stage.World.FindDeep("PostcardsRow") is null => new("a guide", IsIntroduction: false),
        _ => new("postcards", IsIntroduction: true),
    };

    /// <summary>
    /// Prints today's activities and the dialogs that have opened by themselves. Fails if these dialogs were too many or opened too late.
    /// </summary>
    private void CheckDay()
    {
        var today = Stage.Clock.UtcNow.Date;
        var running = Activities.ActivityData.Activities.Where(static activity => activity.Value.SelfProgress.showIcon)
            .Select(static activity => activity.Key).ToList();
        if (HalloweenEnter.IsOpen) running.Add($"Halloween-{today.Year}");
        if (Player.GoldpigData.IsStart) running.Add($"postcards-{today:yyyy-MM}");
        foreach (var id in running) firstDayByActivity.TryAdd(id, today);
        var holiday = AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
        Print($"{today:yyyy-MM-dd} {string.Join(' ', running)} {(holiday.SecondsLeft > 0 ? holiday.Name : "")}: {string.Join(", then ", popups)}");
        if (popups.Count > 1) Fail($"{popups.Count} dialogs or guides opened on one arrival");
        foreach (var introduction in popups.Where(static popup => popup.IsIntroduction))
            CheckIntroduction(running.Find(id => id.StartsWith(introduction.Name)) ?? introduction.Name, today);
    }

    /// <summary>Fails if the activity has been introduced before, or if its introduction opens too late.</summary>
    private void CheckIntroduction(string activityId, DateTime today)
    {
        if (!introducedActivities.Add(activityId)) Fail($"{activityId} introduced itself twice");
        if (!firstDayByActivity.TryGetValue(activityId, out var firstDay)) return;
        var daysSinceStart = (today - firstDay).Days;
        if (daysSinceStart >= IntroductionDays) Fail($"{activityId} introduced itself on its day {daysSinceStart + 1}");
    }

    /// <summary>A dialog or tutorial that has opened by itself.</summary>
    /// <param name="Name">The name of the activity that is introduced, or the name of the dialog if it introduces none.</param>
    private sealed record Popup(string Name, bool IsIntroduction)
    {
        public override string ToString() => IsIntroduction ? $"{Name} introduces itself" : Name;
    }
}
