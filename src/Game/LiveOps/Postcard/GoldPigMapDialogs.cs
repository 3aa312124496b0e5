namespace Quillet.Game.Postcards;

/// <summary>The letter that invites to the journey.</summary>
public sealed class GoldPigMailDialog : Dialog
{
    protected override Node View() => new Card("A letter for you!", Theme.Coral)
    {
        Children = [
            GoldPigMapLevel.Card("PostCard", Data.GoldpigData.Config.GetPostCard(0)?.Icon ?? ""),
            new Paragraph("Come and see the world! My plane flies from place to place, and each of them sends you a postcard. Find the words, and look out for the pigs that hide behind the letters."),
            new Button(Theme.Green, "Let's go!") { Name = "Go", Click = ClickClose },
        ],
    };
}

/// <summary>What was in a box on the map. All of it is the player's already.</summary>
public sealed class GoldPigGiftBoxDialog(GoldPigGift gift) : GiftShowDialog(gift.Prizes, [.. More(gift)])
{
    private static IEnumerable<Reward> More(GoldPigGift gift)
    {
        if (gift.pig > 0) yield return new("ui/icon-pig", $"+{gift.pig}", Theme.Coral);
        if (gift.score > 0) yield return new("ui/icon-glowing-star", $"+{gift.score}", Theme.Blue);
    }
}
