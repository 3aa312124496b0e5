using System.Collections.Concurrent;
namespace Quillet.Game;

/// <summary>
/// A level on the road of the map. It shows whether the level is passed, current or locked; a click starts it unless it is locked. Levels
/// that the player has won since the last visit keep their old look until <see cref="PlayUnlockedAnimation"/> is called.
/// </summary>
public sealed class MapNormalLevel : MapBaseLevel, IFBListener
{
    private const float NormalSize = 92, CurrentSize = 138;
    /// <summary>In seconds. The hand only helps players who haven't clicked the level by then.</summary>
    private const float HandDelay = 5;
    private const float LockHideDelay = 1.5f;

    private readonly ConcurrentQueue<Action> mainThreadActionList = new();
    private Panel unlockedRender = null!, lockedRender = null!, coinsRenderer = null!;
    private Caption levelText = null!;
    private GuideHand handPrefab = null!;
    private Animator unlockAnimator = null!;
    private Node? curLevelParticleObj;
    private MapFBFriendItem? friendItem;
    private Coroutine? handDelay;
    private bool isUnlocked;

    public required int world { get; init; }
    public required int subWorld { get; init; }
    public required int level { get; init; }
    /// <summary>The level's index on the whole map, from 0.</summary>
    public required int absLevel { get; init; }
    /// <summary>Index of the newest level that the player has unlocked.</summary>
    public required int unlockedLevel { get; init; }
    /// <summary>Index of the newest level that the map has already shown as unlocked.</summary>
    public required int unlockedMapLevel { get; init; }

    /// <param name="firstLevel">Index of the sub-world's first level on the whole map.</param>
    public static MapNormalLevel Create(int world, int subWorld, int level, int firstLevel)
    {
        var player = Data.LevelData;
        var node = new MapNormalLevel
        {
            solvedSprite = "ui/node-passed", currentSprite = "ui/node-current", lockedSprite = "ui/node-locked",
            world = world, subWorld = subWorld, level = level, absLevel = firstLevel + level,
            // After the player has won every level, the last one stays the current one.
            unlockedLevel = Math.Min(player.CurrentAbsUnlockLevel, player.ClassicTotalLevelCount) - 1,
            unlockedMapLevel = player.UnlockedMapLevel,
        };
        _ = new Button
        {
            Name = $"Level{node.absLevel + 1}", Size = (NormalSize, NormalSize), Click = node.OnClick,
            Children = [
                node.lockedRender = new Panel("Locked") { Size = (NormalSize, NormalSize), Picture = node.lockedSprite },
                node.unlockedRender = new Panel("Unlocked") { Size = (NormalSize, NormalSize) },
                node.levelText = new Caption($"{node.absLevel + 1}", 34, Theme.Coral) { Y = 2, Size = (60, 50), MinTextSize = 20 },
                node.coinsRenderer = new Panel("Coins") { Picture = "ui/icon-coin", Size = (36, 36), Position = (30, 30) },
                node.handPrefab = new GuideHand { Active = false },
            ],
            Components = [node, node.unlockAnimator = new Animator()],
        };
        node.unlockAnimator.Add("isPlay", node.CreateUnlockAnimation);
        return node;
    }

    public bool IsCurrentLevel() => absLevel == unlockedLevel;
    /// <summary>Whether the level's look is out of date: the player has unlocked or passed the level since the last visit to the map.</summary>
    public bool IsUnlockedMapLevel() => absLevel >= unlockedMapLevel && absLevel <= unlockedLevel;

    public void SetCoinsActive(bool active) => coinsRenderer.Active = active;

