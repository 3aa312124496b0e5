namespace Quillet.Game;

/// <summary>Shows the points for a word for a moment.</summary>
public sealed class ScoreUI : Component
{
    /// <summary>The component in the loaded scenes, or null.</summary>
    public static ScoreUI? Instance => SceneComponents.Find<ScoreUI>();

    /// <summary>Pictures of numbers, by the index from <see cref="GetPictureIndex"/>. Other numbers are displayed as text.</summary>
    public IReadOnlyList<Picture> NumberPictures { get; init; } = [];

    public void ShowComboScore(int score) => ShowScore(score);
    public void ShowExtraWordScore(int score) => ShowScore(score);

    /// <summary>Returns the index of a number's picture. Above 6, there are only pictures of scores that are possible.</summary>
    public static int GetPictureIndex(int score) => score switch
    {
        <= 6 => score - 1,
        9 => 6,
        10 => 7,
        12 => 8,
        15 => 9,
        _ => score,
    };

    private void ShowScore(int score)
    {
        var image = NumberPictures.ElementAtOrDefault(GetPictureIndex(score));
        var number = Node.Add<Node>(image is null
            ? new Caption($"+{score}", Theme.Title, Theme.Gold)
            : new Panel { Picture = image, Size = image.Size });
        number.Scale = Vec2.Zero;
        number.ScaleTo(1, 0.4f).Ease(Ease.BackInOut);
        number.AddComponent(new DlayDestroy { dlayTime = 1 });
    }
}
