namespace Quillet.Game;

/// <summary>The flower on the day's puzzle. It opens on its letter and sways there.</summary>
public sealed class Flower : Panel
{
    private const float Share = 0.62f;

    public Flower() : base(nameof(Flower))
    {
        (Picture, TouchThrough) = ("ui/icon-flower", true);
        AddComponent(new TimeAnimation(static (flower, time) => flower.Rotation = 9 * MathF.Sin(time * 1.7f)));
    }

    public void SitOn(Node cell, float delay)
    {
        this.KillTweens();
        cell.Add(this);
        (Size, Position, Scale) = (cell.Size * Share, Vec2.Zero, Vec2.Zero);
        this.ScaleTo(1, 0.45f).Ease(Ease.BackOut).Delay(delay);
    }

    /// <summary>A copy that flies to a node in a curve and fades there.</summary>
    public void FlyTo(Node layer, Node aim, float delay, Action landed)
    {
        var (from, size) = (WorldPosition, Size);
        var flying = layer.Add(new Panel("FlyingFlower") { Picture = Picture, Size = size, TouchThrough = true });
        flying.WorldPosition = from;
        flying.ScaleTo(1.35f, 0.25f).Ease(Ease.BackOut).Delay(delay);
        flying.RotateTo(360, 1).Delay(delay + 0.2f).Ease(Ease.QuadInOut);
        var middle = CUtils.GetMiddlePoint(from, aim.WorldPosition, 0.5f);
        flying.FollowPathInWorld([middle, aim.WorldPosition], 0.9f).Delay(delay + 0.2f).Ease(Ease.QuadInOut).Then(() =>
        {
            landed();
            flying.ScaleTo(0, 0.2f).Then(flying.Destroy);
        });
    }
}
