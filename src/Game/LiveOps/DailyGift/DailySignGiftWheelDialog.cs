using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The dialog with the lucky wheel. The prize is chosen at random before the wheel turns. When the player presses the stop button, the prize is
/// credited, and the wheel slows down and stops at it.
/// </summary>
public sealed class DailySignGiftWheelDialog : Dialog
{
    /// <summary>Durations and delays in seconds.</summary>
    private const float StartDelay = 0.5f, MaxStopDuration = 3.9f, SwingDuration = 0.45f;

    /// <summary>The wheel's highest speed in degrees per second, and its acceleration in degrees per second squared.</summary>
    private const float MaxSpeed = 220, Acceleration = 200;

    /// <summary>The minimum angle by which the wheel turns before it stops, in degrees.</summary>
    private const float MinStopAngle = 200;

    /// <summary>The wheel first stops this far before or past the prize, in degrees, and then swings to it.</summary>
    private const float DistanceBefore = 12.5f, DistancePast = 32.5f;

    private const float WheelY = 18;

    /// <summary>The spin with the prize. If none is pending, the prize is chosen and stored when the dialog is created.</summary>
    private readonly LuckyWheel.Spin? spin = LuckyWheel.PendingSpin ?? LuckyWheel.DrawPrize();

    private readonly LuckyWheelView wheel = new() { Y = WheelY };
    private readonly Button stopButton = new(Theme.Green, "Stop", 52)
    {
        Name = "Stop", Anchor = Bottom, Y = 196, Active = false,
    };
    private readonly Button collectButton = new(Theme.Green, "Collect")
    {
        Name = "Collect", Anchor = Bottom, Y = 196, Active = false,
    };

    /// <summary>The wheel's speed in degrees per second.</summary>
    private float speed;

    private bool isStopPressed;
    private Coroutine? turnCoroutine;
    private CoinFlight? coinFlight;

    /// <summary>The backdrop is darker than in other dialogs, so that the wheel's lamps seem to shine.</summary>
    protected override Color BackdropColor => "#121843de";

    protected override Node? CreateView()
    {
        if (spin is null) return null;
        wheel.ShowSectors(spin.Wheel);
        stopButton.Click = Once(Stop);
        collectButton.Click = Once(Collect);
        return new Node("LuckyWheel")
        {
            Size = (720, 1280),
            Children = [
                new Panel { Picture = "ui/rays", Size = (1600, 1600), Y = WheelY, Alpha = 0.2f },
                new Panel { Picture = "ui/glow", Color = "#ffb45e", Size = (1000, 1000), Y = WheelY, Alpha = 0.5f },
                wheel,
                new Ribbon("Lucky wheel", Theme.Coral) { Anchor = Top, Y = -166, Width = 544 },
                stopButton,
                collectButton,
            ],
        };
    }

    // Called when the dialog opens, and again when another dialog in front of it closes. The wheel then continues to turn.
    protected override void OnShown()
    {
        if (spin is null || collectButton.Active) return;
        canClose = false;
        turnCoroutine?.Stop();
        turnCoroutine = StartCoroutine(Turn(spin));
    }

    protected override void OnUpdate() => wheel.UpdatePointer();

    protected override void OnClosed() => LuckyWheel.GivePendingPrize();

    protected override void OnDialogDestroy() => Sound.Instance?.StopLooping();

    /// <summary>Turns the wheel until the player presses the stop button, then lets it stop at the prize.</summary>
    private IEnumerator<Wait> Turn(LuckyWheel.Spin currentSpin)
    {
        yield return Wait.Seconds(StartDelay);
        wheel.SpeedUpLamps();
        Sound.Instance?.PlayLooping(Sound.Others.WheelSpin, 1);
        while (!isStopPressed)
        {
            speed = MoveTowards(speed, MaxSpeed, Acceleration * Stage.Clock.Delta);
            wheel.Angle = (wheel.Angle - speed * Stage.Clock.Delta + 360) % 360;
            if (speed == MaxSpeed) stopButton.Active = true;
            yield return Wait.Frame;
        }
        yield return Wait.For(StopAt(currentSpin.Sector));
        Sound.Instance?.StopLooping();
        Sound.Instance?.Play(Sound.Others.WheelStop, 1);
        canClose = true;
        wheel.ShowPrize(currentSpin.Prize);
        collectButton.Active = true;
    }

    /// <summary>Slows the wheel down until it stops a little before or past a sector, and then swings it to the sector.</summary>
    private IEnumerator<Wait> StopAt(int sector)
    {
        var startAngle = wheel.Angle;
        var prizeAngle = FindPrizeAngle(sector, startAngle);
        var stopAngle = ChooseStopAngle(prizeAngle);
        // The wheel slows down evenly, so it needs twice the time that it would need at full speed.
        var stopDuration = Math.Min(2 * (startAngle - stopAngle) / speed, MaxStopDuration);
        yield return Wait.For(this.TweenValue(startAngle, stopAngle, stopDuration, SetAngle).Ease(Ease.QuadOut));
        yield return Wait.For(this.TweenValue(stopAngle, prizeAngle, SwingDuration, SetAngle).Ease(Ease.QuadInOut));

        void SetAngle(float angle) => wheel.Angle = angle;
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

    private void Collect()
    {
        PlayButton();
        collectButton.FadeTo(0, 0.15f);
        coinFlight!.Fly(wheel, Close);
    }

    /// <summary>
    /// Returns the angle at which the given sector is at the top of the wheel. The wheel turns at least <see cref="MinStopAngle"/> until then. It turns
    /// clockwise, so its angle decreases.
    /// </summary>
    private static float FindPrizeAngle(int sector, float startAngle)
    {
        var angle = LuckyWheelView.SectorAngle * sector;
        while (startAngle - angle < MinStopAngle) angle -= 360;
        return angle;
    }

    /// <summary>Chooses at random whether the wheel first stops a little before or past the prize.</summary>
    private static float ChooseStopAngle(float prizeAngle) =>
        Stage.Random.NextFloat() > 0.5f ? prizeAngle + DistanceBefore : prizeAngle - DistancePast;

    /// <summary>Returns the current value, moved towards the target by at most <paramref name="maxChange"/>.</summary>
    private static float MoveTowards(float current, float target, float maxChange) =>
        Math.Abs(target - current) <= maxChange ? target : current + Math.Sign(target - current) * maxChange;
}
