namespace Quillet.Game;

/// <summary>The star to which points fly. It beats when some arrive, and at the end of a level it takes leave of them.</summary>
public sealed class ScorePack : Component
{
    private const float Swollen = 1.2f, SwellTime = 0.2f, ShrinkTime = 0.3f;
    private const float ClearDelay = 3.3f;

    private Tween? beat;

    /// <summary>Plays "Show" and "Stop".</summary>
    public Clips? flowerAni { get; init; }
    public Func<Node> WinParticle { get; init; } = CellEffects.Splash;

    public void PackScale() => Beat();

    public void TriggerWinAni() => Beat().Then(() => Run(TotalAniCor()));

    public void ResetPack()
    {
        beat?.Kill();
        Node.Scale = Vec2.One;
        SetFlowerAni(false);
    }

    public void SetFlowerAni(bool show) => flowerAni?.Play(show ? "Show" : "Stop");

    public void ParticleStart() => Node.Add(WinParticle());

    public void ItemsShake()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.instance?.Play(Sound.Others.LevelWin, 1);
    }

    /// <summary>The points of the level are cleared when all of them had the time to be seen.</summary>
    public IEnumerator<Wait> TotalAniCor()
    {
        SetFlowerAni(false);
        ItemsShake();
        yield return Wait.Seconds(PlayMode.Current.PointsStay + ClearDelay);
        Data.ScoreData.PlayerScore = 0;
    }

    private Tween Beat()
    {
        beat?.Kill();
        return beat = new Sequence(Node).Append(Node.ScaleTo(Swollen, SwellTime)).Append(Node.ScaleTo(1, ShrinkTime));
    }
}
