namespace Quillet.Game;

/// <summary>Slides the buttons and counters around the board in and out, and darkens the board behind the win dialog.</summary>
public sealed class GameAniComp : Component
{
    private const float MaskAlpha = 0.4f;
    private const float MaskFadeDuration = 0.2f;

    private Tween? maskFade;

    public AnimationStatus[] animationList { get; init; } = [];

    /// <summary>The part of the scene that contains the score. It doesn't slide, because <see cref="ScoreComp"/> moves the score itself.</summary>
    public AnimationStatus? scoreAnimation { get; init; }

    public required Node _winMask { get; init; }

    /// <summary>Slides the buttons and counters into the window when a level starts.</summary>
    public void GameStartOpt()
    {
        foreach (var part in animationList)
        {
            part.HideAtOnce();
            part.DelayShow();
        }
    }

    /// <summary>Slides the buttons and counters out of the window when the win dialog opens, and darkens the board.</summary>
    public void WinDialogPopupOpt()
    {
        foreach (var part in animationList) part.DelayHide();
        _winMask.Active = true;
        FadeMask(MaskAlpha);
    }

    /// <summary>Fades out the dark layer over the board.</summary>
    public void Reset() => FadeMask(0).Then(() => _winMask.Active = false);

    private Tween FadeMask(float alpha)
    {
        maskFade?.Kill();
        maskFade = _winMask.FadeTo(alpha, MaskFadeDuration);
        return maskFade;
    }
}
