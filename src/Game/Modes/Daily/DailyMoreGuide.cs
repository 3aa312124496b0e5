namespace Quillet.Game;

/// <summary>After the first word of the first daily puzzle: what the flower is for.</summary>
public sealed class DailyMoreGuide : NoviceGuide
{
    public override void StartGuid() =>
        Explain(((DailyGame)Game).flowerCell!.Node, "Find a word that runs through the flower, and the flower is yours. Flowers bring today's stars.");
}
