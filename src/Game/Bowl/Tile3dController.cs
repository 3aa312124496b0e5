using System.Numerics;

namespace Quillet.Game.Bowl;

public enum GameState { Prepare, Ongoing, Pause, Success, Failed }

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
    /// <summary>Duration of a tile's way into the tray, and of the movement that brings the tiles of a match together.</summary>
    private const float MoveDuration = 0.4f, MatchDuration = 0.2f;
    /// <summary>The game continues this long after the page is no longer covered.</summary>
    private const float ResumeDelay = 0.5f;

    private readonly List<(float Time, Action Call)> delayedCalls = [];
    private readonly List<TileEntity> all = [];
    /// <summary>Seconds of simulated time.</summary>
    private float now;
    /// <summary>Seconds until the last tile has arrived in the tray.</summary>
    private float entityMovingDown;
    /// <summary>Seconds until the game continues after the page was covered.</summary>
    private float resumeTimeLeft;
    private Tile3dLevelData? curMap;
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
    public float RemainTime { get; set; }
    /// <summary>The tiles in the bowl.</summary>
    public List<TileEntity> ChessboradItems { get; } = [];
    /// <summary>The tiles in the tray, from left to right.</summary>
    public List<TileEntity> eliminateAreaItems { get; } = [];
    /// <summary>The number of tiles of each kind that the player still has to collect. Negative if the player has collected more than necessary.</summary>
    public OrderedDictionary<string, int> GoalCards { get; } = [];
    public GameState gameState { get; private set; }
    /// <summary>Whether the level is won or lost.</summary>
    public bool IsDecided => gameState is GameState.Success or GameState.Failed;
    /// <summary>Seconds for which the clock is still frozen.</summary>
    public float pauseTime { get; private set; }
    public bool clickable { get; private set; } = true;

    /// <summary>All tiles of the level, including those that have been cleared.</summary>
    public IReadOnlyList<TileEntity> AllTiles => all;
    public BowlPhysics Physics => physics;
    /// <summary>Returns the position of a slot of the tray.</summary>
    public Func<int, Vector3> GetSlotPosition { get; set; } = static slot => new((slot - 3) * 0.8f, 0.3f, 4.2f);

    public int RemainGoalCount => GoalCards.Values.Sum(static count => Math.Max(count, 0));
    public int RemainSpace => Tile3dConst.Capacity - eliminateAreaItems.Count;
    public int GetRemainItemCount() => ChessboradItems.Count + eliminateAreaItems.Count;
    public int GetTrayTileCount() => eliminateAreaItems.Count;

    public void SetClickable(bool enable) => clickable = enable;
    public void SetGameState(GameState pState) => gameState = pState;
    public float GetPauseTime() => pauseTime;
    public void SetPauseTime(float pPauseTime) => pauseTime = pPauseTime;

    /// <summary>Creates the tiles of a level and starts it.</summary>
    /// <param name="seconds">The time limit.</param>
    public void Init(int pLevel, Tile3dLevelData map, float seconds)
    {
        Reset();
        Level = pLevel;
        curMap = map;
        timeLimit = seconds;
        RemainTime = seconds;
        foreach (var layout in map.cardsLayout)
        {
            var model = loadModel(layout.id) ?? throw new InvalidDataException($"There is no model for the tile '{layout.id}'");
            foreach (var position in layout.posInfos) AddTile(new(physics, layout.id, model), Tile3dLevelData.GetPos(position));
        }
        foreach (var goal in map.goalCards) GoalCards[goal.id] = goal.count;
        TilesCreated?.Invoke();
        StartGame();
    }

    /// <summary>Starts the same level again.</summary>
    public void Retry() => Init(Level, curMap!, timeLimit);

    /// <summary>Removes all tiles and goals.</summary>
    public void Reset()
    {
        foreach (var entity in all) entity.EnablePhysics(false);
        all.Clear();
        delayedCalls.Clear();
        revertings.Clear();
        ChessboradItems.Clear();
        eliminateAreaItems.Clear();
        GoalCards.Clear();
        gameState = GameState.Prepare;
    }

    public void Update(float seconds)
    {
        now += seconds;
        RunDelayedCalls();
        UpdateProp(seconds);
        entityMovingDown -= seconds;
        if (resumeTimeLeft > 0)
        {
            resumeTimeLeft -= seconds;
            if (resumeTimeLeft <= 0) Resume();
        }
        physics.Update(seconds);
        foreach (var entity in all) entity.Update(seconds);
        if (gameState != GameState.Ongoing) return;
        if (pauseTime > 0) pauseTime -= seconds;
        else
        {
            RemainTime -= seconds;
            CheckFailed();
        }
    }

    /// <summary>Pauses the game. It continues by itself shortly after the last call, so this is called in each frame in which the page is covered.</summary>
    public void PauseWhileCovered()
    {
        resumeTimeLeft = ResumeDelay;
        if (gameState == GameState.Ongoing) gameState = GameState.Pause;
    }

    /// <summary>Whether the player can take tiles now.</summary>
    public bool CanTakeTiles => clickable && gameState == GameState.Ongoing;

    /// <summary>Moves a tapped tile into the tray. Returns false if it can't be taken now.</summary>
    public bool TryTake(TileEntity entity)
    {
        if (!CanTakeTiles || !ChessboradItems.Contains(entity) || revertings.Contains(entity) || IsPropPost) return false;
        MoveToEliminate(entity);
        return true;
    }

    /// <summary>Moves a tile into the tray, beside those of its kind, and checks whether the player has a match, wins or loses.</summary>
    public void MoveToEliminate(TileEntity entity)
    {
        entityMovingDown = MoveDuration;
        var lastEqual = eliminateAreaItems.FindLastIndex(other => other.Id == entity.Id);
        eliminateAreaItems.Insert(lastEqual < 0 ? eliminateAreaItems.Count : lastEqual + 1, entity);
        ChessboradItems.Remove(entity);
        entity.OnEnterEliminateArea();
        CheckGoal(entity, -1);
        OnUpdateErase();
        HitAnswer();
    }

    /// <summary>Returns the slot at which the first match in the tray begins; -1 if there is none.</summary>
    public int FindAnswerIndex()
    {
        for (var i = 0; i + Tile3dConst.MatchSize <= eliminateAreaItems.Count; i++)
            if (eliminateAreaItems[i].Id == eliminateAreaItems[i + 1].Id && eliminateAreaItems[i].Id == eliminateAreaItems[i + 2].Id) return i;
        return -1;
    }

    /// <summary>Returns whether the tile in a slot has an equal tile beside it.</summary>
    public bool HasEqualNeighbour(int slot) => IsSame(slot, slot - 1) || IsSame(slot, slot + 1);

    private bool IsSame(int slot, int other) =>
        other >= 0 && Math.Max(slot, other) < eliminateAreaItems.Count && eliminateAreaItems[slot].Id == eliminateAreaItems[other].Id;

    /// <summary>Moves all tiles in the tray to their slots.</summary>
    public void OnUpdateErase()
    {
        for (var i = 0; i < eliminateAreaItems.Count; i++) eliminateAreaItems[i].MoveTo(GetSlotPosition(i), MoveDuration);
    }

    /// <param name="waitTime">In seconds of simulated time.</param>
    public void DelayCall(float waitTime, Action call) => delayedCalls.Add((now + waitTime, call));

    /// <summary>Continues the level after a loss.</summary>
    public void PlayOn() => gameState = GameState.Ongoing;

    public void Dispose() => physics.Dispose();

    private void RunDelayedCalls()
    {
        for (var i = 0; i < delayedCalls.Count; i++)
        {
            if (delayedCalls[i].Time > now) continue;
            var call = delayedCalls[i].Call;
            delayedCalls.RemoveAt(i--);
            call();
        }
    }

    private void AddTile(TileEntity entity, Vector3 position)
    {
        all.Add(entity);
        ChessboradItems.Add(entity);
        mapHeight = Math.Max(mapHeight, position.Y);
        var rotation = Level == Tile3dConst.TutorialLayoutId
            ? BowlPhysics.GetFacingRotation(entity.Model)
            : Quaternion.CreateFromYawPitchRoll(GetRandomAngle(), GetRandomAngle(), GetRandomAngle());
        entity.PutAt(position, rotation);

        float GetRandomAngle() => random.NextSingle() * MathF.Tau;
    }

    private void StartGame()
    {
        foreach (var entity in ChessboradItems) entity.EnablePhysics(true);
        if (Level == Tile3dConst.TutorialLayoutId) ChessboradItems.ForEach(static entity => entity.LockRotate());
        else Shuffle();
        gameState = GameState.Ongoing;
    }

    private void Resume()
    {
        if (gameState == GameState.Pause) gameState = GameState.Ongoing;
    }

    private void CheckGoal(TileEntity entity, int change)
    {
        if (!GoalCards.TryGetValue(entity.Id, out var count)) return;
        GoalCards[entity.Id] = count + change;
        goalCollectEvent?.Invoke(Level, entity.Id);
    }

    /// <summary>Checks the tray for a match, a win or a loss. The result counts at once, while the tiles of a match disappear later.</summary>
    private void HitAnswer()
    {
        var start = FindAnswerIndex();
        if (start >= 0)
        {
            var match = eliminateAreaItems.GetRange(start, Tile3dConst.MatchSize);
            eliminateAreaItems.RemoveRange(start, Tile3dConst.MatchSize);
            EliminateAni(match);
            if (RemainGoalCount < 1) DoSuccess();
        }
        else if (RemainSpace <= 0) DoFailed();
    }

    private void EliminateAni(List<TileEntity> match)
    {
        DelayCall(MoveDuration, () =>
        {
            foreach (var entity in match) entity.MoveTo(match[1].Position, MatchDuration);
        });
        DelayCall(MoveDuration + MatchDuration, () =>
        {
            foreach (var entity in match) entity.IsHidden = true;
            Matched?.Invoke(match[1].Position);
        });
        DelayCall(MoveDuration + MatchDuration * 2, OnUpdateErase);
    }

    private void CheckFailed()
    {
        if (RemainTime <= 0.001f && RemainGoalCount > 0) DoFailed();
    }

    private void DoSuccess()
    {
        if (IsDecided) return;
        gameState = GameState.Success;
        levelSuccessEvent?.Invoke(Level);
    }

    private void DoFailed()
    {
        if (IsDecided) return;
        gameState = GameState.Failed;
        levelFailedEvent?.Invoke(Level);
    }
}
