using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>
/// A mode of the word game, such as the classic levels or the daily puzzle. Everything in which the modes differ is a member here, so other code uses
/// <see cref="Current"/> and never checks which mode is played. Derive a new mode from this class and add it to <see cref="Shipped"/>.
/// </summary>
public abstract class PlayMode : Puzzle
{
    public static PlayMode Classic { get; } = new ClassicMode();

    /// <summary>The modes of the game. Unlike <see cref="All"/>, this list can be read before the game has started.</summary>
    public static IReadOnlyList<PlayMode> Shipped { get; } =
        [Classic, new TournamentMode(), new DailyMode(), new ButterflyMode(), new HolidayMode(), new GoldPigMode()];

    private static readonly PerStage<List<PlayMode>> RegisteredModes = new(static () => [.. Shipped]);

    /// <summary>The modes of the running game. Other modes can be added.</summary>
    public static List<PlayMode> All => RegisteredModes.Value;

    /// <summary>The mode of the active scene, or the last one that was played.</summary>
    public static new PlayMode Current => Level.Mode;

    protected static LevelData Level => Data.LevelData;
    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>Returns the mode that owns a scene, as its level scene or its map; null if none does.</summary>
    public static new PlayMode? FindByScene(string scene) =>
        scene == SceneNames.Login ? Classic : All.FirstOrDefault(mode => scene == mode.Scene || scene == mode.Map);

    /// <summary>Returns the mode whose levels are played in a scene; null for maps and all other scenes.</summary>
    public static PlayMode? FindByLevelScene(string scene) => All.FirstOrDefault(mode => scene == mode.Scene);

    // ---- the mode ----

    public abstract LevelData.GameMode GameMode { get; }
    public virtual GameType GameType => GameType.Classic;

    /// <summary>
    /// Whether the mode plays the classic levels of the main map. Winning one unlocks the next, and counts for offers, the coin jar and reports.
    /// </summary>
    public virtual bool HasClassicLevels => false;

    /// <summary>Suffix that keeps the mode's stored preferences apart from those of other modes.</summary>
    public virtual string PrefKeySuffix => Scene;

    // ---- levels ----

    /// <summary>
    /// Fills in the data of the current level, from which the board is built. A level without colours of its own gets those of the player's
    /// landscape. Returns false if the level doesn't exist or can't be played.
    /// </summary>
    public abstract bool LoadLevel(GameLevelData level);

    /// <summary>Whether the level in play is the newest one that the player has unlocked. Older levels are replayed without effect on the progress.</summary>
    public virtual bool IsNewestLevel => true;

    /// <summary>Whether the bonus words that were found are saved, and restored when the player returns to an unfinished level.</summary>
    public virtual bool KeepsBonusWords => false;

    /// <summary>Whether bonus words earn coins. Their counter is only shown if they do.</summary>
    public virtual bool PaysBonusWords => true;

    /// <summary>The points that were earned in the level in play.</summary>
    public abstract int Points { get; set; }

    /// <summary>Whether finding several words in a row earns extra points.</summary>
    public virtual bool HasComboPoints => false;

    /// <summary>Whether an animation shows the extra points for several words in a row.</summary>
    public virtual bool ShowsComboPoints => HasComboPoints;

    // ---- level scene ----

    /// <summary>Creates the board's controller from the parts of the play scene.</summary>
    public virtual BaseGame CreateBoard(BoardParts parts) => new ClassicGame { Parts = parts };

    /// <summary>Adds the nodes that only this mode needs. Called when the rest of the scene exists.</summary>
    public virtual void ExtendScene(Node scene, BaseGame game) { }

    /// <summary>Creates the dialog that is shown after a win.</summary>
    public virtual Node CreateWinDialog() => NewWinDialog.Create();

    public virtual void ShowWin(Node dialog) => dialog.Get<NewWinDialog>()?.Init();

    /// <summary>The scene that "Next" in the win dialog opens. If it is the active scene, the next level starts there without loading.</summary>
    public virtual string NextScene => Scene;

    /// <summary>Creates the states of the level scene. The win states only show a win: its rewards and the progress are saved before.</summary>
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

