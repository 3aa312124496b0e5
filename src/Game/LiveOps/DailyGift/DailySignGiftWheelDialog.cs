namespace Quillet.Game;

/// <summary>
/// The lucky wheel. What it will bring is drawn before it turns, and is the player's as soon as they stop it; the wheel then comes to
/// rest on it.
/// </summary>
public sealed partial class DailySignGiftWheelDialog : Dialog
{
    private const float Pause = 0.5f, MaxSpeed = 100, SpeedUp = 90, Sector = 45, LeastWay = 119;
    /// <summary>It first comes to rest beside the prize, on this side or the other, and then swings over.</summary>
    private const float Short = 12.5f, Past = -32.5f;

    private readonly LuckyWheel.Spin? spin = LuckyWheel.Owed ?? LuckyWheel.Draw();
    private float speed;
    private bool stopped;
    private Routine? turning;

    // It also turns on when it comes back from below another dialog.
    protected override void ReActive()
    {
        if (spin is null || coins is not null) return;
        canClose = false;
        turning?.Stop();
        turning = Run(Turn());
    }

    protected override void OnStep() => Lean();

    protected override void OnClosed() => LuckyWheel.Pay();

    protected override void OnDialogDestroy() => Sound.instance?.StopLooping();

    private IEnumerator<Wait> Turn()
    {
        yield return Wait.Seconds(Pause);
        lamps.Quick = true;
        Sound.instance?.PlayLooping(Sound.Others.WheelSpin, 1);
        while (!stopped)
        {
            speed = Toward(speed, MaxSpeed, SpeedUp * Stage.Clock.Delta);
            RotationView.Rotation = (RotationView.Rotation - speed * Stage.Clock.Delta + 360) % 360;
            if (speed == MaxSpeed) BtnStop.Active = true;
            yield return Wait.Frame;
        }

        var (aim, offset) = (RestOf(spin!.Sector), Stage.Chance.Unit() > 0.5f ? Short : Past);
        for (var angle = RotationView.Rotation; offset != 0 || angle != aim; RotationView.Rotation = angle)
        {
            yield return Wait.Frame;
            var wanted = Math.Min(MaxSpeed, Math.Abs(angle - aim - offset) / 3 + 15);
            speed = Toward(speed, wanted, Stage.Clock.Delta * 3 * (Math.Abs(speed) + 5));
            angle = Toward(angle, aim + offset, speed * Stage.Clock.Delta);
            if (angle == aim + offset) offset = 0;
        }
        Sound.instance?.StopLooping();
        Sound.instance?.Play(Sound.Others.WheelStop, 1);
        canClose = true;
        ShowAward();
    }

    private void Stop()
    {
        Sound.instance?.PlayButton(Sound.Button.Default);
        stopped = true;
        BtnStop.Active = false;
        LuckyWheel.Pay();
    }

    /// <summary>At which angle a sector lies on top, at least a third of a turn away.</summary>
    private static float RestOf(int sector)
    {
        var angle = Sector * (sector == 0 ? LuckyWheel.Sectors.Count : sector) - 360;
        return Math.Abs(angle) <= LeastWay ? angle - 360 : angle;
    }

    private static float Toward(float from, float to, float by) => Math.Abs(to - from) <= by ? to : from + Math.Sign(to - from) * by;
}
