namespace Quillet.Game;

/// <summary>What the player gets: one or two wide fields, or rows of three smaller ones.</summary>
public class Rewards : Grid
{
    private const float Gap = 20;

    public Rewards(params Reward[] rewards)
    {
        (FitWidth, FitHeight, Spacing) = (true, true, (Gap, Gap));
        Show(rewards);
    }

    public void Show(IReadOnlyList<Reward> rewards)
    {
        for (var i = Children.Count - 1; i >= 0; i--) Children[i].DestroyNow();
        Columns = Math.Clamp(rewards.Count, 1, 3);
        foreach (var reward in rewards) Add<Layout>(rewards.Count < 3 ? Wide(reward) : Small(reward));
    }

    private static Row Wide(Reward reward) => new()
    {
        Picture = Plate(reward), Size = ((Card.Inside - Gap) / 2, 112), Spacing = 12,
        Children = [new Panel { Picture = reward.Icon, Size = (72, 72) }, Count(reward, Theme.Heading)],
    };

    private static Column Small(Reward reward) => new()
    {
        Picture = Plate(reward), Size = ((Card.Inside - 2 * Gap) / 3, 150), Spacing = 2,
        Children = [new Panel { Picture = reward.Icon, Size = (76, 76) }, Count(reward, Theme.Body)],
    };

    private static Picture Plate(Reward reward) => reward.Tone == Theme.Gold ? "ui/panel-cream" : "ui/panel-blue";

    private static Label Count(Reward reward, float size) => new()
    {
        Text = reward.Text, TextSize = size, Color = reward.Tone == Theme.Gold ? Theme.Gold.Dark : reward.Tone,
    };
}

/// <summary>One thing that the player gets: <c>new("ui/icon-coin", "+25", Theme.Gold)</c>.</summary>
public sealed record Reward(Picture Icon, string Text, Tone Tone);
