namespace Quillet.Game.Bowl;

/// <summary>A row of cards that shows the goals of the level. A card disappears when its goal is reached.</summary>
public sealed class GoalRow() : Node("Goals")
{
    private const float CardSpacing = 183, MoveDuration = 0.25f;

    /// <summary>The cards by their kinds of tiles, such as "duck".</summary>
    private readonly Dictionary<string, CardItem> cards = [];

    /// <summary>Creates a card for each goal.</summary>
    /// <param name="goals">How many tiles of each kind the player has to collect.</param>
    public void Show(OrderedDictionary<string, int> goals)
    {
        foreach (var (index, kind) in goals.Keys.Index())
        {
            var card = Add(new CardItem(kind, index));
            cards[kind] = card;
            card.SetCard(Tile3dResLoader.LoadSprite(kind));
            // All cards start at the position of the first one. The last card moves first.
            var delay = (goals.Count - index) * 0.1f;
            card.PlayAnimation(startX: -index * CardSpacing, delay);
        }
        Refresh(goals);
        ArrangeCards(0);
    }

    /// <summary>Updates the numbers on the cards.</summary>
    /// <param name="goals">How many tiles of each kind the player still has to collect.</param>
    public void Refresh(OrderedDictionary<string, int> goals)
    {
        foreach (var (kind, card) in cards)
        {
            var missingCount = Math.Max(goals[kind], 0);
            card.SetNum(missingCount);
            var isMissing = missingCount > 0;
            if (card.Active == isMissing) continue;
            if (isMissing) card.Show();
            else card.Hide();
            ArrangeCards(MoveDuration);
        }
    }

    /// <summary>Lets the card for a kind of tile bounce, because its number has changed.</summary>
    public void Bounce(string kind) => cards[kind].Bounce();

    /// <summary>Moves the cards of the remaining goals to the middle.</summary>
    private void ArrangeCards(float seconds)
    {
        var visibleCards = cards.Values.Where(static card => card.Active).ToArray();
        foreach (var (index, card) in visibleCards.Index())
        {
            var x = CenteredRow.GetX(index, visibleCards.Length, CardSpacing);
            card.MoveXTo(x, seconds);
        }
    }
}
