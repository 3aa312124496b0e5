using GuideType = Quillet.Game.UserGuid.GuideType;

namespace Quillet.Game;

/// <summary>
/// A way to play the word game. It answers for everything in which the modes differ, so that nobody else has to ask which one
/// is played: <c>PlayMode.Current.LevelNumber</c>. A new mode derives from this class and stands in <see cref="All"/>.
/// </summary>
public abstract class PlayMode : Puzzle
{
    public static PlayMode Classic { get; } = new ClassicMode();

    public static IReadOnlyList<PlayMode> All { get; } =
        [Classic, new TournamentMode(), new DailyMode(), new ButterflyMode(), new HolidayMode(), new TravelMode()];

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

    /// <summary>Whether its scene is open, and not its map.</summary>
    public bool IsPlayed => Stage.Scenes.Active == Scene;

    // ---- its levels ----

    /// <summary>Fills what the board is laid out from, colours included. Answers false when there is no such level, or none that can be played.</summary>
    public abstract bool LoadLevel(GameLevelData level);

    /// <summary>Whether it is the player's newest one, which counts and is kept.</summary>
    public virtual bool IsNewestLevel => true;
    /// <summary>Whether bonus words of a level that was left are there again.</summary>
    public virtual bool KeepsBonusWords => false;

    /// <summary>The points of the level in play.</summary>
    public abstract int Points { get; set; }
    /// <summary>Whether rows of words bring points.</summary>
    public virtual bool CountsRows => Level.IsLastLevel();
    /// <summary>Whether these points are seen to fly.</summary>
    public virtual bool ShowsRows => Level.IsLastLevel();

    // ---- its scene ----

    /// <summary>Makes the board from the pieces of the play scene.</summary>
    public virtual BaseGame Board(BoardParts parts) => new ClassicGame { Parts = parts };

    /// <summary>Adds what only this mode has, once everything else stands.</summary>
    public virtual void Furnish(Node scene, BaseGame game) { }

    /// <summary>What comes up after a win.</summary>
    public virtual Node WinDialog() => NewWinDialog.Make();
    public virtual void ShowWin(Node dialog) => dialog.Get<NewWinDialog>()?.Init();

    /// <summary>Gives the scene its states.</summary>
    public virtual void Prepare(StateManager states)
    {
        (states.initGame, states.restartGame, states.gamePlayState) = (new(), new(), new());
        (states.winMoveOut, states.winMoveIn, states.winDisapper) = (new(), new WinMoveInState(), new());
    }

    public virtual void ShowLandscape(BackgroundChanger changer) => changer.ShowNewestLand();

    /// <summary>Whether the player may swipe as soon as the wheel stands, or the board says when.</summary>
    public virtual bool BeginsWithWheel => true;
    /// <summary>Whether cells hide butterflies, which hints look for.</summary>
    public virtual bool HidesButterflies => false;
    /// <summary>Seconds for which the points of a win stay.</summary>
    public virtual float PointsStay => 0;

    /// <summary>The player asks for the way out, in the settings.</summary>
    public virtual void Leave(LevelMaster master) { }

    // ---- its help ----

    public override bool BannerIsAvailable => Ads.IsBannerAvailable();
    public virtual bool VideoIsAvailable => Ads.GameVideoIsAvailable();
    public virtual void ShowVideo() => Ads.ShowGameRewardVideo();
    /// <summary>Whether a wrong word brings the video sooner.</summary>
    public virtual bool HelpsAfterMistakes => true;
    public virtual bool OffersBees(BeforeGameConfig_Data config) => false;

    /// <summary>Coins went for a hint, for moves or for lives.</summary>
    public virtual void OnHintBought(int price) { }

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
        GuideType.WeekRankGetStar or GuideType.DailyMore => false,
        _ => true,
    };
}
