using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Visits the map on each day of a year, and prints which activities run and which dialogs or guides open by themselves. It fails if several of
/// them open on the same visit, or if an activity introduces itself twice or after its third day.
/// </summary>
internal sealed class CalendarRobot(string days) : LevelRobot
{
    private const int Level = 100, DaysPerYear = 365, IntroductionDays = 3;
    private const string IntroductionMark = " introduces itself";

    /// <summary>How many seconds to wait on the map for the first dialog or guide that opens by itself, and for each further one.</summary>
    private const float FirstWait = 7, NextWait = 4;

    /// <summary>The first day of each activity.</summary>
    private readonly Dictionary<string, DateTime> firstDayByActivity = [];

    private readonly HashSet<string> introducedActivities = [];

    /// <summary>The dialogs and guides that have opened by themselves today.</summary>
    private readonly List<string> popups = [];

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
            Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.UtcNow.Date, TimeSpan.Zero).AddHours(36));
            yield return Wait.For(LoadMap());
            yield return Wait.For(CollectPopups());
            CheckDay();
        }
    }

    /// <summary>Waits for dialogs and guides that open by themselves, notes their names in <see cref="popups"/>, and closes them.</summary>
    private IEnumerator<Wait> CollectPopups()
    {
        popups.Clear();
        for (var waited = 0f; waited < (popups.Count == 0 ? FirstWait : NextWait); waited += 0.5f)
        {
            yield return Wait.Seconds(0.5f);
            if (FindPopup() is not { } popup) continue;
            // The gift of the day may open in addition to another dialog.
            if (CurrentDialog is not (DailyGiftDialog or DailySignGiftWheelDialog)) popups.Add(popup);
            waited = 0;
            yield return Wait.Seconds(1);
            yield return Wait.For(ClosePopup());
            yield return Wait.Seconds(1);
        }
    }

    private IEnumerator<Wait> ClosePopup()
    {
        // A guide ignores taps while it appears.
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

    /// <summary>Returns the name of the dialog or guide that is open, or null. Activities are marked if this is their introduction.</summary>
    private static string? FindPopup() => CurrentDialog switch
    {
        ActivityDialog introduction => $"{introduction.Kind}{IntroductionMark}",
        HalloweenDesDialog => "Halloween" + IntroductionMark,
        { } dialog => dialog.GetType().Name,
        _ when MapGuide is null => null,
        _ => Stage.World.FindDeep("PostcardsRow") is null ? "a guide" : "postcards" + IntroductionMark,
    };

    /// <summary>Prints what runs and what has opened today, and fails if that breaks the rules.</summary>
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
        foreach (var popup in popups.Where(static popup => popup.EndsWith(IntroductionMark)))
        {
            var name = popup[..^IntroductionMark.Length];
            var id = running.Find(id => id.StartsWith(name)) ?? name;
            if (!introducedActivities.Add(id)) Fail($"{id} introduced itself twice");
            if (firstDayByActivity.TryGetValue(id, out var firstDay) && (today - firstDay).Days >= IntroductionDays)
                Fail($"{id} introduced itself on its day {(today - firstDay).Days + 1}");
        }
    }
}
