namespace Quillet.Game;

/// <summary>Base class of dialogs that the player confirms with an OK button.</summary>
public abstract class OkDialog : Dialog
{
    public virtual void OnOkClick()
    {
        if (!isShowing) return;
        PlayButton();
        Close();
    }
}
