namespace Quillet.Game;

/// <summary>What has to look at the server's configuration once it is there.</summary>
public static class AppResources
{
    public static void Check() { }
}
