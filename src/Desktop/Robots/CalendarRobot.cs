using System.Globalization;

namespace Quillet.Desktop.Robots;

/// <summary>
/// Looks at the map on each day of a year, and tells what is on and what speaks by itself. Only one may on an arrival; nothing introduces
/// itself twice, or later than on the third day.
/// </summary>
internal sealed class CalendarRobot(string days) : LevelRobot
{
    private const int Level = 100, Year = 365, LatestDay = 3;
    private const float Listens = 7, Quiet = 4;

    private readonly Dictionary<string, DateTime> begun = [];
    private readonly HashSet<string> introduced = [];

    protected override bool SkipsDrawing => true;

    private static CurrentActivityData Activities => Player.CurrentActivityData;
    private static Node? Pointing => Stage.World.FindDeep(nameof(HalloweenGuid));

    protected override IEnumerator<Wait> Play()
    {
        yield return Wait.For(EnterLevel());
        SkipMapGuides();
        yield return Wait.For(OpenLevel(Level));
        var count = int.TryParse(days, CultureInfo.InvariantCulture, out var number) ? number : Year;
        for (var day = 0; day < count; day++)
        {
            Stage.Clock.SetNow(new DateTimeOffset(Stage.Clock.UtcNow.Date, TimeSpan.Zero).AddHours(36));
            AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
            yield return Wait.For(Expect("the map", static () => MapWorld.main?.currentLevel is not null));
            var spoken = new List<string>();
            for (var quiet = 0f; quiet < (spoken.Count == 0 ? Listens : Quiet); quiet += 0.5f)
            {
                yield return Wait.Seconds(0.5f);
                if (Speaker() is not { } speaker) continue;
                // It comes besides.
                if (DialogController.instance?.current is not (DailyGiftDialog or DailySignGiftWheelDialog)) spoken.Add(speaker);
                quiet = 0;
                yield return Wait.Seconds(1);
                // One that has only just come stays.
                if (Pointing is { } guide) do yield return Wait.For(Tap(guide)); while (Pointing is not null);
                else while (DialogController.instance?.current is { } dialog)
                {
                    dialog.Close();
                    yield return Wait.Seconds(0.6f);
                }
                yield return Wait.Seconds(1);
            }
            Judge(spoken);
        }
    }

    private static string? Speaker() => DialogController.instance?.current switch
    {
        ActivityDialog introduction => $"{introduction.Kind} introduces itself",
        HalloweenDesDialog => "Halloween introduces itself",
        { } dialog => dialog.GetType().Name,
        _ when Pointing is null => null,
        _ => Stage.World.FindDeep("PostcardsRow") is null ? "a guide" : "postcards introduces itself",
    };

    private void Judge(List<string> spoken)
    {
        var today = Stage.Clock.UtcNow.Date;
        var on = Activities.ActivityData.activitys.Where(static one => one.Value.SelfProgress.showIcon).Select(static one => one.Key).ToList();
        if (HalloweenEnter.IsOpen) on.Add($"Halloween-{today.Year}");
        if (Player.GoldpigData.IsStart) on.Add($"postcards-{today:yyyy-MM}");
        foreach (var one in on) begun.TryAdd(one, today);
        var holiday = AppFacade.Instance.GetEventQuestManager.HolidayQuestController!;
        Print($"{today:yyyy-MM-dd} {string.Join(' ', on)} {(holiday.SecondsLeft > 0 ? holiday.Name : "")}: {string.Join(", then ", spoken)}");
        if (spoken.Count > 1) Fail($"{spoken.Count} spoke on one arrival");
        foreach (var one in spoken.Where(static one => one.EndsWith("introduces itself")))
        {
            var id = on.Find(id => id.StartsWith(one.Split(' ')[0])) ?? one;
            if (!introduced.Add(id)) Fail($"{id} introduced itself twice");
            if (begun.TryGetValue(id, out var first) && (today - first).Days >= LatestDay)
                Fail($"{id} introduced itself on its day {(today - first).Days + 1}");
        }
    }
}
