using System.Collections.Concurrent;

namespace Quillet.Game;

/// <summary>
/// The button of a level on the map. Levels that the player has won since the last visit keep their old look until
/// <see cref="PlayUnlockedAnimation"/> is called.
/// </summary>
public sealed class MapNormalLevel : MapBaseLevel, IFBListener
{
    private const float NormalSize = 92, CurrentSize = 138;

    /// <summary>Seconds after which a hand points at the current level, if the player hasn't clicked it.</summary>
    private const float HandDelay = 5;

    private const float LockHideDelay = 1.5f;
    private const string UnlockAnimation = "isPlay";

    private readonly ConcurrentQueue<Action> mainThreadActions = new();
    private readonly Panel unlockedPanel = new("Unlocked") { Size = (NormalSize, NormalSize) };
    private readonly Panel lockedPanel = new("Locked") { Size = (NormalSize, NormalSize) };
    private readonly Panel coinsIcon = new("Coins") { Picture = "ui/icon-coin", Size = (36, 36), Position = (30, 30) };
    private readonly Caption levelText = new("", 34, Theme.Coral) { Y = 2, Size = (60, 50), MinTextSize = 20 };
    private readonly GuideHand hand = new() { Active = false };
    private readonly Animator unlockAnimator = new();
    private Node? glow;
    private MapFBFriendItem? friendFaces;
    private Coroutine? handTimer;
    private bool isUnlocked;

    public required int WorldIndex { get; init; }
    public required int SubWorldIndex { get; init; }
    public required int LevelIndex { get; init; }

    /// <summary>The index of the level, counted from 0 over the whole map.</summary>
    public required int absLevel { get; init; }

    /// <summary>The index of the newest level that the player has unlocked.</summary>
    public required int NewestLevel { get; init; }

    /// <summary>The index of the newest level that the map has already shown as unlocked.</summary>
    public required int NewestShownLevel { get; init; }

    /// <summary>Creates the button of a level.</summary>
    /// <param name="firstLevel">The index of the sub-world's first level, counted over the whole map.</param>
    public static MapNormalLevel Create(int world, int subWorld, int level, int firstLevel)
    {
        var progress = Data.LevelData;
        var controller = new MapNormalLevel
        {
            solvedSprite = "ui/node-passed", currentSprite = "ui/node-current", lockedSprite = "ui/node-locked",
            WorldIndex = world, SubWorldIndex = subWorld, LevelIndex = level, absLevel = firstLevel + level,
            // After the player has won all levels, the last one stays the current level.
            NewestLevel = Math.Min(progress.CurrentAbsUnlockLevel, progress.ClassicTotalLevelCount) - 1,
            NewestShownLevel = progress.UnlockedMapLevel,
        };
        controller.CreateButton();
        return controller;
    }

    /// <summary>Whether the player has unlocked or won the level since the last visit to the map, so that its look must be updated.</summary>
    public bool IsUnlockedMapLevel() => absLevel >= NewestShownLevel && absLevel <= NewestLevel;

    public void SetCoinsActive(bool active) => coinsIcon.Active = active;

