using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The tournament's row on the events panel. A click starts the next level. Between tournaments, the row shows when the next one begins.</summary>
public sealed class Tournament_Item : Component
{
    private const int FirstLevel = 61;
    private const float TextX = 140;

    private readonly Panel icon = new() { Size = (104, 104), Anchor = Left, X = 70 };
    private readonly Label nameLabel = new()
    {
        TextSize = 38, MinTextSize = Theme.Small, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, 20), Size = (260, 50),
    };
    private readonly Label timeLabel = new("Time")
    {
        TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, -28), Size = (270, 30),
    };
    private readonly Button goButton = new(Theme.Blue, "Play", Theme.Body)
    {
        Picture = Theme.Blue.Small, DisabledPicture = Theme.Grey.Small, Size = (152, 78), Anchor = Right, X = -88,
    };

    private static WeekendRankData TournamentState => Data.WeekendRankData;

    /// <summary>Creates the row. Returns null if there is no tournament for it, or if the player hasn't reached the first level with tournaments.</summary>
    /// <param name="isRunning">True for the row of a running tournament, false for that of the next one.</param>
    public static Node? Create(bool isRunning)
    {
        if (Data.LevelData.CurrentAbsUnlockLevel < FirstLevel || TournamentState.IsDuringRank.Value != isRunning) return null;
        if (!isRunning && TournamentState.BeginTime.Value <= Stage.Clock.Now) return null;
        var controller = new Tournament_Item();
        controller.goButton.Click = controller.PlayNextLevel;
        return new Panel("Tournament")
        {
            Picture = "ui/panel-cream", Size = (TallCard.InnerWidth, 150),
            Children = [controller.icon, controller.nameLabel, controller.timeLabel, controller.goButton],
            Components = [controller],
        };
    }

    protected override void OnStart() => StartCoroutine(UpdateEverySecond());

    private void PlayNextLevel()
    {
        if (TournamentState.IsDuringRank.Value) CUtils.Go(0);
    }

    /// <summary>Updates the whole row, because the tournament can end while the panel is open, and the next one may look different.</summary>
    private IEnumerator<Wait> UpdateEverySecond()
    {
        while (true)
        {
            var isRunning = TournamentState.IsDuringRank.Value;
            goButton.Interactable = isRunning;
            if (isRunning) Show(TournamentState.RankType.Value, "Ends in", TournamentState.EndTime.Value);
            else Show(TournamentState.NextRankType.Value, "Starts in", TournamentState.BeginTime.Value);
            yield return Wait.Seconds(1);
        }
    }

    private void Show(int tournamentType, string timeText, DateTime time)
    {
        var appearance = TournamentAppearance.Get(tournamentType);
        icon.Picture = appearance.Icon;
        nameLabel.Text = appearance.Name;
        nameLabel.Color = appearance.Tone.Dark;
        timeLabel.Text = $"{timeText} {new CountDownTime(WeekendRankManager.GetSecondsUntil(time))}";
    }
}
