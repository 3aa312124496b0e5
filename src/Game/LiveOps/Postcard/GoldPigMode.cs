using System.Globalization;
using System.Text.RegularExpressions;
using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game.Postcards;

/// <summary>The play mode of the levels in the postcard event.</summary>
public sealed partial class GoldPigMode : PlayMode
{
    /// <summary>The board is this much lower than in other levels, to make room for the progress bar of caught pigs.</summary>
    private const float BarHeight = 70;

    public override LevelData.GameMode GameMode => LevelData.GameMode.GoldPig;
    public override string Scene => SceneNames.GoldPig;
    public override string? Map => SceneNames.GoldPigMap;
    public override Func<Node>? MapFactory => GoldPigMapScene.Build;
    public override string ReportName => "VeriDoveri";
    public override string MapReportName => "VeriDoveri_map";
    public override string? VideoReportName => "VeriDoveri";
    public override string PrefKeySuffix => "GoldPig";

    /// <summary>The scene after a level: the postcard event's map, or the main map if the event is over and no gift box is left to open.</summary>
    public override string ExitScene =>
        PostcardEvent.IsStart || PostcardEvent.UnopenedBoxLevel is not null ? SceneNames.GoldPigMap : SceneNames.Map;

    public override int LevelNumber => PostcardEvent.UnlockedLevel;
    public override int Points { get => Data.ScoreData.GoldPigScore; set => Data.ScoreData.GoldPigScore = value; }
    public override bool HasComboPoints => true;
    public override bool ShowsHintsAfterTutorial => true;

    private static GoldPigData PostcardEvent => Data.GoldpigData;
    private static SceneLoadManager SceneLoader => AppFacade.Instance.GetSceneLoadManager;

    public static void EnterMap() => SceneLoader.LoadSceneAsync(SceneNames.GoldPigMap);

    /// <summary>Returns whether a name stands for a level of this mode. For example, "p3-10" is the tenth level of the third postcard.</summary>
    public override bool HasLevel(string level) => LevelNamePattern().IsMatch(level);

    /// <summary>Opens the level with this name, and makes it the player's newest level.</summary>
    public override void OpenLevel(string level)
    {
        var postcardIndex = level[1] - '1';
        var levelNumber = int.Parse(level[3..], CultureInfo.InvariantCulture);
        PostcardEvent.SetProgress(postcardIndex * LocationLayout.LevelCount + levelNumber - 1);
        SceneLoader.LoadSceneAsync(Scene);
    }

    public override bool LoadLevel(GameLevelData level) => level.LoadGoldPigGameLevel(PostcardEvent.UnlockedLevel);

    public override Node CreateWinDialog() => GoldPigWinDialog.Create();

    public override BaseGame CreateBoard(BoardParts parts) => new GoldPigGame { Parts = parts };

    /// <summary>Adds the progress bar of caught pigs below the title. The board gets smaller to make room for the bar.</summary>
    public override void ExtendScene(Node scene, BaseGame game)
    {
        var pigGame = (GoldPigGame)game;
        var winDialogs = scene.Children.Select(static child => child.Get<GoldPigWinDialog>());
        pigGame.WinDialog = winDialogs.First(static dialog => dialog is not null)!;
        var pools = scene.FindDeep<ObjectPool>()!;
        pools.m_goldPigObj = GoldPig.Create;
        pools.m_goldPigGoldObj = GoldPig.CreateGolden;

        var bar = pigGame.goldPigTitleProgress;
        bar.Position = (8, -150);
        game.levelName!.Parent!.Add(bar);
        var board = game.Node;
        board.Height -= BarHeight;
        board.Y -= BarHeight / 2;
    }

    public override void CreateStates(StateManager states)
    {
        base.CreateStates(states);
        states.winMoveIn = new GoldPigWinMoveInState();
    }

    public override void ShowLandscape(BackgroundChanger changer)
    {
        var postcard = PostcardEvent.Config.GetPostCardByAllLevel(PostcardEvent.UnlockedLevel);
        if (postcard is not null) changer.OnGoldPigBackgroundChanged(postcard.Background);
    }

    public override GuideType GetWordTutorial(BaseGame game)
    {
        var hasWord = game.FindAnUnSolvedAnswer() != "";
        return hasWord && game.Tutorials.CanInitUserGuide(GuideType.FirstWord) ? GuideType.FirstWord : GuideType.None;
    }

    public override bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game) => tutorial switch
    {
        GuideType.FirstWord when game is GoldPigGame { IsGoldPigLevel: true } => !PostcardEvent.DidgoldFirstWordGuide.Value,
        GuideType.FirstWord => !PostcardEvent.IsSwipeGuideShown.Value,
        GuideType.GPGoldPigWord when PostcardEvent.UnlockedLevel == GoldPigRules.GuidedLevel && game is GoldPigGame { stepNum: 2 } =>
            !PostcardEvent.WordShowed.Value,
        GuideType.GPCollectPig or GuideType.GPCollectGoldPig or GuideType.GPResetProgress => true,
        _ => false,
    };

    [GeneratedRegex(@"^p[1-9]-([1-9]|10)\z")]
    private static partial Regex LevelNamePattern();
}

/// <summary>The game state after a win. <see cref="GoldPigGame"/> has already stored the win.</summary>
public sealed class GoldPigWinMoveInState : ShowWinState
{
    public override void CheckUnlock()
    {
        base.CheckUnlock();
        NewWinDialog.isLastLevel = true;
    }
}
