namespace Quillet.Game;

/// <summary>Lets a small panel grow when it appears, and shrink when it closes.</summary>
public sealed class DailyGuidController : Component
{
    private const float Duration = 0.3f;

    /// <summary>The node that is hidden when the panel has closed.</summary>
    public required Node DailyGuid { get; init; }

    public void Close() => Node.ScaleTo(0, Duration).Then(() => DailyGuid.Active = false);

    protected override void OnEnable() => Node.ScaleTo(1, Duration);
}
