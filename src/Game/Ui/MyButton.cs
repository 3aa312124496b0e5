namespace Quillet.Game;

/// <summary>Base class for components that handle the clicks of the button that they are attached to.</summary>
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
