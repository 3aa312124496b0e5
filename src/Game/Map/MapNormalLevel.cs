using System.Collections.Concurrent;
namespace Quillet.Game;

/// <summary>
/// A level of the road. It shows whether it is passed, current or closed; a click on an open one starts it. Levels that were won
/// since the map was last seen keep their old look until <see cref="PlayUnlockedAnimation"/> changes it before the player's eyes.
/// </summary>
public sealed class MapNormalLevel : MapBaseLevel, IFBListener
{
    private const float Side = 92, LargeSide = 138;
    private const float HandDelay = 5, RestDelay = 1.5f;

    private readonly ConcurrentQueue<Action> mainThreadActionList = new();
    private Panel unlockedRender = null!, lockedRender = null!, coinsRenderer = null!;
    private Caption levelText = null!;
    private GuideHand handPrefab = null!;
    private Animator unlockAnimator = null!;
    private Node? curLevelParticleObj;
    private MapFBFriendItem? friendItem;
    private Coroutine? hand;
    private bool isUnlocked;

    public required int world { get; init; }
    public required int subWorld { get; init; }
    public required int level { get; init; }
    /// <summary>Counted from 0 over the whole map.</summary>
    public required int absLevel { get; init; }
    /// <summary>The newest level that is open.</summary>
    public required int unlockedLevel { get; init; }
    /// <summary>The newest one that the map has shown as open.</summary>
    public required int unlockedMapLevel { get; init; }

    public static MapNormalLevel Create(int world, int subWorld, int level, int first)
    {
        var player = Data.LevelData;
        var node = new MapNormalLevel
        {
            solvedSprite = "ui/node-passed", currentSprite = "ui/node-current", lockedSprite = "ui/node-locked",
            world = world, subWorld = subWorld, level = level, absLevel = first + level,
            // Whoever has won everything stands at the last one.
            unlockedLevel = Math.Min(player.CurrentAbsUnlockLevel, player.ClassicTotalLevelCount) - 1, unlockedMapLevel = player.UnlockedMapLevel,
        };
        _ = new Button
        {
            Name = $"Level{node.absLevel + 1}", Size = (Side, Side), Click = node.OnClick,
            Children = [
                node.lockedRender = new Panel("Locked") { Size = (Side, Side), Picture = node.lockedSprite },
                node.unlockedRender = new Panel("Unlocked") { Size = (Side, Side) },
                node.levelText = new Caption($"{node.absLevel + 1}", 34, Theme.Coral) { Y = 2, Size = (60, 50), MinTextSize = 20 },
                node.coinsRenderer = new Panel("Coins") { Picture = "ui/icon-coin", Size = (36, 36), Position = (30, 30) },
                node.handPrefab = new GuideHand { Active = false },
            ],
            Components = [node, node.unlockAnimator = new Animator()],
        };
        node.unlockAnimator.Add("isPlay", node.Pop);
        return node;
    }

    public bool IsCurrentLevel() => absLevel == unlockedLevel;
    /// <summary>Whether the map has yet to show that it is open.</summary>
    public bool IsUnlockedMapLevel() => absLevel >= unlockedMapLevel && absLevel <= unlockedLevel;

    public void SetCoinsActive(bool active) => coinsRenderer.Active = active;

    public override void Initialize()
    {
        if (absLevel < unlockedMapLevel) Look(solvedSprite, Theme.Coral);
        else if (absLevel == unlockedMapLevel) LookCurrent();
        else
        {
            levelText.Outline = Theme.Grey.Dark;
            (lockedRender.Active, unlockedRender.Active) = (true, false);
        }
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
        if (IsCurrentLevel()) LookCurrent();
        else
        {
            Look(solvedSprite, Theme.Coral);
            Node.Add(CellEffects.CreateSplash());
        }
        unlockAnimator.Play("isPlay");
        After(unlockAnimator.GetDuration("isPlay") + RestDelay, () => lockedRender.Active = false);
    }

    // ---- the hand that points at the current level ----

    public void HandShowEvent()
    {
        if (StaticUI.Instance.HasSomethingShow() || DialogController.instance is { current: not null }
            || !UPlayerPrefs.GetBool(PrefKeys.NeedShowMapHand, false)) return;
        hand?.Stop();
        hand = After(HandDelay, HandShow);
    }

    public void HandShow()
    {
        handPrefab.Active = true;
        handPrefab.TapOn(Node);
    }

    public void HandChoseEvent()
    {
        hand?.Stop();
        handPrefab.Active = false;
    }

    // ---- friends ----

    public void OnFBFriendGetSuccess() => AddActionForMainThread(InitializeFriendItem);
    public void OnFBFriendGetFailer() { }

    /// <summary>May be called from any thread.</summary>
    public void AddActionForMainThread(Action action) => mainThreadActionList.Enqueue(action);

    /// <summary>Shows who stands here. At the current level the player comes first.</summary>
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

    private void Look(Picture? sprite, Tone tone)
    {
        (unlockedRender.Picture, unlockedRender.Active, lockedRender.Active) = (sprite, true, false);
        unlockedRender.Size = Node.Size = (Side, Side);
        (levelText.TextSize, levelText.Size, levelText.Y) = (34, (60, 50), 2);
        levelText.Outline = tone.Dark;
    }

    /// <summary>The only one that glows.</summary>
    private void LookCurrent()
    {
        Look(currentSprite, Theme.Gold);
        unlockedRender.Size = Node.Size = (LargeSide, LargeSide);
        (levelText.TextSize, levelText.Size, levelText.Y) = (50, (92, 70), 3);
        curLevelParticleObj = Node.Add(new LevelGlow(LargeSide));
        curLevelParticleObj.ToBack();
    }

    private Sequence Pop() => new Sequence(unlockedRender)
        .Insert(0, () => unlockedRender.Scale = (0.4f, 0.4f))
        .Insert(0, unlockedRender.ScaleTo(1, 0.5f).Ease(Ease.BackOut));
}
