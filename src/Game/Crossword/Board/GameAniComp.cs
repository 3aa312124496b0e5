namespace Quillet.Game;

/// <summary>Slides the pieces around the board in and out, and dims the board behind the win dialog.</summary>
public sealed class GameAniComp : Component
{
    private const float MaskAlpha = 0.4f, MaskTime = 0.2f;

    private Tween? maskFade;

    public AnimationStatus[] animationList { get; init; } = [];
    public AnimationStatus? scoreAnimation { get; init; }
    public required Node _winMask { get; init; }

    public void GameStartOpt() => SlideAll(true, 0);

    public void SlideAll(bool show, float delay)
    {
        foreach (var piece in animationList) Slide(piece, show);
    }

    public void WinDialogPopupOpt()
    {
        SlideAll(false, 0);
        _winMask.Active = true;
        FadeMask(MaskAlpha);
    }

    public void Reset() => FadeMask(0).Then(() => _winMask.Active = false);

    public void SlideAllAtOnce(bool isIn)
    {
        foreach (var piece in animationList) SlideAtOnce(piece, isIn);
    }

    public void SlideScoreAtOnce(bool isIn)
    {
        if (scoreAnimation is not null) SlideAtOnce(scoreAnimation, isIn);
    }

    public void SlideScore(bool show, float delay)
    {
        if (scoreAnimation is not null) Slide(scoreAnimation, show);
    }

    private static void Slide(AnimationStatus piece, bool show)
    {
        if (!show) piece.DelayHide();
        else
        {
            piece.HideAtOnce();
            piece.DelayShow();
        }
    }

    private static void SlideAtOnce(AnimationStatus piece, bool isIn)
    {
        if (isIn) piece.ShowAtOnce();
        else piece.HideAtOnce();
    }

    private Tween FadeMask(float alpha)
    {
        maskFade?.Kill();
        return maskFade = _winMask.FadeTo(alpha, MaskTime);
    }
}
