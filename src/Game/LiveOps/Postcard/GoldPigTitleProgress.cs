using static Quillet.Engine.Anchor;

namespace Quillet.Game.Postcards;

/// <summary>The progress bar of caught pigs in the postcard event. A full bar brings a reward.</summary>
public sealed class GoldPigTitleProgress : Panel
{
    private const float TotalWidth = 330, FillDuration = 0.2f;

    private readonly Meter meter = new()
    {
        Picture = "ui/track-dark", BarPicture = "ui/fill-gold", Size = (TotalWidth - 112, 34), X = 2,
    };
    private readonly Label countLabel = new("Text_Progress_Num")
    {
        TextSize = Theme.Small, OutlineWidth = 3, OutlineColor = "#16304c",
    };
    private readonly Panel giftIcon = new("Gift") { Picture = "ui/icon-gift", Size = (46, 46), Anchor = Right, X = -30 };

    public GoldPigTitleProgress()
    {
        Name = nameof(GoldPigTitleProgress);
        Picture = "ui/pill";
        Color = "#1d4a70";
        Size = (TotalWidth, 60);
        Add(meter);
        meter.Add(countLabel);
        Add(giftIcon);
        Pig = Add(new Panel("Pig")
        {
            Picture = "ui/node-ring", Size = (78, 78), Anchor = Left, X = 18,
            Children = [new Panel { Picture = "ui/icon-pig", Size = (52, 52), Y = 4 }],
        });
        countLabel.Text = CountText;
        meter.Value = FillLevel;
    }

    /// <summary>The icon on the progress bar to which caught pigs fly.</summary>
    public Panel Pig { get; }

    private static GoldPigData PostcardEvent => Data.GoldpigData;
    private static string CountText => $"{PostcardEvent.CurCount}/{PostcardEvent.TargetCount}";
    private static float FillLevel => PostcardEvent.CurCount / (float)PostcardEvent.TargetCount;

    /// <summary>Updates the bar to the present number of caught pigs.</summary>
    public void UpdateProgress()
    {
        countLabel.Text = CountText;
        FillTo(FillLevel);
    }

    /// <summary>Shows a full bar while the player gets the reward. The next call of <see cref="UpdateProgress"/> ends this.</summary>
    public void ShowFull()
    {
        countLabel.Text = "Full!";
        FillTo(1);
        giftIcon.PunchScale((0.5f, 0.5f), 0.6f, 3);
    }

    /// <summary>Called when a caught pig has reached the progress bar.</summary>
    public void CatchPigAni()
    {
        Sound.Instance?.Play(Sound.Others.Butterfly_Catch, 1);
        Pig.KillTweens();
        Pig.Scale = Vec2.One;
        Pig.PunchScale((0.3f, 0.3f), 0.45f, 3);
    }

    private void FillTo(float fillLevel) =>
        meter.TweenValue(meter.Value, fillLevel, FillDuration, value => meter.Value = value);
}
