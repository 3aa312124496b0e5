namespace Quillet.Game;

public enum MyCanvasType { Home, Game, Daily, MapWorld }

/// <summary>One of several full screens in a scene, of which <see cref="MyCanvasController"/> shows one at a time.</summary>
public class MyCanvas : Component
{
    private const float FadeDuration = 0.3f;

    private Tween? fadeTween;

    public MyCanvasType canvasType { get; set; }

    /// <summary>The controller that is notified when the canvas is shown or hidden.</summary>
    public BaseController? Controller { get; init; }

    public bool IsShown { get; private set; }

    protected virtual void OnShown() { }
    protected virtual void OnHidden() { }

    /// <summary>Fades the canvas in. It accepts input when it is completely visible.</summary>
    public virtual void Show()
    {
        SetInputEnabled(false);
        Node.Alpha = 0;
        Fade(1).Then(() => SetInputEnabled(true));
        IsShown = true;
        Controller?.ReActive();
        OnShown();
    }

    public void ShowAtOnce()
    {
        fadeTween?.Kill();
        Node.Alpha = 1;
        SetInputEnabled(true);
        IsShown = true;
        OnShown();
        Controller?.ReActive();
    }

    public virtual void Hide()
    {
        SetInputEnabled(false);
        Node.Alpha = 1;
        Fade(0);
        IsShown = false;
        Controller?.CloseNeedDo();
        OnHidden();
    }

    private Tween Fade(float alpha)
    {
        fadeTween?.Kill();
        fadeTween = Node.FadeTo(alpha, FadeDuration);
        return fadeTween;
    }

    private void SetInputEnabled(bool isEnabled)
    {
        Node.Interactable = isEnabled;
        Node.IgnoresPointer = !isEnabled;
    }
}
