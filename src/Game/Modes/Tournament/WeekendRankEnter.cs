namespace Quillet.Game;

/// <summary>The door to the tournament at the side of the map. It is there while one runs, and until the player has seen how it ended.</summary>
public sealed class WeekendRankEnter : Component
{
    private readonly SideButton content = new("ui/icon-trophy", "") { Name = "Tournament" };

    private static WeekendRankData Rank => Data.WeekendRankData;
    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;

    public static Node Create()
    {
        var enter = new WeekendRankEnter();
        enter.content.Click = OnClick;
        enter.content.AddComponent(new TournamentClock(time => enter.content.Caption = Rank.IsDuringRank.Value ? time : "Results"));
        return enter.content.WithController(enter);
    }

    /// <summary>Tells once in each tournament that it has begun.</summary>
    public static void StartGuide()
    {
        if (SceneComponents.Find<WeekendRankEnter>() is not { } enter) return;
        Rank.ShowNewRankGuide.Value = false;
        HalloweenGuid.StartHalloweenGuid(enter.content, LanguageManager.Get(TournamentAppearance.Current.AnnouncementKey));
    }

    protected override void OnCreate()
    {
        UpdateBtnState();
        EventDispatcher.AddEventListener(GlobalEvents.RemoteActivityConfigLoaded, UpdateBtnState);
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, UpdateBtnState);
        TimersManager.SetLoopableTimer(this, 1, Tournament.RequestConfigWhenDue);
    }

    private void UpdateBtnState()
    {
        content.Active = Rank.IsDuringRank.Value || !Rank.IsDone.Value;
        content.DiscIcon = TournamentAppearance.Current.Icon;
        content.BadgeText = Tournament.GetLocalRankIndex() is > 0 and var rank ? $"#{rank}" : "";
    }

    private static void OnClick()
    {
        Tournament.OnClickEnterBtn();
        ReportDataManager.WeekRankBtnClick("map");
    }
}
