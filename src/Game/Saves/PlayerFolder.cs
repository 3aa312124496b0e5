using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>
/// Gives each player on this computer their own data folder. The computer's owner uses the home folder, which the program's options determine. Other
/// players sign in as guests with a passphrase. They use a folder within the home folder until they sign out.
/// </summary>
public static class PlayerFolder
{
    private const string GuestsFolder = "guests";

    /// <summary>The name of the file that lists the guests who are signed in.</summary>
    private const string SignedInFile = "latest";

    private const int RequestTimeoutSeconds = 5;

    private const int FolderNameLength = 16;

    private static readonly PerStage<bool> ShouldRestartPerStage = new();

    /// <summary>Whether the game should restart after it has ended, because another player has signed in or out.</summary>
    public static bool ShouldRestart { get => ShouldRestartPerStage.Value; private set => ShouldRestartPerStage.Value = value; }

    public static bool IsGuest => Path.GetDirectoryName(Stage.DataFolder) is { } parent
        && Path.GetFileName(parent) == GuestsFolder && File.Exists(Path.Combine(parent, SignedInFile));

    /// <summary>The data folder of the computer's owner, even while a guest is playing.</summary>
    public static string Home => IsGuest ? Path.GetDirectoryName(Path.GetDirectoryName(Stage.DataFolder))! : Stage.DataFolder;

    /// <summary>Returns the data folder of the player who is signed in.</summary>
    public static string GetCurrent(string home) => GetSignedInGuests(home) is [.., var latest] ? latest : home;

    /// <summary>Signs in the player to whom the passphrase belongs as a guest.</summary>
    /// <param name="onCompleted">Called with whether the passphrase is correct; null if the service didn't respond.</param>
    public static void SignInAsGuest(string passphrase, Action<bool?> onCompleted)
    {
        // If the guest has played on this computer before, no request is needed, so they can also sign in offline.
        if (FindFolderByPassphrase(passphrase) is { } knownFolder)
        {
            SignIn(knownFolder, passphrase, newSecret: null);
            onCompleted(true);
            return;
        }
        // Request a new secret for the guest. The current one authenticates the player who is signed in now.
        PlayerSecret.RequestNew(secret =>
        {
            if (secret is null) onCompleted(null);
            else SignInNewGuest(passphrase, secret, onCompleted);
        });
    }

    /// <summary>Signs out the guest, and restarts the game for the previous player. The guest's data is kept.</summary>
    public static void SignOutGuest() => RestartWith(GetSignedInGuests(Home).SkipLast(1));

    private static void SignInNewGuest(string passphrase, string secret, Action<bool?> onCompleted)
    {
        var request = new Request(Const.GetCloudUrl(ComputerPaths.Join))
        {
            Body = JsonConvert.SerializeObject(new Passphrase(passphrase)),
            Headers = PlayerSecret.CreateHeaders(secret),
            TimeoutSeconds = RequestTimeoutSeconds,
        };
        ServiceClient.Send<JoinResponse>(request, response =>
        {
            if (response.Player is { } player) SignIn(GetFolder(player.Id), passphrase, secret);
            onCompleted(response.Player is not null);
        }, _ => onCompleted(null));
    }

    /// <summary>
    /// Returns the data folders of all guests who are signed in. The last one belongs to the guest who is playing. When this guest signs out, the
    /// previous one continues.
    /// </summary>
    private static List<string> GetSignedInGuests(string home)
    {
        var file = Path.Combine(home, GuestsFolder, SignedInFile);
        if (!File.Exists(file)) return [];
        var names = File.ReadAllLines(file).Where(SafeFile.IsSafeFileName);
        return [.. names.Select(name => Path.Combine(home, GuestsFolder, name)).Where(Directory.Exists)];
    }

    private static string? FindFolderByPassphrase(string passphrase)
    {
        var guests = Path.Combine(Home, GuestsFolder);
        if (!Directory.Exists(guests)) return null;
        return Directory.GetDirectories(guests).Where(static folder => folder != Stage.DataFolder)
            .FirstOrDefault(folder => TryUseStore(folder, store => store.GetText(PassphraseDialog.PrefKey) == passphrase));
    }

    /// <summary>
    /// Returns the folder in which this player has played as a guest before, or a new one. Folders of other players are skipped. A player can have
    /// several folders: if the player was signed out from another computer, somebody else may have continued in the first folder.
    /// </summary>
    private static string GetFolder(string playerId)
    {
        var signedIn = GetSignedInGuests(Home);
        string? unusedFolder = null;
        for (var number = 1; ; number++)
        {
            var name = GetFolderName(number == 1 ? playerId : $"{playerId} {number}");
            var folder = Path.Combine(Home, GuestsFolder, name);
            if (signedIn.Contains(folder)) continue;
            if (!Directory.Exists(folder)) return unusedFolder ?? folder;
            var owner = GetPlayerId(folder);
            if (owner == playerId) return folder;
            if (owner == "" && unusedFolder is null) unusedFolder = folder;
        }
    }

    /// <summary>Returns the id of the player to whom a data folder belongs; empty if nobody has signed in with it.</summary>
    private static string GetPlayerId(string folder)
    {
        var playerId = "";
        TryUseStore(folder, store =>
        {
            playerId = store.GetText(CPlayerPrefs.GetKZRKey(PrefKeys.FaceBookID));
            return playerId != "";
        });
        return playerId;
    }

    /// <summary>Opens the data in a folder and passes it to a function. Returns false if another window of the game is using the folder.</summary>
    private static bool TryUseStore(string folder, Func<Store, bool> use)
    {
        try
        {
            using var store = new Store(folder);
            return use(store);
        }
        catch (StoreInUseException) { return false; }
    }

    /// <summary>Prepares the data folder of a guest, and restarts the game with it.</summary>
    /// <param name="newSecret">The guest's new secret; null if the folder already has one.</param>
    private static void SignIn(string folder, string passphrase, string? newSecret)
    {
        var isPrepared = TryUseStore(folder, store =>
        {
            if (newSecret is not null) store.SetText(PlayerSecret.PrefKey, newSecret);
            store.SetText(PassphraseDialog.PrefKey, passphrase);
            // Skip the sign-in, the privacy policy and the gift for signing in. The guest has already had these on another computer.
            foreach (var key in new[] { ServiceSocialPlatform.LoggedInKey, PrefKeys.PrivacyPolicyShown, CPlayerPrefs.GetKZRKey(PrefKeys.FbLoginGiftClaimed) })
                store.SetInt(key, 1);
            return true;
        });
        if (isPrepared) RestartWith(GetSignedInGuests(Home).Where(other => other != folder).Append(folder));
        else Toast.Instance?.ShowMessage("Your game is open in another window.", 3);
    }

    private static void RestartWith(IEnumerable<string> signedInGuests)
    {
        SafeFile.Write(Path.Combine(Home, GuestsFolder, SignedInFile), string.Join('\n', signedInGuests.Select(Path.GetFileName)));
        ShouldRestart = true;
        Stage.Quit();
    }

    /// <summary>Returns the name of a guest's folder. It is a hash, because an id from the service could be an unsafe path.</summary>
    private static string GetFolderName(string playerId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ServiceConnection.Address + playerId)))[..FolderNameLength];
}
