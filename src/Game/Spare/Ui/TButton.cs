/*
 * Swaps the picture of its node, which must be a Panel, whenever IsOn is assigned. A click runs
 * the base behaviour first, which therefore still sees the old state.
 */
namespace Quillet.Game;

/// <summary>A toggle button with a picture for each state.</summary>
public class TButton : MyButton
{
    public required Picture OnPicture { get; init; }
    public required Picture OffPicture { get; init; }

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            ((Panel)Node).Picture = value ? OnPicture : OffPicture;
        }
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        IsOn = !IsOn;
    }
}
