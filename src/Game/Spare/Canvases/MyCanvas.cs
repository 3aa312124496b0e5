namespace Quillet.Game;

public enum MyCanvasType { Home, Game, Daily, MapWorld }

/// <summary>One of several full screens in a scene, of which <see cref="MyCanvasController"/> shows one at a time.</summary>
public class MyCanvas : Component
{
    private const float FadeDuration = 0.3f;

    private Tween? fade;

    public MyCanvasType canvasType { get; set; }

    /// <summary>The controller that is notified when the canvas is shown or hidden.</summary>
    public BaseController? BindController { get; init; }

    public bool isShowing { get; private set; }

    public virtual void ReActive() { }
    public virtual void CloseNeedDo() { }

    /// <summary>Fades the canvas in. It accepts input when it is completely visible.</summary>
    public virtual void Show()
    {
        SetInputEnabled(false);
        Node.Alpha = 0;
        Fade(1).Then(() => SetInputEnabled(true));
        isShowing = true;
        BindController?.ReActive();
        ReActive();
    }

    public void ShowAtOnce()
    {
        fade?.Kill();
        Node.Alpha = 1;
        SetInputEnabled(true);
        isShowing = true;
        ReActive();
        BindController?.ReActive();
    }

    public virtual void Hide()
    {
        SetInputEnabled(false);
        Node.Alpha = 1;
        Fade(0);
        isShowing = false;
        BindController?.CloseNeedDo();
        CloseNeedDo();
    }

    private Tween Fade(float alpha)
    {
        fade?.Kill();
        fade = Node.FadeTo(alpha, FadeDuration);
        return fade;
    }

    private void SetInputEnabled(bool isEnabled)
    {
        Node.Interactable = isEnabled;
        Node.IgnoresPointer = !isEnabled;
    }
}
