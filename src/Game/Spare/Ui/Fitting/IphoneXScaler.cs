namespace Quillet.Game;

/// <summary>Moves the pieces of a level out of the way of a notch.</summary>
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
        Lift(120, hint);
        Lift(-120, shuffe);
        Lift(50, setting);
        Lift(-50, ShopButtonLimitSaleTransform);
        Lift(-108, WordRegionTransform);
        Lift(14, HomeScoreTransform);
        Lift(140, RemoveAdsGuideTransform);
        Lift(-50, uptrans);
        Lift(60, downtrans);
        Lift(110, downtransmore);
        Lift(70, rightandleftbutton);
        Lift(-80, TipsTransforms);
        Lift(60, DailyScoreTransform);
        Lift(160, RewordVideoTransform);
    }

    private static void Lift(float by, params ReadOnlySpan<Node?> nodes)
    {
        foreach (var node in nodes) node?.Y += by;
    }
}
