namespace Quillet.Game;

/// <summary>What a video brings to somebody without lives: one of them, or a shorter way to the next. It is the player's before this shows.</summary>
/// <param name="lives">Those that it was watched for. By now another mode's scene can be open.</param>
public sealed class GiftLifeDialog(Lives lives) : Dialog
{
    private readonly Paragraph text = new("");

    protected override Node View() => new Card("For you!", Theme.Coral)
    {
        Children = [new Panel { Picture = "ui/icon-heart", Size = (140, 140) }, text, new Button(Theme.Green, "Collect") { Name = "Claim", Click = ClickClose }],
    };

    public override void RefreshData()
    {
        var minutes = lives.Minutes;
        lives.VideoTimes++;
        if (minutes > 0) lives.Reduce(minutes);
        else
        {
            // The first one is a present. Later ones only end the wait, which begins anew.
            if (lives.VideoTimes > 1) lives.Since = Stage.Clock.Now;
            lives.Count++;
            BQAnalyReport.Output(1, 0, 0, 0, 0, 0, lives.Sources.Video, "", "", "", 0);
        }
        text.Text = minutes > 0 ? $"The next life comes {minutes} minutes sooner." : "Here is a new life!";
    }
}
