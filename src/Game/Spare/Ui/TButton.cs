namespace Quillet.Game;

/// <summary>What a button does that has two states, with a picture for each. A click changes the state.</summary>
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
