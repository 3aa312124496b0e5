using System.Numerics;

namespace Quillet.Game.Bowl;

public enum GameState { Prepare, Ongoing, Pause, Success, Failed }

/// <summary>Called when the player has collected a tile that is a goal of the level, or has put it back.</summary>
/// <param name="id">The kind of the tile, such as "duck".</param>
public delegate void Tile3dLevelGoalEvent(int level, string id);

public delegate void Tile3dLevelSuccessEvent(int level);
public delegate void Tile3dLevelFailedEvent(int level);

/// <summary>The rules of the bowl game. They also work without a page, for tests and for the tool that creates levels.</summary>
/// <param name="loadModel">Returns the 3D model for a kind of tile.</param>
public sealed partial class Tile3dController(BowlPhysics physics, Func<string, Model?> loadModel, Random random) : IDisposable
{
    /// <summary>How long three equal tiles in the tray move together before they disappear, in seconds.</summary>
    private const float MatchDuration = 0.2f;

    /// <summary>When a dialog over the game has closed, the game continues after this delay, in seconds.</summary>
    private const float ResumeDelay = 0.5f;

    private readonly DelayedCalls delayedCalls = new();

    /// <summary>All tiles of the level, including those that have disappeared.</summary>
    private readonly List<TileEntity> tiles = [];

    private readonly List<TileEntity> tilesInBowl = [];
    private GameState state;
    private bool isClickable = true;

    /// <summary>How long the clock is still frozen, in seconds.</summary>
    private float freezeTimeLeft;

    /// <summary>The time until the last taken tile arrives in the tray, in seconds.</summary>
    private float arrivalTimeLeft;

    /// <summary>The time until the game continues after a dialog has closed, in seconds.</summary>
    private float resumeTimeLeft;

    private Tile3dLevelData? currentLayout;

    /// <summary>The time limit of the level, in seconds.</summary>
    private float timeLimit;

    public event Tile3dLevelGoalEvent? goalCollectEvent;
    public event Tile3dLevelSuccessEvent? levelSuccessEvent;
    public event Tile3dLevelFailedEvent? levelFailedEvent;

    /// <summary>Called when the tiles of a level have been created.</summary>
    public event Action? TilesCreated;

    /// <summary>Called when three equal tiles disappear, with their position.</summary>
    public event Action<Vector3>? Matched;

    /// <summary>The number of the level's layout, such as 20004. The number that players see is <see cref="LevelRun.Level"/>.</summary>
    public int Level { get; private set; }

    /// <summary>The time left to win the level, in seconds.</summary>
    public float RemainTime { get; set; }

    public bool IsTimeUp => RemainTime <= 0.001f;

    /// <summary>The tiles in the bowl.</summary>
    public List<TileEntity> ChessboradItems => tilesInBowl;

    /// <summary>The tiles in the tray, from left to right.</summary>
    public List<TileEntity> eliminateAreaItems => Tray.Tiles;

    /// <summary>How many tiles of each kind the player still has to collect. Negative if the player has collected more than necessary.</summary>
    public OrderedDictionary<string, int> GoalCards { get; } = [];

    public GameState gameState => state;

    /// <summary>Whether the player has won or lost the level.</summary>
    public bool IsDecided => state is GameState.Success or GameState.Failed;

    /// <summary>How long the clock is still frozen, in seconds.</summary>
    public float pauseTime => freezeTimeLeft;

    /// <summary>Whether the player can take tiles now.</summary>
    public bool CanTakeTiles => isClickable && state == GameState.Ongoing;

    /// <summary>All tiles of the level, including those that have disappeared.</summary>
    public IReadOnlyList<TileEntity> AllTiles => tiles;

    public BowlPhysics Physics => physics;

    public TileTray Tray { get; } = new();

    /// <summary>How many tiles the player still has to collect to win the level.</summary>
    public int RemainGoalCount => GoalCards.Values.Sum(static count => Math.Max(count, 0));

    /// <summary>How many more tiles fit into the tray.</summary>
    public int RemainSpace => Tray.FreeSlots;

    public int GetRemainItemCount() => tilesInBowl.Count + Tray.Tiles.Count;
    public int GetTrayTileCount() => Tray.Tiles.Count;

    /// <summary>Sets whether the player can take tiles while the level runs.</summary>
    public void SetClickable(bool isClickable) => this.isClickable = isClickable;

    /// <summary>Creates the tiles of a level and starts it.</summary>
    /// <param name="level">The number of the level.</param>
    /// <param name="timeLimit">The time limit in seconds.</param>
    public void Init(int level, Tile3dLevelData layout, float timeLimit)
    {
        Reset();
        Level = level;
        currentLayout = layout;
        this.timeLimit = timeLimit;
        RemainTime = timeLimit;
        foreach (var kind in layout.cardsLayout)
        {
            var model = loadModel(kind.id) ?? throw new InvalidDataException($"There is no model for the tile '{kind.id}'");
            foreach (var packedPosition in kind.posInfos) AddTile(new(physics, kind.id, model), Tile3dLevelData.GetPos(packedPosition));
        }
        foreach (var goal in layout.goalCards) GoalCards[goal.id] = goal.count;
        TilesCreated?.Invoke();
        StartGame();
    }

    /// <summary>Starts the current level again.</summary>
    public void Retry() => Init(Level, currentLayout!, timeLimit);

