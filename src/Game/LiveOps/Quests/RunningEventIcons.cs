namespace Quillet.Game;

/// <summary>
/// Shows the icons of the running events on a button, one after the other, and the number of events. The button pulses while the player can claim a
/// reward.
/// </summary>
public sealed class RunningEventIcons(SideButton button) : Component
{
    /// <summary>Durations and intervals in seconds.</summary>
    private const float IconDuration = 5, PulseInterval = 1.6f;

    private const string DefaultIcon = "ui/icon-target";

    private IReadOnlyList<string> shownIcons = [];
    private int nextIconIndex;

    /// <summary>How many events the player can take part in.</summary>
    public static int RunningCount
    {
        get
        {
            var count = EventPanel.VisibleQuests.Count() + Data.CurrentActivityData.ActivitysNum;
            if (DailyPuzzle.IsUnlocked) count++;
            if (Data.GoldpigData is { IsStart: true, HasPassedAll: false }) count++;
            return count;
        }
    }

    protected override void OnEnable()
    {
        EventDispatcher.AddEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.AddEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
        Refresh();
        StartCoroutine(CycleIcons());
        StartCoroutine(PulseWhileRewardWaits());
    }

    protected override void OnDisable()
    {
        EventDispatcher.RemoveEventListener(GlobalEvents.ReflashTips, Refresh);
        EventDispatcher.RemoveEventListener(GlobalEvents.MapSliderButtonFlushedButtons, Refresh);
    }

    /// <summary>Updates the icons of the running events, and the number on the button.</summary>
    private void Refresh()
    {
        shownIcons = [.. FindIcons()];
        if (shownIcons.Count == 0) button.DiscIcon = DefaultIcon;
        if (EventPanel.HasUnclaimedReward) button.BadgeText = "!";
        else button.BadgeText = RunningCount > 0 ? $"{RunningCount}" : "";
    }

    private static IEnumerable<string> FindIcons()
    {
        if (Data.BigActivitysdata.bigActivityOpen) yield return "Halloween";
        if (ShopSubscriptionActivityItem.IsOffered) yield return "Show_vip";
        foreach (var kind in (ActivityEnum[])[ActivityEnum.Coin, ActivityEnum.Level, ActivityEnum.Combo])
            if (Data.CurrentActivityData.IsShown(kind)) yield return ActivityLook.Get(kind).IconName;
    }

    private IEnumerator<Wait> CycleIcons()
    {
        while (true)
        {
            if (shownIcons.Count > 0)
            {
                Picture icon = $"{Const.ActivitysBundleFolder}/{shownIcons[nextIconIndex % shownIcons.Count]}";
                nextIconIndex++;
                if (button.DiscIcon != icon) button.FlipToIcon(icon);
            }
            yield return Wait.Seconds(IconDuration);
        }
    }

    private IEnumerator<Wait> PulseWhileRewardWaits()
    {
        while (true)
        {
            if (EventPanel.HasUnclaimedReward) button.PunchScale((0.12f, 0.12f), 0.6f, 2);
            yield return Wait.Seconds(PulseInterval);
        }
    }
}
