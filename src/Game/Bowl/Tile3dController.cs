using System.Numerics;

namespace Quillet.Game.Bowl;

public enum GameState { Prepare, Ongoing, Pause, Success, Failed }

public delegate void Tile3dLevelGoalEvent(int level, string id);
public delegate void Tile3dLevelSuccessEvent(int level);
public delegate void Tile3dLevelFailedEvent(int level);

/// <summary>
/// The rules of a level: a heap, a tray, goals and a clock. They need no page, so robots, tests and the tool that makes the levels
/// play by them too.
/// </summary>
/// <param name="load">The model of a kind.</param>
public sealed partial class Tile3dController(BowlPhysics heap, Func<string, Model?> load, Random chance) : IDisposable
{
    private const float MoveTime = 0.4f, MeetTime = 0.2f, ResumeTime = 0.5f;

    private readonly List<(float At, Action Call)> later = [];
    private readonly List<TileEntity> all = [];
    private float now;
    private float entityMovingDown;
    private float covered;
    private Tile3dLevelData? curMap;
    private float limit;

    public event Tile3dLevelGoalEvent? goalCollectEvent;
    public event Tile3dLevelSuccessEvent? levelSuccessEvent;
    public event Tile3dLevelFailedEvent? levelFailedEvent;
    /// <summary>Other tiles lie there now.</summary>
    public event Action? TilesCreated;
    /// <summary>Three tiles have met here and are gone.</summary>
    public event Action<Vector3>? Matched;

    /// <summary>The layout that is played.</summary>
    public int Level { get; private set; }
    public float RemainTime { get; set; }
    /// <summary>The tiles in the bowl.</summary>
    public List<TileEntity> ChessboradItems { get; } = [];
    /// <summary>The tray, from left to right.</summary>
    public List<TileEntity> eliminateAreaItems { get; } = [];
    /// <summary>What is still to be collected of each kind; below 0 there was more than needed.</summary>
    public OrderedDictionary<string, int> GoalCards { get; } = [];
    public GameState gameState { get; private set; }
    /// <summary>Whether it is won or lost. Nothing helps any more, unless play goes on.</summary>
    public bool IsDecided => gameState is GameState.Success or GameState.Failed;
    /// <summary>Above 0, it runs down in place of the clock.</summary>
    public float pauseTime { get; private set; }
    public bool clickable { get; private set; } = true;

    /// <summary>All tiles of the level, those that are gone too.</summary>
    public IReadOnlyList<TileEntity> AllTiles => all;
    public BowlPhysics Physics => heap;
    /// <summary>Where the slots of the tray lie.</summary>
    public Func<int, Vector3> GetSlotPosition { get; set; } = static slot => new((slot - 3) * 0.8f, 0.3f, 4.2f);

    public int RemainGoalCount => GoalCards.Values.Sum(static count => Math.Max(count, 0));
    public int RemainSpace => Tile3dConst.Capacity - eliminateAreaItems.Count;
    public int GetRemainItemCount() => ChessboradItems.Count + eliminateAreaItems.Count;
    public int GetEliminateAreaItmeCount() => eliminateAreaItems.Count;

    public void SetClickable(bool enable) => clickable = enable;
    public void SetGameState(GameState pState) => gameState = pState;
    public float GetPauseTime() => pauseTime;
    public void SetPauseTime(float pPauseTime) => pauseTime = pPauseTime;

    /// <summary>Lays a level out and starts it.</summary>
    public void Init(int pLevel, Tile3dLevelData map, float seconds)
    {
        Reset();
        (Level, curMap, limit, RemainTime) = (pLevel, map, seconds, seconds);
        foreach (var layout in map.cardsLayout)
        {
            var model = load(layout.id) ?? throw new InvalidDataException($"There is no model of '{layout.id}'");
            foreach (var position in layout.posInfos) Lay(new(heap, layout.id, model), Tile3dLevelData.GetPos(position));
        }
        foreach (var goal in map.goalCards) GoalCards[goal.id] = goal.count;
        TilesCreated?.Invoke();
        StartGame();
    }

    /// <summary>The same level from its start.</summary>
    public void Retry() => Init(Level, curMap!, limit);

    /// <summary>Clears bowl, tray and goals.</summary>
    public void Reset()
    {
        foreach (var entity in all) entity.EnablePhysics(false);
        all.Clear();
        later.Clear();
        revertings.Clear();
        ChessboradItems.Clear();
        eliminateAreaItems.Clear();
        GoalCards.Clear();
        gameState = GameState.Prepare;
    }

