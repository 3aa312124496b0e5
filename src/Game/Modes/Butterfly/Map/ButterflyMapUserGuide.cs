namespace Quillet.Game;

/// <summary>Explains the gardens where something first matters there: by a line on the card that is open anyway.</summary>
public static class ButterflyMapUserGuide
{
    /// <summary>None the second time, nor where another place shows the same card.</summary>
    /// <param name="report">Tells that the player has got it.</param>
    public static Node[] Line(PrefData<bool> known, string text, Action? report = null)
    {
        if (known.Value || Stage.Scenes.Active != SceneNames.ButterflyMap) return [];
        known.Value = true;
        report?.Invoke();
        return [new Paragraph(text) { TextSize = Theme.Small }];
    }
}
