namespace Quillet.Game;

/// <summary>Calls a listener whenever the player has watched a rewarded video. Only the listener that was registered last is called.</summary>
public sealed class IronSourceRewardVideoCallback : Component
{
    private static readonly PerStage<IronSourceRewardVideoCallback?> _instance = new();
    private static readonly PerStage<bool> IronsourceInited = new();

    private readonly List<string> listEvent = [];
    private Action<string>? rewardEvent;
    private string eventName = "";

    /// <summary>The instance that was created last.</summary>
    public static IronSourceRewardVideoCallback? instance => _instance.Value.OrNull();

    /// <summary>The placement of the last reward. Null again after the video has closed.</summary>
    public IronSourcePlacement? ssp { get; private set; }

    /// <param name="waitTime">The number of seconds for which <see cref="IsExitEvent"/> returns true for the event.</param>
    public static void StartListening(string eventName, Action<string> listener, int waitTime)
    {
        if (instance is not { } current) return;
        current.eventName = eventName;
        current.rewardEvent = listener;
        current.listEvent.Add(eventName);
        current.After(waitTime, () => instance?.listEvent.Remove(eventName));
    }

    public static bool IsExitEvent(string eventName) => instance is { rewardEvent: not null } current && current.listEvent.Contains(eventName);

    public static void TriggerEvent()
    {
        if (instance is { } current) current.rewardEvent?.Invoke(current.eventName);
    }

    protected override void OnCreate() => _instance.Value = this;

    protected override void OnStart()
    {
        if (IronsourceInited.Value) return;
        IronsourceInited.Value = true;
        IronSourceEvents.onRewardedVideoAdRewardedEvent += OnRewardedVideoAdRewardedEvent;
        IronSourceEvents.onRewardedVideoAdClosedEvent += OnRewardedVideoAdClosedEvent;
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += OnRewardedVideoAdShowFailedEvent;
        Node.SetParent(Stage.Persistent, keepWorldPosition: false);
    }

    protected override void OnDestroy()
    {
        IronSourceEvents.onRewardedVideoAdRewardedEvent -= OnRewardedVideoAdRewardedEvent;
        IronSourceEvents.onRewardedVideoAdClosedEvent -= OnRewardedVideoAdClosedEvent;
        IronSourceEvents.onRewardedVideoAdShowFailedEvent -= OnRewardedVideoAdShowFailedEvent;
        rewardEvent = null;
        listEvent.Clear();
    }

    private void OnRewardedVideoAdRewardedEvent(IronSourcePlacement placement)
    {
        ssp = placement;
        TriggerEvent();
    }

    private void OnRewardedVideoAdClosedEvent() => ssp = null;
    private void OnRewardedVideoAdShowFailedEvent(IronSourceError error) { }
}
