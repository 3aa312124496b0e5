using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>The mode for the newest classic level while a tournament is running. Every word that the player finds earns a star.</summary>
public sealed class TournamentMode : ClassicMode
{
    public override string Scene => SceneNames.Tournament;
    public override string? Map => null;
    public override Func<Node>? MapFactory => null;
    public override string ReportName => Data.WeekendRankData.RankType.Value == WeekendRankData.SuperType ? "SuperTournament" : "Tournament";

    public override BaseGame CreateBoard(BoardParts parts) => new WeekRankGame { Parts = parts };

    /// <summary>Adds a counter for the stars below the level's name, and makes the board a little smaller.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        const float counterHeight = 36;
        var starCounter = ((WeekRankGame)game).starComp.Node;
        starCounter.Y = -126;
        game.levelName!.Parent!.Add(starCounter);
        game.Node.Height -= counterHeight;
        game.Node.Y -= counterHeight / 2;
    }

    public override Node CreateWinDialog() => NewWeekRankWinDialog.Create();

    public override (GuideType Type, PrefData<bool> Seen)? OwnTutorial
    {
        get
        {
            var wasShown = Data.WeekendRankData.CollectStarGuideShown;
            return Data.WeekendRankData.IsDuringRank.Value && !wasShown.Value ? (GuideType.WeekRankGetStar, wasShown) : null;
        }
    }

    public override bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game) =>
        tutorial == GuideType.WeekRankGetStar || base.CanTeach(tutorial, previousTutorial, game);
}
