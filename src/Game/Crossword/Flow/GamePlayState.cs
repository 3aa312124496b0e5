namespace Quillet.Game;

/// <summary>The wheel and then the hints appear, and the player plays.</summary>
public class GamePlayState : State
{
    // The wheel is there before its letters appear, so that nobody swipes what they can't see.
    private const float FadeTime = 0.4f, PanDelay = 0.4f, SkillsDelay = 0.9f;

    public override void Start() => Logic();

    public override void Logic()
    {
        foreach (var skill in refPool.CG_skills) Appear(skill, SkillsDelay);
        Appear(refPool.CG_pan, PanDelay);
        End();
    }

    private static void Appear(Node group, float delay)
    {
        group.Alpha = 0;
        group.FadeTo(1, FadeTime).Delay(delay);
    }
}
