namespace Quillet.Engine;

/// <summary>
/// Finds out which wheel events begin a new swipe. A touchpad reports a swipe as many events, which get weaker and weaker and go on after the fingers
/// have left the touchpad. A turn of a mouse wheel also counts as a swipe.
/// </summary>
internal struct WheelSwipes()
{
    /// <summary>The longest time between two events of the same swipe, in seconds.</summary>
    private const double MaxPause = 0.075;

    /// <summary>The events of a swipe on a touchpad get stronger at first. After this many seconds, they only get weaker.</summary>
    private const double RiseDuration = 0.3;

    private double startTime = double.MinValue;
    private double lastEventTime = double.MinValue;
    private int direction;

    /// <summary>The weakest event since the current swipe began to get weaker. A much stronger event after it begins a new swipe.</summary>
    private float weakestStep;

    /// <summary>Returns whether an event begins a new swipe. Otherwise, it belongs to the same swipe as the previous event.</summary>
    public bool Add(float steps)
    {
        var now = Stage.Clock.RealTime;
        var strength = Math.Abs(steps);
        var isFading = now - startTime >= RiseDuration;
        // In a long frame, the event may have happened right after the previous frame.
        var pause = now - Stage.Clock.RealDelta - lastEventTime;
        var isMuchStronger = strength > Math.Max(1, weakestStep * 3);
        var isNew = pause >= MaxPause || Math.Sign(steps) != direction || (isFading && isMuchStronger);

        lastEventTime = now;
        direction = Math.Sign(steps);
        if (isNew) startTime = now;
        weakestStep = isFading && !isNew ? Math.Min(weakestStep, strength) : strength;
        return isNew;
    }
}
