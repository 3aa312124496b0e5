namespace Quillet.Game;

/// <summary>The flower on the board of the daily puzzle. It opens on a letter and sways there.</summary>
public sealed class Flower : Panel
{
    /// <summary>The flower's size, as a fraction of the size of its cell.</summary>
    private const float RelativeSize = 0.62f;

    public Flower() : base(nameof(Flower))
    {
        Picture = "ui/icon-flower";
        IgnoresPointer = true;
        AddComponent(new TimeAnimation(static (flower, time) => flower.Rotation = 9 * MathF.Sin(time * 1.7f)));
    }

    /// <summary>Moves the flower to a cell, where it opens after a delay.</summary>
    public void SitOn(Node cell, float delay)
    {
        this.KillTweens();
        cell.Add(this);
        Size = cell.Size * RelativeSize;
        Position = Vec2.Zero;
        Scale = Vec2.Zero;
        this.ScaleTo(1, 0.45f).Ease(Ease.BackOut).Delay(delay);
    }

    /// <summary>Lets a copy of the flower fly to a node, where the copy disappears.</summary>
    /// <param name="layer">The parent of the copy.</param>
    public void FlyTo(Node layer, Node target, float delay, Action onArrived)
    {
        var start = WorldPosition;
        var copy = layer.Add(new Panel("FlyingFlower") { Picture = Picture, Size = Size, IgnoresPointer = true });
        copy.WorldPosition = start;
        copy.ScaleTo(1.35f, 0.25f).Ease(Ease.BackOut).Delay(delay);
        copy.RotateTo(360, 1).Delay(delay + 0.2f).Ease(Ease.QuadInOut);
        var middle = CUtils.GetMiddlePoint(start, target.WorldPosition, 0.5f);
        copy.FollowPathInWorld([middle, target.WorldPosition], 0.9f).Delay(delay + 0.2f).Ease(Ease.QuadInOut).Then(() =>
        {
            onArrived();
            copy.ScaleTo(0, 0.2f).Then(copy.Destroy);
        });
    }
}
