namespace Quillet.Game;

/// <summary>Tells that the bulb costs less for a while.</summary>
public sealed class HalfHint : NoviceGuide
{
    private static NormalHint Hint => Game._skillManager.normalHint;

    private int shown;

    public override void StartGuid()
    {
        ShowHintBar(true);
        Explain(Hint.hintButton, Text());
    }

    protected override void OnUpdate()
    {
        var left = Hint.CheckHintHalf();
        // The sale is over, and so is what there was to say.
        if (left <= TimeSpan.Zero) LevelMaster.instance.userGuide!.InitUserGuide(UserGuid.GuideType.None);
        else if ((int)left.TotalSeconds != shown) Board!.Text.Text = Text();
    }

    private string Text()
    {
        var left = Hint.CheckHintHalf();
        shown = (int)left.TotalSeconds;
        return $"The bulb costs {1 - Data.SkillData[PropType.normalHint].Discount:0%} less! "
            + $"For another {new CountDownTime(shown)} it takes {Data.SkillData.NormalHintCost} coins.";
    }
}
