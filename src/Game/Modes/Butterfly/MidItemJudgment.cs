namespace Quillet.Game;

/// <summary>
/// Lists the points that are still flying to the displayed score, so that other code can wait for them. This has no effect at present, because
/// <see cref="Instance"/> is always null.
/// </summary>
public sealed class MidItemJudgment : Component
{
    public static MidItemJudgment? Instance => null;

    public List<AddScoreSprite> activeAddScoreSprite { get; } = [];

    public void RemoveAddScoreSprite(AddScoreSprite flight) { }
}
