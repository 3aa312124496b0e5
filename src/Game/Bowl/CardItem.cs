namespace Quillet.Game.Bowl;

/// <summary>Shows one of the level's goals: the picture of a tile, and how many of these tiles the player still has to collect.</summary>
public sealed class CardItem : Node
{
    public static readonly Vec2 CardSize = (156, 174);

    private static readonly Color[] BackgroundColors = ["#ffd3e6", "#fff0ac", "#ddd0ff", "#c9eeff", "#d6f3c4"];

    private readonly Label countLabel = new("Num") { TextSize = 50, Color = Theme.Ink, Y = -55, Size = (130, 60) };
    private readonly Panel tilePicture = new("Card") { Size = (100, 100) };
    private readonly Node content;

    /// <param name="kind">The name of the kind of tile, such as "duck".</param>
    /// <param name="index">The position of the card among all goals.</param>
    public CardItem(string kind, int index) : base(kind)
    {
        Size = CardSize;
        content = Add(new Node("Content")
        {
            Children = [
                new Panel { Picture = "ui/box-28", Size = CardSize, Y = -8, Color = "#cf9350" },
                new Panel { Picture = "ui/box-28", Size = CardSize, Color = "#fffaf0" },
                new Panel("Bg")
                {
                    Picture = "ui/box-20", Size = (134, 106), Y = 26, Color = BackgroundColors[index % BackgroundColors.Length], Children = [tilePicture],
                },
                countLabel,
            ],
        });
    }

    public void Hide() => Active = false;
    public void Show() => Active = true;
    public void SetNum(int count) => countLabel.SetNumber(count);
    public void SetCard(Picture? picture) => tilePicture.Picture = picture;

    /// <summary>Slides the card to its place and unfolds it.</summary>
    /// <param name="startX">The start of the movement, relative to the card's final place.</param>
    public void PlayAnimation(float startX, float delay)
    {
        content.X = startX;
        content.Scale = (0.2f, 1);
        content.MoveXTo(0, 0.25f).Delay(delay);
        content.ScaleTo(1, 0.35f).Delay(delay + 0.1f).Ease(Ease.BackOut);
    }

    /// <summary>Lets the card bounce because its number has changed.</summary>
    public void Bounce()
    {
        content.KillTweens(finish: true);
        content.PunchScale((0.14f, 0.14f), 0.3f, 2);
    }
}
