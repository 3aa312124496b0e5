using System.Numerics;

namespace Quillet.Game.Bowl;

public enum GameState { Prepare, Ongoing, Pause, Success, Failed }

/// <summary>Raised when the player has collected a tile that is a goal, or has lost it again.</summary>
/// <param name="id">The kind of the tile.</param>
public delegate void Tile3dLevelGoalEvent(int level, string id);

public delegate void Tile3dLevelSuccessEvent(int level);
public delegate void Tile3dLevelFailedEvent(int level);

/// <summary>
/// The rules of the bowl game: the tiles in the bowl, the tray, the goals and the clock. They work without a page, so that robots, tests
/// and the tool that creates the levels can use them too.
/// </summary>
/// <param name="loadModel">Returns the model for a kind of tile.</param>
public sealed partial class Tile3dController(BowlPhysics physics, Func<string, Model?> loadModel, Random random) : IDisposable
{
    /// <summary>How long a tile flies into the tray.</summary>
    private const float MoveDuration = 0.4f;

    /// <summary>How long the three tiles of a match move together before they disappear.</summary>
    private const float MatchDuration = 0.2f;

    /// <summary>Seconds until the game continues after the dialogs over its page have closed.</summary>
    private const float ResumeDelay = 0.5f;

    /// <summary>Functions to call later. They are called when <see cref="simulatedTime"/> reaches their time.</summary>
    private readonly List<(float Time, Action Call)> delayedCalls = [];

    /// <summary>All tiles of the level, wherever they are.</summary>
    private readonly List<TileEntity> tiles = [];

    private readonly List<TileEntity> tilesInBowl = [];
    private readonly List<TileEntity> tray = [];
    private GameState state;

    /// <summary>Seconds for which the clock is still frozen.</summary>
    private float freezeTimeLeft;

    /// <summary>Seconds of play so far. In simulations, they pass faster than in real time.</summary>
    private float simulatedTime;

    /// <summary>Seconds until the last tile has arrived in the tray.</summary>
    private float arrivalTimeLeft;

    /// <summary>Seconds until the game continues after the page was covered.</summary>
    private float resumeTimeLeft;

    private Tile3dLevelData? currentLayout;

    /// <summary>The time limit of the level, in seconds.</summary>
    private float timeLimit;

    public event Tile3dLevelGoalEvent? goalCollectEvent;
    public event Tile3dLevelSuccessEvent? levelSuccessEvent;
    public event Tile3dLevelFailedEvent? levelFailedEvent;

    /// <summary>Raised when the tiles of a level have been created.</summary>
    public event Action? TilesCreated;

    /// <summary>Raised when three tiles have cleared each other, with their position.</summary>
    public event Action<Vector3>? Matched;

    /// <summary>The number of the level's layout.</summary>
    public int Level { get; private set; }

    /// <summary>Seconds until the level is lost.</summary>
    public float RemainTime { get; set; }

    public bool IsTimeUp => RemainTime <= 0.001f;

    /// <summary>The tiles in the bowl.</summary>
    public List<TileEntity> ChessboradItems => tilesInBowl;

    /// <summary>The tiles in the tray, from left to right.</summary>
    public List<TileEntity> eliminateAreaItems => tray;

    /// <summary>The number of tiles of each kind that the player still has to collect. Negative if the player has collected more than necessary.</summary>
    public OrderedDictionary<string, int> GoalCards { get; } = [];

    public GameState gameState => state;

    /// <summary>Whether the level is won or lost.</summary>
    public bool IsDecided => state is GameState.Success or GameState.Failed;

    /// <summary>Seconds for which the clock is still frozen.</summary>
    public float pauseTime => freezeTimeLeft;

    public bool IsClickable { get; private set; } = true;

    /// <summary>Whether the player can take tiles now.</summary>
    public bool CanTakeTiles => IsClickable && state == GameState.Ongoing;

    /// <summary>All tiles of the level, including those that have been cleared.</summary>
    public IReadOnlyList<TileEntity> AllTiles => tiles;

    public BowlPhysics Physics => physics;

    /// <summary>Returns the position of a slot of the tray.</summary>
    public Func<int, Vector3> GetSlotPosition { get; set; } = static slot => new((slot - 3) * 0.8f, 0.3f, 4.2f);

    /// <summary>How many tiles the player still has to collect for all goals together.</summary>
    public int RemainGoalCount => GoalCards.Values.Sum(static count => Math.Max(count, 0));

    /// <summary>The number of free slots in the tray.</summary>
    public int RemainSpace => Tile3dConst.Capacity - tray.Count;

    public int GetRemainItemCount() => tilesInBowl.Count + tray.Count;
    public int GetTrayTileCount() => tray.Count;

    public void SetClickable(bool isClickable) => IsClickable = isClickable;

    /// <summary>Creates the tiles of a level and starts it.</summary>
    /// <param name="level">The number of the layout.</param>
    /// <param name="timeLimit">In seconds.</param>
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

    /// <summary>Starts the same level again.</summary>
    public void Retry() => Init(Level, currentLayout!, timeLimit);

    /// <summary>Removes all tiles and goals.</summary>
    public void Reset()
    {
        foreach (var tile in tiles) tile.EnablePhysics(false);
        tiles.Clear();
        delayedCalls.Clear();
        revertingTiles.Clear();
        tilesInBowl.Clear();
        tray.Clear();
        GoalCards.Clear();
        state = GameState.Prepare;
    }

