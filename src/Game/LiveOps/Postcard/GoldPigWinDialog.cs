namespace Quillet.Game.Postcards;

/// <summary>The win card of the road, with the bar of pigs in place of the land's. Where a box has been earned, it leads to the map.</summary>
public sealed class GoldPigWinDialog : NewWinDialog
{
    private PostCardLevel? won;
    private int points;
    private (int Before, int Now, int Full) pigs;

    private static GoldPigData Trip => Data.GoldpigData;

    protected override int LevelPoints => points;
    protected override bool ShouldFillJar => false;
    protected override int CompletedLevel => Trip.UnlockedLevel;
    protected override int TotalLevelCount => Trip.Config.LevelCount;
    protected override (int Before, int Now, int Full) Progress => pigs;

    /// <summary>A box waits there, something is to be shown, or no level follows.</summary>
    protected override bool ShouldReturnToMap =>
        Trip is { IsStart: false } or { UnopenedBoxLevel: not null } or { ShowMapGoldPigGuide: true } or { UnlockedLevel: 1 } or { HasPassedAll: true };

    public static new Node Create() => Create(new GoldPigWinDialog());

    /// <summary>The level is won: all that it brings is the player's from here on.</summary>
    public void RecordWin(PostCardLevel level)
    {
        won = level;
        points = Data.ScoreData.PlayerScore;
        pigs = (Trip.BeginCount, Trip.CurCount, Trip.TargetCount);
        isSubWorldLastLevel = false;
        AddPendingCoins();
        Data.ScoreData.All_PlayerScore += points;
        Data.ScoreData.ClearScore();
        Trip.RecordWin();
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (won.HasGoldPig && !Trip.MapGoldPigGuideShown.Value) Trip.ShowMapGoldPigGuide = true;
        Trip.LoadWebConfig();
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    protected override Node[] CreateView()
    {
        var view = base.CreateView();
        ProgressImage.Add(new Panel("Pig") { Picture = "ui/icon-pig", Size = (80, 80), Anchor = Anchor.Left, X = 8 });
        return view;
    }
}
