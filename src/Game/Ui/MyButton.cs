namespace Quillet.Game;

/// <summary>What a button does, as a component of the button.</summary>
public class MyButton : Component
{
    public Button? button { get; private set; }

    protected override void OnStart()
    {
        button = Get<Button>();
        button?.Click += OnButtonClick;
    }

    public virtual void OnButtonClick() { }
}
