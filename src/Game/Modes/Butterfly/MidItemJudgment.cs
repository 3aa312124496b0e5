namespace Quillet.Game;

/// <summary>Lists the points that are still flying to the score. Unused: <see cref="Instance"/> is always null, so nothing waits for them.</summary>
public sealed class MidItemJudgment : Component
{
    public static MidItemJudgment? Instance => null;

    public List<AddScoreSprite> activeAddScoreSprite { get; } = [];

    public void RemoveAddScoreSprite(AddScoreSprite flight) { }
}
