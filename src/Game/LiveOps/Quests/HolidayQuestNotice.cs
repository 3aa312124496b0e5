using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A strip that shows the player's progress in the holiday tasks, one after the other. It slides in at the bottom after a win. After a purchase, it
/// slides in at the top, where it doesn't cover the letter wheel. When the strip shows a finished task, the player gets the reward.
/// </summary>
public sealed class HolidayQuestNotice : Component
{
    /// <summary>Durations in seconds.</summary>
    private const float SlideDuration = 0.4f, FillDuration = 0.4f, TaskDuration = 1.1f, GiftDuration = 1.4f;

    private static readonly Layout BottomLayout = new(Bottom, (620, 132), HiddenY: -110, ShownY: 92, IconSize: 92);
    private static readonly Layout TopLayout = new(Top, (376, 108), HiddenY: 80, ShownY: -68, IconSize: 62);

    private readonly Panel strip = new("Strip") { Picture = "ui/tooltip" };
    private Layout layout = BottomLayout;

    /// <summary>The running animation, or null if there is none.</summary>
    private Coroutine? showCoroutine;

    /// <summary>Called when the strip has shown all tasks, or when <see cref="Stop"/> hides it early.</summary>
    private Action? completedCallback;

    public bool IsShowingAtTop => layout == TopLayout && showCoroutine is { IsDone: false };

    /// <summary>The strip that shows the holiday tasks in the current scene, or null if the scene has none.</summary>
    public static HolidayQuestNotice? Instance => SceneComponents.Find<HolidayQuestNotice>();

    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.OrNull()?.HolidayQuestController;

    public static Node Create()
    {
        var notice = new HolidayQuestNotice();
        notice.SetLayout(BottomLayout);
        return new Node("HolidayNotice") { Anchor = Fill, IgnoresPointer = true, Children = [notice.strip], Components = [notice] };
    }

    /// <summary>Shows the player's progress in all tasks, except those that count purchases.</summary>
    /// <param name="onCompleted">Called when all tasks were shown.</param>
    public void ShowTaskItem(Action? onCompleted) => ShowUpdatedTasks(forPurchaseTasks: false, onCompleted);

    /// <summary>Shows the player's progress in the tasks that count purchases.</summary>
    public void ShowStoreTaskItem() => ShowUpdatedTasks(forPurchaseTasks: true, null);

    /// <summary>Hides the strip with the holiday tasks early. The player can still claim the remaining rewards on the quests panel.</summary>
    public void Stop()
    {
        showCoroutine?.Stop();
        showCoroutine = null;
        strip.KillTweens();
        if (strip.Y != layout.HiddenY) strip.MoveYTo(layout.HiddenY, SlideDuration).Ease(Ease.BackIn);
        InvokeCallback();
    }

    protected override void OnDisable()
    {
        strip.KillTweens();
        strip.Y = layout.HiddenY;
        InvokeCallback();
    }

    private void ShowUpdatedTasks(bool forPurchaseTasks, Action? onCompleted)
    {
        Stop();
        completedCallback = onCompleted;
        var tasks = Holiday?.TakeUpdatedTasks(forPurchaseTasks);
        if (tasks is null || tasks.Count == 0)
        {
            InvokeCallback();
            return;
        }

        SetLayout(forPurchaseTasks ? TopLayout : BottomLayout);
        showCoroutine = StartCoroutine(Show(tasks));
    }

    private void SetLayout(Layout newLayout)
    {
        layout = newLayout;
        strip.KillTweens();
        strip.Anchor = layout.Anchor;
        strip.Size = layout.Size;
        strip.Position = (layout == TopLayout ? Notice.HorizontalOffset : 0, layout.HiddenY);
    }

    private void InvokeCallback()
    {
        // The field is reset before the call, because the callback may set it again.
        var callback = completedCallback;
        completedCallback = null;
        callback?.Invoke();
    }

    private IEnumerator<Wait> Show(List<HolidayTaskItem> tasks)
    {
        foreach (var task in tasks)
        {
            var gift = ClaimReward(task);
            // Skips a finished task without a gift. The player has already claimed its reward on the quests panel, or can claim it there later.
            if (task.IsDone && gift is null) continue;
            strip.DestroyChildrenNow();
            var meter = AddTask(task);
            yield return Wait.For(strip.MoveYTo(layout.ShownY, SlideDuration).Ease(Ease.BackOut));
            var doneShare = Math.Min(task.DoneAmount / task.Parameter, 1);
            yield return Wait.For(meter.TweenValue(meter.Value, doneShare, FillDuration, value => meter.Value = value));
            if (gift is not null) ReplaceMeterWithGift(meter, gift);
            yield return Wait.Seconds(gift is null ? TaskDuration : GiftDuration);
            yield return Wait.For(strip.MoveYTo(layout.HiddenY, SlideDuration).Ease(Ease.BackIn));
        }
        showCoroutine = null;
        InvokeCallback();
    }

    /// <summary>Credits and returns the reward of a finished task. Returns null if the task isn't finished, or its reward can't be claimed now.</summary>
    private static UserConfigDailyGiftItem? ClaimReward(HolidayTaskItem task)
    {
        // If there are two saved games, the player must first choose which one to keep. Otherwise the reward could go into the other one and be lost with it.
        if (AppFacade.Instance.GetDataSyncManager.HasPendingChoice) return null;
        return Holiday!.ClaimTaskItem(task);
    }

    /// <summary>
    /// Adds a task's icon, text and progress bar to the strip. The bar starts a little below the player's progress, so that an animation can fill it.
    /// </summary>
    private Meter AddTask(HolidayTaskItem task)
    {
        strip.Add(new Panel("Icon") { Picture = task.Picture, Size = (layout.IconSize, layout.IconSize), Anchor = Left, X = layout.IconSize / 2 + 26 });
        strip.Add(new Label
        {
            Text = task.Description, TextSize = Theme.Body, MinTextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.TextY), Size = (layout.TextWidth, 44),
        });
        return strip.Add(new Meter
        {
            Value = Math.Max(task.DoneAmount / task.Parameter - 0.2f, 0),
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.MeterY), Size = (layout.TextWidth, 34),
            Children = [QuestRow.CreateCountLabel(task.DoneAmount, task.Parameter)],
        });
    }

    private void ReplaceMeterWithGift(Meter meter, UserConfigDailyGiftItem gift)
    {
        meter.Active = false;
        var row = strip.Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 30,
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.MeterY), Scale = (0, 0),
        });
        foreach (var reward in DailySignChildGift.CreateAll(gift)) row.Add(reward.CreateRow(50));
        row.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
        strip.Add(new CheckMark(46) { Anchor = Right, X = -48 });
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    /// <summary>The position and size of the strip with the holiday tasks.</summary>
    private sealed record Layout(Anchor Anchor, Vec2 Size, float HiddenY, float ShownY, float IconSize)
    {
        public float TextX => IconSize + 44;
        public float TextY => Size.Y * 0.2f;
        public float MeterY => Size.Y * -0.18f;
        public float TextWidth => Size.X - TextX - 44;
    }
}
