namespace Quillet.Game.Postcards;

/// <summary>
/// A tutorial that explains a place on the map. The rest of the screen gets darker, and a text appears beside the place. Any click closes the tutorial.
/// </summary>
public sealed class GoldPigMapGiftGuide : Button
{
    /// <summary>An invisible button over the place on the map that the tutorial explains.</summary>
    private readonly Button target = new() { Name = "Stop", Size = (150, 150) };

    private readonly GuideBoard board;
    private readonly Func<Vec2> getScreenPosition;

    /// <param name="getScreenPosition">Returns the screen position of the explained place. Called in every frame, since the map can move.</param>
    /// <param name="targetClick">Called when the player clicks the explained place, after the tutorial has ended.</param>
    public GoldPigMapGiftGuide(Func<Vec2> getScreenPosition, string text, Action? targetClick = null)
    {
        this.getScreenPosition = getScreenPosition;
        Name = nameof(GoldPigMapGiftGuide);
        Anchor = Anchor.Fill;
        Click = Destroy;
        board = new(text, hasButton: false) { IgnoresPointer = true };
        target.Click = () =>
        {
            Destroy();
            targetClick?.Invoke();
        };
        Add(target).AddComponent(new LateUpdateCallback(UpdateTargetPosition));
        Add(new Mask
        {
            IsHole = true, Target = target, Picture = "ui/letter-back", Margin = 10, Anchor = Anchor.Fill,
            Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        });
        Add(board);
        AddComponent(new Starter(this));
    }

    private void Point()
    {
        UpdateTargetPosition();
        board.PointAt(target, 24);
        board.Get<Animator>()!.Play("show");
    }

    private void UpdateTargetPosition() => target.WorldPosition = Stage.UiCamera.FromScreen(getScreenPosition());

    /// <summary>Starts the tutorial once its nodes are in the scene.</summary>
    private sealed class Starter(GoldPigMapGiftGuide guide) : Component
    {
        protected override void OnStart() => guide.Point();
    }
}
