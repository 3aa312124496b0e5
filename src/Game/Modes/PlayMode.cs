using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>
/// A mode of the word game, such as the classic levels or the daily puzzle. Each mode overrides what is different in it, so other code never checks
/// which mode is played. To add a mode, derive a class and add it to <see cref="Shipped"/>.
/// </summary>
public abstract class PlayMode : Puzzle
{
    public static PlayMode Classic { get; } = new ClassicMode();

    /// <summary>All modes that belong to the game. Unlike <see cref="All"/>, this list can be read before the game has started.</summary>
    public static IReadOnlyList<PlayMode> Shipped { get; } =
        [Classic, new TournamentMode(), new DailyMode(), new ButterflyMode(), new HalloweenMode(), new GoldPigMode()];

    private static readonly PerStage<List<PlayMode>> RegisteredModes = new(static () => [.. Shipped]);

    /// <summary>The modes of the running game. More modes can be added to this list.</summary>
    public static List<PlayMode> All => RegisteredModes.Value;

    /// <summary>
    /// The mode to which the current scene belongs. It is set before the scene is built, see <see cref="Boot"/>. On the title and the main map, this
    /// is the classic mode. The puzzle games don't change it.
    /// </summary>
    public static new PlayMode Current => Level.Mode;

    protected static LevelData Level => Data.LevelData;
    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Returns the mode that uses this scene for its levels or as its map; null if there is none.</summary>
    public static new PlayMode? FindByScene(string scene) =>
        scene == SceneNames.Login ? Classic : All.FirstOrDefault(mode => scene == mode.Scene || scene == mode.Map);

    /// <summary>Returns the mode whose levels are played in this scene; null for maps and all other scenes.</summary>
    public static PlayMode? FindByLevelScene(string scene) => All.FirstOrDefault(mode => scene == mode.Scene);

    // ---- the mode ----

    public abstract LevelData.GameMode GameMode { get; }
    public virtual GameType GameType => GameType.Classic;

    /// <summary>
    /// Whether the mode plays the classic levels of the main map. Winning such a level unlocks the next one, and counts for offers, bonuses and reports.
    /// </summary>
    public virtual bool HasClassicLevels => false;

    /// <summary>This text is added to the keys of stored values, so that each mode has its own values.</summary>
    public virtual string PrefKeySuffix => Scene;

    // ---- levels ----

    /// <summary>
    /// Loads the current level's data, from which the board is built. Returns false if the level can't be played. A level without its own colours gets those
    /// of the player's landscape.
    /// </summary>
    public abstract bool LoadLevel(GameLevelData level);

    /// <summary>Whether the player is playing the newest unlocked level. Replaying an older level doesn't change the player's progress.</summary>
    public virtual bool IsNewestLevel => true;

    /// <summary>Whether bonus words are saved, so that they are still there when the player returns to an unfinished level.</summary>
    public virtual bool KeepsBonusWords => false;

    /// <summary>Whether bonus words earn coins. If not, the counter for bonus words is hidden.</summary>
    public virtual bool PaysBonusWords => true;

    /// <summary>The points that the player has earned in the current level.</summary>
    public abstract int Points { get; set; }

    /// <summary>Whether finding several words in a row earns extra points.</summary>
    public virtual bool HasComboPoints => false;

    /// <summary>Whether the extra points for finding several words in a row are animated.</summary>
    public virtual bool ShowsComboPoints => HasComboPoints;

    // ---- level scene ----

    /// <summary>Creates the component that controls the board.</summary>
    public virtual BaseGame CreateBoard(BoardParts parts) => new ClassicGame { Parts = parts };

    /// <summary>Adds nodes to the level scene that only this mode needs. Called when the rest of the scene exists.</summary>
    public virtual void ExtendScene(Node scene, BaseGame game) { }

    /// <summary>Creates the dialog that is shown after a win.</summary>
    public virtual Node CreateWinDialog() => NewWinDialog.Create();

    public virtual void ShowWin(Node dialog) => dialog.Get<NewWinDialog>()?.Init();

    /// <summary>
    /// The scene that the "Next" button opens after a win. If it is already open, the next level starts there without loading the scene again.
    /// </summary>
    public virtual string NextScene => Scene;

