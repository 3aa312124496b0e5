namespace Quillet.Game.Bowl;

/// <summary>What is to be collected: a picture of the thing, and how many are still missing.</summary>
public sealed class CardItem : Node
{
    public static readonly Vec2 CardSize = (156, 174);

    private static readonly Color[] plates = ["#ffd3e6", "#fff0ac", "#ddd0ff", "#c9eeff", "#d6f3c4"];

    private readonly Label num = new("Num") { TextSize = 50, Color = Theme.Ink, Y = -55, Size = (130, 60) };
    private readonly Panel card = new("Card") { Size = (100, 100) };
    private readonly Node content;

    /// <param name="id">The kind of the thing.</param>
    /// <param name="place">Which card of the row it is.</param>
    public CardItem(string id, int place) : base(id)
    {
        Size = CardSize;
        content = Add(new Node("Content")
        {
            Children = [
                new Panel { Picture = "ui/box-28", Size = CardSize, Y = -8, Color = "#cf9350" },
                new Panel { Picture = "ui/box-28", Size = CardSize, Color = "#fffaf0" },
                new Panel("Bg") { Picture = "ui/box-20", Size = (134, 106), Y = 26, Color = plates[place % plates.Length], Children = [card] },
                num,
            ],
        });
    }

    public void Hide() => Active = false;
    public void Show() => Active = true;
    public void SetNum(int count) => num.SetNumber(count);
    public void SetCard(Picture? sp) => card.Picture = sp;

    /// <summary>Slides out from under the first card and turns over.</summary>
    public void PlayAnimation(float from, float delay)
    {
        (content.X, content.Scale) = (from, (0.2f, 1));
        content.MoveXTo(0, 0.25f).Delay(delay);
        content.ScaleTo(1, 0.35f).Delay(delay + 0.1f).Ease(Ease.BackOut);
    }

    /// <summary>One more has come.</summary>
    public void Bounce()
    {
        content.KillTweens(finish: true);
        content.PunchScale((0.14f, 0.14f), 0.3f, 2);
    }
}
