namespace Quillet.Game;

/// <summary>Something to take note of.</summary>
public abstract class OkDialog : Dialog
{
    public Action? onOkClick { get; set; }

    public virtual void OnOkClick()
    {
        if (!isShowing) return;
        PlayButton();
        onOkClick?.Invoke();
        Close();
    }
}
