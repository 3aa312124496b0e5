using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the reduced price of a hint and the remaining time of the sale. Only enabled during a sale.</summary>
public sealed class HintHalfComp : Component
{
    private readonly HintBase hint;

    /// <summary>The remaining time that is shown, in seconds; -1 before the first update.</summary>
    private long shownSeconds;

    public HintHalfComp(HintBase hint)
    {
        this.hint = hint;
        Enabled = false;
        hintHalfObject = HintBase.CreatePricePlate(Theme.Coral.Dark, out var price);
        hintHalfObject.Name = "HintHalf";
        hintHalfObject.Active = false;
        PriceLabel = price;
        TimeLabel = hintHalfObject.Add(new Caption("", 24, Theme.Coral) { Anchor = Bottom, Y = -16 });
    }

    public Node hintHalfObject { get; }
    public Label PriceLabel { get; }
    public Label TimeLabel { get; }

    protected override void OnEnable()
    {
        shownSeconds = -1;
        OnUpdate();
    }

    protected override void OnDisable() => hintHalfObject.Active = false;

    protected override void OnUpdate()
    {
        var timeLeft = hint.Stock.SaleTimeLeft;
        if (timeLeft <= TimeSpan.Zero)
        {
            // The sale is over. CheckRemainCount disables this component.
            hint.CheckRemainCount();
            return;
        }
        var seconds = (long)timeLeft.TotalSeconds;
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        // Another sale with a different discount may have begun, so the price is updated too.
        PriceLabel.SetNumber(hint.Stock.Price, "N0");
        hintHalfObject.Active = true;
        TimeLabel.Text = $"{new CountDownTime((int)seconds)}";
    }
}
