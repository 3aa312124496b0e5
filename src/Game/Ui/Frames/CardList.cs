namespace Quillet.Game;

/// <summary>A scrolling list on a card: <c>new CardList(500) { List = { Count = 40, CreateItem = .., Bind = .. } }</c></summary>
public class CardList : Panel
{
    public CardList(float height)
    {
        Picture = "ui/panel-blue";
        Size = (Card.InnerWidth + 40, height);
        List = Add(new ScrollList { Anchor = Anchor.Fill, Size = (-24, -20), ItemLength = 88, Spacing = 10, Padding = (0, 4) });
    }

    public ScrollList List { get; }
}
