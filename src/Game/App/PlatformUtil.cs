namespace Quillet.Game;

/// <summary>What the game asks of the computer that it runs on.</summary>
public static class PlatformUtil
{
#if DEBUG
    private const bool IsReleaseBuild = false;
#else
    private const bool IsReleaseBuild = true;
#endif

    /// <summary>Whether players get this build. A tester can make any build behave so, unless that is ignored.</summary>
    public static bool GetAppIsRelease(bool ignoreForce) =>
        IsReleaseBuild || (!ignoreForce && Stage.Store.GetInt("forceRelease") != 0);
}
