namespace Quillet.Game;

/// <summary>The button at the side of the map that leads to the daily puzzle.</summary>
public sealed class DailyItem : Component
{
    private readonly SideButton button = new("ui/icon-calendar", "Daily") { Name = "Daily" };

    public static Node Create()
    {
        var controller = new DailyItem();
        controller.button.Click = Go;
        controller.button.AddComponent(controller);
        return controller.button;
    }

    /// <summary>Points at this button when the daily puzzle has been unlocked. Called only once per player.</summary>
    public static void StartGuid()
    {
        if (SceneComponents.Find<DailyItem>() is not { } controller) return;
        Data.PlayerData.MapDailyGuidIsShowed = true;
        HalloweenGuid.StartHalloweenGuid(controller.button, "A new puzzle every day!\nThe first one is waiting.");
    }

    /// <summary>Opens the calendar of the daily puzzles. If the player has never played one, starts today's puzzle instead.</summary>
    public static void Go()
    {
        if (!DailyPuzzle.IsUnlocked)
        {
            var text = string.Format(LanguageManager.Get("Guide_DailyUnlock"), DailyPuzzle.UnlockLevel);
            Toast.Instance?.ShowMessage(text, seconds: 2.5f, ToastPositionEnum.High, fontSize: 32);
            return;
        }
        // The player has found the button for the daily puzzle, so the tutorial no longer needs to point at it.
        Data.PlayerData.MapDailyGuidIsShowed = true;
        var hasPlayedBefore = DailyPuzzle.IsTodayWon || Data.GuideData.DailyWord.Value;
        if (hasPlayedBefore) SceneComponents.Find<MapSidebar>()?.ClickButton(MapTab.Daily);
        else DailySelectController.Play();
    }

    protected override void OnStart()
    {
        if (!DailyPuzzle.IsUnlocked) button.DiscIcon = "ui/icon-lock";
        UpdateBadge();
        Node.AddComponent(new DayChangeNotifier(static () => DailyPuzzle.Today, UpdateBadge));
        if (!DailyPuzzle.HasJustBeenPlayed) return;
        Data.ProcessData.IntoMapShowDailyPanel = false;
        SceneComponents.Find<MapSidebar>()?.ShowPanelAndBanOthers(MapTab.Daily);
    }

    private void UpdateBadge() => button.BadgeText = DailyPuzzle.IsUnlocked && DailyPuzzle.CanPlayToday ? "1" : "";
}
