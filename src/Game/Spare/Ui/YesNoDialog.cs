namespace Quillet.Game;

/// <summary>The base of dialogs with a question. Both answers close the dialog.</summary>
public abstract class YesNoDialog : Dialog
{
    public Action? onYesClick { get; set; }
    public Action? onNoClick { get; set; }

    public virtual void OnYesClick() => Answer(onYesClick);
    public virtual void OnNoClick() => Answer(onNoClick);

    /// <summary>Calls the callback and closes the dialog. Further clicks are ignored.</summary>
    private void Answer(Action? call)
    {
        if (!isShowing) return;
        call?.Invoke();
        PlayButton();
        Close();
    }
}
