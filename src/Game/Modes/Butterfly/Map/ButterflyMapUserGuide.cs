namespace Quillet.Game;

/// <summary>Explains rules of the gardens when they first matter to the player, with an extra line in a dialog.</summary>
public static class ButterflyMapUserGuide
{
    /// <summary>Returns the extra line when the dialog opens on the map of the gardens for the first time; otherwise nothing.</summary>
    /// <param name="wasShown">The preference that records that the line was shown.</param>
    /// <param name="onShown">Called when the line is shown.</param>
    public static Node[] CreateTextOnce(PrefData<bool> wasShown, string text, Action? onShown = null)
    {
        if (wasShown.Value || Stage.Scenes.Active != SceneNames.ButterflyMap) return [];
        wasShown.Value = true;
        onShown?.Invoke();
        return [new Paragraph(text) { TextSize = Theme.Small }];
    }
}
