namespace Quillet.Game;

/// <summary>A bonus word in the air: a row of letters on a plate that run together into a light.</summary>
public sealed class FlyText : Component
{
    private const float PlateShare = 0.8f;
    private const float Stay = 1, RunTime = 0.15f;

    /// <summary>The light.</summary>
    public required Node circleEffect { get; init; }
    public required Func<Label> textcell { get; init; }
    /// <summary>Holds the letters.</summary>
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

    /// <param name="weight">The width of the plate that the word left.</param>
    public void SetWord(string str, float weight)
    {
        foreach (var character in str)
        {
            var letter = textcell();
            letter.Text = character.ToString();
            textlist.Add(letter);
            content.Add(letter);
        }
        BackgroundImage.Size = (weight * PlateShare, BackgroundImage.Height * PlateShare);
    }

    /// <summary>The letters run together after a while. Both calls come then, each once.</summary>
    public void DoGoCenter(Action? act, Action? compelete)
    {
        BackgroundImage.FadeTo(0, RunTime).Delay(Stay);
        foreach (var letter in textlist) letter.MoveXTo(0, RunTime).Delay(Stay);
        After(Stay, DisAbleText);
        After(Stay + RunTime, () =>
        {
            act?.Invoke();
            compelete?.Invoke();
        });
    }

    public void DisAbleText()
    {
        foreach (var letter in textlist) letter.FadeTo(0, RunTime).Delay(RunTime);
    }

    public void ShowEffects() => circleEffect.Active = true;
    public void EffectDoRotate() => circleEffect.RotateTo(180, 1);
    public void EffectDoScaleZero() => Node.Destroy();
}
