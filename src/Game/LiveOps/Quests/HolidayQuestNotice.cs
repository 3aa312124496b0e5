namespace Quillet.Game;

/// <summary>
/// Shows the player's progress in the holiday tasks on a strip, one task after the other. After a win, the strip slides in at the bottom. After a purchase,
/// it slides in at the top, where it doesn't cover the letter wheel. When the strip shows a finished task, the player gets the reward.
/// </summary>
public sealed class HolidayQuestNotice : Component
{
    /// <summary>How many seconds the strip shows a task or a reward.</summary>
    private const float TaskDuration = 1.1f, GiftDuration = 1.4f;

    private readonly HolidayTaskStrip strip = new();
    private Coroutine? showCoroutine;

    /// <summary>Called when all tasks were shown, or when <see cref="Stop"/> hides the strip early.</summary>
    private Action? completedCallback;

    public bool IsShowingAtTop => strip.IsAtTop && showCoroutine is { IsDone: false };

    /// <summary>The notice in the current scene, or null if the scene has none.</summary>
    public static HolidayQuestNotice? Instance => SceneComponents.Find<HolidayQuestNotice>();

    private static HolidayQuestController? Holiday =>
        AppFacade.Instance.GetEventQuestManager.OrNull()?.HolidayQuestController;

    public static Node Create()
    {
        var notice = new HolidayQuestNotice();
        return new Node("HolidayNotice")
        {
            Anchor = Anchor.Fill, IgnoresPointer = true, Children = [notice.strip], Components = [notice],
        };
    }

    /// <summary>Shows the player's progress in all tasks, except those that count purchases.</summary>
    /// <param name="onCompleted">Called when all tasks were shown, or at once if there are none.</param>
    public void ShowTaskItem(Action? onCompleted = null) => ShowUpdatedTasks(forPurchaseTasks: false, onCompleted);

    /// <summary>Shows the player's progress in the tasks that count purchases.</summary>
    public void ShowStoreTaskItem() => ShowUpdatedTasks(forPurchaseTasks: true, onCompleted: null);

    /// <summary>Hides the strip early. The player can still claim the remaining rewards on the quests panel.</summary>
    public void Stop()
    {
        showCoroutine?.Stop();
        showCoroutine = null;
        strip.Retract();
        InvokeCallback();
    }

    protected override void OnDisable()
    {
        strip.Hide();
        InvokeCallback();
    }

    private void ShowUpdatedTasks(bool forPurchaseTasks, Action? onCompleted)
    {
        Stop();
        var tasks = Holiday?.TakeUpdatedTasks(forPurchaseTasks);
        completedCallback = onCompleted;
        if (tasks is null || tasks.Count == 0)
        {
            InvokeCallback();
            return;
        }
        strip.MoveToEdge(atTop: forPurchaseTasks);
        showCoroutine = StartCoroutine(Show(tasks));
    }

    private IEnumerator<Wait> Show(List<HolidayTaskItem> tasks)
    {
        foreach (var task in tasks)
        {
            var gift = ClaimReward(task);
            // Skips a finished task without a gift. The player has already claimed its reward on the quests panel, or can claim it there later.
            if (task.IsDone && gift is null) continue;
            strip.SetTask(task);
            yield return Wait.For(strip.SlideIn());
            yield return Wait.For(strip.FillMeter(task));
            if (gift is not null) strip.ShowGift(gift);
            yield return Wait.Seconds(gift is null ? TaskDuration : GiftDuration);
            yield return Wait.For(strip.SlideOut());
        }
        showCoroutine = null;
        InvokeCallback();
    }

    private void InvokeCallback()
    {
        // The field is reset before the call, because the callback may set it again.
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke();
    }

    /// <summary>Credits and returns the reward of a finished task. Returns null if the task isn't finished, or its reward can't be claimed now.</summary>
    private static UserConfigDailyGiftItem? ClaimReward(HolidayTaskItem task)
    {
        // If there are two saved games, the player must first choose which one to keep. Otherwise the reward could go into the other one and be lost with it.
        if (AppFacade.Instance.GetDataSyncManager.HasPendingChoice) return null;
        return Holiday!.ClaimTaskItem(task);
    }
}
