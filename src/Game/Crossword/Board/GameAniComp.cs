namespace Quillet.Game;

/// <summary>Slides the pieces around the board in and out, and dims the board behind the win dialog.</summary>
public sealed class GameAniComp : Component
{
    private const float MaskAlpha = 0.4f, MaskFadeDuration = 0.2f;

    private Tween? maskFade;

    public AnimationStatus[] animationList { get; init; } = [];
    public AnimationStatus? scoreAnimation { get; init; }
    public required Node _winMask { get; init; }

    public void GameStartOpt() => SlideAll(true, 0);

    public void SlideAll(bool isVisible, float unusedDelay)
    {
        foreach (var piece in animationList) Slide(piece, isVisible);
    }

    public void WinDialogPopupOpt()
    {
        SlideAll(false, 0);
        _winMask.Active = true;
        FadeMask(MaskAlpha);
    }

    public void Reset() => FadeMask(0).Then(() => _winMask.Active = false);

    public void SlideAllAtOnce(bool isVisible)
    {
        foreach (var piece in animationList) SlideAtOnce(piece, isVisible);
    }

    public void SlideScoreAtOnce(bool isVisible)
    {
        if (scoreAnimation is not null) SlideAtOnce(scoreAnimation, isVisible);
    }

    public void SlideScore(bool isVisible, float delay)
    {
        if (scoreAnimation is not null) Slide(scoreAnimation, isVisible);
    }

    private static void Slide(AnimationStatus piece, bool isVisible)
    {
        if (!isVisible) piece.DelayHide();
        else
        {
            piece.HideAtOnce();
            piece.DelayShow();
        }
    }

    private static void SlideAtOnce(AnimationStatus piece, bool isVisible)
    {
        if (isVisible) piece.ShowAtOnce();
        else piece.HideAtOnce();
    }

    private Tween FadeMask(float alpha)
    {
        maskFade?.Kill();
        return maskFade = _winMask.FadeTo(alpha, MaskFadeDuration);
    }
}
