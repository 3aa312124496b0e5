using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The puzzle of the day.</summary>
public sealed class DailyMode : PlayMode
{
    private const int DaysOfAYear = 366;

    public override LevelData.GameMode gameMode => LevelData.GameMode.Daily;
    public override GameType gameType => GameType.Daily;
    public override string Scene => SceneNames.Daily;
    public override string ReportName => "daily";
    public override string LevelKind => "daily";
    public override string? VideoReportName => "daily";
    public override string PrefKeySuffix => "Daily";

    public override int LevelNumber => Level.DailyLevelIndex + 1;
    public override bool KeepsBonusWords => true;
    public override int Points { get => Data.ScoreData.DailyScore; set => Data.ScoreData.DailyScore = value; }
    public override bool HasComboPoints => true;

    public override Music.Type? Music => Game.Music.Type.Daily;

    public override bool LoadLevel(GameLevelData level)
    {
        DailyPuzzle.StartOrContinue();
        var day = TestDaily.DailyLevelIndex is not 0 and var chosen ? chosen : DailyPuzzle.PuzzleDate.DayOfYear;
        // What was found in another one would lie on other letters.
        if (Level.DailyLevelIndex != day) Level.DailyLevelProgress = [];
        Level.DailyLevelIndex = day;
        return level.LoadDailyGameLevel(Level.DailyLevelIndex);
    }

    /// <summary>"d45" is the puzzle of the 45th day of any year. It stands in for today's until the game ends.</summary>
    public override bool HasLevel(string level) => Find(level) is not null;

    public override void OpenLevel(string level)
    {
        TestDaily.DailyLevelIndex = Find(level)!.Value;
        DailySelectController.Play();
    }

    private static int? Find(string level) =>
        level is ['d', .. var day] && int.TryParse(day, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            && number is > 0 and <= DaysOfAYear
            ? number : null;

    public override BaseGame CreateBoard(BoardParts parts) => new DailyGame { Parts = parts };

    /// <summary>The bar of flowers stands below the date; the board makes room for it.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        const float room = 62;
        var bar = DailyProgressBar.Create(game.scoreComp!.Node, game.scorePack!);
        bar.Position = (8, -146);
        var board = game.Node;
        board.Height -= room;
        board.Y -= room / 2;
        // With the date it makes room for the win.
        game.levelName!.Parent!.Add(bar);
    }

    public override Node CreateWinDialog() => NewDailyWinDialog.Create();
    public override void ShowWin(Node dialog) => dialog.Get<NewDailyWinDialog>()?.Init();

    public override void CreateStates(StateManager states)
    {
        base.CreateStates(states);
        states.winMoveIn = new DailyWinMoveInState();
    }

    /// <summary>Back to the calendar.</summary>
    public override void Leave(LevelMaster master)
    {
        Data.ProcessData.IntoMapShowDailyPanel = true;
        base.Leave(master);
    }

    public override bool IsBannerAvailable => false;
    public override bool SupportsBanner => false;
    public override bool ListsBonusWords => false;
    public override bool OffersBees(BeforeGameConfig_Data config) => config.BeforeGame_RV_Daily_isShown;

    public override GuideType GetWordLesson(BaseGame game) => Data.GuideData.DailyWord.Value ? GuideType.None : GuideType.DailyWord;

    public override void ContinueLesson(BaseGame game)
    {
        if (Data.GuideData.DailyWord.Value) return;
        game._pan.SetFixedAnswer("");
        Data.GuideData.DailyWord.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, true);
        game._pan.RunWhenIdle(Cell.LandingDuration + 1, () => game._userguid.InitUserGuide(GuideType.DailyMore));
    }

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) =>
        lesson == GuideType.DailyMore ? game is DailyGame { flowerCell.isShown: false } : base.CanTeach(lesson, last, game);
}
