namespace Quillet.Game;

/// <summary>
/// The lucky wheel. What it will bring is drawn before it turns, and is the player's as soon as they stop it; the wheel then comes to
/// rest on it.
/// </summary>
public sealed partial class DailySignGiftWheelDialog : Dialog
{
    private const float Pause = 0.5f, MaxSpeed = 220, SpeedUp = 200, Sector = 45, LeastWay = 200, LongestStop = 3.9f, SwingTime = 0.45f;
    /// <summary>It first comes to rest beside the prize, on this side or the other, and then swings over.</summary>
    private const float Short = 12.5f, Past = -32.5f;

    private readonly LuckyWheel.Spin? spin = LuckyWheel.PendingSpin ?? LuckyWheel.DrawPrize();
    private float speed;
    private bool stopped;
    private Coroutine? turning;

    // It also turns on when it comes back from below another dialog.
    protected override void ReActive()
    {
        if (spin is null || BtnClose.Active) return;
        canClose = false;
        turning?.Stop();
        turning = StartCoroutine(Turn());
    }

    protected override void OnUpdate() => Lean();

    protected override void OnClosed() => LuckyWheel.GivePendingPrize();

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

        // It slows down evenly, and in a few seconds at most.
        var (from, aim) = (RotationView.Rotation, RestOf(spin!.Sector, RotationView.Rotation));
        var beside = aim + (Stage.Random.NextFloat() > 0.5f ? Short : Past);
        var time = Math.Min(2 * (from - beside) / speed, LongestStop);
        yield return Wait.For(this.TweenValue(from, beside, time, angle => RotationView.Rotation = angle).Ease(Ease.QuadOut));
        yield return Wait.For(this.TweenValue(beside, aim, SwingTime, angle => RotationView.Rotation = angle).Ease(Ease.QuadInOut));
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
        // The balance doesn't tell before the wheel does.
        coins = Node.AddComponent(new CoinFlight(spin!.Prize is { Kind: var what, Count: var count } && what == PrizeKind.Coins ? count : 0));
        LuckyWheel.GivePendingPrize();
    }

    /// <summary>At which angle a sector lies on top, more than half a turn away.</summary>
    private static float RestOf(int sector, float from)
    {
        var angle = Sector * sector;
        while (from - angle < LeastWay) angle -= 360;
        return angle;
    }

    private static float Toward(float from, float to, float by) => Math.Abs(to - from) <= by ? to : from + Math.Sign(to - from) * by;
}
