namespace Quillet.Game;

// The names of other platforms.
public static partial class GameSetting
{
    public const string IosTag = "ios";
}
