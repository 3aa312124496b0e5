namespace Quillet.Game;

/// <summary>What a video brings to somebody without lives: one of them, or a shorter way to the next. It is the player's before this shows.</summary>
public sealed class GiftLifeDialog : Dialog
{
    private readonly Paragraph text = new("");

    private static PlayerData Player => Data.PlayerData;

    /// <summary>So much sooner the next life comes; 0 where the video brings a whole one.</summary>
    public static int Minutes => Player.ButterflyVideoShowTimes > 0 && AdManager.GetButterFlyRewardTime(Player.ButterflyVideoShowTimes - 1) is var minutes
        && LifeComponent.Left.TotalMinutes > minutes ? minutes : 0;

    protected override Node View() => new Card("For you!", Theme.Coral)
    {
        Children = [new Panel { Picture = "ui/icon-heart", Size = (140, 140) }, text, new Button(Theme.Green, "Collect") { Name = "Claim", Click = ClickClose }],
    };

    public override void RefreshData()
    {
        var minutes = Minutes;
        Player.ButterflyVideoShowTimes++;
        if (minutes > 0) Player.ReduceRecoveryLifeTime(minutes);
        else
        {
            Player.LifeCount++;
            BQAnalyReport.Output(1, 0, 0, 0, 0, 0, "butterfly_buylife_ad", "", "", "", 0);
        }
        text.Text = minutes > 0 ? $"The next life comes {minutes} minutes sooner." : "Here is a new life!";
    }
}