    /// <summary>Whether the player can swipe as soon as the letter wheel has appeared. Otherwise the board enables it later.</summary>
    public virtual bool EnablesInputWithWheel => true;

    /// <summary>Whether butterflies sit on cells. Hints then prefer those cells.</summary>
    public virtual bool HasButterflies => false;

    /// <summary>Called when the player leaves the level through the settings.</summary>
    public virtual void Leave(LevelMaster master) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(ExitScene);

    // ---- ads, hints and reports ----

    public override bool IsBannerAvailable => Ads.IsBannerAvailable();

    /// <summary>Whether banners can be shown in the mode's levels at all.</summary>
    public virtual bool SupportsBanner => true;

    public virtual bool IsVideoAvailable => Ads.GameVideoIsAvailable();

    /// <summary>The <see cref="VideoPlace"/> whose rules apply to videos in the mode's levels.</summary>
    public virtual string VideoPlaceName => AdManager.REWARD_GAME;

    public virtual void ShowVideo() => Ads.ShowGameRewardVideo();

    /// <summary>Whether wrong words make the offer of a video appear sooner.</summary>
    public virtual bool OffersVideoAfterMistakes => true;

    public virtual bool OffersBees(BeforeGameConfig_Data config) => false;

    /// <summary>Whether the dictionary also lists the bonus words.</summary>
    public virtual bool ListsBonusWords => true;

    /// <summary>Called when the player has spent coins on a hint, on moves or on lives.</summary>
    public virtual void OnCoinsSpent(int price) { }

    /// <summary>The kind of level in reports.</summary>
    public virtual string LevelKind => "normal";

    /// <summary>The level in play as reports name it, such as "2-7" for the seventh level of the second garden; "-1" outside the gardens.</summary>
    public virtual string GardenLevelName => "-1";

    /// <summary>The mode's name in reports about videos; null if they don't include the mode.</summary>
    public virtual string? VideoReportName => null;

    /// <summary>The map's name in reports about videos; null if they don't include the map.</summary>
    public virtual string? MapVideoReportName => null;

    // Names in reports for coins that were spent on lives and on moves.
    public virtual string BuyLifeReportName => Const.BuyLife;
    public virtual string BuyMovesReportName => Const.Rebirth;

    // ---- lessons ----

    /// <summary>Whether the lessons of the classic levels are also given in this mode.</summary>
    public virtual bool GivesClassicLessons => false;

    /// <summary>Returns the lesson about swiping a word if it is due, otherwise <see cref="GuideType.None"/>.</summary>
    public virtual GuideType GetWordLesson(BaseGame game) => GuideType.None;

    /// <summary>Called when the player has found a word, to continue the lesson about swiping.</summary>
    public virtual void ContinueLesson(BaseGame game) { }

    /// <summary>A lesson that only this mode has, and the preference that records that it was given; null if there is none.</summary>
    public virtual (GuideType Lesson, PrefData<bool> Seen)? OwnLesson => null;

    /// <summary>Whether the hint buttons reappear after the lesson about swiping. Otherwise they stay hidden until their own lesson.</summary>
    public virtual bool ShowsHintsAfterLesson => false;

    /// <summary>Returns whether a lesson can be given at this moment.</summary>
    /// <param name="previousLesson">The lesson that was given before.</param>
    public virtual bool CanTeach(GuideType lesson, GuideType previousLesson, BaseGame game) => lesson switch
    {
        GuideType.FirstWord => Level.CurrentAbsLevel == 1 && !Data.GuideData.FirstLevel.Value,
        GuideType.SecondWord => previousLesson is GuideType.FirstWord or GuideType.SecondWord,
        GuideType.ChallengeWord => ChallengeGuid.FindCoinCells(game.wordList).Count > 0,
        GuideType.ReduceMoves => ReduceMovesGuide.MovesWithCollect is not null,
        // Lessons of other modes.
        GuideType.WeekRankGetStar or GuideType.DailyMore or GuideType.CatchButterfly2 => false,
        >= GuideType.GPCollectPig and <= GuideType.GPGoldPigWord => false,
        _ => true,
    };
}
