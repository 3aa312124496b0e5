namespace Quillet.Game;

// The animation of the score at the end of a level.
public sealed partial class ScorePack
{
    private const float ClearDelay = 3.3f;

    /// <summary>An animator with the animations "Show" and "Stop".</summary>
    public Animator? FlowerAnimator { get; init; }

    public Func<Node> CreateParticles { get; init; } = CellEffects.CreateSplash;

    public void PlayWinAnimation() => Pulse().Then(() => StartCoroutine(FinishWinAnimation()));

    public void Reset()
    {
        pulse?.Kill();
        Node.Scale = Vec2.One;
        SetFlowersVisible(false);
    }

    public void SetFlowersVisible(bool isVisible) => FlowerAnimator?.Play(isVisible ? "Show" : "Stop");

    public void ShowParticles() => Node.Add(CreateParticles());

    public void ShakeScreen()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.PassLevelItemShake);
        Sound.Instance?.Play(Sound.Others.WinShakeScreen, 1);
        Sound.Instance?.Play(Sound.Others.LevelWin, 1);
    }

    /// <summary>Resets the score of the level after all animations. In the tournament, this takes longer, since the points turn into stars first.</summary>
    public IEnumerator<Wait> FinishWinAnimation()
    {
        SetFlowersVisible(false);
        ShakeScreen();
        yield return Wait.Seconds(ClearDelay + (PlayMode.Current is TournamentMode ? WeekRankParam.GetStarTotalTime : 0));
        Data.ScoreData.PlayerScore = 0;
    }
}
