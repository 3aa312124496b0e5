namespace Quillet.Game.Postcards;

/// <summary>A stop on the road of the postcard event's map: a level or a postcard. A level can have a gift box and golden pigs.</summary>
public sealed class GoldPigMapLevel : MapBaseLevel
{
    public const float PopDuration = 0.4f;

    private const float LevelSize = 92, CurrentLevelSize = 124;

    /// <summary>The rotation of a postcard in degrees.</summary>
    private const float PostcardTilt = 4;

    private readonly Panel disc = new("Disc") { Size = (LevelSize, LevelSize) };
    private readonly Caption numberLabel = new("", 34, Theme.Grey) { Y = 2 };
    private readonly Panel pigMark = new("GoldPig")
    {
        Picture = "ui/node-current", Size = (56, 56), Position = (36, 34), Active = false,
        Children = [new Panel { Picture = "ui/icon-pig", Size = (38, 38), Y = 3 }],
    };

    /// <summary>The light behind the player's level. Null for all other levels.</summary>
    private Node? glow;

    private MapGiftBox? giftBox;
    private LockablePostcard? postcard;

    public required GoldPigMapController Map { get; init; }
    public required GoldPigMapNodeData NodeData { get; init; }

    public bool IsLevel => NodeData.IsLevel;
    public PostCardLevel? levelData { get; private init; }
    public bool HasGift => giftBox is not null;

    /// <summary>The position of the gift box in world coordinates.</summary>
    public Vec2 BoxPosition => giftBox!.WorldPosition;

    private static GoldPigData PostcardEvent => Data.GoldpigData;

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
        if (IsLevel) ShowLevel();
        else postcard!.Show(isLocked: !Map.IsReached(NodeData));
    }

    /// <summary>Lets the gift box pop up, unless the player has already opened it.</summary>
    public void PlayBoxAppearAni()
    {
        if (giftBox is { Active: false } && !IsBoxOpened) giftBox.Appear();
    }

    public IEnumerator<Wait> PlayOpenBoxAni() => giftBox!.Open();

    /// <summary>Called when the plane on the map passes the level, or arrives at it.</summary>
    public void PlayPassAni()
    {
        Initialize();
        if (!IsCurrentLevel()) return;
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        disc.Scale = (0.5f, 0.5f);
        disc.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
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
        List<Node> parts = [disc, numberLabel, pigMark];
        if (levelData?.Gift is { } gift)
        {
            giftBox = new(gift, LevelSize);
            parts.Insert(0, giftBox);
        }
        _ = new Button
        {
            Name = $"Level{GetLevelIndex() + 1}", Size = (LevelSize, LevelSize), Click = OnClick, Children = [.. parts], Components = [this],
        };
    }

    private void CreatePostcard()
    {
        var isTiltedLeft = NodeData.PostCardIndex % 2 == 0;
        postcard = new(Map.Config.GetPostCard(NodeData.PostCardIndex)?.Icon ?? "") { Rotation = isTiltedLeft ? PostcardTilt : -PostcardTilt };
        postcard.AddComponent(this);
    }

    private void ShowLevel()
    {
        var isCurrent = IsCurrentLevel();
        ShowDisc(isCurrent);
        // During the first two levels, the map doesn't show yet which later levels have golden pigs.
        var isPigMarkVisible = isCurrent || PostcardEvent.UnlockedLevel > GoldPigRules.GuidedLevel;
        pigMark.Active = levelData is { HasGoldPig: true } && !IsPassed && isPigMarkVisible;
        giftBox?.Active = !IsPassed && Map.BoxAniOver && !IsBoxOpened;
        glow?.Destroy();
        glow = null;
        if (!isCurrent) return;
        Map.SetCurrentLevel(this);
        glow = Node.Add(new Panel("Glow") { Picture = "ui/glow", Size = (300, 300), Color = "#fff6cf" });
        glow.MoveToBack();
    }

    private void ShowDisc(bool isCurrent)
    {
        var sprite = lockedSprite;
        var tone = Theme.Grey;
        if (isCurrent)
        {
            sprite = currentSprite;
            tone = Theme.Gold;
        }
        else if (IsPassed)
        {
            sprite = solvedSprite;
            tone = Theme.Coral;
        }
        numberLabel.Text = $"{GetLevelIndex() + 1}";
        numberLabel.TextSize = isCurrent ? 46 : 34;
        numberLabel.OutlineColor = tone.Dark;
        disc.Picture = sprite;
        disc.Size = Vec2.One * (isCurrent ? CurrentLevelSize : LevelSize);
    }
}
