using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>
/// A way to play the word game. It answers for everything in which the modes differ, so that nobody else has to ask which one
/// is played: <c>PlayMode.Current.LevelNumber</c>. A new mode derives from this class and stands in <see cref="Shipped"/>.
/// </summary>
public abstract class PlayMode : Puzzle
{
    public static PlayMode Classic { get; } = new ClassicMode();

    /// <summary>Those that ship, also before the game begins.</summary>
    public static IReadOnlyList<PlayMode> Shipped { get; } =
        [Classic, new TournamentMode(), new DailyMode(), new ButterflyMode(), new HolidayMode(), new GoldPigMode()];

    private static readonly PerStage<List<PlayMode>> all = new(static () => [.. Shipped]);

    public static List<PlayMode> All => all.Value;

    /// <summary>The mode of the open scene, or the one that was played last.</summary>
    public static new PlayMode Current => Level.Mode;

    protected static LevelData Level => Data.LevelData;
    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>The mode to which a scene belongs; none for those that belong to none.</summary>
    public static new PlayMode? FindByScene(string scene) =>
        scene == SceneNames.Login ? Classic : All.FirstOrDefault(mode => scene == mode.Scene || scene == mode.Map);

    // ---- its places ----

    public abstract LevelData.GameMode gameMode { get; }
    public virtual GameType gameType => GameType.Classic;

    /// <summary>The one whose levels are played in a scene; none for maps and all others.</summary>
    public static PlayMode? FindByLevelScene(string scene) => All.FirstOrDefault(mode => scene == mode.Scene);

    /// <summary>Whether its levels are those of the long road: a win moves the player on there, and offers, jar and reports count with it.</summary>
    public virtual bool HasClassicLevels => false;
    /// <summary>What it calls its own in the store.</summary>
    public virtual string PrefKeySuffix => Scene;

    // ---- its levels ----

    /// <summary>
    /// Fills what the board is laid out from; the colours are those of the player's land if it has none of its own.
    /// Answers false when there is no such level, or none that can be played.
    /// </summary>
    public abstract bool LoadLevel(GameLevelData level);

    /// <summary>Whether it is the player's newest one, which counts and is kept.</summary>
    public virtual bool IsNewestLevel => true;
    /// <summary>Whether bonus words of a level that was left are there again.</summary>
    public virtual bool KeepsBonusWords => false;
    /// <summary>Whether bonus words bring coins, and so have their counter.</summary>
    public virtual bool PaysBonusWords => true;

    /// <summary>The points of the level in play.</summary>
    public abstract int Points { get; set; }
    /// <summary>Whether rows of words bring points.</summary>
    public virtual bool HasComboPoints => false;
    /// <summary>Whether these points are seen to fly.</summary>
    public virtual bool ShowsComboPoints => HasComboPoints;

    // ---- its scene ----

    /// <summary>Makes the board from the pieces of the play scene.</summary>
    public virtual BaseGame CreateBoard(BoardParts parts) => new ClassicGame { Parts = parts };

    /// <summary>Adds what only this mode has, once everything else stands.</summary>
    public virtual void ExtendScene(Node scene, BaseGame game) { }

    /// <summary>What comes up after a win.</summary>
    public virtual Node CreateWinDialog() => NewWinDialog.Create();
    public virtual void ShowWin(Node dialog) => dialog.Get<NewWinDialog>()?.Init();

    /// <summary>Where the win's "Next" leads. In its own scene the next level simply begins.</summary>
    public virtual string NextScene => Scene;

    /// <summary>Gives the scene its states. A win is shown, and moves nobody on: what it brings, the mode has written already.</summary>
    public virtual void CreateStates(StateManager states)
    {
        (states.initGame, states.restartGame, states.gamePlayState) = (new(), new(), new());
        (states.winMoveOut, states.winMoveIn, states.winDisapper) = (new(), new ShowWinState(), new());
    }

    public virtual void ShowLandscape(BackgroundChanger changer) => changer.ShowNewestSubWorld();

    /// <summary>Whether the player may swipe as soon as the wheel stands, or the board says when.</summary>
    public virtual bool EnablesInputWithWheel => true;
    /// <summary>Whether cells hide butterflies, which hints look for.</summary>
    public virtual bool HasButterflies => false;

    /// <summary>The player asks for the way out, in the settings.</summary>
    public virtual void Leave(LevelMaster master) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(ExitScene);

    // ---- its help ----

    public override bool IsBannerAvailable => Ads.IsBannerAvailable();
    /// <summary>Whether there can ever be one.</summary>
    public virtual bool SupportsBanner => true;
    public virtual bool IsVideoAvailable => Ads.GameVideoIsAvailable();
    /// <summary>The <see cref="VideoPlace"/> whose rules apply to videos in the mode's levels.</summary>
    public virtual string VideoPlaceName => AdManager.REWARD_GAME;
    public virtual void ShowVideo() => Ads.ShowGameRewardVideo();
    /// <summary>Whether a wrong word brings the video sooner.</summary>
    public virtual bool OffersVideoAfterMistakes => true;
    public virtual bool OffersBees(BeforeGameConfig_Data config) => false;

    /// <summary>Whether the dictionary has the bonus words too.</summary>
    public virtual bool ListsBonusWords => true;

    /// <summary>Coins went for a hint, for moves or for lives.</summary>
    public virtual void OnCoinsSpent(int price) { }

    /// <summary>What reports call its levels.</summary>
    public virtual string LevelKind => "normal";
    /// <summary>What reports call the level in play, if a garden has it: "2-7".</summary>
    public virtual string GardenLevelName => "-1";
    /// <summary>What reports about videos call it; none if it has no name there.</summary>
    public virtual string? VideoReportName => null;
    /// <summary>The same for its map.</summary>
    public virtual string? MapVideoReportName => null;

    // What reports call the coins that went for lives and for moves.
    public virtual string BuyLifeReportName => Const.BuyLife;
    public virtual string BuyMovesReportName => Const.Rebirth;

    // ---- its lessons ----

    /// <summary>Whether the lessons of the classic levels are given here too.</summary>
    public virtual bool GivesClassicLessons => false;
    /// <summary>The lesson about swiping a word, while it is due; else none.</summary>
    public virtual GuideType GetWordLesson(BaseGame game) => GuideType.None;
    /// <summary>A word was found, so that lesson goes on.</summary>
    public virtual void ContinueLesson(BaseGame game) { }
    /// <summary>A lesson that only this mode has, and where it is marked as given.</summary>
    public virtual (GuideType Lesson, PrefData<bool> Seen)? OwnLesson => null;
    /// <summary>Whether the hints come back after a lesson about swiping, or wait for a lesson of their own.</summary>
    public virtual bool ShowsHintsAfterLesson => false;

    /// <summary>Whether a lesson fits in now.</summary>
    /// <param name="last">The one that was given before.</param>
    public virtual bool CanTeach(GuideType lesson, GuideType last, BaseGame game) => lesson switch
    {
        GuideType.FirstWord => Level.CurrentAbsLevel == 1 && !Data.GuideData.FirstLevel.Value,
        GuideType.SecondWord => last is GuideType.FirstWord or GuideType.SecondWord,
        GuideType.ChallengeWord => ChallengeGuid.FindCoinCells(game.wordList).Count > 0,
        GuideType.ReduceMoves => ReduceMovesGuide.MovesWithCollect is not null,
        GuideType.WeekRankGetStar or GuideType.DailyMore or GuideType.CatchButterfly2 or (>= GuideType.GPCollectPig and <= GuideType.GPGoldPigWord) => false,
        _ => true,
    };
}
