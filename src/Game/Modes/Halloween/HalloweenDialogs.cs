namespace Quillet.Game;

/// <summary>Introduces the Halloween event to the player once a year, and opens its map.</summary>
public sealed class HalloweenDesDialog : Dialog
{
    private bool opensMap;

    protected override Node CreateView() => new Card("Halloween", Theme.Purple)
    {
        Close = ClickClose,
        Children = [
            new Panel { Picture = "halloween/house", Size = (300, 260) },
            new Paragraph("Glowing butterflies show the way to the witch's house. Two rounds wait for you each night!"),
            new CountdownDisplay(static () => Data.BigActivitysdata.SecondsLeft),
            new Button(Theme.Green, "Let's go") { Name = "Go", Click = Once(Go) },
        ],
    };

    protected override void OnClosed()
    {
        ReportDataManager.Halloween_firstopen();
        if (opensMap) HalloweenMapController.EnterMap();
        else EventDispatcher.TriggerEvent(GlobalEvents.ActivitysRewardDialogClose);
    }

    private void Go()
    {
        opensMap = true;
        PlayButton();
        Close();
    }
}

/// <summary>A help page about the Halloween event.</summary>
public sealed class HalloweenHelpDialog(string title, Picture picture, Vec2 pictureSize, string text, string buttonText) : Dialog
{
    /// <summary>Creates the first help page, which explains the rewards.</summary>
    public static HalloweenHelpDialog CreateRewardsPage() => new("Five levels", "ui/icon-gift", (140, 140),
        "Each win lights a pumpkin. A gift waits after the third level, and a larger one at the witch's door.", "Next");

    /// <summary>Creates the last help page, which explains what happens after a lost level.</summary>
    public static HalloweenHelpDialog CreateLossPage() => new("Stay in the light", "halloween/pumpkin", (210, 140),
        "A lost level costs a life, and the way goes dark: you start again at the first level. Opened gifts stay open.", "Got it");

    protected override Node CreateView() => new Card(title, Theme.Purple)
    {
        Children = [
            new Panel { Picture = picture, Size = pictureSize },
            new Paragraph(text),
            new Button(Theme.Green, buttonText) { Name = "Next", Click = ClickClose },
        ],
    };
}

/// <summary>Congratulates the player after a round of levels, after a night of the Halloween event, or after the whole event.</summary>
public sealed class HalloweenRoundDialog(string title, string text, string buttonText) : Dialog
{
    private readonly Petals petals = new() { Anchor = Anchor.Top };

    protected override Node CreateView() => new Card(title, Theme.Purple)
    {
        Children = [
            petals,
            new Panel { Picture = "halloween/pumpkin-lit", Size = (210, 140) },
            new Paragraph(text),
            new Button(Theme.Green, buttonText) { Name = "Go", Click = ClickClose },
        ],
    };

    protected override void OnAppeared() => petals.Burst(60);
}
