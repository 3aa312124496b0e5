using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The daily puzzle.</summary>
public sealed class DailyMode : PlayMode
{
    /// <summary>There is one puzzle for each day of a leap year.</summary>
    private const int LevelCount = 366;

    // ---- the scene ----

    public override LevelData.GameMode GameMode => LevelData.GameMode.Daily;
    public override GameType GameType => GameType.Daily;
    public override string Scene => SceneNames.Daily;
    public override Music.Type? Music => Game.Music.Type.Daily;
    public override bool IsBannerAvailable => false;
    public override bool SupportsBanner => false;

    // ---- names in reports and stored data ----

    public override string ReportName => "daily";
    public override string LevelKind => "daily";
    public override string? VideoReportName => "daily";
    public override string PrefKeySuffix => "Daily";

    // ---- the puzzle ----

    public override int LevelNumber => Level.DailyLevelIndex + 1;
    public override int Points { get => Data.ScoreData.DailyScore; set => Data.ScoreData.DailyScore = value; }
    public override bool HasComboPoints => true;
    public override bool KeepsBonusWords => true;
    public override bool ListsBonusWords => false;

    public override bool LoadLevel(GameLevelData level)
    {
        DailyPuzzle.StartOrContinue();
        var testedLevel = TestDaily.DailyLevelIndex;
        var dayOfYear = testedLevel != 0 ? testedLevel : DailyPuzzle.PuzzleDate.DayOfYear;
        // On a new day, the saved progress is deleted, because it belongs to the previous day's puzzle.
        if (Level.DailyLevelIndex != dayOfYear) Level.DailyLevelProgress = [];
        Level.DailyLevelIndex = dayOfYear;
        return level.LoadDailyGameLevel(Level.DailyLevelIndex);
    }

    /// <summary>Returns whether a puzzle has this name. For example, "d45" is the puzzle for the 45th day of the year.</summary>
    public override bool HasLevel(string level) => ParseLevelName(level) is not null;

    /// <summary>Opens the puzzle with this name. It replaces today's puzzle until the game is closed.</summary>
    public override void OpenLevel(string level)
    {
        TestDaily.DailyLevelIndex = ParseLevelName(level)!.Value;
        DailySelectController.Play();
    }

    // ---- the level scene ----

    public override BaseGame CreateBoard(BoardParts parts) => new DailyGame { Parts = parts };

    /// <summary>Adds a progress bar below the date, and makes the board smaller.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        const float barHeight = 62;
        var bar = DailyProgressBar.Create(game.scoreComp!.Node, game.scorePack!);
        bar.Position = (8, -146);
        var board = game.Node;
        board.Height -= barHeight;
        board.Y -= barHeight / 2;
        // The progress bar has the same parent as the date, so that both are hidden after a win.
        game.levelName!.Parent!.Add(bar);
    }

    public override Node CreateWinDialog() => NewDailyWinDialog.Create();
    public override void ShowWin(Node dialog) => dialog.Get<NewDailyWinDialog>()?.Init();

    public override void CreateStates(StateManager states)
    {
        base.CreateStates(states);
        states.winMoveIn = new DailyWinMoveInState();
    }

    /// <summary>Leaves the puzzle. The map then opens with the calendar of the daily puzzles.</summary>
    public override void Leave(LevelMaster master)
    {
        Data.ProcessData.IntoMapShowDailyPanel = true;
        base.Leave(master);
    }

    public override bool OffersBees(BeforeGameConfig_Data config) => config.BeforeGame_RV_Daily_isShown;

    // ---- tutorials ----

    public override GuideType GetWordTutorial(BaseGame game) => Data.GuideData.DailyWord.Value ? GuideType.None : GuideType.DailyWord;

    public override void ContinueTutorial(BaseGame game)
    {
        if (Data.GuideData.DailyWord.Value) return;
        // If a hint has completed the word, the tutorial is still open.
        game.Tutorials.InitUserGuide(GuideType.None);
        game.Wheel.SetFixedAnswer("");
        Data.GuideData.DailyWord.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, true);
        game.Wheel.RunWhenIdle(Cell.LandingDuration + 1, () => game.Tutorials.InitUserGuide(GuideType.DailyMore));
    }

    public override bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game)
    {
        // This tutorial points at the flower, so there must be one on a hidden letter.
        if (tutorial == GuideType.DailyMore) return game is DailyGame { flowerCell.isShown: false };
        return base.CanTeach(tutorial, previousTutorial, game);
    }

    /// <summary>Returns the day of the year from a puzzle's name, such as "d45"; null if there is no such puzzle.</summary>
    private static int? ParseLevelName(string level)
    {
        if (!level.StartsWith('d')) return null;
        var isNumber = int.TryParse(level[1..], NumberStyles.None, CultureInfo.InvariantCulture, out var day);
        return isNumber && day is >= 1 and <= LevelCount ? day : null;
    }
}
