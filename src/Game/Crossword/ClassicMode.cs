using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The word game: the classic levels, which the player wins one after another along the map.</summary>
public class ClassicMode : PlayMode
{
    public override LevelData.GameMode GameMode => LevelData.GameMode.Classic;
    public override string Scene => SceneNames.Play;
    public override string? Map => SceneNames.Map;
    public override Func<Node>? MapFactory => MapScene.Build;
    public override string NextScene => AppFacade.Instance.GetWeekendRankManager.DynamicChangeScene(SceneNames.Play);
    public override string ReportName => "normal";
    public override string MapReportName => "normal_map";
    public override string LevelKind => Level.IsDynamicLevel ? "hard" : "normal";
    public override string? VideoReportName => "main";

    public override bool HasClassicLevels => true;
    public override string PrefKeySuffix => "Classic";

    public override int LevelNumber => Level.CurrentAbsLevel;
    public override bool IsNewestLevel => Level.IsLastLevel();
    public override bool KeepsBonusWords => true;

    /// <summary>
    /// The player's score in the word game. Only the newest level earns points: on replayed levels this is 0, and setting it has no effect.
    /// </summary>
    public override int Points
    {
        get => Level.IsLastLevel() ? Data.ScoreData.Score : 0;
        set
        {
            if (Level.IsLastLevel()) Data.ScoreData.SetPlayerScore(value);
        }
    }

    public override bool HasComboPoints => Level.IsLastLevel();

    public override Music.Type? Music => Game.Music.Instance?.GetMusicTypeByWorld(Level.CurrentSubWorld);
    public override bool GivesClassicTutorials => true;

    private static bool IsInFirstTutorial => Level.CurrentAbsLevel == 1 && !Data.GuideData.FirstLevel.Value;

    public override bool LoadLevel(GameLevelData level) =>
        level.LoadClassicGameLevel(Level.CurrentWorld, Level.CurrentSubWorld, Level.CurrentLevel);

    public override void CreateStates(StateManager states)
    {
        base.CreateStates(states);
        states.winMoveIn = new WinMoveInState();
    }

    public override void ShowLandscape(BackgroundChanger changer) => changer.ShowCurrentLevel();

    public override bool OffersBees(BeforeGameConfig_Data config) =>
        config.BeforeGame_RV_Main_IsShown && Level.IsLastLevel();

    public override GuideType GetWordTutorial(BaseGame game) => IsInFirstTutorial ? GuideType.FirstWord : GuideType.None;

    /// <summary>Continues the first level's tutorial with the second word, once the letters of the first word have landed on the board.</summary>
    public override void ContinueTutorial(BaseGame game)
    {
        if (Level.CurrentAbsLevel != 1) return;
        game.Parts.Wheel.SetFixedAnswer("");
        game.Parts.Wheel.RunWhenIdle(Cell.LandingDuration, () => game.Parts.Tutorials.InitUserGuide(GuideType.SecondWord));
    }
}
