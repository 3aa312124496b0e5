namespace Quillet.Game.SideGames;

/// <summary>The plane on the map, seen from above. It sways gently, and its propeller turns.</summary>
public sealed class Plane : Node
{
    private const float ShadowY = -132;

    private readonly Node body;

    /// <param name="castsShadow">Whether there is ground below the plane on which its shadow can fall.</param>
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

    /// <summary>The direction of the plane's nose, in degrees counterclockwise from straight up.</summary>
    public float Heading { get => body.Rotation; set => body.Rotation = value; }

    /// <summary>Turns the plane in the direction that is shorter.</summary>
    public Tween TurnTo(float heading, float seconds)
    {
        var turn = MathF.IEEERemainder(heading - body.Rotation, 360);
        return body.RotateTo(body.Rotation + turn, seconds);
    }

    private static void Sway(Node body, float time) => body.Position = (4 * MathF.Sin(time * 0.9f), 7 * MathF.Sin(time * 1.7f));
}
