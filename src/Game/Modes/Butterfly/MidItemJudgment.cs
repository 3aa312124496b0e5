namespace Quillet.Game;

/// <summary>
/// Not used, because <see cref="Instance"/> is always null. This class would list the points that are still flying to the displayed score, so that other code
/// could wait for them.
/// </summary>
public sealed class MidItemJudgment : Component
{
    public static MidItemJudgment? Instance => null;

    public List<AddScoreSprite> activeAddScoreSprite { get; } = [];

    public void RemoveAddScoreSprite(AddScoreSprite flight) { }
}
