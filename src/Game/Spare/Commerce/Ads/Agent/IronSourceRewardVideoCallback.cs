namespace Quillet.Game;

/// <summary>Turns the message that a video was watched into a call of the one who waits for it: the latest, and each time.</summary>
public sealed class IronSourceRewardVideoCallback : Component
{
    private static readonly PerStage<IronSourceRewardVideoCallback?> _instance = new();
    private static readonly PerStage<bool> IronsourceInited = new();

    private readonly List<string> listEvent = [];
    private Action<string>? rewardEvent;
    private string eventName = "";

    /// <summary>The one that came last.</summary>
    public static IronSourceRewardVideoCallback? instance => _instance.Value.OrNull();

    /// <summary>Of the last reward, until the video has closed.</summary>
    public IronSourcePlacement? ssp { get; private set; }

    /// <param name="waitTime">For so many seconds <see cref="IsExitEvent"/> knows the name.</param>
    public static void StartListening(string eventName, Action<string> listener, int waitTime)
    {
        if (instance is not { } here) return;
        (here.eventName, here.rewardEvent) = (eventName, listener);
        here.listEvent.Add(eventName);
        here.After(waitTime, () => instance?.listEvent.Remove(eventName));
    }

    public static bool IsExitEvent(string eventName) => instance is { rewardEvent: not null } here && here.listEvent.Contains(eventName);

    public static void TriggerEvent()
    {
        if (instance is { } here) here.rewardEvent?.Invoke(here.eventName);
    }

    protected override void OnCreate() => _instance.Value = this;

    protected override void OnStart()
    {
        if (IronsourceInited.Value) return;
        IronsourceInited.Value = true;
        IronSourceEvents.onRewardedVideoAdRewardedEvent += OnRewardedVideoAdRewardedEvent;
        IronSourceEvents.onRewardedVideoAdClosedEvent += OnRewardedVideoAdClosedEvent;
        IronSourceEvents.onRewardedVideoAdShowFailedEvent += OnRewardedVideoAdShowFailedEvent;
        Node.SetParent(Stage.Persistent, keepPlace: false);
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
