namespace Quillet.Game;

public sealed class LanguageManager : Component;
