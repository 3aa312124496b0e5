namespace Quillet.Game;

public sealed class LanguageManager : Component
{
    public static string Get(string key) => key;
}
