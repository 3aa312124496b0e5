namespace Quillet.Game.Postcards;

/// <summary>A stop on the journey's map: a level, perhaps with a box or golden pigs, or a postcard that gets its colours when it is reached.</summary>
public sealed class GoldPigMapLevel : MapBaseLevel
{
    public const float PopDuration = 0.4f;

    private const float Side = 92, LargeSide = 124, CardTurn = 4;
    /// <summary>Of a box beside its level. A narrow window ends right behind the outermost ones.</summary>
    private const float BoxGap = 2, BoxY = 8;

    private readonly Panel levelBg = new("Disc") { Size = (Side, Side) };
    private readonly Caption levelText = new("", 34, Theme.Grey) { Y = 2 };
    private readonly Panel GoldPig = new("GoldPig")
    {
        Picture = "ui/node-current", Size = (56, 56), Position = (36, 34), Active = false,
        Children = [new Panel { Picture = "ui/icon-pig", Size = (38, 38), Y = 3 }],
    };
    private readonly Panel giftBox = new("GiftBox") { Picture = "ui/icon-gift", Active = false };
    private Panel? postCardIcon, coloured, postCardLock;
    private Node? CurLevelBG;

    public required GoldPigMapController Map { get; init; }
    public required GoldPigMapNodeData NodeData { get; init; }

    public bool IsLevel => NodeData.IsLevel;
    public int PostCardIndex => NodeData.PostCardIndex;
    public PostCardLevel? levelData { get; private init; }

    /// <summary>-1 for a postcard.</summary>
    public int GetLevelIndex() => NodeData.AllLevelIndex;
    public bool IsCurrentLevel() => IsLevel && GetLevelIndex() == Map.CurLevelIndex;
    /// <summary>Where its box stands, in the world.</summary>
    public Vec2 BoxPosition => giftBox.WorldPosition;
    public bool HasGift => levelData is { gift: not null };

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
                Name = $"Level{data.AllLevelIndex + 1}", Size = (Side, Side), Click = stop.OnClick,
                Children = [stop.giftBox, stop.levelBg, stop.levelText, stop.GoldPig],
                Components = [stop],
            };
        }
        else stop.MakeCard(map.Config.GetPostCard(data.PostCardIndex)?.Icon ?? "");
        return stop;
    }

    /// <summary>The journey sets out from the first one.</summary>
    public static Node CreateFirstCard()
    {
        var first = CreateCardPicture("PostCard", Trip.Config.GetPostCard(0)?.Icon ?? "");
        (first.Position, first.Rotation) = ((-130, 175), CardTurn);
        return first;
    }

    private static GoldPigData Trip => Data.GoldpigData;

    /// <summary>Starts the player's level, and no other.</summary>
    public override void OnClick()
    {
        if (IsCurrentLevel()) Map.EnterLevel();
    }

    /// <summary>As it is now.</summary>
    public override void Initialize()
    {
        if (!IsLevel)
        {
            ShowCard(Map.IsReached(NodeData), atOnce: true);
            return;
        }
        var (current, passed, golden) = (IsCurrentLevel(), GetLevelIndex() < Map.CurLevelIndex, levelData is { HasGoldPig: true });
        levelText.Text = $"{GetLevelIndex() + 1}";
        (levelText.TextSize, levelText.Outline) = (current ? 46 : 34, (current ? Theme.Gold : passed ? Theme.Coral : Theme.Grey).Dark);
        levelBg.Picture = current ? currentSprite : passed ? solvedSprite : lockedSprite;
        levelBg.Size = Vec2.One * (current ? LargeSide : Side);
        // Golden pigs are a surprise to whoever has just set out.
        GoldPig.Active = golden && !passed && (current || Trip.UnlockedLevel > 1);
        giftBox.Active = HasGift && !passed && Map.BoxAniOver && GetLevelIndex() >= Trip.MapUnlockedLevel;
        PlaceBox();
        CurLevelBG?.Destroy();
        CurLevelBG = null;
        if (!current) return;
        Map.SetCurrentLevel(this);
        CurLevelBG = Node.Add(new Panel("Glow") { Picture = "ui/glow", Size = (300, 300), Color = "#fff6cf" });
        CurLevelBG.ToBack();
    }

    // ---- boxes ----

    /// <summary>It pops up, if it is still to be earned or opened.</summary>
    public void PlayBoxAppearAni()
    {
        if (!HasGift || giftBox.Active || GetLevelIndex() < Trip.MapUnlockedLevel) return;
        PlaceBox();
        (giftBox.Active, giftBox.Scale) = (true, Vec2.Zero);
        giftBox.ScaleTo(1, PopDuration).Ease(Ease.BackOut);
        Sound.instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
    }

    public IEnumerator<Wait> PlayOpenBoxAni()
    {
        Sound.instance?.Play(Sound.Others.Butterfly_Map_Gift, 1);
        yield return Wait.For(giftBox.PunchScale((0.4f, 0.4f), 0.6f, 4));
        giftBox.Active = false;
    }

    private void PlaceBox()
    {
        if (levelData?.gift is not { } gift) return;
        giftBox.Size = Vec2.One * (gift.IsLarge ? 112 : 84);
        var away = (Side + giftBox.Width) / 2 + BoxGap;
        giftBox.Position = (gift.leftSide > 0 ? -away : away, BoxY);
    }

    // ---- the way on ----

    /// <summary>The plane has passed it, or comes to it now.</summary>
    public void PlayPassAni()
    {
        Initialize();
        if (IsCurrentLevel())
        {
            Sound.instance?.Play(Sound.Others.Butterfly_Map_Fall, 1);
            levelBg.Scale = (0.5f, 0.5f);
            levelBg.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
        }
    }

    /// <summary>The postcard gets its colours.</summary>
    public void PlayUnlockCardAni()
    {
        ShowCard(reached: true, atOnce: false);
        Sound.instance?.Play(Sound.Others.GoldPig_Map_Sow, 1);
        postCardIcon!.PunchScale((0.15f, 0.15f), 0.7f, 3);
    }

    protected override void OnCreate() => Initialize();

    private void MakeCard(string icon)
    {
        coloured = CreateCardPicture("Coloured", icon);
        postCardLock = new Panel("Lock")
        {
            Picture = "ui/node-ring", Size = (92, 92), Position = (-4, 4),
            Children = [new Panel { Picture = "ui/icon-lock", Size = (50, 50), Y = 4 }],
        };
        postCardIcon = CreateCardPicture("PostCard", icon + "_b");
        postCardIcon.Rotation = PostCardIndex % 2 == 0 ? CardTurn : -CardTurn;
        postCardIcon.Add(coloured);
        postCardIcon.Add(postCardLock);
        postCardIcon.AddComponent(this);
    }

    private void ShowCard(bool reached, bool atOnce)
    {
        coloured!.FadeTo(reached ? 1 : 0, atOnce ? 0 : 1);
        postCardLock!.FadeTo(reached ? 0 : 1, atOnce ? 0 : 0.3f);
    }

    /// <summary>A postcard as large as it is.</summary>
    public static Panel CreateCardPicture(string name, string icon)
    {
        Picture picture = $"icons/{icon}";
        return new Panel(name) { Picture = picture, Size = picture.Size };
    }
}
