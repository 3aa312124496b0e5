namespace Quillet.Game.Postcards;

/// <summary>
/// The dialog after the player has won a level of the postcard event. It shows the progress bar of caught pigs.
/// </summary>
public sealed class GoldPigWinDialog : NewWinDialog
{
    private int points;
    private (int Before, int Now, int Full) pigs;

    private static GoldPigData Journey => Data.GoldpigData;

    protected override int LevelPoints => points;
    protected override bool ShouldFillJar => false;
    protected override int CompletedLevel => Journey.UnlockedLevel;
    protected override int TotalLevelCount => Journey.Config.LevelCount;
    protected override (int Before, int Now, int Full) Progress => pigs;

    /// <summary>
    /// Whether the postcard event's map opens instead of the next level. It does so for a gift box, for a tutorial, or if there is no next level.
    /// </summary>
    protected override bool ShouldReturnToMap =>
        Journey is { IsStart: false } or { UnopenedBoxLevel: not null } or { ShowMapGoldPigGuide: true } or { UnlockedLevel: 1 } or { HasPassedAll: true };

    public static new Node Create() => Create(new GoldPigWinDialog());

    /// <summary>Stores a win and its rewards.</summary>
    public void RecordWin(PostCardLevel level)
    {
        points = Data.ScoreData.PlayerScore;
        pigs = (Journey.BeginCount, Journey.CurCount, Journey.TargetCount);
        isSubWorldLastLevel = false;
        AddPendingCoins();
        Data.ScoreData.All_PlayerScore += points;
        Data.ScoreData.ClearScore();
        Journey.RecordWin();
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (level.HasGoldPig && !Journey.MapGoldPigGuideShown.Value) Journey.ShowMapGoldPigGuide = true;
        Journey.LoadWebConfig();
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    protected override Node[] CreateView()
    {
        var view = base.CreateView();
        ProgressImage.Add(new Panel("Pig") { Picture = "ui/icon-pig", Size = (80, 80), Anchor = Anchor.Left, X = 8 });
        return view;
    }
}
