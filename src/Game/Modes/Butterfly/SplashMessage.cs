namespace Quillet.Game;

/// <summary>A ribbon with a message that appears over the board for a moment.</summary>
public static class SplashMessage
{
    private const float ShowDuration = 0.35f, HideDuration = 0.25f;

    /// <param name="rewards">Rewards to show below the message, such as those that can be won.</param>
    public static void Show(Node parent, string text, float seconds, params IReadOnlyList<Reward> rewards)
    {
        var ribbon = parent.Add(new Ribbon(text, Theme.Coral) { Name = "Splash", Scale = (0.2f, 0.2f), Alpha = 0, Y = 60 });
        if (rewards.Count > 0)
            ribbon.Add(new Row
            {
                Picture = "ui/pill", Color = "#1d4a70", FitWidth = true, Height = 68, Padding = (30, 0), Spacing = 12, Y = -92,
                Children = [.. rewards.SelectMany(CreateRewardNodes)],
            });
        new Sequence(ribbon)
            .Insert(0, ribbon.FadeTo(1, 0.15f))
            .Insert(0, ribbon.ScaleTo(1, ShowDuration).Ease(Ease.BackOut))
            .Insert(seconds, ribbon.FadeTo(0, HideDuration))
            .Insert(seconds, ribbon.ScaleTo(1.25f, HideDuration).Ease(Ease.QuadIn))
            .Append(ribbon.Destroy);
    }

    private static Node[] CreateRewardNodes(Reward reward) =>
        [new Panel { Picture = reward.Icon, Size = (48, 48) }, new Label { Text = reward.Text, TextSize = Theme.Heading }];
}
