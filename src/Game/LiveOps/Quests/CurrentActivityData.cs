namespace Quillet.Game;

/// <summary>The activities that run now, and the player's progress in them.</summary>
public sealed class CurrentActivityData : IData
{
    public void Initilize() { }

    public void PlayerIncreaseActivityProgress(ActivityEnum activity, int progress) { }
    /// <summary>Takes on what the server sent.</summary>
    public void ChangeActivityData(ActivityData data) { }
}
