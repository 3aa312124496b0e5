namespace Quillet.Game;

/// <summary>A question. Either answer closes it.</summary>
public abstract class YesNoDialog : Dialog
{
    public Action? onYesClick { get; set; }
    public Action? onNoClick { get; set; }

    public virtual void OnYesClick() => Answer(onYesClick);
    public virtual void OnNoClick() => Answer(onNoClick);

    /// <summary>Only the first press counts.</summary>
    private void Answer(Action? call)
    {
        if (!isShowing) return;
        call?.Invoke();
        PlayButton();
        Close();
    }
}
