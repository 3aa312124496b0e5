namespace Quillet.Game.Bowl;

/// <summary>A goal of the level: the picture of a kind of tile, and how many of them are still missing.</summary>
public sealed class CardItem : Node
{
    public static readonly Vec2 CardSize = (156, 174);

    private static readonly Color[] backgroundColors = ["#ffd3e6", "#fff0ac", "#ddd0ff", "#c9eeff", "#d6f3c4"];

    private readonly Label num = new("Num") { TextSize = 50, Color = Theme.Ink, Y = -55, Size = (130, 60) };
    private readonly Panel card = new("Card") { Size = (100, 100) };
    private readonly Node content;

    /// <param name="id">The kind of tile.</param>
    /// <param name="index">The position in the row of goals.</param>
    public CardItem(string id, int index) : base(id)
    {
        Size = CardSize;
        content = Add(new Node("Content")
        {
            Children = [
                new Panel { Picture = "ui/box-28", Size = CardSize, Y = -8, Color = "#cf9350" },
                new Panel { Picture = "ui/box-28", Size = CardSize, Color = "#fffaf0" },
                new Panel("Bg")
                {
                    Picture = "ui/box-20", Size = (134, 106), Y = 26, Color = backgroundColors[index % backgroundColors.Length], Children = [card],
                },
                num,
            ],
        });
    }

    public void Hide() => Active = false;
    public void Show() => Active = true;
    public void SetNum(int count) => num.SetNumber(count);
    public void SetCard(Picture? sp) => card.Picture = sp;

    /// <summary>Slides the card to its place and unfolds it.</summary>
    /// <param name="startX">Where the card starts, from its final position.</param>
    public void PlayAnimation(float startX, float delay)
    {
        content.X = startX;
        content.Scale = (0.2f, 1);
        content.MoveXTo(0, 0.25f).Delay(delay);
        content.ScaleTo(1, 0.35f).Delay(delay + 0.1f).Ease(Ease.BackOut);
    }

    /// <summary>Animates the card when its number has changed.</summary>
    public void Bounce()
    {
        content.KillTweens(finish: true);
        content.PunchScale((0.14f, 0.14f), 0.3f, 2);
    }
}
