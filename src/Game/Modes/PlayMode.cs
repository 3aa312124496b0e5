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
        [Classic, new TournamentMode(), new DailyMode(), new ButterflyMode(), new HolidayMode(), new TravelMode()];

    private static readonly PerStage<List<PlayMode>> all = new(static () => [.. Shipped]);

    public static List<PlayMode> All => all.Value;

    /// <summary>The mode of the open scene, or the one that was played last.</summary>
    public static new PlayMode Current => Level.Mode;

    protected static LevelData Level => Data.LevelData;
    protected static AdManager Ads => AppFacade.Instance.GetAdManager;

    /// <summary>The mode to which a scene belongs; none for those that belong to none.</summary>
    public static new PlayMode? Of(string scene) =>
        scene == SceneNames.Login ? Classic : All.FirstOrDefault(mode => scene == mode.Scene || scene == mode.Map);

    // ---- its places ----

    public abstract LevelData.GameMode gameMode { get; }
    public virtual GameType gameType => GameType.Classic;

    /// <summary>The one whose levels are played in a scene; none for maps and all others.</summary>
    public static PlayMode? PlayedIn(string scene) => All.FirstOrDefault(mode => scene == mode.Scene);

    /// <summary>Whether its levels are those of the long road: a win moves the player on there, and offers, jar and reports count with it.</summary>
    public virtual bool IsRoad => false;
    /// <summary>What it calls its own in the store.</summary>
    public virtual string StoreName => Scene;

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
    public virtual bool CountsRows => false;
    /// <summary>Whether these points are seen to fly.</summary>
    public virtual bool ShowsRows => CountsRows;

    // ---- its scene ----

    /// <summary>Makes the board from the pieces of the play scene.</summary>
    public virtual BaseGame Board(BoardParts parts) => new ClassicGame { Parts = parts };

    /// <summary>Adds what only this mode has, once everything else stands.</summary>
    public virtual void Furnish(Node scene, BaseGame game) { }

    /// <summary>What comes up after a win.</summary>
    public virtual Node WinDialog() => NewWinDialog.Make();
    public virtual void ShowWin(Node dialog) => dialog.Get<NewWinDialog>()?.Init();

    /// <summary>Where the win's "Next" leads. In its own scene the next level simply begins.</summary>
    public virtual string NextScene => Scene;

    /// <summary>Gives the scene its states. A win is shown, and moves nobody on: what it brings, the mode has written already.</summary>
    public virtual void Prepare(StateManager states)
    {
        (states.initGame, states.restartGame, states.gamePlayState) = (new(), new(), new());
        (states.winMoveOut, states.winMoveIn, states.winDisapper) = (new(), new ShowWinState(), new());
    }

    public virtual void ShowLandscape(BackgroundChanger changer) => changer.ShowNewestSubWorld();

    /// <summary>Whether the player may swipe as soon as the wheel stands, or the board says when.</summary>
    public virtual bool BeginsWithWheel => true;
    /// <summary>Whether cells hide butterflies, which hints look for.</summary>
    public virtual bool HidesButterflies => false;

    /// <summary>The player asks for the way out, in the settings.</summary>
    public virtual void Leave(LevelMaster master) => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(Exit);

    // ---- its help ----

    public override bool BannerIsAvailable => Ads.IsBannerAvailable();
    /// <summary>Whether there can ever be one.</summary>
    public virtual bool HasBanner => true;
    public virtual bool VideoIsAvailable => Ads.GameVideoIsAvailable();
    /// <summary>The <see cref="VideoPlace"/> whose rules apply to videos in the mode's levels.</summary>
    public virtual string VideoPlaceName => AdManager.REWARD_GAME;
    public virtual void ShowVideo() => Ads.ShowGameRewardVideo();
    /// <summary>Whether a wrong word brings the video sooner.</summary>
    public virtual bool HelpsAfterMistakes => true;
    public virtual bool OffersBees(BeforeGameConfig_Data config) => false;

    /// <summary>Whether the dictionary has the bonus words too.</summary>
    public virtual bool ListsBonusWords => true;

    /// <summary>Coins went for a hint, for moves or for lives.</summary>
    public virtual void OnHintBought(int price) { }

    /// <summary>What reports call its levels.</summary>
    public virtual string LevelKind => "normal";
    /// <summary>What reports call the level in play, if a garden has it: "2-7".</summary>
    public virtual string GardenPlace => "-1";
    /// <summary>What reports about videos call it; none if it has no name there.</summary>
    public virtual string? VideoName => null;
    /// <summary>The same for its map.</summary>
    public virtual string? MapVideoName => null;

    // What reports call the coins that went for lives and for moves.
    public virtual string LifeSpending => Const.BuyLife;
    public virtual string MoveSpending => Const.Rebirth;

    // ---- its lessons ----

    /// <summary>Whether the lessons of the classic levels are given here too.</summary>
    public virtual bool GivesClassicLessons => false;
    /// <summary>The lesson about swiping a word, while it is due; else none.</summary>
    public virtual GuideType WordLesson(BaseGame game) => GuideType.None;
    /// <summary>A word was found, so that lesson goes on.</summary>
    public virtual void GoOnTeaching(BaseGame game) { }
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
