namespace Quillet.Game;

/// <summary>Starts the hours of half-priced hints that the player has bought.</summary>
public sealed class HalfHintDialog : Dialog
{
    /// <summary>What is given on top of what was bought.</summary>
    public TimeSpan _halfHintTime { get; init; }

    private TimeSpan Bought => _halfHintTime + Data.ShopData.PurchaseHalfHourTimes * TimeSpan.FromMinutes(30)
        + Data.ShopData.PurchaseOneHourTimes * TimeSpan.FromHours(1);

    protected override Node CreateView() => new Card("Hints at half price", Theme.Gold)
    {
        Close = ClickClose,
        Children = [
            new RewardGrid(new Reward("ui/icon-hint", $"{Data.SkillData.NormalHintCost / 2}", Theme.Gold),
                new Reward("ui/icon-clock", $"{Bought.TotalHours:0.#} h", Theme.Blue)),
            new Paragraph(
                $"A hint costs {Data.SkillData.NormalHintCost / 2} instead of {Data.SkillData.NormalHintCost} coins for {Bought.TotalHours:0.#} hours."),
            new Button(Theme.Green, "Start!") { Click = ClickClose },
        ],
    };

    protected override void OnClosed()
    {
        Data.SkillData.AddHintHalfTime((int)Bought.TotalHours, Bought.Minutes);
        Data.SkillData.PurchaseHintHalfTime = Stage.Clock.Now;
    }
}