    /// <summary>
    /// Creates the states through which the level scene passes, from its start to the win. A win is already saved when these states animate it.
    /// </summary>
    public virtual void CreateStates(StateManager states)
    {
        states.initGame = new();
        states.restartGame = new();
        states.gamePlayState = new();
        states.winMoveOut = new();
        states.winMoveIn = new ShowWinState();
        states.winDisapper = new();
    }

    public virtual void ShowLandscape(BackgroundChanger changer) => changer.ShowNewestSubWorld();

    /// <summary>Whether the player can swipe words as soon as the letter wheel has appeared. If not, the board allows it later.</summary>
    public virtual bool EnablesInputWithWheel => true;

    /// <summary>Whether butterflies can sit on the cells of the board. Hints prefer cells with butterflies.</summary>
    public virtual bool HasButterflies => false;

    /// <summary>Called when the player leaves the level through the settings.</summary>
    public virtual void Leave(LevelMaster master) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(ExitScene);

    // ---- ads, hints and reports ----

    public override bool IsBannerAvailable => Ads.IsBannerAvailable();

    /// <summary>Whether banner ads can be shown in the mode's levels.</summary>
    public virtual bool SupportsBanner => true;

    public virtual bool IsVideoAvailable => Ads.GameVideoIsAvailable();

    /// <summary>The name of the <see cref="VideoPlace"/> that contains the rules for rewarded videos in the mode's levels.</summary>
    public virtual string VideoPlaceName => AdManager.REWARD_GAME;

    public virtual void ShowVideo() => Ads.ShowGameRewardVideo();

    /// <summary>Whether a video is offered sooner if the player enters wrong words.</summary>
    public virtual bool OffersVideoAfterMistakes => true;

    public virtual bool OffersBees(BeforeGameConfig_Data config) => false;

    /// <summary>Whether the dictionary also lists the bonus words.</summary>
    public virtual bool ListsBonusWords => true;

    /// <summary>Called when the player has spent coins on a hint, on moves or on lives.</summary>
    public virtual void OnCoinsSpent(int price) { }

    /// <summary>The name that reports use for this kind of level.</summary>
    public virtual string LevelKind => "normal";

    /// <summary>The current level's name in reports, such as "2-7" for the seventh level of the second garden. In modes without gardens, it is "-1".</summary>
    public virtual string GardenLevelName => "-1";

    /// <summary>The mode's name in reports about videos; null if these reports don't name the mode.</summary>
    public virtual string? VideoReportName => null;

    /// <summary>The name of the mode's map in reports about videos; null if these reports don't name the map.</summary>
    public virtual string? MapVideoReportName => null;

    // ---- tutorials ----

    /// <summary>Whether this mode also gives the tutorials for new players that belong to the classic levels.</summary>
    public virtual bool GivesClassicTutorials => false;

    /// <summary>Returns the tutorial that shows the player how to swipe a word; <see cref="GuideType.None"/> if it isn't needed now.</summary>
    public virtual GuideType GetWordTutorial(BaseGame game) => GuideType.None;

    /// <summary>Called when the player has found a word. Continues the tutorial about swiping words.</summary>
    public virtual void ContinueTutorial(BaseGame game) { }

    /// <summary>A tutorial that only this mode has, and the stored value that tells whether the player has seen it; null if there is none.</summary>
    public virtual (GuideType Type, PrefData<bool> Seen)? OwnTutorial => null;

    /// <summary>Whether the hint buttons appear after the tutorial about swiping words. If not, they stay hidden until the tutorial about hints.</summary>
    public virtual bool ShowsHintsAfterTutorial => false;

    /// <summary>Returns whether a tutorial can be shown now.</summary>
    /// <param name="previousTutorial">The tutorial that was shown before.</param>
    public virtual bool CanTeach(GuideType tutorial, GuideType previousTutorial, BaseGame game) => tutorial switch
    {
        GuideType.FirstWord => Level.CurrentAbsLevel == 1 && !Data.GuideData.FirstLevel.Value,
        GuideType.SecondWord => previousTutorial is GuideType.FirstWord or GuideType.SecondWord,
        GuideType.ChallengeWord => ChallengeGuid.FindCoinCells(game.wordList).Count > 0,
        GuideType.ReduceMoves => ReduceMovesGuide.MovesWithCollect is not null,
        // These tutorials belong to other modes.
        GuideType.WeekRankGetStar or GuideType.DailyMore or GuideType.CatchButterfly2 => false,
        >= GuideType.GPCollectPig and <= GuideType.GPGoldPigWord => false,
        _ => true,
    };
}
