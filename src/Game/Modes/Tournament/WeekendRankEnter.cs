/*
 * Builds the tournament's map button and keeps it in step with the stored state. Create wires up
 * the click and the countdown; OnCreate draws the button once, then redraws it on two events. A
 * timer meanwhile checks whether a start or end is due. Clicks go to the manager, which picks the
 * dialog.
 */
namespace Quillet.Game;

/// <summary>The tournament's button on the map. It is shown while a tournament is running, and until the player has seen the result.</summary>
public sealed class WeekendRankEnter : Component
{
    private readonly SideButton button = new("ui/icon-trophy", "") { Name = "Tournament" };

    private static WeekendRankData TournamentState => Data.WeekendRankData;
    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;

    public static Node Create()
    {
        var controller = new WeekendRankEnter();
        controller.button.Click = OnClick;
        controller.button.AddComponent(new TournamentClock(controller.ShowTimeLeft));
        return controller.button.WithController(controller);
    }

    /// <summary>Announces a new tournament and points at this button. Called once in each tournament.</summary>
    public static void StartTutorial()
    {
        // With no button in the scene, this returns before the flag is cleared, so the
        // announcement stays pending.
        if (SceneComponents.Find<WeekendRankEnter>() is not { } controller) return;
        TournamentState.ShowNewRankGuide.Value = false;
        HalloweenGuid.StartHalloweenGuid(controller.button, LanguageManager.Get(TournamentAppearance.Current.AnnouncementKey));
    }

    protected override void OnCreate()
    {
        UpdateButton();
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, UpdateButton);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, UpdateButton);
        // Runs every second, but sends nothing until the stored begin or end time has passed, then
        // at most one request per 60 seconds.
        TimersManager.SetLoopableTimer(this, 1, Tournament.RequestConfigWhenDue);
    }

    private void ShowTimeLeft(string time) => button.Caption = TournamentState.IsDuringRank.Value ? time : "Results";

    private void UpdateButton()
    {
        button.Active = TournamentState.IsDuringRank.Value || !TournamentState.IsDone.Value;
        button.DiscIcon = TournamentAppearance.Current.Icon;
        // Rank 0 means unknown and leaves the badge empty; rank 3 gives "#3".
        button.BadgeText = Tournament.GetLocalRankIndex() is > 0 and var rank ? $"#{rank}" : "";
    }

    private static void OnClick()
    {
        Tournament.OnClickEnterBtn();
        ReportDataManager.WeekRankBtnClick("map");
    }
}
