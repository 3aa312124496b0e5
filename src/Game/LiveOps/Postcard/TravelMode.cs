/*
 * Plugs the postcard journey into the game's play modes: it names the scenes, supplies the board,
 * win dialog and map, and decides which lessons may appear. The player's place lives in the stored
 * trip data, not here. Open moves that place and loads the scene, while LoadLevel, ShowLandscape
 * and CanTeach read it back through UnlockedLevel. Furnish depends on earlier steps: the game must
 * come from Board, and the win dialog must already be in the scene.
 */
using System.Globalization;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

/// <summary>Levels on the way from postcard to postcard.</summary>
public sealed class TravelMode : PlayMode
{
    private const float BarRoom = 70;

    public override LevelData.GameMode gameMode => LevelData.GameMode.GoldPig;
    public override string Scene => SceneNames.Travel;
    public override string? Map => SceneNames.TravelMap;
    public override Func<Node>? MakeMap => GoldPigMapScene.Build;
    public override string ReportName => "VeriDoveri";
    public override string MapReportName => "VeriDoveri_map";
    public override string? VideoName => "VeriDoveri";
    public override string StoreName => "GoldPig";

    /// <summary>When the journey has ended, only a box that waits leads back to its map.</summary>
    public override string Exit => Trip.IsStart || Trip.DueBox is not null ? SceneNames.TravelMap : SceneNames.Map;

    public override int LevelNumber => Trip.UnlockedLevel;
    public override int Points { get => Data.ScoreData.GoldPigScore; set => Data.ScoreData.GoldPigScore = value; }
    public override bool CountsRows => true;
    public override bool ShowsHintsAfterLesson => true;

    private static GoldPigData Trip => Data.GoldpigData;

    public static void EnterMap() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.TravelMap);

    /// <summary>"p3-10" is the last level of the third postcard. The player goes on from there.</summary>
    public override bool Knows(string level) => level.Split('-') is [['p', >= '1' and <= '9'], "10" or [>= '1' and <= '9']];

    public override void Open(string level)
    {
        // Turns the name into an index counted from 0 across all postcards: "p1-1" gives 0, and
        // "p3-10" gives 2 * 10 + 10 - 1 = 29. The fixed character positions rely on the format
        // that Knows accepts.
        Trip.MoveTo((level[1] - '1') * TravelLand.Levels + int.Parse(level[3..], CultureInfo.InvariantCulture) - 1);
        AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Scene);
    }

    public override bool LoadLevel(GameLevelData level) => level.LoadGoldPigGameLevel(Trip.UnlockedLevel);

    public override Node WinDialog() => GoldPigWinDialog.Make();

    public override BaseGame Board(BoardParts parts) => new GoldPigGame { Parts = parts };

    /// <summary>The bar of pigs stands below the title, and leaves with it; the board makes room for it.</summary>
    public override void Furnish(Node scene, BaseGame game)
    {
        var pigs = (GoldPigGame)game;
        // Searches only the scene's direct children, and First throws if none of them yields the
        // dialog.
        pigs.Party = scene.Children.Select(static child => child.Get<GoldPigWinDialog>()).First(static party => party is not null)!;
        var (board, bar) = (game.Node, pigs.goldPigTitleProgress);
        bar.Position = (8, -150);
        board.Height -= BarRoom;
        // Moving down by half the lost height keeps the lower edge in place, so all 70 units
        // become free at the top.
        board.Y -= BarRoom / 2;
        game.levelName!.Parent!.Add(bar);
        var pools = scene.FindDeep<ObjectPool>()!;
        (pools.m_goldPigObj, pools.m_goldPigGoldObj) = (GoldPig.Make, GoldPig.MakeGolden);
    }

    public override void Prepare(StateManager states)
    {
        base.Prepare(states);
        states.winMoveIn = new GoldPigWinMoveInState();
    }

    public override void ShowLandscape(BackgroundChanger changer)
    {
        // Without a postcard for the level, the present background stays.
        if (Trip.Config.GetPostCardByAllLevel(Trip.UnlockedLevel) is { } postcard) changer.OnGoldPigBackgroundChanged(postcard.Background);
    }

    public override GuideType WordLesson(BaseGame game) =>
        game.FindAnUnSolvedAnswer() != "" && game._userguid.CanInitUserGuide(GuideType.FirstWord) ? GuideType.FirstWord : GuideType.None;

    /// <summary>
    /// The first word's lesson has three separate flags: one for levels with golden pigs, which is
    /// checked first, one for level index 1, and one for the rest. Each flag blocks the lesson only
    /// in its own case.
    /// </summary>
    public override bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => lesson switch
    {
        GuideType.FirstWord when game is GoldPigGame { IsGoldPigLevel: true } => !Trip.DidgoldFirstWordGuide.Value,
        GuideType.FirstWord => !(Trip.UnlockedLevel == 1 ? Trip.Level2_G : Trip.DidfirstWordGuide).Value,
        GuideType.GPGoldPigWord => Trip.UnlockedLevel == 1 && game is GoldPigGame { stepNum: 2 } && !Trip.WordShowed.Value,
        GuideType.GPCollectPig or GuideType.GPCollectGoldPig or GuideType.GPResetProgress => true,
        _ => false,
    };
}

/// <summary>Shows what the board has written already.</summary>
public sealed class GoldPigWinMoveInState : ShowWinState
{
    public override void CheckUnlock()
    {
        base.CheckUnlock();
        // Set after the base check, so that true stands whatever the check does to it.
        NewWinDialog.isLastLevel = true;
    }
}
