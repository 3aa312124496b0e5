namespace Quillet.Game;

// How often the player has played.
public static partial class PlayerInfoUtils
{
    public static int GetLoginDays() => CUtils.TryOrDefault(static () => Player.LoginDays, 1);
}
