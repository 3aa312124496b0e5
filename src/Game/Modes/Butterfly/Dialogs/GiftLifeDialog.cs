namespace Quillet.Game;

/// <summary>Shows the reward for watching a video: a life, or a shorter wait for the next one. The player gets the reward when the dialog opens.</summary>
/// <param name="lives">The lives of the mode in which the video was started. When the video ends, the player may already be in another mode.</param>
public sealed class GiftLifeDialog(Lives lives) : Dialog
{
    private readonly Paragraph text = new("");

    protected override Node CreateView() => new Card("For you!", Theme.Coral)
    {
        Children = [
            new Panel { Picture = "ui/icon-heart", Size = (140, 140) },
            text,
            new Button(Theme.Green, "Collect") { Name = "Claim", Click = ClickClose },
        ],
    };

    public override void RefreshData()
    {
        var savedMinutes = lives.MinutesSavedByVideo;
        var previousCount = lives.Count;
        lives.WatchedVideoCount++;
        if (savedMinutes > 0)
        {
            lives.ShortenWait(savedMinutes);
            lives.Recover();
        }
        else
        {
            lives.Count++;
            ButterflyReports.ReportReceived(lives.ReportSources.Video, lives: 1);
        }
        text.Text = lives.Count > previousCount ? "Here is a new life!" : $"The next life comes {savedMinutes} minutes sooner.";
    }
}
