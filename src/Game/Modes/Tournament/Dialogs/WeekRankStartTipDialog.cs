/*
 * Builds the invitation as one card, top to bottom: a sign with the tournament's icon, an
 * explanation, a clock and the play button. The name, colors and pictures come from the current
 * tournament type, while the clock updates its own label through TournamentClock. A click on the
 * play button leads to PlayNextLevel.
 */
namespace Quillet.Game;

/// <summary>Invites the player to the tournament: explains it, shows the time left, and starts the next level.</summary>
public sealed class WeekRankStartTipDialog : Dialog
{
    /// <summary>
    /// Read once when the dialog is created, so the title, colors and pictures stay consistent with
    /// each other even if the tournament type changes while it is open.
    /// </summary>
    private readonly TournamentAppearance appearance = TournamentAppearance.Current;

    protected override Node CreateView()
    {
        var playButton = new Button(Theme.Green, "Play", Theme.Title) { Name = "Play", Size = (356, 124), Click = Once(PlayNextLevel) };
        playButton.Add(new Row
        {
            Picture = "ui/bar", Anchor = Anchor.Bottom, Y = 6, Size = (150, 42),
            Children = [new Label { Text = $"{LanguageManager.Get("Common_Text_Level")} {Data.LevelData.CurrentAbsUnlockLevel:N0}", TextSize = Theme.Small }],
        });
        var card = new Card(appearance.Name, appearance.Tone)
        {
            Close = ClickClose, Spacing = 26,
            Children = [
                new Node("Sign")
                {
                    // The rays are 380 high but the sign is only 190, so they extend beyond it
                    // without taking more space in the card. The icon comes last to be drawn in
                    // front: it reaches 95 from the middle, and the stars begin at 124 - 48 = 76
                    // before rotation.
                    Size = (Card.InnerWidth, 190),
                    Children = [
                        new Panel { Picture = "ui/rays", Color = "#ffc94d70", Size = (380, 380), Components = [new Rotate()] },
                        new Panel { Picture = appearance.Star, Size = (96, 96), Position = (-124, -30), Rotation = 14 },
                        new Panel { Picture = appearance.Star, Size = (96, 96), Position = (124, -30), Rotation = -14 },
                        new Panel { Picture = appearance.Icon, Size = (190, 190) },
                    ],
                },
                new Paragraph(LanguageManager.Get("Tournament_Push_Des")),
                new Row
                {
                    Picture = "ui/panel-cream", Size = (270, 72), Spacing = 12,
                    Children = [new Panel { Picture = "ui/icon-clock", Size = (46, 46) }, TournamentClock.Create(36, Theme.Gold.Dark)],
                },
                playButton,
            ],
        };
        // Added after the card's other children, so this note follows the play button.
        if (ServiceConnection.IsLocal)
            card.Add(new Paragraph("The other players are played by the computer.") { TextSize = Theme.Small, Color = Theme.SoftInk });
        return card;
    }

    private void PlayNextLevel()
    {
        PlayButton();
        CUtils.Go(0);
    }
}
