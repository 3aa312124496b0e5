namespace Quillet.Game;

/// <summary>What a video brings to somebody without lives: one of them, or a shorter way to the next. It is the player's before this shows.</summary>
/// <param name="lives">Those that it was watched for. By now another mode's scene can be open.</param>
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
        var (minutes, before) = (lives.MinutesSavedByVideo, lives.Count);
        lives.WatchedVideoCount++;
        if (minutes > 0)
        {
            lives.ReduceRecoveryTime(minutes);
            lives.Recover();
        }
        else
        {
            lives.Count++;
            BQAnalyReport.Output(1, 0, 0, 0, 0, 0, lives.ReportSources.Video, "", "", "", 0);
        }
        text.Text = lives.Count > before ? "Here is a new life!" : $"The next life comes {minutes} minutes sooner.";
    }
}
