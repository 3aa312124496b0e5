namespace Quillet.Game;

/// <summary>The door to the day's puzzle at the side of the map.</summary>
public sealed class DailyItem : Component
{
    private readonly SideButton door = new("ui/icon-calendar", "Daily") { Name = "Daily" };

    public static Node Create()
    {
        var item = new DailyItem();
        item.door.Click = Go;
        item.door.AddComponent(item);
        return item.door;
    }

    /// <summary>Shows once that there is a puzzle for each day now.</summary>
    public static void StartGuid()
    {
        if (SceneComponents.Find<DailyItem>() is not { } item) return;
        Data.PlayerData.MapDailyGuidIsShowed = true;
        HalloweenGuid.StartHalloweenGuid(item.door, "A new puzzle every day!\nThe first one is waiting.");
    }

    /// <summary>Who never played one begins at once; everybody else sees the calendar first.</summary>
    public static void Go()
    {
        if (!DailyPuzzle.IsUnlocked)
        {
            var text = string.Format(LanguageManager.Get("Guide_DailyUnlock"), DailyPuzzle.UnlockLevel);
            Toast.instance?.ShowMessage(text, 2.5f, ToastPositionEnum.high, 32);
            return;
        }
        // Who has found the way needs no guide to it.
        Data.PlayerData.MapDailyGuidIsShowed = true;
        if (DailySelectController.getDailyPlayState() || Data.GuideData.DailyWord.Value) SceneComponents.Find<MapSidebar>()?.ClickButton(MapTab.Daily);
        else DailySelectController.Play();
    }

    protected override void OnStart()
    {
        if (!DailyPuzzle.IsUnlocked) door.DiscIcon = "ui/icon-lock";
        ShowCount();
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, ShowCount));
        // Back from a puzzle, the player finds the calendar open.
        if (Data.ProcessData is { dailyGetStar: -1, IntoMapShowDailyPanel: false }) return;
        Data.ProcessData.IntoMapShowDailyPanel = false;
        SceneComponents.Find<MapSidebar>()?.ShowPanelAndBanOthers(MapTab.Daily);
    }

    private void ShowCount() => door.BadgeText = DailyPuzzle.IsUnlocked && DailySelectController.CanPlayToday ? "1" : "";
}
