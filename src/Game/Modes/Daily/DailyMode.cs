using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The puzzle of the day.</summary>
public sealed class DailyMode : PlayMode
{
    public override LevelData.GameMode gameMode => LevelData.GameMode.Daily;
    public override GameType gameType => GameType.Daily;
    public override string Scene => SceneNames.Daily;
    public override string ReportName => "daily";

    public override int LevelNumber => Level.DailyLevelIndex + 1;
    public override bool KeepsBonusWords => true;
    public override int Points { get => Data.ScoreData.DailyScore; set => Data.ScoreData.DailyScore = value; }
    public override bool CountsRows => true;
    public override bool ShowsRows => true;

    public override Music.Type? Music => Game.Music.Type.Daily;

    public override bool LoadLevel(GameLevelData level)
    {
        Level.DailyLevelIndex = TestDaily.DailyLevelIndex is not 0 and var day ? day : Stage.Clock.Now.DayOfYear;
        return level.LoadDailyGameLevel(Level.DailyLevelIndex);
    }

    public override bool BannerIsAvailable => false;
    public override bool OffersBees(BeforeGameConfig_Data config) => config.BeforeGame_RV_Daily_isShown;

    public override GuideType WordLesson(BaseGame game) => Data.GuideData.DailyWord.Value ? GuideType.None : GuideType.DailyWord;

    public override void GoOnTeaching(BaseGame game)
    {
        if (Data.GuideData.DailyWord.Value) return;
        game._pan.SetFixedAnswer("");
        Data.GuideData.DailyWord.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.HideSkills, true);
    }
}
