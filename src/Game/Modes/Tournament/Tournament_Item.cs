using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The tournament on the events panel: the way into it, or how long it is until the next one begins.</summary>
public sealed class Tournament_Item : Component
{
    private const int FirstLevel = 61;
    private const float TextAt = 140;

    private readonly Panel sign = new() { Size = (104, 104), Anchor = Left, X = 70 };
    private readonly Label name = new()
    {
        TextSize = 38, MinTextSize = Theme.Small, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 20), Size = (260, 50),
    };
    private readonly Label time = new("Time")
    {
        TextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, -28), Size = (270, 30),
    };
    private readonly Button goButton = new(Theme.Blue, "Play", Theme.Body)
    {
        Picture = Theme.Blue.Small, DisabledPicture = Theme.Grey.Small, Size = (152, 78), Anchor = Right, X = -88,
    };

    private static WeekendRankData Tournament => Data.WeekendRankData;

    /// <summary>None for players who aren't invited yet, and while there is no such tournament.</summary>
    /// <param name="runs">That which runs, or else the next one.</param>
    public static Node? Create(bool runs)
    {
        if (Data.LevelData.CurrentAbsUnlockLevel < FirstLevel || Tournament.IsDuringRank.Value != runs) return null;
        if (!runs && Tournament.BeginTime.Value <= Stage.Clock.Now) return null;
        var item = new Tournament_Item();
        item.goButton.Click = item.GoButtonClick;
        return new Panel("Tournament")
        {
            Picture = "ui/panel-cream", Size = (TallCard.InnerWidth, 150),
            Children = [item.sign, item.name, item.time, item.goButton],
            Components = [item],
        };
    }

    public void GoButtonClick()
    {
        if (Tournament.IsDuringRank.Value) CUtils.Go(0);
    }

    protected override void OnStart() => StartCoroutine(Count());

    private IEnumerator<Wait> Count()
    {
        while (true)
        {
            var running = Tournament.IsDuringRank.Value;
            // One can end, and the next be another, while the panel is open.
            var look = TournamentAppearance.For((running ? Tournament.RankType : Tournament.NextRankType).Value);
            (sign.Picture, name.Text, name.Color) = (look.Icon, look.Name, look.Tone.Dark);
            goButton.Interactable = running;
            var until = running ? Tournament.EndTime.Value : Tournament.BeginTime.Value;
            time.Text = $"{(running ? "Ends in" : "Starts in")} {new CountDownTime((int)Math.Max(0, -XUtils.GetTimeSince(until).TotalSeconds))}";
            yield return Wait.Seconds(1);
        }
    }
}
