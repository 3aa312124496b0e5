namespace Quillet.Game;

/// <summary>Explains rules of the gardens when the player first needs them. The explanation is an extra line of text in a dialog.</summary>
public static class ButterflyMapUserGuide
{
    /// <summary>Creates an extra line of text for a dialog on the map of the gardens. If the line was shown before, returns nothing.</summary>
    /// <param name="wasShown">The stored value that tells whether the line was shown.</param>
    /// <param name="onShown">Called when the line is shown.</param>
    public static Node[] CreateTextOnce(PrefData<bool> wasShown, string text, Action? onShown = null)
    {
        if (wasShown.Value || Stage.Scenes.Active != SceneNames.ButterflyMap) return [];
        wasShown.Value = true;
        onShown?.Invoke();
        return [new Paragraph(text) { TextSize = Theme.Small }];
    }
}