    public override void Initialize()
    {
        if (absLevel < NewestShownLevel) ShowAsPassed();
        else if (absLevel == NewestShownLevel) ShowAsCurrent();
        else ShowAsLocked();
        isUnlocked = absLevel <= NewestLevel;
        if (isUnlocked) coinsIcon.Active = false;
        if (IsCurrentLevel())
        {
            MapWorld.Main?.SetCurrentLevel(this);
            EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideShow, ShowHandLater);
            EventDispatcher.AddEventListener(GlobalEvents.MapHandGuideClose, HideHand);
            ShowHandLater();
        }
        ShowFriends();
    }

    public override void OnClick()
    {
        if (!isUnlocked) return;
        UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, false);
        Sound.Instance?.Play(Sound.Others.EnterGame, 1);
        CUtils.OpenLevel(WorldIndex, SubWorldIndex, LevelIndex);
    }

    public void PlayUnlockedAnimation()
    {
        RemoveGlow();
        if (IsCurrentLevel()) ShowAsCurrent();
        else
        {
            ShowAsPassed();
            Node.Add(CellEffects.CreateSplash());
        }
        unlockAnimator.Play(UnlockAnimation);
        After(unlockAnimator.GetDuration(UnlockAnimation) + LockHideDelay, () => lockedPanel.Active = false);
    }

    /// <summary>Creates the nodes of the level's button.</summary>
    private void CreateButton()
    {
        lockedPanel.Picture = lockedSprite;
        levelText.Text = $"{absLevel + 1}";
        unlockAnimator.Add(UnlockAnimation, CreateUnlockAnimation);
        _ = new Button
        {
            Name = $"Level{absLevel + 1}", Size = (NormalSize, NormalSize), Click = OnClick,
            Children = [lockedPanel, unlockedPanel, levelText, coinsIcon, hand],
            Components = [this, unlockAnimator],
        };
    }

    private bool IsCurrentLevel() => absLevel == NewestLevel;

    // ---- the hand that points at the current level ----

    /// <summary>
    /// Shows a hand that points at the level after <see cref="HandDelay"/>, unless something covers the map or the player doesn't need the hand.
    /// </summary>
    private void ShowHandLater()
    {
        if (StaticUI.Instance.HasSomethingShow() || DialogController.Instance is { Current: not null }
            || !UPlayerPrefs.GetBool(PrefKeys.NeedShowMapHand, false)) return;
        handTimer?.Stop();
        handTimer = After(HandDelay, ShowHand);
    }

    private void ShowHand()
    {
        hand.Active = true;
        hand.TapOn(Node);
    }

    private void HideHand()
    {
        handTimer?.Stop();
        hand.Active = false;
    }

    // ---- friends ----

    public void OnFBFriendGetSuccess() => RunOnMainThread(ShowFriends);
    public void OnFBFriendGetFailure() { }

    /// <summary>Runs an action on the main thread. This method can be called from any thread.</summary>
    private void RunOnMainThread(Action action) => mainThreadActions.Enqueue(action);

    /// <summary>Shows the pictures of friends who are at this level. At the current level, the player's own picture comes first.</summary>
    private void ShowFriends()
    {
        var manager = AppFacade.Instance.GetFaceBookManager;
        if (!Data.FireBaseData.FireBaseFriendDownLoadFinished && !manager.IsFacebookLoggedIn()) return;
        var friends = manager.GetFriendsByLevel(WorldIndex, SubWorldIndex, LevelIndex);
        if (IsCurrentLevel()) friends = [.. friends.OrderByDescending(static friend => friend.id == Data.FireBaseData.FBUserID)];
        if (friends.Count > 0)
        {
            friendFaces ??= Node.Add(new MapFBFriendItem());
            friendFaces.Position = IsCurrentLevel() ? (-66, 52) : (-50, 38);
            friendFaces.listFriend = friends;
        }
        friendFaces?.Active = friends.Count > 0;
    }

    protected override void OnStart() => AppFacade.Instance.GetFaceBookManager.RegisterListener(this);

    protected override void OnUpdate()
    {
        while (mainThreadActions.TryDequeue(out var action)) EventController.Notify(action, 0, static (call, _) => call());
    }

    protected override void OnDestroy()
    {
        RemoveGlow();
        AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);
    }

    private void RemoveGlow()
    {
        glow?.Destroy();
        glow = null;
    }

    private void ShowAsLocked()
    {
        levelText.OutlineColor = Theme.Grey.Dark;
        lockedPanel.Active = true;
        unlockedPanel.Active = false;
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
        glow = Node.Add(new LevelGlow(CurrentSize));
        glow.MoveToBack();
    }

    private void ShowAsUnlocked(Picture? sprite, Tone tone, float size)
    {
        lockedPanel.Active = false;
        unlockedPanel.Active = true;
        unlockedPanel.Picture = sprite;
        unlockedPanel.Size = Node.Size = (size, size);
        levelText.OutlineColor = tone.Dark;
    }

    private Sequence CreateUnlockAnimation() => new Sequence(unlockedPanel)
        .Insert(0, () => unlockedPanel.Scale = (0.4f, 0.4f))
        .Insert(0, unlockedPanel.ScaleTo(1, 0.5f).Ease(Ease.BackOut));
}
