namespace Quillet.Game;

/// <summary>The animation of a bonus word whose letters merge into a light.</summary>
public sealed class FlyText : Component
{
    private const float BackgroundScale = 0.8f;
    private const float MergeDelay = 1, MergeDuration = 0.15f;

    /// <summary>The light that replaces the letters.</summary>
    public required Node circleEffect { get; init; }

    public required Func<Label> textcell { get; init; }

    /// <summary>The row that contains the letters.</summary>
    public required Row content { get; init; }

    public required Panel BackgroundImage { get; init; }
    public List<Label> textlist { get; } = [];

    public static FlyText Make()
    {
        var light = new Panel("Light") { Picture = "ui/glow", Color = Theme.Gold, Size = (120, 120), Active = false };
        var plate = new Panel("Plate") { Picture = "ui/pill", Color = Theme.Coral, Height = 66 };
        var letters = new Row { Name = "Content", Spacing = 7 };
        var word = new FlyText
        {
            circleEffect = light, textcell = static () => new Label { TextSize = 46 }, content = letters, BackgroundImage = plate,
        };
        _ = new Node("FlyText") { Children = [plate, light, letters], Components = [word] };
        return word;
    }

    /// <param name="weight">The width of the word's previous background.</param>
    public void SetWord(string str, float weight)
    {
        foreach (var character in str)
        {
            var letter = textcell();
            letter.Text = character.ToString();
            textlist.Add(letter);
            content.Add(letter);
        }
        BackgroundImage.Size = (weight * BackgroundScale, BackgroundImage.Height * BackgroundScale);
    }

    /// <summary>Starts to merge the letters after a delay. Both callbacks are called at the end.</summary>
    public void DoGoCenter(Action? act, Action? compelete)
    {
        BackgroundImage.FadeTo(0, MergeDuration).Delay(MergeDelay);
        foreach (var letter in textlist) letter.MoveXTo(0, MergeDuration).Delay(MergeDelay);
        After(MergeDelay, DisAbleText);
        After(MergeDelay + MergeDuration, () =>
        {
            act?.Invoke();
            compelete?.Invoke();
        });
    }

    public void DisAbleText()
    {
        foreach (var letter in textlist) letter.FadeTo(0, MergeDuration).Delay(MergeDuration);
    }

    public void ShowEffects() => circleEffect.Active = true;
    public void EffectDoRotate() => circleEffect.RotateTo(180, 1);
    public void EffectDoScaleZero() => Node.Destroy();
}
