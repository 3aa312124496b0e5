using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Who is ahead. What is known shows at once, and the service's table follows; without an answer the first one stays.</summary>
public sealed class WeekRankListDialog : TournamentDialog
{
    private readonly Panel loadMask = new("Loading")
    {
        Picture = "ui/refresh", Size = (34, 34), Anchor = TopRight, Position = (-118, -128), Active = false,
        Components = [new Rotate { degreesPerSecond = -240 }],
    };

    protected override Node CreateView()
    {
        var time = TournamentClock.Create(28, Color.White);
        time.X = 24;
        var look = TournamentAppearance.Current;
        // Between the button and the clock
        return CreatePage(new(look.Name, Theme.Heading, look.Tone) { X = -50, Size = (348, 60), MinTextSize = Theme.Small }, 90,
            new Button
            {
                Name = "Close", Picture = Theme.Blue.Square, Icon = "ui/back", Size = (92, 92), Anchor = TopLeft, Position = (66, -66),
                Click = ClickClose,
            },
            new Panel("Time")
            {
                Picture = "ui/bar", Size = (188, 60), Anchor = TopRight, Position = (-112, -66),
                Children = [new Panel { Picture = "ui/icon-clock", Size = (46, 46), Anchor = Left, X = 32 }, time],
            },
            loadMask);
    }

    public override void RefreshData()
    {
        rankListView.SetRankList(Tournament.GetLocalRankList(), enters: true);
        // The service ranks the player by stars that it doesn't have yet.
        if (Player is { IsDuringRank.Value: true, UploadDataSuccess.Value: false }) Tournament.RefreshRankList(null, null);
        else
        {
            loadMask.Active = true;
            Tournament.RefreshRankList(_ => Take(), _ => Stay());
        }
    }

    private void Take()
    {
        if (!Stay()) return;
        rankListView.SetRankList(Tournament.GetRankList(), enters: false);
        TeachName();
    }

    /// <summary>Whether anybody still looks at it.</summary>
    private bool Stay()
    {
        if (!isShowing) return false;
        loadMask.Active = false;
        return true;
    }

    /// <summary>Once: the name can be changed.</summary>
    private void TeachName()
    {
        if (Player.ChnageNameGuideShown.Value || rankListView.GetCurPlayer() is not { } row) return;
        Player.ChnageNameGuideShown.Value = true;
        HalloweenGuid.StartHalloweenGuid(row, "This is you!\nTap it to change your name.");
    }
}
