namespace Quillet.Game;

/// <summary>A toggle button with a picture for each state.</summary>
public class TButton : MyButton
{
    public required Picture on { get; init; }
    public required Picture off { get; init; }

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            ((Panel)Node).Picture = value ? on : off;
        }
    }

    public override void OnButtonClick()
    {
        base.OnButtonClick();
        IsOn = !IsOn;
    }
}
