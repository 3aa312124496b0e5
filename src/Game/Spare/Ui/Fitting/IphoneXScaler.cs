/*
 * On a screen whose size is exactly that of Notch.Usual, shifts each assigned node once by a fixed
 * distance when the component starts. On other sizes the layout stays as it is. The distances are
 * added to the current Y, so they are relative to the positions that the nodes have at that
 * moment.
 */
namespace Quillet.Game;

/// <summary>Moves the parts of a level on a screen with a notch, so that the notch doesn't hide them.</summary>
public sealed class IphoneXScaler : Component
{
    public Node? Hint { get; init; }
    public Node? Shuffle { get; init; }
    public Node? Settings { get; init; }
    public Node? Board { get; init; }
    public Node? HomeScore { get; init; }
    public Node? DailyScore { get; init; }
    public Node? RewardVideo { get; init; }
    public Node? LimitedOffer { get; init; }
    public Node? RemoveAdsGuide { get; init; }
    public Node[] TopNodes { get; init; } = [];
    public Node[] BottomNodes { get; init; } = [];
    public Node[] HigherBottomNodes { get; init; } = [];
    public Node[] SideButtons { get; init; } = [];
    public Node[] Tips { get; init; } = [];

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        MoveUp(120, Hint);
        MoveUp(-120, Shuffle);
        MoveUp(50, Settings);
        MoveUp(-50, LimitedOffer);
        MoveUp(-108, Board);
        MoveUp(14, HomeScore);
        MoveUp(140, RemoveAdsGuide);
        MoveUp(-50, TopNodes);
        MoveUp(60, BottomNodes);
        MoveUp(110, HigherBottomNodes);
        MoveUp(70, SideButtons);
        MoveUp(-80, Tips);
        MoveUp(60, DailyScore);
        MoveUp(160, RewardVideo);
    }

    /// <summary>
    /// A positive distance raises a node and a negative one lowers it: -120 takes a node from Y 500
    /// to 380. Null nodes are skipped, so a level can leave out parts.
    /// </summary>
    private static void MoveUp(float distance, params ReadOnlySpan<Node?> nodes)
    {
        foreach (var node in nodes) node?.Y += distance;
    }
}
