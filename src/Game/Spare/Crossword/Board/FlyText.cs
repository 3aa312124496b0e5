namespace Quillet.Game;

/// <summary>The animation of a bonus word whose letters merge into a light.</summary>
public sealed class FlyText : Component
{
    /// <summary>The size of the background in relation to that of the word's previous background.</summary>
    private const float BackgroundScale = 0.8f;

    private const float MergeDelay = 1, MergeDuration = 0.15f;

    private readonly Panel light = new("Light") { Picture = "ui/glow", Color = Theme.Gold, Size = (120, 120), Active = false };
    private readonly Panel background = new("Plate") { Picture = "ui/pill", Color = Theme.Coral, Height = 66 };
    private readonly Row letterRow = new() { Name = "Content", Spacing = 7 };

    public List<Label> Letters { get; } = [];

    public static FlyText Create()
    {
        var text = new FlyText();
        _ = new Node("FlyText") { Children = [text.background, text.light, text.letterRow], Components = [text] };
        return text;
    }

    /// <param name="weight">The width of the word's previous background.</param>
    public void SetWord(string word, float weight)
    {
        foreach (var character in word)
        {
            var letter = new Label { TextSize = 46, Text = character.ToString() };
            Letters.Add(letter);
            letterRow.Add(letter);
        }
        background.Size = (weight * BackgroundScale, background.Height * BackgroundScale);
    }

    /// <summary>Moves the letters to the centre after a delay, and then calls both callbacks.</summary>
    public void DoGoCenter(Action? onMerged, Action? onCompleted)
    {
        background.FadeTo(0, MergeDuration).Delay(MergeDelay);
        foreach (var letter in Letters) letter.MoveXTo(0, MergeDuration).Delay(MergeDelay);
        After(MergeDelay, FadeOutLetters);
        After(MergeDelay + MergeDuration, () =>
        {
            onMerged?.Invoke();
            onCompleted?.Invoke();
        });
    }

    /// <summary>Shows the light.</summary>
    public void ShowEffects() => light.Active = true;

    /// <summary>Rotates the light.</summary>
    public void EffectDoRotate() => light.RotateTo(180, 1);

    public void EffectDoScaleZero() => Node.Destroy();

    /// <summary>Fades the letters out as soon as they have reached the centre.</summary>
    private void FadeOutLetters()
    {
        foreach (var letter in Letters) letter.FadeTo(0, MergeDuration).Delay(MergeDuration);
    }
}
