using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows the final ranking of the tournament. If the player gets a reward, another dialog shows it next.</summary>
public sealed class WeekRankFinishDialog : TournamentDialog
{
    private readonly Particles confetti = new("Confetti")
    {
        Picture = "ui/confetti", Size = (460, 40), Anchor = Top, Y = -500, Lifetime = (2, 3.4f), Speed = (300, 950), Direction = (35, 145), Gravity = (0, -820),
        Drag = 0.9f, Spin = (-200, 200), Tumble = (0.5f, 2), Tints = [Theme.Coral, Theme.Gold, Theme.Blue, Theme.Green, Theme.Purple],
        ColorsOverLifetime = [Color.White, Color.White, Color.White, Color.Clear],
    };

    protected override Node CreateView()
    {
        var title = new Caption("The winners", Theme.Heading, TournamentAppearance.Current.Tone);
        var button = new Button(Theme.Green, "Continue") { Name = "Continue", Anchor = Bottom, Y = 84, Click = ClickClose };
        return CreatePage(title, bottomMargin: 170, confetti, button);
    }

    public override void RefreshData()
    {
        if (Tournament.GetFinalRankList() is { } rows) rankListView.SetRankList(rows, isAnimated: true);
        After(0.6f, () => confetti.Burst(120));
        Sound.Instance?.Play(Sound.Others.missionconpleted, 1);
    }

    protected override void OnClosed()
    {
        TournamentState.IsDone.Value = true;
        EventDispatcher.TriggerEvent(GlobalEvents.WeekendRankStateChanged);
        base.OnClosed();
        if (Tournament.HasPendingResult) Tournament.ShowPendingResult();
        // Asks the service for the next tournament, which may have begun while the player was looking at this result.
        else Tournament.RequestConfig();
    }
}
