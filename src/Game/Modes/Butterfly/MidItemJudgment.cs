namespace Quillet.Game;

/// <summary>Knows what is still on its way in a play screen.</summary>
public sealed class MidItemJudgment : Component
{
    /// <summary>None where nobody waits for what flies.</summary>
    public static MidItemJudgment? instance => null;

    public List<AddScoreSprite> activeAddScoreSprite { get; } = [];

    public void RemoveAddScoreSprite(AddScoreSprite flight) { }
}
