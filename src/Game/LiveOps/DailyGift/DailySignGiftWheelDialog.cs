namespace Quillet.Game;

/// <summary>
/// Shows the lucky wheel. The prize is drawn before the wheel turns, and credited as soon as the player presses the stop button. The wheel then slows
/// down and stops at the prize.
/// </summary>
public sealed partial class DailySignGiftWheelDialog : Dialog
{
    /// <summary>Durations and delays in seconds.</summary>
    private const float StartDelay = 0.5f, MaxStopDuration = 3.9f, SwingDuration = 0.45f;

    /// <summary>In degrees per second, and per second squared.</summary>
    private const float MaxSpeed = 220, Acceleration = 200;

    /// <summary>In degrees.</summary>
    private const float SectorAngle = 45, MinStopAngle = 200;

    /// <summary>In degrees. The wheel first stops this far before or past the prize, then swings to it.</summary>
    private const float StopBefore = 12.5f, StopPast = -32.5f;

    private readonly LuckyWheel.Spin? spin = LuckyWheel.PendingSpin ?? LuckyWheel.DrawPrize();

    /// <summary>In degrees per second.</summary>
    private float speed;

    private bool isStopPressed;
    private Coroutine? turnCoroutine;

    // Called when the dialog opens, and again when a dialog on top of it closes. In the second case, the wheel continues to turn.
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
        var stopsBeforePrize = Stage.Random.NextFloat() > 0.5f;
        var stopAngle = prizeAngle + (stopsBeforePrize ? StopBefore : StopPast);
        // Twice the time that the distance takes at full speed, since the wheel slows down evenly.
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
        // Hides the coins from the displayed balance until the wheel has shown them.
        coinFlight = Node.AddComponent(CoinFlight.Create([spin!.Prize]));
        LuckyWheel.GivePendingPrize();
    }

    /// <summary>
    /// Returns the rotation at which a sector is at the top, at least <see cref="MinStopAngle"/> away from the present one. The wheel turns clockwise,
    /// so its rotation decreases.
    /// </summary>
    private static float FindPrizeAngle(int sector, float startAngle)
    {
        var angle = SectorAngle * sector;
        while (startAngle - angle < MinStopAngle) angle -= 360;
        return angle;
    }

    /// <summary>Returns a value that is up to <paramref name="maxChange"/> closer to the target.</summary>
    private static float MoveTowards(float current, float target, float maxChange) =>
        Math.Abs(target - current) <= maxChange ? target : current + Math.Sign(target - current) * maxChange;
}
