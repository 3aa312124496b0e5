using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>Levels on the way from postcard to postcard.</summary>
public sealed class TravelMode : PlayMode
{
    public override LevelData.GameMode gameMode => LevelData.GameMode.GoldPig;
    public override string Scene => SceneNames.Travel;
    public override string? Map => SceneNames.TravelMap;
    public override string ReportName => "VeriDoveri";
    public override string MapReportName => "VeriDoveri_map";
    public override string? VideoName => "VeriDoveri";
    public override string StoreName => "GoldPig";

    public override int LevelNumber => Data.GoldpigData.UnlockedLevel;
    public override int Points { get => Data.ScoreData.GoldPigScore; set => Data.ScoreData.GoldPigScore = value; }
    public override bool CountsRows => true;
    public override bool ShowsHintsAfterLesson => true;

    public override bool LoadLevel(GameLevelData level) => level.LoadGoldPigGameLevel(Data.GoldpigData.UnlockedLevel);
    public override BaseGame Board(BoardParts parts) => new GoldPigGame { Parts = parts };

    public override void ShowLandscape(BackgroundChanger changer)
    {
        if (Data.GoldpigData.Config?.GetPostCardByAllLevel(Data.GoldpigData.UnlockedLevel) is { } postcard)
            changer.OnGoldPigBackgroundChanged(postcard.Background);
    }

    public override GuideType WordLesson(BaseGame game) =>
        game._userguid.CanInitUserGuide(GuideType.FirstWord) ? GuideType.FirstWord : GuideType.None;

    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game)
    {
        var seen = Data.GoldpigData;
        return lesson switch
        {
            GuideType.FirstWord when game is GoldPigGame { IsGoldPigLevel: true } => !seen.DidgoldFirstWordGuide.Value,
            GuideType.FirstWord => !(seen.UnlockedLevel == 1 ? seen.Level2_G : seen.DidfirstWordGuide).Value,
            GuideType.GPGoldPigWord => seen.UnlockedLevel == 1 && game is GoldPigGame { stepNum: 2 } && !seen.WordShowed.Value,
            GuideType.GPCollectPig or GuideType.GPCollectGoldPig or GuideType.GPResetProgress => true,
            _ => false,
        };
    }
}
