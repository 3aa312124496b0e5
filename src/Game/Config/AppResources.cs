namespace Quillet.Game;

/// <summary>A place for checks that need the server's configuration. At present there are none, so it is empty.</summary>
public static class AppResources
{
    public static void Check() { }
}
