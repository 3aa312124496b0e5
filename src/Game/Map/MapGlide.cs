namespace Quillet.Game;

/// <summary>The speed at which a map glides on after a drag or a step of the mouse wheel. The map decides how far it can move.</summary>
public sealed class MapGlide
{
    /// <summary>How much speed a gliding map loses per second, in pixels per frame on a screen that is 1280 pixels high.</summary>
    private const float Deceleration = 10;

    /// <summary>The frame rate on which all speeds in pixels per frame are based, even if the real frame rate is different.</summary>
    private const float FrameRate = 60;

    /// <summary>The speed that one step of the mouse wheel gives to a map at rest.</summary>
    private const float WheelSpeed = 16.25f;

    /// <summary>
    /// The highest speed that the mouse wheel can give to the map, reached after five quick steps. Without this limit, a touchpad would scroll too fast
    /// on Linux, which reports a swipe as one step per frame.
    /// </summary>
    private const float MaxWheelSpeed = 36;

    /// <summary>How quickly the measured speed adapts to the finger's speed. After a 60th of a second, half of the difference is gone.</summary>
    private const float SpeedTrackingRate = 41.6f;

    /// <summary>In pixels per 60th of a second.</summary>
    private float speed;

    public bool IsFast => Math.Abs(speed) > 2;

    public void Stop() => speed = 0;

    /// <summary>Returns how far the map glides in this time, in pixels.</summary>
    public float GetDistance(float seconds) => speed * seconds * FrameRate;

    public void SlowDown(float seconds)
    {
        var loss = seconds * Deceleration * LongMap.ScreenUnit;
        speed = Math.Abs(speed) <= loss ? 0 : speed - Math.Sign(speed) * loss;
    }

    /// <summary>
    /// Adapts the speed to that of the finger. Called in every frame, because the map must not glide on if the finger rests before it is lifted.
    /// </summary>
    /// <param name="distance">How far the finger has dragged the map since the last frame, in pixels.</param>
    public void FollowFinger(float distance, float seconds)
    {
        var fingerSpeed = distance / Math.Max(seconds * FrameRate, 0.1f);
        speed = float.Lerp(speed, fingerSpeed, 1 - MathF.Exp(-SpeedTrackingRate * seconds));
    }

    /// <summary>Speeds the map up after steps of the mouse wheel.</summary>
    public void AddWheelSteps(float steps)
    {
        // The length of a glide grows with the square of its speed. Adding up the squares makes each step of the wheel scroll equally far.
        var signedSquare = speed * Math.Abs(speed) - steps * WheelSpeed * WheelSpeed * LongMap.ScreenUnit * LongMap.ScreenUnit;
        // A glide after a drag may already be faster than the limit for the mouse wheel. The wheel must not slow it down.
        var maxSpeed = Math.Max(MaxWheelSpeed * LongMap.ScreenUnit, Math.Abs(speed));
        // A step of the wheel against the glide stops the map, if it is too weak to reverse the direction.
        var isStillGlidingBack = signedSquare * steps > 0;
        speed = isStillGlidingBack ? 0 : Math.Sign(signedSquare) * Math.Min(MathF.Sqrt(Math.Abs(signedSquare)), maxSpeed);
    }
}
