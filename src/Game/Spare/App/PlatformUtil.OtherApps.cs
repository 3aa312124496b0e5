namespace Quillet.Game;

// Information about other programs.
public static partial class PlatformUtil
{
    /// <summary>Always returns -1, because the game can't find out the versions of other programs.</summary>
    public static int GetAppVerCode(string id) => -1;
}
