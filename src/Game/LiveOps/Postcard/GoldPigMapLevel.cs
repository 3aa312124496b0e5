namespace Quillet.Game.Postcards;

/// <summary>A stop on the road of the postcard event's map: a level or a postcard. A level can have a gift box and golden pigs.</summary>
public sealed class GoldPigMapLevel : MapBaseLevel
{
    public const float PopDuration = 0.4f;

    /// <summary>The rotation of a postcard in degrees.</summary>
    private const float PostcardTilt = 4;

    // A stop has one of these nodes: the button of a level, or a postcard.
    private PostcardLevelButton? levelButton;
    private LockablePostcard? postcard;

    public required GoldPigMapController Map { get; init; }
    public required GoldPigMapNodeData NodeData { get; init; }

    public bool IsLevel => NodeData.IsLevel;
    public PostCardLevel? levelData { get; private init; }
    public bool HasGift => GiftBox is not null;

    /// <summary>The position of the gift box in world coordinates.</summary>
    public Vec2 BoxPosition => GiftBox!.WorldPosition;

    private static GoldPigData PostcardEvent => Data.GoldpigData;

    private MapGiftBox? GiftBox => levelButton?.GiftBox;
    private bool IsPassed => GetLevelIndex() < Map.CurLevelIndex;
    private bool IsBoxOpened => GetLevelIndex() < PostcardEvent.MapUnlockedLevel;

    public static GoldPigMapLevel Create(GoldPigMapController map, GoldPigMapNodeData data)
    {
        var stop = new GoldPigMapLevel
        {
            Map = map, NodeData = data, levelData = data.IsLevel ? map.Config.GetLevel(data.AllLevelIndex) : null,
            solvedSprite = "ui/node-passed", currentSprite = "ui/node-current", lockedSprite = "ui/node-locked",
        };
        if (data.IsLevel) stop.CreateButton();
        else stop.CreatePostcard();
        return stop;
    }

    /// <summary>Creates the picture of the first postcard, which lies at the beginning of the road. It can't be clicked.</summary>
    public static Node CreateFirstCard() =>
        new PostcardPicture(PostcardEvent.Config.GetPostCard(0)?.Icon ?? "") { Position = (-130, 175), Rotation = PostcardTilt };

    /// <summary>Returns the index of the level, or -1 if this is a postcard.</summary>
    public int GetLevelIndex() => NodeData.AllLevelIndex;

    public bool IsCurrentLevel() => IsLevel && GetLevelIndex() == Map.CurLevelIndex;

    /// <summary>Opens the level if it is the player's newest one. Levels that are already won can't be played again.</summary>
    public override void OnClick()
    {
        if (IsCurrentLevel()) Map.EnterLevel();
    }

    /// <summary>Shows the level or postcard in its present state, without an animation.</summary>
    public override void Initialize()
    {
        postcard?.Show(isLocked: !Map.IsReached(NodeData));
        if (levelButton is not null) ShowLevel(levelButton);
    }

    /// <summary>Lets the gift box pop up, unless the player has already opened it.</summary>
    public void PlayBoxAppearAni()
    {
        if (GiftBox is { Active: false } && !IsBoxOpened) GiftBox.Appear();
    }

    public IEnumerator<Wait> PlayOpenBoxAni() => GiftBox!.Open();

    /// <summary>Called when the plane on the map passes the level, or arrives at it.</summary>
    public void PlayPassAni()
    {
        Initialize();
        if (!IsCurrentLevel()) return;
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        levelButton!.Pop();
    }

    /// <summary>Called when the plane on the map passes the postcard.</summary>
    public void PlayUnlockCardAni()
    {
        postcard!.Unlock();
        Sound.Instance?.Play(Sound.Others.GoldPig_Map_Sow, 1);
    }

    protected override void OnCreate() => Initialize();

    private void CreateButton()
    {
        levelButton = new(levelNumber: GetLevelIndex() + 1, levelData?.Gift) { Click = OnClick };
        levelButton.AddComponent(this);
    }

    private void CreatePostcard()
    {
        var icon = Map.Config.GetPostCard(NodeData.PostCardIndex)?.Icon ?? "";
        var isTiltedLeft = NodeData.PostCardIndex % 2 == 0;
        postcard = new(icon) { Rotation = isTiltedLeft ? PostcardTilt : -PostcardTilt };
        postcard.AddComponent(this);
    }

    private void ShowLevel(PostcardLevelButton button)
    {
        var isCurrent = IsCurrentLevel();
        // During the first two levels, the map doesn't show yet which later levels have golden pigs.
        var canShowPigMark = isCurrent || PostcardEvent.UnlockedLevel > GoldPigRules.GuidedLevel;
        button.HasPigMark = canShowPigMark && levelData is { HasGoldPig: true } && !IsPassed;
        button.GiftBox?.Active = !IsPassed && Map.BoxAniOver && !IsBoxOpened;
        if (isCurrent)
        {
            button.Show(currentSprite, Theme.Gold, isCurrent: true);
            Map.SetCurrentLevel(this);
        }
        else if (IsPassed) button.Show(solvedSprite, Theme.Coral, isCurrent: false);
        else button.Show(lockedSprite, Theme.Grey, isCurrent: false);
    }
}
