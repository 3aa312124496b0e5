namespace Quillet.Game;

// Another way to update the counter of bonus words.
public sealed partial class ExtraWordComponent
{
    /// <summary>Updates the number on the counter.</summary>
    public void ChangeExtraCountText() => extraWordCanvasObj.UpdateCount();
}
