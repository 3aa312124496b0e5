using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the ranking of the running tournament. The last known ranking is shown at once, and replaced when the service sends a newer one.</summary>
public sealed class WeekRankListDialog : TournamentDialog
{
    private readonly Panel loadingIcon = new("Loading")
    {
        Picture = "ui/refresh", Size = (34, 34), Anchor = TopRight, Position = (-118, -128), Active = false,
        Components = [new Rotate { degreesPerSecond = -240 }],
    };

    protected override Node CreateView()
    {
        var clock = TournamentClock.Create(28, Color.White);
        clock.X = 24;
        var appearance = TournamentAppearance.Current;
        // The title has to fit between the back button and the display of the time left.
        var title = new Caption(appearance.Name, Theme.Heading, appearance.Tone) { X = -50, Size = (348, 60), MinTextSize = Theme.Small };
        return CreatePage(title, bottomMargin: 90,
            new Button
            {
                Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/back", Size = (92, 92), Anchor = TopLeft, Position = (66, -66),
                Click = ClickClose,
            },
            new Panel("Time")
            {
                Picture = "ui/bar", Size = (188, 60), Anchor = TopRight, Position = (-112, -66),
                Children = [new Panel { Picture = "ui/icon-clock", Size = (46, 46), Anchor = Left, X = 32 }, clock],
            },
            loadingIcon);
    }

    public override void RefreshData()
    {
        rankListView.SetRankList(Tournament.GetLocalRankList(), isAnimated: true);
        // The service doesn't know the player's latest stars yet. In its ranking, the player would be too far down.
        if (TournamentState is { IsDuringRank.Value: true, UploadDataSuccess.Value: false }) Tournament.RefreshRankList();
        else
        {
            loadingIcon.Active = true;
            Tournament.RefreshRankList(_ => OnRankingLoaded(), _ => HideLoadingIcon());
        }
    }

    private void OnRankingLoaded()
    {
        if (!isShowing) return;
        HideLoadingIcon();
        rankListView.SetRankList(Tournament.GetRankList(), isAnimated: false);
        ShowNameTutorial();
    }

    private void HideLoadingIcon()
    {
        if (isShowing) loadingIcon.Active = false;
    }

    /// <summary>Tells the player that the name in the ranking can be changed. Shown only once.</summary>
    private void ShowNameTutorial()
    {
        if (TournamentState.ChnageNameGuideShown.Value || rankListView.GetCurPlayer() is not { } row) return;
        TournamentState.ChnageNameGuideShown.Value = true;
        HalloweenGuid.StartHalloweenGuid(row, "This is you!\nTap it to change your name.");
    }
}