    /// <summary>Removes all tiles and goals.</summary>
    public void Reset()
    {
        foreach (var tile in tiles) tile.EnablePhysics(false);
        tiles.Clear();
        delayedCalls.Clear();
        revertingTiles.Clear();
        tilesInBowl.Clear();
        Tray.Tiles.Clear();
        GoalCards.Clear();
        state = GameState.Prepare;
    }

    public void Update(float seconds)
    {
        delayedCalls.Update(seconds);
        props.Update(seconds);
        arrivalTimeLeft -= seconds;
        UpdatePause(seconds);
        physics.Update(seconds);
        foreach (var tile in tiles) tile.Update(seconds);
        if (state == GameState.Ongoing) UpdateClock(seconds);
    }

    /// <summary>Pauses the game for a moment. While a dialog covers the page, this is called in every frame, so that the game stays paused.</summary>
    public void PauseWhileCovered()
    {
        resumeTimeLeft = ResumeDelay;
        if (state == GameState.Ongoing) state = GameState.Pause;
    }

    /// <summary>Moves a tile from the bowl into the tray. Returns false if the player can't take it now.</summary>
    public bool TryTake(TileEntity tile)
    {
        var isInBowl = tilesInBowl.Contains(tile) && !IsReverting(tile);
        if (!isInBowl || !CanTakeTiles || IsPropPost) return false;
        MoveToEliminate(tile);
        return true;
    }

    /// <summary>Moves a tile into the tray, next to equal ones. Then checks whether the level is won or lost.</summary>
    public void MoveToEliminate(TileEntity tile)
    {
        arrivalTimeLeft = TileTray.MoveDuration;
        Tray.Add(tile);
        tilesInBowl.Remove(tile);
        tile.OnEnterEliminateArea();
        ChangeGoalCount(tile.Id, -1);
        Tray.MoveTilesToSlots();
        CheckTray();
    }

    /// <summary>Called when the tray has moved on the screen. The tiles in it have to follow.</summary>
    public void OnUpdateErase() => Tray.MoveTilesToSlots();

    /// <param name="waitTime">The delay in seconds. It passes with each <see cref="Update"/>, also while the game is paused.</param>
    public void DelayCall(float waitTime, Action call) => delayedCalls.Add(waitTime, call);

    /// <summary>Continues the level after the player has lost it.</summary>
    public void PlayOn() => state = GameState.Ongoing;

    public void Dispose() => physics.Dispose();

    private void AddTile(TileEntity tile, Vector3 position)
    {
        tiles.Add(tile);
        tilesInBowl.Add(tile);
        layoutHeight = Math.Max(layoutHeight, position.Y);
        var rotation = Level == Tile3dConst.TutorialLayoutId
            ? BowlPhysics.GetFacingRotation(tile.Model)
            : Quaternion.CreateFromYawPitchRoll(GetRandomAngle(), GetRandomAngle(), GetRandomAngle());
        tile.PutAt(position, rotation);

        float GetRandomAngle() => random.NextSingle() * MathF.Tau;
    }

    private void StartGame()
    {
        foreach (var tile in tilesInBowl) tile.EnablePhysics(true);
        if (Level == Tile3dConst.TutorialLayoutId) tilesInBowl.ForEach(static tile => tile.LockRotate());
        else Shuffle();
        state = GameState.Ongoing;
    }

    /// <summary>Continues the game when no dialog has covered the page for a moment.</summary>
    private void UpdatePause(float seconds)
    {
        if (resumeTimeLeft <= 0) return;
        resumeTimeLeft -= seconds;
        if (resumeTimeLeft <= 0 && state == GameState.Pause) state = GameState.Ongoing;
    }

    private void UpdateClock(float seconds)
    {
        if (freezeTimeLeft > 0)
        {
            freezeTimeLeft -= seconds;
            return;
        }
        RemainTime -= seconds;
        if (IsTimeUp && RemainGoalCount > 0) Lose();
    }

    /// <summary>Changes how many tiles of a kind the player still has to collect. Does nothing if they aren't a goal of the level.</summary>
    private void ChangeGoalCount(string kind, int change)
    {
        if (!GoalCards.TryGetValue(kind, out var count)) return;
        GoalCards[kind] = count + change;
        goalCollectEvent?.Invoke(Level, kind);
    }

    /// <summary>
    /// Checks whether the tray contains three equal tiles, and whether the level is won or lost. The result counts at once, and the tiles disappear later.
    /// </summary>
    private void CheckTray()
    {
        if (Tray.TakeMatch() is { } match)
        {
            AnimateMatch(match);
            if (RemainGoalCount < 1) Win();
        }
        else if (RemainSpace <= 0) Lose();
    }

    /// <summary>Moves three equal tiles together and hides them. Then the other tiles in the tray close the gap.</summary>
    private void AnimateMatch(List<TileEntity> match)
    {
        DelayCall(TileTray.MoveDuration, () =>
        {
            foreach (var tile in match) tile.MoveTo(match[1].Position, MatchDuration);
        });
        DelayCall(TileTray.MoveDuration + MatchDuration, () =>
        {
            foreach (var tile in match) tile.IsHidden = true;
            Matched?.Invoke(match[1].Position);
        });
        DelayCall(TileTray.MoveDuration + MatchDuration * 2, Tray.MoveTilesToSlots);
    }

    private void Win()
    {
        if (IsDecided) return;
        state = GameState.Success;
        levelSuccessEvent?.Invoke(Level);
    }

    private void Lose()
    {
        if (IsDecided) return;
        state = GameState.Failed;
        levelFailedEvent?.Invoke(Level);
    }
}
