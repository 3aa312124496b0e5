namespace Quillet.Game.Postcards;

/// <summary>
/// A level or a postcard on the road of the postcard event's map. A level can have a gift box and golden pigs. A postcard is grey until the player
/// reaches it.
/// </summary>
public sealed class GoldPigMapLevel : MapBaseLevel
{
    public const float PopDuration = 0.4f;

    private const float LevelSize = 92, CurrentLevelSize = 124;

    /// <summary>The rotation of a postcard in degrees.</summary>
    private const float CardRotation = 4;

    /// <summary>
    /// The gift box's horizontal distance from the level beside it, and its vertical position. The distance is small, so that all boxes fit into a narrow
    /// window.
    /// </summary>
    private const float BoxGap = 2, BoxY = 8;

    private readonly Panel disc = new("Disc") { Size = (LevelSize, LevelSize) };
    private readonly Caption numberLabel = new("", 34, Theme.Grey) { Y = 2 };
    private readonly Panel pigMark = new("GoldPig")
    {
        Picture = "ui/node-current", Size = (56, 56), Position = (36, 34), Active = false,
        Children = [new Panel { Picture = "ui/icon-pig", Size = (38, 38), Y = 3 }],
    };
    private readonly Panel giftBox = new("GiftBox") { Picture = "ui/icon-gift", Active = false };

    /// <summary>The parts of a postcard. When the player reaches the postcard, the coloured picture covers the grey one.</summary>
    private Panel? card, colouredPicture, padlock;

    private Node? glow;

    public required GoldPigMapController Map { get; init; }
    public required GoldPigMapNodeData NodeData { get; init; }

    public bool IsLevel => NodeData.IsLevel;
    public int PostCardIndex => NodeData.PostCardIndex;
    public PostCardLevel? levelData { get; private init; }

    /// <summary>Returns the index of the level, or -1 if this is a postcard.</summary>
    public int GetLevelIndex() => NodeData.AllLevelIndex;

    public bool IsCurrentLevel() => IsLevel && GetLevelIndex() == Map.CurLevelIndex;

    /// <summary>The position of the gift box in world coordinates.</summary>
    public Vec2 BoxPosition => giftBox.WorldPosition;

    public bool HasGift => levelData is { Gift: not null };

    private static GoldPigData Journey => Data.GoldpigData;

    private bool IsPassed => GetLevelIndex() < Map.CurLevelIndex;
    private bool IsBoxOpened => GetLevelIndex() < Journey.MapUnlockedLevel;

    public static GoldPigMapLevel Create(GoldPigMapController map, GoldPigMapNodeData data)
    {
        var stop = new GoldPigMapLevel
        {
            Map = map, NodeData = data, levelData = data.IsLevel ? map.Config.GetLevel(data.AllLevelIndex) : null,
            solvedSprite = "ui/node-passed", currentSprite = "ui/node-current", lockedSprite = "ui/node-locked",
        };
        if (data.IsLevel)
        {
            _ = new Button
            {
                Name = $"Level{data.AllLevelIndex + 1}", Size = (LevelSize, LevelSize), Click = stop.OnClick,
                Children = [stop.giftBox, stop.disc, stop.numberLabel, stop.pigMark],
                Components = [stop],
            };
        }
        else stop.CreateCard(map.Config.GetPostCard(data.PostCardIndex)?.Icon ?? "");
        return stop;
    }

    /// <summary>Creates the picture of the first postcard, which lies at the beginning of the road. It can't be clicked.</summary>
    public static Node CreateFirstCard()
    {
        var card = CreateCardPicture("PostCard", Journey.Config.GetPostCard(0)?.Icon ?? "");
        card.Position = (-130, 175);
        card.Rotation = CardRotation;
        return card;
    }

    /// <summary>Creates the picture of a postcard in its original size.</summary>
    public static Panel CreateCardPicture(string name, string icon)
    {
        Picture picture = $"icons/{icon}";
        return new Panel(name) { Picture = picture, Size = picture.Size };
    }

    /// <summary>Opens the level if it is the player's newest one. Levels that are already won can't be played again.</summary>
    public override void OnClick()
    {
        if (IsCurrentLevel()) Map.EnterLevel();
    }

    /// <summary>Shows the level or postcard in its present state, without an animation.</summary>
    public override void Initialize()
    {
        if (IsLevel) ShowLevel();
        else ShowCard(Map.IsReached(NodeData), atOnce: true);
    }

    private void ShowLevel()
    {
        var isCurrent = IsCurrentLevel();
        ShowDisc(isCurrent);
        // During the first two levels, the map doesn't show yet which later levels have golden pigs.
        var isPigMarkVisible = isCurrent || Journey.UnlockedLevel > GoldPigRules.GuidedLevel;
        pigMark.Active = levelData is { HasGoldPig: true } && !IsPassed && isPigMarkVisible;
        giftBox.Active = HasGift && !IsPassed && Map.BoxAniOver && !IsBoxOpened;
        UpdateBoxLayout();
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

    // ---- gift boxes ----

    /// <summary>Lets the gift box pop up, unless the player has already opened it.</summary>
    public void PlayBoxAppearAni()
    {
        if (!HasGift || giftBox.Active || IsBoxOpened) return;
        UpdateBoxLayout();
        giftBox.Active = true;
        giftBox.Scale = Vec2.Zero;
        giftBox.ScaleTo(1, PopDuration).Ease(Ease.BackOut);
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
    }

    public IEnumerator<Wait> PlayOpenBoxAni()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        yield return Wait.For(giftBox.PunchScale((0.4f, 0.4f), 0.6f, 4));
        giftBox.Active = false;
    }

    private void UpdateBoxLayout()
    {
        if (levelData?.Gift is not { } gift) return;
        giftBox.Size = Vec2.One * (gift.IsLarge ? 112 : 84);
        var distance = (LevelSize + giftBox.Width) / 2 + BoxGap;
        giftBox.Position = (gift.leftSide > 0 ? -distance : distance, BoxY);
    }

    // ---- progress ----

    /// <summary>Called when the plane on the map passes the level, or arrives at it.</summary>
    public void PlayPassAni()
    {
        Initialize();
        if (!IsCurrentLevel()) return;
        Sound.Instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
        disc.Scale = (0.5f, 0.5f);
        disc.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
    }

    /// <summary>Called when the plane on the map passes the postcard. Shows how the postcard is unlocked.</summary>
    public void PlayUnlockCardAni()
    {
        ShowCard(isReached: true, atOnce: false);
        Sound.Instance?.Play(Sound.Others.GoldPig_Map_Sow, 1);
        card!.PunchScale((0.15f, 0.15f), 0.7f, 3);
    }

    protected override void OnCreate() => Initialize();

    private void CreateCard(string icon)
    {
        colouredPicture = CreateCardPicture("Coloured", icon);
        padlock = new Panel("Lock")
        {
            Picture = "ui/node-ring", Size = (92, 92), Position = (-4, 4),
            Children = [new Panel { Picture = "ui/icon-lock", Size = (50, 50), Y = 4 }],
        };
        card = CreateCardPicture("PostCard", icon + "_b");
        card.Rotation = PostCardIndex % 2 == 0 ? CardRotation : -CardRotation;
        card.Add(colouredPicture);
        card.Add(padlock);
        card.AddComponent(this);
    }

    private void ShowCard(bool isReached, bool atOnce)
    {
        colouredPicture!.FadeTo(isReached ? 1 : 0, atOnce ? 0 : 1);
        padlock!.FadeTo(isReached ? 0 : 1, atOnce ? 0 : 0.3f);
    }
}
