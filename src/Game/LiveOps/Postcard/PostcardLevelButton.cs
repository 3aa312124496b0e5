namespace Quillet.Game.Postcards;

/// <summary>The button of a level on the postcard event's map: a disc with the level's number, and a gift box beside it if the level has one.</summary>
internal sealed class PostcardLevelButton : Button
{
    private const float NormalSize = 92, CurrentSize = 124;

    private readonly Panel disc = new("Disc") { Size = (NormalSize, NormalSize) };
    private readonly Caption numberLabel;
    private readonly Panel pigMark = new("GoldPig")
    {
        Picture = "ui/node-current", Size = (56, 56), Position = (36, 34), Active = false,
        Children = [new Panel { Picture = "ui/icon-pig", Size = (38, 38), Y = 3 }],
    };

    /// <summary>The light behind the player's level. Null for all other levels.</summary>
    private Node? glow;

    public PostcardLevelButton(int levelNumber, GoldPigGift? gift)
    {
        Name = $"Level{levelNumber}";
        Size = (NormalSize, NormalSize);
        if (gift is not null) GiftBox = Add(new MapGiftBox(gift, NormalSize));
        Add(disc);
        numberLabel = Add(new Caption($"{levelNumber}", 34, Theme.Grey) { Y = 2 });
        Add(pigMark);
    }

    public MapGiftBox? GiftBox { get; }

    /// <summary>Whether the button has the mark of a level with golden pigs.</summary>
    public bool HasPigMark { get => pigMark.Active; set => pigMark.Active = value; }

    /// <param name="isCurrent">Whether this is the player's level. It is larger than the others and has a light behind it.</param>
    public void Show(Picture? discPicture, Tone tone, bool isCurrent)
    {
        disc.Picture = discPicture;
        disc.Size = Vec2.One * (isCurrent ? CurrentSize : NormalSize);
        numberLabel.TextSize = isCurrent ? 46 : 34;
        numberLabel.OutlineColor = tone.Dark;
        glow?.Destroy();
        glow = null;
        if (!isCurrent) return;
        glow = Add(new Panel("Glow") { Picture = "ui/glow", Size = (300, 300), Color = "#fff6cf" });
        glow.MoveToBack();
    }

    /// <summary>Lets the disc pop up.</summary>
    public void Pop()
    {
        disc.Scale = (0.5f, 0.5f);
        disc.ScaleTo(1, 0.5f).Ease(Ease.BackOut);
    }
}
