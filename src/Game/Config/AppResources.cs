namespace Quillet.Game;

/// <summary>Checks that need the server's configuration. There are none at present.</summary>
public static class AppResources
{
    public static void Check() { }
}
