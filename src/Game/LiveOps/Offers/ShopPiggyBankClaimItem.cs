using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The row with which the player gets a full coin jar for free. If the player still has to wait for the next free jar, a video shortens the wait.
/// </summary>
public sealed class ShopPiggyBankClaimItem : Panel
{
    private readonly Label statusText = new("Clock")
    {
        TextSize = Theme.Small, Color = Theme.SoftInk, Align = Align.Left, Anchor = Left, Position = (172, -18),
    };
    private readonly Button claimButton;
    private readonly Caption buttonText = new("Open", 34, Theme.Green);
    private readonly Panel videoIcon = new() { Picture = "ui/video", Size = (40, 40) };

    public ShopPiggyBankClaimItem(Action click)
    {
        Name = "Claim";
        Picture = "ui/row";
        Color = "#e2f2ff";
        Size = (TallCard.InnerWidth, 104);
        Add(new Panel { Picture = "ui/icon-gift", Size = (78, 78), Anchor = Left, Position = (82, 2) });
        Add(new Label { Text = "For free", TextSize = 34, Color = Theme.Ink, Align = Align.Left, Anchor = Left, Position = (172, 19) });
        Add(statusText);
        claimButton = Add(new Button { Name = "Open", Size = (188, 80), Anchor = Right, Position = (-102, 2), Click = click });
        claimButton.Add(new Row { Anchor = Anchor.Fill, Y = 2, Spacing = 8, Children = [videoIcon, buttonText] });
    }

    private static PiggyBankData Jar => Data.PiggyBankData;

    /// <param name="checksVideo">Whether to check if a video is available now. If false, the button stays as it was after the last check.</param>
    public void Refresh(bool checksVideo)
    {
        var timeLeft = Jar.TimeUntilFreeClaim;
        var mustWait = timeLeft > TimeSpan.Zero;
        statusText.Text = GetStatus(timeLeft);

        var canVideoHelp = mustWait && Jar.IsFull;
        if (!canVideoHelp) claimButton.Interactable = Jar.IsFull;
        else if (checksVideo) claimButton.Interactable = AppFacade.Instance.GetAdManager.PiggyBankVideoIsAvailable();

        var offersVideo = mustWait && claimButton.Interactable;
        videoIcon.Active = offersVideo;
        claimButton.Name = offersVideo ? "Video" : "Open";
        if (offersVideo) SetTone(Theme.Purple);
        else SetTone(Jar.IsFull && !mustWait ? Theme.Green : Theme.Grey);
    }

    private static string GetStatus(TimeSpan timeLeft)
    {
        if (timeLeft > TimeSpan.Zero) return $"{new CountDownTime((int)Math.Ceiling(timeLeft.TotalSeconds))}";
        return Jar.IsFull ? "Now!" : "When it is full";
    }

    private void SetTone(Tone tone)
    {
        claimButton.Picture = tone.Small;
        buttonText.OutlineColor = tone.Dark;
    }
}
