using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Tells after a win how the holiday's tasks go, one after the other, on a strip that comes in from below. A finished one is paid as
/// its turn comes, and the strip shows with what. Nobody has to wait for it.
/// </summary>
public sealed class HolidayQuestNotice : Component
{
    private const float Below = -110, Shown = 92, SlideTime = 0.4f, FillTime = 0.4f, ReadTime = 1.1f, GiftTime = 1.4f;

    private readonly Panel strip = new("Strip") { Picture = "ui/tooltip", Size = (620, 132), Anchor = Bottom, Y = Below };
    private Routine? telling;
    private Action? CallBackAction;

    /// <summary>None where nothing can be told.</summary>
    public static HolidayQuestNotice? instance => Front.Find<HolidayQuestNotice>();

    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.OrNull()?.HolidayQuestController;

    public static Node Make()
    {
        var notice = new HolidayQuestNotice();
        return new Node("HolidayNotice") { Anchor = Fill, TouchThrough = true, Children = [notice.strip], Components = [notice] };
    }

    /// <param name="action">Called when all has been told.</param>
    public void ShowTaskItem(Action? action) => Tell(forBuyers: false, action);

    /// <summary>Only the tasks that a purchase brings forward.</summary>
    public void ShowStoreTaskItem() => Tell(forBuyers: true, null);

    /// <summary>The player goes on. Tasks that weren't told yet wait on their panel.</summary>
    public void Stop()
    {
        telling?.Stop();
        telling = null;
        strip.KillTweens();
        if (strip.Y > Below) strip.MoveYTo(Below, SlideTime).Ease(Ease.BackIn);
        Finish();
    }

    protected override void OnDisable()
    {
        strip.KillTweens();
        strip.Y = Below;
        Finish();
    }

    private void Tell(bool forBuyers, Action? then)
    {
        Stop();
        CallBackAction = then;
        if (Holiday?.TakeNews(forBuyers) is { Count: > 0 } news) telling = Run(Tell(news));
        else Finish();
    }

    private void Finish()
    {
        var then = CallBackAction;
        CallBackAction = null;
        then?.Invoke();
    }

    private IEnumerator<Wait> Tell(List<HolidayTaskItem> news)
    {
        foreach (var task in news)
        {
            // Its row may have been quicker.
            var gift = Holiday!.ClaimTaskItem(task);
            if (task.IsDone && gift is null) continue;
            strip.DestroyChildrenNow();
            var meter = Describe(task);
            yield return Wait.For(strip.MoveYTo(Shown, SlideTime).Ease(Ease.BackOut));
            yield return Wait.For(meter.Number(meter.Value, Math.Min(task.Done / task.Parameter, 1), FillTime, value => meter.Value = value));
            if (gift is not null) Reveal(gift, meter);
            yield return Wait.Seconds(gift is null ? ReadTime : GiftTime);
            yield return Wait.For(strip.MoveYTo(Below, SlideTime).Ease(Ease.BackIn));
        }
        telling = null;
        Finish();
    }

    private Meter Describe(HolidayTaskItem task)
    {
        strip.Add(new Panel("Icon") { Picture = task.Picture, Size = (92, 92), Anchor = Left, X = 72 });
        strip.Add(new Label { Text = task.Description, TextSize = Theme.Body, BestFitFrom = Theme.Small, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), Position = (136, 26), Size = (440, 44) });
        return strip.Add(new Meter
        {
            Value = Math.Max(task.Done / task.Parameter - 0.2f, 0), Anchor = Left, Pivot = (0, 0.5f), Position = (136, -24), Size = (440, 34),
            Children = [QuestRow.Count(task.Done, task.Parameter)],
        });
    }

    /// <summary>What it has brought takes the place of the bar.</summary>
    private void Reveal(UserConfigDailyGiftItem gift, Meter meter)
    {
        meter.Active = false;
        var row = strip.Add(new Row { FitWidth = true, FitHeight = true, Spacing = 30, Anchor = Left, Pivot = (0, 0.5f), Position = (136, -24), Scale = (0, 0) });
        foreach (var one in DailySignChildGift.Of(gift)) row.Add(one.Small(50));
        row.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
        strip.Add(new Check(46) { Anchor = Right, X = -48 });
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }
}
