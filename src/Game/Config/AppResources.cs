namespace Quillet.Game;

/// <summary>Meant for checks that need the server's configuration. At present there are none.</summary>
public static class AppResources
{
    public static void Check() { }
}
