using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The strip on which a <see cref="HolidayQuestNotice"/> shows a holiday task. It slides in from the lower or the upper edge of the screen.</summary>
internal sealed class HolidayTaskStrip : Panel
{
    /// <summary>Durations in seconds.</summary>
    private const float SlideDuration = 0.4f, FillDuration = 0.4f;

    /// <summary>The part of the progress bar that <see cref="FillMeter"/> fills.</summary>
    private const float FilledShare = 0.2f;

    private static readonly StripLayout BottomLayout = new(Bottom, (620, 132), HiddenY: -110, ShownY: 92, IconSize: 92);
    private static readonly StripLayout TopLayout = new(Top, (376, 108), HiddenY: 80, ShownY: -68, IconSize: 62);

    private StripLayout layout = BottomLayout;
    private Meter meter = new();

    public HolidayTaskStrip()
    {
        Name = "Strip";
        Picture = "ui/tooltip";
        MoveToEdge(atTop: false);
    }

    public bool IsAtTop => layout == TopLayout;

    /// <summary>Hides the strip behind the upper or the lower edge of the screen.</summary>
    public void MoveToEdge(bool atTop)
    {
        layout = atTop ? TopLayout : BottomLayout;
        this.KillTweens();
        Anchor = layout.Anchor;
        Size = layout.Size;
        Position = (atTop ? Notice.HorizontalOffset : 0, layout.HiddenY);
    }

    public Tween SlideIn() => this.MoveYTo(layout.ShownY, SlideDuration).Ease(Ease.BackOut);
    public Tween SlideOut() => this.MoveYTo(layout.HiddenY, SlideDuration).Ease(Ease.BackIn);

    /// <summary>Slides the strip off the screen, even if another animation is running.</summary>
    public void Retract()
    {
        this.KillTweens();
        if (Y != layout.HiddenY) SlideOut();
    }

    public void Hide()
    {
        this.KillTweens();
        Y = layout.HiddenY;
    }

    /// <summary>
    /// Shows a task's icon, text and progress bar. The bar starts a little below the player's progress, so that <see cref="FillMeter"/> can fill it.
    /// </summary>
    public void SetTask(HolidayTaskItem task)
    {
        DestroyChildrenNow();
        Add(new Panel("Icon")
        {
            Picture = task.Picture, Size = (layout.IconSize, layout.IconSize), Anchor = Left, X = layout.IconSize / 2 + 26,
        });
        Add(new Label
        {
            Text = task.Description, TextSize = Theme.Body, MinTextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.TextY), Size = (layout.TextWidth, 44),
        });
        meter = Add(new Meter
        {
            Value = Math.Max(task.DisplayedProgress / task.Parameter - FilledShare, 0),
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.MeterY), Size = (layout.TextWidth, 34),
            Children = [QuestRow.CreateCountLabel(task.DisplayedProgress, task.Parameter)],
        });
    }

    /// <summary>Fills the progress bar up to the player's progress.</summary>
    public Tween FillMeter(HolidayTaskItem task)
    {
        var fillLevel = Math.Min(task.DisplayedProgress / task.Parameter, 1);
        return meter.TweenValue(meter.Value, fillLevel, FillDuration, value => meter.Value = value);
    }

    /// <summary>Replaces the progress bar with the reward of the task.</summary>
    public void ShowGift(UserConfigDailyGiftItem gift)
    {
        meter.Active = false;
        var row = Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 30,
            Anchor = Left, Pivot = (0, 0.5f), Position = (layout.TextX, layout.MeterY), Scale = (0, 0),
        });
        foreach (var reward in DailySignChildGift.CreateAll(gift)) row.Add(reward.CreateRow(50));
        row.ScaleTo(1, 0.35f).Ease(Ease.BackOut);
        Add(new CheckMark(46) { Anchor = Right, X = -48 });
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    /// <summary>The size of the strip, its positions while it is hidden and shown, and the positions of its parts.</summary>
    private sealed record StripLayout(Anchor Anchor, Vec2 Size, float HiddenY, float ShownY, float IconSize)
    {
        public float TextX => IconSize + 44;
        public float TextY => Size.Y * 0.2f;
        public float MeterY => Size.Y * -0.18f;
        public float TextWidth => Size.X - TextX - 44;
    }
}
