namespace Quillet.Game;

/// <summary>Base class for components that handle the clicks of the button that they are attached to.</summary>
public class MyButton : Component
{
    protected override void OnStart() => Get<Button>()?.Click += OnButtonClick;

    public virtual void OnButtonClick() { }
}
