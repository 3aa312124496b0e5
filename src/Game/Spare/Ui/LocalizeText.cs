namespace Quillet.Game;

/// <summary>Has a label show a text by its key, with a number in it if there is one.</summary>
public sealed class LocalizeText : Component
{
    private const int invalidateValue = -1000;

    public string? languageKey;
    public int Value = invalidateValue;

    protected override void OnStart()
    {
        if (languageKey is null || Node is not Label label) return;
        var text = LanguageManager.Get(languageKey);
        label.Text = Value == invalidateValue ? text : string.Format(null, text, Value);
    }
}
