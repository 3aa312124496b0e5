namespace Quillet.Game;

/// <summary>Moves the parts of a level on a screen with a notch, so that the notch doesn't hide them.</summary>
public sealed class IphoneXScaler : Component
{
    public Node? hint { get; init; }
    public Node? shuffe { get; init; }
    public Node? setting { get; init; }
    public Node? WordRegionTransform { get; init; }
    public Node? HomeScoreTransform { get; init; }
    public Node? DailyScoreTransform { get; init; }
    public Node? RewordVideoTransform { get; init; }
    public Node? ShopButtonLimitSaleTransform { get; init; }
    public Node? RemoveAdsGuideTransform { get; init; }
    public Node[] uptrans { get; init; } = [];
    public Node[] downtrans { get; init; } = [];
    public Node[] downtransmore { get; init; } = [];
    public Node[] rightandleftbutton { get; init; } = [];
    public Node[] TipsTransforms { get; init; } = [];

    protected override void OnStart()
    {
        if (!Notch.Has(Notch.Usual)) return;
        MoveUp(120, hint);
        MoveUp(-120, shuffe);
        MoveUp(50, setting);
        MoveUp(-50, ShopButtonLimitSaleTransform);
        MoveUp(-108, WordRegionTransform);
        MoveUp(14, HomeScoreTransform);
        MoveUp(140, RemoveAdsGuideTransform);
        MoveUp(-50, uptrans);
        MoveUp(60, downtrans);
        MoveUp(110, downtransmore);
        MoveUp(70, rightandleftbutton);
        MoveUp(-80, TipsTransforms);
        MoveUp(60, DailyScoreTransform);
        MoveUp(160, RewordVideoTransform);
    }

    private static void MoveUp(float distance, params ReadOnlySpan<Node?> nodes)
    {
        foreach (var node in nodes) node?.Y += distance;
    }
}
