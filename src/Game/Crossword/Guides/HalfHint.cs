namespace Quillet.Game;

/// <summary>Explains that a sale has reduced the price of the normal hint, the light bulb.</summary>
public sealed class HalfHint : NoviceGuide
{
    private static NormalHint Hint => Game.Parts.Hints.normalHint;

    /// <summary>The remaining time of the sale that the text shows, in seconds.</summary>
    private int shownSeconds;

    public override void StartGuid()
    {
        ShowHintBar(true);
        Explain(Hint.hintButton, CreateText());
    }

    protected override void OnUpdate()
    {
        var timeLeft = Hint.Stock.SaleTimeLeft;
        // Close the tutorial when the sale ends.
        if (timeLeft <= TimeSpan.Zero) LevelMaster.Instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
        else if ((int)timeLeft.TotalSeconds != shownSeconds) Board!.TextLabel.Text = CreateText();
    }

    private string CreateText()
    {
        shownSeconds = (int)Hint.Stock.SaleTimeLeft.TotalSeconds;
        return $"The bulb costs {1 - Data.SkillData[PropType.normalHint].Discount:0%} less! "
            + $"For another {new CountDownTime(shownSeconds)} it takes {Data.SkillData.NormalHintCost} coins.";
    }
}
