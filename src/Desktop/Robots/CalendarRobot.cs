using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Visits the map on each day of a year, and prints which activities run and which dialogs or guides open by themselves. Only one of these
/// may open on an arrival, and an activity must introduce itself only once, by its third day.
/// </summary>
internal sealed class CalendarRobot(string days) : LevelRobot
{
    private const int Level = 100, Year = 365, LatestDay = 3;

    /// <summary>For how many seconds the robot waits for the first dialog or guide, and for another one.</summary>
    private const float FirstWait = 7, NextWait = 4;

    /// <summary>The first day of each activity.</summary>
    private readonly Dictionary<string, DateTime> firstDays = [];

    private readonly HashSet<string> introduced = [];

    protected override bool SkipsDrawing => true;

    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static Node? ShownGuide => Stage.World.FindDeep(nameof(HalloweenGuid));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterNewestLevel());
        SkipMapGuides();
        yield return Wait.For(OpenLevel(Level));
        var count = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : Year;
        for (var day = 0; day < count; day++)
        {
            Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.UtcNow.Date, TimeSpan.Zero).AddHours(36));
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => MapWorld.Main?.currentLevel is not null));
            var popups = new List<string>();
            for (var waited = 0f; waited < (popups.Count == 0 ? FirstWait : NextWait); waited += 0.5f)
            {
                yield return Wait.Seconds(0.5f);
                if (FindPopup() is not { } popup) continue;
                // The gift of the day may open in addition to another dialog.
                if (DialogController.Instance?.Current is not (DailyGiftDialog or DailySignGiftWheelDialog)) popups.Add(popup);
                waited = 0;
                yield return Wait.Seconds(1);
                if (ShownGuide is { } guide)
                {
                    // A guide ignores taps while it appears.
                    do yield return Wait.For(Tap(guide));
                    while (ShownGuide is not null);
                }
                else
                {
                    while (DialogController.Instance?.Current is { } dialog)
                    {
                        dialog.Close();
                        yield return Wait.Seconds(0.6f);
                    }
                }
                yield return Wait.Seconds(1);
            }
            CheckDay(popups);
        }
    }

    /// <summary>Returns the name of the dialog or guide that is open, or null.</summary>
    private static string? FindPopup() => DialogController.Instance?.Current switch
    {
        ActivityDialog introduction => $"{introduction.Kind} introduces itself",
        HalloweenDesDialog => "Halloween introduces itself",
        { } dialog => dialog.GetType().Name,
        _ when ShownGuide is null => null,
        _ => Stage.World.FindDeep("PostcardsRow") is null ? "a guide" : "postcards introduces itself",
    };

    /// <summary>Prints what runs and what has opened today, and fails if that breaks the rules.</summary>
    private void CheckDay(List<string> popups)
    {
        var today = Stage.Clock.UtcNow.Date;
        var running = Activities.ActivityData.Activities.Where(static one => one.Value.SelfProgress.showIcon).Select(static one => one.Key).ToList();
        if (HalloweenEnter.IsOpen) running.Add($"Halloween-{today.Year}");
        if (Player.GoldpigData.IsStart) running.Add($"postcards-{today:yyyy-MM}");
        foreach (var one in running) firstDays.TryAdd(one, today);
        var holiday = AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
        Print($"{today:yyyy-MM-dd} {string.Join(' ', running)} {(holiday.SecondsLeft > 0 ? holiday.Name : "")}: {string.Join(", then ", popups)}");
        if (popups.Count > 1) Fail($"{popups.Count} spoke on one arrival");
        foreach (var one in popups.Where(static one => one.EndsWith("introduces itself")))
        {
            var id = running.Find(id => id.StartsWith(one.Split(' ')[0])) ?? one;
            if (!introduced.Add(id)) Fail($"{id} introduced itself twice");
            if (firstDays.TryGetValue(id, out var first) && (today - first).Days >= LatestDay)
                Fail($"{id} introduced itself on its day {(today - first).Days + 1}");
        }
    }
}
