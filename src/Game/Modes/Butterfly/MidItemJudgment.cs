namespace Quillet.Game;

/// <summary>
/// Not used: <see cref="Instance"/> is always null, so nothing waits for flying points. This class would list the points that are still flying to the
/// score.
/// </summary>
public sealed class MidItemJudgment : Component
{
    public static MidItemJudgment? Instance => null;

    public List<AddScoreSprite> activeAddScoreSprite { get; } = [];

    public void RemoveAddScoreSprite(AddScoreSprite flight) { }
}
