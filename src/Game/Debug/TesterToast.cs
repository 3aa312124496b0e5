namespace Quillet.Game;

/// <summary>Shows messages that only testers see.</summary>
public static class TesterToast
{
    /// <param name="text">The key of the message in the game's table of texts. The message can contain placeholders for the values.</param>
    public static void ShowMessage(string text, float seconds = 1.5f, params object[] values)
    {
        if (ConsoleManager.Instance is not { UseTestURL: true }) return;
        Toast.Instance?.ShowMessage(string.Format(null, LanguageManager.Get(text), values), seconds);
    }
}
