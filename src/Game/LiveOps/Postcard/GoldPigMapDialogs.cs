namespace Quillet.Game.Postcards;

/// <summary>The letter that invites the player to the postcard event. It appears on the first visit to the event's map.</summary>
public sealed class GoldPigMailDialog : Dialog
{
    protected override Node CreateView() => new Card("A letter for you!", Theme.Coral)
    {
        Children = [
            new PostcardPicture(Data.GoldpigData.Config.GetPostCard(0)?.Icon ?? ""),
            new Paragraph("Come and see the world! My plane flies from place to place, and each of them sends you a postcard. "
                + "Find the words, and look out for the pigs that hide behind the letters."),
            new Button(Theme.Green, "Let's go!") { Name = "Go", Click = ClickClose },
        ],
    };
}

/// <summary>Tells the player that the postcard event has ended, then opens the main map.</summary>
public sealed class GoldPigEndDialog : Dialog
{
    protected override Node CreateView() => new Card("Time's up!", Theme.Coral)
    {
        Children = [
            new PostcardPicture(Data.GoldpigData.Config.GetPostCardByAllLevel(Data.GoldpigData.UnlockedLevel)?.Icon ?? ""),
            new Paragraph("This journey is over. The next one continues from here!"),
            new Button(Theme.Green, "To the map") { Name = "Go", Click = ClickClose },
        ],
    };

    protected override void OnClosed() => GoldPigMapController.QuitToMap();
}

/// <summary>Shows the content of a gift box on the map. The player has already received it.</summary>
public sealed class GoldPigGiftBoxDialog(GoldPigGift gift) : GiftShowDialog(gift.Prizes, [.. GetPigsAndPoints(gift)])
{
    private static IEnumerable<Reward> GetPigsAndPoints(GoldPigGift gift)
    {
        if (gift.Pigs > 0) yield return new("ui/icon-pig", $"+{gift.Pigs}", Theme.Coral);
        if (gift.Points > 0) yield return new("ui/icon-glowing-star", $"+{gift.Points}", Theme.Blue);
    }
}
