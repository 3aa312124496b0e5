/*
 * Shows the halved hint price and the length of the sale, and starts the sale only in OnClosed.
 * Both buttons just close the card, so the sale starts whichever one the player uses.
 */
namespace Quillet.Game;

/// <summary>Announces hints at half price that the player has bought. They start when the dialog closes.</summary>
public sealed class HalfHintDialog : Dialog
{
    /// <summary>Free time in addition to the purchased time.</summary>
    public TimeSpan _halfHintTime { get; init; }

    /// <summary>
    /// With no free time, one half-hour purchase and one one-hour purchase give 1.5 h.
    /// </summary>
    private TimeSpan TotalTime => _halfHintTime + Data.ShopData.PurchaseHalfHourTimes * TimeSpan.FromMinutes(30)
        + Data.ShopData.PurchaseOneHourTimes * TimeSpan.FromHours(1);

    protected override Node CreateView()
    {
        var price = Data.SkillData.NormalHintCost;
        var halfPrice = price / 2;
        var hours = $"{TotalTime.TotalHours:0.#}";
        return new Card("Hints at half price", Theme.Gold)
        {
            Close = ClickClose,
            Children = [
                new RewardGrid(new Reward("ui/icon-hint", $"{halfPrice}", Theme.Gold), new Reward("ui/icon-clock", $"{hours} h", Theme.Blue)),
                new Paragraph($"A hint costs {halfPrice} instead of {price} coins for {hours} hours."),
                new Button(Theme.Green, "Start!") { Click = ClickClose },
            ],
        };
    }

    protected override void OnClosed()
    {
        // The hours come from TotalHours, not Hours, so full days count too: 25.5 h is passed as
        // 25 and 30.
        Data.SkillData.AddHintHalfTime((int)TotalTime.TotalHours, TotalTime.Minutes);
        Data.SkillData.PurchaseHintHalfTime = Stage.Clock.Now;
    }
}
