namespace Quillet.Game;

/// <summary>Lets the points of a word pop up for a moment.</summary>
public sealed class ScoreUI : Component
{
    /// <summary>That of the scene, if it has one.</summary>
    public static ScoreUI? instance => SceneComponents.Find<ScoreUI>();

    /// <summary>Drawn numbers, in the order of <see cref="TransScore"/>. What isn't among them is written.</summary>
    public IReadOnlyList<Picture> scoreImage { get; init; } = [];

    public void ShowComboScore(int score) => Pop(score);
    public void ShowExtraWordScore(int score) => Pop(score);

    /// <summary>The place of a number's picture. Beyond six there are only those that can be earned.</summary>
    public static int TransScore(int score) => score switch
    {
        <= 6 => score - 1,
        9 => 6,
        10 => 7,
        12 => 8,
        15 => 9,
        _ => score,
    };

    private void Pop(int score)
    {
        var image = scoreImage.ElementAtOrDefault(TransScore(score));
        var number = Node.Add<Node>(image is null
            ? new Caption($"+{score}", Theme.Title, Theme.Gold)
            : new Panel { Picture = image, Size = image.Size });
        number.Scale = Vec2.Zero;
        number.ScaleTo(1, 0.4f).Ease(Ease.BackInOut);
        number.AddComponent(new DlayDestroy { dlayTime = 1 });
    }
}
