namespace Quillet.Game.SideGames;

/// <summary>The plane on the map, seen from above. It marks the player's next level.</summary>
public sealed class Plane : Node
{
    private const float ShadowY = -132;

    private readonly Node body;

    /// <param name="castsShadow">Whether to draw the plane's shadow below it.</param>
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
            Components = [new TimeAnimation(Sway)],
        };
        if (castsShadow) Add(new Panel("Shadow") { Picture = "ui/dot", Color = "#1c215840", Size = (104, 32), Y = ShadowY });
        Add(body);
    }

    /// <summary>The direction in which the plane points, in degrees. 0 is up, and positive angles are counterclockwise.</summary>
    public float Heading { get => body.Rotation; set => body.Rotation = value; }

    /// <summary>Turns the plane to a new direction, the shorter way round.</summary>
    public Tween TurnTo(float heading, float seconds)
    {
        var turn = MathF.IEEERemainder(heading - body.Rotation, 360);
        return body.RotateTo(body.Rotation + turn, seconds);
    }

    private static void Sway(Node body, float time) =>
        body.Position = (4 * MathF.Sin(time * 0.9f), 7 * MathF.Sin(time * 1.7f));
}
