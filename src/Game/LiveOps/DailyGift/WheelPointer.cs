namespace Quillet.Game;

/// <summary>The pointer at the top of the lucky wheel. Each peg on the wheel's rim pushes the pointer aside, and then it falls back.</summary>
internal sealed class WheelPointer : Panel
{
    /// <summary>A peg touches the pointer while the peg is at most this many degrees away from the top of the wheel.</summary>
    private const float TouchAngle = 7;

    /// <summary>How far a peg pushes the pointer, and how far the pointer falls back when the wheel turns by one degree. In degrees.</summary>
    private const float MaxTilt = 22, FallPerDegree = 5;

    public WheelPointer()
    {
        Name = "Hand";
        Picture = "gifts/hand";
        Size = (180, 180);
        Y = 316;
    }

    /// <summary>Tilts the pointer as the pegs push it at this angle of the wheel.</summary>
    public void Tilt(float wheelAngle)
    {
        // Two whole turns are added so that the remainder below can't be negative.
        const float twoTurns = 720, pushAngle = 2 * TouchAngle;
        var turnedSinceTouch = (twoTurns + LuckyWheelView.SectorAngle / 2 + TouchAngle - wheelAngle) % LuckyWheelView.SectorAngle;
        var isPushed = turnedSinceTouch <= pushAngle;
        if (isPushed) Rotation = turnedSinceTouch / pushAngle * MaxTilt;
        else Rotation = Math.Max(MaxTilt - (turnedSinceTouch - pushAngle) * FallPerDegree, 0);
    }
}
