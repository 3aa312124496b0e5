namespace Quillet.Game;

/// <summary>Fades in the letter wheel and then the hint buttons at the start of a level.</summary>
public class GamePlayState : State
{
    // In seconds. The wheel fades in before its letters appear, so that the player can't swipe letters that are still invisible.
    private const float FadeDuration = 0.4f;
    private const float WheelDelay = 0.4f;
    private const float HintsDelay = 0.9f;

    public override void Start() => Logic();

    public override void Logic()
    {
        foreach (var part in refPool.CG_skills) FadeIn(part, HintsDelay);
        FadeIn(refPool.CG_pan, WheelDelay);
        End();
    }

    private static void FadeIn(Node part, float delay)
    {
        part.Alpha = 0;
        part.FadeTo(1, FadeDuration).Delay(delay);
    }
}
