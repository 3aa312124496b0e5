namespace Quillet.Game.Postcards;

/// <summary>The dialog after the player has won a level of the postcard event. It shows the progress bar of caught pigs.</summary>
public sealed class GoldPigWinDialog : NewWinDialog
{
    private int points;
    private (int Before, int Now, int Full) pigs;

    private static GoldPigData PostcardEvent => Data.GoldpigData;

    protected override int LevelPoints => points;
    protected override bool ShouldFillJar => false;
    protected override int CompletedLevel => PostcardEvent.UnlockedLevel;
    protected override int TotalLevelCount => PostcardEvent.Config.LevelCount;
    protected override (int Before, int Now, int Full) Progress => pigs;

    /// <summary>
    /// Whether the postcard event's map opens instead of the next level. It does so for a gift box, for a tutorial, or if there is no next level.
    /// </summary>
    protected override bool ShouldReturnToMap
    {
        get
        {
            var hasNextLevel = PostcardEvent is { IsStart: true, HasPassedAll: false };
            // After the first level, a tutorial on the map shows how to open the next one.
            var hasTutorial = PostcardEvent.UnlockedLevel == 1 || PostcardEvent.ShowMapGoldPigGuide;
            return !hasNextLevel || hasTutorial || PostcardEvent.UnopenedBoxLevel is not null;
        }
    }

    public static new Node Create() => Create(new GoldPigWinDialog());

    /// <summary>Stores a win and its rewards.</summary>
    public void RecordWin(PostCardLevel level)
    {
        points = Data.ScoreData.PlayerScore;
        pigs = (PostcardEvent.BeginCount, PostcardEvent.CurCount, PostcardEvent.TargetCount);
        isSubWorldLastLevel = false;
        AddPendingCoins();
        Data.ScoreData.All_PlayerScore += points;
        Data.ScoreData.ClearScore();
        PostcardEvent.RecordWin();
        Data.CurrentActivityData.PlayerIncreaseActivityProgress(ActivityEnum.Level, 1);
        if (level.HasGoldPig && !PostcardEvent.MapGoldPigGuideShown.Value) PostcardEvent.ShowMapGoldPigGuide = true;
        PostcardEvent.LoadWebConfig();
        AppFacade.Instance.GetDataSyncManager.OnCompleteLevel();
    }

    protected override Node[] CreateView()
    {
        var view = base.CreateView();
        ProgressImage.Add(new Panel("Pig") { Picture = "ui/icon-pig", Size = (80, 80), Anchor = Anchor.Left, X = 8 });
        return view;
    }
}
