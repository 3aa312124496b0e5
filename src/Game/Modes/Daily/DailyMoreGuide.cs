namespace Quillet.Game;

/// <summary>Explains the flower to the player, after the first word of the first daily puzzle.</summary>
public sealed class DailyMoreGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((DailyGame)Game).flowerCell!.Node, "Find a word that runs through the flower, and the flower is yours. Flowers bring today's stars.");
}
