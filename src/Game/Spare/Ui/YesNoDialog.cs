namespace Quillet.Game;

/// <summary>The base of dialogs with a question. Both answers close the dialog.</summary>
public abstract class YesNoDialog : Dialog
{
    public Action? YesClicked { get; set; }
    public Action? NoClicked { get; set; }

    public virtual void OnYesClick() => Answer(YesClicked);
    public virtual void OnNoClick() => Answer(NoClicked);

    /// <summary>Calls the callback and closes the dialog. Further clicks are ignored.</summary>
    private void Answer(Action? onAnswered)
    {
        if (!isShowing) return;
        onAnswered?.Invoke();
        PlayButton();
        Close();
    }
}
