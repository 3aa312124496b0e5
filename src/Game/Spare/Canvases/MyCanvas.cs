namespace Quillet.Game;

public enum MyCanvasType { Home, Game, Daily, MapWorld }

/// <summary>One of several full screens in a scene, of which <see cref="MyCanvasController"/> shows one at a time.</summary>
public class MyCanvas : Component
{
    private const float FadeTime = 0.3f;

    private Tween? fade;

    public MyCanvasType canvasType { get; set; }
    /// <summary>Told of show and hide.</summary>
    public BaseController? BindController { get; init; }
    public bool isShowing { get; private set; }

    public virtual void ReActive() { }
    public virtual void CloseNeedDo() { }

    /// <summary>It can be touched once it is there.</summary>
    public virtual void Show()
    {
        TakesTouches(false);
        Node.Alpha = 0;
        Fade(1).Then(() => TakesTouches(true));
        isShowing = true;
        BindController?.ReActive();
        ReActive();
    }

    public void ShowAtOnce()
    {
        fade?.Kill();
        Node.Alpha = 1;
        TakesTouches(true);
        isShowing = true;
        ReActive();
        BindController?.ReActive();
    }

    public virtual void Hide()
    {
        TakesTouches(false);
        Node.Alpha = 1;
        Fade(0);
        isShowing = false;
        BindController?.CloseNeedDo();
        CloseNeedDo();
    }

    private Tween Fade(float alpha)
    {
        fade?.Kill();
        return fade = Node.FadeTo(alpha, FadeTime);
    }

    private void TakesTouches(bool does) => (Node.Interactable, Node.TouchThrough) = (does, !does);
}
