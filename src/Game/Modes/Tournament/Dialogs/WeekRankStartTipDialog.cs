namespace Quillet.Game;

/// <summary>Invites to the tournament: what it is about, how long it lasts, and the way into its first level.</summary>
public sealed class WeekRankStartTipDialog : Dialog
{
    private readonly TournamentAppearance look = TournamentAppearance.Current;

    protected override Node CreateView()
    {
        var play = new Button(Theme.Green, "Play", Theme.Title) { Name = "Play", Size = (356, 124), Click = Once(GoLevel) };
        play.Add(new Row
        {
            Picture = "ui/bar", Anchor = Anchor.Bottom, Y = 6, Size = (150, 42),
            Children = [new Label { Text = $"{LanguageManager.Get("Common_Text_Level")} {Data.LevelData.CurrentAbsUnlockLevel:N0}", TextSize = Theme.Small }],
        });
        var card = new Card(look.Name, look.Tone)
        {
            Close = ClickClose, Spacing = 26,
            Children = [
                new Node("Sign")
                {
                    Size = (Card.InnerWidth, 190),
                    Children = [
                        new Panel { Picture = "ui/rays", Color = "#ffc94d70", Size = (380, 380), Components = [new Rotate()] },
                        new Panel { Picture = look.Star, Size = (96, 96), Position = (-124, -30), Rotation = 14 },
                        new Panel { Picture = look.Star, Size = (96, 96), Position = (124, -30), Rotation = -14 },
                        new Panel { Picture = look.Icon, Size = (190, 190) },
                    ],
                },
                new Paragraph(LanguageManager.Get("Tournament_Push_Des")),
                new Row
                {
                    Picture = "ui/panel-cream", Size = (270, 72), Spacing = 12,
                    Children = [new Panel { Picture = "ui/icon-clock", Size = (46, 46) }, TournamentClock.Create(36, Theme.Gold.Dark)],
                },
                play,
            ],
        };
        if (ServiceConnection.IsLocal) card.Add(new Paragraph("The other players are played by the computer.") { TextSize = Theme.Small, Color = Theme.SoftInk });
        return card;
    }

    public void GoLevel()
    {
        PlayButton();
        CUtils.Go(0);
    }
}
