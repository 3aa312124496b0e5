namespace Quillet.Game;

/// <summary>A ribbon that crosses the board, says one thing and goes.</summary>
public static class SplashMessage
{
    private const float Come = 0.35f, Go = 0.25f;

    /// <param name="rewards">What can be won, below it.</param>
    public static void Show(Node over, string text, float seconds, params IReadOnlyList<Reward> rewards)
    {
        var ribbon = over.Add(new Ribbon(text, Theme.Coral) { Name = "Splash", Scale = (0.2f, 0.2f), Alpha = 0, Y = 60 });
        if (rewards.Count > 0)
            ribbon.Add(new Row
            {
                Picture = "ui/pill", Color = "#1d4a70", FitWidth = true, Height = 68, Padding = (30, 0), Spacing = 12, Y = -92,
                Children = [.. rewards.SelectMany(Parts)],
            });
        new Sequence(ribbon)
            .Insert(0, ribbon.FadeTo(1, 0.15f))
            .Insert(0, ribbon.ScaleTo(1, Come).Ease(Ease.BackOut))
            .Insert(seconds, ribbon.FadeTo(0, Go))
            .Insert(seconds, ribbon.ScaleTo(1.25f, Go).Ease(Ease.QuadIn))
            .Append(ribbon.Destroy);
    }

    private static Node[] Parts(Reward reward) =>
        [new Panel { Picture = reward.Icon, Size = (48, 48) }, new Label { Text = reward.Text, TextSize = Theme.Heading }];
}
