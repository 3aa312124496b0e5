using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// Tells after a win how the holiday's tasks go, one after the other, on a strip that comes in from below. After a purchase, when the
/// player may be at the wheel, it comes from above, between what stands in the corners. A finished task is paid as its turn comes, and
/// the strip shows with what. Nobody has to wait for it.
/// </summary>
public sealed class HolidayQuestNotice : Component
{
    private const float SlideTime = 0.4f, FillTime = 0.4f, ReadTime = 1.1f, GiftTime = 1.4f;

    private static readonly Place below = new(Bottom, (620, 132), -110, 92, 92), above = new(Top, (376, 108), 80, -68, 62);

    private readonly Panel strip = new("Strip") { Picture = "ui/tooltip" };
    private Place place = below;
    private Coroutine? telling;
    private Action? CallBackAction;

    /// <summary>Where the strip comes in, from which height to which, and how large its sign is.</summary>
    private sealed record Place(Anchor Anchor, Vec2 Size, float Hidden, float Shown, float Sign)
    {
        public float TextAt => Sign + 44;
        public float TextWidth => Size.X - TextAt - 44;
    }

    /// <summary>Whether it tells something at the upper edge now.</summary>
    public bool IsShowingAtTop => place == above && telling is { IsDone: false };

    /// <summary>None where nothing can be told.</summary>
    public static HolidayQuestNotice? instance => SceneComponents.Find<HolidayQuestNotice>();

    private static HolidayQuestController? Holiday => AppFacade.Instance.GetEventQuestManager.OrNull()?.HolidayQuestController;

    public static Node Create()
    {
        var notice = new HolidayQuestNotice();
        notice.Stand(below);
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
        if (strip.Y != place.Hidden) strip.MoveYTo(place.Hidden, SlideTime).Ease(Ease.BackIn);
        Finish();
    }

    protected override void OnDisable()
    {
        strip.KillTweens();
        strip.Y = place.Hidden;
        Finish();
    }

    private void Tell(bool forBuyers, Action? then)
    {
        Stop();
        CallBackAction = then;
        if (Holiday?.TakeUpdatedTasks(forBuyers) is { Count: > 0 } news)
        {
            Stand(forBuyers ? above : below);
            telling = StartCoroutine(Tell(news));
        }
        else Finish();
    }

    private void Stand(Place at)
    {
        place = at;
        strip.KillTweens();
        (strip.Anchor, strip.Size, strip.Position) = (at.Anchor, at.Size, (at == above ? Notice.HorizontalOffset : 0, at.Hidden));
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
            // Its row may have been quicker, or it waits there until the player has chosen which game to keep.
            var gift = AppFacade.Instance.GetDataSyncManager.HasPendingChoice ? null : Holiday!.ClaimTaskItem(task);
            if (task.IsDone && gift is null) continue;
            strip.DestroyChildrenNow();
            var meter = Describe(task);
            yield return Wait.For(strip.MoveYTo(place.Shown, SlideTime).Ease(Ease.BackOut));
            yield return Wait.For(meter.TweenValue(meter.Value, Math.Min(task.DoneAmount / task.Parameter, 1), FillTime, value => meter.Value = value));
            if (gift is not null) Reveal(gift, meter);
            yield return Wait.Seconds(gift is null ? ReadTime : GiftTime);
            yield return Wait.For(strip.MoveYTo(place.Hidden, SlideTime).Ease(Ease.BackIn));
        }
        telling = null;
        Finish();
    }

    private Meter Describe(HolidayTaskItem task)
    {
        strip.Add(new Panel("Icon") { Picture = task.Picture, Size = (place.Sign, place.Sign), Anchor = Left, X = place.Sign / 2 + 26 });
        strip.Add(new Label
        {
            Text = task.Description, TextSize = Theme.Body, MinTextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (place.TextAt, place.Size.Y * 0.2f), Size = (place.TextWidth, 44),
        });
        return strip.Add(new Meter
        {
            Value = Math.Max(task.DoneAmount / task.Parameter - 0.2f, 0),
            Anchor = Left, Pivot = (0, 0.5f), Position = (place.TextAt, place.Size.Y * -0.18f), Size = (place.TextWidth, 34),
            Children = [QuestRow.CreateCountLabel(task.DoneAmount, task.Parameter)],
        });
    }

    /// <summary>What it has brought takes the place of the bar.</summary>
    private void Reveal(UserConfigDailyGiftItem gift, Meter meter)
    {
        meter.Active = false;
        var row = strip.Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 30,
            Anchor = Left, Pivot = (0, 0.5f), Position = (place.TextAt, place.Size.Y * -0.18f), Scale = (0, 0),
        });
        foreach (var one in DailySignChildGift.CreateAll(gift)) row.Add(one.CreateRow(50));
        row.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
        strip.Add(new CheckMark(46) { Anchor = Right, X = -48 });
        Sound.instance?.Play(Sound.Others.missionconpleted, 1);
    }
}
