namespace Quillet.Game;

/// <summary>
/// The dialog with the lucky wheel. The prize is chosen at random before the wheel turns. When the player presses the stop button, the prize is
/// credited, and the wheel slows down and stops at it.
/// </summary>
public sealed partial class DailySignGiftWheelDialog : Dialog
{
    /// <summary>Durations and delays in seconds.</summary>
    private const float StartDelay = 0.5f, MaxStopDuration = 3.9f, SwingDuration = 0.45f;

    /// <summary>The wheel's highest speed in degrees per second, and its acceleration in degrees per second squared.</summary>
    private const float MaxSpeed = 220, Acceleration = 200;

    /// <summary>The angle of a sector of the wheel, and the minimum angle by which the wheel turns before it stops. Both are in degrees.</summary>
    private const float SectorAngle = 45, MinStopAngle = 200;

    /// <summary>The wheel first stops a little before or past the prize, then swings to it. These are the distances in degrees.</summary>
    private const float StopBefore = 12.5f, StopPast = -32.5f;

    private readonly LuckyWheel.Spin? spin = LuckyWheel.PendingSpin ?? LuckyWheel.DrawPrize();

    /// <summary>The wheel's speed in degrees per second.</summary>
    private float speed;

    private bool isStopPressed;
    private Coroutine? turnCoroutine;

    // Called when the dialog opens, and again when another dialog in front of it closes. The wheel then continues to turn.
    protected override void OnShown()
    {
        if (spin is null || collectButton.Active) return;
        canClose = false;
        turnCoroutine?.Stop();
        turnCoroutine = StartCoroutine(Turn());
    }

    protected override void OnUpdate() => UpdatePointer();

    protected override void OnClosed() => LuckyWheel.GivePendingPrize();

    protected override void OnDialogDestroy() => Sound.Instance?.StopLooping();

    /// <summary>Turns the wheel until the player presses the stop button, then lets it stop at the prize.</summary>
    private IEnumerator<Wait> Turn()
    {
        yield return Wait.Seconds(StartDelay);
        lamps.IsFast = true;
        Sound.Instance?.PlayLooping(Sound.Others.WheelSpin, 1);
        while (!isStopPressed)
        {
            speed = MoveTowards(speed, MaxSpeed, Acceleration * Stage.Clock.Delta);
            disc.Rotation = (disc.Rotation - speed * Stage.Clock.Delta + 360) % 360;
            if (speed == MaxSpeed) stopButton.Active = true;
            yield return Wait.Frame;
        }

        var startAngle = disc.Rotation;
        var prizeAngle = FindPrizeAngle(spin!.Sector, startAngle);
        var stopAngle = prizeAngle + ChooseStopDistance();
        // The wheel slows down evenly, so it needs twice the time that it would need at full speed.
        var stopDuration = Math.Min(2 * (startAngle - stopAngle) / speed, MaxStopDuration);
        yield return Wait.For(this.TweenValue(startAngle, stopAngle, stopDuration, angle => disc.Rotation = angle).Ease(Ease.QuadOut));
        yield return Wait.For(this.TweenValue(stopAngle, prizeAngle, SwingDuration, angle => disc.Rotation = angle).Ease(Ease.QuadInOut));
        Sound.Instance?.StopLooping();
        Sound.Instance?.Play(Sound.Others.WheelStop, 1);
        canClose = true;
        ShowAward();
    }

    private void Stop()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        isStopPressed = true;
        stopButton.Active = false;
        // The displayed balance doesn't include the won coins until the wheel has shown them.
        coinFlight = Node.AddComponent(CoinFlight.Create([spin!.Prize]));
        LuckyWheel.GivePendingPrize();
    }

    /// <summary>
    /// Returns the rotation at which the given sector is at the top of the wheel. The wheel turns at least <see cref="MinStopAngle"/> until then. It
    /// turns clockwise, so its rotation decreases.
    /// </summary>
    private static float FindPrizeAngle(int sector, float startAngle)
    {
        var angle = SectorAngle * sector;
        while (startAngle - angle < MinStopAngle) angle -= 360;
        return angle;
    }

    /// <summary>Chooses at random whether the wheel first stops a little before or past the prize.</summary>
    private static float ChooseStopDistance() => Stage.Random.NextFloat() > 0.5f ? StopBefore : StopPast;

    /// <summary>Returns the current value, moved towards the target by at most <paramref name="maxChange"/>.</summary>
    private static float MoveTowards(float current, float target, float maxChange) =>
        Math.Abs(target - current) <= maxChange ? target : current + Math.Sign(target - current) * maxChange;
}