    public void Update(float seconds)
    {
        now += seconds;
        for (var i = 0; i < later.Count; i++)
        {
            if (later[i].At > now) continue;
            var call = later[i].Call;
            later.RemoveAt(i--);
            call();
        }
        UpdateProp(seconds);
        entityMovingDown -= seconds;
        if (covered > 0 && (covered -= seconds) <= 0) Resume();
        heap.Update(seconds);
        foreach (var entity in all) entity.Update(seconds);
        if (gameState != GameState.Ongoing) return;
        if (pauseTime > 0) pauseTime -= seconds;
        else
        {
            RemainTime -= seconds;
            CheckFailed();
        }
    }

    /// <summary>Something lies over the level: nobody is playing until half a second after it has gone.</summary>
    public void PauseWhileCovered()
    {
        covered = ResumeTime;
        if (gameState == GameState.Ongoing) gameState = GameState.Pause;
    }

    /// <summary>Whether a tap on the bowl counts now.</summary>
    public bool TakesTaps => clickable && gameState == GameState.Ongoing;

    /// <summary>A tap: into the tray with it, unless a prop still works.</summary>
    public bool TryTake(TileEntity entity)
    {
        if (!TakesTaps || !ChessboradItems.Contains(entity) || revertings.Contains(entity) || IsPropPost) return false;
        MoveToEliminate(entity);
        return true;
    }

    /// <summary>Puts a tile beside those of its kind, and looks what comes of it.</summary>
    public void MoveToEliminate(TileEntity entity)
    {
        entityMovingDown = MoveTime;
        var last = eliminateAreaItems.FindLastIndex(other => other.Id == entity.Id);
        eliminateAreaItems.Insert(last < 0 ? eliminateAreaItems.Count : last + 1, entity);
        ChessboradItems.Remove(entity);
        entity.OnEnterEliminateArea();
        CheckGoal(entity, -1);
        OnUpdateErase();
        HitAnswer();
    }

    /// <summary>Where the first three equal neighbours of the tray begin; -1 if there are none.</summary>
    public int FindAnswerIndex()
    {
        for (var i = 0; i + Tile3dConst.Group <= eliminateAreaItems.Count; i++)
            if (eliminateAreaItems[i].Id == eliminateAreaItems[i + 1].Id && eliminateAreaItems[i].Id == eliminateAreaItems[i + 2].Id) return i;
        return -1;
    }

    /// <summary>Whether what lies in a slot has one of its kind beside it.</summary>
    public bool IsPair(int slot) => IsSame(slot, slot - 1) || IsSame(slot, slot + 1);

    private bool IsSame(int slot, int other) =>
        other >= 0 && Math.Max(slot, other) < eliminateAreaItems.Count && eliminateAreaItems[slot].Id == eliminateAreaItems[other].Id;

    /// <summary>Each tile of the tray goes to its slot.</summary>
    public void OnUpdateErase()
    {
        for (var i = 0; i < eliminateAreaItems.Count; i++) eliminateAreaItems[i].MoveTo(GetSlotPosition(i), MoveTime);
    }

    public void DelayCall(float waitTime, Action call) => later.Add((now + waitTime, call));

    /// <summary>Play goes on after a loss.</summary>
    public void PlayOn() => gameState = GameState.Ongoing;

    public void Dispose() => heap.Dispose();

    private void Lay(TileEntity entity, Vector3 place)
    {
        all.Add(entity);
        ChessboradItems.Add(entity);
        mapHeight = Math.Max(mapHeight, place.Y);
        entity.PutAt(place, Level == Tile3dConst.TutorialLayoutId ? BowlPhysics.GetFacingRotation(entity.Model) : Quaternion.CreateFromYawPitchRoll(Turn(), Turn(), Turn()));

        float Turn() => chance.NextSingle() * MathF.Tau;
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

    /// <summary>A match is decided at once; its tiles vanish afterwards.</summary>
    private void HitAnswer()
    {
        var start = FindAnswerIndex();
        if (start >= 0)
        {
            var match = eliminateAreaItems.GetRange(start, Tile3dConst.Group);
            eliminateAreaItems.RemoveRange(start, Tile3dConst.Group);
            EliminateAni(match);
            if (RemainGoalCount < 1) DoSuccess();
        }
        else if (RemainSpace <= 0) DoFailed();
    }

    private void EliminateAni(List<TileEntity> match)
    {
        DelayCall(MoveTime, () =>
        {
            foreach (var entity in match) entity.MoveTo(match[1].Position, MeetTime);
        });
        DelayCall(MoveTime + MeetTime, () =>
        {
            foreach (var entity in match) entity.Hidden = true;
            Matched?.Invoke(match[1].Position);
        });
        DelayCall(MoveTime + MeetTime * 2, OnUpdateErase);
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
