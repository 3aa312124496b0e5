namespace Quillet.Game;

/// <summary>Displays a localised text in its label. The text can contain a number.</summary>
public sealed class LocalizeText : Component
{
    /// <summary>Stands for a text without a number.</summary>
    private const int NoValue = -1000;

    public string? languageKey;

    /// <summary>The number in the text.</summary>
    public int Value = NoValue;

    protected override void OnStart()
    {
        if (languageKey is null || Node is not Label label) return;
        var text = LanguageManager.Get(languageKey);
        label.Text = Value == NoValue ? text : string.Format(null, text, Value);
    }
}
