namespace Quillet.Game.SideGames;

/// <summary>The small plane of the journey, seen from above. It hovers, and its propeller whirls.</summary>
public sealed class Plane : Node
{
    private const float Below = -132;

    private readonly Node body;

    /// <param name="castsShadow">Not where there is nothing below it.</param>
    public Plane(bool castsShadow = true)
    {
        var propeller = new Panel("Propeller")
        {
            Picture = "journey/propeller", Size = (80, 20), Y = 86,
            Components = [new TimeAnimation(static (blade, time) => blade.Scale = (MathF.Cos(time * 31), 1))],
        };
        body = new Node("Body")
        {
            Children = [new Panel { Picture = "journey/plane", Size = (240, 240) }, propeller],
            Components = [new TimeAnimation(static (plane, time) => plane.Position = (4 * MathF.Sin(time * 0.9f), 7 * MathF.Sin(time * 1.7f)))],
        };
        if (castsShadow) Add(new Panel("Shadow") { Picture = "ui/dot", Color = "#1c215840", Size = (104, 32), Y = Below });
        Add(body);
    }

    /// <summary>Where its nose points: degrees from straight up, against the clock.</summary>
    public float Heading { get => body.Rotation; set => body.Rotation = value; }

    public Tween TurnTo(float heading, float seconds) => body.RotateTo(body.Rotation + MathF.IEEERemainder(heading - body.Rotation, 360), seconds);
}
