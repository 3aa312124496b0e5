namespace Quillet.Game;

/// <summary>Explains the gardens where something first matters there: by a line on the card that is open anyway.</summary>
public static class ButterflyMapUserGuide
{
    /// <summary>Returns a line that explains something, the first time that its card opens on the map of the gardens; otherwise nothing.</summary>
    /// <param name="report">Called when the line is shown.</param>
    public static Node[] CreateTextOnce(PrefData<bool> known, string text, Action? report = null)
    {
        if (known.Value || Stage.Scenes.Active != SceneNames.ButterflyMap) return [];
        known.Value = true;
        report?.Invoke();
        return [new Paragraph(text) { TextSize = Theme.Small }];
    }
}
