namespace Quillet.Game;

/// <summary>Calls a listener whenever the player has watched a rewarded video. Only the listener that was registered last is called.</summary>
public sealed class IronSourceRewardVideoCallback : Component
{
    private static readonly PerStage<IronSourceRewardVideoCallback?> LatestInstance = new();
    private static readonly PerStage<bool> IsRegistered = new();

    private readonly List<string> activeEventNames = [];
    private Action<string>? listener;

    /// <summary>The argument for the listener.</summary>
    private string eventName = "";

    /// <summary>The instance that was created last.</summary>
    public static IronSourceRewardVideoCallback? Instance => LatestInstance.Value.OrNull();

    /// <summary>The placement of the last reward. Null again after the video has closed.</summary>
    public IronSourcePlacement? LastPlacement { get; private set; }

    /// <param name="activeSeconds">The number of seconds for which <see cref="IsActiveEvent"/> returns true for the event.</param>
    public static void StartListening(string eventName, Action<string> listener, int activeSeconds)
    {
        if (Instance is not { } current) return;
        current.eventName = eventName;
        current.listener = listener;
        current.activeEventNames.Add(eventName);
        current.After(activeSeconds, () => Instance?.activeEventNames.Remove(eventName));
    }

    public static bool IsActiveEvent(string eventName) => Instance is { listener: not null } current && current.activeEventNames.Contains(eventName);

    protected override void OnCreate() => LatestInstance.Value = this;

    protected override void OnStart()
    {
        if (IsRegistered.Value) return;
        IsRegistered.Value = true;
        IronSourceEvents.onRewardedVideoAdRewardedEvent += OnRewarded;
        IronSourceEvents.onRewardedVideoAdClosedEvent += OnClosed;
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += OnShowFailed;
        Node.SetParent(Stage.Persistent, keepWorldPosition: false);
    }

    protected override void OnDestroy()
    {
        IronSourceEvents.onRewardedVideoAdRewardedEvent -= OnRewarded;
        IronSourceEvents.onRewardedVideoAdClosedEvent -= OnClosed;
        IronSourceEvents.onRewardedVideoAdShowFailedEvent -= OnShowFailed;
        listener = null;
        activeEventNames.Clear();
    }

    private void OnRewarded(IronSourcePlacement placement)
    {
        LastPlacement = placement;
        if (Instance is { } current) current.listener?.Invoke(current.eventName);
    }

    private void OnClosed() => LastPlacement = null;

    // Messages are only parsed, and errors in them logged, while there is a handler.
    private static void OnShowFailed(IronSourceError error) { }
}
