namespace Quillet.Game;

/// <summary>Handles the events that the node's animations raise at certain moments.</summary>
public sealed class AniEvents : Component
{
    /// <summary>Raised when the content of the win dialog has appeared.</summary>
    public const string ContentReady = nameof(ContentReady);

    /// <summary>Raised when the counter of bonus words should update its number.</summary>
    public const string CountChanges = nameof(CountChanges);

    protected override void OnCreate() => Get<Animator>()?.EventRaised += HandleEvent;

    private void HandleEvent(string eventName)
    {
        if (eventName == ContentReady) Node.Interactable = true;
        else if (eventName == CountChanges) Node.Parent?.Get<ExtraWordComponent>()?.ChangeExtraCountText();
    }
}
