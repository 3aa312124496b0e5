namespace Quillet.Game;

/// <summary>
/// Gives each player on this computer their own data folder. The computer's owner uses the home folder, which the program's options determine. Other
/// players sign in as guests, see <see cref="GuestSignIn"/>. They use a folder within the home folder until they sign out.
/// </summary>
public static class PlayerFolder
{
    private const string GuestsFolder = "guests";

    /// <summary>The name of the file that lists the guests who are signed in.</summary>
    private const string SignedInFile = "latest";

    private static readonly PerStage<bool> ShouldRestartPerStage = new();

    /// <summary>Whether the game should restart after it has ended, because another player has signed in or out.</summary>
    public static bool ShouldRestart { get => ShouldRestartPerStage.Value; private set => ShouldRestartPerStage.Value = value; }

    /// <summary>Whether the current data folder belongs to a guest.</summary>
    public static bool IsGuest => Path.GetDirectoryName(Stage.DataFolder) is { } parent
        && Path.GetFileName(parent) == GuestsFolder && File.Exists(Path.Combine(parent, SignedInFile));

    /// <summary>The data folder of the computer's owner, even while a guest is playing.</summary>
    public static string Home => IsGuest ? Path.GetDirectoryName(Path.GetDirectoryName(Stage.DataFolder))! : Stage.DataFolder;

    /// <summary>The folder that contains the data folders of all guests.</summary>
    internal static string Guests => Path.Combine(Home, GuestsFolder);

    /// <summary>Returns the data folder of the player who is signed in.</summary>
    public static string GetCurrent(string home) => GetSignedInGuests(home) is [.., var latest] ? latest : home;

    /// <summary>Signs out the guest, and restarts the game for the previous player. The guest's data is kept.</summary>
    public static void SignOutGuest() => RestartWith(GetSignedInGuests(Home).SkipLast(1));

    /// <summary>Restarts the game with the data folder of a guest.</summary>
    internal static void RestartAsGuest(string folder) => RestartWith(GetSignedInGuests(Home).Where(other => other != folder).Append(folder));

    /// <summary>
    /// Returns the data folders of all guests who are signed in. The last one belongs to the guest who is playing. When this guest signs out, the
    /// previous one continues.
    /// </summary>
    internal static List<string> GetSignedInGuests(string home)
    {
        var file = Path.Combine(home, GuestsFolder, SignedInFile);
        if (!File.Exists(file)) return [];
        var names = File.ReadAllLines(file).Where(SafeFile.IsSafeFileName);
        return [.. names.Select(name => Path.Combine(home, GuestsFolder, name)).Where(Directory.Exists)];
    }

    private static void RestartWith(IEnumerable<string> signedInGuests)
    {
        SafeFile.Write(Path.Combine(Guests, SignedInFile), string.Join('\n', signedInGuests.Select(Path.GetFileName)));
        ShouldRestart = true;
        Stage.Quit();
    }
}
