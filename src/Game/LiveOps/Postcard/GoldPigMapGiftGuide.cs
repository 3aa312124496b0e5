namespace Quillet.Game.Postcards;

/// <summary>All is dark but a place on the map, and a board tells about it. A touch anywhere ends it; one on the place may do more.</summary>
public sealed class GoldPigMapGiftGuide : Button
{
    private readonly Button target = new() { Name = "Stop", Size = (150, 150) };
    private readonly GuideBoard board;
    private readonly Func<Vec2> screen;

    /// <param name="screen">Where the place is on the screen.</param>
    /// <param name="touched">What a touch on the place does besides.</param>
    public GoldPigMapGiftGuide(Func<Vec2> screen, string text, Action? touched = null)
    {
        (this.screen, Name, Anchor, Click) = (screen, nameof(GoldPigMapGiftGuide), Anchor.Fill, Destroy);
        board = new(text, confirms: false) { TouchThrough = true };
        target.Click = () =>
        {
            Destroy();
            touched?.Invoke();
        };
        Add(target).AddComponent(new LateUpdateCallback(Follow));
        Add(new Mask
        {
            Hole = true, Target = target, Picture = "ui/letter-back", Margin = 10, Anchor = Anchor.Fill,
            Children = [new Panel { Anchor = Anchor.Fill, Color = Theme.Dimmer }],
        });
        Add(board);
        AddComponent(new Starter(this));
    }

    private void Point()
    {
        Follow();
        board.PointAt(target, 24);
        board.Get<Animator>()!.Play("show");
    }

    private void Follow() => target.WorldPosition = Stage.UiCamera.FromScreen(screen());

    private sealed class Starter(GoldPigMapGiftGuide guide) : Component
    {
        protected override void OnStart() => guide.Point();
    }
}
