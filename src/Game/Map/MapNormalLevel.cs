namespace Quillet.Game;

/// <summary>
/// The button of a level on the map. Levels that the player has won since the last visit keep their old look until
/// <see cref="PlayUnlockedAnimation"/> is called.
/// </summary>
public sealed class MapNormalLevel : MapBaseLevel, IFBListener
{
    private const float NormalSize = 92, CurrentSize = 138;
    private const float LockHideDelay = 1.5f;
    private const string UnlockAnimation = "isPlay";

    private readonly Panel unlockedPanel = new("Unlocked") { Size = (NormalSize, NormalSize) };
    private readonly Panel lockedPanel = new("Locked") { Size = (NormalSize, NormalSize) };
    private readonly Panel coinsIcon = new("Coins") { Picture = "ui/icon-coin", Size = (36, 36), Position = (30, 30) };
    private readonly Caption levelText = new("", 34, Theme.Coral) { Y = 2, Size = (60, 50), MinTextSize = 20 };
    private readonly Animator unlockAnimator = new();
    private Node? glow;
    private MapFBFriendItem? friendFaces;

    /// <summary>Whether friends were loaded since the last frame. Any thread may set this.</summary>
    private volatile bool hasNewFriends;

    public required int WorldIndex { get; init; }
    public required int SubWorldIndex { get; init; }
    public required int LevelIndex { get; init; }

    /// <summary>The index of the level, counted from 0 over the whole map.</summary>
    public required int absLevel { get; init; }

    /// <summary>The index of the newest level that the player has unlocked.</summary>
    public required int NewestLevel { get; init; }

    /// <summary>The index of the newest level that the map has already shown as unlocked.</summary>
    public required int NewestShownLevel { get; init; }

    private bool IsUnlocked => absLevel <= NewestLevel;
    private bool IsCurrent => absLevel == NewestLevel;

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
        var button = controller.CreateButton();
        button.AddComponent(controller);
        button.AddComponent(controller.unlockAnimator);
        return controller;
    }

    /// <summary>Whether the player has unlocked or won the level since the last visit to the map, so that its look must be updated.</summary>
    public bool IsUnlockedMapLevel() => absLevel >= NewestShownLevel && IsUnlocked;

    public void SetCoinsActive(bool active) => coinsIcon.Active = active;

    public override void Initialize()
    {
        if (absLevel < NewestShownLevel) ShowAsPassed();
        else if (absLevel == NewestShownLevel) ShowAsCurrent();
        else ShowAsLocked();
        if (IsUnlocked) coinsIcon.Active = false;
        if (IsCurrent)
        {
            MapWorld.Main?.SetCurrentLevel(this);
            Node.AddComponent(new LevelHand());
        }
        ShowFriends();
    }

    public override void OnClick()
    {
        if (!IsUnlocked) return;
        UPlayerPrefs.SetBool(PrefKeys.NeedShowMapHand, false);
        Sound.Instance?.Play(Sound.Others.EnterGame, 1);
        CUtils.OpenLevel(WorldIndex, SubWorldIndex, LevelIndex);
    }

    public void PlayUnlockedAnimation()
    {
        RemoveGlow();
        if (IsCurrent) ShowAsCurrent();
        else
        {
            ShowAsPassed();
            Node.Add(CellEffects.CreateSplash());
        }
        unlockAnimator.Play(UnlockAnimation);
        After(unlockAnimator.GetDuration(UnlockAnimation) + LockHideDelay, () => lockedPanel.Active = false);
    }

    protected override void OnStart() => AppFacade.Instance.GetFaceBookManager.RegisterListener(this);

    protected override void OnUpdate()
    {
        if (!hasNewFriends) return;
        hasNewFriends = false;
        ShowFriends();
    }

    protected override void OnDestroy()
    {
        RemoveGlow();
        AppFacade.Instance.GetFaceBookManager.OrNull()?.RemoveListener(this);
    }

    // ---- the button's look ----

    private Button CreateButton()
    {
        lockedPanel.Picture = lockedSprite;
        levelText.Text = $"{absLevel + 1}";
        unlockAnimator.Add(UnlockAnimation, CreateUnlockAnimation);
        return new()
        {
            Name = $"Level{absLevel + 1}", Size = (NormalSize, NormalSize), Click = OnClick,
            // Locked levels do nothing when clicked, so they are silent. For the others, OnClick plays a sound.
            IsSilent = true,
            Children = [lockedPanel, unlockedPanel, levelText, coinsIcon],
        };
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

    private void ShowAsUnlocked(Picture? picture, Tone tone, float size)
    {
        lockedPanel.Active = false;
        unlockedPanel.Active = true;
        unlockedPanel.Picture = picture;
        unlockedPanel.Size = (size, size);
        Node.Size = (size, size);
        levelText.OutlineColor = tone.Dark;
    }

    private void RemoveGlow()
    {
        glow?.Destroy();
        glow = null;
    }

    private Sequence CreateUnlockAnimation() => new Sequence(unlockedPanel)
        .Insert(0, () => unlockedPanel.Scale = (0.4f, 0.4f))
        .Insert(0, unlockedPanel.ScaleTo(1, 0.5f).Ease(Ease.BackOut));

    // ---- friends ----

    public void OnFBFriendGetSuccess() => hasNewFriends = true;

    /// <summary>Shows the pictures of friends who are at this level. At the current level, the player's own picture comes first.</summary>
    private void ShowFriends()
    {
        var manager = AppFacade.Instance.GetFaceBookManager;
        if (!Data.FireBaseData.FireBaseFriendDownLoadFinished && !manager.IsFacebookLoggedIn()) return;
        var friends = manager.GetFriendsByLevel(WorldIndex, SubWorldIndex, LevelIndex);
        if (IsCurrent) friends = [.. friends.OrderByDescending(static friend => friend.id == Data.FireBaseData.FBUserID)];
        if (friends.Count > 0)
        {
            friendFaces ??= Node.Add(new MapFBFriendItem());
            friendFaces.Position = IsCurrent ? (-66, 52) : (-50, 38);
            friendFaces.listFriend = friends;
        }
        friendFaces?.Active = friends.Count > 0;
    }
}
