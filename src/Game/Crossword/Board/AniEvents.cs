namespace Quillet.Game;

/// <summary>Handles the events that the node's animations raise at certain moments.</summary>
public sealed class AniEvents : Component
{
    /// <summary>Raised when the content of the win dialog has appeared. The player can use its buttons from then on.</summary>
    public const string ContentReady = nameof(ContentReady);

    protected override void OnCreate() => Get<Animator>()?.EventRaised += HandleEvent;

    private void HandleEvent(string eventName)
    {
        if (eventName == ContentReady) Node.Interactable = true;
    }
}
