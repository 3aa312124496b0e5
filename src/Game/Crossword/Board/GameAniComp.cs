namespace Quillet.Game;

/// <summary>Slides the parts around the board in and out, and dims the board behind the win dialog.</summary>
public sealed class GameAniComp : Component
{
    private const float MaskAlpha = 0.4f, MaskFadeDuration = 0.2f;

    private Tween? maskFade;

    public AnimationStatus[] animationList { get; init; } = [];

    /// <summary>The part that holds the score. It isn't slid, because <see cref="ScoreComp"/> moves itself within it.</summary>
    public AnimationStatus? scoreAnimation { get; init; }

    public required Node _winMask { get; init; }

    /// <summary>Slides all parts in when a level starts.</summary>
    public void GameStartOpt()
    {
        foreach (var part in animationList)
        {
            part.HideAtOnce();
            part.DelayShow();
        }
    }

    /// <summary>Slides all parts out when the win dialog opens, and dims the board.</summary>
    public void WinDialogPopupOpt()
    {
        foreach (var part in animationList) part.DelayHide();
        _winMask.Active = true;
        FadeMask(MaskAlpha);
    }

    /// <summary>Stops dimming the board.</summary>
    public void Reset() => FadeMask(0).Then(() => _winMask.Active = false);

    private Tween FadeMask(float alpha)
    {
        maskFade?.Kill();
        maskFade = _winMask.FadeTo(alpha, MaskFadeDuration);
        return maskFade;
    }
}
