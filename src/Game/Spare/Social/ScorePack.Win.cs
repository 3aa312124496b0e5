namespace Quillet.Game;

// The animation of the score at the end of a level.
public sealed partial class ScorePack
{
    private const float ClearDelay = 3.3f;

    /// <summary>An animator with the animations "Show" and "Stop".</summary>
    public Animator? flowerAni { get; init; }

    public Func<Node> WinParticle { get; init; } = CellEffects.CreateSplash;

    public void TriggerWinAni() => Pulse().Then(() => StartCoroutine(TotalAniCor()));

    public void ResetPack()
    {
        pulse?.Kill();
        Node.Scale = Vec2.One;
        SetFlowerAni(false);
    }

    public void SetFlowerAni(bool show) => flowerAni?.Play(show ? "Show" : "Stop");

    public void ParticleStart() => Node.Add(WinParticle());

    public void ItemsShake()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.Instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.Instance?.Play(Sound.Others.LevelWin, 1);
    }

    /// <summary>Resets the score of the level after all animations. In the tournament, this takes longer, since the points turn into stars first.</summary>
    public IEnumerator<Wait> TotalAniCor()
    {
        SetFlowerAni(false);
        ItemsShake();
        yield return Wait.Seconds(ClearDelay + (PlayMode.Current is TournamentMode ? WeekRankParam.GetStarTotalTime : 0));
        Data.ScoreData.PlayerScore = 0;
    }
}