    public override void Initialize()
    {
        if (absLevel < unlockedMapLevel) ShowAsPassed();
        else if (absLevel == unlockedMapLevel) ShowAsCurrent();
        else ShowAsLocked();
        isUnlocked = absLevel <= unlockedLevel;
        if (isUnlocked) coinsRenderer.Active = false;
        if (IsCurrentLevel())
        {
            MapWorld.main?.SetCurrentLevel(this);
            EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideShow, HandShowEvent);
            EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideClose, HandChoseEvent);
            HandShowEvent();
        }
        InitializeFriendItem();
    }

    public override void OnClick()
    {
        if (!isUnlocked) return;
        UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, false);
        Sound.instance?.Play(Sound.Others.EnterGame, 1);
        CUtils.OpenLevel(world, subWorld, level);
    }

    public void PlayUnlockedAnimation()
    {
        DestroyResources();
        if (IsCurrentLevel()) ShowAsCurrent();
        else
        {
            ShowAsPassed();
            Node.Add(CellEffects.CreateSplash());
        }
        unlockAnimator.Play("isPlay");
        After(unlockAnimator.GetDuration("isPlay") + LockHideDelay, () => lockedRender.Active = false);
    }

    // ---- the hand that points at the current level ----

    public void HandShowEvent()
    {
        if (StaticUI.Instance.HasSomethingShow() || DialogController.instance is { current: not null }
            || !UPlayerPrefs.GetBool(PrefKeys.NeedShowMapHand, false)) return;
        handDelay?.Stop();
        handDelay = After(HandDelay, HandShow);
    }

    public void HandShow()
    {
        handPrefab.Active = true;
        handPrefab.TapOn(Node);
    }

    public void HandChoseEvent()
    {
        handDelay?.Stop();
        handPrefab.Active = false;
    }

    // ---- friends ----

    public void OnFBFriendGetSuccess() => AddActionForMainThread(InitializeFriendItem);
    public void OnFBFriendGetFailure() { }

    /// <summary>May be called from any thread.</summary>
    public void AddActionForMainThread(Action action) => mainThreadActionList.Enqueue(action);

    /// <summary>Shows the pictures of friends who are at this level. At the current level, the player's own picture comes first.</summary>
    public void InitializeFriendItem()
    {
        var manager = AppFacade.Instance.GetFaceBookManager;
        if (!Data.FireBaseData.FireBaseFriendDownLoadFinished && !manager.IsFacebookLoggedIn()) return;
        var friends = manager.GetFriendsByLevel(world, subWorld, level);
        if (IsCurrentLevel()) friends = [.. friends.OrderByDescending(static friend => friend.id == Data.FireBaseData.FBUserID)];
        if (friends.Count > 0)
        {
            friendItem ??= Node.Add(new MapFBFriendItem());
            friendItem.Position = IsCurrentLevel() ? (-66, 52) : (-50, 38);
            friendItem.listFriend = friends;
        }
        friendItem?.Active = friends.Count > 0;
    }

    protected override void OnStart() => AppFacade.Instance.GetFaceBookManager.RegisterListener(this);

    protected override void OnUpdate()
    {
        while (mainThreadActionList.TryDequeue(out var action)) EventController.Notify(action, 0, static (call, _) => call());
    }

    protected override void OnDestroy()
    {
        DestroyResources();
        AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);
    }

    private void DestroyResources()
    {
        curLevelParticleObj?.Destroy();
        curLevelParticleObj = null;
    }

    private void ShowAsLocked()
    {
        levelText.OutlineColor = Theme.Grey.Dark;
        lockedRender.Active = true;
        unlockedRender.Active = false;
    }

    private void ShowAsPassed()
    {
        ShowAsUnlocked(solvedSprite, Theme.Coral, NormalSize);
        levelText.TextSize = 34;
        levelText.Size = (60, 50);
        levelText.Y = 2;
    }

    private void ShowAsCurrent()
    {
        ShowAsUnlocked(currentSprite, Theme.Gold, CurrentSize);
        levelText.TextSize = 50;
        levelText.Size = (92, 70);
        levelText.Y = 3;
        curLevelParticleObj = Node.Add(new LevelGlow(CurrentSize));
        curLevelParticleObj.MoveToBack();
    }

    private void ShowAsUnlocked(Picture? sprite, Tone tone, float size)
    {
        lockedRender.Active = false;
        unlockedRender.Active = true;
        unlockedRender.Picture = sprite;
        unlockedRender.Size = Node.Size = (size, size);
        levelText.OutlineColor = tone.Dark;
    }

    private Sequence CreateUnlockAnimation() => new Sequence(unlockedRender)
        .Insert(0, () => unlockedRender.Scale = (0.4f, 0.4f))
        .Insert(0, unlockedRender.ScaleTo(1, 0.5f).Ease(Ease.BackOut));
}
