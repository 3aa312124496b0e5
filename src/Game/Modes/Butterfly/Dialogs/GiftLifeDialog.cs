namespace Quillet.Game;

/// <summary>What a video brings to somebody without lives: one of them, or a shorter way to the next. It is the player's before this shows.</summary>
public sealed class GiftLifeDialog : Dialog
{
    private readonly Paragraph text = new("");

    private static Lives Lives => Lives.Current;

    protected override Node View() => new Card("For you!", Theme.Coral)
    {
        Children = [new Panel { Picture = "ui/icon-heart", Size = (140, 140) }, text, new Button(Theme.Green, "Collect") { Name = "Claim", Click = ClickClose }],
    };

    public override void RefreshData()
    {
        var minutes = Lives.Minutes;
        Lives.VideoTimes++;
        if (minutes > 0) Lives.Reduce(minutes);
        else
        {
            Lives.Count++;
            BQAnalyReport.Output(1, 0, 0, 0, 0, 0, Lives.Sources.Video, "", "", "", 0);
        }
        text.Text = minutes > 0 ? $"The next life comes {minutes} minutes sooner." : "Here is a new life!";
    }
}
