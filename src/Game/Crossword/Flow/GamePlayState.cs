namespace Quillet.Game;

/// <summary>Fades in the wheel and then the hint buttons. From then on the player plays.</summary>
public class GamePlayState : State
{
    // The wheel has faded in before its letters appear, so that the player can't swipe letters that are still invisible.
    private const float FadeDuration = 0.4f, PanDelay = 0.4f, SkillsDelay = 0.9f;

    public override void Start() => Logic();

    public override void Logic()
    {
        foreach (var skill in refPool.CG_skills) FadeIn(skill, SkillsDelay);
        FadeIn(refPool.CG_pan, PanDelay);
        End();
    }

    private static void FadeIn(Node group, float delay)
    {
        group.Alpha = 0;
        group.FadeTo(1, FadeDuration).Delay(delay);
    }
}