    public void Update(float seconds)
    {
        simulatedTime += seconds;
        RunDelayedCalls();
        UpdateProps(seconds);
        arrivalTimeLeft -= seconds;
        if (resumeTimeLeft > 0)
        {
            resumeTimeLeft -= seconds;
            if (resumeTimeLeft <= 0) Resume();
        }
        physics.Update(seconds);
        foreach (var tile in tiles) tile.Update(seconds);
        if (state != GameState.Ongoing) return;
        if (freezeTimeLeft > 0) freezeTimeLeft -= seconds;
        else
        {
            RemainTime -= seconds;
            CheckTimeLimit();
        }
    }

    /// <summary>Pauses the game. It continues by itself shortly after the last call, so this is called in each frame in which the page is covered.</summary>
    public void PauseWhileCovered()
    {
        resumeTimeLeft = ResumeDelay;
        if (state == GameState.Ongoing) state = GameState.Pause;
    }

    /// <summary>Moves a tapped tile into the tray. Returns false if it can't be taken now.</summary>
    public bool TryTake(TileEntity tile)
    {
        var isInBowl = tilesInBowl.Contains(tile) && !IsReverting(tile);
        if (!isInBowl || !CanTakeTiles || IsPropPost) return false;
        MoveToEliminate(tile);
        return true;
    }

    /// <summary>Moves a tile into the tray, beside those of its kind, and checks whether the player has a match, wins or loses.</summary>
    public void MoveToEliminate(TileEntity tile)
    {
        arrivalTimeLeft = MoveDuration;
        var lastEqual = tray.FindLastIndex(other => other.Id == tile.Id);
        tray.Insert(lastEqual < 0 ? tray.Count : lastEqual + 1, tile);
        tilesInBowl.Remove(tile);
        tile.OnEnterEliminateArea();
        ChangeGoalCount(tile.Id, -1);
        MoveTilesToSlots();
        CheckTray();
    }

    /// <summary>Returns the slot at which the first match in the tray begins; -1 if there is none.</summary>
    public int FindMatchStart()
    {
        for (var slot = 0; slot + Tile3dConst.MatchSize <= tray.Count; slot++)
            if (HaveSameKind(slot, slot + 1) && HaveSameKind(slot, slot + 2)) return slot;
        return -1;
    }

    /// <summary>Returns whether the tile in a slot has an equal tile beside it.</summary>
    public bool HasEqualNeighbour(int slot) => HaveSameKind(slot, slot - 1) || HaveSameKind(slot, slot + 1);

    /// <summary>Returns whether both slots contain a tile, and these are equal. The slots may be outside the tray.</summary>
    private bool HaveSameKind(int slot, int otherSlot)
    {
        var areInTray = otherSlot >= 0 && Math.Max(slot, otherSlot) < tray.Count;
        return areInTray && tray[slot].Id == tray[otherSlot].Id;
    }

    /// <summary>Called when the tray has moved on the screen.</summary>
    public void OnUpdateErase() => MoveTilesToSlots();

    /// <param name="waitTime">In seconds of simulated time.</param>
    public void DelayCall(float waitTime, Action call) => delayedCalls.Add((simulatedTime + waitTime, call));

    /// <summary>Continues the level after a loss.</summary>
    public void PlayOn() => state = GameState.Ongoing;

    public void Dispose() => physics.Dispose();

    private void MoveTilesToSlots()
    {
        for (var slot = 0; slot < tray.Count; slot++) tray[slot].MoveTo(GetSlotPosition(slot), MoveDuration);
    }

    private void RunDelayedCalls()
    {
        for (var i = 0; i < delayedCalls.Count; i++)
        {
            if (delayedCalls[i].Time > simulatedTime) continue;
            var call = delayedCalls[i].Call;
            delayedCalls.RemoveAt(i--);
            call();
        }
    }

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

    private void Resume()
    {
        if (state == GameState.Pause) state = GameState.Ongoing;
    }

    /// <summary>Changes the number of tiles that are missing for a goal. Does nothing if this kind of tile is no goal.</summary>
    private void ChangeGoalCount(string kind, int change)
    {
        if (!GoalCards.TryGetValue(kind, out var count)) return;
        GoalCards[kind] = count + change;
        goalCollectEvent?.Invoke(Level, kind);
    }

    /// <summary>Checks the tray for a match, a win or a loss. The result counts at once, while the tiles of a match disappear later.</summary>
    private void CheckTray()
    {
        var start = FindMatchStart();
        if (start >= 0)
        {
            var match = tray.GetRange(start, Tile3dConst.MatchSize);
            tray.RemoveRange(start, Tile3dConst.MatchSize);
            AnimateMatch(match);
            if (RemainGoalCount < 1) Win();
        }
        else if (RemainSpace <= 0) Lose();
    }

    /// <summary>Moves the tiles of a match together and hides them. Then the other tiles close the gap.</summary>
    private void AnimateMatch(List<TileEntity> match)
    {
        DelayCall(MoveDuration, () =>
        {
            foreach (var tile in match) tile.MoveTo(match[1].Position, MatchDuration);
        });
        DelayCall(MoveDuration + MatchDuration, () =>
        {
            foreach (var tile in match) tile.IsHidden = true;
            Matched?.Invoke(match[1].Position);
        });
        DelayCall(MoveDuration + MatchDuration * 2, MoveTilesToSlots);
    }

    private void CheckTimeLimit()
    {
        if (IsTimeUp && RemainGoalCount > 0) Lose();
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
