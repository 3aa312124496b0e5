namespace Quillet.Game;

/// <summary>Tells testers what players needn't know.</summary>
public static class TesterToast
{
    /// <param name="text">The key of a text.</param>
    public static void ShowMessage(string text, float seconds = 1.5f, params object[] values)
    {
        if (ConsoleManager._instacne is { UseTestURL: true }) Toast.instance?.ShowMessage(string.Format(null, LanguageManager.Get(text), values), seconds);
    }
}
